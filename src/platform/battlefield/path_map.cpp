#include "platform/battlefield/path_map.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <functional>
#include <utility>

namespace platform {

namespace {
// Counter-clockwise from +x; even directions are straight, odd ones diagonal.
constexpr int stepX[8] = {1, 1, 0, -1, -1, -1, 0, 1};
constexpr int stepZ[8] = {0, 1, 1, 1, 0, -1, -1, -1};
constexpr uint32_t straightCost = 5, diagonalCost = 7;

uint32_t leastCost(int dx, int dz) {
  dx = std::abs(dx);
  dz = std::abs(dz);
  const int diagonal = std::min(dx, dz);
  return straightCost * (dx + dz - 2 * diagonal) + diagonalCost * diagonal;
}
int cellOf(float coordinate) { return cut<int>(coordinate); }  // no coordinate is below 0

bool isDiagonal(int direction) { return direction & 1; }
int turned(int direction, int eighths) { return (direction + eighths) & 7; }

// How far to jump in a direction of this reach: to the next cell where a way may turn, or before it to the place from
// which the goal lies straight ahead. 0: the direction leads to neither.
int jumpLength(int reach, int direction, int toGoalX, int toGoalZ) {
  if (reach == 0) return 0;
  const int aheadX = toGoalX * stepX[direction], aheadZ = toGoalZ * stepZ[direction];
  int toGoal = 0;
  if (isDiagonal(direction)) toGoal = std::min(aheadX, aheadZ);  // into its row or column
  else if (toGoalX * stepZ[direction] == 0 && toGoalZ * stepX[direction] == 0) toGoal = aheadX + aheadZ;
  return toGoal > 0 && toGoal <= std::abs(reach) ? toGoal : std::max(reach, 0);
}
}  // namespace

PathMap::PathMap(int width, int height, const std::vector<uint8_t>& closed)
  : m_width(width), m_height(height), m_stride(width + 2) {
  m_rows.make(width, height);
  m_columns.make(height, width);
  for (int z = 0; z < height; ++z)
    for (int x = 0; x < width; ++x)
      if (!closed[static_cast<size_t>(z) * width + x]) {
        m_rows.setOpen(x, z);
        m_columns.setOpen(z, x);
      }
  measureReach();
  numberAreas();
}

bool PathMap::open(Vec2 point) const {
  return point.x >= 0 && point.y >= 0 && point.x < m_width && point.y < m_height &&
         open(cellOf(point.x), cellOf(point.y));
}

int PathMap::area(Vec2 point) const { return open(point) ? m_area[index(cellOf(point.x), cellOf(point.y))] : 0; }

void PathMap::Rows::make(int length, int count) {
  words = (length + 2 + 63) / 64;
  closed.assign(static_cast<size_t>(words) * (count + 2), ~uint64_t{0});
}

bool PathMap::Rows::open(int row, int fromX, int toX) const {
  const uint64_t *first = &closed[word(fromX, row)], *last = &closed[word(toX, row)];
  const uint64_t fromMask = ~uint64_t{0} << bit(fromX), toMask = ~uint64_t{0} >> (63 - bit(toX));
  if (first == last) return !(*first & fromMask & toMask);
  if (*first & fromMask || *last & toMask) return false;
  while (++first < last)
    if (*first) return false;
  return true;
}

bool PathMap::lineOpen(Vec2 from, Vec2 to) const {
  if (std::min({from.x, from.y, to.x, to.y}) < 0 || std::max(from.x, to.x) >= m_width ||
      std::max(from.y, to.y) >= m_height)
    return false;
  if (std::abs(to.y - from.y) <= std::abs(to.x - from.x)) return m_rows.lineOpen(from, to);
  return m_columns.lineOpen({from.y, from.x}, {to.y, to.x});
}

// Row after row, the piece of the line within the row. A line through a cell's corner touches all cells around it.
bool PathMap::Rows::lineOpen(Vec2 from, Vec2 to) const {
  if (from.y > to.y) std::swap(from, to);
  constexpr float touch = 0.001f;
  const int firstRow = cellOf(from.y), lastRow = cellOf(to.y);
  const float slope = to.y > from.y ? (to.x - from.x) / (to.y - from.y) : 0;
  float enter = from.x, enterTouch = 0;  // the ends of the line themselves may lean on a closed cell
  for (int z = firstRow; z <= lastRow; ++z) {
    const float leave = z == lastRow ? to.x : from.x + (static_cast<float>(z + 1) - from.y) * slope;
    const float leaveTouch = z == lastRow ? 0 : touch;
    const float low = std::min(enter - enterTouch, leave - leaveTouch);
    const float high = std::max(enter + enterTouch, leave + leaveTouch);
    if (!open(z, cellOf(low), cellOf(high))) return false;
    enter = leave;
    enterTouch = touch;
  }
  return true;
}

int PathMap::step(int direction) const { return stepX[direction] + stepZ[direction] * m_stride; }

// A way along a straight line may turn where a wall beside it has just ended; along a diagonal where one of its two
// straight parts leads to such a cell.
void PathMap::measureReach() {
  const int cells = m_stride * (m_height + 2);
  m_reach.assign(cells, Reach{});
  std::vector<uint8_t> free(cells);
  for (int z = 0; z < m_height; ++z)
    for (int x = 0; x < m_width; ++x) free[index(x, z)] = open(x, z);

  // From the far end of each direction on, so that the next cell is known already.
  const auto measure = [&](int direction, auto turns) {
    const int acrossX = stepX[direction], acrossZ = stepZ[direction] * m_stride, step = acrossX + acrossZ;
    for (int i = 0; i < cells; ++i) {
      const int cell = step > 0 ? cells - 1 - i : i, next = cell + step;
      if (!free[cell] || !free[next] || !free[cell + acrossX] || !free[cell + acrossZ]) continue;
      const int beyond = m_reach[next][direction];
      m_reach[cell][direction] = static_cast<int16_t>(turns(cell, next) ? 1 : beyond > 0 ? beyond + 1 : beyond - 1);
    }
  };
  for (int direction = 0; direction < 8; direction += 2) {
    const int side = stepX[direction] ? m_stride : 1;
    measure(direction, [&](int cell, int next) {
      return (free[next + side] && !free[cell + side]) || (free[next - side] && !free[cell - side]);
    });
  }
  for (int direction = 1; direction < 8; direction += 2)
    measure(direction,
            [&](int, int next) { return m_reach[next][direction - 1] > 0 || m_reach[next][(direction + 1) & 7] > 0; });
}

void PathMap::numberAreas() {
  m_area.assign(m_reach.size(), 0);
  std::vector<int32_t> waiting;
  int32_t number = 0;
  for (int z = 0; z < m_height; ++z)
    for (int x = 0; x < m_width; ++x) {
      if (!open(x, z) || m_area[index(x, z)]) continue;
      m_area[index(x, z)] = ++number;
      waiting.push_back(index(x, z));
      while (!waiting.empty()) {
        const int32_t cell = waiting.back();
        waiting.pop_back();
        for (int direction = 0; direction < 8; direction += 2) {
          const int32_t next = cell + step(direction);
          if (m_area[next] || m_reach[cell][direction] == 0) continue;
          m_area[next] = number;
          waiting.push_back(next);
        }
      }
    }
}

std::optional<Vec2> PathMap::nearestOpen(Vec2 point, int area) const {
  const int x = cut<int>(clamp(point.x, 0, m_width - 1.0f));
  const int z = cut<int>(clamp(point.y, 0, m_height - 1.0f));
  std::optional<Vec2> nearest;
  float nearestDistance = std::numeric_limits<float>::max();
  const auto look = [&](int cellX, int cellZ) {
    if (cellX < 0 || cellZ < 0 || cellX >= m_width || cellZ >= m_height || !open(cellX, cellZ)) return;
    if (area && m_area[index(cellX, cellZ)] != area) return;
    const Vec2 centre{cellX + 0.5f, cellZ + 0.5f};
    const float away = distance(centre, point);
    if (away < nearestDistance) {
      nearest = centre;
      nearestDistance = away;
    }
  };
  // Rings around the point's cell, until no farther ring can hold a nearer centre.
  const int rings = std::max({x, z, m_width - 1 - x, m_height - 1 - z});
  const float outside = std::max({0.0f, std::abs(point.x - x - 0.5f) - 0.5f, std::abs(point.y - z - 0.5f) - 0.5f});
  for (int ring = 0; ring <= rings && (outside > 0 || ring - 0.5f <= nearestDistance); ++ring) {
    for (int i = -ring; i <= ring; ++i) {
      look(x + i, z - ring);
      if (ring) look(x + i, z + ring);
    }
    for (int i = 1 - ring; i < ring; ++i) {
      look(x - ring, z + i);
      look(x + ring, z + i);
    }
  }
  return nearest;
}

// Calls go(direction) for each direction in which a shortest way that came to the cell in this one may go on.
template<class Go> void PathMap::eachNextDirection(int cell, int came, Go go) const {
  if (came == fromNowhere) {
    for (int direction = 0; direction < 8; ++direction) go(direction);
    return;
  }
  go(came);
  if (isDiagonal(came)) {  // or along one of its two straight parts
    go(turned(came, 1));
    go(turned(came, -1));
    return;
  }
  for (int side : {1, -1}) {
    // Round the end of a wall: the cell beside this one is open, the one beside the cell before it is not.
    const int across = turned(came, 2 * side);
    if (m_reach[cell][across] == 0 || m_reach[cell - step(came)][across] != 0) continue;
    go(across);
    go(turned(came, side));
  }
}

void PathSearch::reach(const PathMap& map, int cell, int parent, uint32_t cost, int direction, int goalX, int goalZ) {
  Node& node = m_nodes[cell];
  if (node.search == m_search && (node.done || node.cost <= cost)) return;
  node = {m_search, cost, parent, static_cast<int8_t>(direction), false};
  m_heap.push_back({cost + leastCost(goalX - cell % map.m_stride, goalZ - cell / map.m_stride), cell});
  std::push_heap(m_heap.begin(), m_heap.end(), std::greater{});
}

void PathSearch::find(const PathMap& map, Vec2 from, Vec2 to, std::vector<Vec2>& way) {
  way.clear();
  m_nodesTaken = 0;
  m_cost = 0;
  if (map.lineOpen(from, to)) return way.push_back(to);

  if (m_nodes.size() < map.m_reach.size()) m_nodes.resize(map.m_reach.size());
  ++m_search;
  m_heap.clear();
  const int start = map.index(cellOf(from.x), cellOf(from.y));
  const int goal = map.index(cellOf(to.x), cellOf(to.y));
  const int goalX = goal % map.m_stride, goalZ = goal / map.m_stride;
  reach(map, start, /*parent=*/-1, /*cost=*/0, PathMap::fromNowhere, goalX, goalZ);

  // Always on from the cell through which a whole way can be the shortest.
  while (!m_heap.empty()) {
    std::pop_heap(m_heap.begin(), m_heap.end(), std::greater{});
    const int cell = m_heap.back().cell;
    m_heap.pop_back();
    Node& node = m_nodes[cell];
    if (std::exchange(node.done, true)) continue;  // a shorter way has led to it
    ++m_nodesTaken;
    if (cell == goal) break;

    const int toGoalX = goalX - cell % map.m_stride, toGoalZ = goalZ - cell / map.m_stride;
    map.eachNextDirection(cell, node.direction, [&](int direction) {
      const int steps = jumpLength(map.m_reach[cell][direction], direction, toGoalX, toGoalZ);
      if (steps == 0) return;
      const uint32_t cost = node.cost + steps * (isDiagonal(direction) ? diagonalCost : straightCost);
      reach(map, cell + steps * map.step(direction), cell, cost, direction, goalX, goalZ);
    });
  }

  // Back from the goal, over the cells' centres.
  m_cost = m_nodes[goal].cost;
  for (int cell = goal; cell != start; cell = m_nodes[cell].parent)
    way.push_back({cell % map.m_stride - 0.5f, cell / map.m_stride - 0.5f});
  way.push_back(from);
  std::reverse(way.begin(), way.end());
  way.back() = to;
  pullStraight(map, way);
}

// Leaves out every turning point that the one before it need not pass.
void PathSearch::pullStraight(const PathMap& map, std::vector<Vec2>& way) const {
  size_t kept = 0;
  for (size_t next = 1; next < way.size();) {
    size_t farthest = next;
    while (farthest + 1 < way.size() && map.lineOpen(way[kept], way[farthest + 1])) ++farthest;
    way[++kept] = way[farthest];
    next = farthest + 1;
  }
  way.resize(kept + 1);
  // Corners move along the way before them as long as the way after them stays free, then the other way round.
  const auto shorten = [&](Vec2& corner, Vec2 from, Vec2 to) {
    float free = 0, closed = 1;
    for (int halves = 0; halves < 3; ++halves) {
      const float half = (free + closed) / 2;
      (map.lineOpen(mix(corner, from, half), to) ? free : closed) = half;
    }
    corner = mix(corner, from, free);
  };
  for (size_t i = 1; i + 1 < way.size(); ++i) shorten(way[i], way[i - 1], way[i + 1]);
  for (size_t i = way.size() - 2; i > 0 && i < way.size(); --i) shorten(way[i], way[i + 1], way[i - 1]);
  way.erase(way.begin());
}

}  // namespace platform
