/*
 * Finds the pool for a kind and a name, and passes requests on to it. Init turns the authored
 * lists, one per kind, into one map of pools per kind, and must run before anything is allocated.
 * Alloc and Dealloc work at once, while AsyncLoad and UnLoadAsync go through the queue of the
 * async load manager, which comes back to FindPool for its pool. checkContent tests the same lists
 * without needing the pools.
 */
#include "core/pools/prefab_pool_manager.h"

#include "core/helpers/manager.h"
#include "core/pools/async_load_manager.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/description/element.h"
#include "platform/ground/system/files.h"
#include "platform/ground/system/log.h"
#include "platform/picture/texture.h"
#include "platform/sound/sound.h"

#include <unordered_set>

PLATFORM_ENUM(PrefabType)
PLATFORM_CLASS(UT_PrefabPoolManager)
PLATFORM_CLASS(UT_PrefabPoolManager::PrefabPoolConfig)

namespace {

void LogError(std::string kText, std::string_view kName) {
  platform::logMessage(platform::LogKind::error, kText.append(kName));
}

// Loads the resource as the type its kind is used as. The three kinds named here are those that
// UsesInstances excludes; the rest must be object templates.
bool IsThere(PrefabType ePrefabType, std::string_view kPath) {
  switch (ePrefabType) {
    case PT_AUDIO: return platform::load<platform::Sound>(kPath) != nullptr;
    case PT_TEXTURE: return platform::load<platform::Texture>(kPath) != nullptr;
    case PT_XML: return platform::load<platform::XmlFile>(kPath) != nullptr;
    default: return platform::load<platform::ObjectTemplate>(kPath) != nullptr;
  }
}

// The list with each folder replaced by what lies in it.
UT_PrefabPoolManager::ConfigList WithFoldersListed(const UT_PrefabPoolManager::ConfigList& kAuthored) {
  UT_PrefabPoolManager::ConfigList kList;
  for (const auto& kConfig : kAuthored) {
    if (kConfig.m_kFolder.empty()) {
      kList.push_back(kConfig);
      continue;
    }
    for (const auto& kFile : platform::filesIn(platform::packageFolder() + "/" + kConfig.m_kFolder)) {
      // The resource is named after the file without its extension. A file "wolf.dat" in the
      // folder "models" gives the name "wolf" and the path "models/wolf", so two files that differ
      // only in their extension become twins.
      const std::string kName = kFile.stem();
      // Entries without an extension, such as plain subfolders, are passed over, so the listing
      // goes one level deep.
      if (kFile.has_extension()) kList.push_back({kName, kConfig.m_kFolder + "/" + kName});
    }
  }
  return kList;
}

}  // namespace

UT_PrefabPoolManager* UT_PrefabPoolManager::Instance() {
  return FindManager<UT_PrefabPoolManager>("UT_PrefabPoolManager");
}

// Gives null only for a value that is not a real kind. Init and checkContent stay below
// PT_MAX_COUNT and therefore use the result without a test. A new kind needs its case here, or
// both would run into null.
const UT_PrefabPoolManager::ConfigList* UT_PrefabPoolManager::FindPoolConfig(PrefabType ePrefabType) const {
  switch (ePrefabType) {
    case PT_LOGIC: return &m_kLogicPrefabPoolConfigList;
    case PT_GFX: return &m_kGfxPrefabPoolConfigList;
    case PT_MODEL: return &m_kModelPrefabPoolConfigList;
    case PT_UI: return &m_kUIPrefabPoolConfigList;
    case PT_AUDIO: return &m_kAudioPrefabPoolConfigList;
    case PT_TEXTURE: return &m_kTexturePrefabPoolConfigList;
    case PT_TERRAIN: return &m_kTerrainPrefabPoolConfigList;
    case PT_XML: return &m_kXmlPrefabPoolConfigList;
    case PT_PROJECTILE: return &m_kProjectilePrefabPoolConfigList;
    case PT_UNIT: return &m_kUnitPrefabPoolConfigList;
    case PT_SCENE_CHUNK: return &m_kSceneChunkPrefabPoolConfigList;
    case PT_MAX_COUNT: break;
  }
  LogError("Can't Find Pool Config List : ", platform::enumText(ePrefabType));
  return nullptr;
}

void UT_PrefabPoolManager::Init() {
  for (int i = 0; i < PT_MAX_COUNT; ++i) {
    const auto eType = static_cast<PrefabType>(i);
    PoolMap& kMap = m_kPrefabPoolMaps[i];
    // Destroys the old pools, and with them every pointer that FindPool gave out. Load tasks keep
    // such a pointer over several frames, so Init must not run again while any are under way.
    kMap.clear();
    for (const PrefabPoolConfig& kConfig : WithFoldersListed(*FindPoolConfig(eType)))  // of twins the first stays
      kMap.try_emplace(kConfig.m_kResName, kConfig.m_kResName, kConfig.m_kResPathName, eType);
  }
}

