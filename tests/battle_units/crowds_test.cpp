// Whole crowds of the game's own units.
#include "battle/units/states/actor_state.h"
#include "battle_units/unit_types.h"
#include "core/helpers/math_helper.h"
#include "harness/count_allocations.h"
#include "platform/picture/image_effects.h"

using UT_Math::ComputeLineLengthXY;

namespace {

const std::vector<int> MIXED_ARMY{MILITIA, BRUTE, SLINGER, GHOUL, HAWK, NOVICE, 112002, 114001, 115002, 116102};

// Where everybody stands and how he fares, every second of a battle.
std::vector<std::tuple<uint32_t, int, float, float>> CourseOfABattle(uint64_t iSeed, platform::Show eShow) {
  BattleRun run({.show = eShow, .seed = iSeed, .fog = true});
  run.spawnArmies(MIXED_ARMY, 20);
  std::vector<std::tuple<uint32_t, int, float, float>> kCourse;
  for (int iSecond = 0; iSecond < 15; ++iSecond) {
    // In the seconds 4, 9 and 14 a single frame is drawn, which gives drawing its chance to
    // disturb the battle. The same calls are made whatever is shown, so the number of frames stays
    // equal.
    run.draw(iSecond % 5 == 4);
    run.frames(1);
    run.draw(false);
    run.wait(1);
    for (const LC_Actor_Unit* kUnit : run.units().GetAllUnits())
      kCourse.emplace_back(kUnit->m_uiID, kUnit->HP(), kUnit->Position().x, kUnit->Position().z);
  }
  return kCourse;
}

}  // namespace

TEST(Crowds, EveryTypeOfBothSidesCrossesTheField) {
  BattleRun run({.show = platform::Show::Offscreen, .minds = false});
  for (const FactionType eSide : {FT_FRIEND_LOCAL, FT_ENEMY_LOCAL}) {
    // In rows of twelve; those who stay where they are stand in the last.
    std::map<LC_Actor_Unit*, Vec3> kGoals;
    for (const int iType : run.unitTypes()) {
      const int i = static_cast<int>(kGoals.size());
      // Twelve places 1.3 apart run from -7.15 to 7.15, and the rows follow each other at 2.1.
      const Vec3 kPlace{1.3f * static_cast<float>(i % 12) - 7.15f, 0, 2.1f * static_cast<float>(i / 12) - 4.8f};
      LC_Actor_Unit& kUnit = run.spawn(iType, run.config(iType, eSide), kPlace);
      // A unit that can't walk has its own place as its goal, so it counts as arrived from the
      // start.
      kGoals[&kUnit] = kUnit.Movement()->WalkSpeed() > 0 ? kPlace + Vec3{0, 0, -14} : kPlace;
    }
    run.settle();
    for (const auto& [kUnit, kGoal] : kGoals) {
      if (kUnit->m_iUnitTypeID / 1000 == 200) continue;  // buildings show their side by a pennant
      const auto* kMarker = kUnit->object().findBelow<platform::OutlineMarker>(true).front();
      EXPECT_EQ(kMarker->color, eSide == FT_ENEMY_LOCAL ? 1 : 0) << kUnit->m_iUnitTypeID;
    }
    run.look(eSide == FT_FRIEND_LOCAL ? "units_all_friends" : "units_all_enemies");
    for (LC_Actor_Unit* kUnit : run.units().GetAllUnits()) kUnit->Movement()->SetTargetLocation(kGoals[kUnit]);
    const auto hasArrived = [&](LC_Actor_Unit* kUnit) {
      return ComputeLineLengthXY(kUnit->Position(), kGoals[kUnit]) < 0.6f;
    };
    // The result is not checked here, because the loop that follows names each type that has
    // failed to arrive.
    run.within(40, [&] { return std::ranges::all_of(run.units().GetAllUnits(), hasArrived); });
    for (LC_Actor_Unit* kUnit : run.units().GetAllUnits()) EXPECT_TRUE(hasArrived(kUnit)) << kUnit->m_iUnitTypeID;
    run.units().DestroyAllUnit();
  }
}

