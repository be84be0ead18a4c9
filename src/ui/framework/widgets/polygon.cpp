/*
 * Builds the polygon as one quad per side, between the corner before and the present one.
 * DrawPolygon stores the shape and reports the change; build then measures the rectangle afresh,
 * because radius and ring width depend on its shorter edge.
 */
#include "ui/framework/widgets/polygon.h"

#include "platform/ground/description/class_registration.h"
#include "platform/widgets/widget_rect.h"

#include <algorithm>
#include <cmath>

using namespace platform;

PLATFORM_CLASS(UI_Polygon)

void UI_Polygon::DrawPolygon(int iSides) { DrawPolygon(iSides, {}); }

void UI_Polygon::DrawPolygon(int iSides, std::vector<float> kDistances, float fRotation) {
  sides = iSides;
  VerticesDistances = std::move(kDistances);
  rotation = fRotation;
  geometryChanged();
}

void UI_Polygon::_measure() {
  const Rect kArea = area();
  size = std::min(kArea.width, kArea.height);
  thickness = clamp(thickness, 0, size / 2);
}

void UI_Polygon::frame() { _measure(); }

void UI_Polygon::build(Quads& kQuads) {
  _measure();
  // Also keeps a negative count from becoming a huge size_t below.
  if (sides < 3) return;
  const size_t n = static_cast<size_t>(sides);
  // A list of another length, such as the empty one from DrawPolygon(int), is replaced by full
  // radii. Five sides need six values.
  if (VerticesDistances.size() != n + 1) VerticesDistances.assign(n + 1, 1);
  // The last corner lies a full turn after the first and must have its distance, or the outline
  // would not close.
  VerticesDistances[n] = VerticesDistances[0];

  kQuads.use(m_Texture);
  const Color8 kColor = toColor8(color);
  const float fPivot = rectOf(object())->pivot.x;
  Vec2 kLastOuter, kLastInner;
  for (size_t i = 0; i <= n; ++i) {
    // The pivot sets the radius: with 0.5, size 100 and distance 1, outer is -50 and inner, at
    // thickness 5, is -45. The minus puts a corner opposite its angle.
    const float fOuter = -fPivot * size * VerticesDistances[i], fInner = fOuter + thickness;
    const float fAngle = radians(static_cast<float>(i) * 360 / static_cast<float>(n) + rotation);
    const Vec2 kWay{std::cos(fAngle), std::sin(fAngle)};
    // When filled, the inner points fall on the centre and the quad becomes a triangle.
    const Vec2 kOuter = kWay * fOuter, kInner = fill ? Vec2{} : kWay * fInner;
    const Vec2 kPlaces[] = {kLastOuter, kOuter, kInner, fill ? Vec2{} : kLastInner};
    constexpr Vec2 kOnTexture[] = {{0, 1}, {1, 1}, {1, 0}, {0, 0}};
    if (i > 0) {  // the first corner only begins the ring
      const std::span<Vertex> kQuad = kQuads.add();
      for (size_t k = 0; k < 4; ++k) kQuad[k] = {{kPlaces[k].x, kPlaces[k].y, 0}, kOnTexture[k], kColor};
    }
    kLastOuter = kOuter;
    kLastInner = kInner;
  }
}
