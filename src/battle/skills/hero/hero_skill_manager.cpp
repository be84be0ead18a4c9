/*
 * Runs the fighting hero's skills in fixed steps of process time. StartMapLogic fills the energy
 * and makes a script object for each skill that has a config row; each step then adds energy,
 * counts down the cooldowns, derives the states and updates the scripts. UseSkill checks a waiting
 * skill, asks its script, and takes the price only if that agrees. The states and cooldowns live
 * in the hero's records, which the steps and the casting share.
 */
#include "battle/skills/hero/hero_skill_manager.h"

#include "battle/skills/hero/hero_skill.h"
#include "battle/units/fog/fog_of_war.h"
#include "battle/units/input/unit_selector.h"
#include "core/debug/debug.h"
#include "core/helpers/manager.h"
#include "core/shared/semaphore.h"
#include "core/tables/game_data.h"
#include "core/tables/game_data_lookup.h"
#include "playerdata/messages/message_manager.h"
#include "playerdata/records/asset_manager.h"
#include "presentation/render_helper.h"

#include <algorithm>
#include <utility>

using HeroEntry = LC_Asset_Hero::HeroEntry;
using HeroSkillEntry = LC_Asset_Hero::HeroSkillEntry;

namespace {

// A step of 0.2 s brings 0.1 energy, which is 0.5 a second: 10 points take 20 seconds.
constexpr float STEP_TIME = 0.2f, ENERGY_A_STEP = 0.1f;
constexpr float MAX_ENERGY = LC_Helper::HERO_MAX_MAGIC_ENERGY;
constexpr float CAST_GFX_LIFE_TIME = 3;

HeroEntry* FightHero() { return Player().m_kAsset_Hero.GetFightHeroEntry(); }

// Without a selector nothing is being aimed, so a waiting skill falls back at the next step.
bool IsBeingAimed(int iSkillTypeID) {
  LC_UnitSelector* kSelector = LC_UnitSelector::Instance();
  return kSelector && kSelector->m_kHeroSkillEntry.HeroSkillTypeID() == iSkillTypeID;
}

}  // namespace

LC_HeroSkillManager* LC_HeroSkillManager::Instance() { return TheManager<LC_HeroSkillManager>(); }

void LC_HeroSkillManager::Init() {
  m_fFightHeroMagicEnergy = 0;
  // Without this, the first UpdateLogic would make up for all the process time since 0.
  m_fNextStepTime = UT_TimeManager::ProcessTime() + STEP_TIME;
}

// ---- The start and the end of a fight

void LC_HeroSkillManager::StartMapLogic() {
  m_fFightHeroMagicEnergy = MAX_ENERGY;
  // Scripts left from an earlier fight end first, or a skill could stand in the list twice.
  _clearFightHeroSkillLogic();
  if (const HeroEntry* kHero = FightHero())
    for (const auto& [iSkillTypeID, kSkill] : kHero->m_kHeroSkillEntries) _addSkillLogic(*kSkill);
}

void LC_HeroSkillManager::_addSkillLogic(const HeroSkillEntry& kSkill) {
  const auto* kRow = LC_DBHelper::Instance().GetHeroSkillConfigEntry(kSkill.m_iSkillTypeID, kSkill.m_iSkillLevel);
  if (!kRow)
    return GS_Debug::LogError("Can't create hero skill logic ", kSkill.m_iSkillTypeID, " ", kSkill.m_iSkillLevel);
  const auto kLogic = std::make_shared<LC_HeroSkill>();
  kLogic->InitHeroSkill(kSkill.m_iSkillTypeID, kSkill.m_iSkillLevel, kRow->_kSkillConfig);
  m_kFightHeroSkillLogicMap.push_back(kLogic);
}

void LC_HeroSkillManager::_clearFightHeroSkillLogic() {
  // The list is emptied before the scripts end, so an end function that leads back here finds
  // nothing to end again. The exchanged list keeps the skills alive during the loop.
  for (const auto& kLogic : std::exchange(m_kFightHeroSkillLogicMap, {})) kLogic->EndHeroSkill();
}

// ---- Five times a second

// Slow frames take several steps.
void LC_HeroSkillManager::UpdateLogic() {
  // The due time moves on by whole steps and not to the present, so no time is lost. Due at 10.0
  // and called at 10.5, it steps for 10.0, 10.2 and 10.4, and is next due at 10.6.
  for (; UT_TimeManager::ProcessTime() >= m_fNextStepTime; m_fNextStepTime += STEP_TIME) _step();
}

void LC_HeroSkillManager::_step() {
  const HeroEntry* kHero = FightHero();
  if (!kHero) return;
  m_fFightHeroMagicEnergy = std::min(m_fFightHeroMagicEnergy + ENERGY_A_STEP, MAX_ENERGY);
  for (const auto& [iSkillTypeID, kSkill] : kHero->m_kHeroSkillEntries) _updateSkillState(*kSkill);

  // A script may end the fight, which empties the list.
  for (size_t i = 0; i < m_kFightHeroSkillLogicMap.size(); ++i) {
    // A pointer of its own keeps the skill alive if its script empties the list during the call.
    const std::shared_ptr<LC_HeroSkill> kLogic = m_kFightHeroSkillLogicMap[i];
    kLogic->UpdateHeroSkill();
  }
}

