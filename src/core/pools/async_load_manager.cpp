/*
 * Spreads the loading of models over frames. Enqueue appends a waiting task, and OnUpdate moves
 * the tasks at the head of the queue on by one step per frame. StartTask ends a task at once if
 * its pool has a free instance or if there is no such pool; otherwise a load begins and UpdateTask
 * watches it. Ended tasks stay in the queue until OnUpdate next comes to them and removes them.
 */
#include "core/pools/async_load_manager.h"

#include "core/debug/debug.h"
#include "core/device/device_information.h"
#include "core/helpers/manager.h"
#include "core/pools/prefab_pool_manager.h"

void UT_AsyncLoadTask::InitTask(int iTaskID, PrefabType ePrefabType, std::string_view kResName,
                                platform::SceneObject* kParent, Callback kLoadCallback) {
  *this = {};
  m_iTaskID = iTaskID;
  m_ePrefabType = ePrefabType;
  m_kResName = kResName;
  m_kParent = kParent;
  m_kOnLoadCallback = std::move(kLoadCallback);
}

void UT_AsyncLoadTask::StartTask() {
  UT_PrefabPoolManager* kManager = UT_PrefabPoolManager::Instance();
  m_kPrefabPool = kManager ? kManager->FindPool(m_ePrefabType, m_kResName) : nullptr;
  if (!m_kPrefabPool) {
    GS_Debug::LogError("Can not found prefab pool,Type:", platform::enumText(m_ePrefabType), "|ResName:", m_kResName);
    m_eAsyncLoadState = ALS_DISPOSE;
    return;
  }
  // A free instance finishes the task inside this call, callback included, so no request is ever
  // made for it.
  if (platform::SceneObject* kFree = m_kPrefabPool->AllocFormDeactive(true)) return _finishCallback(kFree);
  m_kResourcesAsyncRequest = platform::loadAsync<platform::ObjectTemplate>(m_kPrefabPool->ResPath());
  m_eAsyncLoadState = ALS_LOADING;
}

void UT_AsyncLoadTask::UpdateTask() {
  if (m_eAsyncLoadState != ALS_LOADING && m_eAsyncLoadState != ALS_CANCEL) return;
  // A missing request counts as done. That happens when a callback dequeues its own task after a
  // free instance was found: the task is then cancelled without ever having loaded.
  if (m_kResourcesAsyncRequest && !m_kResourcesAsyncRequest->done()) return;
  // A cancelled task sits out its load and is then dropped, with no copy made and no callback.
  if (m_eAsyncLoadState != ALS_LOADING) {
    m_eAsyncLoadState = ALS_DISPOSE;
    return;
  }
  const platform::ObjectTemplateRef kLoaded = m_kResourcesAsyncRequest->result();
  // A failed load still finishes the task and hands null to the callback, which has to cope with
  // it.
  _finishCallback(kLoaded ? m_kPrefabPool->Instance(*kLoaded) : nullptr);
}

void UT_AsyncLoadTask::_finishCallback(platform::SceneObject* kResult) {
  if (kResult && m_kParent) kResult->placeUnder(m_kParent);
  // Set before the callback runs: a task that still counted as waiting would be erased from the
  // queue if its callback dequeued it, and OnUpdate would then skip the task that moved up.
  m_eAsyncLoadState = ALS_FINISH;
  if (m_kOnLoadCallback) m_kOnLoadCallback(kResult);
}

UT_AsyncLoadManager* UT_AsyncLoadManager::Instance() { return TheManager<UT_AsyncLoadManager>(); }

void UT_AsyncLoadManager::Init() {
  m_kAsyncLoadTaskQueue.clear();
  switch (UT_DeviceInformation::Instance()->DeviceQualityLevel()) {
    case UT_DeviceInformation::DQM_LOW: m_iMaxQueueNumber = 3; break;
    case UT_DeviceInformation::DQM_NORMAL: m_iMaxQueueNumber = 5; break;
    case UT_DeviceInformation::DQM_HIGHT: m_iMaxQueueNumber = 10; break;
  }
}

int UT_AsyncLoadManager::Enqueue(PrefabType ePrefabType, std::string_view kResName, platform::SceneObject* kParent,
                                 UT_AsyncLoadTask::Callback kLoadCallback) {
  // Task numbers start at 1, so 0 stands for no task and Dequeue ignores it.
  if (kResName.empty()) return 0;
  auto kTask = std::make_shared<UT_AsyncLoadTask>();
  kTask->InitTask(++m_iLastTaskID, ePrefabType, kResName, kParent, std::move(kLoadCallback));
  m_kAsyncLoadTaskQueue.push_back(std::move(kTask));
  return m_iLastTaskID;
}

UT_AsyncLoadTask* UT_AsyncLoadManager::FindAsyncLoadTask(int iAsyncLoadTaskID) const {
  for (const auto& kTask : m_kAsyncLoadTaskQueue)
    if (kTask->m_iTaskID == iAsyncLoadTaskID) return kTask.get();
  return nullptr;
}

void UT_AsyncLoadManager::Dequeue(int iAsyncTaskID) {
  UT_AsyncLoadTask* kFound = FindAsyncLoadTask(iAsyncTaskID);
  if (!kFound) return;
  // A task that has begun is only marked here; OnUpdate removes it later.
  if (kFound->m_eAsyncLoadState != ALS_WAIT) return kFound->CancelTask();
  std::erase_if(m_kAsyncLoadTaskQueue, [&](const auto& kTask) { return kTask.get() == kFound; });
}

// Callbacks may enqueue and dequeue: what they take out still waits, so it stands behind the present position.
void UT_AsyncLoadManager::OnUpdate() {
  for (size_t i = 0; i < m_kAsyncLoadTaskQueue.size() && i < m_iMaxQueueNumber;) {
    // The copy keeps the task alive while its callback changes the queue.
    const std::shared_ptr<UT_AsyncLoadTask> kTask = m_kAsyncLoadTaskQueue[i];
    const AsyncLoadState eState = kTask->m_eAsyncLoadState;
    if (eState == ALS_FINISH || eState == ALS_DISPOSE) {
      // The next task moves up to position i, so i stays. With a limit of 3 and a queue of one
      // finished task and three others, the finished one goes and all three others get their turn
      // in this frame.
      m_kAsyncLoadTaskQueue.erase(m_kAsyncLoadTaskQueue.begin() + static_cast<std::ptrdiff_t>(i));
      continue;
    }
    if (eState == ALS_WAIT) kTask->StartTask();
    else kTask->UpdateTask();
    ++i;
  }
}
