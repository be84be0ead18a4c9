/*
 * Checks which shapes overlap on the ground plane, and the small calculations for angles,
 * distances, ranges and bits. Most cases lie on a border, because shapes that merely touch mostly
 * don't count as overlapping.
 */
#include "core/helpers/shapes.h"

#include "core/helpers/math_helper.h"
#include "harness/test_run.h"
#include "platform/picture/camera.h"

#include <gtest/gtest.h>
#include <cmath>

namespace {

using platform::Vec3;
using namespace UT_Math;

// The shapes are compared by x and z; the height of 7 must make no difference.
UT_Shape_Circle Circle(float x, float z, float radius) { return {Vec3{x, 7, z}, radius}; }

TEST(Shapes, circlesOverlapButDoNotTouch) {
  // The centres are 2 apart, exactly the sum of the radii, which is not yet an overlap.
  EXPECT_FALSE(TestShapeCollision(Circle(0, 0, 1), Circle(2, 0, 1)));
  EXPECT_TRUE(TestShapeCollision(Circle(0, 0, 1), Circle(1.999f, 0, 1)));
}

TEST(Shapes, rectanglesAreWidenedByTheRadiusOnEverySide) {
  UT_Shape_Rect rect;
  rect.kAxis = {0, 0, 1};
  rect.fHalfWidth = 1;
  rect.fHeight = 4;
  // Passed as the base type, so the real shape must be recognised at run time.
  const UT_ShapeBase& shape = rect;
  // The rectangle runs from z 0 to 4. Widened by 0.5, its near border at -0.5 still counts, while
  // the far one at 4.5 does not.
  EXPECT_TRUE(TestShapeCollision(shape, Circle(0, -0.5f, 0.5f)));
  EXPECT_FALSE(TestShapeCollision(shape, Circle(0, 4.5f, 0.5f)));
  // The corner at (1, 4) is about 0.57 away, more than the radius, but the widened rectangle
  // covers the point.
  EXPECT_TRUE(TestShapeCollision(shape, Circle(1.4f, 4.4f, 0.5f)));  // the corner is not rounded
  EXPECT_FALSE(TestShapeCollision(shape, Circle(1.5f, 2, 0.5f)));
}

TEST(Shapes, fansReachAheadOfTheirTip) {
  UT_Shape_Fan fan;
  fan.kAxis = {0, 0, 1};
  fan.fRadius = 5;
  fan.fAngle = 90;
  EXPECT_TRUE(TestShapeCollision(fan, Circle(0, 3, 1)));
  EXPECT_FALSE(TestShapeCollision(fan, Circle(0, -3, 1)));
  EXPECT_FALSE(TestShapeCollision(fan, Circle(0, 6, 1)));
  // The centre lies some 77 degrees off the axis, outside the 45 on each side, but only 0.495 from
  // the edge line, less than the radius.
  EXPECT_TRUE(TestShapeCollision(fan, Circle(0.9f, 0.2f, 0.5f)));  // beside it, on an edge
  EXPECT_FALSE(TestShapeCollision(UT_ShapeBase(), Circle(0, 0, 1)));
}

// Each quarter turn moves the last side to the front. 450 acts as 90, and a negative angle changes
// nothing.
TEST(MathHelper, turnsTheSidesOfAChunk) {
  const std::vector<int> sides{1, 2, 3, 4};
  EXPECT_EQ(ComputeRotateChunkSide(sides, 90), (std::vector{4, 1, 2, 3}));
  EXPECT_EQ(ComputeRotateChunkSide(sides, 180), (std::vector{3, 4, 1, 2}));
  EXPECT_EQ(ComputeRotateChunkSide(sides, 270), (std::vector{2, 3, 4, 1}));
  EXPECT_EQ(ComputeRotateChunkSide(sides, 450), (std::vector{4, 1, 2, 3}));
  EXPECT_EQ(ComputeRotateChunkSide(sides, -90), sides);
}

TEST(MathHelper, seesDirectionsInEighthsOfACircle) {
  TestRun run;
  // There is no camera yet, so the answer is 0; with the camera below the same direction gives 4.
  EXPECT_EQ(Compute2DPlanDirToCamera({-1, 0, 0}), 0);
  auto& camera = platform::makeObject("Camera").add<platform::Camera>();
  camera.isMain = true;
  camera.object().setRotation(platform::fromAngles({30, 0, 0}));
  // The sectors run from +x by way of -z, and neither the camera's tilt nor the height of a
  // direction shifts them.
  const std::pair<Vec3, int> cases[] = {{{1, 0, 0}, 0}, {{0, 3, -1}, 2}, {{-1, 0, 0}, 4}, {{0, 0, 1}, 6}};
  for (const auto& [direction, sector] : cases) EXPECT_EQ(Compute2DPlanDirToCamera(direction), sector);
  EXPECT_GT(ComputeZDiffInCameraSpace({0, 0, 1}, {0, 0, 5}), 0);
}

TEST(MathHelper, measuresAndCounts) {
  // The line goes through the first two points and the third is measured. It has no ends: (3, 9)
  // lies beyond the second point and is still 2 away.
  EXPECT_FLOAT_EQ(GetPointToLineDistance({0, 0}, {2, 2}, {2, 0}), std::sqrt(2.0f));
  EXPECT_FLOAT_EQ(GetPointToLineDistance({1, 0}, {1, 5}, {3, 9}), 2);
  // The two flags say whether the lower and the upper bound belong to the range.
  EXPECT_FALSE(InRange(5, 5, 10, false, true));
  EXPECT_TRUE(InRange(10.0f, 5.0f, 10.0f, false, true));
  EXPECT_TRUE(GetDigitalOnBinaryPos(0x80000000u, 31));
  EXPECT_FALSE(GetDigitalOnBinaryPos(~0u, 32));
  EXPECT_FALSE(GetDigitalOnBinaryPos(~0u, -1));
  EXPECT_EQ(C_M_N(5, 2), 10);
  EXPECT_EQ(C_M_N(60, 20), 0);  // the product wraps to 0
}

}  // namespace
