/*
 * Holds the game's tables as one shared, read-only instance and registers their row classes. The
 * tables come from a packaged resource, loaded either at once or by a coroutine, and both ways end
 * in CreateInstance. The lookups at the end read through Instance without testing it, so loading
 * has to be finished before they are called.
 */
#include "core/game_data.h"

#include "core/debug.h"
#include "core/game_data_file.h"
#include "core/shared_rules.h"
#include "platform/ground/class_registration.h"
#include "platform/ground/run.h"

// The row classes stand in the same order as the tables in Tables; a new table belongs in both
// lists.
PLATFORM_CLASS(CF_AchivementConfig::DataEntry)
PLATFORM_CLASS(CF_BuffConfig::DataEntry)
PLATFORM_CLASS(CF_CashConfig::DataEntry)
PLATFORM_CLASS(CF_ChallengeEndlessConfig::DataEntry)
PLATFORM_CLASS(CF_ChallengePushConfig::DataEntry)
PLATFORM_CLASS(CF_DropConfig::DataEntry)
PLATFORM_CLASS(CF_DungeonDifficultConfig::DataEntry)
PLATFORM_CLASS(CF_FormulaConfig::DataEntry)
PLATFORM_CLASS(CF_HeroConfig::DataEntry)
PLATFORM_CLASS(CF_HeroSkillConfig::DataEntry)
PLATFORM_CLASS(CF_ItemConfig::DataEntry)
PLATFORM_CLASS(CF_PriceConfig::DataEntry)
PLATFORM_CLASS(CF_SkillEffectConfig::DataEntry)
PLATFORM_CLASS(CF_StoryDifficultConfig::DataEntry)
PLATFORM_CLASS(CF_TroopShapeConfig::DataEntry)
PLATFORM_CLASS(CF_RebelDifficultConfig::DataEntry)
PLATFORM_CLASS(CF_RewardConfig::DataEntry)
PLATFORM_CLASS(CF_UnitConfig::DataEntry)
PLATFORM_CLASS(CF_UnitAttributeLevelUp::DataEntry)
PLATFORM_CLASS(CF_UnitAttributeStandard::DataEntry)
PLATFORM_CLASS(CF_UnitCapacityLevelUp::DataEntry)
PLATFORM_CLASS(CF_UnitFilterConfig::DataEntry)
PLATFORM_CLASS(CF_UnitTalkConfig::DataEntry)
PLATFORM_CLASS(CF_WorldAreaConfig::DataEntry)

namespace {

constexpr std::string_view packagedPath = "GameLogicData/GameLogicAsset";

// Gives the shared pointer a type of its own, by which platform::single can hold it.
struct LoadedTables { std::shared_ptr<const LC_DBManager> instance; };

}  // namespace

// Null until a load has finished. The plain pointer does not keep the tables alive, so it should
// not be held across a new CreateInstance.
const LC_DBManager* LC_DBManager::Instance() { return platform::single<LoadedTables>().instance.get(); }

void LC_DBManager::CreateInstance(std::shared_ptr<const LC_DBManager> kTables) {
  // Replaces the whole set at once; the old one is freed when its last owner lets go.
  platform::single<LoadedTables>().instance = std::move(kTables);
}

platform::Routine LC_DBManager::LoadDBAssetAsync() {
  const auto request = platform::loadAsync<LC_DBManager>(packagedPath);
  // Suspends until the request is done. Meanwhile Instance keeps giving what was there before,
  // null at first launch.
  co_await request;
  CreateInstance(request->result());
}

// Returns only when the tables are in place, so Instance can be used right after it.
void LC_DBManager::LoadDBAssetSync() { CreateInstance(platform::load<LC_DBManager>(packagedPath)); }

// The pointers lead to members of this object and are valid only as long as it lives. Not being
// const, the method cannot be called on what Instance returns.
std::vector<GameTableBase*> LC_DBManager::Tables() {
  return {&m_kCSVAchivementConfig, &m_kCSVBuffConfig, &m_kCSVCashConfig, &m_kCSVChallengeEndlssConfig,
          &m_kCSVChallengePushConfig, &m_kCSVDropConfig, &m_kCSVDungeonDifficultConfig, &m_kCSVFormulaConfig,
          &m_kCSVHeroConfig, &m_kCSVHeroSkillConfig, &m_kCSVItemConfig, &m_kCSVPriceConfig, &m_kCSVSkillEffectConfig,
          &m_kCSVStoryDifficultConfig, &m_kCSVTroopShapeConfig, &m_kCSVRebelDifficultConfig, &m_kCSVRewardConfig,
          &m_kCSVUnitConfig, &m_kCSVUnitAttributeLevelUp, &m_kCSVUnitAttributeStandard, &m_kCSVUnitCapacityLevelUp,
          &m_kCSVUnitFilterConfig, &m_kCSVUnitTalkConfig, &m_kCSVWorldAreaConfig};
}

// Builds the tables from the resource's bytes alone; the first argument is not used.
std::shared_ptr<LC_DBManager> platform::ResourceKind<LC_DBManager>::read(const std::string&,
                                                                         std::span<const uint8_t> bytes) {
  return ReadGameData(bytes);
}

std::string_view GameTableBase::Name() const {      // of the class "CF_UnitConfig::DataEntry"
  constexpr size_t prefix = std::string_view("CF_").size();
  // Cuts out what lies between "CF_" and "::". In the example "::" is found at 13, so 13 - 3 = 10
  // characters from position 3 give "UnitConfig". The prefix is skipped by length, not checked, so
  // row classes have to keep it.
  return m_kRowClass.name.substr(prefix, m_kRowClass.name.find("::") - prefix);
}

namespace LC_Helper {

// A race below 1 stands for all races, while the rank has to match exactly. The ids come in table
// order, and the list is empty when nothing fits.
std::vector<int> GetUnitTypeIDListByRaceAndRank(int eRaceType, int iRank) {
  std::vector<int> ids;
  for (const auto& unit : LC_DBManager::Instance()->m_kCSVUnitConfig)
    if (unit._iRank == iRank && (eRaceType < 1 || unit._iRaceType == eRaceType)) ids.push_back(unit._iID);
  return ids;
}

UnitRaceType GetWorldAreaRaceType(int iWorldAreaID) {
  // An unknown id is logged and answered with URT_CREATURE_BEGIN, so callers get a value in either
  // case and cannot tell the fallback from a real entry of that race.
  if (const auto* area = LC_DBManager::Instance()->m_kCSVWorldAreaConfig.GetEntryPtr(iWorldAreaID))
    return static_cast<UnitRaceType>(area->_iRaceType);
  GS_Debug::LogError("Can't find world area config ", iWorldAreaID);
  return URT_CREATURE_BEGIN;
}

}  // namespace LC_Helper
