/*
 * Moves a list's content by finger, speed and wheel and checks where it comes to rest. The fixture
 * hangs content of 1000 in a list of 400, top to top, so place.y runs from 0 at the top to 600 at
 * the end. The wheel is fed to the input first and takes effect in the frame that follows.
 */
#include "sample_screen.h"

#include "platform/ground/system/input.h"
#include "platform/widgets/scroll_pane.h"

using namespace platform;

namespace {

struct Scrolling : WidgetTest {
  SceneObject& list = make("List", &screen, {}, {300, 400});
  SceneObject& content = make("Content", &list, {}, {300, 1000});
  WidgetRect& rect = *rectOf(content);
  // Declared last, as its lambda uses the list and the content's rect, which must be there by
  // then.
  ScrollPane& pane = [this]() -> ScrollPane& {
    rect.anchorLow = rect.anchorHigh = rect.pivot = {0.5f, 1};
    auto& pane = list.add<ScrollPane>();
    pane.content = &rect;
    pane.sideways = false;
    return pane;
  }();
};

TEST_F(Scrolling, pastTheEdgeItIsHeldByARubberBand) {
  run.frames(1);
  finger.press({667, 375});
  finger.slideTo({667, 275}, 4);
  // Pulled 100 past the top, the content gives way by only 48.35.
  EXPECT_NEAR(rect.place.y, -48.35f, 0.01f);
  for (int i = 0; i < 60; ++i) run.frames(1, 1 / 60.0f);  // held still: no speed is left
  finger.lift();
  float last = rect.place.y;
  for (int i = 0; i < 200; ++i) {
    run.frames(1, 1 / 60.0f);
    EXPECT_LE(rect.place.y, 0.0f);
    EXPECT_GE(rect.place.y, last - 0.001f);
    last = rect.place.y;
  }
  EXPECT_NEAR(last, 0, 0.01f);
}

TEST_F(Scrolling, aThrownContentGlidesAndATouchStopsIt) {
  rect.extent.y = 10000;
  // Far from both ends, so that no edge disturbs the glide.
  rect.place.y = 2000;
  pane.velocity = {0, 1000};
  for (int i = 0; i < 100; ++i) run.frames(1, 0.01f);
  // 100 frames of 0.01 s make one second, which leaves 13.5 percent of the speed.
  EXPECT_NEAR(pane.velocity.y, 135, 0.5f);
  finger.press({667, 375});
  EXPECT_EQ(pane.velocity.y, 0);
  finger.slideTo({667, 475}, 5);
  finger.lift();
  EXPECT_GT(pane.velocity.y, 300);
  list.switchTo(false);
  EXPECT_EQ(pane.velocity.y, 0);
}

TEST_F(Scrolling, theWheelTurnedDownLeadsOnInARow) {
  rect.anchorLow = rect.anchorHigh = rect.pivot = {0, 0.5f};
  rect.extent = {1000, 400};
  pane.sideways = true;
  pane.upright = false;
  single<Input>().feedMouse({667, 375});
  single<Input>().feedWheel({0, -3});
  run.frames(1);
  // The list cannot move upright, so the wheel's y goes to x.
  EXPECT_FLOAT_EQ(rect.place.x, -3);
}

TEST_F(Scrolling, shortContentRestsAtTheTopAndTheWheelMovesLongOne) {
  rect.extent.y = 100;
  rect.place.y = -50;
  run.frames(200);
  EXPECT_NEAR(rect.place.y, 0, 0.01f);

  rect.extent.y = 1000;
  pane.movement = ScrollPane::Clamped;
  pane.wheelFactor = 20;
  std::vector<float> places;
  pane.moved.add([&](Vec2 place) { places.push_back(place.y); });
  single<Input>().feedMouse({667, 375});
  single<Input>().feedWheel({0, -3});
  run.frames(1);
  // 3 turns of the wheel times the factor 20.
  EXPECT_FLOAT_EQ(rect.place.y, 60);
  ASSERT_FALSE(places.empty());
  // The top is 1 and the end 0: 1 - 60 / 600.
  EXPECT_FLOAT_EQ(places.back(), 0.9f);
  single<Input>().feedWheel({0, -300});
  run.frames(2);
  // The wheel asks for 6000 more, but the content stops at 1000 - 400.
  EXPECT_FLOAT_EQ(rect.place.y, 600);
  pane.setNormalisedPlace({0, 1});
  EXPECT_FLOAT_EQ(rect.place.y, 0);
}

}  // namespace
