// What a tap on a field tells the selected troop: a foe is meant only by the ground that he stands on.
#include "battle/units/actor/actor.h"
#include "battle/units/input/unit_selector.h"
#include "battle/units/movement/movement.h"
#include "battle/units/orders/unit_orders.h"
#include "harness/battle_run.h"
#include "harness/fight_run.h"
#include "platform/picture/camera.h"

using namespace LC_Helper;

TEST(ATapAtTheBazaar, SendsTheWholeTroopPastAFoeAndSetsAllOfItOnHim) {
  constexpr int BRUTE = 112001, BAZAAR = 100008;
  const Fight kFight = Fight::story(BAZAAR);
  FightRun run;
  run.raiseTroop(kFight.strength());
  run.enter(kFight);
  run.closeBrief();
  run.wait(3);
  const UnitList kTroop = run.troop();
  ASSERT_FALSE(kTroop.empty());
  LC_UnitSelector& kSelector = *LC_UnitSelector::Instance();
  for (LC_Actor_Unit* kUnit : kTroop) {
    SwitchUnitAI(*kUnit, /*bOpen=*/false);  // or they would kill him before he is tapped
    kSelector.AddSelectUnit(kUnit);
  }

  LC_Actor_Unit& kFoe =
    BattleRun::spawnStill(BRUTE, BattleRun::config(BRUTE, FT_ENEMY_LOCAL), kTroop.front()->Position() + Vec3{0, 0, 2});
  LC_WorldManager::Instance()->m_kGameCamera->JumpTo(kFoe.Position(), /*bSnap=*/true);
  run.wait(1.5f);
  for (const auto& [fBehind, bAttack] : {std::pair{1.0f, false}, {1.7f, false}, {0.0f, true}}) {
    run.finger.tap(Finger::over(kFoe.Position() + Vec3{0, 0, fBehind}));
    run.frames(2);
    for (const LC_Actor_Unit* kUnit : kTroop) {
      if (kUnit->Dead() || CheckUnitStateHold(kUnit->CurrentStateType())) continue;
      EXPECT_EQ(dynamic_cast<LC_AICommand_UnitMove*>(kUnit->GetAICommand()) == nullptr, bAttack) << fBehind;
    }
    run.wait(0.5f);  // or it would be a double tap
  }
}
