/*
 * Builds the tree of one root from the formula table and runs the entrance and exit of the page. A
 * tap on a tab arrives at OnSelectRootUnit, goes to the screen, which remembers the root, and
 * comes back to SetData, which clears the old cells, refills the tabs and adds a cell for each
 * laid-out formula. Cells are added in order of rank, since each looks for its parent among those
 * already placed. PlayAnimation returns lengths that leave out the delay passed in, and the screen
 * relies on this to chain the two pages.
 */
#include "ui/meta/unitlab/unit_tree_page.h"

#include "core/shared/shared_rules.h"
#include "core/tables/game_data.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_formula.h"
#include "ui/framework/color_platte.h"
#include "ui/meta/unitlab/unit_lab_screen.h"

#include <algorithm>
#include <ranges>

using namespace platform;
using Page = UI_Page_UnitLab_UnitTree;
using Node = Page::TreeNodeConfig;

PLATFORM_CLASS(UI_Page_UnitLab_UnitTree)

namespace {

using enum LC_Helper::UnitLabRootUnitTypeID;
// The tabs are filled in this order.
constexpr int ROOTS[] = {RUID_HUMAN_1,  RUID_HUMAN_2,      RUID_HUMAN_3,     RUID_ORC_1,  RUID_ORC_2,
                         RUID_UNDEAD_1, RUID_UNDEAD_2,     RUID_WILD_1,      RUID_WILD_2, RUID_DEVIL_1,
                         RUID_DEVIL_2,  RUID_FANTANSTIC_1, RUID_FANTANSTIC_2};

constexpr float ROW_HEIGHT = 164, LINE_WIDTH = 12;
constexpr float TAB_STEP = 0.05f, TAB_SECONDS = 0.5f;
constexpr UI_CellPop FRAME_POP{PopKind::Upright, 0.5f, UI_SFXHelper::SET_UI_PAGE_SHOW_2};

// By rank, so that a prerequisite comes before what hangs from it.
std::vector<Node> LayOutTree(int iRootFormulaID) {
  std::vector<Node> kNodes;
  for (const auto& kFormula : Tables().m_kCSVFormulaConfig)
    if (kFormula._iFormulaType == LC_Asset_Formula::FT_UNIT && kFormula._iRootFormulaID == iRootFormulaID)
      kNodes.push_back({kFormula._iID, kFormula._iPreFormulaID, kFormula._iFormulaRank});
  // The sort is stable, so among formulas of one rank the table's order decides which child
  // continues the row and which ones open new rows.
  std::ranges::stable_sort(kNodes, {}, &Node::m_iFormulaRank);

  // A formula lengthens the row that ends with its prerequisite, or begins a new one.
  std::vector<int> kRowEnds;
  for (Node& kNode : kNodes) {
    // Take root 1 with children 2 and 3. Formula 1 opens row 0, and 2 finds 1 at its end and
    // replaces it. Then 3 no longer finds 1 and opens row 1, so the heights are 0, 0 and -164.
    auto kRow = std::ranges::find(kRowEnds, kNode.m_iPreFormulaTypeID);
    // The new row goes at the end. The iterator is taken from emplace because the vector may have
    // moved its storage.
    if (kRow == kRowEnds.end()) kRow = kRowEnds.emplace(kRow);
    *kRow = kNode.m_iFormulaTypeID;
    kNode.m_kNodePosition.y = -ROW_HEIGHT * static_cast<float>(kRow - kRowEnds.begin());
  }
  // Centres the rows: with two of them each node rises by 82, which puts the rows at 82 and -82.
  // With no nodes the body never runs, so size() - 1 is not computed on an empty list.
  for (Node& kNode : kNodes) kNode.m_kNodePosition.y += ROW_HEIGHT * static_cast<float>(kRowEnds.size() - 1) / 2;
  return kNodes;
}

}  // namespace

void Page::Init(UI_Sys_UnitLab& kUISys) { m_kUISys = kUISys; }

void Page::Show() {
  ForgetAnimation();  // it may still be on its way out
  UI_Helper::SetActive(this, true);
}

void Page::Hide() {
  m_kCells.Clear();
  UI_Helper::SetActive(this, false);
}

