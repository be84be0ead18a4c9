// The kinds of goals. Most of them only read counters that the map script and the map objects keep in the battle's
// variables (battle_names.h). Once met or failed a goal stays so, except where it says otherwise.
#pragma once

#include "core/shared/time_manager.h"
#include "maps/fight_components/fight_condition.h"

// A countdown from the start of the scene, the brief included: to beat, or to hold out.
class LC_FightCondition_Time : public LC_FightConditionBase {
public:
  LC_FightCondition_Time() : LC_FightConditionBase(CT_TIME) {}
  void UpdateCondition() override;
  std::string GetBriefDescript() const override;
  Numbers TextNumbers() const override { return {static_cast<int64_t>(LeftTime())}; }
  float LeftTime() const;  // seconds, also while the brief is open
  int TotalTime() const { return m_iTotalTime; }

  int m_iTotalTime = 0;  // seconds
  bool m_bFailWhenTimeZero = false;

  BOOST_DESCRIBE_CLASS(LC_FightCondition_Time, (LC_FightConditionBase), (m_iTotalTime, m_bFailWhenTimeZero), (), ())
};

// All enemy creatures and buildings, also those still to come. Bosses, people and cages don't count. Other kinds carry
// a name, by which a scene can tell that they are side targets; this one tells it itself.
class LC_FightCondition_KillAll : public LC_FightConditionBase {
public:
  LC_FightCondition_KillAll() : LC_FightConditionBase(CT_KILL_ALL) {}
  void InitCondition(LC_MapLogic_FightBase* kMapLogic) override;
  void UpdateCondition() override;
  std::string GetBriefDescript() const override;
  Numbers TextNumbers() const override { return {m_iLeftKillCount}; }
  int LeftKillCount() const { return m_iLeftKillCount; }  // -1 until the first count

  BOOST_DESCRIBE_CLASS(LC_FightCondition_KillAll, (LC_FightConditionBase), (), (), ())

private:
  int m_iLeftKillCount = -1;
};

class LC_FightCondition_DestroyEnemyBuilding : public LC_FightConditionBase {
public:
  LC_FightCondition_DestroyEnemyBuilding() : LC_FightConditionBase(CT_DESTROY_ENEMY_BUILDING) {}
  void UpdateCondition() override;
  std::string GetBriefDescript() const override;
  Numbers TextNumbers() const override { return {m_iEnemyBuilding_LeftCount, m_iEnemyBuilding_TotalCount}; }
  int EnemyBuilding_TotalCount() const { return m_iEnemyBuilding_TotalCount; }
  int EnemyBuilding_LeftCount() const { return m_iEnemyBuilding_LeftCount; }

  std::string m_kEnemyBuildingName;

  BOOST_DESCRIBE_CLASS(LC_FightCondition_DestroyEnemyBuilding, (LC_FightConditionBase), (m_kEnemyBuildingName), (), ())

private:
  void _readCounts() override;
  UT_Timer m_kTimer_Update;
  int m_iEnemyBuilding_TotalCount = 0, m_iEnemyBuilding_LeftCount = 0;
};

// Met for as long as one of the buildings stands.
class LC_FightCondition_GuardMyBuilding : public LC_FightConditionBase {
public:
  LC_FightCondition_GuardMyBuilding() : LC_FightConditionBase(CT_GUARD_MY_BUILDING) {}
  void UpdateCondition() override;
  std::string GetBriefDescript() const override;
  Numbers TextNumbers() const override { return {m_iMyBuilding_LeftCount, m_iMyBuilding_TotalCount}; }
  int MyBuilding_TotalCount() const { return m_iMyBuilding_TotalCount; }
  int MyBuilding_LeftCount() const { return m_iMyBuilding_LeftCount; }

  std::string m_kMyBuildingName;

  BOOST_DESCRIBE_CLASS(LC_FightCondition_GuardMyBuilding, (LC_FightConditionBase), (m_kMyBuildingName), (), ())

private:
  void _readCounts() override;
  UT_Timer m_kTimer_Update;
  int m_iMyBuilding_TotalCount = 0, m_iMyBuilding_LeftCount = 0;
};

// Fails when too few are left to arrive.
class LC_FightCondition_EscortNPCToPortal : public LC_FightConditionBase {
public:
  LC_FightCondition_EscortNPCToPortal() : LC_FightConditionBase(CT_ESCORT_NPC_TO_PORTAL) {}
  void StartCondition() override;
  void UpdateCondition() override;
  std::string GetBriefDescript() const override;
  Numbers TextNumbers() const override {
    return {m_iEscortNPCUnitTypeID, m_iSuccessCount, m_iSuccessTotalCount, m_iNPCLeftCount};
  }
  int EscortNPCUnitTypeID() const { return m_iEscortNPCUnitTypeID; }
  int EscortSuccessTotalCount() const { return m_iSuccessTotalCount; }
  int EscortSuccessCount() const { return m_iSuccessCount; }
  int NPCLeftCount() const { return m_iNPCLeftCount; }  // waiting or on their way

