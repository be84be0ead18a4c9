/*
 * Prepares the shared scene nodes and then drives the world frame by frame. Init finds or makes
 * the nodes, starts the tick timer and hands the path grid to the field rules. In standalone mode
 * each frame first moves the clock on and then, when the timer is due, runs the tick, which reads
 * the time just written. Events wait in a queue until the main map has been on show long enough.
 */
#include "maps/world/world_manager.h"

#include "battle/units/movement/field_rules.h"
#include "core/device/performance_manager.h"
#include "core/helpers/manager.h"
#include "core/main/game_main.h"
#include "core/shared/time_manager.h"
#include "maps/scenes/scene_manager.h"
#include "maps/world/world_tick.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_manager.h"
#include "presentation/camera/camera.h"

PLATFORM_CLASS(LC_WorldManager)

namespace {
constexpr int MINUTES_OF_DAY = 24 * 60;
constexpr float SECONDS_BETWEEN_TICKS = 1;
constexpr float SECONDS_BEFORE_EVENTS = 1;  // the curtain opens first
}  // namespace

LC_WorldManager* LC_WorldManager::Instance() { return FindManager<LC_WorldManager>("LC_WorldManager"); }

RD_Camera* LC_WorldManager::GameCamera() {
  const LC_WorldManager* kWorld = Instance();
  return kWorld ? kWorld->m_kGameCamera.get() : nullptr;
}

void LC_WorldManager::Init() {
  m_kSemaphore_PerformanceSetting_Graphic.Init();
  // The root comes first, since the nodes below are placed under it.
  _findOrCreateSceneNode("WorldRoot", nullptr, m_kWorldRoot);
  _findOrCreateSceneNode("PoolNode", m_kWorldRoot, m_kPoolNode);
  _findOrCreateSceneNode("GfxNode", m_kWorldRoot, m_kGfxNode);
  _findOrCreateSceneNode("AudioNode", m_kWorldRoot, m_kAudioNode);
  _findOrCreateSceneNode("UIRootNode", m_kWorldRoot, m_kUINode);
  if (m_kGameCamera) m_kGameCamera->Init();
  m_kTimer_Update.Init(SECONDS_BETWEEN_TICKS);
  // Events still waiting from before this Init are dropped.
  m_kLazyProcessGameEventList.clear();
  _applyOutline();
  const GameMain* kGameMain = GameMain::Instance();
  // Without a GameMain the field rules are given no grid.
  SetFieldRules(kGameMain ? kGameMain->m_kPathGridComponent.get() : nullptr);
}

void LC_WorldManager::_findOrCreateSceneNode(const char* kName, platform::SceneObject* kParent,
                                             platform::Ref<platform::SceneObject>& kNode) {
  // A node that is already set is left where it is. Otherwise an object of that name is taken from
  // the scene, or a new one made, and either is placed under the parent.
  if (kNode) return;
  kNode = platform::findObject(kName);
  if (!kNode) kNode = platform::makeObject(kName);
  if (kParent) kNode->placeUnder(kParent);
}

void LC_WorldManager::_applyOutline() {
  // Both the camera and its effect may be missing; the setting then has no effect.
  if (m_kGameCamera && m_kGameCamera->m_kOutlineEffect)
    m_kGameCamera->m_kOutlineEffect->enable(UT_PerformanceManager::Instance()->Config().m_bOutlineEffectEnable);
}

void LC_WorldManager::frame() {
  const GameMain* kGameMain = GameMain::Instance();
  // Until the game is initialised neither the clock nor the queue is touched.
  if (!kGameMain || !kGameMain->GameInit()) return;
  if (m_kSemaphore_PerformanceSetting_Graphic.Check()) _applyOutline();
  if (kGameMain->m_eGameMode == GameMain::GM_STANDALONE) {
    _standAlone_UpdateWorldTime();
    // Also holds back the queue below, so in standalone mode it is looked at once a second, in
    // other modes at every frame.
    if (!m_kTimer_Update.IsExpire()) return;
    WorldTick::Run();
  }
  _updataLazyProcessGameEventList();
}

void LC_WorldManager::StandAlone_RebelWorldArea(LC_Asset_WorldArea::DataEntry& kArea) { WorldTick::Rebel(kArea); }

void LC_WorldManager::PuchLazyProcessGameEvent(LC_GameEvent kEvent) {
  m_kLazyProcessGameEventList.push_back(std::move(kEvent));
}

void LC_WorldManager::_updataLazyProcessGameEventList() {
  if (m_kLazyProcessGameEventList.empty()) return;
  LC_SceneManager* kScenes = LC_SceneManager::Instance();
  // Returning here keeps the events; they wait through any other scene.
  if (!kScenes || kScenes->GetCurrentShowSceneType() != LC_SceneManager::ST_MAIN_MAP) return;
  // A map that came on show at 20.0 gets its events from 21.0 on.
  if (UT_TimeManager::ProcessTime() < kScenes->GetCurrentShowSceneTime() + SECONDS_BEFORE_EVENTS) return;
  // What is queued meanwhile waits for the next time.
  for (const LC_GameEvent& kEvent : std::exchange(m_kLazyProcessGameEventList, {})) kScenes->NotifyGameEvent(kEvent);
}

// The world clock never runs back: when the device's clock was set back, it goes on from there.
void LC_WorldManager::_standAlone_UpdateWorldTime() {
  LC_Asset_WorldArea& kWorld = Player().m_kAsset_WorldArea;
  const uint64_t ulNow = UT_TimeManager::Instance()->GetSystemTime();
  uint64_t& ulLast = kWorld.m_ulLastUpdateSystemTime;
  // Zero means that no time was recorded yet. Then, as after a clock set back, counting starts now
  // and nothing is added. It also keeps the unsigned difference below from wrapping.
  if (ulLast == 0 || ulLast > ulNow) ulLast = ulNow;
  if (ulLast == ulNow) return;
  // Seconds are added as world minutes: 90 seconds away are 90 minutes in the world.
  kWorld.m_ulWorldTotalTime += static_cast<uint32_t>(ulNow - ulLast);
  ulLast = ulNow;
  // Day and time of day are always derived from the total: 3000 minutes are day 2 and minute 120,
  // two in the morning.
  kWorld.m_uiWorldDay = static_cast<uint32_t>(kWorld.m_ulWorldTotalTime / MINUTES_OF_DAY);
  kWorld.m_uiWorldDayTime = static_cast<uint32_t>(kWorld.m_ulWorldTotalTime % MINUTES_OF_DAY);
}
