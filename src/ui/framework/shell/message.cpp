/*
 * Moves messages from their queues to the panels, at most one from each queue whenever the timer
 * expires. Rewards, dialogs and achievements stay queued while their panel is visible, whereas
 * info and system messages replace what is shown. OnShow has to come first, because it hides the
 * panels and sets the timer.
 */
#include "ui/framework/shell/message.h"

#include "platform/ground/description/class_registration.h"
#include "ui/framework/ui_helper.h"

PLATFORM_CLASS(UI_Sys_Message)

namespace {

void ShowNext(UI_Com_Message_Base& kPanel, LC_MessageManager::MessageType eMessageType) {
  // An empty queue leaves the panel as it is.
  if (const auto kEntry = LC_MessageManager::Instance()->PopMessage(eMessageType)) kPanel.SetData(*kEntry);
}

void ShowNextIfFree(UI_Com_Message_Base& kPanel, LC_MessageManager::MessageType eMessageType) {
  if (!kPanel.IsVisible()) ShowNext(kPanel, eMessageType);
}

}  // namespace

void UI_Sys_Message::OnShow() {
  UI_Base::OnShow();
  UI_Helper::InitCameraSpaceUI(m_kCanvas);
  for (UI_Com_Message_Base* kPanel : object().findBelow<UI_Com_Message_Base>(true)) kPanel->Init();
  m_kTimer_Update.Init(0.2f);
}

void UI_Sys_Message::DropDialogs() {
  while (LC_MessageManager::Instance()->PopMessage(LC_MessageManager::MT_DIALOG)) {}
  // Hides the open dialog and forgets its callback without calling it.
  m_kCom_DialogEntry->Init();
}

void UI_Sys_Message::frame() {
  if (!m_kTimer_Update.IsExpire()) return;
  ShowNextIfFree(*m_kCom_ImportantReward, LC_MessageManager::MT_IMPORTANT_REWARD);
  ShowNextIfFree(*m_kCom_DialogEntry, LC_MessageManager::MT_DIALOG);
  ShowNextIfFree(*m_kCom_Achivement, LC_MessageManager::MT_ACHIVEMENT);
  ShowNext(*m_kCom_InfoEntry, LC_MessageManager::MT_INFO);
  ShowNext(*m_kCom_SystemEntry, LC_MessageManager::MT_ERROR);  // warnings share that queue
}
