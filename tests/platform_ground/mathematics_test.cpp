/*
 * Checks the math helpers against values worked out by hand: float-to-integer cuts, rotations,
 * matrices, damping, curves and gradients. Rotation and matrix results are compared through
 * expectNear, which looks at the distance between two vectors. Plain numbers use exact equality
 * where the precise bits or limits matter and a tolerance elsewhere. The tests share no state, so
 * they can run in any order.
 */
#include "platform/ground/basics/mathematics.h"

#include <gtest/gtest.h>
#include <cmath>

namespace platform {
namespace {

constexpr float infinity = std::numeric_limits<float>::infinity();

void expectNear(Vec3 a, Vec3 b, float tolerance = 0.0001f) {
  EXPECT_LT(distance(a, b), tolerance) << a.x << " " << a.y << " " << a.z << " instead of " << b.x << " " << b.y << " "
                                       << b.z;
}

TEST(Cut, GoesTowardZeroAndStopsAtTheLimits) {
  EXPECT_EQ(cut<int>(2.9f), 2);
  EXPECT_EQ(cut<int>(-0.5f), 0);
  EXPECT_EQ(cut<int>(std::nanf("")), 0);
  EXPECT_EQ(cut<int>(3e9f), 2147483647);
  // The smallest int is written as a subtraction because 2147483648 does not fit an int literal.
  EXPECT_EQ(cut<int>(-infinity), -2147483647 - 1);
  EXPECT_EQ(cut<uint64_t>(-1.0f), 0u);
  EXPECT_EQ(cut<uint64_t>(infinity), ~uint64_t{0});
}

// The game's rules read these results; another order, double precision or a fused multiply-add changes them.
TEST(Arithmetic, IsSinglePrecisionInTheWrittenOrder) {
  volatile float sum = 6000, flat = 10, percent = 0.0001f;  // volatile: computed when the test runs
  // 6000 * 0.0001f + 1 rounds to just below 1.6, so ten times that stays under 16 and is cut to
  // 15.
  EXPECT_EQ(cut<int>(flat * (sum * percent + 1.0f)), 15);
  const int cells[] = {99, 199, 300, 399};
  for (int i = 0; i < 4; ++i) {
    volatile float width = static_cast<float>(3 * (i + 1));
    // On paper the quotients are 100, 200, 300 and 400. 0.3f is slightly more than 0.3, which
    // leaves three of them just below the whole number, while 300 is rounded back up.
    EXPECT_EQ(cut<int>(width * 10.0f / 0.3f), cells[i]);
  }
  volatile float third = 1538, grade = 1.1999999f;
  // Floats of this size lie half a unit apart, so 5126666.67 becomes 5126667 before the cut.
  EXPECT_EQ(cut<int>((third / 3.0f) * 10000.0f), 5126667);
  EXPECT_EQ(cut<int>(100.0f * grade), 119);
}

TEST(Rotation, IsLeftHanded) {
  expectNear(fromAngles({0, 90, 0}) * Vec3{0, 0, 1}, {1, 0, 0});
  EXPECT_LT((fromAngles({45, 0, 0}) * Vec3{0, 0, 1}).y, 0);
  const Vec3 all{30, 200, 70};
  // The combined rotation turns about z first, then x, then y.
  expectNear(fromAngles(all) * Vec3{1, 2, 3},
             fromAngles({0, all.y, 0}) * (fromAngles({all.x, 0, 0}) * (fromAngles({0, 0, all.z}) * Vec3{1, 2, 3})));
}

TEST(Rotation, GivesItsAnglesBack) {
  // At a pitch of 90 or 270, yaw and roll turn about the same axis, so these cases keep roll at 0
  // to have one answer.
  for (const Vec3 angles : {Vec3{0, 0, 0}, Vec3{330, 10, 200}, Vec3{80, 350, 0}, Vec3{90, 120, 0}, Vec3{270, 30, 0}})
    expectNear(fromAngles(angles).angles(), angles, 0.05f);
  // Negative angles come back as their equals between 0 and 360.
  expectNear(fromAngles({-30, -90, 0}).angles(), {330, 270, 0}, 0.05f);
}

TEST(Rotation, LooksAlongADirection) {
  // Straight up and straight down are included because an upright axis cannot be derived from them
  // in the usual way.
  for (const Vec3 way :
       {Vec3{0, 0, 1}, Vec3{0, 0, -1}, Vec3{1, 2, -3}, Vec3{0, 1, 0}, Vec3{0, -1, 0}, Vec3{-1, 0, 0.001f}})
    expectNear(lookAlong(way) * Vec3{0, 0, 1}, normalised(way));
  expectNear(lookAlong({1, 0, 1}) * Vec3{0, 1, 0}, {0, 1, 0});
}

TEST(Rotation, TurnsByAtMostTheGivenAngle) {
  const Quat from, to = fromAngles({0, 90, 0});
  expectNear(turnTowards(from, to, 30).angles(), {0, 30, 0}, 0.01f);
  // A step of 100 exceeds the 90 degrees left, so the result is the target itself, bit for bit.
  EXPECT_EQ(turnTowards(from, to, 100), to);
  expectNear(mix(from, to, 0.5f).angles(), {0, 45, 0}, 0.01f);
  expectNear((to * to.inverse()).angles(), {0, 0, 0}, 0.01f);
}

TEST(Matrix, PlacesAndTakesBack) {
  const Mat4 place = placed({5, 6, 7}, fromAngles({0, 90, 0}), {1, 1, 2});
  // Scale comes first, then turn, then move: (0, 0, 1) becomes (0, 0, 2), then (2, 0, 0), then (7,
  // 6, 7). A direction skips the move.
  expectNear(place.point({0, 0, 1}), {7, 6, 7});
  expectNear(place.direction({0, 0, 1}), {2, 0, 0});
  expectNear(place.inverse().point(place.point({1, 2, 3})), {1, 2, 3});
  expectNear((place * place.inverse()).point({1, 2, 3}), {1, 2, 3});
}

TEST(Vectors, WithoutLengthHaveNoDirection) {
  EXPECT_EQ(normalised(Vec3{}), Vec3{});
  // A length of a millionth already counts as none, which avoids blowing rounding noise up to a
  // full direction.
  EXPECT_EQ(normalised(Vec3{0.000001f, 0, 0}), Vec3{});
  EXPECT_EQ(angleBetween(Vec3{}, Vec3{1, 0, 0}), 0);
  EXPECT_NEAR(angleBetween(Vec2{1, 0}, Vec2{-2, 0}), 180, 0.001f);
}

TEST(Mixing, ClampsAndTakesTheShorterArc) {
  EXPECT_EQ(mix(2.0f, 4.0f, 7.0f), 4);
  // Halfway from 350 to 10 may come out as 0 or 360; the remainder accepts both.
  EXPECT_NEAR(std::fmod(mixAngle(350, 10, 0.5f), 360.0f), 0, 0.001f);
  // The short way from 10 to 350 is 20 degrees down, and a quarter of it leads to 5.
  EXPECT_NEAR(mixAngle(10, 350, 0.25f), 5, 0.001f);
}

TEST(Damping, ReachesItsTargetAndNeverPassesIt) {
  // The starting velocity is far too high for a distance of 10, which tempts the value to
  // overshoot.
  float value = 0, velocity = 500;
  for (int i = 0; i < 200; ++i) {
    value = damped(value, 10, velocity, 0.2f, 0.02f);
    ASSERT_LE(value, 10);
  }
  EXPECT_NEAR(value, 10, 0.001f);
}

TEST(CurveOverTime, IsSmoothBetweenItsKeys) {
  Curve curve;
  EXPECT_EQ(curve.at(3), 0);
  curve.add(0.5f, 1);
  EXPECT_EQ(curve.at(-7), 1);
  // The keys arrive out of order on purpose; the curve has to sort them by time.
  curve.add(1, 0);
  curve.add(0, 0);
  const float points[][2] = {{0.5f, 1}, {0.25f, 0.5f}, {-1, 0}, {infinity, 0}, {-infinity, 0}};
  for (const auto& point : points) EXPECT_FLOAT_EQ(curve.at(point[0]), point[1]) << point[0];

  Curve other;
  other.add(0, 0.25f);
  other.add(0.65f, 0.005f);
  other.add(1, 1);
  // Halfway between two keys lies their mean: (0.25 + 0.005) / 2 = 0.1275, and (0.005 + 1) / 2 =
  // 0.5025 below.
  EXPECT_NEAR(other.at(0.325f), 0.1275f, 0.00001f);
  EXPECT_NEAR(other.at(0.825f), 0.5025f, 0.00001f);
}

TEST(CurveOverTime, CanBeStraightAndStepped) {
  Curve curve;
  curve.add(0, 0);
  // Two keys at the same time make a step: the curve climbs towards 4 and has the later key's 10
  // at time 1 itself.
  curve.add(1, 4);
  curve.add(1, 10);
  curve.add(2, 10);
  curve.makeLinear();
  EXPECT_FLOAT_EQ(curve.at(0.25f), 1);
  EXPECT_FLOAT_EQ(curve.at(1), 10);
}

TEST(GradientOverTime, MixesColourAndAlphaApart) {
  Gradient gradient;
  EXPECT_EQ(gradient.at(0.3f), (Color{1, 1, 1, 1}));
  gradient.colors = {{0, {1, 0, 0, 1}}, {1, {0, 0, 1, 1}}};
  gradient.alphas = {{0.5f, 1}, {1, 0}};
  EXPECT_EQ(gradient.at(0.5f), (Color{0.5f, 0, 0.5f, 1}));
  EXPECT_FLOAT_EQ(gradient.at(0.75f).a, 0.5f);
  // Past the last keys the alpha is 0 from its own list, although the blue colour key carries a 1.
  EXPECT_EQ(gradient.at(9), (Color{0, 0, 1, 0}));
}

}  // namespace
}  // namespace platform
