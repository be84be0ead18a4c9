/*
 * Builds five maps from a pair of column values to a row id and answers lookups through them. A
 * lookup goes from the pair to the id and then from the id to the row in the tables loaded at that
 * moment. Init fills all maps at once and InitAsync spreads them over frames; either needs the
 * tables to be loaded. Until its step has run, a map is empty and its lookups return null.
 */
#include "core/tables/game_data_lookup.h"

#include "platform/ground/system/log.h"
#include "platform/ground/system/run.h"

namespace {

// Must match the cases in BuildStep: a further case would not run until this is raised.
constexpr int stepCount = 5;

uint64_t PairKey(int first, int second) {
  // The first value fills the upper half: (2, 3) gives 2 * 4294967296 + 3 = 8589934595. The casts
  // keep a negative second value from spilling into the upper half.
  return uint64_t{static_cast<uint32_t>(first)} << 32 | static_cast<uint32_t>(second);
}

template<class Table, class Row>
void AddRows(std::unordered_map<uint64_t, int>& map, const Table& table, int Row::* first, int Row::* second) {
  // emplace leaves an existing entry alone, so a repeated pair is only logged. Nothing empties the
  // map first, so a second build would log every row.
  for (const Row& row : table)
    if (!map.emplace(PairKey(row.*first, row.*second), row._iID).second)
      platform::logMessage(platform::LogKind::error, "Add Duplicate Data To Map");
}

template<class Table>
auto Find(const std::unordered_map<uint64_t, int>& map, Table LC_DBManager::* table, int first, int second) {
  const auto entry = map.find(PairKey(first, second));
  // Tables() is touched only when the pair is known, so a lookup in an empty map does not need
  // loaded tables.
  return entry == map.end() ? nullptr : (Tables().*table).GetEntryPtr(entry->second);
}

}  // namespace

LC_DBHelper& LC_DBHelper::Instance() { return platform::single<LC_DBHelper>(); }

void LC_DBHelper::BuildStep(int iStep) {
  const LC_DBManager& tables = *LC_DBManager::Instance();
  using Attribute = CF_UnitAttributeLevelUp::DataEntry;
  using Capacity = CF_UnitCapacityLevelUp::DataEntry;
  using Standard = CF_UnitAttributeStandard::DataEntry;
  using Price = CF_PriceConfig::DataEntry;
  using Skill = CF_HeroSkillConfig::DataEntry;
  switch (iStep) {
    case 0: AddRows(m_kPriceConfigIDMap, tables.m_kCSVPriceConfig, &Price::_iMainType, &Price::_iSubType); break;
    case 1:
      AddRows(m_kUnitAttributeLevelUpIDMap, tables.m_kCSVUnitAttributeLevelUp, &Attribute::_iUnitTypeID,
              &Attribute::_iAttributeLevel);
      break;
    case 2:
      AddRows(m_kUnitCapacityLevelUpIDMap, tables.m_kCSVUnitCapacityLevelUp, &Capacity::_iUnitTypeID,
              &Capacity::_iCapacityLevel);
      break;
    case 3:
      AddRows(m_kUnitAttributeStandardIDMap, tables.m_kCSVUnitAttributeStandard, &Standard::_iRank,
              &Standard::_iAttributeLevel);
      break;
    case 4:
      AddRows(m_kHeroSkillIDMap, tables.m_kCSVHeroSkillConfig, &Skill::_iSkillTypeID, &Skill::_iSkillLevel);
      break;
  }
}

void LC_DBHelper::Init() {
  for (int step = 0; step < stepCount; ++step) BuildStep(step);
}

platform::Routine LC_DBHelper::InitAsync() {
  for (int step = 0; step < stepCount; ++step) {
    // Waits between steps only: five steps, four waits.
    if (step > 0) co_await platform::nextFrame();
    BuildStep(step);
  }
}

const CF_PriceConfig::DataEntry* LC_DBHelper::GetPriceConfigEntry(int iMainType, int iSubType) const {
  return Find(m_kPriceConfigIDMap, &LC_DBManager::m_kCSVPriceConfig, iMainType, iSubType);
}
// iLevel is the attribute level here, but the capacity level in the next method.
const CF_UnitAttributeLevelUp::DataEntry* LC_DBHelper::GetUnitAttributeLevelUpEntry(int iUnitTypeID, int iLevel) const {
  return Find(m_kUnitAttributeLevelUpIDMap, &LC_DBManager::m_kCSVUnitAttributeLevelUp, iUnitTypeID, iLevel);
}
const CF_UnitCapacityLevelUp::DataEntry* LC_DBHelper::GetUnitCapacityLevelUpEntry(int iUnitTypeID, int iLevel) const {
  return Find(m_kUnitCapacityLevelUpIDMap, &LC_DBManager::m_kCSVUnitCapacityLevelUp, iUnitTypeID, iLevel);
}
const CF_UnitAttributeStandard::DataEntry* LC_DBHelper::GetUnitAttributeStandardEntry(int iRank, int iLevel) const {
  return Find(m_kUnitAttributeStandardIDMap, &LC_DBManager::m_kCSVUnitAttributeStandard, iRank, iLevel);
}
const CF_HeroSkillConfig::DataEntry* LC_DBHelper::GetHeroSkillConfigEntry(int iSkillTypeID, int iSkillLevel) const {
  return Find(m_kHeroSkillIDMap, &LC_DBManager::m_kCSVHeroSkillConfig, iSkillTypeID, iSkillLevel);
}
