#include "presentation/models/pooled_model.h"

#include "core/pools/prefab_pool_manager.h"
#include "presentation/complaints.h"

using namespace platform;

void RD_PooledModel::Load(Component& kOwner, std::string_view kResName, OnArrival kOnArrival) {
  Release();
  UT_PrefabPoolManager* kPools = UT_PrefabPoolManager::Instance();
  if (!kPools || kResName.empty()) return;
  if (!kPools->FindPool(PT_MODEL, kResName)) return RD_Helper::LogErrorOnce("Can't Find Model ", kResName);

  const auto Arrive = [this, kPools, kAlive = Ref<Component>(kOwner), kOnArrival](SceneObject* kModel) {
    if (!kAlive) return kPools->Dealloc(PT_MODEL, kModel);
    m_iAsyncLoadTaskID = 0;
    m_kObject = kModel;
    kOnArrival(kModel);
  };
  m_iAsyncLoadTaskID = kPools->AsyncLoad(PT_MODEL, kResName, nullptr, Arrive);
}

void RD_PooledModel::Release() {
  UT_PrefabPoolManager* kPools = UT_PrefabPoolManager::Instance();
  if (!kPools) return;
  if (IsLoading()) kPools->UnLoadAsync(std::exchange(m_iAsyncLoadTaskID, 0));
  kPools->Dealloc(PT_MODEL, std::exchange(m_kObject, nullptr));
}
