// The shape with which an object takes part in physics. It stands where its object stands at the moment of a
// question and is scaled by the object's scale; the fields keep their authored values.
#pragma once

#include "platform/ground/component.h"
#include "platform/ground/mathematics.h"

#include <cstdint>
#include <vector>

namespace platform {

enum class ColliderShape { Capsule, Sphere, Box, Terrain };
BOOST_DESCRIBE_ENUM(ColliderShape, Capsule, Sphere, Box, Terrain)

class Collider : public Component {
public:
  ColliderShape shape = ColliderShape::Capsule;
  bool trigger = false;                  // blocks nobody; rays and contacts find it all the same
  float radius = 0.5f, height = 1;       // of a capsule the whole height, along the object's up axis
  Vec3 centre, halfSize{0.5f, 0.5f, 0.5f};

  void switchedOn() override;
  void switchedOff() override;

  BOOST_DESCRIBE_CLASS(Collider, (Component), (shape, trigger, radius, height, centre, halfSize), (), ())
};

}  // namespace platform