void Page::OnSelectRootUnit(int iUnitTypeID) {
  m_kUISys->SelectRootUnit(iUnitTypeID);
  // Marking has to follow SelectRootUnit, whose rebuild sets the discovered tabs back to normal
  // and would wipe the mark.
  m_kCom_TabGroup->SetTabSelect(iUnitTypeID);
  const auto* kUnit = Tables().m_kCSVUnitConfig.GetEntryPtr(iUnitTypeID);
  if (!kUnit) return;
  LC_Helper::PopNotify(LC_Asset_Notify::NT_NEW_ROOT_UNIT, iUnitTypeID);
  m_kImage_SketchBack->sprite = UI_Helper::GetRaceSkecthBack(kUnit->_iRaceType);
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_1);
}

// ---- The tree

void Page::SetData(int iRootFormulaID) {
  // Cleared before the root is looked up, so an unknown root leaves an empty tree rather than the
  // former one.
  m_kCells.Clear();
  PlayAnimation(AnimationName::UI_SPECIAL_1, 0);
  const auto* kRoot = Tables().m_kCSVUnitConfig.NeedEntry(iRootFormulaID, "Can't find unit config ");
  if (!kRoot) return;

  m_kImage_Title_RaceBack->color = m_kImage_Title_ReacIcon->color =
    UT_ColorPlatte::Instance()->GetRaceColor(kRoot->_iRaceType);
  m_kImage_Title_ReacIcon->sprite = UI_Helper::GetRaceFlagIcon(kRoot->_iRaceType);
  FillCells(m_kComs_RootUnitEntry, ROOTS, [this](auto& kTab, int iRoot) { kTab.SetData(*this, iRoot); });
  for (const Node& kNode : LayOutTree(iRootFormulaID)) _addCell(kNode);
}

void Page::_addCell(const Node& kNode) {
  // A formula whose rank has no column gets no cell, and its children are then placed without a
  // line.
  if (kNode.m_iFormulaRank < 1 || kNode.m_iFormulaRank > std::ssize(m_kRects_FormulaList)) return;
  // Searched before the new cell is taken, so that the search meets just the cells that have been
  // through Init.
  const UI_Com_UnitLab_UnitFormula* kParent = FindCell(kNode.m_iPreFormulaTypeID);
  auto* kCell = m_kCells.Take("UI_Com_UnitLab_UnitFormula", m_kRects_FormulaList[kNode.m_iFormulaRank - 1]);
  if (!kCell) return;
  kCell->Init(kNode.m_iFormulaTypeID);
  rectOf(kCell->object())->place = {kNode.m_kNodePosition.x, kNode.m_kNodePosition.y, 0};
  if (!kParent) return;
  kCell->m_kCom_LineNode->m_kParentNode = kParent->m_kCom_LineNode.get();
  kCell->m_kCom_LineNode->m_kLineObject->width = LINE_WIDTH;
}

UI_Com_UnitLab_UnitFormula* Page::FindCell(int iFormulaID) const {
  for (const auto& kCell : m_kCells)
    if (kCell->FormulaTypeID() == iFormulaID) return kCell;
  return nullptr;
}

// ---- Coming and going

float Page::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (eAnimationName == AnimationName::UI_SHOW) return _playShow(fDelay);
  if (eAnimationName == AnimationName::UI_HIDE) return _playHide(fDelay);
  if (eAnimationName != AnimationName::UI_SPECIAL_1) return 0;
  FadeIn(*m_kCanvasGroup_Tree, FRAME_POP.m_fLength).delay(fDelay);
  FRAME_POP.Show(m_kUINode, fDelay);
  return 0.35f;
}

// Tabs start 0.05 seconds apart. With thirteen, the last starts at 0.6 and ends at 1.1, within the
// 1.15 returned.
float Page::_playShow(float fDelay) {
  Show();
  float fAt = 0;
  for (const auto& kTab : m_kComs_RootUnitEntry) {
    kTab->PlayAnimation(AnimationName::UI_SHOW, fDelay + fAt);
    fAt += TAB_STEP;
  }
  return fAt + TAB_SECONDS;
}

// The tabs leave in reverse order, and the frame follows once they are gone. Hide runs at the very
// end, because it takes the cells away and switches the page off.
float Page::_playHide(float fDelay) {
  float fAt = 0;
  for (const auto& kTab : m_kComs_RootUnitEntry | std::views::reverse) {
    kTab->PlayAnimation(AnimationName::UI_HIDE, fDelay + fAt);
    fAt += TAB_STEP;
  }
  FRAME_POP.Hide(m_kUINode, fDelay + fAt + TAB_SECONDS);
  const float fLength = fAt + TAB_SECONDS + FRAME_POP.m_fLength;
  CallLater(*this, fDelay + fLength, [this] { Hide(); });
  return fLength;
}
