// An object of the interface, given as itself or as one of its components; it may be none.
#pragma once

#include "platform/ground/objects/scene_object.h"

class UI_Node {
public:
  UI_Node(std::nullptr_t) {}
  UI_Node(platform::SceneObject* kObject) : m_kObject(kObject) {}
  UI_Node(platform::SceneObject& kObject) : m_kObject(&kObject) {}
  UI_Node(const platform::Component* kComponent) : m_kObject(kComponent ? &kComponent->object() : nullptr) {}
  UI_Node(const platform::Component& kComponent) : m_kObject(&kComponent.object()) {}
  template<class T> UI_Node(const platform::Ref<T>& kReference) : UI_Node(kReference.get()) {}

  platform::SceneObject* Get() const { return m_kObject; }
  platform::SceneObject* operator->() const { return m_kObject; }
  explicit operator bool() const { return m_kObject; }

private:
  platform::SceneObject* m_kObject = nullptr;
};
