// The player's heroes, their experience and skills, and the one that leads the troop. Levels, used magic force,
// cooldown and magic cost are derived and never saved. Cooldown left and state of a skill belong to the battle, which
// keeps these entries.
#pragma once

#include "platform/ground/basics/ordered_map.h"
#include "playerdata/records/asset_base.h"

#include <cstdint>
#include <memory>
#include <vector>

namespace Protocol {
class MG_AssetHero_Data;
}

class LC_Asset_Hero : public LC_AssetBase {
public:
  enum SkillState : int { SS_IDLE, SS_WAIT_USE, SS_INCD, SS_NOMAGIC };

  struct HeroSkillEntry {
    int m_iSkillTypeID = 0;
    int m_iSkillLevel = 0;
    float m_fSkillLeftCD = 0;  // seconds
    float m_fConfig_SkillTotoalCD = 0;
    int m_iConfig_SkillCostMagic = 0;
    SkillState CurrentSkillState() const { return m_eSkillState; }
    void SetCurrentSkillState(SkillState eState);

  private:
    SkillState m_eSkillState = SS_IDLE;
  };
  using SkillMap = platform::OrderedMap<int, std::shared_ptr<HeroSkillEntry>>;

  struct HeroEntry {
    int m_iHeroTypeID = 0;
    uint32_t m_uiHeroEXP = 0;
    int m_iHeroLevel = 0;
    SkillMap m_kHeroSkillEntries;
    int m_iUsedMagicForce = 0;  // bound in the levels of the skills
    std::shared_ptr<HeroSkillEntry> GetHeroSkillEntry(int iHeroSkillTypeID) const;
    void AddHeroEXP(uint32_t uiEXP) { SetHeroEXP(m_uiHeroEXP + uiEXP); }
    void SetHeroEXP(uint32_t uiEXP);
  };

  void ReUse() override;  // the fighting hero's id stays
  void SaveAssetToPB(Protocol::MG_AssetHero_Data& kPB) const;
  void LoadAssetFromPB(const Protocol::MG_AssetHero_Data* kPB);

  int FightHeroTypeID() const { return m_iFightHeroTypeID; }
  void SetFightHeroTypeID(int iHeroTypeID);
  bool HaveHero(int iHeroTypeID) const { return m_kDataEntries.contains(iHeroTypeID); }
  std::vector<int> GetAllHeroID() const;
  void AddHero(int iHeroTypeID);  // the first one leads the troop
  HeroEntry* GetHeroEntry(int iHeroTypeID) { return m_kDataEntries.find(iHeroTypeID); }
  HeroEntry* GetFightHeroEntry() { return m_iFightHeroTypeID < 1 ? nullptr : GetHeroEntry(m_iFightHeroTypeID); }
  int AddFightHeroEXP(int iEXP);
  void ReloadHeroConfig(int iHeroTypeID);

private:
  void _loadHeroSkillConfigFromCSV(HeroSkillEntry& kSkill);
  int m_iFightHeroTypeID = 0;
  platform::OrderedMap<int, HeroEntry> m_kDataEntries;
  BOOST_DESCRIBE_CLASS(LC_Asset_Hero, (LC_AssetBase),
                       (FightHeroTypeID, SetFightHeroTypeID, HaveHero, GetAllHeroID, AddHero, AddFightHeroEXP,
                        ReloadHeroConfig),
                       (), ())
};
