// What a unit's tree can ask. Fields that stand for a variable of the tree hold its name.
#pragma once

#include "battle/skills/skill_enums.h"
#include "battle/units/ai/unit_task.h"
#include "battle/units/scanning/filter_map.h"
#include "core/states/state_types.h"

// It stands or walks, and its order lets it fight.
class AI_Condition_CanFight : public AI_UnitTask {
  bool _succeeds(LC_Actor_Unit& kUnit) override;

  BOOST_DESCRIBE_CLASS(AI_Condition_CanFight, (AI_UnitTask), (), (), ())
};

// It has this automatic skill, which neither cools down nor is asked for already.
class AI_Condition_CanUseSkill : public AI_UnitTask {
public:
  LC_StateDefine::StateType m_eCheckSkillType{};

private:
  void _setUp(LC_Actor_Unit& kUnit) override;
  bool _succeeds(LC_Actor_Unit& kUnit) override;

  BOOST_DESCRIBE_CLASS(AI_Condition_CanUseSkill, (AI_UnitTask), (m_eCheckSkillType), (), ())
};

// The same for the manual skill of a unit that uses it by itself, if the skill names lists of targets.
class AI_Condition_CanUseManulSkill : public AI_UnitTask {
public:
  LC_StateDefine::StateType m_eCheckSkillType{};

private:
  void _setUp(LC_Actor_Unit& kUnit) override;
  bool _succeeds(LC_Actor_Unit& kUnit) override;

  BOOST_DESCRIBE_CLASS(AI_Condition_CanUseManulSkill, (AI_UnitTask), (m_eCheckSkillType), (), ())
};

// One variable's object is no nearer than another variable's number, and no farther than the maximum.
class AI_Condition_CheckDistance : public platform::Task {
public:
  std::string m_kCheckTarget, m_fMinDistance;
  float m_fMaxDistance = 0;

  platform::TaskResult tick() override;

  BOOST_DESCRIBE_CLASS(AI_Condition_CheckDistance, (platform::Task), (m_kCheckTarget, m_fMinDistance, m_fMaxDistance),
                       (), ())
};

class AI_Condition_CheckHPBelow : public AI_UnitTask {
public:
  float m_fHPBelowPercent = 0.5f;  // of 1

private:
  bool _succeeds(LC_Actor_Unit& kUnit) override;

  BOOST_DESCRIBE_CLASS(AI_Condition_CheckHPBelow, (AI_UnitTask), (m_fHPBelowPercent), (), ())
};

// How far it still has to walk.
class AI_Condition_CheckTargetLocation : public AI_UnitTask {
public:
  float m_fMinDistance = 0, m_fMaxDistance = 5;
  bool m_bIgnoreYAxis = true;

private:
  void _setUp(LC_Actor_Unit& kUnit) override;
  bool _succeeds(LC_Actor_Unit& kUnit) override;

  BOOST_DESCRIBE_CLASS(AI_Condition_CheckTargetLocation, (AI_UnitTask),
                       (m_fMinDistance, m_fMaxDistance, m_bIgnoreYAxis), (), ())
};

// How many targets of a kind it has.
class AI_Condition_CheckTargetUnit : public AI_UnitTask {
public:
  LC_UnitFilterMap::FilterType m_eTargetFilterType{};
  int m_iMinUnitCount = 1;
  int m_iMaxUnitCount = 0;  // 0: any number

private:
  bool _succeeds(LC_Actor_Unit& kUnit) override;

  BOOST_DESCRIBE_CLASS(AI_Condition_CheckTargetUnit, (AI_UnitTask),
                       (m_eTargetFilterType, m_iMinUnitCount, m_iMaxUnitCount), (), ())
};

// Hidden foes and corpses count.
class AI_Condition_EnemyAround : public AI_UnitTask {
public:
  float m_fCheckRadius = 999;

private:
  bool _succeeds(LC_Actor_Unit& kUnit) override;
  std::vector<LC_Actor_Unit*> m_kNearbyEnemyList;

  BOOST_DESCRIBE_CLASS(AI_Condition_EnemyAround, (AI_UnitTask), (m_fCheckRadius), (), ())
};

class AI_Condition_HaveSkillBuffFlag : public AI_UnitTask {
public:
  LC_SkillHelper::SkillBuffFlag m_eCheckSkillBuffFlag = LC_SkillHelper::SBF_NONE;

private:
  bool _succeeds(LC_Actor_Unit& kUnit) override;

  BOOST_DESCRIBE_CLASS(AI_Condition_HaveSkillBuffFlag, (AI_UnitTask), (m_eCheckSkillBuffFlag), (), ())
};
