// Motions change a value over game time: a widget's place, a colour, a number.
//
//   killMotions(panel);
//   panel.object().setScale({0.6f, 1, 1});
//   scaleAxisTo(panel, Axis::X, 1, 0.5f).delay(0.2f).ease(Ease::OutBack).whenDone([this] { m_busy = false; });
//
// Nothing happens inside the call that makes a motion. At its first step after the delay the start value is read,
// whenStarted runs and the first value is written; at the end the exact end value, then whenStep, then whenDone.
// At game speed 0 everything stands. Motions go on while their object is off or parked.
//
// A motion belongs to its target and ends silently with it. Killing leaves the value as it is and runs no callback.
// Handles may be kept for ever: every call on an ended motion does nothing.
//
// This is the engine. Ready-made motions stand in object_motions.h (scene objects) and widget_motions.h (widgets,
// which includes the other one).
#pragma once

#include "platform/ground/objects/scene_object.h"
#include "platform/motion/ease.h"

#include <functional>
#include <memory>
#include <type_traits>

namespace platform {

enum class Loop { Restart, BackAndForth };
BOOST_DESCRIBE_ENUM(Loop, Restart, BackAndForth)
constexpr int endless = -1;

// What a motion acts on. An object and its rectangle are one target, for place, size, scale, rotation and paths;
// any other component is a target of its own, and so is a shared thing such as a material.
class MotionTarget {
public:
  MotionTarget(const SceneObject&);
  MotionTarget(const Component&);
  template<class T> MotionTarget(const std::shared_ptr<T>& thing)
    : m_key(thing.get()), m_thing(std::weak_ptr<const void>(thing)), m_shared(true) {}
  bool operator==(const MotionTarget& o) const { return m_key == o.m_key; }
  bool alive() const { return m_shared ? !m_thing.expired() : bool(m_being); }

private:
  const void* m_key;
  Ref<Referable> m_being;
  std::weak_ptr<const void> m_thing;
  bool m_shared = false;
};

class Motion;
class MotionRef {
public:
  MotionRef() = default;
  MotionRef& delay(float seconds);                                           // 0 or less: at once
  MotionRef& ease(Ease, float strength = usualOvershoot, float period = 0);  // out-quad unless set
  MotionRef& loop(Loop, int times = endless);  // the delay runs once; a loop takes at least one frame
  MotionRef& whenStarted(std::function<void()>);
  MotionRef& whenStep(std::function<void()>);
  MotionRef& whenLooped(std::function<void()>);  // at the end of each loop
  MotionRef& whenDone(std::function<void()>);

  void kill();
  void complete();  // end value, whenDone, over; nothing for endless ones
  void pause();
  void play();
  void restart();        // from the beginning, delay included
  bool running() const;  // waiting and paused ones too

private:
  friend class MotionChain;
  friend class Motions;
  std::shared_ptr<Motion> m_motion;
};

void killMotions(const MotionTarget&);  // a scene object, a component or a shared thing

// Motions one after the other. A chain belongs to all targets of its steps: killing or destroying one of them ends
// the whole chain, without callbacks. A step that sets values when it is made goes into a call. Adding to a chain
// that is over begins a new one.
class MotionChain {
public:
  MotionChain& then(MotionRef);
  MotionChain& also(MotionRef);  // starts together with the step before it
  MotionChain& wait(float seconds);
  MotionChain& call(std::function<void()>);
  MotionChain& whenDone(std::function<void()>);
  void kill();
  bool running() const;

private:
  class Steps;
  friend class Motions;
  Steps& steps();
  std::shared_ptr<Steps> m_steps;
};

// What a motion does with its progress, for kinds that are more than a value on its way to another one.
class MotionTrack {
public:
  virtual ~MotionTrack() = default;
  virtual void begin() = 0;                 // reads where things stand
  virtual void moveTo(float progress) = 0;  // 0: as it began, 1: exactly the end; eases may leave 0..1
};
MotionRef startMotion(MotionTarget, std::unique_ptr<MotionTrack>, float seconds);

inline float between(float a, float b, float t) { return a + (b - a) * t; }
inline Vec2 between(Vec2 a, Vec2 b, float t) { return a + (b - a) * t; }
inline Vec3 between(Vec3 a, Vec3 b, float t) { return a + (b - a) * t; }
inline Color between(Color a, Color b, float t) {
  return {between(a.r, b.r, t), between(a.g, b.g, t), between(a.b, b.b, t), between(a.a, b.a, t)};
}

template<class T, class Get, class Set> class ValueTrack : public MotionTrack {
public:
  ValueTrack(Get get, Set set, T end) : m_get(std::move(get)), m_set(std::move(set)), m_end(end) {}
  void begin() override { m_start = m_get(); }
  void moveTo(float t) override { m_set(t == 0 ? m_start : t == 1 ? m_end : between(m_start, m_end, t)); }

private:
  Get m_get;
  Set m_set;
  T m_start{}, m_end;
};

// Any value that can be read and written: float, Vec2, Vec3 or Color, as the getter gives it.
//   valueTo(bar, [&bar] { return bar.fill; }, [&bar](float v) { bar.fill = v; }, 1, 0.5f);
template<class Get, class Set, class T = std::decay_t<std::invoke_result_t<Get>>>
MotionRef valueTo(MotionTarget target, Get get, Set set, std::type_identity_t<T> end, float seconds) {
  auto track = std::make_unique<ValueTrack<T, Get, Set>>(std::move(get), std::move(set), end);
  return startMotion(std::move(target), std::move(track), seconds);
}

// The run's two calls in each frame.
void beginMotionFrame();
void advanceMotions(float gameSeconds);

}  // namespace platform
