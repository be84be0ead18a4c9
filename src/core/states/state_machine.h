// One small framework runs the game flow, the battle units and their skills. A machine and its states are components
// of the same object. Its owner calls UpdateMachine with the time; the current state answers whether it holds on,
// may give way to a requested state, or is over.
#pragma once

#include "core/states/state_types.h"
#include "platform/ground/objects/component.h"

#include <any>
#include <map>
#include <string>
#include <vector>

class LC_StateMachine_Base;

class LC_State_Base : public platform::Component {
public:
  using StateType = LC_StateDefine::StateType;
  enum StateProcessResult : int {
    PROCESS_HOLD,       // stay, whatever is requested
    PROCESS_CANFINISH,  // stay unless another state is requested
    PROCESS_FINISH      // over: on to the requested state, or to the default one
  };

  virtual void Init() {}  // before the machine lists it by its m_eStateType
  virtual void StateStart(LC_StateMachine_Base&, double /*fCurrentTime*/, float /*fDeltaTime*/) {}
  virtual StateProcessResult StateProcess(LC_StateMachine_Base&, double /*fCurrentTime*/, float /*fDeltaTime*/,
                                          float /*fStateProcessTime*/) {
    return PROCESS_FINISH;
  }
  virtual void StateEnd(LC_StateMachine_Base&, double /*fCurrentTime*/, float /*fDeltaTime*/) {}

  StateType m_eStateType = LC_StateDefine::ST_NONE;
  BOOST_DESCRIBE_CLASS(LC_State_Base, (platform::Component), (m_eStateType), (), ())
};

class LC_StateMachine_Base : public platform::Component {
public:
  using StateType = LC_StateDefine::StateType;

  virtual void InitStateMachine();
  virtual void ReUse();
  virtual void StartMachine(double fCurrentTime);  // in the default state
  virtual void StartMachine(StateType eStateType, double fCurrentTime);
  virtual void UpdateMachine(double fCurrentTime);
  virtual void EndMachine(double fCurrentTime);

  // A switch at the next update that allows one; a new request replaces an earlier one.
  void SetNextState(StateType eStateType);
  // A switch at once.
  void FixCurrentState(StateType eStateType, double fCurrentTime, bool bForce);

  LC_State_Base* FindState(StateType eStateType) const;
  LC_State_Base* CurrentState() const { return m_kCurrentState; }
  StateType CurrentStateType() const { return m_eCurrentStateType; }
  float GetCurrentStateProcessTime() const { return static_cast<float>(m_fCurrentStateProcessTime); }
  void SetRunTimeParameter(const std::string& kName, std::any kValue) {
    m_kRunTimeParameters[kName] = std::move(kValue);
  }
  std::any GetRunTimeParameter(const std::string& kName) const;

  std::vector<platform::Ref<LC_State_Base>> m_kStateBaseList;  // authored; empty: all states of the object

protected:
  void _listStatesOf(const platform::SceneObject& kObject);
  StateType m_eDefaultStateType = LC_StateDefine::ST_NONE;

private:
  void _addStateToMap(LC_State_Base& kState);
  bool _enterState(StateType eStateType, double fCurrentTime);  // false when there is no such state
  bool _leaveState(double fCurrentTime, float fStep);           // false when another state was forced meanwhile
  void _logMissing(StateType eStateType, const char* kWhat, const char* kAction) const;
  float _timeStep(double fCurrentTime);  // since the last update, never negative

  StateType m_eCurrentStateType = LC_StateDefine::ST_NONE;
  StateType m_eNextStateType = LC_StateDefine::ST_NONE;
  platform::Ref<LC_State_Base> m_kCurrentState;
  unsigned m_uiEntries = 0;  // how often a state was entered
  double m_fLastUpdateTime = 0;
  double m_fCurrentStateProcessTime = 0;
  float m_fCurrentStateUpdateSpeed = 1;
  std::vector<std::pair<StateType, platform::Ref<LC_State_Base>>> m_kStateMap;  // a handful
  std::map<std::string, std::any> m_kRunTimeParameters;

  BOOST_DESCRIBE_CLASS(LC_StateMachine_Base, (platform::Component), (m_kStateBaseList), (), ())
};
