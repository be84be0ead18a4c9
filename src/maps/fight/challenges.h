// The two challenges. They are fought with unit types chosen for them, cost the player no units and drop nothing.
#pragma once

#include "maps/fight/map_logic_fight_base.h"

// Ever harder waves, which the script sends, until the troop is used up. It always ends as a win, paid by the level
// that was reached.
class LC_MapLogic_Challenge_Endless : public LC_MapLogic_FightBase {
public:
  LC_MapLogic_Challenge_Endless();
  void InitLogic(const LC_SceneManager::SceneInfo& kSceneInfo) override;
  void StartLogic() override;

  int DifficultID() const { return m_iDifficultID; }
  int AliveEnemyCount() const { return m_iAliveEnemyCount; }  // up to five seconds old
  void ReloadDifficultConfig(int iDifficultID);               // beyond the last level it is won

  BOOST_DESCRIBE_CLASS(LC_MapLogic_Challenge_Endless, (LC_MapLogic_FightBase),
                       (DifficultID, AliveEnemyCount, ReloadDifficultConfig), (), ())

private:
  void _initUnitTroopRecordEntries() override;
  void _updateFight() override;
  void _enterEnd() override;
  void _onTroopUnitDead(int iUnitTypeID) override;
  void _rewardLevel();
  void _recordScore() const;

  int m_iDifficultID = 0;
  int m_iAliveEnemyCount = 0;
  UT_Timer m_kTimer_CheckAiveEnemy;
};

// One lane, on which the player buys units for money that comes with time. A win records the level; the script pays.
// Troop and components wait for the end of the brief.
class LC_MapLogic_Challenge_Push : public LC_MapLogic_FightBase {
public:
  LC_MapLogic_Challenge_Push();
  void InitLogic(const LC_SceneManager::SceneInfo& kSceneInfo) override;
  void StartLogic() override;

  static int PriceOfRank(int iRank) { return 2 * iRank; }  // of one unit
  int Money() const { return m_iMoney; }
  void SetMoney(int iMoney) { m_iMoney = iMoney; }
  uint64_t Score() const { return m_ullScore; }  // enemy creatures killed
  int DifficultID() const { return m_iDifficultID; }
  void SetDifficultID(int iDifficultID) { m_iDifficultID = iDifficultID; }
  void ReloadDifficultConfig() { _initDropChestConfig(); }

  BOOST_DESCRIBE_CLASS(LC_MapLogic_Challenge_Push, (LC_MapLogic_FightBase),
                       (Money, Score, DifficultID, SetDifficultID, ReloadDifficultConfig), (), ())

private:
  void _initUnitTroopRecordEntries() override;
  void _enterIdle() override {}
  void _enterFightStart() override;
  void _updateFight() override;
  void _enterFightEnd() override;
  void _enterEnd() override;
  void _onEnemyDead(const UnitEvent& kDead) override;

  uint64_t m_ullScore = 0;
  int m_iDifficultID = 0;
  int m_iMoney = 0;
  UT_Timer m_kTimer_UpdateMoney;
};
