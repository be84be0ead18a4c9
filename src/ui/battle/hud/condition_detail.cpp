#include "ui/battle/hud/condition_detail.h"

#include "core/debug/debug.h"
#include "platform/ground/description/class_registration.h"
#include "ui/framework/color_platte.h"
#include "ui/framework/ui_helper.h"

#include <algorithm>

using namespace platform;

PLATFORM_CLASS(UI_Com_MapLogic_FightConditionDetail_Base)
PLATFORM_CLASS(UI_Page_MapLogic_FightConditionDetail)

void UI_Com_MapLogic_FightConditionDetail_Base::SetData(LC_FightConditionBase& kFightCondition) {
  m_kFightCondition = kFightCondition;
  m_kImage_BackGround->color = UT_ColorPlatte::Instance()->GetFightConditionColor(kFightCondition.GetConditionType());
  m_kWatch.Start();
}

void UI_Com_MapLogic_FightConditionDetail_Base::frame() {
  if (m_kWatch.Changed(m_kFightCondition.get())) _refreshUI();
}

void UI_Page_MapLogic_FightConditionDetail::SetData(
  const std::vector<Ref<LC_FightConditionBase>>& kFightConditionList) {
  for (const auto& kWidget : m_kFightConditionDetailEntries) UI_Helper::SetActive(kWidget, false);
  for (const auto& kCondition : kFightConditionList) {
    if (!kCondition->m_bShowConditionDetailInUI) continue;
    const auto eType = kCondition->GetConditionType();
    const auto kWidget = std::ranges::find_if(
      m_kFightConditionDetailEntries, [eType](const auto& kEntry) { return kEntry->m_eConditionType == eType; });
    if (kWidget == m_kFightConditionDetailEntries.end()) {
      GS_Debug::LogError("Can't find fightcondition ui ", enumText(eType));
      continue;
    }
    UI_Helper::SetActive(*kWidget, true);
    (*kWidget)->SetData(*kCondition);
  }
}

void UI_Page_MapLogic_FightConditionDetail::Show() { UI_Helper::SetActive(this, true); }
void UI_Page_MapLogic_FightConditionDetail::Hide() { UI_Helper::SetActive(this, false); }
