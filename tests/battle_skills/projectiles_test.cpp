/*
 * Launches projectiles by name in a small battle and checks how they fly, whom they hit, when they
 * end and what the player sees of them. The fixture keeps the values of the next shot as plain
 * fields: a test changes them, calls a launch helper, lets frames pass and then counts the blows
 * on the units. Flying projectiles belong to LC_ProjectileManager and their objects come from
 * UT_PrefabPoolManager, so a later launch can hand out the same object again. Derived fixtures add
 * a projectile described in the test itself, fog, or offscreen pictures.
 */
#include "battle/skills/effects/area_strike.h"
#include "battle/skills/effects/skill_effect_manager.h"
#include "battle/skills/guidance/projectile_nav.h"
#include "battle/skills/projectiles/arcs.h"
#include "battle/skills/projectiles/bullets.h"
#include "battle/units/movement/movement.h"
#include "core/helpers/math_helper.h"
#include "core/pools/prefab_pool_manager.h"
#include "harness/count_allocations.h"
#include "harness/folders.h"
#include "platform/ground/description/class_registration.h"
#include "platform/picture/line.h"
#include "presentation/effects/gfx.h"
#include "skill_field.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace platform;
using LC_SkillHelper::MiddleOf;
using testing::AllOf;
using testing::ElementsAre;
using testing::Ge;
using testing::Le;

namespace {

constexpr int blow = 101;  // for 15 hit points

// GoogleTest builds a new fixture for each test, so changed fields last until the end of one test
// but do hold for all its later launches.
struct Projectiles : testing::Test, SkillField {
  // The effect has to be in the manager before the first launch, because effects names it by this
  // id. The body runs after the field initializers, so owner is already standing by then.
  explicit Projectiles(BattleSetup setup = {}) : SkillField(std::move(setup)) {
    LC_SkillEffectManager::Instance()->AddSkillEffect(
      {blow, "", "DamageOnce", "DamageType=DT_PHYSICS_MELEE;DamageElementType=DET_NONE;DamageRate=0.15"});
  }

  // Must stay above shooter, which reads its id during initialization. It stands one unit behind
  // the default start of the shots.
  LC_Actor_Unit& owner = still(militia, friends, {-1, 0, 0});
  uint32_t shooter = owner.m_uiID;
  std::vector<int> effects{blow}, filters{1};  // for living foes
  std::vector<uint32_t> ids;
  std::vector<Vec3> points;
  float speed = 4, life = 4;
  Vec3 from{0, 0.4f, 0}, angles{0, 90, 0};

