// The shape with which an object takes part in physics. It stands where its object stands at the moment of a
// question and is scaled by the object's scale; the fields keep their authored values.
#pragma once

#include "platform/battlefield/solid.h"
#include "platform/ground/objects/component.h"

#include <cstdint>
#include <vector>

namespace platform {

class Body;
class Walker;

enum class ColliderShape { Capsule, Sphere, Box, Terrain };
BOOST_DESCRIBE_ENUM(ColliderShape, Capsule, Sphere, Box, Terrain)

class Collider : public Component {
public:
  ColliderShape shape = ColliderShape::Capsule;
  bool trigger = false;             // blocks nobody; rays and contacts find it all the same
  float radius = 0.5f, height = 1;  // of a capsule the whole height, along the object's up axis
  Vec3 centre, halfSize{0.5f, 0.5f, 0.5f};

  Walker* walker() const;      // of the same object
  const Solid& solid() const;  // as it stands now; not for terrain

  void created() override;
  void switchedOn() override;
  void switchedOff() override;

  BOOST_DESCRIBE_CLASS(Collider, (Component), (shape, trigger, radius, height, centre, halfSize), (), ())

private:
  friend class Physics;
  friend void bindParts(SceneObject&);
  Ref<Body> m_body;  // of the same object
  Ref<Walker> m_walker;
  uint32_t m_life = 0;  // new each time it becomes live; 0: it is not
  struct Form {
    ColliderShape shape;
    float radius, height;
    Vec3 centre, halfSize;
    bool operator==(const Form&) const = default;
  };
  mutable Solid m_solid;  // for this form of the fields and so many moves of the object
  mutable Form m_form{};
  mutable int m_moves = -1;
  std::vector<uint32_t> m_touching;  // the lives of what it touches, or the number of a terrain layer
  Vec3 m_testedAt;                   // where its last contacts were looked for
  bool m_tested = false;             // in this life
};

// Collider, body and walker of one object know each other; called when one of them comes into being.
void bindParts(SceneObject&);

}  // namespace platform
