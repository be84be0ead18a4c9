// The scene changes that were asked for. They are made at the end of a frame, in the order in which they were asked
// for, each as soon as its file is read.
#pragma once

#include "platform/ground/objects/prototype.h"
#include "platform/ground/objects/scenes.h"

#include <memory>
#include <string>
#include <vector>

namespace platform {

class SceneChanges {
public:
  using Request = std::shared_ptr<ResourceRequest<SceneFile>>;

  static std::string fileOf(std::string_view scene) { return "Scenes/" + std::string(scene); }
  std::shared_ptr<SceneLoad> ask(std::string_view name, Request);  // no request: read when the change is made
  void makeDueChanges();
  bool changeNow(std::string_view name);  // at the start of the run; false when there is no such scene
  const std::string& present() const { return m_present; }

private:
  struct Asked {
    std::string name;
    Request request;
    std::shared_ptr<SceneLoad> load;
  };
  void change(const Asked&);
  std::vector<Asked> m_asked;
  std::string m_present;
};

}  // namespace platform
