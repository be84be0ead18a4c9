// Tells the state and the events of the map object under a cross-hair: the first that the ray lists, not the nearest.
// In a debug version it comes and goes with each map logic. While it is collapsed it does no work.
#pragma once

#include "core/shared/time_manager.h"
#include "platform/widgets/label.h"
#include "ui/framework/ui_base.h"

class LC_MFO;

class UI_Sys_MFODebug : public UI_Base {
public:
  void OnShow() override;
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void frame() override;
  void OnBtn_Switch();

  platform::Ref<platform::SceneObject> m_kNode_Expand;
  platform::Ref<platform::Picture> m_kImage_MFOLocker;
  platform::Ref<platform::Label> m_kLabel_MFOName, m_kLabel_MFOStateType, m_kLabel_MFORaceType, m_kLabel_MFOFactionID;
  platform::Ref<platform::Label> m_kLabel_MFOSendEvent, m_kLabel_MFORecvEvent;

  BOOST_DESCRIBE_CLASS(UI_Sys_MFODebug, (UI_Base),
                       (m_kNode_Expand, m_kImage_MFOLocker, m_kLabel_MFOName, m_kLabel_MFOStateType,
                        m_kLabel_MFORaceType, m_kLabel_MFOFactionID, m_kLabel_MFOSendEvent, m_kLabel_MFORecvEvent,
                        OnBtn_Switch),
                       (), ())

private:
  void _lockMFO();
  void _refreshUI();

  platform::Ref<LC_MFO> m_kMonitorMFO;
  UT_Timer m_kTimer_Update;
};
