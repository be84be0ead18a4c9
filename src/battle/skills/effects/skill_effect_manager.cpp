#include "battle/skills/effects/skill_effect_manager.h"

#include "core/helpers/manager.h"

LC_SkillEffectManager* LC_SkillEffectManager::Instance() { return TheManager<LC_SkillEffectManager>(); }

platform::Routine LC_SkillEffectManager::InitAsync() { co_return; }
