// Where a unit must stand before a skill may run: near enough, not too near, at its target's depth as the camera sees
// it when paper figures are to meet, and with a free line. The answer and the move are separate: the queue is answered
// at every call, but the unit gets a new goal only when the target point is locked anew.
#include "battle/skills/skill_pending_entry.h"
#include "battle/skills/states/melee_skills.h"
#include "battle/skills/states/range_skills.h"
#include "battle/skills/states/rush_skill.h"
#include "battle/units/actor/actor.h"
#include "battle/units/movement/movement.h"
#include "battle/units/orders/unit_orders.h"
#include "core/helpers/math_helper.h"
#include "core/shared/time_manager.h"
#include "platform/ground/basics/random.h"
#include "platform/ground/objects/scene_object.h"
#include "platform/picture/camera.h"

#include <algorithm>
#include <cmath>

using platform::gameRandom;
using platform::Vec3;

namespace {

constexpr float OTHER_LEVEL_HEIGHT = 0.2f;  // a target so much higher or lower stands on another level
constexpr float OTHER_LEVEL_REACH = 0.05f;
constexpr float TINY_REACH = 0.1f;  // up to this the unit goes to the very point

}  // namespace

// How unit and target stand to each other in one call.
struct LC_Skill_Base::Approach {
  Vec3 m_kFrom;
  Vec3 m_kLockedPoint;
  Vec3 m_kDirection;  // on the ground, of length 1 or 0
  float m_fDistance;  // on the ground
  bool m_bOtherLevel;
  float m_fReach;
  bool m_bMayMove;

  float DepthOf(Vec3 kPoint) const { return UT_Math::ComputeZDiffInCameraSpace(kPoint, m_kFrom); }

  // A little beside the point, so that a crowd spreads around its target.
  Vec3 Beside(Vec3 kPoint) const {
    if (m_fDistance <= 0.5f || m_fReach <= TINY_REACH) return kPoint;
    const platform::Vec2 kSide = normalised(gameRandom().inDisc());
    return kPoint + Vec3{kSide.x, 0, kSide.y} * 0.4f;
  }
};

// ---- Who is in reach

bool LC_Skill_Base::Reaches(Vec3 kFrom, const LC_Actor_Unit& kTarget) const {
  const Vec3 kTargetAt = kTarget.Position();
  if (UT_Math::ComputeLineLengthXY(kFrom, kTargetAt) > ReachOf(kTarget)) return false;
  return !m_bPrepare_Moving_Block || !RD_Helper::CheckSceneBlock(kFrom, kTargetAt);
}

bool LC_Skill_Base::StrikesFoes(LC_Helper::UnitMoveMode eMoveMode) const {
  using enum LC_UnitFilterMap::FilterType;
  if (eMoveMode == LC_Helper::UMM_AIR) return std::ranges::count(m_kSkillTargetFilterType, FT_ENEMY_AIR);
  return eMoveMode == LC_Helper::UMM_GROUND && std::ranges::count(m_kSkillTargetFilterType, FT_ENEMY_GROUND);
}

float LC_Skill_Melee_LockLocation::ReachOf(const LC_Actor_Unit&) const { return m_fMaxDistance + _unit()->Radius(); }

float LC_Skill_Melee_LockTarget::ReachOf(const LC_Actor_Unit& kTarget) const {
  return m_fMaxDistance + _unit()->Radius() + kTarget.Radius();
}

// ---- Locking the point

bool LC_Skill_Base::_updatePrepareSkillMoveInfo(Locking kLocking, double fCurrentTime, Vec3 kCurrentLocation,
                                                Vec3 kTargetPosition) {
  constexpr float MOVED_SQUARED = 0.2f;
  const bool bDue = m_fLastPrepareMoveTime + kLocking.m_fInterval < fCurrentTime;
  if (!bDue && UT_Math::ComputeLineLengthXYSqr(kTargetPosition, m_kSkillLockedLocation) <= MOVED_SQUARED) return false;
  m_fLastPrepareMoveTime = fCurrentTime;
  m_kSkillLockedLocation = kTargetPosition;
  m_bLastPrepareIsBlock =
    kLocking.m_bTestsLine && m_bPrepare_Moving_Block && RD_Helper::CheckSceneBlock(kCurrentLocation, kTargetPosition);
  return true;
}

LC_Skill_Base::Approach LC_Skill_Base::_measureApproach(Locking kLocking, Vec3 kTarget, Vec3 kPointToLock) {
  const Vec3 kFrom = m_kActor->Position();
  const Vec3 kOffset{kTarget.x - kFrom.x, 0, kTarget.z - kFrom.z};
  const bool bOtherLevel = std::abs(kPointToLock.y - kFrom.y) > OTHER_LEVEL_HEIGHT && !m_bPrepare_Moving_IgnoreYDiff;
  return {.m_kFrom = kFrom,
          .m_kLockedPoint = kPointToLock,
          .m_kDirection = normalised(kOffset),
          .m_fDistance = length(kOffset),
          .m_bOtherLevel = bOtherLevel,
          .m_fReach = bOtherLevel ? OTHER_LEVEL_REACH : m_fMaxDistance,
          .m_bMayMove = _updatePrepareSkillMoveInfo(kLocking, UT_TimeManager::ProcessTime(), kFrom, kPointToLock)};
}

