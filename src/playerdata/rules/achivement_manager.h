// Achievements: goals that the player reaches by playing. Each row of the table makes one. A goal reached is announced,
// the player collects the reward, and its points count towards the levels that grant the world magic force.
#pragma once

#include "core/tables/game_data.h"
#include "platform/ground/basics/ordered_map.h"

#include <boost/describe.hpp>
#include <functional>
#include <string>
#include <vector>

class LC_Achivement_Base {
public:
  enum StateType : int { ST_IDLE, ST_CAN_COMPLETE, ST_COMPLETE };
  // Progress and target.
  struct Process {
    int x = 0, y = 0;
  };

  int AchivementID() const { return m_iAchivementID; }
  int CurIntegralValue() const { return m_iIntegralValue; }    // the points it is worth
  Process GetProcessState() const { return m_kProcessState; }  // the progress stands still once it is reached
  StateType GetStateType() const { return m_eStateType; }
  void SetStateType(StateType eStateType) { m_eStateType = eStateType; }
  bool CheckCondition();

private:
  friend class LC_AchivementManager;
  int m_iAchivementID = 0;
  StateType m_eStateType = ST_IDLE;
  Process m_kProcessState;
  int m_iIntegralValue = 0;
  std::function<int()> m_kProgress;
};

struct AchivementIntegralCondig {
  int m_iID = 0, m_iIntegralValue = 0, m_iMagicForceValue = 0;
};

class LC_AchivementManager {
public:
  enum AchivementType : int {
    AT_UNLOCK_WORLD_AREA,
    AT_KILL_ENEMY,
    AT_DESERTER,
    AT_VICTORY_WITH_TROOP,
    AT_DESTORY_UNIT,
    AT_USE_UNIT_SKILL,
    AT_DISCOVERED_FORMULA_UNIT,
    AT_DISCOVERED_FORMULA_ITEM,
    AT_GATHER_RACE_UNIT,
    AT_UNIT_ATT_MAX,
    AT_HAVE_RANK_UNIT,
    AT_RECRIUT_SOLDIER,
    AT_RECRIUT_SOLDIER_WITH_COIN,
    AT_USE_FOOD
  };
  BOOST_DESCRIBE_NESTED_ENUM(AchivementType, AT_UNLOCK_WORLD_AREA, AT_KILL_ENEMY, AT_DESERTER, AT_VICTORY_WITH_TROOP,
                             AT_DESTORY_UNIT, AT_USE_UNIT_SKILL, AT_DISCOVERED_FORMULA_UNIT, AT_DISCOVERED_FORMULA_ITEM,
                             AT_GATHER_RACE_UNIT, AT_UNIT_ATT_MAX, AT_HAVE_RANK_UNIT, AT_RECRIUT_SOLDIER,
                             AT_RECRIUT_SOLDIER_WITH_COIN, AT_USE_FOOD)

  static LC_AchivementManager* Instance();
  void Init();               // all idle again
  void LoadDataFromAsset();  // what the record lists is complete, the rest idle
  void UpdateLogic();
  bool StandAlone_CompleteAchivement(int iAchivementID);

  LC_Achivement_Base* GetAchivement(int iAchivementID) { return m_kAchivementMap.find(iAchivementID); }
  int GetAchivementCount() const { return m_kAchivementMap.size(); }
  int GetAchivementCanCompleteCount() const { return m_iCanCompleteAchivementCount; }
  int TotalIntegralValue() const { return m_iTotalIntegral; }
  int CurIntegralValue() const { return m_iCurIntegralValue; }  // points of the completed ones
  const std::vector<AchivementIntegralCondig>& AchivementIntegralList() const { return m_kIntegralConfigList; }

  BOOST_DESCRIBE_CLASS(LC_AchivementManager, (),
                       (Instance, StandAlone_CompleteAchivement, GetAchivementCount, GetAchivementCanCompleteCount,
                        TotalIntegralValue, CurIntegralValue),
                       (), ())

private:
  void _createAchivement(const CF_AchivementConfig::DataEntry& kRow);
  void _loadIntegralConfig();
  void _recomputeIntegral();
  void _pushMessage(const LC_Achivement_Base& kAchivement);

  int m_iCurIntegralValue = 0, m_iTotalIntegral = 0;
  int m_iCanCompleteAchivementCount = 0;
  std::vector<AchivementIntegralCondig> m_kIntegralConfigList;
  platform::OrderedMap<int, LC_Achivement_Base> m_kAchivementMap;  // in the order of the table
};
