// The tutorials' guide and signs, played with taps and drags.
#include "harness/main_map_run.h"

#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/input.h"
#include "playerdata/tutorials/tutorial_steps.h"
#include "ui/framework/shell/message.h"
#include "ui/framework/shell/tutorial.h"

using testing::StartsWith;

namespace {

using Overlay = LC_TutorialOverlay;

// The two references are set after the MainMapRun base has been built, so the game is already up
// when they are taken.
struct TutorialRun : MainMapRun {
  const LC_TutorialManager& tutorials = *LC_TutorialManager::Instance();
  const LC_Asset_Tutorial& record = Player().m_kAsset_Tutorial;

  UI_Sys_Tutorial* overlay() { return screen<UI_Sys_Tutorial>(UI_SYSTEM_TUTORIAL); }
  bool guideSpeaks() { return overlay() && overlay()->IsShowPage(Overlay::PT_GUID); }
  // Each call builds a screen of its own. With both anchors in the corner, the place is the
  // widget's middle in screen coordinates.
  SceneObject& widget(const char* kName, Vec2 kPlace) {  // of some screen below the overlay
    SceneObject& screen = makeObject("Screen");
    screen.add<WidgetRect>();
    screen.add<Canvas>();
    SceneObject& object = makeObject(kName, &screen);
    auto& rect = object.add<WidgetRect>();
    rect.anchorLow = rect.anchorHigh = {0, 0};
    rect.place = {kPlace.x, kPlace.y, 0};
    rect.extent = {100, 60};
    return object;
  }
  // Taps the guide through whatever it has to say, nine taps at most, so a guide that never stops
  // can't hang the test. The 0.6 s are needed because a tap on a line that has just appeared is
  // ignored. A failed ASSERT leaves this function but not the test that called it.
  void listen() {
    ASSERT_TRUE(framesUntil([&] { return guideSpeaks(); }));
    for (int taps = 0; guideSpeaks() && taps < 9; ++taps) {
      wait(0.6f);
      finger.tap({900, 600});
    }
  }
};

// Tutorial 10001 has three lines, and each gets two taps. The text is compared anew in every
// round, so an early tap that skipped a line would show up as the wrong text.
TEST(FirstTutorial, GuidesANewPlayer) {
  TutorialRun game;
  ASSERT_TRUE(game.framesUntil([&] { return game.guideSpeaks(); }));
  EXPECT_EQ(game.tutorials.GetCurrentRunningTutorialID(), 10001);
  for (const char* line : {"There you are!", "This is the world", "Above is what you own"}) {
    ASSERT_TRUE(game.framesUntil([&] { return game.guideSpeaks(); }));
    EXPECT_THAT(game.find<Label>("m_kComs_TalkBubble_0/Text")->text, StartsWith(line));
    game.finger.tap({900, 600});  // too early: it was just said
    game.wait(0.6f);
    // The top bar must be hidden for the first two lines and appear with the third, which talks
    // about it.
    EXPECT_EQ(UI_Manager::Instance()->IsShowUISystem(UI_SYSTEM_TOPBAR), std::string(line).starts_with("Above"));
    game.finger.tap({900, 600});
  }
  EXPECT_FALSE(game.guideSpeaks());
  EXPECT_TRUE(game.framesUntil([&] { return game.tutorials.IsTutorialComplete(10001); }));
  EXPECT_EQ(game.find("m_kRTModelNode")->children().size(), 0u) << "the guide has gone home";

  game.listen();  // the next one announces the troop screen
  ASSERT_TRUE(game.framesUntil(
    [&] { return game.screen<UI_Sys_Message>(UI_SYSTEM_MESSAGE)->m_kCom_ImportantReward->IsVisible(); }));
  game.wait(1.1f);
  const auto isTroopOpen = [&] { return game.record.GetTutorialSwitch(LC_Asset_Tutorial::TST_UISYS_TROOP); };
  // The troop screen is not unlocked while its reward is still showing. The tap that closes the
  // reward lets the tutorial go on and turn the switch.
  EXPECT_FALSE(isTroopOpen());
  game.finger.tap({300, 300});
  EXPECT_TRUE(game.framesUntil(isTroopOpen));
}

// The test framework builds this anew for every test, so each one starts with a fresh game,
// tutorials off and the overlay showing.
struct Signs : testing::Test {
  TutorialRun game;
  Signs() {
    game.withoutTutorials();
    UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_TUTORIAL);
    game.wait(3);  // the curtain has opened
  }
};

