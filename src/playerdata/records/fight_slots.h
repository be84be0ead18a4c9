// The ten unit types that the player sends into a challenge. A type stands in one slot at the most; 0 is an empty slot.
#pragma once

#include "core/shared/semaphore.h"

#include <array>
#include <vector>

class FightSlots {
public:
  static constexpr int COUNT = 10;
  explicit FightSlots(LC_SemaphoreManager::SemaphoreTag eEntryTag) : m_eEntryTag(eEntryTag) {}

  int Get(int iIndex) const { return IsSlot(iIndex) ? m_kUnitTypeIDs[iIndex] : 0; }
  bool Set(int iIndex, int iUnitTypeID);  // marks each slot that changes hands; false: no such slot
  bool Holds(int iUnitTypeID) const;      // 0 is held while a slot is empty
  std::vector<int> All() const;           // without the empty ones
  void Clear() { m_kUnitTypeIDs.fill(0); }

  template<class List> void SaveTo(List& kList) const {
    for (int iID : m_kUnitTypeIDs) kList.Add(iID);
  }
  template<class List> void LoadFrom(const List& kList) {
    for (int i = 0; i < COUNT && i < kList.size(); ++i) m_kUnitTypeIDs[i] = kList.Get(i);
  }

private:
  static bool IsSlot(int iIndex) { return iIndex >= 0 && iIndex < COUNT; }
  LC_SemaphoreManager::SemaphoreTag m_eEntryTag;
  std::array<int, COUNT> m_kUnitTypeIDs{};
};
