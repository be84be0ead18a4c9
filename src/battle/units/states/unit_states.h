// A unit's machine, and its states but for the skills. Death, a stun and a flyer's grounding force their states; else
// the machine serves the skill requests and asks for walking or standing, which begins at its next update.
#pragma once

#include "battle/units/states/actor_state.h"
#include "platform/ground/basics/mathematics.h"

class LC_StateMachine_ActorUnit : public LC_StateMachine_ActorBase {
public:
  void InitStateMachine() override;  // without an authored list: the states of its object and of its children
  void UpdateMachine(double fCurrentTime) override;

  platform::Ref<LC_Actor_Unit> m_kActor_Unit;

private:
  void _forceUnlessPushed(StateType eStateType, double fCurrentTime);
  StateType _findMoveState(double fCurrentTime) const;

  BOOST_DESCRIBE_CLASS(LC_StateMachine_ActorUnit, (LC_StateMachine_ActorBase), (m_kActor_Unit), (), ())
};

class LC_State_UnitBorn : public LC_State_ActorBase {
public:
  LC_State_UnitBorn() { m_eStateType = LC_StateDefine::ST_ACTOR_BORN; }
  void StateStart(LC_StateMachine_Base&, double, float) override;
  StateProcessResult StateProcess(LC_StateMachine_Base&, double, float, float fStateProcessTime) override;

private:
  float m_fBornAnimLength = 0;

  BOOST_DESCRIBE_CLASS(LC_State_UnitBorn, (LC_State_ActorBase), (), (), ())
};

class LC_State_UnitIdle : public LC_State_ActorBase {
public:
  LC_State_UnitIdle() { m_eStateType = LC_StateDefine::ST_ACTOR_IDLE; }
  void StateStart(LC_StateMachine_Base&, double fCurrentTime, float) override;
  StateProcessResult StateProcess(LC_StateMachine_Base&, double fCurrentTime, float, float) override;

  std::vector<AnimationName> m_eSpecialIdleAnimNames;  // one of them is played now and then

private:
  void _updateSpecialIdle(RD_VisibleBase& kLook, double fCurrentTime);
  double m_fInToSpecialIdleTime = 0, m_fStopSpecialIdelTime = 0;
  float m_fRandomInterval = 0;

  BOOST_DESCRIBE_CLASS(LC_State_UnitIdle, (LC_State_ActorBase), (m_eSpecialIdleAnimNames), (), ())
};

class LC_State_UnitWalk : public LC_State_ActorBase {
public:
  LC_State_UnitWalk() { m_eStateType = LC_StateDefine::ST_ACTOR_WALK; }
  void StateStart(LC_StateMachine_Base&, double, float) override;
  StateProcessResult StateProcess(LC_StateMachine_Base&, double, float, float) override;
  void StateEnd(LC_StateMachine_Base&, double, float) override;

private:
  void _updateSpeed();
  void _playWalk(RD_VisibleBase& kLook, bool bForce);
  AnimationName m_eWalkAnimName = AnimationName::WALK_1;

  BOOST_DESCRIBE_CLASS(LC_State_UnitWalk, (LC_State_ActorBase), (), (), ())
};

class LC_State_UnitDead : public LC_State_ActorBase {
public:
  LC_State_UnitDead() { m_eStateType = LC_StateDefine::ST_ACTOR_DEAD; }
  void StateStart(LC_StateMachine_Base&, double, float) override;
  StateProcessResult StateProcess(LC_StateMachine_Base&, double, float, float) override { return PROCESS_CANFINISH; }

  BOOST_DESCRIBE_CLASS(LC_State_UnitDead, (LC_State_ActorBase), (), (), ())
};

class LC_State_UnitCantFly : public LC_State_ActorBase {
public:
  LC_State_UnitCantFly() { m_eStateType = LC_StateDefine::ST_ACTOR_CANTFLY; }
  void StateStart(LC_StateMachine_Base&, double, float) override;
  StateProcessResult StateProcess(LC_StateMachine_Base&, double, float, float) override;
  void StateEnd(LC_StateMachine_Base&, double, float) override;

  BOOST_DESCRIBE_CLASS(LC_State_UnitCantFly, (LC_State_ActorBase), (), (), ())
};

// While a unit is pushed, its body moves it and its walker rests. A push that nobody could see is over at once.
class LC_State_UnitPunchBase : public LC_State_ActorBase {
public:
  void StateEnd(LC_StateMachine_Base&, double, float) override;

protected:
  void _startSliding(AnimationName eName);
  bool _hasSlowedDown() const;
  StateProcessResult _finish(float fAboveGround);

private:
  platform::Quat m_kOriginalRotation;

  BOOST_DESCRIBE_CLASS(LC_State_UnitPunchBase, (LC_State_ActorBase), (), (), ())
};

class LC_State_UnitPunchBack : public LC_State_UnitPunchBase {
public:
  LC_State_UnitPunchBack() { m_eStateType = LC_StateDefine::ST_ACTOR_PUNCHBACK; }
  void StateStart(LC_StateMachine_Base&, double, float) override;
  StateProcessResult StateProcess(LC_StateMachine_Base&, double, float, float fStateProcessTime) override;

  BOOST_DESCRIBE_CLASS(LC_State_UnitPunchBack, (LC_State_UnitPunchBase), (), (), ())
};

class LC_State_UnitPunchDown : public LC_State_UnitPunchBase {
public:
  static constexpr float LYING_HEIGHT = 0.2f;  // above the ground, in radii of the unit

  LC_State_UnitPunchDown() { m_eStateType = LC_StateDefine::ST_ACTOR_PUNCHDOWN; }
  void StateStart(LC_StateMachine_Base&, double, float) override;
  StateProcessResult StateProcess(LC_StateMachine_Base&, double, float, float fStateProcessTime) override;

  float m_fPunchDownMinTime = 2;

  BOOST_DESCRIBE_CLASS(LC_State_UnitPunchDown, (LC_State_UnitPunchBase), (m_fPunchDownMinTime), (), ())
};
