// Scenes, by name. Loading always replaces all loaded scenes; only the permanent scene stays. The change happens
// at the end of a frame: old scenes are destroyed first, then the new objects are made.
#pragma once

#include "platform/ground/objects/scene_object.h"

#include <memory>
#include <string_view>
#include <vector>

namespace platform {

class SceneLoad {
public:
  float progress() const { return m_progress; }
  bool done() const { return m_done; }
  bool failed() const { return m_failed; }  // an unknown or unreadable scene: the present ones stay
  float m_progress = 0;
  bool m_done = false, m_failed = false;
};

void loadScene(std::string_view name);
std::shared_ptr<SceneLoad> loadSceneAsync(std::string_view name);
std::vector<SceneObject*> sceneRoots(std::string_view name);  // in file order; empty when it is not loaded
void keepAcrossLoads(SceneObject& topLevel);                  // moves it into the permanent scene

}  // namespace platform
