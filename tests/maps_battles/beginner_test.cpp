// The first battle forgives a player who has understood nothing but that a click sends his soldiers.
#include "battle/units/actor/actor.h"
#include "battle/units/input/tap_orders.h"
#include "harness/fight_run.h"
#include "harness/steward.h"
#include "platform/ground/basics/random.h"

namespace {

using Logic = LC_MapLogic_FightBase;

// Never on a foe, only somewhere near the nearest. Whoever is sent stops fighting until he is there.
void ClickBesideAFoe() {
  constexpr float MISS = 2.5f, SCATTER = 0.5f;
  const UnitList kTroop = FightRun::troop(), kFoes = FightRun::foes();
  if (kTroop.empty() || kFoes.empty()) return;
  const auto Near = [](Vec3 kPlace, float fRadius) {
    const Vec2 kOffset = gameRandom().inDisc() * fRadius;
    return kPlace + Vec3{kOffset.x, 0, kOffset.y};
  };
  const LC_Actor_Unit* kNearest = std::ranges::min(
    kFoes, {}, [&](const LC_Actor_Unit* kFoe) { return length(kFoe->Position() - kTroop.front()->Position()); });
  const Vec3 kClicked = Near(kNearest->Position(), MISS);
  for (LC_Actor_Unit* kUnit : kTroop) OrderMove(*kUnit, Near(kClicked, SCATTER));
}

struct ABeginner : testing::TestWithParam<int> {};

}  // namespace

TEST_P(ABeginner, WinsTheFirstBattleByClickingTheGround) {
  FightRun run;
  Steward().prepare();
  run.enter(Fight::story(100001));
  run.closeBrief();
  while (run.logic().GetFightResult() == Logic::FR_NONE && run.logic().GetMapLogicRunTime() < 300) {
    ClickBesideAFoe();
    run.wait(static_cast<float>(GetParam()));
  }
  EXPECT_EQ(run.logic().GetFightResult(), Logic::FR_WIN);
}
INSTANTIATE_TEST_SUITE_P(SecondsBetweenClicks, ABeginner, testing::Values(3, 6, 15), testing::PrintToStringParamName());
