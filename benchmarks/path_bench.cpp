// Ways over the same field, found by the game's path search and by a navigation mesh. The mesh's time is the target.
#include "benchmarks.h"

#include "platform/battlefield/grid_maps.h"
#include "platform/ground/basics/random.h"

#include <recastnavigation/DetourNavMesh.h>
#include <recastnavigation/DetourNavMeshBuilder.h>
#include <recastnavigation/DetourNavMeshQuery.h>
#include <recastnavigation/Recast.h>
#include <cmath>
#include <memory>

using namespace platform;

namespace {

constexpr float radius = 0.3f, reach = 50;  // the field is 100 x 100 units

struct Wall {
  Vec3 centre, half;
};
struct Question {
  Vec3 from, to;
};

// The fixed seed gives both benchmarks the same walls. The sizes are half extents, so that a wall
// is 1 to 7 units wide.
std::vector<Wall> makeWalls() {
  Random random(5);
  std::vector<Wall> walls;
  for (int i = 0; i < 200; ++i)
    walls.push_back({{random.real(-reach, reach), 1, random.real(-reach, reach)},
                     {random.real(0.5f, 3.5f), 1, random.real(0.5f, 3.5f)}});
  return walls;
}

// The game's own side of the comparison. The constructor fits the grid, reads the walls into it
// and only then takes the map for the radius; questions() and length() rely on that map.
struct OwnMap {
  GridMaps maps;
  const PathMap* map = nullptr;
  PathSearch search;
  std::vector<Vec2> way;

  explicit OwnMap(const std::vector<Wall>& walls) {
    std::vector<GridMaps::Obstacle> obstacles;
    for (const Wall& wall : walls) obstacles.push_back({boxSolid(wall.centre, wall.half, {}), 1});
    maps.fit({.centre = {}, .cellsX = 333, .cellsZ = 333});
    maps.read(std::move(obstacles), [](float, float) { return 0.0f; });
    map = maps.map(1, radius);
  }
  // Adds up the way from the exact starting point through the points found, turned back from cells
  // into the world. An empty way gives 0.
  float length(const Question& question) {
    search.find(*map, maps.toCells(question.from), maps.toCells(question.to), way);
    float sum = 0;
    Vec3 at = question.from;
    for (Vec2 point : way) sum += distance(at, maps.toWorld(point)), at = maps.toWorld(point);
    return sum;
  }
  // Draws 1000 pairs of places from the area that holds the open cell nearest to the middle, 166
  // of 333. Both ends lie in one connected area, so a way exists. With equal walls the fixed seed
  // gives equal questions.
  std::vector<Question> questions() {
    Random random(9);
    const int area = map->area(*map->nearestOpen({166, 166}));
    const auto place = [&] {
      for (;;) {
        const Vec3 point{random.real(-49, 49), 0, random.real(-49, 49)};
        if (map->area(maps.toCells(point)) == area) return point;
      }
    };
    std::vector<Question> all;
    for (int i = 0; i < 1000; ++i) {
      const Vec3 from = place();
      all.push_back({from, place()});
    }
    return all;
  }
};

// The navigation mesh's side. The query is declared after the mesh it uses and is therefore freed
// before it.
struct MeshMap {
  std::unique_ptr<dtNavMesh, void (*)(dtNavMesh*)> mesh{dtAllocNavMesh(), dtFreeNavMesh};
  std::unique_ptr<dtNavMeshQuery, void (*)(dtNavMeshQuery*)> query{dtAllocNavMeshQuery(), dtFreeNavMeshQuery};
  dtQueryFilter filter;
  dtPolyRef polygons[2048];
  float points[3 * 1024];

