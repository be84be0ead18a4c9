/*
 * Reads the fighting hero out of the player's records on each call and keeps no copy, so callers
 * see the present state. Level and free force both go through Entry, which may be null.
 */
#include "ui/meta/hero/leading_hero.h"

#include "core/tables/game_data_lookup.h"
#include "playerdata/records/asset_manager.h"
#include "ui/framework/sprite_manager.h"

const LC_Asset_Hero::HeroEntry* LeadingHero::Entry() { return Player().m_kAsset_Hero.GetFightHeroEntry(); }

int LeadingHero::TypeID() { return Player().m_kAsset_Hero.FightHeroTypeID(); }

std::optional<int> LeadingHero::SkillLevel(int iHeroSkillTypeID) {
  // Having no hero and not having the skill give the same empty answer, which stays distinct from
  // level 0.
  const auto kSkill = Entry() ? Entry()->GetHeroSkillEntry(iHeroSkillTypeID) : nullptr;
  return kSkill ? std::optional(kSkill->m_iSkillLevel) : std::nullopt;
}

int LeadingHero::FreeMagicForce() {
  // With 100 in the world and 30 used, 70 are free; without a hero all 100 are.
  return Player().m_kAsset_WorldArea.WorldMagicForce() - (Entry() ? Entry()->m_iUsedMagicForce : 0);
}

void LeadingHero::WatchSkills(UI_Watch& kWatch, float fInterval) {
  kWatch.Start(fInterval).Add(LC_SemaphoreManager::ST_ASSET_HERO_ENTRY, TypeID());
}

const CF_HeroSkillConfig::DataEntry* FindHeroSkill(int iHeroSkillTypeID, int iLevel) {
  return LC_DBHelper::Instance().GetHeroSkillConfigEntry(iHeroSkillTypeID, iLevel);
}

void ShowHeroSkill(UI_Emblem& kEmblem, const CF_HeroSkillConfig::DataEntry& kBase, int iLevel) {
  kEmblem.Show({.m_kIcon = UI_SpriteManager::Instance()->LoadAtlasSprite("SkillIcon", kBase._kIconPath),
                .m_iRank = iLevel,
                .m_kName = kBase._kName});
  kEmblem.ShowLevel(iLevel);
}
