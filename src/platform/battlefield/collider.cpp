/*
 * Places colliders in the world and ties the collider, body and walker of one object together.
 * Creation sets those links; switching on enters the collider in the physics list under a new life
 * number, and switching off takes it out and sets the number to zero. In between, solid() answers
 * from a cached shape and rebuilds it only after the object has moved or a shape field has
 * changed.
 */
#include "platform/battlefield/collider.h"

#include "platform/battlefield/ground.h"
#include "platform/battlefield/physics_state.h"
#include "platform/battlefield/walker.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/log.h"
#include "platform/ground/system/run.h"

#include <algorithm>
#include <cmath>

namespace platform {

PLATFORM_ENUM(ColliderShape)
PLATFORM_CLASS(Collider)

void bindParts(SceneObject& object) {
  Collider* const collider = object.find<Collider>();
  Body* const body = object.find<Body>();
  Walker* const walker = object.find<Walker>();
  // Links are set anew at each call, so parts may come into being in whatever order; one that is
  // missing leaves its link empty.
  if (collider) {
    collider->m_body = body;
    collider->m_walker = walker;
  }
  if (body) body->m_collider = collider;
}

Walker* Collider::walker() const { return m_walker; }

void Collider::created() {
  bindParts(object());
  if (shape == ColliderShape::Terrain && !dynamic_cast<Ground*>(this))
    logMessage(LogKind::error, "Collider of \"" + object().name + "\": only a Ground has the shape of terrain");
}

void Collider::switchedOn() {
  Physics::State& physics = *single<Physics>().m_state;
  // A contact collected under an earlier life no longer matches this number, so tellContacts()
  // drops it.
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

const Solid& Collider::solid() const {
  const Mat4& place = object().worldMatrix();  // from now on a move counts
  const Form form{shape, radius, height, centre, halfSize};
  if (m_moves == object().moves() && m_form == form) return m_solid;
  m_moves = object().moves();
  m_form = form;

  const Vec3 scale = object().worldScale(), middle = place.point(centre);
  const float x = std::abs(scale.x), y = std::abs(scale.y), z = std::abs(scale.z);
  if (shape == ColliderShape::Box) {
    m_solid = boxSolid(middle, halfSize * Vec3{x, y, z}, object().worldRotation());
  } else if (shape == ColliderShape::Sphere) {
    m_solid = roundSolid(middle, middle, radius * std::max({x, y, z}));
  } else {
    const float wide = radius * std::max(x, z);
    // From the middle to the centre of an end ball: height 2 and radius 0.5 at scale 1 give 0.5. A
    // height below the diameter gives 0, which leaves a ball.
    const Vec3 toEnd = object().upAxis() * std::max(0.0f, height * y / 2 - wide);
    m_solid = roundSolid(middle - toEnd, middle + toEnd, wide);
  }
  return m_solid;
}

}  // namespace platform
