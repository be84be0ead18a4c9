// A player who uses the real controls of the whole game, and only those that a finger can reach: he waits until a
// control stands still and nothing lies over it. What he cannot reach in time fails the test.
//
//   TappingPlayer player(game);
//   player.tap("UI_Sys_FightConfirm|/Sheet/m_kPage_Story/m_kBtn_Fight");
//   player.confirmDialog();
#pragma once

#include "harness/finger.h"
#include "ui/framework/ui_node.h"

class TappingPlayer {
public:
  explicit TappingPlayer(TestRun& run) : m_run(run), m_finger(run) {}

  bool waitUntil(const std::function<bool()>& holds, float mostSeconds = 10);  // false: it never did
  static bool canReach(const platform::SceneObject& control);

  bool tap(UI_Node control);  // each is false when it has failed the test
  bool tap(std::string_view path);
  bool tap(const char* path) { return tap(std::string_view(path)); }
  bool tapTwice(UI_Node control);
  bool confirmDialog();

protected:
  bool waitFor(const std::function<platform::SceneObject*()>& control, std::string_view name);
  TestRun& m_run;
  Finger m_finger;
};
