/*
 * Times the lookup of a unit's row by its id in the loaded tables, and the loading of all tables.
 */
#include "benchmarks.h"

#include "core/tables/game_data_lookup.h"
#include "harness/test_run.h"

#include <vector>

static void findTableRow(benchmark::State& state) {
  TestRun run({.wholeGame = true});
  LC_DBManager::LoadDBAssetSync();
  std::vector<int> ids;
  for (const auto& unit : LC_DBManager::Instance()->m_kCSVUnitConfig) ids.push_back(unit._iID);
  size_t next = 0;
  for (auto _ : state) {
    benchmark::DoNotOptimize(LC_DBManager::Instance()->m_kCSVUnitConfig.GetEntryPtr(ids[next]));
    // Walks through the ids in table order and wraps round without a division, which would weigh
    // on a target of 10 ns.
    if (++next == ids.size()) next = 0;
  }
}
TIMED_BENCHMARK(findTableRow, 10ns);

static void loadGameData(benchmark::State& state) {
  TestRun run({.wholeGame = true});
  for (auto _ : state) {
    // A new instance for each round, so that the load is timed from its beginning.
    LC_DBManager::CreateInstance(nullptr);
    LC_DBManager::LoadDBAssetSync();
  }
}
TIMED_BENCHMARK(loadGameData, 20ms);