TEST_F(Signs, TheHandPressesTheRealButton) {
  int pressed = 0, told = 0, others = 0;
  // The sign is ordered before its button exists. The hand stays hidden until an object of that
  // name turns up.
  game.overlay()->ShowClickBtn({"Door", UST_UICAMERA, {140, 90}, {10, 0}}, [&] { ++told; });
  game.wait(2);
  const UI_Page_Tutorial_ClickBtn& page = *game.overlay()->m_kPage_ClickBtn;
  EXPECT_FALSE(page.m_kBtn_Hand->object().on()) << "there is no such button yet";

  auto& button = game.widget("Door", {400, 300}).add<PushButton>();
  button.clicked->add([&] { ++pressed; });
  game.wait(0.5f);
  game.finger.tap({410, 300});
  // This tap comes 0.5 s after the button appeared and is swallowed. The count of one press below
  // shows that it didn't reach the button either.
  EXPECT_EQ(told, 0) << "the hand still closes in";
  game.wait(1);
  // The middle is the button's (400, 300) plus the offset (10, 0). Half of 140 x 90 taken off that
  // gives the corner (340, 255).
  EXPECT_EQ(rectOf(page.m_kBtn_Hand->object())->screenRect(), (Rect{340, 255, 140, 90}));
  game.finger.tap({410, 300});
  EXPECT_EQ(pressed, 1);
  EXPECT_EQ(told, 1);
  // The callback hangs on the button's own click and not on the hand, so it also hears a press
  // that didn't come from a tap.
  button.clicked->fire();  // pressed in some other way
  EXPECT_EQ(told, 2);

  button.clicked->add([&] { ++others; });
  // Hiding the page has to take away the overlay's listener and leave the others on the button.
  game.overlay()->HidePage(Overlay::PT_CLICKBTN);
  button.clicked->fire();
  EXPECT_EQ(told, 2);
  EXPECT_EQ(others, 1) << "others still hear the button";
}

// The frame is asked for first and goes on looking until the tower is there. Its middle must then
// lie within one pixel of where the camera shows the tower.
TEST_F(Signs, TheFrameFollowsWhatItFound) {
  game.overlay()->ShowFocus({"Tower", UST_WORLDCAMERA, {80, 80}, {}});
  game.wait(0.2f);
  EXPECT_FALSE(game.overlay()->FocusFound());
  SceneObject& tower = makeObject("Tower");
  game.wait(1.2f);
  EXPECT_TRUE(game.overlay()->FocusFound());
  const Vec2 middle = Finger::middleOf(game.overlay()->m_kPage_Focus->m_kRectTransform_FocusArea->object());
  EXPECT_LT(length(middle - Finger::over(tower.worldPosition())), 1);
}

class Slot : public UI_Com_DropAreaBase {
public:
  int drops = 0;
  // Counts a drop only if the dragged object is named "Unit". A drop with nothing dragged is
  // sorted out first, before the name is read.
  void OnDrop(PointerEvent& data) override { drops += data.dragged && data.dragged->name == "Unit"; }
  BOOST_DESCRIBE_CLASS(Slot, (UI_Com_DropAreaBase), (), (), ())
};
PLATFORM_CLASS(Slot)

TEST_F(Signs, OnlyADropInTheTargetAreaCounts) {
  game.widget("List", {300, 300});
  game.widget("Unit", {300, 300}).add<UI_Com_DragNodeBase>();
  game.overlay()->ShowDrag({"Unit", "Slot", "List", "List", "Slot", "Slot", 111001});
  EXPECT_FALSE(game.overlay()->DragFoundAll());
  auto& slot = game.widget("Slot", {700, 400}).add<Slot>();
  game.wait(0.6f);
  ASSERT_TRUE(game.overlay()->DragFoundAll());
  // The slot is 100 wide around x = 700 and begins at 650, so letting go at 600 misses it. The
  // second drag starts at (300, 300) again, which means a missed unit can still be picked up
  // there.
  game.finger.drag({300, 300}, {600, 400});
  EXPECT_FALSE(game.overlay()->DragDone());
  game.finger.drag({300, 300}, {700, 400});
  EXPECT_TRUE(game.overlay()->DragDone());
  EXPECT_EQ(slot.drops, 1);
}

