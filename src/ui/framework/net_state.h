// The overlay that covers the game while its server can't be reached: first it turns while the client tries again, then
// a tap leads back to the login screen. The network client shows and hides it.
#pragma once

#include "online/server/network_manager.h"
#include "platform/motion/motion.h"
#include "platform/widgets/label.h"
#include "platform/widgets/layout.h"
#include "ui/framework/ui_base.h"

#include <vector>

class UI_Sys_NetState : public UI_Base {
public:
  void OnShow() override;
  void frame() override;
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;  // UI_SPECIAL_1 connecting, _2 disconnected
  void OnBtn_Mask();

  platform::Ref<platform::Label> m_kLabel_Tip;
  platform::Ref<platform::SceneObject> m_kNode_State_Connecting, m_kNode_State_Disconnected;
  platform::Ref<platform::RingLayout> m_kCom_ConnectingLayout;
  platform::Ref<platform::Picture> m_kImage_DisconnectIcon;

  BOOST_DESCRIBE_CLASS(UI_Sys_NetState, (UI_Base),
                       (m_kLabel_Tip, m_kNode_State_Connecting, m_kNode_State_Disconnected, m_kCom_ConnectingLayout,
                        m_kImage_DisconnectIcon, OnBtn_Mask),
                       (), ())

private:
  void _tidyUp() override;
  void _showLook(bool bConnecting);
  void _playConnecting();
  void _playDisconnected();

  NW_NetworkManager::NetState m_eLastShowNetState = NW_NetworkManager::NONE;
  std::vector<platform::MotionRef> m_kManulKillTweenerList;  // the endless ones
};
