// The pages of the tutorial overlay, one for each kind of step. A page is visible exactly while its object is on.
//
// A target belongs to some other screen and is named by its path. It may appear at any time: a page looks for it until
// it is there, and only then shows its sign.
#pragma once

#include "platform/ground/objects/event.h"
#include "platform/widgets/controls.h"
#include "playerdata/tutorials/tutorial_overlay.h"
#include "presentation/models/pooled_model.h"
#include "ui/framework/shell/talk_bubble.h"

#include <functional>
#include <string>
#include <vector>

class UI_Sys_Tutorial;

class UI_Page_Tutorial_Base : public UI_Base {
public:
  void Init(UI_Sys_Tutorial& kOwner);
  void Show();
  virtual void Hide();
  bool IsVisible() const override { return object().on(); }
  BOOST_DESCRIBE_CLASS(UI_Page_Tutorial_Base, (UI_Base), (), (), ())
protected:
  platform::Ref<UI_Sys_Tutorial> m_kUISys;
};

// A character speaks line after line; a tap anywhere goes on.
class UI_Page_Tutorial_Guid : public UI_Page_Tutorial_Base {
public:
  void SetData(int eGuidModelType, const std::vector<GuidTalkContentEntry>& kTalkContentList,
               std::function<void()> kEndTalkAction);
  void Hide() override;
  void OnBtn_Mask();

  platform::Ref<platform::WidgetRect> m_kUINode;  // the character and its bubbles
  std::vector<platform::Ref<UI_Com_TalkBubble>> m_kComs_TalkBubble;
  BOOST_DESCRIBE_CLASS(UI_Page_Tutorial_Guid, (UI_Page_Tutorial_Base), (m_kUINode, m_kComs_TalkBubble, OnBtn_Mask), (),
                       ())

private:
  void _nextLine();
  void _loadModel(int eGuidModelType);
  void _onModelLoaded(platform::SceneObject* kModel, platform::Vec3 kCameraPos, platform::Vec3 kCameraRot);

  std::vector<GuidTalkContentEntry> m_kGuidTalkContentEntries;
  int m_iTalkContentIndex = -1;
  double m_fLastTalkTime = 0;
  std::function<void()> m_kEndTalkAction;
  RD_PooledModel m_kModel;
};

// A sign closes in on a target and stays on it, wherever it moves. The darkness has its hole there.
class UI_Page_Tutorial_Target : public UI_Page_Tutorial_Base {
public:
  void Hide() override;
  void frame() override;
  BOOST_DESCRIBE_CLASS(UI_Page_Tutorial_Target, (UI_Page_Tutorial_Base), (), (), ())
protected:
  void _lookFor(const LC_TutorialOverlay::Target& kTarget);
  virtual platform::WidgetRect& _sign() const = 0;
  virtual bool _isTarget(platform::SceneObject&) { return true; }
  virtual void _closedIn() {}
  bool _isFound() const { return static_cast<bool>(m_kFound); }

private:
  void _closeIn();
  void _loseTarget();
  LC_TutorialOverlay::Target m_kTarget;
  platform::Ref<platform::SceneObject> m_kFound;
};

// A hand over a real button. Both share one click event: whichever is pressed, the button does its work and the step
// hears of it.
class UI_Page_Tutorial_ClickBtn : public UI_Page_Tutorial_Target {
public:
  void SetData(const LC_TutorialOverlay::Target& kTarget, std::function<void()> kClickAction);
  void Hide() override;
  void frame() override;

  platform::Ref<platform::PushButton> m_kBtn_Hand;
  platform::Ref<platform::SceneObject> m_kNode_Mirror;  // holds the hand's picture, which points from the lower right
  BOOST_DESCRIBE_CLASS(UI_Page_Tutorial_ClickBtn, (UI_Page_Tutorial_Target), (m_kBtn_Hand, m_kNode_Mirror), (), ())
protected:
  platform::WidgetRect& _sign() const override;
  bool _isTarget(platform::SceneObject& kObject) override;
  void _closedIn() override { m_kBtn_Hand->pressable = true; }

private:
  void _leaveButton();
  std::function<void()> m_kClickAction;
  platform::ListenerId m_iClickListener = 0;  // in the shared event
};

class UI_Page_Tutorial_Focus : public UI_Page_Tutorial_Target {
public:
  void SetData(const LC_TutorialOverlay::Target& kTarget);
  bool IsFindFocusTarget() const { return _isFound(); }

  platform::Ref<platform::WidgetRect> m_kRectTransform_FocusArea;
  BOOST_DESCRIBE_CLASS(UI_Page_Tutorial_Focus, (UI_Page_Tutorial_Target), (m_kRectTransform_FocusArea), (), ())
protected:
  platform::WidgetRect& _sign() const override { return *m_kRectTransform_FocusArea; }
};
