#include "battle/units/states/unit_states.h"

#include "battle/units/actor/actor.h"
#include "battle/units/movement/movement.h"
#include "platform/battlefield/body.h"
#include "platform/ground/basics/random.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scene_object.h"
#include "presentation/models/visible.h"

#include <algorithm>

PLATFORM_CLASS(LC_StateMachine_ActorUnit)
PLATFORM_CLASS(LC_State_UnitBorn)
PLATFORM_CLASS(LC_State_UnitIdle)
PLATFORM_CLASS(LC_State_UnitWalk)
PLATFORM_CLASS(LC_State_UnitDead)
PLATFORM_CLASS(LC_State_UnitCantFly)
PLATFORM_CLASS(LC_State_UnitPunchBase)
PLATFORM_CLASS(LC_State_UnitPunchBack)
PLATFORM_CLASS(LC_State_UnitPunchDown)

using enum LC_StateDefine::StateType;
using Result = LC_State_Base::StateProcessResult;

namespace {
constexpr float STANDING_DRAG = 1000, SLIDING_DRAG = 0.2f;
constexpr float SLOWED_DOWN_SPEED = 0.5f;
constexpr float PUNCH_BACK_TIME = 0.2f;
constexpr float AT_ONCE = 1000;  // a speed at which any animation is over in its first frame
constexpr bool FORCED = true, UNFORCED = false;
}  // namespace

// ---- The machine

void LC_StateMachine_ActorUnit::InitStateMachine() {
  if (m_kStateBaseList.empty()) {
    _listStatesOf(object());
    for (const platform::SceneObject* kChild : object().children()) _listStatesOf(*kChild);
  }
  LC_StateMachine_ActorBase::InitStateMachine();
  m_eDefaultStateType = ST_ACTOR_IDLE;
}

void LC_StateMachine_ActorUnit::UpdateMachine(double fCurrentTime) {
  LC_StateMachine_ActorBase::UpdateMachine(fCurrentTime);

  // What has befallen the unit comes before what it wants.
  LC_Actor_Unit& kUnit = *m_kActor_Unit;
  if (kUnit.Dead()) return _forceUnlessPushed(ST_ACTOR_DEAD, fCurrentTime);
  if (kUnit.HaveSkillBuffFlag(LC_SkillHelper::SBF_DIZZ)) return _forceUnlessPushed(ST_ACTOR_IDLE, fCurrentTime);
  if (kUnit.ConfigMoveMode() == LC_Helper::UMM_AIR && kUnit.HaveSkillBuffFlag(LC_SkillHelper::SBF_CANT_FLY))
    return FixCurrentState(ST_ACTOR_CANTFLY, fCurrentTime, UNFORCED);

  if (kUnit.CanObey() && !LC_Helper::IsSkillState(CurrentStateType())) kUnit.UpdatePendingSkillList();
  if (CurrentStateType() == ST_ACTOR_IDLE || CurrentStateType() == ST_ACTOR_WALK)
    SetNextState(_findMoveState(fCurrentTime));
}

void LC_StateMachine_ActorUnit::_forceUnlessPushed(StateType eStateType, double fCurrentTime) {
  if (CurrentStateType() == ST_ACTOR_PUNCHDOWN || CurrentStateType() == ST_ACTOR_PUNCHBACK) return;
  FixCurrentState(eStateType, fCurrentTime, UNFORCED);
}

LC_StateDefine::StateType LC_StateMachine_ActorUnit::_findMoveState(double) const {
  const LC_Movement_Base* kMovement = m_kActor_Unit->Movement();
  return kMovement && kMovement->NeedMoving() ? ST_ACTOR_WALK : ST_ACTOR_IDLE;
}

// ---- Born

void LC_State_UnitBorn::StateStart(LC_StateMachine_Base&, double, float) {
  m_kActor->RigidBody()->drag = STANDING_DRAG;
  m_kActor->EnableBiggerMass(true);
  m_kActor->Movement()->Stop();

  // The model of a new unit is still hidden.
  RD_VisibleBase* kLook = m_kActor->GetVisibleData();
  if (!kLook) return;
  _flipAndPlay(*kLook, AnimationName::BORN);
  m_fBornAnimLength = kLook->GetAnimationLength(AnimationName::BORN);
}

