#include "ui/framework/widgets/loop_scroll_rect.h"

#include "core/debug/debug.h"
#include "core/pools/prefab_pool_manager.h"
#include "core/shared/time_manager.h"
#include "platform/ground/description/class_registration.h"

#include <algorithm>

using namespace platform;

PLATFORM_CLASS(UI_LoopScrollRect)
PLATFORM_CLASS(UI_LoopVerticalScrollRect)
PLATFORM_CLASS(UI_LoopHorizontalScrollRect)

void LogLoopListFault(const char* kFault) { GS_Debug::LogError(kFault); }

float UI_CellStagger::NextDelay(float fStep) {
  const double fNow = UT_TimeManager::ProcessTime();
  const float fDelay = static_cast<float>(std::max(0.0, m_fLastAddNewScrollRectItemTime + fStep - fNow));
  m_fLastAddNewScrollRectItemTime = fNow + fDelay;
  return fDelay;
}

// ---- The two forms

UI_LoopScrollRect::Hidden UI_LoopVerticalScrollRect::hidden(const Rect& kView, const Rect& kContent) const {
  return {kContent.y + kContent.height - kView.y - kView.height, kView.y - kContent.y};
}

UI_LoopScrollRect::Hidden UI_LoopHorizontalScrollRect::hidden(const Rect& kView, const Rect& kContent) const {
  return {kView.x - kContent.x, kContent.x + kContent.width - kView.x - kView.width};
}

// ---- Rows and cells

void UI_LoopScrollRect::created() {
  ScrollPane::created();
  if (!content) return;
  m_GridLayout = content->object().find<CellGrid>();
  m_LineLayout = content->object().find<LineLayout>();
  const auto eWanted = axis() == LayoutAxis::Upright ? CellGrid::Columns : CellGrid::Rows;
  if (m_GridLayout && m_GridLayout->fixed != eWanted)
    GS_Debug::LogError("A list's grid needs a fixed number of cells across its direction: ", object().name);
}

int UI_LoopScrollRect::_cellsPerRow() const { return m_GridLayout ? std::max(m_GridLayout->count, 1) : 1; }

int UI_LoopScrollRect::_rowStart(int iItemIndex) const {
  const int iPerRow = _cellsPerRow(), iPlaceInRow = iItemIndex % iPerRow;
  return iItemIndex - (iPlaceInRow < 0 ? iPlaceInRow + iPerRow : iPlaceInRow);
}

// The gap to the next row included.
float UI_LoopScrollRect::_sizeOf(const SceneObject& kCell) const {
  if (m_GridLayout) {
    const Vec2 kStep = m_GridLayout->cell + m_GridLayout->spacing;
    return axis() == LayoutAxis::Upright ? kStep.y : kStep.x;
  }
  const WidgetRect* kRect = rectOf(kCell);
  return (m_LineLayout ? m_LineLayout->spacing : 0) + (kRect ? preferredLength(*kRect, axis()) : 0);
}

SceneObject* UI_LoopScrollRect::_instantiateNextItem(int iItemIndex) {
  UT_PrefabPoolManager& kPools = *UT_PrefabPoolManager::Instance();
  SceneObject* kCell = cellTemplateNameFunc
                         ? kPools.Alloc(PT_UI, cellTemplateNameFunc(iItemIndex), &content->object(), true)
                         : kPools.Alloc(PT_UI, cellTemplateName, &content->object(), true);
  if (kCell) onAddItem.fire(*kCell, iItemIndex);
  return kCell;
}

// The owner returns the cell to the pool. One that is left here would stay in the way for ever.
void UI_LoopScrollRect::_release(SceneObject& kCell) {
  const Ref<SceneObject> kHeld = &kCell;
  const auto isStillHere = [&] { return kHeld && kHeld->parent() == &content->object(); };
  onRemoveItem.fire(kCell);
  if (isStillHere()) UT_PrefabPoolManager::Instance()->Dealloc(PT_UI, &kCell);
  if (isStillHere()) destroy(kCell);
}

float UI_LoopScrollRect::_newItemAtEnd() {
  float fSize = 0;
  const int iPerRow = _cellsPerRow();  // a last row that was not full is completed first
  for (int i = iPerRow - static_cast<int>(_cells().size()) % iPerRow; i > 0 && _hasEntry(itemTypeEnd); --i) {
    const SceneObject* kCell = _instantiateNextItem(itemTypeEnd);
    if (!kCell) break;
    ++itemTypeEnd;
    fSize = std::max(fSize, _sizeOf(*kCell));
  }
  if (reverseDirection) shiftContent(towardsStart(-fSize));
  return fSize;
}

float UI_LoopScrollRect::_newItemAtStart() {
  const int iPerRow = _cellsPerRow();
  if (totalCount >= 0 && itemTypeStart < iPerRow) return 0;
  float fSize = 0;
  for (int i = 0; i < iPerRow; ++i) {
    SceneObject* kCell = _instantiateNextItem(itemTypeStart - 1);
    if (!kCell) break;
    --itemTypeStart;
    kCell->moveToFirst();
    fSize = std::max(fSize, _sizeOf(*kCell));
  }
  if (!reverseDirection) shiftContent(towardsStart(fSize));
  return fSize;
}

