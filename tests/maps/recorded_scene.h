// A scene that records its calls.
#pragma once

#include "maps/scenes/scene_base.h"
#include "platform/ground/objects/scenes.h"

#include <string>
#include <utility>
#include <vector>

class RecordedScene : public LC_SceneBase {
public:
  static inline std::vector<std::string> calls;
  static std::vector<std::string> taken() { return std::exchange(calls, {}); }

  void OnInit() override {
    if (isKept) platform::keepAcrossLoads(object());
    note("init");
  }
  void OnUnInit() override { note("uninit"); }
  void ShowScene(const SceneInfo&) override { note("show"); }
  void HideScene() override { note("hide"); }
  void UpdateScene() override { ++updates; }
  void NotifyGameEvent(const LC_GameEvent&) override { note("event"); }

  bool isKept = false;
  int updates = 0;
  BOOST_DESCRIBE_CLASS(RecordedScene, (LC_SceneBase), (isKept), (), ())
private:
  void note(const std::string& call) { calls.push_back(object().name + " " + call); }
};