// ---- What the unit's order allows

bool LC_Skill_Base::_orderAllowsMove(Vec3 kGoal) const {
  if (!_unit()) return false;
  const LC_AICommand_UnitBase* kOrder = _unit()->GetAICommand();
  return !kOrder || kOrder->CanPrepareSkillMove(kGoal);
}

bool LC_Skill_Base::_canPrepareSkillMove_Far(Vec3 kGoal) const {
  constexpr float FREE_STEP = 0.3f;  // which no order forbids
  if (!m_bPrepare_Moving_Far || !_unit()) return false;
  return _orderAllowsMove(kGoal) || UT_Math::ComputeLineLengthXY(m_kActor->Position(), kGoal) <= FREE_STEP;
}

bool LC_Skill_Base::_canPrepareSkillMove_ZDiff(Vec3 kGoal) const {
  return m_bPrepare_Moving_ZDiff && _orderAllowsMove(kGoal);
}

bool LC_Skill_Base::_canPrepareSkillMove_Block(Vec3 kGoal) const {
  return m_bPrepare_Moving_Block && _orderAllowsMove(kGoal);
}

// ---- The moves

int LC_Skill_Base::_comeCloser(const Approach& kApproach, Vec3 kGoal) const {
  if (kApproach.m_bMayMove && _canPrepareSkillMove_Far(kGoal)) _movement().SetTargetLocation(kGoal);
  return PREPARE_WAIT;
}

// To a point behind the locked one: on its way there the unit is stopped by the skill's start. But when the player has
// aimed into a rock, the way to that point leads now round this side and now round the other. Then it goes to the place
// itself, as near as it can.
int LC_Skill_Base::_headBeyond(const Approach& kApproach, const LC_SkillPendingEntry& kPendingEntry,
                               float fBeyond) const {
  const Vec3 kGoal = kApproach.m_kLockedPoint + kApproach.m_kDirection * fBeyond;
  const bool bPlayerAimed = kPendingEntry.m_kSkillTargetUnitIDs.empty();
  if (bPlayerAimed && kApproach.m_bMayMove && _movement().NearestReachable(kGoal) != kGoal)
    return _comeCloser(kApproach, kPendingEntry.m_kSkillLocations.front());
  return _comeCloser(kApproach, kGoal);
}

// To this distance from the point. One who stands on it steps back against his facing.
int LC_Skill_Base::_stepBack(const Approach& kApproach, float fDistance) const {
  if (!kApproach.m_bMayMove || !_canPrepareSkillMove_Near()) return PREPARE_WAIT;
  const Vec3 kAhead = kApproach.m_kDirection == Vec3{} ? m_kActor->object().forwardAxis() : kApproach.m_kDirection;
  _movement().SetTargetLocation(kApproach.m_kLockedPoint - kAhead * fDistance);
  return PREPARE_WAIT;
}

void LC_Skill_Base::_stepToDepth(const Approach& kApproach, Vec3 kPoint) const {
  const platform::Camera* kCamera = platform::mainCamera();
  if (!kApproach.m_bMayMove || !kCamera) return;
  const Vec3 kForward = kCamera->object().forwardAxis();
  const Vec3 kGoal = kApproach.DepthOf(kPoint) > 0 ? kPoint - kForward : kPoint + kForward;
  if (_canPrepareSkillMove_ZDiff(kGoal)) _movement().SetTargetLocation(kGoal);
}

int LC_Skill_Base::_executeUnlessBlocked(const Approach& kApproach) const {
  if (!m_bLastPrepareIsBlock) return PREPARE_EXECUTE;
  if (kApproach.m_bMayMove && _canPrepareSkillMove_Block(kApproach.m_kLockedPoint))
    _movement().SetTargetLocation(kApproach.m_kLockedPoint);
  return PREPARE_WAIT;
}

// ---- The five decisions

