/*
 * Shows how the connection stands. Each frame compares the network client's state with the last
 * one shown, and only a change sets the tip and starts a look. The looks for connecting and
 * disconnected exclude each other but share the tip label. The ring's endless motions are kept in
 * a list so that _tidyUp can stop them. Once disconnected, a tap drops the session and sends the
 * game back to the login.
 */
#include "ui/framework/net_state.h"

#include "core/main/game_main.h"
#include "platform/ground/description/class_registration.h"
#include "platform/motion/widget_motions.h"
#include "ui/framework/ui_helper.h"
#include "ui/framework/ui_manager.h"

using namespace platform;

PLATFORM_CLASS(UI_Sys_NetState)

namespace {

constexpr float SECONDS = 3;  // of one turn, and of one breath
// The same grey twice; only the alpha differs, so a breath between them is a pure fade from 0 to
// 0.5.
constexpr Color FAINT{0.5f, 0.5f, 0.5f, 0}, STILL{0.5f, 0.5f, 0.5f, 0.5f};

}  // namespace

void UI_Sys_NetState::OnShow() {
  UI_Base::OnShow();
  UI_Helper::SetActive(m_kNode_State_Connecting, false);
  UI_Helper::SetActive(m_kNode_State_Disconnected, false);
  // Forgets the look of the last opening, so the first frame that finds another state than NONE
  // starts its look, even if it is the same as last time.
  m_eLastShowNetState = NW_NetworkManager::NONE;
  m_kManulKillTweenerList.clear();
}

void UI_Sys_NetState::_tidyUp() {
  for (MotionRef& kMotion : m_kManulKillTweenerList) kMotion.kill();
  m_kManulKillTweenerList.clear();
}

void UI_Sys_NetState::frame() {
  const NW_NetworkManager::NetState eState = NW_NetworkManager::Instance()->GetNetState();
  // Without this the motions would start afresh in each frame and never get beyond their first
  // step.
  if (eState == m_eLastShowNetState) return;
  m_eLastShowNetState = eState;
  switch (eState) {
    // Only the text changes here; the two looks stay as they are.
    case NW_NetworkManager::NONE:
    case NW_NetworkManager::CONNETED: m_kLabel_Tip->text = "UI Should Hide"; break;
    case NW_NetworkManager::CONNECTING:
      PlayAnimation(AnimationName::UI_SPECIAL_1, 0);
      m_kLabel_Tip->text = "Conneting ....";
      break;
    case NW_NetworkManager::DISCONNECT:
      PlayAnimation(AnimationName::UI_SPECIAL_2, 0);
      m_kLabel_Tip->text = "Disconnected";
      break;
    default: m_kLabel_Tip->text.clear();
  }
}

// ---- Looks

float UI_Sys_NetState::PlayAnimation(AnimationName eAnimationName, float) {
  if (eAnimationName == AnimationName::UI_SPECIAL_1) _playConnecting();
  if (eAnimationName == AnimationName::UI_SPECIAL_2) _playDisconnected();
  return 0;
}

void UI_Sys_NetState::_showLook(bool bConnecting) {
  UI_Helper::SetActive(m_kNode_State_Connecting, bConnecting);
  UI_Helper::SetActive(m_kNode_State_Disconnected, !bConnecting);
}

void UI_Sys_NetState::_playConnecting() {
  _showLook(true);
  RingLayout& kRing = *m_kCom_ConnectingLayout;
  killMotions(kRing);
  kRing.setAngles(0, 360);
  kRing.setStartAngle(0);
  // kRing is a reference, so the lambdas below hold the layout itself and not a local that ends
  // with this method. The layout has to outlive the loops.
  const auto Turn = [&](auto Get, auto Set, float fEnd) {
    m_kManulKillTweenerList.push_back(valueTo(kRing, Get, Set, fEnd, SECONDS).loop(Loop::Restart));
  };
  // The arc shrinks from 360 to 0 degrees while its start travels from 0 to 360. Halfway, after
  // 1.5 seconds, both stand at 180; after 3 seconds both begin again.
  Turn([&kRing] { return kRing.maxAngle; }, [&kRing](float fAngle) { kRing.setAngles(0, fAngle); }, 0);
  Turn([&kRing] { return kRing.startAngle; }, [&kRing](float fAngle) { kRing.setStartAngle(fAngle); }, 360);
  killMotions(*m_kLabel_Tip);
  m_kLabel_Tip->color = FAINT;
  fadeTo(*m_kLabel_Tip, STILL.a, SECONDS).ease(Ease::InOutSine).loop(Loop::BackAndForth);
}

void UI_Sys_NetState::_playDisconnected() {
  _showLook(false);
  killMotions(*m_kImage_DisconnectIcon);
  // Starts out invisible, then swells to 0.7 in 3 seconds and fades back in another 3.
  m_kImage_DisconnectIcon->color = Color{}.withAlpha(0);
  fadeTo(*m_kImage_DisconnectIcon, 0.7f, SECONDS).ease(Ease::InOutSine).loop(Loop::BackAndForth);
  UI_Helper::Tween_TextAnim_Shine(*m_kLabel_Tip, 6, 0.05f, 0.2f);
  killMotions(*m_kLabel_Tip);
  m_kLabel_Tip->color = STILL;
}

// ---- Back to the login

// Hiding all screens unloads this one too.
void UI_Sys_NetState::OnBtn_Mask() {
  NW_NetworkManager& kNetwork = *NW_NetworkManager::Instance();
  // While the client is still trying, a tap is swallowed without effect.
  if (kNetwork.GetNetState() != NW_NetworkManager::DISCONNECT) return;
  GameMain& kGameMain = *GameMain::Instance();
  kGameMain.m_kGameServerSession->ClearSession();
  kNetwork.SetNetState(NW_NetworkManager::NONE, true);
  UI_Manager::Instance()->HideAllUISystem(true);
  // Needs only the local reference to the game, as this overlay has already been hidden with the
  // rest.
  kGameMain.StateMachine()->FixCurrentState(LC_StateDefine::ST_GAME_LOGIN, 0, true);
}
