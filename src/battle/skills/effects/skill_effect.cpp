#include "battle/skills/effects/skill_effect.h"

#include "battle/units/actor/actor.h"
#include "core/shared/time_manager.h"

bool LC_SkillEffect_Base::TakeCorpse(LC_Actor_Unit* kUnit) {
  if (!kUnit || !kUnit->Dead() || kUnit->CanDeleteCorpse(UT_TimeManager::ProcessTime())) return false;
  kUnit->DeleteCorpse();
  return true;
}
