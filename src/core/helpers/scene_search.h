// Searches in the tree of scene objects that also see what is off.
#pragma once

#include "platform/ground/objects/scene_object.h"

#include <string>
#include <string_view>

namespace platform {
class WidgetRect;
}

namespace UT_Helper {

template<class T> bool IsNull(const platform::Ref<T>& aObj) { return !aObj; }  // none, or destroyed

// The first descendant of that name. At every level the children come before anything deeper.
platform::SceneObject* FindChildRecursive(const platform::SceneObject& kRoot, std::string_view kChildName);

template<class T> T* FindChildComponentRecursive(const platform::SceneObject& kRoot, std::string_view kChildName) {
  const platform::SceneObject* child = FindChildRecursive(kRoot, kChildName);
  return child ? child->find<T>() : nullptr;
}

// On the object itself or the nearest one above that has it.
template<class T> T* GetComponentReverse(const platform::SceneObject* kRoot) {
  return kRoot ? kRoot->findAbove<T>() : nullptr;
}

std::string GetTransformFullPath(const platform::SceneObject& kObject);  // "Root/Branch/Leaf"

}  // namespace UT_Helper

namespace UT_Extension {

// A widget's own rectangle, neither scaled nor turned, moved to where the widget stands in the world or on the screen.
platform::Rect GetWorldRect(const platform::WidgetRect& kRectTransform);
platform::Rect GetScreenRect(const platform::WidgetRect& kRectTransform);

template<class T> void RemoveComponent(platform::SceneObject& kObject) {
  if (T* component = kObject.find<T>()) platform::destroy(*component);
}

}  // namespace UT_Extension
