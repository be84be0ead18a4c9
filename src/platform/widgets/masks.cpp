/*
 * Builds the quads of two covers that leave part of the screen visible, one with a soft
 * rectangular hole and one with an elliptic opening. Both take a rectangle from elsewhere in the
 * tree, convert it to their own coordinates and lay their geometry around it. build() stores the
 * converted rectangle in m_built, and changed() compares it with the present one, so a target that
 * moves or changes size is noticed. Without a target either is a plain sheet over its whole area.
 */
#include "platform/widgets/masks.h"

#include "platform/ground/description/class_registration.h"

#include <algorithm>
#include <cmath>

namespace platform {

namespace {

Vertex cornerAt(Vec2 at, Color color) { return {{at.x, at.y, 0}, {}, toColor8(color)}; }

Vec2 onCircle(float angle) { return {std::cos(angle), std::sin(angle)}; }

// Where the rectangle shows, seen from the mask.
Rect seenFrom(const SceneObject& mask, const WidgetRect& rect) {
  // Two opposite corners suffice as long as neither object is turned against the other. The
  // minimum and the absolute value keep the result upright when one of them is mirrored.
  const Rect own = rect.rect();
  const Mat4& world = rect.object().worldMatrix();
  const Vec3 low = mask.toLocal(world.point({own.x, own.y, 0}));
  const Vec3 high = mask.toLocal(world.point({own.x + own.width, own.y + own.height, 0}));
  return {std::min(low.x, high.x), std::min(low.y, high.y), std::abs(high.x - low.x), std::abs(high.y - low.y)};
}

}  // namespace

// ---- Soft mask

std::optional<Rect> SoftMask::hole() const {
  if (!m_hole) return std::nullopt;
  return seenFrom(object(), *m_hole);
}

// Around the hole a frame in which the darkness grows, with rounded corners; around that frame four plain bands.
void SoftMask::build(Quads& quads) {
  // Stored before the early return as well, so that having no hole also counts as built and
  // changed() stays false until one appears.
  m_built = hole();
  const Rect all = area();
  const Color8 dark = toColor8(color);
  if (!m_built) return quads.add(all, {}, dark);

  const float right = all.x + all.width, top = all.y + all.height;
  const Rect in = *m_built;
  const Rect out{in.x - softness, in.y - softness, in.width + 2 * softness, in.height + 2 * softness};
  // Held within the sheet, so that no band gets a negative width when the hole is near or beyond
  // an edge. On a sheet from 0 to 800, a hole at 10 of width 100 with a softness of 24 gives 0 and
  // 134: the left band vanishes and the right one is 666 wide.
  const float outLeft = clamp(out.x, all.x, right), outRight = clamp(out.x + out.width, all.x, right);
  const float outLow = clamp(out.y, all.y, top), outTop = clamp(out.y + out.height, all.y, top);
  // The side bands take the full height and the other two only the width between them. Overlapping
  // bands would show darker where a translucent colour is drawn twice.
  quads.add({all.x, all.y, outLeft - all.x, all.height}, {}, dark);
  quads.add({outRight, all.y, right - outRight, all.height}, {}, dark);
  quads.add({outLeft, all.y, outRight - outLeft, outLow - all.y}, {}, dark);
  quads.add({outLeft, outTop, outRight - outLeft, top - outTop}, {}, dark);

  // The same colour at alpha 0, so that only the opacity changes across the frame and not the hue.
  const Color clear = color.withAlpha(0);
  // a and b lie on the hole's edge and are clear; the outer two carry the full colour, and the
  // darkness grows between them.
  const auto soft = [&](Vec2 a, Vec2 b, Vec2 outerB, Vec2 outerA) {
    const std::span<Vertex> quad = quads.add();
    quad[0] = cornerAt(a, clear);
    quad[1] = cornerAt(b, clear);
    quad[2] = cornerAt(outerB, color);
    quad[3] = cornerAt(outerA, color);
  };
  const float inRight = in.x + in.width, inTop = in.y + in.height;
  const Vec2 corners[4] = {{inRight, inTop}, {in.x, inTop}, {in.x, in.y}, {inRight, in.y}};
  constexpr int pieces = 6;
  for (int i = 0; i < 4; ++i) {  // counter-clockwise from the upper right
    const Vec2 corner = corners[i], next = corners[(i + 1) % 4];
    // The diagonal of the corner's square: with a softness of 24 it leads 24 sideways and 24 up or
    // down.
    const Vec2 square = onCircle((static_cast<float>(i) + 0.5f) * pi / 2) * (softness * std::sqrt(2.0f));
    for (int piece = 0; piece < pieces; ++piece) {
      // Each corner is a quarter circle of six pieces of 15 degrees, beginning at 0, 90, 180 or
      // 270 degrees.
      const float angle = (static_cast<float>(i) + static_cast<float>(piece) / pieces) * pi / 2;
      const Vec2 a = corner + onCircle(angle) * softness, b = corner + onCircle(angle + pi / 2 / pieces) * softness;
      // The corner is given twice, which makes the quad a triangle, one slice of the fan.
      soft(corner, corner, b, a);
      const std::span<Vertex> rest = quads.add();  // between the arc and the square corner around it
      rest[0] = cornerAt(a, color);
      rest[1] = cornerAt(b, color);
      rest[2] = rest[3] = cornerAt(corner + square, color);
    }
    // The direction out of the side between this corner and the next: for the first, which runs
    // along the top from right to left, it is up.
    const Vec2 away = onCircle((static_cast<float>(i) + 1) * pi / 2) * softness;
    soft(corner, next, next + away, corner + away);
  }
}

// ---- Iris

std::optional<Rect> Iris::opening() const {
  if (!window) return std::nullopt;
  return seenFrom(object(), *window);
}

bool Iris::covers(Vec2 local) const {
  if (!Visual::covers(local)) return false;
  const std::optional<Rect> open = opening();
  // An opening without area covers everything, as build() then draws the whole sheet.
  if (!open || open->width <= 0 || open->height <= 0) return true;
  const Vec2 from = local - open->centre();
  // Scaled so that the ellipse becomes the unit circle. In an opening of 200 by 100, a point 50
  // right and 25 up of the centre gives 0.5 and lies inside; 100 right and 25 up gives 1.25 and is
  // covered.
  const float x = from.x * 2 / open->width, y = from.y * 2 / open->height;
  return x * x + y * y > 1;
}

void Iris::build(Quads& quads) {
  m_built = opening();
  const Rect all = area();
  if (!m_built || m_built->width <= 0 || m_built->height <= 0) return quads.add(all, {}, toColor8(color));

  // A ring from the opening's edge to a circle beyond every corner; what reaches off the cover is off the screen.
  const Vec2 centre = m_built->centre(), radius = m_built->size() * 0.5f;
  // On each axis the distance to the farther side, together the way to the farthest corner. A
  // centred opening on 800 by 600 gives 400 and 300, so a distance of 500 and a circle of 550.
  const Vec2 farthest{std::max(std::abs(all.x - centre.x), std::abs(all.x + all.width - centre.x)),
                      std::max(std::abs(all.y - centre.y), std::abs(all.y + all.height - centre.y))};
  // The circle is drawn with straight pieces that run slightly inside it; the extra tenth keeps
  // the corners covered all the same.
  const float beyond = length(farthest) * 1.1f;
  constexpr int pieces = 64;
  constexpr float edge = 2;  // pixels in which it goes from clear to covered
  // Two quads for each piece, eight corners in a row: first the soft edge, then the plain cover
  // outside it.
  const std::span<Vertex> corners = quads.add(pieces * 2);
  for (size_t i = 0; i < pieces; ++i) {
    const std::span<Vertex> soft = corners.subspan(i * 8, 4), plain = corners.subspan(i * 8 + 4, 4);
    for (size_t end = 0; end < 2; ++end) {
      const Vec2 way = onCircle(static_cast<float>(i + end) * 2 * pi / pieces);
      const Vec2 inner = centre + way * radius, covered = centre + way * (radius + Vec2{edge, edge});
      // An opening wider than the cover would reach past that circle; the ring's outer edge then
      // moves out with it instead of folding inwards.
      const Vec2 outer = centre + way * std::max({beyond, radius.x + edge, radius.y + edge});
      soft[end == 0 ? 0 : 1] = cornerAt(inner, color.withAlpha(0));
      soft[end == 0 ? 3 : 2] = cornerAt(covered, color);
      plain[end == 0 ? 0 : 1] = cornerAt(covered, color);
      plain[end == 0 ? 3 : 2] = cornerAt(outer, color);
    }
  }
}

}  // namespace platform

PLATFORM_CLASS(platform::Clip)
PLATFORM_CLASS(platform::SoftMask)
PLATFORM_CLASS(platform::Iris)
