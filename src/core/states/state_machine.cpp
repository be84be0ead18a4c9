/*
 * Runs one state at a time out of those listed for the machine. InitStateMachine collects them,
 * StartMachine enters the first, and each UpdateMachine asks the present state whether it is done
 * before it switches to the requested state or the default. SetNextState only leaves a request,
 * while FixCurrentState switches at once. States are handed the machine and may call back into it,
 * so a counter of entries tells the running code that the state was changed beneath it.
 */
#include "core/states/state_machine.h"

#include "core/debug/debug.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scene_object.h"

#include <utility>

PLATFORM_CLASS(LC_State_Base)
PLATFORM_CLASS(LC_StateMachine_Base)

void LC_StateMachine_Base::InitStateMachine() {
  // A default type set before this call is lost.
  m_kStateMap.clear();
  m_kRunTimeParameters.clear();
  m_eDefaultStateType = LC_StateDefine::ST_NONE;
  // A list that is already filled is kept, so the components are searched only when it is empty.
  if (m_kStateBaseList.empty()) _listStatesOf(object());
  for (const auto& kState : m_kStateBaseList) {
    if (!kState) continue;
    // Init comes first, as the type is read only afterwards and a state may still settle it there.
    kState->Init();
    _addStateToMap(*kState);
  }
  ReUse();
}

void LC_StateMachine_Base::_listStatesOf(const platform::SceneObject& kObject) {
  for (const auto& kComponent : kObject.components())
    if (auto* kState = dynamic_cast<LC_State_Base*>(kComponent.get())) m_kStateBaseList.push_back(kState);
}

void LC_StateMachine_Base::_addStateToMap(LC_State_Base& kState) {
  // The first state of a type wins; a later one is logged and left out.
  if (FindState(kState.m_eStateType))
    GS_Debug::LogError("Duplicate State in StateMachine ", static_cast<int>(kState.m_eStateType));
  else m_kStateMap.emplace_back(kState.m_eStateType, &kState);
}

// Drops the present state without calling its StateEnd. The states and the default type stay, so
// the machine can be started again.
void LC_StateMachine_Base::ReUse() {
  m_kRunTimeParameters.clear();
  m_eCurrentStateType = m_eNextStateType = LC_StateDefine::ST_NONE;
  m_kCurrentState = nullptr;
  m_fLastUpdateTime = m_fCurrentStateProcessTime = 0;
  m_fCurrentStateUpdateSpeed = 1;
  // Counts as an entry, so that an update or a leave under way sees that its state is gone.
  ++m_uiEntries;
}

LC_State_Base* LC_StateMachine_Base::FindState(StateType eStateType) const {
  for (const auto& [eType, kState] : m_kStateMap)
    if (eType == eStateType) return kState;
  return nullptr;
}

std::any LC_StateMachine_Base::GetRunTimeParameter(const std::string& kName) const {
  const auto kFound = m_kRunTimeParameters.find(kName);
  return kFound == m_kRunTimeParameters.end() ? std::any() : kFound->second;
}

float LC_StateMachine_Base::_timeStep(double fCurrentTime) {
  const float fStep = fCurrentTime - m_fLastUpdateTime;
  // The time is kept even when it went back, so the next step is measured from there.
  m_fLastUpdateTime = fCurrentTime;
  return fStep > 0 ? fStep : 0;
}

void LC_StateMachine_Base::_logMissing(StateType eStateType, const char* kWhat, const char* kAction) const {
  GS_Debug::LogError(kWhat, platform::enumText(eStateType), kAction);
}

bool LC_StateMachine_Base::_enterState(StateType eStateType, double fCurrentTime) {
  m_kCurrentState = FindState(eStateType);
  // On failure the machine is left without a state, and the type is still the one the caller had
  // set.
  if (!m_kCurrentState) return false;
  m_eCurrentStateType = eStateType;
  m_fCurrentStateProcessTime = 0;
  m_fCurrentStateUpdateSpeed = 1;
  ++m_uiEntries;
  // Comes last because the state may switch the machine from within its start; anything set after
  // it would overwrite the new state's values.
  m_kCurrentState->StateStart(*this, fCurrentTime, 0);
  return true;
}

// The state is forgotten before it hears of its end: there it may force another one, which then stays.
bool LC_StateMachine_Base::_leaveState(double fCurrentTime, float fStep) {
  // Comparing the counter also notices when the same state was entered anew, which comparing
  // pointers would miss.
  const unsigned uiEntry = m_uiEntries;
  const platform::Ref<LC_State_Base> kState = std::exchange(m_kCurrentState, nullptr);
  if (kState) kState->StateEnd(*this, fCurrentTime, fStep);
  return uiEntry == m_uiEntries;
}

