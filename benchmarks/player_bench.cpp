// The player's state late in the game: saving, loading, and the commands that look through most of it.
#include "benchmarks.h"

#include "core/shared/protocol_enums.h"
#include "core/tables/cell_text.h"
#include "core/tables/game_data_lookup.h"
#include "harness/player_run.h"
#include "playerdata/commands/logic_command.h"
#include "playerdata/rules/achivement_manager.h"

#include <algorithm>
#include <functional>

namespace {

using Command = LC_LogicCommand;

// The sizes that grow brings its lists up to; a list that is already longer stays as it is.
constexpr int unitTypes = 300, itemTypes = 1000, formulas = 300;
constexpr int unknownFormula = 111102;  // researched from militia
// Far beyond 32 bits, which end near 4.3 billion, hence the wide type.
constexpr uint64_t fortune = 1'000'000'000'000;
constexpr int copyStep = 1'000'000;  // between the ids of a row and its copies

// The ids are taken out first because grow stores new rows into the same table, which must not
// happen while it is being walked.
template<class Table> std::vector<int> idsOf(const Table& table) {
  std::vector<int> ids;
  for (const auto& row : table) ids.push_back(row._iID);
  return ids;
}

// Copies these rows under new ids until there are so many.
template<class Table> std::vector<int> grow(Table& table, std::vector<int> ids, int count,
                                            const std::function<void(int id, int copy)>& andWith = {}) {
  // The list grows while i walks along it, so copies are copied in their turn: ids 1 and 2 with a
  // count of 5 give 1000001, 1000002 and then 2000001. The list must not be empty if rows are
  // wanted, and ids that differ by a multiple of copyStep would make a copy land on an existing
  // row.
  for (size_t i = 0; static_cast<int>(ids.size()) < count; ++i) {
    // Taken by value, so that the new id does not change the row it came from.
    auto row = *table.GetEntryPtr(ids[i]);
    row._iID += copyStep;
    table.Store(row);
    // Called before the copy's id joins the list, so whatever andWith adds for a copy is there
    // when that copy is itself copied.
    if (andWith) andWith(ids[i], row._iID);
    ids.push_back(row._iID);
  }
  return ids;
}

// Gives one unit type the level rows of another. The rows are gathered first and stored
// afterwards, since storing would change the table under the loop that reads it.
template<class Table, class Row> void copyLevels(Table& table, int Row::* unitType, int from, int to) {
  std::vector<Row> levels;
  for (const Row& row : table)
    if (row.*unitType == from) levels.push_back(row);
  for (Row& row : levels) {
    // The count rises with each stored row, so the new ids differ from one another; starting at a
    // billion keeps them clear of the smaller ids and still within an int.
    row._iID = 1'000 * copyStep + table.Count();
    row.*unitType = to;
    table.Store(row);
  }
}

struct LatePlayer : PlayerRun {
  std::vector<int> units, items, wrongPath;
  const ContentList uselessMix = UT_Helper::ParseVector4IntList("300 221001 0 1|100 21 0 20|100 21 0 20");

