/*
 * Binds small Lua scripts to components and reads back what the scripts saw and did. The fixture
 * puts the scripts into a test run and starts the manager, and a test then adds a component, fills
 * its export lists and calls InitLuaScript. Callbacks add words to the Lua global `story`, which
 * Eval fetches as text, so one string shows the order of calls and the exported values. Problems
 * are read from the log of the run. The last two tests make their own runs, because they need
 * another start script or a chosen seed.
 */
#include "core/scripts/lua_component.h"
#include "core/scripts/lua_helper.h"
#include "core/scripts/lua_manager.h"
#include "harness/test_run.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using platform::SceneObject;
using testing::ElementsAre;

namespace {

// The script notes in the global text `story` what happens to it.
constexpr const char* kScript = R"(
  story = ""
  local t = { Speed = {}, Names = {}, Gate = {}, Doors = {} }
  local function tell(text) story = story .. text .. " " end
  function t.Awake(self)
    tell("awake " .. self.Speed.value .. #self.Names.value .. self.Gate.value.name .. self.HostSelf:object().name)
  end
  function t.Start(self) tell("start") end
  function t.Update(self) tell("update") end
  function t.OnDestroy(self) tell("end") end
  function t.Open(self) return self.Doors.value[1], self.Doors.value[2], self.Doors.value[3].m_kLuaFileName end
  return t)";

// The run is a member, so its files are in place before SetUp starts the manager, which runs
// LuaPCH.lua and thereby sets `shared`.
struct LuaTest : testing::Test {
  TestRun run{{.files = {{"LuaScript/LuaPCH.lua", "shared = 5"},
                         {"LuaScript/Gate.lua", kScript},
                         {"LuaScript/One.lua", "return {Name = function() return 'one' end}"},
                         {"LuaScript/Two.lua", "return {Name = function() return 'two' end}"},
                         {"LuaScript/Five.lua", "return 5"}}}};
  void SetUp() override { LA_LuaManager::Instance()->Init(); }
  // Leaves the script unbound, so that a test can fill the export lists before it calls
  // InitLuaScript. The object name "Host" turns up in the story through HostSelf.
  LA_LuaComponent& Add(const std::string& kFile) {
    LA_LuaComponent& kComponent = platform::makeObject("Host").add<LA_LuaComponent>();
    kComponent.m_kLuaFileName = kFile;
    return kComponent;
  }
  // Takes an expression, not statements, since "return " is put before it, and keeps just the
  // first result.
  std::string Eval(const std::string& kWhat) {
    return LA_LuaManager::Instance()->DoString("return " + kWhat)[0].as<std::string>();
  }
};

// Awake sees the exports already: 7 for Speed, 2 for the length of Names, then the names of the
// gate and the host. Two frames give one start and two updates.
TEST_F(LuaTest, AScriptIsBoundWithItsValuesAndCalledBack) {
  LA_LuaComponent& kHost = Add("Gate.lua");
  SceneObject& kGate = platform::makeObject("Iron");
  kHost.m_kExportEntries_POD = {{"Speed", "int", "7"}};
  kHost.m_kExportEntries_PODArray = {{"Names", "string", {"a", "b"}}};
  kHost.m_kExportEntries_SingleObject = {{"Gate", "Transform", kGate}};
  // The null in the middle must leave a hole at index 2 and not move the third door down, which is
  // why Open returns each place separately.
  kHost.m_kExportEntries_MultiObject = {{"Doors", "LA_LuaComponent", {kHost.object(), nullptr, kHost.object()}}};
  kHost.InitLuaScript();
  run.frames(2);
  const platform::ScriptValues kOpen = kHost.CallLuaFunction("Open");
  EXPECT_TRUE(kOpen[1].isNone());
  EXPECT_EQ(kOpen[2].as<std::string>(), "Gate.lua");
  destroy(kHost.object());
  EXPECT_EQ(Eval("story"), "awake 72IronHost start update update end ");
  EXPECT_THAT(run.errors(), ElementsAre("Null Node To Export Doors"));
}

// One bad export must not stop the others or Awake. Speed 1 and a single name give the "11" in the
// story.
TEST_F(LuaTest, WhatCannotBeHandedOverIsToldAndTheRestGoesOn) {
  LA_LuaComponent& kHost = Add("Gate.lua");
  SceneObject& kGate = platform::makeObject("Iron");
  kHost.m_kExportEntries_POD = {{"Speed", "", "1"}, {"Size", "", ""}, {"Colour", "", "red"}};
  kHost.m_kExportEntries_PODArray = {{"Names", "", {"a"}}};
  // Gate is set by the first entry. The wrong type in the second and the null in the third are
  // logged, and the story still says Iron.
  kHost.m_kExportEntries_SingleObject = {{"Gate", "", kGate},
                                         {"Gate", "LC_MFO", kGate},
                                         {"Gate", "", nullptr},
                                         {"Wall", "LC_MFO", kGate}};
  kHost.m_kExportEntries_MultiObject = {{"Doors", "", {kGate}}};
  kHost.InitLuaScript();
  EXPECT_EQ(Eval("story"), "awake 11IronHost ");
  // An export with no table of its name in the script is logged, but is not among the errors.
  EXPECT_EQ(run.logged("Export table is null,NodeAliasName=Colour"), 1);
  EXPECT_EQ(run.logged("Export table is null,NodeAliasName=Wall"), 1);
  EXPECT_THAT(
    run.errors(),
    ElementsAre("Can't Register Lua POD Size.  lua file name:Gate.lua", "Can't Get Lua Prefab Node Type Gate LC_MFO",
                "Can't Register Lua Prefab Node Gate.  lua file name:Gate.lua", "Lua Export Error:Doors[0]|"));
}

// Both kinds of failure leave the component without a table. A call then gives an empty result and
// an error, and the frame at the end adds no further errors.
TEST_F(LuaTest, FilesThatGiveNoTableAreNotBound) {
  for (const char* kFile : {"Five.lua", "Nowhere.lua"}) {
    LA_LuaComponent& kHost = Add(kFile);
    kHost.InitLuaScript();
    EXPECT_FALSE(kHost.GetLuaScriptTable());
    EXPECT_EQ(kHost.CallLuaFunction("Open").size(), 0u);
  }
  run.frames(1);
  EXPECT_THAT(run.errors(), ElementsAre("Luafile need return local table", "Can't Find LuaFunction Open",
                                        "Can't Load Lua File In Resource LuaScript/Nowhere.lua",
                                        "Luafile need return local table", "Can't Find LuaFunction Open"));
}

TEST_F(LuaTest, AComponentThatIsBoundAgainForgetsItsFirstScript) {
  LA_LuaComponent& kHost = Add("One.lua");
  kHost.InitLuaScript();
  EXPECT_EQ(kHost.CallLuaFunction("Name")[0].as<std::string>(), "one");
  kHost.m_kLuaFileName = "Two.lua";
  kHost.InitLuaScript();
  EXPECT_EQ(kHost.CallLuaFunction("Name")[0].as<std::string>(), "two");
}

// Both hosts run Gate.lua in one environment, and only the first is reloaded. The story then holds
// a single awake, start and update, so nothing the second host does reaches the new environment.
TEST_F(LuaTest, AReloadBeginsInAFreshEnvironmentAndOldHandlesStaySafe) {
  LA_LuaComponent &kOne = Add("Gate.lua"), &kOther = Add("Gate.lua");
  for (LA_LuaComponent* kHost : {&kOne, &kOther}) {
    kHost->m_kExportEntries_POD = {{"Speed", "", "1"}};
    kHost->m_kExportEntries_PODArray = {{"Names", "", {"a"}}};
    kHost->m_kExportEntries_SingleObject = {{"Gate", "", kHost->object()}};
    kHost->InitLuaScript();
  }
  LA_LuaManager::Instance()->DoString("mark = 1");
  kOne.ReLoadLuaScript();
  run.frames(1);
  destroy(kOther.object());
  // `mark` is nil because the old globals are gone, while `shared` is 5 again because the start
  // script has run anew.
  EXPECT_EQ(Eval("tostring(mark) .. shared .. story"), "nil5awake 11HostHost start update ");
  // The components outlive the scripts here, and the next frame must pass without an error.
  LA_LuaManager::Instance()->UnInit();
  run.frames(1);
  EXPECT_THAT(run.errors(), ElementsAre());
}

TEST_F(LuaTest, WhatScriptsDroppedIsFreedOnRequestOnceASecond) {
  platform::makeObject("Clock").add<UT_TimeManager>();
  LA_LuaManager& kScripts = *LA_LuaManager::Instance();
  // Automatic collection is stopped, so the finalizer of the dropped table can run only when the
  // manager asks for a collection.
  kScripts.DoString("collectgarbage('stop') freed = 'no' setmetatable({}, { __gc = function() freed = 'yes' end })");
  for (const char* kFreed : {"no", "yes"}) {
    // Six frames of 0.1 make 0.6 seconds, too short for a collection. The second round reaches 1.2
    // seconds and gets one.
    run.frames(6, 0.1f);
    kScripts.Update();
    EXPECT_EQ(Eval("freed"), kFreed);
  }
}

TEST_F(LuaTest, ScriptsMakeListsAndTables) {
  // The digits in order: Get counts from 0 and gives 5, the array counts from 1 and gives 4, and
  // its length is 2. The table has text keys, so '2' gives 5 but its length is 0. Then come 1 and
  // 3 from the converted table, and 0 for a table made from nothing.
  EXPECT_EQ(Eval("(function() local l = LA_Helper.CreateHostIntList() l:Add(4) l:Add(5)"
                 " local a, t = LA_Helper.CreateLuaArray(l), LA_Helper.CreateLuaTable(l)"
                 " local m = LA_Helper.toLuaTable({x = 1, [2] = 3})"
                 " return l:Get(1) .. a[1] .. #a .. t['2'] .. #t .. m.x .. m[2] .. #LA_Helper.CreateLuaTable() end)()"),
            "54250130");
  EXPECT_THAT(run.errors(), ElementsAre());
}

TEST(StartScript, IsNamedInItsErrors) {
  TestRun run({.files = {{"LuaScript/LuaPCH.lua", "\n\nerror('broken')"}}});
  LA_LuaManager::Instance()->Init();
  EXPECT_EQ(run.logged("LuaPCH.lua:3: broken"), 1);
}

TEST(Scripts, DrawByTheSeedOfTheRunAndGetNegativeNumbers) {
  // Each call has a run of its own, so equal seeds start from the same state. The number is read
  // before that run ends.
  const auto drawn = [](uint64_t seed) {
    TestRun run({.files = {{"LuaScript/LuaPCH.lua", ""}}, .seed = seed});
    LA_LuaManager::Instance()->Init();
    return LA_LuaManager::Instance()->DoString("return LA_Helper.RandomInt(-900000, -1)")[0].as<int>();
  };
  EXPECT_LT(drawn(1), 0);
  EXPECT_EQ(drawn(1), drawn(1));
  EXPECT_NE(drawn(1), drawn(2));
}

}  // namespace
