#include "maps/world/world_manager.h"
#include "core/main/game_main.h"
#include "harness/test_run.h"
#include "platform/ground/system/input.h"
#include "playerdata/records/asset_manager.h"
#include "presentation/camera/camera.h"
#include "presentation/render_helper.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

struct StartedGame : TestRun {
  StartedGame() : TestRun({.scene = "GameMain", .wholeGame = true}) {
    EXPECT_TRUE(framesUntil([] { return GameMain::Instance() && GameMain::Instance()->GameInit(); }));
  }
};

TEST(WorldClock, AMinuteForEachSecond) {
  StartedGame game;
  const LC_Asset_WorldArea& world = Player().m_kAsset_WorldArea;
  game.frames(5);
  const uint64_t start = world.m_ulWorldTotalTime;
  EXPECT_LT(start, 5u) << "a new game begins at midnight";
  game.frames(10 * 45);
  EXPECT_NEAR(static_cast<double>(world.m_ulWorldTotalTime - start), 10, 1);

  game.clock.utc += 3 * 3600;  // as if the game had been closed
  game.frames(6 * 45);
  EXPECT_EQ(world.m_uiWorldDay, 7u);
  EXPECT_EQ(world.m_uiWorldDayTime, world.m_ulWorldTotalTime % 1440);

  const uint64_t before = world.m_ulWorldTotalTime;
  game.clock.utc -= 24 * 3600;
  game.frames(6 * 45);
  EXPECT_GE(world.m_ulWorldTotalTime, before);
  EXPECT_LT(world.m_ulWorldTotalTime, before + 10);
}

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

  const uint32_t seenLayers = camera.m_kCameraComponent->layers;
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
  EXPECT_EQ(camera.m_kCameraComponent->layers, seenLayers);
  EXPECT_EQ(seenLayers, ~(1u << 5 | 1u << 17)) << "all but the interface and what the fog hides";
}

}  // namespace
