// The grid's cells in the world, and which of them obstacles close to whom: one map for each radius and each set of
// obstacles that counts, made when first needed.
#pragma once

#include "platform/battlefield/path_grid.h"
#include "platform/battlefield/path_map.h"
#include "platform/battlefield/solid.h"

#include <functional>
#include <memory>
#include <vector>

namespace platform {

class GridMaps {
public:
  // Beside the move modes: only obstacles that also stop bodies are closed to it.
  static constexpr uint32_t solid = 1u << 31;

  struct Obstacle {
    Solid solid;
    uint32_t closedTo;
  };
  void fit(const GridSettings&);
  void read(std::vector<Obstacle>, std::function<float(float x, float z)> groundHeight);

  // None when nothing is closed to these move modes.
  const PathMap* map(uint32_t modes, float radius);
  // A cell is open when its centre is far enough from all obstacles; this keeps every place in it so far away.
  Vec3 clearOfObstacles(uint32_t modes, float radius, Vec3 place);

  Vec2 toCells(Vec3 place) const;  // outside the grid the nearest place in it
  Vec3 toWorld(Vec2 cells) const;
  bool covers(Vec3 place) const;
  Vec3 nearestCovered(Vec3 place) const;  // at the same height

private:
  // What an obstacle covers on the ground plane: a turned rectangle, widened by a radius.
  struct Footprint {
    Vec2 centre, along, half;
    float radius = 0;
    Vec2 wayOut(Vec2 point) const;  // from the rectangle to the point; zero inside
  };
  static Footprint footprint(const Solid&);
  struct Clearance {  // of each cell's centre
    uint32_t modes;
    std::vector<float> away;  // from the nearest obstacle
    std::vector<uint16_t> nearest;
  };
  struct Map {
    uint32_t modes;
    int tenths;
    PathMap cells;
  };
  const Clearance& clearance(uint32_t modes);

  GridSettings m_settings;
  Vec2 m_low;
  std::vector<Obstacle> m_obstacles;
  std::vector<Footprint> m_footprints;  // of each obstacle
  uint32_t m_closedTo = 0;              // any move mode that an obstacle is closed to
  std::function<float(float, float)> m_groundHeight;
  std::vector<std::unique_ptr<Clearance>> m_clearances;
  std::vector<std::unique_ptr<Map>> m_maps;
};

}  // namespace platform
