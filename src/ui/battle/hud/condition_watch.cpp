#include "ui/battle/hud/condition_watch.h"

#include "maps/fight_components/fight_conditions.h"

#include <utility>

void UI_ConditionWatch::Start() {
  m_kTimer.Init(1);
  m_kSeen.reset();
}

bool UI_ConditionWatch::Changed(const LC_FightConditionBase* kCondition) {
  if (!m_kTimer.IsExpire() || !kCondition) return false;
  const std::pair<int, Numbers> kNow{kCondition->GetConditionStatus(), _numbersOf(*kCondition)};
  return std::exchange(m_kSeen, kNow) != kNow;
}

// All that its line in the brief and its counter are made from, and that can change during a battle.
UI_ConditionWatch::Numbers UI_ConditionWatch::_numbersOf(const LC_FightConditionBase& kCondition) {
  if (const auto* kTime = dynamic_cast<const LC_FightCondition_Time*>(&kCondition))
    return {static_cast<int64_t>(kTime->LeftTime())};
  if (const auto* kKillAll = dynamic_cast<const LC_FightCondition_KillAll*>(&kCondition))
    return {kKillAll->LeftKillCount()};
  if (const auto* kDestroy = dynamic_cast<const LC_FightCondition_DestroyEnemyBuilding*>(&kCondition))
    return {kDestroy->EnemyBuilding_LeftCount(), kDestroy->EnemyBuilding_TotalCount()};
  if (const auto* kGuard = dynamic_cast<const LC_FightCondition_GuardMyBuilding*>(&kCondition))
    return {kGuard->MyBuilding_LeftCount(), kGuard->MyBuilding_TotalCount()};
  if (const auto* kEscort = dynamic_cast<const LC_FightCondition_EscortNPCToPortal*>(&kCondition))
    return {kEscort->EscortNPCUnitTypeID(), kEscort->EscortSuccessCount(), kEscort->EscortSuccessTotalCount(),
            kEscort->NPCLeftCount()};
  if (const auto* kRescue = dynamic_cast<const LC_FightCondition_RescueNPCFromCage*>(&kCondition))
    return {kRescue->RescueNPCUnitTypeID(), kRescue->RescueSuccessCount(), kRescue->RescueSuccessTotalCount()};
  if (const auto* kWaves = dynamic_cast<const LC_FightCondition_EnemyWave*>(&kCondition))
    return {kWaves->CurrentWaveCount(), kWaves->TotalWaveCount()};
  if (const auto* kEndless = dynamic_cast<const LC_FightCondition_ChallengeEndless*>(&kCondition))
    return {static_cast<int64_t>(kEndless->KilLScore()), kEndless->RewardChallengeCoinCount()};
  return {};
}
