// Areas on the ground and what overlaps them. Height is ignored everywhere. Fans and rectangles are tuned to the
// game's feel: rectangles have no rounded corners, and a fan needs an angle of 17 degrees or more.
#pragma once

#include "platform/ground/basics/mathematics.h"

enum class ShapeType { ST_NONE, ST_CIRCLE, ST_RECT, ST_FAN };
BOOST_DESCRIBE_ENUM(ShapeType, ST_NONE, ST_CIRCLE, ST_RECT, ST_FAN)

struct UT_ShapeBase {
  ShapeType _eShapeType = ShapeType::ST_NONE;
};

struct UT_Shape_Circle : UT_ShapeBase {
  UT_Shape_Circle() : UT_ShapeBase{ShapeType::ST_CIRCLE} {}
  UT_Shape_Circle(platform::Vec3 center, float radius) : UT_Shape_Circle() {
    kCenter = center;
    fRadius = radius;
  }
  void Clone(UT_Shape_Circle& kShape) const { kShape = *this; }
  platform::Vec3 kCenter;
  float fRadius = 0;
};

struct UT_Shape_Fan : UT_ShapeBase {
  UT_Shape_Fan() : UT_ShapeBase{ShapeType::ST_FAN} {}
  void Clone(UT_Shape_Fan& kShape) const { kShape = *this; }
  platform::Vec3 kCenter;  // the tip
  platform::Vec3 kAxis;    // the middle direction, of length 1
  float fRadius = 0;
  float fAngle = 0;  // the whole opening, in degrees
};

struct UT_Shape_Rect : UT_ShapeBase {
  UT_Shape_Rect() : UT_ShapeBase{ShapeType::ST_RECT} {}
  void Clone(UT_Shape_Rect& kShape) const { kShape = *this; }
  platform::Vec3 kBase;  // the middle of the near edge
  platform::Vec3 kAxis;  // the direction in which it extends, of length 1
  float fHalfWidth = 0;
  float fHeight = 0;  // along the axis
};

BOOST_DESCRIBE_STRUCT(UT_ShapeBase, (), (_eShapeType))
BOOST_DESCRIBE_STRUCT(UT_Shape_Circle, (UT_ShapeBase), (kCenter, fRadius))
BOOST_DESCRIBE_STRUCT(UT_Shape_Fan, (UT_ShapeBase), (kCenter, kAxis, fRadius, fAngle))
BOOST_DESCRIBE_STRUCT(UT_Shape_Rect, (UT_ShapeBase), (kBase, kAxis, fHalfWidth, fHeight))

namespace UT_Math {

bool TestShapeCollision(const UT_ShapeBase& kShapeBase, const UT_Shape_Circle& kCircle);    // by the shape's kind
bool TestShapeCollision(const UT_Shape_Circle& kCircle1, const UT_Shape_Circle& kCircle2);  // touching is no overlap
bool TestShapeCollision(const UT_Shape_Fan& kFan, const UT_Shape_Circle& kCircle);
bool TestShapeCollision(const UT_Shape_Rect& kRect, const UT_Shape_Circle& kCircle);
// A segment on the ground plane (x, z); touching counts.
bool TestLineCircleCollision(platform::Vec2 kLineP0, platform::Vec2 kLineP1, const UT_Shape_Circle& kCircle);

}  // namespace UT_Math
