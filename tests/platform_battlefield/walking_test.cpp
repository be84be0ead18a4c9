/*
 * Sends units across small battlefields and checks where they end up, which way they took and how
 * evenly they went. The Walking tests look at single rules with one or two units, the Crowd tests
 * put units in each other's way. Boxes are placed before the grid is set up, then units are added
 * and ordered with moveTo or follow, and they walk only while frames pass. Many figures rest on 45
 * frames a second and a speed of 2, about 0.044 a frame.
 */
#include "platform/battlefield/walking.h"
#include "battlefield.h"
#include "platform/ground/basics/random.h"
#include "platform/ground/system/game_clock.h"

using namespace platform;

namespace {

float flatDistance(Vec3 a, Vec3 b) { return distance(Vec2{a.x, a.z}, Vec2{b.x, b.z}); }
bool inClosedCell(PathGrid& grid, const Unit& unit) {
  return grid.closed(unit.place(), unit.walker.modes, unit.walker.radius);
}

TEST(Walking, RoundAWallOnTheGroundAndOverItInTheAir) {
  Battlefield field;
  // Spans x from -5 to 5, across the way of both units. Its top is at 2 and the flyer's height is
  // 1, so the flyer crosses because of inAir and not by being higher.
  field.box(walls, {0, 1, 5}, {10, 2, 0.5f});
  field.grid();
  const Unit foot = field.unit({0, 0, 0}), flyer = field.unit({0, 0, -1}, 0.3f, 2, inAir);
  flyer.walker.setHeightOffset(1);
  const Vec3 goal{0.13f, 0, 10.07f}, other{-1.5f, 0, 9};
  foot.walker.moveTo(goal);
  flyer.walker.moveTo(other);
  float widest = 0, flyerWidest = 0;
  ASSERT_TRUE(field.framesUntil([&] {
    widest = std::max(widest, std::abs(foot.place().x));
    flyerWidest = std::max(flyerWidest, std::abs(flyer.place().x));
    return foot.arrived() && flyer.arrived();
  }));
  EXPECT_EQ(foot.place(), goal);
  EXPECT_EQ(flyer.place(), (Vec3{-1.5f, 1, 9}));
  // The wall ends at x 5, so the unit on foot must have been beyond that to get round it. The
  // flyer stays between its start and its goal at -1.5.
  EXPECT_GT(widest, 5);
  EXPECT_LE(flyerWidest, 1.5f);

  foot.walker.moveTo({0, 0, 5});  // into the wall
  EXPECT_FALSE(foot.walker.stopped());
  ASSERT_TRUE(field.framesUntil([&] { return foot.arrived(); }));
  // It comes from z 10 and so stops on the far side. The wall's face is at 5.25 there, and the
  // unit's own radius keeps its centre further out.
  EXPECT_NEAR(foot.place().x, 0, 0.2f);
  EXPECT_NEAR(foot.place().z, 5.7f, 0.2f);
}

TEST(Walking, ALongStepGoesTheSameWay) {
  Battlefield field;
  const std::vector<Vec3> points{{0.5f, 0, 0}, {0.5f, 0, 0}, {0.5f, 0, 0.5f}, {1.5f, 0, 0.5f}};
  const Unit seen = field.unit({0, 0, 0}), unseen = field.unit({0, 0, 100});
  unseen.walker.inView = false;
  seen.walker.follow(points);
  std::vector<Vec3> moved = points;
  for (Vec3& point : moved) point.z += 100;
  unseen.walker.follow(moved);
  field.frames(50, 0.0202f);
  EXPECT_NEAR(flatDistance(seen.place() + Vec3{0, 0, 100}, unseen.place()), 0, 0.001f);
  // Two seconds at speed 2 would cover 4, but the whole path is 2 long: a step must end at the
  // last point.
  field.frames(1, 2);
  EXPECT_EQ(seen.place(), points.back());
  EXPECT_EQ(unseen.place(), moved.back());
  EXPECT_TRUE(seen.arrived());
  seen.walker.follow({});
  EXPECT_TRUE(seen.arrived());
}

TEST(Walking, IsAsEvenAfterNineHours) {
  Battlefield field;
  const Unit unit = field.unit({0, 0, 0});
  // At 33000 a float of seconds moves in steps of 1/256, about 0.004, while a frame lasts 0.022.
  // Walking by differences of such a clock would be uneven by up to 0.008 a frame, far more than
  // the 0.0001 allowed below.
  field.frames(1, 33'000);
  unit.walker.follow({{0, 0, 20}});
  field.frames(2);
  for (int i = 0; i < 20; ++i) {
    const float before = unit.place().z;
    field.frames(1);
    EXPECT_NEAR(unit.place().z - before, unit.walker.preferredSpeed * frameTime(), 1e-4f);
  }
}

TEST(Walking, RequestsWaitForTheGrid) {
  Battlefield field;
  field.box(walls, {0, 1, 3}, {4, 2, 0.5f});
  auto& grid = makeObject("Main").add<PathGrid>();
  grid.obstacles(maskOf(walls), onGround);
  const Unit unit = field.unit({});
  unit.walker.moveTo({0, 0, 6});
  field.frames(10);
  // The order is pending: the unit is neither stopped nor has it a path, and it must set out
  // without a second order once the grid is ready.
  EXPECT_FALSE(unit.walker.stopped());
  EXPECT_FALSE(unit.walker.hasPath());
  grid.fit({.centre = {}, .cellsX = 100, .cellsZ = 100});
  grid.initialise();
  ASSERT_TRUE(field.framesUntil([&] { return unit.arrived(); }));
  EXPECT_EQ(unit.place(), (Vec3{0, 0, 6}));
}

TEST(Walking, AChaseNeverPauses) {
  Battlefield field;
  field.box(walls, {0, 1, 5}, {6, 2, 0.5f});
  field.grid();
  const Unit hunter = field.unit({});
  Vec3 prey{0, 0, 4};
  for (int i = 0; i < 250; ++i) {
    prey += i < 60 ? Vec3{0.1f, 0, 0} : Vec3{-0.05f, 0, i < 120 ? 0.07f : 0};
    hunter.walker.moveTo(prey);
    const Vec3 before = hunter.place();
    field.frames(1);
    // A full step is 0.044, so this allows some slowing but not a single frame of standing,
    // although each frame brings a new order.
    EXPECT_GT(flatDistance(before, hunter.place()), 0.03f) << i;
  }
}

TEST(Walking, AtSpeedZeroThePathIsKept) {
  Battlefield field;
  const Unit unit = field.unit({}, 0.3f, 0);
  unit.walker.moveTo({0, 0, 3});
  field.frames(225);
  EXPECT_TRUE(unit.walker.hasPath());
  EXPECT_EQ(unit.place(), Vec3{});
  unit.walker.preferredSpeed = 2;
  // 3 at speed 2 take 1.5 seconds or 67.5 frames, so hardly any time may be lost.
  ASSERT_TRUE(field.framesUntil([&] { return unit.arrived(); }, 70));
}

TEST(Walking, DisabledItMovesNothing) {
  Battlefield field;
  const Unit unit = field.unit({});
  unit.walker.setHeightOffset(1);
  unit.walker.moveTo({0, 0, 3});
  unit.walker.enable(false);
  field.frames(45);
  EXPECT_EQ(unit.place(), Vec3{});
  unit.walker.enable(true);
  field.frames(45);
  EXPECT_NEAR(unit.place().z, 2, 0.1f);
  EXPECT_EQ(unit.place().y, 1);
  // Unlike enable(false), this drops the path, so the unit counts as arrived though it never
  // reached z 3.
  unit.object.switchTo(false);
  unit.object.switchTo(true);
  EXPECT_TRUE(unit.arrived()) << "a switched off object forgets its path";
}

TEST(Walking, AFlyerIsBackInTheAirWithinAFrame) {
  Battlefield field;
  const Unit flyer = field.unit({}), foot = field.unit({3, 0, 0});
  flyer.walker.setHeightOffset(1);
  field.frames(1, 0.004f);
  EXPECT_EQ(flyer.place().y, 1);
  for (const Unit& unit : {flyer, foot}) unit.object.setPosition(unit.place() + Vec3{0, 2, 0});
  field.frames(1, 0.004f);
  EXPECT_EQ(flyer.place().y, 1);
  EXPECT_EQ(foot.place().y, 2) << "who stands on the ground stays where he was put";

  flyer.walker.inView = false;
  flyer.object.setPosition({});
  field.frames(1, 0.004f);
  EXPECT_EQ(flyer.place().y, 1) << "out of view";
}

TEST(Walking, TurnsTowardsItsMovement) {
  Battlefield field;
  const Unit quick = field.unit({}), slow = field.unit({5, 0, 0});
  slow.walker.maxTurn = 90;
  for (const Unit& unit : {quick, slow}) unit.walker.moveTo(unit.place() + Vec3{-3, 0, 0});
  field.frames(23);
  EXPECT_NEAR(quick.object.forwardAxis().x, -1, 1e-3);
  // 90 degrees a second for 23 of 45 frames make 46, and to the left of 0 that is 314.
  EXPECT_NEAR(slow.object.rotation().angles().y, 315, 3);
}

TEST(Crowd, RoundABuildingOnTheStraightLine) {
  Battlefield field;
  field.grid();
  const Unit building = field.unit({0, 0, 5}, 1, 0), unit = field.unit({});
  building.body.immovable = true;
  unit.walker.moveTo({0, 0, 10});
  EXPECT_TRUE(field.framesUntil([&] { return unit.arrived(); }, static_cast<int>(6.5f * 45)));
  EXPECT_EQ(unit.place(), (Vec3{0, 0, 10}));
}

TEST(Crowd, TenUnitsSentToOnePointComeToRest) {
  Battlefield field;
  field.grid();
  std::vector<Unit> all;
  for (int i = 0; i < 10; ++i) all.push_back(field.unit({-3 + 0.7f * i, 0, -10}));
  for (int i = 0; i < 10; ++i) all[i].walker.moveTo({0.1f * (i % 3), 0, 0.1f * (i % 4)});
  field.frames(15 * 45);
  for (const Unit& unit : all) {
    EXPECT_TRUE(unit.arrived());
    EXPECT_LT(flatDistance(unit.place(), {}), 2);
  }
}

struct Crowd : Battlefield {
  std::vector<Unit> all;
  int restless = 0;  // walked for two seconds without getting anywhere, with a path

  // Draws places until one touches nobody put before, by this call or an earlier one. The fixed
  // seed gives the same crowd in each run. In an area too full the loop would not end; 350 units
  // cover about 139 of the 360 they get below.
  void put(int count, Vec3 low, Vec3 high) {
    platform::Random random(7);
    for (int i = 0; i < count; ++i) {
      const float radius = std::array{0.2f, 0.3f, 0.5f}[i % 3];
      const auto taken = [&](Vec3 place) {
        return std::any_of(all.begin(), all.end(), [&](const Unit& unit) {
          return flatDistance(unit.place(), place) < unit.walker.radius + radius;
        });
      };
      Vec3 place;
      do place = {random.real(low.x, high.x), 0, random.real(low.z, high.z)};
      while (taken(place));
      all.push_back(unit(place, radius));
    }
  }
  // As in the game, those who stand weigh three times as much.
  void step() {
    frames(1);
    for (const Unit& unit : all) unit.body.mass = unit.walker.stopped() ? 3 : 1;
  }
  // Runs all 2700 frames even if everyone rests sooner, so what counts is the state after the full
  // minute.
  bool comeToRestInAMinute(const std::function<void()>& eachFrame = {}) {
    for (int i = 0; i < 60 * 45; ++i) {
      step();
      if (eachFrame) eachFrame();
    }
    return std::all_of(all.begin(), all.end(), [](const Unit& unit) { return unit.arrived(); });
  }
  // Stays 0 if no two units touch; j is below i, so each pair is measured once and no unit against
  // itself.
  float deepestOverlap() const {
    float deepest = 0;
    for (size_t i = 0; i < all.size(); ++i)
      for (size_t j = 0; j < i; ++j)
        deepest =
          std::max(deepest, all[i].walker.radius + all[j].walker.radius - flatDistance(all[i].place(), all[j].place()));
    return deepest;
  }
};

// The gap is centred on x 0: a gate of 1.4 puts the centres of the wings at -12.7 and 12.7 and
// their inner ends at -0.7 and 0.7.
void wallWithGate(Battlefield& field, float gate) {
  const float wing = 24;
  field.box(walls, {-(gate + wing) / 2, 1, 0}, {wing, 2, 0.5f});
  field.box(walls, {(gate + wing) / 2, 1, 0}, {wing, 2, 0.5f});
}

TEST(Crowd, ThreeHundredAndFiftyPassANarrowGate) {
  Crowd field;
  wallWithGate(field, 1.4f);
  PathGrid& grid = field.grid();
  field.put(350, {-12, 0, -18}, {12, 0, -3});
  for (const Unit& unit : field.all) unit.walker.moveTo({0, 0, 15});
  int closed = 0;
  EXPECT_TRUE(field.comeToRestInAMinute([&] {
    // Adds one for each unit in each frame, so a single frame in a closed cell is enough to fail.
    for (const Unit& unit : field.all) closed += inClosedCell(grid, unit);
  }));
  EXPECT_EQ(closed, 0);
  for (const Unit& unit : field.all) {
    EXPECT_GT(unit.place().z, 0);
    EXPECT_LT(flatDistance(unit.place(), {0, 0, 15}), 12);
  }
  EXPECT_LT(field.deepestOverlap(), 0.05f);
}

TEST(Crowd, TwoTroopsPassOneGateInBothDirections) {
  Crowd field;
  wallWithGate(field, 1.8f);
  field.grid();
  field.put(50, {-10, 0, -12}, {10, 0, -3});
  field.put(50, {-10, 0, 3}, {10, 0, 12});
  for (int i = 0; i < 100; ++i) field.all[i].walker.moveTo({0, 0, i < 50 ? 15.0f : -15.0f});
  EXPECT_TRUE(field.comeToRestInAMinute());
  for (int i = 0; i < 100; ++i) EXPECT_GT(field.all[i].place().z * (i < 50 ? 1 : -1), 0);
}

TEST(Crowd, SearchesAreSpreadOverFrames) {
  Crowd field;
  wallWithGate(field, 1.4f);
  field.grid();
  field.put(350, {-12, 0, -18}, {12, 0, -3});
  Walking& walking = single<Walking>();
  for (const Unit& unit : field.all) unit.walker.moveTo({unit.place().x, 0, 15});
  const auto allKnowTheWay = [&] {
    return std::all_of(field.all.begin(), field.all.end(), [](const Unit& unit) { return unit.walker.hasPath(); });
  };
  EXPECT_FALSE(allKnowTheWay());
  // Two bounds at once: the nodes taken stay below 21000 at each look, and yet everyone has a path
  // within four frames.
  EXPECT_TRUE(field.framesUntil(
    [&] {
      EXPECT_LT(walking.nodesTaken(), 21000);
      return allKnowTheWay();
    },
    4));
}

}  // namespace
