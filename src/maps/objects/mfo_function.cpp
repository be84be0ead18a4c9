/*
 * Works out when a map object's function runs, from the object's state changes, named events and a
 * timed check of conditions. State changes and events only set the trigger; UpdateFunction turns a
 * set trigger into a switch-on, while clearing it switches off on the spot. ReUse empties the
 * event map and InitFunction fills it again, so InitFunction has to follow ReUse before events are
 * delivered. Derived kinds hook in through _switchOnFunction, _switchOffFunction and
 * DoFunctionOnce.
 */
#include "maps/objects/mfo_function.h"

#include "core/debug/debug.h"
#include "maps/fight/map_logic_fight_base.h"
#include "maps/objects/mfo_condition.h"
#include "platform/ground/description/class_registration.h"

#include <algorithm>

PLATFORM_CLASS(LC_MFOFunction)
PLATFORM_CLASS(LC_MFOFunction::EventEntry)
PLATFORM_CLASS(LC_MFOFunction::SubFunctionEntry)

namespace {
constexpr float SECONDS_BETWEEN_CHECKS = 1;
}

std::string LC_MFOFunction::Descript() const { return "功能器基类 <color=red>不能实例化</color>"; }

void LC_MFOFunction::ReUse(LC_MFO* kMFO) {
  m_kMFO = kMFO;
  // The flags are cleared directly, so _switchOffFunction does not run here; a kind with its own
  // running state has to reset it in its ReUse.
  m_bIsTriggerOn = m_bIsSwitchOn = false;
  m_iSwitchOnCount = 0;  // rooms of a dungeon come from a pool
  m_kEventSwitchMap.clear();
  for (LC_MFOCondition* kCondition : m_kConfig_ConditionList)
    if (kCondition) kCondition->ReUse(kMFO);
}

void LC_MFOFunction::InitFunction() {
  m_bIsTriggerOn = m_bIsSwitchOn = false;
  m_kEventSwitchMap.clear();
  // The first entry for an event wins, because emplace leaves an existing key alone; a second one
  // is only logged.
  for (const EventEntry& kEntry : m_kConfig_EventSwitchList)
    if (!m_kEventSwitchMap.emplace(kEntry.m_kEvent, kEntry.m_eSwitchType).second)
      GS_Debug::LogError(object().name, " has two entries for the MFO event ", kEntry.m_kEvent);
  m_kTimer_Update.Init(SECONDS_BETWEEN_CHECKS);
}

void LC_MFOFunction::UpdateFunction() {
  // Conditions are asked only while armed. A failing one passes false, which switches a running
  // function off but leaves it armed for later checks.
  if (m_kTimer_Update.IsExpire()) _trySwitchFunction(m_bIsTriggerOn && _checkAllCondition());
}

void LC_MFOFunction::DoFunctionOnce() { GS_Debug::LogError("Function have no DoOnce impl"); }

void LC_MFOFunction::NotifyMFOEvent(const std::string& kEvent) {
  const auto itSwitch = m_kEventSwitchMap.find(kEvent);
  if (itSwitch == m_kEventSwitchMap.end()) return;
  // Handled before the state check, so an OFF event works in every state of the object.
  if (itSwitch->second == EST_SWITCH_OFF) return _setFunctionTrigger(false);
  if (!_isEnabledNow()) return;
  // ON merely arms, leaving the conditions to the next check. ONCE acts immediately and touches
  // neither trigger, conditions nor count.
  if (itSwitch->second == EST_SWITCH_ON) _setFunctionTrigger(true);
  else DoFunctionOnce();
}

void LC_MFOFunction::OnMFOStateChange(LC_MFO::StateType eStateType) {
  // A function that waits for an event keeps its trigger when the object moves from one enabled
  // state to another.
  if (!_checkMFOStateCondition(eStateType)) _setFunctionTrigger(false);
  else if (!_waitsForEvent()) _setFunctionTrigger(true);
}

void LC_MFOFunction::ManulSwitchFunction(bool bSwitch) {
  _setFunctionTrigger(bSwitch);
  // Calls the hook directly, so this start is not counted. The next check can still switch it off
  // if a condition fails.
  if (bSwitch) _switchOnFunction();
}

