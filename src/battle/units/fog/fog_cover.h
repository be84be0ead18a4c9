// Takes the picture of something that moves through the fog off the screen, and puts it back. What draws goes to a
// layer that no camera sees, so nothing is switched off: animations, particles and contacts go on as before.
#pragma once

#include "platform/ground/objects/reference.h"

#include <vector>

namespace platform {
class SceneObject;
}

class FogCover {
public:
  void Set(platform::SceneObject& kObject, bool bCovered);  // always the same object, with all below it

private:
  struct Part {
    platform::Ref<platform::SceneObject> m_kObject;
    int m_iOwnLayer;
  };
  void _findParts(platform::SceneObject& kObject);

  std::vector<Part> m_kParts;  // found when it is first covered
  bool m_bCovered = false;
};
