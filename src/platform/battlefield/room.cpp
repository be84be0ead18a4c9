// Units make room for each other. Half of every overlap is taken away, once for each usual frame that has passed: all
// of it would leave an attacker apart from the target that it must touch.
#include "platform/battlefield/physics_state.h"
#include "platform/battlefield/walking.h"
#include "platform/ground/system/game_clock.h"
#include "platform/ground/system/run.h"

#include <algorithm>
#include <cmath>

namespace platform {

void Physics::State::keepApart(float seconds) {
  for (int left = usualFramesIn(seconds); left > 0; --left) makeRoom();
}

void Physics::State::findOverlaps() {
  m_rooms.clear();
  for (uint32_t i = 0; i < m_units.size(); ++i) {
    const Room& room = m_units[i].room;
    m_rooms.add(room.x - room.radius, room.x + room.radius, {room.x, room.z, room.radius, i});
  }
  m_rooms.sort();

  // In the order of the units: sums of moves must not depend on how these happen to stand.
  m_overlaps.clear();
  for (uint32_t i = 0; i < m_units.size(); ++i) {
    const Room& one = m_units[i].room;
    const auto found = static_cast<std::ptrdiff_t>(m_overlaps.size());
    m_rooms.eachIn(one.x - one.radius, one.x + one.radius, [&](const Round& other) {
      // Few are near enough, so that is asked first: the processor cannot guess which of two has the lower number.
      const float x = other.x - one.x, z = other.z - one.z, reach = one.radius + other.radius;
      if (x * x + z * z < reach * reach && other.unit > i) m_overlaps.emplace_back(i, other.unit);
    });
    std::sort(m_overlaps.begin() + found, m_overlaps.end());
  }
}

void Physics::State::makeRoom() {
  m_units.clear();
  for (int layer = 0; layer < 32; ++layer) {
    if (!rules[layer].keptApart) continue;
    for (const Standing& unit : ofLayer(layer)) {
      Collider& collider = *unit.collider;
      if (collider.trigger) continue;
      const Body* body = collider.m_body;
      const Walker* walker = collider.m_walker;
      m_units.push_back({roomOf(collider.solid()), body ? body->countedMass() : 1, 0, 0, &collider,
                         body && !body->immovable, walker && Walking::walks(*walker),
                         walker && Walking::slips(*walker)});
    }
  }

  findOverlaps();
  for (const auto& [i, j] : m_overlaps) {
    Unit &one = m_units[i], &other = m_units[j];
    const float x = other.room.x - one.room.x, z = other.room.z - one.room.z;
    if (one.room.high <= other.room.low || other.room.high <= one.room.low) continue;
    if (!one.yields && !other.yields) continue;
    if ((one.slips && other.walks) || (other.slips && one.walks)) continue;
    const float distance = std::sqrt(x * x + z * z), half = (one.room.radius + other.room.radius - distance) / 2;
    const float awayX = distance > 0 ? x / distance : 1, awayZ = distance > 0 ? z / distance : 0;
    const float share = !one.yields ? 0 : !other.yields ? 1 : other.mass / (one.mass + other.mass);
    one.moveX -= awayX * half * share;
    one.moveZ -= awayZ * half * share;
    other.moveX += awayX * half * (1 - share);
    other.moveZ += awayZ * half * (1 - share);
    ++one.pressedBy;
    ++other.pressedBy;
  }

  Walking& walking = single<Walking>();
  for (const Unit& unit : m_units) {
    if (unit.moveX == 0 && unit.moveZ == 0) continue;
    // Pressed from several sides, full moves would go too far and a crowd would tremble.
    const float part = unit.pressedBy > 1 ? 0.5f : 1;
    SceneObject& object = unit.collider->object();
    const Vec3 from = object.worldPosition(), to = from + Vec3{unit.moveX, 0, unit.moveZ} * part;
    object.setWorldPosition(walking.pushed(unit.collider->m_walker, from, to));
  }
}

}  // namespace platform
