#include "platform/motion/motion.h"

#include "platform/ground/objects/guarded.h"
#include "platform/ground/system/run.h"
#include "platform/motion/motion_count.h"

#include <algorithm>
#include <cmath>
#include <utility>
#include <vector>

namespace platform {
namespace {

// Sums of frame times fall short of round lengths by rounding.
constexpr double sameMoment = 1e-6;

}  // namespace

MotionTarget::MotionTarget(const SceneObject& object) : m_key(&object), m_being(const_cast<SceneObject&>(object)) {}

MotionTarget::MotionTarget(const Component& component) {
  if (dynamic_cast<const PlaceOwner*>(&component)) {
    *this = MotionTarget(component.object());
    return;
  }
  m_key = &component;
  m_being = Ref<Referable>(const_cast<Component&>(component));
}

// One entry of the pass: a single motion or a chain.
class Playing {
public:
  virtual ~Playing() = default;
  virtual void advance(double seconds) = 0;
  virtual void kill() = 0;
  virtual bool targetsAlive() const = 0;
  virtual bool actsOn(const MotionTarget&) const = 0;
  virtual void release() = 0;  // lets go of all that callbacks hold
  bool over = false;
  bool madeBeforePass = false;  // stands at 0 in this frame's pass
  Playing* chain = nullptr;     // advances it and ends with it
};

class Motion : public Playing {
public:
  Motion(MotionTarget t, std::unique_ptr<MotionTrack> work, float seconds)
    : target(std::move(t)), track(std::move(work)), length(seconds) {}

  void advance(double seconds) override;
  bool targetsAlive() const override { return target.alive(); }
  bool actsOn(const MotionTarget& other) const override { return target == other; }
  void kill() override { chain ? chain->kill() : void(over = true); }
  void release() override;

  void complete();
  void pause();
  void rewind();
  void restart();

  MotionTarget target;
  std::unique_ptr<MotionTrack> track;
  double length, delay = 0;
  Ease ease = Ease::OutQuad;
  float strength = usualOvershoot, period = 0;
  Loop loopKind = Loop::Restart;
  int loops = 1;
  std::function<void()> started, stepped, looped, done;

  double waited = 0, time = 0;  // time: in the present loop
  double leftOver = 0;          // of the step in which it ended
  int loopsDone = 0;
  bool startKnown = false, begun = false, paused = false;

private:
  bool call(std::function<void()>&);  // false when the call ended, stopped or moved this very motion
  void write(double progress);
  int m_turns = 0;  // counts what was done to it from outside
};

// The call may give the motion another one in its own place, so it does not run from there.
bool Motion::call(std::function<void()>& callback) {
  if (!callback) return true;
  struct Running {
    void operator()() const {}
  };
  const int turns = m_turns;
  std::function<void()> running = std::exchange(callback, Running());
  guarded("A motion's callback", running);
  if (callback.target<Running>()) callback = std::move(running);
  return turns == m_turns && !over && target.alive();
}

void Motion::write(double progress) {
  const bool back = loopKind == Loop::BackAndForth && loopsDone % 2 == 1;
  const float t = static_cast<float>(back ? 1 - progress : progress);
  track->moveTo(eased(ease, t, strength, period, static_cast<float>(length)));
}

void Motion::advance(double seconds) {
  if (paused) return;
  if (!begun) {
    waited += seconds;
    if (waited + sameMoment < delay) return;
    seconds = std::clamp(waited - delay, 0.0, seconds);
    begun = true;
    if (!startKnown) track->begin();
    startKnown = true;
    if (!call(started)) return;
  }
  time += seconds;
  if (time + sameMoment < length) {
    write(time / length);
    call(stepped);
    return;
  }
  write(1);
  if (!call(stepped) || !call(looped)) return;
  ++loopsDone;
  leftOver = std::clamp(time - length, 0.0, seconds);
  if (loops != endless && loopsDone >= loops) {
    over = true;
    call(done);
    return;
  }
  time = length > 0 ? std::fmod(leftOver, length) : 0;
  if (length > 0) write(time / length);
}

void Motion::pause() {
  ++m_turns;
  paused = true;
}

void Motion::complete() {
  if (loops == endless) return;
  if (!startKnown) track->begin();
  startKnown = begun = true;
  loopsDone = std::max(loops, 1) - 1;
  write(1);
  over = true;
  leftOver = 0;
  call(done);
}

void Motion::rewind() {
  pause();
  time = 0;
  loopsDone = 0;
  if (startKnown) track->moveTo(0);
}

void Motion::restart() {
  rewind();
  waited = 0;
  begun = paused = false;
}

void Motion::release() {
  started = stepped = looped = done = nullptr;
  track = nullptr;
}

class MotionChain::Steps : public Playing {
public:
  void add(const std::shared_ptr<Motion>&, bool together);
  void addWait(float seconds) { m_steps.push_back({.wait = seconds}); }
  void addCall(std::function<void()> call) { m_steps.push_back({.call = std::move(call)}); }

