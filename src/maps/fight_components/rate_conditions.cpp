/*
 * Measures how a battle went and turns the result into a letter with a short text beside it.
 * InitCondition stores the battle and marks the grade as open, StartCondition takes the starting
 * values, and events or frames adjust them during the fight. EndCondition then compares the total
 * with fixed margins around a standard. The kinds that count losses or deaths share one grading
 * helper, while time and troop size have their own steps.
 */
#include "maps/fight_components/rate_conditions.h"

#include "battle/units/actor/actor.h"
#include "battle/units/registry/unit_registry.h"
#include "core/tables/cell_text.h"
#include "maps/fight/map_logic_fight_base.h"
#include "maps/fight/unit_event.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/game_clock.h"
#include "playerdata/records/asset_manager.h"
#include "playerdata/tutorials/guided.h"

#include <algorithm>

using Rate = LC_MapLogic_RateConditionBase;

PLATFORM_CLASS(LC_MapLogic_RateConditionBase)
PLATFORM_CLASS(LC_MapLogic_RateCondition_Time)
PLATFORM_CLASS(LC_MapLogic_RateCondition_Casualty)
PLATFORM_CLASS(LC_MapLogic_RateCondition_GuardBuilding)
PLATFORM_CLASS(LC_MapLogic_RateCondition_GuardUnit)
PLATFORM_CLASS(LC_MapLogic_RateCondition_TroopCount)

namespace {

// The most that each letter allows.
struct Limits {
  int S, A, B;
};

// Fewer is better, and the limits must rise from S to B because the first that fits wins. With 3,
// 5 and 13, a count of 4 gives A and 14 gives C.
Rate::RateType Grade(int iCount, Limits kMost) {
  if (iCount <= kMost.S) return Rate::RT_S;
  if (iCount <= kMost.A) return Rate::RT_A;
  return iCount <= kMost.B ? Rate::RT_B : Rate::RT_C;
}

}  // namespace

void LC_MapLogic_RateConditionBase::InitCondition(LC_MapLogic_FightBase* kMapLogic) {
  m_kMapLogicBase = kMapLogic;
  // RT_NONE also serves as the sign that grading is still to come; the casualty count relies on
  // it.
  m_eRateType = RT_NONE;
  m_kDescript = "Not End";
}

// ---- Time

// The push challenge can be given up before it has started its components.
void LC_MapLogic_RateCondition_Time::InitCondition(LC_MapLogic_FightBase* kMapLogic) {
  Rate::InitCondition(kMapLogic);
  // Without this stamp an early end would measure from process time zero. The regular start sets
  // it again.
  StartCondition();
}

void LC_MapLogic_RateCondition_Time::StartCondition() { m_fStartConditionTime = UT_TimeManager::ProcessTime(); }

void LC_MapLogic_RateCondition_Time::frame() {
  // Moving the start along with the clock keeps guided time out of the result. A start at 100 with
  // 20 guided seconds becomes 120, so an end at 300 counts as 180.
  if (IsPlayerGuided()) m_fStartConditionTime += platform::frameTime();
}

void LC_MapLogic_RateCondition_Time::EndCondition() {
  const float fTime = UT_TimeManager::ProcessTime() - m_fStartConditionTime;
  const auto IsBelow = [&](int iPercent) {
    return fTime * 100 < static_cast<float>(iPercent * m_iConfig_StandardTime);
  };
  // Each bound is exclusive. For a standard of 180 seconds they lie at 126, 180 and 234, so
  // exactly 126 is already an A.
  m_eRateType = IsBelow(70) ? RT_S : IsBelow(100) ? RT_A : IsBelow(130) ? RT_B : RT_C;
  m_kDescript = UT_Helper::FormatMinutesAndSeconds(static_cast<int64_t>(fTime));
}

// ---- Casualties

// Who falls after the victory is told too, since the list of the lost names him, but no longer graded.
void LC_MapLogic_RateCondition_Casualty::NotifyGameEvent(const LC_GameEvent& kEvent) {
  if (kEvent.EventType() != LC_GameEvent::ET_UNIT_DEAD || !UnitEvent(kEvent).IsOfTroop()) return;
  ++m_iCasualtyCount;
  // Before the grading the text stays at its opening words. Afterwards it follows the count, while
  // the letter stands.
  if (m_eRateType != RT_NONE) m_kDescript = std::to_string(m_iCasualtyCount);
}

