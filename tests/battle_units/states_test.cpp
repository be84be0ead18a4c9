// Walking, being pushed, skill requests and the player's orders.
#include "battle/skills/skill_pending_entry.h"
#include "battle/skills/states/skill_base.h"
#include "battle/units/orders/unit_orders.h"
#include "battle/units/states/actor_state.h"
#include "battle_units/unit_types.h"
#include "core/helpers/math_helper.h"
#include "presentation/models/visible.h"

#include <set>

using UT_Math::ComputeLineLengthXY;

namespace {

// A source of attributes that stays on a unit as long as it lives.
struct Modifier {
  LC_ActorAttribute_AppendMap kSource;
  Modifier(LC_Actor_Unit& kUnit, UnitAttributeType eType, int iValue) {
    // Adds the difference, so that the sum comes out at iValue: for a wanted 150 and a present 100
    // it adds 50.
    kSource.AddAttributeValueFunc(eType, iValue - kUnit.GetUnitAttribute(eType));
    kUnit.AttributeMap().AddAttributeAppendMap(2, kSource);
    kUnit.AttributeMap().RecomputeAll();
  }
};

// Puts the entry straight into the unit's list, without the checks of an ordinary attack order.
// With a negative fValidFor it has expired before it is looked at.
void Request(LC_Actor_Unit& kUnit, LC_StateDefine::StateType eSkill, const LC_Actor_Unit& kTarget, float fValidFor) {
  const auto kEntry = std::make_shared<LC_SkillPendingEntry>();
  kEntry->m_eSkillStateType = eSkill;
  kEntry->m_fExpireTime = BattleRun::now() + fValidFor;
  kEntry->AddSkillTargetUnitID(kTarget.m_uiID);
  kEntry->AddSkillTargetLocation(kTarget.Position());
  kUnit.AddPendingSkill(kEntry);
}

// Returns as soon as the state is reached. A false result has used up the whole of fWithin, which
// matters for the times that follow.
bool ComesTo(BattleRun& run, const LC_Actor_Unit& kUnit, LC_StateDefine::StateType eState, float fWithin) {
  return run.within(fWithin, [&] { return kUnit.CurrentStateType() == eState; });
}

}  // namespace

TEST(Walking, GoesAtTheShareOfTheBaseSpeedThatTheAttributeSays) {
  BattleRun run({.minds = false});
  // 100 percent are 1.2 a second. A negative share stops the unit and does not drive it backwards,
  // though it still enters the walking state.
  for (const auto& [iPercent, fSpeed] : {std::pair{100, 1.2f}, {150, 1.8f}, {-50, 0.0f}}) {
    LC_Actor_Unit& kUnit = run.spawnFriend(MILITIA, {-4, 0, 0});
    const Modifier kSpeed(kUnit, UAT_MOVE_SPEED, iPercent);
    EXPECT_EQ(kUnit.CurrentStateType(), ST_ACTOR_BORN);
    run.settle();
    kUnit.Movement()->SetTargetLocation({4, 0, 0});
    EXPECT_FALSE(ComesTo(run, kUnit, ST_ACTOR_WALK, 0.3f)) << "it is asked for first";
    EXPECT_TRUE(ComesTo(run, kUnit, ST_ACTOR_WALK, 0.4f));
    // Even at 1.8 a second it covers 3.6 of the 8 to its goal, so arriving cannot spoil the
    // measurement.
    run.wait(2);
    EXPECT_NEAR(kUnit.Position().x + 4, 2 * fSpeed, 0.06f) << iPercent;
    run.units().DestroyAllUnit();
  }
}

