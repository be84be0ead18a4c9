/*
 * Carries a switch of scenes over several frames. A request waits in m_kNextSceneInfo until the
 * loader is free; a coroutine then waits for the curtain, leaves the scene on show and passes the
 * request to the loader. The loader reports back through OnLoadScene or OnLoadSceneFast, which
 * lead to _onShowScene. UpdateLogic has to be called regularly, since it is what retries a waiting
 * request.
 */
#include "maps/scenes/scene_manager.h"

#include "core/debug/debug.h"
#include "core/helpers/manager.h"
#include "core/main/game_main.h"
#include "core/shared/time_manager.h"
#include "maps/logic/map_logic_base.h"
#include "maps/scenes/scene_base.h"
#include "maps/world/map_logic_main_map.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scenes.h"
#include "ui/framework/scene_loader.h"

using namespace platform;

PLATFORM_CLASS(LC_SceneManager)
PLATFORM_ENUM(LC_SceneManager::SceneType)

namespace {

constexpr float SECONDS_UNTIL_DESTROYED = 0.2f;  // an unloaded scene is still on show for so long

// Null as long as there is no GameMain, so each user tests the result.
PathGrid* SharedGrid() {
  const GameMain* kGameMain = GameMain::Instance();
  return kGameMain ? kGameMain->m_kPathGridComponent.get() : nullptr;
}

// The reference is tested after the wait, because the object may already be gone by then.
Routine DestroyLater(Ref<SceneObject> kObject) {
  co_await seconds(SECONDS_UNTIL_DESTROYED);
  if (kObject) destroy(*kObject);
}

}  // namespace

LC_SceneManager* LC_SceneManager::Instance() { return FindManager<LC_SceneManager>(); }

void LC_SceneManager::Init() {
  m_kSceneCacheMap.clear();
  m_kCurrentShowSceneInfo = m_kNextSceneInfo = nullptr;
  m_fCurrentShowSceneTime = 0;
}

// ---- The scene on show

bool LC_SceneManager::IsAutoFightPending() const {
  // The cast doubles as the test for the main map: no logic, or that of another scene, gives null
  // and so false.
  const auto* kMainMap = dynamic_cast<const LC_MapLogic_MainMap*>(GetCurrentShowSceneMapLogic());
  return kMainMap && kMainMap->GetAutoFightResult().m_bInAutoFight;
}

LC_SceneBase* LC_SceneManager::GetCurrentShowScene() const {
  return m_kCurrentShowSceneInfo ? m_kCurrentShowSceneInfo->m_kScene.get() : nullptr;
}

LC_SceneManager::SceneType LC_SceneManager::GetCurrentShowSceneType() const {
  const LC_SceneBase* kScene = GetCurrentShowScene();
  return kScene ? kScene->m_eSceneType : ST_NONE;
}

LC_MapLogicBase* LC_SceneManager::GetCurrentShowSceneMapLogic() const {
  const LC_SceneBase* kScene = GetCurrentShowScene();
  return kScene ? kScene->GetMapLogic() : nullptr;
}

LC_Helper::MapLogicType LC_SceneManager::GetCurrentShowSceneMapLogicType() const {
  const LC_MapLogicBase* kMapLogic = GetCurrentShowSceneMapLogic();
  return kMapLogic ? kMapLogic->m_eMapLogicType : LC_Helper::MT_NONE;
}

void LC_SceneManager::NotifyGameEvent(const LC_GameEvent& kEvent) {
  if (LC_SceneBase* kScene = GetCurrentShowScene()) kScene->NotifyGameEvent(kEvent);
}

void LC_SceneManager::UpdateLogic() {
  if (LC_SceneBase* kScene = GetCurrentShowScene()) kScene->UpdateScene();
  _startNextScene();
}

// ---- From one scene to the next

void LC_SceneManager::ShowScene(SceneInfoRef kSceneInfo) {
  m_kNextSceneInfo = std::move(kSceneInfo);
  _startNextScene();
}

void LC_SceneManager::_startNextScene() {
  // Returning early leaves the request in place for the next UpdateLogic. PrepareLoading has to
  // precede the coroutine, whose first step waits for that phase to end.
  if (!m_kNextSceneInfo || !m_kUISys_SceneLoader || m_kUISys_SceneLoader->IsBusy()) return;
  m_kUISys_SceneLoader->PrepareLoading();
  start(*this, _showSceneAsync());
}

