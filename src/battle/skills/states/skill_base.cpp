// PENDING(skills)
#include "battle/skills/states/skill_base.h"

void LC_Skill_Base::StateStart(LC_StateMachine_Base&, float, float) {}
LC_State_Base::StateProcessResult LC_Skill_Base::StateProcess(LC_StateMachine_Base&, float, float, float) {
  return PROCESS_FINISH;
}
bool LC_Skill_Base::IsInCD(float, float) const { return false; }
float LC_Skill_Base::GetSkillLeftCD(float, float) const { return 0; }
