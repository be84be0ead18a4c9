// Work that spans frames, written as a C++ coroutine.
//
//   Routine lane(Ref<Gate> gate) { for (;;) { co_await seconds(0.1f); if (gate) gate->open(); } }
//   start(*this, lane(gate));
//
// It runs inside the call that starts it up to its first wait, and ends by itself, by stop(), or with its host;
// switching the host off does not end it. Take parameters by value, never capture in a lambda.
#pragma once

#include "platform/ground/objects/component.h"

#include <coroutine>
#include <memory>
#include <utility>

namespace platform {

class Routine {
public:
  struct promise_type;
  using Handle = std::coroutine_handle<promise_type>;
  explicit Routine(Handle handle) : m_handle(handle) {}
  Routine(Routine&& o) noexcept : m_handle(std::exchange(o.m_handle, {})) {}
  Routine& operator=(Routine&&) = delete;
  ~Routine();
  Handle release() { return std::exchange(m_handle, {}); }

private:
  Handle m_handle;
};

class RoutineState;
class RoutineRef {
public:
  bool running() const;
  void stop();

private:
  friend RoutineRef start(Component&, Routine);
  std::weak_ptr<RoutineState> m_state;
};
RoutineRef start(Component& host, Routine);
void stopRoutines(Component& host);

// The wait points. A nested Routine and a shared pointer to anything with done() can be awaited as well.
struct NextFrame {};
struct EndOfFrame {};
struct Seconds {
  float value;
};
inline NextFrame nextFrame() { return {}; }
inline EndOfFrame endOfFrame() { return {}; }
inline Seconds seconds(float gameSeconds) { return {gameSeconds}; }

}  // namespace platform

#include "platform/ground/objects/routine_details.h"
