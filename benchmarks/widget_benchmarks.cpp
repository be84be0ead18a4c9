/*
 * Times the widget system on screens described as text: many widgets at rest, a scrolling list, a
 * screen being opened, and canvases in the world with nothing to show. Helpers write the
 * descriptions, and the Screen fixture loads one and lets two frames pass before measuring starts.
 * The timed part is mostly pointer, layout and drawing, called directly in that order instead of
 * through a whole frame.
 */
#include "benchmarks.h"

#include "harness/test_run.h"
#include "platform/ground/description/templates.h"
#include "platform/ground/objects/prototype.h"
#include "platform/picture/camera.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/controls.h"
#include "platform/widgets/layout.h"
#include "platform/widgets/scroll_pane.h"
#include "platform/widgets/widget_frames.h"

using namespace platform;

namespace {

// Rows, each a button with an icon, two texts and a bar: five widgets.
std::string rowsOf(int rows) {
  std::string text;
  for (int i = 0; i < rows; ++i)
    text += "<object name=\"Row" + std::to_string(i) +
            R"("><WidgetRect extent="860 60"/><Picture sprite="UI/Sprites/Common/cell"/><PushButton/>
      <object name="Icon"><WidgetRect place="-380 0 0" extent="50 50"/><Picture sprite="UI/Sprites/Common/knob"/></object>
      <object name="Name"><WidgetRect place="-200 0 0" extent="260 40"/><Label text="Philosopher's stone"/></object>
      <object name="Count"><WidgetRect place="300 0 0" extent="100 40"/><Label text="1234"/></object>
      <object name="Bar"><WidgetRect place="100 0 0" extent="200 20"/><Picture fillKind="Right" fill="0.5"/></object>
    </object>)";
  return text;
}

// The rows go into the content of a copied list template, whose inner objects are addressed by
// name and so must keep the names viewport and content.
std::string listOf(int rows) {
  return R"(<object name="Screen"><WidgetRect/><Canvas order="300"/>
    <copy of="UI/Common/List"><WidgetRect extent="900 700"/><object name="viewport"><object name="content">)" +
         rowsOf(rows) + "</object></object></copy></object>";
}

// All in view, above each other.
std::string pileOf(int rows) {
  // Negative spacing makes the cells overlap: neighbours lie 860 - 800 = 60 apart across and 60 -
  // 30 = 30 down, which is how 200 rows fit on one screen.
  return R"(<object name="Screen"><WidgetRect/><Canvas order="300"/><object name="Pile"><WidgetRect extent="1334 750"/>
    <CellGrid cell="860 60" spacing="-800 -30" count="8"/>)" +
         rowsOf(rows) + "</object></object>";
}

struct Screen : TestRun {
  // Large.xml is there for each screen, but only showScreenOfThreeHundredWidgets loads it: 60 rows
  // of five widgets.
  explicit Screen(const std::string& text)
    : TestRun(
        {.files = {{"Screen.xml", text}, {"Large.xml", listOf(60)}}, .wholeGame = true, .show = Show::Offscreen}) {
    copyObject(*load<ObjectTemplate>("Screen"));
    frames(2);
  }
  void widgetsOfAFrame() {
    movePointer();
    layoutWidgets();
    drawWidgets();
  }
};

void thousandWidgetsAtRest(benchmark::State& state) {
  Screen screen(pileOf(200));
  for (auto _ : state) screen.widgetsOfAFrame();
}
TIMED_BENCHMARK(thousandWidgetsAtRest, 1ms);

void thousandWidgetsScrolling(benchmark::State& state) {
  Screen screen(listOf(200));
  auto& pane = *screen.find<ScrollPane>("Screen/List");
  for (auto _ : state) {
    // Seven further each round; from 0 it reaches 5005 after 715 steps, and the step after that
    // starts again at 0.
    pane.content->place.y = pane.content->place.y > 5000 ? 0 : pane.content->place.y + 7;
    // Called by hand because widgetsOfAFrame does not run it, and before the layout, so that the
    // same round lays out the moved content.
    pane.lateFrame();
    screen.widgetsOfAFrame();
  }
}
TIMED_BENCHMARK(thousandWidgetsScrolling, 2ms);

void showScreenOfThreeHundredWidgets(benchmark::State& state) {
  Screen screen(listOf(1));
  // Loaded before the loop, so that the time covers copying and showing but not reading the
  // description.
  const auto screenTemplate = load<ObjectTemplate>("Large");
  for (auto _ : state) {
    SceneObject* shown = copyObject(*screenTemplate);
    screen.widgetsOfAFrame();
    // Removal and the frame after it are off the clock, so each round starts without the previous
    // copy.
    state.PauseTiming();
    destroy(*shown);
    screen.frames(1);
    state.ResumeTiming();
  }
}
TIMED_BENCHMARK(showScreenOfThreeHundredWidgets, 5ms);

// As over units: a bar whose marks are all switched off.
void manyEmptyWorldCanvases(benchmark::State& state) {
  TestRun run({.show = Show::Offscreen});
  makeObject("Camera").add<Camera>().isMain = true;
  for (int i = 0; i < 350; ++i) {
    SceneObject& unit = makeObject("Unit");
    // Twenty units to a row, so 350 of them fill 18 rows, the last one half.
    unit.setPosition({float(i % 20), 0, float(i / 20)});
    SceneObject& bar = makeObject("Bar", &unit);
    bar.add<WidgetRect>();
    bar.add<Canvas>().kind = Canvas::World;
    for (int mark = 0; mark < 6; ++mark) {
      SceneObject& object = makeObject("Mark", &bar);
      // Each mark is switched off before it gets its widgets; the 2100 marks exist but have
      // nothing to draw.
      object.switchTo(false);
      object.add<WidgetRect>();
      object.add<Picture>();
    }
  }
  // One whole frame first, so that the work of a first appearance is not counted.
  run.frames(1);
  for (auto _ : state) {
    movePointer();
    layoutWidgets();
    drawWidgets();
  }
}
TIMED_BENCHMARK(manyEmptyWorldCanvases, 100us);

}  // namespace
