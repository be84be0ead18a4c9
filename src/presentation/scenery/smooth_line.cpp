/*
 * Samples a Catmull-Rom curve through a few points and measures the distance from a place to a
 * straight piece.
 */
#include "presentation/scenery/smooth_line.h"

#include <algorithm>

using platform::Vec2;

namespace {

// The curve from b to c that comes from a and goes on to d.
Vec2 Through(Vec2 a, Vec2 b, Vec2 c, Vec2 d, float t) {
  return b + (c - a + (a * 2 - b * 5 + c * 4 - d + ((b - c) * 3 + d - a) * t) * t) * (0.5f * t);
}

}  // namespace

std::vector<Vec2> SmoothLine(const std::vector<Vec2>& kPoints, int iSteps) {
  const int iCount = static_cast<int>(kPoints.size());
  // Beyond either end the end point repeats, which gives the first and last pieces the neighbours
  // they need.
  const auto At = [&](int i) { return kPoints[static_cast<size_t>(std::clamp(i, 0, iCount - 1))]; };
  std::vector<Vec2> kLine;
  for (int i = 0; i + 1 < iCount; ++i)
    for (int j = 0; j < iSteps; ++j)
      kLine.push_back(
        Through(At(i - 1), At(i), At(i + 1), At(i + 2), static_cast<float>(j) / static_cast<float>(iSteps)));
  // Each piece stops a step short of its end, so the last point is added here: 3 points with 5
  // steps give 11.
  if (iCount > 0) kLine.push_back(kPoints.back());
  return kLine;
}

float DistanceToSegment(Vec2 kPlace, Vec2 kFrom, Vec2 kTo) {
  const Vec2 kAlong = kTo - kFrom;
  const float fSquare = dot(kAlong, kAlong);
  // A piece without length counts as its starting point.
  return distance(kPlace,
                  kFrom + kAlong * (fSquare > 0 ? platform::clamp01(dot(kPlace - kFrom, kAlong) / fSquare) : 0));
}
