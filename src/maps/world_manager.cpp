/*
 * Finds or builds the scene nodes for the world, its pools, effects, sounds and interface, and
 * applies the outline setting to the camera. Init makes the root first, because the other four
 * nodes are hung under it. Later, frame applies the outline setting again when the graphics
 * semaphore's check passes.
 */
#include "maps/world_manager.h"

#include "battle/units/field_rules.h"
#include "core/game_main.h"
#include "core/manager.h"
#include "core/performance_manager.h"
#include "platform/ground/class_registration.h"
#include "presentation/camera.h"

PLATFORM_CLASS(LC_WorldManager)

LC_WorldManager* LC_WorldManager::Instance() { return FindManager<LC_WorldManager>("LC_WorldManager"); }

void LC_WorldManager::Init() {
  m_kSemaphore_PerformanceSetting_Graphic.Init();
  _findOrCreateSceneNode("WorldRoot", nullptr, m_kWorldRoot);
  _findOrCreateSceneNode("PoolNode", m_kWorldRoot, m_kPoolNode);
  _findOrCreateSceneNode("GfxNode", m_kWorldRoot, m_kGfxNode);
  _findOrCreateSceneNode("AudioNode", m_kWorldRoot, m_kAudioNode);
  _findOrCreateSceneNode("UIRootNode", m_kWorldRoot, m_kUINode);
  if (m_kGameCamera) m_kGameCamera->Init();
  _applyOutline();
  const GameMain* kGameMain = GameMain::Instance();
  SetFieldRules(kGameMain ? kGameMain->m_kPathGridComponent.get() : nullptr);
}

// A node that is already set is left alone. Otherwise an existing object of that name is taken
// over before a new one is made; a null parent moves nothing.
void LC_WorldManager::_findOrCreateSceneNode(const char* kName, platform::SceneObject* kParent,
                                             platform::Ref<platform::SceneObject>& kNode) {
  if (kNode) return;
  kNode = platform::findObject(kName);
  if (!kNode) kNode = platform::makeObject(kName);
  if (kParent) kNode->placeUnder(kParent);
}

void LC_WorldManager::_applyOutline() {
  if (m_kGameCamera && m_kGameCamera->m_kOutlineEffect)
    m_kGameCamera->m_kOutlineEffect->enable(UT_PerformanceManager::Instance()->Config().m_bOutlineEffectEnable);
}

void LC_WorldManager::frame() {
  const GameMain* kGameMain = GameMain::Instance();
  // Until the game is initialised, the semaphore is not even checked.
  if (!kGameMain || !kGameMain->GameInit()) return;
  if (m_kSemaphore_PerformanceSetting_Graphic.Check()) _applyOutline();
}
