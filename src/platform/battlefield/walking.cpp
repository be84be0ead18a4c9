#include "platform/battlefield/walking.h"

#include "platform/battlefield/body.h"
#include "platform/battlefield/path_grid.h"
#include "platform/battlefield/physics_state.h"
#include "platform/ground/system/game_clock.h"
#include "platform/ground/system/log.h"
#include "platform/ground/system/run.h"

#include <algorithm>
#include <cmath>

namespace platform {

namespace {
constexpr float sameTarget = 0.05f;       // a target so near the last one only moves the path's end
constexpr float searchAgainAfter = 0.5f;  // seconds, when pushed off the way
constexpr float longStep = 0.1f;          // seconds; such steps look at nobody
constexpr float besides = 0.15f;          // a standing body so near is walked round
constexpr float backwards = -0.7f;        // a cosine: rather than go so far back round a body, a walker waits
constexpr float shovesAfter = 0.5f, givesUpAfter = 1, slipsAfter = 2;  // seconds in which it has not got on
constexpr float shovesFor = 1, slipsFor = 1, keepsSideFor = 0.25f;

Vec2 flat(Vec3 v) { return {v.x, v.z}; }
Vec3 onPlane(Vec3 v) { return {v.x, 0, v.z}; }

bool yields(const SceneObject& object) {
  const Body* body = object.find<Body>();
  return body && !body->immovable;
}
}  // namespace

bool Walking::walks(const Walker& walker) { return walker.live() && walker.hasPath() && walker.preferredSpeed > 0; }
bool Walking::slips(const Walker& walker) { return walks(walker) && gameTime() < walker.m_slipsUntil; }

float Walking::groundHeight(float x, float z) const {
  return height ? height(x, z) : single<Physics>().terrainHeight(x, z);
}

const PathMap* Walking::mapOf(const Walker& walker) const {
  return grid && grid->ready() ? grid->m_maps->map(walker.modes, walker.radius) : nullptr;
}

void Walking::advance() {
  m_nodesTaken = 0;
  if (frameTime() <= 0) return;
  serveRequests();
  gatherStanding();
  const double now = gameTime();
  for (size_t i = 0; i < walkers.size(); ++i) {
    Walker& walker = *walkers[i];
    if (!walker.live()) {
      if (!walker.m_stopped && !walker.object().onInScene()) walker.dropPath();
      continue;
    }
    walker.interval = walker.inView ? 0.02f : 1.0f;
    keepHeight(walker);
    if (now <= walker.lastStep + walker.interval) continue;
    if (walks(walker)) step(walker, static_cast<float>(now - walker.lastStep));
    walker.lastStep = now;
  }
}

// ---- Paths

void Walking::request(Walker& walker, Vec3 target) {
  target = keptOnGrid(walker.object().worldPosition(), target);
  if (walker.hasPath() && walker.m_searched && !walker.m_waiting &&
      distance(flat(target), flat(walker.m_asked)) < sameTarget) {
    if (walker.m_reachesTarget) walker.m_path.back() = clearOfWalls(walker, target);
    return;
  }
  warnOutside(walker);
  if (goStraight(walker, target)) return forget(walker);
  walker.m_wanted = target;
  if (walker.m_waiting) return;
  walker.m_waiting = true;
  m_requests.push_back(&walker);
}

void Walking::follow(Walker& walker, const std::vector<Vec3>& points) {
  const float before = wayLeft(walker);
  walker.dropPath();
  for (Vec3 point : points)
    if (walker.m_path.empty() || flat(point) != flat(walker.m_path.back())) walker.m_path.push_back(point);
  if (walker.m_path.empty()) return;
  walker.m_stopped = false;
  setPath(walker, points.back(), before);
  walker.m_searched = walker.m_reachesTarget = false;
}

Vec3 Walking::keptOnGrid(Vec3 from, Vec3 to) const {
  return grid && grid->ready() && grid->m_maps->covers(from) ? grid->m_maps->nearestCovered(to) : to;
}

void Walking::warnOutside(const Walker& walker) {
  if (!grid || !grid->ready() || grid->m_outsideLogged) return;
  if (grid->m_maps->covers(walker.object().worldPosition())) return;
  grid->m_outsideLogged = true;
  logMessage(LogKind::warning, "A path was asked for outside the path grid, for \"" + walker.object().name + "\"");
}

void Walking::forget(Walker& walker) {
  if (!walker.m_waiting) return;
  walker.m_waiting = false;
  std::erase(m_requests, &walker);
}

void Walking::serveRequests() {
  if (grid && !grid->ready()) return;
  size_t served = 0;
  while (served < m_requests.size() && m_nodesTaken < nodesPerFrame) {
    Walker& walker = *m_requests[served++];
    walker.m_waiting = false;
    search(walker, walker.m_wanted);
  }
  m_requests.erase(m_requests.begin(), m_requests.begin() + served);
}

bool Walking::goStraight(Walker& walker, Vec3 target) {
  if (grid && !grid->ready()) return false;
  if (const PathMap* map = mapOf(walker)) {
    const Vec2 from = grid->m_maps->toCells(walker.object().worldPosition()), to = grid->m_maps->toCells(target);
    if (!map->lineOpen(from, to)) return false;
  }
  const float before = wayLeft(walker);
  walker.m_path.assign(1, clearOfWalls(walker, target));
  walker.m_reachesTarget = true;
  setPath(walker, target, before);
  return true;
}

void Walking::search(Walker& walker, Vec3 target) {
  const Vec3 place = walker.object().worldPosition();
  const PathMap* map = mapOf(walker);
  const float before = wayLeft(walker);
  walker.m_reachesTarget = true;
  if (!map) {
    walker.m_path.assign(1, target);
    return setPath(walker, target, before);
  }

  const GridMaps& maps = *grid->m_maps;
  Vec2 from = maps.toCells(place), to = maps.toCells(target);
  Vec3 end = clearOfWalls(walker, target);
  walker.m_path.clear();
  if (!map->open(from)) {
    const auto nearest = map->nearestOpen(from, map->area(to));
    if (!nearest) return walker.dropPath();
    from = *nearest;
    walker.m_path.push_back(maps.toWorld(from));
  }
  if (map->area(to) != map->area(from)) {
    to = *map->nearestOpen(to, map->area(from));
    end = maps.toWorld(to);
    walker.m_reachesTarget = false;
  }
  m_search.find(*map, from, to, m_way);
  m_nodesTaken += m_search.nodesTaken();
  for (size_t i = 0; i + 1 < m_way.size(); ++i) walker.m_path.push_back(maps.toWorld(m_way[i]));
  walker.m_path.push_back(end);
  setPath(walker, target, before);
}

void Walking::setPath(Walker& walker, Vec3 asked, float leftBefore) {
  const bool sameWay = leftBefore > 0 && distance(flat(asked), flat(walker.m_asked)) < 1;
  walker.m_next = 0;
  walker.m_asked = asked;
  walker.m_searchedAt = gameTime();
  walker.m_searched = true;
  // Callers that repeat their order with a small change don't hide that the walker gets nowhere.
  if (sameWay) {
    walker.m_wayLeft += wayLeft(walker) - leftBefore;
  } else {
    walker.m_wayLeft = wayLeft(walker);
    walker.m_stuckFor = 0;
  }
}

float Walking::wayLeft(const Walker& walker) {
  float left = 0;
  Vec3 from = walker.object().worldPosition();
  for (size_t i = walker.m_next; i < walker.m_path.size(); ++i) {
    left += distance(flat(from), flat(walker.m_path[i]));
    from = walker.m_path[i];
  }
  return left;
}

// ---- Steps

void Walking::gatherStanding() {
  m_standing.clear();
  Physics& physics = single<Physics>();
  for (const Collider* collider : physics.colliders()) {
    if (collider->trigger || !physics.keepsApart(collider->object().layer)) continue;
    const Walker* walker = collider->walker();
    if (walker && walks(*walker)) continue;
    const Room room = roomOf(collider->solid());
    m_standing.add(room.x - room.radius, room.x + room.radius, {room, &collider->object()});
  }
  m_standing.sort();
}

const Walking::Standing* Walking::standingAhead(const Walker& walker, Vec3 place, Vec2 direction) const {
  const Standing* nearest = nullptr;
  float nearestGap = besides;
  const float side = walker.radius + besides;
  const bool shoves = walker.shoves || gameTime() < walker.m_shovesUntil;
  m_standing.eachIn(place.x - side, place.x + side, [&](const Standing& body) {
    const float x = body.room.x - place.x, z = body.room.z - place.z, reach = walker.radius + body.room.radius;
    if (x * x + z * z >= (reach + nearestGap) * (reach + nearestGap)) return;
    if (x * direction.x + z * direction.y <= 0 || std::abs(x * direction.y - z * direction.x) >= reach) return;
    if (shoves && yields(*body.object)) return;
    if (body.object == &walker.object() || place.y >= body.room.high || place.y + walker.radius * 2 <= body.room.low)
      return;
    nearest = &body;
    nearestGap = std::sqrt(x * x + z * z) - reach;
  });
  return nearest;
}

void Walking::step(Walker& walker, float seconds) {
  SceneObject& object = walker.object();
  const Vec3 start = object.worldPosition();
  if (const PathMap* map = mapOf(walker); map && walker.m_searched) keepToWay(walker, *map, start);
  const float way = walker.preferredSpeed * seconds;
  Vec3 place = seconds > longStep ? along(walker, start, way) : among(walker, start, way, seconds);

  const Vec3 moved = onPlane(place - start);
  if (moved == Vec3{}) return;
  place.y = groundHeight(place.x, place.z) + walker.m_heightOffset;
  walker.m_heightChanged = false;
  object.setWorldPosition(place);
  if (!walker.faceVelocity) return;
  const Quat wanted = lookAlong(moved);
  object.setWorldRotation(walker.maxTurn > 0 ? turnTowards(object.worldRotation(), wanted, walker.maxTurn * seconds)
                                             : wanted);
}

// On the ground, one keeps the height at which he was put. A flyer is back in the air before anybody sees him there,
// or water touches him.
void Walking::keepHeight(Walker& walker) {
  if (!(walker.m_heightOffset > 0 || walker.m_heightChanged)) return;
  walker.m_heightChanged = false;
  Vec3 place = walker.object().worldPosition();
  const float height = groundHeight(place.x, place.z) + walker.m_heightOffset;
  if (std::exchange(place.y, height) != height) walker.object().setWorldPosition(place);
}

// Corners are left out as soon as the way behind them is free. Whoever was pushed behind a corner searches again.
void Walking::keepToWay(Walker& walker, const PathMap& map, Vec3 place) {
  const GridMaps& maps = *grid->m_maps;
  const Vec2 from = maps.toCells(place);
  bool free = false;
  while (walker.m_next + 1 < walker.m_path.size() &&
         map.lineOpen(from, maps.toCells(walker.m_path[walker.m_next + 1]))) {
    ++walker.m_next;
    free = true;
  }
  if (free || walker.m_waiting || gameTime() < walker.m_searchedAt + searchAgainAfter) return;
  if (map.lineOpen(from, maps.toCells(walker.m_path[walker.m_next]))) return;
  walker.m_wanted = walker.m_asked;
  walker.m_waiting = true;
  m_requests.push_back(&walker);
}

// Straight from node to node, over several of them in a long step.
Vec3 Walking::along(Walker& walker, Vec3 place, float way) {
  while (way > 0 && walker.hasPath()) {
    const Vec3 node = walker.m_path[walker.m_next], to = onPlane(node - place);
    const float left = length(to);
    if (left > way) return pushedOn(walker, place, place + to * (way / left));
    place = pushedOn(walker, place, {node.x, place.y, node.z});
    way -= left;
    ++walker.m_next;
  }
  if (!walker.hasPath() && !walker.m_waiting) walker.m_stopped = true;
  return place;
}

// Round those who stand in the way, and not for ever against those who won't let it through.
Vec3 Walking::among(Walker& walker, Vec3 place, float way, float seconds) {
  const Vec3 goal = walker.m_path.back();
  const Vec2 direction = normalised(flat(walker.m_path[walker.m_next] - place));
  const Standing* body = standingAhead(walker, place, direction);
  if (!body) {
    place = along(walker, place, way);
  } else {
    const Vec2 to{body->room.x - place.x, body->room.z - place.z};
    const bool coversGoal = distance(flat(goal), Vec2{body->room.x, body->room.z}) < body->room.radius + walker.radius;
    if (coversGoal) {
      place = along(walker, place, way);
    } else {
      // Between two bodies it would tremble, if it chose its side anew at each.
      const Vec2 right = normalised(Vec2{to.y, -to.x});
      if (gameTime() >= walker.m_sideUntil) walker.m_side = dot(right, direction) < 0 ? -1 : 1;
      walker.m_sideUntil = gameTime() + keepsSideFor;
      const Vec2 side = right * walker.m_side;
      if (dot(side, direction) > backwards) place = pushedOn(walker, place, place + Vec3{side.x, 0, side.y} * way);
    }
  }
  if (!walker.hasPath()) return place;

  const float left = wayLeft(walker);
  walker.m_stuckFor += seconds;
  if (walker.m_wayLeft - left >= 0.1f * walker.preferredSpeed) {
    walker.m_wayLeft = left;
    walker.m_stuckFor = 0;
  }
  if (walker.m_stuckFor >= shovesAfter && gameTime() < walker.m_mayShoveUntil)
    walker.m_shovesUntil = gameTime() + shovesFor;
  if (walker.m_stuckFor >= givesUpAfter && body) {
    walker.dropPath();
  } else if (walker.m_stuckFor >= slipsAfter) {
    walker.m_slipsUntil = gameTime() + slipsFor;
    walker.m_wayLeft = left;
    walker.m_stuckFor = 0;
  }
  return place;
}

Vec3 Walking::clearOfWalls(const Walker& walker, Vec3 place) const {
  return grid && grid->ready() ? grid->m_maps->clearOfObstacles(walker.modes, walker.radius, place) : place;
}

// Whoever was thrown into water is still kept out of what is solid.
Vec3 Walking::pushedOn(const Walker& walker, Vec3 from, Vec3 to) const {
  const PathMap* map = mapOf(walker);
  const bool inWater = map && !map->open(grid->m_maps->toCells(from));
  return keptOut(inWater ? GridMaps::solid : walker.modes, walker.radius, from, to);
}

// From an open cell never into a closed one, but along it.
Vec3 Walking::keptOut(uint32_t modes, float radius, Vec3 from, Vec3 to) const {
  to = keptOnGrid(from, to);
  const PathMap* map = grid && grid->ready() ? grid->m_maps->map(modes, radius) : nullptr;
  if (!map) return to;
  GridMaps& maps = *grid->m_maps;
  const Vec2 start = maps.toCells(from);
  if (!map->open(start)) return to;
  const auto free = [&](Vec3 place) { return map->lineOpen(start, maps.toCells(place)); };
  const Vec3 clear = keptOnGrid(from, maps.clearOfObstacles(modes, radius, to));
  if (free(clear)) return clear;
  if (free(to)) return to;
  const Vec3 alongX{to.x, to.y, from.z}, alongZ{from.x, to.y, to.z};
  const bool xFirst = std::abs(to.x - from.x) > std::abs(to.z - from.z);
  for (Vec3 place : {xFirst ? alongX : alongZ, xFirst ? alongZ : alongX})
    if (free(place)) return place;
  return {from.x, to.y, from.z};
}

Vec3 Walking::pushed(const Walker* walker, Vec3 from, Vec3 to) const {
  if (walker) to = pushedOn(*walker, from, to);
  to.y = from.y + groundHeight(to.x, to.z) - groundHeight(from.x, from.z);
  return to;
}

// To those whom nothing stops on their way, as flyers, a wall is nothing either.
Vec3 Walking::thrown(const Walker& walker, Vec3 from, Vec3 to) const {
  return mapOf(walker) ? keptOut(GridMaps::solid, walker.radius, from, to) : keptOnGrid(from, to);
}

Vec3 Walking::footing(const Walker& walker, Vec3 place, std::optional<Vec3> home) const {
  if (home) place = keptOnGrid(*home, place);  // nobody walks over the rim
  const PathMap* map = mapOf(walker);
  if (!map) return place;
  const Vec2 cells = grid->m_maps->toCells(place);
  const int area = home ? map->area(grid->m_maps->toCells(*home)) : 0;
  if (area ? map->area(cells) == area : map->open(cells)) return place;
  const auto nearest = map->nearestOpen(cells, area);
  if (!nearest) return place;
  place = grid->m_maps->toWorld(*nearest);
  place.y = groundHeight(place.x, place.z);
  return place;
}

}  // namespace platform
