/*
 * Sends presses, movements and lifts through the input and compares the order of events that
 * recorders write into one shared log. Each entry is the kind of event and the name of the object
 * that got it. Other tests ask widgetAt directly which object lies under a point, given drawing
 * order, canvases, clips and what catches. The last ones change, disable or destroy objects in the
 * middle of a gesture, where stale references would do harm.
 */
#include "sample_screen.h"

#include "platform/ground/system/input.h"
#include "platform/widgets/masks.h"
#include "platform/widgets/scroll_pane.h"

using namespace platform;

namespace {

struct Pointer : WidgetTest {
  std::string log;
  // Enter and Exit are left out by default, as they would come between the events of each gesture.
  static constexpr unsigned gestures = ~(PointerEvent::Enter | PointerEvent::Exit);
  // Several recorders may sit on one object and write to the same log. The result is returned so
  // that a test can attach its own action.
  Recorder& record(SceneObject& object, unsigned kinds = gestures) {
    Recorder& recorder = object.add<Recorder>();
    recorder.wanted = kinds;
    recorder.log = &log;
    return recorder;
  }
};

TEST_F(Pointer, dragAndDropTellsInOrder) {
  record(make("A", &screen, {-200, 0}, {100, 100}));
  record(make("B", &screen, {200, 0}, {100, 100}));
  finger.press({467, 375});
  // The first movement past the threshold brings BeginDrag and a Drag together, and this point
  // lies over neither object.
  finger.moveTo({667, 375});
  finger.moveTo({867, 375});
  finger.moveTo({867, 375});  // no movement: no event
  // Up still goes to the object that was pressed. The drop comes before EndDrag, so the receiver
  // can act while the drag is not yet over. No click follows a drag.
  finger.lift();
  EXPECT_EQ(log, "Down A, Touched A, BeginDrag A, Drag A, Drag A, Up A, Drop B, EndDrag A, ");
}

TEST_F(Pointer, tenPixelsStillClick) {
  record(make("A", &screen, {}, {100, 100}));
  // Ten pixels are still within the tolerance of a click, eleven are not.
  finger.drag({667, 375}, {677, 375});
  EXPECT_EQ(log, "Down A, Touched A, Up A, Click A, ");
  log.clear();
  finger.drag({667, 375}, {678, 375});
  EXPECT_THAT(log, testing::Not(testing::HasSubstr("Click")));
}

TEST_F(Pointer, beginDragCarriesThePressAndAllMovementSinceThen) {
  std::vector<std::pair<Vec2, Vec2>> seen;
  Recorder& a = record(make("A", &screen, {}, {100, 100}), PointerEvent::BeginDrag | PointerEvent::Drag);
  a.then = [&](PointerEvent::Kind, PointerEvent& event) { seen.push_back({event.position, event.movement}); };
  finger.press({667, 375});
  // Five pixels are too few and bring no event, but they are not lost: the next movement of 25
  // makes BeginDrag report 30. It carries the place of the press, and the Drag beside it the
  // current place.
  finger.moveTo({667, 380});
  finger.moveTo({667, 405});
  finger.moveTo({667, 406});
  using Pair = std::pair<Vec2, Vec2>;
  EXPECT_EQ(seen, (std::vector<Pair>{{{667, 375}, {0, 30}}, {{667, 405}, {0, 30}}, {{667, 406}, {0, 1}}}));
}

TEST_F(Pointer, enterAndExitReachAllAncestors) {
  SceneObject& button = make("Button", &screen, {}, {200, 100});
  record(button, PointerEvent::Enter | PointerEvent::Exit);
  // The icon covers 592 to 642 and lies within the button, which covers 567 to 767.
  Recorder& icon = record(make("Icon", &button, {-50, 0}, {50, 50}), PointerEvent::Enter | PointerEvent::Exit);
  Input& input = single<Input>();
  const auto point = [&](Vec2 at) {
    input.feedMouse(at);
    run.frames(1);
  };
  point({617, 375});
  EXPECT_EQ(log, "Enter Icon, Enter Button, ");
  log.clear();
  point({700, 375});
  EXPECT_EQ(log, "Exit Icon, ");  // still inside the button
  icon.object().switchTo(false);
  point({10, 10});
  // The log was not cleared, so the exit of the icon is the earlier one. The icon, now switched
  // off, adds nothing.
  EXPECT_EQ(log, "Exit Icon, Exit Button, ");
  log.clear();
  finger.tap({700, 375});  // a lifted finger leaves
  EXPECT_EQ(log, "Enter Button, Exit Button, ");
}

TEST_F(Pointer, whatCatchesIsHitWhateverItsAlpha) {
  SceneObject& bubble = make("Bubble", &screen, {}, {300, 100});
  bubble.add<Picture>();
  // A picture alone is decoration and lets the pointer through.
  EXPECT_EQ(widgetAt({667, 375}), nullptr);
  SceneObject& group = make("Group", &screen, {}, {10, 10});
  // The group is invisible, but a plate that always catches is hit all the same.
  group.add<FadeGroup>().alpha = 0;
  SceneObject& plate = make("Plate", &group, {}, {100, 100});
  plate.add<Picture>().catchesPointer = Catches::Always;
  EXPECT_EQ(widgetAt({667, 375}), &plate);
  // This point is beside the plate, which ends at 717, but still within the bubble.
  EXPECT_EQ(widgetAt({780, 375}), nullptr);
  bubble.add<Recorder>();  // a taker beside it makes a picture catch
  EXPECT_EQ(widgetAt({780, 375}), &bubble);
  // An explicit refusal outweighs the taker beside it.
  bubble.find<Picture>()->catchesPointer = Catches::Never;
  EXPECT_EQ(widgetAt({780, 375}), nullptr);
}

TEST_F(Pointer, theTopmostInDrawingOrderIsHit) {
  SceneObject& first = make("First", &screen, {}, {100, 100});
  SceneObject& second = make("Second", &screen, {}, {100, 100});
  first.add<Recorder>();
  second.add<Recorder>();
  EXPECT_EQ(widgetAt({667, 375}), &second);
  first.moveToLast();
  EXPECT_EQ(widgetAt({667, 375}), &first);
  // A canvas of its own goes by its order and not by its place in the tree, so its content comes
  // above the object that holds it.
  SceneObject& above = makeCanvas("Above", 400, &first);
  SceneObject& onAbove = make("OnAbove", &above, {}, {10, 10});
  onAbove.add<Recorder>();
  EXPECT_EQ(widgetAt({667, 375}), &onAbove);
  SceneObject& free = make("Free", nullptr, {667, 375}, {5, 5});  // without a canvas: order 600
  free.add<Recorder>();
  EXPECT_EQ(widgetAt({667, 375}), &free);
  // 700 beats the 600 of the object without a canvas, and the change counts at once.
  above.find<Canvas>()->order = 700;
  EXPECT_EQ(widgetAt({667, 375}), &onAbove);
}

TEST_F(Pointer, clipsHoldForHits) {
  SceneObject& view = make("View", &screen, {}, {100, 100});
  view.add<Clip>();
  SceneObject& cell = make("Cell", &view, {0, 60}, {100, 60});
  cell.add<Recorder>();
  EXPECT_EQ(widgetAt({667, 415}), &cell);
  // The cell reaches from 405 to 465, but the view ends at 425, so this point is clipped away.
  EXPECT_EQ(widgetAt({667, 445}), nullptr);
}

TEST_F(Pointer, aButtonInAListLosesItsClickToTheScrolling) {
  SceneObject& list = make("List", &screen, {}, {300, 400});
  SceneObject& content = make("Content", &list, {}, {300, 1000});
  auto& pane = list.add<ScrollPane>();
  pane.content = rectOf(content);
  pane.sideways = false;
  // The button asks for no drag events, so the drag can go to the pane around it.
  record(make("Button", &content, {}, {100, 100}), PointerEvent::Down | PointerEvent::Up | PointerEvent::Click);
  run.frames(1);
  const float before = rectOf(content)->place.y;
  finger.press({667, 375});
  finger.slideTo({667, 405}, 3);
  // The pane takes over the press. The button gets its Up, so it does not stay pressed, but no
  // Click.
  EXPECT_EQ(log, "Down Button, Up Button, ");
  // The content moves by the full 30 pixels, including those before the drag was recognised.
  EXPECT_FLOAT_EQ(rectOf(content)->place.y, before + 30);
}

TEST_F(Pointer, lostSourcesStillGetTheirEndDrag) {
  SceneObject& a = make("A", &screen, {-200, 0}, {100, 100});
  record(a);
  record(make("B", &screen, {200, 0}, {100, 100}));
  finger.press({467, 375});
  finger.moveTo({867, 375});
  log.clear();
  // The source goes away in the middle of its drag. The next frame must close the drag with
  // EndDrag alone, and the later lift over the other object must not drop anything.
  a.switchTo(false);
  run.frames(1);
  EXPECT_EQ(log, "EndDrag A, ");
  finger.lift();
  EXPECT_EQ(log, "EndDrag A, ");  // nothing is dropped

  a.switchTo(true);
  log.clear();
  finger.press({467, 375});
  // Off and on again happens between two frames, so looking only at the state in the next frame
  // would not notice it. The press has to be forgotten, and neither Up nor Click follows.
  a.switchTo(false);  // parked and given out again: not the same button any more
  a.switchTo(true);
  finger.lift();
  EXPECT_EQ(log, "Down A, Touched A, ");
}

TEST_F(Pointer, handlersMayTakeTheirScreenAway) {
  SceneObject& a = make("A", &screen, {}, {100, 100});
  // The first handler destroys the object together with the second recorder, which must then not
  // be called. The log therefore has a single entry.
  record(a, PointerEvent::Click).then = [&](PointerEvent::Kind, PointerEvent&) { destroy(screen); };
  record(a, PointerEvent::Click);
  finger.tap({667, 375});
  EXPECT_EQ(log, "Click A, ");
  // Asking about the pointer afterwards must not rely on the destroyed object.
  EXPECT_FALSE(pointerOverInterface());
}

TEST_F(Pointer, disabledTakersGetNothing) {
  SceneObject& a = make("A", &screen, {}, {100, 100});
  Recorder& recorder = record(a);
  // A disabled recorder does not hold events back. The click goes on to the parent, which is the
  // screen.
  recorder.enable(false);
  record(screen, PointerEvent::Click);
  finger.tap({667, 375});
  EXPECT_EQ(log, "Click Screen, ");
}

TEST_F(Pointer, ghostsFollowOnTheCanvas) {
  SceneObject& a = make("A", &screen, {}, {100, 100});
  SceneObject& ghost = make("Ghost", &screen, {}, {10, 10});
  record(a).then = [&](PointerEvent::Kind kind, PointerEvent& event) {
    if (kind == PointerEvent::Drag) followPointer(ghost, a, event);
  };
  // The ghost ends with its centre exactly under the finger, at the last position of the drag.
  finger.drag({667, 375}, {300, 200});
  EXPECT_EQ(ghost.worldPosition(), (Vec3{300, 200, 0}));
}

}  // namespace
