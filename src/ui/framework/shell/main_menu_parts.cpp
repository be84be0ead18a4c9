/*
 * Keeps the parts of the main menu in step with the player's progress and turns presses and drags
 * into actions. The buttons and the sketch book poll their tutorial switch in frame(), compare it
 * with whether their node is on, and act only on a difference. Init must run before a press can
 * work, since it hands over the menu whose IsMaxmize() decides whether a press counts. The sphere
 * reads the camera to turn itself and passes drags to the camera's controller. The unread tip
 * waits for a callback from the community service instead of polling.
 */
#include "ui/framework/shell/main_menu_parts.h"

#include "maps/world/world_manager.h"
#include "online/services/utility_ktplay.h"
#include "online/services/utility_manager.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/messages/message_manager.h"
#include "playerdata/records/asset_manager.h"
#include "presentation/audio/effect_sound.h"
#include "presentation/camera/camera.h"
#include "presentation/camera/camera_controller.h"
#include "ui/framework/color_platte.h"
#include "ui/framework/sfx_helper.h"
#include "ui/framework/shell/main_menu.h"
#include "ui/framework/ui_helper.h"
#include "ui/framework/ui_manager.h"

#include <algorithm>
#include <cmath>

using namespace platform;

PLATFORM_CLASS(UI_Com_MainMenu_SystemButton)
PLATFORM_CLASS(UI_Com_MainMenu_SketchBook)
PLATFORM_CLASS(UI_Com_MainMenu_CameraRotator)
PLATFORM_CLASS(UI_Com_MainMenu_ChatNewMsgTip)

namespace {

using Switch = LC_Asset_Tutorial;
using Notify = LC_Asset_Notify;

// Which tutorial opens a screen, and which news its badge tells of. Screens that are not listed are always open.
struct Screen {
  UIType eType;
  Switch::TutorialSwitchType eSwitch;
  // Left at NT_NONE, the badge gets an empty list, as for the item lab, the rank and the chat.
  Notify::NotifyType eNews = Notify::NT_NONE;
};
constexpr Screen kScreens[] = {{UI_SYSTEM_TROOP, Switch::TST_UISYS_TROOP, Notify::NT_NEW_UNIT},
                               {UI_SYSTEM_UNITPACK, Switch::TST_UISYS_UNITPACK, Notify::NT_NEW_FORMULA_UNIT},
                               {UI_SYSTEM_ITEMPACK, Switch::TST_UISYS_ITEMPACK, Notify::NT_NEW_ITEM},
                               {UI_SYSTEM_UNITLAB, Switch::TST_UISYS_UNITLAB, Notify::NT_NEW_ROOT_UNIT},
                               {UI_SYSTEM_ITEMLAB, Switch::TST_UISYS_ITEMLAB},
                               {UI_SYSTEM_RANK, Switch::TST_UISYS_RANK},
                               {UI_SYSTEM_CHAT, Switch::TST_UISYS_CHAT},
                               {UI_SYSTEM_CHALLENGE, Switch::TST_UISYS_CHALLENGE, Notify::NT_CHALLENGE_SHOP}};

// Gives a pointer into the constant table, so it stays valid and nobody owns it. Null means that
// the screen is not listed, which _isOpened takes as open and Init as having no news.
const Screen* FindScreen(UIType eType) {
  const auto* kFound = std::ranges::find(kScreens, eType, &Screen::eType);
  return kFound == std::end(kScreens) ? nullptr : kFound;
}

bool IsOpened(Switch::TutorialSwitchType eSwitch) { return Player().m_kAsset_Tutorial.GetTutorialSwitch(eSwitch); }

}  // namespace

// ---- Buttons

void UI_Com_MainMenu_SystemButton::Init(UI_Sys_MainMenu& kUISys) {
  // Kept for OnBtn_Select, which ignores presses as long as this is empty.
  m_kUISys = &kUISys;
  m_kImage_SystemIcon->sprite = UI_Helper::GetUISystemIcon(m_eUIType);
  m_kImage_SystemIcon->color = m_kImage_SystemIconBack->color = UT_ColorPlatte::Instance()->GetUISystemColor(m_eUIType);
  // The badge is optional. Icon and colours are set above this return, so a button without a badge
  // gets them too.
  if (!m_kCom_NewContentNotify) return;
  const Screen* kScreen = FindScreen(m_eUIType);
  UI_Com_NewContentNotify::EntryList kNews;
  if (kScreen && kScreen->eNews != Notify::NT_NONE) kNews.push_back({kScreen->eNews});
  m_kCom_NewContentNotify->SetData(std::move(kNews));
}

