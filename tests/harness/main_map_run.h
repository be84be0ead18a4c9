// The whole game on its main map, as a new player meets it.
#pragma once

#include "core/debug/debug.h"
#include "core/main/game_main.h"
#include "harness/finger.h"
#include "harness/pictures.h"
#include "maps/scenes/scene_manager.h"
#include "maps/world/world_manager.h"
#include "platform/picture/stage.h"
#include "platform/widgets/label.h"
#include "playerdata/records/asset_manager.h"
#include "playerdata/tutorials/tutorial_manager.h"
#include "presentation/camera/camera.h"
#include "ui/framework/ui_manager.h"

#include <gmock/gmock.h>

using namespace platform;

struct MainMapRun : TestRun {
  Finger finger{*this};
  explicit MainMapRun(Show eShow = Show::Nothing, std::map<std::string, std::string> kFiles = {})
    : TestRun({.scene = "GameMain", .files = std::move(kFiles), .wholeGame = true, .show = eShow}) {
    if (eShow != Show::Nothing) draw(false);
    EXPECT_TRUE(comesTo(LC_SceneManager::ST_LOGIN));
    GS_Debug::EnableLog(true);
    GameMain::Instance()->StateMachine()->SetNextState(LC_StateDefine::ST_GAME_PLAY);
    EXPECT_TRUE(comesTo(LC_SceneManager::ST_MAIN_MAP));
  }
  bool comesTo(LC_SceneManager::SceneType eType) {
    return framesUntil(
      [=] { return LC_SceneManager::Instance() && LC_SceneManager::Instance()->GetCurrentShowSceneType() == eType; });
  }
  void wait(float fSeconds) { frames(static_cast<int>(fSeconds * 45) + 1); }
  template<class T> T* screen(UIType eType) const { return UI_Manager::Instance()->GetUISystem<T>(eType); }

  void withoutTutorials() {
    for (const auto& tutorial : LC_TutorialManager::Instance()->GetTutorialList()) tutorial->SetIsComplete(true);
  }

  // For pictures: only those that are kept are drawn, for it takes long.
  void draw(bool bDraw) { single<platform::Stage>().paints = bDraw; }
  void look(const std::string& kName) {
    draw(true);
    frames(2, 0.01f);
    keepPicture(kName);
    draw(false);
  }
};