Routine LC_SceneManager::_showSceneAsync() {
  while (m_kUISys_SceneLoader->IsInPrepareLoading()) co_await nextFrame();
  _leaveCurrentScene();
  co_await nextFrame();
  // Taken only now, so if B is requested while the curtain still closes for A, B is loaded and A
  // never is. From here IsLoadingScene is false.
  const SceneInfoRef kSceneInfo = std::exchange(m_kNextSceneInfo, nullptr);
  // Looked up after the old scene was left: an unloaded scene is out of the cache by now, so
  // asking for the same one again loads it in full.
  if (_cachedScene(kSceneInfo->m_kSceneResName)) m_kUISys_SceneLoader->LoadLevelFast(kSceneInfo);
  else m_kUISys_SceneLoader->LoadLevel(kSceneInfo);
}

void LC_SceneManager::_leaveCurrentScene() {
  LC_SceneBase* kScene = GetCurrentShowScene();
  if (!kScene) return;
  // The flag belongs to the scene being left, not to the one that follows.
  if (m_kCurrentShowSceneInfo->m_bNotDestroy) _onHideScene(*kScene);
  else _onUnloadScene(*kScene);
  if (PathGrid* kGrid = SharedGrid()) kGrid->disable();
}

void LC_SceneManager::_onHideScene(LC_SceneBase& kScene) {
  // Cleared before the scene hides, so the getters already answer that nothing is on show.
  m_kCurrentShowSceneInfo = nullptr;
  kScene.HideScene();
}

void LC_SceneManager::_onUnloadScene(LC_SceneBase& kScene) {
  kScene.HideScene();
  kScene.OnUnInit();
  start(*this, DestroyLater(&kScene.object()));
  // The key comes from the current description, which must therefore still be set here.
  m_kSceneCacheMap.remove(m_kCurrentShowSceneInfo->m_kSceneResName);
}

void LC_SceneManager::OnLoadScene(const SceneInfoRef& kSceneInfo) {
  const std::string& kName = kSceneInfo->m_kSceneResName;
  LC_SceneBase* kScene = nullptr;
  for (const SceneObject* kRoot : sceneRoots(kName))
    if ((kScene = kRoot->find<LC_SceneBase>())) break;
  if (!kScene) {
    GS_Debug::LogError("Load Scene Error ", kName);
    return _showKeptScene();
  }
  // Runs once for each load; a kept scene that returns by the fast way skips it.
  kScene->OnInit();
  if (_cachedScene(kName)) GS_Debug::LogError("Duplicate Load Scene ", kName);
  else m_kSceneCacheMap.set(kName, kScene);
  _onShowScene(kSceneInfo);
}

void LC_SceneManager::OnLoadSceneFast(const SceneInfoRef& kSceneInfo) { _onShowScene(kSceneInfo); }

void LC_SceneManager::_onShowScene(const SceneInfoRef& kSceneInfo) {
  LC_SceneBase* kScene = _cachedScene(kSceneInfo->m_kSceneResName);
  if (!kScene) return;
  // Set before the scene's own ShowScene, so that code called from there already finds it as the
  // current one.
  m_kCurrentShowSceneInfo = kSceneInfo;
  m_kCurrentShowSceneInfo->m_kScene = kScene;
  m_fCurrentShowSceneTime = UT_TimeManager::ProcessTime();
  PathGrid* kGrid = SharedGrid();
  if (kGrid) kGrid->disable();  // whom the scene places must not be moved out of the last scene's walls
  kScene->ShowScene(*kSceneInfo);
  if (kGrid) kScene->InitPathGrid(*kGrid);
}

// A scene that can't be shown leads back to the main map, if there is one yet.
void LC_SceneManager::_showKeptScene() {
  for (const auto& [kName, kScene] : m_kSceneCacheMap) {
    if (!kScene) continue;
    // A fresh description carries no variables, so the scene shows itself with defaults.
    const auto kKept = std::make_shared<SceneInfo>();
    kKept->m_kSceneResName = kName;
    kKept->m_bNotDestroy = true;
    return _onShowScene(kKept);
  }
}

// Null for an unknown name and for an empty reference alike, so callers need one test.
LC_SceneBase* LC_SceneManager::_cachedScene(const std::string& kSceneResName) const {
  const Ref<LC_SceneBase>* kScene = m_kSceneCacheMap.find(kSceneResName);
  return kScene ? kScene->get() : nullptr;
}