  explicit LatePlayer(bool bSaveAtOnce = true) : PlayerRun({}, {.wholeGame = true, .backgroundAtOnce = bSaveAtOnce}) {
    // The tables are enlarged in a copy, which replaces the current set only when it is complete.
    const auto tables = std::make_shared<LC_DBManager>(*LC_DBManager::Instance());
    // A unit formula's id serves as the id of its unit, so this list can go straight into the unit
    // table below.
    for (const auto& formula : tables->m_kCSVFormulaConfig)
      if (formula._iFormulaType == VT_UNIT) units.push_back(formula._iID);
    // A new unit type needs its own rows in both level tables, as these are found by unit type and
    // not by the row's id.
    units = grow(tables->m_kCSVUnitConfig, units, unitTypes, [&](int id, int copy) {
      copyLevels(tables->m_kCSVUnitAttributeLevelUp, &CF_UnitAttributeLevelUp::DataEntry::_iUnitTypeID, id, copy);
      copyLevels(tables->m_kCSVUnitCapacityLevelUp, &CF_UnitCapacityLevelUp::DataEntry::_iUnitTypeID, id, copy);
    });
    items = grow(tables->m_kCSVItemConfig, idsOf(tables->m_kCSVItemConfig), itemTypes);
    const std::vector<int> known = grow(tables->m_kCSVFormulaConfig, idsOf(tables->m_kCSVFormulaConfig), formulas);
    LC_DBManager::CreateInstance(tables);
    // Emptied and filled again only after the new tables are installed, so that it is built from
    // the grown rows.
    LC_DBHelper::Instance() = {};
    LC_DBHelper::Instance().Init();
    LC_AchivementManager::Instance()->Init();

    // Keeps the length of the formula's own path but turns each step into lead.
    wrongPath = UT_Helper::ParseIntList(tables->m_kCSVFormulaConfig.GetEntryPtr(unknownFormula)->_kSephirotPath);
    std::fill(wrongPath.begin(), wrongPath.end(), CT_LEAD);
    // One formula stays undiscovered for commandResearchUnitFormula to work on.
    for (int id : known)
      if (id != unknownFormula) player.m_kAsset_Formula.DiscoverFormula(id);
    // A billion of each, so that commands which use items up do not run out of them between
    // rounds.
    for (int id : items) player.m_kAsset_ItemPack.AddItem(id, 1'000'000'000);
    for (int id : units) {
      player.m_kAsset_Unit.AddUnitAttributeEXP(id, 500);
      player.m_kAsset_Unit.AddUnitCount(id, 10);
      for (int type : {UAT_ATT_PHYSICS_MELEE, UAT_DEF_PHYSICS_MELEE, UAT_MAX_HP})
        player.m_kAsset_Unit.AddUnitDynamicAttribute(id, type, 5);
      for (int i = 0; i < 5; ++i) player.m_kAsset_Unit.AddUnitUsedFoodItemCount(id, items[i], 3);
    }
    for (int i = 0; i < 5; ++i) Command::Command_AddUnitToTroop(i, 0, units[i]);
    for (int type : {CT_SALT, CT_SULFUR, CT_ACID, CT_WATER, CT_FIRE, CT_SOIL, CT_AIR, CT_LEAD, CT_TIN, CT_IRON, CT_GOLD,
                     CT_COPPER, CT_HG, CT_SILVER, CT_COIN, CT_CHALLENGE_COIN})
      player.m_kAsset_Cash.AddCash(type, fortune);
    for (const auto& area : tables->m_kCSVWorldAreaConfig) player.m_kAsset_WorldArea.AddAreaEntry(area._iID);
    forgetLog();
  }
};

void savePlayer(benchmark::State& state) {  // what the frame waits for: the disk is written on another thread
  // With false, the background part of saving is not run at once inside the timed call.
  LatePlayer late(false);
  for (auto _ : state) {
    late.player.SaveAssetsInStandAloneMode();
    state.PauseTiming();
    // Clearing the save and letting the player update happen off the clock, so the next round does
    // not begin with the last one's file.
    late.player.DeleteSaveData();
    late.player.Update();
    state.ResumeTiming();
  }
}
TIMED_BENCHMARK(savePlayer, 2ms);

void loadPlayer(benchmark::State& state) {
  LatePlayer late;
  // Saved once before the loop, so there is something to load and each round reads the same state.
  late.player.SaveAssetsInStandAloneMode();
  for (auto _ : state) late.player.StandAlone_LoadAssets();
}
TIMED_BENCHMARK(loadPlayer, 5ms);

// Commands, each round as the player would give it. What a round needs is there again before it.
#define COMMAND_BENCHMARK(name, ...)   \
  void name(benchmark::State& state) { \
    LatePlayer late;                   \
    for (auto _ : state) {             \
      __VA_ARGS__;                     \
    }                                  \
  }                                    \
  TIMED_BENCHMARK(name, 0.1ms)

// The macro puts its whole argument into the loop, so in the benchmarks below the preparing
// statements are timed together with the command.
COMMAND_BENCHMARK(commandAddUnitToTroop, Command::Command_AddUnitToTroop(2, 3, late.units[0]));
// One unit is taken away first, to leave a gap for the recruiting to fill again.
COMMAND_BENCHMARK(commandRecruitAllUnits, late.player.m_kAsset_Unit.ReduceUnitCount(late.units[0], 1);
                  Command::Command_RecruitAllUnits_InRest());
COMMAND_BENCHMARK(commandResearchUnitFormula, late.player.m_kAsset_Unit.AddUnitCount(111001, 1);
                  Command::Command_ResearchUnitFormula(unknownFormula, late.wrongPath));
COMMAND_BENCHMARK(commandDecompositeItem, Command::Command_DecompositeItem(221001, 1));
COMMAND_BENCHMARK(commandCompositeItem, Command::Command_CompositeItem(0, late.uselessMix));
COMMAND_BENCHMARK(commandEatItemToUnit, Command::Command_EatItemToUnit(late.units[0], 211002));
// Puts lead on the market each round, so that the purchase does not find it sold out.
COMMAND_BENCHMARK(commandMarketBuyCash, late.player.m_kAsset_Market.AddCashCount(CT_LEAD, 10);
                  Command::Command_Market_BuyCash(CT_LEAD));
// Replaces in advance the unit that the sacrifice uses up.
COMMAND_BENCHMARK(commandSacrificeUnit, late.player.m_kAsset_Unit.AddUnitCount(late.units[0], 1);
                  Command::Command_MiniGame_SacrificeUnit(late.units[0]));
// Sets the hours again each round because collecting would otherwise find nothing new. The comma
// in [id, area] splits the macro's arguments, and __VA_ARGS__ joins them again.
COMMAND_BENCHMARK(commandCollectAllProduction,
                  for (const auto& [id, area] : late.player.m_kAsset_WorldArea.GetDataEntries())
                    area->m_iAutoProductHour = 5;
                  Command::Command_RecvWorldAreaAutoProductAll());
COMMAND_BENCHMARK(commandHeroSkillLevelReset, Command::Command_HeroSkillLevelReset(10001, 1001));
COMMAND_BENCHMARK(commandRefreshChallengeShop, Command::Command_RefreshChallenge_ShopContentList());

}  // namespace