TEST(Crowds, FightToTheEndRoundAWallWithoutIdlingOrTrembling) {
  const Vec3 kHalfWall{0.3f, 0, 1.5f};
  // The scenery takes whole widths, while the check for units in the wall compares with half of
  // them. That works because the wall is centred on the origin.
  BattleRun run({.show = platform::Show::Offscreen, .scenery = BattleRun::wall({}, 2 * kHalfWall.x, 2 * kHalfWall.z)});
  run.spawnArmies({MILITIA, BRUTE, MILITIA, SLINGER, GHOUL}, 30);
  run.aimCamera({}, 26);

  // What is remembered of a unit from one check to the next: its last place and step, how often it
  // turned back, and its present and longest stretch of idling beside a foe.
  struct Watch {
    Vec3 kPlace, kStep;
    int iTurnsBack = 0;
    float fIdle = 0, fLongestIdle = 0;
  };
  std::map<uint32_t, Watch> kWatches;
  const auto hasFoeBeside = [&](const LC_Actor_Unit& kUnit) {
    UnitList kFoes;
    run.units().FastLockInCircle_NoGC({kUnit.Position(), 0.6f}, kFoes,
                                      ComputeHostileFactionGroupType(kUnit.FactionType()), 1,
                                      [](const LC_Actor_Unit& kFoe) { return !kFoe.Dead(); });
    return !kFoes.empty();
  };
  int iFrame = 0;
  // The condition also does the measuring each time it is asked, and it ends the wait as soon as
  // one side has nobody left.
  const bool bDecided = run.within(180, [&] {
    if (++iFrame % 200 == 0 && iFrame <= 1200) run.look("units_crowd_" + std::to_string(iFrame / 200));
    for (const LC_Actor_Unit* kUnit : run.units().GetAllUnits()) {
      if (kUnit->Dead()) continue;
      const Vec3 kPlace = kUnit->Position();
      EXPECT_FALSE(std::abs(kPlace.x) < kHalfWall.x && std::abs(kPlace.z) < kHalfWall.z) << "in the wall";
      // An entry that exists is left as it is. A unit seen for the first time is stored at its
      // present place, so its first step is zero and can't count as a turn.
      Watch& kWatch = kWatches.try_emplace(kUnit->m_uiID, kPlace).first->second;
      const Vec3 kStep = kPlace - std::exchange(kWatch.kPlace, kPlace);
      // A negative product of two successive steps means a turn back, and the threshold leaves out
      // tiny shifts. A step of 0.01 and the same way back give -0.0001, which is below -0.000025
      // and counts.
      kWatch.iTurnsBack += platform::dot(kStep, std::exchange(kWatch.kStep, kStep)) < -0.005f * 0.005f;
      // One frame of 1/45 is added while the unit idles beside a foe. A skill, or the lack of a
      // foe nearby, sets the time back to 0, so it measures one stretch and not a sum.
      kWatch.fIdle = !kUnit->IsInSkill() && hasFoeBeside(*kUnit) ? kWatch.fIdle + 1 / 45.0f : 0;
      kWatch.fLongestIdle = std::max(kWatch.fLongestIdle, kWatch.fIdle);
    }
    return run.alive(FGT_FRIEND) == 0 || run.alive(FGT_ENEMY) == 0;
  });
  run.look("units_crowd_end");
  EXPECT_TRUE(bDecided) << run.alive(FGT_FRIEND) << " against " << run.alive(FGT_ENEMY);
  for (const auto& [uiID, kWatch] : kWatches)
    EXPECT_LT(kWatch.fLongestIdle, 6) << uiID << " stood or walked beside a foe";

  // In the throng, everybody steps back now and then.
  const auto iTremblers =
    std::ranges::count_if(kWatches, [](const auto& kEntry) { return kEntry.second.iTurnsBack > 30; });
  // Units that have died since are still in the map and count in the total.
  EXPECT_LT(iTremblers, std::ssize(kWatches) / 5);
}

