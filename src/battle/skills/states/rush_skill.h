// A charge: the unit gathers itself, runs to a point past its target and comes to rest, while its keys strike whoever
// is in their areas. The skill's length bounds only the run. The stages go by the process clock, the keys by the
// state's. A unit that is hidden ends its charge wherever it is.
#pragma once

#include "battle/skills/states/skill_base.h"

class LC_Skill_Rush_LockLocation : public LC_Skill_Base {
public:
  enum RushStage : int { RS_NONE, RS_START, RS_UPDATE, RS_END };

  StateProcessResult StateProcess(LC_StateMachine_Base& kStateMachine, double fCurrentTime, float fDeltaTime,
                                  float fStateProcessTime) override;
  AIPendingType GetAIPendingType() const override { return APT_ONE_LOCKED_TARGET; }
  std::string_view GetSkillDescript() const override;
  int PrepareExecuteSkill(const LC_SkillPendingEntry& kPendingEntry) override;
  RushStage CurrentStage() const { return m_eCurrentStage; }

  AnimationName m_eAnimName_Start = AnimationName::RUSH_START;
  AnimationName m_eAnimName_Update = AnimationName::RUSH_UPDATE;
  AnimationName m_eAnimName_End = AnimationName::RUSH_END;
  float m_fRushSpeed = 2;
  float m_fAddidionRushDistance = 0;  // the share of the way by which the unit overshoots

protected:
  void _begin() override;
  void _notifyKeyEvent(int iKeyIndex) override;

private:
  void _setRushStage(RushStage eStage);
  AnimationName _animationOf(RushStage eStage) const;
  void _startRunning();
  void _stopRunning();

  RushStage m_eCurrentStage = RS_END;
  double m_fCurrentStageStartTime = 0;
  double m_fCurrentStageEndTime = 0;  // when its animation is over

  BOOST_DESCRIBE_CLASS(LC_Skill_Rush_LockLocation, (LC_Skill_Base),
                       (m_eAnimName_Start, m_eAnimName_Update, m_eAnimName_End, m_fRushSpeed, m_fAddidionRushDistance),
                       (), ())
};
