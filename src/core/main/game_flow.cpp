/*
 * Makes login the default state of the game's main state machine; when login or play starts, the
 * state has its scene shown and reports the step. Both hand their scene to ShowScene, which wraps
 * it for the scene manager.
 */
#include "core/main/game_flow.h"

#include "maps/scenes/scene_manager.h"
#include "online/services/report_manager.h"
#include "platform/ground/description/class_registration.h"

PLATFORM_CLASS(LC_StateMachine_GameMain)
PLATFORM_CLASS(LC_State_GameLaunch)
PLATFORM_CLASS(LC_State_GameLogin)
PLATFORM_CLASS(LC_State_GamePlay)

namespace {

void ShowScene(const char* kSceneName, bool bKept) {
  auto kInfo = std::make_shared<LC_SceneManager::SceneInfo>();
  kInfo->m_kSceneResName = kSceneName;
  kInfo->m_bNotDestroy = bKept;
  LC_SceneManager::Instance()->ShowScene(std::move(kInfo));
}

}  // namespace

void LC_StateMachine_GameMain::InitStateMachine() {
  LC_StateMachine_Base::InitStateMachine();
  // Set after the base has run, so the base can't replace it.
  m_eDefaultStateType = LC_StateDefine::ST_GAME_LOGIN;
}

void LC_State_GameLogin::StateStart(LC_StateMachine_Base&, double, float) {
  ShowScene("Scene_Login", false);
  UT_ReportManager::Instance()->ReportToAnalyticsAndAttribution(UT_ReportManager::RT_START_GAME_LOGIN);
}

void LC_State_GamePlay::StateStart(LC_StateMachine_Base&, double, float) {
  // Play starting is what gets reported as a successful login.
  UT_ReportManager::Instance()->ReportToAnalyticsAndAttribution(UT_ReportManager::RT_GAME_LOGIN_SUCCESS);
  // Unlike the login scene, the map is marked as not to be destroyed.
  ShowScene("Scene_MainMap", true);
}
