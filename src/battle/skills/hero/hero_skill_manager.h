// The fighting hero never stands on the field: he lends the player skills that are cast by hand and paid from a pool
// of magic energy. This keeps the energy, steps the cooldowns and states in the hero's skill records, and holds the
// script of each skill from the start of a fight to its end.
//
// The battle screen sets a record to SS_WAIT_USE; the selector hands the tapped point to UseSkill.
#pragma once

#include "platform/ground/basics/mathematics.h"
#include "playerdata/records/asset_hero.h"

#include <memory>
#include <vector>

class LC_GameEvent;
class LC_HeroSkill;

class LC_HeroSkillManager {
public:
  static LC_HeroSkillManager* Instance();
  void Init();
  void UpdateLogic();

  void StartMapLogic();  // every fight starts with full energy
  void EndMapLogic() { _clearFightHeroSkillLogic(); }
  void _clearFightHeroSkillLogic();
  void NotifyGameEvent(const LC_GameEvent&) {}  // no skill listens to events

  // False: nothing was paid, and the skill keeps waiting for a point.
  bool UseSkill(int iSkillTypeID, platform::Vec3 kPosition);
  float FightHeroMagicEnergy() const { return m_fFightHeroMagicEnergy; }

private:
  void _step();
  void _addSkillLogic(const LC_Asset_Hero::HeroSkillEntry& kSkill);
  std::shared_ptr<LC_HeroSkill> _findSkillLogic(int iSkillTypeID) const;
  void _updateSkillState(LC_Asset_Hero::HeroSkillEntry& kSkill) const;
  void _payForSkill(LC_Asset_Hero::HeroSkillEntry& kSkill);

  float m_fFightHeroMagicEnergy = 0;
  double m_fNextStepTime = 0;                                            // process time
  std::vector<std::shared_ptr<LC_HeroSkill>> m_kFightHeroSkillLogicMap;  // one for each skill of the hero
};
