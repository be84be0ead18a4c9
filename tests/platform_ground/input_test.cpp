/*
 * Feeds raw events and checks what a frame shows of them. Events gather until the next frame takes
 * them in, so the tests run a frame before they look. Motion, wheel, typed text and fresh presses
 * belong to that one frame, while held keys and the pointer's place last beyond it.
 */
#include "harness/test_run.h"

#include "platform/ground/system/input.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

struct InputOfARun : testing::Test {
  TestRun run;
  Input& input = single<Input>();
};

TEST_F(InputOfARun, StandsInTheMiddleWithoutAPointer) {
  run.frames(1);
  EXPECT_EQ(input.pointer(), (Vec2{667, 375}));
  input.feedMouse({2000, -5});
  run.frames(1);
  // A place off the screen is drawn to its edge, and the first place of a pointer is no motion.
  EXPECT_EQ(input.pointer(), (Vec2{1334, 0}));
  EXPECT_EQ(input.pointerMotion(), (Vec2{}));
  input.feedMouse({1324, 20});
  run.frames(1);
  // From the edge at 1334 it went 10 to the left and 20 along y: motion is a tenth of the pixels.
  EXPECT_EQ(input.pointerMotion(), (Vec2{-1, 2}));
  input.losePointer();
  run.frames(1);
  EXPECT_EQ(input.pointer(), (Vec2{667, 375}));
  EXPECT_EQ(input.pointerMotion(), (Vec2{}));
}

TEST_F(InputOfARun, ShowsAQuickClickForOneWholeFrame) {
  input.feedMouse({10, 20});
  input.feedButton(Button::Left, true);
  // Press and release come before the same frame. The release is put off to the next one, or the
  // click would never be seen as held.
  input.feedButton(Button::Left, false);
  run.frames(1);
  EXPECT_TRUE(input.held(Button::Left));
  ASSERT_EQ(input.touches().size(), 1u);
  EXPECT_EQ(input.touches()[0].phase, TouchPhase::Began);
  EXPECT_EQ(input.touches()[0].position, (Vec2{10, 20}));
  run.frames(1);
  EXPECT_FALSE(input.held(Button::Left));
  ASSERT_EQ(input.touches().size(), 1u);
  EXPECT_EQ(input.touches()[0].phase, TouchPhase::Ended);
  run.frames(1);
  EXPECT_TRUE(input.touches().empty());
}

TEST_F(InputOfARun, TakesAFingerForTheLeftButtonAndKeepsItsLastPlace) {
  input.feedTouch(5, TouchPhase::Began, {100, 100});
  input.feedTouch(6, TouchPhase::Began, {300, 100});
  run.frames(1);
  EXPECT_TRUE(input.held(Button::Left));
  EXPECT_EQ(input.touches().size(), 2u);
  input.feedTouch(6, TouchPhase::Moved, {310, 100});
  run.frames(1);
  EXPECT_EQ(input.pointerMotion(), (Vec2{1, 0}));
  input.feedTouch(5, TouchPhase::Ended, {100, 100});
  input.feedTouch(6, TouchPhase::Ended, {310, 100});
  run.frames(2);
  EXPECT_FALSE(input.held(Button::Left));
  EXPECT_EQ(input.pointer(), (Vec2{310, 100}));
}

TEST_F(InputOfARun, KnowsKeysWheelAndTextOfThisFrame) {
  input.feedKey(Key::Return, true);
  input.feedKey(Key::W, true);
  input.feedKey(Key::Return, false);
  input.feedWheel({0, 1});
  input.feedText("addcash ");
  input.feedText("1");
  run.frames(1);
  EXPECT_TRUE(input.pressed(Key::Return));
  // Unlike a mouse button, a key released before the same frame isn't held, but pressed still
  // shows it.
  EXPECT_FALSE(input.held(Key::Return));
  EXPECT_EQ(input.wheel(), (Vec2{0, 1}));
  EXPECT_EQ(input.typed(), "addcash 1");
  run.frames(1);
  EXPECT_FALSE(input.pressed(Key::W));
  EXPECT_TRUE(input.held(Key::W));
  EXPECT_EQ(input.wheel(), (Vec2{}));
  EXPECT_EQ(input.typed(), "");
}

}  // namespace
