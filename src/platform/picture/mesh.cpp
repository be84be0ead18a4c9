/*
 * Keeps a triangle mesh as parallel lists, one entry a point, and derives the box and the normals
 * from them. set() and movePoints() check their input before the first write and then end in
 * changed(), which counts the version up and works out the derived values anew. corner() reads the
 * lists with one shared index, so all of them must stay as long as the points. The ready sphere is
 * built through the same set().
 */
#include "platform/picture/mesh.h"

#include "platform/ground/basics/text.h"
#include "platform/ground/system/log.h"
#include "platform/ground/system/run.h"

#include <algorithm>
#include <cmath>

namespace platform {

MeshRef Mesh::make() { return std::make_shared<Mesh>(); }

void Mesh::changed() {
  ++m_version;
  // The box starts at the first point, since starting at zero would pull the origin into a mesh
  // that lies far from it.
  m_bounds = m_points.empty() ? Box{} : Box{m_points[0], m_points[0]};
  for (Vec3 p : m_points) {
    m_bounds.low = {std::min(m_bounds.low.x, p.x), std::min(m_bounds.low.y, p.y), std::min(m_bounds.low.z, p.z)};
    m_bounds.high = {std::max(m_bounds.high.x, p.x), std::max(m_bounds.high.y, p.y), std::max(m_bounds.high.z, p.z)};
  }
  // The mean of the faces around each point; larger faces count more.
  m_normals.assign(m_points.size(), {});
  // The cross product is as long as twice the triangle's area, so adding it unnormalised does the
  // weighting. Indices are read unchecked here; set() has made sure of their count and range.
  for (size_t i = 0; i < m_triangles.size(); i += 3) {
    const int a = m_triangles[i], b = m_triangles[i + 1], c = m_triangles[i + 2];
    const Vec3 face = cross(m_points[b] - m_points[a], m_points[c] - m_points[a]);
    for (int corner : {a, b, c}) m_normals[corner] += face;
  }
  for (Vec3& normal : m_normals) normal = normalised(normal);
}

bool Mesh::set(std::span<const Vec3> points, std::span<const Vec2> texturePoints, std::span<const Color> colors,
               std::span<const int> triangles) {
  const int count = static_cast<int>(points.size());
  const auto fits = [&](size_t given) { return given == 0 || given == points.size(); };
  const bool inside = std::all_of(triangles.begin(), triangles.end(), [&](int i) { return i >= 0 && i < count; });
  if (!fits(texturePoints.size()) || !fits(colors.size()) || triangles.size() % 3 != 0 || !inside) {
    logMessage(LogKind::error, "Mesh " + name + ": points, texture points, colours and triangles don't fit together");
    return false;
  }
  m_points.assign(points.begin(), points.end());
  m_texturePoints.assign(texturePoints.begin(), texturePoints.end());
  // Missing texture points and colours are filled with default values, so that corner() finds an
  // entry in every list.
  m_texturePoints.resize(points.size());
  m_colors.assign(points.size(), {});
  std::transform(colors.begin(), colors.end(), m_colors.begin(), toColor8);
  m_triangles.assign(triangles.begin(), triangles.end());
  changed();
  return true;
}

bool Mesh::movePoints(std::span<const Vec3> points) {
  if (points.size() != m_points.size()) {
    logMessage(LogKind::error, "Mesh " + name + ": " + toText(uint64_t(points.size())) + " points can't replace " +
                                 toText(uint64_t(m_points.size())));
    return false;
  }
  // With the same count the old indices, colours and texture points still fit; only box and
  // normals must follow.
  std::copy(points.begin(), points.end(), m_points.begin());
  changed();
  return true;
}

// The normal's parts, from -1 to 1, are stretched to -127 to 127 to fit signed bytes. The point
// must be below the number of points.
Vertex Mesh::corner(size_t point) const {
  const Vec3 n = m_normals[point] * 127;
  return {m_points[point],
          m_texturePoints[point],
          m_colors[point],
          {0, 0, 0, 0},
          {cut<int8_t>(n.x), cut<int8_t>(n.y), cut<int8_t>(n.z), 0}};
}

namespace {

struct ReadyMeshes {
  MeshRef sphere;
};

}  // namespace

// A net of points, around and up.
MeshRef Mesh::sphere() {
  // Built at the first call and then shared, so a change made through one holder shows for all.
  MeshRef& sphere = single<ReadyMeshes>().sphere;
  if (sphere) return sphere;
  // That is 25 by 13 points: the last column lies on the first but has texture x 1 instead of 0,
  // so the picture closes without a seam.
  constexpr int across = 24, up = 12;
  std::vector<Vec3> points;
  std::vector<Vec2> texturePoints;
  std::vector<int> triangles;
  for (int j = 0; j <= up; ++j)
    for (int i = 0; i <= across; ++i) {
      const Vec2 at{float(i) / across, float(j) / up};
      const float around = 2 * pi * at.x, rise = pi * (at.y - 0.5f);
      points.push_back(Vec3{-std::cos(rise) * std::cos(around), std::sin(rise), -std::cos(rise) * std::sin(around)} *
                       0.5f);
      texturePoints.push_back(at);
      if (i == across || j == up) continue;
      // b lies one row above a. For j = 1, i = 2: a = 27, b = 52, and the triangles are 27, 52, 53
      // and 27, 53, 28.
      const int a = j * (across + 1) + i, b = a + across + 1;
      for (int corner : {a, b, b + 1, a, b + 1, a + 1}) triangles.push_back(corner);
    }
  sphere = make();
  sphere->name = "Sphere";
  sphere->set(points, texturePoints, {}, triangles);
  return sphere;
}

}  // namespace platform
