#include "platform/battlefield/solid.h"

#include <algorithm>
#include <cmath>

namespace platform {

namespace {
Vec3 least(Vec3 a, Vec3 b) { return {std::min(a.x, b.x), std::min(a.y, b.y), std::min(a.z, b.z)}; }
Vec3 most(Vec3 a, Vec3 b) { return {std::max(a.x, b.x), std::max(a.y, b.y), std::max(a.z, b.z)}; }

// Where between a (0) and b (1) the line comes nearest to the point.
float nearestOn(Vec3 a, Vec3 b, Vec3 point) {
  const Vec3 along = b - a;
  const float size = lengthSquared(along);
  return size > 0 ? clamp01(dot(point - a, along) / size) : 0;
}

Vec3 inBox(const Solid& box, Vec3 point) {  // the point as the box sees it
  const Vec3 p = point - box.centre;
  return {dot(p, box.axes[0]), dot(p, box.axes[1]), dot(p, box.axes[2])};
}

std::optional<float> meetSphere(Vec3 centre, float radius, Vec3 from, Vec3 direction, float length) {
  const Vec3 to = from - centre;
  const float b = dot(to, direction), c = dot(to, to) - radius * radius;
  const float d = b * b - c;
  if (c < 0 || d < 0) return {};
  const float way = -b - std::sqrt(d);
  if (way < 0 || way > length) return {};
  return way;
}

std::optional<float> meetRound(const Solid& s, float radius, Vec3 from, Vec3 direction, float length) {
  const Vec3 axis = s.b - s.a, to = from - s.a;
  const float axisSize = lengthSquared(axis);
  if (axisSize > 0) {
    const float axisDirection = dot(axis, direction), axisTo = dot(axis, to);
    const float a = axisSize - axisDirection * axisDirection;
    const float b = axisSize * dot(to, direction) - axisTo * axisDirection;
    const float c = axisSize * dot(to, to) - axisTo * axisTo - radius * radius * axisSize;
    const float d = b * b - a * c;
    if (d < 0) return {};
    if (a > 1e-6f * axisSize) {
      const float way = (-b - std::sqrt(d)) / a;
      const float height = axisTo + way * axisDirection;
      if (height > 0 && height < axisSize) {
        if (way < 0 || way > length) return {};
        return way;
      }
    }
  }
  const auto one = meetSphere(s.a, radius, from, direction, length);
  const auto other = axisSize > 0 ? meetSphere(s.b, radius, from, direction, length) : std::nullopt;
  return one && other ? std::min(*one, *other) : one ? one : other;
}

std::optional<float> meetBox(const Solid& box, Vec3 from, Vec3 direction, float length) {
  const Vec3 p = inBox(box, from);
  const Vec3 d{dot(direction, box.axes[0]), dot(direction, box.axes[1]), dot(direction, box.axes[2])};
  float enter = -1, leave = length;
  if (!narrow(p.x, d.x, -box.half.x, box.half.x, enter, leave) ||
      !narrow(p.y, d.y, -box.half.y, box.half.y, enter, leave) ||
      !narrow(p.z, d.z, -box.half.z, box.half.z, enter, leave) || enter < 0)
    return {};
  return enter;
}

// The distance along a line to something convex has one lowest place.
template<class Distance> float lowest(Distance distance) {
  constexpr float cut = 0.618034f;
  float low = 0, high = 1, one = 1 - cut, other = cut;
  float atOne = distance(one), atOther = distance(other);
  for (int i = 0; i < 18; ++i) {
    if (atOne < atOther) {
      high = other;
      other = one;
      atOther = atOne;
      atOne = distance(one = high - cut * (high - low));
    } else {
      low = one;
      one = other;
      atOne = atOther;
      atOther = distance(other = low + cut * (high - low));
    }
  }
  return std::min({atOne, atOther, distance(0.0f), distance(1.0f)});
}
}  // namespace

Solid roundSolid(Vec3 a, Vec3 b, float radius) {
  Solid solid;
  solid.a = a;
  solid.b = b;
  solid.radius = radius;
  solid.centre = (a + b) * 0.5f;
  const Vec3 around{radius, radius, radius};
  solid.bounds = {least(a, b) - around, most(a, b) + around};
  return solid;
}

Solid boxSolid(Vec3 centre, Vec3 half, Quat rotation) {
  Solid solid;
  solid.round = false;
  solid.centre = solid.a = solid.b = centre;
  solid.half = half;
  solid.axes[0] = rotation * Vec3{1, 0, 0};
  solid.axes[1] = rotation * Vec3{0, 1, 0};
  solid.axes[2] = rotation * Vec3{0, 0, 1};
  Vec3 reach;
  for (auto [axis, size] : {std::pair{solid.axes[0], half.x}, {solid.axes[1], half.y}, {solid.axes[2], half.z}})
    reach += Vec3{std::abs(axis.x), std::abs(axis.y), std::abs(axis.z)} * size;
  solid.bounds = {centre - reach, centre + reach};
  return solid;
}

bool narrow(float start, float perWay, float low, float high, float& enter, float& leave) {
  if (std::abs(perWay) < 1e-7f) return start >= low && start <= high;
  const float one = (low - start) / perWay, other = (high - start) / perWay;
  enter = std::max(enter, std::min(one, other));
  leave = std::min(leave, std::max(one, other));
  return enter <= leave;
}

bool passes(const Box& box, Vec3 from, Vec3 direction, float length) {
  float enter = 0, leave = length;
  return narrow(from.x, direction.x, box.low.x, box.high.x, enter, leave) &&
         narrow(from.z, direction.z, box.low.z, box.high.z, enter, leave) &&
         narrow(from.y, direction.y, box.low.y, box.high.y, enter, leave);
}

std::optional<float> meet(const Solid& solid, Vec3 from, Vec3 direction, float length) {
  if (!passes(solid.bounds, from, direction, length)) return {};
  return solid.round ? meetRound(solid, solid.radius, from, direction, length)
                     : meetBox(solid, from, direction, length);
}

std::optional<float> meet(const Solid& solid, Vec3 from, float radius, Vec3 direction, float length) {
  if (gap(solid, from) <= radius) return 0;
  if (solid.round) return meetRound(solid, solid.radius + radius, from, direction, length);
  // Go on by the free distance until the sphere touches the box or leaves it behind.
  float way = 0;
  for (int i = 0; i < 64 && way <= length; ++i) {
    const float free = gap(solid, from + direction * way) - radius;
    if (free < 0.0005f) return way;
    way += free;
  }
  return {};
}

float gap(const Solid& solid, Vec3 point, Vec3* normal) {
  if (solid.round) {
    const Vec3 out = point - (solid.a + (solid.b - solid.a) * nearestOn(solid.a, solid.b, point));
    if (normal) *normal = lengthSquared(out) > 0 ? normalised(out) : Vec3{1, 0, 0};
    return length(out) - solid.radius;
  }
  const Vec3 p = inBox(solid, point);
  const Vec3 beyond{std::abs(p.x) - solid.half.x, std::abs(p.y) - solid.half.y, std::abs(p.z) - solid.half.z};
  const Vec3 outside = most(beyond, {});
  const float away = length(outside);
  const Vec3 sign{p.x < 0 ? -1.0f : 1.0f, p.y < 0 ? -1.0f : 1.0f, p.z < 0 ? -1.0f : 1.0f};
  if (away > 0) {
    if (normal) {
      const Vec3 n = outside * sign / away;
      *normal = solid.axes[0] * n.x + solid.axes[1] * n.y + solid.axes[2] * n.z;
    }
    return away;
  }
  const float deepest = std::max({beyond.x, beyond.y, beyond.z});
  if (normal)
    *normal = deepest == beyond.x   ? solid.axes[0] * sign.x
              : deepest == beyond.z ? solid.axes[2] * sign.z
                                    : solid.axes[1] * sign.y;
  return deepest;
}

float gap(const Solid& round, const Solid& other) {
  if (round.a == round.b) return gap(other, round.a) - round.radius;
  return lowest([&](float t) { return gap(other, round.a + (round.b - round.a) * t); }) - round.radius;
}

Room roomOf(const Solid& solid) {
  const float radius = solid.round ? solid.radius : std::min(solid.half.x, solid.half.z);
  return {solid.centre.x, solid.centre.z, radius, solid.bounds.low.y, solid.bounds.high.y};
}

}  // namespace platform
