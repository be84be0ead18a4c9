#include "platform/ground/basics/mathematics.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <utility>

namespace platform {

namespace {

constexpr float shortest = 0.00001f;  // below this a vector has no direction

float wrapped(float degrees) {  // into [0, 360)
  float turned = std::fmod(degrees, 360.0f);
  if (turned < 0) turned += 360.0f;
  return turned >= 360.0f ? 0.0f : turned;
}

float dot(Quat a, Quat b) { return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w; }

Quat normalisedQuat(Quat q) {
  const float size = std::sqrt(dot(q, q));
  return size < shortest ? Quat{} : Quat{q.x / size, q.y / size, q.z / size, q.w / size};
}

// The rotation whose axes are x, y and z, which stand at right angles.
Quat fromAxes(Vec3 x, Vec3 y, Vec3 z) {
  const float trace = x.x + y.y + z.z;
  if (trace > 0) {
    const float s = std::sqrt(trace + 1.0f) * 2.0f;
    return {(y.z - z.y) / s, (z.x - x.z) / s, (x.y - y.x) / s, 0.25f * s};
  }
  if (x.x >= y.y && x.x >= z.z) {
    const float s = std::sqrt(1.0f + x.x - y.y - z.z) * 2.0f;
    return {0.25f * s, (x.y + y.x) / s, (z.x + x.z) / s, (y.z - z.y) / s};
  }
  if (y.y >= z.z) {
    const float s = std::sqrt(1.0f + y.y - x.x - z.z) * 2.0f;
    return {(x.y + y.x) / s, 0.25f * s, (y.z + z.y) / s, (z.x - x.z) / s};
  }
  const float s = std::sqrt(1.0f + z.z - x.x - y.y) * 2.0f;
  return {(z.x + x.z) / s, (y.z + z.y) / s, 0.25f * s, (x.y - y.x) / s};
}

template<class V> float angleOf(V a, V b) {
  const float sizes = length(a) * length(b);
  if (sizes < shortest * shortest) return 0;
  return degrees(std::acos(clamp(dot(a, b) / sizes, -1.0f, 1.0f)));
}

// The value at a time of keys that stand in order; the end values outside them.
template<class Keys, class Mix> auto between(const Keys& keys, float time, Mix mixed) {
  const auto next =
    std::upper_bound(keys.begin(), keys.end(), time, [](float t, const auto& key) { return t < key.time; });
  if (next == keys.begin()) return mixed(keys.front(), keys.front(), 0.0f);
  if (next == keys.end()) return mixed(keys.back(), keys.back(), 0.0f);
  const auto& from = *(next - 1);
  return mixed(from, *next, (time - from.time) / (next->time - from.time));
}

}  // namespace

Color8 toColor8(Color c) {
  const auto part = [](float v) { return cut<uint8_t>(clamp01(v) * 255.0f + 0.5f); };
  return {part(c.r), part(c.g), part(c.b), part(c.a)};
}

Color toColor(Color8 c) { return {c.r / 255.0f, c.g / 255.0f, c.b / 255.0f, c.a / 255.0f}; }

std::optional<Color> readHexColor(std::string_view text) {
  if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return std::nullopt;
  uint32_t digits = 0;
  const char* const last = text.data() + text.size();
  const auto [end, error] = std::from_chars(text.data() + 1, last, digits, 16);
  if (error != std::errc{} || end != last) return std::nullopt;
  if (text.size() == 7) digits = digits << 8 | 0xff;
  return toColor(Color8{uint8_t(digits >> 24), uint8_t(digits >> 16), uint8_t(digits >> 8), uint8_t(digits)});
}

// Callers store a quaternion in two halves; read back in one piece, it would stall the processor.
[[gnu::optimize("no-tree-vectorize")]] Quat Quat::operator*(Quat o) const {
  return {w * o.x + x * o.w + y * o.z - z * o.y, w * o.y + y * o.w + z * o.x - x * o.z,
          w * o.z + z * o.w + x * o.y - y * o.x, w * o.w - x * o.x - y * o.y - z * o.z};
}

Vec3 Quat::operator*(Vec3 v) const {
  const Vec3 axis{x, y, z};
  const Vec3 twice = cross(axis, v) * 2.0f;
  return v + twice * w + cross(axis, twice);
}

Quat Quat::inverse() const {
  const float size = dot(*this, *this);
  return size == 0 ? Quat{} : Quat{-x / size, -y / size, -z / size, w / size};
}

Vec3 Quat::angles() const {
  const Vec3 right = *this * Vec3{1, 0, 0}, up = *this * Vec3{0, 1, 0}, forward = *this * Vec3{0, 0, 1};
  const float level = std::sqrt(forward.x * forward.x + forward.z * forward.z);
  const float pitch = degrees(std::atan2(-forward.y, level));
  // Looking straight up or down, yaw and roll turn about the same axis: all of it counts as yaw.
  if (level < 0.0005f) return {wrapped(pitch), wrapped(degrees(std::atan2(-right.z, right.x))), 0};
  return {wrapped(pitch), wrapped(degrees(std::atan2(forward.x, forward.z))),
          wrapped(degrees(std::atan2(right.y, up.y)))};
}

Quat fromAxis(Vec3 axis, float angle) {
  const float half = radians(angle) * 0.5f;
  const Vec3 part = normalised(axis) * std::sin(half);
  return {part.x, part.y, part.z, std::cos(half)};
}

Quat fromAngles(Vec3 a) { return fromAxis({0, 1, 0}, a.y) * fromAxis({1, 0, 0}, a.x) * fromAxis({0, 0, 1}, a.z); }

Quat lookAlong(Vec3 direction, Vec3 up) {
  const Vec3 forward = normalised(direction);
  if (forward == Vec3{}) return {};
  Vec3 right = normalised(cross(up, forward));
  if (right == Vec3{}) right = normalised(cross(up, Vec3{0, 0, 1}));  // along up or down
  if (right == Vec3{}) right = {1, 0, 0};
  return normalisedQuat(fromAxes(right, cross(forward, right), forward));
}

Quat mix(Quat a, Quat b, float t) {
  t = clamp01(t);
  float close = dot(a, b);
  if (close < 0) {
    b = {-b.x, -b.y, -b.z, -b.w};
    close = -close;
  }
  float fromA = 1.0f - t, fromB = t;
  if (close < 0.9995f) {
    const float angle = std::acos(close), whole = std::sin(angle);
    fromA = std::sin(fromA * angle) / whole;
    fromB = std::sin(fromB * angle) / whole;
  }
  return normalisedQuat(
    {a.x * fromA + b.x * fromB, a.y * fromA + b.y * fromB, a.z * fromA + b.z * fromB, a.w * fromA + b.w * fromB});
}

Quat turnTowards(Quat from, Quat to, float maxDegrees) {
  const float angle = degrees(2.0f * std::acos(std::min(std::fabs(dot(from, to)), 1.0f)));
  return angle <= maxDegrees ? to : mix(from, to, maxDegrees / angle);
}

Mat4 Mat4::operator*(const Mat4& o) const {
  Mat4 result;
  for (int column = 0; column < 4; ++column) {
    const float* other = &o.m[column * 4];
    const float x = other[0], y = other[1], z = other[2], w = other[3];
    for (int row = 0; row < 4; ++row)  // the sum begins with 0, so that it is never -0
      result.m[column * 4 + row] = 0.0f + m[row] * x + m[row + 4] * y + m[row + 8] * z + m[row + 12] * w;
  }
  return result;
}

Vec4 Mat4::operator*(Vec4 v) const {
  const auto row = [&](int i) { return m[i] * v.x + m[i + 4] * v.y + m[i + 8] * v.z + m[i + 12] * v.w; };
  return {row(0), row(1), row(2), row(3)};
}

Vec3 Mat4::point(Vec3 v) const { return direction(v) + Vec3{m[12], m[13], m[14]}; }

Vec3 Mat4::direction(Vec3 v) const {
  const auto row = [&](int i) { return m[i] * v.x + m[i + 4] * v.y + m[i + 8] * v.z; };
  return {row(0), row(1), row(2)};
}

// Gauss and Jordan with the largest pivot; a matrix that has no inverse gives the identity.
Mat4 Mat4::inverse() const {
  Mat4 left = *this, right;
  for (int column = 0; column < 4; ++column) {
    int best = column;
    for (int row = column + 1; row < 4; ++row)
      if (std::fabs(left.m[column * 4 + row]) > std::fabs(left.m[column * 4 + best])) best = row;
    const float pivot = left.m[column * 4 + best];
    if (pivot == 0) return {};
    for (int i = 0; i < 4; ++i) {
      std::swap(left.m[i * 4 + column], left.m[i * 4 + best]);
      std::swap(right.m[i * 4 + column], right.m[i * 4 + best]);
    }
    for (int i = 0; i < 4; ++i) {
      left.m[i * 4 + column] /= pivot;
      right.m[i * 4 + column] /= pivot;
    }
    for (int row = 0; row < 4; ++row) {
      if (row == column) continue;
      const float part = left.m[column * 4 + row];
      for (int i = 0; i < 4; ++i) {
        left.m[i * 4 + row] -= part * left.m[i * 4 + column];
        right.m[i * 4 + row] -= part * right.m[i * 4 + column];
      }
    }
  }
  return right;
}

Mat4 placed(Vec3 position, Quat rotation, Vec3 scale) {
  // The three axes turned, written out: this runs for everything that has moved, in every frame.
  const auto [a, b, c, w] = rotation;
  const Vec3 x = Vec3{1 - 2 * (b * b + c * c), 2 * (a * b + c * w), 2 * (a * c - b * w)} * scale.x;
  const Vec3 y = Vec3{2 * (a * b - c * w), 1 - 2 * (a * a + c * c), 2 * (b * c + a * w)} * scale.y;
  const Vec3 z = Vec3{2 * (a * c + b * w), 2 * (b * c - a * w), 1 - 2 * (a * a + b * b)} * scale.z;
  return {{x.x, x.y, x.z, 0, y.x, y.y, y.z, 0, z.x, z.y, z.z, 0, position.x, position.y, position.z, 1}};
}

float radians(float angle) { return angle * (pi / 180.0f); }
float degrees(float angle) { return angle * (180.0f / pi); }

float dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }
float dot(Vec3 a, Vec3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
Vec3 cross(Vec3 a, Vec3 b) { return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x}; }
float length(Vec2 v) { return std::sqrt(dot(v, v)); }
float length(Vec3 v) { return std::sqrt(dot(v, v)); }
float lengthSquared(Vec3 v) { return dot(v, v); }
float distance(Vec2 a, Vec2 b) { return length(a - b); }
float distance(Vec3 a, Vec3 b) { return length(a - b); }

