// Shapes as they stand in the world, and how they lie to points, rays and each other. Pure arithmetic.
#pragma once

#include "platform/ground/basics/mathematics.h"

#include <optional>

namespace platform {

// Either round (everything within `radius` of the line from a to b; a sphere when they are the same) or a box.
struct Solid {
  bool round = true;
  Vec3 a, b;
  float radius = 0;
  Vec3 centre, half, axes[3];  // of the box
  Box bounds;                  // of either
};
Solid roundSolid(Vec3 a, Vec3 b, float radius);
Solid boxSolid(Vec3 centre, Vec3 half, Quat rotation);

// Way to the surface along a ray of normalised direction; none from inside.
std::optional<float> meet(const Solid&, Vec3 from, Vec3 direction, float length);
// The same for a sphere that moves along the ray; 0 when it touches from the start.
std::optional<float> meet(const Solid&, Vec3 from, float radius, Vec3 direction, float length);

// Cuts the part from enter to leave of a ray down to what lies between two limits on one axis; false: nothing is left.
bool narrow(float start, float perWay, float low, float high, float& enter, float& leave);

bool passes(const Box&, Vec3 from, Vec3 direction, float length);

// Distance from a point to the surface, below 0 inside. The normal leads out of the solid, by the shortest way.
float gap(const Solid&, Vec3 point, Vec3* normal = nullptr);
// Distance between two surfaces; the first solid is round. At or below 0 they touch.
float gap(const Solid& round, const Solid& other);

// The room that a unit takes on the ground plane. Units are round to each other, whatever their shape.
struct Room {
  float x = 0, z = 0, radius = 0, low = 0, high = 0;
};
Room roomOf(const Solid&);

}  // namespace platform
