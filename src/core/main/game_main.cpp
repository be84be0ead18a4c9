/*
 * Brings the game up and then drives it frame by frame. firstFrame sets up the platform and starts
 * _gameStart, which waits for the build configuration and then starts _doInit. That routine brings
 * the managers up in an order that later stages rely on, and gives the frame back wherever it
 * waits for a load or a background thread. m_bGameInitialized joins the two halves: until the last
 * step sets it, frame serves only the reports, and destroyed saves nothing. A failed stage ends
 * the routine through _startUpFailed and leaves the flag false.
 */
#include "core/main/game_main.h"

#include "battle/skills/effects/skill_effect_manager.h"
#include "battle/skills/hero/hero_skill_manager.h"
#include "battle/units/registry/unit_registry.h"
#include "battle/units/registry/unit_spawn_manager.h"
#include "core/debug/debug.h"
#include "core/device/game_status_manager.h"
#include "core/device/performance_manager.h"
#include "core/helpers/manager.h"
#include "core/main/build_config.h"
#include "core/pools/async_load_manager.h"
#include "core/pools/prefab_pool_manager.h"
#include "core/scripts/lua_manager.h"
#include "core/shared/semaphore.h"
#include "core/shared/time_manager.h"
#include "core/tables/game_data_lookup.h"
#include "maps/drops/drop_manager.h"
#include "maps/dungeon/scene_chunk_manager.h"
#include "maps/fight/map_logic_fight_base.h"
#include "maps/logic/difficult_manager.h"
#include "maps/scenes/scene_manager.h"
#include "maps/world/world_manager.h"
#include "online/server/handler_manager.h"
#include "online/server/network_manager.h"
#include "online/services/report_manager.h"
#include "online/services/utility_manager.h"
#include "online/sign_in/platform_manager.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scenes.h"
#include "platform/ground/system/log.h"
#include "platform/ground/system/run.h"
#include "platform/picture/display.h"
#include "playerdata/messages/message_manager.h"
#include "playerdata/records/asset_manager.h"
#include "playerdata/rules/achivement_manager.h"
#include "playerdata/tutorials/tutorial_manager.h"
#include "presentation/audio/audio_manager.h"
#include "presentation/audio/bgm_manager.h"
#include "presentation/effects/gfx_manager.h"
#include "ui/framework/screen_answers.h"
#include "ui/framework/sprite_manager.h"
#include "ui/framework/ui_manager.h"

PLATFORM_CLASS(GameMain)

namespace {
constexpr int FRAME_RATE = 45;
constexpr int SPAWN_LANES = 2;
constexpr int REQUEST_LANES = 5;

// They come with the scene, from several files.
bool HaveManagers() {
  // The scene manager is tested before its member is read. The check covers both the UI scene
  // loader and the prefab pools, since start-up uses the managers without testing them again.
  const LC_SceneManager* kScenes = LC_SceneManager::Instance();
  return kScenes && kScenes->m_kUISys_SceneLoader && UT_PrefabPoolManager::Instance();
}

}  // namespace

GameMain* GameMain::Instance() { return FindManager<GameMain>("GameMain"); }

// Without a GameMain there is no mode to ask for, so the answer is stand-alone.
bool GameMain::IsStandAlone() {
  const GameMain* kGame = Instance();
  return !kGame || kGame->m_eGameMode == GM_STANDALONE;
}

void GameMain::firstFrame() {
  // The |= can only switch debugging on: a flag already set in the scene stays set even if the
  // debug model is off.
  m_bDebugVersion |= GS_Debug::DebugModel();
  SDK_UtilityManager::Instance()->Init();
  // This object must outlive later scene loads, because every per-frame update and the game flow
  // hang on it.
  platform::keepAcrossLoads(object());
  platform::setFrameRate(FRAME_RATE);
  platform::device().keepScreenOn();
  _setResolution();
  platform::start(*this, _gameStart());
}

void GameMain::_setResolution() { platform::display().wishFullScreen(); }

