/*
 * Times the parts of a battlefield one by one: ordering paths for 350 units, building the path
 * grid, casting rays down on terrain, and the physics, walking and behaviour tree phases.
 * BuiltUpField and Melee set up a Battlefield with its units before the timer starts; their
 * methods order and time hold the timed loop, so that a benchmark using them supplies just the
 * goals or the phase. What merely prepares the next round runs with the timer paused. The random
 * numbers have fixed seeds, so that layouts can be compared from run to run.
 */
#include "benchmarks.h"
#include "platform_battlefield/battlefield.h"

#include "platform/battlefield/behaviour_tree.h"
#include "platform/battlefield/walking.h"
#include "platform/ground/basics/random.h"
#include "platform/ground/description/class_registration.h"

using namespace platform;

namespace {

// 100 x 100 units, of which walls close nearly a third.
struct BuiltUpField : Battlefield {
  // Must stay declared above paths: members are initialised in this order, and build() already
  // draws from it while paths is being bound.
  Random random{5};
  std::vector<Unit> all;
  PathGrid& paths;

  BuiltUpField() : paths(build()) {
    for (int i = 0; i < 350; ++i) all.push_back(unit(freePlace({}, 48)));
    frames(1);
  }
  PathGrid& build() {
    for (int i = 0; i < 170; ++i)
      box(walls, {random.real(-50, 50), 1, random.real(-50, 50)}, {random.real(1, 7), 2, random.real(1, 7)});
    return grid(333);
  }
  // Draws places in a square about the given point until one lies inside the field's edge and is
  // open to a unit of radius 0.5. With no such place in reach it would loop forever.
  Vec3 freePlace(Vec3 about, float reach) {
    for (;;) {
      const Vec3 place = about + Vec3{random.real(-reach, reach), 0, random.real(-reach, reach)};
      if (std::abs(place.x) < 49 && std::abs(place.z) < 49 && !paths.closed(place, onGround, 0.5f)) return place;
    }
  }

  // Orders for all in one frame: the calls and the walking phase after them.
  void order(benchmark::State& state, const std::function<Vec3(const Unit&)>& goal) {
    // Goals are drawn before the loop, so that the search for free places is not timed and all
    // rounds ask for the same ways.
    std::vector<Vec3> goals;
    for (const Unit& unit : all) goals.push_back(goal(unit));
    for (auto _ : state) {
      for (size_t i = 0; i < all.size(); ++i) all[i].walker.moveTo(goals[i]);
      single<Walking>().advance();
      state.PauseTiming();
      // The paths may arrive over up to four further frames, which are not timed; a unit that
      // already stands at its goal needs none.
      const bool served = framesUntil(
        [&] {
          return std::all_of(all.begin(), all.end(),
                             [](const Unit& unit) { return unit.walker.hasPath() || unit.arrived(); });
        },
        4);
      if (!served) state.SkipWithError("paths came later than after 0.1 s");
      // Rounds start alike only if the units give up their paths here; otherwise they would walk
      // on with the old ones.
      for (const Unit& unit : all) unit.walker.stop();
      state.ResumeTiming();
    }
  }
};

}  // namespace

static void pathsFor350ToOneFarPoint(benchmark::State& state) {
  BuiltUpField field;
  // Drawn once and captured by reference, so that all 350 units share exactly the same goal near
  // one corner.
  const Vec3 goal = field.freePlace({45, 0, 45}, 4);
  field.order(state, [&](const Unit&) { return goal; });
}
TIMED_BENCHMARK(pathsFor350ToOneFarPoint, 6ms);

static void pathsFor350ToNearPoints(benchmark::State& state) {
  BuiltUpField field;
  field.order(state, [&](const Unit& unit) { return field.freePlace(unit.place(), 10); });
}
TIMED_BENCHMARK(pathsFor350ToNearPoints, 6ms);

static void pathsFor350ToFarPoints(benchmark::State& state) {
  BuiltUpField field;
  field.order(state, [&](const Unit&) { return field.freePlace({}, 48); });
}
TIMED_BENCHMARK(pathsFor350ToFarPoints, 6ms);

