// The console of a debug version: a panel that slides in from the left with the newest lines of the log, a line for
// commands (console_helper.h) and some buttons. It is up before sprites, tables and records exist, and stays up when
// all other screens are hidden. The log is also collected while it is hidden.
#pragma once

#include "platform/ground/system/log.h"
#include "platform/motion/ease.h"
#include "platform/widgets/controls.h"
#include "ui/framework/ui_base.h"
#include "ui/framework/widgets/layout_widgets.h"

#include <deque>
#include <string>

class UI_Sys_Console : public UI_Base {
public:
  void OnLoad() override;
  void OnUnLoad() override;
  void OnShow() override;  // collapsed
  void frame() override;

  void OnBtn_Switch();
  void OnBtn_Submit();  // the line stays, to be sent again
  void OnBtn_Clean();
  void OnBtn_Debug_Win();
  void OnBtn_Debug_Lose();
  void OnBtn_Debug_CloseFOW();
  void OnBtn_HideAllUI();  // every second press shows all screens that there are

  platform::Ref<platform::WidgetRect> m_kUINode, m_kContent;
  platform::Ref<platform::Picture> m_kImage_BtnSwitch;
  platform::Ref<platform::PushButton> m_kBtn_Mask;
  platform::Ref<platform::Label> m_kConsoleTxt;
  platform::Ref<platform::TextEntry> m_kInputField;
  platform::Ref<platform::Label> m_kFPS;
  platform::Ref<platform::WidgetRect> m_kLogPage;  // what scrolls; the text stands on its lower edge

  BOOST_DESCRIBE_CLASS(UI_Sys_Console, (UI_Base),
                       (m_kUINode, m_kContent, m_kImage_BtnSwitch, m_kBtn_Mask, m_kConsoleTxt, m_kInputField, m_kFPS,
                        m_kLogPage, OnBtn_Switch, OnBtn_Submit, OnBtn_Clean, OnBtn_Debug_Win, OnBtn_Debug_Lose,
                        OnBtn_Debug_CloseFOW, OnBtn_HideAllUI),
                       (), ())

private:
  void _logCallBask(const std::string& kCondition, const std::string& kStackTrace, platform::LogKind eType);
  void _collapseUI();
  void _expandUI();
  void _slide(bool bExpand, float fToX, platform::Ease eEase);
  void _refreshUI();
  void _refreshFPS();

  double m_fLastUpdateTime = 0;
  bool m_bIsExpand = false;
  std::deque<std::string> m_kLogStringList;  // oldest first
  bool bHide = false;
  platform::LogHandle m_kLogReceiver;
};

// A row as large as its text.
class UI_Com_Console_ChatEntry : public UI_Base {
public:
  void Init(const std::string& kText);
  void frame() override;

  platform::Ref<platform::Label> m_kLabel_ChatText;
  platform::Ref<UI_FitterByOther> m_kCom_Fitter;

  BOOST_DESCRIBE_CLASS(UI_Com_Console_ChatEntry, (UI_Base), (m_kLabel_ChatText, m_kCom_Fitter), (), ())

private:
  platform::Ref<platform::WidgetRect> m_kRectTransform_Text;
};