bool UI_Com_MainMenu_SystemButton::_isOpened() const {
  const Screen* kScreen = FindScreen(m_eUIType);
  return !kScreen || IsOpened(kScreen->eSwitch);
}

// The node's own on state is the only memory of the last answer. Whatever else switches the node
// off while the screen is open is undone in the next frame, with the opening animation played
// again.
void UI_Com_MainMenu_SystemButton::frame() {
  const bool bOpened = _isOpened();
  if (bOpened == m_kUINode->object().on()) return;
  UI_Helper::SetActive(m_kUINode, bOpened);
  if (!bOpened) return;
  PlayAnimation(AnimationName::UI_MAXIMIZE, 0);
  // Has to follow PlayAnimation, which stops this emitter first. The other way round the effect
  // would be cut off at once.
  if (m_kNativeGfx_ShowSystem) m_kNativeGfx_ShowSystem->play();
}

// Gives 0.1 for a button that is on and 0 for one that is off, so a caller that adds up the
// results leaves no gap for hidden buttons. The figure is shorter than the tween, which is given
// 0.5 seconds. Names other than minimise and maximise still stop the emitter, but move nothing.
float UI_Com_MainMenu_SystemButton::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (m_kNativeGfx_ShowSystem) m_kNativeGfx_ShowSystem->stop();
  if (eAnimationName != AnimationName::UI_MINIMIZE && eAnimationName != AnimationName::UI_MAXIMIZE) return 0;
  UI_Helper::Tween_ScaleYAnim_Default(this, eAnimationName == AnimationName::UI_MINIMIZE, 0.5f, fDelay);
  return m_kUINode->object().on() ? 0.1f : 0;
}

void UI_Com_MainMenu_SystemButton::OnBtn_Select() {
  if (!m_kUISys || !m_kUISys->IsMaxmize()) return;
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_1);
  // The chat button opens no screen of the game. It shows the community when the service is both
  // initialised and enabled, and otherwise pushes a warning for the player.
  if (m_eUIType != UI_SYSTEM_CHAT) {
    UI_Manager::Instance()->ShowUISystem(m_eUIType);
    return;
  }
  SDK_Utility_KTPlay& kCommunity = *SDK_UtilityManager::Instance()->m_kSDK_KTPlay;
  if (kCommunity.IsInit() && kCommunity.KTPlayEnable()) return kCommunity.ShowKTPlay();
  LC_MessageManager::Instance()->PushMessage(LC_MessageManager::MT_WARNING,
                                             "The community is not available on this system");
}

// ---- Sketch book

void UI_Com_MainMenu_SketchBook::Init(UI_Sys_MainMenu& kUISys) {
  m_kUISys = &kUISys;
  // The switch is looked up when this timer expires and not in each frame, so the book can appear
  // a little after the tutorial has opened it.
  m_kTimer_Update.Init(1);
  if (m_kNativeGfx_ShowSystem) m_kNativeGfx_ShowSystem->stop();
  // Stays quiet until PlayCorner starts it with UI_SHOW.
  m_kNativeGfx_Idle->stop();
}

void UI_Com_MainMenu_SketchBook::frame() {
  if (m_kTimer_Update.IsExpire()) _refresh();
}

void UI_Com_MainMenu_SketchBook::_refresh() {
  const bool bOpened = IsOpened(Switch::TST_UISYS_SKETCHBOOK);
  if (bOpened == m_kUINode->object().on()) return;
  UI_Helper::SetActive(m_kUINode, bOpened);
  if (!bOpened) return;
  PlayAnimation(AnimationName::UI_SHOW, 0);
  // PlayAnimation leaves this emitter alone here, unlike the one of a system button, so the order
  // of these two calls does not matter.
  if (m_kNativeGfx_ShowSystem) m_kNativeGfx_ShowSystem->play();
}

namespace {

// The pop of a corner of the menu that glitters while it stands.
bool PlayCorner(UI_Node kNode, Emitter& kIdle, AnimationName eAnimationName, float fShowSeconds, float fHideSeconds,
                float fDelay) {
  const bool bShow = eAnimationName == AnimationName::UI_SHOW;
  // False tells the caller that nothing was touched, and the caller then reports 0 seconds.
  if (!bShow && eAnimationName != AnimationName::UI_HIDE) return false;
  UI_Helper::Tween_ScaleYAnim_Default(kNode, !bShow, bShow ? fShowSeconds : fHideSeconds, fDelay);
  if (bShow) kIdle.play();
  else kIdle.stop();
  return true;
}

}  // namespace

float UI_Com_MainMenu_SketchBook::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  // Reports 0.1 although the tween is given 0.3 seconds, so what is timed by the result may start
  // while the book is still moving.
  return PlayCorner(m_kUINode, *m_kNativeGfx_Idle, eAnimationName, 0.3f, 0.3f, fDelay) ? 0.1f : 0;
}

