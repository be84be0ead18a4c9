#include "core/main/game_main.h"
#include "core/scripts/lua_manager.h"
#include "core/shared/semaphore.h"
#include "harness/login_run.h"
#include "harness/player_run.h"
#include "platform/widgets/visuals.h"
#include "playerdata/messages/message_manager.h"
#include "playerdata/messages/screen_calls.h"
#include "playerdata/tutorials/tutorial_manager.h"
#include "ui_framework/ui_run.h"

namespace {

// Stands in for the screens: the test presses, finds and drags.
struct Overlay : LC_TutorialOverlay {
  std::function<void()> pressed, talked;
  std::string shown;
  std::vector<GuidTalkContentEntry> lines;
  bool focusFound = false, dragFound = false, dragDone = false;
  platform::Visual* mask = nullptr;

  void ShowClickBtn(const Target& kTarget, std::function<void()> kPressed) override {
    shown = kTarget.kPath;
    pressed = kPressed;
  }
  void ShowFocus(const Target& kTarget) override { shown = kTarget.kPath; }
  bool FocusFound() const override { return focusFound; }
  void ShowGuid(int, const std::vector<GuidTalkContentEntry>& kLines, std::function<void()> kEnd) override {
    shown = "Guide";
    lines = kLines;
    talked = kEnd;
  }
  void ShowDrag(const DragPaths& kPaths) override { shown = kPaths.kToNode; }
  bool DragFoundAll() const override { return dragFound; }
  bool DragDone() const override { return dragDone; }
  void HidePage(PageType) override { shown.clear(); }
  platform::Visual* ShownSoftMask() const override { return mask; }
};

struct Screens : LC_ScreenCalls {
  explicit Screens(LC_TutorialOverlay*& kOverlay) : kOverlay(kOverlay) {}
  LC_TutorialOverlay* TutorialOverlay() override { return kOverlay; }
  bool IsImportantRewardShown() override { return false; }
  LC_TutorialOverlay*& kOverlay;
};

struct TutorialRun : PlayerRun {
  explicit TutorialRun(TestSetup kSetup = {}) : PlayerRun({}, std::move(kSetup)) {
    LC_ScreenCalls::Replace(std::make_unique<Screens>(present));
    if (!LA_LuaManager::Instance()->GetLuaGlobalEnv()) LA_LuaManager::Instance()->Init();
    forgetLog();
  }
  Overlay overlay;
  LC_TutorialOverlay* present = &overlay;

  // Seconds until the step may end; -1: it still waits after ten.
  float SecondsToFinish(LC_TutorialStep_Base& kStep) {
    for (int i = 1; i <= 200; ++i) {
      frames(1, 0.05f);
      kStep.UpdateStepLogic();
      if (kStep.CurrentStepState() == LC_TutorialStep_Base::SS_CANFINISH) return i * 0.05f;
    }
    return -1;
  }
};

template<class T> std::shared_ptr<T> Step() { return std::make_shared<T>(); }

std::string Script(const char* kBody) { return std::string("local T = {}\n") + kBody + "\nreturn T\n"; }

}  // namespace

TEST(TutorialSteps, PressesAndTalksCountOnlyWhileTheyWait) {
  TutorialRun run;
  auto kClick = Step<LC_TutorialStep_ClickBtn>();
  kClick->m_kClickBtnPath = "Door/Btn";
  kClick->m_iClickCount = 3;
  ASSERT_TRUE(kClick->StartStepLogic());
  for (int i = 0; i < 2; ++i) run.overlay.pressed();
  EXPECT_EQ(kClick->CurrentStepState(), LC_TutorialStep_Base::SS_HOLD);
  run.overlay.pressed();
  EXPECT_EQ(kClick->CurrentStepState(), LC_TutorialStep_Base::SS_CANFINISH);
  EXPECT_EQ(run.overlay.shown, "");
  kClick.reset();
  run.overlay.pressed();  // the real button still knows the step

  auto kGuid = Step<LC_TutorialStep_Guid>();
  kGuid->AddGuidTalkContentEntry(1, 0, 0, "Welcome.");
  kGuid->StartStepLogic();
  EXPECT_EQ(run.overlay.lines.size(), 1u);
  run.overlay.talked();
  EXPECT_EQ(kGuid->CurrentStepState(), LC_TutorialStep_Base::SS_CANFINISH);
  auto kSilent = Step<LC_TutorialStep_Guid>();
  kSilent->StartStepLogic();
  EXPECT_GT(run.SecondsToFinish(*kSilent), 0) << "nothing to say: it may end at once";
  EXPECT_EQ(run.overlay.shown, "");
}