TEST(Walking, GoesRoundAWallThatAFlyerCrosses) {
  // The wall is 4 long in z around the origin, so whoever goes round it has to be more than 2 to
  // the side when he passes x = 0.
  BattleRun run({.minds = false, .scenery = BattleRun::wall({}, 0.5f, 4)});
  for (const auto& [iType, bFlies] : {std::pair{MILITIA, false}, {HAWK, true}}) {
    LC_Actor_Unit& kUnit = run.spawnFriend(iType, {-2, 0, 0});
    run.settle();
    kUnit.Movement()->SetTargetLocation({2, 0, 0});
    ASSERT_TRUE(run.within(6, [&] { return kUnit.Position().x > 0; }));
    EXPECT_EQ(std::abs(kUnit.Position().z) > 2, !bFlies);
    EXPECT_TRUE(ComesTo(run, kUnit, ST_ACTOR_IDLE, 6));
    run.frames(1);
    // The goal lies on the ground, yet the flyer keeps its height of 1 above it.
    EXPECT_LT(platform::distance(kUnit.Position(), {2, bFlies ? 1.0f : 0.0f, 0}), 0.05f);
    run.units().DestroyAllUnit();
  }
}

TEST(Walking, EndsWhenTheUnitFacesSomething) {
  BattleRun run({.minds = false});
  LC_Movement_Base& kMovement = *run.spawnFriend(MILITIA).Movement();
  run.settle();
  kMovement.SetTargetLocation({4, 0, 0});
  // Facing a point drops the goal set just before. Only the direction in the plane counts: the
  // point lies towards -x, which is 270 degrees, whatever its height of 5.
  kMovement.FaceToLocation({-3, 5, 0}, true);
  EXPECT_FALSE(kMovement.NeedMoving());
  EXPECT_NEAR(kMovement.GetFaceAngle(), 270, 0.1f);
  EXPECT_TRUE(RD_Helper::Compute2DSpriteFlip(kMovement.PlanDirToCamera()));
}

TEST(Walking, ATowerStandsOnTheTerrainAndCannotBePushed) {
  BattleRun run({.scenery = R"(<object name="Hill" layer="8" position="3 0.5 0"><Ground size="2 2"/></object>)"});
  // Spawned high above the hill, whose top is at 0.5, it has to come down to it. It is idle from
  // the start, without a time of being born.
  LC_Actor_Unit& kHouse = run.spawnEnemy(BARRACKS, {3, 9, 0});
  EXPECT_EQ(kHouse.CurrentStateType(), ST_ACTOR_IDLE);
  kHouse.PunchDown({50, 50, 0});
  kHouse.Movement()->SetTargetLocation({});
  run.settle();
  EXPECT_EQ(kHouse.Position(), (Vec3{3, 0.5f, 0}));
}

TEST(Walking, ASolidModelsAnimationMovesTheUnit) {
  BattleRun run;
  LC_Actor_Unit& kHouse = run.spawnEnemy(BARRACKS);
  kHouse.Movement()->FaceToDir({1, 0, 0}, true);
  const RD_VisibleBase& kModel = *kHouse.GetVisibleData();
  // The callback reports the offset since the animation began, not a step. Facing +x, the offsets
  // 1 and 3 forwards bring the house to x = 3, not 4. The new animation starts again from zero, so
  // 1 to the right adds -1 in z and takes nothing back.
  kModel.m_kAnimTranslateCallBack({0, 0, 1}, 0);
  kModel.m_kAnimTranslateCallBack({0, 0, 3}, 0);
  kModel.m_kBeginPlayAnimCallBack(AnimationName::IDLE_1);
  kModel.m_kAnimTranslateCallBack({1, 0, 0}, 0);
  EXPECT_EQ(kHouse.Position(), (Vec3{3, 0, -1}));
}

TEST(States, OutOfViewTheMachineRunsOnceASecond) {
  BattleRun run({.minds = false});
  LC_Actor_Unit &kSeen = run.spawnFriend(MILITIA), &kUnseen = run.spawnFriend(MILITIA, {25, 0, 0});
  run.wait(4);
  // Each update gives the state a new time, so the number of different times is the number of
  // updates.
  std::map<LC_Actor_Unit*, std::set<float>> kStateTimes;
  run.within(4, [&] {
    for (LC_Actor_Unit* kUnit : {&kSeen, &kUnseen})
      kStateTimes[kUnit].insert(kUnit->StateMachine()->GetCurrentStateProcessTime());
    // Lets within run its full four seconds. About thirteen updates mean one in 0.3 s for the seen
    // unit, and four or five mean one a second for the other.
    return false;
  });
  EXPECT_NEAR(kStateTimes[&kSeen].size(), 13, 1);
  EXPECT_NEAR(kStateTimes[&kUnseen].size(), 4.5, 0.5);
}

