/*
 * Computes the progress of a motion from its share of time. eased() splits an Ease into a family
 * and a direction, and out() holds one curve for each family, from which the in and in-out forms
 * are mirrored.
 */
#include "platform/motion/ease.h"

#include "platform/ground/basics/mathematics.h"

#include <cmath>

namespace platform {
namespace {

// The out form of each family; the other two are mirrored from it.
float power(float t, int n) {
  float rest = 1;
  for (int i = 0; i < n; ++i) rest *= 1 - t;
  return 1 - rest;
}

float back(float t, float overshoot) {
  const float u = t - 1;
  return 1 + (overshoot + 1) * u * u * u + overshoot * u * u;
}

float elastic(float t, float period, float length) {
  // Swings within the whole motion: a length of 3 with a period of 0.5 gives 6.
  const float swings = period == 0 ? 1 / 0.3f : length / std::abs(period);
  return 1 - std::exp2(-10 * t) * std::cos(2 * pi * t * swings);
}

float bounce(float t) {
  // Four parabolas that meet at 1, since 7.5625 is 2.75 squared; their low points are 0, 0.75,
  // 0.9375 and 0.984375.
  if (t < 1 / 2.75f) return 7.5625f * t * t;
  if (t < 2 / 2.75f) return t -= 1.5f / 2.75f, 7.5625f * t * t + 0.75f;
  if (t < 2.5f / 2.75f) return t -= 2.25f / 2.75f, 7.5625f * t * t + 0.9375f;
  return t -= 2.625f / 2.75f, 7.5625f * t * t + 0.984375f;
}

// In the order of Ease, because eased() casts a number to it.
enum class Family { Quad, Cubic, Quart, Quint, Sine, Back, Elastic, Bounce };

float out(Family family, float t, float strength, float period, float length) {
  // The elastic formula only comes near 1 at the end, so both ends are set exactly.
  if (t <= 0) return 0;
  if (t >= 1) return 1;
  switch (family) {
    case Family::Quad: return power(t, 2);
    case Family::Cubic: return power(t, 3);
    case Family::Quart: return power(t, 4);
    case Family::Quint: return power(t, 5);
    case Family::Sine: return std::sin(t * pi / 2);
    case Family::Back: return back(t, strength);
    case Family::Elastic: return elastic(t, period, length);
    case Family::Bounce: return bounce(t);
  }
  return t;
}

}  // namespace

float eased(Ease ease, float t, float strength, float period, float length) {
  t = clamp01(t);
  if (ease == Ease::Linear || t == 0 || t == 1) return t;
  // After Linear the eases stand family by family: in, out, in and out.
  const int index = static_cast<int>(ease) - 1;
  // InOutSine has index 14: 14 / 3 is 4, Sine, and the remainder 2 means in and out.
  const auto family = static_cast<Family>(index / 3);
  const auto outAt = [&](float x) { return out(family, x, strength, period, length); };
  switch (index % 3) {
    case 0: return 1 - outAt(1 - t);
    case 1: return outAt(t);
    // InOutQuad gives 0.125 at 0.25 and 0.875 at 0.75.
    default: return t < 0.5f ? (1 - outAt(1 - 2 * t)) / 2 : 0.5f + outAt(2 * t - 1) / 2;
  }
}

}  // namespace platform
