/*
 * Shows the login screen over a fixed view, with its own light and music. ShowScene frees the
 * camera from its normal control and HideScene gives it back, so the two have to be paired.
 */
#include "maps/scenes/scene_login.h"

#include "maps/world/world_manager.h"
#include "platform/ground/description/class_registration.h"
#include "presentation/audio/bgm_manager.h"
#include "presentation/camera/camera.h"
#include "ui/framework/ui_manager.h"

using namespace platform;

PLATFORM_CLASS(LC_Scene_Login)

namespace {

constexpr Vec3 CAMERA_POSITION{-10.84f, 117.14f, 15.68f}, CAMERA_ANGLES{11.313f, 109.196f, 0};  // on its stand
constexpr float SHADOW_DISTANCE = 60;

// While it is free the login scene places the camera, and an animation of the login screen may move it.
void FreeCamera(bool bFree) {
  RD_Camera* kCamera = LC_WorldManager::GameCamera();
  if (!kCamera) return;
  kCamera->m_bFreeCamareMode = bFree;
  // The animator is stopped both ways, so no animation goes on moving the camera after a change of
  // mode.
  kCamera->m_kAnimator->enable(false);
  if (!bFree) return;
  kCamera->object().setPosition(CAMERA_POSITION);
  kCamera->object().setRotation(fromAngles(CAMERA_ANGLES));
}

}  // namespace

void LC_Scene_Login::ShowScene(const SceneInfo& kSceneInfo) {
  // The base sets the usual camera limits first; the fixed position follows.
  LC_SceneBase::ShowScene(kSceneInfo);
  FreeCamera(true);
  world().shadowDistance = SHADOW_DISTANCE;
  UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_LOGIN);
  AD_BGMManager::Instance()->SetBGMScene(AD_BGMManager::BST_LOGIN);
  Apply(m_kSunLight);
}

void LC_Scene_Login::HideScene() {
  FreeCamera(false);
  UI_Manager::Instance()->HideUISystem(UI_SYSTEM_LOGIN, true);
  AD_BGMManager::Instance()->SetBGMScene(AD_BGMManager::BST_NONE);
}
