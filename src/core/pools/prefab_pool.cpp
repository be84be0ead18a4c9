/*
 * Keeps the copies of one template and lends them out again. Alloc prefers a parked object and
 * otherwise copies the template; Dealloc parks what comes back. m_kInstances knows each object by
 * its address with a free flag, while m_kDeactiveInstanceList holds the order of return, and both
 * must change together.
 */
#include "core/pools/prefab_pool.h"

#include "maps/world/world_manager.h"
#include "platform/ground/system/log.h"

UT_PrefabPool::UT_PrefabPool(std::string kPrefabResName, std::string kPrefabResPath, PrefabType eResType)
  : m_kPrefabResName(std::move(kPrefabResName)),
    m_kInstanceName(m_kPrefabResName + "|"),
    m_kPrefabResPath(std::move(kPrefabResPath)),
    m_eResType(eResType) {}

platform::SceneObject* UT_PrefabPool::Alloc(platform::SceneObject* kParent, bool bAutoActive) {
  platform::SceneObject* kObject = _takeFree();
  if (kObject) {
    kObject->placeUnder(kParent);
  } else {
    // The first load blocks the caller; afterwards the template is kept. After a failed load the
    // pointer stays empty, so the next call tries again.
    if (!m_kPrefabObject) m_kPrefabObject = platform::load<platform::ObjectTemplate>(m_kPrefabResPath);
    kObject = m_kPrefabObject ? Instance(*m_kPrefabObject) : nullptr;
    if (kObject && bAutoActive) kObject->placeUnder(kParent);
  }
  if (kObject && bAutoActive) kObject->switchTo(true);
  return kObject;
}

platform::SceneObject* UT_PrefabPool::AllocFormDeactive(bool bAutoActive) {
  platform::SceneObject* kObject = _takeFree();
  if (kObject && bAutoActive) kObject->switchTo(true);
  return kObject;
}

platform::SceneObject* UT_PrefabPool::_takeFree() {
  while (!m_kDeactiveInstanceList.empty()) {
    const platform::Ref<platform::SceneObject> kObject = std::move(m_kDeactiveInstanceList.front());
    m_kDeactiveInstanceList.erase(m_kDeactiveInstanceList.begin());  // a queue would allocate as it moves on
    if (kObject) {
      m_kInstances[kObject].m_bFree = false;
      return kObject;
    }
    platform::logMessage(platform::LogKind::error, "NULL Instance");  // destroyed while it was parked
  }
  return nullptr;
}

platform::SceneObject* UT_PrefabPool::Instance(const platform::ObjectTemplate& kObj) {
  platform::SceneObject* kObject = platform::copyObject(kObj);
  if (!kObject) return nullptr;
  kObject->name = m_kInstanceName;
  // Objects can be destroyed outside the pool. Sweeping their entries at each new copy keeps the
  // map from growing without end.
  std::erase_if(m_kInstances, [](const auto& kEntry) { return !kEntry.second.m_kInstance; });
  m_kInstances[kObject] = {kObject, false};
  return kObject;
}

void UT_PrefabPool::Dealloc(platform::SceneObject* kObject) {
  if (!kObject) return platform::logMessage(platform::LogKind::error, "Dealloc NULL Object");
  if (!UsesInstances(m_eResType)) return;
  // An object that is not yet known gets an entry here and belongs to the pool from now on.
  Entry& kEntry = m_kInstances[kObject];
  // The reference is compared as well as the flag, because a new object may lie at the address of
  // a destroyed one. The old entry's free flag would otherwise look like a second return.
  if (kEntry.m_kInstance.get() == kObject && kEntry.m_bFree)
    return platform::logMessage(platform::LogKind::error, "Dealloc Twice : " + m_kPrefabResName);
  kEntry = {kObject, true};
  // The manager finds the pool by the text before the bar, so a name such as "Wolf|7" goes back to
  // "Wolf|" for the next user.
  if (kObject->name != m_kInstanceName) kObject->name = m_kInstanceName;  // users write behind the "|"
  const LC_WorldManager* kWorld = LC_WorldManager::Instance();
  kObject->placeUnder(kWorld ? kWorld->m_kPoolNode.get() : nullptr);
  kObject->switchTo(false);
  m_kDeactiveInstanceList.push_back(kObject);
}

void UT_PrefabPool::ReleaseMemory(bool bUnloadPrefab) {
  for (const auto& kObject : m_kDeactiveInstanceList)
    if (kObject) platform::destroy(*kObject);
  m_kDeactiveInstanceList.clear();
  std::erase_if(m_kInstances, [](const auto& kEntry) { return !kEntry.second.m_kInstance; });
  // The template and the shared resource are let go only when no living instance is left, so
  // objects still in use keep them loaded.
  if (!bUnloadPrefab || !m_kInstances.empty()) return;
  m_kPrefabObject.reset();
  m_kSharedResource.reset();
}
