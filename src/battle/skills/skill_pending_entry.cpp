#include "battle/skills/skill_pending_entry.h"

void LC_SkillPendingEntry::ReUse() {
  m_eSkillStateType = LC_StateDefine::ST_NONE;
  m_kSkillTargetUnitIDs.clear();
  m_kSkillLocations.clear();
  m_fExpireTime = 0;
}

LC_Actor_Unit* LC_SkillPendingEntry::GetFirstTargetUnit() const { return nullptr; }  // PENDING(skills)