Vec2 normalised(Vec2 v) {
  const float size = length(v);
  return size < shortest ? Vec2{} : v / size;
}

Vec3 normalised(Vec3 v) {
  const float size = length(v);
  return size < shortest ? Vec3{} : v / size;
}

float angleBetween(Vec2 a, Vec2 b) { return angleOf(a, b); }
float angleBetween(Vec3 a, Vec3 b) { return angleOf(a, b); }

Vec2 mix(Vec2 a, Vec2 b, float t) { return {mix(a.x, b.x, t), mix(a.y, b.y, t)}; }
Vec3 mix(Vec3 a, Vec3 b, float t) { return {mix(a.x, b.x, t), mix(a.y, b.y, t), mix(a.z, b.z, t)}; }
Color mix(Color a, Color b, float t) {
  return {mix(a.r, b.r, t), mix(a.g, b.g, t), mix(a.b, b.b, t), mix(a.a, b.a, t)};
}

float mixAngle(float a, float b, float t) {
  float way = wrapped(b - a);
  if (way > 180.0f) way -= 360.0f;
  return a + way * clamp01(t);
}

float damped(float current, float target, float& velocity, float smooth, float dt) {
  const float w = 2.0f / std::max(smooth, 0.0001f);
  const float x = w * dt;
  const float e = 1.0f / (1.0f + x + 0.48f * x * x + 0.235f * x * x * x);
  const float c = current - target;
  const float m = (velocity + w * c) * dt;
  const float result = target + (c + m) * e;
  velocity = (velocity - w * m) * e;
  if ((result - target) * c > 0) return result;
  velocity = 0;
  return target;
}

