#include "platform/motion/object_motions.h"

#include "platform/ground/basics/random.h"

#include <algorithm>

namespace platform {
namespace {

float& on(Axis axis, Vec3& v) { return axis == Axis::X ? v.x : axis == Axis::Y ? v.y : v.z; }

// From -180 to 180, so that a turn starts from the nearest way of saying where the object stands.
float halfTurns(float angle) { return angle > 180 ? angle - 360 : angle; }

class PathTrack : public MotionTrack {
public:
  PathTrack(SceneObject& object, std::vector<Vec3> points, Space space)
    : m_object(object), m_points(std::move(points)), m_space(space) {
    for (size_t i = 0; i < m_points.size(); ++i)
      m_reached.push_back(i == 0 ? 0 : m_reached.back() + distance(m_points[i - 1], m_points[i]));
  }
  float way() const { return m_reached.empty() ? 0 : m_reached.back(); }
  void begin() override {}
  void moveTo(float progress) override {
    if (m_points.empty()) return;
    const Vec3 place = at(progress * way());
    if (m_space == Space::World) m_object.setWorldPosition(place);
    else m_object.setPosition(place);
  }

private:
  Vec3 at(float way) const {
    const auto next = std::ranges::upper_bound(m_reached, way) - m_reached.begin();
    if (next == 0) return m_points.front();
    if (next == std::ssize(m_points)) return m_points.back();
    const float from = m_reached[next - 1], to = m_reached[next];
    return between(m_points[next - 1], m_points[next], (way - from) / (to - from));
  }
  SceneObject& m_object;
  std::vector<Vec3> m_points;
  std::vector<float> m_reached;  // way from the first point to each
  Space m_space;
};

class ShakeTrack : public MotionTrack {
public:
  ShakeTrack(SceneObject& object, float strength, int pieces)
    : m_object(object), m_strength(strength), m_offsets(pieces + 1) {}
  void begin() override {
    m_start = m_object.scale();
    const int pieces = static_cast<int>(m_offsets.size()) - 1;
    for (int i = 1; i < pieces; ++i) {
      const Vec3 direction = fromAxis({0, 0, 1}, lookRandom().real(0, 360)) * Vec3{1, 0, 0};
      m_offsets[i] = direction * (m_strength * (1 - float(i) / pieces));
    }
  }
  void moveTo(float progress) override {
    const int pieces = static_cast<int>(m_offsets.size()) - 1;
    const float at = clamp01(progress) * pieces;
    const int piece = std::min(cut<int>(at), pieces - 1);
    m_object.setScale(m_start + between(m_offsets[piece], m_offsets[piece + 1], at - piece));
  }

private:
  SceneObject& m_object;
  float m_strength;
  std::vector<Vec3> m_offsets;  // zero at both ends
  Vec3 m_start;
};

}  // namespace

MotionRef scaleTo(SceneObject& object, Vec3 scale, float seconds) {
  return valueTo(
    object, [&object] { return object.scale(); }, [&object](Vec3 v) { object.setScale(v); }, scale, seconds);
}

MotionRef scaleTo(SceneObject& object, float scale, float seconds) {
  return scaleTo(object, Vec3{scale, scale, scale}, seconds);
}

MotionRef scaleAxisTo(SceneObject& object, Axis axis, float scale, float seconds) {
  const auto get = [&object, axis] {
    Vec3 all = object.scale();
    return on(axis, all);
  };
  const auto set = [&object, axis](float v) {
    Vec3 all = object.scale();
    on(axis, all) = v;
    object.setScale(all);
  };
  return valueTo(object, get, set, scale, seconds);
}

MotionRef moveTo(SceneObject& object, Vec3 position, float seconds) {
  const auto set = [&object](Vec3 v) { object.setPosition(v); };
  return valueTo(object, [&object] { return object.position(); }, set, position, seconds);
}

MotionRef turnTo(SceneObject& object, Vec3 degrees, float seconds) {
  const auto get = [&object] {
    const Vec3 angles = object.rotation().angles();
    return Vec3{halfTurns(angles.x), halfTurns(angles.y), halfTurns(angles.z)};
  };
  return valueTo(object, get, [&object](Vec3 v) { object.setRotation(fromAngles(v)); }, degrees, seconds);
}

MotionRef alongPath(SceneObject& object, std::vector<Vec3> points, Space space, float seconds) {
  return startMotion(object, std::make_unique<PathTrack>(object, std::move(points), space), seconds);
}

MotionRef alongPath(SceneObject& object, std::vector<Vec3> points, Space space, UnitsPerSecond speed) {
  auto track = std::make_unique<PathTrack>(object, std::move(points), space);
  const float seconds = speed.value > 0 ? track->way() / speed.value : 0;
  return startMotion(object, std::move(track), seconds);
}

MotionRef shakeScale(SceneObject& object, float seconds, float strength, int perSecond) {
  const int pieces = std::max(2, cut<int>(perSecond * seconds));
  return startMotion(object, std::make_unique<ShakeTrack>(object, strength, pieces), seconds).ease(Ease::Linear);
}

}  // namespace platform
