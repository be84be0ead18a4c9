// A field of open and closed cells, and the shortest ways through it. Pure arithmetic over flat arrays; one unit is
// one cell, and the cell of a point is the whole part of its coordinates. A way never cuts the corner of a closed cell.
//
// It is a jump point search with the jumps measured ahead. Over open ground many ways are equally short, and one of
// them turns only where a wall ends. So the map measures once how far it is from each cell to the next such place, in
// each of the eight directions, and a search jumps from place to place without a look at the cells between.
#pragma once

#include "platform/ground/basics/mathematics.h"

#include <array>
#include <cstdint>
#include <optional>
#include <vector>

namespace platform {

class PathMap {
public:
  PathMap(int width, int height, const std::vector<uint8_t>& closed);  // row after row

  int width() const { return m_width; }
  int height() const { return m_height; }
  bool open(int x, int z) const { return m_rows.open(x, z); }  // one cell around it is closed
  bool open(Vec2 point) const;                                 // false outside
  bool lineOpen(Vec2 from, Vec2 to) const;                     // every cell that it touches
  int area(Vec2 point) const;                                  // points of one area reach each other; 0 in closed cells
  std::optional<Vec2> nearestOpen(Vec2 point, int area = 0) const;  // a cell's centre; 0: any area

private:
  friend class PathSearch;
  // How far one can go from a cell in each of the eight directions: n > 0: in n steps stands a cell where a shortest
  // way may turn; otherwise -n steps are open before a wall.
  using Reach = std::array<int16_t, 8>;
  static constexpr int fromNowhere = -1;  // the direction in which a way comes to its first cell

  int index(int x, int z) const { return (z + 1) * m_stride + x + 1; }
  int step(int direction) const;  // from the index of a cell to that of its neighbour
  template<class Go> void eachNextDirection(int cell, int came, Go go) const;
  void measureReach();
  void numberAreas();

  // One bit for each cell and for a closed border, so that a stretch of a row is looked at in one go.
  struct Rows {
    int words = 0;
    std::vector<uint64_t> closed;
    void make(int length, int count);
    bool open(int x, int row) const { return !(closed[word(x, row)] >> bit(x) & 1); }
    void setOpen(int x, int row) { closed[word(x, row)] &= ~(uint64_t{1} << bit(x)); }
    bool open(int row, int fromX, int toX) const;
    bool lineOpen(Vec2 from, Vec2 to) const;
    size_t word(int x, int row) const { return static_cast<size_t>(row + 1) * words + ((x + 1) >> 6); }
    static int bit(int x) { return (x + 1) & 63; }
  };

  int m_width, m_height, m_stride;
  Rows m_rows, m_columns;
  std::vector<Reach> m_reach;
  std::vector<int32_t> m_area;
};

// Searches ways; keeps its working memory for the next search.
class PathSearch {
public:
  // Both ends lie in open cells of one area. The way holds its turning points and ends on `to`.
  void find(const PathMap&, Vec2 from, Vec2 to, std::vector<Vec2>& way);
  uint32_t cost() const { return m_cost; }         // 5 for a straight step, 7 for a diagonal one; 0: a free line
  int nodesTaken() const { return m_nodesTaken; }  // by the last search

private:
  struct Node {
    uint32_t search = 0, cost = 0;
    int32_t parent = -1;
    int8_t direction = -1;
    bool done = false;
  };
  struct Candidate {
    uint32_t total;  // the least that a whole way through the cell can cost
    int32_t cell;
    bool operator>(const Candidate& other) const { return total > other.total; }
  };
  void reach(const PathMap&, int cell, int parent, uint32_t cost, int direction, int goalX, int goalZ);
  void pullStraight(const PathMap&, std::vector<Vec2>& way) const;

  std::vector<Node> m_nodes;
  std::vector<Candidate> m_heap;
  uint32_t m_search = 0;
  uint32_t m_cost = 0;
  int m_nodesTaken = 0;
};

}  // namespace platform
