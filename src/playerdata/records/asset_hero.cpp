/*
 * Keeps the player's heroes with their experience and skills, and the id of the one that fights.
 * Only ids, experience and skill levels are saved; hero level, cooldown, magic cost and used magic
 * force are worked out from them and the tables. AddHero and LoadAssetFromPB therefore both store
 * the hero first and then call ReloadHeroConfig, which fills in the derived values and marks the
 * hero's semaphore. Skills are shared objects, so code that holds one goes on seeing its changes.
 */
#include "playerdata/records/asset_hero.h"

#include "core/debug/debug.h"
#include "core/helpers/limits.h"
#include "core/shared/semaphore.h"
#include "core/tables/cell_text.h"
#include "core/tables/game_data.h"
#include "core/tables/game_data_lookup.h"
#include "online/protocol/player_state.pb.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/rules/hero_rules.h"

PLATFORM_CLASS(LC_Asset_Hero)

void LC_Asset_Hero::HeroSkillEntry::SetCurrentSkillState(SkillState eState) {
  // Setting the same state again marks nothing, so listeners hear only of real changes.
  if (eState == m_eSkillState) return;
  LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_HEROSKILL_STATE, m_iSkillTypeID);
  m_eSkillState = eState;
}

std::shared_ptr<LC_Asset_Hero::HeroSkillEntry> LC_Asset_Hero::HeroEntry::GetHeroSkillEntry(int iHeroSkillTypeID) const {
  if (const auto* kSkill = m_kHeroSkillEntries.find(iHeroSkillTypeID)) return *kSkill;
  // An unknown skill is logged as an error and gives null, so callers have to check the result.
  GS_Debug::LogError("Can't Get HeroSkillEntry By HeroSkillTypeID ", iHeroSkillTypeID);
  return nullptr;
}

void LC_Asset_Hero::HeroEntry::SetHeroEXP(uint32_t uiEXP) {
  m_uiHeroEXP = uiEXP;
  // The level follows from the experience; writing m_uiHeroEXP alone would leave it stale until
  // the next ReloadHeroConfig.
  m_iHeroLevel = LC_Helper::ComputeHeroLevel(m_iHeroTypeID, uiEXP);
}

void LC_Asset_Hero::ReUse() { m_kDataEntries.clear(); }

void LC_Asset_Hero::SetFightHeroTypeID(int iHeroTypeID) {
  m_iFightHeroTypeID = iHeroTypeID;
  LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_HERO_CHANGE_FIGHTHERO);
}

std::vector<int> LC_Asset_Hero::GetAllHeroID() const {
  std::vector<int> kHeroes;
  for (const auto& [iHeroTypeID, kEntry] : m_kDataEntries) kHeroes.push_back(iHeroTypeID);
  return kHeroes;
}

void LC_Asset_Hero::AddHero(int iHeroTypeID) {
  // Adding a hero again would put its skills back to level 1, so a duplicate is refused with an
  // error.
  if (HaveHero(iHeroTypeID)) return GS_Debug::LogError("Duplicate Add Hero ", iHeroTypeID);
  const auto* kRow = Tables().m_kCSVHeroConfig.NeedEntry(iHeroTypeID, "Can't find Hero Config ");
  if (!kRow) return;

  HeroEntry& kHero = m_kDataEntries[iHeroTypeID];
  kHero.m_iHeroTypeID = iHeroTypeID;
  for (int iSkillTypeID : UT_Helper::ParseIntList(kRow->_kSkillTypeIDs)) {
    // Ids below 1 in the table's list stand for no skill and are passed over.
    if (iSkillTypeID < 1) continue;
    auto kSkill = std::make_shared<HeroSkillEntry>();
    kSkill->m_iSkillTypeID = iSkillTypeID;
    kSkill->m_iSkillLevel = 1;
    kHero.m_kHeroSkillEntries.set(iSkillTypeID, std::move(kSkill));
  }
  // The first hero becomes the fighter by itself; later ones do not displace a fighter already
  // chosen.
  if (m_iFightHeroTypeID < 1) SetFightHeroTypeID(iHeroTypeID);
  ReloadHeroConfig(iHeroTypeID);
}

int LC_Asset_Hero::AddFightHeroEXP(int iEXP) {
  HeroEntry* kHero = GetFightHeroEntry();
  if (!kHero) return 0;
  // iEXP must not be negative: the cast to unsigned would turn -1 into 4294967295.
  kHero->AddHeroEXP(static_cast<uint32_t>(iEXP));
  return iEXP;
}

