/*
 * Checks masks in two ways: which widget the pointer hits through them, and which brightness they
 * leave in an offscreen picture. A soft mask's hole lets light through but no pointer, while an
 * iris is open to both inside its ellipse. Each brightness is read from a single pixel after a
 * fresh frame.
 */
#include "sample_screen.h"

#include "harness/pictures.h"
#include "platform/widgets/masks.h"

using namespace platform;

namespace {

// The cover is made after the button and fills the whole interface, so it lies on top and is hit
// first.
struct Masks : WidgetTest {
  SceneObject& button = make("Button", &screen, {100, 0}, {100, 60});
  SceneObject& cover = make("Cover", &screen, {}, interfaceSize);
};

TEST_F(Masks, theHoleOfASoftMaskIsOnlyDrawn) {
  button.add<PushButton>();
  auto& mask = cover.add<SoftMask>();
  mask.setHole(rectOf(button));
  EXPECT_EQ(widgetAt({767, 375}), &cover);
  mask.catchesPointer = Catches::Never;
  EXPECT_EQ(widgetAt({767, 375}), &button);
}

TEST_F(Masks, anIrisTakesHitsOutsideItsOpening) {
  SceneObject& window = make("Window", &cover, {100, 0}, {200, 100});
  cover.add<Iris>().window = rectOf(window);
  // The window spans 667 to 867 and 325 to 425, so this point and the next lie in the ellipse.
  // Nothing beneath takes the pointer, hence null.
  EXPECT_EQ(widgetAt({767, 375}), nullptr);
  EXPECT_EQ(widgetAt({767, 420}), nullptr);
  EXPECT_EQ(widgetAt({850, 415}), &cover);  // in the rectangle, outside the ellipse
  // An empty window closes the iris, and the whole cover catches.
  rectOf(window)->extent = {0, 0};
  EXPECT_EQ(widgetAt({767, 375}), &cover);
}

// Light where the hole is, dark around it, and softly from one to the other.
TEST(MaskPictures, openWhereTheyShould) {
  TestRun run({.show = Show::Offscreen});
  makeInterfaceCamera();
  SceneObject& screen = WidgetTest::makeCanvas("Screen", 300);
  WidgetTest::make("Paper", &screen, {}, interfaceSize).add<Picture>();
  SceneObject& target = WidgetTest::make("Target", &screen, {100, 0}, {200, 100});
  const auto light = [&](float x, float y) {
    // Changes to the mask show only once a frame has been drawn.
    run.frames(1);
    return capture({x, y, 1, 1}).at(0, 0).r;
  };
  SceneObject& sheet = WidgetTest::make("Sheet", &screen, {}, interfaceSize);
  auto& mask = sheet.add<SoftMask>();
  mask.color = {0, 0, 0, 0.8f};
  // Without a hole the sheet darkens everything: black at 0.8 over white leaves 0.2 * 255 = 51.
  EXPECT_NEAR(light(767, 375), 51, 3);
  mask.setHole(rectOf(target));
  EXPECT_EQ(light(767, 375), 255);
  // The hole ends at 867. Twelve pixels on, half of the darkness is left: (1 - 0.4) * 255 = 153.
  EXPECT_NEAR(light(879, 375), 153, 12);  // half-way through the soft edge
  EXPECT_NEAR(light(920, 375), 51, 3);
  EXPECT_NEAR(light(888, 446), 51, 3);  // beyond a corner
  rectOf(target)->place.x = -300;       // it follows
  EXPECT_NEAR(light(767, 375), 51, 3);
  EXPECT_EQ(light(367, 375), 255);
  rectOf(target)->extent = {3000, 3000};
  EXPECT_EQ(light(1300, 700), 255);

  // The sheet would darken the picture under the iris as well.
  destroy(sheet);
  rectOf(target)->extent = {400, 200};
  auto& iris = WidgetTest::make("Iris", &screen, {}, interfaceSize).add<Iris>();
  iris.color = {0, 0, 0, 1};
  iris.window = rectOf(target);
  EXPECT_EQ(light(367, 375), 255);
  EXPECT_EQ(light(367, 465), 255);
  // Within the rectangle but outside the ellipse: (173 / 200)² + (80 / 100)² is about 1.39, more
  // than 1.
  EXPECT_EQ(light(540, 455), 0);
  EXPECT_EQ(light(1333, 749), 0);
  EXPECT_EQ(light(0, 0), 0);
}

}  // namespace
