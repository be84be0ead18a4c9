/*
 * Keeps the state, side and event counts of map objects and drives what hangs on them. A single
 * object hands initialisation, updates and events to its functions, and tells them of a new state
 * through _notifyMFOStateChange. A group hands its calls to its members, and after ReUse only to
 * those drawn in InitLogic, which must therefore come before StartLogic and UpdateLogic. An event
 * leaves a single object by way of the shown battle and enters one through NotifyMFOEvent.
 */
#include "maps/objects/mfo.h"

#include "core/debug/debug.h"
#include "core/shared/time_manager.h"
#include "maps/fight/map_logic_fight_base.h"
#include "maps/objects/mfo_function.h"
#include "platform/ground/basics/random.h"
#include "platform/ground/description/class_registration.h"

PLATFORM_CLASS(LC_MFO)
PLATFORM_ENUM(LC_MFO::StateType)
PLATFORM_CLASS(LC_MFO_Single)
PLATFORM_CLASS(LC_MFO_Group)
PLATFORM_CLASS(LC_MFO_Lua)

std::string LC_MFO::Descript() const { return "地图逻辑物件基类 <color=red>不能实例化</color>"; }

void LC_MFO::ReUse() {
  m_eCurrentFactionType = m_eConfig_FactionType;
  m_uiVisibleUnitID = LC_Helper::INVALID_ID;
  m_kDebug_SendEventMap.clear();
  m_kDebug_RecvEventMap.clear();
  // Forced, so that the start time is renewed and the functions are told even when the object is
  // already in ST_NONE.
  SetStateType(ST_NONE, /*bForce=*/true);
}

void LC_MFO::EndLogic() { SetStateType(ST_NONE, /*bForce=*/false); }

bool LC_MFO::SetStateType(StateType eStateType, bool bForce) {
  // An unforced request for the current state changes nothing, so repeating it does not restart
  // the time that InState conditions measure.
  if (eStateType == m_eCurrentStateType && !bForce) return false;
  m_eCurrentStateType = eStateType;
  m_fCurrentStateTypeStartTime = UT_TimeManager::ProcessTime();
  // State and time are set before this call because the functions may read them in answer. A
  // function may also set another state from here; that inner change is then complete before this
  // call returns true.
  _notifyMFOStateChange(eStateType);
  return true;
}

// The base only counts and logs; passing the event on is left to the derived classes.
void LC_MFO::SendMFOEvent(const std::string& kEvent) {
  ++m_kDebug_SendEventMap[kEvent];
  GS_Debug::LogWarning(object().name, " Send  MFO Event : ", kEvent);
}

void LC_MFO::Debug_RecordRecvEvent(const std::string& kEvent) {
  ++m_kDebug_RecvEventMap[kEvent];
  GS_Debug::LogWarning(object().name, " Recv  MFO Event : ", kEvent);
}

std::string LC_MFO::GetMFOStateTypeName(StateType eStateType) {
  switch (eStateType) {
    case ST_NONE: return "<color=#888888ff>〇</color>";
    case ST_WAIT_ACTIVE: return "<color=#ffffffff>①</color>";
    case ST_ACTIVING: return "<color=#ffff44ff>②</color>";
    case ST_ACTIVED: return "<color=#44ff44ff>③</color>";
    case ST_END: return "<color=#ff4444ff>④</color>";
  }
  // Reached by a number that is none of the enumerators.
  return "<color=red>Error</color>";
}

// ---- One object

std::string LC_MFO_Single::Descript() const { return "独立的地图逻辑对象，可挂接复数触发器和功能"; }

void LC_MFO_Single::ReUse() {
  // The base goes first: its change to ST_NONE reaches the functions while they still hold what
  // they had, and their own ReUse clears it afterwards.
  LC_MFO::ReUse();
  for (LC_MFOFunction* kFunction : m_akAllFunctionList)
    if (kFunction) kFunction->ReUse(this);
}

void LC_MFO_Single::InitLogic() {
  for (LC_MFOFunction* kFunction : m_akAllFunctionList)
    if (kFunction) kFunction->InitFunction();
}