platform::Routine GameMain::_gameStart() {
  co_await GS_BuildConfigManager::Instance()->InitBuildConfig();
  // Started as a routine of its own and not awaited, so _gameStart ends here while start-up goes
  // on.
  platform::start(*this, _doInit());
}

// A stage without a wait runs on into the next one within the frame.
platform::Routine GameMain::_doInit() {
  // Has to come before the first use of the prefab pools below, where a missing manager would be a
  // null pointer. The co_return ends the routine, so no later stage runs after a failure.
  if (!HaveManagers()) co_return _startUpFailed("the packaged managers are missing or damaged");

  // Stage 0: the services that everything else needs.
  UT_ReportManager::Instance()->ReportToAnalyticsAndAttribution(UT_ReportManager::RT_START_GAME_INIT);
  SDK_PlatformManager::Instance()->Init();
  UT_TimeManager::Instance()->Init();
  UT_PrefabPoolManager::Instance()->Init();
  UT_AsyncLoadManager::Instance()->Init();
  UI_Manager::Instance()->Init();
  LC_ScreenCalls::Replace(std::make_unique<UI_ScreenAnswers>());
  if (m_bDebugVersion) UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_CONSOLE);
  AD_AudioManager::Instance()->Init();  // makes the channels to which the next one gives the volumes
  UT_PerformanceManager::Instance()->Init();
  UT_GameStatusManager::Instance()->Init();
  LA_LuaManager* kScripts = LA_LuaManager::Instance();
  // The scripts are prepared on a background thread while this routine goes on to the loop below,
  // which looks once per frame whether the thread is done.
  kScripts->InitAsync();

  // Stage 1: scripts, scenes and the game's data.
  while (!kScripts->IsBackThreadInitFinished()) co_await platform::nextFrame();
  // The error text is read only after the thread has reported its end, so the two never use it at
  // the same time.
  if (!kScripts->BackThreadError().empty())
    co_return _startUpFailed("the script environment: " + kScripts->BackThreadError());
  kScripts->RunStartScript();
  LC_SemaphoreManager::Instance()->Init();
  LC_SceneManager::Instance()->Init();
  RD_GfxManager::Instance()->Init();
  LC_WorldManager::Instance()->Init();
  co_await LC_DBManager::LoadDBAssetAsync();
  // The load itself returns no result here; a missing instance afterwards is the sign that it
  // failed.
  if (!LC_DBManager::Instance()) co_return _startUpFailed("the packaged game data is missing or damaged");

  // Stage 2: look-ups by two keys.
  co_await LC_DBHelper::Instance().InitAsync();

  // Stage 3: the grid of the unit registry, on a background thread.
  LC_ActorManager_Unit* kUnits = LC_ActorManager_Unit::Instance();
  // Only starts the work. Stage 4 must wait for its end before it reads the error or lets the
  // drops and skill effects start.
  kUnits->AsyncInit();

  // Stage 4: drops and skill effects.
  while (!kUnits->IsBackThreadInitFinished()) co_await platform::nextFrame();
  if (!kUnits->BackThreadError().empty())
    co_return _startUpFailed("the grid of the unit registry: " + kUnits->BackThreadError());
  LC_DropManager::Instance()->Init();
  co_await LC_SkillEffectManager::Instance()->InitAsync();

  // Stage 5: the player's data and whatever builds on them.
  UI_SpriteManager::Instance()->Init();
  // The player must be initialised before _initSession, which in stand-alone mode loads the assets
  // into it. Likewise the tutorial and achievement managers get their Init before _initSession has
  // them load their data.
  Player().Init();
  LC_UnitSpawnManager::Instance()->Init(SPAWN_LANES);
  LC_HeroSkillManager::Instance()->Init();
  LC_MessageManager::Instance()->Init();
  LC_TutorialManager::Instance()->Init();
  LC_MapLogicDifficultManager::Instance()->Init();
  LC_AchivementManager::Instance()->Init();
  UT_SceneChunkManager::Instance()->Init();
  AD_BGMManager::Instance()->Init();
  _initSession();
  UT_ReportManager::Instance()->ReportToAnalyticsAndAttribution(UT_ReportManager::RT_GAME_INIT_SUCCESS);
  _startGameFlow();
  // Set last, because frame then uses all managers and m_kStateMachine without a test. Nothing
  // waits between the sprite manager's Init and this line, so no frame falls in between.
  m_bGameInitialized = true;
}

