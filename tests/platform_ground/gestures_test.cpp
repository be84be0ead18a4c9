/*
 * Feeds touches and mouse input and checks which gestures come out of them. Gestured is both the
 * test run and a listener: touch feeds one event and lets a frame pass, the gestures call back,
 * and raised keeps their names in order while pinched, twisted and dragged sum up the amounts.
 * Input is taken in with a frame, so events that are to be seen one after the other need frames
 * between them.
 */
#include "platform/ground/system/gestures.h"
#include "harness/test_run.h"
#include "platform/ground/system/game_clock.h"

#include <gtest/gtest.h>
#include <cmath>

using namespace platform;

namespace {

// TestRun is the first base, so the run exists before the singles are asked for.
struct Gestured : TestRun, GestureListener {
  std::vector<std::string> raised;
  float pinched = 0, twisted = 0;
  Vec2 dragged;
  Input& input = single<Input>();

  Gestured() { single<Gestures>().listen(*this); }

  static std::string text(const char* name, GesturePhase phase) {
    return name + std::string(phase == GesturePhase::Started   ? " started"
                              : phase == GesturePhase::Updated ? " updated"
                                                               : " ended");
  }
  // An updated line that repeats the last one is dropped, so tests need not know how many frames a
  // gesture took; repeated taps are kept.
  void add(std::string line) {
    if (raised.empty() || raised.back() != line || line.find("updated") == line.npos) raised.push_back(line);
  }
  void tap(Vec2) override { add("tap"); }
  void doubleTap(Vec2) override { add("doubleTap"); }
  void longPress(Vec2) override { add("longPress"); }
  void drag(GesturePhase phase, Vec2, Vec2 delta) override { add(text("drag", phase)), dragged += delta; }
  void pinch(GesturePhase phase, float delta) override { add(text("pinch", phase)), pinched += delta; }
  void twist(GesturePhase phase, float degrees) override { add(text("twist", phase)), twisted += degrees; }

  void touch(int id, TouchPhase phase, Vec2 place, float seconds = 0.02f) {
    input.feedTouch(id, phase, place);
    frames(1, seconds);
  }
  void tapAt(Vec2 place) {
    touch(0, TouchPhase::Began, place);
    touch(0, TouchPhase::Ended, place, 0.05f);
    frames(1);
  }
};
using Raised = std::vector<std::string>;

TEST(Gestures, TwoTapsAreADoubleTap) {
  Gestured hand;
  hand.tapAt({100, 100});
  EXPECT_EQ(hand.raised, Raised{"tap"}) << "a tap does not wait for a second one";
  // 4 and 2 pixels away still count as the same place, while the 100 pixels further down are too
  // far.
  hand.tapAt({104, 98});
  EXPECT_EQ(hand.raised, (Raised{"tap", "tap", "doubleTap"}));
  hand.tapAt({104, 98});
  EXPECT_EQ(hand.raised.back(), "tap") << "a third tap starts anew";
  hand.frames(30);
  hand.tapAt({104, 98});
  hand.tapAt({204, 98});
  EXPECT_EQ(std::count(hand.raised.begin(), hand.raised.end(), "doubleTap"), 1) << "too late, too far";
}

TEST(Gestures, ADragMayFollowALongPress) {
  Gestured hand;
  hand.touch(0, TouchPhase::Began, {100, 100});
  // 0.6 seconds of rest make a long press.
  hand.frames(30, 0.02f);
  for (float x : {140, 170, 200}) hand.touch(0, TouchPhase::Moved, {x, 100});
  hand.touch(0, TouchPhase::Ended, {200, 100});
  hand.frames(3);
  EXPECT_EQ(hand.raised, (Raised{"longPress", "drag started", "drag updated", "drag ended"}));
  EXPECT_EQ(hand.dragged, (Vec2{100, 0})) << "the way since the press";
}

TEST(Gestures, TwoFingersPinchAndTwistInRealTime) {
  Gestured hand;
  // Game time stands still, and the gestures have to go on without it.
  setGameSpeed(0);
  hand.touch(0, TouchPhase::Began, {400, 300});
  hand.touch(1, TouchPhase::Began, {600, 300});
  for (int i = 1; i <= 10; ++i) hand.touch(1, TouchPhase::Moved, {600.0f + 10 * i, 300});
  EXPECT_EQ(hand.raised, (Raised{"pinch started", "pinch updated"}));
  // The fingers part by 100 in ten steps; 20 of that go into noticing the pinch and are not
  // reported.
  EXPECT_FLOAT_EQ(hand.pinched, 80);
  // Circles the first finger at a distance of 300, so the gap stays the same, and turns by 0.1
  // radians ten times, 57 degrees in all.
  for (int i = 1; i <= 10; ++i)
    hand.touch(1, TouchPhase::Moved, {400 + 300 * std::cos(0.1f * i), 300 + 300 * std::sin(0.1f * i)});
  EXPECT_GT(hand.twisted, 45);

  hand.touch(1, TouchPhase::Ended, {600, 300});
  hand.raised.clear();
  hand.touch(0, TouchPhase::Moved, {500, 300});
  hand.touch(0, TouchPhase::Ended, {500, 300});
  EXPECT_TRUE(hand.raised.empty()) << "after two fingers nothing starts until all are up";
}

TEST(Gestures, ASecondFingerEndsADrag) {
  Gestured hand;
  hand.touch(0, TouchPhase::Began, {400, 300});
  hand.touch(0, TouchPhase::Moved, {450, 300});
  hand.touch(1, TouchPhase::Began, {600, 300});
  EXPECT_EQ(hand.raised, (Raised{"drag started", "drag updated", "drag ended"}));
}

TEST(Gestures, AListenerMayVanishWhileItListens) {
  Gestured hand;
  auto passing = std::make_unique<Gestured::GestureListener>();
  struct Ender : GestureListener {
    std::unique_ptr<GestureListener>& other;
    explicit Ender(std::unique_ptr<GestureListener>& o) : other(o) {}
    void tap(Vec2) override { other.reset(); }
  } ender(passing);
  // The ender is registered first so that it can remove the other listener during the same tap,
  // before that one's turn.
  single<Gestures>().listen(ender);
  single<Gestures>().listen(*passing);
  hand.tapAt({10, 10});
  EXPECT_FALSE(passing);
}

TEST(Gestures, CentimetresAreTheSameOnEveryScreen) { EXPECT_NEAR(pixelsToCentimetres(128.35f), 1, 1e-4); }

TEST(Gestures, AMousePinchesWithItsWheelAndTwistsWithItsRightButton) {
  Gestured hand;
  hand.input.feedMouse({600, 300});
  hand.input.feedWheel({0, -2});
  hand.frames(2);
  hand.input.feedButton(Button::Right, true);
  hand.frames(1);
  hand.input.feedMouse({700, 380});
  hand.frames(2);
  hand.input.feedButton(Button::Right, false);
  hand.frames(2);
  EXPECT_EQ(hand.raised,
            (Raised{"pinch started", "pinch updated", "pinch ended", "twist started", "twist updated", "twist ended"}));
  // Two steps of the wheel make 50, so each counts 25 and keeps its sign.
  EXPECT_EQ(hand.pinched, -50);
  EXPECT_FLOAT_EQ(hand.twisted, 30);
}

}  // namespace
