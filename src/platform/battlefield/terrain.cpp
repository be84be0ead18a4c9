#include "platform/battlefield/terrain.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace platform {

namespace {
constexpr float farAway = std::numeric_limits<float>::max();
constexpr float seam = 0.0001f;  // neighbouring pieces leave no crack

Vec2 local(const TerrainPiece& piece, float x, float z) {
  const float dx = x - piece.place.x, dz = z - piece.place.z;
  return {dx * piece.cosine - dz * piece.sine, dx * piece.sine + dz * piece.cosine};
}

// The place among the heights: columns from -x on, rows from the far edge on.
Vec2 onGrid(const TerrainPiece& piece, Vec2 p) {
  return {(p.x + piece.half.x) * piece.density.x, (piece.half.y - p.y) * piece.density.y};
}

// Each square between four heights is two triangles.
float heightOnGrid(const TerrainPiece& piece, Vec2 g) {
  const int column = std::clamp(cut<int>(g.x), 0, piece.columns - 2),
            row = std::clamp(cut<int>(g.y), 0, piece.rows - 2);
  const float* h = piece.heights + row * piece.columns + column;
  const float u = clamp01(g.x - static_cast<float>(column)), v = clamp01(g.y - static_cast<float>(row));
  const float right = h[1], lower = h[piece.columns];
  if (u + v <= 1) return piece.place.y + piece.rise * (h[0] + (right - h[0]) * u + (lower - h[0]) * v);
  const float corner = h[piece.columns + 1];
  return piece.place.y + piece.rise * (corner + (lower - corner) * (1 - u) + (right - corner) * (1 - v));
}

float heightAt(const TerrainPiece& piece, Vec2 p) {
  return piece.heights ? heightOnGrid(piece, onGrid(piece, p)) : piece.place.y;
}

// Where a value that grows steadily along a ray next becomes whole.
struct WholeSteps {
  WholeSteps(float start, float perWay, float way) : m_start(start), m_perWay(perWay) {
    const float now = start + perWay * way;
    m_next = perWay > 0 ? std::floor(now) + 1 : std::ceil(now) - 1;
  }
  float next() const { return m_perWay == 0 ? farAway : (m_next - m_start) / m_perWay; }
  void pass(float way) {
    if (next() <= way) m_next += m_perWay > 0 ? 1 : -1;
  }

private:
  float m_start, m_perWay, m_next;
};
}  // namespace

TerrainPiece heightPiece(Vec3 place, float yaw, Vec2 size, const float* heights, int columns, int rows, float rise) {
  TerrainPiece piece;
  piece.place = place;
  piece.half = size * 0.5f;
  piece.rise = rise;
  piece.cosine = std::cos(radians(yaw));
  piece.sine = std::sin(radians(yaw));
  float low = 0, high = 0;
  if (columns > 1 && rows > 1) {
    piece.heights = heights;
    piece.columns = columns;
    piece.rows = rows;
    piece.density = {static_cast<float>(columns - 1) / size.x, static_cast<float>(rows - 1) / size.y};
    const auto [least, most] = std::minmax_element(heights, heights + columns * rows);
    low = std::min(*least * rise, *most * rise);
    high = std::max(*least * rise, *most * rise);
  }
  const float reachX = std::abs(piece.half.x * piece.cosine) + std::abs(piece.half.y * piece.sine) + seam;
  const float reachZ = std::abs(piece.half.x * piece.sine) + std::abs(piece.half.y * piece.cosine) + seam;
  piece.bounds = {{place.x - reachX, place.y + low - seam, place.z - reachZ},
                  {place.x + reachX, place.y + high + seam, place.z + reachZ}};
  return piece;
}

TerrainPiece solidPiece(const Solid& solid) {
  TerrainPiece piece;
  piece.isSolid = true;
  piece.solid = solid;
  piece.bounds = solid.bounds;
  return piece;
}

