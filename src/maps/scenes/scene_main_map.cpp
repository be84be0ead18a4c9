/*
 * Runs the main map: its logic, its screens, and the light and music that follow the world's
 * clock. The scene object survives loads and is merely deactivated when hidden, so the last camera
 * target is still there at the next showing. UpdateScene compares the clock with the last lit
 * minute and polls two semaphores, so light, screens and shadows are redone only on a change.
 */
#include "maps/scenes/scene_main_map.h"

#include "battle/units/fog/fog_of_war.h"
#include "core/main/game_main.h"
#include "maps/scenes/scene_lighting.h"
#include "maps/world/world_manager.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scenes.h"
#include "playerdata/records/asset_manager.h"
#include "presentation/audio/bgm_manager.h"
#include "presentation/camera/camera.h"
#include "presentation/scenery/level_of_detail.h"
#include "ui/framework/ui_helper.h"
#include "ui/framework/ui_manager.h"

using namespace platform;

PLATFORM_CLASS(LC_Scene_MainMap)

namespace {

constexpr int MINUTES_OF_DAY = 24 * 60;
constexpr float FOG_START = -16;
constexpr UIType MAIN_WORLD_SCREENS[] = {UI_SYSTEM_TOPBAR, UI_SYSTEM_MAINMENU, UI_SYSTEM_NOTIFY};

int WorldMinute() { return static_cast<int>(Player().m_kAsset_WorldArea.m_uiWorldDayTime); }
bool InterfaceOpened() { return Player().m_kAsset_Tutorial.GetTutorialSwitch(LC_Asset_Tutorial::TST_MAINWORLD_UI); }

}  // namespace

void LC_Scene_MainMap::OnInit() {
  LC_SceneBase::OnInit();
  // HideScene only deactivates the object, so it has to outlive the loading of other scenes.
  keepAcrossLoads(object());
  // UpdateScene polls these two: one for the tutorial switch that opens the interface, one for the
  // graphic settings.
  m_kSemaphore_TutorialSwitch =
    LC_Semaphore(LC_SemaphoreManager::ST_TUTORIAL_SWITCH, LC_Asset_Tutorial::TST_MAINWORLD_UI);
  m_kSemaphore_PerformanceSetting_Graphic = LC_Semaphore(LC_SemaphoreManager::ST_PERFORMANCE_SETTING_GRAPHIC);
  m_kTimer_UpdateBGM.Init(2);
}

void LC_Scene_MainMap::ShowScene(const SceneInfo& kSceneInfo) {
  LC_SceneBase::ShowScene(kSceneInfo);
  UI_Helper::SetActive(this, true);
  FogOfWar::CloseFogOfWar();
  if (RD_Camera* kCamera = LC_WorldManager::GameCamera()) {
    // Replaces the starting distance that the base has just set with the farthest one allowed.
    kCamera->Distance = m_kCameraDistanceBound.y;
    // Returns to where the player last looked; the default serves until the first HideScene has
    // stored a place.
    kCamera->JumpTo(m_kLastLookAtPos.value_or(m_kDefaultCameraLookAtPos), true);
  }
  UI_Manager* kScreens = UI_Manager::Instance();
  if (GameMain::Instance()->m_bDebugVersion) kScreens->ShowUISystem(UI_SYSTEM_GAMESTATUS);
  kScreens->ShowUISystem(UI_SYSTEM_MESSAGE);
  // While the interface is closed nothing is shown here; the semaphore in UpdateScene brings the
  // screens up once the switch changes.
  if (InterfaceOpened()) _updateInterface();
  m_kMapLogic->EnableMapLogic(true);
  m_kMapLogic->InitLogic(kSceneInfo);
  m_kMapLogic->StartLogic();
  // No minute of the day is -1, so the next update applies the light even if the clock has not
  // moved. Another scene may have changed the global light meanwhile.
  m_iLightMinute = -1;
  if (m_kLODManager) m_kLODManager->Init();
}

