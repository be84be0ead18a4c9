/*
 * Drives the pressable widgets with a simulated finger and with frames of chosen length, and
 * checks what fires, in which order and in which colours. The fixture builds one custom button in
 * the middle of the screen, and its handlers append words to a shared log that the tests compare
 * as a whole. Time passes through Wait, while Tap adds none, so the gap between two taps is
 * exactly what a test waits. Some tests add further objects to the same run: a hold ring, an
 * animated box, an invisible target and a plain button.
 */
#include "ui_run.h"

#include "platform/ground/system/input.h"
#include "ui/framework/widgets/animation_state.h"
#include "ui/framework/widgets/button_state.h"
#include "ui/framework/widgets/custom_button.h"
#include "ui/framework/widgets/long_press_func.h"
#include "ui/framework/widgets/touch_buttons.h"

using namespace platform;

namespace {

// The members depend on the order of their declaration: the run must exist before the screen is
// made, and the object and the button are looked up in that screen. The four image lists give
// white, green, blue and red, and the multiplier of 0.5 halves every channel, alpha too, so the
// normal look is 0.5 throughout.
struct Pressing : testing::Test {
  UIRun run;
  std::string kLog;
  SceneObject& kScreen = run.Make(R"(<object name="Screen"><WidgetRect/><Canvas/>
    <object name="Button"><WidgetRect extent="100 50"/><Picture/>
      <UI_Com_CustomButton m_fColorMultiplier="0.5">
        <m_kNormalImageEntryList><item m_kTarget="." m_kImageColor="1 1 1"/></m_kNormalImageEntryList>
        <m_kHighLightImageEntryList><item m_kTarget="." m_kImageColor="0 1 0"/></m_kHighLightImageEntryList>
        <m_kPressedImageEntryList><item m_kTarget="." m_kImageColor="0 0 1"/></m_kPressedImageEntryList>
        <m_kDisabledImageEntryList><item m_kTarget="." m_kImageColor="1 0 0"/></m_kDisabledImageEntryList>
      </UI_Com_CustomButton>
    </object></object>)");
  SceneObject& kObject = *kScreen.children()[0];
  UI_Com_CustomButton& kButton = *kObject.find<UI_Com_CustomButton>();

