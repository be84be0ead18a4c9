#include "battle/skills/hero/hero_skill_manager.h"

#include "core/helpers/manager.h"

LC_HeroSkillManager* LC_HeroSkillManager::Instance() { return TheManager<LC_HeroSkillManager>(); }
