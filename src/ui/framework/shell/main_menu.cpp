/*
 * Runs the main menu and its changes between open, folded and battle states. PlayAnimation is the
 * one switch: it first cancels a maximizing in progress and then starts the buttons, the sketch
 * book and the camera rotator as the state needs. The buttons move one after the other, and their
 * summed lengths tell when parts that wait for them may follow. m_bIsMaxmize turns true only when
 * a maximizing has run to its end.
 */
#include "ui/framework/shell/main_menu.h"

#include "core/debug/debug.h"
#include "core/shared/protocol_enums.h"
#include "core/shared/vectors.pb.h"
#include "platform/ground/description/class_registration.h"
#include "presentation/render_helper.h"
#include "tools/console/console_helper.h"
#include "ui/framework/screen_motions.h"
#include "ui/framework/shell/gather_resource.h"
#include "ui/framework/ui_manager.h"

using namespace platform;

PLATFORM_CLASS(UI_Sys_MainMenu)

void UI_Sys_MainMenu::OnShow() {
  UI_Base::OnShow();
  UI_Helper::InitCameraSpaceUI(m_kCanvas);
  m_kCom_ChatNewMsg->Init();
  for (const auto& kButton : m_akSystemButtons) kButton->Init(*this);
  m_kCom_SketchBook->Init(*this);
  m_kCom_CameraRotator->Init();
  UI_Helper::SetActive(m_kBtnTest, GS_Debug::DebugModel());
  PlayAnimation(AnimationName::UI_SHOW, 0);
}

void UI_Sys_MainMenu::OnBtn_Test() {
  constexpr int FIRST_AREA = 100001, LAST_AREA = 100008;
  LC_ConsoleHelper::SendConsoleCommand("setallworldareastate 0");
  for (int iAreaID = FIRST_AREA; iAreaID <= LAST_AREA; ++iAreaID)
    LC_ConsoleHelper::SendConsoleCommand("setworldareastate " + std::to_string(iAreaID) + " 3");
}

float UI_Sys_MainMenu::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  // Each call clears it, even one with a name that the switch does not handle.
  m_bIsMaxmize = false;
  m_kMaximizing.kill();  // it would end after this one has begun
  switch (eAnimationName) {
    case AnimationName::UI_SHOW: _show(fDelay); return 0;
    case AnimationName::UI_HIDE: _hide(fDelay); return 0;
    case AnimationName::UI_MAXIMIZE: return _maximize(fDelay);
    case AnimationName::UI_MINIMIZE:
      RD_Helper::StartSnapMainCamera();
      m_kCom_SketchBook->PlayAnimation(AnimationName::UI_HIDE, fDelay);
      m_kCom_CameraRotator->PlayAnimation(AnimationName::UI_HIDE, fDelay);
      return _minimizeButtons(fDelay);
    case AnimationName::UI_SPECIAL_1: {  // in a battle only the camera's sphere stays
      m_kCom_SketchBook->PlayAnimation(AnimationName::UI_HIDE, fDelay);
      const float fLength = _minimizeButtons(fDelay);
      // The sphere waits for the last button: with fDelay = 1 and a length of 0.6 it comes at 1.6.
      m_kCom_CameraRotator->PlayAnimation(AnimationName::UI_SHOW, fDelay + fLength);
      return fLength;
    }
    default: return 0;
  }
}

void UI_Sys_MainMenu::_show(float fDelay) {
  FadeIn(*m_kCanvasGroup, 0.2f);
  UI_Helper::Tween_TextAnim_Shine(*m_kText_Decoration, 3, 0.1f, 2.5f);
  PlayAnimation(AnimationName::UI_MAXIMIZE, fDelay);
}

void UI_Sys_MainMenu::_hide(float fDelay) {
  m_kCom_CameraRotator->PlayAnimation(AnimationName::UI_HIDE, fDelay);
  m_kCom_SketchBook->PlayAnimation(AnimationName::UI_HIDE, fDelay);
  // The system is hidden only when the fade is done, or the menu would vanish at once.
  FadeOut(*m_kCanvasGroup, 0.2f).whenDone([] { UI_Manager::Instance()->HideUISystem(UI_SYSTEM_MAINMENU, false); });
}

float UI_Sys_MainMenu::_minimizeButtons(float fDelay) {
  float fAt = fDelay;
  // Counts down from the last button, so they fold in the reverse of the order in which _maximize
  // opens them. Testing i before lowering it ends the loop at 0 without using a wrapped index,
  // also for an empty list.
  for (size_t i = m_akSystemButtons.size(); i-- > 0;)
    fAt += m_akSystemButtons[i]->PlayAnimation(AnimationName::UI_MINIMIZE, fAt);
  // Without fDelay: three buttons of 0.2 seconds from fDelay = 1 bring fAt to 1.6 and return 0.6.
  return fAt - fDelay;
}

float UI_Sys_MainMenu::_maximize(float fDelay) {
  RD_Helper::EndSnapMainCamera();
  float fAt = fDelay;
  for (const auto& kButton : m_akSystemButtons) fAt += kButton->PlayAnimation(AnimationName::UI_MAXIMIZE, fAt);
  killMotions(object());
  object().setScale({1, 1, 1});
  // The scale is 1 already, so this motion changes nothing to see and serves as a clock of 0.2
  // seconds for the flag.
  m_kMaximizing = scaleTo(object(), 1, 0.2f).whenDone([this] { m_bIsMaxmize = true; });
  m_kCom_SketchBook->PlayAnimation(AnimationName::UI_SHOW, fAt);
  m_kCom_CameraRotator->PlayAnimation(AnimationName::UI_SHOW, fAt);
  return fAt - fDelay;
}

void UI_Sys_MainMenu::PlayGatherResourceEffect(const ContentVector& kContent, Vec3 kStartPosition) {
  // Other kinds are logged and dropped, since the icons fly to the item pack.
  if (KindOf(kContent) != VT_ITEM) return GS_Debug::LogError("Error: Only Item valid");
  SendGatheredContent(kContent, kStartPosition, m_kNode_ItemPack->worldPosition());
}
