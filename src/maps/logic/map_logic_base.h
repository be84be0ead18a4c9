// What a shown scene plays: the main map or a battle. The base of all kinds; its scene starts, updates and ends it.
//
// It keeps what the screens show of a fight, be it a battle or an automatic one: a record for each unit type of the
// player's troop, the loot picked up, and what a victory has paid. All of that outlives the fight until the next
// InitLogic.
#pragma once

#include "core/shared/shared_rules.h"
#include "maps/scenes/scene_manager.h"

#include <map>
#include <unordered_map>
#include <vector>

// How one unit type of the player's troop fares in this battle.
struct LC_TroopRecordEntry {
  enum StateType : int { ST_IDLE, ST_ACTIVE, ST_END };  // not yet on the field, on it, used up
  BOOST_DESCRIBE_NESTED_ENUM(StateType, ST_IDLE, ST_ACTIVE, ST_END)

  int m_iUnitTypeID = 0;
  StateType m_eStateType = ST_IDLE;
  int m_iCurrentCount = 0;
  int m_iMaxCount = 0;
  double m_fLastRecruitInFightTime = 0;  // process time
  int m_iRecruitInFightCD = 0;           // seconds
  int m_iDeadInAction = 0, m_iKillInAction = 0;
  std::map<int, int> m_kKillRecord{};  // how many of each unit type it has killed
  int m_iRewardAttributeEXP = 0, m_iRewardCapacityEXP = 0;
  int m_iCanRespawnCount = 0;  // of its dead, those that wait for a cure
  int m_iMoraleChange = 0;     // by the result
  BOOST_DESCRIBE_CLASS(LC_TroopRecordEntry, (),
                       (m_iUnitTypeID, m_eStateType, m_iCurrentCount, m_iMaxCount, m_fLastRecruitInFightTime,
                        m_iRecruitInFightCD, m_iDeadInAction, m_iKillInAction, m_iRewardAttributeEXP,
                        m_iRewardCapacityEXP, m_iCanRespawnCount, m_iMoraleChange),
                       (), ())
};

class LC_MapLogicBase : public platform::Component {
public:
  using StateType = LC_TroopRecordEntry::StateType;

  virtual void InitLogic(const LC_SceneManager::SceneInfo& kSceneInfo);
  virtual void StartLogic();  // from now on it runs, and the camera looks as it asks
  virtual void EndLogic();
  virtual void UpdateLogic() {}                                // each frame
  virtual void AddPickedReward(const ContentVector& kReward);  // keeps the first vector of its kind itself
  virtual void NotifyGameEvent(const LC_GameEvent&) {}
  virtual int FightWorldAreaID() const { return 0; }  // the area that a battle is fought for
  virtual std::string WorldAreaObjectPath(int /*iWorldAreaID*/) const { return {}; }  // of its mark on the main map

  void EnableMapLogic(bool bEnable);  // the one of several that its scene plays
  float GetMapLogicRunTime() const;
  UT_GeneralTypeVariableMap& RuntimeVariables() { return m_kRuntimeVariables; }  // their names: battle_names.h

  // Lists are in the order in which the records were made.
  std::shared_ptr<LC_TroopRecordEntry> GetTroopRecordEntry(int iUnitTypeID) const;  // scripts may keep it
  const std::vector<int>& GetAllTroopRecordUnitTypeIDList() const { return m_kUnitTroopRecordList; }
  void GetAllTroopRecordUnitTypeIDListByStateType(StateType eStateType, std::vector<int>& kResult) const;
  int GetTroopRecordCountByStateType(StateType eStateType) const;
  void SetTroopRecordStateType(int iUnitTypeID, StateType eStateType);

  const ContentList& PickedReward() const { return m_kPickedRewardList; }
  const ContentList& VictoryBaseCashReward() const { return m_kVictoryBaseCashRewardList; }
  const ContentList& VictoryOtherReward() const { return m_kVictoryOtherRewardList; }
  int VictoryRewardAttributeEXP() const { return m_iVictoryRewardAttributeEXP; }
  int VictoryRewardHeroEXP() const { return m_iVictoryRewardHeroEXP; }

  LC_Helper::MapLogicType m_eMapLogicType = LC_Helper::MT_NONE;
  int m_iMapLogicID = 0;
  float m_fCameraRot = 45;
  int m_iCameraFOV = 15;

  BOOST_DESCRIBE_CLASS(LC_MapLogicBase, (platform::Component),
                       (m_iMapLogicID, m_fCameraRot, m_iCameraFOV, GetMapLogicRunTime, RuntimeVariables,
                        AddPickedReward, GetTroopRecordEntry, GetAllTroopRecordUnitTypeIDList,
                        GetAllTroopRecordUnitTypeIDListByStateType, GetTroopRecordCountByStateType,
                        SetTroopRecordStateType, PickedReward, VictoryBaseCashReward, VictoryOtherReward,
                        VictoryRewardAttributeEXP, VictoryRewardHeroEXP),
                       (), ())

protected:
  static void _emptySpawnQueue();
  virtual void _initUnitTroopRecordEntries() {}
  void _clearTroopRecords();
  void _addTroopRecord(LC_TroopRecordEntry kRecord);
  std::shared_ptr<LC_TroopRecordEntry> _needTroopRecord(int iUnitTypeID);  // none is logged
  void _addTroopUnitCount(int iUnitTypeID, int iCount);                    // only while the record is active
  void _reduceTroopUnitCount(int iUnitTypeID, int iCount) { _addTroopUnitCount(iUnitTypeID, -iCount); }
  void _addTroopRewardAttributeEXP(int iUnitTypeID, int iEXP);
  void _addTroopRewardCapacityEXP(int iUnitTypeID, int iEXP);

  // What a victory pays (victory_rewards.cpp). Each gives it to the player and notes it for the result screen.
  struct CashShare {
    float m_fLeast, m_fMost;  // of what is left of the budget, for each kind of cash but the last
  };
  static constexpr CashShare CASH_SHARE_OF_BATTLE{0.3f, 1}, CASH_SHARE_OF_AUTO_FIGHT{0.1f, 0.6f};
  void _rewardBaseCash(int iPrice, CashShare kShare);  // a quarter of the price in salt, sulfur and acid
  void _rewardOther(int iRewardConfigID, int iRaceType, int iPrice);
  void _rewardAttributeEXP(int iUnitTypeID, int iEXP);  // adds to the victory's sum
  void _rewardAttributeEXPByKills(int iEXP);            // shared among the records
  void _rewardHeroEXP(int iEXP);

  bool m_bEnableMapLogic = false;
  double m_fMapLogicStartTime = 0;  // process time
  ContentList m_kPickedRewardList, m_kVictoryBaseCashRewardList, m_kVictoryOtherRewardList;
  int m_iVictoryRewardAttributeEXP = 0, m_iVictoryRewardHeroEXP = 0;

private:
  std::vector<int> m_kUnitTroopRecordList;
  std::unordered_map<int, std::shared_ptr<LC_TroopRecordEntry>> m_kUnitTroopRecordEntries;
  UT_GeneralTypeVariableMap m_kRuntimeVariables;
};