int LC_Skill_Melee_LockLocation::PrepareExecuteSkill(const LC_SkillPendingEntry& kPendingEntry) {
  if (kPendingEntry.m_kSkillLocations.empty() || !_unit()) return PREPARE_DROP;
  const Vec3 kTarget = kPendingEntry.m_kSkillLocations.front();
  const Approach kApproach = _measureApproach(LOCKING_OF_MELEE, kTarget, kTarget);
  const Vec3 kOnOwnLevel{kTarget.x, kApproach.m_kFrom.y, kTarget.z};

  if (kApproach.m_fDistance - _unit()->Radius() > kApproach.m_fReach)
    return _comeCloser(kApproach, kApproach.Beside(kOnOwnLevel));
  if (std::abs(kApproach.DepthOf(kOnOwnLevel)) <= m_fZTolerance) return PREPARE_EXECUTE;
  _stepToDepth(kApproach, kOnOwnLevel);
  return PREPARE_WAIT;
}

int LC_Skill_Melee_LockTarget::PrepareExecuteSkill(const LC_SkillPendingEntry& kPendingEntry) {
  const LC_Actor_Unit* kTargetUnit = kPendingEntry.GetFirstTargetUnit();
  if (!kTargetUnit || !_unit()) return PREPARE_DROP;
  const Vec3 kTarget = kTargetUnit->Position();
  Approach kApproach = _measureApproach(LOCKING_OF_MELEE, kTarget, kTarget);
  if (kApproach.m_bOtherLevel) kApproach.m_fReach = 0;

  if (kApproach.m_fDistance - (kTargetUnit->Radius() + _unit()->Radius()) > kApproach.m_fReach)
    return _comeCloser(kApproach, kApproach.Beside(kTarget));
  const bool bAnyDepthServes = kTargetUnit->m_eModelType == RD_Helper::VT_3D || m_fZTolerance <= 0;
  if (bAnyDepthServes || std::abs(kApproach.DepthOf(kTarget)) <= m_fZTolerance + 0.5f * kTargetUnit->Radius())
    return PREPARE_EXECUTE;
  _stepToDepth(kApproach, kTarget);
  return PREPARE_WAIT;
}

int LC_Skill_Range_LockLocation::PrepareExecuteSkill(const LC_SkillPendingEntry& kPendingEntry) {
  if (kPendingEntry.m_kSkillLocations.empty()) return PREPARE_DROP;
  const Vec3 kTarget = kPendingEntry.m_kSkillLocations.front();
  const Approach kApproach = _measureApproach(LOCKING_OF_RANGE, kTarget, kTarget);

  if (kApproach.m_fDistance < m_fMinDistance) return _stepBack(kApproach, m_fMinDistance * gameRandom().real(1, 2));
  if (kApproach.m_fDistance <= kApproach.m_fReach) return _executeUnlessBlocked(kApproach);
  const float fBeyond = kApproach.m_fReach > TINY_REACH ? m_fMaxDistance * gameRandom().real(0.2f, 0.7f) : 0;
  return _headBeyond(kApproach, kPendingEntry, fBeyond);
}

int LC_Skill_Range_LockTarget::PrepareExecuteSkill(const LC_SkillPendingEntry& kPendingEntry) {
  const LC_Actor_Unit* kTargetUnit = kPendingEntry.GetFirstTargetUnit();
  if (!kTargetUnit) return PREPARE_DROP;
  const Vec3 kTarget = kTargetUnit->Position();
  const Approach kApproach = _measureApproach(LOCKING_OF_RANGE, kTarget, kTarget);

  if (kApproach.m_fDistance < m_fMinDistance) return _stepBack(kApproach, m_fMinDistance * gameRandom().real(1, 1.5f));
  if (kApproach.m_fDistance <= kApproach.m_fReach) return _executeUnlessBlocked(kApproach);
  return _comeCloser(kApproach, kApproach.Beside(kTarget));
}

int LC_Skill_Rush_LockLocation::PrepareExecuteSkill(const LC_SkillPendingEntry& kPendingEntry) {
  if (kPendingEntry.m_kSkillLocations.empty() || !_unit()) return PREPARE_DROP;
  const Vec3 kTarget = kPendingEntry.m_kSkillLocations.front();
  const Vec3 kRushPoint = kTarget + (kTarget - m_kActor->Position()) * m_fAddidionRushDistance;
  const Approach kApproach = _measureApproach(LOCKING_OF_RUSH, kTarget, kRushPoint);

  if (kApproach.m_fDistance - _unit()->Radius() > kApproach.m_fReach) {
    const float fBeyond =
      kApproach.m_fReach > TINY_REACH ? m_fMaxDistance * gameRandom().real(0.2f, 0.7f) - _unit()->Radius() : 0;
    return _headBeyond(kApproach, kPendingEntry, fBeyond);
  }
  if (kApproach.m_fDistance < m_fMinDistance) return _stepBack(kApproach, 2 * m_fMinDistance);
  if (m_fZTolerance <= 0 || std::abs(kApproach.DepthOf(kRushPoint)) <= m_fZTolerance)
    return _executeUnlessBlocked(kApproach);
  // Another depth does not delay a rush.
  _stepToDepth(kApproach, kRushPoint);
  return PREPARE_EXECUTE;
}
