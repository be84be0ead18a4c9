// The game from its first frame to the login state.
#include "core/debug/debug.h"
#include "core/main/game_main.h"
#include "core/main/splash_scene.h"
#include "core/shared/time_manager.h"
#include "harness/test_run.h"
#include "maps/scenes/scene_manager.h"
#include "online/services/report_manager.h"
#include "platform/ground/system/files.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;
using Reports = UT_ReportManager;

// Starts the whole game at the splash scene. It is const, so tests that need other settings change
// a copy.
const TestSetup GAME = {.scene = "Scene_Splash", .wholeGame = true};

// Can be asked from the first frame on, when there is no GameMain yet.
bool Started() { return GameMain::Instance() && GameMain::Instance()->GameInit(); }

// With the mode left as it is, the game makes a standalone session and none for a server.
TEST(StartUp, ReachesTheLoginStateAndReportsItsWay) {
  TestRun run(GAME);
  ASSERT_TRUE(run.framesUntil(Started));
  EXPECT_THAT(run.errors(), ElementsAre());
  EXPECT_EQ(GameMain::Instance()->StateMachine()->CurrentStateType(), LC_StateDefine::ST_GAME_LOGIN);
  // The login state is entered while its scene is still loading.
  EXPECT_TRUE(LC_SceneManager::Instance()->IsLoadingScene());
  EXPECT_NE(GameMain::Instance()->m_kStandaloneSession, nullptr);
  EXPECT_EQ(GameMain::Instance()->m_kGameServerSession, nullptr);

  std::vector<std::pair<int, int>> reports;
  for (const auto& [id, report] : Reports::Instance()->WaitingReports())
    reports.emplace_back(report.m_eReportType, report.m_eTargetPlatform);
  // Five types for two services each make ten reports, and both reports of a type must come before
  // the next type.
  std::vector<std::pair<int, int>> expected;
  for (const int type : {10000, 20000, 10300, 10302, 10400})
    for (const int service : {Reports::RP_FIRE_BASE, Reports::RP_APPSFLYER}) expected.emplace_back(type, service);
  EXPECT_EQ(reports, expected);
}

// The splash is there after the first frame. Two frames later it is gone and GameMain has taken
// its place.
TEST(StartUp, HandsOverTwoFramesAfterTheSplash) {
  TestRun run(GAME);
  run.frames(1);
  EXPECT_NE(run.find("Splash"), nullptr);
  run.frames(2);
  EXPECT_EQ(run.find("Splash"), nullptr);
  EXPECT_NE(run.find("GameMain"), nullptr);
}

TEST(StartUp, OfAnUnknownGameModeMakesNoSession) {
  TestRun run(GAME);
  // The mode has to be changed as soon as GameMain exists and before start-up is done, because the
  // sessions are made according to it on the way.
  ASSERT_TRUE(run.framesUntil([] { return GameMain::Instance() != nullptr; }));
  GameMain::Instance()->m_eGameMode = static_cast<GameMain::GameMode>(7);
  ASSERT_TRUE(run.framesUntil(Started));
  EXPECT_EQ(GameMain::Instance()->m_kStandaloneSession, nullptr);
  EXPECT_EQ(GameMain::Instance()->m_kGameServerSession, nullptr);
  EXPECT_EQ(GameMain::Instance()->StateMachine()->CurrentStateType(), LC_StateDefine::ST_GAME_LOGIN);
}

// The server session is made, but the system time is still 0 although start-up counts as done.
TEST(StartUp, WithAServerWaitsForItsTimeAndItsPlayer) {
  TestRun run(GAME);
  ASSERT_TRUE(run.framesUntil([] { return GameMain::Instance() != nullptr; }));
  GameMain::Instance()->m_eGameMode = GameMain::GM_WITHSERVER;
  ASSERT_TRUE(run.framesUntil(Started));
  EXPECT_NE(GameMain::Instance()->m_kGameServerSession, nullptr);
  EXPECT_EQ(GameMain::Instance()->m_kStandaloneSession, nullptr);
  EXPECT_EQ(UT_TimeManager::Instance()->GetSystemTime(), 0u);
}

TEST(StartUp, CanEndAtAnyFrame) {
  TestSetup setup = GAME;
  // Background work is not finished at once here, so the run can also end while some is still
  // open.
  setup.backgroundAtOnce = false;
  // Ends the game after 0 to 11 frames, each time in a fresh run, and ending must log no error at
  // any of these points.
  for (int frames = 0; frames < 12; ++frames) {
    TestRun run(setup);
    run.frames(frames);
    run.end();
    EXPECT_THAT(run.errors(), ElementsAre()) << frames;
  }
}

TEST(StartUp, OfADebugBuildKeepsALogFile) {
  TestRun run(GAME);
  run.framesUntil([&] { return run.find("Splash") != nullptr; });
  // The flag is set on the splash object as soon as it appears, since start-up reads it from
  // there.
  run.find<LC_Scene_Splash>("Splash")->m_bDebugVersion = true;
  ASSERT_TRUE(run.framesUntil(Started));
  const std::string log = platform::readText(run.folder / "user/ClientLog.log").value_or("");
  // Every line of the run's log must be in the file, including those written early in start-up.
  for (const auto& line : run.log()) EXPECT_NE(log.find(line.text), log.npos) << line.text;
  EXPECT_TRUE(log.find("Device Info:") != log.npos);
}

// Each round cuts off one file of the package in the middle of a tag. The run must quit with code
// 1 and log its closing line once, whichever file is broken.
TEST(StartUp, EndsTheRunWithOneErrorWhenThePackageIsDamaged) {
  const struct {
    const char* file;
    const char* line;
  } cases[] = {{"GameLogicData/GameLogicAsset", "Start-up failed: "},
               {"Managers/Services.xml", "Start-up failed: "},
               {"Managers/UT_PrefabPoolManager.xml", "Start-up failed: "},
               {"UI/SceneLoader.xml", "Start-up failed: "},
               {"Scenes/GameMain.xml", "Cannot read \"Scenes/GameMain.xml\""}};
  for (const auto& damaged : cases) {
    SCOPED_TRACE(damaged.file);
    TestSetup setup = GAME;
    setup.files = {{damaged.file, "<object name=\"cut of"}};
    TestRun run(setup);
    // Which of these errors appear depends on the damaged file, so all three are announced.
    for (const char* expected : {"Cannot read ", "there is no ", "Start-up failed"}) run.expectError(expected);
    ASSERT_TRUE(run.framesUntil([&] { return run.run().quitting(); }));
    EXPECT_EQ(run.run().exitCode(), 1);
    EXPECT_EQ(run.logged(damaged.line), 1);
    // Frames that still run after the request to quit must not carry start-up through to its end.
    run.frames(10);
    EXPECT_FALSE(Started());
  }
}

TEST(StartUp, InAFolderThatCannotBeWrittenStillReachesTheLogin) {
  TestRun run(GAME);
  run.expectError("[GS_Utility.CopyFile]");
  run.expectError("Can't Create SaveData");
  ASSERT_TRUE(platform::removeFolder(run.folder / "user"));
  // A plain file now has the name of the user folder, so nothing can be created below it.
  ASSERT_TRUE(platform::writeFile(run.folder / "user", "no folder any more"));
  EXPECT_TRUE(run.framesUntil(Started));
  // The failed copy is reported once, and start-up goes on without it.
  EXPECT_EQ(run.logged("[GS_Utility.CopyFile]::Package Path="), 1);
}

}  // namespace
