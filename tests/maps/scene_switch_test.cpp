// The way from scene to scene, behind the curtain.
#include "core/debug/debug.h"
#include "core/main/game_main.h"
#include "core/shared/game_event.h"
#include "core/shared/time_manager.h"
#include "harness/test_run.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/game_clock.h"
#include "recorded_scene.h"
#include "ui/framework/scene_loader.h"

#include <gmock/gmock.h>

using namespace platform;
using testing::ElementsAre;
using testing::IsEmpty;

PLATFORM_CLASS(RecordedScene)

namespace {

using Scenes = LC_SceneManager;

std::string SceneFile(const std::string& kName, const std::string& kFields = "") {
  return "<scene><object name=\"Stone\"/><object name=\"" + kName + "\"><RecordedScene m_kSunLight=\"\" " + kFields +
         "/></object></scene>";
}

// The game's main scene with scenes of the test's own; none of them has been asked for yet.
struct Stage : TestRun {
  UI_Sys_SceneLoader& curtain;

  Stage()
    : TestRun({.scene = "GameMain",
               .files = {{"Scenes/Scene_Login.xml", SceneFile("Login")},
                         {"Scenes/A.xml", SceneFile("A")},
                         {"Scenes/B.xml", SceneFile("B")},
                         {"Scenes/Map.xml", SceneFile("Map", "isKept=\"true\"")},
                         {"Scenes/Bare.xml", "<scene><object name=\"Stone\"/></scene>"}},
               .wholeGame = true}),
      curtain(*find<UI_Sys_SceneLoader>("SceneLoader")) {
    GS_Debug::EnableLog(true);
    EXPECT_TRUE(shows("Scene_Login"));
    EXPECT_TRUE(framesUntil([&] { return isOpen(); }));
    RecordedScene::taken();
    forgetLog();
  }
  bool isOpen() const { return !find("SceneLoader/m_kUINode")->on(); }
  void ask(const std::string& kName, bool bKept = false) {
    auto kInfo = std::make_shared<Scenes::SceneInfo>();
    kInfo->m_kSceneResName = kName;
    kInfo->m_bNotDestroy = bKept;
    Scenes::Instance()->ShowScene(kInfo);
  }
  bool shows(const std::string& kName) {
    return framesUntil([&] {
      const Scenes::SceneInfo* kInfo = Scenes::Instance() ? Scenes::Instance()->GetCurrentShowSceneInfo() : nullptr;
      return kInfo && kInfo->m_kScene && kInfo->m_kSceneResName == kName;
    });
  }
  void go(const std::string& kName, bool bKept = false) {
    ask(kName, bKept);
    EXPECT_TRUE(framesUntil([&] { return !curtain.IsBusy(); }));
    EXPECT_TRUE(shows(kName)) << kName;
  }
};

TEST(SceneSwitch, UnloadsWhatIsLeftAndKeepsWhatIsKept) {
  Stage stage;
  stage.go("Map", true);
  EXPECT_THAT(RecordedScene::taken(), ElementsAre("Login hide", "Login uninit", "Map init", "Map show"));
  EXPECT_EQ(stage.find("Login"), nullptr);
  stage.go("A");
  EXPECT_THAT(RecordedScene::taken(), ElementsAre("Map hide", "A init", "A show"));
  stage.go("Map", true);
  EXPECT_THAT(RecordedScene::taken(), ElementsAre("A hide", "A uninit", "Map show")) << "it is not initialised again";
  EXPECT_EQ(stage.find("A"), nullptr);
  stage.go("A");
  stage.go("A");
  EXPECT_THAT(RecordedScene::taken(),
              ElementsAre("Map hide", "A init", "A show", "A hide", "A uninit", "A init", "A show"));
  EXPECT_THAT(stage.errors(), IsEmpty());
}

TEST(SceneSwitch, TellsWhereThePlayerIs) {
  Stage stage;
  Scenes& scenes = *Scenes::Instance();
  stage.go("Map", true);
  RecordedScene& map = *stage.find<RecordedScene>("Map");
  EXPECT_EQ(scenes.GetCurrentShowScene(), &map);
  EXPECT_EQ(scenes.GetCurrentShowSceneTime(), UT_TimeManager::ProcessTime());
  EXPECT_EQ(scenes.GetCurrentShowSceneMapLogicType(), LC_Helper::MT_NONE);
  map.m_eSceneType = Scenes::ST_MAIN_MAP;
  stage.frames(3);
  EXPECT_EQ(map.updates, 3);

  RecordedScene::taken();
  stage.ask("A");
  EXPECT_TRUE(scenes.IsLoadingScene());
  EXPECT_EQ(scenes.GetCurrentShowSceneType(), Scenes::ST_MAIN_MAP) << "until the curtain is closed";
  scenes.NotifyGameEvent(LC_GameEvent(LC_GameEvent::ET_MAPLOGIC_READY));
  EXPECT_THAT(RecordedScene::taken(), ElementsAre("Map event"));
  ASSERT_TRUE(stage.framesUntil([&] { return !scenes.IsLoadingScene(); }));
  EXPECT_EQ(scenes.GetCurrentShowSceneType(), Scenes::ST_NONE);
  RecordedScene::taken();
  scenes.NotifyGameEvent(LC_GameEvent(LC_GameEvent::ET_MAPLOGIC_READY));
  EXPECT_THAT(RecordedScene::taken(), IsEmpty()) << "nobody is there to hear it";
}

TEST(SceneSwitch, TakesTheNewestWishWhileTheCurtainCloses) {
  Stage stage;
  stage.ask("A");
  stage.frames(20);
  stage.ask("B");
  EXPECT_TRUE(stage.shows("B"));
  EXPECT_THAT(RecordedScene::taken(), ElementsAre("Login hide", "Login uninit", "B init", "B show"));
}

TEST(SceneSwitch, GoesOnToTheNextSceneAfterTheOneThatLoads) {
  Stage stage;
  stage.ask("A");
  ASSERT_TRUE(stage.framesUntil([] { return !Scenes::Instance()->IsLoadingScene(); }));
  stage.ask("Map", true);
  stage.ask("B");
  EXPECT_TRUE(stage.shows("B"));
  EXPECT_THAT(RecordedScene::taken(),
              ElementsAre("Login hide", "Login uninit", "A init", "A show", "A hide", "A uninit", "B init", "B show"));
  EXPECT_TRUE(stage.framesUntil([&] { return stage.isOpen(); }));
}

// A scene that is missing, and one that holds no scene class.
class BadScene : public testing::TestWithParam<const char*> {};
INSTANTIATE_TEST_SUITE_P(SceneSwitch, BadScene, testing::Values("Nowhere", "Bare"));

TEST_P(BadScene, LeadsBackToTheKeptOneAndTheCurtainOpens) {
  Stage stage;
  stage.expectError("Load Scene Error");
  stage.expectError("There is no scene");
  const std::string name = GetParam();
  stage.ask(name);
  ASSERT_TRUE(stage.framesUntil([&] { return stage.isOpen() && !stage.curtain.IsBusy(); }));
  EXPECT_EQ(stage.logged("Load Scene Error " + name), 1);
  EXPECT_EQ(Scenes::Instance()->GetCurrentShowScene(), nullptr) << "there is no other";

  stage.go("Map", true);
  stage.ask(name);
  ASSERT_TRUE(stage.framesUntil([&] { return stage.logged("Load Scene Error " + name) == 2; }));
  EXPECT_EQ(Scenes::Instance()->GetCurrentShowScene(), stage.find<LC_SceneBase>("Map"));
  EXPECT_TRUE(stage.framesUntil([&] { return stage.isOpen(); }));
}

// ---- The curtain

TEST(Curtain, KeepsItsTimes) {
  Stage stage;
  float from = gameTime();
  stage.ask("A");
  ASSERT_TRUE(stage.framesUntil([&] { return !stage.curtain.IsInPrepareLoading(); }));
  EXPECT_NEAR(gameTime() - from, 1.2f, 0.05f);
  EXPECT_TRUE(stage.find("SceneLoader/m_kUINode")->on());

  from = gameTime();
  int most = 0, last = 0;
  ASSERT_TRUE(stage.framesUntil([&] {
    const std::string& shown = stage.curtain.m_kText_LoadingPercent->text;
    const int percent = shown.empty() ? 0 : std::stoi(shown);
    most = std::max(most, percent - std::exchange(last, percent));
    return Scenes::Instance()->GetCurrentShowScene() == stage.find<LC_SceneBase>("A");
  }));
  EXPECT_EQ(last, 100);
  EXPECT_LE(most, 20);
  EXPECT_GT(gameTime() - from, 0.7f) << "also when the scene was there at once";

  from = gameTime();
  ASSERT_TRUE(stage.framesUntil([&] { return stage.isOpen(); }));
  EXPECT_NEAR(gameTime() - from, 2.5f, 0.05f);
}

TEST(Curtain, CountsOnWhileTheGameStands) {
  Stage stage;
  stage.ask("A");
  ASSERT_TRUE(stage.framesUntil([&] { return !Scenes::Instance()->IsLoadingScene(); }));
  setGameSpeed(0);
  EXPECT_TRUE(stage.shows("A"));
}

TEST(Curtain, ShowsOnePictureAtATime) {
  Stage stage;
  std::set<int> seen;
  for (int i = 0; i < 12; ++i) {
    stage.go(i % 2 ? "A" : "B");
    const auto& pictures = stage.curtain.m_kNodes_LoadingUnit;
    const auto on = [](const Ref<SceneObject>& kPicture) { return kPicture->on(); };
    ASSERT_EQ(std::count_if(pictures.begin(), pictures.end(), on), 1);
    seen.insert(static_cast<int>(std::find_if(pictures.begin(), pictures.end(), on) - pictures.begin()));
  }
  EXPECT_GT(seen.size(), 1u);
}

}  // namespace