  Pressing() {
    // This is the event of the underlying button, while the three below belong to the custom
    // widget. The separate words show which of them fired and in what order.
    kButton.clicked->add([this] { kLog += "own "; });
    kButton.onButtonClick()->add([this] { kLog += "click "; });
    kButton.onDoubleClick()->add([this] { kLog += "double "; });
    kButton.onLongPress()->add([this] { kLog += "long "; });
    run.frames(1);
  }
  void Wait(float fSeconds) { run.frames(1, fSeconds); }
  void Tap() {  // takes no time
    // Begin and end need a frame each so that both phases are seen. The frames have length 0, so
    // the clock stands still.
    single<Input>().feedTouch(0, TouchPhase::Began, {667, 375});
    run.frames(1, 0);
    single<Input>().feedTouch(0, TouchPhase::Ended, {667, 375});
    run.frames(1, 0);
  }
  float Red() const { return kObject.find<Picture>()->color.r; }
};

TEST_F(Pressing, TwoQuickTapsAreADoubleClick) {
  Wait(1);
  Tap();
  // A gap of exactly 0.5 s still counts as a double click. Both taps also fire as single clicks,
  // and "double" follows the second.
  Wait(0.5f);
  Tap();
  EXPECT_EQ(kLog, "own click own click double ");
  kLog.clear();
  Tap();
  Wait(0.51f);
  // At 0.51 s the pair is over, and this tap does not start a new one. So the next tap, though it
  // follows at the same instant, gives no "double".
  Tap();  // too late; ends the pair
  Tap();
  EXPECT_EQ(kLog, "own click own click own click ");
  kLog.clear();
  Wait(1.1f);  // a lone first click is forgotten
  Tap();
  EXPECT_EQ(kLog, "own click ");
}

TEST_F(Pressing, HoldingIsALongPressAndThenAClick) {
  run.finger.press({667, 375});
  // Nothing happens at 0.6 s, and by 1.1 s the long press has fired. Lifting the finger afterwards
  // still counts as a click.
  Wait(0.6f);
  EXPECT_EQ(kLog, "");
  Wait(0.5f);
  EXPECT_EQ(kLog, "long ");
  run.finger.lift();
  EXPECT_EQ(kLog, "long own click ");

  kLog.clear();
  run.finger.press({667, 375});
  // Three things end a hold: the finger leaves, the button is disabled, or its screen is switched
  // off. Each wait of 2 s is longer than the hold needs, so an unbroken hold would show up in the
  // log.
  run.finger.moveTo({10, 10});  // left it
  Wait(2);
  run.finger.lift();
  run.finger.press({667, 375});
  kButton.SetButtonEnable(false);
  Wait(2);
  run.finger.lift();
  kButton.SetButtonEnable(true);
  run.finger.press({667, 375});
  kScreen.switchTo(false);
  Wait(2);
  EXPECT_EQ(kLog, "");
}

TEST_F(Pressing, TwoSwitchesDecideWhatFires) {
  kButton.SetButtonEnable(false);
  EXPECT_EQ(Red(), 0.5f);
  Tap();
  EXPECT_EQ(kLog, "");
  EXPECT_EQ(kObject.find<Picture>()->color, (Color{0.5f, 0, 0, 0.5f}));  // the disabled look stays
  kButton.SetButtonEnable(true);
  // SetButtonEnable(false) silenced everything. Clearing pressable silences only the underlying
  // button's own event, so "click" still comes, without "own".
  kButton.pressable = false;
  Tap();
  EXPECT_EQ(kLog, "click ");
}

TEST_F(Pressing, LooksFollowTheState) {
  run.finger.press({667, 375});
  // Pressed is blue times 0.5. Lifting brings back the normal look, not the highlight.
  EXPECT_EQ(kObject.find<Picture>()->color, (Color{0, 0, 0.5f, 0.5f}));
  run.finger.lift();
  EXPECT_EQ(kObject.find<Picture>()->color, (Color{0.5f, 0.5f, 0.5f, 0.5f}));
}

TEST_F(Pressing, TheRingTellsWhetherTheFingerStayed) {
  std::vector<bool> kAnswers;
  const auto note = [&](bool bStayed) { kAnswers.push_back(bStayed); };
  run.finger.press({300, 200});
  UI_Com_LongPressFunc* kRing = UI_Helper::ShowLongPressTip({300, 200});
  ASSERT_TRUE(kRing);
  // The ring runs for 1 s while the finger is down and then answers once: false if the finger
  // lifts early, true if the ring fills.
  kRing->Init(1, note, nullptr);
  EXPECT_EQ(kRing->m_kUINode->object().worldPosition(), (Vec3{300, 200, 0}));
  Wait(0.4f);
  EXPECT_NEAR(kRing->m_kFill_ProcessBar->fill, 0.4f, 0.05f);
  run.finger.lift();
  EXPECT_THAT(kAnswers, testing::ElementsAre(false));
  EXPECT_FALSE(kRing->object().on());

  run.finger.press({300, 200});
  // The same ring object is used again, so Init has to set it up afresh for each hold.
  EXPECT_EQ(UI_Helper::ShowLongPressTip({300, 200}), kRing);
  kRing->Init(1, note, nullptr);
  Wait(1.01f);
  EXPECT_THAT(kAnswers, testing::ElementsAre(false, true));
  run.finger.lift();
  run.finger.press({300, 200});
  // With no time to fill, the ring needs just one more frame to answer true, even a frame of
  // length 0.
  UI_Helper::ShowLongPressTip({300, 200})->Init(0, note, nullptr);  // ends at once
  Wait(0);
  EXPECT_THAT(kAnswers, testing::ElementsAre(false, true, true));
}

TEST_F(Pressing, AnimationStatesDoNotRestart) {
  SceneObject& kBox = run.Make(R"(<object name="Box"><WidgetRect/>
    <UI_Com_AnimationState><m_kAnimationConfigList>
      <item m_kStateTypeName="InEditing"><m_kTweensAnimationList><item>.</item></m_kTweensAnimationList></item>
    </m_kAnimationConfigList></UI_Com_AnimationState>
    <AuthoredMotion kind="Scale" end="3 3 3" length="1" ease="Linear"/></object>)");
  auto& kState = *kBox.find<UI_Com_AnimationState>();
  kState.PlayAnimationState("InEditing");
  run.frames(2, 0.25f);
  // Asking for the state that is already playing changes nothing. After 0.75 s the scale is 1 + 2
  // * 0.75 = 2.5, whereas a restart would have left it at 1.5.
  kState.PlayAnimationState("InEditing");
  run.frames(1, 0.25f);
  EXPECT_NEAR(kBox.scale().x, 2.5f, 0.01f);
  // A state without an entry in the list ends the motion and puts the scale back to 1.
  kState.PlayAnimationState("None");
  EXPECT_EQ(kBox.scale().x, 1);
  kState.StopAllAnimation();
  kState.PlayAnimationState("InEditing");
  run.frames(4, 0.25f);
  EXPECT_NEAR(kBox.scale().x, 3, 0.01f);
}

TEST_F(Pressing, AnInvisibleTargetTakesDoubleClicksAndLongPresses) {
  // The canvas has order 9 and lies over the fixture's button at the same spot. The target takes
  // the touches although it draws nothing, so no "own" or "click" gets into the log.
  SceneObject& kOver = run.Make(R"(<object name="Over"><WidgetRect/><Canvas order="9"/>
    <object name="Target"><WidgetRect extent="100 50"/><UI_Touchable/><UI_DoubleClickButton/>
      <UI_LongPressButton m_fHoldTime="2"/></object></object>)");
  SceneObject& kTarget = *kOver.children()[0];
  kTarget.find<UI_DoubleClickButton>()->m_kOnPointerClickEvent.add([this] { kLog += "one "; });
  kTarget.find<UI_DoubleClickButton>()->m_kOnDoubleClickEvent.add([this] { kLog += "two "; });
  kTarget.find<UI_LongPressButton>()->onLongPress.add([this] { kLog += "held "; });
  Wait(1);
  Tap();
  Tap();
  Wait(3);
  EXPECT_EQ(std::exchange(kLog, ""), "one one two ");

  run.finger.press({667, 375});
  // The hold time is 2 s, so 1.5 s is too short and 2.1 s is enough. Lifting then still gives a
  // click, as with the custom button.
  Wait(1.5f);
  EXPECT_EQ(kLog, "");
  Wait(0.6f);
  run.finger.lift();
  EXPECT_EQ(std::exchange(kLog, ""), "held one ");

  run.finger.press({667, 375});
  run.finger.moveTo({10, 10});
  Wait(3);
  EXPECT_EQ(kLog, "") << "the finger has left it";
}

TEST_F(Pressing, APlainButtonIsPaintedByWhetherItCanBePressed) {
  SceneObject& kPlain = run.Make(R"(<object name="Plain"><WidgetRect/><PushButton/>
    <UI_Com_ButtonState m_kBtn="."><m_kTextEntries><item m_kText="Text"/></m_kTextEntries></UI_Com_ButtonState>
    <object name="Text"><WidgetRect/><Label/></object></object>)");
  // A reference, so each check below reads the colour as it is at that moment.
  const Color& kInk = kPlain.children()[0]->find<Label>()->color;
  EXPECT_EQ(kInk.r, 0) << "it begins disabled";
  run.frames(2);
  EXPECT_EQ(kInk.r, 1);
  kPlain.find<PushButton>()->pressable = false;
  run.frames(1);
  EXPECT_EQ(kInk.r, 0);
}

}  // namespace