void LC_StateMachine_Base::StartMachine(double fCurrentTime) {
  m_eCurrentStateType = m_eDefaultStateType;
  // Set before the state is entered, since a switch forced from its start measures its step from
  // here. Started at 50 and updated at 51, the machine gives a step of 1 and not 51.
  if (FindState(m_eDefaultStateType)) m_fLastUpdateTime = fCurrentTime;
  if (!_enterState(m_eDefaultStateType, fCurrentTime))
    _logMissing(m_eDefaultStateType, "未找到默认状态元", "，无法启动状态机");
}

void LC_StateMachine_Base::StartMachine(StateType eStateType, double fCurrentTime) {
  m_eCurrentStateType = eStateType;
  if (FindState(eStateType)) m_fLastUpdateTime = fCurrentTime;
  if (!_enterState(eStateType, fCurrentTime)) _logMissing(eStateType, "未找到状态元", "，无法启动状态机");
}

void LC_StateMachine_Base::UpdateMachine(double fCurrentTime) {
  const float fStep = _timeStep(fCurrentTime);
  // The speed scales only the time within the state: a step of 0.5 at speed 2 adds 1, while
  // StateProcess is still handed 0.5.
  m_fCurrentStateProcessTime += fStep * m_fCurrentStateUpdateSpeed;
  if (m_kCurrentState) {
    const unsigned uiEntry = m_uiEntries;
    const auto eResult = m_kCurrentState->StateProcess(*this, fCurrentTime, fStep, m_fCurrentStateProcessTime);
    if (uiEntry != m_uiEntries) return;  // the state was left or entered anew while it was asked
    const bool bOther = m_eNextStateType != LC_StateDefine::ST_NONE && m_eNextStateType != m_eCurrentStateType;
    // PROCESS_FINISH ends the state even without a request; PROCESS_CANFINISH ends it only when
    // another state is waiting.
    const bool bOver =
      eResult == LC_State_Base::PROCESS_FINISH || (eResult == LC_State_Base::PROCESS_CANFINISH && bOther);
    if (!bOver) return;
  }
  if (!_leaveState(fCurrentTime, fStep)) return;
  // Read after the state has ended, so a request made in its StateEnd still counts. A default
  // state that finishes without one is entered again.
  if (m_eNextStateType == LC_StateDefine::ST_NONE) m_eNextStateType = m_eDefaultStateType;

  // The request is cleared first: a state may ask for its successor when it starts. A failed switch is tried again.
  const StateType eNext = m_eNextStateType;
  m_eNextStateType = LC_StateDefine::ST_NONE;
  if (_enterState(eNext, fCurrentTime)) return;
  m_eNextStateType = eNext;
  _logMissing(eNext, "未找到状态元", "，无法切换状态机");
}

void LC_StateMachine_Base::EndMachine(double fCurrentTime) {
  const float fStep = fCurrentTime - m_fLastUpdateTime;
  // Unlike in _leaveState, the state stays the current one after its end.
  if (m_kCurrentState) m_kCurrentState->StateEnd(*this, fCurrentTime, fStep > 0 ? fStep : 0);
}

void LC_StateMachine_Base::SetNextState(StateType eStateType) {
  // Asking for the present state is ignored and does not cancel an earlier request for another
  // one.
  if (eStateType != m_eCurrentStateType) m_eNextStateType = eStateType;
}

void LC_StateMachine_Base::FixCurrentState(StateType eStateType, double fCurrentTime, bool bForce) {
  if (eStateType == m_eCurrentStateType && !bForce) return;
  // Taking the step here moves the last update time, so the next update does not count it twice.
  if (!_leaveState(fCurrentTime, _timeStep(fCurrentTime))) return;
  // This comes after the comparison above, so ST_NONE starts the default state anew even when it
  // is the present one.
  if (eStateType == LC_StateDefine::ST_NONE) eStateType = m_eDefaultStateType;
  // Cleared before the new state starts, so an old request is dropped but one made in its
  // StateStart is kept.
  m_eNextStateType = LC_StateDefine::ST_NONE;
  m_eCurrentStateType = eStateType;
  if (!_enterState(eStateType, fCurrentTime)) _logMissing(eStateType, "未找到状态元", "，无法切换状态机");
}
