/*
 * Judges the goals of a battle by turning counts into a status that holds the battle back, lets it
 * pass, meets the goal or fails it. InitCondition comes first, since it stores the battle that the
 * later calls read from, then StartCondition stamps the time and takes the first counts. After
 * that UpdateCondition runs frame by frame, behind checks for a final status and for the battle's
 * permission, and mostly behind a timer. Kinds that follow the script's counters refresh them
 * through _readCounts and then decide, while others count living units themselves. The brief texts
 * are built from the same members, so they are as fresh as the last count.
 */
#include "maps/fight_components/fight_conditions.h"

#include "battle/units/actor/actor.h"
#include "core/shared/protocol_enums.h"
#include "core/tables/cell_text.h"
#include "core/tables/game_data.h"
#include "maps/fight/challenges.h"
#include "maps/fight/unit_census.h"
#include "maps/fight/unit_event.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/messages/screen_calls.h"

#include <algorithm>

using namespace LC_Helper;
using namespace BattleVariable;

PLATFORM_CLASS(LC_FightConditionBase)
PLATFORM_ENUM(LC_FightConditionBase::ConditionStatus)
PLATFORM_CLASS(LC_FightCondition_Time)
PLATFORM_CLASS(LC_FightCondition_KillAll)
PLATFORM_CLASS(LC_FightCondition_DestroyEnemyBuilding)
PLATFORM_CLASS(LC_FightCondition_GuardMyBuilding)
PLATFORM_CLASS(LC_FightCondition_EscortNPCToPortal)
PLATFORM_CLASS(LC_FightCondition_RescueNPCFromCage)
PLATFORM_CLASS(LC_FightCondition_EnemyWave)
PLATFORM_CLASS(LC_FightCondition_ChallengeEndless)
PLATFORM_CLASS(LC_FightCondition_ChallengePush)

namespace {

// KillAll waits this long after its start, because a count of zero taken before any enemy stands
// would be a success, and that is final.
constexpr float SECONDS_BEFORE_FIRST_COUNT = 3;
constexpr float SECONDS_BETWEEN_WAVE_CHECKS = 0.5f;
constexpr int STRAGGLERS_OF_BEATEN_WAVES = 3;

std::string Yellow(const std::string& kName) { return "<color=yellow>" + kName + "</color>"; }
std::string Progress(int iDone, int iTotal) { return "(" + std::to_string(iDone) + "/" + std::to_string(iTotal) + ")"; }

// Scans the units itself because two races count together. The faction test takes the whole enemy
// group, while CountWaveUnits takes FT_ENEMY_LOCAL alone.
int CountEnemiesToKill() {
  const auto IsToKill = [](const LC_Actor_Unit* kUnit) {
    return !kUnit->Dead() && IsInFactionGroup(kUnit->FactionType(), FGT_ENEMY) &&
           (IsRace_Creature(kUnit->Race()) || IsRace_Building(kUnit->Race()));
  };
  return static_cast<int>(std::ranges::count_if(LC_ActorManager_Unit::Instance()->GetAllUnits(), IsToKill));
}

int CountWaveUnits() {
  int iCount = 0;
  // Counts one tag at a time and adds up, which relies on the five alliance tags having
  // consecutive values.
  for (int iTag = UTT_UNIT_ALLIANCE_1; iTag <= UTT_UNIT_ALLIANCE_5; ++iTag)
    iCount += CountLivingUnits({.iFactionType = FT_ENEMY_LOCAL, .iTagType = iTag});
  return iCount;
}

}  // namespace

// ---- The base

void LC_FightConditionBase::InitCondition(LC_MapLogic_FightBase* kMapLogic) {
  m_kMapLogic = kMapLogic;
  // A goal holds from the outset, so a main target blocks victory until its first check has
  // decided otherwise.
  m_eConditionStatues = CS_HOLD;
  m_fConditionStartTime = 0;
}

void LC_FightConditionBase::StartCondition() {
  m_fConditionStartTime = UT_TimeManager::ProcessTime();
  // Reads the counters at once, so that the brief text has its numbers before the first timed
  // check.
  _readCounts();
}

bool LC_FightConditionBase::_mayCheck() const { return m_kMapLogic->CanCheckFightCondition(); }
// The timer is asked first, so an expiry during a forbidden spell is spent and the next check
// waits for another one. EnemyWave asks in the other order.
bool LC_FightConditionBase::_isTimeToCheck(UT_Timer& kTimer) const { return kTimer.IsExpire() && _mayCheck(); }

int LC_FightConditionBase::_variable(std::string_view kName) const {
  return m_kMapLogic->RuntimeVariables().GetInt(kName, /*bStrict=*/true);
}

// ---- Time

