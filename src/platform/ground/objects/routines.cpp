/*
 * Runs the coroutines that components start and resumes each one when what it waits for is due. A
 * wait inside a routine reaches await_transform or waitFor, which put the suspended handle into a
 * waiting list; resumeWaiting and resumeAtEndOfFrame take it out and resume it through goOn. Both
 * lists, m_routines and the references share one RoutineState, whose ended flag tells them to
 * leave a routine alone. beginFrame has to count up between two calls of resumeWaiting, or nothing
 * filed since the last count is due.
 */
#include "platform/ground/objects/routines.h"

#include "platform/ground/objects/guarded.h"
#include "platform/ground/system/game_clock.h"
#include "platform/ground/system/run.h"

namespace platform {

namespace {

// Frame lengths are floats: what their rounding leaves must not cost a frame.
constexpr double roundingSeconds = 1e-6;

}  // namespace

Routine::~Routine() {
  if (m_handle) m_handle.destroy();
}

// A coroutine cannot be destroyed while it runs, so a routine that stops itself is only marked
// here, and goOn calls this again after resume() returns. The handle is emptied before destroy(),
// so a destructor in the frame that stops the same routine finds nothing left to destroy.
void RoutineState::end() {
  ended = true;
  if (!running && outermost) std::exchange(outermost, {}).destroy();
}

bool RoutineRef::running() const {
  const auto state = m_state.lock();
  return state && !state->ended;
}

void RoutineRef::stop() {
  if (const auto state = m_state.lock()) state->end();
}

RoutineRef start(Component& host, Routine routine) {
  RoutineRef reference;
  reference.m_state = single<Routines>().start(host, std::move(routine));
  return reference;
}

void stopRoutines(Component& host) { single<Routines>().stopAll(host); }

Routine::promise_type::Wait Routine::promise_type::await_transform(NextFrame) {
  single<Routines>().wait(*this, 0);
  return {};
}

Routine::promise_type::Wait Routine::promise_type::await_transform(EndOfFrame) {
  single<Routines>().waitForEndOfFrame(*this);
  return {};
}

Routine::promise_type::Wait Routine::promise_type::await_transform(Seconds time) {
  single<Routines>().wait(*this, time.value);
  return {};
}

Routine::promise_type::Wait Routine::promise_type::waitFor(std::unique_ptr<RoutineWait> request) {
  single<Routines>().wait(*this, std::move(request));
  return {};
}

Routines::~Routines() { endAll(); }

std::shared_ptr<RoutineState> Routines::start(Component& host, Routine routine) {
  auto state = std::make_shared<RoutineState>();
  state->host = &host;
  state->outermost = routine.release();
  state->outermost.promise().state = state.get();
  host.m_hasRoutines = true;
  m_routines.push_back(state);
  // The first step runs inside start(), up to the first wait. For a destroyed host the routine
  // ends without a step, and the caller's reference reports that it does not run.
  if (host.m_destroyed) state->end();
  else goOn(*state, state->outermost);
  return state;
}

void Routines::goOn(RoutineState& state, Routine::Handle innermost) {
  state.running = true;
  innermost.resume();
  state.running = false;
  if (state.outermost.done()) {
    state.ended = true;
    // Rethrown before end() destroys the frame and the promise that holds the exception.
    if (const std::exception_ptr exception = state.outermost.promise().exception)
      guarded("routine", [&] { std::rethrow_exception(exception); });
  }
  if (state.ended) state.end();
}

void Routines::stopAll(Component& host) {
  for (size_t i = 0; i < m_routines.size(); ++i)  // what a routine holds may start or stop others as it goes
    if (m_routines[i]->host == &host) std::shared_ptr(m_routines[i])->end();
}

void Routines::endAll() {
  for (size_t i = 0; i < m_routines.size(); ++i) std::shared_ptr(m_routines[i])->end();
  m_routines.clear();
  m_waiting.clear();
  m_waitingForEnd.clear();
}

void Routines::wait(Routine::promise_type& routine, float seconds) {
  // Half a second asked for at game time 2 gives 2.499999, so a frame at 2.4999995 is late enough.
  // With 0 or less, only the frame number delays the routine.
  const double until = seconds > 0 ? gameTime() + seconds - roundingSeconds : 0;
  m_waiting.push_back({routine.state->shared_from_this(), Routine::Handle::from_promise(routine), m_frame, until, {}});
}

void Routines::wait(Routine::promise_type& routine, std::unique_ptr<RoutineWait> request) {
  m_waiting.push_back(
    {routine.state->shared_from_this(), Routine::Handle::from_promise(routine), m_frame, 0, std::move(request)});
}

void Routines::waitForEndOfFrame(Routine::promise_type& routine) {
  m_waitingForEnd.push_back(
    {routine.state->shared_from_this(), Routine::Handle::from_promise(routine), m_frame, 0, {}});
}

void Routines::resumeWaiting() {
  const size_t count = m_waiting.size();  // who begins to wait meanwhile is not due before the next frame
  for (size_t i = 0; i < count; ++i) {
    const Waiting& waiting = m_waiting[i];
    const bool due =
      waiting.since < m_frame && waiting.until <= gameTime() && (!waiting.request || waiting.request->done());
    if (!due && !waiting.routine->ended) continue;
    // Moved out first, because goOn may add waits and so move the vector's storage. The emptied
    // routine pointer marks the entry for the erase below; entries of ended routines are dropped
    // in the same way.
    const Waiting taken = std::move(m_waiting[i]);
    if (!taken.routine->ended) goOn(*taken.routine, taken.innermost);
  }
  std::erase_if(m_waiting, [](const Waiting& waiting) { return !waiting.routine; });
  std::erase_if(m_routines, [](const auto& routine) { return routine->ended; });
}

void Routines::resumeAtEndOfFrame() {
  // The list is emptied first, so a routine that waits for the end of the frame again is resumed
  // by the next call, not in this loop.
  const std::vector<Waiting> present = std::exchange(m_waitingForEnd, {});
  for (const Waiting& waiting : present)
    if (!waiting.routine->ended) goOn(*waiting.routine, waiting.innermost);
}

}  // namespace platform