  std::string m_kEscortNPCName;  // the unit table knows better

  BOOST_DESCRIBE_CLASS(LC_FightCondition_EscortNPCToPortal, (LC_FightConditionBase), (m_kEscortNPCName), (), ())

private:
  void _readCounts() override;
  UT_Timer m_kTimer_Update;
  int m_iEscortNPCUnitTypeID = 0, m_iSuccessTotalCount = 0, m_iSuccessCount = 0, m_iNPCLeftCount = 0;
};

class LC_FightCondition_RescueNPCFromCage : public LC_FightConditionBase {
public:
  LC_FightCondition_RescueNPCFromCage() : LC_FightConditionBase(CT_RESCUE_NPC_FROM_CAGE) {}
  void UpdateCondition() override;
  std::string GetBriefDescript() const override;
  Numbers TextNumbers() const override {
    return {m_iRescueNPCUnitTypeID, m_iRescueSuccessCount, m_iRescueSuccessTotalCount};
  }
  int RescueNPCUnitTypeID() const { return m_iRescueNPCUnitTypeID; }
  int RescueSuccessTotalCount() const { return m_iRescueSuccessTotalCount; }
  int RescueSuccessCount() const { return m_iRescueSuccessCount; }

  std::string m_kRescueNPCName;

  BOOST_DESCRIBE_CLASS(LC_FightCondition_RescueNPCFromCage, (LC_FightConditionBase), (m_kRescueNPCName), (), ())

private:
  void _readCounts() override;

  UT_Timer m_kTimer_Update;
  int m_iRescueNPCUnitTypeID = 0, m_iRescueSuccessTotalCount = 0, m_iRescueSuccessCount = 0;
};

// Over when all waves have come and no more than three units with an alliance tag live. The waves are either to be
// survived, or the chances that the player has.
class LC_FightCondition_EnemyWave : public LC_FightConditionBase {
public:
  LC_FightCondition_EnemyWave() : LC_FightConditionBase(CT_ENEMY_WAVE) {}
  void InitCondition(LC_MapLogic_FightBase* kMapLogic) override;
  void UpdateCondition() override;
  std::string GetBriefDescript() const override;
  Numbers TextNumbers() const override { return {m_iCurrentWaveCount, m_iTotalWaveCount}; }
  int TotalWaveCount() const { return m_iTotalWaveCount; }
  int CurrentWaveCount() const { return m_iCurrentWaveCount; }

  bool m_bFailWhenFinish = false;

  BOOST_DESCRIBE_CLASS(LC_FightCondition_EnemyWave, (LC_FightConditionBase), (m_bFailWhenFinish), (), ())

private:
  void _readCounts() override;
  UT_Timer m_kTimer;
  int m_iTotalWaveCount = 0, m_iCurrentWaveCount = 0;
};

// Keeps the score of the endless challenge, and fails when the player has nobody left, on the field or to come.
class LC_FightCondition_ChallengeEndless : public LC_FightConditionBase {
public:
  LC_FightCondition_ChallengeEndless() : LC_FightConditionBase(CT_CHALLENGEENDLESS) {}
  void InitCondition(LC_MapLogic_FightBase* kMapLogic) override;
  void UpdateCondition() override;
  void NotifyGameEvent(const LC_GameEvent& kEvent) override;
  std::string GetBriefDescript() const override { return "Kill enemy as you can"; }
  Numbers TextNumbers() const override { return {static_cast<int64_t>(m_ullKillScore), m_iRewardChallengeCoinCount}; }
  uint64_t KilLScore() const { return m_ullKillScore; }
  int RewardChallengeCoinCount() const { return m_iRewardChallengeCoinCount; }
  int AliveUnitCount() const { return m_iAliveUnitCount; }

  BOOST_DESCRIBE_CLASS(LC_FightCondition_ChallengeEndless, (LC_FightConditionBase), (), (), ())

private:
  void _reachLevel(int iDifficultID);
  bool _areUnitsToCome() const;
  uint64_t m_ullKillScore = 0;
  int m_iAliveUnitCount = 0, m_iDifficultID = 0, m_iRewardChallengeCoinCount = 0;
};

// The enemy's stones against the player's. Only a failure is final.
class LC_FightCondition_ChallengePush : public LC_FightConditionBase {
public:
  LC_FightCondition_ChallengePush() : LC_FightConditionBase(CT_CHALLENGEPUSH) {}
  void UpdateCondition() override;
  std::string GetBriefDescript() const override { return "Try your best to challenge the enemy"; }
  Numbers TextNumbers() const override { return {}; }

  BOOST_DESCRIBE_CLASS(LC_FightCondition_ChallengePush, (LC_FightConditionBase), (), (), ())

private:
  void _readCounts() override;
  UT_Timer m_kTimer_Update;
  int m_iLeftEnemyCrystalCount = 0, m_iLeftMyCrystalCount = 0;
};
