// The functions that move their object from one state to another.
#pragma once

#include "maps/objects/area_watch.h"
#include "maps/objects/mfo_function.h"

class RD_Gfx;
class UI_Com_MFOStateTip;

class LC_MFOFunction_ChangeState : public LC_MFOFunction {
public:
  LC_MFO::StateType m_eConfig_DstStateType = LC_MFO::ST_NONE;
  BOOST_DESCRIBE_CLASS(LC_MFOFunction_ChangeState, (LC_MFOFunction), (m_eConfig_DstStateType), (), ())

protected:
  LC_MFOFunction_ChangeState() = default;
};

// As soon as it is on, or for a ONCE event.
class LC_MFOFunction_ChangeState_Immediate : public LC_MFOFunction_ChangeState {
public:
  std::string Descript() const override;
  void UpdateFunction() override;
  void DoFunctionOnce() override { _changeMFOStateType(m_eConfig_DstStateType); }
  BOOST_DESCRIBE_CLASS(LC_MFOFunction_ChangeState_Immediate, (LC_MFOFunction_ChangeState), (), (), ())
};

// When the unit that shows the object is dead or gone.
class LC_MFOFunction_ChangeState_CheckVisibleUnitAlive : public LC_MFOFunction_ChangeState {
public:
  std::string Descript() const override;
  void UpdateFunction() override;
  BOOST_DESCRIBE_CLASS(LC_MFOFunction_ChangeState_CheckVisibleUnitAlive, (LC_MFOFunction_ChangeState), (), (), ())
};

// The object follows the state of another one, a second behind at most, and a beam joins the two.
class LC_MFOFunction_Linker_Single : public LC_MFOFunction {
public:
  std::string Descript() const override;
  void ReUse(LC_MFO* kMFO) override;
  void InitFunction() override;
  void UpdateFunction() override;

  platform::MayBeNone<LC_MFO> m_kConfig_RootMFO;
  platform::MayBeNone<RD_Gfx> m_kConfig_LinkGfx;  // a copy of Effects/Fx_MFO_Link, authored off
  bool m_bConfig_SyncState_WaitActive = false;
  bool m_bConfig_SyncState_Activing = false;
  bool m_bConfig_SyncState_Actived = true;
  bool m_bConfig_SyncState_End = true;

  BOOST_DESCRIBE_CLASS(LC_MFOFunction_Linker_Single, (LC_MFOFunction),
                       (m_kConfig_RootMFO, m_kConfig_LinkGfx, m_bConfig_SyncState_WaitActive,
                        m_bConfig_SyncState_Activing, m_bConfig_SyncState_Actived, m_bConfig_SyncState_End),
                       (), ())

protected:
  void _switchOnFunction() override;
  void _switchOffFunction() override;

private:
  bool _isSynchronised(LC_MFO::StateType eStateType) const;
  bool _isLinkShown() const;
  void _showLink();
  void _playLink(bool bForce);
  void _hideLink();

  UT_Timer m_kTimer_Sync;
};

// The player takes the object by keeping creatures in an area. Each second in which it is not held gives one back.
// Enable it while waiting, activating and activated.
class LC_MFOFunction_Occupy_ByPlayer : public LC_MFOFunction {
public:
  std::string Descript() const override;
  void ReUse(LC_MFO* kMFO) override;
  void InitFunction() override;
  void UpdateFunction() override;

  platform::Ref<RD_ShapeHelperBase> m_kConfig_OccupyArea;
  platform::MayBeNone<UI_Com_MFOStateTip> m_kConfig_UIComTip;
  bool m_bConfig_StrictOccupy = true;  // an enemy creature in the area prevents it
  int m_iConfig_OccupyTime = 20;       // seconds

  BOOST_DESCRIBE_CLASS(LC_MFOFunction_Occupy_ByPlayer, (LC_MFOFunction),
                       (m_kConfig_OccupyArea, m_kConfig_UIComTip, m_bConfig_StrictOccupy, m_iConfig_OccupyTime), (), ())

protected:
  void _switchOnFunction() override;
  void _switchOffFunction() override;

private:
  bool _isHeld();
  void _countSecond(LC_MFO::StateType eStateType);

  float m_fLeftOccupyTime = 0;
  AreaWatch m_kAreaWatch;
  UT_Timer m_kTimer_Occupy;
};
