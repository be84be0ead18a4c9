/*
 * Each test builds a small tree of scene objects from text with UIRun::Make, picks the widget out
 * of it, drives it by direct calls or by the finger, and reads back its public fields. Frames are
 * stepped by hand through run.frames, so a value read straight after a call is the starting value
 * of a movement, and one read after enough frames is its end. The fixtures for tabs, slider and
 * rolling number keep one run and one tree for each test, with the run declared first because the
 * tree is made through it.
 */
#include "ui_run.h"

#include "platform/motion/emitter.h"
#include "ui/framework/widgets/layout_widgets.h"
#include "ui/framework/widgets/moving_texts.h"
#include "ui/framework/widgets/polygon.h"
#include "ui/framework/widgets/processing_bar.h"
#include "ui/framework/widgets/roll_number.h"
#include "ui/framework/widgets/slider_effect.h"
#include "ui/framework/widgets/tab.h"

#include <cmath>

using namespace platform;

namespace {

// ---- Tabs

struct Tabs : testing::Test {
  UIRun run;
  // The three tabs point m_kTargetImage at their own object, so their state can be read from the
  // Picture beside them. Just the third has a flag object for being selected.
  SceneObject& kGroup = run.Make(R"(<object name="Tabs"><WidgetRect/><Canvas/><UI_TabGroup/>
    <object name="1"><WidgetRect/><Picture/><UI_Tab m_iIdentifyID="1"><m_kImageStateList><item m_kTargetImage="."/></m_kImageStateList></UI_Tab></object>
    <object name="2"><WidgetRect/><Picture/><UI_Tab m_iIdentifyID="2"><m_kImageStateList><item m_kTargetImage="."/></m_kImageStateList></UI_Tab></object>
    <object name="3"><WidgetRect/><Picture/>
      <UI_Tab m_iIdentifyID="3"><m_kImageStateList><item m_kTargetImage="."/></m_kImageStateList></UI_Tab>
      <object name="m_kTransform_SelectedFlag"/></object></object>)");
  // Counts from zero while the identify IDs start at 1, so At(2) is the tab with ID 3.
  UI_Tab& At(size_t i) { return *kGroup.children()[i]->find<UI_Tab>(); }
  Color ColorAt(size_t i) { return kGroup.children()[i]->find<Picture>()->color; }
};

// Tab 2 is made invalid before the group selects ID 3. The group then lights tab 3 white and greys
// tab 1, but tab 2 stays black, which shows that the group passes over it.
TEST_F(Tabs, TheGroupSkipsInvalidOnes) {
  EXPECT_FALSE(At(2).m_kTransform_SelectedFlag->on());
  At(1).SetTabSelect(UI_Helper::TS_INVALID);
  kGroup.find<UI_TabGroup>()->SetTabSelect(3);
  EXPECT_TRUE(At(2).m_kTransform_SelectedFlag->on());
  EXPECT_EQ(ColorAt(2), (Color{1, 1, 1, 1}));
  EXPECT_EQ(ColorAt(1), (Color{0, 0, 0, 1}));
  EXPECT_EQ(ColorAt(0), (Color{0.5f, 0.5f, 0.5f, 1}));
  // Read before a frame has passed, so this is the scale from which the pop starts.
  EXPECT_EQ(At(2).object().scale(), (Vec3{0.6f, 0, 0.6f}));  // pops
  run.frames(20);
  // Selecting the tab that is already selected starts the pop over. The 20 frames before give the
  // first pop time to move away from this scale.
  kGroup.find<UI_TabGroup>()->SetTabSelect(3);
  EXPECT_EQ(At(2).object().scale(), (Vec3{0.6f, 0, 0.6f}));  // again
}

// The growing tab is turned back after 3 frames, in the middle of its movement. It must end at the
// unselected 50 by 50, so the earlier growth may not go on and overwrite the later shrinking.
TEST_F(Tabs, SomeGrowAndSomeSlide) {
  SceneObject& kOther = run.Make(R"(<object name="Others"><WidgetRect/><Canvas/>
    <object name="Growing"><WidgetRect extent="50 50"/>
      <UI_Tab_MultiResolution m_kRectTransform="." m_kUnSelectResolution="50 50" m_kSelectResolution="90 60"/></object>
    <object name="Sliding"><WidgetRect/>
      <UI_Tab_Tipnote m_kRectTransform="." m_kUnSelectAnchorPos="0 0" m_kSelectAnchorPos="30 0"/></object></object>)");
  auto& kGrowing = *kOther.children()[0]->find<UI_Tab>();
  kGrowing.SetTabSelect(true);
  run.frames(3);
  kGrowing.SetTabSelect(false);
  kOther.children()[1]->find<UI_Tab>()->SetTabSelect(UI_Helper::TS_SELECT);
  run.frames(30);
  EXPECT_EQ(rectOf(*kOther.children()[0])->extent, (Vec2{50, 50}));
  EXPECT_EQ(rectOf(*kOther.children()[1])->place, (Vec3{30, 0, 0}));
}

// ---- Bars and layout widgets

TEST(Bars, TellTheTimeThatIsLeft) {
  UIRun run;
  SceneObject& kObject = run.Make(R"(<object name="Bar"><WidgetRect/><Canvas/><UI_Com_ProcessingBar/>
    <object name="m_kUINode" on="false"><WidgetRect/>
      <object name="m_kImage_ProcessingFill"><WidgetRect/><Picture/></object>
      <object name="m_kText_ProcessingLeftTime"><WidgetRect/><Label/></object></object></object>)");
  auto& kBar = *kObject.find<UI_Com_ProcessingBar>();
  // The bar fills as time runs out: 1 - 12.7 / 60 = 0.7883. The label drops the fraction, so 12.7
  // reads as 12.
  kBar.SetData(12.7f, 60);
  EXPECT_NEAR(kBar.m_kImage_ProcessingFill->fill, 0.7883f, 0.0001f);
  EXPECT_EQ(kBar.m_kText_ProcessingLeftTime->text, "12");
  // With a total of zero there is nothing to divide by, and the bar counts as full.
  kBar.SetData(0, 0);
  EXPECT_EQ(kBar.m_kImage_ProcessingFill->fill, 1);
  kBar.Show();
  EXPECT_TRUE(kBar.m_kUINode->on());
  run.frames(30);
  // Hiding takes time: the node is still on after 10 frames and must be off after 30, so code that
  // hides the bar can't count on its being off at once.
  kBar.Hide();
  run.frames(10);
  EXPECT_TRUE(kBar.m_kUINode->on());
  run.frames(20);
  EXPECT_FALSE(kBar.m_kUINode->on());
}

struct SliderEffect : testing::Test {
  UIRun run;
  SceneObject& kObject = run.Make(R"(<object name="Level"><WidgetRect/><Canvas/><UI_SliderEffect/>
    <object name="m_kSlider"><WidgetRect/><ValueSlider/></object>
    <object name="m_kImage_SliderFill"><WidgetRect/><Picture/></object>
    <object name="m_kLabel_SliderValue"><WidgetRect/><Label/></object>
    <object name="m_kLabel_SliderChangeValue"><WidgetRect/><Label/></object></object>)");
  UI_SliderEffect& kEffect = *kObject.find<UI_SliderEffect>();
};

TEST_F(SliderEffect, ALowerValueRunsThroughTheEndOfTheBar) {
  kEffect.SetValue(0.9f, 5, "5", false);
  EXPECT_EQ(kEffect.m_kSlider->value, 0.9f);
  // The second argument is the number from which the change is worked out, 8 - 5 = +3, and the
  // third is the text that is shown.
  kEffect.SetValue(0.2f, 8, "8", true);
  EXPECT_EQ(kEffect.m_kLabel_SliderChangeValue->text, "+3");
  EXPECT_EQ(kEffect.m_kLabel_SliderValue->text, "8");
  run.frames(5, 0.1f);
  EXPECT_GT(kEffect.m_kSlider->value, 0.9f);
  run.frames(7, 0.1f);
  EXPECT_NEAR(kEffect.m_kSlider->value, 0.2f, 0.0001f);
  // The text of the change goes away by itself later than the bar comes to rest.
  run.frames(25, 0.1f);
  EXPECT_EQ(kEffect.m_kLabel_SliderChangeValue->text, "");

  // A run towards 0.8 is broken off after 0.2 seconds. The 20 frames that follow would let a
  // leftover run move the slider away from 0.1 or leave the fill in the colour of the flash.
  kEffect.SetValue(0.8f, 9, "9", true);
  run.frames(2, 0.1f);
  kEffect.SetValue(0.1f, 9, "9", true);  // the same number: at once, and nothing runs on over it
  run.frames(20, 0.1f);
  EXPECT_EQ(kEffect.m_kSlider->value, 0.1f);
  EXPECT_EQ(kEffect.m_kImage_SliderFill->color, kEffect.m_kColor_SliderFillValide) << "the flash was cut short";
}

TEST(LayoutWidgets, FollowOthers) {
  UIRun run;
  SceneObject& kScreen = run.Make(R"(<object name="Screen"><WidgetRect/><Canvas/>
    <object name="Text"><WidgetRect extent="120 40"/></object>
    <object name="Back"><WidgetRect/><UI_FitterByOther m_kOtherRectTransform="/Text" m_kBoarder="20 10"/></object>
    <object name="Node"><WidgetRect place="-100 0 0"/>
      <UI_RightAngleLineNode m_kParentNode="/Parent"/>
      <object name="m_kStartNode"><WidgetRect/></object><object name="m_kEndNode"><WidgetRect/></object>
      <object name="m_kLineObject"><WidgetRect/><Line ownSpace="true" width="12"/></object></object>
    <object name="Parent"><WidgetRect place="100 50 0"/><UI_RightAngleLineNode/>
      <object name="m_kStartNode"><WidgetRect/></object><object name="m_kEndNode"><WidgetRect/></object>
      <object name="m_kLineObject"><WidgetRect/><Line/></object></object>
    <object name="Sparks"><WidgetRect/><UI_ParticleSystem_SortLayer/>
      <object name="A"><Emitter order="7"/></object><object name="B" on="false"><Emitter order="3"/></object></object>
  </object>)");
  EXPECT_THAT(run.errors(), testing::IsEmpty());
  // The border is added once to each extent: 120 + 20 = 140 and 40 + 10 = 50.
  EXPECT_EQ(rectOf(*kScreen.children()[1])->size(), (Vec2{140, 50}));
  run.frames(1);
  const Line& kLine = *kScreen.children()[2]->findBelow<Line>()[0];
  ASSERT_EQ(kLine.count(), 4);
  // The points are in the node's own space, where the parent lies at (100 - -100, 50 - 0) = (200,
  // 50). The line runs level to 160, turns up to the parent's height and covers the last 40 level
  // again.
  EXPECT_EQ(kLine.point(0), (Vec3{0, 0, 0}));
  EXPECT_EQ(kLine.point(1), (Vec3{160, 0, 0}));
  EXPECT_EQ(kLine.point(2), (Vec3{160, 50, 0}));
  EXPECT_EQ(kLine.point(3), (Vec3{200, 50, 0}));
  // This node names no parent, so it has nothing to draw a line to.
  EXPECT_FALSE(kScreen.children()[3]->findBelow<Line>()[0]->enabled());

  auto& kSparks = *kScreen.children()[4]->find<UI_ParticleSystem_SortLayer>();
  // The emitters have the orders 7 and 3. The layer reads as 3, which belongs to B, so an emitter
  // that is switched off counts too.
  EXPECT_EQ(kSparks.SortLayer(), 3);
  kSparks.SetSortLayer(12);
  for (const Emitter* kEmitter : kSparks.object().findBelow<Emitter>(true)) EXPECT_EQ(kEmitter->order, 12);
}

TEST(Polygons, HaveCornersAtTheirOwnDistances) {
  UIRun run;
  SceneObject& kObject =
    run.Make("<object name=\"Chart\"><WidgetRect extent=\"120 80\"/><UI_Polygon thickness=\"100\"/></object>");
  auto& kChart = *kObject.find<UI_Polygon>();
  // Four sides of four vertices each give 16. Distances are shares of 40, half of the height of
  // 80: corner 0 at 1 lies at -40, corner 1 at 0.5 lies at -20. The fifth distance is 0, yet the
  // closing corner takes that of the first.
  kChart.DrawPolygon(4, {1, 0.5f, 1, 0.5f, 0});
  Quads kQuads;
  kChart.build(kQuads);
  ASSERT_EQ(kQuads.corners().size(), 16u);
  EXPECT_NEAR(kQuads.corners()[0].position.x, -40, 0.001f);  // corner 0, away from the pivot
  EXPECT_NEAR(kQuads.corners()[1].position.y, -20, 0.001f);
  EXPECT_NEAR(kQuads.corners()[13].position.x, -40, 0.001f);  // the last corner is the first
  // A thickness of 100 would reach beyond the pivot, so building the shape cuts it down to the 40
  // of the radius.
  EXPECT_EQ(kChart.thickness, 40);
  kQuads.clear();
  // Two corners enclose no area, so nothing is built. The quads are cleared before, or the 16 old
  // corners could hide that.
  kChart.DrawPolygon(2);
  kChart.build(kQuads);
  EXPECT_TRUE(kQuads.corners().empty());
}

// ---- Moving texts

struct Rolling : testing::Test {
  UIRun run;
  SceneObject& kObject = run.Make(R"(<object name="Counter"><WidgetRect/><Canvas/><UI_Com_RollNumber/>
    <object name="m_kNumbers_0"><WidgetRect extent="20 30"/><Label/></object>
    <object name="m_kNumbers_1"><WidgetRect extent="20 30"/><Label/></object>
    <object name="m_kNumbers_2"><WidgetRect extent="20 30"/><Label/></object>
    <object name="m_kUnactiveNumbers_0"><WidgetRect/><Label/></object>
    <object name="m_kUnactiveNumbers_1"><WidgetRect/><Label/></object>
    <object name="m_kUnactiveNumbers_2"><WidgetRect/><Label/></object></object>)");
  UI_Com_RollNumber& kCounter = *kObject.find<UI_Com_RollNumber>();
  // Counts the completions. The callback holds this, so it relies on the fixture outliving the
  // counter's use of it.
  int iCompleted = 0;
  Rolling() {
    kCounter.OnComplete().add([this] { ++iCompleted; });
  }
  // The number list starts with the lowest digit, so each text is put in front of those before: 8,
  // 0, 0 becomes 008.
  std::string Digits() const {
    std::string kDigits;
    for (const auto& kNumber : kCounter.m_kNumbers) kDigits.insert(0, kNumber->text);
    return kDigits;
  }
};

TEST_F(Rolling, CountsInEvenStepsAndCompletesOnce) {
  // The first step is taken within the call, before a frame passes. The steps seen here fit the
  // way divided by 30 and rounded up: 100 / 30 gives 4, and -100 / 30 gives -3, hence 97 on the
  // way down.
  kCounter.Change(0, 100);
  EXPECT_EQ(kCounter.Shown(), 4);
  run.frames(1, 0.051f);
  EXPECT_EQ(Digits(), "008");
  run.frames(60, 0.051f);
  EXPECT_EQ(Digits(), "100");
  EXPECT_EQ(iCompleted, 1);
  // With no way to go it completes inside the call, so a listener must be ready for that.
  kCounter.Change(5, 5);
  EXPECT_EQ(iCompleted, 2);
  kCounter.Change(100, 0);
  EXPECT_EQ(kCounter.Shown(), 97);
}

TEST_F(Rolling, GoesOnInTheSameDirection) {
  kCounter.Change(0, 100);
  run.frames(5, 0.051f);
  const int iShown = kCounter.Shown();
  kCounter.Change(100, 200);
  EXPECT_EQ(kCounter.Shown(), iShown + 7);  // from the number shown, at the speed of the whole way
  // A turn in direction starts anew from the given 200 instead of the number shown: -150 / 30 =
  // -5, which gives 195.
  kCounter.Change(200, 50);
  EXPECT_EQ(kCounter.Shown(), 195);
  // Without a duration the target is shown at once.
  kCounter.m_fDuration = 0;
  kCounter.Change(3, 90);
  EXPECT_EQ(kCounter.Shown(), 90);
}

TEST(MovingTexts, TypeAndPulse) {
  UIRun run;
  SceneObject& kObject = run.Make(R"(<object name="Text"><WidgetRect/><Canvas/><Label text="old"/><UI_Com_TextWriter/>
    <object name="Pulse"><WidgetRect/><Label/><UI_Com_TextFlicker m_fDuration="1" m_eTweenEase="Linear"/></object></object>)");
  auto& kWriter = *kObject.find<UI_Com_TextWriter>();
  std::string kLog;
  const auto done = [&] { kLog += "done "; };
  kWriter.Write("abcdefghij", true, done);
  EXPECT_EQ(kObject.find<Label>()->text, "");
  run.frames(4, 0.1f);
  EXPECT_TRUE(kWriter.Writing());
  // While a text is being written, this call is dropped whole: the content stays, and its callback
  // isn't called either, as the single entry in the log shows.
  kWriter.Write("ignored", false, done);
  EXPECT_EQ(kWriter.Content(), "abcdefghij");
  run.frames(2, 0.1f);
  EXPECT_EQ(kObject.find<Label>()->text, "abcdefghij");
  EXPECT_EQ(kLog, "done ");
  // Forcing completion after the text has ended calls the callback once more, so a callback has to
  // bear being called twice.
  kWriter.ForceComplete();
  EXPECT_EQ(kLog, "done done ");

  const Label& kPulse = *kObject.children()[0]->find<Label>();
  // The pulse has run since it was made: 6 frames above and these 4 make 1 second, its duration,
  // and the colour is at 0. Another second brings it back to 1.
  run.frames(4, 0.1f);
  EXPECT_NEAR(kPulse.color.r, 0, 0.02f);
  run.frames(10, 0.1f);
  EXPECT_NEAR(kPulse.color.r, 1, 0.02f);
}

TEST(MovingTexts, GradientsAndHebrewLines) {
  UIRun run;
  SceneObject& kObject = run.Make(R"(<object name="Text"><WidgetRect/>
    <UI_GradientText StartColor="1 0 0" EndColor="0 0 1"/>
    <object name="Hebrew"><WidgetRect/><Label/>
      <UI_HebrewText m_kTextContent="אבג דה וזחט" m_iNumberOfAlphabetsInSingleLine="6"/></object></object>)");
  std::vector<Vertex> kCorners(3);
  kCorners[1].position.y = 5;
  kCorners[2].position.y = 10;
  // Colours go by height between the lowest and the highest vertex. The top takes StartColor and
  // the bottom EndColor, and the middle at 5 of 10 gets half of each, 127.5 rounded to 128.
  kObject.find<UI_GradientText>()->change(kCorners);
  EXPECT_EQ(kCorners[0].color, (Color8{0, 0, 255, 255}));
  EXPECT_EQ(kCorners[1].color, (Color8{128, 0, 128, 255}));
  EXPECT_EQ(kCorners[2].color, (Color8{255, 0, 0, 255}));
  // Each line is turned around for display. The first two words with the space between them fill
  // the 6 places, so the third word goes whole to the next line. The space that follows each
  // line's last word comes to stand in front.
  EXPECT_EQ(kObject.children()[0]->find<Label>()->text, " הד גבא\n טחזו");
}

TEST(LayoutWidgets, ARingIsTurnedByHand) {
  UIRun run;
  SceneObject& kScreen = run.Make(R"(<object name="Screen"><WidgetRect/><Canvas/>
    <object name="Ring"><WidgetRect extent="400 400"/><RingLayout startAngle="10"/>
      <UI_RadialLayout_Movement m_kRadiaLayout="." m_fMoveSpeed="0.5" m_bMoveReverse="true"/></object></object>)");
  run.frames(1);
  // The finger moves 60 to the right, starting at the middle of the screen and so on the ring. At
  // a speed of 0.5 that is 30 degrees, subtracted because the movement is reversed.
  run.finger.drag({667, 375}, {727, 375}, 1);
  run.frames(45);
  EXPECT_FLOAT_EQ(kScreen.children()[0]->find<RingLayout>()->startAngle, 10 - 30);
}

}  // namespace
