/*
 * Brings the whole game to a wanted scene by running frames until the scene manager reports it.
 * The constructor stops at the login screen, and the main map is reached from there through the
 * state machine. Drawing is off from the start.
 */
#include "harness/login_run.h"

#include "core/debug/debug.h"
#include "core/main/game_main.h"
#include "platform/picture/stage.h"

#include <gtest/gtest.h>

LoginRun::LoginRun(TestSetup kSetup) : TestRun(std::move(kSetup)) {
  draw(false);
  EXPECT_TRUE(comesTo(LC_SceneManager::ST_LOGIN));
  GS_Debug::EnableLog(true);  // the splash scene may have switched it off
}

bool LoginRun::comesTo(LC_SceneManager::SceneType eType) {
  // The manager is checked too, since it need not exist in the first frames after a start.
  return framesUntil(
    [=] { return LC_SceneManager::Instance() && LC_SceneManager::Instance()->GetCurrentShowSceneType() == eType; });
}

void LoginRun::enterMainMap() {
  GameMain::Instance()->StateMachine()->SetNextState(LC_StateDefine::ST_GAME_PLAY);
  EXPECT_TRUE(comesTo(LC_SceneManager::ST_MAIN_MAP));
}

void LoginRun::restartOnMainMap() {
  // A restart begins at the login screen again, which has to be reached before the next state is
  // set.
  restart();
  EXPECT_TRUE(comesTo(LC_SceneManager::ST_LOGIN));
  enterMainMap();
}

void LoginRun::draw(bool bDraw) { platform::single<platform::Stage>().paints = bDraw; }