void LC_MFO_Single::StartLogic() { SetStateType(ST_WAIT_ACTIVE, /*bForce=*/true); }

// A state set by one function is already seen by those after it in the list during the same
// update, while those before it see it in their next one.
void LC_MFO_Single::UpdateLogic() {
  for (LC_MFOFunction* kFunction : m_akAllFunctionList)
    if (kFunction) kFunction->UpdateFunction();
}

void LC_MFO_Single::SendMFOEvent(const std::string& kEvent) {
  LC_MFO::SendMFOEvent(kEvent);
  // With no battle shown, the event has been counted but goes nowhere.
  if (LC_MapLogic_FightBase* kMapLogic = LC_MapLogic_FightBase::Shown()) kMapLogic->NotifyMFOEvent(kEvent);
  else GS_Debug::LogError("Can't find valid Maplogic ");
}

void LC_MFO_Single::NotifyMFOEvent(const std::string& kEvent) {
  for (LC_MFOFunction* kFunction : m_akAllFunctionList)
    if (kFunction) kFunction->NotifyMFOEvent(kEvent);
}

void LC_MFO_Single::_notifyMFOStateChange(StateType eStateType) {
  for (LC_MFOFunction* kFunction : m_akAllFunctionList)
    if (kFunction) kFunction->OnMFOStateChange(eStateType);
}

// ---- A group

std::string LC_MFO_Group::Descript() const { return "地图逻辑对象编组，可包含复数MFO"; }

void LC_MFO_Group::ReUse() {
  LC_MFO::ReUse();
  // Resets both lists and not just the active members, since the next draw may pick others.
  for (const auto* kMembers : {&m_kConfig_FixMFOList, &m_kConfig_RandomMFOList})
    for (LC_MFO* kMember : *kMembers)
      if (kMember) kMember->ReUse();
  m_fConfig_RandomMFODensity = 0;
  m_kActiveMFOList.clear();
}

void LC_MFO_Group::SetRandomMFODensity(float fDensity) {
  m_fConfig_RandomMFODensity = fDensity;
  for (const auto* kMembers : {&m_kConfig_FixMFOList, &m_kConfig_RandomMFOList})
    for (LC_MFO* kMember : *kMembers)
      if (auto* kGroup = dynamic_cast<LC_MFO_Group*>(kMember)) kGroup->SetRandomMFODensity(fDensity);
}

void LC_MFO_Group::InitLogic() {
  // Starting again from the fixed members drops the previous draw, so a repeated InitLogic does
  // not pile members up.
  m_kActiveMFOList = m_kConfig_FixMFOList;
  // Each member is drawn on its own, so the number varies. At a density of 0.25 a draw of 0.2 lets
  // the member in and 0.6 leaves it out; eight members give two on average.
  for (const auto& kMember : m_kConfig_RandomMFOList)
    if (platform::gameRandom().real(0, 1) <= m_fConfig_RandomMFODensity) m_kActiveMFOList.push_back(kMember);

  for (LC_MFO* kMember : m_kActiveMFOList) {
    if (!kMember) continue;
    // The group's race replaces the member's own, and does so before InitLogic so that the member
    // can use it there. A group among the members passes it further down.
    kMember->m_eConfig_RaceType = m_eConfig_RaceType;
    kMember->InitLogic();
  }
}

void LC_MFO_Group::StartLogic() {
  for (LC_MFO* kMember : m_kActiveMFOList) {
    if (!kMember) continue;
    // Handed down again, so that a race set on the group after InitLogic still arrives.
    kMember->m_eConfig_RaceType = m_eConfig_RaceType;
    kMember->StartLogic();
  }
}

void LC_MFO_Group::UpdateLogic() {
  for (LC_MFO* kMember : m_kActiveMFOList)
    if (kMember) kMember->UpdateLogic();
}

void LC_MFO_Group::EndLogic() {
  for (LC_MFO* kMember : m_kActiveMFOList)
    if (kMember) kMember->EndLogic();
}

void LC_MFO_Group::SendMFOEvent(const std::string& kEvent) {
  LC_MFO::SendMFOEvent(kEvent);
  GS_Debug::LogError("MFO Group Can't Send Event : ", kEvent);
}
