#include "ui/framework/choice_list.h"

#include "ui/framework/pooled_cells.h"
#include "ui/framework/screen_motions.h"
#include "ui/framework/widgets/press_logic.h"
#include "ui/framework/widgets/tab.h"

#include <algorithm>

using namespace platform;

void UI_ChoiceList::_bind(UI_LoopScrollRect& kScroll, float fStaggerStep) {
  m_kScroll = kScroll;
  m_fStaggerStep = fStaggerStep;
  kScroll.onRemoveItem.add([](SceneObject& kCell) { ReturnPooledCell(kCell.find<UI_Base>()); });
}

bool UI_ChoiceList::Update(std::vector<int> kIDs) {
  const bool bStays = std::ranges::find(kIDs, m_iChosen) != kIDs.end();
  if (bStays) {
    Refresh(std::move(kIDs));
  } else {
    if (m_iChosen != 0) single<SpendingPause>().Begin();
    m_iChosen = kIDs.empty() ? 0 : kIDs.front();
    Refill(std::move(kIDs));
  }
  return bStays;
}

void UI_ChoiceList::Refill(std::vector<int> kIDs) {
  _take(std::move(kIDs));
  m_kScroll->RefillCells(0);
}

void UI_ChoiceList::Refresh(std::vector<int> kIDs) {
  _take(std::move(kIDs));
  if (m_kScroll->live()) m_kScroll->RefreshCells();
  else m_kScroll->RefillCells(0);
}

void UI_ChoiceList::Clear() {
  m_iChosen = 0;
  Refill({});
  _sayEmpty(false);
}

void UI_ChoiceList::_take(std::vector<int> kIDs) {
  m_kIDs = std::move(kIDs);
  m_kScroll->totalCount = static_cast<int>(m_kIDs.size());
  m_kStagger = {};
  _sayEmpty(m_kIDs.empty());
}

void UI_ChoiceList::_sayEmpty(bool bEmpty) {
  UI_Helper::SetActive(childByPath(m_kScroll->object().children(), "Empty"), bEmpty);
}

// Marking pops the cell, and the entrance ends that pop: so the mark comes first. What the player scrolls into view
// comes at once.
void UI_ChoiceList::_present(UI_Base& kCell, int iID) {
  kCell.object().setScale({1, 1, 1});
  if (UI_Tab* kTab = kCell.object().find<UI_Tab>()) {
    kTab->m_iIdentifyID = iID;
    kTab->SetTabSelect(iID == m_iChosen);
  }
  kCell.PlayAnimation(AnimationName::UI_SHOW, m_kScroll->moving() ? 0 : m_kStagger.NextDelay(m_fStaggerStep));
}

void UI_ChoiceList::Choose(int iID) {
  m_iChosen = iID;
  for (const SceneObject* kCell : m_kScroll->content->object().children())
    if (UI_Tab* kTab = kCell->find<UI_Tab>()) kTab->SetTabSelect(kTab->m_iIdentifyID == iID);
}