Result LC_State_UnitBorn::StateProcess(LC_StateMachine_Base&, double, float, float fStateProcessTime) {
  return m_fBornAnimLength < fStateProcessTime ? PROCESS_FINISH : PROCESS_HOLD;
}

// ---- Idle

void LC_State_UnitIdle::StateStart(LC_StateMachine_Base&, double fCurrentTime, float) {
  m_kActor->Movement()->SetMoveSpeed(0);
  m_kActor->Movement()->FixTerrainHeight(0);
  m_kActor->RigidBody()->drag = STANDING_DRAG;
  m_kActor->EnableBiggerMass(true);

  RD_VisibleBase* kLook = _look();
  if (!kLook) return;
  if (m_kActor->IsSeen()) _flipAndPlay(*kLook, AnimationName::IDLE_1);
  m_fInToSpecialIdleTime = fCurrentTime;
  m_fStopSpecialIdelTime = 0;
  m_fRandomInterval = static_cast<float>(platform::lookRandom().whole(10, 20));
}

Result LC_State_UnitIdle::StateProcess(LC_StateMachine_Base&, double fCurrentTime, float, float) {
  RD_VisibleBase* kLook = _seenLook();
  if (!kLook) return PROCESS_CANFINISH;
  if (m_eSpecialIdleAnimNames.empty()) _play(*kLook, AnimationName::IDLE_1, UNFORCED);
  else _updateSpecialIdle(*kLook, fCurrentTime);
  return PROCESS_CANFINISH;
}

void LC_State_UnitIdle::_updateSpecialIdle(RD_VisibleBase& kLook, double fCurrentTime) {
  platform::Random& kRandom = platform::lookRandom();
  if (fCurrentTime > m_fInToSpecialIdleTime + m_fRandomInterval) {
    const AnimationName eName = m_eSpecialIdleAnimNames[kRandom.whole(0, std::ssize(m_eSpecialIdleAnimNames))];
    _play(kLook, eName, FORCED);
    m_fInToSpecialIdleTime = fCurrentTime;
    m_fStopSpecialIdelTime = fCurrentTime + kLook.GetAnimationLength(eName);
    m_fRandomInterval = static_cast<float>(kRandom.whole(15, 30));
  } else if (fCurrentTime > m_fStopSpecialIdelTime) {
    _play(kLook, AnimationName::IDLE_1, UNFORCED);  // also when it stopped unseen, and still shows its walk
  }
}

// ---- Walk

void LC_State_UnitWalk::StateStart(LC_StateMachine_Base&, double, float) {
  m_kActor->RigidBody()->drag = STANDING_DRAG;
  m_kActor->EnableBiggerMass(false);
  _updateSpeed();

  RD_VisibleBase* kLook = _look();
  if (!kLook) return;
  kLook->m_kAnimationPlayConfig.m_bPlayLoop = true;
  kLook->m_kAnimationPlayConfig.m_fPlaySpeed = 1;
  if (m_kActor->IsSeen()) _playWalk(*kLook, FORCED);
}

Result LC_State_UnitWalk::StateProcess(LC_StateMachine_Base&, double, float, float) {
  _updateSpeed();
  RD_VisibleBase* kLook = _seenLook();
  if (kLook && m_kActor->m_eModelType != RD_Helper::VT_3D) _playWalk(*kLook, UNFORCED);
  return PROCESS_CANFINISH;
}

void LC_State_UnitWalk::StateEnd(LC_StateMachine_Base&, double, float) {
  RD_VisibleBase* kLook = _look();
  if (!kLook) return;
  kLook->m_kAnimationPlayConfig.m_bPlayLoop = false;
  kLook->m_kAnimationPlayConfig.m_fPlaySpeed = 1;
}

void LC_State_UnitWalk::_updateSpeed() {
  const int iPercent = std::max(_unit()->GetUnitAttribute(UAT_MOVE_SPEED), 0);
  m_kActor->Movement()->SetMoveSpeed(static_cast<float>(iPercent) / 100 * m_kActor->MoveSpeed_Walk());
}

void LC_State_UnitWalk::_playWalk(RD_VisibleBase& kLook, bool bForce) {
  m_eWalkAnimName = RD_Helper::Compute2DAnimName_Walk(m_kActor->Movement()->PlanDirToCamera(), m_kActor->m_eModelType);
  _play(kLook, m_eWalkAnimName, bForce);
  _flip(kLook);
}