TEST(States, AStunnedUnitStandsAndStartsNoSkill) {
  BattleRun run({.minds = false});
  LC_Actor_Unit &kUnit = run.spawnFriend(SLINGER), &kFoe = run.spawnEnemy(BRUTE, {2, 0, 0});
  run.settle();
  kUnit.ActiveBuff(BUFF_STUN, 0, 2, false);
  kUnit.Movement()->SetTargetLocation({-4, 0, 0});
  // Valid for longer than the stun, so the request waits and is served afterwards. The goal set
  // during the stun is refused instead and does not come back.
  Request(kUnit, ST_SKILL_1, kFoe, 10);
  EXPECT_FALSE(kUnit.Movement()->NeedMoving());
  EXPECT_FALSE(run.within(2, [&] { return kUnit.CurrentStateType() != ST_ACTOR_IDLE; }));
  EXPECT_TRUE(ComesTo(run, kUnit, ST_SKILL_1, 2));
}

TEST(States, AGroundedFlyerCountsAsOnTheGroundAndRisesAgain) {
  BattleRun run({.minds = false});
  LC_Actor_Unit& kHawk = run.spawnEnemy(HAWK);
  run.settle();
  kHawk.ActiveBuff(BUFF_GROUNDED, 0, 2, false);
  run.wait(1);
  EXPECT_EQ(kHawk.CurrentStateType(), ST_ACTOR_CANTFLY);
  EXPECT_EQ(kHawk.MoveMode(), UMM_GROUND);
  EXPECT_NEAR(kHawk.Position().y, 0, 0.01f);
  const platform::SceneObject& kDisc = *platform::childByPath(kHawk.object().children(), "HPBar/Root/Base");
  // The disc under the unit stays just above the ground in both cases, so it has to make up for
  // the height of 1 when the hawk flies.
  EXPECT_NEAR(kDisc.worldPosition().y, 0.02f, 0.001f);
  run.wait(3);
  EXPECT_EQ(kHawk.MoveMode(), UMM_AIR);
  EXPECT_NEAR(kHawk.Position().y, 1, 0.01f);
  EXPECT_NEAR(kDisc.worldPosition().y, 0.02f, 0.001f);
}

TEST(States, WhoStoppedOutOfViewStandsWhenHeIsSeenAgain) {
  BattleRun run({.minds = false});
  LC_Actor_Unit& kUnit = run.spawnFriend(MILITIA, {-4, 0, 0});
  run.settle();
  kUnit.Movement()->SetTargetLocation({2, 0, 0});
  run.wait(1.5f);
  EXPECT_NE(kUnit.GetVisibleData()->GetCurrentAnimaionName(), AnimationName::IDLE_1);
  // The walk of 6 takes five seconds and has run for less than two. It ends while the camera looks
  // elsewhere, so the walking animation would go on if nothing renewed it on return.
  run.aimCamera({25, 0, 0}, 30);
  run.wait(8);
  run.aimCamera({}, 30);
  run.wait(1);
  EXPECT_EQ(kUnit.GetVisibleData()->GetCurrentAnimaionName(), AnimationName::IDLE_1);
}

