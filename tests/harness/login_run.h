// The whole game on its login screen, from where it goes on to the main map or to a field of the test's own.
#pragma once

#include "harness/finger.h"
#include "maps/scenes/scene_manager.h"

struct LoginRun : TestRun {
  Finger finger{*this};
  explicit LoginRun(TestSetup kSetup = {.scene = "GameMain", .wholeGame = true});
  bool comesTo(LC_SceneManager::SceneType eType);
  void enterMainMap();           // as a player without a server does
  void restartOnMainMap();       // he has quit and comes back
  static void draw(bool bDraw);  // at first nothing is drawn, for it takes long
};
