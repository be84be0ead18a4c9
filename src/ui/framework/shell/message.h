// Shows what any part of the game has to tell the player. It takes the messages out of their queues itself, a few times
// a second: toasts replace each other, dialogs and banners wait for their turn.
#pragma once

#include "core/shared/time_manager.h"
#include "ui/framework/shell/message_panels.h"

class UI_Sys_Message : public UI_Base {
public:
  void OnShow() override;
  void frame() override;
  void DropDialogs();  // unanswered: their question is over

  platform::Ref<platform::Canvas> m_kCanvas;
  platform::Ref<UI_Com_Message_InfoEntry> m_kCom_InfoEntry;
  platform::Ref<UI_Com_Message_SystemEntry> m_kCom_SystemEntry;  // warnings and errors
  platform::Ref<UI_Com_Message_DialogEntry> m_kCom_DialogEntry;
  platform::Ref<UI_Com_Message_ImportantReward> m_kCom_ImportantReward;
  platform::Ref<UI_Com_Message_Achivement_Complete> m_kCom_Achivement;

  BOOST_DESCRIBE_CLASS(UI_Sys_Message, (UI_Base),
                       (m_kCanvas, m_kCom_InfoEntry, m_kCom_SystemEntry, m_kCom_DialogEntry, m_kCom_ImportantReward,
                        m_kCom_Achivement),
                       (), ())

private:
  UT_Timer m_kTimer_Update;
};