static void pathsFor350IntoAClosedOffArea(benchmark::State& state) {
  BuiltUpField field;
  // Four walls 17 long at a distance of 8 from the middle form a ring: each reaches from -8.5 to
  // 8.5 and so closes the corners.
  for (int side : {-1, 1}) {
    field.box(walls, {side * 8.0f, 1, 0}, {1, 2, 17});
    field.box(walls, {0, 1, side * 8.0f}, {17, 2, 1});
  }
  // The grid was built in the constructor, before the ring stood. It has to be read anew before
  // freePlace picks goals, which lie within 5 of the middle and thus inside the ring.
  field.paths.initialise();
  field.order(state, [&](const Unit&) { return field.freePlace({}, 5); });
}
TIMED_BENCHMARK(pathsFor350IntoAClosedOffArea, 6ms);

static void buildThePathGridForThreeSizes(benchmark::State& state) {
  Battlefield field;
  Random random(5);
  for (int i = 0; i < 500; ++i)
    field.box(walls, {random.real(-50, 50), 1, random.real(-50, 50)}, {random.real(1, 4), 2, random.real(1, 4)});
  PathGrid& grid = field.grid(333);
  for (auto _ : state) {
    grid.initialise();
    // One question for each radius brings into the timing whatever the grid works out for a size
    // only when asked.
    for (float radius : {0.2f, 0.3f, 0.5f}) benchmark::DoNotOptimize(grid.closed({}, onGround, radius));
  }
}
TIMED_BENCHMARK(buildThePathGridForThreeSizes, 50ms);

// A million heights, ten for each unit of length.
static void bake(benchmark::State& state, Physics& physics) {
  for (auto _ : state) {
    float sum = 0;
    // Whole numbers divided by 10 give x and z from -50 to 49.9 without adding up rounding errors.
    // The rays start at height 300 and reach down to -200; one that hits nothing adds nothing.
    for (int x = -500; x < 500; ++x)
      for (int z = -500; z < 500; ++z)
        if (const auto hit = physics.ray({x / 10.0f, 300, z / 10.0f}, {0, -1, 0}, 500, maskOf(terrain)))
          sum += hit->point.y;
    benchmark::DoNotOptimize(sum);
  }
}
static void addHills(Vec3 place, Vec2 size, float yaw) {
  SceneObject& object = Battlefield::thing(terrain, place);
  object.setRotation(fromAngles({0, yaw, 0}));
  auto& hills = object.add<Ground>();
  hills.size = size;
  // Writes 11 rows of 11 heights between 0 and 4. The first row is 0 2 4 1 3 0 2 4 1 3 0 and ends
  // at i = 10 with a line break; the second starts with 77 % 5 = 2.
  for (int i = 0; i < 121; ++i) hills.heights += std::to_string(i * 7 % 5) + (i % 11 == 10 ? "\n" : " ");
  hills.lay();
}

static void bakeHeightsOverOnePiece(benchmark::State& state) {
  Battlefield field;
  addHills({}, {100, 100}, 0);
  bake(state, field.physics);
}
TIMED_BENCHMARK(bakeHeightsOverOnePiece, 100ms);

static void bakeHeightsOver81TurnedPieces(benchmark::State& state) {
  Battlefield field;
  // Nine by nine places, from -40 to 40 in steps of 10. The yaw runs through 0, 90, 180 and 270
  // degrees, so that neighbours in a row are turned differently.
  for (int i = 0; i < 81; ++i) addHills({(i % 9 - 4) * 10.0f, 0, (i / 9 - 4) * 10.0f}, {10, 10}, 90.0f * (i % 4));
  bake(state, field.physics);
}
TIMED_BENCHMARK(bakeHeightsOver81TurnedPieces, 100ms);

// No ground is laid, which leaves the bare cost of a million rays that look for terrain in vain.
static void bakeHeightsWithoutTerrain(benchmark::State& state) {
  Battlefield field;
  bake(state, field.physics);
}
TIMED_BENCHMARK(bakeHeightsWithoutTerrain, 100ms);

