#include "ui/meta/unitpack/unit_detail_page.h"

#include "core/debug/debug.h"
#include "core/tables/game_data.h"
#include "core/tables/game_data_lookup.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_manager.h"
#include "playerdata/rules/economy.h"
#include "playerdata/rules/unit_values.h"
#include "presentation/audio/effect_sound.h"
#include "ui/framework/screen_motions.h"
#include "ui/framework/value_texts.h"

using namespace platform;
using Page = UI_Page_UnitPack_UnitFormulaDetail;

PLATFORM_CLASS(UI_Page_UnitPack_UnitFormulaDetail)

namespace {

constexpr UI_CellPop POP{PopKind::Upright, 0.5f, UI_SFXHelper::SET_UI_NOTE_SHOW_1};
constexpr int MEAL_WITHOUT_EFFECT = 0, MEAL_WITH_EFFECT = 1;

}  // namespace

void Page::Init() {
  m_kNativeGfx_EatFood->stop();
  m_kWatch.Stop();
  SetButtonState(true);
}

void Page::SetData(int iFormulaID) {
  const auto* kFormula = Tables().m_kCSVFormulaConfig.GetEntryPtr(iFormulaID);
  if (!kFormula) return;
  if (kFormula->_iFormulaType != LC_Asset_Formula::FT_UNIT) return GS_Debug::LogError("Error Formula Type ");
  const auto* kUnit = Tables().m_kCSVUnitConfig.NeedEntry(iFormulaID, "Can't Find Unit Config ");
  if (!kUnit) return;

  m_iFormulaID = iFormulaID;
  m_kWatch.Start(0.2f).Add(LC_SemaphoreManager::ST_ASSET_UNITS_ENTRY, iFormulaID);
  for (const int iMeal : {MEAL_WITHOUT_EFFECT, MEAL_WITH_EFFECT})
    m_kWatch.Add(LC_SemaphoreManager::ST_ASSET_UNITS_ATT_CHANGE, iMeal);
  m_kEmblem->Show(*kUnit);
  m_kImage_UnitMagicCircleIcon->sprite =
    UI_Helper::GetMagicCirlceIcon(LC_Helper::GetUnitMagicCircleRaceType(iFormulaID));
  m_kLabel_UnitDescript->text = kUnit->_kDescript;
  _refreshUI(/*bPlayAnim*/ false);
  PlayAnimation(AnimationName::UI_SHOW, 0);
}

void Page::SetButtonState(bool bEnable) {
  UI_Helper::SetActive(m_kBtn_ShowItemList, bEnable);
  UI_Helper::SetActive(m_kBtn_ShowFormula, bEnable);
}

float Page::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (eAnimationName == AnimationName::UI_SHOW) POP.Show(m_kUINode, fDelay);
  return 0;
}

void Page::_refreshUI(bool bPlayAnim) {
  const auto& kUnit = Player().m_kAsset_Unit.GetUnitEntryOrDefault(m_iFormulaID);
  _refreshExperience(kUnit.m_iUnitAttributeLevel, kUnit.m_iUnitAttributeEXP, bPlayAnim);
  m_kStarEffect_UnitCapacityLevel->SetData(kUnit.m_iUnitCapacityLevel, /*bPlayAnim*/ false);
  m_kChart->Show(m_iFormulaID);
  FillCells(m_kComs_UnitAttribute_ChartEntry, UI_AttributeChart::SLOTS, [&](auto& kRow, int iType) {
    kRow.SetData(iType, LC_Helper::GetUnitAttributeFromAssets(m_iFormulaID, iType),
                 LC_Helper::GetUnitAttributeCeil(m_iFormulaID, kUnit.m_iUnitCapacityLevel, iType), bPlayAnim);
  });
  m_kCom_UnitAttribute_Morale->SetData(kUnit.m_iUnitMorale, bPlayAnim);

  if (bPlayAnim) m_kNativeGfx_EatFood->play();
  if (bPlayAnim && kUnit.m_iUnitAttributeLevel != m_iLastUnitAttributeLevel) PlayEffectSound("UE_Attribute_LevelUp");
  m_iLastUnitAttributeLevel = kUnit.m_iUnitAttributeLevel;
}

// All experience so far against all that the next level needs: the bar does not begin anew with a level.
void Page::_refreshExperience(int iLevel, int iEXP, bool bPlayAnim) {
  const bool bCanRise = iLevel < LC_Helper::UNIT_ATTRIBUTE_MAX_LEVEL;
  const auto* kNext =
    bCanRise ? LC_DBHelper::Instance().GetUnitAttributeLevelUpEntry(m_iFormulaID, iLevel + 1) : nullptr;
  if (!kNext || kNext->_iNeedEXP < 1) return m_kSliderEffect_UnitAttributeEXP->SetValue(1, iEXP, "MAX", bPlayAnim);
  m_kSliderEffect_UnitAttributeEXP->SetValue(FillOf(iEXP, kNext->_iNeedEXP), iEXP, UI_Text::Level(iLevel), bPlayAnim);
}
