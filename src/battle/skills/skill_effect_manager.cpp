/*
 * Gives access to the one manager, whose start-up routine does no work.
 */
#include "battle/skills/skill_effect_manager.h"

#include "core/manager.h"

LC_SkillEffectManager* LC_SkillEffectManager::Instance() { return TheManager<LC_SkillEffectManager>(); }

platform::Routine LC_SkillEffectManager::InitAsync() { co_return; }
