/*
 * Opens and closes a screen over the map as its subclass's plan says. OnShow tidies up, folds the
 * map's own widgets away, fills the pages and only then starts the entrance, which waits for the
 * delay that the folding gave. The close button starts the exit, and the end of its fade hides the
 * screen and unfolds the map again. m_bIsPlayAnimation is raised by both ways, and while it is up
 * PlayAnimation turns requests away.
 */
#include "ui/framework/map_screen.h"

#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/game_clock.h"
#include "ui/framework/ui_manager.h"

using namespace platform;

PLATFORM_CLASS(UI_MapScreen)
PLATFORM_CLASS(UI_PanelScreen)

namespace {

constexpr float CLOSE_POP_SECONDS = 0.3f, CLOSE_POP_OVERSHOOT = 5;
constexpr float PANEL_POP_SECONDS = 0.5f, PANEL_COLLAPSE_SECONDS = 0.3f;

// When the screen takes requests again. An explicit time wins, then the end of the close button's
// pop, then the end of the fade. With a delay of 0.5 and a pop at 0.4 that is 0.5 + 0.4 + 0.3 =
// 1.2 seconds; with neither time, the default fade of 0.5 gives 1.0, or 0.5 if it fades at once.
float ReadyAt(const UI_ScreenPlan& kPlan, float fDelay) {
  if (kPlan.m_fReadyAt) return fDelay + *kPlan.m_fReadyAt;
  if (kPlan.m_fClosePopsAt) return fDelay + *kPlan.m_fClosePopsAt + CLOSE_POP_SECONDS;
  return (kPlan.m_bFadesAtOnce ? 0 : fDelay) + kPlan.m_fFadeIn;
}

}  // namespace

// ---- Opening

void UI_MapScreen::OnShow() {
  _tidyUp();
  UI_Base::OnShow();
  UI_Helper::InitCameraSpaceUI(m_kCanvasGroup);
  const float fDelay = _foldMap();
  _initUI();
  PlayAnimation(AnimationName::UI_SHOW, fDelay);
}

float UI_MapScreen::_foldMap() {
  const UI_ScreenPlan kPlan = _plan();
  const float fBar = kPlan.m_eBar ? UI_Helper::PlayUITopBarShowTypeAnim(*kPlan.m_eBar, 0) : 0;
  const float fMenu = UI_Helper::PlayUISystemAnimation(UI_SYSTEM_MAINMENU, AnimationName::UI_MINIMIZE, 0);
  if (kPlan.m_bFoldsNotify) UI_Helper::PlayUISystemAnimation(UI_SYSTEM_NOTIFY, AnimationName::UI_MINIMIZE, 0);
  // Bar and menu fold at the same time, so the entrance waits for one of them and not for their
  // sum.
  return kPlan.m_eBar ? fBar : fMenu;
}

float UI_MapScreen::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  // This also drops a tap on the close button while the entrance still runs.
  if (m_bIsPlayAnimation) return fDelay;
  const UI_ScreenPlan kPlan = _plan();
  switch (eAnimationName) {
    case AnimationName::UI_SHOW: _show(kPlan, fDelay); return kPlan.m_fShowTime;
    case AnimationName::UI_HIDE: _hide(kPlan, fDelay); return kPlan.m_fHideTime;
    default: return 0;
  }
}

void UI_MapScreen::_show(const UI_ScreenPlan& kPlan, float fDelay) {
  m_bIsPlayAnimation = true;
  CallLater(*this, ReadyAt(kPlan, fDelay), [this] { m_bIsPlayAnimation = false; });
  FadeIn(*m_kCanvasGroup, kPlan.m_fFadeIn).delay(kPlan.m_bFadesAtOnce ? 0 : fDelay).ease(kPlan.m_eFadeInEase);
  if (kPlan.m_fClosePopsAt) PopCloseButton(m_kNode_Close, fDelay + *kPlan.m_fClosePopsAt);
  if (m_kNativeGfx_UIBack) m_kNativeGfx_UIBack->play();
  _playShow(fDelay);
}

// ---- Closing

void UI_MapScreen::OnBtn_Close() {
  const UI_ScreenPlan kPlan = _plan();
  // With a start at 10 and m_fStaysOpen at 2, a tap at 11.9 is dropped and one at 12 closes.
  if (gameTime() < m_fStartShowTime + kPlan.m_fStaysOpen) return;
  if (kPlan.m_eCloseClick) UI_SFXHelper::PlaySFXEffect(*kPlan.m_eCloseClick);
  PlayAnimation(AnimationName::UI_HIDE, 0);
}

