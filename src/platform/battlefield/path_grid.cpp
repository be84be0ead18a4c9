/*
 * Gathers the colliders that close cells to walkers and answers whether a place is closed. Kinds
 * of obstacles are registered first, fit() sets the area, and initialise() then reads the
 * colliders into the grid maps.
 */
#include "platform/battlefield/path_grid.h"

#include "platform/battlefield/grid_maps.h"
#include "platform/battlefield/physics_state.h"
#include "platform/battlefield/walking.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/run.h"

namespace platform {

PLATFORM_CLASS(PathGrid)

PathGrid::PathGrid() : m_maps(std::make_unique<GridMaps>()) {}
PathGrid::~PathGrid() = default;

void PathGrid::switchedOn() { single<Walking>().grid = this; }

void PathGrid::switchedOff() {
  // Another grid may have taken the place since; it must stay.
  if (single<Walking>().grid == this) single<Walking>().grid = nullptr;
}

void PathGrid::fit(const GridSettings& settings) {
  m_maps->fit(settings);
  m_ready = m_outsideLogged = false;
}

void PathGrid::obstacles(uint32_t layers, uint32_t closedTo) { m_obstacleKinds.push_back({layers, closedTo}); }

void PathGrid::initialise() {
  std::vector<GridMaps::Obstacle> obstacles;
  for (const Collider* collider : single<Physics>().colliders()) {
    if (collider->shape == ColliderShape::Terrain) continue;
    uint32_t closedTo = 0;
    // Kinds add up: a collider whose layer is in several of them is closed to the modes of all.
    for (const ObstacleKind& kind : m_obstacleKinds)
      if (kind.layers >> collider->object().layer & 1) closedTo |= kind.closedTo;
    if (!closedTo) continue;
    // A trigger lacks this bit, so it closes cells to its modes without counting as solid.
    if (!collider->trigger) closedTo |= GridMaps::solid;
    obstacles.push_back({collider->solid(), closedTo});
  }
  m_maps->read(std::move(obstacles), [](float x, float z) { return single<Walking>().groundHeight(x, z); });
  m_ready = true;
}

bool PathGrid::closed(Vec3 place, uint32_t modes, float radius) const {
  // Until initialise() has run, no place is reported closed.
  const PathMap* map = m_ready ? m_maps->map(modes, radius) : nullptr;
  return map && !map->open(m_maps->toCells(place));
}

}  // namespace platform