void LC_MapLogic_RateCondition_Casualty::EndCondition() {
  const int iStandard = m_iConfig_StandardCasualtyCount;
  // A standard of 3 gives S up to 3, A up to 5, B up to 13 and C beyond.
  m_eRateType = Grade(m_iCasualtyCount, {.S = iStandard, .A = iStandard + 2, .B = iStandard + 10});
  m_kDescript = std::to_string(m_iCasualtyCount);
}

// ---- Buildings kept

void LC_MapLogic_RateCondition_GuardBuilding::EndCondition() {
  const UT_GeneralTypeVariableMap& kVariables = m_kMapLogicBase->RuntimeVariables();
  const int iTotal = kVariables.GetInt(BattleVariable::MY_BUILDINGS, /*bStrict=*/true);
  const int iLeft = kVariables.GetInt(BattleVariable::MY_BUILDINGS_LEFT, /*bStrict=*/true);
  // Grades the lost, though the text shows the kept. A and B share the limit of 1, so one loss is
  // an A and two are a C; B is not given.
  m_eRateType = Grade(iTotal - iLeft, {.S = 0, .A = 1, .B = 1});
  m_kDescript = std::to_string(iLeft) + "/" + std::to_string(iTotal);
}

// ---- The protected unit

void LC_MapLogic_RateCondition_GuardUnit::StartCondition() {
  m_iUnitTypeID = m_kMapLogicBase->RuntimeVariables().GetInt(BattleVariable::GUARDED_UNIT_TYPE, /*bStrict=*/true);
}

void LC_MapLogic_RateCondition_GuardUnit::NotifyGameEvent(const LC_GameEvent& kEvent) {
  if (kEvent.EventType() != LC_GameEvent::ET_UNIT_DEAD) return;
  const UnitEvent kDead(kEvent);
  if (kDead.m_iUnitTypeID != m_iUnitTypeID || kDead.m_iFaction != LC_Helper::FT_FRIEND_LOCAL ||
      kDead.m_iTag != LC_Helper::UTT_UNIT_FUNC)
    return;
  // The killer is read from the unit itself, so it must still be found after its death. If it is
  // gone, the death isn't counted.
  const LC_Actor_Unit* kUnit = LC_ActorManager_Unit::Instance()->FindUnit(kDead.m_uiUnitID);
  if (!kUnit) return;
  // Both marks must fit, no source unit type and the system as source, for the death to pass as a
  // removal.
  const bool bRemoved = kUnit->LastDamageSrcUnitTypeID() == 0 && kUnit->LastDamageSrcUnitID() == LC_Helper::SYSTEM_ID;
  if (!bRemoved) ++m_iUnitDeadCount;
}

void LC_MapLogic_RateCondition_GuardUnit::EndCondition() {
  // No death is an S, one an A, two or three a B, and more a C.
  m_eRateType = Grade(m_iUnitDeadCount, {.S = 0, .A = 1, .B = 3});
  m_kDescript = std::to_string(m_iUnitDeadCount);
}

// ---- Unit types brought

void LC_MapLogic_RateCondition_TroopCount::StartCondition() {
  std::vector<int> kTroop;
  Player().m_kAsset_Troop.GetAllTroopUnitTypeIDList(kTroop);
  // A type in the troop counts only if the player owns at least one such unit. This is taken at
  // the start, so later losses don't change it.
  const auto IsOwned = [&](int iUnitTypeID) { return Player().m_kAsset_Unit.GetUnitCount(iUnitTypeID) > 0; };
  m_iUsedTroopCount = static_cast<int>(std::ranges::count_if(kTroop, IsOwned));
}

void LC_MapLogic_RateCondition_TroopCount::EndCondition() {
  // With a standard of 3, up to 3 types give S, and 4 or 5 give A. From 6 on, the RT_NONE from
  // InitCondition stays.
  if (m_iUsedTroopCount <= m_iConfig_StandardTroopCount) m_eRateType = RT_S;
  else if (m_iUsedTroopCount <= m_iConfig_StandardTroopCount + 2) m_eRateType = RT_A;
  m_kDescript = std::to_string(m_iUsedTroopCount);
}