void UI_MapScreen::_hide(const UI_ScreenPlan& kPlan, float fDelay) {
  // Without a fade there is nothing to wait for: curtain, _playHide and hide sound are all
  // skipped.
  if (kPlan.m_fFadeOut <= 0) return _hideUI();
  m_bIsPlayAnimation = true;
  // It has to lie in front of its siblings, or the buttons of the pages would still get the taps.
  if (m_kNode_Curtain) m_kNode_Curtain->moveToLast();
  UI_Helper::SetActive(m_kNode_Curtain, true);
  if (m_kNativeGfx_UIBack) m_kNativeGfx_UIBack->stop();
  _playHide(fDelay);

  MotionRef kFade = FadeOut(*m_kCanvasGroup, kPlan.m_fFadeOut);
  // The screen is hidden by the end of the fade, not by the end of _playHide. With no delay,
  // m_fFadeOutAt at 0.3 and a fade of 0.5, it goes after 0.8 seconds, so a page's own exit must
  // fit into that.
  kFade.delay((kPlan.m_bFadesAtOnce ? 0 : fDelay) + kPlan.m_fFadeOutAt).whenDone([this] { _hideUI(); });
  if (kPlan.m_eHideSound) kFade.whenStarted([eSound = *kPlan.m_eHideSound] { UI_SFXHelper::PlaySFXEffect(eSound); });
}

void UI_MapScreen::_hideUI() {
  const UI_ScreenPlan kPlan = _plan();
  UI_Manager::Instance()->HideUISystem(kPlan.m_eType, kPlan.m_bUnloads);
  _unfoldMap();
}

void UI_MapScreen::_unfoldMap() {
  const UI_ScreenPlan kPlan = _plan();
  if (kPlan.m_eBar) UI_Helper::PlayUISystemAnimation(UI_SYSTEM_TOPBAR, AnimationName::UI_SHOW, 0);
  UI_Helper::PlayUISystemAnimation(UI_SYSTEM_MAINMENU, AnimationName::UI_MAXIMIZE, 0);
  if (kPlan.m_bFoldsNotify) UI_Helper::PlayUISystemAnimation(UI_SYSTEM_NOTIFY, AnimationName::UI_MAXIMIZE, 0);
}

// Motions go on while their object is off: none of them may call back into a screen that is gone, or opened anew.
void UI_MapScreen::_tidyUp() {
  // OnShow comes through here first, so a screen that is opened again while visible gives its
  // pages back before _initUI refills them. A hidden one has nothing to give back.
  if (!m_bIsVisible) return;
  EndMotionsAndFades(this);
  for (UI_Base* kPart : object().findBelow<UI_Base>(true)) kPart->ForgetAnimation();
  UI_Helper::SetActive(m_kNode_Curtain, false);
  if (m_kNativeGfx_UIBack) m_kNativeGfx_UIBack->stop();
  _clearUI();
}

// ---- A single sheet

UI_ScreenPlan UI_PanelScreen::PanelPlan(UIType eType, float fStaysOpen) {
  // The sheet's pop sets the pace, not the fade: without a delay, requests are taken after 0.5
  // seconds while the fade runs on to 1. No bar is named, so the top bar stays and the menu's
  // folding gives the delay.
  return {.m_eType = eType,
          .m_fFadeIn = 1,
          .m_bFadesAtOnce = true,
          .m_fReadyAt = PANEL_POP_SECONDS,
          .m_fStaysOpen = fStaysOpen,
          .m_fFadeOut = PANEL_COLLAPSE_SECONDS,
          .m_fShowTime = PANEL_POP_SECONDS,
          .m_fHideTime = PANEL_COLLAPSE_SECONDS};
}

void UI_PanelScreen::_playShow(float fDelay) {
  UI_CellPop{PopKind::Upright, PANEL_POP_SECONDS}.Show(m_kUINode, fDelay);
}

void UI_PanelScreen::_playHide(float fDelay) {
  // Whatever state the pop has left, the collapse starts from the full size.
  killMotions(*m_kUINode);
  m_kUINode->object().setScale({1, 1, 1});
  scaleAxisTo(*m_kUINode, Axis::Y, 0, PANEL_COLLAPSE_SECONDS).delay(fDelay).ease(Ease::InBack);
}

// ---- Close and back

MotionRef PopCloseButton(UI_Node kButton, float fDelay) {
  if (!kButton) return {};
  killMotions(*kButton.Get());
  // Set at once and not when the motion starts, so the button stays out of sight during the delay.
  kButton->setScale({0, 0, 0});
  return scaleTo(*kButton.Get(), 1, CLOSE_POP_SECONDS).delay(fDelay).ease(Ease::OutBack, CLOSE_POP_OVERSHOOT);
}

void SwitchCloseButton(UI_Node kClose, UI_Node kBack, bool bIsClose, float fDelay) {
  UI_Helper::SetActive(kClose, bIsClose);
  UI_Helper::SetActive(kBack, !bIsClose);
  PopCloseButton(bIsClose ? kClose : kBack, fDelay);
}
