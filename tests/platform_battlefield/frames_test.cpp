// What holds for every frame of a battle: it allocates nothing, and leaves nothing behind for the next one.
#include "battlefield.h"
#include "harness/count_allocations.h"
#include "platform/battlefield/behaviour_tree.h"
#include "platform/battlefield/walking.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/description/templates.h"
#include "platform/ground/objects/scenes.h"

#include <cmath>

using namespace platform;

namespace {

// Its failure sends a selector on to the next child, so the tree in the first test is walked
// through to its last node.
class Idle : public Task {
public:
  TaskResult tick() override { return TaskResult::Failure; }
  BOOST_DESCRIBE_CLASS(Idle, (Task), (), (), ())
};
PLATFORM_CLASS(Idle)

struct Battle : Battlefield {
  std::vector<Unit> all;
  SceneObject* shot = nullptr;
  // The wall stands before the grid is built. The units make six rows of ten, x from -4 to 3.2 and
  // z from -9 to -5, all on one side of the wall.
  Battle() {
    ground();
    box(walls, {0, 1, 0}, {10, 2, 1});
    box(decoration, {3, 0, 3}, {1, 1, 1});
    grid();
    for (int i = 0; i < 60; ++i) all.push_back(unit({(i % 10) * 0.8f - 4, 0, -9 + (i / 10) * 0.8f}));
    shot = &thing(projectiles, {0, 0.5f, -12});
    shot->add<Collider>().trigger = true;
  }
  void fight(int count) {
    for (int i = 0; i < count; ++i) {
      // Sends everybody across the wall again and again: from (-4, -9) the goal is (-2, 8).
      if (i % 30 == 0)
        for (const Unit& unit : all) unit.walker.moveTo({unit.place().x / 2, 0, unit.place().z < 0 ? 8.0f : -8.0f});
      // The shot advances 0.7 a frame and jumps back to the start after z = 10.
      shot->setPosition({0, 0.5f, std::fmod(i * 0.7f, 20.0f) - 10});
      run().step(1 / 45.0f);
    }
  }
};

TEST(Frames, ABattleAllocatesNothing) {
  Battle battle;
  auto& runner = battle.all[0].object.add<TreeRunner>();
  const std::string tree = "<selector><Idle/><sequence><Idle/></sequence></selector>";
  runner.tree = ResourceKind<BehaviourTree>::read("Tree", {reinterpret_cast<const uint8_t*>(tree.data()), tree.size()});
  battle.fight(1500);
  // The first 1500 frames let the lists grow to their usual length; only the second half is
  // counted.
  allocations = 0;
  battle.fight(1500);
  EXPECT_LT(allocations, 10) << "only a list that is longer than ever before may grow";
}

TEST(Frames, NothingIsLeftOfABattle) {
  // A second battle in the same process would meet whatever the first left in the singletons.
  for (int run = 0; run < 2; ++run) {
    Battle battle;
    for (int round = 0; round < 2; ++round) {
      battle.fight(20);
      // The walkers get a goal just before they are destroyed, so they go while they have
      // somewhere to walk.
      for (const Unit& unit : battle.all) unit.walker.moveTo({0, 0, 8});
      while (!topLevelObjects(0).empty()) destroy(*topLevelObjects(0).front());
      EXPECT_TRUE(battle.physics.colliders().empty());
      EXPECT_TRUE(single<Walking>().walkers.empty());
      EXPECT_FALSE(battle.physics.ray({0, 300, 0}, {0, -1, 0}, 500, ~0u));
      battle.frames(3);
      // The old units refer to destroyed objects, and fight() would use them and the old shot in
      // the next round.
      battle.all.clear();
      battle.shot = &battle.thing(projectiles, {});
      for (int i = 0; i < 5; ++i) battle.all.push_back(battle.unit({i * 1.0f, 0, 0}));
    }
  }
}

}  // namespace