  void advance(double seconds) override;
  void kill() override;
  bool targetsAlive() const override {
    return std::ranges::all_of(m_steps, [](const Step& s) { return !s.motion || s.motion->target.alive(); });
  }
  bool actsOn(const MotionTarget& target) const override {
    return std::ranges::any_of(m_steps, [&](const Step& s) { return s.motion && s.motion->target == target; });
  }
  void release() override;
  std::function<void()> done;

private:
  struct Step {  // a motion, a call or a wait
    std::shared_ptr<Motion> motion = {};
    std::function<void()> call = {};
    double wait = 0;
    bool together = false;  // starts with the step before it
    bool over = false;
  };
  double advanceStep(size_t index, double seconds);
  std::vector<Step> m_steps;
  size_t m_from = 0;  // first of the steps that run together now
};

void MotionChain::Steps::add(const std::shared_ptr<Motion>& motion, bool together) {
  if (!motion || motion->over || motion->chain) return;
  motion->chain = this;
  m_steps.push_back({.motion = motion, .together = together});
}

void MotionChain::Steps::kill() {
  over = true;
  for (Step& step : m_steps)
    if (step.motion) step.motion->over = true;
}

void MotionChain::Steps::release() {
  for (Step& step : m_steps)
    if (step.motion) step.motion->release();
  done = nullptr;
}

void MotionChain::Steps::advance(double seconds) {
  while (m_from < m_steps.size()) {
    double leftOver = seconds;
    bool allOver = true;
    size_t next = m_from;
    do {
      leftOver = std::min(leftOver, advanceStep(next, seconds));
      if (over) return;
      allOver = allOver && m_steps[next].over;
    } while (++next < m_steps.size() && m_steps[next].together);
    if (!allOver) return;
    m_from = next;
    seconds = leftOver;
  }
  over = true;
  if (done) guarded("A motion's callback", done);
}

// Gives the time that is left of the given one after the step's end.
double MotionChain::Steps::advanceStep(size_t index, double seconds) {
  Step& step = m_steps[index];
  if (step.over) return seconds;
  if (const auto motion = step.motion) {
    if (!motion->over) motion->advance(seconds);
    m_steps[index].over = motion->over;  // its callbacks may have added steps
    return motion->over ? std::min(motion->leftOver, seconds) : 0;
  }
  if (step.call) {
    step.over = true;
    const auto call = std::move(step.call);
    guarded("A motion's callback", call);
    return seconds;
  }
  step.wait -= seconds;
  step.over = step.wait < sameMoment;
  return std::max(-step.wait, 0.0);
}

// All motions of the run.
class Motions {
public:
  ~Motions() {
    for (auto& playing : m_playing) playing->release();
  }
  void add(std::shared_ptr<Playing>);
  void beginFrame() { m_beforePass = true; }
  void advance(float seconds);
  void kill(const MotionTarget&);
  bool beforePass() const { return m_beforePass; }
  int count() const { return static_cast<int>(m_playing.size()); }

