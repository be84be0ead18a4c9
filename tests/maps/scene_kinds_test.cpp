// The login scene and the main map, as the game authors them.
#include "core/debug/debug.h"
#include "core/device/performance_manager.h"
#include "core/main/game_main.h"
#include "harness/login_run.h"
#include "maps/scenes/scene_login.h"
#include "maps/scenes/scene_main_map.h"
#include "maps/world/world_manager.h"
#include "playerdata/records/asset_manager.h"
#include "presentation/audio/bgm_manager.h"
#include "presentation/camera/camera.h"
#include "presentation/camera/camera_controller.h"
#include "ui/framework/ui_manager.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

using Scenes = LC_SceneManager;

struct Game : LoginRun {
  void setMinute(int iMinute) {
    LC_Asset_WorldArea& kWorld = Player().m_kAsset_WorldArea;
    kWorld.m_ulWorldTotalTime = kWorld.m_uiWorldDayTime = static_cast<uint32_t>(iMinute);
  }
  RD_Camera& camera() { return *LC_WorldManager::Instance()->m_kGameCamera; }
};

TEST(LoginScene, PlacesTheCameraAndGivesItBack) {
  Game game;
  EXPECT_TRUE(game.camera().m_bFreeCamareMode);
  EXPECT_LT(distance(game.camera().object().worldPosition(), Vec3{-10.84f, 117.14f, 15.68f}), 1e-3f);
  EXPECT_EQ(world().shadowDistance, 60);
  EXPECT_EQ(AD_BGMManager::Instance()->CurrentBGMSceneType(), AD_BGMManager::BST_LOGIN);
  EXPECT_EQ(Scenes::Instance()->GetCurrentShowSceneMapLogicType(), LC_Helper::MT_NONE);
  const Ref<LC_Scene_Login> scene = game.find<LC_Scene_Login>("Login");
  EXPECT_EQ(world().ambient, scene->m_kColor_Ambient);
  EXPECT_EQ(world().getVec4("g_HeighFog_StartY").x, scene->m_kHeightFogRange.x);

  game.enterMainMap();
  EXPECT_FALSE(game.camera().m_bFreeCamareMode);
  EXPECT_FALSE(scene);
}

TEST(MainMap, StandsUnderTheCameraAndIsKept) {
  Game game;
  game.enterMainMap();
  LC_Scene_MainMap& map = *game.find<LC_Scene_MainMap>("MainMap");
  EXPECT_EQ(Scenes::Instance()->GetCurrentShowSceneMapLogicType(), LC_Helper::MT_MAINMAP);
  EXPECT_EQ(game.camera().Distance, map.m_kCameraDistanceBound.y) << "from afar";
  EXPECT_EQ(game.camera().Rotation, 45);
  EXPECT_EQ(game.camera().m_kCameraComponent->viewAngle, 15);
  const SceneObject& kBounds = *map.m_kCameraPlanBound;
  EXPECT_EQ((game.camera().MinBounds + game.camera().MaxBounds) * 0.5f, kBounds.worldPosition());
  EXPECT_EQ(game.camera().MaxBounds - game.camera().MinBounds, kBounds.worldScale());

  constexpr Vec3 where{4, 0, -3};
  game.camera().JumpTo(where, true);
  GameMain::Instance()->StateMachine()->SetNextState(LC_StateDefine::ST_GAME_LOGIN);
  ASSERT_TRUE(game.comesTo(Scenes::ST_LOGIN));
  EXPECT_FALSE(map.object().on());
  EXPECT_EQ(game.camera().MinDistance, 20);
  game.enterMainMap();
  EXPECT_EQ(game.find<LC_Scene_MainMap>("MainMap"), &map);
  EXPECT_TRUE(map.object().on());
  EXPECT_EQ(game.camera().LookAt.x, where.x) << "the player comes back to where he was";
  EXPECT_EQ(game.camera().LookAt.z, where.z);
}

TEST(MainMap, IsLitByTheHour) {
  Game game;
  game.enterMainMap();
  const LC_Scene_MainMap& map = *game.find<LC_Scene_MainMap>("MainMap");
  for (const int minute : {0, 720, 1260}) {
    game.setMinute(minute);
    game.frames(1);
    const float part = static_cast<float>(minute) / 1440;
    EXPECT_EQ(world().ambient, map.m_kDayTime_AmbientColor.at(part)) << minute;
    EXPECT_EQ(map.m_kSunLight->color, map.m_kDayTime_SunColor.at(part)) << minute;
    EXPECT_EQ(world().getColor("g_ColorFigureLight"), map.m_kDayTime_FigureLightColor.at(part)) << minute;
    EXPECT_EQ(game.camera().m_kEffect_Bloom->intensity, map.m_kDayTime_BloomIntensity.at(part)) << minute;
  }
}

