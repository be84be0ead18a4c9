// The objects made from one named resource. The pool loads the template at first use, hands out copies and takes them
// back, oldest first, for the next user. Nothing is reset in between: fields, texts and scales come back as they were.
#pragma once

#include "platform/ground/description/templates.h"
#include "platform/ground/objects/scene_object.h"

#include <boost/describe.hpp>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

// The kinds of pooled resources. Of sounds, textures and texts all users share the loaded resource itself.
enum PrefabType : int {
  PT_LOGIC,
  PT_GFX,
  PT_MODEL,
  PT_UI,
  PT_AUDIO,
  PT_TEXTURE,
  PT_TERRAIN,
  PT_XML,
  PT_PROJECTILE,
  PT_UNIT,
  PT_SCENE_CHUNK,
  PT_MAX_COUNT
};
BOOST_DESCRIBE_ENUM(PrefabType, PT_LOGIC, PT_GFX, PT_MODEL, PT_UI, PT_AUDIO, PT_TEXTURE, PT_TERRAIN, PT_XML,
                    PT_PROJECTILE, PT_UNIT, PT_SCENE_CHUNK, PT_MAX_COUNT)

constexpr bool UsesInstances(PrefabType eType) { return eType != PT_AUDIO && eType != PT_TEXTURE && eType != PT_XML; }

class UT_PrefabPool {
public:
  UT_PrefabPool(std::string kPrefabResName, std::string kPrefabResPath, PrefabType eResType);

  platform::SceneObject* Alloc(platform::SceneObject* kParent, bool bAutoActive);
  platform::SceneObject* AllocFormDeactive(bool bAutoActive);  // a free one or none; it stays where it was parked
  platform::SceneObject* Instance(const platform::ObjectTemplate& kObj);  // a new one
  void Dealloc(platform::SceneObject* kObject);
  void ReleaseMemory(bool bUnloadPrefab);              // destroys the free ones
  template<class T> std::shared_ptr<T> AllocShared();  // of the kinds that are not copied

  const std::string& ResName() const { return m_kPrefabResName; }
  const std::string& ResPath() const { return m_kPrefabResPath; }

private:
  struct Entry {
    platform::Ref<platform::SceneObject> m_kInstance;
    bool m_bFree = false;
  };
  platform::SceneObject* _takeFree();

  std::string m_kPrefabResName, m_kInstanceName, m_kPrefabResPath;
  PrefabType m_eResType;
  platform::ObjectTemplateRef m_kPrefabObject;
  std::shared_ptr<void> m_kSharedResource;
  std::unordered_map<const platform::SceneObject*, Entry> m_kInstances;       // handed out or free
  std::vector<platform::Ref<platform::SceneObject>> m_kDeactiveInstanceList;  // the free ones, as they came back
};

template<class T> std::shared_ptr<T> UT_PrefabPool::AllocShared() {
  if (!m_kSharedResource) m_kSharedResource = platform::load<T>(m_kPrefabResPath);
  return std::static_pointer_cast<T>(m_kSharedResource);
}
