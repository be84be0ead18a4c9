// Triangles that are kept: built by code and replaced in place.
#pragma once

#include "platform/ground/basics/mathematics.h"
#include "platform/picture/vertex.h"

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

namespace platform {

class Mesh;
using MeshRef = std::shared_ptr<Mesh>;
struct DeviceMesh;

class Mesh {
public:
  static MeshRef make();
  static MeshRef sphere();  // radius 0.5

  std::string name;
  // Three indices a triangle. A wrong count or an index beyond the points: an error, nothing changes. Texture points
  // may be empty; colours absent: white.
  bool set(std::span<const Vec3> points, std::span<const Vec2> texturePoints, std::span<const Color> colors,
           std::span<const int> triangles);
  bool movePoints(std::span<const Vec3>);  // as many as before; keeps the triangles
  Box bounds() const { return m_bounds; }

  const std::vector<Vec3>& points() const { return m_points; }
  const std::vector<Vec2>& texturePoints() const { return m_texturePoints; }
  const std::vector<Color8>& colors() const { return m_colors; }
  const std::vector<Vec3>& normals() const { return m_normals; }  // smooth, one a point
  const std::vector<int>& triangles() const { return m_triangles; }
  Vertex corner(size_t point) const;  // all that belongs to one point

private:
  friend class GlMeshes;
  void changed();
  std::vector<Vec3> m_points, m_normals;
  std::vector<Vec2> m_texturePoints;
  std::vector<Color8> m_colors;
  std::vector<int> m_triangles;
  Box m_bounds;
  int m_version = 0;  // grows with each change
  std::shared_ptr<DeviceMesh> m_device;
};

}  // namespace platform
