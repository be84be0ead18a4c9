/*
 * Switches renderers on or off by the graphics level of the device. The manager's setup finds the
 * marks, from its dictionary or else from the scene, and sets each one up; from then on every mark
 * looks again by itself while the main map is shown. The manager also tells whether a place lies
 * within the camera's picture.
 */
#include "presentation/scenery/level_of_detail.h"

#include "core/helpers/manager.h"
#include "maps/scenes/scene_base.h"
#include "maps/world/world_manager.h"
#include "platform/ground/description/class_registration.h"
#include "presentation/camera/camera.h"

using namespace platform;

PLATFORM_CLASS(RD_LODMark)
PLATFORM_CLASS(RD_LODManager::LODMarkDictionary)
PLATFORM_CLASS(RD_LODManager)

namespace {
constexpr float SECONDS_BETWEEN_LOOKS = 0.5f;
}

void RD_LODMark::Init() {
  m_kTimer.Init(SECONDS_BETWEEN_LOOKS);
  m_kSemaphore.Init();
  // The first look waits for neither timer nor scene, so the renderer is right from the start.
  _lod();
}

void RD_LODMark::frame() {
  const LC_SceneManager* kScenes = LC_SceneManager::Instance();
  if (!kScenes || kScenes->GetCurrentShowSceneType() != LC_SceneManager::ST_MAIN_MAP) return;
  // The semaphore is asked only once the timer has expired.
  if (m_kTimer.IsExpire() && m_kSemaphore.Check()) _lod();
}

void RD_LODMark::_lod() {
  constexpr bool FORCED = true;
  // A level equal to the mark's own keeps it visible; only a lower one hides it.
  if (UT_PerformanceManager::Instance()->CurrentGraphicLevel() < m_eRenderLevel) _disable(!FORCED);
  else _enable(!FORCED);
}

void RD_LODMark::_disable(bool bForce) { _switchTo(false, bForce); }
void RD_LODMark::_enable(bool bForce) { _switchTo(true, bForce); }

void RD_LODMark::_switchTo(bool bVisible, bool bForce) {
  // Repeated looks with the same result leave the renderer untouched unless forced.
  if (bVisible == m_bVisable && !bForce) return;
  m_bVisable = bVisible;
  if (m_kRenderer) m_kRenderer->enable(bVisible);
}

RD_LODManager* RD_LODManager::Instance() { return FindManager<RD_LODManager>(); }

void RD_LODManager::Init() {
  if (const RD_Camera* kCamera = LC_WorldManager::GameCamera()) m_kMainCamera = kCamera->m_kCameraComponent;
  m_kLODMarkMap.Deserialzate(object().name);
  if (m_kLODMarkMap.m_kValues.empty()) _takeAllMarks();
  for (RD_LODMark* kMark : m_kLODMarkMap.m_kValues)
    if (kMark) kMark->Init();
}

void RD_LODManager::_takeAllMarks() {
  constexpr bool ALSO_OFF = true;
  const LC_SceneBase* kScene = object().findAbove<LC_SceneBase>();
  for (RD_LODMark* kMark : (kScene ? kScene->object() : object()).findBelow<RD_LODMark>(ALSO_OFF)) {
    // The count is read before the mark is added, which numbers the marks from 0 upwards.
    kMark->m_iIndex = m_kLODMarkMap.Count();
    m_kLODMarkMap[kMark->m_iIndex] = kMark;
  }
}

bool RD_LODManager::InCamera(Vec3 kWorldPosition) const {
  // Without a camera found at setup, no place counts as seen. Points exactly on the border do.
  if (!m_kMainCamera) return false;
  const Vec3 kPoint = m_kMainCamera->toScreen(kWorldPosition);
  const Rect kScreen = m_kMainCamera->pixelRect();
  return kPoint.x >= 0 && kPoint.x <= kScreen.width && kPoint.y >= 0 && kPoint.y <= kScreen.height;
}
