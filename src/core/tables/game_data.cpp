/*
 * Registers the row and table classes of the game data and keeps the one loaded set. Both loaders
 * fetch the same packaged resource, whose bytes go through ResourceKind::read to ReadGameData, and
 * CreateInstance then publishes the result for Instance(). Code that uses the tables must run
 * after that.
 */
#include "core/tables/game_data.h"

#include "core/debug/debug.h"
#include "core/tables/game_data_file.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/run.h"

#define GAME_TABLE(Table)          \
  PLATFORM_CLASS(Table::DataEntry) \
  PLATFORM_CLASS(GameTable<Table>)
GAME_TABLE(CF_AchivementConfig)
GAME_TABLE(CF_BuffConfig)
GAME_TABLE(CF_CashConfig)
GAME_TABLE(CF_ChallengeEndlessConfig)
GAME_TABLE(CF_ChallengePushConfig)
GAME_TABLE(CF_DropConfig)
GAME_TABLE(CF_DungeonDifficultConfig)
GAME_TABLE(CF_FormulaConfig)
GAME_TABLE(CF_HeroConfig)
GAME_TABLE(CF_HeroSkillConfig)
GAME_TABLE(CF_ItemConfig)
GAME_TABLE(CF_PriceConfig)
GAME_TABLE(CF_SkillEffectConfig)
GAME_TABLE(CF_StoryDifficultConfig)
GAME_TABLE(CF_TroopShapeConfig)
GAME_TABLE(CF_RebelDifficultConfig)
GAME_TABLE(CF_RewardConfig)
GAME_TABLE(CF_UnitConfig)
GAME_TABLE(CF_UnitAttributeLevelUp)
GAME_TABLE(CF_UnitAttributeStandard)
GAME_TABLE(CF_UnitCapacityLevelUp)
GAME_TABLE(CF_UnitFilterConfig)
GAME_TABLE(CF_UnitTalkConfig)
GAME_TABLE(CF_WorldAreaConfig)
PLATFORM_CLASS(LC_DBManager)

namespace {

constexpr std::string_view packagedPath = "GameLogicData/GameLogicAsset";

struct LoadedTables {
  std::shared_ptr<const LC_DBManager> instance;
};

}  // namespace

const LC_DBManager* LC_DBManager::Instance() { return platform::single<LoadedTables>().instance.get(); }

// Replaces the earlier set. A pointer taken from Instance() before the call holds no share in the
// tables, so it must not be used afterwards.
void LC_DBManager::CreateInstance(std::shared_ptr<const LC_DBManager> kTables) {
  platform::single<LoadedTables>().instance = std::move(kTables);
}

platform::Routine LC_DBManager::LoadDBAssetAsync() {
  const auto request = platform::loadAsync<LC_DBManager>(packagedPath);
  co_await request;
  // Until the request is done, Instance() keeps its former value.
  CreateInstance(request->result());
}

void LC_DBManager::LoadDBAssetSync() { CreateInstance(platform::load<LC_DBManager>(packagedPath)); }

std::vector<GameTableBase*> LC_DBManager::Tables() {
  std::vector<GameTableBase*> tables;
  // The order comes from the class description, and the package is written and read in it. The
  // pointers lead into this object and must not outlive it.
  platform::forEachField<LC_DBManager>([&](std::string_view, auto table) { tables.push_back(&(this->*table)); });
  return tables;
}

std::shared_ptr<LC_DBManager> platform::ResourceKind<LC_DBManager>::read(const std::string&,
                                                                         std::span<const uint8_t> bytes) {
  return ReadGameData(bytes);
}

std::string_view GameTableBase::Name() const {  // of the class "CF_UnitConfig::DataEntry"
  // For "CF_UnitConfig::DataEntry" the prefix is 3 and "::" stands at 13, so 10 characters from 3
  // on give "UnitConfig".
  constexpr size_t prefix = std::string_view("CF_").size();
  return m_kRowClass.name.substr(prefix, m_kRowClass.name.find("::") - prefix);
}

void GameTableBase::LogMissing(std::string_view kError, int iID) { GS_Debug::LogError(kError, iID); }
