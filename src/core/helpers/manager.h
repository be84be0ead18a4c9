// How the game reaches its managers. Those that a scene authors are found by their class or by the name of their
// object, kept, and looked up again once they are gone; none while there is none. All others are made at first use
// and live as long as the run. Either way a class offers a static Instance().
#pragma once

#include "platform/ground/objects/scene_object.h"
#include "platform/ground/system/singles.h"

#include <string_view>

template<class T> struct KeptManager {
  platform::Ref<T> m_kManager;
};

template<class T> T* FindManager() {
  auto& kKept = platform::single<KeptManager<T>>().m_kManager;
  if (!kKept) kKept = platform::findFirst<T>();
  return kKept;
}

template<class T> T* FindManager(std::string_view kObjectName) {
  auto& kKept = platform::single<KeptManager<T>>().m_kManager;
  if (!kKept)
    if (const platform::SceneObject* kObject = platform::findObject(kObjectName)) kKept = kObject->find<T>();
  return kKept;
}

template<class T> T* TheManager() { return &platform::single<T>(); }