  LC_Actor_Unit& foeAt(Vec3 place) { return still(militia, foes, place); }
  // Takes a snapshot: points keeps the place where the unit stands now. If the unit moves
  // afterwards, only ids still leads to it.
  void aimAt(const LC_Actor_Unit& unit) {
    ids = {unit.m_uiID};
    points = {unit.Position()};
  }
  // Gives null when the launch fails, which the tests of failing launches rely on. The others go
  // through launch().
  LC_Projectile_Base* tryToLaunch(const std::string& name) {
    const std::string resource = "Projectile_" + name;
    return ProjectileLaunch{resource, from, fromAngles(angles), 1, shooter, life, speed, points, ids, effects, filters}
      .Launch();
  }
  // For launches that must succeed, since the result is dereferenced unchecked. A projectile of
  // another class than Kind makes the cast throw std::bad_cast.
  template<class Kind = LC_Projectile_Base> Kind& launch(const std::string& name) {
    return dynamic_cast<Kind&>(*tryToLaunch(name));
  }
  // Gives up after 450 frames. That marks the test as failed but does not stop it, and the time
  // spent is still returned.
  float timeUntil(const std::function<bool()>& holds) {
    const float began = now();
    EXPECT_TRUE(framesUntil(holds, 450));
    return now() - began;
  }
  // Waits for the whole list, so any other projectile still in flight prolongs the result.
  float timeUntilAllAreGone() {
    return timeUntil([] { return flying().empty(); });
  }
  // Turns lost hit points into a number of hits by the effect of 15: a loss of 30 gives 2. It
  // holds only for units that were not healed in between.
  static int blowsOn(const LC_Actor_Unit& unit) { return (unit.GetUnitAttribute(UAT_MAX_HP) - unit.HP()) / 15; }
};

TEST_F(Projectiles, endAfterTheirLifeAndFlyAlikeFromThePool) {
  life = 2;
  LC_Projectile_Base& flame = launch("Flame");
  // With a start at 10 and a life of 2, time 12 is still within life and 12.01 is past it, so the
  // limit itself does not end the projectile.
  flame.m_kLogicData.m_fRuntime_StartTime = 10;
  flame.UpdateLogic(12);
  EXPECT_FALSE(flame.NeedDelete());
  flame.UpdateLogic(12.01f);
  EXPECT_TRUE(flame.NeedDelete());
  frames(1);

  // The point and the target lie apart on purpose, so each kind has its own way to fly, whether it
  // goes by points or by ids.
  points = {{3, 0, 0}};
  ids = {foeAt({3, 0, 6}).m_uiID};
  life = 6;
  for (const char* name : {"Stone", "Shell", "Bolt", "Orb", "Boulder", "Spark", "Frost"}) {
    LC_Projectile_Base& first = launch(name);
    const float firstFlight = timeUntilAllAreGone();
    // The same address shows that the pool gave back the first projectile. Its second flight must
    // then take as long as its first, or something was left over from the earlier life.
    EXPECT_EQ(&launch(name), &first) << name;
    EXPECT_NEAR(timeUntilAllAreGone(), firstFlight, 0.05f) << name;
    // Undoes the hits of this kind, so that the foe does not run out of hit points over the
    // fourteen flights.
    units().FindUnit(ids[0])->FullHP();
  }
}

TEST_F(Projectiles, areAllDestroyedWithoutHarmAndHarmNobodyWithoutOwnerOrFilter) {
  LC_Actor_Unit& foe = foeAt({2, 0, 0});
  aimAt(foe);
  const auto launchAll = [&] {
    for (const char* name : {"Stone", "Flask", "Pitch", "Bolt", "Bee", "Orb", "Flame", "Boulder", "Rocket", "Spark"})
      launch(name);
  };
  launchAll();
  LC_ProjectileManager::Instance()->DestroyAllProjectile();
  EXPECT_TRUE(flying().empty());
  EXPECT_EQ(shown("Projectile_"), 0);
  EXPECT_EQ(shown("Fx_Burst"), 0);

  // Three rounds share one foe that is never healed, so the check at the end covers them all:
  // destroyed at once, launched without a filter, and left without an owner in flight.
  filters = {};
  launchAll();
  timeUntilAllAreGone();
  filters = {1};
  launchAll();
  // The owner goes only after the launch, so the projectiles carry the id of a unit that no longer
  // exists when they arrive.
  units().DestroyUnit(owner.m_uiID);
  timeUntilAllAreGone();
  EXPECT_FALSE(isHurt(foe));
  EXPECT_EQ(logged("重复"), 0) << "a beam is started and ended once in each life";
}

// A projectile that ends the fight when it is updated, as a deadly hit may.
struct LastShot : LC_Projectile_Base {
  // Calls back into the manager while it is updating its projectiles, so the list is emptied in
  // the middle of that pass.
  void UpdateLogic(double) override { LC_ProjectileManager::Instance()->DestroyAllProjectile(); }
  BOOST_DESCRIBE_CLASS(LastShot, (LC_Projectile_Base), (), (), ())
};
PLATFORM_CLASS(LastShot)

TEST_F(Projectiles, goBackOnceWhenAHitEndsTheFight) {
  LC_Actor_Unit& foe = foeAt({2, 0, 0});
  aimAt(foe);
  // Ended before its first update, so the clearing by LastShot meets a projectile that is already
  // due to go back.
  launch("Flame").OnLifeEnd();
  // Any pooled projectile object will do as a carrier. LastShot is added to it and handed to the
  // manager directly, without a ProjectileLaunch.
  SceneObject& carrier = *UT_PrefabPoolManager::Instance()->Alloc(PT_PROJECTILE, "Projectile_Bolt");
  LC_ProjectileManager::Instance()->AddProjectile(carrier.add<LastShot>());
  // Launched after LastShot, so there is a live projectile on either side of it in launch order.
  // If one went on after the clearing, the foe could be hurt.
  launch("Spark");
  frames(2);
  EXPECT_EQ(shown("Projectile_"), 0);
  EXPECT_FALSE(isHurt(foe));
}

TEST_F(Projectiles, thatCannotBeHadAreNotLaunched) {
  // Removes the projectile component but leaves its object, which then goes back to the pool as an
  // empty hull. The next launch gets that hull, must return null and must leave it switched off.
  destroy(launch("Flame"));
  SceneObject* const hull = findObject("Projectile_Flame|");
  UT_PrefabPoolManager::Instance()->Dealloc(PT_PROJECTILE, hull);
  EXPECT_FALSE(tryToLaunch("Flame"));
  EXPECT_FALSE(hull->on());

  expectError("Can't Find Projectile ");
  EXPECT_FALSE(tryToLaunch("Nothing"));
  EXPECT_FALSE(tryToLaunch("Nothing"));
  // Two failed launches of the same name leave a single message.
  EXPECT_EQ(logged("Projectile_Nothing"), 1);
}

TEST_F(Projectiles, withoutAWayEndAtTheirFirstUpdate) {
  LC_Actor_Unit& foe = foeAt({2, 0, 0});
  // Each row leaves out something that a flight needs: a target, a point, a distance or a speed.
  // An empty error means that the projectile ends silently, as when the only point equals the
  // start.
  const struct {
    const char* name;
    bool hasTarget;
    std::vector<Vec3> points;
    float speed;
    std::string error;
  } cases[] = {{"Bee", false, {}, 4, "Bullet Have Error Logic Data"},
               {"Bolt", false, {}, 4, "Bullet Have Error Logic Data"},
               {"Bolt", true, {}, 0, ""},
               {"Rocket", true, {}, 4, ""},
               {"Stone", true, {}, 4, "2D Arrow Have Error Logic Data"},
               {"Stone", true, {from}, 4, ""},
               {"Flask", true, {{2, 0, 0}}, 0, ""}};
  expectError("Have Error Logic Data");
  for (const auto& each : cases) {
    // Clears the messages of the row before, so that the first error found below belongs to this
    // one.
    forgetLog();
    // The bool serves as a count: false gives an empty list, true a list with one id.
    ids.assign(each.hasTarget, foe.m_uiID);
    points = each.points;
    speed = each.speed;
    launch(each.name);
    frames(1);
    EXPECT_TRUE(flying().empty()) << each.name;
    EXPECT_EQ(errors().empty() ? "" : errors().front(), each.error);
  }
  // Of all the rows only one may do harm: the bolt with a target and no speed hits at once instead
  // of never arriving.
  EXPECT_EQ(blowsOn(foe), 1) << "by the bolt without speed";
}

TEST_F(Projectiles, aStraightBulletHitsOnTimeWhereverItsTargetHasGone) {
  LC_Actor_Unit& foe = foeAt({20, 0, 0});
  aimAt(foe);
  speed = 10;
  const SceneObject& bolt = launch("Bolt").object();
  // The distance of 20 at speed 10 fixes the flight at two seconds when it starts. The bolt keeps
  // its course, is at x = 10 after one second and hurts the foe after one more, though nobody
  // stands there now.
  foe.Movement()->SetCurrentLocation({0, 0, 5});
  wait(1);
  EXPECT_NEAR(bolt.worldPosition().x, 10, 0.3f);
  EXPECT_GT(bolt.forwardAxis().x, 0.99f);
  EXPECT_NEAR(timeUntil([&] { return isHurt(foe); }), 1, 0.05f);
}

TEST_F(Projectiles, aFreeBulletHitsTheFirstFoeOrAllThatItPasses) {
  LC_Actor_Unit &comrade = still(militia, friends, {1, 0, 0}), &near = foeAt({2, 0, 0}), &far = foeAt({3, 0, 0});
  // The two flames differ only in the flag set on the second. The near foe is hit by both, the far
  // one only by the flame that goes on, and the comrade by neither because of the filter.
  launch("Flame");
  launch<LC_Projectile_FreeBullet>("Flame").m_bPenetrate = false;
  timeUntilAllAreGone();
  EXPECT_THAT((std::vector{blowsOn(comrade), blowsOn(near), blowsOn(far)}), ElementsAre(0, 2, 1));
}

TEST_F(Projectiles, aTraceBulletFollowsItsTargetButNotThroughWallsNorRoundACorpse) {
  LC_Actor_Unit& foe = foeAt({3, 0, 0});
  aimAt(foe);
  launch("Bee");
  launch("Wisp");
  // The foe moves after the launch, so only projectiles that go by its id can still reach it.
  foe.Movement()->SetCurrentLocation({2, 0, 3});
  timeUntilAllAreGone();
  EXPECT_EQ(blowsOn(foe), 2);

  LC_Actor_Unit& corpse = foeAt({-3, 0, 0});
  corpse.SetHP(0);
  aimAt(corpse);
  // The corpse is 3 away, which takes about 0.18 seconds at this speed. An end within 0.3 shows
  // that the orb does not circle the place until its life of 4 is over.
  speed = 17;
  launch("Orb");
  EXPECT_LT(timeUntilAllAreGone(), 0.3f);

  // Stands halfway on the straight line from the start to the foe at (2, 0, 3). The whole way of
  // 3.6 would take 0.9 seconds at speed 4, so an end before 0.6 comes from the wall, and the foe
  // keeps its two blows.
  raiseWall({1, 0, 1.5f});
  aimAt(foe);
  speed = 4;
  launch("Bee");
  EXPECT_LT(timeUntilAllAreGone(), 0.6f);
  EXPECT_EQ(blowsOn(foe), 2);
}

// Four frames a second are the fewest that the game reckons with.
TEST_F(Projectiles, areThrownAsWellInSlowFrames) {
  // The longer the frame, the further a projectile moves in one step. All distances are tried with
  // all frame lengths, so that none jumps past the place where it should hit.
  for (const char* name : {"Stone", "Arrow", "Flask", "Shell", "Boulder"})
    for (const float frame : {1 / 45.0f, 0.1f, 0.17f, 0.25f})
      for (const float away : {0.8f, 1.5f, 2.5f, 4.0f}) {
        SCOPED_TRACE(testing::Message() << name << " over " << away << " in frames of " << frame);
        LC_Actor_Unit& foe = foeAt({away, 0, 0});
        // Catches a throw that goes too far: standing 1.8 behind the target, it must stay unhurt.
        LC_Actor_Unit& behind = foeAt({away + 1.8f, 0, 0});
        aimAt(foe);
        launch(name);
        // Counts frames instead of using timeUntil, because the length of a frame varies here. At
        // the shortest, 200 frames are about 4.4 seconds, longer than the life of 4.
        for (int i = 0; i < 200 && !flying().empty(); ++i) frames(1, frame);
        EXPECT_TRUE(isHurt(foe));
        EXPECT_FALSE(isHurt(behind));
        units().DestroyUnit(foe.m_uiID);
        units().DestroyUnit(behind.m_uiID);
      }
}

TEST_F(Projectiles, aLinkHitsOnceAndHangsOnThoseWhoAreThere) {
  LC_Actor_Unit &first = foeAt({2, 0, 0}), &third = foeAt({3, 0, 1});
  // No unit has the middle id. The link must skip it and still go on to the third.
  ids = {first.m_uiID, 199999, third.m_uiID};
  const auto& link = launch<LC_Projectile_LinkBullet>("Ink");
  frames(5);
  // The link has four dummies but only three places to be: the start and the two units found. The
  // last one left over stays on the last unit.
  const Vec3 expected[] = {from, MiddleOf(first), MiddleOf(third), MiddleOf(third)};
  for (int i = 0; i < 4; ++i)
    EXPECT_LT(distance(link.m_kVisibleData_Gfx->m_kLinkDummys[i]->worldPosition(), expected[i]), 0.01f) << i;
  // The link has lasted five frames by now, yet each unit was struck just once.
  EXPECT_THAT((std::vector{blowsOn(first), blowsOn(third)}), ElementsAre(1, 1));

  const auto& stroke = *link.object().find<platform::Line>();
  ASSERT_EQ(stroke.count(), 20);
  // The drawn stroke ends at the last unit but begins a little away from the start, unlike the
  // first dummy.
  EXPECT_LT(distance(stroke.point(19), expected[3]), 0.01f);
  EXPECT_GT(distance(stroke.point(0), from), 0.1f);
}

TEST_F(Projectiles, aRocketComesDownOnStandingAndWalkingTargets) {
  angles = {-60, 90, 0};
  for (const float range : {1.5f, 4.0f, 7.0f})
    for (const bool walks : {false, true}) {
      // A fresh foe for each flight, so that exactly one blow can be expected each time.
      LC_Actor_Unit& foe = foeAt({range, 0, 0});
      wait(1);
      // The foe gets 0.7 seconds to come into its stride before the rocket is aimed, and it walks
      // on across the line of flight.
      if (walks) foe.Movement()->SetTargetLocation({range, 0, 9});
      wait(0.7f);
      aimAt(foe);
      const LC_Projectile_Base& rocket = launch("Rocket");
      // Stops as soon as the rocket is due to be removed, so that its object still lies where it
      // came down when the distance is measured.
      timeUntil([&] { return rocket.NeedDelete(); });
      EXPECT_LT(UT_Math::ComputeLineLengthXY(rocket.object().worldPosition(), foe.Position()), 0.6f) << range;
      EXPECT_EQ(blowsOn(foe), 1) << range;
      units().DestroyUnit(foe.m_uiID);
    }
}

TEST_F(Projectiles, anArrowPointsAlongItsArcAndSticksWhereItWasAimed) {
  from = {0, 0, 0};
  points = {{10, 0, 0}};
  // Over a distance of 10 the inner control points lie at a fifth and at four fifths of the way.
  // Their height is not fixed, so only a range is checked.
  const auto curve = launch<LC_Projectile_ParabolaArrow>("Arrow").ControlPoints();
  EXPECT_FLOAT_EQ(curve[1].x, 2);
  EXPECT_FLOAT_EQ(curve[2].x, 8);
  for (int i : {1, 2}) EXPECT_THAT(curve[i].y, AllOf(Ge(1.6f), Le(2.4f)));
  LC_ProjectileManager::Instance()->DestroyAllProjectile();

  from = {0, 0.4f, 0};
  speed = 10;
  // Even with no life at all the arrow flies its whole way. It then sticks for 3 seconds, counted
  // from the sound of its landing.
  life = 0;
  const SceneObject& arrow = launch("Arrow").object();
  frames(5);
  EXPECT_GT(arrow.forwardAxis().y, 0.2f);
  timeUntil([&] { return sounding("UE_Thud") > 0; });
  EXPECT_LT(arrow.forwardAxis().y, -0.2f);
  EXPECT_LT(distance(arrow.worldPosition(), points[0]), 0.4f);
  // Put right where the arrow sticks, to show that it does no harm after landing.
  LC_Actor_Unit& late = foeAt(arrow.worldPosition());
  EXPECT_NEAR(timeUntilAllAreGone(), 3, 0.1f);
  EXPECT_FALSE(isHurt(late));
}

TEST_F(Projectiles, aShellBurstsWhereItLandsOnAtMostFour) {
  points = {{4, 0, 0}};
  UnitList crowd;
  // Six foes in a ring of radius 0.5 around the goal, 60 degrees apart, which is two more than the
  // shell may hit.
  for (int i = 0; i < 6; ++i) crowd.push_back(&foeAt(points[0] + fromAngles({0, 60.0f * i, 0}) * Vec3{0.5f, 0, 0}));
  const auto blows = [&] { return std::ranges::count_if(crowd, [](auto* unit) { return isHurt(*unit); }); };

  // Without its effect it harms nobody.
  auto& dud = launch<LC_Projectile_ParabolaBomb>("Shell");
  const std::string effect = std::exchange(dud.m_kExplosiveGfxResName, "");
  timeUntilAllAreGone();
  EXPECT_EQ(blows(), 0);

  // The dud has gone back to the pool and may be what the next launch gives out, so the name must
  // be restored first.
  dud.m_kExplosiveGfxResName = effect;
  launch("Shell");
  timeUntilAllAreGone();
  EXPECT_EQ(blows(), 4);
  EXPECT_LT(distance(findObject(effect + "|")->worldPosition(), points[0]), 0.2f);
  EXPECT_EQ(sounding("UE_Burst_Fire"), 1);
}

TEST_F(Projectiles, aThrownPotPlantsItsTrapWithItsEffects) {
  LC_Actor_Unit& foe = foeAt({3, 0, 0.5f});
  points = {{3, 0, 0}};
  launch("Pot");
  // Two at once means that the pot has landed and its trap is there. The foe is still unhurt then,
  // so the four blows counted later all come from the trap.
  timeUntil([] { return flying().size() == 2; });
  EXPECT_FALSE(isHurt(foe));
  EXPECT_NEAR(timeUntilAllAreGone(), 4, 0.1f);
  EXPECT_EQ(blowsOn(foe), 4);
}

TEST_F(Projectiles, aTrapHitsAFixedTimeAfterEachStart) {
  // This effect brings a new unit into the battle, so the hits can be timed by the growing number
  // of units without a foe to strike.
  effects = {20010702};
  points = {from};
  life = 5;
  launch("Grave");  // step 2, hit time 0.5
  // Hits fall at 0.5, 2.5 and 4.5 seconds, hence waits of 0.5, 2 and 2. A fourth at 6.5 would be
  // beyond the life of 5.
  for (const float time : {0.5f, 2.0f, 2.0f}) {
    const size_t before = everybody().size();
    EXPECT_NEAR(timeUntil([&] { return everybody().size() > before; }), time, 0.07f);
    EXPECT_LE(UT_Math::ComputeLineLengthXY(everybody().back()->Position(), from), 1.5f);
  }
}

// Of kinds that no unit of the game launches.
struct SpareProjectiles : Projectiles {
  // Hands the description of this projectile to the setup as a file, so that it can be launched by
  // name like the others. The tests below rely on its radius of 1.2 and its force of 3.
  SpareProjectiles()
    : Projectiles({.files = {{"Projectiles/Projectile_Rock.xml", R"(<copy of="Projectiles/Common/Ball">
      <LC_Projectile_FreeBomb m_kExplosiveGfxResName="Fx_Burst_Great" m_iMaxEffectUnitCount="5"/>
      <Body/>
      <UT_ProjectileNav_Accelerate m_fAccelerationForce="3"/>
      <object name="m_kExplosiveCollision"><RD_ShapeHelper_Circle m_fRadius="1.2"/></object>
    </copy>)"}}}) {}
};

TEST_F(SpareProjectiles, aFreeBombPassesFriendsAndBurstsOnAFoeOrOnTheGround) {
  LC_Actor_Unit &comrade = still(militia, friends, {1, 0, 0}), &foe = foeAt({2.5f, 0, 0}),
                &beside = foeAt({2.5f, 0, 1}), &far = foeAt({5, 0, 0});
  // Flies past the comrade and bursts on the foe at 2.5. The one beside it is 1 away and within
  // the radius of 1.2, the far one at 5 is not.
  launch("Rock");
  timeUntilAllAreGone();
  angles.x = 8;  // down, before it comes to the next
  // Starts beyond the first two foes, so this rock can add a blow only to the far one.
  from.x = 3.1f;
  launch("Rock");
  timeUntilAllAreGone();
  EXPECT_THAT((std::vector{blowsOn(comrade), blowsOn(foe), blowsOn(beside), blowsOn(far)}), ElementsAre(0, 1, 1, 1));
}

TEST_F(SpareProjectiles, guidesPushAheadToOneSideOrFromSideToSide) {
  aimAt(foeAt({20, 0, 0}));
  // Keeps the first velocity that is not zero and then each one that points against the last one
  // kept. A steady push thus gives one entry, and each change of side adds another.
  const auto velocities = [&](const char* name) {
    const Body& body = *launch(name).object().find<Body>();
    std::vector<Vec3> seen;
    for (int i = 0; i < 45; ++i, frames(1))
      if (body.velocity != Vec3{} && (seen.empty() || dot(seen.back(), body.velocity) < 0))
        seen.push_back(body.velocity);
    return seen;
  };
  const auto rock = velocities("Rock"), wisp = velocities("Wisp"), bee = velocities("Bee");
  ASSERT_EQ(rock.size(), 1u);
  EXPECT_NEAR(rock[0].x, 3, 0.01f);
  ASSERT_EQ(wisp.size(), 1u);
  EXPECT_NEAR(length(wisp[0]), 1.5f, 0.01f);
  // Two changes of side within 45 frames. The second entry is the first one after a change and has
  // the same strength of 1.5 as the wisp's.
  ASSERT_EQ(bee.size(), 3u);
  EXPECT_NEAR(std::abs(bee[1].z), 1.5f, 0.05f);
}

TEST_F(Projectiles, fromAWarmPoolAreLaunchedWithoutAnAllocation) {
  aimAt(foeAt({3, 0, 0}));
  for (const auto& file : std::filesystem::directory_iterator(sourceFolder() / "content/Projectiles")) {
    if (!file.is_regular_file()) continue;
    const std::string name = file.path().stem();
    // The names of the files are already complete, so this goes past tryToLaunch, which would add
    // its prefix. The shot is built before the counting starts.
    const ProjectileLaunch shot{name, from, {}, 1, owner.m_uiID, life, speed, points, ids, effects, filters};
    long needed = 0;
    // Each round overwrites the count, so only the third one matters. The first two fill the pool.
    for (int round = 0; round < 3; ++round) {
      const long before = allocations;
      ASSERT_TRUE(shot.Launch());
      needed = allocations - before;
      frames(2);
      LC_ProjectileManager::Instance()->DestroyAllProjectile();
    }
    EXPECT_EQ(needed, 0) << name;
  }
}

// The player's one unit stands at x = -1 and sees as far as x = 4.
struct ProjectilesInFog : Projectiles {
  ProjectilesInFog() : Projectiles({.fog = true}) {
    // The fields are initialized before this body, so the foe declared below already exists when
    // the battle settles.
    settle();
    from = {7, 0.4f, 0};
    angles = {0, -90, 0};
  }
  // Changes shooter for good, so a later plain launch would also come from this unit.
  LC_Projectile_Base& launchAs(const LC_Actor_Unit& unit, const std::string& name) {
    shooter = unit.m_uiID;
    return launch(name);
  }
  // One visible part is enough. It looks at the whole object, not only at the projectile
  // component.
  static bool isDrawn(const LC_Projectile_Base& projectile) {
    return std::ranges::any_of(projectile.object().findBelow<Drawable>(), &Drawable::seen);
  }
  LC_Actor_Unit& foe = foeAt({7, 0, 2});
};

TEST_F(ProjectilesInFog, showOnlyOnceTheyComeOutOfItAndHitAllTheSame) {
  aimAt(owner);
  // The stone comes twice, so that one that was seen before must start hidden again.
  for (const char* name : {"Stone", "Bolt", "Orb", "Stone"}) {
    SCOPED_TRACE(name);
    // Without this the harm of an earlier kind would count for this one.
    owner.FullHP();
    const LC_Projectile_Base& projectile = launchAs(foe, name);
    frames(3);
    EXPECT_FALSE(isDrawn(projectile));
    // The shot flies from x = 7 towards the owner. At 3 it is a full unit inside the limit of
    // sight at 4.
    timeUntil([&] { return projectile.object().worldPosition().x < 3; });
    EXPECT_TRUE(isDrawn(projectile));
    timeUntilAllAreGone();
    EXPECT_TRUE(isHurt(owner));
  }
}

TEST_F(ProjectilesInFog, burstUnseenButStillHarm) {
  LC_Actor_Unit& rival = still(militia, friends, {7, 0, -2});
  // The rival is on the player's side and would otherwise lift the fog around the place of the
  // burst.
  rival.DisableFOWRevealer();
  aimAt(rival);
  launchAs(foe, "Shell");
  timeUntil([&] { return isHurt(rival); });
  EXPECT_EQ(shown("Fx_Burst"), 0);
}

TEST_F(ProjectilesInFog, showWhenTheyAreThePlayersOwnOrABeamReachesOut) {
  aimAt(foe);
  const LC_Projectile_Base& own = launchAs(owner, "Frost");
  // Shooter and target are both the foe at x = 7, so the whole beam lies in the fog. The next one
  // has the same start but ends at the owner, in plain sight.
  const LC_Projectile_Base& hiddenBeam = launchAs(foe, "Ink");
  aimAt(owner);
  const LC_Projectile_Base& beam = launchAs(foe, "Ink");
  frames(3);
  EXPECT_TRUE(isDrawn(own));
  EXPECT_FALSE(isDrawn(hiddenBeam));
  EXPECT_TRUE(isDrawn(beam));
}

struct ProjectilePictures : Projectiles {
  ProjectilePictures() : Projectiles({.show = Show::Offscreen}) { aimCamera({}, 30); }
};

TEST_F(ProjectilePictures, inFlightAndWhereTheyEnd) {
  const std::vector<std::string> pages[] = {
    {"Stone", "Arrow", "Bolt", "Gaze", "Bee", "Wisp", "Orb", "Flame", "Spark", "Ink"},
    {"Flask", "Shell", "Pot", "Pitch", "Boulder", "Rocket"},
    {"Fog", "Plague", "Frost", "Whisper", "Grave"}};
  // Moves the owner away from the rows of targets, the lowest of which is at z = -2.85.
  owner.Movement()->SetCurrentLocation({0, 0, -9});
  for (int page = 0; page < 3; ++page) {
    // Two columns, rounded up: 10 names give 5 rows, and both 6 and 5 names give 3.
    const int rows = static_cast<int>(pages[page].size() + 1) / 2;
    UnitList targets;
    for (int i = 0; i < std::ssize(pages[page]); ++i)
      targets.push_back(&foeAt({i % 2 ? 3.8f : -1.2f, 0, 3 - 6.5f * (0.5f + static_cast<float>(i / 2)) / rows}));
    settle();
    for (size_t i = 0; i < targets.size(); ++i) {
      const std::string& name = pages[page][i];
      aimAt(*targets[i]);
      // These two pass through several units, so the target one row above in the same column comes
      // first. They must not be among the first two of a page, or i - 2 would leave the list.
      if (name == "Spark" || name == "Ink") ids = {targets[i - 2]->m_uiID, ids[0]};
      // The kinds on the last page appear right on their target. The others start 3 to its left
      // and fly towards it.
      from = points[0] + (page == 2 ? Vec3{} : Vec3{-3, 0.4f, 0});
      angles = page == 2 ? Vec3{} : Vec3{name == "Rocket" ? -60.0f : 0, 90, 0};
      launch(name);
    }
    for (int moment = 0; moment < 4; ++moment) {
      wait(moment == 3 ? 0.45f : 0.24f);
      look("projectiles_" + std::to_string(page) + "_" + std::to_string(moment));
    }
    timeUntilAllAreGone();
    // Clears the places for the targets of the next page.
    for (const LC_Actor_Unit* target : targets) units().DestroyUnit(target->m_uiID);
  }
}

}  // namespace
