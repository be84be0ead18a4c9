// Which difficulty of a rebellion or a dungeon fits a given strength of troops (MC). Each has a ladder, made once from
// its table.
#pragma once

#include "core/shared/shared_rules.h"

#include <vector>

class LC_MapLogicDifficultManager {
public:
  struct DifficultEntry {
    int m_iDifficultID = 0;
    int m_iStandardMC = 0;  // the strength that it is made for
  };

  static LC_MapLogicDifficultManager* Instance();
  void Init();
  // The lowest that is made for this strength or more, else the highest. An empty ladder answers 0.
  int ComputeDifficultIDByMC(LC_Helper::MapLogicType eMapLogicType, int iMC) const;

private:
  std::vector<DifficultEntry> m_kDifficultEntries_Rebel, m_kDifficultEntries_Dungeon;  // by rising id
};
