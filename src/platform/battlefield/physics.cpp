/*
 * Runs the physics step and answers rays, sweeps and sphere queries over the list of colliders.
 * Terrain is kept apart from the rest: it is laid out as pieces when a question finds the change
 * counter moved, and the other colliders are tested one by one. The step works on its own snapshot
 * of solids, sorted by layer, which must be gathered before bodies move and refreshed before
 * contacts are sought.
 */
#include "platform/battlefield/physics.h"

#include "platform/battlefield/ground.h"
#include "platform/battlefield/physics_state.h"
#include "platform/ground/system/run.h"

#include <algorithm>
#include <cmath>

namespace platform {

Physics::Physics() : m_state(std::make_unique<State>()) {}
Physics::~Physics() = default;

void Physics::setRules(uint32_t terrainLayers, const std::vector<LayerRule>& moving) {
  m_state->terrainLayers = terrainLayers;
  m_state->rules = {};
  for (const LayerRule& rule : moving)
    m_state->rules[rule.layer] = {rule.contactsWith, rule.stoppedBy, true, rule.keptApart};
  // The terrain layers decide which colliders count as terrain, so the pieces laid so far no
  // longer hold.
  ++m_state->terrainChanges;
}

void Physics::advance(float seconds) {
  State& state = *m_state;
  if (seconds > 0) {
    state.gather();
    state.moveBodies(seconds);
    state.keepApart(seconds);
    state.gatherMoved();
    state.findContacts();
  }
  // Cleared even when no time passes, so nothing piles up over such calls. As this comes before
  // tellContacts(), an acceleration set during that call lasts into the next advance().
  for (Body* body : state.bodies) body->m_acceleration = {};
  if (seconds > 0) state.tellContacts();
}

const std::vector<Collider*>& Physics::colliders() const { return m_state->colliders; }
bool Physics::keepsApart(int layer) const { return m_state->rules[layer].keptApart; }

// ---- Terrain

bool Physics::State::isTerrain(const Collider& collider) const {
  return collider.shape == ColliderShape::Terrain || terrainLayers >> collider.object().layer & 1;
}

const Terrain& Physics::State::terrain() {
  // Nothing is rebuilt while the counter stands where it stood at the last laying.
  if (m_terrainLaid == terrainChanges) return m_terrain;
  std::vector<TerrainPiece> pieces;
  terrainColliders.clear();
  for (Collider* collider : colliders) {
    if (!isTerrain(*collider)) continue;
    SceneObject& object = collider->object();
    object.countMoves(&terrainChanges);
    if (const auto* ground = dynamic_cast<const Ground*>(collider)) {
      // Only the turn about the vertical axis is taken over: forward (0, 0, 1) gives 0 degrees,
      // (1, 0, 0) gives 90.
      const Vec3 forward = object.forwardAxis(), scale = object.worldScale();
      pieces.push_back(heightPiece(object.worldMatrix().point(ground->centre),
                                   degrees(std::atan2(forward.x, forward.z)),
                                   {ground->size.x * scale.x, ground->size.y * scale.z}, ground->grid().data(),
                                   ground->columns(), ground->rows(), scale.y));
    } else {
      pieces.push_back(solidPiece(collider->solid()));
    }
    // The id is the index of the collider in terrainColliders, by which ray() and rayAll() get
    // from a piece back to its collider. Both lists must grow in step.
    pieces.back().id = static_cast<int>(terrainColliders.size());
    pieces.back().layers = 1u << object.layer;
    terrainColliders.push_back(collider);
  }
  m_terrain.lay(std::move(pieces));
  m_terrainLaid = terrainChanges;
  return m_terrain;
}

float Physics::State::groundBelow(Vec3 feet) {
  const auto found = terrain().below(feet.x, feet.z, feet.y, terrainLayers);
  // 0 stands both for ground at that height and for no ground at all.
  return found ? found->height : 0;
}

float Physics::terrainHeight(float x, float z) { return m_state->groundBelow({x, 300, z}); }

// ---- Questions

std::optional<Hit> Physics::ray(Vec3 from, Vec3 direction, float length, uint32_t mask) {
  const Terrain& terrain = m_state->terrain();
  const auto hit = [&](Vec3 point, float way, Collider* collider) {
    return Hit{point, way, collider->object(), collider};
  };

  // The height of the ground is asked for a million times when a scene is measured.
  if (direction.x == 0 && direction.z == 0 && direction.y < 0 && !(mask & ~m_state->terrainLayers)) {
    const auto found = terrain.below(from.x, from.z, from.y, mask);
    if (!found || from.y - found->height > length) return {};
    return hit({from.x, found->height, from.z}, from.y - found->height, m_state->terrainColliders[found->piece]);
  }

  direction = normalised(direction);
  if (direction == Vec3{}) return {};
  Collider* nearest = nullptr;
  if (const auto met = terrain.meet(from, direction, length, mask)) {
    nearest = m_state->terrainColliders[met->piece];
    // From here on length is the way to the nearest hit so far, so each later collider has to be
    // nearer. At equal ways the earlier hit stays, terrain first.
    length = met->way;
  }
  for (Collider* collider : m_state->colliders) {
    if (!(mask >> collider->object().layer & 1) || m_state->isTerrain(*collider)) continue;
    if (const auto way = meet(collider->solid(), from, direction, length); way && (!nearest || *way < length)) {
      nearest = collider;
      length = *way;
    }
  }
  if (!nearest) return {};
  return hit(from + direction * length, length, nearest);
}

// Each piece and collider is tested over the full length and adds at most one hit. The hits are
// not sorted by way: terrain comes first, then the others in the order of the collider list.
std::vector<Hit> Physics::rayAll(Vec3 from, Vec3 direction, float length, uint32_t mask) {
  direction = normalised(direction);
  std::vector<Hit> hits;
  if (direction == Vec3{}) return hits;
  const auto add = [&](Collider& collider, std::optional<float> way) {
    if (way) hits.push_back({from + direction * *way, *way, collider.object(), collider});
  };
  for (const TerrainPiece& piece : m_state->terrain().pieces())
    if (piece.layers & mask) add(*m_state->terrainColliders[piece.id], meet(piece, from, direction, length));
  for (Collider* collider : m_state->colliders) {
    if (!(mask >> collider->object().layer & 1) || m_state->isTerrain(*collider)) continue;
    add(*collider, meet(collider->solid(), from, direction, length));
  }
  return hits;
}

std::optional<float> Physics::sweep(Vec3 from, float radius, Vec3 direction, float length, uint32_t mask) {
  direction = normalised(direction);
  if (direction == Vec3{}) return {};
  std::optional<float> nearest;
  // Against terrain only the lowest point of the sphere is traced: a centre at height 2 with
  // radius 0.5 starts at 1.5. The way is the same as that of the centre.
  if (const auto met = m_state->terrain().meet(from - Vec3{0, radius, 0}, direction, length, mask)) nearest = met->way;
  for (Collider* collider : m_state->colliders) {
    if (!(mask >> collider->object().layer & 1) || m_state->isTerrain(*collider)) continue;
    // The nearest way found so far limits the next test.
    const auto way = meet(collider->solid(), from, radius, direction, nearest.value_or(length));
    if (way) nearest = std::min(*way, nearest.value_or(*way));
  }
  return nearest;
}

// Adds to what out already holds. Only terrain shapes are left out, so a solid collider on a
// terrain layer is found here too.
void Physics::inSphere(Vec3 centre, float radius, uint32_t mask, std::vector<Ref<Collider>>& out) {
  for (Collider* collider : m_state->colliders) {
    if (!(mask >> collider->object().layer & 1) || collider->shape == ColliderShape::Terrain) continue;
    if (gap(collider->solid(), centre) <= radius) out.push_back(collider);
  }
}

// ---- What stands where in this phase

void Physics::State::gather() {
  uint32_t needed = 0;
  // Layers that move, and those they touch or are stopped by; colliders on other layers are not
  // copied.
  for (int layer = 0; layer < 32; ++layer)
    if (rules[layer].moving) needed |= 1u << layer | rules[layer].contactsWith | rules[layer].stoppedBy;

  firstOfLayer.fill(0);
  const auto counts = [&](const Collider& collider) {
    return needed >> collider.object().layer & 1 && collider.shape != ColliderShape::Terrain;
  };
  for (const Collider* collider : colliders)
    if (counts(*collider)) ++firstOfLayer[collider->object().layer + 1];
  for (int layer = 0; layer < 32; ++layer) firstOfLayer[layer + 1] += firstOfLayer[layer];

  standing.resize(firstOfLayer[32]);
  // A copy moves on as places are filled; firstOfLayer must keep the starts.
  std::array<int, 33> next = firstOfLayer;
  for (Collider* collider : colliders)
    if (counts(*collider)) standing[next[collider->object().layer]++] = {collider, collider->solid()};
}

// Only solids on moving layers are read again. Places and order stay as gather() left them, and
// the other layers keep the solids from before the move.
void Physics::State::gatherMoved() {
  for (int layer = 0; layer < 32; ++layer)
    if (rules[layer].moving)
      for (Standing& mover : ofLayer(layer)) mover.solid = mover.collider->solid();
}

}  // namespace platform
