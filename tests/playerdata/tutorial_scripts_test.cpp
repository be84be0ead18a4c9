// The tutorial scripts against stand-ins of the classes that they talk to.
#include "harness/test_run.h"
#include "platform/ground/files.h"
#include "platform/ground/scripts.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace {

constexpr std::string_view standIns = R"(
  function names(list) local t = {} for name in list:gmatch("%S+") do t[name] = name end return t end
  LC_Asset_Tutorial = { TutorialSwitchType = names [[TST_MAINWORLD_UI TST_UISYS_TROOP TST_UISYS_UNITPACK TST_UISYS_ITEMPACK
    TST_UISYS_CHAT TST_UISYS_RANK TST_UISYS_UNITLAB TST_UISYS_ITEMLAB TST_UISYS_SKETCHBOOK TST_UISYS_CHALLENGE
    TST_UISYS_FIGHTHERO TST_UISYS_ACHIVEMENT TST_UISYS_HERO]] }
  UIType = names [[UI_SYSTEM_TUTORIAL UI_SYSTEM_TROOP UI_SYSTEM_UNITPACK UI_SYSTEM_ITEMPACK UI_SYSTEM_CHAT UI_SYSTEM_RANK
    UI_SYSTEM_UNITLAB UI_SYSTEM_ITEMLAB UI_SYSTEM_SKETCHBOOK UI_SYSTEM_CHALLENGE UI_SYSTEM_FIGHTHERO UI_SYSTEM_ACHIVEMENT
    UI_SYSTEM_HERO]]
  local function class(kind, functions)
    return setmetatable(functions or {}, { __call = function(c) return setmetatable({ kind = kind }, { __index = c }) end })
  end
  for _, kind in ipairs { "ShowUISys", "HideUISys", "OpenUISys", "SetTutorialSwitch" } do
    _G["LC_TutorialStep_" .. kind] = class(kind)
  end
  spoken = 0
  LC_TutorialStep_Guid = class("Guid", { GuidModelType = names "GMT_BAT GMT_WIZARD",
    AddGuidTalkContentEntry = function(self, bubble, x, y, text) spoken = spoken + 1; assert(#text <= 125, text) end })
  complete, opened = {}, {}
  local yes = function() return true end
  local manager = { CanStartTutorialInWorld = yes, CanStartTutorialInWorldMainUI = yes, CanStartTutorialInFight = yes,
    CanStartTutorialInFightMainUI = yes, IsInStoryMapLogic = function(self, area) return area > 100000 end,
    IsTutorialComplete = function(self, id) return complete[id] == true end }
  LC_TutorialManager = { Instance = function() return manager end }
  local record = { SetTutorialSwitch = function(self, switch, open) opened[assert(switch)] = open end }
  LC_AssetManager = { Instance = function() return { m_kAsset_Tutorial = record } end }
  function play(script, id)
    local kinds = ""
    script.HostSelf = { _addTutorialStep = function(self, number, step) kinds = kinds .. step.kind .. " " end }
    script:InitTutorial()
    local canStart = script:CanStartTutorial()
    script:CompleteTutorial()
    complete[id] = true
    return canStart, kinds
  end
)";

TEST(TutorialScripts, runInTheirOrderAndOpenTheWholeGame) {
  TestRun run({.wholeGame = true});
  const auto read = [](std::string_view name) { return platform::readText(platform::packageFolder() + "/LuaScript/" + std::string(name)); };
  platform::Scripts scripts;
  scripts.setLoader(read);
  scripts.run(standIns, "stand-ins");
  for (int id : {10001, 10002, 10003, 10004, 10005, 10006, 10007, 10008, 10009, 10010, 10011, 10012, 20001, 20002, 20003, 20004, 20005}) {
    const std::string name = "Lua_Tutorial_" + std::to_string(id) + ".lua";
    const auto text = read(name);
    ASSERT_TRUE(text) << name;
    const auto script = scripts.run(*text, name)[0].table();
    ASSERT_TRUE(script) << name;
    const auto played = scripts.globals().get("play").function().call(script, id);
    EXPECT_TRUE(played[0].flag()) << name << " cannot start after those before it";
    EXPECT_THAT(played[1].as<std::string>(), testing::StartsWith("ShowUISys Guid HideUISys ")) << name;
  }
  EXPECT_TRUE(run.errors().empty());
  const auto openedCount = scripts.run("local n = 0 for _ in pairs(opened) do n = n + 1 end return n", "test");
  EXPECT_EQ(openedCount[0].as<int>(), 13);
}

}  // namespace