UT_PrefabPoolManager::PoolMap* UT_PrefabPoolManager::FindPoolMap(PrefabType ePrefabType) {
  // Guards the array index, since an enum value may come from a cast and lie outside the range.
  if (ePrefabType >= 0 && ePrefabType < PT_MAX_COUNT) return &m_kPrefabPoolMaps[ePrefabType];
  LogError("Can't Find Pool Map : ", platform::enumText(ePrefabType));
  return nullptr;
}

// An unknown name gives null without a log entry, so callers can use this to ask whether a
// resource exists; only a bad kind is logged.
UT_PrefabPool* UT_PrefabPoolManager::FindPool(PrefabType ePrefabType, std::string_view kResName) {
  PoolMap* kMap = FindPoolMap(ePrefabType);
  if (!kMap) return nullptr;
  const auto kFound = kMap->find(kResName);
  return kFound == kMap->end() ? nullptr : &kFound->second;
}

void UT_PrefabPoolManager::_logCantAlloc(std::string_view kResName) { LogError("Can't Alloc : ", kResName); }

platform::SceneObject* UT_PrefabPoolManager::Alloc(PrefabType ePrefabType, std::string_view kResName,
                                                   platform::SceneObject* kParent, bool bAutoActive) {
  UT_PrefabPool* kPool = FindPool(ePrefabType, kResName);
  // No message is logged for an unknown name here, only for a pool that could not supply an
  // object.
  if (!kPool) return nullptr;
  platform::SceneObject* kObject = kPool->Alloc(kParent, bAutoActive);
  if (!kObject) _logCantAlloc(kResName);
  return kObject;
}

// The object itself tells its pool: "Wolf|7" has its bar at position 4, so the pool "Wolf" takes
// it back. An object without a bar in its name is left alone, neither parked nor destroyed.
void UT_PrefabPoolManager::Dealloc(PrefabType ePrefabType, platform::SceneObject* kObject) {
  if (!kObject || !FindPoolMap(ePrefabType)) return;
  // This view looks into the object's own name, which the pool's Dealloc may rewrite, so it must
  // not be read after that call.
  const std::string_view kName = kObject->name;
  const size_t iEnd = kName.find('|');
  if (iEnd == kName.npos) return;
  if (UT_PrefabPool* kPool = FindPool(ePrefabType, kName.substr(0, iEnd))) kPool->Dealloc(kObject);
  else LogError("Can't Find Pool  : ", kName.substr(0, iEnd));
}

// Returns the number that UnLoadAsync takes, or 0 for an empty name. The callback gets null if the
// load fails, and is not called at all for an unknown name.
int UT_PrefabPoolManager::AsyncLoad(PrefabType ePrefabType, std::string_view kResName, platform::SceneObject* kParent,
                                    std::function<void(platform::SceneObject*)> kCallback) {
  return UT_AsyncLoadManager::Instance()->Enqueue(ePrefabType, kResName, kParent, std::move(kCallback));
}

void UT_PrefabPoolManager::UnLoadAsync(int iAsyncLoadTaskID) {
  UT_AsyncLoadManager::Instance()->Dequeue(iAsyncLoadTaskID);
}

std::string UT_PrefabPoolManager::GetPrefabResPath(PrefabType ePrefabType, std::string_view kResName) {
  // An empty name means no resource and gives an empty path without an error.
  if (kResName.empty()) return {};
  if (const UT_PrefabPool* kPool = FindPool(ePrefabType, kResName)) return kPool->ResPath();
  LogError("Can't Find Pool  : ", kResName);
  return {};
}

// Destroys the parked objects of all pools of the kind. Those handed out stay, and with
// bUnloadPrefab they also keep the template of their pool loaded.
void UT_PrefabPoolManager::ReleaseMemory(PrefabType ePrefabType, bool bUnloadPrefab) {
  if (PoolMap* kMap = FindPoolMap(ePrefabType))
    for (auto& [kName, kPool] : *kMap) kPool.ReleaseMemory(bUnloadPrefab);
}

// Reports each fault through kTell and goes on, so one run shows them all. It loads every listed
// resource to see that it is there, which makes it slow on large lists.
void UT_PrefabPoolManager::checkContent(const platform::TellFault& kTell) const {
  for (int i = 0; i < PT_MAX_COUNT; ++i) {
    std::unordered_set<std::string> kNames;
    for (const auto& [kName, kPath, kFolder] : WithFoldersListed(*FindPoolConfig(static_cast<PrefabType>(i)))) {
      // Init keeps only the first of two equal names, so the second resource could never be
      // reached.
      if (!kNames.insert(kName).second) kTell("two resources of one kind are named \"" + kName + "\"");
      // A bar inside a name would break Dealloc: an instance of "a|b" would be cut at the first
      // bar and sent to the pool "a".
      if (kName.empty() || kName.find_first_of("|/") != kName.npos) kTell("\"" + kName + "\" cannot name a resource");
      if (!IsThere(static_cast<PrefabType>(i), kPath)) kTell("there is no resource \"" + kPath + "\"");
    }
  }
}
