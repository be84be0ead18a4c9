#include "battle/skills/states/rush_skill.h"

#include "battle/skills/skill_pending_entry.h"
#include "battle/units/actor/actor.h"
#include "battle/units/movement/movement.h"
#include "core/shared/time_manager.h"
#include "platform/ground/description/class_registration.h"
#include "presentation/models/visible.h"

PLATFORM_CLASS(LC_Skill_Rush_LockLocation)

std::string_view LC_Skill_Rush_LockLocation::GetSkillDescript() const {
  return "冲锋技能，锁定第1个目标点，到合适距离后触发技能。"
         "<color=red>时间帧上必须挂接碰撞区，可使用LoopKey进行连续碰撞控制</color>";
}

void LC_Skill_Rush_LockLocation::_begin() {
  if (_request()->m_kSkillLocations.empty()) return;
  _stopAndFace(m_kSkillLockedLocation);
  m_eCurrentStage = RS_NONE;  // the last charge may have been interrupted
  _setRushStage(RS_START);
}

LC_State_Base::StateProcessResult LC_Skill_Rush_LockLocation::StateProcess(LC_StateMachine_Base& kStateMachine,
                                                                           double fCurrentTime, float fDeltaTime,
                                                                           float fStateProcessTime) {
  LC_Skill_Base::StateProcess(kStateMachine, fCurrentTime, fDeltaTime, fStateProcessTime);
  RD_VisibleBase* kLook = _look();
  if (!kLook) return PROCESS_FINISH;
  _flip(*kLook);

  const bool bAnimationOver = fCurrentTime > m_fCurrentStageEndTime;
  switch (m_eCurrentStage) {
    case RS_START:
      if (bAnimationOver) _startRunning();
      return PROCESS_CANFINISH;
    case RS_UPDATE:
      if (!_movement().NeedMoving() || fCurrentTime > m_fCurrentStageStartTime + m_fConfig_SkillLength) _stopRunning();
      return PROCESS_CANFINISH;
    case RS_END: return bAnimationOver ? PROCESS_FINISH : PROCESS_CANFINISH;
    default: return PROCESS_FINISH;
  }
}

void LC_Skill_Rush_LockLocation::_startRunning() {
  _setRushStage(RS_UPDATE);
  _movement().FaceToLocation(m_kSkillLockedLocation, /*bFastFace=*/true);
  _movement().SetTargetLocation(m_kSkillLockedLocation);
  _movement().SetMoveSpeed(m_fRushSpeed);
}

void LC_Skill_Rush_LockLocation::_stopRunning() {
  _movement().Stop();
  _movement().SetMoveSpeed(0);
  _setRushStage(RS_END);
}

void LC_Skill_Rush_LockLocation::_setRushStage(RushStage eStage) {
  if (eStage == m_eCurrentStage) return;
  m_eCurrentStage = eStage;
  m_fCurrentStageStartTime = UT_TimeManager::ProcessTime();
  m_fCurrentStageEndTime = m_fCurrentStageStartTime;
  RD_VisibleBase* kLook = m_kActor->GetVisibleData();
  if (!kLook) return;

  const AnimationName eAnimation = _animationOf(eStage);
  if (eAnimation == AnimationName::NONE) return _flip(*kLook);
  _flipAndPlay(*kLook, eAnimation);
  m_fCurrentStageEndTime += kLook->GetAnimationLength(eAnimation);
}

AnimationName LC_Skill_Rush_LockLocation::_animationOf(RushStage eStage) const {
  switch (eStage) {
    case RS_START: return m_eAnimName_Start;
    case RS_UPDATE: return m_eAnimName_Update;
    case RS_END: return m_eAnimName_End;
    default: return AnimationName::NONE;
  }
}

void LC_Skill_Rush_LockLocation::_notifyKeyEvent(int iKeyIndex) {
  if (_checkSkillPendingEntry(_request()) && _unit()) _strikeAreas(*_unit(), m_kConfig_TimeKeyList[iKeyIndex]);
}
