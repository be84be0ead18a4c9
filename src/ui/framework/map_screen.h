// The frame of every screen that opens over the main map. It folds the menu away, fades in and out, takes no request
// while it does, brings bar, menu and notifications back, and tidies up however it is ended.
//
// A screen states its plan, and adds its pages in the four steps below. Copy UI/Common/MapScreen, or
// UI/Common/PanelScreen for one that is a single sheet.
#pragma once

#include "core/shared/ui_type.h"
#include "platform/motion/emitter.h"
#include "platform/widgets/canvas.h"
#include "ui/framework/screen_motions.h"
#include "ui/framework/ui_base.h"

#include <optional>

// Times are seconds, counted from the delay that is given to PlayAnimation.
struct UI_ScreenPlan {
  UIType m_eType;
  std::optional<int> m_eBar{};  // a UI_Sys_TopBar::ShowType. None: the bar stays, and the screen waits for the menu
  bool m_bFoldsNotify = false;

  float m_fFadeIn = 0.5f;
  bool m_bFadesAtOnce = false;  // in and out, without waiting for the delay
  platform::Ease m_eFadeInEase = platform::Ease::OutQuad;
  std::optional<float> m_fClosePopsAt{};  // none: the close button just stands there
  std::optional<float> m_fReadyAt{};      // none: when the close button has popped, or without a pop when the fade ends
  float m_fStaysOpen = 0;                 // the close button does nothing for so long after OnShow

  float m_fFadeOut = 0.5f;  // 0: it is gone at once
  float m_fFadeOutAt = 0;
  std::optional<UI_SFXHelper::SFXEffectType> m_eCloseClick{}, m_eHideSound{};
  bool m_bUnloads = false;

  float m_fShowTime = 0, m_fHideTime = 0;  // what PlayAnimation gives
};

class UI_MapScreen : public UI_Base {
public:
  void OnShow() override;
  // UI_SHOW and UI_HIDE. While one of them runs it does nothing and gives the delay.
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  virtual void OnBtn_Close();

  platform::Ref<platform::FadeGroup> m_kCanvasGroup;  // beside the canvas
  platform::Ref<platform::WidgetRect> m_kUINode;
  platform::MayBeNone<platform::WidgetRect> m_kNode_Close;
  platform::MayBeNone<platform::Emitter> m_kNativeGfx_UIBack;  // plays while the screen is open
  platform::MayBeNone<platform::SceneObject> m_kNode_Curtain;  // takes all taps while it closes
  BOOST_DESCRIBE_CLASS(UI_MapScreen, (UI_Base),
                       (m_kCanvasGroup, m_kUINode, m_kNode_Close, m_kNativeGfx_UIBack, m_kNode_Curtain, OnBtn_Close),
                       (), ())

protected:
  void _tidyUp() final;  // a screen's own part is _clearUI
  virtual UI_ScreenPlan _plan() const = 0;
  virtual void _initUI() {}  // fills the pages, at each opening
  virtual void _playShow(float /*fDelay*/) {}
  virtual void _playHide(float /*fDelay*/) {}
  virtual void _clearUI() {}  // gives back cells and models, once for each _initUI; the motions have ended

  // For the few that deal with bar and menu in a way of their own.
  virtual float _foldMap();  // gives the delay of the entrance
  virtual void _unfoldMap();

private:
  void _show(const UI_ScreenPlan& kPlan, float fDelay);
  void _hide(const UI_ScreenPlan& kPlan, float fDelay);
  void _hideUI();
};

// A single sheet, m_kUINode, under the untouched top bar: the buildings of the lands.
class UI_PanelScreen : public UI_MapScreen {
public:
  BOOST_DESCRIBE_CLASS(UI_PanelScreen, (UI_MapScreen), (), (), ())

protected:
  static UI_ScreenPlan PanelPlan(UIType eType, float fStaysOpen = 0);
  void _playShow(float fDelay) override;
  void _playHide(float fDelay) override;
};

platform::MotionRef PopCloseButton(UI_Node kButton, float fDelay);
// One of the two shows from now on, and pops after the delay.
void SwitchCloseButton(UI_Node kClose, UI_Node kBack, bool bIsClose, float fDelay);
