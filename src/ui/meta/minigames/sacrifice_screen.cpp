/*
 * Fills the row below the altar with the unit types that the player owns and readies each cell for
 * dragging. Opening the screen fills the list once; from then on frame() asks a watch on the
 * units' semaphore and builds the list anew when that has changed. For a cell that comes up, the
 * list calls OnAddNewScrollRectItem, which sets its type and hands its drag handle the screen's
 * single drag node.
 */
#include "ui/meta/minigames/sacrifice_screen.h"

#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_manager.h"
#include "ui/framework/widgets/content_cells.h"

using namespace platform;

PLATFORM_CLASS(UI_Com_Sacrifice_UnitEntry)
PLATFORM_CLASS(UI_Sys_MiniGame_Sacrifice)

namespace {

constexpr float POLL_SECONDS = 0.2f, CELL_STEP = 0.1f, CELL_POP_SECONDS = 0.2f;

const LC_Asset_Units& Units() { return Player().m_kAsset_Unit; }

}  // namespace

// ---- A cell

int64_t UI_Com_Sacrifice_UnitEntry::_count() const { return Units().GetUnitCount(m_iUnitTypeID); }

float UI_Com_Sacrifice_UnitEntry::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (eAnimationName != AnimationName::UI_SHOW) return 0;
  killMotions(*m_kUINode);
  // Flat at first, so that the cell stays unseen through its delay; the ease then overshoots full
  // height before it settles at 1.
  m_kUINode->object().setScale({1, 0, 1});
  scaleAxisTo(*m_kUINode, Axis::Y, 1, CELL_POP_SECONDS).delay(fDelay).ease(Ease::OutBack);
  return CELL_POP_SECONDS;
}

// ---- The screen

void UI_Sys_MiniGame_Sacrifice::created() {
  m_kList.Init(*m_kUnitLoopScrollRect, *this, &UI_Sys_MiniGame_Sacrifice::OnAddNewScrollRectItem, CELL_STEP);
}

void UI_Sys_MiniGame_Sacrifice::_initUI() {
  m_kWatch.Start(POLL_SECONDS).Add(LC_SemaphoreManager::ST_ASSET_UNITS_CONTENT);
  UI_Helper::SetActive(m_kCom_DragNode, false);
  _initUnitTypeList();
}

void UI_Sys_MiniGame_Sacrifice::frame() {
  if (m_kWatch.Changed()) _initUnitTypeList();
}

void UI_Sys_MiniGame_Sacrifice::_initUnitTypeList() {
  std::vector<int> kOwned;
  for (const auto& [iUnitTypeID, kEntry] : Units().GetAllData())
    if (kEntry.m_uiUnitCount != 0) kOwned.push_back(iUnitTypeID);
  m_kList.Refill(std::move(kOwned));
}

void UI_Sys_MiniGame_Sacrifice::OnAddNewScrollRectItem(UI_Com_Sacrifice_UnitEntry& kCell, int iUnitTypeID) {
  kCell.SetData(iUnitTypeID);
  // Cells are pooled, so a handle may still carry the type of an earlier use until Init replaces
  // it.
  if (auto* kHandle = findFirstIn<UI_Com_Sacrifice_UnitEntryDragFunc>(kCell.object()))
    kHandle->Init(*m_kCom_DragNode, iUnitTypeID);
}

void UI_Sys_MiniGame_Sacrifice::PlayGatherResourceEffect(const ContentVector& kContent, Vec3 kPosition) {
  UI_Com_AddResourceTip::Show(kContent, kPosition);
}
