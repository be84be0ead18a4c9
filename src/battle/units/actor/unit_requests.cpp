/*
 * Tells whether a unit's skills are ready and queues requests for them. Every cooldown question
 * passes through one rate drawn from the attack speed. A manual attack order fills its own
 * reusable entry and then goes through AddPendingSkill, where a request may also set off a taunt.
 */
#include "battle/skills/skill_pending_entry.h"
#include "battle/skills/states/skill_base.h"
#include "battle/units/actor/actor.h"
#include "battle/units/registry/unit_registry.h"
#include "platform/ground/basics/random.h"

#include <algorithm>

namespace {
constexpr float ATTACK_ORDER_VALID_TIME = 3;
// The roll runs from 0 to 99, so 0 to 10 bring a taunt.
constexpr int TAUNTS_IN_HUNDRED = 11;
constexpr float TAUNT_INTERVAL = 5;  // for each unit type, in the whole battle
}  // namespace

float LC_Actor_Unit::_skillCDRate() const {
  // Attack speed is a percentage: 100 gives a rate of 1, 200 gives 0.5, 50 gives 2. The floor of 1
  // keeps zero and negative speeds out of the division.
  const int iAttackSpeed = std::max(GetUnitAttribute(UAT_ATT_SPEED), 1);
  return 1 / (static_cast<float>(iAttackSpeed) / 100);
}

bool LC_Actor_Unit::IsSkillInCD(StateType eStateType) const {
  const LC_Skill_Base* kSkill = GetSkill(eStateType);
  // A missing skill counts as cooling down, so callers such as ManulPendingAttackSkill turn it
  // down without a test of their own.
  return !kSkill || kSkill->IsInCD(UT_TimeManager::ProcessTime(), _skillCDRate());
}

float LC_Actor_Unit::GetSkillLeftCD(StateType eStateType) const {
  const LC_Skill_Base* kSkill = _getSkillOrLog(eStateType);
  // Here a missing skill gives 0, so 0 alone does not prove that a skill is ready.
  return kSkill ? kSkill->GetSkillLeftCD(UT_TimeManager::ProcessTime(), _skillCDRate()) : 0;
}

const LC_Skill_Base* LC_Actor_Unit::GetReadySkill(StateType eStateType) const {
  const LC_Skill_Base* kSkill = GetSkill(eStateType);
  return kSkill && !IsPendingSkill(eStateType) && !IsSkillInCD(eStateType) ? kSkill : nullptr;
}

bool LC_Actor_Unit::AutoUseManulSkill() const {
  const bool bPlayersTroop = m_eFactionType == LC_Helper::FT_FRIEND_LOCAL && m_eTagType == LC_Helper::UTT_UNIT_TROOP;
  return m_bAutoUseManualSkill && !bPlayersTroop;
}

bool LC_Actor_Unit::ManulPendingAttackSkill(const LC_Actor_Unit& kAttackTarget) {
  // Asked before the queue is cleared, so that a refused order leaves the waiting requests as they
  // were.
  if (IsSkillInCD(LC_StateDefine::ST_SKILL_1)) return false;
  // The one entry refilled below may still be waiting in the queue, so the queue is emptied first.
  ClearPendingSkill();
  if (!m_kManulSkillPendingEntry) m_kManulSkillPendingEntry = std::make_shared<LC_SkillPendingEntry>();
  LC_SkillPendingEntry& kEntry = *m_kManulSkillPendingEntry;
  kEntry.ReUse();
  kEntry.m_eSkillStateType = LC_StateDefine::ST_SKILL_1;
  kEntry.m_fExpireTime = UT_TimeManager::ProcessTime() + ATTACK_ORDER_VALID_TIME;
  kEntry.AddSkillTargetLocation(kAttackTarget.Position());
  kEntry.AddSkillTargetUnitID(kAttackTarget.m_uiID);
  AddPendingSkill(m_kManulSkillPendingEntry);
  return true;
}

void LC_Actor_Unit::AddPendingSkill(SkillRequest kEntry) {
  LC_ActorBase::AddPendingSkill(std::move(kEntry));

  // Now and then a request comes with a taunt.
  if (platform::lookRandom().whole(0, 100) >= TAUNTS_IN_HUNDRED) return;
  LC_ActorManager_Unit& kRegistry = *LC_ActorManager_Unit::Instance();
  const double fNow = UT_TimeManager::ProcessTime();
  // The time is kept for the unit type, so one unit's taunt at 20 silences all of its type until
  // 25.
  if (fNow < kRegistry.GetUnitFightTauntTime(m_iUnitTypeID) + TAUNT_INTERVAL) return;
  PlayTauntAudio();
  kRegistry.SetUnitFightTauntTime(m_iUnitTypeID, fNow);
}

void LC_Actor_Unit::PlayTauntAudio() const { m_kTauntAduioResNameList.Play3D(Position()); }
