// One thing that a map object does. The kinds (functions/) say what; this base says when.
//
// A function is enabled in some states of its object. Enabled, it is armed at once, unless it waits for an ON or ONCE
// event. Armed, it is switched on at the next check (one a second) at which all its conditions hold, and off when one
// fails. Leaving the enabled states or an OFF event switches it off at once. A state change reaches all functions of
// the object, also the one that asked for it, before that call returns.
#pragma once

#include "core/shared/time_manager.h"
#include "maps/objects/mfo.h"

class LC_MapLogic_FightBase;
class LC_MFOCondition;

class LC_MFOFunction : public platform::Component {
public:
  enum EventSwitchType : int { EST_SWITCH_ONCE, EST_SWITCH_ON, EST_SWITCH_OFF };
  BOOST_DESCRIBE_NESTED_ENUM(EventSwitchType, EST_SWITCH_ONCE, EST_SWITCH_ON, EST_SWITCH_OFF)

  struct EventEntry {
    std::string m_kEvent;
    EventSwitchType m_eSwitchType = EST_SWITCH_ONCE;
    BOOST_DESCRIBE_CLASS(EventEntry, (), (m_kEvent, m_eSwitchType), (), ())
  };
  struct SubFunctionEntry {
    platform::Ref<LC_MFOFunction> m_kFunction;
    float m_fSwitchProb = 0;
    BOOST_DESCRIBE_CLASS(SubFunctionEntry, (), (m_kFunction, m_fSwitchProb), (), ())
  };

  virtual std::string Descript() const;  // for whoever authors a scene
  virtual void ReUse(LC_MFO* kMFO);
  virtual void InitFunction();
  virtual void UpdateFunction();  // each frame
  virtual void DoFunctionOnce();  // for a ONCE event; most kinds have nothing to do then, and log it

  void NotifyMFOEvent(const std::string& kEvent);
  void OnMFOStateChange(LC_MFO::StateType eStateType);
  void ManulSwitchFunction(bool bSwitch);  // whatever the conditions and the limit say
  bool IsSwitchOn() const { return m_bIsSwitchOn; }
  std::string TriggerConditionDescript() const;

  int m_iConfig_SwithOnMaxCount = 0;  // below 1: without limit
  bool m_bConfig_StateSwitch_WaitActive = false;
  bool m_bConfig_StateSwitch_Activing = false;
  bool m_bConfig_StateSwitch_Actived = true;
  bool m_bConfig_StateSwitch_End = false;
  std::vector<EventEntry> m_kConfig_EventSwitchList;
  std::vector<platform::Ref<LC_MFOCondition>> m_kConfig_ConditionList;

  BOOST_DESCRIBE_CLASS(LC_MFOFunction, (platform::Component),
                       (m_iConfig_SwithOnMaxCount, m_bConfig_StateSwitch_WaitActive, m_bConfig_StateSwitch_Activing,
                        m_bConfig_StateSwitch_Actived, m_bConfig_StateSwitch_End, m_kConfig_EventSwitchList,
                        m_kConfig_ConditionList, ManulSwitchFunction, DoFunctionOnce, IsSwitchOn),
                       (), ())

protected:
  friend class LC_MFOCondition_CheckIntVariable;  // asks the same battle
  LC_MFOFunction() = default;
  virtual void _switchOnFunction() { m_bIsSwitchOn = true; }
  virtual void _switchOffFunction() { m_bIsSwitchOn = false; }
  virtual bool _changeMFOStateType(LC_MFO::StateType eStateType);

  void _trySwitchFunction(bool bSwitch);
  void _setFunctionTrigger(bool bTrigger);
  bool _checkMFOStateCondition(LC_MFO::StateType eStateType) const;
  bool _checkAllCondition();
  static LC_MapLogic_FightBase* _getCurrentMapLogic();  // logs when no battle is shown
  static bool _isBelowLimit(int iCount, int iLimit) { return iLimit < 1 || iCount < iLimit; }  // below 1: none
  bool _has(const void* kPart, std::string_view kName);  // logs the first thing that the scene failed to give

  platform::Ref<LC_MFO> m_kMFO;
  bool m_bIsTriggerOn = false;  // armed
  bool m_bIsSwitchOn = false;

private:
  bool _isEnabledNow() const;
  bool _waitsForEvent() const;

  int m_iSwitchOnCount = 0;
  bool m_bMissingPartLogged = false;
  std::map<std::string, EventSwitchType, std::less<>> m_kEventSwitchMap;
  UT_Timer m_kTimer_Update;
};
