// A long list that keeps only the rows around its view. Cells come from the interface's pool; as the player scrolls,
// rows that leave the view go back and new ones appear at the other end. A list that opens fills row by row.
//
// The owner writes totalCount and calls RefillCells(0), or RefreshCells() when the data changed and the place should
// stay. It fills a cell for an entry when onAddItem tells it to, and returns it to the pool at onRemoveItem:
//
//   void UI_Sys_PickPack::OnAddNewScrollRectItem(SceneObject& kNewItem, int iItemIndex) {
//     auto* kCell = LoopListCell<UI_Com_PickPack_Entry>(kNewItem, iItemIndex, m_kContents.size());
//     if (kCell) kCell->Init(m_kContents[iItemIndex]);
//   }
//
// The content's children are exactly the cells, in entry order. Copy UI/Common/LoopList, LoopGrid or LoopRow.
#pragma once

#include "platform/widgets/layout.h"
#include "platform/widgets/scroll_pane.h"

#include <functional>
#include <string>

class UI_LoopScrollRect : public platform::ScrollPane {
public:
  std::string cellTemplateName;
  std::function<std::string(int iItemIndex)> cellTemplateNameFunc;  // when set, chooses the template of each entry
  int totalCount = 0;                                               // below 0: no end in either direction
  float threshold = 100;          // rows may reach this far past the view; always more than a row
  bool reverseDirection = false;  // entries run from the far end
  platform::Event<platform::SceneObject&, int> onAddItem;  // the cell, and the entry that it shows now
  platform::Event<platform::SceneObject&> onRemoveItem;

  void RefillCells(int startIdx = 0);  // from this entry on
  void RefreshCells();
  void ClearCells();
  int ItemTypeStart() const { return itemTypeStart; }  // the first entry that has a cell
  int ItemTypeEnd() const { return itemTypeEnd; }      // one past the last

  void created() override;
  bool contentWillChange(const platform::Rect& kView, const platform::Rect& kContent) override;
  platform::Rect wholeContent(const platform::Rect& kPresent) const override;

  BOOST_DESCRIBE_CLASS(UI_LoopScrollRect, (platform::ScrollPane),
                       (cellTemplateName, totalCount, threshold, reverseDirection, onAddItem, onRemoveItem, RefillCells,
                        RefreshCells, ClearCells),
                       (), ())

protected:
  // What the two forms differ in. Lengths are counted along the list, from its first entry on.
  virtual platform::LayoutAxis axis() const = 0;
  virtual platform::Vec2 towardsStart(float fLength) const = 0;
  struct Hidden {  // how far the cells reach past the view
    float m_fBefore, m_fAfter;
  };
  virtual Hidden hidden(const platform::Rect& kView, const platform::Rect& kContent) const = 0;

private:
  platform::SceneObject* _instantiateNextItem(int iItemIndex);
  using RowStep = float (UI_LoopScrollRect::*)();
  float _keepCovered(float fHidden, RowStep kAddRow, RowStep kDeleteRow);
  float _newItemAtStart();  // each gives the size of the row, 0: nothing done
  float _newItemAtEnd();
  float _deleteItemAtStart();
  float _deleteItemAtEnd();
  void _refillPresentCells();
  void _release(platform::SceneObject& kCell);
  bool _isOfTemplate(const platform::SceneObject& kCell, int iItemIndex) const;
  bool _hasEntry(int iItemIndex) const { return totalCount < 0 || iItemIndex < totalCount; }
  int _rowStart(int iItemIndex) const;
  int _cellsPerRow() const;
  float _sizeOf(const platform::SceneObject& kCell) const;
  const std::vector<platform::SceneObject*>& _cells() const { return content->object().children(); }

  int itemTypeStart = 0, itemTypeEnd = 0;
  platform::Ref<platform::CellGrid> m_GridLayout;  // none: one cell in a row
  platform::Ref<platform::LineLayout> m_LineLayout;
};

class UI_LoopVerticalScrollRect : public UI_LoopScrollRect {
public:
  BOOST_DESCRIBE_CLASS(UI_LoopVerticalScrollRect, (UI_LoopScrollRect), (), (), ())
protected:
  platform::LayoutAxis axis() const override { return platform::LayoutAxis::Upright; }
  platform::Vec2 towardsStart(float fLength) const override { return {0, fLength}; }
  Hidden hidden(const platform::Rect& kView, const platform::Rect& kContent) const override;
};

class UI_LoopHorizontalScrollRect : public UI_LoopScrollRect {
public:
  BOOST_DESCRIBE_CLASS(UI_LoopHorizontalScrollRect, (UI_LoopScrollRect), (), (), ())
protected:
  platform::LayoutAxis axis() const override { return platform::LayoutAxis::Across; }
  platform::Vec2 towardsStart(float fLength) const override { return {-fLength, 0}; }
  Hidden hidden(const platform::Rect& kView, const platform::Rect& kContent) const override;
};

// What every add handler begins with: the cell's component, none (and a line in the log) when the cell has another
// template or the owner's list has no such entry.
void LogLoopListFault(const char* kFault);
template<class Cell> Cell* LoopListCell(const platform::SceneObject& kNewItem, int iItemIndex, size_t iCount) {
  Cell* kCell = kNewItem.find<Cell>();
  if (!kCell) return LogLoopListFault("Can't Find UI Component"), nullptr;
  if (iItemIndex < 0 || static_cast<size_t>(iItemIndex) >= iCount) return LogLoopListFault("Loop Rect Error"), nullptr;
  return kCell;
}

// Cells that arrive together appear one after the other: gives the delay for the next one's show animation.
class UI_CellStagger {
public:
  float NextDelay(float fStep);  // seconds between two cells
private:
  double m_fLastAddNewScrollRectItemTime = 0;
};
