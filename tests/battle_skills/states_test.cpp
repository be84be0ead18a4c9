/*
 * Tests how single skills run, by giving a unit a request, letting it pick the request up and then
 * calling the skill's update with chosen times. The first part checks timed keys and cooldowns,
 * the second what a skill answers before it can start, and the last how the kinds of skill pick,
 * strike, lift or rush. Several tests first write to the skill's configuration, so that the
 * numbers they expect are set in the test itself.
 */
#include "battle/skills/states/melee_skills.h"
#include "battle/skills/states/range_skills.h"
#include "battle/skills/states/rush_skill.h"
#include "battle/units/movement/movement.h"
#include "battle/units/orders/unit_orders.h"
#include "core/helpers/math_helper.h"
#include "platform/battlefield/collider.h"
#include "platform/picture/camera.h"
#include "presentation/models/visible.h"
#include "skill_field.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <set>

using namespace platform;
using testing::AllOf;
using testing::ElementsAre;
using testing::Ge;
using testing::Le;
using enum LC_StateDefine::StateType;

namespace {

// What PrepareExecuteSkill answers: the request is dropped, the unit can't start yet and may have
// to move, or the skill can start.
constexpr int drop = -1, waits = 0, runs = 1;
constexpr int anvilBreaker = 112104;

// Joins the test fixture with the field, so each test has a battle of its own and the field's
// helpers as members.
struct Skills : testing::Test, SkillField {
  // The unit's skill, started and stepped by hand.
  void begin(LC_Actor_Unit& unit, StateType state, const UnitList& targets) {
    // The list is worked off at once, without a frame passing, so the skill's state has begun when
    // this returns. A failing ASSERT leaves only this method, and the calling test goes on.
    unit.AddPendingSkill(request(state, targets));
    unit.UpdatePendingSkillList();
    ASSERT_EQ(unit.CurrentStateType(), state);
  }
  // Calls one update of the skill with a time in the state chosen by the test. The battle's clock
  // stands still meanwhile, so keys can be reached or jumped over at will.
  static int step(LC_Actor_Unit& unit, StateType state, float stateTime) {
    return unit.GetSkill(state)->StateProcess(*unit.StateMachine(), now(), 0, stateTime);
  }
  static float goalFrom(const LC_Actor_Unit& unit, Vec3 point) {
    return UT_Math::ComputeLineLengthXY(unit.Movement()->TargetLocation(), point);
  }
};

// ---- Keys and cooldown

TEST_F(Skills, fireTheirKeysAtTheFirstUpdateThatHasReachedThem) {
  using Loop = LC_Skill_Base::TimeKeyLoopControl;
  // In "01|2||" the update at 0.3 fires keys 0 and 1, both due at 0.1, the one at 0.6 fires key 2
  // and the one at 0.9 nothing. Out of order, key 1 fires at 0.3, and key 0, due at 0.5, is passed
  // over for good. The looped key never reaches its own time of 9, yet fires in the updates at 1
  // and 2, but not at 0.6, 1.9 or 3.
  const struct {
    const char* what;
    std::vector<float> keys;
    std::vector<Loop> loops;
    std::vector<float> updates;
    std::string fired;  // the keys' numbers, and a bar after each update
  } cases[] = {{"several in one update", {0.1f, 0.1f, 0.5f}, {}, {0.3f, 0.6f, 0.9f}, "01|2||"},
               {"out of order", {0.5f, 0.2f}, {}, {0.3f, 0.6f}, "1||"},
               {"looped", {9}, {{0, 0.5f, 2, 1}}, {0.6f, 1, 1.9f, 2, 3}, "|0||0||"},
               {"an ended loop silences the next", {9, 9}, {{0, 0, 1, 0.3f}, {1, 0, 5, 0.3f}}, {0.5f, 1.5f}, "01||"}};

  // Each key plants a trap whose life time is its number.
  LC_Actor_Unit& homunculus = still(116102, friends, {});
  LC_Skill_Base& skill = *homunculus.GetSkill(ST_SKILL_MANUL_1);
  // A key from the template is the pattern for all, and only its time and life time are
  // overwritten, so that it keeps whatever else it needs to plant a trap.
  const LC_Skill_Base::TimeKey authored = skill.m_kConfig_TimeKeyList.front();
  for (const auto& [what, keys, loops, updates, expected] : cases) {
    skill.m_kConfig_TimeKeyList.assign(keys.size(), authored);
    for (size_t i = 0; i < keys.size(); ++i) {
      skill.m_kConfig_TimeKeyList[i].m_fTime = keys[i];
      skill.m_kConfig_TimeKeyList[i].m_fProjectileLifeTime = static_cast<float>(i);
    }
    skill.m_kConfig_TimeKeyLoopControlList = loops;
    begin(homunculus, ST_SKILL_MANUL_1, {});
    std::string fired;
    for (float time : updates) {
      step(homunculus, ST_SKILL_MANUL_1, time);
      for (const auto& trap : flying()) fired += std::to_string(cut<int>(trap->m_kLogicData.m_fConfig_LifeTime));
      // Without this, a trap from one update would be counted again after the next.
      LC_ProjectileManager::Instance()->DestroyAllProjectile();
      fired += "|";
    }
    EXPECT_EQ(fired, expected) << what;
  }
  // The bound is strict: at exactly its length the skill merely may end, and 0.01 later it is
  // over.
  EXPECT_EQ(step(homunculus, ST_SKILL_MANUL_1, skill.m_fConfig_SkillLength), LC_State_Base::PROCESS_CANFINISH);
  EXPECT_EQ(step(homunculus, ST_SKILL_MANUL_1, skill.m_fConfig_SkillLength + 0.01f), LC_State_Base::PROCESS_FINISH);
}

TEST_F(Skills, coolDownFromTheirStart) {
  LC_Actor_Unit& novice = still(herbNovice, friends, {});
  LC_Skill_Base& skill = *novice.GetSkill(ST_SKILL_2);
  EXPECT_FALSE(skill.IsInCD(0.1f, 1));
  begin(novice, ST_SKILL_2, {});
  skill.m_fConfig_SkillCD = 2;
  // This second start, called by hand, makes the cooldown count from a round 10. With a cooldown
  // of 2 and a factor of 1.5 it ends at 10 + 2 * 1.5 = 13, so 0.5 is left at 12.5, and at 13
  // itself the skill is ready.
  skill.StateStart(*novice.StateMachine(), 10, 0);
  EXPECT_EQ(skill.GetSkillLeftCD(12.5f, 1.5f), 0.5f);
  EXPECT_TRUE(skill.IsInCD(12.9f, 1.5f));
  EXPECT_FALSE(skill.IsInCD(13, 1.5f));
}

TEST_F(Skills, areReadyInEachNewLife) {
  LC_Actor_Unit& novice = still(herbNovice, friends, {});
  begin(novice, ST_SKILL_2, {});
  ASSERT_TRUE(novice.IsSkillInCD(ST_SKILL_2));
  units().DestroyAllUnit();
  // The pool has to hand out the same object again. A different one would prove nothing about what
  // is left over from the life before.
  ASSERT_EQ(&still(herbNovice, friends, {}), &novice);
  EXPECT_FALSE(novice.IsSkillInCD(ST_SKILL_2));
}

// They would be used up without having done anything. Between two updates of the unit, its mind starts them.
TEST_F(Skills, aimedByHandAreNotCutShortByABlowThatWasAskedForBefore) {
  // The waits place the requests at different moments between two updates of the unit, since the
  // outcome must not depend on when they arrive.
  for (const float afterAnUpdate : {0.0f, 0.1f, 0.2f}) {
    LC_Actor_Unit &breaker = still(anvilBreaker, friends, {}), &foe = still(militia, foes, {1, 0, 0});
    wait(afterAnUpdate);
    breaker.AddPendingSkill(request(ST_SKILL_MANUL_1, {&foe}));
    breaker.AddPendingSkill(request(ST_SKILL_1, {&foe}));
    // Both requests are in the list before it is worked off, and the skill aimed by hand must be
    // the one that starts.
    breaker.UpdatePendingSkillList();
    ASSERT_EQ(breaker.CurrentStateType(), ST_SKILL_MANUL_1);
    // The foe is knocked down only if the skill gets as far as its effect, so this shows more than
    // that it began.
    EXPECT_TRUE(within(1, [&] { return foe.CurrentStateType() == ST_ACTOR_PUNCHDOWN; })) << afterAnUpdate;
    units().DestroyAllUnit();
  }
}

TEST_F(Skills, withAFaultyTemplateComplainOnceAndGoOn) {
  LC_Actor_Unit &guard = still(111102, friends, {}), &foe = still(militia, foes, {0.5f, 0, 0});
  auto& grab = dynamic_cast<LC_Skill_Melee_LockTarget_AttachTarget&>(*guard.GetSkill(ST_SKILL_2));
  // Each skill gets a fault of its own: ST_SKILL_2 loses the node for its target, and ST_SKILL_1
  // gets a loop for key 7.
  grab.m_kAttachTargetNode = nullptr;
  guard.GetSkill(ST_SKILL_1)->m_kConfig_TimeKeyLoopControlList = {{7, 0, 9, 0}};
  for (StateType state : {ST_SKILL_1, ST_SKILL_2}) {
    begin(guard, state, {&foe});
    // Three updates give each fault several chances to be logged, yet both skills together may log
    // only two errors.
    for (float time : {0.3f, 0.6f, 1.0f}) step(guard, state, time);
  }
  expectError("Unit_111102");
  EXPECT_EQ(errors().size(), 2u);
  EXPECT_TRUE(isHurt(foe));
}

TEST_F(Skills, doNothingForARequestThatWasRefilledForAnother) {
  LC_Actor_Unit &man = still(militia, friends, {}), &foe = still(militia, foes, {0.5f, 0, 0});
  begin(man, ST_SKILL_1, {&foe});
  // The running skill still holds this entry. Its next update must notice that the entry is no
  // longer the one it began with, log a single error and strike nobody.
  man.GetExecuteSkillPendingEntry()->ReUse();
  step(man, ST_SKILL_1, 0.4f);
  expectError("Skill Pending Entry Is Error");
  EXPECT_EQ(errors().size(), 1u);
  EXPECT_FALSE(isHurt(foe));
}

// ---- The approach

TEST_F(Skills, aimedAtAPointKeepTheirDistance) {
  LC_Actor_Unit& crew = still(111205, friends, {});
  LC_Skill_Base& skill = *crew.GetSkill(ST_SKILL_1);
  // With a range of 2 to 6, the point at 1 is too near and the one at 4 fits. The unit stands at
  // 0, so for the point at 1 it must back off to somewhere between -3 and -1, which is 2 to 4 from
  // the point.
  skill.m_fMinDistance = 2;
  skill.m_fMaxDistance = 6;
  const auto ask = [&](Vec3 point) { return skill.PrepareExecuteSkill(*request(ST_SKILL_1, point)); };

  EXPECT_EQ(skill.PrepareExecuteSkill({}), drop);
  EXPECT_EQ(ask({1, 0, 0}), waits);
  EXPECT_THAT(crew.Movement()->TargetLocation().x, AllOf(Ge(-3), Le(-1)));
  EXPECT_EQ(ask({4, 0, 0}), runs);
  EXPECT_EQ(ask({8, 0, 0}), waits);
  const Vec3 goal = crew.Movement()->TargetLocation();
  EXPECT_THAT(goal.x, AllOf(Ge(9.2f), Le(12.2f)));

  // A new goal only once the point has moved far enough.
  ask({8.3f, 0, 0});
  // Measured from 8, the point has moved by 0.3 here and by 0.5 in the next call, so the threshold
  // lies between the two.
  EXPECT_EQ(crew.Movement()->TargetLocation(), goal);
  ask({8.5f, 0, 0});
  EXPECT_NE(crew.Movement()->TargetLocation(), goal);

  // From the very point it steps back against its facing.
  crew.Movement()->FaceToDir({0, 0, 1}, true);
  EXPECT_EQ(ask({}), waits);
  EXPECT_THAT(crew.Movement()->TargetLocation().z, AllOf(Ge(-4), Le(-2)));
}

TEST_F(Skills, reachAnotherLevelOnlyWhenTheyIgnoreHeight) {
  LC_Actor_Unit &wright = still(111203, friends, {}), &flyer = still(hawk, foes, {4, 0, 0});
  // The hawk needs this time to rise to its height of about 1. Without a difference in height, the
  // flag below would have nothing to decide.
  wait(2);
  ASSERT_NEAR(flyer.Position().y, 1, 0.1f);
  LC_Skill_Base& skill = *wright.GetSkill(ST_SKILL_1);
  EXPECT_EQ(skill.PrepareExecuteSkill(*request(ST_SKILL_1, {&flyer})), runs);
  skill.m_bPrepare_Moving_IgnoreYDiff = false;
  EXPECT_EQ(skill.PrepareExecuteSkill(*request(ST_SKILL_1, {&flyer})), waits);
}

TEST_F(Skills, thatNeedAFreeLineWalkOnWhileAWallCutsIt) {
  LC_Actor_Unit &wright = still(111203, friends, {}), &foe = still(militia, foes, {4, 0, 0});
  raiseWall({2, 0, 0});
  // At the same distance of 4 this skill could start in the test before, so it is the wall that
  // makes it wait.
  EXPECT_EQ(wright.GetSkill(ST_SKILL_1)->PrepareExecuteSkill(*request(ST_SKILL_1, {&foe})), waits);
  // The goal is the foe's own place and not a spot at the edge of the range, as the unit is near
  // enough already.
  EXPECT_LT(goalFrom(wright, foe.Position()), 0.01f);
  LC_Actor_Unit& slinger = still(slingApprentice, friends, {0.5f, 0, 0});
  // The wall cuts this line too, but the slinger's skill doesn't ask for a free one.
  EXPECT_EQ(slinger.GetSkill(ST_SKILL_1)->PrepareExecuteSkill(*request(ST_SKILL_1, {&foe})), runs);
}

TEST_F(Skills, atCloseRangeCountBothBodiesAndMayWantTheFoeBesideThem) {
  const Vec3 side{1, 0, 0}, away{0, 0, 1};
  const float reach = 0.5f + 2 * still(militia, friends, {}).Radius();  // an arm and two bodies
  // The first two cases lie 0.01 to either side of the reach. In the others the foe is 0.75 away
  // along z, which is more than the tolerance of 0.3. A tolerance of 0 turns this check off
  // instead of making it the strictest.
  const struct {
    Vec3 place;
    float depthTolerance;
    int answer;
  } cases[] = {{side * (reach - 0.01f), 0.3f, runs},
               {side * (reach + 0.01f), 0.3f, waits},
               {away * 0.75f, 0.3f, waits},
               {away * 0.75f, 0, runs}};
  for (const auto& [place, depthTolerance, answer] : cases) {
    LC_Actor_Unit &man = still(militia, friends, {}), &foe = still(militia, foes, place);
    man.GetSkill(ST_SKILL_1)->m_fZTolerance = depthTolerance;
    EXPECT_EQ(man.GetSkill(ST_SKILL_1)->PrepareExecuteSkill(*request(ST_SKILL_1, {&foe})), answer);
    // The call itself sets the goal: a unit that has to wait is on its way afterwards, and one
    // that can start stays where it is.
    EXPECT_EQ(man.Movement()->NeedMoving(), answer == waits);
  }
}

TEST_F(Skills, doNotMoveAUnitWhoseOrderForbidsIt) {
  LC_Actor_Unit &man = still(militia, friends, {}), &foe = still(militia, foes, {3, 0, 0});
  // The foe at 3 is out of reach, so the skill has to wait as before, but under this order it must
  // not set a goal.
  man.SetAICommand(std::make_shared<LC_AICommand_UnitStop>());
  EXPECT_EQ(man.GetSkill(ST_SKILL_1)->PrepareExecuteSkill(*request(ST_SKILL_1, {&foe})), waits);
  EXPECT_FALSE(man.Movement()->NeedMoving());
}

// ---- The kinds

TEST_F(Skills, aSweepStrikesAtMostItsLimitOfThoseInFront) {
  LC_Actor_Unit& breaker = still(112104, friends, {});
  UnitList front;
  // Five foes stand across the front, more than the three that one blow may strike, so that the
  // limit shows. Which three are struck is left open.
  for (float z : {-0.6f, -0.3f, 0.0f, 0.3f, 0.6f}) front.push_back(&still(militia, foes, {0.9f, 0, z}));
  LC_Actor_Unit &behind = still(militia, foes, {-0.9f, 0, 0}), &comrade = still(militia, friends, {0.5f, 0, 0});
  begin(breaker, ST_SKILL_1, {front[2]});
  step(breaker, ST_SKILL_1, 0.3f);
  EXPECT_EQ(std::ranges::count_if(front, [](auto* unit) { return isHurt(*unit); }), 3);
  EXPECT_EQ(shown("Fx_Hit_Blade"), 3) << "the same three get every effect";
  EXPECT_FALSE(isHurt(behind) || isHurt(comrade));
}

TEST_F(Skills, aGrabLiftsACreatureButNeitherABuildingNorABoss) {
  constexpr int barracks = 200002, hydra = 202002;
  for (const int type : {militia, barracks, hydra}) {
    const Vec3 place{0.85f, 0, 0};
    LC_Actor_Unit &guard = still(111102, friends, {}), &foe = still(type, foes, place);
    begin(guard, ST_SKILL_2, {&foe});
    step(guard, ST_SKILL_2, 0.3f);
    // Only the militia may be moved by more than 0.2. Against the other two the skill starts just
    // the same, but they stay in their place.
    EXPECT_EQ(distance(foe.Position(), place) > 0.2f, type == militia);
  }
}

TEST_F(Skills, shareTheirProjectilesOutAsTheirKindSays) {
  // Collects the target IDs of what is flying, in the order of the list, and then clears the
  // field, so that each kind of skill is judged by its own shots alone.
  const auto aims = [] {
    std::vector<uint32_t> ids;
    for (const auto& projectile : flying())
      for (uint32_t id : projectile->m_kLogicData.m_kConfig_LockedTargetIDs) ids.push_back(id);
    LC_ProjectileManager::Instance()->DestroyAllProjectile();
    return ids;
  };
  UnitList row;
  // The second foe stands at 7, outside the fountain's 6, so that skipping it shows: the fountain
  // must pick those at 2, 3 and 4. The one at 5 is in range as well, but comes fourth.
  for (float x : {2.0f, 7.0f, 3.0f, 4.0f, 5.0f}) row.push_back(&still(militia, foes, {x, 0, 0}));

  // Four sockets, two targets.
  LC_Actor_Unit& queen = still(114206, friends, {});
  begin(queen, ST_SKILL_1, {row[0], row[2]});
  step(queen, ST_SKILL_1, 0.3f);
  EXPECT_THAT(aims(), testing::UnorderedElementsAre(row[0]->m_uiID, row[2]->m_uiID));

  // The first three of those within 6.
  LC_Actor_Unit& fountain = still(115206, friends, {});
  begin(fountain, ST_SKILL_1, row);
  step(fountain, ST_SKILL_1, 0.3f);
  EXPECT_THAT(aims(), ElementsAre(row[0]->m_uiID, row[2]->m_uiID, row[3]->m_uiID));

  // Fired four times over three targets.
  LC_Actor_Unit& piper = still(113104, friends, {});
  begin(piper, ST_SKILL_1, {row[0], row[1], row[2]});
  for (float time : {0.3f, 0.6f, 1.2f, 1.8f}) step(piper, ST_SKILL_1, time);
  const std::vector<uint32_t> turns = aims();
  ASSERT_EQ(turns.size(), 4u);
  // Three different IDs among four shots, the last two being alike, mean that the first three
  // shots share out the targets and the fourth stays with the third.
  EXPECT_EQ(std::set(turns.begin(), turns.end()).size(), 3u);
  EXPECT_EQ(turns[2], turns[3]);

  // Five arrows, each with its own point.
  LC_Actor_Unit& wright = still(111203, friends, {});
  begin(wright, ST_SKILL_MANUL_1, {row[2]});
  step(wright, ST_SKILL_MANUL_1, 0.3f);
  std::set<float> misses;
  // The set drops equal distances, so a size of 5 shows five arrows whose points all miss the
  // target by a different amount.
  for (const auto& arrow : flying()) misses.insert(distance(arrow->GetFirstLockedLocation(), row[2]->Position()));
  ASSERT_EQ(misses.size(), 5u);
  EXPECT_LE(*misses.rbegin(), 0.8f);
}

TEST_F(Skills, aRushStandsForItsStartAndRunsAtMostItsLength) {
  LC_Actor_Unit& knight = still(111104, friends, {});
  auto& rush = dynamic_cast<LC_Skill_Rush_LockLocation&>(*knight.GetSkill(ST_SKILL_2));
  rush.m_fConfig_SkillLength = 1.5f;
  rush.m_fAddidionRushDistance = 3;
  wait(1.5f);
  knight.AddPendingSkill(request(ST_SKILL_2, Vec3{4, 0, 0}));
  framesUntil([&] { return rush.CurrentStage() == rush.RS_START; });
  // The first rush is broken off in its start stage, because the next one must begin with its
  // start animation again and not go on from where this one stopped.
  knight.StateMachine()->FixCurrentState(ST_ACTOR_IDLE, now(), /*bForce=*/true);
  wait(1);
  knight.AddPendingSkill(request(ST_SKILL_2, Vec3{4, 0, 0}));
  framesUntil([&] { return knight.CurrentStateType() == ST_SKILL_2; });
  EXPECT_EQ(knight.GetVisibleData()->GetCurrentAnimaionName(), AnimationName::RUSH_START) << "after an interrupted one";
  // Waits until the stage is entered and then until it is left, so stages have to be asked for in
  // the order in which they come.
  const auto timeIn = [&](LC_Skill_Rush_LockLocation::RushStage stage) {
    framesUntil([&] { return rush.CurrentStage() == stage; });
    const float began = now();
    framesUntil([&] { return rush.CurrentStage() != stage; });
    return now() - began;
  };
  // Stages change only when the unit is updated, so each may last up to one update longer than its
  // set time.
  constexpr float update = 0.35f;
  EXPECT_THAT(timeIn(rush.RS_START), AllOf(Ge(0.3f), Le(0.3f + update)));
  EXPECT_NEAR(knight.Position().x, 0, 0.1f);
  EXPECT_THAT(timeIn(rush.RS_UPDATE), AllOf(Ge(1.5f), Le(1.5f + update)));
  // The way follows from the running time and the speed. The factor 1.6 stands for a time between
  // 1.5 and 1.85, and the tolerance takes up the rest.
  EXPECT_NEAR(knight.Position().x, 1.6f * rush.m_fRushSpeed, 0.8f);
  wait(1);
  EXPECT_EQ(knight.CurrentStateType(), ST_ACTOR_IDLE);
}

}  // namespace
