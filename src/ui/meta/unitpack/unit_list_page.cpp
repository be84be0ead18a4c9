#include "ui/meta/unitpack/unit_list_page.h"

#include "core/debug/debug.h"
#include "core/tables/game_data.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/messages/message_manager.h"
#include "playerdata/records/asset_manager.h"
#include "playerdata/rules/formula_rules.h"
#include "playerdata/rules/unit_values.h"
#include "ui/framework/color_platte.h"
#include "ui/meta/unitpack/unit_pack_screen.h"

#include <algorithm>

using namespace platform;
using Page = UI_Page_UnitPack_UnitFormulaList;

PLATFORM_CLASS(UI_Com_UnitPack_UnitFormula)
PLATFORM_CLASS(UI_Page_UnitPack_UnitFormulaList)

namespace {

constexpr float CELL_STEP = 0.02f, CELL_FADE_SECONDS = 0.3f;
constexpr UI_CellPop CELL_POP{PopKind::Whole, 0.5f};

std::vector<int> UnitsOf(int iFilterType) {
  switch (iFilterType) {
    case Page::UFT_RANK_1_3: return LC_Helper::DiscoveredUnits(1, 3);
    case Page::UFT_RANK_4_6: return LC_Helper::DiscoveredUnits(4, 6);
    case Page::UFT_RANK_7_8: return LC_Helper::DiscoveredUnits(7, 8);
    case Page::UFT_RANK_9: return LC_Helper::DiscoveredUnits(9, 9);
    default: return {};
  }
}

std::vector<int> FormulasOf(int iFilterType) {
  std::vector<int> kIDs = UnitsOf(iFilterType);
  if (iFilterType == Page::UFT_IN_TROOP) {
    kIDs = LC_Helper::DiscoveredUnits(1, 9);
    std::erase_if(kIDs, [](int iID) { return !Player().m_kAsset_Troop.HaveUnitTypeID(iID); });
  }
  std::ranges::sort(kIDs);
  return kIDs;
}

}  // namespace

// ---- A cell

void UI_Com_UnitPack_UnitFormula::Init(const CF_FormulaConfig::DataEntry& kFormula, OnSelectFormula kDelegate) {
  m_iFormulaID = kFormula._iID;
  object().name = "UI_Com_UnitPack_UnitFormula|" + std::to_string(m_iFormulaID);
  m_kDeleage_OnSelectFormula = std::move(kDelegate);
  if (kFormula._iFormulaType != LC_Asset_Formula::FT_UNIT) return GS_Debug::LogError("Error Formula Type ");
  m_kWatch.Start(0.5f).Add(LC_SemaphoreManager::ST_ASSET_UNITS_ENTRY, m_iFormulaID);
  m_kCom_NewContentNotify->SetData({{LC_Asset_Notify::NT_NEW_FORMULA_UNIT, m_iFormulaID}});
  const auto* kUnit = Tables().m_kCSVUnitConfig.NeedEntry(m_iFormulaID, "Can't Find Unit Config ");
  if (!kUnit) return;

  m_kEmblem->Show(*kUnit);
  object().find<UI_Tab>()->Tint(m_kEmblem->m_kImage_Back, UT_ColorPlatte::Instance()->GetRankColor(kUnit->_iRank));
  _refreshUI();
}

void UI_Com_UnitPack_UnitFormula::_refreshUI() {
  m_kStarEffect_Capacity->SetData(LC_Helper::GetUnitCapacityLevelFromAssets(m_iFormulaID), /*bPlayAnim*/ false);
}

float UI_Com_UnitPack_UnitFormula::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (eAnimationName != AnimationName::UI_SHOW) return 0;
  FadeIn(*m_kCanvasGroup, CELL_FADE_SECONDS).delay(fDelay);
  CELL_POP.Show(this, fDelay);
  return 0;
}

void UI_Com_UnitPack_UnitFormula::OnBtn_Formula() {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_SELECT_1);
  LC_Helper::PopNotify(LC_Asset_Notify::NT_NEW_FORMULA_UNIT, m_iFormulaID);
  if (m_kDeleage_OnSelectFormula) m_kDeleage_OnSelectFormula(m_iFormulaID);
}

// ---- The page

void Page::created() {
  m_kList.Init(*m_kUnitFormulaLoopScrollRect, *this, &Page::OnAddNewScrollRectItem_UnitFormula, CELL_STEP);
}

void Page::Init(UI_Sys_UnitPack& kUISys) { m_kUISys_UnitPack = kUISys; }

void Page::OnBtn_FilterFormulaRank(int iFilterType) {
  if (iFilterType == UFT_IN_TROOP && Player().m_kAsset_Troop.GetTroopCount() <= 0)
    return LC_MessageManager::Instance()->PushMessage(LC_MessageManager::MT_WARNING, "There is nobody in your troop");
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_2);
  _deleage_OnSelectFormula(0);
  m_kList.Refill(FormulasOf(iFilterType));
  m_kTabGroup_FormulaRankFilter->SetTabSelect(iFilterType);
}

void Page::OnAddNewScrollRectItem_UnitFormula(UI_Com_UnitPack_UnitFormula& kCell, int iFormulaID) {
  kCell.Init(*Tables().m_kCSVFormulaConfig.GetEntryPtr(iFormulaID),
             [this](int iChosen) { _deleage_OnSelectFormula(iChosen); });
  if (SelectFormulaID() == 0) _deleage_OnSelectFormula(iFormulaID);
}

void Page::_deleage_OnSelectFormula(int iFormulaID) {
  m_kList.Choose(iFormulaID);
  m_kUISys_UnitPack->OnSelect_UnitFormula(iFormulaID);
}