TEST(States, WhoDiesKnockedDownLiesForTwoSecondsAndThenStaysOnTheGround) {
  BattleRun run({.minds = false});
  for (const int iType : {MILITIA, HAWK}) {
    LC_Actor_Unit& kUnit = run.spawnEnemy(iType);
    run.settle();
    kUnit.PunchDown({2, 3, 0});
    // Death comes while the unit is being thrown and must not cut the fall short: it stays knocked
    // down for its two seconds and is dead one update later at most.
    kUnit.SetHP(0);
    EXPECT_FALSE(run.within(2, [&] { return kUnit.CurrentStateType() != ST_ACTOR_PUNCHDOWN; })) << iType;
    EXPECT_TRUE(ComesTo(run, kUnit, ST_ACTOR_DEAD, AN_UPDATE)) << iType;
    run.wait(1);
    EXPECT_NEAR(kUnit.Position().y, 0, 0.01f) << iType;
    EXPECT_GT(kUnit.Position().x, 0.5f) << iType;
    run.units().DestroyAllUnit();
  }
}

TEST(States, APushBackIsShortAndEndsAlsoInTheFog) {
  BattleRun run({.fog = true, .minds = false});
  LC_Actor_Unit &kSeen = run.spawnFriend(MILITIA, {-6, 0, 0}), &kHidden = run.spawnEnemy(MILITIA, {6, 0, 0});
  run.wait(3);
  kSeen.PunchBack({0, 0, 3});
  kHidden.PunchBack({0, 0, 3});
  kHidden.SetHP(0);
  EXPECT_TRUE(ComesTo(run, kSeen, ST_ACTOR_IDLE, 0.2f + AN_UPDATE));
  EXPECT_GT(kSeen.Position().z, 0.5f);
  // The push must give path finding back, or the unit could not find its way afterwards.
  EXPECT_TRUE(kSeen.Movement()->IsEnablePathFinding());
  // Nobody sees this one, so its states may take a second longer. The push still has to end, or it
  // would never count as dead.
  EXPECT_TRUE(ComesTo(run, kHidden, ST_ACTOR_DEAD, 1 + AN_UPDATE));
}

TEST(Requests, AreServedFromTheHeadOnly) {
  BattleRun run({.minds = false});
  LC_Actor_Unit &kUnit = run.spawnFriend(MILITIA), &kNear = run.spawnEnemy(BRUTE, {0.6f, 0, 0}),
                &kFar = run.spawnEnemy(BRUTE, {-7, 0, 0});
  run.settle();
  Request(kUnit, ST_SKILL_1, kNear, -1);
  Request(kUnit, ST_SKILL_5, kNear, 9);
  Request(kUnit, ST_SKILL_1, kFar, 9);
  Request(kUnit, ST_SKILL_1, kNear, 9);
  // An update deals with the head of the list alone. The first drops the expired request, the
  // second the unknown skill, and then the far target blocks the near one behind it, however often
  // the list is updated.
  for (const int iLeft : {3, 2, 2, 2}) {  // expired, unknown, and one that waits
    kUnit.UpdatePendingSkillList();
    EXPECT_EQ(kUnit.GetPendingSkillCount(), iLeft);
    EXPECT_FALSE(kUnit.IsInSkill());
  }
  // Takes away just the first request for this skill, the far one. The near one has to survive, as
  // it is what the next update starts.
  kUnit.RemovePendingSkill(ST_SKILL_1);
  kUnit.UpdatePendingSkillList();
  EXPECT_EQ(kUnit.CurrentStateType(), ST_SKILL_1);
  EXPECT_EQ(kUnit.GetExecuteSkillPendingEntry()->GetFirstTargetUnit(), &kNear);
  // While it performs a skill the unit weighs three times as much.
  EXPECT_EQ(kUnit.DynamicMass(), 3 * kUnit.FixedMass());
}

