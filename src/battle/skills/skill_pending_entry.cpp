#include "battle/skills/skill_pending_entry.h"

#include "battle/units/registry/unit_registry.h"

void LC_SkillPendingEntry::ReUse() {
  m_eSkillStateType = LC_StateDefine::ST_NONE;
  m_kSkillTargetUnitIDs.clear();
  m_kSkillLocations.clear();
  m_fExpireTime = 0;
  m_iEndsOfWay = 0;
}

LC_Actor_Unit* LC_SkillPendingEntry::GetFirstTargetUnit() const {
  if (m_kSkillTargetUnitIDs.empty()) return nullptr;
  return LC_ActorManager_Unit::Instance()->FindUnit(m_kSkillTargetUnitIDs.front());
}
