#include "battle/units/orders/unit_orders.h"

#include "battle/units/actor/actor.h"
#include "battle/units/movement/movement.h"
#include "battle/units/registry/unit_registry.h"
#include "battle/units/scanning/scanners.h"
#include "battle/units/states/actor_state.h"
#include "core/helpers/math_helper.h"

using platform::Vec3;
using UT_Math::ComputeLineLengthXY;

namespace {
constexpr float STOP_TIME = 1, UNARMED_TIME = 10;
constexpr float CHECK_INTERVAL = 1, ATTACK_CHECK_INTERVAL = 2;
constexpr float ARRIVED_DISTANCE = 1;
constexpr float HOLD_BACK_DISTANCE = 0.5f, HOLD_FIGHT_DISTANCE = 1.2f, HOLD_STRAYED_DISTANCE = 1.5f;
constexpr float NO_POINT_LENGTH = 0.1f;
constexpr float CROWD_RADIUS = 4;        // of a large troop
constexpr float TIME_TO_SET_OUT = 0.7f;  // after a blow or a push, which has stopped it

// From the point, or from the nearest place to it that the unit can reach.
float DistanceFrom(Vec3 kPoint, const LC_Actor_Unit& kUnit) {
  return ComputeLineLengthXY(kUnit.Position(), kUnit.Movement()->NearestReachable(kPoint));
}
}  // namespace

LC_AICommand_UnitStop::LC_AICommand_UnitStop() : LC_AICommand_UnitBase(ACT_UNIT_STOP, UT_TimeManager::ProcessTime()) {}

bool LC_AICommand_UnitStop::UpdateLogic(LC_Actor_Unit&, double fCurrentTime) {
  return fCurrentTime <= m_fCommandStartTime + STOP_TIME;
}

// ---- Move

LC_AICommand_UnitMove::LC_AICommand_UnitMove(Vec3 kMoveTargetLocation)
  : LC_AICommand_UnitBase(ACT_UNIT_MOVE, UT_TimeManager::ProcessTime()),
    m_kMoveTargetLocation(kMoveTargetLocation),
    m_fSetOutTime(m_fCommandStartTime) {
  m_kTimer_Update.Init(CHECK_INTERVAL);
}

bool LC_AICommand_UnitMove::YieldToAimedSkill() {
  m_fCommandStartTime = UT_TimeManager::ProcessTime() - UNARMED_TIME;
  m_bAimedSkillWaits = true;
  return true;
}

bool LC_AICommand_UnitMove::UpdateLogic(LC_Actor_Unit& kUnit, double fCurrentTime) {
  if (m_bAimedSkillWaits) {
    m_bAimedSkillWaits = kUnit.IsPendingSkill(LC_StateDefine::ST_SKILL_MANUL_1);
    m_fSetOutTime = fCurrentTime + CHECK_INTERVAL;
    return true;
  }
  if (!kUnit.CanObey() || kUnit.IsInSkill() || !m_kTimer_Update.IsExpire()) return true;
  if (ComputeLineLengthXY(kUnit.Position(), m_kMoveTargetLocation) < ARRIVED_DISTANCE) return false;

  if (fCurrentTime > m_fCommandStartTime + UNARMED_TIME) {
    m_bFights = kUnit.HasFighterInReach();
    if (m_bFights) {
      // Once only: whoever shoots from afar steps back from a foe beside him.
      if (kUnit.Movement()->TargetLocation() == m_kMoveTargetLocation) kUnit.Movement()->Stop();
      m_fSetOutTime = fCurrentTime + CHECK_INTERVAL;
      return true;
    }
    if (kUnit.Movement()->WasStopped()) m_fSetOutTime = fCurrentTime + TIME_TO_SET_OUT;
    const bool bHeldUp = kUnit.Movement()->IsHeldUp(m_fSetOutTime);
    if (DistanceFrom(m_kMoveTargetLocation, kUnit) < (bHeldUp ? CROWD_RADIUS : ARRIVED_DISTANCE)) return false;
    if (bHeldUp) kUnit.Movement()->PushOut();
  }
  kUnit.Movement()->SetTargetLocation(m_kMoveTargetLocation);  // it may have been pushed off its way
  return true;
}

// ---- Hold

LC_AICommand_UnitHold::LC_AICommand_UnitHold(Vec3 kHoldPosition)
  : LC_AICommand_UnitBase(ACT_UNIT_HOLD, UT_TimeManager::ProcessTime()), m_kHoldPosition(kHoldPosition) {
  m_kTimer_Update.Init(CHECK_INTERVAL);
}

bool LC_AICommand_UnitHold::CanPrepareSkillMove(Vec3 kTargetLocation) const {
  return m_eStateType == ST_IDLE && ComputeLineLengthXY(kTargetLocation, m_kHoldPosition) < HOLD_FIGHT_DISTANCE;
}

bool LC_AICommand_UnitHold::UpdateLogic(LC_Actor_Unit& kUnit, double fCurrentTime) {
  const bool bPushed = kUnit.Movement()->WasStopped() && !m_bHeldUp;  // whoever is held up stops to strike
  if (m_eStateType == ST_REHOLD && (bPushed || kUnit.IsInSkill())) m_fWayBackTime = fCurrentTime + TIME_TO_SET_OUT;
  if (!kUnit.CanObey() || !m_kTimer_Update.IsExpire()) return true;
  if (m_eStateType == ST_IDLE && platform::length(m_kHoldPosition) < NO_POINT_LENGTH)
    m_kHoldPosition = kUnit.Position();

  const float fDistance = ComputeLineLengthXY(kUnit.Position(), m_kHoldPosition);
  if (m_eStateType == ST_REHOLD) {
    m_bHeldUp = kUnit.Movement()->IsHeldUp(m_fWayBackTime);
    const bool bNoRoom = m_bHeldUp && DistanceFrom(m_kHoldPosition, kUnit) < CROWD_RADIUS;
    if (bNoRoom) m_kHoldPosition = kUnit.Position();
    else if (m_bHeldUp) kUnit.Movement()->PushOut();
    _walkBack(kUnit);
    if (bNoRoom || fDistance < HOLD_BACK_DISTANCE) _setStateType(ST_IDLE);
  } else if (fDistance > HOLD_STRAYED_DISTANCE) {
    _walkBack(kUnit);
    _setStateType(ST_REHOLD);
    m_fWayBackTime = fCurrentTime;
    m_bHeldUp = false;
  }
  return true;
}

void LC_AICommand_UnitHold::_walkBack(LC_Actor_Unit& kUnit) const {
  kUnit.ClearPendingSkill();
  kUnit.Movement()->SetTargetLocation(m_kHoldPosition);
}

// ---- Attack

LC_AICommand_UnitAttack::LC_AICommand_UnitAttack(uint32_t uiTargetUnitID) : m_uiTargetUnitID(uiTargetUnitID) {
  m_eCommandType = ACT_UNIT_ATTACK;
  m_kTimer_Update.Init(ATTACK_CHECK_INTERVAL);
}

bool LC_AICommand_UnitAttack::UpdateLogic(LC_Actor_Unit& kUnit, double) {
  if (!m_kTimer_Update.IsExpire()) return true;
  const LC_Actor_Unit* kTarget = FindLivingUnit(m_uiTargetUnitID);
  if (!kTarget) return false;
  for (const auto& kScanner : kUnit.GetUnitScannerList()) kScanner->AddManulUnit(*kTarget, /*bForce=*/true);
  return true;
}
