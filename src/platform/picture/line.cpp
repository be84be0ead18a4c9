#include "platform/picture/line.h"

#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scene_object.h"

#include <algorithm>

namespace platform {

PLATFORM_CLASS(Line)

void Line::created() {
  if (materials.empty()) materials.push_back(standardMaterial("Plain"));
  m_colors.resize(points.size());
}

void Line::setCount(int count) {
  points.resize(std::max(count, 0));
  m_colors.resize(points.size());
}
void Line::setPoint(int index, Vec3 point) {
  if (index >= 0 && index < count()) points[index] = point;
}
Vec3 Line::point(int index) const { return index >= 0 && index < count() ? points[index] : Vec3{}; }
void Line::setColor(int piece, Color color) {
  if (piece >= 0 && piece < count()) m_colors[piece] = color;
}

Box Line::bounds() const {
  if (points.empty()) return boundsOf({}, object().worldMatrix());
  Box box{points[0], points[0]};
  for (Vec3 p : points) {
    box.low = {std::min(box.low.x, p.x), std::min(box.low.y, p.y), std::min(box.low.z, p.z)};
    box.high = {std::max(box.high.x, p.x), std::max(box.high.y, p.y), std::max(box.high.z, p.z)};
  }
  const Vec3 around{width * 0.5f, width * 0.5f, width * 0.5f};
  box = {box.low - around, box.high + around};
  return ownSpace ? boundsOf(box, object().worldMatrix()) : box;
}

// From a point to the edge of the ribbon. Neighbouring pieces share their corners, which are mitred so that both keep
// their width; only very sharp ones get thinner.
Vec3 Line::across(int index, const View& view) const {
  const Vec3 in = normalised(points[index] - points[std::max(index - 1, 0)]);
  const Vec3 out = normalised(points[std::min(index + 1, count() - 1)] - points[index]);
  const Vec3 along = normalised(in + out);
  const float slant = std::max({dot(along, in), dot(along, out), 0.7f});
  const Vec3 towards = ownSpace ? Vec3{0, 0, -1} : view.flat ? -view.forward : view.position - points[index];
  return normalised(cross(along, towards)) * (width * 0.5f / slant);
}

void Line::draw(Brush& brush, const Material&) const {
  if (count() < 2) return;
  const auto corners = brush.quads(count() - 1);
  const Mat4 place = ownSpace ? object().worldMatrix() : Mat4{};
  Vec3 side = across(0, brush.view());
  for (int i = 0; i + 1 < count(); ++i) {
    const Vec3 nextSide = across(i + 1, brush.view());
    const float from = float(i) / (count() - 1), to = float(i + 1) / (count() - 1);
    const Color8 tint = toColor8(color * m_colors[i]);
    Vertex* quad = &corners[size_t(i) * 4];
    quad[0] = {place.point(points[i] - side), {from, 0}, tint};
    quad[1] = {place.point(points[i] + side), {from, 1}, tint};
    quad[2] = {place.point(points[i + 1] + nextSide), {to, 1}, tint};
    quad[3] = {place.point(points[i + 1] - nextSide), {to, 0}, tint};
    side = nextSide;
  }
}

}  // namespace platform