TEST(TutorialSteps, MissingTargetsEndAfterFiveSeconds) {
  TutorialRun run;
  auto kFocus = Step<LC_TutorialStep_Focus>();
  kFocus->m_kFocusTargetPath = "Nowhere";
  kFocus->StartStepLogic();
  EXPECT_NEAR(run.SecondsToFinish(*kFocus), 5.05f, 0.06f);
  EXPECT_TRUE(run.logged("Can't focus target Nowhere"));
  auto kDrag = Step<LC_TutorialStep_Drag>();
  kDrag->StartStepLogic();
  EXPECT_NEAR(run.SecondsToFinish(*kDrag), 5.05f, 0.06f);
  run.overlay.dragFound = true;
  kDrag->StartStepLogic();
  EXPECT_EQ(run.SecondsToFinish(*kDrag), -1) << "it waits for the player";
  run.overlay.dragDone = true;
  EXPECT_GT(run.SecondsToFinish(*kDrag), 0);

  run.present = nullptr;
  EXPECT_FALSE(kFocus->StartStepLogic());
  EXPECT_TRUE(run.logged("UI Sys Tutorial Not Show"));
}

TEST(TutorialSteps, TimesAndSwitches) {
  TutorialRun run;
  auto kWait = Step<LC_TutorialStep_Wait>();
  kWait->m_fWaitTime = 1.5f;
  kWait->StartStepLogic();
  EXPECT_NEAR(run.SecondsToFinish(*kWait), 1.55f, 0.06f);
  auto kSwitch = Step<LC_TutorialStep_SetTutorialSwitch>();
  kSwitch->m_eSwitchType = LC_Asset_Tutorial::TST_UISYS_TROOP;
  kSwitch->m_bSwitchValue = true;
  LC_Semaphore changed(LC_SemaphoreManager::ST_TUTORIAL_SWITCH, LC_Asset_Tutorial::TST_UISYS_TROOP);
  kSwitch->StartStepLogic();
  EXPECT_TRUE(changed.Check());
  kSwitch->StartStepLogic();
  EXPECT_FALSE(changed.Check()) << "it is open already";
  auto kOpen = Step<LC_TutorialStep_OpenUISys>();
  kOpen->m_eUISysType = UI_SYSTEM_TROOP;
  kOpen->StartStepLogic();
  EXPECT_EQ(LC_MessageManager::Instance()->PopMessage(LC_MessageManager::MT_IMPORTANT_REWARD)->m_kMessageContent,
            "Unlock new system");
}

TEST(TutorialSteps, TheTalkIsWorkedThroughTheMask) {
  TutorialRun run;
  auto& kMask = platform::makeObject("Mask").add<platform::Picture>();
  kMask.color = {0.1f, 0.1f, 0.1f, 0.8f};
  run.overlay.mask = &kMask;
  auto kTalk = Step<LC_TutorialStep_WaitTalk>();
  kTalk->StartStepLogic();
  EXPECT_EQ(kMask.color.a, 0);
  kTalk->EndStepLogic();
  EXPECT_FLOAT_EQ(kMask.color.a, 0.8f);
}

