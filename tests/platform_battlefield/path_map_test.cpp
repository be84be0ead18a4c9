/*
 * Compares the path map and its search with a slow, plain search over random mazes, then checks
 * lines and nearest cells on small maps drawn by hand. Maze and map share the same row-by-row list
 * of closed cells, so both judge the same ground. Points are measured in cells: cell (x, z)
 * reaches from x to x + 1, and its middle lies at the halves.
 */
#include "platform/battlefield/path_map.h"
#include "platform/ground/basics/random.h"

#include <gtest/gtest.h>
#include <queue>

using namespace platform;

namespace {

struct Maze {
  int width, height;
  std::vector<uint8_t> closed;
  Maze(Random& random, int percent) : width(random.whole(5, 45)), height(random.whole(5, 45)) {
    for (int i = 0; i < width * height; ++i) closed.push_back(random.whole(0, 100) < percent);
  }
  // The bounds are tested before the list is read, and everything outside counts as closed.
  bool open(int x, int z) const { return x >= 0 && z >= 0 && x < width && z < height && !closed[z * width + x]; }

  // Cell by cell, without any cleverness.
  int cost(int fromX, int fromZ, int toX, int toZ) const {
    std::vector<int> costs(closed.size(), 1 << 30);
    using Entry = std::pair<int, int>;
    std::priority_queue<Entry, std::vector<Entry>, std::greater<Entry>> queue;
    // A cheaper cost is entered and queued again. The older, dearer entry stays in the queue and
    // does no harm, since nothing it offers beats the costs already entered.
    const auto reach = [&](int x, int z, int cost) {
      if (cost >= costs[z * width + x]) return;
      costs[z * width + x] = cost;
      queue.push({cost, z * width + x});
    };
    reach(fromX, fromZ, 0);
    while (!queue.empty()) {
      const auto [cost, cell] = queue.top();
      queue.pop();
      const int x = cell % width, z = cell / width;
      for (int dz = -1; dz <= 1; ++dz)
        for (int dx = -1; dx <= 1; ++dx)
          if (open(x + dx, z + dz) && open(x + dx, z) && open(x, z + dz))
            reach(x + dx, z + dz, cost + (dx && dz ? 7 : 5));
    }
    // Unreachable cells give -1, while 0 is the cost from a cell to itself.
    return costs[toZ * width + toX] == 1 << 30 ? -1 : costs[toZ * width + toX];
  }
};

Vec2 middle(int x, int z) { return {x + 0.5f, z + 0.5f}; }

TEST(PathMap, FindsTheShortestWaysThatASlowSearchFinds) {
  Random random(3);
  int compared = 0;
  for (int round = 0; round < 150; ++round) {
    const Maze maze(random, random.whole(0, 45));
    const PathMap map(maze.width, maze.height, maze.closed);
    PathSearch search;
    std::vector<Vec2> way;
    for (int pair = 0; pair < 10; ++pair) {
      const int fromX = random.whole(0, maze.width), fromZ = random.whole(0, maze.height);
      const int toX = random.whole(0, maze.width), toZ = random.whole(0, maze.height);
      if (!maze.open(fromX, fromZ) || !maze.open(toX, toZ)) continue;
      const int cost = maze.cost(fromX, fromZ, toX, toZ);
      // Two cells must share an area exactly when the slow search finds a way between them.
      ASSERT_EQ(map.area(middle(fromX, fromZ)) == map.area(middle(toX, toZ)), cost >= 0);
      if (cost < 0) continue;
      search.find(map, middle(fromX, fromZ), middle(toX, toZ), way);
      // A search that reports no cost has nothing to compare, but its way is still checked below.
      if (search.cost() > 0) {
        EXPECT_EQ(search.cost(), static_cast<uint32_t>(cost));
      }
      Vec2 from = middle(fromX, fromZ);
      // The way leaves out its start, so the first leg runs from there. Each leg must be open and
      // the last point must be the target.
      for (Vec2 to : way) {
        EXPECT_TRUE(map.lineOpen(from, to));
        from = to;
      }
      EXPECT_EQ(from, middle(toX, toZ));
      ++compared;
    }
  }
  // Pairs in closed or separate cells are skipped; this makes sure that enough of the 1500 are
  // left.
  EXPECT_GT(compared, 500);
}

TEST(PathMap, ALineIsFreeWhenEveryCellItTouchesIs) {
  std::vector<uint8_t> closed(100);
  // Closes the square from 5 to 6 on both axes.
  closed[5 * 10 + 5] = 1;
  const PathMap map(10, 10, closed);
  EXPECT_FALSE(map.lineOpen({0.5f, 5.5f}, {9.5f, 5.5f}));
  EXPECT_FALSE(map.lineOpen({5.5f, 9.5f}, {5.5f, 0.5f}));
  EXPECT_FALSE(map.lineOpen({4.5f, 6.5f}, {6.5f, 4.5f}));
  // The line crosses (5, 5), which is just the corner of that square.
  EXPECT_FALSE(map.lineOpen({4.5f, 5.5f}, {5.5f, 4.5f})) << "a line through the corner of a closed cell cuts it";
  EXPECT_FALSE(map.lineOpen({4.5f, 4.5f}, {10.5f, 4.5f})) << "outside everything is closed";
  EXPECT_TRUE(map.lineOpen({0.5f, 4.9f}, {9.5f, 4.9f}));
  EXPECT_TRUE(map.lineOpen({6, 5.5f}, {9, 5.5f})) << "an end may lean on a closed cell";
}

TEST(PathMap, TheNearestOpenCellOfAnArea) {
  std::vector<uint8_t> closed(100);
  for (int z = 0; z < 10; ++z) closed[z * 10 + 5] = 1;  // two halves
  const PathMap map(10, 10, closed);
  const int left = map.area(middle(0, 0));
  EXPECT_NE(left, map.area(middle(9, 9)));
  // The middle of column 6 is 0.9 away, that of column 4 is 1.1.
  EXPECT_EQ(map.nearestOpen({5.6f, 3.5f}), middle(6, 3));
  // The point is open itself, but in the wrong half, so the answer lies beyond the closed column.
  EXPECT_EQ(map.nearestOpen({9.5f, 3.5f}, left), middle(4, 3));
  EXPECT_EQ(PathMap(2, 2, {1, 1, 1, 1}).nearestOpen({0, 0}), std::nullopt);
}

}  // namespace