void LC_Scene_MainMap::HideScene() {
  // Taken before leaving, since the next scene moves the same game camera.
  if (const RD_Camera* kCamera = LC_WorldManager::GameCamera()) m_kLastLookAtPos = kCamera->LookAt;
  UI_Helper::SetActive(this, false);
  // The menu and the top bar play an animation here; only the notify screen is hidden.
  UI_Helper::PlayUISystemAnimation(UI_SYSTEM_MAINMENU, AnimationName::UI_SPECIAL_1, 0);
  UI_Helper::PlayUISystemAnimation(UI_SYSTEM_TOPBAR, AnimationName::UI_SPECIAL_1, 0);
  UI_Manager::Instance()->HideUISystem(UI_SYSTEM_NOTIFY, false);
}

void LC_Scene_MainMap::UpdateScene() {
  m_kMapLogic->UpdateLogic();
  _updateLight();
  if (m_kSemaphore_TutorialSwitch.Check()) _updateInterface();
  if (m_kSemaphore_PerformanceSetting_Graphic.Check()) _updateGraphicSetting();
  if (m_kTimer_UpdateBGM.IsExpire()) _updateBGM();
}

void LC_Scene_MainMap::_updateInterface() {
  const bool bOpened = InterfaceOpened();
  for (UIType eScreen : MAIN_WORLD_SCREENS) {
    // Works in both directions, so a switch that is closed again hides the screens.
    if (bOpened) UI_Manager::Instance()->ShowUISystem(eScreen);
    else UI_Manager::Instance()->HideUISystem(eScreen, false);
  }
}

// ---- Light and music of the hour

void LC_Scene_MainMap::_updateLight() {
  const int iMinute = WorldMinute();
  // Mixing and applying the whole record is needed just once per world minute, not in each frame.
  if (iMinute == m_iLightMinute) return;
  m_iLightMinute = iMinute;
  // The cast keeps the fraction: minute 720 of 1440 gives 0.5, where integer division would give
  // 0.
  _lightAt(static_cast<float>(iMinute) / MINUTES_OF_DAY).Apply(m_kSunLight);
}

SceneLighting LC_Scene_MainMap::_lightAt(float fDayPart) const {
  // Each curve is read at the same part of the day. The fog's start is constant and only its
  // height varies; the null lookup texture makes Apply switch colour grading off.
  return {.m_kColor_Ambient = m_kDayTime_AmbientColor.at(fDayPart),
          .m_kColor_SunLight = m_kDayTime_SunColor.at(fDayPart),
          .m_kColor_BackLight = m_kDayTime_BackLightColor.at(fDayPart),
          .m_fIntensity_BackLight = m_kDayTime_BackLightAmount.at(fDayPart),
          .m_kColor_SSSLight = m_kDayTime_SSSLightColor.at(fDayPart),
          .m_fIntensity_SSSLight = m_kDayTime_SSSLightAmount.at(fDayPart),
          .m_kColor_FigureLight = m_kDayTime_FigureLightColor.at(fDayPart),
          .m_kColor_TerrainLight = m_kDayTime_TerrainLightColor.at(fDayPart),
          .m_fIntensity_TerrainLight = m_kDayTime_TerrainLightAmount.at(fDayPart),
          .m_kColor_HeightFog = m_kDayTime_HeightFogColor.at(fDayPart),
          .m_kHeightFogRange = {FOG_START, m_kDayTime_HeighFogHeight.at(fDayPart)},
          .m_fBloomIntensity = m_kDayTime_BloomIntensity.at(fDayPart),
          .m_fBloomThreshold = m_kDayTime_BloomThreshold.at(fDayPart),
          .m_kTexture_LUT = nullptr};
}

// Music that somebody else has chosen plays on.
void LC_Scene_MainMap::_updateBGM() {
  using BGM = AD_BGMManager;
  const BGM::BGMSceneType eCurrent = BGM::Instance()->CurrentBGMSceneType();
  // Only silence or this scene's own two tracks may be replaced, so day and night can follow each
  // other without cutting off other music.
  if (eCurrent != BGM::BST_NONE && eCurrent != BGM::BST_MAINWORLD_DAY && eCurrent != BGM::BST_MAINWORLD_NIGHT) return;
  BGM::Instance()->SetBGMScene(LC_Helper::IsDayLight(WorldMinute()) ? BGM::BST_MAINWORLD_DAY
                                                                    : BGM::BST_MAINWORLD_NIGHT);
}