void LC_HeroSkillManager::_updateSkillState(HeroSkillEntry& kSkill) const {
  // A wait lasts only while the selector holds this very skill. The checks further down may still
  // replace the idle state set here.
  if (kSkill.CurrentSkillState() == LC_Asset_Hero::SS_WAIT_USE && !IsBeingAimed(kSkill.m_iSkillTypeID)) {
    kSkill.SetCurrentSkillState(LC_Asset_Hero::SS_IDLE);
    LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_HEROSKILL_SELECT_SKILL);
  }
  kSkill.m_fSkillLeftCD = std::max(kSkill.m_fSkillLeftCD - STEP_TIME, 0.0f);

  // The order decides: missing energy hides a running cooldown, and both override a wait. At a
  // cost of 30 and an energy of 29.9 the state is SS_NOMAGIC, even with 4 s of cooldown left. A
  // skill that is ready and affordable keeps waiting if it was waiting.
  if (m_fFightHeroMagicEnergy < static_cast<float>(kSkill.m_iConfig_SkillCostMagic))
    kSkill.SetCurrentSkillState(LC_Asset_Hero::SS_NOMAGIC);
  else if (kSkill.m_fSkillLeftCD > 0) kSkill.SetCurrentSkillState(LC_Asset_Hero::SS_INCD);
  else if (kSkill.CurrentSkillState() != LC_Asset_Hero::SS_WAIT_USE)
    kSkill.SetCurrentSkillState(LC_Asset_Hero::SS_IDLE);
}

// ---- Casting

bool LC_HeroSkillManager::UseSkill(int iSkillTypeID, platform::Vec3 kPosition) {
  const HeroEntry* kHero = FightHero();
  const std::shared_ptr<HeroSkillEntry> kSkill = kHero ? kHero->GetHeroSkillEntry(iSkillTypeID) : nullptr;
  if (!kSkill || kSkill->CurrentSkillState() != LC_Asset_Hero::SS_WAIT_USE) return false;
  const auto* kHeroRow = Tables().m_kCSVHeroConfig.GetEntryPtr(kHero->m_iHeroTypeID);
  if (!kHeroRow) return false;
  // Held by a shared pointer, because the script may end the fight, and so empty the list, while
  // it casts.
  const std::shared_ptr<LC_HeroSkill> kLogic = _findSkillLogic(iSkillTypeID);
  if (!kLogic) {
    GS_Debug::LogError("Can't find hero skill logic ", iSkillTypeID);
    return false;
  }
  // The level is the one that the script was made with at the start of the fight, not the record's
  // present one.
  const auto* kRow = LC_DBHelper::Instance().GetHeroSkillConfigEntry(iSkillTypeID, kLogic->SkillLevel());
  if (!kRow) {
    GS_Debug::LogError("Can't find hero skill config ", iSkillTypeID, " ", kLogic->SkillLevel());
    return false;
  }
  if (!kRow->_bCanUsedInFOW && FogOfWar::Hides(kPosition)) {
    LC_MessageManager::Instance()->PushMessage(LC_MessageManager::MT_WARNING, "This skill can't used in mist");
    return false;
  }

  // The hero's circle shows even when the script then refuses.
  if (kRow->_bShowCastGfx) RD_Helper::ShowGfxAt(kHeroRow->_kSkillCastGfx, kPosition, CAST_GFX_LIFE_TIME);
  // The script is asked before anything is paid, so its refusal costs neither energy nor cooldown.
  if (!kLogic->StartHeroSkill(kPosition)) return false;
  _payForSkill(*kSkill);
  return true;
}

std::shared_ptr<LC_HeroSkill> LC_HeroSkillManager::_findSkillLogic(int iSkillTypeID) const {
  const auto kFound = std::ranges::find(m_kFightHeroSkillLogicMap, iSkillTypeID, &LC_HeroSkill::SkillTypeID);
  return kFound == m_kFightHeroSkillLogicMap.end() ? nullptr : *kFound;
}

void LC_HeroSkillManager::_payForSkill(HeroSkillEntry& kSkill) {
  const float fCost = static_cast<float>(kSkill.m_iConfig_SkillCostMagic);
  m_fFightHeroMagicEnergy = std::max(m_fFightHeroMagicEnergy - fCost, 0.0f);
  LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_HEROSKILL_COSTMP);
  // From a cooldown longer than one step the next step derives SS_INCD, or SS_NOMAGIC if the
  // remaining energy is below the cost.
  kSkill.m_fSkillLeftCD = kSkill.m_fConfig_SkillTotoalCD;
}