bool LC_MFOFunction::_changeMFOStateType(LC_MFO::StateType eStateType) {
  if (m_kMFO) return m_kMFO->SetStateType(eStateType, /*bForce=*/false);
  GS_Debug::LogError("Can't find MFO");
  return false;
}

void LC_MFOFunction::_trySwitchFunction(bool bSwitch) {
  // Overrides of the two hooks must keep m_bIsSwitchOn up to date, since this comparison is what
  // stops a repeated call at each check.
  if (bSwitch == m_bIsSwitchOn) return;
  if (!bSwitch) return _switchOffFunction();
  // With a limit of 2, counts 0 and 1 pass and the third start is refused until ReUse resets the
  // count.
  if (!_isBelowLimit(m_iSwitchOnCount, m_iConfig_SwithOnMaxCount)) return;
  _switchOnFunction();
  ++m_iSwitchOnCount;
}

void LC_MFOFunction::_setFunctionTrigger(bool bTrigger) {
  m_bIsTriggerOn = bTrigger;
  if (!bTrigger) _trySwitchFunction(false);
}

bool LC_MFOFunction::_checkMFOStateCondition(LC_MFO::StateType eStateType) const {
  switch (eStateType) {
    case LC_MFO::ST_WAIT_ACTIVE: return m_bConfig_StateSwitch_WaitActive;
    case LC_MFO::ST_ACTIVING: return m_bConfig_StateSwitch_Activing;
    case LC_MFO::ST_ACTIVED: return m_bConfig_StateSwitch_Actived;
    case LC_MFO::ST_END: return m_bConfig_StateSwitch_End;
    default: return false;
  }
}

bool LC_MFOFunction::_checkAllCondition() {
  // An empty list counts as fulfilled, while a null entry counts as failed.
  return std::ranges::all_of(m_kConfig_ConditionList,
                             [](LC_MFOCondition* kCondition) { return kCondition && kCondition->CheckCondition(); });
}

bool LC_MFOFunction::_isEnabledNow() const { return m_kMFO && _checkMFOStateCondition(m_kMFO->CurrentStateType()); }

bool LC_MFOFunction::_waitsForEvent() const {
  // A function with only OFF entries does not wait: it is armed by the state alone.
  return std::ranges::any_of(m_kEventSwitchMap, [](const auto& kEntry) { return kEntry.second != EST_SWITCH_OFF; });
}

LC_MapLogic_FightBase* LC_MFOFunction::_getCurrentMapLogic() {
  LC_MapLogic_FightBase* kMapLogic = LC_MapLogic_FightBase::Shown();
  if (!kMapLogic) GS_Debug::LogError("MFO Function can't find maplogic");
  return kMapLogic;
}

bool LC_MFOFunction::_has(const void* kPart, std::string_view kName) {
  // The flag is set only when a part is missing, and one flag serves all parts.
  if (!kPart && !std::exchange(m_bMissingPartLogged, true))
    GS_Debug::LogError("MFO Function of ", object().name, " has no ", kName);
  return kPart;
}

std::string LC_MFOFunction::TriggerConditionDescript() const {
  std::string kStars, kEnabled, kDisabled, kEvents;
  for (size_t i = 0; i < m_kConfig_ConditionList.size(); ++i) kStars += "★";
  for (const auto eState : {LC_MFO::ST_WAIT_ACTIVE, LC_MFO::ST_ACTIVING, LC_MFO::ST_ACTIVED, LC_MFO::ST_END})
    (_checkMFOStateCondition(eState) ? kEnabled : kDisabled) += LC_MFO::GetMFOStateTypeName(eState);
  // Reads the configured list, not the map, so the text is right before InitFunction too.
  for (const EventEntry& kEntry : m_kConfig_EventSwitchList)
    kEvents += kEntry.m_eSwitchType == EST_SWITCH_ON ? "✔" : kEntry.m_eSwitchType == EST_SWITCH_OFF ? "✘" : "☑";
  return "<color=yellow>" + kStars + "</color><color=green>开启:[</color>" + kEnabled + "<color=green>]</color>   " +
         "<color=red>关闭:[</color>" + kDisabled + "<color=red>]</color>   <color=yellow>事件:[</color>" + kEvents;
}
