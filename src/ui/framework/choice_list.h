// A list of ids on a recycling list, of which one may be the choice. It is a member of the page that shows it:
//
//   void created() override { m_kList.Init(*m_kLoopScrollRect, *this, &UI_Page_X::OnAddNewScrollRectItem, 0.1f); }
//   void OnAddNewScrollRectItem(UI_Com_X_Entry& kCell, int iID) { kCell.SetData(*this, iID); }
//
// The template names only the cell's template. After each fill the cell's UI_Tab, if it has one, bears the id and is
// marked exactly when that is the choice; then the cell plays UI_SHOW, a step after the one before it.
#pragma once

#include "ui/framework/ui_base.h"
#include "ui/framework/widgets/loop_scroll_rect.h"

#include <vector>

class UI_ChoiceList {
public:
  template<class Page, class Cell>
  void Init(UI_LoopScrollRect& kScroll, Page& kPage, void (Page::*kFill)(Cell&, int iID), float fStaggerStep) {
    _bind(kScroll, fStaggerStep);
    kScroll.onAddItem.add([this, &kPage, kFill](platform::SceneObject& kObject, int iIndex) {
      Cell* kCell = LoopListCell<Cell>(kObject, iIndex, m_kIDs.size());
      if (!kCell) return;
      (kPage.*kFill)(*kCell, m_kIDs[iIndex]);
      _present(*kCell, m_kIDs[iIndex]);
    });
  }

  // After some have come or gone: the choice stays while it is listed, else the first is chosen. Whether it stayed.
  bool Update(std::vector<int> kIDs);
  // Both keep the choice. A child "Empty" of the scroll's object is shown while there are no ids.
  void Refill(std::vector<int> kIDs);   // from the top
  void Refresh(std::vector<int> kIDs);  // where it stands
  void Clear();                         // gives the cells back and forgets the choice

  void Choose(int iID);  // 0: none
  int Chosen() const { return m_iChosen; }
  int First() const { return m_kIDs.empty() ? 0 : m_kIDs.front(); }
  const std::vector<int>& IDs() const { return m_kIDs; }

private:
  void _bind(UI_LoopScrollRect& kScroll, float fStaggerStep);
  void _take(std::vector<int> kIDs);
  void _present(UI_Base& kCell, int iID);
  void _sayEmpty(bool bEmpty);

  platform::Ref<UI_LoopScrollRect> m_kScroll;
  std::vector<int> m_kIDs;
  int m_iChosen = 0;
  UI_CellStagger m_kStagger;
  float m_fStaggerStep = 0;
};
