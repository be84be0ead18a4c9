/*
 * Lets the player change graphic level and volumes through UT_PerformanceManager, which holds the
 * values; the panel keeps no copy beyond what its controls show. Opening fills the controls from
 * the manager, and each handler writes straight back to it. Closing stores the settings first and
 * then plays the hide animation, whose last step asks UI_Manager to hide the screen.
 */
#include "ui/framework/shell/setting.h"

#include "core/device/performance_manager.h"
#include "core/main/game_main.h"
#include "platform/ground/basics/text.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/messages/message_manager.h"
#include "presentation/audio/effect_sound.h"
#include "ui/framework/screen_motions.h"
#include "ui/framework/ui_manager.h"

using namespace platform;

PLATFORM_CLASS(UI_Sys_Setting)

namespace {

constexpr float FADE_SECONDS = 0.5f, PANEL_SECONDS = 0.3f, OVERSHOOT = 0.7f;

// The session of the current game mode is dereferenced unchecked, so it must exist before the
// panel opens. In other modes the name stays empty.
std::string AccountName() {
  const GameMain& kGameMain = *GameMain::Instance();
  if (kGameMain.m_eGameMode == GameMain::GM_STANDALONE) return kGameMain.m_kStandaloneSession->m_kUserName;
  if (kGameMain.m_eGameMode == GameMain::GM_WITHSERVER) return kGameMain.m_kGameServerSession->m_kUserName;
  return {};
}

void PlayStep() { PlayEffectSound("UE_Slider_Step", /*iMostCopies=*/3); }

}  // namespace

void UI_Sys_Setting::OnShow() {
  UI_Base::OnShow();
  UI_Helper::InitCameraSpaceUI(m_kCanvasGroup);
  m_kSlider_Graphic->value = static_cast<float>(UT_PerformanceManager::Instance()->CurrentGraphicLevel());
  m_kAccountName->text = AccountName();
  _showVolumns();
  PlayAnimation(AnimationName::UI_SHOW, 0);
}

void UI_Sys_Setting::_showVolumns() {
  m_kText_AudioVolumn->text = toText(UT_PerformanceManager::Instance()->CurrentAudioVolumn());
  m_kText_SFXVolumn->text = toText(UT_PerformanceManager::Instance()->CurrentSFXVolumn());
}

float UI_Sys_Setting::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (eAnimationName == AnimationName::UI_SHOW) {
    FadeIn(*m_kCanvasGroup, FADE_SECONDS).whenStarted([] {
      UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_PAGE_SHOW_1);
    });
    // A scale motion still running from an earlier show or hide would compete with the new one for
    // the same node, so it is killed and the start scale is set outright.
    killMotions(*m_kUINode);
    m_kUINode->object().setScale({});
    scaleTo(*m_kUINode, 1, PANEL_SECONDS).delay(fDelay).ease(Ease::OutBack, OVERSHOOT);
  } else if (eAnimationName == AnimationName::UI_HIDE) {
    FadeOut(*m_kCanvasGroup, FADE_SECONDS).whenStarted([] {
      UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_PAGE_HIDE_1);
    });
    killMotions(*m_kUINode);
    m_kUINode->object().setScale({1, 1, 1});
    // InBack swells the panel a little before it shrinks, the mirror of OutBack on show. The
    // screen is hidden only from this callback, fDelay plus 0.3 seconds after the call.
    scaleTo(*m_kUINode, 0, PANEL_SECONDS).delay(fDelay).ease(Ease::InBack, OVERSHOOT).whenDone([] {
      UI_Manager::Instance()->HideUISystem(UI_SYSTEM_SETTING, false);
    });
  }
  return 0;
}

// ---- The player's hand

void UI_Sys_Setting::OnSlider_Graphic() {
  PlayStep();
  // The slider's number is the numeric value of GraphicLevel, as in OnShow, so the slider's range
  // in the template has to match the order of that enum.
  UT_PerformanceManager::Instance()->SetGraphicLevel(
    static_cast<UT_PerformanceManager::GraphicLevel>(cut<int>(m_kSlider_Graphic->value)));
}

void UI_Sys_Setting::_changeAudioVolumn(int iBy) {
  PlayStep();
  // The step is relative to the manager's present value: at 5, an iBy of -1 asks for 4. The labels
  // are then read back from the manager, so they show what it holds, not what was asked for.
  UT_PerformanceManager::Instance()->SetAudioVolumn(UT_PerformanceManager::Instance()->CurrentAudioVolumn() + iBy);
  _showVolumns();
}

void UI_Sys_Setting::_changeSFXVolumn(int iBy) {
  PlayStep();
  UT_PerformanceManager::Instance()->SetSFXVolumn(UT_PerformanceManager::Instance()->CurrentSFXVolumn() + iBy);
  _showVolumns();
}

void UI_Sys_Setting::OnBtn_AudioVolumn_Add() { _changeAudioVolumn(1); }
void UI_Sys_Setting::OnBtn_AudioVolumn_Reduce() { _changeAudioVolumn(-1); }
void UI_Sys_Setting::OnBtn_SFXVolumn_Add() { _changeSFXVolumn(1); }
void UI_Sys_Setting::OnBtn_SFXVolumn_Reduce() { _changeSFXVolumn(-1); }

void UI_Sys_Setting::OnBtn_ChangeAccountName() {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_1);
  LC_MessageManager::Instance()->PushMessage(LC_MessageManager::MT_WARNING,
                                             "You can't change name in this demo version", nullptr, nullptr);
}

void UI_Sys_Setting::destroyed() {
  // Covers a panel destroyed while open, when OnBtn_Close has not run.
  if (IsVisible()) UT_PerformanceManager::Instance()->SaveSetting();
}

void UI_Sys_Setting::OnBtn_Close() {
  UT_PerformanceManager::Instance()->SaveSetting();
  PlayAnimation(AnimationName::UI_HIDE, 0);
}
