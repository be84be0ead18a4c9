/*
 * Sets up what scenes share: combined scenery, the path grid, the camera's limits and the sun's
 * shadows. Derived scenes call this ShowScene first and then override what they need, such as the
 * camera's distance. Without a game camera only the shadows are set.
 */
#include "maps/scenes/scene_base.h"

#include "battle/units/fog/fog_of_war.h"
#include "core/debug/debug.h"
#include "core/device/performance_manager.h"
#include "maps/world/world_manager.h"
#include "platform/ground/description/class_registration.h"
#include "presentation/camera/camera.h"
#include "presentation/camera/camera_controller.h"
#include "presentation/ground/height_map.h"
#include "presentation/scenery/batching.h"

using namespace platform;

PLATFORM_CLASS(LC_SceneBase)
PLATFORM_CLASS(LC_SceneBase::PathGridConfig)

namespace {
constexpr float START_DISTANCE = 0.7f;  // of the way from the nearest to the farthest
}  // namespace

void LC_SceneBase::OnInit() {
  if (m_kBatchingCombine) m_kBatchingCombine->Combine(&object());
}

void LC_SceneBase::InitPathGrid(PathGrid& kGrid) {
  // The height data is prepared before the grid is initialised, and the fog reads its field last,
  // once the grid is in place.
  if (m_kSceneHeightMap) m_kSceneHeightMap->SerialzateHeightData();
  const PathGridConfig& kConfig = m_kPathGridConfig;
  kGrid.fit({kConfig.m_kGridPos, kConfig.m_iSizeX, kConfig.m_iSizeZ, kConfig.m_fCellSize, kConfig.m_fLowerBoundary,
             kConfig.m_fUpperBoundary});
  kGrid.disable();
  kGrid.initialise();
  FogOfWar::ReadField();
}

void LC_SceneBase::ShowScene(const SceneInfo&) {
  _updateGraphicSetting();
  RD_Camera* kCamera = LC_WorldManager::GameCamera();
  if (!kCamera) return;
  if (m_kCameraPlanBound) {
    // The box's scale is its full size, so half of it goes to each side: middle 10 and scale 6
    // give bounds 7 to 13.
    const Vec3 kMiddle = m_kCameraPlanBound->worldPosition(), kHalf = m_kCameraPlanBound->worldScale() * 0.5f;
    kCamera->MinBounds = kMiddle - kHalf;
    kCamera->MaxBounds = kMiddle + kHalf;
  }
  kCamera->MinDistance = m_kCameraDistanceBound.x;
  kCamera->MaxDistance = m_kCameraDistanceBound.y;
  // With the default bounds of 20 and 40 this gives 34.
  kCamera->Distance = mix(m_kCameraDistanceBound.x, m_kCameraDistanceBound.y, START_DISTANCE);
  if (auto* kController = kCamera->object().find<RD_CameraController_RTS>()) kController->PanSpeed = m_fCameraPanSpeed;
}

void LC_SceneBase::_updateGraphicSetting() {
  if (!m_kSunLight) return;
  const UT_PerformanceManager::GraphicConfig& kConfig = UT_PerformanceManager::Instance()->Config();
  m_kSunLight->shadows = kConfig.m_bShadow_Scene ? SunShadows::Hard : SunShadows::None;
  // Resolution matters only with shadows on. An unknown value is logged and leaves the sun's
  // resolution unchanged.
  if (!kConfig.m_bShadow_Scene) return;
  switch (kConfig.m_iShadowResolution) {
    case 1: m_kSunLight->resolution = ShadowResolution::Medium; break;
    case 2: m_kSunLight->resolution = ShadowResolution::High; break;
    case 3: m_kSunLight->resolution = ShadowResolution::VeryHigh; break;
    default: GS_Debug::LogError("Error Shadow config");
  }
}
