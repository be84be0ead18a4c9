/*
 * Lets map objects report to the battle by changing a variable, sending events on a timer, or
 * removing units that reach an area. The counter works once per call, while the sender and the
 * portal work from their updates and only while switched on. Both of these count what they did
 * against a limit and wait for a timer between two actions.
 */
#include "maps/objects/functions/event_functions.h"

#include "battle/units/actor/actor.h"
#include "core/helpers/limits.h"
#include "maps/fight/map_logic_fight_base.h"
#include "platform/ground/description/class_registration.h"
#include "presentation/ground/area_shapes.h"

PLATFORM_CLASS(LC_MFOFunction_AddIntVariable)
PLATFORM_CLASS(LC_MFOFunction_SendEvent)
PLATFORM_CLASS(LC_MFOFunction_Portal)

// ---- A counter

std::string LC_MFOFunction_AddIntVariable::Descript() const {
  return "修改变量 变量<color=yellow>" + m_kConfig_Variable + "</color> +<color=yellow>" +
         std::to_string(m_iConfig_AddValue) + "</color>";
}

// Reads, adds and writes back, so a value of 4 with the default step becomes 5. Without a battle
// nothing happens.
void LC_MFOFunction_AddIntVariable::DoFunctionOnce() {
  LC_MapLogic_FightBase* kMapLogic = _getCurrentMapLogic();
  if (!kMapLogic) return;
  UT_GeneralTypeVariableMap& kVariables = kMapLogic->RuntimeVariables();
  const int iValue = kVariables.GetInt(m_kConfig_Variable, /*bStrict=*/true);
  kVariables.SetInt(m_kConfig_Variable, LimitedSum(iValue, m_iConfig_AddValue));
}

// ---- A sender

std::string LC_MFOFunction_SendEvent::Descript() const {
  return "发送事件  定期发送事件 :<color=yellow>" + m_kConfig_TriggerEvent + "</color>";
}

void LC_MFOFunction_SendEvent::UpdateFunction() {
  LC_MFOFunction::UpdateFunction();
  if (!m_bIsSwitchOn || !m_kMFO || !_isBelowLimit(m_iSendCount, m_iConfig_SendMaxCount)) return;
  if (!m_kTimer_SendCD.IsExpire()) return;
  // Counted before sending: if the event switches this function on again, the new run keeps its
  // count of 0.
  ++m_iSendCount;
  m_kMFO->SendMFOEvent(m_kConfig_TriggerEvent);
}

// Limit and interval both start afresh here, so each switch-on may send the full number again.
void LC_MFOFunction_SendEvent::_switchOnFunction() {
  LC_MFOFunction::_switchOnFunction();
  m_iSendCount = 0;
  m_kTimer_SendCD.Init(m_fConfig_SendInterval);
}

// ---- A portal

std::string LC_MFOFunction_Portal::Descript() const {
  const int iLimit = m_iConfig_MaxPortalCount;
  return "传送点  可传送<color=yellow>" + (iLimit < 1 ? "无限" : std::to_string(iLimit)) + "</color>次。";
}

void LC_MFOFunction_Portal::ReUse(LC_MFO* kMFO) {
  LC_MFOFunction::ReUse(kMFO);
  m_iPortalCount = 0;
}

// The count is cleared here and on reuse but not at switch-on, so the limit spans several
// switch-ons.
void LC_MFOFunction_Portal::InitFunction() {
  LC_MFOFunction::InitFunction();
  m_iPortalCount = 0;
  m_kTimer_Portal.Init(static_cast<float>(m_iConfig_PortalCD));
}

void LC_MFOFunction_Portal::UpdateFunction() {
  LC_MFOFunction::UpdateFunction();
  if (!m_bIsSwitchOn || !m_kMFO || !_isBelowLimit(m_iPortalCount, m_iConfig_MaxPortalCount)) return;
  if (!m_kTimer_Portal.IsExpire()) return;
  LC_Actor_Unit* kUnit = _findTraveller();
  // An empty area uses up none of the limit.
  if (!kUnit) return;
  ++m_iPortalCount;
  // The source is set before the health drops, so whatever the death sets off finds the system as
  // its cause.
  kUnit->SetLastDamageSrcUnitID(LC_Helper::SYSTEM_ID);
  kUnit->SetLastDamageSrcUnitTypeID(0);
  kUnit->SetHP(0);
  m_kMFO->SendMFOEvent(m_kConfig_SendEvent);
}

// The faction group narrows the search, then the validator demands the exact faction and unit
// type.
LC_Actor_Unit* LC_MFOFunction_Portal::_findTraveller() {
  if (!_has(m_kConfig_PortalArea, "area")) return nullptr;
  const auto MayPass = [this](const LC_Actor_Unit& kUnit) {
    return kUnit.FactionType() == m_eConfig_FixFactionType && kUnit.m_iUnitTypeID == m_iConfig_FixUnitTypeID;
  };
  return m_kAreaWatch.FindLiving(*m_kConfig_PortalArea, LC_Helper::GetFactionGroupType(m_eConfig_FixFactionType),
                                 MayPass);
}
