// One goal of a battle, and how it stands. Main targets decide the battle: it is lost when one has failed, and won when
// none holds it back. The others are only shown. The kinds stand in fight_conditions.h.
#pragma once

#include "platform/ground/objects/component.h"

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

class LC_GameEvent;
class LC_MapLogic_FightBase;
class UT_Timer;

class LC_FightConditionBase : public platform::Component {
public:
  enum ConditionType : int {
    CT_NONE,
    CT_TIME,
    CT_KILL_ALL,
    CT_DESTROY_ENEMY_BUILDING,
    CT_GUARD_MY_BUILDING,
    CT_ESCORT_NPC_TO_PORTAL,
    CT_RESCUE_NPC_FROM_CAGE,
    CT_ENEMY_WAVE,
    CT_CHALLENGEENDLESS,
    CT_CHALLENGEPUSH
  };
  enum ConditionSubjectType : int { CST_MAINTARGET, CST_SUBTARGET };
  enum ConditionStatus : int { CS_NONE, CS_HOLD, CS_SUCCESS, CS_FAILURE };  // CS_NONE neither holds back nor fails
  BOOST_DESCRIBE_NESTED_ENUM(ConditionType, CT_NONE, CT_TIME, CT_KILL_ALL, CT_DESTROY_ENEMY_BUILDING,
                             CT_GUARD_MY_BUILDING, CT_ESCORT_NPC_TO_PORTAL, CT_RESCUE_NPC_FROM_CAGE, CT_ENEMY_WAVE,
                             CT_CHALLENGEENDLESS, CT_CHALLENGEPUSH)
  BOOST_DESCRIBE_NESTED_ENUM(ConditionSubjectType, CST_MAINTARGET, CST_SUBTARGET)
  BOOST_DESCRIBE_NESTED_ENUM(ConditionStatus, CS_NONE, CS_HOLD, CS_SUCCESS, CS_FAILURE)

  virtual void InitCondition(LC_MapLogic_FightBase* kMapLogic);
  virtual void StartCondition();
  virtual void UpdateCondition() {}  // each frame of the fight
  virtual void EndCondition() {}
  virtual void NotifyGameEvent(const LC_GameEvent&) {}
  virtual int GetWaitSpawnEnemyCount() const { return 0; }
  virtual std::string GetBriefDescript() const { return "abstract condition"; }  // one line, with colour tags
  // All that this line and its counter on the screen are made from, and that can change during a battle.
  using Numbers = std::array<int64_t, 4>;
  virtual Numbers TextNumbers() const = 0;

  ConditionType GetConditionType() const { return m_eConditionType; }
  ConditionStatus GetConditionStatus() const { return m_eConditionStatues; }
  bool IsMainTarget() const { return m_eConditionSubjectType == CST_MAINTARGET; }

  ConditionSubjectType m_eConditionSubjectType = CST_MAINTARGET;
  bool m_bShowConditionDetailInUI = false;

  BOOST_DESCRIBE_CLASS(LC_FightConditionBase, (platform::Component),
                       (m_eConditionSubjectType, m_bShowConditionDetailInUI, GetConditionType, GetConditionStatus,
                        IsMainTarget),
                       (), ())

protected:
  explicit LC_FightConditionBase(ConditionType eType) : m_eConditionType(eType) {}
  virtual void _readCounts() {}  // from the battle's variables
  bool _isFinished() const { return m_eConditionStatues == CS_SUCCESS || m_eConditionStatues == CS_FAILURE; }
  bool _mayCheck() const;
  bool _isTimeToCheck(UT_Timer& kTimer) const;  // uses up the timer also while it may not
  int _variable(std::string_view kName) const;  // of the battle; a missing one is logged

  const ConditionType m_eConditionType;
  ConditionStatus m_eConditionStatues = CS_NONE;
  LC_MapLogic_FightBase* m_kMapLogic = nullptr;  // the only one that calls it
  double m_fConditionStartTime = 0;              // process time
};
