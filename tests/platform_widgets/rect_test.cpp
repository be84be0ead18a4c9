/*
 * Checks how a widget's place, anchors, extent and pivot together give its position and size. The
 * tests build small trees with the helpers of WidgetTest, change one value and read the others
 * back. The middle of the screen is at 667, 375, and many of the expected numbers start from
 * there.
 */
#include "sample_screen.h"

#include "platform/ground/objects/scenes.h"

using namespace platform;

namespace {

struct Rects : WidgetTest {};

TEST_F(Rects, worldPositionScreenPointAndPlaceAreOneNumber) {
  SceneObject& box = make("Box", &screen, {}, {100, 40});
  WidgetRect& rect = *rectOf(box);
  EXPECT_EQ(box.worldPosition(), (Vec3{667, 375, 0}));
  rect.anchorLow = rect.anchorHigh = {0, 1};
  box.setWorldPosition({667, 375, 0});
  // Measured from the top left corner, which is at 0, 750, the middle is 667 to the right and 375
  // down.
  EXPECT_EQ(rect.place, (Vec3{667, -375, 0}));
  EXPECT_EQ(rect.screenRect(), (Rect{617, 355, 100, 40}));

  SceneObject& free = make("Free", nullptr, {300, 40}, {10, 10});
  EXPECT_EQ(free.worldPosition(), (Vec3{300, 40, 0}));
}

TEST(FreeWidgets, outliveTheirScene) {
  TestRun run({.scene = "First", .files = {{"Scenes/First.xml", "<scene/>"}, {"Scenes/Next.xml", "<scene/>"}}});
  const Ref<SceneObject> icon = WidgetTest::make("Icon", nullptr, {300, 40}, {10, 10});
  icon->add<PushButton>();
  loadScene("Next");
  run.frames(2);
  ASSERT_TRUE(icon);
  EXPECT_EQ(widgetAt({300, 40}), icon);
}

TEST_F(Rects, sizesFollowTheParentsThroughAnchors) {
  SceneObject& panel = make("Panel", &screen, {0, 0}, {400, 200});
  SceneObject& edge = make("Edge", &panel, {0, 0}, {-20, 30});
  WidgetRect& rect = *rectOf(edge);
  rect.anchorLow = {0, 0.5f};
  rect.anchorHigh = {1, 0.5f};
  // Across, the anchors span the panel's 400 and the extent of -20 is added: 380. Upright they
  // meet, so the extent alone is the height.
  EXPECT_EQ(rect.size(), (Vec2{380, 30}));
  rectOf(panel)->extent.x = 600;
  EXPECT_EQ(rect.size(), (Vec2{580, 30}));
  rect.setSize({100, 50});
  EXPECT_EQ(rect.extent, (Vec2{-500, 50}));

  // Local position 0 puts pivot on pivot, whatever the anchors are.
  rect.anchorLow = rect.anchorHigh = {0, 0};
  edge.setPosition({-300, 0, 0});
  // The anchor is now the panel's corner, at -300, -100 from its middle, so the point -300, 0 lies
  // 0, 100 away from it.
  EXPECT_EQ(rect.place, (Vec3{0, 100, 0}));
  edge.placeUnder(&screen);
  EXPECT_EQ(rect.place, (Vec3{0, 100, 0}));
  EXPECT_EQ(edge.worldPosition(), (Vec3{0, 100, 0}));
}

TEST_F(Rects, screenCanvasCoversTheInterfaceWhereverItHangs) {
  SceneObject& unit = makeObject("Unit");
  unit.setPosition({5, 6, 7});
  unit.setScale({3, 3, 3});
  SceneObject& canvas = makeCanvas("Canvas", 100, &unit);
  canvas.setPosition({});
  canvas.setScale({2, 2, 2});
  SceneObject& box = make("Box", &canvas, {10, 0}, {10, 10});
  EXPECT_EQ(rectOf(canvas)->size(), interfaceSize);
  // Neither the unit's nor the canvas's own position and scale reach the box: 667 + 10.
  EXPECT_EQ(box.worldPosition(), (Vec3{677, 375, 0}));
  EXPECT_EQ(box.worldScale(), (Vec3{1, 1, 1}));
  box.setWorldPosition({100, 100, 0});
  EXPECT_EQ(box.worldPosition(), (Vec3{100, 100, 0}));
  unit.setPosition({50, 0, 0});
  EXPECT_EQ(box.worldPosition(), (Vec3{100, 100, 0}));
}

TEST_F(Rects, pointsAreSeenFromTheTurnedWidget) {
  SceneObject& box = make("Box", &screen, {100, 0}, {100, 40});
  box.setRotation(fromAngles({0, 0, 90}));
  box.setScale({2, 2, 1});
  const auto point = rectOf(box)->localPoint({767, 395});
  ASSERT_TRUE(point);
  // The point is 20 above the box's middle at 767, 375. Turned back by 90 degrees that is 20 to
  // the right, and the scale of 2 halves it.
  EXPECT_NEAR(point->x, 10, 0.001f);
  EXPECT_NEAR(point->y, 0, 0.001f);
}

}  // namespace