float UI_LoopScrollRect::_deleteItemAtEnd() {
  const int iPerRow = _cellsPerRow();
  if (totalCount >= 0 && itemTypeStart < iPerRow) return 0;
  float fSize = 0;
  while (!_cells().empty()) {
    SceneObject& kCell = *_cells().back();
    fSize = std::max(fSize, _sizeOf(kCell));
    _release(kCell);
    --itemTypeEnd;
    if (itemTypeEnd % iPerRow == 0) break;  // only whole rows go
  }
  if (reverseDirection) shiftContent(towardsStart(fSize));
  return fSize;
}

float UI_LoopScrollRect::_deleteItemAtStart() {
  if (totalCount >= 0 && itemTypeEnd >= totalCount - 1) return 0;
  float fSize = 0;
  for (int i = _cellsPerRow(); i > 0 && !_cells().empty(); --i) {
    SceneObject& kCell = *_cells().front();
    fSize = std::max(fSize, _sizeOf(kCell));
    _release(kCell);
    ++itemTypeStart;
  }
  if (!reverseDirection) shiftContent(towardsStart(-fSize));
  return fSize;
}

// Gives the length by which the hidden part grows. A row that was just added is never far enough out to go.
float UI_LoopScrollRect::_keepCovered(float fHidden, RowStep kAddRow, RowStep kDeleteRow) {
  constexpr float LEAST_HIDDEN = 1;
  const bool bAdds = fHidden < LEAST_HIDDEN;
  if (!bAdds && fHidden <= threshold) return 0;
  const float fSize = (this->*(bAdds ? kAddRow : kDeleteRow))();
  if (fSize + LEAST_HIDDEN > threshold) threshold = fSize * 1.1f + LEAST_HIDDEN;
  return bAdds ? fSize : -fSize;
}

// At rest one row in a step, so that they appear one after the other. In motion as many as it takes: no throw and no
// pull on the rail outruns them.
bool UI_LoopScrollRect::contentWillChange(const Rect& kView, const Rect& kContent) {
  using List = UI_LoopScrollRect;
  auto [fBefore, fAfter] = hidden(kView, kContent);
  bool bChanges = true, bChanged = false;
  while (bChanges && (moving() || !bChanged)) {
    const float fAtEnd = _keepCovered(fAfter, &List::_newItemAtEnd, &List::_deleteItemAtEnd);
    const float fAtStart = _keepCovered(fBefore, &List::_newItemAtStart, &List::_deleteItemAtStart);
    fAfter += fAtEnd;
    fBefore += fAtStart;
    bChanges = fAtEnd != 0 || fAtStart != 0;
    bChanged |= bChanges;
  }
  return bChanged;
}

// As if all rows were there, each as large as those that are.
Rect UI_LoopScrollRect::wholeContent(const Rect& kPresent) const {
  const bool bUpright = axis() == LayoutAxis::Upright;
  const int iPerRow = _cellsPerRow();
  const auto rows = [iPerRow](int iCells) { return static_cast<float>((iCells + iPerRow - 1) / iPerRow); };
  float fBefore = 10'000, fAfter = fBefore;  // without an end: more than any throw
  if (totalCount >= 0) {
    if (itemTypeEnd <= itemTypeStart) return kPresent;
    const float fRow = (bUpright ? kPresent.height : kPresent.width) / rows(itemTypeEnd - itemTypeStart);
    fBefore = fRow * rows(itemTypeStart);
    fAfter = fRow * rows(std::max(totalCount - itemTypeEnd, 0));
  }
  return bUpright ? Rect{kPresent.x, kPresent.y - fAfter, kPresent.width, kPresent.height + fBefore + fAfter}
                  : Rect{kPresent.x - fBefore, kPresent.y, kPresent.width + fBefore + fAfter, kPresent.height};
}

// ---- What the owner asks for

bool UI_LoopScrollRect::_isOfTemplate(const SceneObject& kCell, int iItemIndex) const {
  if (!cellTemplateNameFunc) return true;
  const std::string kName = cellTemplateNameFunc(iItemIndex);
  return kCell.name.size() > kName.size() && kCell.name.starts_with(kName) && kCell.name[kName.size()] == '|';
}

// Shows entries from itemTypeEnd on in the cells that are there; those without an entry go.
void UI_LoopScrollRect::_refillPresentCells() {
  for (size_t i = 0; i < _cells().size();) {
    SceneObject& kCell = *_cells()[i];
    if (_hasEntry(itemTypeEnd) && _isOfTemplate(kCell, itemTypeEnd)) {
      onAddItem.fire(kCell, itemTypeEnd++);
      ++i;
    } else {
      _release(kCell);
    }
  }
}

void UI_LoopScrollRect::RefillCells(int startIdx) {
  if (!content) return;
  stopMovement();
  itemTypeStart = itemTypeEnd = _rowStart(reverseDirection ? totalCount - startIdx : startIdx);
  _refillPresentCells();
  (axis() == LayoutAxis::Upright ? content->place.y : content->place.x) = 0;
}

void UI_LoopScrollRect::RefreshCells() {
  if (!content || !live()) return;
  if (totalCount >= 0 && itemTypeStart >= totalCount) itemTypeStart = _rowStart(std::max(totalCount - 1, 0));
  itemTypeEnd = itemTypeStart;
  _refillPresentCells();
}

void UI_LoopScrollRect::ClearCells() {
  itemTypeStart = itemTypeEnd = totalCount = 0;
  if (!content) return;
  while (!_cells().empty()) _release(*_cells().back());
}
