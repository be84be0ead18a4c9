// Small geometry and arithmetic of the game's rules. "XY" in a name means the ground plane: x and z.
#pragma once

#include "platform/ground/basics/mathematics.h"

#include <cstdint>
#include <vector>

namespace UT_Math {

float ComputeLineLengthXY(platform::Vec3 kPoint1, platform::Vec3 kPoint2);
inline float ComputeLineLengthXYSqr(platform::Vec3 kPoint1, platform::Vec3 kPoint2) {
  const float x = kPoint1.x - kPoint2.x, z = kPoint1.z - kPoint2.z;
  return x * x + z * z;
}
bool IsPostionEqual(platform::Vec3 kLeft, platform::Vec3 kRight);  // to 0.00001 on each axis
platform::Vec3 ProjectVectorOnPlane(platform::Vec3 kPlaneNormal, platform::Vec3 kVector);
float GetPointToLineDistance(platform::Vec2 kLineP0, platform::Vec2 kLineP1, platform::Vec2 kPoint);  // unbounded line

platform::Vec3 CalculateBezierPoint(float t, platform::Vec3 p0, platform::Vec3 p1, platform::Vec3 p2,
                                    platform::Vec3 p3);
platform::Vec3 CalculateBezierPoint(float t, platform::Vec3 p0, platform::Vec3 p1, platform::Vec3 p2);

// The eighth of a circle, 0 to 7, in which a direction points for the main camera: 0 to its right, 2 towards it, 4 to
// its left, 6 away. Rounding can give 8, which acts like 0. Without a camera: 0.
int Compute2DPlanDirToCamera(platform::Vec3 kForwardDir);
// Above 0 when the first point is nearer to the main camera.
float ComputeZDiffInCameraSpace(platform::Vec3 kPoint1, platform::Vec3 kPoint2);

bool IsEqual(float fA, float fB);  // no tolerance worth the name
bool InRange(int iValue, int iMin, int iMax, bool bCloseLeft, bool bCloseRight);
bool InRange(float fValue, float fMin, float fMax, bool bCloseLeft, bool bCloseRight);

inline bool GetDigitalOnBinaryPos(uint32_t uiValue, int iPos) {
  return iPos >= 0 && iPos < 32 && (uiValue >> iPos & 1u) != 0;
}
// Changes nothing: it only tells whether there is such a bit.
inline bool SetDigitalOnBinaryPos(uint32_t, int iPos, bool) { return iPos >= 0 && iPos < 32; }

int Factorial(int n);  // wraps
int C_M_N(int m, int n);

// The four side codes of a dungeon chunk after a turn by 90, 180 or 270 degrees; anything else changes nothing.
std::vector<int> ComputeRotateChunkSide(std::vector<int> kChunkCode, int iAngle);

}  // namespace UT_Math

namespace UT_Extension {
platform::Vec2 Rotate(platform::Vec2 v, float degrees);  // counter-clockwise
}
