/*
 * Tests circles, fans and rectangles on the ground against a circle. The general overload picks
 * the test by the shape's stored kind; the fan test falls back on the segment test for its two
 * edges. Axes are taken as having length 1, since projections on them are used directly as
 * distances.
 */
#include "core/helpers/shapes.h"

#include "core/helpers/math_helper.h"
#include "platform/ground/description/description.h"
#include "platform/ground/system/log.h"

#include <cmath>

using platform::Vec2;
using platform::Vec3;

namespace UT_Math {

static Vec2 OnGround(Vec3 point) { return {point.x, point.z}; }

bool TestShapeCollision(const UT_ShapeBase& kShapeBase, const UT_Shape_Circle& kCircle) {
  // The kind must match the real type, as the casts below are unchecked.
  switch (kShapeBase._eShapeType) {
    case ShapeType::ST_CIRCLE: return TestShapeCollision(static_cast<const UT_Shape_Circle&>(kShapeBase), kCircle);
    case ShapeType::ST_RECT: return TestShapeCollision(static_cast<const UT_Shape_Rect&>(kShapeBase), kCircle);
    case ShapeType::ST_FAN: return TestShapeCollision(static_cast<const UT_Shape_Fan&>(kShapeBase), kCircle);
    default: break;
  }
  platform::logMessage(platform::LogKind::error, "Can't Test Shape With " + platform::enumText(kShapeBase._eShapeType));
  return false;
}

bool TestShapeCollision(const UT_Shape_Circle& kCircle1, const UT_Shape_Circle& kCircle2) {
  const float reach = kCircle1.fRadius + kCircle2.fRadius;
  // Comparing squares spares the root.
  return ComputeLineLengthXYSqr(kCircle1.kCenter, kCircle2.kCenter) < reach * reach;
}

bool TestLineCircleCollision(Vec2 kLineP0, Vec2 kLineP1, const UT_Shape_Circle& kCircle) {
  const Vec2 along = kLineP1 - kLineP0;
  const float lengthSquared = platform::dot(along, along);
  // A segment without length hits nothing, even inside the circle; this also avoids dividing by 0.
  if (!(lengthSquared > 0.0f)) return false;
  const Vec2 center = OnGround(kCircle.kCenter);
  // The clamp keeps the nearest point on the segment. From (0, 0) to (4, 0) with the center at (6,
  // 1), 24 / 16 = 1.5 becomes 1, so the distance is measured from (4, 0): squared 5, a miss for
  // radius 2, a hit for radius 3.
  const float share = platform::clamp01(platform::dot(center - kLineP0, along) / lengthSquared);
  const Vec2 away = kLineP0 + along * share - center;
  return platform::dot(away, away) <= kCircle.fRadius * kCircle.fRadius;
}

bool TestShapeCollision(const UT_Shape_Fan& kFan, const UT_Shape_Circle& kCircle) {
  if (ComputeLineLengthXY(kFan.kCenter, kCircle.kCenter) >= kFan.fRadius + kCircle.fRadius) return false;

  const Vec2 tip = OnGround(kFan.kCenter), axis = OnGround(kFan.kAxis);
  const Vec2 direction = platform::normalised(OnGround(kCircle.kCenter) - tip);
  // The clamp keeps rounding from pushing acos out of its domain, but also makes the smallest
  // angle about 8.1 degrees. A half opening below that never passes the next test, even for a
  // circle straight ahead.
  const float angle = std::acos(platform::clamp(platform::dot(direction, axis), -0.99f, 0.99f)) * 57.29578f;
  if (angle <= kFan.fAngle * 0.5f) return true;

  // The edges are as long as the axis, not as the radius.
  return TestLineCircleCollision(tip, tip + UT_Extension::Rotate(axis, kFan.fAngle * 0.5f), kCircle) ||
         TestLineCircleCollision(tip, tip + UT_Extension::Rotate(axis, kFan.fAngle * -0.5f), kCircle);
}

bool TestShapeCollision(const UT_Shape_Rect& kRect, const UT_Shape_Circle& kCircle) {
  const Vec2 offset = OnGround(kCircle.kCenter - kRect.kBase), axis = OnGround(kRect.kAxis);
  const float along = axis.x * offset.x + axis.y * offset.y;
  // With height 10 and radius 1, along may run from -1 to just under 11.
  if (along < -kCircle.fRadius || along >= kRect.fHeight + kCircle.fRadius) return false;
  // The cross product with an axis of length 1 is the sideways distance; the sign only tells the
  // side.
  const float across = std::fabs(axis.y * offset.x - axis.x * offset.y);
  return across < kRect.fHalfWidth + kCircle.fRadius;
}

}  // namespace UT_Math
