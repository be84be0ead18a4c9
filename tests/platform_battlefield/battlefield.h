// A bare run with the game's layers and move modes, and short ways to put things on the field.
#pragma once

#include "harness/test_run.h"
#include "platform/battlefield/body.h"
#include "platform/battlefield/ground.h"
#include "platform/battlefield/path_grid.h"
#include "platform/battlefield/physics.h"
#include "platform/battlefield/walker.h"

#include <gtest/gtest.h>

// Layers are bit positions, not bits. They go through maskOf before they are joined or handed to a
// query.
enum Layer {
  terrain = 8,
  decoration = 9,
  units = 11,
  walls = 12,
  deadZones = 13,
  drops = 14,
  projectiles = 15,
  cliffs = 16
};
// These are single bits, so modes join with |: onGround | underground | invisible is 2 + 8 + 16 =
// 26.
enum MoveMode : uint32_t { onGround = 2, inAir = 4, underground = 8, invisible = 16 };
// The layer must lie between 0 and 31, the width of the mask. maskOf(walls) is 1 << 12 = 4096.
constexpr uint32_t maskOf(int layer) { return 1u << layer; }

// The references point into the scene object, so a Unit must not be used once that object is
// destroyed. They also make it copyable but not assignable.
struct Unit {
  platform::SceneObject& object;
  platform::Collider& collider;
  platform::Body& body;
  platform::Walker& walker;
  platform::Vec3 place() const { return object.worldPosition(); }
  // This says nothing about where the unit stands; a test that cares must check the distance to
  // the goal as well.
  bool arrived() const { return !walker.hasPath() && walker.stopped(); }
};

struct Battlefield : TestRun {
  platform::Physics& physics = platform::single<platform::Physics>();

  Battlefield() {
    const uint32_t blocks = maskOf(terrain) | maskOf(walls) | maskOf(cliffs);
    physics.setRules(maskOf(terrain),
                     {{units, maskOf(terrain) | maskOf(decoration) | maskOf(deadZones), blocks, true},
                      {projectiles, maskOf(terrain) | maskOf(decoration) | maskOf(units) | maskOf(walls), 0, false},
                      {drops, maskOf(terrain), blocks, false}});
  }

  static platform::SceneObject& thing(int layer, platform::Vec3 place) {
    platform::SceneObject& object = platform::makeObject("Thing");
    object.layer = layer;
    object.setPosition(place);
    return object;
  }
  static platform::Ground& ground(platform::Vec3 place = {}, platform::Vec2 size = {100, 100}) {
    platform::SceneObject& object = thing(terrain, place);
    auto& piece = object.add<platform::Ground>();
    piece.size = size;
    // The size is set before the piece is laid. Whoever changes size or heights afterwards calls
    // lay() again.
    piece.lay();
    return piece;
  }
  static platform::Collider& box(int layer, platform::Vec3 middle, platform::Vec3 size) {
    auto& collider = thing(layer, middle).add<platform::Collider>();
    collider.shape = platform::ColliderShape::Box;
    // Callers give whole edges: {4, 2, 1} becomes {2, 1, 0.5}.
    collider.halfSize = size * 0.5f;
    return collider;
  }
  static Unit unit(platform::Vec3 place, float radius = 0.3f, float speed = 2, uint32_t modes = onGround) {
    platform::SceneObject& object = thing(units, place);
    auto& collider = object.add<platform::Collider>();
    // The height must be set before the centre uses it. Radius 0.3 gives height 1.3 and centre
    // 0.65, so the capsule's foot is at the object's position.
    collider.radius = radius, collider.height = 1 + radius, collider.centre = {0, collider.height / 2, 0};
    auto& body = object.add<platform::Body>();
    auto& walker = object.add<platform::Walker>();
    walker.radius = radius, walker.modes = modes, walker.preferredSpeed = speed;
    return {object, collider, body, walker};
  }
  // Obstacles must stand already.
  static platform::PathGrid& grid(int cells = 160) {
    auto& grid = platform::makeObject("Main").add<platform::PathGrid>();
    // inAir is left out of the modes that these obstacles are given for.
    grid.obstacles(maskOf(walls) | maskOf(deadZones) | maskOf(cliffs), onGround | underground | invisible);
    grid.fit({.centre = {}, .cellsX = cells, .cellsZ = cells});
    grid.initialise();
    return grid;
  }
};