void UI_Com_MainMenu_SketchBook::OnBtn_Select() {
  if (!m_kUISys || !m_kUISys->IsMaxmize()) return;
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_1);
  UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_SKETCHBOOK);
}

// ---- Camera

void UI_Com_MainMenu_CameraRotator::Init() {
  m_kTimer_Update.Init(0.1f);
  // This tilt is set once. Later refreshes turn only m_kNode_Cube.
  m_kNode_Avatar->setRotation(fromAngles({30, 0, 0}));
  m_kNativeGfx_Idle->stop();
  // Counting from now keeps the first tenth of a second without a step sound.
  m_fLastPlaySFXTime = UT_TimeManager::ProcessTime();
  _refresh();
}

void UI_Com_MainMenu_CameraRotator::frame() {
  if (m_kTimer_Update.IsExpire()) _refresh();
}

void UI_Com_MainMenu_CameraRotator::_refresh() {
  const RD_Camera* kCamera = LC_WorldManager::Instance()->m_kGameCamera;
  // Without a camera the sphere keeps the rotation it had.
  if (!kCamera) return;
  const float fFarthest = kCamera->MaxDistance;
  // 0 at the farthest distance, rising towards 1 as the distance falls to 0. With MaxDistance 100
  // and Distance 25 it is 75 / 100 = 0.75, which turns the cube 270 degrees about x. A MaxDistance
  // of 0 would divide by zero, so it counts as 0.
  const float fNearness = fFarthest == 0 ? 0 : (fFarthest - kCamera->Distance) / fFarthest;
  // Only the camera's y angle is taken over, not its tilt. The order of the factors matters, as
  // rotations about different axes do not commute.
  m_kNode_Cube->setRotation(fromAngles({0, kCamera->object().worldRotation().angles().y, 0}) *
                            fromAngles({fNearness * 360, 0, 0}));
}

void UI_Com_MainMenu_CameraRotator::pointer(PointerEvent::Kind eKind, PointerEvent& kEvent) {
  // kinds() asks for the start of a drag as well, but only the movement itself does something.
  if (eKind == PointerEvent::Drag) OnDrag(kEvent);
}

void UI_Com_MainMenu_CameraRotator::OnDrag(const PointerEvent& kEvent) {
  const RD_Camera* kCamera = LC_WorldManager::Instance()->m_kGameCamera;
  auto* kController = kCamera ? kCamera->object().find<RD_CameraController_RTS>() : nullptr;
  if (!kController) return;
  // One event either zooms or turns, never both: the larger part of the movement decides, and a
  // tie turns. A movement of (5, -8) zooms by -8, one of (5, 5) turns by 5.
  if (std::abs(kEvent.movement.y) > std::abs(kEvent.movement.x)) kController->ZoomCamera(kEvent.movement.y);
  else kController->RotateCamera(kEvent.movement.x);
  // Drag events can come in each frame. The step sound is held to one in a tenth of a second,
  // while the camera follows every event.
  if (const double fNow = UT_TimeManager::ProcessTime(); fNow > m_fLastPlaySFXTime + 0.1f) {
    PlayEffectSound("UE_Slider_Step");
    m_fLastPlaySFXTime = fNow;
  }
  // Lets the sphere follow the finger at once instead of waiting for the timer.
  _refresh();
}

float UI_Com_MainMenu_CameraRotator::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  return PlayCorner(m_kUINode, *m_kNativeGfx_Idle, eAnimationName, 0.3f, 0.2f, fDelay) ? 0.1f : 0;
}

// ---- Unread messages

void UI_Com_MainMenu_ChatNewMsgTip::Init() {
  // The tip starts hidden, and stays so when the service can't be used.
  _onUnreadMessageChanged(false);
  const SDK_UtilityManager& kServices = *SDK_UtilityManager::Instance();
  if (!kServices.CanUseKTPlay()) return;
  // The service keeps this callback, so it holds a Ref and tests it at each call instead of
  // relying on a bare this.
  kServices.m_kSDK_KTPlay->RegisterUnreadMessageChanged(
    [kSelf = Ref<UI_Com_MainMenu_ChatNewMsgTip>(this)](bool bHaveUnread) {
      if (kSelf) kSelf->_onUnreadMessageChanged(bHaveUnread);
    });
}

void UI_Com_MainMenu_ChatNewMsgTip::_onUnreadMessageChanged(bool bHaveUnread) {
  UI_Helper::SetActive(m_kMainNode, bHaveUnread);
  if (bHaveUnread) m_kContent->text = "You have new unread message.";
}