// Without equal ends the light would jump at midnight.
TEST(MainMap, HasAWholeDayOfLight) {
  Game game;
  game.enterMainMap();
  const LC_Scene_MainMap& map = *game.find<LC_Scene_MainMap>("MainMap");
  for (const Gradient* gradient :
       {&map.m_kDayTime_AmbientColor, &map.m_kDayTime_SunColor, &map.m_kDayTime_BackLightColor,
        &map.m_kDayTime_SSSLightColor, &map.m_kDayTime_FigureLightColor, &map.m_kDayTime_TerrainLightColor,
        &map.m_kDayTime_HeightFogColor}) {
    EXPECT_GE(gradient->colors.size(), 2u);
    EXPECT_EQ(gradient->at(0), gradient->at(1));
  }
  for (const Curve* curve :
       {&map.m_kDayTime_BackLightAmount, &map.m_kDayTime_SSSLightAmount, &map.m_kDayTime_TerrainLightAmount,
        &map.m_kDayTime_HeighFogHeight, &map.m_kDayTime_BloomIntensity, &map.m_kDayTime_BloomThreshold}) {
    EXPECT_GE(curve->size(), 2);
    EXPECT_EQ(curve->at(0), curve->at(1));
  }
}

TEST(MainMap, PlaysTheMusicOfTheHourUnlessSomebodyChoseAnother) {
  using BGM = AD_BGMManager;
  Game game;
  game.enterMainMap();
  const struct {
    int minute;
    BGM::BGMSceneType eMusic;
  } cases[] = {{479, BGM::BST_MAINWORLD_NIGHT},
               {480, BGM::BST_MAINWORLD_DAY},
               {1319, BGM::BST_MAINWORLD_DAY},
               {1320, BGM::BST_MAINWORLD_NIGHT}};
  for (const auto& [minute, eMusic] : cases) {
    for (int i = 0; i < 95; ++i) {  // a little more than the two seconds between two looks
      game.setMinute(minute);
      game.frames(1);
    }
    EXPECT_EQ(BGM::Instance()->CurrentBGMSceneType(), eMusic) << minute;
  }
  BGM::Instance()->SetBGMScene(BGM::BST_RESEARCH_UNIT);
  game.frames(200);
  EXPECT_EQ(BGM::Instance()->CurrentBGMSceneType(), BGM::BST_RESEARCH_UNIT);
}

TEST(MainMap, ShowsItsInterfaceOnceTheTutorialHasOpenedIt) {
  Game game;
  game.enterMainMap();
  EXPECT_FALSE(UI_Manager::Instance()->IsShowUISystem(UI_SYSTEM_TOPBAR));
  Player().m_kAsset_Tutorial.SetTutorialSwitch(LC_Asset_Tutorial::TST_MAINWORLD_UI, true);
  game.frames(1);
  EXPECT_TRUE(UI_Manager::Instance()->IsShowUISystem(UI_SYSTEM_TOPBAR));
  EXPECT_TRUE(UI_Manager::Instance()->IsShowUISystem(UI_SYSTEM_MAINMENU));
}

TEST(SceneBase, GivesTheSunTheShadowsOfTheSettings) {
  Game game;
  game.enterMainMap();
  const Sun& sun = *game.find<LC_Scene_MainMap>("MainMap")->m_kSunLight;
  const struct {
    UT_PerformanceManager::GraphicLevel eLevel;
    SunShadows shadows;
    ShadowResolution resolution;
  } cases[] = {{UT_PerformanceManager::GL_MID, SunShadows::Hard, ShadowResolution::Medium},
               {UT_PerformanceManager::GL_HIGH, SunShadows::Hard, ShadowResolution::High},
               {UT_PerformanceManager::GL_UTRAL, SunShadows::Hard, ShadowResolution::VeryHigh},
               {UT_PerformanceManager::GL_LOW, SunShadows::None, ShadowResolution::VeryHigh}};
  for (const auto& [eLevel, shadows, resolution] : cases) {
    UT_PerformanceManager::Instance()->SetGraphicLevel(eLevel);
    game.frames(1);
    EXPECT_EQ(sun.shadows, shadows) << eLevel;
    EXPECT_EQ(sun.resolution, resolution) << eLevel;
  }
}

// A hundred changes in a row leave nothing behind.
TEST(SceneSwitch, DoesNotGrow) {
  Game game;
  const auto objects = [] {
    size_t count = 0;
    for (int scene = 0; scene < sceneCount(); ++scene)
      for (const SceneObject* object : topLevelObjects(scene)) count += object->findBelow<Component>(true).size();
    return count;
  };
  const auto change = [&](LC_StateDefine::StateType eState, Scenes::SceneType eScene) {
    GameMain::Instance()->StateMachine()->SetNextState(eState);
    for (int i = 0; i < 100 && Scenes::Instance()->GetCurrentShowSceneType() != eScene; ++i) game.frames(1, 0.2f);
    EXPECT_EQ(Scenes::Instance()->GetCurrentShowSceneType(), eScene);
  };
  const auto goAround = [&] {
    change(LC_StateDefine::ST_GAME_PLAY, Scenes::ST_MAIN_MAP);
    change(LC_StateDefine::ST_GAME_LOGIN, Scenes::ST_LOGIN);
  };
  const auto sky = load<Material>("Data/Materials/NightSky");  // held, so that it is not painted at every visit
  goAround();
  game.frames(150);  // until the curtain is open
  const size_t before = objects();
  const int materials = Material::living();
  for (int i = 0; i < 49; ++i) goAround();
  game.frames(150);
  EXPECT_EQ(objects(), before);
  EXPECT_EQ(Material::living(), materials);
}

}  // namespace
