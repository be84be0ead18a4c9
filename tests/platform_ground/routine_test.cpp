/*
 * Checks when coroutine routines resume, how they nest and what ends them. The fixture runs frames
 * one by one and stamps each note with the frame's number, so an expected list shows both order
 * and timing. A routine runs up to its first wait inside start, which is why some notes carry
 * frame 0. The later tests end routines through their host, their component, an exception or an
 * explicit stop.
 */
#include "harness/test_run.h"
#include "recorder.h"

#include "platform/ground/objects/routine.h"
#include "platform/ground/system/game_clock.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

struct Routines : testing::Test {
  // Declared before the host, which is made inside this run and must not outlive it.
  TestRun run;
  Recorder& host = makeObject("Host").add<Recorder>();
  Calls calls;
  int frame = 0;
  void frames(int count, float seconds = 0.05f) {
    for (int i = 0; i < count; ++i) {
      // Counted before the frame runs, so notes made during the frame carry its number.
      ++frame;
      run.frames(1, seconds);
    }
  }
  void note(const std::string& text) { calls.push_back(text + " " + std::to_string(frame)); }
};

using Fixture = Routines;

TEST_F(Routines, ActsEveryFourFramesWithTwoWaitsOfTwoFrames) {
  // What the routine needs comes in as parameters, which the coroutine keeps; captures would
  // belong to the lambda object instead.
  const auto lane = [](Fixture& test) -> Routine {
    for (;;) {
      test.note("act");
      // At 0.05 seconds a frame each wait takes two frames, so the acts fall on frames 0, 4 and 8.
      co_await seconds(0.1f);
      co_await seconds(0.1f);
    }
  };
  start(host, lane(*this));
  frames(9);
  EXPECT_EQ(calls, (Calls{"act 0", "act 4", "act 8"}));
}

TEST_F(Routines, FollowTheGameSpeedOnlyInSeconds) {
  const auto waiting = [](Fixture& test) -> Routine {
    co_await seconds(5);
    test.note("waited");
  };
  const auto stepping = [](Fixture& test) -> Routine {
    co_await nextFrame();
    test.note("stepped");
  };
  // At speed 0 no game time passes, so a wait in seconds stands still while nextFrame goes on.
  setGameSpeed(0);
  start(host, waiting(*this));
  start(host, stepping(*this));
  frames(200);
  EXPECT_EQ(calls, (Calls{"stepped 1"}));
  // Each frame now adds 0.05 * 0.2 = 0.01 seconds. Five seconds take 500 frames, and with the 200
  // standing frames before them the wait ends in frame 700.
  setGameSpeed(0.2f);
  frames(499);
  EXPECT_EQ(calls.size(), 1u);
  frames(1);
  EXPECT_EQ(calls.back(), "waited 700");
}

TEST_F(Routines, WaitForTheEndsOfTwoFrames) {
  const auto ends = [](Fixture& test) -> Routine {
    co_await endOfFrame();
    test.note("first end");
    // A wait begun at the end of a frame means the end of the following one, not the same end
    // again.
    co_await endOfFrame();
    test.note("second end");
    co_await nextFrame();
    test.note("next");
  };
  start(host, ends(*this));
  frames(4);
  EXPECT_EQ(calls, (Calls{"first end 1", "second end 2", "next 3"}));
}

Routine atOnce(Fixture& test) {
  test.note("inner");
  // Makes this a coroutine although it never waits, so it finishes within its caller's step.
  co_return;
}
Routine slowly(Fixture& test) {
  co_await nextFrame();
  test.note("slow");
}
Routine failing() {
  co_await nextFrame();
  throw std::runtime_error("no salt");
}

TEST_F(Routines, NestWithoutCostingAFrame) {
  const auto outer = [](Fixture& test) -> Routine {
    co_await atOnce(test);
    test.note("outer");
    co_await slowly(test);
    test.note("outer");
  };
  const RoutineRef reference = start(host, outer(*this));
  EXPECT_EQ(calls, (Calls{"inner 0", "outer 0"}));
  EXPECT_TRUE(reference.running());
  frames(1);
  // Both the inner routine's end and the outer one's continuation fall into frame 1; returning to
  // the caller takes no extra frame.
  EXPECT_EQ(calls.size(), 4u);
  EXPECT_EQ(calls.back(), "outer 1");
  EXPECT_FALSE(reference.running());
}