  explicit MeshMap(const std::vector<Wall>& walls) {
    constexpr float cell = 0.1f, cellHeight = 0.2f;
    rcContext context(false);
    const float low[3] = {-reach, -1, -reach}, high[3] = {reach, 3, reach};
    // The floor is one flat square at height 0, made of two triangles that are declared walkable
    // from the start.
    const float corners[12] = {-reach, 0, -reach, -reach, 0, reach, reach, 0, reach, reach, 0, -reach};
    const int triangles[6] = {0, 1, 2, 0, 2, 3};
    const unsigned char walkable[2] = {RC_WALKABLE_AREA, RC_WALKABLE_AREA};
    const int cells = static_cast<int>(2 * reach / cell);

    std::unique_ptr<rcHeightfield, void (*)(rcHeightfield*)> solid(rcAllocHeightfield(), rcFreeHeightField);
    rcCreateHeightfield(&context, *solid, cells, cells, low, high, cell, cellHeight);
    rcRasterizeTriangles(&context, corners, 4, triangles, walkable, 2, *solid, 1);
    std::unique_ptr<rcCompactHeightfield, void (*)(rcCompactHeightfield*)> open(rcAllocCompactHeightfield(),
                                                                                rcFreeCompactHeightfield);
    // Heights count in cells of 0.2: 10 cells are the 2 units of walkableHeight below, and 2 cells
    // the 0.4 of walkableClimb.
    rcBuildCompactHeightfield(&context, 10, 2, *solid, *open);
    // Walls are not built as solids but cut out of the floor's walkable area. The boxes reach from
    // -1 to 3 in height and so always include the floor.
    for (const Wall& wall : walls) {
      const Vec3 from = wall.centre - wall.half, to = wall.centre + wall.half;
      const float least[3] = {from.x, -1, from.z}, most[3] = {to.x, 3, to.z};
      rcMarkBoxArea(&context, least, most, RC_NULL_AREA, *open);
    }
    // Has to follow the marking of the walls, because it also draws the floor back from them by
    // the radius. 0.3 / 0.1 + 0.5 is cut to 3 cells; the half guards against a quotient just below
    // 3.
    rcErodeWalkableArea(&context, static_cast<int>(radius / cell + 0.5f), *open);
    // The regions are grown from this distance field, so it must come first.
    rcBuildDistanceField(&context, *open);
    rcBuildRegions(&context, *open, 0, 8, 20);
    std::unique_ptr<rcContourSet, void (*)(rcContourSet*)> contours(rcAllocContourSet(), rcFreeContourSet);
    rcBuildContours(&context, *open, 1.3f, 120, *contours);
    std::unique_ptr<rcPolyMesh, void (*)(rcPolyMesh*)> shape(rcAllocPolyMesh(), rcFreePolyMesh);
    rcBuildPolyMesh(&context, *contours, 6, *shape);
    // The default filter passes only polygons with at least one flag set; left at 0, none could be
    // walked on.
    for (int i = 0; i < shape->npolys; ++i) shape->flags[i] = 1;

    dtNavMeshCreateParams parameters{};
    parameters.verts = shape->verts, parameters.vertCount = shape->nverts;
    parameters.polys = shape->polys, parameters.polyAreas = shape->areas, parameters.polyFlags = shape->flags;
    parameters.polyCount = shape->npolys, parameters.nvp = shape->nvp;
    parameters.walkableHeight = 2, parameters.walkableRadius = radius, parameters.walkableClimb = 0.4f;
    rcVcopy(parameters.bmin, shape->bmin), rcVcopy(parameters.bmax, shape->bmax);
    parameters.cs = cell, parameters.ch = cellHeight, parameters.buildBvTree = true;
    unsigned char* data = nullptr;
    int size = 0;
    dtCreateNavMeshData(&parameters, &data, &size);
    // The flag hands the data over to the mesh, which frees it.
    mesh->init(data, size, DT_TILE_FREE_DATA);
    query->init(mesh.get(), 8192);
  }
  float length(const Question& question) {
    const float from[3] = {question.from.x, 0, question.from.z}, to[3] = {question.to.x, 0, question.to.z},
                about[3] = {1, 2, 1};
    float start[3], end[3];
    dtPolyRef first = 0, last = 0;
    // Each end is moved to the nearest polygon within 1 unit sideways and 2 up or down, since the
    // mesh's edges differ slightly from the cells from which the places were drawn.
    query->findNearestPoly(from, about, &filter, &first, start);
    query->findNearestPoly(to, about, &filter, &last, end);
    int count = 0, corners = 0;
    // The limits 2048 here and 1024 below must match the sizes of polygons and points, which holds
    // three floats for each corner.
    query->findPath(first, last, start, end, &filter, polygons, &count, 2048);
    query->findStraightPath(start, end, polygons, count, points, nullptr, nullptr, &corners, 1024);
    float sum = 0;
    // Measures along x and z only. Corners (0, 0) and (3, 4) add 5; fewer than two corners give 0.
    for (int i = 0; i + 1 < corners; ++i)
      sum += std::hypot(points[3 * i + 3] - points[3 * i], points[3 * i + 5] - points[3 * i + 2]);
    return sum;
  }
};

template<class Map> float askAll(benchmark::State& state, Map& map, const std::vector<Question>& questions) {
  float sum = 0;
  for (auto _ : state) {
    // Starts again in each round, so that the result is the length of one round however many there
    // were.
    sum = 0;
    for (const Question& question : questions) sum += map.length(question);
    benchmark::DoNotOptimize(sum);
  }
  return sum;
}

// Stays 0 when the benchmark on the mesh has not run; thousandPaths then has nothing to compare
// its lengths with.
float lengthOnTheMesh = 0;

}  // namespace

static void thousandPathsOnANavigationMesh(benchmark::State& state) {
  const std::vector<Wall> walls = makeWalls();
  const std::vector<Question> questions = OwnMap(walls).questions();
  MeshMap map(walls);
  const auto started = std::chrono::steady_clock::now();
  lengthOnTheMesh = askAll(state, map, questions);
  const BenchmarkTarget took = std::chrono::steady_clock::now() - started;
  // The time of one round becomes the target. This benchmark has to run before thousandPaths,
  // which the order in this file sees to.
  setTarget("thousandPaths", took / static_cast<double>(state.iterations()));
}
TIMED_BENCHMARK(thousandPathsOnANavigationMesh, 1s);

static void thousandPaths(benchmark::State& state) {
  OwnMap map(makeWalls());
  const float length = askAll(state, map, map.questions());
  // Both sums answer the same questions. Speed must not be bought with detours: more than 1%
  // beyond the mesh's total length counts as a failure.
  if (lengthOnTheMesh > 0 && length > 1.01f * lengthOnTheMesh)
    state.SkipWithError("longer ways than on the navigation mesh");
}
TIMED_BENCHMARK(thousandPaths, 30ms);
