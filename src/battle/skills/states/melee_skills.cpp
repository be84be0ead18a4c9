#include "battle/skills/states/melee_skills.h"

#include "battle/skills/effects/area_strike.h"
#include "battle/skills/skill_pending_entry.h"
#include "battle/units/actor/actor.h"
#include "battle/units/movement/movement.h"
#include "battle/units/rules/unit_filters.h"
#include "core/debug/debug.h"
#include "platform/battlefield/body.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scene_object.h"

PLATFORM_CLASS(LC_Skill_Melee_LockLocation)
PLATFORM_CLASS(LC_Skill_Melee_LockTarget)
PLATFORM_CLASS(LC_Skill_Melee_LockTarget_AttachTarget)

// ---- At a point

std::string_view LC_Skill_Melee_LockLocation::GetSkillDescript() const {
  return "近程技能，锁定第1个目标点，到合适距离后触发技能。时间帧上必须挂接碰撞区，为AOE效果。"
         "<color=red>投射物设置无效</color>";
}

void LC_Skill_Melee_LockLocation::_notifyKeyEvent(int iKeyIndex) {
  if (!_checkSkillPendingEntry(_request()) || !_unit()) return;
  const TimeKey& kKey = m_kConfig_TimeKeyList[iKeyIndex];
  _stopAndFace(m_kSkillLockedLocation);
  if (kKey.m_kColliderList.empty()) GS_Debug::LogError("Skill Melee LockLocation Need Collisions");
  _strikeAreas(*_unit(), kKey);
}

// ---- At a unit

std::string_view LC_Skill_Melee_LockTarget::GetSkillDescript() const {
  return "近程技能，跟踪第1个目标，到合适距离后触发技能。\n"
         "如果时间帧上挂接了碰撞区，为AOE效果。否则以第1个目标为作用对象。\n<color=red>投射物设置无效</color>";
}

void LC_Skill_Melee_LockTarget::_notifyKeyEvent(int iKeyIndex) {
  if (!_checkSkillPendingEntry(_request()) || !_unit()) return;
  const TimeKey& kKey = m_kConfig_TimeKeyList[iKeyIndex];
  _stopAndFace(m_kSkillLockedLocation);
  if (!kKey.m_kColliderList.empty()) return _strikeAreas(*_unit(), kKey);
  LC_Actor_Unit* kTarget = _request()->GetFirstTargetUnit();
  if (kTarget && LC_Helper::FilterUnit(*_unit(), *kTarget, kKey.m_kUnitFilterIDList))
    LC_SkillHelper::DoSkillEffects(_unit()->Position(), *_unit(), kTarget, kKey.m_kEffectIDList);
}

// ---- The grab

std::string_view LC_Skill_Melee_LockTarget_AttachTarget::GetSkillDescript() const {
  return "近程技能，在技能过程中，将目标挂接在挂接点上\n";
}

LC_State_Base::StateProcessResult LC_Skill_Melee_LockTarget_AttachTarget::StateProcess(
  LC_StateMachine_Base& kStateMachine, double fCurrentTime, float fDeltaTime, float fStateProcessTime) {
  if (m_fAttachTarget_StartTime <= fStateProcessTime && fStateProcessTime <= m_fAttachTarget_EndTime) _holdTarget();
  return LC_Skill_Base::StateProcess(kStateMachine, fCurrentTime, fDeltaTime, fStateProcessTime);
}

void LC_Skill_Melee_LockTarget_AttachTarget::_holdTarget() {
  if (!m_kAttachTargetNode) return _logOnce("Skill AttachTarget Need Node ");
  const LC_Actor_Unit* kTarget = _request() ? _request()->GetFirstTargetUnit() : nullptr;
  if (!kTarget) return;
  const bool bIsBuilding = kTarget->RigidBody() && kTarget->RigidBody()->immovable;
  if (bIsBuilding || kTarget->FixedMass() > m_fAttachTarget_MaxMass) return;
  kTarget->Movement()->SetCurrentLocation(m_kAttachTargetNode->worldPosition());
}