TEST_F(Routines, LogAnExceptionAndLetTheOthersGoOn) {
  const auto outer = [](Fixture& test) -> Routine {
    // The exception passes through this wait and ends the outer routine too, so its note is never
    // reached.
    co_await failing();
    test.note("never");
  };
  const RoutineRef failed = start(host, outer(*this));
  start(host, slowly(*this));
  frames(1);
  EXPECT_EQ(run.errors(), (Calls{"routine: no salt"}));
  EXPECT_EQ(calls, (Calls{"slow 1"}));
  EXPECT_FALSE(failed.running());
}

TEST_F(Routines, ResumeInTheOrderInWhichTheyBeganToWait) {
  const auto late = [](Fixture& test, std::string name, float time) -> Routine {
    co_await seconds(time);
    test.note(name);
  };
  // Both waits run out in frame 2: 0.1 seconds begun at frame 0 and 0.05 begun at frame 1. The one
  // that began first resumes first.
  start(host, late(*this, "a", 0.1f));
  frames(1);
  start(host, late(*this, "b", 0.05f));
  frames(1);
  EXPECT_EQ(calls, (Calls{"a 2", "b 2"}));
}

// Shows through its flag that a routine's local variables were destroyed.
struct Guard {
  bool& gone;
  ~Guard() { gone = true; }
};

TEST_F(Routines, EndWithTheirHostButNotWhenItIsSwitchedOff) {
  bool gone = false;
  const auto loop = [](Fixture& test, bool& ended) -> Routine {
    const Guard guard{ended};
    for (;;) {
      co_await nextFrame();
      test.note("on");
    }
  };
  const RoutineRef reference = start(host, loop(*this, gone));
  host.object().switchTo(false);
  frames(2);
  EXPECT_EQ(calls, (Calls{"on 1", "on 2"}));
  // Ends the routine at once, destroying its locals before another frame runs.
  destroy(host.object());
  EXPECT_FALSE(reference.running());
  EXPECT_TRUE(gone);
  frames(1);
  EXPECT_EQ(calls.size(), 2u);
}

TEST_F(Routines, EndWithTheirComponentThoughItsObjectStays) {
  SceneObject& object = host.object();
  start(host, slowly(*this));
  start(object.add<Recorder>(), slowly(*this));
  // The cast picks the component alone, so the object and its second recorder go on.
  destroy(static_cast<Component&>(host));
  frames(2);
  EXPECT_EQ(calls, (Calls{"slow 1"}));
}

TEST_F(Routines, MayStopThemselvesOrDestroyTheirHost) {
  // Static, so the lambda can use it without a capture.
  static RoutineRef self;
  bool gone = false;
  const auto stopping = [](Fixture& test, bool& ended) -> Routine {
    const Guard guard{ended};
    co_await nextFrame();
    // A stop does not cut the routine off in mid-step: it runs on to its next wait and ends there.
    // Destroying the host, as below, works the same way.
    self.stop();
    test.note("still here");
    co_await nextFrame();
    test.note("never");
  };
  const auto destroying = [](Fixture& test) -> Routine {
    co_await nextFrame();
    destroy(test.host.object());
    test.note("hostless");
    co_await endOfFrame();
    test.note("never");
  };
  self = start(host, stopping(*this, gone));
  start(host, destroying(*this));
  frames(3);
  EXPECT_EQ(calls, (Calls{"still here 1", "hostless 1"}));
  EXPECT_TRUE(gone);
}

TEST_F(Routines, OfOneHostStopTogether) {
  Recorder& other = makeObject("Other").add<Recorder>();
  start(host, slowly(*this));
  start(host, slowly(*this));
  start(other, slowly(*this));
  stopRoutines(host);
  frames(2);
  EXPECT_EQ(calls, (Calls{"slow 1"}));
}

}  // namespace
