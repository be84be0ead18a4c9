// What physics keeps, and the steps of its phase. Only the files of physics and walking read this.
#pragma once

#include "platform/battlefield/body.h"
#include "platform/battlefield/from_west.h"
#include "platform/battlefield/physics.h"
#include "platform/battlefield/terrain.h"

#include <array>
#include <span>

namespace platform {

struct Physics::State {
  struct Rule {
    uint32_t contactsWith = 0, stoppedBy = 0;
    bool moving = false, keptApart = false;
  };
  std::array<Rule, 32> rules;
  uint32_t terrainLayers = 0;

  std::vector<Collider*> colliders;  // the live ones, in the order in which they became so
  std::vector<Body*> bodies;
  uint32_t lastLife = 31;  // smaller numbers stand for terrain layers

  // The terrain as it lies now; laid anew at the first question after a piece has changed.
  const Terrain& terrain();
  std::vector<Collider*> terrainColliders;  // by the ids of the pieces
  int terrainChanges = 0;
  bool isTerrain(const Collider&) const;
  // The highest ground at or below a height; where there is none the ground is at 0.
  float groundBelow(Vec3 feet);

  // The colliders of this phase, layer after layer, where they stand.
  struct Standing {
    Collider* collider;
    Solid solid;
  };
  std::vector<Standing> standing;
  std::array<int, 33> firstOfLayer;
  std::span<Standing> ofLayer(int layer) {
    return std::span(standing).subspan(firstOfLayer[layer], firstOfLayer[layer + 1] - firstOfLayer[layer]);
  }
  void gather();
  void gatherMoved();

  void moveBodies(float seconds);
  void keepApart(float seconds);
  void findContacts();
  void tellContacts();

private:
  struct Motion;
  bool stopAtObstacles(Motion&);
  void lookForContacts(Standing& mover);

  std::array<FromWest<const Standing*>, 32> m_fromWest;  // by layer

  Terrain m_terrain;
  int m_terrainLaid = -1;

  struct Unit {
    Room room;
    float mass, moveX, moveZ;
    Collider* collider;
    bool yields, walks, slips;
    int pressedBy = 0;
  };
  std::vector<Unit> m_units;
  struct Round {
    float x, z, radius;
    uint32_t unit;
  };
  FromWest<Round> m_rooms;
  std::vector<std::pair<uint32_t, uint32_t>> m_overlaps;  // of m_units, the lower first; seen from above
  void makeRoom();
  void findOverlaps();

  struct Contact {
    Collider *one, *other;
    uint32_t oneLife, otherLife;
    float way;
  };
  std::vector<Contact> m_contacts;
  std::vector<uint32_t> m_touching;
};

template<class Call> void eachLayer(uint32_t mask, Call call) {
  for (int layer = 0; mask; ++layer, mask >>= 1)
    if (mask & 1) call(layer);
}

}  // namespace platform
