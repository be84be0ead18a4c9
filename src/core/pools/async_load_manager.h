// Models that must not stall a frame are asked for here. A request first takes a free instance from its pool; only
// without one is the resource loaded in the background and copied. The tasks at the head of the queue are worked on
// each frame, more of them on a faster device, in the order of their requests.
#pragma once

#include "core/pools/prefab_pool.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

enum AsyncLoadState : int {
  ALS_WAIT,
  ALS_LOADING,
  ALS_FINISH,  // the result was handed over
  ALS_CANCEL,  // withdrawn, its load still runs
  ALS_DISPOSE  // over without a result
};

class UT_AsyncLoadTask {
public:
  using Callback = std::function<void(platform::SceneObject*)>;

  void InitTask(int iTaskID, PrefabType ePrefabType, std::string_view kResName, platform::SceneObject* kParent,
                Callback kLoadCallback);  // it waits, whatever it did before
  void StartTask();
  void UpdateTask();
  void CancelTask() { m_eAsyncLoadState = ALS_CANCEL; }

  int m_iTaskID = 0;
  PrefabType m_ePrefabType = PT_LOGIC;
  std::string m_kResName;
  platform::Ref<platform::SceneObject> m_kParent;
  AsyncLoadState m_eAsyncLoadState = ALS_WAIT;
  Callback m_kOnLoadCallback;

private:
  void _finishCallback(platform::SceneObject* kResult);
  UT_PrefabPool* m_kPrefabPool = nullptr;
  std::shared_ptr<platform::ResourceRequest<platform::ObjectTemplate>> m_kResourcesAsyncRequest;
};

class UT_AsyncLoadManager {
public:
  static UT_AsyncLoadManager* Instance();
  void Init();
  int Enqueue(PrefabType ePrefabType, std::string_view kResName, platform::SceneObject* kParent,
              UT_AsyncLoadTask::Callback kLoadCallback);
  void Dequeue(int iAsyncTaskID);  // no callback from now on
  UT_AsyncLoadTask* FindAsyncLoadTask(int iAsyncLoadTaskID) const;
  void OnUpdate();

private:
  std::vector<std::shared_ptr<UT_AsyncLoadTask>> m_kAsyncLoadTaskQueue;
  size_t m_iMaxQueueNumber = 5;  // positions of the queue that are worked on each frame
  int m_iLastTaskID = 0;
};
