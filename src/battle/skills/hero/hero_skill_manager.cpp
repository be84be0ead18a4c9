#include "battle/skills/hero/hero_skill_manager.h"

#include "core/helpers/manager.h"

LC_HeroSkillManager* LC_HeroSkillManager::Instance() { return TheManager<LC_HeroSkillManager>(); }

// PENDING(skills)
void LC_HeroSkillManager::Init() {}
void LC_HeroSkillManager::UpdateLogic() {}
void LC_HeroSkillManager::StartMapLogic() { m_fFightHeroMagicEnergy = 100; }
void LC_HeroSkillManager::_clearFightHeroSkillLogic() {}
bool LC_HeroSkillManager::UseSkill(int, platform::Vec3) { return false; }
