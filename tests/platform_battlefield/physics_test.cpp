/*
 * Checks what the physics answers and what it moves: heights, rays and spheres, then contacts,
 * then bodies that are pushed, fall and make room for each other. Each test builds a Battlefield
 * and puts things on it. Queries are asked directly, without a frame in between, while contacts
 * and motion are read after frames have run. Contacts are read from a component that logs the
 * objects its owner touched.
 */
#include "battlefield.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/game_clock.h"

using namespace platform;

namespace {

// Remembers what its object touched, and may act on it.
class Toucher : public Component {
public:
  std::vector<SceneObject*> touched;
  std::function<void()> act;
  void contactBegan(Collider& other) override {
    // Logged before the action runs, so a contact that switches its own object off still counts.
    touched.push_back(&other.object());
    if (act) act();
  }
  BOOST_DESCRIBE_CLASS(Toucher, (Component), (), (), ())
};
PLATFORM_CLASS(Toucher)

struct Shot {
  SceneObject& object;
  Toucher& contacts;
};
// The shot has no Body; tests move it by setting its position, and some add a Body themselves.
Shot shot(Vec3 place, float radius = 0.1f) {
  SceneObject& object = Battlefield::thing(projectiles, place);
  auto& collider = object.add<Collider>();
  collider.shape = ColliderShape::Sphere;
  collider.radius = radius;
  collider.trigger = true;
  return {object, object.add<Toucher>()};
}

// Looks down from 300 to -200 and sees terrain alone, so boxes on other layers do not hide it.
// Without ground there it returns nothing.
std::optional<float> heightAt(Battlefield& field, float x, float z) {
  const auto hit = field.physics.ray({x, 300, z}, {0, -1, 0}, 500, maskOf(terrain));
  return hit ? std::optional(hit->point.y) : std::nullopt;
}

TEST(Physics, TheHeightOfTheGroundWhereItLiesNow) {
  Battlefield field;
  // The piece covers x from -5 to 5 and z from -10 to 10, so (0, 9) lies on it and (9, 0) does
  // not. The quarter turn below swaps the two.
  Ground& piece = field.ground({0, 1.5f, 0}, {10, 20});
  field.box(decoration, {0, 3, 0}, {4, 1, 4});
  EXPECT_EQ(heightAt(field, 0, 0), 1.5f);
  EXPECT_EQ(heightAt(field, 0, 9), 1.5f);
  EXPECT_EQ(heightAt(field, 9, 0), std::nullopt);
  piece.object().setRotation(fromAngles({0, 90, 0}));
  EXPECT_EQ(heightAt(field, 9, 0), 1.5f);
  EXPECT_EQ(heightAt(field, 0, 9), std::nullopt);
  piece.object().setPosition({100, -3, 0});
  EXPECT_EQ(heightAt(field, 0, 0), std::nullopt);
  EXPECT_EQ(heightAt(field, 109, 0), -3);
  piece.enable(false);
  EXPECT_EQ(heightAt(field, 109, 0), std::nullopt);
}

TEST(Physics, HillsAreReadLikeAMap) {
  Battlefield field;
  SceneObject& object = field.thing(terrain, {});
  auto& hills = object.add<Ground>();
  hills.size = {4, 4};
  // The first row is the far one. With the object at (10, 1, 10), the 8 lies at (12, 12) and reads
  // 8 + 1 = 9, and the 4 lies at (8, 8) and reads 5. Halfway between 2 and 0, at (11, 10), it
  // reads 1 + 1 = 2.
  hills.heights = "0 0 8\n 0 2 0\n 4 0 0\n";
  hills.lay();
  object.setPosition({10, 1, 10});
  EXPECT_EQ(heightAt(field, 12, 12), 9);
  EXPECT_EQ(heightAt(field, 8, 8), 5);
  EXPECT_EQ(heightAt(field, 10, 10), 3);
  EXPECT_FLOAT_EQ(*heightAt(field, 11, 10), 2);
  // A slanting ray meets the same surface, but never from below.
  const auto hit = field.physics.ray({10, 13, 0}, {0, -1, 1}, 100, maskOf(terrain));
  // The ray sinks one for each unit forward, so at z = 10 it is at 13 - 10 = 3, the height of the
  // middle.
  ASSERT_TRUE(hit);
  EXPECT_NEAR(hit->point.y, 3, 1e-4);
  EXPECT_NEAR(hit->point.z, 10, 1e-4);
  EXPECT_FALSE(field.physics.ray({10, 0, 10}, {0, 1, 0}, 100, maskOf(terrain)));
}

TEST(Physics, OnlyAGroundIsTerrain) {
  Battlefield field;
  field.thing(terrain, {}).add<Collider>().shape = ColliderShape::Terrain;
  EXPECT_EQ(heightAt(field, 0, 0), 0.5f) << "its capsule";
}

TEST(Physics, FinerHillsRollThroughTheHeightsGiven) {
  Battlefield field;
  Ground& hills = field.thing(terrain, {}).add<Ground>();
  hills.size = {6, 6};
  hills.heights = "0 0 0 0\n 0 3 3 0\n 0 3 3 0\n 0 0 0 0\n";
  hills.fineness = 4;
  hills.lay();
  // Three gaps between four heights, each cut into 4, make 12 gaps and so 13 columns.
  EXPECT_EQ(hills.columns(), 13);
  EXPECT_EQ(hills.rows(), 13);
  EXPECT_FLOAT_EQ(*heightAt(field, 1, 1), 3);
  EXPECT_FLOAT_EQ(*heightAt(field, 3, -1), 0);
  EXPECT_GT(*heightAt(field, 0, 0), 3) << "a rounded top, not a flat one";
  // Straight slopes would give 3 * 0.5 / 2 = 0.75 here.
  EXPECT_LT(*heightAt(field, 2.5f, 0), 0.75f) << "and a gentle foot";
}

TEST(Physics, WhatARayHits) {
  Battlefield field;
  Collider& wall = field.box(walls, {0, 1, 5}, {4, 2, 1});
  Collider& low = field.box(walls, {0, 0.2f, 8}, {4, 0.4f, 1});
  const Unit unit = field.unit({0, 0, 2});
  // Only the start is raised by 0.5, since the direction is a difference: the ray runs level at
  // that height, above the low wall's top at 0.4.
  const auto blocked = [&](Vec3 from, Vec3 to) {
    return field.physics.ray(from + Vec3{0, 0.5f, 0}, to - from, distance(from, to), maskOf(walls)).has_value();
  };
  EXPECT_TRUE(blocked({}, {0, 0, 10}));
  EXPECT_FALSE(blocked({0, 0, 6}, {0, 0, 10})) << "a wall lower than the eyes";
  EXPECT_FALSE(blocked({0, 0, 5}, {0, 0, 10})) << "from inside the wall";
  EXPECT_FALSE(blocked({}, {0, 0, 4.4f}));
  EXPECT_FALSE(field.physics.ray({0, 0.5f, 0}, {}, 100, ~0u)) << "a zero direction";

  const auto hit = field.physics.ray({0, 0.5f, 0}, {0, 0, 7}, 100, maskOf(walls) | maskOf(units));
  ASSERT_TRUE(hit);
  EXPECT_TRUE(hit->object.get() == &unit.object && hit->collider.get() == &unit.collider);
  // The distance is in units of the field, not in lengths of the direction given: the unit at 2
  // has its surface at 2 - 0.3.
  EXPECT_NEAR(hit->distance, 1.7f, 1e-5);
  unit.collider.trigger = true;
  EXPECT_TRUE(field.physics.ray({0, 0.5f, 0}, {0, 0, 1}, 100, maskOf(units))) << "corpses are hit as well";
  unit.object.switchTo(false);
  EXPECT_FALSE(field.physics.ray({0, 0.5f, 0}, {0, 0, 1}, 100, maskOf(units)));

  EXPECT_EQ(field.physics.rayAll({0, 0.3f, 0}, {0, 0, 1}, 100, maskOf(walls)).size(), 2u);
  // The wall's face is at 4.5, and a ball of radius 0.5 stops with its middle at 4.
  EXPECT_NEAR(*field.physics.sweep({0, 1, 0}, 0.5f, {0, 0, 1}, 100, maskOf(walls)), 4, 1e-3);
  low.object().setScale({1, 10, 1});
  EXPECT_TRUE(blocked({0, 0, 6}, {0, 0, 10})) << "the scale counts";
  EXPECT_EQ(wall.halfSize, (Vec3{2, 1, 0.5f}));
}

TEST(Physics, WhatLiesInASphere) {
  Battlefield field;
  std::vector<Ref<Collider>> found;
  const Unit near = field.unit({0.5f, 0, 0});
  field.unit({0.7f, 0, 0});
  // The surfaces of the two units are 0.2 and 0.4 away, so a radius of 0.3 reaches just the nearer
  // one.
  field.physics.inSphere({0, 0.5f, 0}, 0.3f, maskOf(units), found);
  ASSERT_EQ(found.size(), 1u);
  EXPECT_TRUE(found[0].get() == &near.collider);
  field.physics.inSphere({0, 0.5f, 0}, 0.5f, maskOf(units), found);
  // The list was not cleared: one find from before and two new ones.
  EXPECT_EQ(found.size(), 3u);
}

TEST(Contacts, AFastProjectileMissesNobodyAndMeetsEachOnce) {
  Battlefield field;
  field.unit({0, 0, 1});
  const Shot projectile = shot({0, 0.5f, 0});
  field.frames(1);
  // Leaps over the unit in a single frame, so neither end of the way touches it; the way between
  // has to be looked at.
  projectile.object.setPosition({0, 0.5f, 2});
  field.frames(1);
  EXPECT_EQ(projectile.contacts.touched.size(), 1u);

  field.unit({0, 0, 5});
  projectile.object.setPosition({0, 0.5f, 5});
  // Ten frames inside the same unit still make one contact.
  field.frames(10);
  EXPECT_EQ(projectile.contacts.touched.size(), 2u);
  // Switching off forgets what was touched, so the unit it stands in is met afresh.
  projectile.object.switchTo(false);  // to the pool and back
  projectile.object.switchTo(true);
  field.frames(3);
  EXPECT_EQ(projectile.contacts.touched.size(), 3u);
}

TEST(Contacts, ComeInTheOrderOfTheWayAndEndWithTheProjectile) {
  Battlefield field;
  field.box(walls, {0, 1, 6}, {4, 2, 1});
  // The farther unit is made first, so an order of creation would show up as a mistake.
  const Unit far = field.unit({0, 0, 4}), near = field.unit({0, 0, 2});
  const Shot through = shot({0, 0.5f, 0}), ending = shot({0, 0.5f, 0});
  // The shot ends at its first contact, and what lies further along the same way must not be
  // reported.
  ending.contacts.act = [&] { ending.object.switchTo(false); };
  field.frames(1);
  through.object.setPosition({0, 0.5f, 8});
  ending.object.setPosition({0, 0.5f, 8});
  field.frames(1);
  ASSERT_EQ(through.contacts.touched.size(), 3u);
  EXPECT_EQ(through.contacts.touched[0], &near.object);
  EXPECT_EQ(through.contacts.touched[1], &far.object);
  EXPECT_EQ(ending.contacts.touched, (std::vector{&near.object}));
}

TEST(Contacts, NothingBeginsWhileTimeStandsStill) {
  Battlefield field;
  field.unit({0, 0, 0});
  // The shot stands inside the unit, so only the halted clock keeps them from meeting.
  const Shot projectile = shot({0, 0.5f, 0});
  setGameSpeed(0);
  field.frames(3);
  EXPECT_TRUE(projectile.contacts.touched.empty());
}

TEST(Contacts, PiecesOfTerrainAreOneGround) {
  Battlefield field;
  field.ground({-5, 0, 0}, {10, 10});
  field.ground({5, 0, 0}, {10, 10});
  const Unit unit = field.unit({-3, 0, 0});
  auto& contacts = unit.object.add<Toucher>();
  // The walk crosses the seam at x = 0 from one piece to the other.
  unit.walker.moveTo({3, 0, 0});
  ASSERT_TRUE(field.framesUntil([&] { return unit.arrived(); }));
  EXPECT_EQ(contacts.touched.size(), 1u);
}

TEST(Contacts, ADeadZoneTouchesTheLiving) {
  Battlefield field;
  field.box(deadZones, {3, 0, 0}, {2, 1, 2});
  const Unit unit = field.unit({});
  auto& contacts = unit.object.add<Toucher>();
  // At 6 a second the unit enters the zone, which begins at x = 2, well within these 45 frames.
  unit.body.push({6, 0, 0}, Push::Speed);
  field.frames(45);
  EXPECT_EQ(contacts.touched.size(), 1u);
}

TEST(Bodies, SettleAtTheirTopSpeed) {
  Battlefield field;
  const Shot missile = shot({0, 5, 0});
  auto& body = missile.object.add<Body>();
  body.drag = 5;
  const auto accelerate = [&](int frames) {
    for (int i = 0; i < frames; ++i) {
      body.push({0, 0, 50}, Push::Acceleration);
      field.frames(1, Physics::step);
    }
  };
  accelerate(200);
  // The plain balance of push and drag would be 50 / 5 = 10. A step of 0.02 that adds the push and
  // then takes off the drag settles lower: (9 + 1) * 0.9 = 9.
  EXPECT_NEAR(body.velocity.z, 9, 1e-3);
  setGameSpeed(0);
  accelerate(100);
  setGameSpeed(1);
  // Without drag the speed would hold, so any change would come from pushes kept from the halted
  // time.
  body.drag = 0;
  field.frames(1, Physics::step);
  EXPECT_NEAR(body.velocity.z, 9, 1e-3) << "what was pushed while time stood still is forgotten";
}

TEST(Bodies, AUnitFallsBackToTheGround) {
  Battlefield field;
  field.ground();
  const Unit unit = field.unit({});
  auto& contacts = unit.object.add<Toucher>();
  field.frames(1, 0.02f);
  // The unit already stands on the ground in the first frame; that contact must not pass for the
  // landing.
  contacts.touched.clear();
  unit.body.falls = true;
  unit.body.push({0, 4, 0}, Push::Impulse);
  float landed = 0, lowest = 0;
  for (int i = 1; i <= 100; ++i) {
    field.frames(1, 0.02f);
    lowest = std::min(lowest, unit.place().y);
    if (landed == 0 && !contacts.touched.empty()) landed = i * 0.02f;
  }
  // Going up at 4 under a gravity near 10 takes 2 * 4 / 10 = 0.8 seconds there and back.
  EXPECT_NEAR(landed, 0.8f, 0.03f);
  EXPECT_EQ(contacts.touched.size(), 1u);
  EXPECT_GT(lowest, -1e-6f);

  unit.body.push({3, 0, 0}, Push::Impulse);
  field.frames(25, 0.02f);
  EXPECT_LT(length(unit.body.velocity), 0.5f);
}

TEST(Bodies, ADropIsThrown) {
  Battlefield field;
  field.ground();
  SceneObject& drop = field.thing(drops, {0, 1, 0});
  auto& collider = drop.add<Collider>();
  collider.shape = ColliderShape::Sphere;
  collider.radius = 0;
  auto& contacts = drop.add<Toucher>();
  auto& body = drop.add<Body>();
  body.mass = 3, body.falls = true;
  body.push({1, 13, 1}, Push::Impulse);
  float landed = 0;
  for (int i = 1; i <= 200; ++i) {
    field.frames(1, 0.02f);
    if (landed == 0 && !contacts.touched.empty()) landed = i * 0.02f;
  }
  // The impulse is shared by the mass: 13 / 3 = 4.33 upwards. From height 1, a gravity of 9.81
  // brings it down after about 1.07 seconds.
  EXPECT_NEAR(landed, 1.08f, 0.04f);
  EXPECT_EQ(contacts.touched.size(), 1u);
}

TEST(Bodies, WallsStopThemAndHolesDoNotSwallowThem) {
  Battlefield field;
  field.box(walls, {3, 1, 0}, {0.1f, 2, 10});
  const Unit unit = field.unit({});
  unit.body.push({30, 0, 1}, Push::Speed);
  field.frames(20);
  // The wall's face is at 2.95, less the radius of 0.3. Only the speed into the wall is lost; the
  // part along it stays.
  EXPECT_NEAR(unit.place().x, 2.65f, 0.01f);
  EXPECT_NEAR(unit.body.velocity.x, 0, 1e-4);
  EXPECT_GT(unit.body.velocity.z, 0.9f);

  // No ground was laid in this test, so the fall must end at height 0 by itself.
  unit.object.setPosition({0, 3, 0});
  unit.body.falls = true;
  field.frames(100);
  EXPECT_NEAR(unit.place().y, 0, 1e-4);
  unit.body.immovable = true;
  unit.body.stopMotion();
  unit.body.push({5, 5, 5}, Push::Impulse);
  EXPECT_EQ(unit.body.velocity, Vec3{});
}

TEST(Bodies, FlyOverNoWallButIntoWhatOnlyClosesTheWay) {
  Battlefield field;
  const auto thrownAt = [&](Collider& obstacle) {
    // The obstacle is made as the argument of the call, so it stands before the grid is built.
    field.grid();
    const Unit unit = field.unit({});
    // The walker is off so that the push alone moves the unit.
    unit.walker.enable(false);
    unit.object.setPosition({0, 5, 0});
    unit.body.push({6, 0, 0}, Push::Speed);
    field.frames(45);
    const Vec3 place = unit.place();
    destroy(unit.object);
    destroy(obstacle.object());
    return place;
  };
  // The cliff reaches up to 2 and the unit flies at 5, yet it is held at the face, near 2 - 0.3 =
  // 1.7.
  EXPECT_LT(thrownAt(field.box(cliffs, {3, 1, 0}, {2, 2, 10})).x, 1.8f);
  Collider& water = field.box(cliffs, {3, 0, 0}, {2, 2, 10});
  // As a trigger the same kind of box lets the unit through: 6 a second for one second.
  water.trigger = true;
  EXPECT_NEAR(thrownAt(water).x, 6, 0.2f);
}

TEST(Bodies, MakeRoomForTheHeavier) {
  Battlefield field;
  const Unit walker = field.unit({0, 0, 0}), standing = field.unit({0.4f, 0, 0});
  standing.body.mass = 3;
  field.frames(1);
  // The overlap is 0.6 - 0.4 = 0.2, and half of it is cleared in a frame. The lighter unit gives
  // way by 0.075, the one with mass 3 by 0.025.
  EXPECT_NEAR(-walker.place().x, 3 * (standing.place().x - 0.4f), 1e-5);
  EXPECT_NEAR(standing.place().x - walker.place().x, 0.5f, 1e-5) << "half of the overlap a phase";

  // One slow frame makes as much room as the nine usual ones that it lasts for.
  const Unit one = field.unit({5, 0, 0}), other = field.unit({5.4f, 0, 0});
  field.frames(1, 0.2f);
  // Halving the overlap nine times leaves 0.2 / 512, about 0.0004, so they stand some 0.5996
  // apart.
  EXPECT_GT(other.place().x - one.place().x, 0.599f);

  const Unit building = field.unit({10, 0, 0}), guest = field.unit({10.4f, 0, 0});
  building.body.immovable = true;
  const Unit corpse = field.unit({10.4f, 0, 0});
  corpse.collider.trigger = true;
  const Unit flyer = field.unit({10.4f, 5, 0});
  field.frames(1);
  EXPECT_EQ(building.place().x, 10);
  // The immovable one yields nothing, so the guest takes the whole 0.1 itself. The trigger and the
  // unit flying overhead are not pushed.
  EXPECT_NEAR(guest.place().x, 10.5f, 1e-5);
  EXPECT_EQ(corpse.place().x, 10.4f);
  EXPECT_EQ(flyer.place().x, 10.4f);
}

}  // namespace
