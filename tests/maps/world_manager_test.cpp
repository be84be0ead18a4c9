#include "core/game_main.h"
#include "harness/test_run.h"
#include "maps/world_manager.h"
#include "platform/ground/input.h"
#include "presentation/camera.h"
#include "presentation/render_helper.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

struct StartedGame : TestRun {
  StartedGame() : TestRun({.scene = "GameMain", .wholeGame = true}) {
    EXPECT_TRUE(framesUntil([] { return GameMain::Instance() && GameMain::Instance()->GameInit(); }));
  }
};

TEST(World, TheGameCameraAnswersTheHandAndFreezes) {
  StartedGame game;
  RD_Camera& camera = *LC_WorldManager::Instance()->m_kGameCamera;
  game.frames(1);
  EXPECT_EQ(mainCamera(), camera.m_kCameraComponent.get());
  Input& input = single<Input>();
  const Vec3 start = camera.LookAt;
  for (float x : {600, 640, 680, 720}) {
    input.feedTouch(1, x == 600 ? TouchPhase::Began : TouchPhase::Moved, {x, 300});
    game.frames(1);
  }
  game.frames(1);
  EXPECT_LT(camera.LookAt.x, start.x) << "the ground goes with the finger";
  input.feedTouch(1, TouchPhase::Ended, {720, 300});
  game.frames(2);

  RD_Helper::StartSnapMainCamera();
  game.frames(1);
  EXPECT_TRUE(game.find("GameMain/LC_WorldManager/FrozenView/m_kCameraDisableRenderBackGround")->on());
  const Vec3 frozen = camera.LookAt;
  for (float x : {600, 640, 680}) {
    input.feedTouch(1, x == 600 ? TouchPhase::Began : TouchPhase::Moved, {x, 300});
    game.frames(1);
  }
  EXPECT_EQ(camera.LookAt, frozen) << "the still lies over the world";
  RD_Helper::EndSnapMainCamera();
  EXPECT_EQ(camera.m_kCameraComponent->layers, ~32u);
}

}  // namespace
