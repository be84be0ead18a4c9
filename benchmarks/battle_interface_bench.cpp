// What all screens of a battle cost together, in the first battle's field with a full troop selected and as many units
// as there may be. They stand still, so that the frames with and without the screens differ in nothing else.
#include "benchmarks.h"

#include "battle/units/actor/actor.h"
#include "harness/battle_run.h"
#include "harness/fight_run.h"
#include "ui/battle/troop/fight_troop.h"

#include <ctime>

namespace {

double SecondsOfAFrame(TestRun& run) {
  constexpr int FRAMES = 20 * 45;
  const std::clock_t start = std::clock();
  run.frames(FRAMES);
  return static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC / FRAMES;
}

double wholeBattleInterface() {
  FightRun run;
  run.player().m_kAsset_Tutorial.SetTutorialSwitch(LC_Asset_Tutorial::TST_UISYS_FIGHTHERO, true);
  run.raiseTroop(30'000);
  run.enter(Fight::story(100001));
  run.wait(5);
  const LC_ActorManager_Unit& units = *LC_ActorManager_Unit::Instance();
  LC_Helper::UnitSpawnConfig reinforcement = BattleRun::config(111001, LC_Helper::FT_FRIEND_LOCAL);
  reinforcement.m_eTagType = LC_Helper::UTT_UNIT_REINFORCE;
  for (int i = units.GetAllUnitsCount(); i < LC_Helper::MAX_UNIT_COUNT_IN_FIGHT; ++i) {
    const Vec3 place{static_cast<float>(i % 20) - 10, 0, static_cast<float>(i / 20) - 5};
    LC_Helper::SpawnUnit(111001, reinforcement, place);
  }
  for (LC_Actor_Unit* unit : units.GetAllUnits()) LC_Helper::SwitchUnitAI(*unit, /*bOpen=*/false);
  auto& troop = *run.screen<UI_Sys_FightTroop>(UI_SYSTEM_FIGHTTROOP);
  troop.SelectTroops(troop.CanSelectTroopUnitTypeIDList());
  run.wait(5);

  const double withScreens = SecondsOfAFrame(run);
  UI_Manager::Instance()->HideAllUISystem(/*bUnLoad=*/true);
  return withScreens - SecondsOfAFrame(run);
}

}  // namespace

MEASURED_BENCHMARK(wholeBattleInterface, 0.5ms);
