#include "platform/picture/line.h"

#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scene_object.h"

#include <algorithm>

namespace platform {

PLATFORM_CLASS(Line)

void Line::created() {
  if (materials.empty()) materials.push_back(standardMaterial("Plain"));
}

void Line::setCount(int count) {
  m_points.resize(std::max(count, 0));
  m_colors.resize(m_points.size());
}
void Line::setPoint(int index, Vec3 point) {
  if (index >= 0 && index < count()) m_points[index] = point;
}
Vec3 Line::point(int index) const { return index >= 0 && index < count() ? m_points[index] : Vec3{}; }
void Line::setColor(int piece, Color color) {
  if (piece >= 0 && piece < count()) m_colors[piece] = color;
}

Box Line::bounds() const {
  if (m_points.empty()) return boundsOf({}, object().worldMatrix());
  Box box{m_points[0], m_points[0]};
  for (Vec3 p : m_points) {
    box.low = {std::min(box.low.x, p.x), std::min(box.low.y, p.y), std::min(box.low.z, p.z)};
    box.high = {std::max(box.high.x, p.x), std::max(box.high.y, p.y), std::max(box.high.z, p.z)};
  }
  const Vec3 around{width * 0.5f, width * 0.5f, width * 0.5f};
  box = {box.low - around, box.high + around};
  return ownSpace ? boundsOf(box, object().worldMatrix()) : box;
}

// The direction across the ribbon at a point, half a width long, so that neighbouring pieces share their corners.
Vec3 Line::across(int index, const View& view) const {
  const Vec3 before = m_points[std::max(index - 1, 0)], after = m_points[std::min(index + 1, count() - 1)];
  const Vec3 towards = ownSpace ? Vec3{0, 0, -1} : view.flat ? -view.forward : view.position - m_points[index];
  return normalised(cross(after - before, towards)) * (width * 0.5f);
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
    quad[0] = {place.point(m_points[i] - side), {from, 0}, tint};
    quad[1] = {place.point(m_points[i] + side), {from, 1}, tint};
    quad[2] = {place.point(m_points[i + 1] + nextSide), {to, 1}, tint};
    quad[3] = {place.point(m_points[i + 1] - nextSide), {to, 0}, tint};
    side = nextSide;
  }
}

}  // namespace platform
