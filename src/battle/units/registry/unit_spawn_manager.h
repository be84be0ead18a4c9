// Spreads the appearance of many units over time. Each task goes to the lane with the fewest; a lane serves its tasks
// in order and spawns one unit every 0.2 s, somewhere within 1 of the task's point.
#pragma once

#include "battle/units/rules/unit_spawning.h"
#include "core/pools/memory_pool.h"
#include "platform/ground/objects/routine.h"

#include <deque>
#include <functional>
#include <memory>
#include <vector>

class LC_UnitSpawnManager : public platform::Component {
public:
  using UnitSpawnCallBack = std::function<void(LC_Actor_Unit*)>;  // for each unit that was made, once it stands

  static LC_UnitSpawnManager* Instance();
  void Init(int iLaneCount);
  // The configuration stays the caller's too: a change applies to the units that still wait.
  void AddUnitSpawnTask(int iUnitTypeID, std::shared_ptr<LC_Helper::UnitSpawnConfig> kSpawnConfig, int iUnitCount,
                        platform::Vec3 kSpawnPosition, UnitSpawnCallBack kSpawnCallBack = {});
  void Clear();
  int GetWaitSpawnUnitCount() const { return m_iWaitSpawnUnitCount; }
  int GetWaitSpawnUnitCountWithCondition(int iCondition_UnitTypeID, int iCondition_UnitFactionType,
                                         int iCondition_UnitFactionGroupType, int iCondition_UnitTagType) const;

private:
  struct UnitSpawnTask {
    int m_iUnitTypeID = 0;
    std::shared_ptr<LC_Helper::UnitSpawnConfig> m_kUnitSpawnConfig;
    int m_iUnitCount = 0;  // still to spawn
    platform::Vec3 m_kSpawnPosition;
    UnitSpawnCallBack m_kSpawnCallBack;
    void ReUse() { *this = {}; }
  };
  using TaskRef = std::shared_ptr<UnitSpawnTask>;

  void _addToUnFinishTaskList(TaskRef kTask);
  platform::Routine _processUnFinishSpawnTask(size_t iLane);
  void _spawnNextUnit(size_t iLane);

  UT_MemoryPool<TaskRef> m_kUnitSpawnTaskPool;
  std::vector<std::deque<TaskRef>> m_kUnitSpawnTaskLists;
  int m_iWaitSpawnUnitCount = 0;

  BOOST_DESCRIBE_CLASS(LC_UnitSpawnManager, (platform::Component),
                       (Instance, AddUnitSpawnTask, Clear, GetWaitSpawnUnitCount, GetWaitSpawnUnitCountWithCondition),
                       (), ())
};
