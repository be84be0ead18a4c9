/*
 * Geometry, range tests and whole-number arithmetic without stored state; two functions also read
 * the main camera and answer 0 without one. The ground distance is the root of the squared one in
 * the header, the float range test takes its closed ends from IsEqual, and C_M_N is built from
 * Factorial.
 */
#include "core/helpers/math_helper.h"

#include "platform/ground/objects/scene_object.h"
#include "platform/picture/camera.h"

#include <algorithm>
#include <cmath>
#include <limits>

using platform::Vec2;
using platform::Vec3;

namespace UT_Math {

float ComputeLineLengthXY(Vec3 kPoint1, Vec3 kPoint2) { return std::sqrt(ComputeLineLengthXYSqr(kPoint1, kPoint2)); }

bool IsPostionEqual(Vec3 kLeft, Vec3 kRight) {
  return std::fabs(kLeft.x - kRight.x) < 0.00001f && std::fabs(kLeft.y - kRight.y) < 0.00001f &&
         std::fabs(kLeft.z - kRight.z) < 0.00001f;
}

// The normal must have length 1, since the dot product is taken as the height above the plane.
// With normal (0, 1, 0) the vector (3, 4, 0) loses 4 along y and becomes (3, 0, 0).
Vec3 ProjectVectorOnPlane(Vec3 kPlaneNormal, Vec3 kVector) {
  return kVector - kPlaneNormal * platform::dot(kVector, kPlaneNormal);
}

float GetPointToLineDistance(Vec2 kLineP0, Vec2 kLineP1, Vec2 kPoint) {
  const float run = kLineP1.x - kLineP0.x;
  // An upright line has no slope, and dividing by run would fail; the distance is then just the
  // gap in x.
  if (run == 0.0f) return std::fabs(kPoint.x - kLineP0.x);
  const float slope = (kLineP1.y - kLineP0.y) / run;
  const float intercept = (kLineP0.y * kLineP1.x - kLineP0.x * kLineP1.y) / run;
  return std::fabs(slope * kPoint.x - kPoint.y + intercept) / std::sqrt(slope * slope + 1.0f);
}

Vec3 CalculateBezierPoint(float t, Vec3 p0, Vec3 p1, Vec3 p2, Vec3 p3) {
  const float u = 1.0f - t;
  return p0 * (u * u * u) + p1 * (3.0f * u * u * t) + p2 * (3.0f * u * t * t) + p3 * (t * t * t);
}

Vec3 CalculateBezierPoint(float t, Vec3 p0, Vec3 p1, Vec3 p2) {
  const float u = 1.0f - t;
  return p0 * (u * u) + p1 * (2.0f * u * t) + p2 * (t * t);
}

int Compute2DPlanDirToCamera(Vec3 kForwardDir) {
  const platform::Camera* camera = platform::mainCamera();
  if (!camera) return 0;
  const Vec3 flat = platform::normalised(Vec3{kForwardDir.x, 0.0f, kForwardDir.z});
  float angle = platform::angleBetween(flat, camera->object().rightAxis());
  // The angle to the right axis can't tell ahead from behind, so directions away from the camera
  // are mirrored: straight away is 90, becomes 270, and 270 / 45 gives 6.
  if (platform::dot(flat, camera->object().forwardAxis()) > 0.0f) angle = 360.0f - angle;
  return platform::cut<int>(angle / 45.0f);
}

float ComputeZDiffInCameraSpace(Vec3 kPoint1, Vec3 kPoint2) {
  const platform::Camera* camera = platform::mainCamera();
  return camera ? camera->view().direction(kPoint1).z - camera->view().direction(kPoint2).z : 0.0f;
}

bool IsEqual(float fA, float fB) { return std::fabs(fA - fB) <= std::numeric_limits<float>::denorm_min(); }

bool InRange(int iValue, int iMin, int iMax, bool bCloseLeft, bool bCloseRight) {
  return (iMin < iValue && iValue < iMax) || (bCloseLeft && iValue == iMin) || (bCloseRight && iValue == iMax);
}

bool InRange(float fValue, float fMin, float fMax, bool bCloseLeft, bool bCloseRight) {
  return (fMin < fValue && fValue < fMax) || (bCloseLeft && IsEqual(fValue, fMin)) ||
         (bCloseRight && IsEqual(fValue, fMax));
}

int Factorial(int n) {
  // Unsigned, because signed overflow is undefined: 12! still fits, 13! wraps. For n of 1 or less
  // the loop is skipped and the result is 1.
  uint32_t product = 1;
  for (; n > 1; --n) product *= static_cast<uint32_t>(n);
  return static_cast<int>(product);
}

int C_M_N(int m, int n) {
  const int divisor = static_cast<int>(static_cast<uint32_t>(Factorial(m - n)) * static_cast<uint32_t>(Factorial(n)));
  // For m = 5, n = 2: 120 / (6 * 2) = 10. Wrapped factorials can make the divisor 0, hence the
  // test; 64 bits keep the lowest int divided by -1 from overflowing.
  return divisor == 0 ? 0 : static_cast<int>(static_cast<int64_t>(Factorial(m)) / divisor);
}

std::vector<int> ComputeRotateChunkSide(std::vector<int> kChunkCode, int iAngle) {
  const int turns = iAngle % 360;
  // Reverse iterators turn the list to the right: {1, 2, 3, 4} at 90 gives {4, 1, 2, 3}. 450
  // counts as 90, but negative angles change nothing.
  if (kChunkCode.size() == 4 && (turns == 90 || turns == 180 || turns == 270))
    std::rotate(kChunkCode.rbegin(), kChunkCode.rbegin() + turns / 90, kChunkCode.rend());
  return kChunkCode;
}

}  // namespace UT_Math

Vec2 UT_Extension::Rotate(Vec2 v, float degrees) {
  const float angle = degrees * 0.017453292f, cosine = std::cos(angle), sine = std::sin(angle);
  return {v.x * cosine - v.y * sine, v.x * sine + v.y * cosine};
}
