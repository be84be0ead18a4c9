// Vectors, colours, curves and the conversions between numbers that the game's rules rely on.
//
// Left-handed space: X right, Y up, Z forward; the ground plane is x-z. Angles are degrees.
// Everything is single precision, computed in the written order.
#pragma once

#include <boost/describe.hpp>
#include <cstdint>
#include <limits>
#include <optional>
#include <string_view>
#include <type_traits>
#include <vector>

namespace platform {

struct Vec2 {
  float x = 0, y = 0;
  bool operator==(const Vec2&) const = default;
  Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
  Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
  Vec2 operator-() const { return {-x, -y}; }
  Vec2 operator*(float s) const { return {x * s, y * s}; }
  Vec2 operator*(Vec2 o) const { return {x * o.x, y * o.y}; }
  Vec2 operator/(float s) const { return {x / s, y / s}; }
  Vec2& operator+=(Vec2 o) { return *this = *this + o; }
  Vec2& operator-=(Vec2 o) { return *this = *this - o; }
  Vec2& operator*=(float s) { return *this = *this * s; }
};

struct Vec3 {
  float x = 0, y = 0, z = 0;
  bool operator==(const Vec3&) const = default;
  Vec3 operator+(Vec3 o) const { return {x + o.x, y + o.y, z + o.z}; }
  Vec3 operator-(Vec3 o) const { return {x - o.x, y - o.y, z - o.z}; }
  Vec3 operator-() const { return {-x, -y, -z}; }
  Vec3 operator*(float s) const { return {x * s, y * s, z * s}; }
  Vec3 operator*(Vec3 o) const { return {x * o.x, y * o.y, z * o.z}; }
  Vec3 operator/(float s) const { return {x / s, y / s, z / s}; }
  Vec3& operator+=(Vec3 o) { return *this = *this + o; }
  Vec3& operator-=(Vec3 o) { return *this = *this - o; }
  Vec3& operator*=(float s) { return *this = *this * s; }
};

struct Vec4 {
  float x = 0, y = 0, z = 0, w = 0;
  bool operator==(const Vec4&) const = default;
};

// Red, green, blue, alpha from 0 to 1, shown as given.
struct Color {
  float r = 1, g = 1, b = 1, a = 1;
  bool operator==(const Color&) const = default;
  Color operator*(Color o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
  Color withAlpha(float alpha) const { return {r, g, b, alpha}; }
};

struct Color8 {
  uint8_t r = 255, g = 255, b = 255, a = 255;
  bool operator==(const Color8&) const = default;
};
Color8 toColor8(Color);  // clamped, times 255, to the nearest
Color toColor(Color8);
std::optional<Color> readHexColor(std::string_view);  // #RRGGBB or #RRGGBBAA

struct Rect {
  float x = 0, y = 0, width = 0, height = 0;  // lower left corner and size
  bool operator==(const Rect&) const = default;
  bool holds(Vec2 p) const { return p.x >= x && p.x < x + width && p.y >= y && p.y < y + height; }
  bool overlaps(Rect o) const {  // a shared edge is no overlap
    return x < o.x + o.width && o.x < x + width && y < o.y + o.height && o.y < y + height;
  }
  Vec2 centre() const { return {x + width * 0.5f, y + height * 0.5f}; }
  Vec2 size() const { return {width, height}; }
};

struct Edges {  // widths along a rectangle's sides
  float left = 0, bottom = 0, right = 0, top = 0;
};

struct Box {
  Vec3 low, high;
};
struct Ray {
  Vec3 from, direction;
};

struct Quat {
  float x = 0, y = 0, z = 0, w = 1;
  bool operator==(const Quat&) const = default;
  Quat operator*(Quat) const;  // first the right one, then the left one
  Vec3 operator*(Vec3) const;  // the vector, turned
  Quat inverse() const;
  Vec3 angles() const;  // pitch, yaw, roll, each in [0, 360)
};
// Turns by roll, then pitch, then yaw; yaw 90 turns +z to +x, pitch above 0 looks down.
Quat fromAngles(Vec3 pitchYawRoll);
Quat fromAxis(Vec3 axis, float degrees);
Quat lookAlong(Vec3 direction, Vec3 up = {0, 1, 0});
Quat mix(Quat, Quat, float t);  // shortest way, t clamped to 0..1
Quat turnTowards(Quat from, Quat to, float maxDegrees);

struct Mat4 {
  float m[16] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};  // column after column
  Mat4 operator*(const Mat4&) const;
  Vec3 point(Vec3) const;      // with the translation, without a division
  Vec3 direction(Vec3) const;  // without the translation
  Vec4 operator*(Vec4) const;
  Mat4 inverse() const;
};
Mat4 placed(Vec3 position, Quat rotation, Vec3 scale);

constexpr float pi = 3.14159265f;
float radians(float degrees);
float degrees(float radians);

float dot(Vec2, Vec2);
float dot(Vec3, Vec3);
Vec3 cross(Vec3, Vec3);
float length(Vec2);
float length(Vec3);
float lengthSquared(Vec3);
float distance(Vec2, Vec2);
float distance(Vec3, Vec3);
Vec2 normalised(Vec2);  // zero when shorter than 0.00001
Vec3 normalised(Vec3);
float angleBetween(Vec2, Vec2);  // 0 to 180; 0 when either is zero
float angleBetween(Vec3, Vec3);

inline float clamp(float v, float low, float high) { return v < low ? low : v > high ? high : v; }
inline float clamp01(float v) { return clamp(v, 0.0f, 1.0f); }
// A mix's factor is clamped to 0..1.
inline float mix(float a, float b, float t) { return a + (b - a) * clamp01(t); }
Vec2 mix(Vec2, Vec2, float t);
Vec3 mix(Vec3, Vec3, float t);
Color mix(Color, Color, float t);
float mixAngle(float a, float b, float t);  // the shorter arc

// Follows a target like a damped spring and never passes it; velocity is kept by the caller.
float damped(float current, float target, float& velocity, float smooth, float dt);

// The one way from a float to an integer: toward zero; NaN gives 0, out of range the nearest limit.
template<class I, class F> constexpr I cut(F value) {
  static_assert(std::is_integral_v<I> && std::is_floating_point_v<F>);
  if (value != value) return 0;
  constexpr I low = std::numeric_limits<I>::min(), high = std::numeric_limits<I>::max();
  if (value <= static_cast<F>(low)) return low;
  if (value >= static_cast<F>(high)) return high;
  return static_cast<I>(value);
}

// A value over time: cubic between the keys, the end values outside them, 0 without keys.
class Curve {
public:
  struct Key {
    float time = 0, value = 0, inSlope = 0, outSlope = 0;
  };
  std::vector<Key> keys;  // sorted by time
  int size() const { return static_cast<int>(keys.size()); }
  void clear() { keys.clear(); }
  void add(float time, float value, float inSlope = 0, float outSlope = 0);
  void makeLinear();  // slopes of the straight pieces
  float at(float time) const;
};

// Colours over 0..1, linear between the keys; colour and alpha have keys of their own. White without keys.
class Gradient {
public:
  struct ColorKey {
    float time = 0;
    Color color;
  };
  struct AlphaKey {
    float time = 0, alpha = 1;
  };
  std::vector<ColorKey> colors;
  std::vector<AlphaKey> alphas;
  Color at(float time) const;
};

BOOST_DESCRIBE_STRUCT(Vec2, (), (x, y))
BOOST_DESCRIBE_STRUCT(Vec3, (), (x, y, z))
BOOST_DESCRIBE_STRUCT(Vec4, (), (x, y, z, w))
BOOST_DESCRIBE_STRUCT(Quat, (), (x, y, z, w, angles))
BOOST_DESCRIBE_STRUCT(Color, (), (r, g, b, a))
BOOST_DESCRIBE_STRUCT(Edges, (), (left, bottom, right, top))

}  // namespace platform