TEST(Requests, CoolDownByTheTableAndTheAttackSpeed) {
  BattleRun run({.minds = false});
  const LC_Actor_Unit& kFoe = run.spawnEnemy(COLOSSUS, {3, 0, 0});
  // The cooldown is 3 s times 100 / speed: 200 gives 1.5 s. A speed of 0 counts as 1, which gives
  // 300 s and no division by zero.
  for (const auto& [iSpeed, fCooldown] : {std::pair{100, 3.0f}, {200, 1.5f}, {0, 300.0f}}) {
    LC_Actor_Unit& kUnit = run.spawnFriend(NOVICE);
    const Modifier kSpeed(kUnit, UAT_ATT_SPEED, iSpeed);
    run.settle();
    ASSERT_TRUE(kUnit.ManulPendingAttackSkill(kFoe));
    ASSERT_TRUE(ComesTo(run, kUnit, ST_SKILL_1, 3));
    EXPECT_NEAR(kUnit.GetSkillLeftCD(ST_SKILL_1), fCooldown, 0.01f);
    EXPECT_FALSE(kUnit.ManulPendingAttackSkill(kFoe));
    // Just past the shortest cooldown of 1.5 s, so one of the three is ready again and the others
    // are not.
    run.wait(1.6f);
    EXPECT_EQ(kUnit.IsSkillInCD(ST_SKILL_1), fCooldown > 1.5f);
    EXPECT_TRUE(kUnit.IsSkillInCD(ST_SKILL_3)) << "a skill that it lacks";
    // The added source belongs to kSpeed, which ends with this pass of the loop, while the unit
    // stays on the field. The map is therefore reset first.
    kUnit.AttributeMap().ReUse();
    kUnit.SetHP(0);  // and stays, so that the next is another object
  }
}

TEST(Orders, EndWhenTheyAreDone) {
  BattleRun run({.minds = false});
  LC_Actor_Unit& kCorpse = run.spawnEnemy(BRUTE, {0, 0, 3});
  kCorpse.SetHP(0);
  // Keeps the body on the field, so that the attack order ends because its target is dead and not
  // because it has vanished.
  kCorpse.SetCorpseRemainTime(100);
  using Order = std::shared_ptr<LC_AICommand_UnitBase>;
  const std::pair<std::function<Order()>, float> cases[] = {
    {[] { return std::make_shared<LC_AICommand_UnitStop>(); }, 1},
    {[] { return std::make_shared<LC_AICommand_UnitMove>(Vec3{0.8f, 0, 0}); }, 1},
    {[&] { return std::make_shared<LC_AICommand_UnitAttack>(kCorpse.m_uiID); }, 2}};
  LC_Actor_Unit& kUnit = run.spawnFriend(MILITIA);
  run.settle();
  for (const auto& [make, fLasts] : cases) {
    // Each order is made when its turn comes. It must still be there shortly before its time and
    // be gone one update after it.
    kUnit.SetAICommand(make());
    run.wait(fLasts - 0.05f);
    EXPECT_TRUE(kUnit.GetAICommand()) << fLasts;
    run.wait(0.05f + AN_UPDATE);
    EXPECT_FALSE(kUnit.GetAICommand()) << fLasts;
  }

  // A long way is walked to its end, but only for its first seconds without looking at the foes in reach.
  constexpr float UNARMED = 10;
  kUnit.SetAICommand(std::make_shared<LC_AICommand_UnitMove>(Vec3{18, 0, 0}));
  run.wait(UNARMED - 3);
  // Seven seconds into the walk, a foe appears within reach. At 9.5 s the unit still ignores it,
  // and soon after ten it may ask for skills.
  LC_Actor_Unit& kFoe = run.spawnEnemy(BRUTE, kUnit.Position() + Vec3{3, 0, 0.6f});
  run.wait(2.5f);
  EXPECT_FALSE(kUnit.GetAICommand()->CanPendingSkill());
  EXPECT_TRUE(run.within(1.5f + AN_UPDATE, [&] { return kUnit.GetAICommand()->CanPendingSkill(); }));
  kFoe.SetHP(0);
  // With no living foe in reach it goes back to plain walking, and the order lasts until the goal
  // is reached.
  EXPECT_TRUE(run.within(1 + AN_UPDATE, [&] { return !kUnit.GetAICommand()->CanPendingSkill(); }));
  EXPECT_TRUE(run.within(UNARMED, [&] { return !kUnit.GetAICommand(); }));
  EXPECT_GT(kUnit.Position().x, 17);
}

