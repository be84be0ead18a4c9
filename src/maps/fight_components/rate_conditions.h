// Each grades one side of a battle with a letter when the fight ends; the worst letter decides the stars.
#pragma once

#include "platform/ground/objects/component.h"

#include <string>

class LC_GameEvent;
class LC_MapLogic_FightBase;

class LC_MapLogic_RateConditionBase : public platform::Component {
public:
  enum RateType : int { RT_NONE, RT_C, RT_B, RT_A, RT_S };
  enum ConditionType : int { CT_NONE, CT_TIME, CT_CASUALTY, CT_GUARD_BUILDING, CT_GUARD_UNIT, CT_TROOP_COUNT };
  BOOST_DESCRIBE_NESTED_ENUM(RateType, RT_NONE, RT_C, RT_B, RT_A, RT_S)
  BOOST_DESCRIBE_NESTED_ENUM(ConditionType, CT_NONE, CT_TIME, CT_CASUALTY, CT_GUARD_BUILDING, CT_GUARD_UNIT,
                             CT_TROOP_COUNT)

  virtual ConditionType GetConditionType() const { return CT_NONE; }
  virtual void InitCondition(LC_MapLogic_FightBase* kMapLogic);
  virtual void StartCondition() {}
  virtual void EndCondition() {}
  virtual void NotifyGameEvent(const LC_GameEvent&) {}

  RateType GetRateType() const { return m_eRateType; }
  const std::string& GetDescript() const { return m_kDescript; }  // what was measured

  BOOST_DESCRIBE_CLASS(LC_MapLogic_RateConditionBase, (platform::Component), (), (), ())

protected:
  LC_MapLogic_FightBase* m_kMapLogicBase = nullptr;  // the only one that calls it
  RateType m_eRateType = RT_NONE;
  std::string m_kDescript;
};

// From the start of the scene, the brief included, but not what the guide has to say.
class LC_MapLogic_RateCondition_Time : public LC_MapLogic_RateConditionBase {
public:
  ConditionType GetConditionType() const override { return CT_TIME; }
  void InitCondition(LC_MapLogic_FightBase* kMapLogic) override;
  void StartCondition() override;
  void EndCondition() override;
  void frame() override;

  int m_iConfig_StandardTime = 180;  // seconds

  BOOST_DESCRIBE_CLASS(LC_MapLogic_RateCondition_Time, (LC_MapLogic_RateConditionBase), (m_iConfig_StandardTime), (),
                       ())

private:
  double m_fStartConditionTime = 0;
};

class LC_MapLogic_RateCondition_Casualty : public LC_MapLogic_RateConditionBase {
public:
  ConditionType GetConditionType() const override { return CT_CASUALTY; }
  void StartCondition() override { m_iCasualtyCount = 0; }
  void EndCondition() override;
  void NotifyGameEvent(const LC_GameEvent& kEvent) override;

  int m_iConfig_StandardCasualtyCount = 3;

  BOOST_DESCRIBE_CLASS(LC_MapLogic_RateCondition_Casualty, (LC_MapLogic_RateConditionBase),
                       (m_iConfig_StandardCasualtyCount), (), ())

private:
  int m_iCasualtyCount = 0;
};

class LC_MapLogic_RateCondition_GuardBuilding : public LC_MapLogic_RateConditionBase {
public:
  ConditionType GetConditionType() const override { return CT_GUARD_BUILDING; }
  void EndCondition() override;

  BOOST_DESCRIBE_CLASS(LC_MapLogic_RateCondition_GuardBuilding, (LC_MapLogic_RateConditionBase), (), (), ())
};

// How often one under the player's protection was killed. Leaving through a portal is no death.
class LC_MapLogic_RateCondition_GuardUnit : public LC_MapLogic_RateConditionBase {
public:
  ConditionType GetConditionType() const override { return CT_GUARD_UNIT; }
  void StartCondition() override;
  void EndCondition() override;
  void NotifyGameEvent(const LC_GameEvent& kEvent) override;
  int UnitTypeID() const { return m_iUnitTypeID; }

  BOOST_DESCRIBE_CLASS(LC_MapLogic_RateCondition_GuardUnit, (LC_MapLogic_RateConditionBase), (), (), ())

private:
  int m_iUnitTypeID = 0, m_iUnitDeadCount = 0;
};

// How many unit types the player has brought. Far too many get no grade at all.
class LC_MapLogic_RateCondition_TroopCount : public LC_MapLogic_RateConditionBase {
public:
  ConditionType GetConditionType() const override { return CT_TROOP_COUNT; }
  void StartCondition() override;
  void EndCondition() override;

  int m_iConfig_StandardTroopCount = 3;

  BOOST_DESCRIBE_CLASS(LC_MapLogic_RateCondition_TroopCount, (LC_MapLogic_RateConditionBase),
                       (m_iConfig_StandardTroopCount), (), ())

private:
  int m_iUsedTroopCount = 0;
};
