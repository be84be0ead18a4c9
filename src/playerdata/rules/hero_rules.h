// Hero levels come from experience, 0 to HERO_MAX_LEVEL; a hero's skill levels bind magic force of the world.
#pragma once

#include <cstdint>

namespace LC_Helper {

int ComputeHeroLevel(int iHeroTypeID, uint32_t uiHeroEXP);
int GetFightHeroLevel();                                       // 0 without a hero
uint32_t GetHeroLevelMaxEXP(int iHeroTypeID, int iHeroLevel);  // at which the hero reaches the level
int ComputeHeroSkillLevelUpAccumulateCost(int iHeroSkillTypeID, int iHeroSkillLevel);

}  // namespace LC_Helper
