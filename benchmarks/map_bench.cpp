// The way to the main map, and its picture.
#include "benchmarks.h"
#include "core/main/game_main.h"
#include "core/tables/game_data.h"
#include "harness/test_run.h"
#include "maps/logic/map_logic_base.h"
#include "maps/scenes/scene_manager.h"
#include "maps/world/world_tick.h"
#include "platform/ground/system/files.h"
#include "platform/picture/sprite.h"
#include "platform/picture/target.h"
#include "playerdata/records/asset_manager.h"

#include <set>

using namespace platform;

namespace {

struct Game : TestRun {
  explicit Game(Show show) : TestRun({.scene = "GameMain", .wholeGame = true, .show = show}) {
    comeTo(LC_SceneManager::ST_LOGIN);
  }
  void comeTo(LC_SceneManager::SceneType eType) {
    framesUntil(
      [&] { return LC_SceneManager::Instance() && LC_SceneManager::Instance()->GetCurrentShowSceneType() == eType; });
  }
  void play() {
    GameMain::Instance()->StateMachine()->SetNextState(LC_StateDefine::ST_GAME_PLAY);
    comeTo(LC_SceneManager::ST_MAIN_MAP);
  }
  LC_Asset_WorldArea& ownAllLands() {
    LC_Asset_WorldArea& kWorld = LC_AssetManager::Instance()->m_kAsset_WorldArea;
    for (const auto& kArea : LC_DBManager::Instance()->m_kCSVWorldAreaConfig) kWorld.AddAreaEntry(kArea._iID);
    frames(200);
    return kWorld;
  }
};

void addAtlasesInUse(std::set<std::string>& paths) {
  for (const std::string folder : {"UI/Sprites/", "Data/Sprites/"})
    for (const auto& file : filesIn(packageFolder() + "/" + folder))
      if (const std::string path = folder + file.stem().string(); load<Atlas>(path).use_count() > 1) paths.insert(path);
}

}  // namespace

// Those of the login and of the main map with its menu, and those that the menu has drawn ahead.
static double atlasesOfAStart() {
  std::set<std::string> paths;
  {
    Game game(Show::Nothing);
    addAtlasesInUse(paths);
    game.play();
    LC_AssetManager::Instance()->m_kAsset_Tutorial.SetTutorialSwitch(LC_Asset_Tutorial::TST_MAINWORLD_UI, true);
    game.frames(200);
    addAtlasesInUse(paths);
  }
  TestRun run({.wholeGame = true, .show = Show::Offscreen});
  const auto start = std::chrono::steady_clock::now();  // several threads draw
  for (const std::string& path : paths) load<Atlas>(path);
  return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}
MEASURED_BENCHMARK(atlasesOfAStart, 300ms);

// All that the game does from the player's tap until the map stands there, the frames of the curtain included.
static void fromTheLoginToTheMainMap(benchmark::State& state) {
  for (auto _ : state) {
    state.PauseTiming();
    auto game = std::make_unique<Game>(Show::Nothing);
    state.ResumeTiming();
    game->play();
    state.PauseTiming();
    game.reset();
    state.ResumeTiming();
  }
}
TIMED_BENCHMARK(fromTheLoginToTheMainMap, 2s);

// The tick that catches up, and the lands that show what came of it.
static void comingBackAfterAYear(benchmark::State& state) {
  Game game(Show::Nothing);
  game.play();
  LC_Asset_WorldArea& kWorld = game.ownAllLands();
  for (auto _ : state) {
    for (const auto& [iAreaID, kArea] : kWorld.GetDataEntries()) kArea->ClearRebelData();
    kWorld.m_ulWorldTotalTime += 365 * 24 * 3600;
    WorldTick::Run();
    LC_SceneManager::Instance()->GetCurrentShowSceneMapLogic()->StartLogic();
    game.frames(1);
  }
}
TIMED_BENCHMARK(comingBackAfterAYear, 50ms);

// A whole frame of the game without its picture, on a map of which only the lands are left.
static void frameWithTwelveAreaPanels(benchmark::State& state) {
  Game game(Show::Nothing);
  game.play();
  game.ownAllLands();
  for (SceneObject* part : game.find("MainMap")->children()) part->switchTo(part->name == "m_kMapLogic");
  for (auto _ : state) game.frames(1);
}
TIMED_BENCHMARK(frameWithTwelveAreaPanels, 0.2ms);

// In software, 1334 x 750, at 30 frames a second.
static void mainMapWithoutGraphicsCard(benchmark::State& state) {
  Game game(Show::Offscreen);
  game.play();
  game.frames(130);       // until the curtain is open
  capture({0, 0, 1, 1});  // and drawn
  for (auto _ : state) {
    game.frames(1);
    capture({0, 0, 1, 1});
  }
}
TIMED_BENCHMARK(mainMapWithoutGraphicsCard, 22ms);
