// Every battle of the game on its own field: the way in at a first visit, and its rules and its picture in mid-fight.
// The picture has the whole interface over it; without a graphics card it is to reach 45 frames a second.
#include "battle/units/actor/actor.h"
#include "benchmarks.h"
#include "maps_battles/battle_list.h"
#include "processor_time.h"

#include <map>

namespace {

struct FieldTimes {
  double fWayIn, fRules, fDrawnFrame;
};

// The picture is painted by several threads: there the clock on the wall counts.
template<class Work> double WallSecondsOf(Work kWork) {
  const auto kStart = std::chrono::steady_clock::now();
  kWork();
  return std::chrono::duration<double>(std::chrono::steady_clock::now() - kStart).count();
}

FieldTimes Play(const ListedBattle& kBattle) {
  constexpr int SECONDS_INTO_THE_FIGHT = 25, UPDATES = 90, DRAWN_FRAMES = 20;
  FightRun run(Show::Offscreen);
  FieldTimes kTimes{};
  run.raiseTroop(kBattle.fight.strength());
  run.draw(true);
  run.frames(1);  // what any picture needs is there when the player taps on Fight

  // Of the curtain nothing is drawn; the field's first frame is.
  kTimes.fWayIn = WallSecondsOf([&] {
    run.draw(false);
    run.enter(kBattle.fight);
    run.draw(true);
    run.frames(1);
  });

  run.draw(false);
  run.closeBrief();
  Commander kCommander(run, kBattle.orders);
  for (int i = 0; i < SECONDS_INTO_THE_FIGHT; ++i) {
    kCommander.think();
    run.wait(1);
  }

  // The clock goes on without the main loop, so that every timer of the rules runs out in a measured update.
  GameMain::Instance()->enable(false);
  for (int i = 0; i < UPDATES; ++i) {
    run.frames(1);
    kTimes.fRules += ProcessorSecondsOf([&] { run.logic().UpdateLogic(); }) / UPDATES;
  }
  GameMain::Instance()->enable(true);

  if (const UnitList kTroop = run.troop(); !kTroop.empty())
    LC_WorldManager::Instance()->m_kGameCamera->JumpTo(kTroop.front()->Position(), /*bSnap=*/true);
  run.draw(true);
  run.frames(2);
  kTimes.fDrawnFrame = WallSecondsOf([&] { run.frames(DRAWN_FRAMES); }) / DRAWN_FRAMES;
  return kTimes;
}

// A field is played once for all its lines.
const FieldTimes& TimesOf(const ListedBattle& kBattle) {
  static std::map<std::string, FieldTimes> kPlayed;
  if (!kPlayed.contains(kBattle.name)) kPlayed[kBattle.name] = Play(kBattle);
  return kPlayed[kBattle.name];
}

[[maybe_unused]] const bool bAdded = [] {
  for (const ListedBattle& kBattle : AllBattles()) {
    addMeasuredBenchmark("fieldOpens" + kBattle.name, [=] { return TimesOf(kBattle).fWayIn; }, 500ms);
    addMeasuredBenchmark("fieldRules" + kBattle.name, [=] { return TimesOf(kBattle).fRules; }, 0.1ms);
    addMeasuredBenchmark("fieldDrawn" + kBattle.name, [=] { return TimesOf(kBattle).fDrawnFrame; }, 22ms);
  }
  return true;
}();

}  // namespace
