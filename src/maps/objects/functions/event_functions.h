// The functions by which an object tells the battle that something has happened.
#pragma once

#include "maps/objects/area_watch.h"
#include "maps/objects/mfo_function.h"

// Adds to one of the battle's variables, for a ONCE event.
class LC_MFOFunction_AddIntVariable : public LC_MFOFunction {
public:
  std::string Descript() const override;
  void DoFunctionOnce() override;

  std::string m_kConfig_Variable;  // the script sets it first
  int m_iConfig_AddValue = 1;

  BOOST_DESCRIBE_CLASS(LC_MFOFunction_AddIntVariable, (LC_MFOFunction), (m_kConfig_Variable, m_iConfig_AddValue), (),
                       ())
};

// Sends an event at intervals, the first one an interval after each switch-on.
class LC_MFOFunction_SendEvent : public LC_MFOFunction {
public:
  std::string Descript() const override;
  void UpdateFunction() override;

  std::string m_kConfig_TriggerEvent;
  float m_fConfig_SendInterval = 1;  // seconds
  int m_iConfig_SendMaxCount = 1;    // for each switch-on; below 1: without limit

  BOOST_DESCRIBE_CLASS(LC_MFOFunction_SendEvent, (LC_MFOFunction),
                       (m_kConfig_TriggerEvent, m_fConfig_SendInterval, m_iConfig_SendMaxCount), (), ())

protected:
  void _switchOnFunction() override;

private:
  int m_iSendCount = 0;
  UT_Timer m_kTimer_SendCD;
};

// Units of one type and side leave the battle through it, one at a time, and it sends an event for each. To the battle
// they die by the hand of the system.
class LC_MFOFunction_Portal : public LC_MFOFunction {
public:
  std::string Descript() const override;
  void ReUse(LC_MFO* kMFO) override;
  void InitFunction() override;
  void UpdateFunction() override;

  platform::Ref<RD_ShapeHelperBase> m_kConfig_PortalArea;
  LC_Helper::FactionType m_eConfig_FixFactionType = LC_Helper::FT_FRIEND_LOCAL;
  int m_iConfig_FixUnitTypeID = 0;
  int m_iConfig_MaxPortalCount = 1;  // below 1: without limit
  int m_iConfig_PortalCD = 1;        // seconds
  std::string m_kConfig_SendEvent;

  BOOST_DESCRIBE_CLASS(LC_MFOFunction_Portal, (LC_MFOFunction),
                       (m_kConfig_PortalArea, m_eConfig_FixFactionType, m_iConfig_FixUnitTypeID,
                        m_iConfig_MaxPortalCount, m_iConfig_PortalCD, m_kConfig_SendEvent),
                       (), ())

private:
  LC_Actor_Unit* _findTraveller();

  int m_iPortalCount = 0;
  UT_Timer m_kTimer_Portal;
  AreaWatch m_kAreaWatch;
};