float LC_FightCondition_Time::LeftTime() const {
  const float fPassed = UT_TimeManager::ProcessTime() - m_fConditionStartTime;
  // Stops at zero: with 180 seconds in total and 200 passed, the result is 0 and not -20.
  return std::max(static_cast<float>(m_iTotalTime) - fPassed, 0.0f);
}

void LC_FightCondition_Time::UpdateCondition() {
  if (_isFinished() || !_mayCheck()) return;
  // The clock also runs while checks are forbidden. A limit that passes in that time is judged on
  // the first frame that allows it.
  const bool bOver = UT_TimeManager::ProcessTime() > m_fConditionStartTime + static_cast<float>(m_iTotalTime);
  // A deadline to beat must not block victory while it runs, so it stands at CS_NONE. A time to
  // hold out does block it, so it stands at CS_HOLD.
  if (bOver) m_eConditionStatues = m_bFailWhenTimeZero ? CS_FAILURE : CS_SUCCESS;
  else m_eConditionStatues = m_bFailWhenTimeZero ? CS_NONE : CS_HOLD;
}

std::string LC_FightCondition_Time::GetBriefDescript() const {
  return (m_bFailWhenTimeZero ? "Hurry up , you have <color>" : "Insist with <color>") +
         UT_Helper::FormatMinutesAndSeconds(m_iTotalTime) + "</color>";
}

// ---- Kill all

void LC_FightCondition_KillAll::InitCondition(LC_MapLogic_FightBase* kMapLogic) {
  LC_FightConditionBase::InitCondition(kMapLogic);
  m_iLeftKillCount = -1;
}

void LC_FightCondition_KillAll::UpdateCondition() {
  if (_isFinished() || UT_TimeManager::ProcessTime() < m_fConditionStartTime + SECONDS_BEFORE_FIRST_COUNT) return;
  if (!_mayCheck()) return;
  // Enemies still to come are added to the living, so a cleared field is no victory yet: 0 alive
  // and 5 to come leave 5, and the goal holds.
  m_iLeftKillCount = CountEnemiesToKill() + _variable(ENEMIES_TO_COME);
  m_eConditionStatues = m_iLeftKillCount < 1 ? CS_SUCCESS : CS_HOLD;
}

std::string LC_FightCondition_KillAll::GetBriefDescript() const {
  return "Elimate All Enemy" + (m_eConditionSubjectType == CST_SUBTARGET ? Yellow(", if you can") : "");
}

// ---- Destroy

void LC_FightCondition_DestroyEnemyBuilding::_readCounts() {
  m_iEnemyBuilding_TotalCount = _variable(ENEMY_BUILDINGS);
  m_iEnemyBuilding_LeftCount = _variable(ENEMY_BUILDINGS_LEFT);
}

void LC_FightCondition_DestroyEnemyBuilding::UpdateCondition() {
  if (_isFinished() || !_isTimeToCheck(m_kTimer_Update)) return;
  _readCounts();
  // With a total of zero the status stays as it was. Otherwise 0 left of 0 would count as
  // everything destroyed.
  if (m_iEnemyBuilding_TotalCount > 0) m_eConditionStatues = m_iEnemyBuilding_LeftCount < 1 ? CS_SUCCESS : CS_HOLD;
}

std::string LC_FightCondition_DestroyEnemyBuilding::GetBriefDescript() const {
  // Shows the destroyed, not the remaining: 3 in total with 1 left gives (2/3).
  return "Destroy " + Yellow(m_kEnemyBuildingName) +
         Progress(m_iEnemyBuilding_TotalCount - m_iEnemyBuilding_LeftCount, m_iEnemyBuilding_TotalCount);
}

// ---- Guard

void LC_FightCondition_GuardMyBuilding::_readCounts() {
  m_iMyBuilding_TotalCount = _variable(MY_BUILDINGS);
  m_iMyBuilding_LeftCount = _variable(MY_BUILDINGS_LEFT);
}

void LC_FightCondition_GuardMyBuilding::UpdateCondition() {
  // Only a failure ends the checks. A success is provisional here and has to be tested again, as
  // the last building may still fall.
  if (m_eConditionStatues == CS_FAILURE || !_isTimeToCheck(m_kTimer_Update)) return;
  _readCounts();
  if (m_iMyBuilding_TotalCount > 0) m_eConditionStatues = m_iMyBuilding_LeftCount < 1 ? CS_FAILURE : CS_SUCCESS;
}

std::string LC_FightCondition_GuardMyBuilding::GetBriefDescript() const {
  // Shows those still standing, the reverse of the Destroy text: one lost of three gives (2/3).
  return "Guard " + Yellow(m_kMyBuildingName) + Progress(m_iMyBuilding_LeftCount, m_iMyBuilding_TotalCount);
}

// ---- Escort

