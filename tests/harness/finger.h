// The player's finger in a test. Each movement takes a frame.
//
//   Finger finger(run);
//   finger.tap(*run.find("UI_Sys_Login/m_kBtn_Enter"));
//   finger.drag(*run.find("List/Cell_2"), *run.find("Slot"));
#pragma once

#include "harness/test_run.h"
#include "platform/ground/basics/mathematics.h"

class Finger {
public:
  explicit Finger(TestRun& run) : m_run(run) {}
  void press(platform::Vec2 at);
  void moveTo(platform::Vec2 at);
  void slideTo(platform::Vec2 at, int frames);  // evenly
  void lift();                                  // where it is
  void tap(platform::Vec2 at);
  void drag(platform::Vec2 from, platform::Vec2 to, int frames = 5);

  void tap(const platform::SceneObject& widget) { tap(middleOf(widget)); }
  void drag(const platform::SceneObject& from, const platform::SceneObject& to) { drag(middleOf(from), middleOf(to)); }
  static platform::Vec2 middleOf(const platform::SceneObject& widget);
  static platform::Vec2 over(platform::Vec3 place);  // of the world

private:
  void feed(platform::Vec2 at, int phase);
  TestRun& m_run;
  platform::Vec2 m_at;
};
