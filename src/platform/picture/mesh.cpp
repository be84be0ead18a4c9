#include "platform/picture/mesh.h"

#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/log.h"
#include "platform/ground/system/run.h"
#include "platform/picture/authored.h"

#include <algorithm>
#include <cmath>

namespace platform {

PLATFORM_RESOURCE(Mesh)

MeshRef Mesh::make() { return std::make_shared<Mesh>(); }

void Mesh::changed() {
  ++m_version;
  m_bounds = m_points.empty() ? Box{} : Box{m_points[0], m_points[0]};
  for (Vec3 p : m_points) {
    m_bounds.low = {std::min(m_bounds.low.x, p.x), std::min(m_bounds.low.y, p.y), std::min(m_bounds.low.z, p.z)};
    m_bounds.high = {std::max(m_bounds.high.x, p.x), std::max(m_bounds.high.y, p.y), std::max(m_bounds.high.z, p.z)};
  }
  // The mean of the faces around each point; larger faces count more.
  m_normals.assign(m_points.size(), {});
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
  std::copy(points.begin(), points.end(), m_points.begin());
  changed();
  return true;
}

void Mesh::clear() {
  m_points.clear();
  m_texturePoints.clear();
  m_colors.clear();
  m_triangles.clear();
  changed();
}

Vertex Mesh::corner(size_t point) const {
  const Vec3 n = m_normals[point] * 127;
  return {m_points[point],
          m_texturePoints[point],
          m_colors[point],
          {0, 0, 0, 0},
          {cut<int8_t>(n.x), cut<int8_t>(n.y), cut<int8_t>(n.z), 0}};
}

// ---- Shapes

namespace {

struct Shape {
  std::vector<Vec3> points;
  std::vector<Vec2> texturePoints;
  std::vector<int> triangles;

  // A net of (across + 1) x (up + 1) points; place(u, v) gives where each stands, u and v from 0 to 1.
  template<class Place> void addNet(int across, int up, Place place) {
    const int first = static_cast<int>(points.size());
    for (int j = 0; j <= up; ++j)
      for (int i = 0; i <= across; ++i) {
        const Vec2 at{float(i) / across, float(j) / up};
        points.push_back(place(at.x, at.y));
        texturePoints.push_back(at);
      }
    for (int j = 0; j < up; ++j)
      for (int i = 0; i < across; ++i) {
        const int a = first + j * (across + 1) + i, b = a + across + 1;
        for (int corner : {a, b, b + 1, a, b + 1, a + 1}) triangles.push_back(corner);
      }
  }

  MeshRef mesh(std::string name) const {
    auto mesh = Mesh::make();
    mesh->name = std::move(name);
    mesh->set(points, texturePoints, {}, triangles);
    return mesh;
  }
};

Vec3 onSphere(float u, float v) {
  const float around = 2 * pi * u, up = pi * (v - 0.5f);
  return {-std::cos(up) * std::cos(around) * 0.5f, std::sin(up) * 0.5f, -std::cos(up) * std::sin(around) * 0.5f};
}

Shape plane(float width, float depth, int cells) {
  Shape shape;
  shape.addNet(cells, cells, [&](float u, float v) { return Vec3{(u - 0.5f) * width, 0, (v - 0.5f) * depth}; });
  return shape;
}

Shape box(Vec3 size) {
  Shape shape;
  const Vec3 half = size * 0.5f;
  for (const float side : {-1.0f, 1.0f}) {
    shape.addNet(1, 1, [&](float u, float v) { return half * Vec3{side * (1 - 2 * u), 2 * v - 1, side}; });
    shape.addNet(1, 1, [&](float u, float v) { return half * Vec3{side, 2 * v - 1, side * (2 * u - 1)}; });
    shape.addNet(1, 1, [&](float u, float v) { return half * Vec3{side * (2 * u - 1), side, 2 * v - 1}; });
  }
  return shape;
}

// Rolling country, higher towards its edges: the same for the same seed.
Shape hills(float width, float depth, float height, int cells, float seed) {
  Shape shape = plane(width, depth, cells);
  for (size_t i = 0; i < shape.points.size(); ++i) {
    const Vec2 at = shape.texturePoints[i];
    const float x = at.x * 9 + seed, z = at.y * 9 + seed * 0.7f;
    const float waves =
      std::sin(x) * std::cos(z * 1.3f) * 0.5f + std::sin(x * 2.3f + 1) * std::sin(z * 1.9f) * 0.25f + 0.4f;
    const float fromMiddle = length(Vec2{at.x - 0.5f, at.y - 0.5f}) * 2;
    shape.points[i].y = height * waves * clamp01((fromMiddle - 0.35f) * 1.8f);
  }
  return shape;
}

std::optional<Shape> shapeNamed(const Authored& file) {
  const std::string kind = file.text("shape");
  const Vec4 size = file.vec4("size", {1, 1, 1, 0});
  const int cells = std::clamp(file.whole("cells", 1), 1, 256);
  if (kind == "plane") return plane(size.x, size.z, cells);
  if (kind == "box") return box({size.x, size.y, size.z});
  if (kind == "hills") return hills(size.x, size.z, size.y, cells, file.number("seed"));
  Shape shape;
  if (kind == "sphere")
    shape.addNet(24, 12, [&](float u, float v) { return onSphere(u, v) * Vec3{size.x, size.y, size.z}; });
  else if (kind == "disc")
    shape.addNet(32, 1, [&](float u, float v) {
      return Vec3{std::cos(-2 * pi * u) * (1 - v) * size.x, 0, std::sin(-2 * pi * u) * (1 - v) * size.z} * 0.5f;
    });
  else return std::nullopt;
  return shape;
}

struct ReadyMeshes {
  MeshRef sphere;
};

template<class V> std::vector<V> grouped(const std::vector<float>& numbers) {
  constexpr size_t parts = sizeof(V) / sizeof(float);
  std::vector<V> values(numbers.size() / parts);
  std::copy_n(numbers.begin(), values.size() * parts, reinterpret_cast<float*>(values.data()));
  return values;
}

}  // namespace

MeshRef Mesh::sphere() {
  MeshRef& sphere = single<ReadyMeshes>().sphere;
  if (sphere) return sphere;
  Shape shape;
  shape.addNet(24, 12, onSphere);
  return sphere = shape.mesh("Sphere");
}

MeshRef Mesh::plane(float width, float depth, int cells) {
  return platform::plane(width, depth, std::max(cells, 1)).mesh("Plane");
}

MeshRef ResourceKind<Mesh>::read(const std::string& path, std::span<const uint8_t> bytes) {
  const std::optional<Authored> file = Authored::open(path, bytes, "mesh");
  if (!file) return nullptr;
  const std::string name = file->name();
  if (file->has("shape")) {
    const std::optional<Shape> shape = shapeNamed(*file);
    file->complainAboutUnread();
    if (!shape) file->complain("a shape is plane, box, hills, sphere or disc");
    return shape ? shape->mesh(name) : nullptr;
  }
  auto mesh = Mesh::make();
  mesh->name = name;
  std::vector<int> triangles;
  for (float index : file->numbers("triangles")) triangles.push_back(cut<int>(index));
  const bool whole = mesh->set(grouped<Vec3>(file->numbers("points")), grouped<Vec2>(file->numbers("texturePoints")),
                               grouped<Color>(file->numbers("colors")), triangles);
  file->complainAboutUnread();
  return whole ? mesh : nullptr;
}

}  // namespace platform

PLATFORM_RESOURCE(platform::Mesh)
