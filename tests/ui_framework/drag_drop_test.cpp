// Cells that are dragged out of a list, and lists in lists.
#include "ui_run.h"

#include "platform/ground/description/class_registration.h"
#include "ui/framework/widgets/drag_drop.h"

using namespace platform;

namespace {

// Drives a finger over screens built from markup and checks who takes a drag: the cell that leaves
// its list, or the list that scrolls. The fixture joins a drag source to a ghost picture, and the
// drop area appends the calls it gets to one string, so their order is checked along with their
// number. The tests press, move in steps and then look at the ghost, at whether the list is
// enabled and at how far its content has moved. The last one builds lists of its own, one inside
// the other.
class TestDropArea : public UI_Com_DropAreaBase {
public:
  void OnDrop(PointerEvent& kEvent) override { m_kCalls += "drop " + kEvent.dragged->name + " "; }
  void OnPointerEnter(PointerEvent&) override { m_kCalls += "enter "; }
  void OnPointerExit(PointerEvent&) override { m_kCalls += "exit "; }
  std::string m_kCalls;
  BOOST_DESCRIBE_CLASS(TestDropArea, (UI_Com_DropAreaBase), (), (), ())
};
PLATFORM_CLASS(TestDropArea)

// A list on the left with one long cell, a place to drop on at the right.
struct Dragging : testing::Test {
  UIRun run;
  SceneObject& kScreen = run.Make(R"(<object name="Screen"><WidgetRect/><Canvas/>
    <copy of="UI/Common/List"><WidgetRect place="-300 0 0"/>
      <object name="viewport"><object name="content">
        <object name="Cell"><WidgetRect extent="280 1000"/><Picture/>
          <UI_Com_DragFuncBase m_bUseNestingDrag="true"/></object>
      </object></object></copy>
    <object name="Place"><WidgetRect place="300 0 0" extent="200 200"/><Picture/><TestDropArea/></object>
    <object name="Ghost" on="false"><WidgetRect extent="50 50"/><Picture/></object></object>)");
  ScrollPane& kList = *kScreen.findBelow<ScrollPane>().front();
  UI_Com_DragFuncBase& kSource = *kScreen.findBelow<UI_Com_DragFuncBase>().front();
  TestDropArea& kPlace = *kScreen.findBelow<TestDropArea>().front();
  SceneObject& kGhost = *run.find("Screen/Ghost");
  // The list stands 300 left of the middle and the place 300 right of it, so from a middle of
  // (667, 375) they lie at x = 367 and x = 967.
  const Vec2 kOnCell{367, 375}, kOnPlace{967, 375};

  Dragging() {
    kSource.Init(rectOf(kGhost));
    run.frames(2);
  }
};

TEST_F(Dragging, SidewaysTheCellIsDraggedOutOfItsList) {
  run.finger.press(kOnCell);
  run.finger.slideTo({600, 380}, 2);
  EXPECT_TRUE(kGhost.on());
  EXPECT_EQ(kGhost.worldPosition(), (Vec3{600, 380, 0}));
  EXPECT_FALSE(kList.enabled());
  // The place is 200 high, so 80 above its middle is still inside it.
  run.finger.slideTo({kOnPlace.x, kOnPlace.y + 80}, 3);  // whichever way it turns now
  run.finger.lift();
  EXPECT_EQ(kPlace.m_kCalls, "enter drop Cell exit ");
  EXPECT_FALSE(kGhost.on());
  EXPECT_TRUE(kList.enabled());
  EXPECT_EQ(kList.content->place.y, 0);
}

TEST_F(Dragging, UpwardsTheListScrolls) {
  run.finger.press(kOnCell);
  run.finger.slideTo(kOnCell + Vec2{50, 50}, 1);  // exactly between the two counts as upright
  EXPECT_FALSE(kGhost.on());
  EXPECT_TRUE(kList.enabled());
  EXPECT_FLOAT_EQ(kList.content->place.y, 50);
  run.finger.lift();

  // With the flag off it is the upright drag that belongs to the cell: 50 up against 10 sideways
  // brings out the ghost.
  kSource.m_bHorizontalDraging = false;
  run.finger.press(kOnCell);
  run.finger.slideTo(kOnCell + Vec2{10, 50}, 1);
  EXPECT_TRUE(kGhost.on());
  run.finger.lift();
}

TEST_F(Dragging, ACellThatGoesAwayUnderTheFingerLeavesNoGhost) {
  run.finger.press(kOnCell);
  run.finger.slideTo({600, 380}, 2);
  // The finger stays down, so no lift can tidy up here.
  kSource.object().placeUnder(nullptr);  // as the pool does
  kSource.object().switchTo(false);
  run.frames(1);
  EXPECT_FALSE(kGhost.on());
  EXPECT_TRUE(kList.enabled());
}

TEST_F(Dragging, AListInAListSharesTheFinger) {
  SceneObject& kBoth = run.Make(R"(<object name="Both"><WidgetRect/><Canvas order="10"/>
    <object name="Outer"><WidgetRect extent="400 400"/><ScrollPane upright="false"/><Picture/>
      <object name="content"><WidgetRect anchorLow="0 0.5" anchorHigh="0 0.5" pivot="0 0.5" extent="2000 400"/>
        <object name="Inner"><WidgetRect anchorLow="0 0.5" anchorHigh="0 0.5" pivot="0 0.5" extent="400 400"/>
          <ScrollPane sideways="false" content="Long"/><UI_Com_NestedScrollRect/><Picture/>
          <object name="Long"><WidgetRect anchorLow="0 1" anchorHigh="1 1" pivot="0.5 1" extent="0 2000"/></object>
        </object></object></object></object>)");
  // The outer pane comes first: index 0 runs across, index 1 upright.
  const auto kPanes = kBoth.findBelow<ScrollPane>();
  const WidgetRect &kAcross = *kPanes[0]->content, &kUpright = *kPanes[1]->content;
  run.frames(2);
  run.finger.press({667, 375});
  run.finger.moveTo({667, 425});
  run.finger.moveTo({667, 475});
  EXPECT_FLOAT_EQ(kUpright.place.y, 100);
  EXPECT_EQ(kAcross.place.x, 0);
  run.finger.moveTo({617, 475});  // it changes its mind
  run.finger.moveTo({567, 475});
  // The finger went 100 to the left, but the step of 50 on which the direction changes moves
  // neither list, so only the second one counts. The turn back upright costs 50 in the same way.
  EXPECT_FLOAT_EQ(kAcross.place.x, -50);
  EXPECT_FLOAT_EQ(kUpright.place.y, 100);
  run.finger.moveTo({567, 525});
  run.finger.moveTo({567, 575});
  EXPECT_FLOAT_EQ(kUpright.place.y, 150);
  run.finger.lift();
  EXPECT_TRUE(kPanes[0]->enabled());
  EXPECT_TRUE(kPanes[1]->enabled());
}

}  // namespace
