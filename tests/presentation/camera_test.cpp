/*
 * Checks where the camera rig stands and looks, how it follows an object, how it freezes the view
 * into a still picture, and how gestures and the pointer steer it. Each test builds a fresh stand
 * with rig, controller, camera, still and listener, changes the rig's fields or feeds input, then
 * runs frames, because limits, smoothing and edge movement take effect there. The results are read
 * from the rig's fields and the objects' transforms.
 */
#include "presentation/camera/camera.h"
#include "harness/test_run.h"
#include "platform/battlefield/ground.h"
#include "platform/ground/system/input.h"
#include "platform/picture/world.h"
#include "presentation/camera/camera_controller.h"
#include "presentation/render_helper.h"

#include <gtest/gtest.h>
#include <cmath>

using namespace platform;

namespace {

struct CameraStand : TestRun {
  RD_Camera& rig;
  RD_CameraController_RTS& hand;
  Camera& camera;
  TexturePicture& still;
  SceneObject& ear;

  // The controller and the camera are added to the rig's own object, so the rig has to be the
  // first member. The fields are filled in before Init() runs.
  CameraStand()
    : rig(makeObject("m_kGameCamera").add<RD_Camera>()),
      hand(rig.object().add<RD_CameraController_RTS>()),
      camera(rig.object().add<Camera>()),
      still(makeObject("Still").add<TexturePicture>()),
      ear(makeObject("Ear")) {
    camera.isMain = true;
    camera.layers = 0xff0f;
    rig.m_kCameraComponent = camera;
    rig.m_kNode_AudioListener = ear;
    rig.m_kCameraDisableRenderBackGround = Ref<TexturePicture>(still);
    rig.m_kCameraDisableRenderCullingMask = 1;
    rig.m_kCameraRTMaterial = Material::make("Plain");
    still.object().switchTo(false);
    rig.TerrainHeightViaPhysics = true;
    rig.TerrainPhysicsLayerMask = RD_Helper::MaskOf(RD_Helper::SL_TERRAIN);
    rig.Init();
  }
  void settle() { frames(400); }
};

void expectNear(Vec3 a, Vec3 b) { EXPECT_LT(distance(a, b), 1e-3f) << a.x << " " << a.y << " " << a.z; }

TEST(Camera, LooksAtThePointFromItsDistance) {
  CameraStand stand;
  stand.rig.Rotation = 90, stand.rig.Distance = 50;
  stand.settle();
  EXPECT_EQ(stand.rig.Distance, 32) << "within its limits";
  // Looking down at 45 degrees, the rig is 32 times the root of a half, about 22.6, both behind
  // the point and above it. A rotation of 90 looks along +x, so behind means -x.
  const float side = 32 * std::sqrt(0.5f);
  expectNear(stand.rig.object().worldPosition(), {-side, side, 0});
  expectNear(stand.rig.object().forwardAxis(), {std::sqrt(0.5f), -std::sqrt(0.5f), 0});
  EXPECT_NEAR(world().shadowDistance, 42, 1e-3);
  expectNear(stand.ear.rightAxis(), stand.rig.object().rightAxis());

  stand.rig.Tilt = 0;
  // Lowered as well, or the limit could hold the tilt above zero. At zero tilt the rig would sink
  // to height 0, but it is held at 1.
  stand.rig.MinTilt = 0;
  stand.settle();
  EXPECT_NEAR(stand.rig.object().worldPosition().y, 1, 1e-3) << "never below one unit above the ground";
}

TEST(Camera, TurnsTheShorterWay) {
  CameraStand stand;
  stand.rig.Rotation = 350;
  stand.settle();
  // The short way is 20 degrees through zero, where forward z stays near 0.7. The long way passes
  // 180 degrees, where z would be about -0.7.
  stand.rig.Rotation = 10;
  for (int i = 0; i < 60; ++i) {
    stand.frames(1);
    EXPECT_GT(stand.rig.object().forwardAxis().z, 0.6f);
  }
}

TEST(Camera, StaysOnTheGroundWithinItsBounds) {
  CameraStand stand;
  auto& hill = makeObject("Hill");
  hill.layer = RD_Helper::SL_TERRAIN;
  hill.setPosition({0, 3, 0});
  auto& ground = hill.add<Ground>();
  ground.size = {400, 400};
  ground.lay();
  // Without smoothing, a single frame is enough to reach the final place.
  stand.rig.Smoothing = false;
  stand.rig.JumpTo({20, 50, 0});
  stand.frames(1);
  expectNear(stand.rig.CameraTarget()->worldPosition(), {20, 3, 0});
  expectNear(stand.ear.worldPosition(), {20, 3, 0});
  stand.rig.Rotation = 90;
  // At a rotation of 90, forward is +x: 20 plus 150 would be 170, which is cut to the bound of
  // 100. The 7 upwards is lost, as the height comes from the ground.
  stand.rig.AddToPosition(0, 7, 150);
  stand.frames(1);
  expectNear(stand.rig.LookAt, {100, 3, 0});
}

TEST(Camera, FollowsAndIsToldSo) {
  CameraStand stand;
  std::string told;
  stand.rig.OnBeginFollow = [&](SceneObject* target) { told += "+" + target->name; };
  stand.rig.OnEndFollow = [&](SceneObject* target) { told += "-" + target->name; };
  SceneObject& hero = makeObject("Hero");
  hero.setPosition({5, 2, 5});
  hero.face({1, 0, 0});
  stand.rig.Follow(&hero);
  stand.rig.FollowBehind = true;
  stand.settle();
  expectNear(stand.rig.LookAt, {5, 2, 5});
  EXPECT_NEAR(stand.rig.Rotation, 90, 1e-3);
  EXPECT_LT(stand.rig.object().worldPosition().x, 5);
  stand.rig.JumpTo(Vec3{});
  EXPECT_EQ(told, "+Hero-Hero");
  stand.rig.Follow(&hero);
  // The target vanishes while it is followed. The rig must notice at once, and the two frames
  // after it must run without a target.
  destroy(hero);
  EXPECT_FALSE(stand.rig.IsFollowing());
  stand.frames(2);
}

TEST(Camera, ForgetsWhatWasAskedWhileItRests) {
  CameraStand stand;
  stand.rig.m_bFreeCamareMode = true;
  for (int i = 0; i < 10; ++i) {
    // If these requests were saved up, the ten of them would move the view by 100 as soon as the
    // mode ends.
    stand.rig.AddToPosition(10, 0, 0);
    stand.frames(1);
  }
  stand.rig.m_bFreeCamareMode = false;
  stand.frames(1);
  EXPECT_EQ(stand.rig.LookAt, Vec3{});
}

TEST(Camera, FreezesTheWorldIntoAPicture) {
  CameraStand stand;
  stand.rig.StartFrozenView();
  EXPECT_TRUE(stand.camera.target);
  stand.frames(1);
  const auto frozen = [&] { return !stand.camera.target && stand.camera.layers == 1 && stand.still.object().on(); };
  EXPECT_TRUE(frozen());
  EXPECT_EQ(stand.still.texture, stand.rig.m_kCameraRenderTexture->texture());
  // Starting again while frozen must not take a new picture, since the camera now draws just the
  // still's layer. Starts are not counted either: the first EndFrozenView() below restores the
  // layers, and the second changes nothing.
  stand.rig.StartFrozenView();
  EXPECT_TRUE(frozen()) << "the same still, not one of an empty world";
  for (int i = 0; i < 2; ++i) {
    stand.rig.EndFrozenView();
    EXPECT_EQ(stand.camera.layers, 0xff0fu);
    EXPECT_FALSE(stand.still.object().on());
  }
}

TEST(CameraController, AFingerPullsTheGround) {
  CameraStand stand;
  SceneObject& hero = makeObject("Hero");
  stand.rig.Follow(&hero);
  // Gestures count with the length of the last frame, so one is run before they begin.
  stand.frames(1, 0.02f);
  stand.hand.OnDragGesture(GesturePhase::Updated, {100, 0});
  EXPECT_TRUE(stand.rig.IsFollowing()) << "a drag that did not begin here";
  stand.hand.OnDragGesture(GesturePhase::Started, {});
  stand.hand.OnDragGesture(GesturePhase::Updated, {10, 0});
  EXPECT_FALSE(stand.rig.IsFollowing());
  stand.frames(1, 0.02f);
  // The finger goes right and the point looked at goes left, so the ground seems to stick to the
  // finger.
  EXPECT_NEAR(stand.rig.LookAt.x, -0.08f, 1e-5);
}

TEST(CameraController, ADragThatBeginsBeforeItsFirstFrameMovesNothing) {
  // No frame is run before the gestures here, unlike in the tests around it.
  CameraStand stand;
  for (const GesturePhase phase : {GesturePhase::Started, GesturePhase::Updated, GesturePhase::Ended})
    stand.hand.OnDragGesture(phase, {10, 0});
  stand.frames(1);
  EXPECT_EQ(stand.rig.LookAt, Vec3{});
}

TEST(CameraController, PinchesZoomAndTwistsTurn) {
  CameraStand stand;
  stand.frames(1, 0.02f);
  stand.hand.OnPinchGesture(GesturePhase::Started, 0);
  // The product of the three numbers in the message is 1, which brings the view one unit nearer,
  // from 16 to 15.
  stand.hand.OnPinchGesture(GesturePhase::Updated, 12.835f);
  EXPECT_NEAR(stand.rig.Distance, 15, 1e-3) << "a tenth of a centimetre, 500 a second, a fiftieth of a second";
  stand.hand.OnPinchGesture(GesturePhase::Ended, 0);
  stand.hand.OnPinchGesture(GesturePhase::Updated, 100);
  EXPECT_NEAR(stand.rig.Distance, 15, 1e-3);
  stand.hand.OnTwistGesture(GesturePhase::Started, 0);
  stand.hand.OnTwistGesture(GesturePhase::Updated, 5);
  EXPECT_NEAR(stand.rig.Rotation, 36, 1e-3);
}

TEST(CameraController, TheSameGestureGoesNoFurtherOnASlowMachine) {
  const auto viewAfterGestures = [](float frameSeconds) {
    CameraStand stand;
    stand.frames(1, frameSeconds);
    for (const GesturePhase phase : {GesturePhase::Started, GesturePhase::Updated}) {
      stand.hand.OnDragGesture(phase, {10, 0});
      stand.hand.OnPinchGesture(phase, 5);
      stand.hand.OnTwistGesture(phase, 2);
    }
    stand.frames(1, frameSeconds);
    return std::array{length(stand.rig.LookAt), stand.rig.Distance, stand.rig.Rotation};
  };
  // Compared exactly, not nearly. A longer frame would otherwise carry a gesture further, so the
  // length it counts with has to stop growing at 1/45 of a second or sooner.
  EXPECT_EQ(viewAfterGestures(0.1f), viewAfterGestures(1 / 45.0f));
}

TEST(CameraController, ThePointerAtAnEdgeMovesOn) {
  CameraStand stand;
  Input& input = single<Input>();
  input.feedMouse({1332, 2});
  // The pointer is in a corner, so both directions move: 0.6 for each frame of 0.02 seconds, or 30
  // units a second.
  stand.frames(10, 0.02f);
  EXPECT_NEAR(stand.rig.LookAt.x, 10 * 0.6f, 1e-3);
  EXPECT_NEAR(stand.rig.LookAt.z, -10 * 0.6f, 1e-3);
  stand.rig.StartFrozenView();
  stand.frames(10, 0.02f);
  EXPECT_NEAR(stand.rig.LookAt.x, 10 * 0.6f, 1e-3) << "behind an open screen";
  stand.rig.EndFrozenView();
  input.losePointer();
  stand.frames(10, 0.02f);
  EXPECT_NEAR(stand.rig.LookAt.x, 10 * 0.6f, 1e-3);
}

TEST(CameraController, AFingerMovesItAtAnEdgeOnlyUntilItIsLifted) {
  CameraStand stand;
  single<Input>().feedTouch(0, TouchPhase::Began, {1333, 300});
  stand.frames(5, 0.02f);
  // Lifted at the same spot by the edge. If the last touch still counted as a pointer, the 20
  // frames below would add 12 to x.
  single<Input>().feedTouch(0, TouchPhase::Ended, {1333, 300});
  stand.frames(20, 0.02f);
  EXPECT_NEAR(stand.rig.LookAt.x, 5 * 0.6f, 1e-3);
}

}  // namespace
