// Rows that are found by a pair of keys instead of their id. Built once, after the tables are loaded; of two rows
// with the same pair the first one keeps it. No row: none, without a word.
#pragma once

#include "core/tables/game_data.h"

#include <cstdint>
#include <unordered_map>

class LC_DBHelper {
public:
  static LC_DBHelper& Instance();
  platform::Routine InitAsync();  // one table for each frame
  void Init();

  const CF_PriceConfig::DataEntry* GetPriceConfigEntry(int iMainType, int iSubType) const;
  const CF_UnitAttributeLevelUp::DataEntry* GetUnitAttributeLevelUpEntry(int iUnitTypeID, int iLevel) const;
  const CF_UnitCapacityLevelUp::DataEntry* GetUnitCapacityLevelUpEntry(int iUnitTypeID, int iLevel) const;
  const CF_UnitAttributeStandard::DataEntry* GetUnitAttributeStandardEntry(int iRank, int iLevel) const;
  const CF_HeroSkillConfig::DataEntry* GetHeroSkillConfigEntry(int iSkillTypeID, int iSkillLevel) const;

private:
  using PairMap = std::unordered_map<uint64_t, int>;  // the ids outlast a table that is loaded anew
  void BuildStep(int iStep);                          // 0 to 4

  PairMap m_kPriceConfigIDMap, m_kUnitAttributeLevelUpIDMap, m_kUnitCapacityLevelUpIDMap;
  PairMap m_kUnitAttributeStandardIDMap, m_kHeroSkillIDMap;
};