void LC_FightCondition_EscortNPCToPortal::StartCondition() {
  // The base must run first: its _readCounts fetches the unit type that the table lookup needs.
  // Without a row the name set in the scene stays.
  LC_FightConditionBase::StartCondition();
  if (const auto* kRow = Tables().m_kCSVUnitConfig.GetEntryPtr(m_iEscortNPCUnitTypeID))
    m_kEscortNPCName = kRow->_kAliasName;
}

void LC_FightCondition_EscortNPCToPortal::_readCounts() {
  m_iEscortNPCUnitTypeID = _variable(ESCORT_UNIT_TYPE);
  m_iSuccessTotalCount = _variable(ESCORT_NEEDED);
  m_iSuccessCount = _variable(ESCORT_ARRIVED);
  // Read without the strict flag that _variable sets. This is only the waiting part of those left;
  // UpdateCondition adds the ones on the field.
  m_iNPCLeftCount = m_kMapLogic->RuntimeVariables().GetInt(ESCORT_WAITING);
}

void LC_FightCondition_EscortNPCToPortal::UpdateCondition() {
  if (_isFinished() || !_isTimeToCheck(m_kTimer_Update)) return;
  _readCounts();
  // Tested before the failure, so that enough arrivals win even when nobody is left behind them.
  if (m_iSuccessCount >= m_iSuccessTotalCount) {
    m_eConditionStatues = CS_SUCCESS;
    return;
  }
  m_iNPCLeftCount += CountLivingUnits(
    {.iUnitTypeID = m_iEscortNPCUnitTypeID, .iFactionType = FT_FRIEND_LOCAL, .iTagType = UTT_UNIT_FUNC});
  // Fails as soon as the rest can't make up the number. With 5 needed and 2 arrived, 3 are
  // missing; 1 waiting and 1 walking make 2, so the goal is lost.
  m_eConditionStatues = m_iNPCLeftCount < m_iSuccessTotalCount - m_iSuccessCount ? CS_FAILURE : CS_HOLD;
}

std::string LC_FightCondition_EscortNPCToPortal::GetBriefDescript() const {
  return "Escort " + Yellow(m_kEscortNPCName) + " to portal" + Progress(m_iSuccessCount, m_iSuccessTotalCount);
}

// ---- Rescue

void LC_FightCondition_RescueNPCFromCage::_readCounts() {
  m_iRescueNPCUnitTypeID = _variable(RESCUE_UNIT_TYPE);
  m_iRescueSuccessTotalCount = _variable(RESCUE_NEEDED);
  m_iRescueSuccessCount = _variable(RESCUED);
}

void LC_FightCondition_RescueNPCFromCage::UpdateCondition() {
  if (_isFinished() || !_isTimeToCheck(m_kTimer_Update)) return;
  _readCounts();
  // This goal can't fail, it holds until enough are free. If none are needed, the first check
  // meets it.
  m_eConditionStatues = m_iRescueSuccessCount < m_iRescueSuccessTotalCount ? CS_HOLD : CS_SUCCESS;
}

std::string LC_FightCondition_RescueNPCFromCage::GetBriefDescript() const {
  return "Find And Rescue " + Yellow(m_kRescueNPCName) + Progress(m_iRescueSuccessCount, m_iRescueSuccessTotalCount);
}

// ---- Waves

void LC_FightCondition_EnemyWave::InitCondition(LC_MapLogic_FightBase* kMapLogic) {
  LC_FightConditionBase::InitCondition(kMapLogic);
  m_kTimer.Init(SECONDS_BETWEEN_WAVE_CHECKS);
}

void LC_FightCondition_EnemyWave::_readCounts() {
  m_iTotalWaveCount = _variable(WAVES);
  m_iCurrentWaveCount = _variable(CURRENT_WAVE);
}

void LC_FightCondition_EnemyWave::UpdateCondition() {
  // The timer comes last, so an expiry is kept while checks are forbidden and used on the first
  // frame that allows one.
  if (_isFinished() || !_mayCheck() || !m_kTimer.IsExpire()) return;
  _readCounts();
  // The last wave still counts as running: of 5 waves, 5 goes on and 6 means that all are sent.
  // From then on 4 living wave units hold the goal in either mode, and 3 end it.
  if (m_iCurrentWaveCount <= m_iTotalWaveCount) m_eConditionStatues = m_bFailWhenFinish ? CS_NONE : CS_HOLD;
  else if (CountWaveUnits() > STRAGGLERS_OF_BEATEN_WAVES) m_eConditionStatues = CS_HOLD;
  else m_eConditionStatues = m_bFailWhenFinish ? CS_FAILURE : CS_SUCCESS;
}

