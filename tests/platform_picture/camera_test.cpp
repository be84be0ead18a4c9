/*
 * Checks how the camera and the display turn points into one another. Small helpers build a camera
 * at a given place, and the tests compare its projections, rays and plane hits with values worked
 * out by hand. Each test makes its own TestRun before any object, and the last one follows which
 * camera counts as the main one.
 */
#include "platform/picture/camera.h"
#include "harness/test_run.h"
#include "platform/ground/description/class_registration.h"
#include "platform/picture/display.h"
#include "platform/picture/drawable.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

Camera& cameraAt(Vec3 position) {
  SceneObject& object = makeObject("Camera");
  object.setPosition(position);
  return object.add<Camera>();
}

// Stands in the middle of the 1334 by 750 picture with half its height, so one world unit is one
// pixel. The negative near plane takes in things that lie before the camera's own z.
Camera& flatCamera() {
  Camera& camera = cameraAt({667, 375, 0});
  camera.flat = true;
  camera.halfHeight = 375;
  camera.nearPlane = -1000;
  return camera;
}

void expectPoint(Vec3 is, Vec3 wanted) {
  EXPECT_NEAR(is.x, wanted.x, 0.01f);
  EXPECT_NEAR(is.y, wanted.y, 0.01f);
  EXPECT_NEAR(is.z, wanted.z, 0.01f);
}

}  // namespace

TEST(Display, hasOneSizeWhateverTheWindow) {
  TestRun run;
  EXPECT_EQ(display().width(), 1334);
  EXPECT_EQ(display().height(), 750);
  display().setWindowSize(1334, 1000);
  // The picture keeps its shape, so 250 rows are left over, 125 above and 125 below. Window y
  // counts downwards and surface y upwards, which puts the window's bottom edge at -125.
  EXPECT_EQ(display().surfacePoint({0, 1000}), (Vec2{0, -125}));
  EXPECT_EQ(display().surfacePoint({1334, 125}), (Vec2{1334, 750}));
}

TEST(Camera, putsWorldPointsOnTheScreen) {
  TestRun run;
  Camera& camera = cameraAt({0, 0, -10});
  expectPoint(camera.toScreen({0, 0, 0}), {667, 375, 10});
  // At a distance of 10 one unit is 64.95 pixels, which is 375 / (10 * tan 30°): an upright view
  // angle of 60 degrees by default.
  expectPoint(camera.toScreen({1, 0, 0}), {731.95f, 375, 10});
  const Vec3 behind = camera.toScreen({1, 0, -20});
  EXPECT_FLOAT_EQ(behind.z, -10);
  // A point behind the camera comes out mirrored, so only its negative z tells that it cannot be
  // seen.
  EXPECT_LT(behind.x, 667);
  // View space looks along negative z: 3 units farther away are 3 less.
  EXPECT_FLOAT_EQ(camera.view().point({0, 0, 5}).z - camera.view().point({0, 0, 2}).z, -3);
}

TEST(Camera, ofTheInterfaceMakesWorldAndScreenTheSame) {
  TestRun run;
  Camera& camera = flatCamera();
  EXPECT_EQ(camera.toScreen({100, 200, 34}), (Vec3{100, 200, 34}));
  EXPECT_EQ(camera.toScreen({-700.5f, 900, -400}), (Vec3{-700.5f, 900, -400}));
  const Ray ray = camera.rayThrough({100, 200});
  EXPECT_EQ(ray.from, (Vec3{100, 200, -1000}));
  EXPECT_EQ(ray.direction, (Vec3{0, 0, 1}));
}

TEST(Camera, findsThePointUnderThePointerOnAPlane) {
  TestRun run;
  Camera& camera = cameraAt({0, 10, -10});
  camera.object().setRotation(fromAngles({45, 0, 0}));
  // From 10 up and 10 back, looking down at 45 degrees, the middle of the screen meets the ground
  // at the origin.
  const auto point = camera.onPlane({667, 375}, {}, {0, 1, 0});
  ASSERT_TRUE(point);
  expectPoint(*point, {0, 0, 0});
  const Vec3 there = camera.toScreen({3, 0, 2});
  expectPoint(*camera.onPlane({there.x, there.y}, {}, {0, 1, 0}), {3, 0, 2});
  // The plane lies above a camera that looks down, so the ray would meet it only backwards.
  EXPECT_FALSE(camera.onPlane({667, 375}, {0, 20, 0}, {0, 1, 0})) << "behind the camera";
  EXPECT_FALSE(camera.onPlane({667, 375}, {}, camera.object().upAxis())) << "parallel";
}

TEST(Camera, ofATargetHasItsSize) {
  TestRun run;
  Camera& camera = cameraAt({0, 0, -10});
  camera.target = std::make_shared<Target>(200, 100, 24);
  EXPECT_EQ(camera.pixelRect(), (Rect{0, 0, 200, 100}));
  expectPoint(camera.toScreen({0, 0, 0}), {100, 50, 10});
}

TEST(Camera, isMainWhileItIsLiveAndMarked) {
  TestRun run;
  EXPECT_EQ(mainCamera(), nullptr);
  // Live but not marked, so it does not count; switched off further down, it is marked but not
  // live.
  Camera& camera = cameraAt({});
  EXPECT_EQ(mainCamera(), nullptr);
  camera.isMain = true;
  EXPECT_EQ(mainCamera(), &camera);
  camera.object().switchTo(false);
  EXPECT_EQ(mainCamera(), nullptr);
}
