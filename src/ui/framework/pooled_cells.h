// The cells of a list that does not recycle: taken from the interface's pool, and given back exactly once.
//
//   m_kCells.Clear();
//   for (int iID : kIDs)
//     if (auto* kCell = m_kCells.Take("UI_Com_Hero_HeroSkillEntry", m_kNode_List)) kCell->SetData(iID);
//
// The owner clears it in _tidyUp. A cell comes at its parent's origin, at full size and not faded.
#pragma once

#include "ui/framework/ui_base.h"
#include "ui/framework/ui_node.h"

#include <string_view>
#include <utility>
#include <vector>

UI_Base* TakePooledCell(std::string_view kTemplate, UI_Node kParent);
void ReturnPooledCell(UI_Base* kCell);  // ends its motions first
void RefusePooledCell(UI_Base& kCell, const char* kFault);

template<class Cell> class UI_PooledCells {
public:
  // None when there is no such template, or when its root carries another class; both are logged.
  Cell* Take(std::string_view kTemplate, UI_Node kParent, const char* kFault = "Can't load uicom") {
    UI_Base* kLoaded = TakePooledCell(kTemplate, kParent);
    Cell* kCell = kLoaded ? kLoaded->object().find<Cell>() : nullptr;
    if (kCell) m_kCells.emplace_back(kCell);
    else if (kLoaded) RefusePooledCell(*kLoaded, kFault);
    return kCell;
  }
  void GiveBack(Cell& kCell) {
    if (std::erase(m_kCells, platform::Ref<Cell>(kCell))) ReturnPooledCell(&kCell);
  }
  void Clear() {
    while (!m_kCells.empty()) {
      Cell* kCell = m_kCells.back();
      m_kCells.pop_back();
      ReturnPooledCell(kCell);
    }
  }

  // In the order in which they were taken.
  size_t size() const { return m_kCells.size(); }
  bool empty() const { return m_kCells.empty(); }
  const platform::Ref<Cell>& operator[](size_t i) const { return m_kCells[i]; }
  auto begin() const { return m_kCells.begin(); }
  auto end() const { return m_kCells.end(); }

private:
  std::vector<platform::Ref<Cell>> m_kCells;
};
