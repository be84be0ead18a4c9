/*
 * Keeps the list of drops in a battle, from the pool and back to it. CreateDrop takes an object
 * out and lists it, Update lets each drop run and removes the picked ones, and the Destroy methods
 * return objects to the pool. A new drop still needs SetDropContent from its creator.
 */
#include "maps/drops/drop_manager.h"

#include "core/debug/debug.h"
#include "core/helpers/manager.h"
#include "core/pools/prefab_pool_manager.h"
#include "maps/drops/drop.h"
#include "platform/battlefield/body.h"

#include <algorithm>

namespace {

void GiveBack(LC_Drop* kDrop) {
  if (!kDrop) return;
  kDrop->ReUse();
  UT_PrefabPoolManager::Instance()->Dealloc(PT_LOGIC, &kDrop->object());
}

}  // namespace

LC_DropManager* LC_DropManager::Instance() { return TheManager<LC_DropManager>(); }

// This resets the ids and forgets the listed drops without returning them to the pool, so
// DestroyAllDrop belongs before it.
void LC_DropManager::Init() { *this = {}; }

void LC_DropManager::Update() {
  if (m_kDropList.empty()) return;
  const double fNow = UT_TimeManager::ProcessTime();
  // DestroyDrop erases from m_kDropList, which would invalidate the iterators of a loop over that
  // list.
  m_kDropTempList = m_kDropList;
  for (LC_Drop* kDrop : m_kDropTempList) {
    if (!kDrop) continue;
    kDrop->UpdateLogic();
    if (kDrop->CanDelete(fNow)) DestroyDrop(kDrop->m_uiID);
  }
}

LC_Drop* LC_DropManager::CreateDrop() {
  // The number moves on even if the creation fails below, so ids can have gaps.
  if (++m_uiDropID >= LC_Helper::ID_MAX_DROP) m_uiDropID = LC_Helper::ID_MIN_DROP;
  UT_PrefabPoolManager* kPools = UT_PrefabPoolManager::Instance();
  platform::SceneObject* kObject = kPools->Alloc(PT_LOGIC, "Drop");
  if (!kObject) {
    GS_Debug::LogError("Can't Load  Drop");
    return nullptr;
  }
  LC_Drop* kDrop = kObject->find<LC_Drop>();
  if (!kDrop) {
    GS_Debug::LogError("Drop have error script ");
    kPools->Dealloc(PT_LOGIC, kObject);
    return nullptr;
  }
  // A pooled body may still carry the motion of its last throw.
  if (auto* kBody = kObject->find<platform::Body>()) kBody->stopMotion();
  kDrop->m_uiID = m_uiDropID;
  kDrop->Init();
  m_kDropList.emplace_back(kDrop);
  return kDrop;
}

void LC_DropManager::DestroyDrop(uint32_t uiDropID) {
  LC_Drop* kDrop = FindDrop(uiDropID);
  if (!kDrop) return;
  std::erase_if(m_kDropList, [kDrop](const LC_Drop* kListed) { return kListed == kDrop; });
  GiveBack(kDrop);
}

// The drops stay listed here; the next Update finds them picked and removes them.
void LC_DropManager::PickAllDrop() {
  for (LC_Drop* kDrop : m_kDropList)
    if (kDrop) kDrop->StandAlone_PickDrop(/*bShowEffect=*/false);
}

void LC_DropManager::DestroyAllDrop() {
  for (LC_Drop* kDrop : std::exchange(m_kDropList, {})) GiveBack(kDrop);
}

LC_Drop* LC_DropManager::FindDrop(uint32_t uiDropID) const {
  const auto itDrop =
    std::ranges::find_if(m_kDropList, [uiDropID](const LC_Drop* kDrop) { return kDrop && kDrop->m_uiID == uiDropID; });
  return itDrop == m_kDropList.end() ? nullptr : itDrop->get();
}
