// Plays a scripted conversation. A state machine of the template paces it; this screen answers what the machine's
// actions ask for: prepare a line, show it in a bubble, hide the bubbles, end the talk. Then it unloads itself.
//
// What a machine hears: "Start", then for each prepared line "ContinueTalk" or the line's own event, "EndTalk" behind
// the last one, "FastEndTalk" when it shows a line below 1, and "Tap".
#pragma once

#include "platform/widgets/canvas.h"
#include "ui/framework/shell/talk_bubble.h"
#include "ui/framework/shell/talk_file.h"

#include <functional>

class UI_Com_Talk_FSM : public UI_Base {
public:
  void Init(int iStartTalkContentID, int iMaxTalkContentID, const std::vector<UT_FSM_VariableEntry>& kVariableList);
  void SendEventToFSM(std::string_view kEvent) { m_kFSM->send(kEvent); }
  void SetVariableToFSM(const UT_FSM_VariableEntry& kVariable) { kVariable.SetToFSM(*m_kFSM); }

  int m_iFSMID = 0;  // by which talk files choose it
  platform::Ref<platform::TalkGraph> m_kFSM;
  BOOST_DESCRIBE_CLASS(UI_Com_Talk_FSM, (UI_Base), (m_iFSMID, m_kFSM), (), ())
};

class UI_Sys_Talk : public UI_Base {
public:
  using delegate_OnTalkEnd = std::function<void(int iTalkID)>;

  void OnShow() override;
  void OnHide() override;
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;

  // Once the screen is shown. A talk that can't be played ends at once. The delegate may be none.
  void Init(int iTalkID, delegate_OnTalkEnd kDelegate);
  void TalkBubble_Prepare(int iTalkContentID);
  void TalkBubble(int iTalkContentID);
  void HideAllBubble();
  void TalkEnd();  // ignored while the screen fades
  void SendEventToCurrentFSM(const std::string& kEvent);

  platform::Ref<platform::FadeGroup> m_kCanvasGroup;
  platform::Ref<platform::SceneObject> m_kUINode;
  platform::Ref<platform::SceneObject> m_kTempNode;  // the machines put their models below
  std::vector<platform::Ref<UI_Com_Talk_FSM>> m_kComs_TalkFSM;
  std::vector<platform::Ref<UI_Com_TalkBubble>> m_kComs_TalkBubble;
  BOOST_DESCRIBE_CLASS(UI_Sys_Talk, (UI_Base),
                       (m_kCanvasGroup, m_kUINode, m_kTempNode, m_kComs_TalkFSM, m_kComs_TalkBubble,
                        SendEventToCurrentFSM),
                       (), ())

private:
  static std::optional<UI_TalkFile> _readFile(int iTalkID);
  bool _startFSM();
  void _leave();

  delegate_OnTalkEnd m_kDelegate_OnTalkEnd;
  UI_TalkFile m_kTalk;
  platform::Ref<UI_Com_Talk_FSM> m_kCurrentTalkFSM;
};
