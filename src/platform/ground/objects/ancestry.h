// Where an object stands in its tree.
#pragma once

#include "platform/ground/objects/scene_object.h"

namespace platform {

inline int depthOf(const SceneObject* object) {  // 0 at the top level
  int depth = 0;
  while ((object = object->parent())) ++depth;
  return depth;
}

inline bool standsBelow(const SceneObject* object, const SceneObject* root) {  // or is the root itself
  while (object && object != root) object = object->parent();
  return object;
}

}  // namespace platform