TEST(Orders, AHoldingUnitFightsNearItsPointAndWalksBack) {
  BattleRun run({.minds = false});
  LC_Actor_Unit& kUnit = run.spawnFriend(MILITIA, {2, 0, 0});
  run.settle();
  const auto kHold = std::make_shared<LC_AICommand_UnitHold>(Vec3{});
  kUnit.SetAICommand(kHold);
  // The order takes its point from the unit at its first update. The origin given to the
  // constructor does not count.
  run.wait(1 + AN_UPDATE);
  EXPECT_EQ(kHold->HoldPosition(), (Vec3{2, 0, 0})) << "where it stands";
  EXPECT_TRUE(kHold->CanPrepareSkillMove({3, 0, 0}));
  // A target 1 from the point may be approached, one at 1.3 may not.
  EXPECT_FALSE(kHold->CanPrepareSkillMove({3.3f, 0, 0}));

  kUnit.Movement()->SetCurrentLocation({3.4f, 0, 0});
  // At 1.4 from its point it goes on fighting, and at 1.6 it turns back. This limit is wider than
  // that for approaching a target, so a unit that fights at the edge is not called back at once.
  EXPECT_FALSE(run.within(3, [&] { return !kHold->CanPendingSkill(); }));
  kUnit.Movement()->SetCurrentLocation({3.6f, 0, 0});
  EXPECT_TRUE(run.within(1.5f, [&] { return !kHold->CanPendingSkill(); }));
  // On the way back it refuses even a move to its own point, until it is near enough to fight
  // again.
  EXPECT_FALSE(kHold->CanPrepareSkillMove({2, 0, 0}));
  EXPECT_TRUE(run.within(4, [&] { return kHold->CanPendingSkill(); }));
  EXPECT_LT(ComputeLineLengthXY(kUnit.Position(), {2, 0, 0}), 0.5f);
}

TEST(States, NeitherAGoalNorAPushTakesAUnitOffTheField) {
  constexpr float RIM = 30;
  BattleRun run({.minds = false});
  for (const auto& [iType, fSide] : {std::pair(MILITIA, 1.0f), std::pair(HAWK, -1.0f)}) {
    SCOPED_TRACE(iType);
    const Vec3 kOutwards{fSide, 0, 0};
    // The camera goes along, since units out of view are updated less often and the times below
    // would not hold.
    run.aimCamera(kOutwards * RIM, 30);
    LC_Actor_Unit& kUnit = run.spawnFriend(iType, kOutwards * (RIM - 1));
    run.settle();
    kUnit.Movement()->SetTargetLocation(kOutwards * (RIM + 5));
    // The goal lies 5 beyond the rim. The unit walks up to the rim and then stands idle, instead
    // of pressing on without end.
    run.wait(4);
    EXPECT_NEAR(kUnit.Position().x * fSide, RIM, 0.05f);
    EXPECT_EQ(kUnit.CurrentStateType(), ST_ACTOR_IDLE);
    // Multiplied by the mass, so that light and heavy units are pushed equally hard.
    kUnit.PunchBack(kOutwards * kUnit.FixedMass() * 4);
    run.wait(1);
    EXPECT_LT(kUnit.Position().x * fSide, RIM);
    // Sends the unit home from where the push left it. A start outside the grid would be logged
    // and found by the last check.
    kUnit.Movement()->SetTargetLocation({});
  }
  EXPECT_EQ(run.logged("outside the path grid"), 0);
}

// Units are used again, and the last field may have been larger.
TEST(States, AFlyerAsksForNoWayFromWhereItsLastLifeEnded) {
  BattleRun run({.minds = false});
  // Moves the scene object directly, past the limits that the unit's own movement would keep. 50
  // is well beyond the rim at 30 of the test above.
  run.spawnFriend(HAWK).object().setPosition({50, 0, 0});
  run.units().DestroyAllUnit();
  run.spawnFriend(HAWK);
  // Enough for the newborn hawk to ask for a way, if it did so from the old place.
  run.frames(2);
  EXPECT_EQ(run.logged("outside the path grid"), 0);
}