TEST(Crowds, EveryTypeFightsUnderTheFog) {
  BattleRun run({.show = platform::Show::Offscreen, .fog = true});
  run.spawnArmies(run.unitTypes(), 60);
  run.aimCamera({}, 44);
  for (int iPicture = 1; iPicture <= 4; ++iPicture) {
    // The waits grow from 3 to 12, so the pictures are taken 3, 9, 18 and 30 after the start.
    run.wait(static_cast<float>(3 * iPicture));
    run.look("units_war_" + std::to_string(iPicture));
  }
  EXPECT_LT(run.alive(FGT_FRIEND), 45);
  EXPECT_LT(run.alive(FGT_ENEMY), 45);
}

TEST(Crowds, TheSameSeedGivesTheSameBattleWithAndWithoutAPicture) {
  const auto kFirst = CourseOfABattle(7, platform::Show::Nothing);
  // Places are compared exactly, without a tolerance, since the same seed must lead to the very
  // same numbers.
  EXPECT_TRUE(kFirst == CourseOfABattle(7, platform::Show::Offscreen));
  // Another seed has to give another course, or the equality above would say nothing.
  EXPECT_FALSE(kFirst == CourseOfABattle(8, platform::Show::Nothing));
}

TEST(Crowds, WalkScanAndStrikeWithoutAllocating) {
  BattleRun run({.fog = true});
  // What the empty field allocates in 10 is measured first, after a while to settle, and taken off
  // the crowd's count at the end.
  run.wait(5);
  allocations = 0;
  run.wait(10);
  const long iOnAnEmptyField = allocations;  // such as for saving the game

  run.spawnArmies({BRUTE, BOLT_WRIGHT, GOLEM}, 30);
  for (LC_Actor_Unit* kUnit : run.units().GetAllUnits()) {
    // The extra hit points keep a unit alive between two refills. They take effect only with the
    // recomputing that follows.
    kUnit->AttributeMap().GetAttributeAppendMap(UAMI_BASE)->AddAttributeValueFunc(UAT_MAX_HP, 10000);
    kUnit->AttributeMap().RecomputeAll();
  }
  int iWounds = 0;
  // Counts the wounded, heals everybody and returns false, so that the fight runs for the whole
  // time it is given.
  const auto fightWithoutDying = [&] {
    for (LC_Actor_Unit* kUnit : run.units().GetAllUnits()) {
      iWounds += kUnit->HP() < kUnit->GetUnitAttribute(UAT_MAX_HP);
      kUnit->FullHP();
    }
    return false;
  };
  // This long fight comes before the counting, so that pools and lists have already grown to the
  // size they need.
  run.within(60, fightWithoutDying);

  // Now and then more bolts fly than ever before, and their pool grows: the quietest of three spells counts.
  long iFewest = std::numeric_limits<long>::max();
  for (int iSpell = 0; iSpell < 3; ++iSpell) {
    allocations = iWounds = 0;
    run.within(10, fightWithoutDying);
    iFewest = std::min(iFewest, allocations.load());
    // Few allocations mean something only if there was real fighting in the meantime.
    EXPECT_GT(iWounds, 100);
  }
  EXPECT_LT(iFewest - iOnAnEmptyField, 50) << "only pools and lists that are fuller than ever before may grow";
}

TEST(Crowds, TakeBuffsAgainWithoutAllocating) {
  BattleRun run({.minds = false});
  LC_Actor_Unit& kUnit = run.spawnFriend(MILITIA);
  run.settle();
  const auto takeBuffs = [&] {
    for (const int iBuff : {BUFF_HASTE, BUFF_HEALING, BUFF_STUN, BUFF_POISON}) kUnit.ActiveBuff(iBuff, 0, 1, false);
    EXPECT_EQ(kUnit.BuffMap().size(), 4u);
    kUnit.ClearAllBuff();
  };
  // The first two rounds may allocate what is kept for later use, and only the third is counted.
  takeBuffs();
  takeBuffs();
  allocations = 0;
  takeBuffs();
  EXPECT_EQ(allocations, 0);
}
