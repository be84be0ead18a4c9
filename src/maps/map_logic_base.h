// What a shown scene plays: the main map or a battle. The base of all kinds.
#pragma once

#include "platform/ground/component.h"

// How one unit type of the player's troop fares in this battle.
struct LC_TroopRecordEntry {
  int m_iUnitTypeID = 0;
  int m_iCurrentCount = 0;
  int m_iMaxCount = 0;
  float m_fLastRecruitInFightTime = 0;                 // process time
  int m_iRecruitInFightCD = 0;                         // seconds
};

class LC_MapLogicBase : public platform::Component {
public:
  virtual LC_TroopRecordEntry* GetTroopRecordEntry(int /*iUnitTypeID*/) { return nullptr; }

  BOOST_DESCRIBE_CLASS(LC_MapLogicBase, (platform::Component), (), (), ())
};
