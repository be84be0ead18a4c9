#include "core/helpers/scene_search.h"

using platform::SceneObject;

SceneObject* UT_Helper::FindChildRecursive(const SceneObject& kRoot, std::string_view kChildName) {
  for (SceneObject* child : kRoot.children())
    if (child->name == kChildName) return child;
  for (SceneObject* child : kRoot.children())
    if (SceneObject* found = FindChildRecursive(*child, kChildName)) return found;
  return nullptr;
}

std::string UT_Helper::GetTransformFullPath(const SceneObject& kObject) {
  return kObject.parent() ? GetTransformFullPath(*kObject.parent()) + "/" + kObject.name : kObject.name;
}
