/*
 * Puts unit types into the slots and looks them up.
 */
#include "playerdata/records/fight_slots.h"

#include <algorithm>

bool FightSlots::Set(int iIndex, int iUnitTypeID) {
  if (!IsSlot(iIndex)) return false;
  m_kUnitTypeIDs[iIndex] = iUnitTypeID;
  LC_Helper::MarkSemaphore(m_eEntryTag, iIndex);
  // Emptying ends here, since 0 may stand in many slots. A type leaves its former slot: with 5 in
  // slot 0, Set(2, 5) puts 0 there and marks both.
  if (iUnitTypeID <= 0) return true;
  for (int i = 0; i < COUNT; ++i) {
    if (i == iIndex || m_kUnitTypeIDs[i] != iUnitTypeID) continue;
    m_kUnitTypeIDs[i] = 0;
    LC_Helper::MarkSemaphore(m_eEntryTag, i);
  }
  return true;
}

bool FightSlots::Holds(int iUnitTypeID) const {
  return std::find(m_kUnitTypeIDs.begin(), m_kUnitTypeIDs.end(), iUnitTypeID) != m_kUnitTypeIDs.end();
}

std::vector<int> FightSlots::All() const {
  std::vector<int> kTypes;
  std::copy_if(m_kUnitTypeIDs.begin(), m_kUnitTypeIDs.end(), std::back_inserter(kTypes),
               [](int iID) { return iID > 0; });
  return kTypes;
}
