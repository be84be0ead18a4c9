// Many dungeons of every difficulty, each drawn anew: none has an enemy that keeps the player from winning.
#include "battle/units/actor/actor.h"
#include "harness/fight_run.h"
#include "maps/dungeon/scene_dungeon.h"
#include "maps/fight/unit_census.h"
#include "maps/fight_components/troop_actions.h"
#include "maps_battles/reach.h"

using namespace LC_Helper;

namespace {

constexpr int VISITS = 12;
constexpr UnitCondition ENEMIES{.iFactionGroupType = FGT_ENEMY};

struct Dungeons : testing::TestWithParam<int> {
  FightRun run;

  // The troop stays where it is, and nothing harms it.
  void wait(int iSeconds) {
    for (int i = 0; i < iSeconds * 45; ++i) {
      for (LC_Actor_Unit* kUnit : run.troop()) kUnit->FullHP();
      run.frames(1);
    }
  }
};

}  // namespace

TEST_P(Dungeons, HoldOnlyEnemiesThatCanBeWalkedToAndCountNoOthers) {
  const Fight kFight = Fight::dungeon(GetParam());
  for (int iVisit = 0; iVisit < VISITS; ++iVisit) {
    SCOPED_TRACE(iVisit);
    run.raiseTroop(kFight.strength());
    run.enter(kFight);
    const auto& kScene = dynamic_cast<LC_Scene_Dungeon&>(*LC_SceneManager::Instance()->GetCurrentShowScene());
    EXPECT_GE(kScene.SceneChunkList().size(), 2u);
    run.closeBrief();
    const Reach kReach(
      run.logic().object().find<LC_FightAction_SpawnMyTroop_Default>()->m_kSpawnCenter->worldPosition());

    for (int iSecond = 0; iSecond < 8 || CountQueuedUnits(ENEMIES) > 0; ++iSecond) {
      ASSERT_LT(iSecond, 60);
      wait(1);
      for (const LC_Actor_Unit* kUnit : run.living({}))
        EXPECT_TRUE(kReach.isNear(kUnit->Position()))
          << kUnit->m_iUnitTypeID << " at " << kUnit->Position().x << " " << kUnit->Position().z;
    }

    // Nobody waits for the troop to come by: with those on the field, and what the barracks had ordered, it is won.
    EXPECT_THAT(run.living(ENEMIES), testing::Not(testing::IsEmpty()));
    for (int iSecond = 0; iSecond < 8 && run.logic().GetFightResult() == LC_MapLogic_FightBase::FR_NONE; ++iSecond) {
      run.kill(run.living(ENEMIES));
      wait(1);
    }
    EXPECT_EQ(run.logic().GetFightResult(), LC_MapLogic_FightBase::FR_WIN);
    run.leave();
  }
}

INSTANTIATE_TEST_SUITE_P(Row, Dungeons, testing::Range(1, 11), testing::PrintToStringParamName());