// Once all waves have been sent, the current one lies beyond the last.
std::string LC_FightCondition_EnemyWave::GetBriefDescript() const {
  const std::string kWaves = "<color=green>" + std::to_string(std::min(m_iCurrentWaveCount, m_iTotalWaveCount)) +
                             "</color>/" + std::to_string(m_iTotalWaveCount);
  return m_bFailWhenFinish ? "Hurry up , you have " + kWaves + "chance" : "Defeat " + kWaves + " waves enemy";
}

// ---- Endless

void LC_FightCondition_ChallengeEndless::InitCondition(LC_MapLogic_FightBase* kMapLogic) {
  LC_FightConditionBase::InitCondition(kMapLogic);
  m_ullKillScore = 0;
  // Difficulty starts at zero, so that the first level above it goes through _reachLevel.
  m_iAliveUnitCount = m_iDifficultID = m_iRewardChallengeCoinCount = 0;
}

void LC_FightCondition_ChallengeEndless::UpdateCondition() {
  const auto* kEndless = dynamic_cast<const LC_MapLogic_Challenge_Endless*>(m_kMapLogic);
  // In a battle that isn't the endless challenge this goal does nothing and stays on hold.
  if (_isFinished() || !_mayCheck() || !kEndless) return;
  if (kEndless->DifficultID() > m_iDifficultID) _reachLevel(kEndless->DifficultID());
  m_iAliveUnitCount = CountLivingUnits({.iFactionGroupType = FGT_FRIEND});
  // There is no success here, only holding on or failing. The reserves are looked up only when
  // nobody is alive.
  m_eConditionStatues = m_iAliveUnitCount > 0 || _areUnitsToCome() ? CS_HOLD : CS_FAILURE;
}

// Shows what the level adds; the challenge pays it at its end.
void LC_FightCondition_ChallengeEndless::_reachLevel(int iDifficultID) {
  // Stored before the lookup, so a missing row is not searched for again on every frame.
  m_iDifficultID = iDifficultID;
  const auto* kRow = Tables().m_kCSVChallengeEndlssConfig.NeedEntry(iDifficultID, "Can't find challengendless config ");
  if (!kRow) return;
  // The table's reward is a running total, so only the difference is shown. If the rows say 10 and
  // then 25, the player sees 10 and then 15. A skipped level is covered by the next row found.
  const int iMoreCoins = kRow->_iVictoryRewardChallengeCoin - m_iRewardChallengeCoinCount;
  if (iMoreCoins > 0)
    LC_ScreenCalls::Instance().ShowRewardList({UT_Helper::NewVec4Int(VT_CASH, CT_CHALLENGE_COIN, 0, iMoreCoins)});
  m_iRewardChallengeCoinCount = kRow->_iVictoryRewardChallengeCoin;
}

bool LC_FightCondition_ChallengeEndless::_areUnitsToCome() const {
  if (CountQueuedUnits({.iFactionGroupType = FGT_FRIEND}) > 0) return true;
  // Beyond the queue, a troop record that is idle and has a count above zero is a reserve too.
  // Each listed type must have a record, as the pointer is followed unchecked.
  return std::ranges::any_of(m_kMapLogic->GetAllTroopRecordUnitTypeIDList(), [&](int iUnitTypeID) {
    const LC_TroopRecordEntry& kRecord = *m_kMapLogic->GetTroopRecordEntry(iUnitTypeID);
    return kRecord.m_eStateType == LC_TroopRecordEntry::ST_IDLE && kRecord.m_iMaxCount > 0;
  });
}

void LC_FightCondition_ChallengeEndless::NotifyGameEvent(const LC_GameEvent& kEvent) {
  if (kEvent.EventType() != LC_GameEvent::ET_UNIT_DEAD) return;
  const UnitEvent kDead(kEvent);
  // Counts whatever the status or the permission to check. Enemy buildings add nothing to the
  // score.
  if (kDead.IsEnemy() && kDead.IsCreature()) ++m_ullKillScore;
}

// ---- Push

void LC_FightCondition_ChallengePush::_readCounts() {
  m_iLeftEnemyCrystalCount = _variable(ENEMY_BUILDINGS_LEFT);
  m_iLeftMyCrystalCount = _variable(MY_BUILDINGS_LEFT);
}

void LC_FightCondition_ChallengePush::UpdateCondition() {
  if (m_eConditionStatues == CS_FAILURE || !_isTimeToCheck(m_kTimer_Update)) return;
  _readCounts();
  // The enemy's side is looked at first, so if both sides have lost everything the player wins. A
  // success is judged anew at each check and may turn back into holding or into failure.
  if (m_iLeftEnemyCrystalCount < 1) m_eConditionStatues = CS_SUCCESS;
  else m_eConditionStatues = m_iLeftMyCrystalCount < 1 ? CS_FAILURE : CS_HOLD;
}
