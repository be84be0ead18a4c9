// The pieces of terrain as they lie in the world, found by square cells, so that the height below a point costs one
// look into a cell and one triangle. Pure arithmetic over flat arrays.
#pragma once

#include "platform/battlefield/solid.h"

#include <cstdint>
#include <optional>
#include <vector>

namespace platform {

// A rectangle of heights, or a solid that one can stand on.
struct TerrainPiece {
  int id = 0;           // the caller's
  uint32_t layers = 1;  // a question names the layers it means
  bool isSolid = false;
  Solid solid;
  Vec3 place;                  // of the rectangle's middle
  float cosine = 1, sine = 0;  // its turn about the vertical axis
  Vec2 half{5, 5};
  const float* heights = nullptr;  // far row first; none: flat
  int columns = 0, rows = 0;
  Vec2 density;    // heights for each unit of length
  float rise = 1;  // scale of the heights
  Box bounds;
};
TerrainPiece heightPiece(Vec3 place, float yaw, Vec2 size, const float* heights, int columns, int rows, float rise);
TerrainPiece solidPiece(const Solid&);

class Terrain {
public:
  struct Found {
    float height;
    int piece;  // its id
  };

  void lay(std::vector<TerrainPiece> pieces);
  const std::vector<TerrainPiece>& pieces() const { return m_pieces; }

  // The highest surface at or below `from`.
  std::optional<Found> below(float x, float z, float from, uint32_t layers) const;
  // Where a ray goes through a surface from above.
  struct Met {
    float way;
    int piece;
  };
  std::optional<Met> meet(Vec3 from, Vec3 direction, float length, uint32_t layers) const;

private:
  std::vector<TerrainPiece> m_pieces;
  float m_lowX = 0, m_lowZ = 0, m_cell = 10;
  int m_cellsX = 0, m_cellsZ = 0;
  std::vector<uint32_t> m_first;  // of each cell, into m_inCell
  std::vector<uint16_t> m_inCell;
};

// Where the ray goes through the piece's surface from above.
std::optional<float> meet(const TerrainPiece&, Vec3 from, Vec3 direction, float length);

}  // namespace platform