void LC_Asset_Hero::ReloadHeroConfig(int iHeroTypeID) {
  HeroEntry* kHero = GetHeroEntry(iHeroTypeID);
  if (!kHero) return;
  // Passing the hero its own experience changes only the level, which is computed anew.
  kHero->SetHeroEXP(kHero->m_uiHeroEXP);
  // The sum has to restart at 0, or each reload would add all costs once more: two skills that
  // cost 30 and 50 give 80 however often this runs.
  kHero->m_iUsedMagicForce = 0;
  for (auto& [iSkillTypeID, kSkill] : kHero->m_kHeroSkillEntries) {
    _loadHeroSkillConfigFromCSV(*kSkill);
    kHero->m_iUsedMagicForce = LimitedSum(
      kHero->m_iUsedMagicForce, LC_Helper::ComputeHeroSkillLevelUpAccumulateCost(iSkillTypeID, kSkill->m_iSkillLevel));
  }
  LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_HERO_ENTRY, iHeroTypeID);
}

void LC_Asset_Hero::_loadHeroSkillConfigFromCSV(HeroSkillEntry& kSkill) {
  const auto* kRow = LC_DBHelper::Instance().GetHeroSkillConfigEntry(kSkill.m_iSkillTypeID, kSkill.m_iSkillLevel);
  // Without a row for this id and level the skill keeps the cooldown and cost it had.
  if (!kRow)
    return GS_Debug::LogError("Can't find hero skill config ", kSkill.m_iSkillTypeID, " ", kSkill.m_iSkillLevel);
  kSkill.m_fConfig_SkillTotoalCD = static_cast<float>(kRow->_iCD);
  kSkill.m_iConfig_SkillCostMagic = kRow->_iCostMagic;
}

void LC_Asset_Hero::SaveAssetToPB(Protocol::MG_AssetHero_Data& kPB) const {
  kPB.set_fightherotypeid(m_iFightHeroTypeID);
  for (const auto& [iHeroTypeID, kHero] : m_kDataEntries) {
    auto* kSaved = kPB.add_herolist();
    kSaved->set_herotypeid(kHero.m_iHeroTypeID);
    kSaved->set_heroexp(kHero.m_uiHeroEXP);
    for (const auto& [iSkillTypeID, kSkill] : kHero.m_kHeroSkillEntries) {
      auto* kSavedSkill = kSaved->add_heroskillentrylist();
      kSavedSkill->set_skilltypeid(kSkill->m_iSkillTypeID);
      kSavedSkill->set_skilllevel(kSkill->m_iSkillLevel);
    }
  }
}

// A server's reply can come in the middle of a battle: its buttons keep their skills, and the skills their cooldowns.
void LC_Asset_Hero::LoadAssetFromPB(const Protocol::MG_AssetHero_Data* kPB) {
  const HeroEntry* kFighting = GetFightHeroEntry();
  // A copy, because ReUse destroys the entry that kFighting points to. It copies the pointers to
  // the skills, which keeps those objects alive while the map is emptied.
  const HeroEntry kBefore = kFighting ? *kFighting : HeroEntry();
  ReUse();
  if (!kPB) return;
  m_iFightHeroTypeID = kPB->fightherotypeid();
  for (const auto& kSaved : kPB->herolist()) {
    HeroEntry kHero;
    kHero.m_iHeroTypeID = kSaved.herotypeid();
    kHero.m_uiHeroEXP = kSaved.heroexp();
    for (const auto& kSavedSkill : kSaved.heroskillentrylist()) {
      // Compared with the hero that fought before the load, not with the fighter that the section
      // names.
      const bool bFights = kHero.m_iHeroTypeID == kBefore.m_iHeroTypeID;
      const auto* kInUse = bFights ? kBefore.m_kHeroSkillEntries.find(kSavedSkill.skilltypeid()) : nullptr;
      // The fighter's known skills keep their old object, so whatever the section does not carry,
      // such as the current state, survives. Id and level are then overwritten from the section.
      auto kSkill = kInUse ? *kInUse : std::make_shared<HeroSkillEntry>();
      kSkill->m_iSkillTypeID = kSavedSkill.skilltypeid();
      kSkill->m_iSkillLevel = kSavedSkill.skilllevel();
      kHero.m_kHeroSkillEntries.set(kSavedSkill.skilltypeid(), std::move(kSkill));
    }
    // The hero must be in the map before the reload, which looks it up by id and does nothing if
    // it is not found.
    m_kDataEntries.set(kSaved.herotypeid(), std::move(kHero));
    ReloadHeroConfig(kSaved.herotypeid());
  }
}