std::optional<float> meet(const TerrainPiece& piece, Vec3 from, Vec3 direction, float length) {
  if (!passes(piece.bounds, from, direction, length)) return {};
  if (piece.isSolid) return meet(piece.solid, from, direction, length);

  const Vec2 start = local(piece, from.x, from.z);
  const Vec2 perWay{direction.x * piece.cosine - direction.z * piece.sine,
                    direction.x * piece.sine + direction.z * piece.cosine};
  float enter = 0, leave = length;
  if (!narrow(start.x, perWay.x, -piece.half.x - seam, piece.half.x + seam, enter, leave) ||
      !narrow(start.y, perWay.y, -piece.half.y - seam, piece.half.y + seam, enter, leave))
    return {};

  const auto above = [&](float way) { return from.y + direction.y * way - heightAt(piece, start + perWay * way); };
  const auto crossing = [](float way, float before, float next, float after) -> std::optional<float> {
    if (before < 0 || after > 0 || (before == 0 && after == 0)) return {};
    return way + (next - way) * before / (before - after);
  };
  if (!piece.heights) return crossing(enter, above(enter), leave, above(leave));

  // Between two edges of triangles the surface is straight.
  const Vec2 grid = onGrid(piece, start);
  const Vec2 gridPerWay = onGrid(piece, start + perWay) - grid;
  WholeSteps steps[3] = {{grid.x, gridPerWay.x, enter},
                         {grid.y, gridPerWay.y, enter},
                         {grid.x + grid.y, gridPerWay.x + gridPerWay.y, enter}};
  float way = enter, before = above(enter);
  while (way < leave) {
    const float next = std::min({steps[0].next(), steps[1].next(), steps[2].next(), leave});
    for (WholeSteps& step : steps) step.pass(next);
    const float after = above(next);
    if (const auto found = crossing(way, before, next, after)) return found;
    way = std::max(way, next);
    before = after;
    if (next == leave) break;
  }
  return {};
}

void Terrain::lay(std::vector<TerrainPiece> pieces) {
  m_pieces = std::move(pieces);
  m_first.clear();
  m_inCell.clear();
  m_cellsX = m_cellsZ = 0;
  if (m_pieces.empty()) return;

  Box all = m_pieces[0].bounds;
  for (const TerrainPiece& piece : m_pieces) {
    all.low = {std::min(all.low.x, piece.bounds.low.x), 0, std::min(all.low.z, piece.bounds.low.z)};
    all.high = {std::max(all.high.x, piece.bounds.high.x), 0, std::max(all.high.z, piece.bounds.high.z)};
  }
  m_lowX = all.low.x;
  m_lowZ = all.low.z;
  m_cell = std::max(10.0f, std::max(all.high.x - all.low.x, all.high.z - all.low.z) / 250);
  m_cellsX = cut<int>((all.high.x - m_lowX) / m_cell) + 1;
  m_cellsZ = cut<int>((all.high.z - m_lowZ) / m_cell) + 1;

  std::vector<std::vector<uint16_t>> cells(static_cast<size_t>(m_cellsX) * m_cellsZ);
  for (size_t i = 0; i < m_pieces.size(); ++i) {
    const Box& box = m_pieces[i].bounds;
    for (int z = cut<int>((box.low.z - m_lowZ) / m_cell); z <= cut<int>((box.high.z - m_lowZ) / m_cell); ++z)
      for (int x = cut<int>((box.low.x - m_lowX) / m_cell); x <= cut<int>((box.high.x - m_lowX) / m_cell); ++x)
        cells[static_cast<size_t>(z) * m_cellsX + x].push_back(static_cast<uint16_t>(i));
  }
  for (const auto& cell : cells) {
    m_first.push_back(static_cast<uint32_t>(m_inCell.size()));
    m_inCell.insert(m_inCell.end(), cell.begin(), cell.end());
  }
  m_first.push_back(static_cast<uint32_t>(m_inCell.size()));
}

std::optional<Terrain::Found> Terrain::below(float x, float z, float from, uint32_t layers) const {
  const float cellX = (x - m_lowX) / m_cell, cellZ = (z - m_lowZ) / m_cell;
  if (!(cellX >= 0 && cellZ >= 0 && cellX < m_cellsX && cellZ < m_cellsZ)) return {};
  const int cell = cut<int>(cellZ) * m_cellsX + cut<int>(cellX);
  std::optional<Found> highest;
  for (uint32_t i = m_first[cell]; i < m_first[cell + 1]; ++i) {
    const TerrainPiece& piece = m_pieces[m_inCell[i]];
    if (!(piece.layers & layers)) continue;
    float height;
    if (piece.isSolid) {
      const auto way = platform::meet(piece.solid, Vec3{x, from, z}, Vec3{0, -1, 0}, farAway);
      if (!way) continue;
      height = from - *way;
    } else {
      const Vec2 p = local(piece, x, z);
      if (std::abs(p.x) > piece.half.x + seam || std::abs(p.y) > piece.half.y + seam) continue;
      height = heightAt(piece, p);
      if (height > from) continue;
    }
    if (!highest || height > highest->height) highest = Found{height, piece.id};
  }
  return highest;
}

std::optional<Terrain::Met> Terrain::meet(Vec3 from, Vec3 direction, float length, uint32_t layers) const {
  std::optional<Met> nearest;
  for (const TerrainPiece& piece : m_pieces) {
    if (!(piece.layers & layers)) continue;
    if (const auto way = platform::meet(piece, from, direction, nearest ? nearest->way : length))
      if (!nearest || *way < nearest->way) nearest = Met{*way, piece.id};
  }
  return nearest;
}

}  // namespace platform
