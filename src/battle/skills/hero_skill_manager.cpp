/*
 * Instance() asks TheManager for the manager of this type.
 */
#include "battle/skills/hero_skill_manager.h"

#include "core/manager.h"

LC_HeroSkillManager* LC_HeroSkillManager::Instance() { return TheManager<LC_HeroSkillManager>(); }