TEST(Tutorials, AScriptBuildsItsSteps) {
  TutorialRun run({.files = {{"LuaScript/Lua_Tutorial_1.lua", Script(R"(
    function T.InitTutorial(self)
      local wait = LC_TutorialStep_Wait()
      wait.m_fWaitTime = 0.1
      self.HostSelf:_addTutorialStep(1, wait)
      local switch = LC_TutorialStep_SetTutorialSwitch()
      switch.m_eSwitchType = LC_Asset_Tutorial.TutorialSwitchType.TST_MAINWORLD_UI
      switch.m_bSwitchValue = true
      self.HostSelf:_addTutorialStep(2, switch)
    end
    function T.CompleteTutorial(self)
      LC_AssetManager.Instance().m_kAsset_Tutorial:SetTutorialComplete(self.HostSelf:TutorialID(), true)
    end)")}}});
  LC_Tutorial_Base kTutorial(1, "Lua_Tutorial_1.lua");
  ASSERT_TRUE(kTutorial.StartTutorial());
  int iFrames = 0;
  while (!kTutorial.UpdateTutorial() && ++iFrames < 100) run.frames(1, 0.05f);
  EXPECT_LT(iFrames, 100);
  EXPECT_TRUE(run.player.m_kAsset_Tutorial.GetTutorialSwitch(LC_Asset_Tutorial::TST_MAINWORLD_UI));
  kTutorial.CompleteTutorial();
  EXPECT_TRUE(run.player.m_kAsset_Tutorial.IsTutorialComplete(1));
}

TEST(Tutorials, WhatCannotStartHasFailed) {
  TutorialRun run({.files = {{"LuaScript/Empty.lua", Script("")}, {"LuaScript/NoTable.lua", "return 5"}}});
  LC_Tutorial_Base kEmpty(7, "Empty.lua");
  EXPECT_FALSE(kEmpty.StartTutorial());
  EXPECT_TRUE(kEmpty.UpdateTutorial());
  EXPECT_TRUE(run.logged("Tutorial Start Fail 7"));
  LC_Tutorial_Base kNoTable(8, "NoTable.lua");
  EXPECT_TRUE(run.logged("Luafile need return local table"));
}

// In the running game: two that could start at the same time, one that stumbles, one without a script worth the name.
TEST(Tutorials, RunOneByOneOnTheMainMap) {
  constexpr const char* never = "function T.CanStartTutorial(self) return false end";
  constexpr const char* waits = R"(
    function T.InitTutorial(self)
      local wait = LC_TutorialStep_Wait()
      wait.m_fWaitTime = 0.2
      self.HostSelf:_addTutorialStep(1, wait)
    end
    function T.CanStartTutorial(self) return LC_TutorialManager.Instance():CanStartTutorialInWorld() end)";
  constexpr const char* stumbles = R"(
    function T.InitTutorial(self)
      self.HostSelf:_addTutorialStep(1, LC_TutorialStep_Wait())
      self.HostSelf:_addTutorialStep(2, LC_TutorialStep_MoveCamera())
    end
    function T.CanStartTutorial(self) return true end)";
  TestSetup setup{.scene = "GameMain", .wholeGame = true};
  const auto file = [&](int id) -> std::string& {
    return setup.files["LuaScript/Lua_Tutorial_" + std::to_string(id) + ".lua"];
  };
  for (int id = 10001; id <= 10012; ++id) file(id) = Script(never);
  for (int id = 20001; id <= 20005; ++id) file(id) = Script(never);
  file(10001) = file(20001) = Script(waits);
  file(10002) = Script(stumbles);
  file(10003) = "return 5";

  LoginRun run(setup);
  run.expectError("Can't find look at obj");
  run.expectError("Luafile need return");
  run.expectError("has no CanStartTutorial");
  run.expectError("Tutorial Fail 10002");
  const LC_TutorialManager& manager = *LC_TutorialManager::Instance();
  EXPECT_EQ(manager.GetCurrentRunningTutorialID(), 0) << "nobody plays yet";

  GameMain::Instance()->StateMachine()->SetNextState(LC_StateDefine::ST_GAME_PLAY);
  std::vector<int> order = {0};
  run.framesUntil([&] {
    if (manager.GetCurrentRunningTutorialID() != order.back()) order.push_back(manager.GetCurrentRunningTutorialID());
    return manager.IsTutorialComplete(20001);
  });
  EXPECT_THAT(order, testing::ElementsAre(0, 10002, 0, 10001, 20001, 0)) << "the next one begins in the same frame";
  const LC_Asset_Tutorial& record = Player().m_kAsset_Tutorial;
  for (int id : {10001, 10002, 20001}) EXPECT_TRUE(record.IsTutorialComplete(id)) << id;
  EXPECT_EQ(run.logged("Tutorial Fail 10002"), 1);
  EXPECT_EQ(run.logged("Lua_Tutorial_10003.lua has no CanStartTutorial"), 1) << "told once";
}

// A step that fails ends its tutorial, and yet nothing stays closed.
TEST(Tutorials, OpenTheWholeGameHoweverTheyEnd) {
  TutorialRun run(InterfaceSetup({}, platform::Show::Nothing));
  UI_Manager::Instance()->Init();
  const auto& tutorials = LC_TutorialManager::Instance()->GetTutorialList();
  ASSERT_EQ(tutorials.size(), 17u);
  for (const auto& tutorial : tutorials) tutorial->CompleteTutorial();
  EXPECT_EQ(run.player.m_kAsset_Tutorial.GetOpenedTutorialSwitchMap().size(), 11);
  for (const auto deadEnd : {LC_Asset_Tutorial::TST_UISYS_RANK, LC_Asset_Tutorial::TST_UISYS_CHAT})
    EXPECT_FALSE(run.player.m_kAsset_Tutorial.GetTutorialSwitch(deadEnd)) << "its button would lead nowhere";
  EXPECT_THAT(run.errors(), testing::IsEmpty());
}
