// Whoever taps the middle of a foe's figure means that foe, though only the ground under the finger counts.
#include "battle/units/input/unit_selector.h"
#include "battle/units/orders/unit_orders.h"
#include "harness/battle_run.h"
#include "platform/picture/camera.h"
#include "platform/picture/drawable.h"

#include <gtest/gtest.h>

using namespace platform;
using namespace LC_Helper;

// Each seed finds other figures in the midst of a hop.
struct ATapOnTheMiddleOfAFigure : testing::TestWithParam<uint64_t> {};

TEST_P(ATapOnTheMiddleOfAFigure, MeansEachFoeOnTheGround) {
  constexpr int SLINGER = 111002;
  constexpr float SPACING = 4;
  BattleRun run{{.seed = GetParam(), .minds = false}};
  std::vector<LC_Actor_Unit*> kFoes;
  for (const int iType : BattleRun::unitTypes()) {
    const int i = static_cast<int>(kFoes.size());
    kFoes.push_back(
      &run.spawnEnemy(iType, Vec3{static_cast<float>(i % 9 - 4), 0, static_cast<float>(i / 9 - 3)} * SPACING));
  }
  LC_Actor_Unit& kSlinger = run.spawnFriend(SLINGER, {2, 0, -22});
  LC_UnitSelector::Instance()->AddSelectUnit(&kSlinger);
  run.settle();

  for (const LC_Actor_Unit* kFoe : kFoes) {
    if (kFoe->MoveMode() == UMM_AIR) continue;
    run.aimCamera(kFoe->Position(), 35);
    run.wait(0.5f);
    const Card& kCard = *kFoe->object().findBelow<OutlineMarker>().front()->object().find<Card>();
    const Vec3 kMiddle = kCard.object().worldMatrix().point({0, kCard.size.y * (0.5f - kCard.pivot.y), 0});
    run.finger.tap(Finger::over(kMiddle));
    run.frames(2);
    EXPECT_FALSE(dynamic_cast<LC_AICommand_UnitMove*>(kSlinger.GetAICommand())) << kFoe->m_iUnitTypeID;
  }
}
INSTANTIATE_TEST_SUITE_P(Seed, ATapOnTheMiddleOfAFigure, testing::Range<uint64_t>(1, 7));
