/*
 * Fills a scrolling list with the unit types of the chosen tab and readies each cell for dragging
 * and double-clicking. Show only starts the watch and resets the filter; the entrance animation
 * then picks the opening tab by calling the button's handler, which does the filling. After that a
 * change of the troop refills the list only on the troop's tab, and only if the IDs differ.
 */
#include "ui/meta/troop/troop_list_page.h"

#include "core/tables/game_data.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_manager.h"
#include "playerdata/rules/formula_rules.h"
#include "ui/framework/screen_motions.h"
#include "ui/meta/troop/troop_formula_cell.h"
#include "ui/meta/troop/troop_placing.h"

#include <algorithm>

using namespace platform;

PLATFORM_CLASS(UI_Page_Troop_FormulaList)

namespace {

struct Filter {
  const char* kTitle;
  int iLowestRank = 0, iHighestRank = 0;
};
// The position in this table is both the filter type and the number of the tab, so the two must
// keep the same order. OnBtn_FilterFormula uses it as an index unchecked and needs 0 to 4.
constexpr Filter FILTERS[] = {{"FIGHT"},
                              {"RANK I-III", 1, 3},
                              {"RANK IV-VI", 4, 6},
                              {"RANK VII-VIII", 7, 8},
                              {"RANK IX", 9, 9}};
constexpr int FILTER_TROOP = 0, FILTER_AT_FIRST = 1;

constexpr float STEP = 0.1f;  // between two tabs, and between two cells
constexpr UI_CellPop PAGE_POP{PopKind::Upright, 0.5f, UI_SFXHelper::SET_UI_PAGE_SHOW_1};
constexpr UI_CellPop TAB_ENTRANCE{PopKind::Sideways, 0.3f}, TAB_EXIT{PopKind::Sideways, 0.5f};

// By rank, then by id.
std::vector<int> FormulasOf(int iFilterType) {
  const auto& kTable = Tables().m_kCSVFormulaConfig;
  const Filter& kFilter = FILTERS[iFilterType];
  std::vector<int> kIDs = LC_Helper::DiscoveredUnits(kFilter.iLowestRank, kFilter.iHighestRank);
  if (iFilterType == FILTER_TROOP)
    for (const auto& kFormula : kTable)
      if (Player().m_kAsset_Troop.HaveUnitTypeID(kFormula._iID)) kIDs.push_back(kFormula._iID);
  // IDs 12 and 5 of rank 2 and 7 of rank 3 come out as 5, 12, 7. The fixed order also lets
  // _refreshUI compare two lists directly. Each ID needs an entry in the formula table, since the
  // pointer is used unchecked.
  std::ranges::sort(kIDs, {}, [&](int iID) { return std::pair(kTable.GetEntryPtr(iID)->_iFormulaRank, iID); });
  return kIDs;
}

}  // namespace

void UI_Page_Troop_FormulaList::created() {
  m_kList.Init(*m_kFormulaLoopScrollRect, *this, &UI_Page_Troop_FormulaList::OnAddNewScrollRectItem, STEP);
}

void UI_Page_Troop_FormulaList::Show() {
  m_kWatch.Start(0.2f).Add(LC_SemaphoreManager::ST_ASSET_TROOP_CONTENT);
  m_iSelectFormulaFilterType = FILTER_TROOP;
}

void UI_Page_Troop_FormulaList::Hide() { m_kList.Clear(); }

void UI_Page_Troop_FormulaList::OnBtn_FilterFormula(int iFilterType) {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_2);
  m_kTopTitle->text = FILTERS[iFilterType].kTitle;
  m_iSelectFormulaFilterType = iFilterType;
  // The list is about to be read afresh, so changes noted before this point need no second
  // refresh.
  m_kWatch.TakeChanges();
  m_kList.Refill(FormulasOf(iFilterType));
  m_kTabGroup_FormulaLevel->SetTabSelect(iFilterType);
}

// Recruiting counts as a change of the troop too: the list stays under the finger unless its members are others.
void UI_Page_Troop_FormulaList::_refreshUI() {
  // The bands do not depend on who stands in the troop.
  if (m_iSelectFormulaFilterType != FILTER_TROOP) return;
  std::vector<int> kIDs = FormulasOf(FILTER_TROOP);
  if (kIDs != m_kList.IDs()) m_kList.Refill(std::move(kIDs));
}

void UI_Page_Troop_FormulaList::OnAddNewScrollRectItem(UI_Com_Troop_UnitFormula& kCell, int iFormulaID) {
  // Formula and unit type share their ID, so PlaceOnFirstFreeSpot can take the formula's as it is.
  kCell.Init(*Tables().m_kCSVFormulaConfig.GetEntryPtr(iFormulaID), PlaceOnFirstFreeSpot);
  kCell.object().name = "UI_Com_Troop_UnitFormula|" + std::to_string(iFormulaID);
  auto* kHandle = findFirstIn<UI_Com_Troop_UnitDragFunc>(kCell.object());
  if (!kHandle) return;
  kHandle->m_bUseNestingDrag = true;
  // The cell lies inside the scroll rect, so the handle is given that as the other object of a
  // nested drag.
  kHandle->m_kOtherDragObject = m_kFormulaLoopScrollRect.get();
  kHandle->Init(*m_kDraggingNode, iFormulaID, /*bFromTroopSlot*/ false);
}

float UI_Page_Troop_FormulaList::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (eAnimationName == AnimationName::UI_SHOW) return _playShow(fDelay);
  return eAnimationName == AnimationName::UI_HIDE ? _playHide(fDelay) : 0;
}

float UI_Page_Troop_FormulaList::_playShow(float fDelay) {
  PAGE_POP.Show(this, fDelay);
  // Fills the list one step into the entrance, with the same sound and tab choice as a real click.
  CallLater(*this, fDelay + STEP, [this] { OnBtn_FilterFormula(FILTER_AT_FIRST); });
  // With five tabs they start at 0.1 to 0.5 seconds and the result is 0.6, not counting fDelay.
  float fAt = STEP;
  for (const auto& kTab : m_kTabs_FormulaLevel) {
    TAB_ENTRANCE.Show(kTab, fDelay + fAt);
    fAt += STEP;
  }
  return fAt;
}

float UI_Page_Troop_FormulaList::_playHide(float fDelay) {
  float fAt = 0;
  for (const auto& kTab : m_kTabs_FormulaLevel) {
    TAB_EXIT.Hide(kTab, fDelay + fAt);
    fAt += STEP;
  }
  // With five tabs the last one leaves at 0.4 and the page follows at 0.5, which gives a result of
  // 0.8. The cells are cleared only when the page's own exit is done.
  PAGE_POP.Hide(this, fDelay + fAt).whenDone([this] { Hide(); });
  return fAt + 0.3f;
}
