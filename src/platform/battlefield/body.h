// What makes an object fall, slide and fly: a mass in one point. Bodies never turn their objects.
// A body without velocity, acceleration and weight costs nothing.
#pragma once

#include "platform/ground/basics/mathematics.h"
#include "platform/ground/objects/component.h"

namespace platform {

enum class Push {
  Impulse,      // velocity changes by v / mass, at once
  Speed,        // velocity changes by v, at once
  Acceleration  // acts during the whole next physics phase
};

class Body : public Component {
public:
  float mass = 1;  // 0 or less counts as 1
  float drag = 0;
  bool falls = false;
  bool immovable = false;  // ignores pushes and makes way for nobody
  Vec3 velocity;

  void push(Vec3 v, Push kind);
  void stopMotion();
  float countedMass() const { return mass > 0 ? mass : 1; }

  void created() override;
  void switchedOn() override;
  void switchedOff() override;

  BOOST_DESCRIBE_CLASS(Body, (Component), (mass, drag, falls, immovable), (), ())

private:
  friend class Physics;
  friend void bindParts(SceneObject&);
  Ref<Collider> m_collider;  // of the same object
  Vec3 m_acceleration;
};

}  // namespace platform
