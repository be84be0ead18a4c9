/*
 * Runs scene changes frame by frame: each test starts in GameMain, asks for another scene and
 * checks which objects are left, which callbacks ran or what was logged. Asking for a scene does
 * not change it yet; the effects show after frames have run. Recorder keeps its calls and its hook
 * in statics, which outlive a single test.
 */
#include "harness/test_run.h"
#include "recorder.h"

#include "platform/ground/objects/scenes.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

const TestSetup twoScenes{
  .scene = "GameMain",
  .files = {
    {"Scenes/GameMain.xml",
     R"(<scene><object name="GameMain"><object name="Managers"/></object><object name="Curtain"/></scene>)"},
    {"Scenes/Scene_Login.xml",
     R"(<scene><object name="Gate"><Recorder m_kOther="." m_kPartner="."/></object><object name="Wall"/></scene>)"},
    {"Scenes/Broken.xml", "<scene><object name="}}};

struct SceneChanges : testing::Test {
  SceneChanges() {
    // This body runs after the member run is built, so calls recorded while the first scene
    // started are dropped too.
    Recorder::also = nullptr;
    Recorder::calls.clear();
  }
  TestRun run{twoScenes};
};

TEST_F(SceneChanges, ReplaceEverythingButThePermanentScene) {
  // A kept object leaves its scene: Managers survives below GameMain although
  // sceneRoots("GameMain") becomes empty.
  keepAcrossLoads(*run.find("GameMain"));
  const Ref<SceneObject> pooled = &makeObject("Drop|1");
  const Ref<SceneObject> curtain = run.find("Curtain");
  const auto load = loadSceneAsync("Scene_Login");
  EXPECT_FALSE(load->done());
  EXPECT_TRUE(sceneRoots("Scene_Login").empty());
  EXPECT_TRUE(run.framesUntil([&] { return load->done(); }, 3));
  EXPECT_FALSE(load->failed());
  EXPECT_EQ(load->progress(), 1);
  EXPECT_EQ(Recorder::taken(), (Calls{"Gate created", "Gate switchedOn"}));
  EXPECT_EQ(sceneRoots("Scene_Login"), (std::vector{run.find("Gate"), run.find("Wall")}));
  EXPECT_TRUE(sceneRoots("GameMain").empty());
  EXPECT_TRUE(run.find("GameMain/Managers"));
  EXPECT_TRUE(pooled);
  EXPECT_FALSE(curtain);
  run.frames(1);
  EXPECT_EQ(Recorder::taken(), (Calls{"Gate firstFrame", "Gate frame"}));
}

TEST_F(SceneChanges, ChangeAtTheEndOfTheFrame) {
  loadScene("Scene_Login");
  EXPECT_TRUE(run.find("Curtain"));
  run.frames(1);
  EXPECT_FALSE(run.find("Curtain"));
  EXPECT_TRUE(run.find("Gate"));
}

TEST_F(SceneChanges, StayWhenTheNextOneCannotBeRead) {
  // No file, a file cut off inside a tag, and a name leading out of the folder: each fails with
  // one error and leaves the old scene standing.
  for (const char* name : {"Nowhere", "Broken", "../user/Scene"}) {
    run.forgetLog();
    const auto load = loadSceneAsync(name);
    EXPECT_TRUE(run.framesUntil([&] { return load->done(); }, 3)) << name;
    EXPECT_TRUE(load->failed());
    EXPECT_TRUE(sceneRoots(name).empty());
    EXPECT_TRUE(run.find("Curtain"));
    EXPECT_EQ(run.errors().size(), 1u) << name;
    EXPECT_EQ(run.logged(name), 1) << name;
  }
}

TEST_F(SceneChanges, LoadedInsideCallbacksFollowEachOther) {
  // Gate asks for GameMain while Scene_Login is being set up; one frame carries out both changes,
  // so Curtain is there and Gate is gone.
  Recorder::also = [](Recorder&, const std::string& call) {
    if (call == "created") loadScene("GameMain");
  };
  loadScene("Scene_Login");
  run.frames(1);
  EXPECT_TRUE(run.find("Curtain"));
  EXPECT_FALSE(run.find("Gate"));
  Recorder::also = nullptr;
}

}  // namespace
