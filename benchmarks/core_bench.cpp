/*
 * Times three pieces of the game's core: the start up to the login state, a trip of an object out
 * of its pool and back, and the check of a change counter. Each sets up its own TestRun.
 */
#include "benchmarks.h"

#include "core/main/game_main.h"
#include "core/pools/prefab_pool_manager.h"
#include "core/shared/semaphore.h"
#include "harness/test_run.h"
#include "maps/world/world_manager.h"

static void startToLogin(benchmark::State& state) {
  for (auto _ : state) {
    TestRun run({.scene = "Scene_Splash", .wholeGame = true, .loadFrames = 0, .backgroundAtOnce = false});
    // GameMain does not exist in the first frames, hence the test of its instance. The limit of
    // 100,000 frames ends a start that hangs.
    if (!run.framesUntil([] { return GameMain::Instance() && GameMain::Instance()->GameInit(); }, 100'000))
      state.SkipWithError("the login state was not reached");
  }
}
TIMED_BENCHMARK(startToLogin, 1s);

static void takeAndReturnPooledObject(benchmark::State& state) {
  TestRun run({.files = {{"Drop.xml", "<object name=\"Drop\"/>"}}});
  auto& pools = platform::makeObject("UT_PrefabPoolManager").add<UT_PrefabPoolManager>();
  platform::makeObject("LC_WorldManager").add<LC_WorldManager>().m_kPoolNode = platform::makeObject("PoolNode");
  pools.m_kLogicPrefabPoolConfigList = {{"Drop", "Drop"}};
  pools.Init();
  // These thousand stay out, so that the timed pair works beside many objects in use. It returns
  // what it takes, which keeps their number the same.
  for (int i = 0; i < 1000; ++i) pools.Alloc(PT_LOGIC, "Drop");
  for (auto _ : state) pools.Dealloc(PT_LOGIC, pools.Alloc(PT_LOGIC, "Drop"));
}
TIMED_BENCHMARK(takeAndReturnPooledObject, 1us);

static void checkChangeCounter(benchmark::State& state) {
  TestRun run;
  for (int id = 0; id < 200; ++id) LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_UNITS_ENTRY, 111000 + id);
  // Watches an entry from the middle of the 200 marked ones, 111000 to 111199.
  LC_Semaphore watcher(LC_SemaphoreManager::ST_ASSET_UNITS_ENTRY, 111100);
  for (auto _ : state) benchmark::DoNotOptimize(watcher.Check());
}
TIMED_BENCHMARK(checkChangeCounter, 20ns);
