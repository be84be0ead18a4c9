// The game's services and content without its flow, screens or battles: a stage on which models and effects are shown
// by hand, before the game camera as a battle has it.
#pragma once

#include "core/debug/debug.h"
#include "core/device/performance_manager.h"
#include "core/pools/async_load_manager.h"
#include "core/pools/prefab_pool_manager.h"
#include "core/shared/time_manager.h"
#include "harness/test_run.h"
#include "maps/world/world_manager.h"
#include "platform/ground/objects/prototype.h"
#include "presentation/audio/audio_manager.h"
#include "presentation/camera/camera.h"
#include "presentation/effects/gfx.h"

struct StageRun : TestRun {
  static constexpr float NEAREST = 20, FARTHEST = 40;  // of the battle camera
  RD_GfxManager& effects = *RD_GfxManager::Instance();

  using Files = std::map<std::string, std::string>;
  explicit StageRun(Files files = {}, platform::Show show = platform::Show::Nothing)
    : TestRun({.files = std::move(files), .wholeGame = true, .show = show}) {
    place("Managers/Services");
    GS_Debug::EnableLog(true);
    UT_TimeManager::Instance()->Init();
    UT_PrefabPoolManager::Instance()->Init();
    AD_AudioManager::Instance()->Init();
    UT_PerformanceManager::Instance()->Init();
    LC_WorldManager::Instance()->Init();
    LC_WorldManager::Instance()->m_kUICamera->enable(false);
    LC_WorldManager::Instance()->m_kGameCamera->m_bFreeCamareMode = true;
    lookAt({}, NEAREST);
    if (show != platform::Show::Nothing) camera().enable(false);  // drawing takes long
    step();                                                       // a clock at 0 means "not started"
  }

  static platform::Camera& camera() { return *LC_WorldManager::Instance()->m_kGameCamera->m_kCameraComponent; }
  static void lookAt(platform::Vec3 point, float distance) {
    const platform::Quat turn = platform::fromAngles({45, 0, 0});
    camera().object().setPose({point - turn * platform::Vec3{0, 0, distance}, turn});
  }

  static platform::SceneObject& place(std::string_view path, platform::SceneObject* parent = nullptr) {
    return *platform::copyObject(*platform::load<platform::ObjectTemplate>(path), parent);
  }

  // One frame with what the main loop does for models and effects.
  void step(float seconds = 0.05f) {
    frames(1, seconds);
    UT_AsyncLoadManager::Instance()->OnUpdate();
    effects.Update();
  }
  void wait(float seconds) {
    for (; seconds > 0.001f; seconds -= 0.05f) step(std::min(seconds, 0.05f));
  }

  RD_Gfx* effect(int id) const {
    const auto* registered = effects.FindGfxRegisterData(id);
    return registered ? registered->m_kGfx.get() : nullptr;
  }
  static int parked() { return static_cast<int>(LC_WorldManager::Instance()->m_kPoolNode->children().size()); }
};
