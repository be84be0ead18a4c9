// The way into a battle, and its rules in one frame.
#include "benchmarks.h"
#include "harness/fight_run.h"

// All that the game does from the tap on Fight to the battle's first frame, the frames of the curtain included.
static void fromTheMainMapIntoABattle(benchmark::State& state) {
  FightRun run;
  run.raiseTroop(2500);
  for (auto _ : state) {
    run.enter(Fight::story(100001));
    run.frames(1);
    state.PauseTiming();
    run.leave();
    run.wait(2);
    state.ResumeTiming();
  }
}
TIMED_BENCHMARK(fromTheMainMapIntoABattle, 500ms);

// The siege has the most to keep up: a building, waves, three gates, an action and two conditions.
static void mapLogicWithScriptAndObjects(benchmark::State& state) {
  FightRun run;
  const Fight kSiege = Fight::rebellion(100001, 3, 30);
  run.raiseTroop(kSiege.strength());
  run.enter(kSiege);
  run.closeBrief();
  run.wait(12);
  for (auto _ : state) run.logic().UpdateLogic();
}
TIMED_BENCHMARK(mapLogicWithScriptAndObjects, 0.1ms);
