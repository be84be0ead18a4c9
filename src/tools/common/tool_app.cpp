/*
 * Brings up the services in one frame and then steps them, with the scene's own _onStart and
 * _onUpdate coming after. Loading the tables is the one step whose failure is tested:
 * _startServices then stops half-way, and firstFrame switches the component off and ends the run.
 */
#include "tools/common/tool_app.h"

#include "battle/skills/effects/skill_effect_manager.h"
#include "battle/units/registry/unit_registry.h"
#include "core/debug/debug.h"
#include "core/device/performance_manager.h"
#include "core/pools/async_load_manager.h"
#include "core/pools/prefab_pool_manager.h"
#include "core/tables/game_data_lookup.h"
#include "maps/scenes/scene_manager.h"
#include "maps/world/world_manager.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/run.h"
#include "playerdata/records/asset_manager.h"
#include "presentation/audio/audio_manager.h"
#include "presentation/effects/gfx_manager.h"
#include "ui/framework/sprite_manager.h"
#include "ui/framework/ui_manager.h"

PLATFORM_CLASS(ToolAPP)

namespace {
constexpr int FRAME_RATE = 45;  // the game's: fights go as they do there
}

void ToolAPP::firstFrame() {
  GS_Debug::EnableLog(true);
  platform::setFrameRate(FRAME_RATE);
  if (_startServices()) return _onStart();

  GS_Debug::LogError("Start-up failed: the packaged game data is missing or damaged");
  // Keeps frame() from stepping managers whose Init was not reached, such as that of the units.
  enable(false);
  platform::Run::current()->quit(1);
}

bool ToolAPP::_startServices() {
  UT_PrefabPoolManager::Instance()->Init();
  AD_AudioManager::Instance()->Init();
  UT_PerformanceManager::Instance()->Init();
  UI_SpriteManager::Instance()->Init();
  RD_GfxManager::Instance()->Init();
  LC_WorldManager::Instance()->Init();

  LC_DBManager::LoadDBAssetSync();
  // A missing instance is the sign of a failed load; nothing below this line is initialised then.
  if (!LC_DBManager::Instance()) return false;
  LC_DBHelper::Instance().Init();

  LC_ActorManager_Unit::Instance()->Init();
  LC_SkillEffectManager::Instance()->Init();
  LC_SceneManager::Instance()->Init();
  Player().Init();
  UI_Manager::Instance()->Init();
  UT_AsyncLoadManager::Instance()->Init();
  return true;
}

void ToolAPP::frame() {
  RD_GfxManager::Instance()->Update();
  LC_ActorManager_Unit::Instance()->Update();
  AD_AudioManager::Instance()->Update();
  UT_AsyncLoadManager::Instance()->OnUpdate();
  // Last, so that the scene sees the units after this frame's step and not before it.
  _onUpdate();
}
