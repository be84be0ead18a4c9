// A request to use a skill. Whoever wants a unit to use one fills a request and queues it on the unit; the running
// skill then reads its targets from it.
//
// Queue and skill share the request with its producer (std::shared_ptr), who may refill it at any time: read it anew
// whenever it is needed.
#pragma once

#include "core/states/state_types.h"
#include "platform/ground/basics/mathematics.h"

#include <cstdint>
#include <vector>

class LC_Actor_Unit;

class LC_SkillPendingEntry {
public:
  void ReUse();
  void AddSkillTargetUnitID(uint32_t uiUnitID) { m_kSkillTargetUnitIDs.push_back(uiUnitID); }
  void AddSkillTargetLocation(platform::Vec3 kPosition) { m_kSkillLocations.push_back(kPosition); }
  LC_Actor_Unit* GetFirstTargetUnit() const;  // none when that unit is gone, whatever the other ids

  LC_StateDefine::StateType m_eSkillStateType{};
  std::vector<uint32_t> m_kSkillTargetUnitIDs;  // the first is the main target
  std::vector<platform::Vec3> m_kSkillLocations;
  double m_fExpireTime = 0;  // on the process clock: later the queue drops the request
  int m_iEndsOfWay = 0;      // how often its unit's way there has ended too early
};
