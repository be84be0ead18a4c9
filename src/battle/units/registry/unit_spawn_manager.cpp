#include "battle/units/registry/unit_spawn_manager.h"

#include "battle/units/registry/unit_registry.h"
#include "core/helpers/manager.h"
#include "platform/ground/basics/random.h"
#include "platform/ground/description/class_registration.h"

#include <algorithm>

PLATFORM_CLASS(LC_UnitSpawnManager)

namespace {
constexpr float LANE_WAIT = 0.1f;
}

LC_UnitSpawnManager* LC_UnitSpawnManager::Instance() { return FindManager<LC_UnitSpawnManager>("LC_UnitSpawnManager"); }

void LC_UnitSpawnManager::Init(int iLaneCount) {
  platform::stopRoutines(*this);
  m_kUnitSpawnTaskPool.Init([] { return std::make_shared<UnitSpawnTask>(); });
  m_kUnitSpawnTaskLists.assign(iLaneCount, {});
  m_iWaitSpawnUnitCount = 0;
  for (size_t iLane = 0; iLane < m_kUnitSpawnTaskLists.size(); ++iLane)
    platform::start(*this, _processUnFinishSpawnTask(iLane));
}

void LC_UnitSpawnManager::AddUnitSpawnTask(int iUnitTypeID, std::shared_ptr<LC_Helper::UnitSpawnConfig> kSpawnConfig,
                                           int iUnitCount, platform::Vec3 kSpawnPosition,
                                           UnitSpawnCallBack kSpawnCallBack) {
  if (iUnitCount < 1 || !kSpawnConfig || m_kUnitSpawnTaskLists.empty()) return;
  TaskRef kTask = m_kUnitSpawnTaskPool.Alloc();
  *kTask = {iUnitTypeID, std::move(kSpawnConfig), iUnitCount, kSpawnPosition, std::move(kSpawnCallBack)};
  m_iWaitSpawnUnitCount += iUnitCount;
  _addToUnFinishTaskList(std::move(kTask));
}

void LC_UnitSpawnManager::_addToUnFinishTaskList(TaskRef kTask) {
  const auto kLane = std::ranges::min_element(m_kUnitSpawnTaskLists, {}, &std::deque<TaskRef>::size);
  kLane->push_back(std::move(kTask));
}

void LC_UnitSpawnManager::Clear() {
  for (auto& kLane : m_kUnitSpawnTaskLists) kLane.clear();
  m_iWaitSpawnUnitCount = 0;
}

int LC_UnitSpawnManager::GetWaitSpawnUnitCountWithCondition(int iCondition_UnitTypeID, int iCondition_UnitFactionType,
                                                            int iCondition_UnitFactionGroupType,
                                                            int iCondition_UnitTagType) const {
  const UnitCondition kCondition{iCondition_UnitTypeID, iCondition_UnitFactionType, iCondition_UnitFactionGroupType,
                                 iCondition_UnitTagType};
  int iCount = 0;
  for (const auto& kLane : m_kUnitSpawnTaskLists)
    for (const TaskRef& kTask : kLane) {
      const LC_Helper::UnitSpawnConfig& kConfig = *kTask->m_kUnitSpawnConfig;
      if (kCondition.Matches(kTask->m_iUnitTypeID, kConfig.m_eFactionType, kConfig.m_eTagType))
        iCount += kTask->m_iUnitCount;
    }
  return iCount;
}

// After a spawn a lane waits twice.
platform::Routine LC_UnitSpawnManager::_processUnFinishSpawnTask(size_t iLane) {
  for (;;) {
    if (!m_kUnitSpawnTaskLists[iLane].empty()) {
      _spawnNextUnit(iLane);
      co_await platform::seconds(LANE_WAIT);
    }
    co_await platform::seconds(LANE_WAIT);
  }
}

void LC_UnitSpawnManager::_spawnNextUnit(size_t iLane) {
  std::deque<TaskRef>& kLane = m_kUnitSpawnTaskLists[iLane];
  const TaskRef kTask = kLane.front();
  const platform::Vec2 kOffset = platform::gameRandom().inDisc();
  const platform::Vec3 kPoint = kTask->m_kSpawnPosition + platform::Vec3{kOffset.x, 0, kOffset.y};
  LC_Actor_Unit* kUnit = LC_Helper::SpawnUnit(kTask->m_iUnitTypeID, *kTask->m_kUnitSpawnConfig, kPoint);
  if (kUnit && kTask->m_kSpawnCallBack) kTask->m_kSpawnCallBack(kUnit);

  // Whoever heard of the new unit may have cleared the queue. A unit that failed is not tried again.
  if (kLane.empty() || kLane.front() != kTask) return;
  --m_iWaitSpawnUnitCount;
  if (--kTask->m_iUnitCount > 0) return;
  kLane.pop_front();
  kTask->ReUse();
  m_kUnitSpawnTaskPool.Dealloc(kTask);
}
