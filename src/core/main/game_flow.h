// The flow of the whole game: login, then play. The main object starts it in the login state when start-up is over.
#pragma once

#include "core/states/state_machine.h"

// GameMain looks this machine up on its own object when start-up ends, calls InitStateMachine and
// only then StartMachine. From then on GameMain::frame updates it once per frame, after the
// managers.
class LC_StateMachine_GameMain : public LC_StateMachine_Base {
public:
  void InitStateMachine() override;
  BOOST_DESCRIBE_CLASS(LC_StateMachine_GameMain, (LC_StateMachine_Base), (), (), ())
};

// Does no work of its own and may finish at once. GameMain starts the machine in the login state,
// so start-up does not enter this one.
class LC_State_GameLaunch : public LC_State_Base {
public:
  void Init() override { m_eStateType = LC_StateDefine::ST_GAME_LAUNCH; }
  StateProcessResult StateProcess(LC_StateMachine_Base&, double, float, float) override { return PROCESS_CANFINISH; }
  BOOST_DESCRIBE_CLASS(LC_State_GameLaunch, (LC_State_Base), (), (), ())
};

class LC_State_GameLogin : public LC_State_Base {
public:
  void Init() override { m_eStateType = LC_StateDefine::ST_GAME_LOGIN; }
  void StateStart(LC_StateMachine_Base&, double, float) override;
  // Lets the state finish from its first update, so the work of this state belongs in StateStart.
  StateProcessResult StateProcess(LC_StateMachine_Base&, double, float, float) override { return PROCESS_CANFINISH; }
  BOOST_DESCRIBE_CLASS(LC_State_GameLogin, (LC_State_Base), (), (), ())
};

class LC_State_GamePlay : public LC_State_Base {
public:
  void Init() override { m_eStateType = LC_StateDefine::ST_GAME_PLAY; }
  void StateStart(LC_StateMachine_Base&, double, float) override;
  StateProcessResult StateProcess(LC_StateMachine_Base&, double, float, float) override { return PROCESS_CANFINISH; }
  BOOST_DESCRIBE_CLASS(LC_State_GamePlay, (LC_State_Base), (), (), ())
};