void Curve::add(float time, float value, float inSlope, float outSlope) {
  const auto place =
    std::upper_bound(keys.begin(), keys.end(), time, [](float t, const Key& key) { return t < key.time; });
  keys.insert(place, {time, value, inSlope, outSlope});
}

void Curve::makeLinear() {
  for (size_t i = 0; i + 1 < keys.size(); ++i) {
    const float way = keys[i + 1].time - keys[i].time;
    keys[i].outSlope = keys[i + 1].inSlope = way > 0 ? (keys[i + 1].value - keys[i].value) / way : 0;
  }
}

float Curve::at(float time) const {
  if (keys.empty()) return 0;
  return between(keys, time, [](const Key& a, const Key& b, float t) {
    const float way = b.time - a.time, t2 = t * t, t3 = t2 * t;
    if (t == 0) return a.value;
    return (2.0f * t3 - 3.0f * t2 + 1.0f) * a.value + (t3 - 2.0f * t2 + t) * way * a.outSlope +
           (3.0f * t2 - 2.0f * t3) * b.value + (t3 - t2) * way * b.inSlope;
  });
}

Color Gradient::at(float time) const {
  Color result;
  if (!colors.empty())
    result =
      between(colors, time, [](const ColorKey& a, const ColorKey& b, float t) { return mix(a.color, b.color, t); });
  result.a = 1;
  if (!alphas.empty())
    result.a =
      between(alphas, time, [](const AlphaKey& a, const AlphaKey& b, float t) { return mix(a.alpha, b.alpha, t); });
  return result;
}

}  // namespace platform
