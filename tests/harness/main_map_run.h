// The whole game on its main map, as a new player meets it.
#pragma once

#include "core/debug/debug.h"
#include "core/main/game_main.h"
#include "harness/login_run.h"
#include "harness/pictures.h"
#include "maps/world/world_manager.h"
#include "platform/picture/stage.h"
#include "platform/widgets/label.h"
#include "playerdata/records/asset_manager.h"
#include "playerdata/tutorials/tutorial_manager.h"
#include "presentation/camera/camera.h"
#include "ui/framework/ui_manager.h"

#include <gmock/gmock.h>

using namespace platform;

// Setting up takes the way through the login screen, so the map is already shown when the
// constructor ends. Files given here are handed to the run before it starts.
struct MainMapRun : LoginRun {
  explicit MainMapRun(Show eShow = Show::Nothing, std::map<std::string, std::string> kFiles = {})
    : LoginRun({.scene = "GameMain", .files = std::move(kFiles), .wholeGame = true, .show = eShow}) {
    enterMainMap();
  }
  // Counts 45 frames to the second and one more: wait(2) passes 91, and wait(0) still passes one.
  void wait(float fSeconds) { frames(static_cast<int>(fSeconds * 45) + 1); }
  template<class T> T* screen(UIType eType) const { return UI_Manager::Instance()->GetUISystem<T>(eType); }

  void withoutTutorials() {
    for (const auto& tutorial : LC_TutorialManager::Instance()->GetTutorialList()) tutorial->SetIsComplete(true);
  }

  // Drawing is on just for two short frames and the picture, then off again to keep the test fast.
  void look(const std::string& kName) {
    draw(true);
    frames(2, 0.01f);
    keepPicture(kName);
    draw(false);
  }
};