// ---- Dead

void LC_State_UnitDead::StateStart(LC_StateMachine_Base&, double, float) {
  m_kActor->RigidBody()->drag = STANDING_DRAG;
  m_kActor->EnableBiggerMass(false);

  // Flyers lie on the ground too. The end of a push wakes the walker, which would lift them again.
  LC_Movement_Base& kMovement = *m_kActor->Movement();
  kMovement.EnablePathFinding(false);
  kMovement.FixTerrainHeight(0);
  kMovement.Stop();

  // Whoever falls in the fog lies there when he is found.
  RD_VisibleBase* kLook = m_kActor->GetVisibleData();
  if (!kLook) return;
  _flip(*kLook);
  kLook->m_kAnimationPlayConfig.m_bPlayLoop = false;
  kLook->m_kAnimationPlayConfig.m_fPlaySpeed = _look() ? 1 : AT_ONCE;
  kLook->PlayAnimation(AnimationName::DEAD_1, FORCED);
}

// ---- A flyer on the ground

void LC_State_UnitCantFly::StateStart(LC_StateMachine_Base&, double, float) {
  m_kActor->RigidBody()->falls = true;
  m_kActor->Movement()->SetFlyHeight(0);
}

Result LC_State_UnitCantFly::StateProcess(LC_StateMachine_Base&, double, float, float) {
  if (!_unit()) return PROCESS_CANFINISH;
  return _unit()->HaveSkillBuffFlag(LC_SkillHelper::SBF_CANT_FLY) ? PROCESS_HOLD : PROCESS_FINISH;
}

void LC_State_UnitCantFly::StateEnd(LC_StateMachine_Base&, double, float) {
  m_kActor->RigidBody()->falls = false;
  m_kActor->Movement()->SetFlyHeight(LC_Movement_Base::FLY_HEIGHT);
}

// ---- Pushes

void LC_State_UnitPunchBase::_startSliding(AnimationName eName) {
  m_kOriginalRotation = m_kActor->object().rotation();
  RD_VisibleBase* kLook = _look();
  if (!kLook) return;
  m_kActor->Movement()->Stop();
  m_kActor->Movement()->EnablePathFinding(false);
  m_kActor->RigidBody()->drag = SLIDING_DRAG;
  _flipAndPlay(*kLook, eName);
}

bool LC_State_UnitPunchBase::_hasSlowedDown() const {
  return platform::length(m_kActor->RigidBody()->velocity) < SLOWED_DOWN_SPEED;
}

Result LC_State_UnitPunchBase::_finish(float fAboveGround) {
  m_kActor->Movement()->FixTerrainHeight(fAboveGround);
  m_kActor->object().setRotation(m_kOriginalRotation);
  return PROCESS_FINISH;
}

void LC_State_UnitPunchBase::StateEnd(LC_StateMachine_Base&, double, float) {
  m_kActor->Movement()->EnablePathFinding(true);
  m_kActor->Movement()->FixTerrainHeight(0);
  platform::Body& kBody = *m_kActor->RigidBody();
  kBody.stopMotion();
  kBody.falls = false;
  kBody.drag = STANDING_DRAG;
}

void LC_State_UnitPunchBack::StateStart(LC_StateMachine_Base&, double, float) { _startSliding(AnimationName::IDLE_1); }

Result LC_State_UnitPunchBack::StateProcess(LC_StateMachine_Base&, double, float, float fStateProcessTime) {
  const bool bOver = !_look() || fStateProcessTime > PUNCH_BACK_TIME || _hasSlowedDown();
  return bOver ? _finish(0) : PROCESS_HOLD;
}

void LC_State_UnitPunchDown::StateStart(LC_StateMachine_Base&, double, float) {
  m_kActor->RigidBody()->falls = true;
  _startSliding(AnimationName::PUNCHDOWN_1);
}

Result LC_State_UnitPunchDown::StateProcess(LC_StateMachine_Base&, double, float, float fStateProcessTime) {
  const bool bOver = !_look() || (_hasSlowedDown() && fStateProcessTime > m_fPunchDownMinTime);
  return bOver ? _finish(LYING_HEIGHT * m_kActor->Movement()->Radius()) : PROCESS_HOLD;
}