namespace {

// 350 units in one crowd that never comes to rest, with 200 projectiles among them.
struct Melee : Battlefield {
  std::vector<Unit> all;
  std::vector<SceneObject*> shots;
  Random random{3};

  Melee() {
    ground();
    for (int i = 0; i < 100; ++i) box(decoration, {random.real(-40, 40), 0, random.real(-40, 40)}, {1, 1, 1});
    box(walls, {0, 1, 20}, {20, 2, 1});
    grid(333);
    for (int i = 0; i < 350; ++i) all.push_back(unit({random.real(-9, 9), 0, random.real(-9, 9)}));
    for (int i = 0; i < 200; ++i) {
      SceneObject& object = thing(projectiles, {random.real(-9, 9), 0.5f, random.real(-9, 9)});
      auto& collider = object.add<Collider>();
      collider.shape = ColliderShape::Sphere, collider.radius = 0.1f, collider.trigger = true;
      shots.push_back(&object);
    }
    // A hundred frames of stirring let the crowd mix before anything is timed.
    for (int i = 0; i < 100; ++i) stir(), frames(1);
  }
  // Shoves each shot by up to half a unit along x and z and gives a new goal only to units that
  // have stopped, so that the others finish their way.
  void stir() {
    for (SceneObject* shot : shots)
      shot->setPosition(shot->position() + Vec3{random.real(-0.5f, 0.5f), 0, random.real(-0.5f, 0.5f)});
    for (const Unit& unit : all)
      if (unit.walker.stopped()) unit.walker.moveTo({random.real(-9, 9), 0, random.real(-9, 9)});
  }
  // Each round first plays a whole frame untimed, then runs the given phase once more under the
  // timer. A phase therefore meets a field that has just moved.
  void time(benchmark::State& state, const std::function<void()>& phase) {
    for (auto _ : state) {
      state.PauseTiming();
      stir();
      frames(1);
      state.ResumeTiming();
      phase();
    }
  }
};

}  // namespace

static void physicsPhaseOfAMelee(benchmark::State& state) {
  Melee melee;
  melee.time(state, [&] { melee.physics.advance(1 / 45.0f); });
}
TIMED_BENCHMARK(physicsPhaseOfAMelee, 1ms);

static void walkingPhaseOfAMelee(benchmark::State& state) {
  Melee melee;
  melee.time(state, [&] {
    // The untimed frame has already walked the units. Setting their last step back by one frame of
    // 1/45 s gives the repeated phase a frame's worth of time to walk.
    for (const Unit& unit : melee.all) unit.walker.lastStep -= 1 / 45.0f;
    single<Walking>().advance();
  });
}
TIMED_BENCHMARK(walkingPhaseOfAMelee, 1ms);

namespace {

// A selector goes on to its next child when one fails, so a task that always fails makes it visit
// all of them.
class Refuse : public Task {
public:
  TaskResult tick() override { return TaskResult::Failure; }
  BOOST_DESCRIBE_CLASS(Refuse, (Task), (), (), ())
};
PLATFORM_CLASS(Refuse)

}  // namespace

static void treesOf350UnitsWith15Tasks(benchmark::State& state) {
  Battlefield field;
  std::string text = "<selector>";
  // Five inner selectors with three tasks each make the 15 tasks of a unit.
  for (int i = 0; i < 5; ++i) text += "<selector><Refuse/><Refuse/><Refuse/></selector>";
  text += "</selector>";
  const auto tree =
    ResourceKind<BehaviourTree>::read("Tree", {reinterpret_cast<const uint8_t*>(text.data()), text.size()});
  std::vector<TreeRunner*> runners;
  for (int i = 0; i < 350; ++i) {
    runners.push_back(&makeObject("Unit").add<TreeRunner>());
    runners.back()->tree = tree;
  }
  // The runners' first frame stays outside the timing.
  field.frames(1);
  for (auto _ : state)
    for (TreeRunner* runner : runners) runner->frame();
}
TIMED_BENCHMARK(treesOf350UnitsWith15Tasks, 0.5ms);