TEST_F(Signs, TheHandLetsGoOfAButtonThatIsOffAndOfAllWhenTheOverlayHides) {
  int pressedOld = 0, told = 0;
  auto& old = game.widget("Door", {400, 300}).add<PushButton>();
  old.clicked->add([&] { ++pressedOld; });
  game.overlay()->ShowClickBtn({"Door", UST_UICAMERA, {140, 90}, {}}, [&] { ++told; });
  game.wait(1.5f);
  old.object().switchTo(false);
  // One frame is enough for the hand to give up a button that is switched off, so the tap reaches
  // neither the button nor the callback.
  game.frames(1);
  game.finger.tap({400, 300});
  EXPECT_EQ(pressedOld + told, 0);

  // A second button of the same name takes over: the search passes by the old one, which is off.
  auto& next = game.widget("Door", {800, 300}).add<PushButton>();
  game.wait(1.5f);
  game.finger.tap({800, 300});
  EXPECT_EQ(told, 1);
  // Hiding the whole overlay must unhook the listener just as hiding its page does.
  UI_Manager::Instance()->HideUISystem(UI_SYSTEM_TUTORIAL, false);
  next.clicked->fire();
  EXPECT_EQ(told, 1);
}

// The step is driven directly, without the manager. Six seconds without a tap leave it on hold, so
// it has no short time limit. Once the button is off nobody could press it, and the step may
// finish instead of blocking the tutorial.
TEST_F(Signs, TheHandWaitsForThePlayerButNotForAButtonThatIsGone) {
  auto& button = game.widget("Door", {400, 300}).add<PushButton>();
  LC_TutorialStep_ClickBtn hand;
  hand.m_kClickBtnPath = "Door";
  ASSERT_TRUE(hand.StartStepLogic());
  game.wait(6);
  hand.UpdateStepLogic();
  EXPECT_EQ(hand.CurrentStepState(), LC_TutorialStep_Base::SS_HOLD);
  button.object().switchTo(false);
  hand.UpdateStepLogic();
  EXPECT_EQ(hand.CurrentStepState(), LC_TutorialStep_Base::SS_CANFINISH);
  EXPECT_FALSE(game.overlay()->IsShowPage(Overlay::PT_CLICKBTN));
}

TEST_F(Signs, TheMouseAtAnEdgeLeavesTheViewAlone) {
  const RD_Camera& camera = *LC_WorldManager::Instance()->m_kGameCamera;
  const Vec3 before = camera.LookAt;
  // The last column of a screen 1334 wide, where the mouse would push the view along.
  single<Input>().feedMouse({1333, 300});
  game.wait(0.5f);
  EXPECT_EQ(length(camera.LookAt - before), 0);
  UI_Manager::Instance()->HideUISystem(UI_SYSTEM_TUTORIAL, false);
  game.wait(0.5f);
  // The mouse has not moved since. That the view moves now shows that it was the overlay that held
  // it still before.
  EXPECT_GT(length(camera.LookAt - before), 1);
}

// Both steps hold while the overlay shows: the guide has a line to say, and the hand has no path
// and so finds no button. When the overlay goes, the next update must end the hold and log the
// message once per step, two in all.
TEST_F(Signs, StepsThatWaitForTheOverlayEndWithIt) {
  game.expectError("UI Sys Tutorial Not Show");
  LC_TutorialStep_Guid guide;
  guide.AddGuidTalkContentEntry(0, 200, 200, "Hello");
  LC_TutorialStep_ClickBtn hand;
  // The list type is written out because the two pointers have different types, from which none
  // could be deduced.
  for (LC_TutorialStep_Base* step : std::initializer_list<LC_TutorialStep_Base*>{&guide, &hand}) {
    // The round before has hidden the overlay, so it is shown again for the next step.
    UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_TUTORIAL);
    ASSERT_TRUE(step->StartStepLogic());
    step->UpdateStepLogic();
    EXPECT_EQ(step->CurrentStepState(), LC_TutorialStep_Base::SS_HOLD);
    UI_Manager::Instance()->HideUISystem(UI_SYSTEM_TUTORIAL, true);
    step->UpdateStepLogic();
    EXPECT_NE(step->CurrentStepState(), LC_TutorialStep_Base::SS_HOLD);
  }
  EXPECT_EQ(game.logged("UI Sys Tutorial Not Show"), 2);
}

}  // namespace
