/*
 * Turns obstacles into maps of open and closed cells for walkers of given modes and radius, and
 * moves places out of obstacles. fit() lays the grid and read() then brings the obstacles and the
 * ground height; both throw away what was derived before. Distances to the nearest obstacle are
 * worked out once for a set of modes, when first needed, and serve the maps of all radii as well
 * as clearOfObstacles().
 */
#include "platform/battlefield/grid_maps.h"

#include <algorithm>
#include <cmath>

namespace platform {

namespace {
constexpr float widest = 3;  // no walker is wider

}  // namespace

// The point is turned into the directions of the footprint, what lies within the rectangle is
// taken off, and the rest is turned back. With half {2, 1} along x, a point 5 to the east gives
// {3, 0}; inside it gives zero. The radius is not counted here, callers subtract it.
Vec2 GridMaps::Footprint::wayOut(Vec2 point) const {
  const Vec2 to = point - centre;
  const float x = dot(to, along), z = to.y * along.x - to.x * along.y;
  const float outX = x - clamp(x, -half.x, half.x), outZ = z - clamp(z, -half.y, half.y);
  return {outX * along.x - outZ * along.y, outX * along.y + outZ * along.x};
}

GridMaps::Footprint GridMaps::footprint(const Solid& solid) {
  Footprint print;
  print.centre = {solid.centre.x, solid.centre.z};
  const Vec3 line = solid.round ? solid.b - solid.a : solid.axes[0];
  print.along = normalised(Vec2{line.x, line.z});
  // An upright capsule, a ball or a box whose first axis is vertical has no direction on the
  // ground, and any will do.
  if (print.along == Vec2{}) print.along = {1, 0};
  if (solid.round) {
    print.half = {length(Vec2{line.x, line.z}) / 2, 0};
    print.radius = solid.radius;
    return print;
  }
  // Each half axis adds its shadow, so the rectangle also encloses a tilted box. A level box with
  // half sizes 2, 1, 3 gets {2, 3}, as its vertical axis adds nothing.
  for (auto [axis, size] :
       {std::pair{solid.axes[0], solid.half.x}, {solid.axes[1], solid.half.y}, {solid.axes[2], solid.half.z}})
    print.half += Vec2{std::abs(axis.x * print.along.x + axis.z * print.along.y),
                       std::abs(axis.x * print.along.y - axis.z * print.along.x)} *
                  size;
  return print;
}

void GridMaps::fit(const GridSettings& settings) {
  m_settings = settings;
  m_settings.cellsX = std::max(settings.cellsX, 1);
  m_settings.cellsZ = std::max(settings.cellsZ, 1);
  m_low = {settings.centre.x - m_settings.cellsX * settings.cell / 2,
           settings.centre.z - m_settings.cellsZ * settings.cell / 2};
  m_obstacles.clear();
  m_clearances.clear();
  m_maps.clear();
  m_closedTo = 0;
}

void GridMaps::read(std::vector<Obstacle> obstacles, std::function<float(float, float)> groundHeight) {
  m_obstacles = std::move(obstacles);
  m_groundHeight = std::move(groundHeight);
  m_clearances.clear();
  m_maps.clear();
  m_closedTo = 0;
  m_footprints.clear();
  for (const Obstacle& obstacle : m_obstacles) {
    m_closedTo |= obstacle.closedTo;
    m_footprints.push_back(footprint(obstacle.solid));
  }
}

const PathMap* GridMaps::map(uint32_t modes, float radius) {
  // Modes to which no obstacle is closed drop out, so that requests differing only in these share
  // one map. With none left the answer is null: nothing is in the way.
  modes &= m_closedTo;
  if (!modes) return nullptr;
  // Radii share a map by tenths: 0.44 becomes 4 and 0.46 becomes 5. Those above the widest count
  // as the widest.
  const int tenths = cut<int>(clamp(radius, 0, widest) * 10 + 0.5f);
  for (const auto& map : m_maps)
    if (map->modes == modes && map->tenths == tenths) return &map->cells;

  const std::vector<float>& away = clearance(modes).away;
  std::vector<uint8_t> closed(away.size());
  const float nearest = static_cast<float>(tenths) / 10;
  // The second test closes cells within an obstacle for a radius of 0 too.
  for (size_t i = 0; i < away.size(); ++i) closed[i] = away[i] < nearest || away[i] <= 0;
  // Each map is allocated by itself, so pointers handed out earlier stay valid while the list
  // grows, until the next fit() or read().
  m_maps.push_back(std::make_unique<Map>(Map{modes, tenths, PathMap(m_settings.cellsX, m_settings.cellsZ, closed)}));
  return &m_maps.back()->cells;
}

const GridMaps::Clearance& GridMaps::clearance(uint32_t modes) {
  for (const auto& present : m_clearances)
    if (present->modes == modes) return *present;

  const int width = m_settings.cellsX;
  const size_t cells = static_cast<size_t>(width) * m_settings.cellsZ;
  // Cells that no obstacle reaches keep a distance above the largest radius map() compares with,
  // and so stay open.
  auto fresh =
    std::make_unique<Clearance>(Clearance{modes, std::vector<float>(cells, widest + 1), std::vector<uint16_t>(cells)});
  for (size_t i = 0; i < m_obstacles.size(); ++i) {
    if (!(m_obstacles[i].closedTo & modes)) continue;
    const Footprint& print = m_footprints[i];
    const Box& box = m_obstacles[i].solid.bounds;
    const Vec2 low = toCells(box.low - Vec3{widest, 0, widest}), high = toCells(box.high + Vec3{widest, 0, widest});
    for (int z = cut<int>(low.y); z <= cut<int>(high.y); ++z)
      for (int x = cut<int>(low.x); x <= cut<int>(high.x); ++x) {
        const Vec2 centre = m_low + Vec2{x + 0.5f, z + 0.5f} * m_settings.cell;
        const size_t cell = static_cast<size_t>(z) * width + x;
        const float away = length(print.wayOut(centre)) - print.radius;
        // Tested before the ground height is asked, since an obstacle farther away than the one
        // already noted changes nothing.
        if (away >= fresh->away[cell]) continue;
        const float ground = m_groundHeight(centre.x, centre.y);
        // Only what reaches into the band around the ground counts. With upper at 2 and ground at
        // 10, a bridge whose underside is at 12 leaves the cell open.
        if (box.high.y <= ground - m_settings.lower || box.low.y >= ground + m_settings.upper) continue;
        fresh->away[cell] = away;
        fresh->nearest[cell] = static_cast<uint16_t>(i);
      }
  }
  m_clearances.push_back(std::move(fresh));
  return *m_clearances.back();
}

Vec3 GridMaps::clearOfObstacles(uint32_t modes, float radius, Vec3 place) {
  modes &= m_closedTo;
  if (!modes || !covers(place)) return place;
  const Clearance& known = clearance(modes);
  for (int corner = 0; corner < 2; ++corner) {  // out of one wall, then out of the next
    const Vec2 at = toCells(place);
    const int cell = cut<int>(at.y) * m_settings.cellsX + cut<int>(at.x);
    // The distance was taken at the cell's centre, while the place may lie up to 0.71 of a cell
    // from it; a whole cell is added so that no near wall is missed.
    if (known.away[cell] >= radius + m_settings.cell) return place;
    const Footprint& print = m_footprints[known.nearest[cell]];
    const Vec2 out = print.wayOut({place.x, place.z});
    // Radius 0.5 at a round obstacle of radius 1, with 1.2 to its core, lacks 0.3 and is moved out
    // by that. At 0 the place lies in the core, where no direction leads out, and it is left
    // alone.
    const float away = length(out), missing = radius + print.radius - away;
    if (missing <= 0 || away <= 0) return place;
    place += Vec3{out.x, 0, out.y} * (missing / away);
  }
  return place;
}

bool GridMaps::covers(Vec3 place) const {
  const Vec2 cells = (Vec2{place.x, place.z} - m_low) / m_settings.cell;
  // The low rim belongs to the grid, the high rim does not, as its index would be one past the
  // last cell.
  return cells.x >= 0 && cells.y >= 0 && cells.x < m_settings.cellsX && cells.y < m_settings.cellsZ;
}

Vec3 GridMaps::nearestCovered(Vec3 place) const {
  if (covers(place)) return place;
  constexpr float inside = 0.01f;  // so that rounding does not put it out again
  const Vec2 cells = toCells(place);
  // toCells() already keeps off the high rim; here the low one gets the same distance. The height
  // is kept.
  const Vec3 rim = toWorld({std::max(cells.x, inside), std::max(cells.y, inside)});
  return {rim.x, place.y, rim.z};
}

Vec2 GridMaps::toCells(Vec3 place) const {
  constexpr float inside = 0.01f;
  const Vec2 cells = (Vec2{place.x, place.z} - m_low) / m_settings.cell;
  // Cutting to whole numbers then always gives a valid index: with 10 cells the largest value is
  // 9.99, cell 9.
  return {clamp(cells.x, 0, m_settings.cellsX - inside), clamp(cells.y, 0, m_settings.cellsZ - inside)};
}

Vec3 GridMaps::toWorld(Vec2 cells) const {
  return {m_low.x + cells.x * m_settings.cell, 0, m_low.y + cells.y * m_settings.cell};
}

}  // namespace platform
