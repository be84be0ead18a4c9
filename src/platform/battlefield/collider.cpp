#include "platform/battlefield/collider.h"

#include "platform/battlefield/ground.h"
#include "platform/battlefield/physics_state.h"
#include "platform/battlefield/walker.h"
#include "platform/ground/class_registration.h"
#include "platform/ground/run.h"

#include <algorithm>
#include <cmath>

namespace platform {

PLATFORM_ENUM(ColliderShape)
PLATFORM_CLASS(Collider)
PLATFORM_CLASS(Ground)

void bindParts(SceneObject& object) {
  Collider* const collider = object.find<Collider>();
  Body* const body = object.find<Body>();
  Walker* const walker = object.find<Walker>();
  if (collider) collider->m_body = body, collider->m_walker = walker;
  if (body) body->m_collider = collider;
}

Walker* Collider::walker() const { return m_walker; }

void Collider::created() { bindParts(object()); }

void Collider::switchedOn() {
  Physics::State& physics = *single<Physics>().m_state;
  m_life = ++physics.lastLife;
  m_touching.clear();
  m_tested = false;
  physics.colliders.push_back(this);
  if (physics.isTerrain(*this)) ++physics.terrainChanges;
}

void Collider::switchedOff() {
  Physics::State& physics = *single<Physics>().m_state;
  m_life = 0;
  std::erase(physics.colliders, this);
  if (physics.isTerrain(*this)) ++physics.terrainChanges;
}

Solid solidOf(const Collider& collider) {
  const SceneObject& object = collider.object();
  const Vec3 scale = object.worldScale(), centre = object.worldMatrix().point(collider.centre);
  const float x = std::abs(scale.x), y = std::abs(scale.y), z = std::abs(scale.z);
  if (collider.shape == ColliderShape::Box)
    return boxSolid(centre, collider.halfSize * Vec3{x, y, z}, object.worldRotation());
  if (collider.shape == ColliderShape::Sphere) return roundSolid(centre, centre, collider.radius * std::max({x, y, z}));
  const float radius = collider.radius * std::max(x, z);
  const Vec3 toEnd = object.upAxis() * std::max(0.0f, collider.height * y / 2 - radius);
  return roundSolid(centre - toEnd, centre + toEnd, radius);
}

Room roomOf(const Solid& solid) {
  const float radius = solid.round ? solid.radius : std::min(solid.half.x, solid.half.z);
  return {solid.centre.x, solid.centre.z, radius, solid.bounds.low.y, solid.bounds.high.y};
}

}  // namespace platform
