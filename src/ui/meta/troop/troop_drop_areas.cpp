/*
 * Turns the place of the ghost into a start cell of the troop grid, previews the drop there each
 * frame and carries it out on release. Preview and drop both use _findStartCell, so a unit lands
 * where the highlight stood. An active ghost is the sign of a running drag, and a drop that is
 * carried out switches it off.
 */
#include "ui/meta/troop/troop_drop_areas.h"

#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_manager.h"
#include "ui/framework/ui_helper.h"
#include "ui/meta/troop/troop_placing.h"
#include "ui/meta/troop/troop_slot.h"

using namespace platform;
using Cell = LC_Asset_Troop::Cell;

PLATFORM_CLASS(UI_Com_Troop_ValidDropArea)
PLATFORM_CLASS(UI_Com_Troop_InvalidDropArea)

// ---- Over the grid

void UI_Com_Troop_ValidDropArea::Init() {
  // Positions and rectangles are read from these cells later, so they must be laid out by now.
  layoutNow(*m_kNode_ImageSlotGrid);
  _clearHighlight();
}

Vec3 UI_Com_Troop_ValidDropArea::ComputeGridSlotPos(int iX, int iY) const {
  // Relies on the images being listed in the order of TroopCellIndex.
  return m_kImages_SlotGrid[TroopCellIndex({iX, iY})]->object().position();
}

std::optional<Cell> UI_Com_Troop_ValidDropArea::_findStartCell() const {
  const Rect kGhost = m_kDraggingNode->GetRectNode()->screenRect();
  // The first cell in index order that the ghost touches wins: when it lies across cells 1 and 2,
  // the start is cell 1.
  for (int i = 0; i < TROOP_GRID_CELLS; ++i)
    if (rectOf(m_kImages_SlotGrid[i]->object())->screenRect().overlaps(kGhost)) return TroopCellAt(i);
  return std::nullopt;
}

void UI_Com_Troop_ValidDropArea::frame() {
  // The old highlight goes before the new one is drawn, so that it follows the ghost. With nothing
  // highlighted, the recolouring is skipped.
  if (!m_kOverlappedGridIndices.empty()) _clearHighlight();
  if (!m_kDraggingNode->IsDragging()) return;
  if (const std::optional<Cell> kStart = _findStartCell()) _highlight(*kStart);
}

void UI_Com_Troop_ValidDropArea::_highlight(Cell kStart) {
  LC_Asset_Troop::ComputOverlappedGridIndices(kStart.x, kStart.y, m_kDraggingNode->m_uiUnitTroopShapeDec,
                                              m_kOverlappedGridIndices);
  // A shape that sticks out covers fewer grid cells than it has: if only 2 of its 3 cells lie on
  // the grid, those 2 turn red.
  const bool bFits = std::ssize(m_kOverlappedGridIndices) == m_kDraggingNode->m_iUnitTroopShapeSlotCount;
  for (const Cell kCell : m_kOverlappedGridIndices) {
    m_kImages_SlotGrid[TroopCellIndex(kCell)]->color = bFits ? m_kColor_ImageSlot_Green : m_kColor_ImageSlot_Red;
    const int iDisplaced = Player().m_kAsset_Troop.GetGridData(kCell.x, kCell.y);
    for (const SceneObject* kPlaced : m_kNode_TroopSlotGrid->object().children()) {
      auto* kSlot = kPlaced->find<UI_Com_Troop_TroopSlot>();
      // The slot is matched by type, so a single covered cell is enough to tint the whole unit.
      if (kSlot && kSlot->UnitTypeID() == iDisplaced) kSlot->SetMaskColor(m_kMaskColor);
    }
  }
}

void UI_Com_Troop_ValidDropArea::_clearHighlight() {
  m_kOverlappedGridIndices.clear();
  UI_Helper::SetImagesColor(m_kImages_SlotGrid, m_kColor_ImageSlot_Grey);
  for (const SceneObject* kPlaced : m_kNode_TroopSlotGrid->object().children())
    if (auto* kSlot = kPlaced->find<UI_Com_Troop_TroopSlot>()) kSlot->SetMaskColor(UI_Com_Troop_TroopSlot::NO_MASK);
}

void UI_Com_Troop_ValidDropArea::OnDrop(PointerEvent&) {
  if (!m_kDraggingNode->IsDragging()) return;
  const std::optional<Cell> kStart = _findStartCell();
  UI_Helper::SetActive(m_kDraggingNode, false);
  _clearHighlight();
  // If the ghost touches no cell, the drag just ends and the troop stays as it was.
  if (kStart) PlaceInTroop(m_kDraggingNode->m_iUnitTypeID, *kStart);
}

// ---- Anywhere else

void UI_Com_Troop_InvalidDropArea::OnDrop(PointerEvent&) {
  if (!m_kDraggingNode->IsDragging() || !m_kDraggingNode->m_bDragFromTroopSlot) return;
  TakeOutOfTroop(m_kDraggingNode->m_iUnitTypeID);
  UI_Helper::SetActive(m_kDraggingNode, false);
}
