/*
 * Turns written or computed heights of a terrain piece into the grid that physics reads and the
 * mesh that is drawn. The parsing lay() hands its numbers to the other lay(), where refine() may
 * add points between them; then the terrain counter of the physics state is raised and showMesh()
 * builds the mesh from the same grid. Zero columns stand for a flat piece throughout.
 */
#include "platform/battlefield/ground.h"

#include "platform/battlefield/physics_state.h"
#include "platform/ground/basics/text.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/log.h"
#include "platform/ground/system/run.h"
#include "platform/picture/drawable.h"

#include <algorithm>

namespace platform {

PLATFORM_CLASS(Ground)

void Ground::created() {
  Collider::created();
  lay();
}

void Ground::lay() {
  m_heights.clear();
  m_columns = 0;
  bool sound = true;
  std::string_view lines = heights;
  for (std::string_view line; !(line = takePiece(lines, "\n")).empty();) {
    int inLine = 0;
    for (std::string_view piece; !(piece = takePiece(line)).empty(); ++inLine) {
      const auto height = numberIn<float>(piece);
      // A piece that is no number is stored as 0 so that counting goes on; the whole text is
      // dropped below.
      sound = sound && height;
      m_heights.push_back(height.value_or(0));
    }
    if (!m_columns) m_columns = inLine;
    sound = sound && (inLine == 0 || inLine == m_columns);
  }
  // A single row or column spans no cell, and showMesh() would divide by 0. Unsound text leaves a
  // flat piece.
  if (!sound || (m_columns && (m_columns < 2 || rows() < 2))) {
    logMessage(LogKind::error, "Ground of \"" + object().name +
                                 "\": its heights are no rows of equally many numbers, at least two by two");
    m_heights.clear();
    m_columns = 0;
  }
  lay(std::move(m_heights), m_columns);
}

void Ground::lay(std::vector<float> rows, int perRow) {
  m_heights = std::move(rows);
  m_columns = perRow;
  if (m_columns && fineness > 1) refine();
  // Physics compares this counter with the value its terrain was laid at, so the next question
  // lays it anew.
  ++single<Physics>().m_state->terrainChanges;
  showMesh();
}

namespace {

// The curve through b and c that comes from a and goes on to d.
float through(float a, float b, float c, float d, float t) {
  // Gives b at t = 0 and c at t = 1. Between them it can leave the range of the heights: 0, 0, 0,
  // 1 give -0.0625 at t = 0.5.
  return b + 0.5f * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));
}

}  // namespace

void Ground::refine() {
  // Four columns at fineness 3 become (4 - 1) * 3 + 1 = 10, the given ones at 0, 3, 6 and 9.
  // rows() must be read before m_heights is moved away.
  const int across = m_columns, deep = rows(), fineAcross = (across - 1) * fineness + 1,
            fineDeep = (deep - 1) * fineness + 1;
  const std::vector<float> coarse = std::move(m_heights);
  // Past the border the edge height repeats, since a curve needs neighbours on both sides.
  const auto given = [&](int column, int row) {
    return coarse[std::clamp(row, 0, deep - 1) * across + std::clamp(column, 0, across - 1)];
  };
  m_heights.clear();
  for (int row = 0; row < fineDeep; ++row)
    for (int column = 0; column < fineAcross; ++column) {
      const int x = column / fineness, z = row / fineness;
      const float u = static_cast<float>(column % fineness) / fineness,
                  v = static_cast<float>(row % fineness) / fineness;
      float lines[4];
      for (int i = 0; i < 4; ++i)
        lines[i] =
          through(given(x - 1, z + i - 1), given(x, z + i - 1), given(x + 1, z + i - 1), given(x + 2, z + i - 1), u);
      m_heights.push_back(through(lines[0], lines[1], lines[2], lines[3], v));
    }
  m_columns = fineAcross;
}

void Ground::showMesh() {
  auto* drawable = object().find<MeshDrawable>();
  if (!drawable) return;
  const int across = m_columns ? m_columns : 2, deep = m_columns ? rows() : 2;
  std::vector<Vec3> points;
  std::vector<Vec2> texturePoints;
  std::vector<int> triangles;
  for (int row = 0; row < deep; ++row)
    for (int column = 0; column < across; ++column) {
      const Vec2 share{static_cast<float>(column) / (across - 1), 1 - static_cast<float>(row) / (deep - 1)};
      const float height = m_columns ? m_heights[row * across + column] : 0;
      points.push_back(centre + Vec3{(share.x - 0.5f) * size.x, height, (share.y - 0.5f) * size.y});
      texturePoints.push_back(share);
      // The last row and column start no cell: 4 by 2 points make 3 cells, so 6 triangles.
      if (row + 1 == deep || column + 1 == across) continue;
      const int far = row * across + column, near = far + across;
      for (int corner : {near, far, far + 1, near, far + 1, near + 1}) triangles.push_back(corner);
    }
  drawable->mesh = Mesh::make();
  drawable->mesh->name = object().name;
  drawable->mesh->set(points, texturePoints, {}, triangles);
}

}  // namespace platform
