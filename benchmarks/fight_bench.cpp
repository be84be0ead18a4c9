// The way into a battle, and its rules in one frame.
#include "benchmarks.h"
#include "harness/fight_run.h"

// All that the game does from the tap on Fight to the battle's first frame, the frames of the curtain included.
static void enterAgainAndAgain(benchmark::State& state, FightRun& run, const Fight& kFight) {
  run.raiseTroop(kFight.strength());
  for (auto _ : state) {
    run.enter(kFight);
    run.frames(1);
    state.PauseTiming();
    run.leave();
    run.wait(2);
    state.ResumeTiming();
  }
}

static void fromTheMainMapIntoABattle(benchmark::State& state) {
  FightRun run;
  enterAgainAndAgain(state, run, Fight::story(100001));
}
TIMED_BENCHMARK(fromTheMainMapIntoABattle, 500ms);

static void fromTheMainMapIntoTheLargestDungeon(benchmark::State& state) {
  FightRun run;
  FightRun::fixDungeonSize(10, 4);
  enterAgainAndAgain(state, run, Fight::dungeon(10));
}
TIMED_BENCHMARK(fromTheMainMapIntoTheLargestDungeon, 500ms);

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
