/*
 * Counts the particles of an emitter while frames or direct steps move it on. Each test gets a
 * fresh emitter with default settings, which the numbers here show to last one second and to give
 * 10 particles a second. The tests cover its end, long running times, switching off, stepping by
 * hand and the drawing order below an object.
 */
#include "platform/motion/emitter.h"
#include "harness/test_run.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

struct Emitting : testing::Test {
  TestRun run;
  Emitter& emitter = makeObject("Sparks").add<Emitter>();
};

TEST_F(Emitting, endsByItselfWhenItsDurationHasPassed) {
  EXPECT_FALSE(emitter.playing());
  emitter.play();
  run.frames(9, 0.1f);
  EXPECT_TRUE(emitter.playing());
  EXPECT_GT(emitter.living(), 0);
  run.frames(2, 0.1f);
  EXPECT_FALSE(emitter.playing());
  // Stopping ends only the supply; the living particles run out on their own, here within 2
  // seconds.
  run.frames(20, 0.1f);
  EXPECT_EQ(emitter.living(), 0);

  emitter.repeats = true;
  emitter.play();
  run.frames(50, 0.1f);
  EXPECT_TRUE(emitter.playing());
  emitter.stop();
  EXPECT_FALSE(emitter.playing());
  EXPECT_GT(emitter.living(), 0);  // these fade out
}

TEST_F(Emitting, isAsDenseAfterTwoDaysAsInItsFirstMinute) {
  emitter.rate = 50;
  emitter.variation = 0;
  emitter.repeats = true;
  emitter.play();
  const auto livingAfter = [&](float seconds) {
    // One huge frame moves the clock far ahead, then 90 ordinary ones let the count settle. At
    // 172,800 seconds a float moves in steps of 1/64 second, which would disturb the emission if
    // time were simply added up in one.
    run.frames(1, seconds);
    run.frames(90);
    return emitter.living();
  };
  const int usual = livingAfter(60);
  EXPECT_NEAR(livingAfter(2 * 86400), usual, 1);
}

TEST_F(Emitting, waitsWhileItsObjectIsOff) {
  emitter.play();
  run.frames(5, 0.1f);
  const int living = emitter.living();
  emitter.object().switchTo(false);
  run.frames(50, 0.1f);
  emitter.object().switchTo(true);
  EXPECT_TRUE(emitter.playing());
  EXPECT_EQ(emitter.living(), living);
  // 0.5 before and 0.6 now pass the duration of one second; the 5 seconds spent off do not count.
  run.frames(6, 0.1f);
  EXPECT_FALSE(emitter.playing());
}

TEST_F(Emitting, movesOnlyInStepsOnceItIsDriven) {
  Emitter& child = makeObject("Below", &emitter.object()).add<Emitter>();
  emitter.burst = 5;
  // From the first advance() on, frames no longer move this emitter. True as the last argument
  // also clears the living, those of the child included, as the end of the test shows.
  emitter.advance(0, true, true);
  run.frames(100);
  EXPECT_EQ(emitter.living(), 0);
  emitter.advance(0.5f, true, false);
  EXPECT_EQ(emitter.living(), 10);  // 5 at once and 10 a second
  EXPECT_EQ(child.living(), 5);
  run.frames(100);
  EXPECT_EQ(emitter.living(), 10);
  emitter.advance(0, true, true);
  EXPECT_EQ(emitter.living() + child.living(), 0);
}

TEST_F(Emitting, ordersAreReadAndWrittenForAllBelow) {
  SceneObject& top = makeObject("Top");
  // The value for an object with no emitter below it.
  EXPECT_EQ(lowestEmitterOrder(top), 10'000'000);
  emitter.object().placeUnder(&top);
  makeObject("Other", &top).add<Emitter>().order = -3;
  EXPECT_EQ(lowestEmitterOrder(top), -3);
  setEmitterOrder(top, 7);
  EXPECT_EQ(emitter.order, 7);
}

}  // namespace
