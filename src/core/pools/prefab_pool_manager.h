// Everything that the game shows or plays from a resource comes from here and goes back here: units, effects, models,
// projectiles, parts of screens, sounds. Users never destroy what they took. Who takes, returns, once.
//
// One pool for each name that the scene lists for a kind; a name that is not listed gives none. A pooled object is
// named after its resource, followed by "|", by which its pool is found again: never rename the part before it.
#pragma once

#include "core/pools/prefab_pool.h"
#include "platform/ground/description/element.h"

#include <array>
#include <functional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

class UT_PrefabPoolManager : public platform::Component, public platform::ContentChecked {
public:
  struct PrefabPoolConfig {
    std::string m_kResName;      // under which it is asked for
    std::string m_kResPathName;  // in the package
    std::string m_kFolder{};     // in place of both: every file directly in this folder, under its name without ending
    BOOST_DESCRIBE_CLASS(PrefabPoolConfig, (), (m_kResName, m_kResPathName, m_kFolder), (), ())
  };
  using ConfigList = std::vector<PrefabPoolConfig>;

  static UT_PrefabPoolManager* Instance();
  void Init();  // loads nothing yet

  // Without a parent the object stands at the top level and outlives every scene.
  platform::SceneObject* Alloc(PrefabType ePrefabType, std::string_view kResName,
                               platform::SceneObject* kParent = nullptr, bool bAutoActive = true);
  // The component of an object taken so; an object that lacks it goes straight back, and none is given.
  template<class T> T* AllocComponent(PrefabType ePrefabType, std::string_view kResName);
  void Dealloc(PrefabType ePrefabType, platform::SceneObject* kObject);
  // Sounds, textures and texts: the one loaded resource. It need not be returned.
  template<class T> std::shared_ptr<T> AllocShared(PrefabType ePrefabType, std::string_view kResName);

  // Gives a task id, 0 for an empty name. The callback gets the object, as if it had taken it with Alloc, or none.
  int AsyncLoad(PrefabType ePrefabType, std::string_view kResName, platform::SceneObject* kParent,
                std::function<void(platform::SceneObject*)> kCallback);
  void UnLoadAsync(int iAsyncLoadTaskID);

  UT_PrefabPool* FindPool(PrefabType ePrefabType, std::string_view kResName);
  std::string GetPrefabResPath(PrefabType ePrefabType, std::string_view kResName);
  void ReleaseMemory(PrefabType ePrefabType, bool bUnloadPrefab);
  void checkContent(const platform::TellFault&) const override;

  ConfigList m_kLogicPrefabPoolConfigList, m_kGfxPrefabPoolConfigList, m_kModelPrefabPoolConfigList,
    m_kUIPrefabPoolConfigList, m_kAudioPrefabPoolConfigList, m_kTexturePrefabPoolConfigList,
    m_kTerrainPrefabPoolConfigList, m_kXmlPrefabPoolConfigList, m_kProjectilePrefabPoolConfigList,
    m_kUnitPrefabPoolConfigList, m_kSceneChunkPrefabPoolConfigList;

private:
  struct NameHash {
    using is_transparent = void;
    size_t operator()(std::string_view kName) const { return std::hash<std::string_view>()(kName); }
  };
  using PoolMap = std::unordered_map<std::string, UT_PrefabPool, NameHash, std::equal_to<>>;
  PoolMap* FindPoolMap(PrefabType ePrefabType);
  const ConfigList* FindPoolConfig(PrefabType ePrefabType) const;
  static void _logCantAlloc(std::string_view kResName);
  std::array<PoolMap, PT_MAX_COUNT> m_kPrefabPoolMaps;

  BOOST_DESCRIBE_CLASS(UT_PrefabPoolManager, (platform::Component),
                       (m_kLogicPrefabPoolConfigList, m_kGfxPrefabPoolConfigList, m_kModelPrefabPoolConfigList,
                        m_kUIPrefabPoolConfigList, m_kAudioPrefabPoolConfigList, m_kTexturePrefabPoolConfigList,
                        m_kTerrainPrefabPoolConfigList, m_kXmlPrefabPoolConfigList, m_kProjectilePrefabPoolConfigList,
                        m_kUnitPrefabPoolConfigList, m_kSceneChunkPrefabPoolConfigList, Instance, Alloc, Dealloc),
                       (), ())
};

template<class T>
std::shared_ptr<T> UT_PrefabPoolManager::AllocShared(PrefabType ePrefabType, std::string_view kResName) {
  UT_PrefabPool* kPool = FindPool(ePrefabType, kResName);
  if (!kPool) return nullptr;
  auto kResource = kPool->AllocShared<T>();
  if (!kResource) _logCantAlloc(kResName);
  return kResource;
}

template<class T> T* UT_PrefabPoolManager::AllocComponent(PrefabType ePrefabType, std::string_view kResName) {
  platform::SceneObject* kObject = Alloc(ePrefabType, kResName);
  T* kComponent = kObject ? kObject->find<T>() : nullptr;
  if (kObject && !kComponent) Dealloc(ePrefabType, kObject);
  return kComponent;
}
