// What the parts of the hero screen want to know of the hero who leads the troop.
#pragma once

#include "core/tables/unit_tables.h"
#include "playerdata/records/asset_hero.h"
#include "ui/framework/watch.h"
#include "ui/framework/widgets/emblem.h"

#include <optional>

namespace LeadingHero {

const LC_Asset_Hero::HeroEntry* Entry();  // none: the player has no hero
int TypeID();
std::optional<int> SkillLevel(int iHeroSkillTypeID);
int FreeMagicForce();  // of the world's, what this hero's skills do not hold
void WatchSkills(UI_Watch& kWatch, float fInterval);

}  // namespace LeadingHero

const CF_HeroSkillConfig::DataEntry* FindHeroSkill(int iHeroSkillTypeID, int iLevel);
// Picture and name come from the row of level 0; the level gives the colour, as a rank would.
void ShowHeroSkill(UI_Emblem& kEmblem, const CF_HeroSkillConfig::DataEntry& kBase, int iLevel);
