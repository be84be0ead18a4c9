// What a unit's tree can do. Fields that stand for a variable of the tree hold its name.
#pragma once

#include "battle/units/ai/unit_task.h"
#include "core/states/state_types.h"

class LC_Skill_Base;
class LC_SkillPendingEntry;

// Now and then empties the unit's target lists, and more often runs its scanners; fails when neither is due. Units that
// come together draw their own timing, so that they do not all scan in one frame.
class AI_Behavior_RescanTarget : public AI_UnitTask {
public:
  float m_fRescanInterval = 5, m_fUpdateScanInterval = 3;

private:
  void _setUp(LC_Actor_Unit& kUnit) override;
  bool _succeeds(LC_Actor_Unit& kUnit) override;
  double m_fLastRescanTime = 0, m_fLastUpdateScanTime = 0;

  BOOST_DESCRIBE_CLASS(AI_Behavior_RescanTarget, (AI_UnitTask), (m_fRescanInterval, m_fUpdateScanInterval), (), ())
};

// Queues a request for a skill, with the targets that the skill asks for. The one request is refilled each time.
class AI_Behavior_PendingSkill : public AI_UnitTask {
public:
  LC_StateDefine::StateType m_eSkillType{};
  float m_fPendingSkillValidTime = 5;

private:
  void _setUp(LC_Actor_Unit& kUnit) override;
  bool _succeeds(LC_Actor_Unit& kUnit) override;
  void _collectTargets(LC_Actor_Unit& kUnit);
  void _keepOneRandomTarget(LC_Actor_Unit& kUnit);
  bool _queueWithTargets(LC_Actor_Unit& kUnit);
  void _resetRequest();

  LC_Skill_Base* m_kCache_SkillBase = nullptr;
  std::shared_ptr<LC_SkillPendingEntry> m_kCache_SkillPendingEntry;
  std::vector<uint32_t> m_kCache_TargetIDList;

  BOOST_DESCRIBE_CLASS(AI_Behavior_PendingSkill, (AI_UnitTask), (m_eSkillType, m_fPendingSkillValidTime), (), ())
};

// Serves the unit's requests, which its machine does only once a second while nobody sees it.
class AI_Behavior_UpdatePendingSkill : public AI_UnitTask {
public:
  float m_fUpdateInterval = 0.5f;

private:
  bool _succeeds(LC_Actor_Unit& kUnit) override;
  double m_fLastUpdateTime = 0;

  BOOST_DESCRIBE_CLASS(AI_Behavior_UpdatePendingSkill, (AI_UnitTask), (m_fUpdateInterval), (), ())
};

// Walks along the objects of a variable and rests at each.
class AI_Behavior_MoveAlong : public AI_UnitTask {
public:
  std::string m_kMoveAlongPath;
  float m_fRestInterval = 2;
  bool m_bAlwaysMoveToEnd = true;  // it returns to the last point for ever

  void start() override;

private:
  bool _succeeds(LC_Actor_Unit& kUnit) override;
  bool _isResting() const;
  int m_iLastPathPointID = -1;  // the last one reached
  double m_fStartRestTime = 0;
  std::vector<platform::Vec3> m_kPath;

  BOOST_DESCRIBE_CLASS(AI_Behavior_MoveAlong, (AI_UnitTask), (m_kMoveAlongPath, m_fRestInterval, m_bAlwaysMoveToEnd),
                       (), ())
};

class AI_Behavior_MoveStop : public AI_UnitTask {
  bool _succeeds(LC_Actor_Unit& kUnit) override;

  BOOST_DESCRIBE_CLASS(AI_Behavior_MoveStop, (AI_UnitTask), (), (), ())
};

// Drops its requests and flees one step from the first foe nearby; fails without one.
class AI_Behavior_ScareMove : public AI_UnitTask {
  bool _succeeds(LC_Actor_Unit& kUnit) override;
  std::vector<LC_Actor_Unit*> m_kNearbyUnits;

  BOOST_DESCRIBE_CLASS(AI_Behavior_ScareMove, (AI_UnitTask), (), (), ())
};

// Runs until the actor is nearer to one variable's object than another variable's number.
class LC_Behavior_MoveTo : public platform::Task {
public:
  std::string m_kMoveToTarget, m_fMinDistance;

  platform::TaskResult tick() override;

  BOOST_DESCRIBE_CLASS(LC_Behavior_MoveTo, (platform::Task), (m_kMoveToTarget, m_fMinDistance), (), ())
};
