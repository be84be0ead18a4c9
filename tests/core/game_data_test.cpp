/*
 * Follows the game data from the packaged file to its users: loading over several frames or at
 * once, the round trip through bytes, lookups by a pair of keys, the shared rules and the map
 * scripts. The tables and the pair lookup are global, and the lookup is built from the tables, so
 * a test first puts tables in place and then calls Init or InitAsync where it needs pairs.
 */
#include "core/tables/game_data.h"

#include "core/debug/debug.h"
#include "core/shared/shared_rules.h"
#include "core/tables/game_data_file.h"
#include "core/tables/game_data_lookup.h"
#include "harness/test_run.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/scripts/scripts.h"

#include <gtest/gtest.h>

namespace {

// An otherwise empty component, there because a routine is started on one.
class Host : public platform::Component {
  BOOST_DESCRIBE_CLASS(Host, (platform::Component), (), (), ())
};
PLATFORM_CLASS(Host)

platform::Routine LoadAll(bool& done) {
  co_await LC_DBManager::LoadDBAssetAsync();
  // Builds its pairs from the tables, so it can only follow the load.
  co_await LC_DBHelper::Instance().InitAsync();
  done = true;
}

TEST(GameData, isThereOnceAllTablesAndPairsAreLoaded) {
  TestRun run({.wholeGame = true});
  bool done = false;
  platform::start(platform::makeObject("Host").add<Host>(), LoadAll(done));
  EXPECT_FALSE(LC_DBManager::Instance());
  run.frames(1);
  // The tables are there after the first frame, but the pairs are not. A caller that needs both
  // has to wait for the whole routine, 1 + 3 + 1 = 5 frames.
  ASSERT_TRUE(LC_DBManager::Instance());
  EXPECT_FALSE(LC_DBHelper::Instance().GetHeroSkillConfigEntry(1001, 0));  // the last of five frames
  run.frames(3);
  EXPECT_FALSE(done);
  run.frames(1);
  EXPECT_TRUE(done);
  EXPECT_TRUE(run.errors().empty());

  const LC_DBManager& tables = *LC_DBManager::Instance();
  const auto* militia = tables.m_kCSVUnitConfig.GetEntryPtr(111001);
  ASSERT_TRUE(militia);
  EXPECT_EQ(militia->_iRaceType, LC_Helper::URT_CREATURE_HUMAN);
  // An id without a row gives null, as does a level past the last row below, so callers must test
  // the pointer.
  EXPECT_FALSE(tables.m_kCSVUnitConfig.GetEntryPtr(113002));
  const auto* level = LC_DBHelper::Instance().GetUnitAttributeLevelUpEntry(111001, 2);
  ASSERT_TRUE(level);
  EXPECT_EQ(level->_iAttributeLevel, 2);
  EXPECT_FALSE(LC_DBHelper::Instance().GetUnitAttributeLevelUpEntry(111001, 21));
}

TEST(GameData, isNoneWhenThePackagedDataIsMissingOrDamaged) {
  // First no file at all, then one whose bytes are no game data. Both leave the instance null.
  for (const auto& files : {std::map<std::string, std::string>{}, {{"GameLogicData/GameLogicAsset", "rubbish"}}}) {
    TestRun run({.files = files});
    LC_DBManager::LoadDBAssetSync();
    EXPECT_FALSE(LC_DBManager::Instance());
  }
}

TEST(GameData, damagedEndsTheStartUp) {
  TestRun run({.scene = "GameMain", .files = {{"GameLogicData/GameLogicAsset", "rubbish"}}, .wholeGame = true});
  run.expectError("Cannot read \"GameLogicData");
  run.expectError("Start-up failed");
  // Loading takes frames, so the test waits for the quit. The exit code must not be 0, or the
  // failure would look like a normal end.
  ASSERT_TRUE(run.framesUntil([&] { return run.run().quitting(); }));
  EXPECT_NE(run.run().exitCode(), 0);
  EXPECT_EQ(run.logged("Start-up failed: the packaged game data is missing or damaged"), 1);
}

TEST(GameData, keepsOrderAndRefusesDamagedBytes) {
  LC_DBManager tables;
  tables.m_kCSVCashConfig.Store({7, "Lead", "Heavy"});
  tables.m_kCSVCashConfig.Store({3, "Salt", ""});
  tables.m_kCSVCashConfig.Store({7, "Tin", "Light"});  // takes the place of the first one
  std::vector<uint8_t> bytes = WriteGameData(tables);

  const auto read = ReadGameData(bytes);
  ASSERT_TRUE(read);
  std::string names;
  for (const auto& cash : read->m_kCSVCashConfig) names += cash._kName + cash._kDescript + " ";
  // Key 7 was stored again, yet it keeps its first place. The empty description of Salt survives
  // the round trip.
  EXPECT_EQ(names, "TinLight Salt ");
  EXPECT_EQ(read->m_kCSVCashConfig.GetEntryPtr(7)->_kName, "Tin");

  EXPECT_FALSE(ReadGameData(std::span(bytes).first(bytes.size() - 1)));
  // Flips a single bit and leaves the length as it was, so the reader has to notice changed
  // contents as well as missing bytes.
  bytes[bytes.size() / 2] ^= 1;
  EXPECT_FALSE(ReadGameData(bytes));
}

TEST(GameData, firstRowKeepsAPairOfKeys) {
  TestRun run;
  auto tables = std::make_shared<LC_DBManager>();
  // Two ids share the pair 100 and 25. The pair lookup keeps the first row, price 2, and logs the
  // second, whereas storing the same id twice replaces the row.
  tables->m_kCSVPriceConfig.Store({1, "", 100, 25, 2.0f});
  tables->m_kCSVPriceConfig.Store({2, "", 100, 25, 9.0f});
  LC_DBManager::CreateInstance(tables);
  // Storing rows does not fill the pair lookup; until Init has run it answers null.
  EXPECT_FALSE(LC_DBHelper::Instance().GetPriceConfigEntry(100, 25));
  LC_DBHelper::Instance().Init();
  EXPECT_EQ(LC_DBHelper::Instance().GetPriceConfigEntry(100, 25)->_fPrice, 2.0f);
  EXPECT_EQ(run.logged("Add Duplicate Data To Map"), 1);

  tables = std::make_shared<LC_DBManager>();
  tables->m_kCSVPriceConfig.Store({1, "", 100, 25, 3.0f});
  LC_DBManager::CreateInstance(tables);
  // Init has to forget the old pairs. Otherwise the rule that the first row stays would keep the
  // price at 2 instead of 3.
  LC_DBHelper::Instance().Init();
  EXPECT_EQ(LC_DBHelper::Instance().GetPriceConfigEntry(100, 25)->_fPrice, 3.0f) << "the row of the new table";
}

TEST(GameData, answersSharedRules) {
  TestRun run;
  GS_Debug::EnableLog(true);
  auto tables = std::make_shared<LC_DBManager>();
  // Each triple is id, race and rank.
  for (const auto& [id, race, rank] : {std::tuple{5, 2, 3}, {4, 1, 3}, {6, 1, 2}}) {
    CF_UnitConfig::DataEntry unit;
    unit._iID = id, unit._iRaceType = race, unit._iRank = rank;
    tables->m_kCSVUnitConfig.Store(unit);
  }
  LC_DBManager::CreateInstance(tables);
  // Race 0 stands for every race, and the ids come in the order of storing, 5 before 4, not
  // sorted.
  EXPECT_EQ(LC_Helper::GetUnitTypeIDListByRaceAndRank(0, 3), (std::vector{5, 4}));
  EXPECT_EQ(LC_Helper::GetUnitTypeIDListByRaceAndRank(1, 3), (std::vector{4}));
  EXPECT_TRUE(LC_Helper::GetUnitTypeIDListByRaceAndRank(0, 9).empty());
  // An unknown area gives 0 and one log line, which is counted below; hence EnableLog above.
  EXPECT_EQ(LC_Helper::GetWorldAreaRaceType(77), 0);
  EXPECT_EQ(run.logged("Can't find world area config 77"), 1);
}

// The map scripts take their enemies from the tables.
TEST(GameData, isReadByScripts) {
  TestRun run({.wholeGame = true});
  // The script reads the global tables, so they must be loaded before it runs.
  LC_DBManager::LoadDBAssetSync();
  platform::Scripts scripts;
  const auto values = scripts.run(R"(
    local story = LC_DBManager.Instance().m_kCSVStoryDifficultConfig:GetEntryPtr(100002)
    local units = LC_Helper.GetUnitTypeIDListByRaceAndRank(LC_Helper.UnitRaceType.URT_CREATURE_HUMAN, 9)
    local bag = UT_GeneralTypeVariableMap()
    bag:SetInt("wave", 3)
    return story._kUnitTypeIDs, units[1], bag:GetInt("wave", false) + bag:GetUInt("wave", false)
  )",
                                  "test");
  const auto* story = Tables().m_kCSVStoryDifficultConfig.GetEntryPtr(100002);
  // Compared with the table itself, so the story's text may be edited freely. The unit id below is
  // fixed and depends on the authored rows.
  EXPECT_EQ(values[0].as<std::string>(), story->_kUnitTypeIDs);
  EXPECT_EQ(values[1].as<int>(), 111309);
  // The bag keeps signed and unsigned values apart: GetUInt finds nothing under "wave" and adds 0
  // to the 3.
  EXPECT_EQ(values[2].as<int>(), 3);
}

}  // namespace
