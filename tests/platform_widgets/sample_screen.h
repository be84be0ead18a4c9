// Widgets made by code, for tests of single rules.
#pragma once

#include "harness/finger.h"
#include "harness/test_run.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/controls.h"
#include "platform/widgets/layout.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <string>

// The common ground of the widget tests: a run, a finger and an empty screen. The order of the
// members matters, as they are made from top to bottom: the finger takes the run, and the screen
// is made once the run is there.
struct WidgetTest : testing::Test {
  TestRun run;
  Finger finger{run};
  platform::SceneObject& screen = makeCanvas("Screen", 300);

  static platform::SceneObject& makeCanvas(std::string name, int order, platform::SceneObject* parent = nullptr) {
    platform::SceneObject& object = platform::makeObject(std::move(name), parent);
    object.add<platform::WidgetRect>();
    object.add<platform::Canvas>().order = order;
    return object;
  }
  // Placed from the middle of its parent.
  static platform::SceneObject& make(std::string name, platform::SceneObject* parent, platform::Vec2 place,
                                     platform::Vec2 size) {
    platform::SceneObject& object = platform::makeObject(std::move(name), parent);
    auto& rect = object.add<platform::WidgetRect>();
    // Without a parent the place is counted from the world's origin.
    rect.place = {place.x, place.y, 0};
    rect.extent = size;
    return object;
  }
};

// Writes down what it gets: "Down A, ".
class Recorder : public platform::Component, public platform::PointerTaker {
public:
  // All bits are set, so a recorder asks for every kind until a test narrows it.
  unsigned wanted = ~0u;
  // While this is null nothing is written; otherwise the string must outlive the recorder's
  // events.
  std::string* log = nullptr;
  // Called after the log is written, with the event itself and not a copy.
  std::function<void(platform::PointerEvent::Kind, platform::PointerEvent&)> then;
  unsigned kinds() const override { return wanted; }
  void pointer(platform::PointerEvent::Kind kind, platform::PointerEvent& event) override;
  BOOST_DESCRIBE_CLASS(Recorder, (platform::Component), (), (), ())
};