// Creates the session of the present mode only; the other pointer stays empty. A mode value that
// is neither of the two leaves before the tutorial and achievement data are loaded.
void GameMain::_initSession() {
  if (m_eGameMode == GM_WITHSERVER) {
    m_kGameServerSession = std::make_shared<NW_Session>();
    NW_NetworkManager::Instance()->Init(REQUEST_LANES);
    NW_HandlerManager::Instance()->Init();
  } else if (m_eGameMode == GM_STANDALONE) {
    m_kStandaloneSession = std::make_shared<NW_Session>();
    Player().StandAlone_LoadAssets();
  } else {
    return;
  }
  LC_TutorialManager::Instance()->LoadDataFromAsset();
  LC_AchivementManager::Instance()->LoadDataFromAsset();
}

void GameMain::_startGameFlow() {
  m_kStateMachine = object().find<LC_StateMachine_GameMain>();
  m_kStateMachine->InitStateMachine();
  m_kStateMachine->StartMachine(LC_StateDefine::ST_GAME_LOGIN, 0);
  // The fight is looked up when the run ends, not now, so the hook holds no pointer that could
  // grow stale. With no fight shown it does nothing.
  platform::Run::current()->beforeEnd([] {
    if (LC_MapLogic_FightBase* kFight = LC_MapLogic_FightBase::Shown()) kFight->FinishBeforeEnd();
  });
}

void GameMain::_startUpFailed(const std::string& kWhy) {
  platform::logMessage(platform::LogKind::error, "Start-up failed: " + kWhy);
  platform::Run::current()->quit(1);
}

void GameMain::frame() {
  // Stands before the test of the flag because reports are already made during start-up, the first
  // of them in stage 0.
  UT_ReportManager::Instance()->OnUpdate();
  if (!m_bGameInitialized) return;
  const double fProcessTime = UT_TimeManager::ProcessTime();
  UT_AsyncLoadManager::Instance()->OnUpdate();
  UT_GameStatusManager::Instance()->UpdateLogic();
  UI_Manager::Instance()->UpdateLogic();
  RD_GfxManager::Instance()->Update();
  LC_ActorManager_Unit::Instance()->Update();
  LC_DropManager::Instance()->Update();
  AD_AudioManager::Instance()->Update();
  Player().Update();
  LC_HeroSkillManager::Instance()->UpdateLogic();
  LC_TutorialManager::Instance()->Update();
  LC_AchivementManager::Instance()->UpdateLogic();
  LC_SceneManager::Instance()->UpdateLogic();
  // The handler manager is initialised only in server mode, so it must not be updated in the
  // other.
  if (m_eGameMode == GM_WITHSERVER) NW_HandlerManager::Instance()->Update();
  // Comes last so that the states see what the managers have done in this frame.
  m_kStateMachine->UpdateMachine(fProcessTime);
}

// Also runs when the player quits before the first frame, with nothing started.
void GameMain::destroyed() {
  // Without a finished start-up the player's data may never have been loaded, and a save could
  // then overwrite good data with empty data.
  if (m_bGameInitialized && m_eGameMode == GM_STANDALONE) Player().SaveBeforeEnd();
  LA_LuaManager::Instance()->UnInit();
  SDK_UtilityManager::Instance()->UnInit();
  SDK_PlatformManager::Instance()->UnInit();
  LC_ActorManager_Unit::Instance()->UnInit();
  GS_Debug::UnregisterLogMessageReceive();
}
