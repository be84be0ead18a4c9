#include "platform/battlefield/physics_state.h"
#include "platform/battlefield/walking.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/run.h"

#include <algorithm>
#include <cmath>

namespace platform {

PLATFORM_CLASS(Body)

namespace {
constexpr float gravity = 9.81f;
constexpr float friction = 6;  // speed that a body lying on the ground loses in a second
constexpr float climb = 0.3f;  // ground that rises no more than this within a step is walked up, not run into
}  // namespace

void Body::created() { bindParts(object()); }
void Body::switchedOn() { single<Physics>().m_state->bodies.push_back(this); }
void Body::switchedOff() { std::erase(single<Physics>().m_state->bodies, this); }

void Body::push(Vec3 v, Push kind) {
  if (immovable) return;
  if (kind == Push::Impulse) velocity += v / countedMass();
  if (kind == Push::Speed) velocity += v;
  if (kind == Push::Acceleration) m_acceleration += v;
}

void Body::stopMotion() { velocity = m_acceleration = {}; }

// A body on its way through one phase.
struct Physics::State::Motion {
  Body& body;
  uint32_t stoppedBy;
  Solid solid;           // where the phase began
  float radius, lowest;  // the lowest point lies so much above the object's own
  Vec3 start, place;
};

void Physics::State::moveBodies(float seconds) {
  const int parts = std::max(1, cut<int>(std::ceil(seconds / step - 0.001f)));
  const float h = seconds / static_cast<float>(parts);
  for (Body* body : bodies) {
    if (body->immovable || (!body->falls && body->velocity == Vec3{} && body->m_acceleration == Vec3{})) continue;
    SceneObject& object = body->object();
    const Vec3 start = object.worldPosition();
    Motion motion{*body, rules[object.layer].stoppedBy, {}, 0, 0, start, start};
    if (const Collider* collider = body->m_collider; collider && collider->shape != ColliderShape::Terrain) {
      motion.solid = collider->solid();
      motion.radius = motion.solid.round ? motion.solid.radius
                                         : std::min({motion.solid.half.x, motion.solid.half.y, motion.solid.half.z});
      motion.lowest = motion.solid.bounds.low.y - start.y;
    } else {
      motion.solid = roundSolid(start, start, 0);
    }

    for (int part = 0; part < parts; ++part) {
      body->velocity += (Vec3{0, body->falls ? -gravity : 0, 0} + body->m_acceleration) * h;
      body->velocity *= std::max(0.0f, 1 - body->drag * h);
      // So short that nothing is passed over.
      const float way = length(body->velocity) * h;
      const int pieces = motion.stoppedBy ? 1 + cut<int>(way / std::max(motion.radius / 2, 0.05f)) : 1;
      bool lies = false;
      for (int piece = 0; piece < pieces; ++piece) {
        motion.place += body->velocity * (h / static_cast<float>(pieces));
        if (motion.stoppedBy) lies = stopAtObstacles(motion);
      }
      if (!lies || !body->falls) continue;
      const Vec3 along{body->velocity.x, 0, body->velocity.z};
      const float speed = length(along);
      if (speed > 0) body->velocity -= along * std::min(1.0f, friction * h / speed);
    }
    if (const Walker* walker = body->m_collider ? body->m_collider->walker() : nullptr)
      motion.place = single<Walking>().thrown(*walker, start, motion.place);
    if (motion.place != start) object.setWorldPosition(motion.place);
  }
}

// Out of what it ran into, without the speed that led there. True when it lies on the ground.
bool Physics::State::stopAtObstacles(Motion& motion) {
  Vec3& velocity = motion.body.velocity;
  eachLayer(motion.stoppedBy, [&](int layer) {
    for (const Standing& obstacle : ofLayer(layer)) {
      const Box& bounds = obstacle.solid.bounds;
      const Vec3 moved = motion.place - motion.start;
      const Vec3 low = motion.solid.bounds.low + moved, high = motion.solid.bounds.high + moved;
      if (high.x < bounds.low.x || low.x > bounds.high.x || high.z < bounds.low.z || low.z > bounds.high.z ||
          high.y < bounds.low.y || low.y > bounds.high.y)
        continue;
      if (obstacle.collider->trigger || &obstacle.collider->object() == &motion.body.object()) continue;
      if (terrainLayers >> layer & 1 && bounds.high.y <= low.y + climb) continue;  // to stand on
      // The ball of the body that lies at the obstacle's height.
      const Vec3 a = motion.solid.a + moved, b = motion.solid.b + moved;
      const float height = clamp(obstacle.solid.centre.y, std::min(a.y, b.y), std::max(a.y, b.y));
      const float share = a.y == b.y ? 0.5f : (height - a.y) / (b.y - a.y);
      Vec3 normal;
      const float deep = motion.radius - gap(obstacle.solid, a + (b - a) * share, &normal);
      if (deep <= 0) continue;
      motion.place += normal * deep;
      const float into = dot(velocity, normal);
      if (into < 0) velocity -= normal * into;
    }
  });
  if (!(motion.stoppedBy & terrainLayers)) return false;

  const float feet = motion.place.y + motion.lowest;
  const float ground = groundBelow({motion.place.x, feet + climb, motion.place.z});
  if (feet > ground) return false;
  motion.place.y = ground - motion.lowest;
  velocity.y = std::max(velocity.y, 0.0f);
  return true;
}

}  // namespace platform
