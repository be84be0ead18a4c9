/*
 * Drives single motions and chains of them with frames of exact length. Most tests write callbacks
 * into one log string, so that their order and number can be compared at once. Between them they
 * cover delays, loops, pausing, killing, lost targets and exceptions, then turns, paths, shakes
 * and the ease curves. Where no ease is given, the out-quad curve applies, and the expected values
 * rest on that.
 */
#include "harness/test_run.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/game_clock.h"
#include "platform/motion/object_motions.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace platform;

namespace {

// A component with one plain number, for motions that read and write through functions instead of
// moving the object itself.
class Gauge : public Component {
public:
  float level = 0;
  BOOST_DESCRIBE_CLASS(Gauge, (Component), (level), (), ())
};
PLATFORM_CLASS(Gauge)

struct Motions : testing::Test {
  TestRun run;
  SceneObject& object = makeObject("A");
  std::string log;

  std::function<void()> note(const char* what) {
    return [this, what] { log += what; };
  }
  // The target is the gauge, not its object, and that decides which kill reaches the motion.
  MotionRef fill(Gauge& gauge, float end, float seconds) {
    return valueTo(gauge, [&gauge] { return gauge.level; }, [&gauge](float v) { gauge.level = v; }, end, seconds);
  }
};

TEST_F(Motions, startAfterTheirDelayAndEndExactly) {
  auto motion =
    scaleTo(object, 3, 0.5f).delay(0.25f).whenStarted(note("start ")).whenStep(note(".")).whenDone(note(" done"));
  EXPECT_EQ(log, "");
  run.frames(1, 0.125f);
  EXPECT_EQ(log, "");
  // Set while the delay still runs. Had the start been read when the motion was made, the values
  // below would begin at 1.
  object.setScale({2, 2, 2});  // the start value is read when the delay is over
  run.frames(1, 0.125f);
  EXPECT_EQ(log, "start .");
  EXPECT_EQ(object.scale(), (Vec3{2, 2, 2}));
  run.frames(2, 0.125f);
  // Half of the 0.5 seconds gives 0.75 on the curve, so 2 + 0.75 * 1.
  EXPECT_FLOAT_EQ(object.scale().x, 2.75f);  // out-quad
  run.frames(1, 0.125f);
  EXPECT_TRUE(motion.running());
  run.frames(1, 0.125f);
  EXPECT_EQ(log, "start ..... done");
  EXPECT_EQ(object.scale(), (Vec3{3, 3, 3}));
  EXPECT_FALSE(motion.running());
  // An ended motion cannot be brought back through its reference: both calls do nothing, and the
  // log stays the same.
  motion.restart();
  motion.complete();
  run.frames(10);
  EXPECT_EQ(log, "start ..... done");
}

// What a component starts in its frame stands at 0 in that frame's pass; what a callback starts waits for the next.
class Starter : public Component {
public:
  std::string* log = nullptr;
  void firstFrame() override {
    scaleTo(object(), 2, 0.1f).whenStarted([this] { *log += "a"; }).whenDone([this] {
      *log += "b";
      // Takes 0 seconds and still ends only in the next frame, because it is made while the pass
      // is running.
      scaleTo(object(), 3, 0).whenDone([this] { *log += "c"; });
    });
  }
  BOOST_DESCRIBE_CLASS(Starter, (Component), (), (), ())
};
PLATFORM_CLASS(Starter)

TEST_F(Motions, beginInTheFrameThatMadeThemUnlessThePassIsOver) {
  object.add<Starter>().log = &log;
  run.frames(1, 0.1f);
  EXPECT_EQ(log, "a");
  EXPECT_EQ(object.scale().x, 1);
  run.frames(1, 0.1f);
  EXPECT_EQ(log, "ab");
  run.frames(1, 0.1f);
  EXPECT_EQ(log, "abc");
}

TEST_F(Motions, standStillWithTheGame) {
  scaleTo(object, 2, 0.1f).whenStarted(note("start"));
  setGameSpeed(0);
  run.frames(20, 0.1f);
  // Nothing happens at speed 0, not even the start.
  EXPECT_EQ(log, "");
  setGameSpeed(1);
  run.frames(1, 0.1f);
  EXPECT_EQ(object.scale().x, 2);
}

TEST_F(Motions, areKilledByTheirTargetAlone) {
  Gauge& gauge = object.add<Gauge>();
  fill(gauge, 8, 1).whenDone(note("filled"));
  scaleTo(object, 2, 1).whenDone(note("scaled"));
  run.frames(1, 0.5f);
  // Reaches the motions of the object but not those of its gauge, although the gauge is a
  // component of that object.
  killMotions(object);
  run.frames(2, 0.5f);
  EXPECT_EQ(log, "filled");
  EXPECT_EQ(gauge.level, 8);
  // Half of the time on the out-quad curve: 1 + 0.75.
  EXPECT_EQ(object.scale().x, 1.75f);  // as the kill left it
}

TEST_F(Motions, goOnWhileTheTargetIsOffAndEndSilentlyWithIt) {
  SceneObject& other = makeObject("B");
  auto thing = std::make_shared<int>(0);
  scaleTo(object, 2, 1).whenDone(note("off"));
  scaleTo(other, 2, 1).whenDone(note("destroyed"));
  // The motion does not keep its target alive: once thing is reset it ends without a step and
  // without whenDone.
  valueTo(thing, [] { return 0.0f; }, [this](float) { log += "."; }, 1, 1).whenDone(note("dropped"));
  object.switchTo(false);
  destroy(other);
  thing.reset();
  run.frames(3, 0.5f);
  EXPECT_EQ(log, "off");
}

TEST_F(Motions, mayBeKilledOrLoseTheirTargetInsideTheirOwnCallbacks) {
  SceneObject& other = makeObject("B");
  scaleTo(object, 2, 0.1f)
    .whenStep([&] {
      log += ".";
      // The kill comes from inside the motion's own step, so the rest of that step must cope with
      // a motion that has ended.
      killMotions(object);
    })
    .whenDone(note("never"));
  scaleTo(other, 2, 0.1f)
    .whenStarted([&] {
      log += "x";
      destroy(other);
    })
    .whenStep(note("never"));
  run.frames(5, 0.05f);
  EXPECT_EQ(log, ".x");
}

TEST_F(Motions, takeOtherCallbacksWhileTheirOwnOnesRun) {
  MotionRef motion = scaleTo(object, 2, 0.2f);
  // 100 characters do not fit into the string object itself, so they lie on the heap. If the new
  // callback destroyed the running one at once, text[99] would read freed memory.
  const std::string longEnoughToLieElsewhere(100, 'a');
  motion.whenStep([&, text = longEnoughToLieElsewhere] {
    motion.whenStep(note("b"));
    log += text[99];
  });
  run.frames(3, 0.05f);
  EXPECT_EQ(log, "abb");
}

TEST_F(Motions, loop) {
  scaleTo(object, 3, 1).ease(Ease::Linear).loop(Loop::BackAndForth, 3).whenLooped(note("|")).whenDone(note("done"));
  run.frames(3, 0.5f);
  // 1.5 seconds: one loop up to 3, then halfway back to 1.
  EXPECT_FLOAT_EQ(object.scale().x, 2);
  run.frames(1, 0.5f);
  EXPECT_EQ(object.scale().x, 1);
  run.frames(3, 0.5f);
  // The third loop goes upwards again and ends at 3. The last loop also calls whenLooped, before
  // whenDone.
  EXPECT_EQ(log, "|||done");
  EXPECT_EQ(object.scale().x, 3);

  // What a frame has left goes into the next loop.
  scaleTo(object, 5, 1).ease(Ease::Linear).loop(Loop::Restart, 2);
  run.frames(4, 0.3f);
  // 1.2 seconds are 0.2 into the second loop: 3 + 0.2 * 2.
  EXPECT_NEAR(object.scale().x, 3.4f, 1e-5);
  run.frames(3, 0.3f);
  EXPECT_EQ(object.scale().x, 5);

  // A loop takes a frame, however short it is.
  log.clear();
  // Both points are the same, so the path has no length and a loop takes no time. Without the
  // limit of one loop a frame, this endless motion would never leave its first frame.
  alongPath(object, {{1, 2, 3}, {1, 2, 3}}, Space::World, UnitsPerSecond{200})
    .loop(Loop::Restart)
    .whenLooped(note("|"));
  run.frames(3);
  EXPECT_EQ(log, "|||");
  EXPECT_EQ(object.worldPosition(), (Vec3{1, 2, 3}));
}

TEST_F(Motions, canBePausedRestartedAndCompleted) {
  auto motion = scaleTo(object, 3, 1).ease(Ease::Linear).delay(0.5f).whenDone(note("done"));
  run.frames(3, 0.25f);
  EXPECT_EQ(object.scale().x, 1.5f);
  motion.pause();
  run.frames(5, 0.5f);
  EXPECT_EQ(object.scale().x, 1.5f);
  motion.play();
  run.frames(1, 0.25f);
  EXPECT_EQ(object.scale().x, 2);
  motion.restart();
  run.frames(1, 0.5f);
  // The restart brings the delay back too, so these 0.5 seconds only use it up.
  EXPECT_EQ(object.scale().x, 1);
  run.frames(1, 0.5f);
  EXPECT_EQ(object.scale().x, 2);
  motion.complete();
  EXPECT_EQ(object.scale().x, 3);
  EXPECT_EQ(log, "done");

  auto endlessOne = scaleTo(object, 5, 1).loop(Loop::Restart);
  // An endless motion has no end to jump to, so it just goes on.
  endlessOne.complete();
  EXPECT_TRUE(endlessOne.running());
}

TEST_F(Motions, chainsHandOverTheTimeThatIsLeft) {
  object.setScale({0, 0, 0});
  Gauge& gauge = object.add<Gauge>();
  MotionChain chain;
  // The gauge fills beside the first step, which lasts 0.3; the call and the wait follow when that
  // step is over.
  chain.then(scaleTo(object, 1, 0.3f).ease(Ease::Linear)).also(fill(gauge, 1, 0.1f)).call(note("called "));
  chain.wait(0.1f).then(scaleTo(object, 2, 1).ease(Ease::Linear)).whenDone(note("done"));
  run.frames(1, 0.25f);
  EXPECT_EQ(gauge.level, 1);
  EXPECT_EQ(log, "");
  run.frames(1, 0.25f);  // 0.5: the wait ended at 0.4
  EXPECT_EQ(log, "called ");
  // The second scaling has had 0.1 of its second by now, on its way from 1 to 2.
  EXPECT_NEAR(object.scale().x, 1.1f, 1e-5);
  run.frames(4, 0.25f);
  EXPECT_EQ(log, "called done");
  EXPECT_FALSE(chain.running());
}

TEST_F(Motions, aChainEndsWithAnyOfItsTargets) {
  SceneObject& other = makeObject("B");
  // The chain goes on after this function has returned; what it hands back is only a handle to it.
  const auto chainOverBoth = [&] {
    MotionChain chain;
    chain.then(scaleTo(object, 2, 1)).then(scaleTo(other, 2, 1)).whenDone(note("done"));
    return chain;
  };
  MotionChain first = chainOverBoth(), second = chainOverBoth();
  run.frames(1, 0.1f);
  // The part for this target has not begun yet, but its kill already ends the whole chain.
  killMotions(other);
  EXPECT_FALSE(first.running());
  second = chainOverBoth();
  destroy(other);
  run.frames(30, 0.1f);
  EXPECT_FALSE(second.running());
  EXPECT_EQ(log, "");

  // A chain without steps still reports its end.
  MotionChain().whenDone(note("empty"));
  run.frames(2);
  EXPECT_EQ(log, "empty");
}

TEST_F(Motions, anExceptionInACallbackIsLoggedAndTheFrameGoesOn) {
  scaleTo(object, 2, 0.1f).whenStarted([] { throw std::runtime_error("Ouch"); });
  // Stands behind the motion that throws, on the same object, and must still arrive.
  scaleAxisTo(object, Axis::X, 4, 0.1f);
  run.frames(2, 0.1f);
  EXPECT_EQ(run.logged("Ouch"), 1);
  EXPECT_EQ(object.scale().x, 4);
}

TEST_F(Motions, turnsKeepFullTurns) {
  object.setRotation(fromAngles({0, 0, 350}));
  turnTo(object, {0, 0, 710}, 1).ease(Ease::Linear);  // from -10: two turns
  run.frames(1, 0.25f);
  // 350 is read back as -10, so the way is 720 degrees and a quarter of it leads to 170. Taking
  // the shorter way would not move at all.
  EXPECT_NEAR(object.rotation().angles().z, 170, 0.01f);
  run.frames(3, 0.25f);
  EXPECT_NEAR(object.rotation().angles().z, 350, 0.01f);
}

TEST_F(Motions, pathsAreWalkedAtConstantSpeed) {
  SceneObject& child = makeObject("Child", &object);
  object.setPosition({100, 0, 0});
  alongPath(child, {{0, 0, 0}, {100, 0, 0}, {100, 300, 0}}, Space::Local, UnitsPerSecond{200}).ease(Ease::Linear);
  run.frames(1, 0.25f);
  EXPECT_EQ(child.position(), (Vec3{50, 0, 0}));
  run.frames(1, 0.75f);
  // The path is 400 long. After one second 200 are done: 100 to the corner and 100 beyond it. In
  // local space the parent's place does not matter.
  EXPECT_EQ(child.position(), (Vec3{100, 100, 0}));
  run.frames(4, 0.25f);
  EXPECT_EQ(child.position(), (Vec3{100, 300, 0}));
}

TEST_F(Motions, shakesDieAwayToWhereTheyBegan) {
  object.setScale({1, 1, 1});
  shakeScale(object, 1, 0.5f);
  float furthest = 0;
  for (int i = 0; i < 100; ++i) {
    run.frames(1, 0.01f);
    const Vec3 away = object.scale() - Vec3{1, 1, 1};
    furthest = std::max(furthest, length(away));
    // The bound falls in a line with the time left, from 0.551 in the first frame to 0.056 in the
    // last. The check after the loop makes sure that there was a shake at all.
    EXPECT_LE(length(away), 0.5f * (1 - 0.01f * i) + 0.051f);
  }
  EXPECT_GT(furthest, 0.3f);
  EXPECT_EQ(object.scale(), (Vec3{1, 1, 1}));
}

TEST(Eases, haveTheirShapes) {
  EXPECT_FLOAT_EQ(eased(Ease::OutQuad, 0.5f), 0.75f);
  EXPECT_NEAR(eased(Ease::OutBack, 0.5f), 1.0877f, 1e-4);
  EXPECT_FLOAT_EQ(eased(Ease::OutBounce, 0.5f), 0.765625f);
  // A negative period has to give the same curve as a positive one.
  for (float period : {0.25f, -0.25f}) EXPECT_NEAR(eased(Ease::OutElastic, 0.25f, 1, period, 0.5f), 1.17678f, 1e-5);
  // Runs up to InOutBounce, so an ease added behind it would not be checked here. The ends are
  // compared exactly, since motions are expected to arrive at their exact values.
  for (int i = 0; i <= static_cast<int>(Ease::InOutBounce); ++i) {
    const auto ease = static_cast<Ease>(i);
    SCOPED_TRACE(enumText(ease));
    EXPECT_EQ(eased(ease, 0), 0);
    EXPECT_EQ(eased(ease, 1), 1);
  }
  EXPECT_NEAR(eased(Ease::InCubic, 0.25f), 0.015625f, 1e-6);
  EXPECT_NEAR(eased(Ease::InOutCubic, 0.25f), 0.0625f, 1e-6);
  EXPECT_NEAR(eased(Ease::InOutCubic, 0.75f), 0.9375f, 1e-6);
}

}  // namespace
