// Who begins to touch whom. Contacts are collected first, for the places where all objects stand after this phase's
// moves, and told afterwards, so that handlers may change anything.
#include "platform/battlefield/physics_state.h"
#include "platform/ground/objects/guarded.h"

#include <algorithm>

namespace platform {

namespace {
constexpr float groundParting = 0.05f;  // so far above the ground its contact ends
constexpr float parting = 0.01f;        // between two solids

// Without a branch for each side: in a crowd the processor would guess them wrong.
bool apart(const Box& a, const Box& b) {
  // Positive is the free space between the boxes, negative an overlap: 0..1 against 3..4 gives
  // max(2, -4) = 2. Edges that just meet give 0 and do not count as apart.
  const float acrossX = std::max(b.low.x - a.high.x, a.low.x - b.high.x);
  const float acrossZ = std::max(b.low.z - a.high.z, a.low.z - b.high.z);
  return std::max(acrossX, acrossZ) > 0 || a.high.y < b.low.y || a.low.y > b.high.y;
}

// A moving box counts as the ball inside it.
Solid roundOf(const Solid& solid) {
  if (solid.round) return solid;
  return roundSolid(solid.centre, solid.centre, std::min({solid.half.x, solid.half.y, solid.half.z}));
}

void contactBegan(Collider& of, Collider& with) {
  // A handler may remove the object or change its components, so the reference and the size are
  // asked again in each round.
  const Ref<SceneObject> object = of.object();
  for (size_t i = 0; object && i < object->components().size(); ++i)
    if (Component& component = *object->components()[i]; component.live())
      guarded("contactBegan", [&] { component.contactBegan(with); });
}
}  // namespace

void Physics::State::findContacts() {
  m_contacts.clear();
  for (int layer = 0; layer < 32; ++layer) {
    m_fromWest[layer].clear();
    // The index holds pointers into the layer's list, which therefore has to stay as it is until
    // the search is over. All layers are indexed before the first search, because a mover may look
    // into a layer with a higher number.
    for (Standing& one : ofLayer(layer)) m_fromWest[layer].add(one.solid.bounds.low.x, one.solid.bounds.high.x, &one);
    m_fromWest[layer].sort();
  }
  for (int layer = 0; layer < 32; ++layer)
    if (rules[layer].moving && rules[layer].contactsWith)
      for (Standing& mover : ofLayer(layer)) lookForContacts(mover);
}

// A trigger that moved is tested along the way from its last place, so that it misses nobody however fast it is.
void Physics::State::lookForContacts(Standing& mover) {
  Collider& collider = *mover.collider;
  const Solid round = roundOf(mover.solid);
  const Vec3 centre = mover.solid.centre;
  // False for the first test of a life, so a trigger that was switched on again elsewhere does not
  // sweep across from its old place. Colliders that are no triggers are tested only where they
  // stand.
  const bool came = collider.m_tested && collider.trigger && collider.m_testedAt != centre;
  const Vec3 from = came ? collider.m_testedAt : centre, direction = normalised(centre - from);
  const float length = distance(from, centre);
  collider.m_testedAt = centre;
  collider.m_tested = true;

  Box bounds = mover.solid.bounds;
  const Vec3 back = from - centre;
  const float margin = parting;
  // The box is stretched back over the way. After a move of 3 to the east back.x is -3, so the low
  // side goes out by 3.01 and the high side by 0.01. The margin keeps partners in the search that
  // have parted by less than the contact allows.
  bounds.low += Vec3{std::min(back.x, 0.0f) - margin, std::min(back.y, 0.0f) - margin, std::min(back.z, 0.0f) - margin};
  bounds.high +=
    Vec3{std::max(back.x, 0.0f) + margin, std::max(back.y, 0.0f) + margin, std::max(back.z, 0.0f) + margin};

  const size_t firstFound = m_contacts.size();
  m_touching.clear();
  // Asks the list of the previous test; the new one grows in the m_touching of the state and
  // replaces it at the end.
  const auto touched = [&](uint32_t life) {
    return std::find(collider.m_touching.begin(), collider.m_touching.end(), life) != collider.m_touching.end();
  };
  const auto begin = [&](Collider& other, float way) {
    m_contacts.push_back({&collider, &other, collider.m_life, other.m_life, way});
  };

  const uint32_t with = rules[collider.object().layer].contactsWith;
  eachLayer(with & terrainLayers, [&](int layer) {
    const bool before = touched(layer);
    const float lowest = mover.solid.bounds.low.y, fromLowest = lowest + back.y;
    const auto ground = terrain().below(centre.x, centre.z, mover.solid.bounds.high.y, 1u << layer);
    // A contact starts at the ground but lasts a little above it: at 0.03 over the ground an old
    // one goes on and a new one does not begin. Without this a body that trembles on the ground
    // would begin its contact again and again.
    bool touches = ground && lowest <= ground->height + (before ? groundParting : 0);
    if (!before) {
      const auto met =
        came ? terrain().meet({from.x, fromLowest, from.z}, direction, length, 1u << layer) : std::nullopt;
      if (met) begin(*terrainColliders[met->piece], met->way);
      else if (touches) begin(*terrainColliders[ground->piece], length);
      // Ground met on the way is told in any case, but remembered only if the mover also ends
      // close to it. Otherwise the next meeting counts as a new one.
      touches = touches || (met && ground && lowest <= ground->height + groundParting);
    }
    if (touches) m_touching.push_back(layer);
  });

  eachLayer(with & ~terrainLayers, [&](int layer) {
    m_fromWest[layer].eachIn(bounds.low.x, bounds.high.x, [&](const Standing* other) {
      // The index sorts by x alone and may hand out things that end before the strip, so the full
      // boxes are compared here.
      if (apart(bounds, other->solid.bounds) || &other->collider->object() == &collider.object()) return;
      const uint32_t life = other->collider->m_life;
      const float away = gap(round, other->solid);
      bool touches = touched(life);
      if (!touches) {
        const auto met = came ? meet(other->solid, from, round.radius, direction, length) : std::nullopt;
        touches = met || away <= 0;
        if (touches) begin(*other->collider, met.value_or(length));
      }
      // A trigger that flew right through has begun its contact above but is not noted as
      // touching, so it can begin again on the way back.
      if (touches && away <= parting) m_touching.push_back(life);
    });
  });

  collider.m_touching.swap(m_touching);
  // Only this mover's contacts are sorted. What was met at 1 along the way is told before what was
  // met at 4; at equal ways the collider that became live earlier comes first, which keeps the
  // order independent of the search.
  std::sort(m_contacts.begin() + firstFound, m_contacts.end(), [](const Contact& a, const Contact& b) {
    return a.way != b.way ? a.way < b.way : a.otherLife < b.otherLife;
  });
}

void Physics::State::tellContacts() {
  for (const Contact& contact : m_contacts) {
    // Asked before each of the two calls, since the first handler may switch off either side, and
    // a collider switched on again has another life.
    const auto bothThere = [&] {
      return contact.one->m_life == contact.oneLife && contact.other->m_life == contact.otherLife;
    };
    if (bothThere()) contactBegan(*contact.one, *contact.other);
    if (bothThere()) contactBegan(*contact.other, *contact.one);
  }
}

}  // namespace platform
