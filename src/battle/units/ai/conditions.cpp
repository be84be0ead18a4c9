/*
 * Answers the questions on which a unit's behaviour tree branches: whether it may fight, has a
 * skill ready, is hurt, or has foes or a goal within some distance. Each answer is worked out
 * afresh from the unit, its registry or the tree's variables, and no earlier result is carried
 * over. Where a set-up checks the settings it only logs a wrong one, and the condition is asked
 * all the same.
 */
#include "battle/units/ai/conditions.h"

#include "battle/skills/states/skill_base.h"
#include "battle/units/actor/actor.h"
#include "battle/units/movement/movement.h"
#include "battle/units/orders/unit_orders.h"
#include "battle/units/registry/unit_registry.h"
#include "core/debug/debug.h"
#include "core/helpers/math_helper.h"
#include "platform/ground/description/class_registration.h"

using namespace platform;

PLATFORM_CLASS(AI_Condition_CanFight)
PLATFORM_CLASS(AI_Condition_CanUseSkill)
PLATFORM_CLASS(AI_Condition_CanUseManulSkill)
PLATFORM_CLASS(AI_Condition_CheckDistance)
PLATFORM_CLASS(AI_Condition_CheckHPBelow)
PLATFORM_CLASS(AI_Condition_CheckTargetLocation)
PLATFORM_CLASS(AI_Condition_CheckTargetUnit)
PLATFORM_CLASS(AI_Condition_EnemyAround)
PLATFORM_CLASS(AI_Condition_HaveSkillBuffFlag)

bool AI_Condition_CanFight::_succeeds(LC_Actor_Unit& kUnit) {
  const LC_StateDefine::StateType eState = kUnit.CurrentStateType();
  // In any other state the unit counts as busy, whatever its order says.
  if (eState != LC_StateDefine::ST_ACTOR_IDLE && eState != LC_StateDefine::ST_ACTOR_WALK) return false;
  const LC_AICommand_UnitBase* kOrder = kUnit.GetAICommand();
  return !kOrder || kOrder->CanPendingSkill();
}

void AI_Condition_CanUseSkill::_setUp(LC_Actor_Unit&) {
  if (!LC_Helper::IsSkillState(m_eCheckSkillType)) GS_Debug::LogError("Condition Set Error");
}

// GetReadySkill gives null for a skill that is missing, cooling down or already pending, and null
// reads as no.
bool AI_Condition_CanUseSkill::_succeeds(LC_Actor_Unit& kUnit) { return kUnit.GetReadySkill(m_eCheckSkillType); }

void AI_Condition_CanUseManulSkill::_setUp(LC_Actor_Unit&) {
  if (m_eCheckSkillType != LC_StateDefine::ST_SKILL_MANUL_1) GS_Debug::LogError("Condition Set Error");
}

bool AI_Condition_CanUseManulSkill::_succeeds(LC_Actor_Unit& kUnit) {
  if (!kUnit.AutoUseManulSkill()) return false;
  const LC_Skill_Base* kSkill = kUnit.GetReadySkill(m_eCheckSkillType);
  // Without target types AI_Behavior_PendingSkill would collect nobody, and its request would
  // fail.
  return kSkill && !kSkill->m_kSkillTargetFilterType.empty();
}

TaskResult AI_Condition_CheckDistance::tick() {
  const SceneObject* kTarget = variable(m_kCheckTarget).object;
  if (!kTarget) return TaskResult::Failure;
  const float fDistance = UT_Math::ComputeLineLengthXY(owner().worldPosition(), kTarget->worldPosition());
  // Both ends count as within. The minimum is read from a variable, the maximum is a plain number;
  // left at 0, it lets only a distance of 0 pass.
  const bool bWithin = fDistance >= variable(m_fMinDistance).number && fDistance <= m_fMaxDistance;
  return bWithin ? TaskResult::Success : TaskResult::Failure;
}

bool AI_Condition_CheckHPBelow::_succeeds(LC_Actor_Unit& kUnit) {
  // Exactly at the limit still counts as below: with a maximum of 200 and 0.5, 100 passes and 101
  // does not.
  return kUnit.HP() <= cut<int>(kUnit.GetUnitAttribute(UnitAttributeType::UAT_MAX_HP) * m_fHPBelowPercent);
}

void AI_Condition_CheckTargetLocation::_setUp(LC_Actor_Unit&) {
  // With the ends the wrong way round no distance fits, and the condition fails every time.
  if (m_fMinDistance > m_fMaxDistance) GS_Debug::LogError("Distance Config Error");
}

bool AI_Condition_CheckTargetLocation::_succeeds(LC_Actor_Unit& kUnit) {
  const Vec3 kHere = kUnit.Position(), kGoal = kUnit.Movement()->TargetLocation();
  // The first measure leaves the height out; the second takes the full distance in space.
  const float fDistance = m_bIgnoreYAxis ? UT_Math::ComputeLineLengthXY(kHere, kGoal) : distance(kHere, kGoal);
  return fDistance >= m_fMinDistance && fDistance <= m_fMaxDistance;
}

bool AI_Condition_CheckTargetUnit::_succeeds(LC_Actor_Unit& kUnit) {
  const int iCount = kUnit.UnitFilterMap().GetUnitIDCountByFilerType(m_eTargetFilterType);
  // With a minimum of 1 and a maximum of 3, counts from 1 to 3 pass; with a maximum of 0 or less,
  // any count from 1 does. It counts the lists as they stand, without a new scan.
  return iCount >= m_iMinUnitCount && (m_iMaxUnitCount <= 0 || iCount <= m_iMaxUnitCount);
}

bool AI_Condition_EnemyAround::_succeeds(LC_Actor_Unit& kUnit) {
  m_kNearbyEnemyList.clear();
  // One find settles the question, so the search is limited to a single unit. The list is emptied
  // beforehand, or an earlier find would still answer yes.
  LC_ActorManager_Unit::Instance()->FastLockInCircle_NoGC(
    UT_Shape_Circle(kUnit.Position(), m_fCheckRadius), m_kNearbyEnemyList,
    LC_Helper::ComputeHostileFactionGroupType(kUnit.FactionType()), /*iLockMaxCount*/ 1, {});
  return !m_kNearbyEnemyList.empty();
}

bool AI_Condition_HaveSkillBuffFlag::_succeeds(LC_Actor_Unit& kUnit) {
  return kUnit.HaveSkillBuffFlag(m_eCheckSkillBuffFlag);
}
