// One model from the pool, loaded in the background and held until it is released. A release during the load cancels
// it, so that nothing arrives afterwards.
#pragma once

#include "platform/ground/objects/scene_object.h"

#include <functional>
#include <string_view>

class RD_PooledModel {
public:
  using OnArrival = std::function<void(platform::SceneObject* kModel)>;  // none: it could not be loaded

  // Releases what it holds first. The model arrives in a later frame; if the owner, of which this is a member, is gone
  // by then, it goes straight back.
  void Load(platform::Component& kOwner, std::string_view kResName, OnArrival kOnArrival);
  void Release();

  bool IsLoading() const { return m_iAsyncLoadTaskID != 0; }
  platform::SceneObject* Object() const { return m_kObject; }

private:
  int m_iAsyncLoadTaskID = 0;
  platform::Ref<platform::SceneObject> m_kObject;
};