  static MotionRef refTo(std::shared_ptr<Motion> motion) {
    MotionRef ref;
    ref.m_motion = std::move(motion);
    return ref;
  }

private:
  void dropEnded();
  std::vector<std::shared_ptr<Playing>> m_playing;  // in the order in which they were made
  std::vector<std::shared_ptr<Playing>> m_ended;
  bool m_beforePass = false;
};

void Motions::add(std::shared_ptr<Playing> playing) {
  playing->madeBeforePass = m_beforePass;
  m_playing.push_back(std::move(playing));
}

void Motions::advance(float seconds) {
  m_beforePass = false;
  const size_t count = m_playing.size();  // what callbacks make begins in the next frame
  for (size_t i = 0; i < count; ++i) {
    Playing& playing = *m_playing[i];
    const float step = std::exchange(playing.madeBeforePass, false) ? 0 : seconds;
    if (seconds <= 0 || playing.over || playing.chain) continue;
    if (playing.targetsAlive()) guarded("A motion", [&] { playing.advance(step); });
    else playing.kill();
  }
  dropEnded();
}

// What callbacks hold may make or kill motions when it goes, so it goes last.
void Motions::dropEnded() {
  std::erase_if(m_playing, [this](std::shared_ptr<Playing>& playing) {
    if (playing->over && !playing->chain) m_ended.push_back(playing);
    return playing->over || playing->chain;
  });
  const auto ended = std::exchange(m_ended, {});
  for (const auto& playing : ended) playing->release();
}

void Motions::kill(const MotionTarget& target) {
  for (size_t i = 0; i < m_playing.size(); ++i)
    if (m_playing[i]->actsOn(target)) m_playing[i]->kill();
}

MotionRef startMotion(MotionTarget target, std::unique_ptr<MotionTrack> track, float seconds) {
  auto motion = std::make_shared<Motion>(std::move(target), std::move(track), seconds);
  single<Motions>().add(motion);
  return Motions::refTo(std::move(motion));
}

void killMotions(const MotionTarget& target) { single<Motions>().kill(target); }
int runningMotions() { return single<Motions>().count(); }
void beginMotionFrame() { single<Motions>().beginFrame(); }
void advanceMotions(float gameSeconds) { single<Motions>().advance(gameSeconds); }

bool MotionRef::running() const { return m_motion && !m_motion->over && m_motion->target.alive(); }

MotionRef& MotionRef::delay(float seconds) {
  if (running()) m_motion->delay = seconds;
  return *this;
}

MotionRef& MotionRef::ease(Ease ease, float strength, float period) {
  if (!running()) return *this;
  m_motion->ease = ease;
  m_motion->strength = strength;
  m_motion->period = period;
  return *this;
}

MotionRef& MotionRef::loop(Loop kind, int times) {
  if (!running()) return *this;
  m_motion->loopKind = kind;
  m_motion->loops = times;
  return *this;
}

MotionRef& MotionRef::whenStarted(std::function<void()> call) {
  if (running()) m_motion->started = std::move(call);
  return *this;
}

MotionRef& MotionRef::whenStep(std::function<void()> call) {
  if (running()) m_motion->stepped = std::move(call);
  return *this;
}

MotionRef& MotionRef::whenLooped(std::function<void()> call) {
  if (running()) m_motion->looped = std::move(call);
  return *this;
}

MotionRef& MotionRef::whenDone(std::function<void()> call) {
  if (running()) m_motion->done = std::move(call);
  return *this;
}

void MotionRef::kill() {
  if (running()) m_motion->kill();
}

void MotionRef::complete() {
  if (running()) m_motion->complete();
}

void MotionRef::pause() {
  if (running()) m_motion->pause();
}

void MotionRef::play() {
  if (running()) m_motion->paused = false;
}

void MotionRef::restart() {
  if (!running()) return;
  m_motion->restart();
  m_motion->madeBeforePass = single<Motions>().beforePass();
}

MotionChain::Steps& MotionChain::steps() {
  if (!running()) single<Motions>().add(m_steps = std::make_shared<Steps>());
  return *m_steps;
}

bool MotionChain::running() const { return m_steps && !m_steps->over; }

MotionChain& MotionChain::then(MotionRef motion) {
  steps().add(motion.m_motion, false);
  return *this;
}

MotionChain& MotionChain::also(MotionRef motion) {
  steps().add(motion.m_motion, true);
  return *this;
}

MotionChain& MotionChain::wait(float seconds) {
  steps().addWait(seconds);
  return *this;
}

MotionChain& MotionChain::call(std::function<void()> call) {
  steps().addCall(std::move(call));
  return *this;
}

MotionChain& MotionChain::whenDone(std::function<void()> call) {
  steps().done = std::move(call);
  return *this;
}

void MotionChain::kill() {
  if (running()) m_steps->kill();
}

}  // namespace platform
