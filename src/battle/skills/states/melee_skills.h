// Skills that strike at close range: each key brings its effects to the units in its areas, or, where a skill follows
// a unit and the key has no area, to that unit alone.
#pragma once

#include "battle/skills/states/skill_base.h"

#include <limits>

class LC_Skill_Melee_LockLocation : public LC_Skill_Base {
public:
  float ReachOf(const LC_Actor_Unit& kTarget) const override;
  AIPendingType GetAIPendingType() const override { return APT_ONE_LOCKED_TARGET; }
  std::string_view GetSkillDescript() const override;
  int PrepareExecuteSkill(const LC_SkillPendingEntry& kPendingEntry) override;

protected:
  void _notifyKeyEvent(int iKeyIndex) override;

  BOOST_DESCRIBE_CLASS(LC_Skill_Melee_LockLocation, (LC_Skill_Base), (), (), ())
};

class LC_Skill_Melee_LockTarget : public LC_Skill_Base {
public:
  float ReachOf(const LC_Actor_Unit& kTarget) const override;
  AIPendingType GetAIPendingType() const override { return APT_ONE_LOCKED_TARGET; }
  std::string_view GetSkillDescript() const override;
  int PrepareExecuteSkill(const LC_SkillPendingEntry& kPendingEntry) override;

protected:
  void _notifyKeyEvent(int iKeyIndex) override;

  BOOST_DESCRIBE_CLASS(LC_Skill_Melee_LockTarget, (LC_Skill_Base), (), (), ())
};

// A grab: for a stretch of the skill the target is held at a node, and afterwards left where it was.
class LC_Skill_Melee_LockTarget_AttachTarget : public LC_Skill_Melee_LockTarget {
public:
  StateProcessResult StateProcess(LC_StateMachine_Base& kStateMachine, double fCurrentTime, float fDeltaTime,
                                  float fStateProcessTime) override;
  std::string_view GetSkillDescript() const override;

  platform::Ref<platform::SceneObject> m_kAttachTargetNode;
  float m_fAttachTarget_StartTime = 0, m_fAttachTarget_EndTime = 0;
  float m_fAttachTarget_MaxMass = std::numeric_limits<float>::max();  // the heavier are struck where they stand

private:
  void _holdTarget();

  BOOST_DESCRIBE_CLASS(LC_Skill_Melee_LockTarget_AttachTarget, (LC_Skill_Melee_LockTarget),
                       (m_kAttachTargetNode, m_fAttachTarget_StartTime, m_fAttachTarget_EndTime,
                        m_fAttachTarget_MaxMass),
                       (), ())
};
