/*
 * Runs the pages of the tutorial: a guide who speaks line by line, and signs that close in on
 * something in another screen. For a sign, SetData stores the target and drops the last one;
 * frame() then searches by path, lets _isTarget accept or refuse the object, starts the closing
 * motion and keeps the sign in place. The hand page uses _isTarget to join the real button's click
 * event, and _closedIn to let the hand be pressed. Init has to come before SetData and Hide of the
 * sign pages, since both use the overlay.
 */
#include "ui/framework/shell/tutorial_pages.h"

#include "core/debug/debug.h"
#include "core/shared/time_manager.h"
#include "maps/world/world_manager.h"
#include "platform/ground/description/class_registration.h"
#include "platform/picture/camera.h"
#include "playerdata/tutorials/tutorial_steps.h"
#include "presentation/camera/camera.h"
#include "presentation/render_helper.h"
#include "ui/framework/sfx_helper.h"
#include "ui/framework/shell/interface_model.h"
#include "ui/framework/shell/tutorial.h"
#include "ui/framework/ui_helper.h"
#include "ui/framework/widgets/custom_button.h"

using namespace platform;

PLATFORM_CLASS(UI_Page_Tutorial_Base)
PLATFORM_CLASS(UI_Page_Tutorial_Guid)
PLATFORM_CLASS(UI_Page_Tutorial_Target)
PLATFORM_CLASS(UI_Page_Tutorial_ClickBtn)
PLATFORM_CLASS(UI_Page_Tutorial_Focus)

namespace {

struct GuidModel {
  int eType;
  const char* kResName;
  Vec3 kCameraPos, kCameraRot;
};
constexpr GuidModel GUID_MODELS[] = {
  {LC_TutorialStep_Guid::GMT_BAT, "UI_Character_Bat", {0, 0.73f, -4.37f}, {}},
  {LC_TutorialStep_Guid::GMT_WIZARD, "UI_Character_Wizard", {0, 1.66f, -7.049f}, {6.36f, 0, 0}}};

constexpr float SECONDS_OF_A_LINE = 0.5f;  // at least: taps come twice
constexpr Vec2 FARTHEST_SIGN{3000, 3000};

Vec2 PointOf(const SceneObject& kTarget, UISpaceType eSpaceType) {
  const Vec3 kPlace = kTarget.worldPosition();
  const LC_WorldManager* kWorld = LC_WorldManager::Instance();
  const Camera* kCamera = nullptr;
  if (eSpaceType == UST_UICAMERA && kWorld) kCamera = kWorld->m_kUICamera;
  else if (eSpaceType == UST_WORLDCAMERA && kWorld) kCamera = kWorld->m_kGameCamera->m_kCameraComponent;
  else if (eSpaceType != UST_UIDEFAULT) GS_Debug::LogError("Unkonw UISpaceType ", static_cast<int>(eSpaceType));
  // With no camera, as in the default space, the world position is already taken as the screen
  // point.
  const Vec3 kPoint = kCamera ? kCamera->toScreen(kPlace) : kPlace;
  return {kPoint.x, kPoint.y};
}

}  // namespace

void UI_Page_Tutorial_Base::Init(UI_Sys_Tutorial& kOwner) { m_kUISys = kOwner; }
void UI_Page_Tutorial_Base::Show() { UI_Helper::SetActive(this, true); }
void UI_Page_Tutorial_Base::Hide() { UI_Helper::SetActive(this, false); }

// ---- The guide

void UI_Page_Tutorial_Guid::SetData(int eGuidModelType, const std::vector<GuidTalkContentEntry>& kTalkContentList,
                                    std::function<void()> kEndTalkAction) {
  m_kModel.Release();
  _loadModel(eGuidModelType);
  m_kGuidTalkContentEntries = kTalkContentList;
  m_kEndTalkAction = std::move(kEndTalkAction);
  // _nextLine counts up before it reads, so the first line shown is 0.
  m_iTalkContentIndex = -1;
  _nextLine();
}

void UI_Page_Tutorial_Guid::_nextLine() {
  m_fLastTalkTime = UT_TimeManager::ProcessTime();
  if (++m_iTalkContentIndex >= static_cast<int>(m_kGuidTalkContentEntries.size())) {
    // Runs a copy: the action may start another talk, and SetData would then replace the stored
    // function while it is running.
    if (const auto kEnd = m_kEndTalkAction) kEnd();
    return;
  }
  const GuidTalkContentEntry& kLine = m_kGuidTalkContentEntries[m_iTalkContentIndex];
  m_kUINode->place = {kLine.m_kGuidPos.x, kLine.m_kGuidPos.y, 0};
  for (const auto& kBubble : m_kComs_TalkBubble) {
    // Bubbles are matched by their id, not by their place in the list; the others are switched
    // off, so the bubble of the previous line disappears here.
    const bool bSpeaks = kBubble->m_iBubbleID == kLine.m_iBubbleIndex;
    UI_Helper::SetActive(kBubble, bSpeaks);
    if (!bSpeaks) continue;
    kBubble->SetData(kLine.m_kTalkContent);
    UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_3);
  }
}

void UI_Page_Tutorial_Guid::OnBtn_Mask() {
  // A line shown at 10.0 ignores taps until 10.5, so a doubled tap cannot skip it.
  if (UT_TimeManager::ProcessTime() < m_fLastTalkTime + SECONDS_OF_A_LINE) return;
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_1);
  _nextLine();
}

// An unknown one speaks unseen: without its lines the player could never go on.
void UI_Page_Tutorial_Guid::_loadModel(int eGuidModelType) {
  for (const GuidModel& kModel : GUID_MODELS) {
    if (kModel.eType != eGuidModelType) continue;
    // The callback may keep a reference to the table entry, because the table lives as long as the
    // program.
    m_kModel.Load(*this, kModel.kResName, [this, &kModel](SceneObject* kObject) {
      _onModelLoaded(kObject, kModel.kCameraPos, kModel.kCameraRot);
    });
    return;
  }
  GS_Debug::LogError("Unknow Guid Model ", eGuidModelType);
}

void UI_Page_Tutorial_Guid::_onModelLoaded(SceneObject* kModel, Vec3 kCameraPos, Vec3 kCameraRot) {
  if (!kModel) return;
  // The page may have been hidden while the model was loading; it is given back instead of being
  // set up for nobody.
  if (!IsVisible()) return m_kModel.Release();
  RD_Helper::ResetRTModel(*kModel, kCameraPos, kCameraRot);
  kModel->setRotation(fromAngles({0, -180, 0}));
  if (UI_RDAnimator* kAnimator = kModel->find<UI_RDAnimator>()) kAnimator->Init();
}

void UI_Page_Tutorial_Guid::Hide() {
  m_kModel.Release();
  UI_Page_Tutorial_Base::Hide();
}

// ---- Signs on targets

void UI_Page_Tutorial_Target::_lookFor(const LC_TutorialOverlay::Target& kTarget) {
  m_kTarget = kTarget;
  _loseTarget();
}

void UI_Page_Tutorial_Target::_loseTarget() {
  m_kFound = nullptr;
  m_kUISys->DisableSoftMask();
  killMotions(_sign());
  UI_Helper::SetActive(_sign(), false);
}

void UI_Page_Tutorial_Target::Hide() {
  m_kUISys->DisableSoftMask();
  UI_Page_Tutorial_Base::Hide();
}

void UI_Page_Tutorial_Target::frame() {
  if (!m_kFound || !m_kFound->onInScene()) {  // one that is off may lie in its pool, and serve another next
    // The sign is on only while a target is held, so the cleaning up is done once and not in each
    // frame of the search.
    if (_sign().object().on()) _loseTarget();
    SceneObject* kObject = m_kTarget.kPath.empty() ? nullptr : findObject(m_kTarget.kPath);
    // An object that is there but refused, such as one without a button for the hand, counts as
    // not found and is tried again in the next frame.
    if (!kObject || !_isTarget(*kObject)) return;
    m_kFound = kObject;
    _closeIn();
  }
  // Worked out anew each frame, which is what keeps the sign on a moving target.
  const Vec2 kPoint = PointOf(*m_kFound, m_kTarget.eSpaceType) + m_kTarget.kOffset;
  _sign().place = {kPoint.x, kPoint.y, 0};
}

void UI_Page_Tutorial_Target::_closeIn() {
  WidgetRect& kSign = _sign();
  UI_Helper::SetActive(kSign, true);
  m_kUISys->EnableSoftMask(kSign);
  // A closing motion left from before would pull at the size together with the new one.
  killMotions(kSign);
  // Starts far larger than the target, so that the sign shrinks onto it within the second that
  // follows.
  kSign.setSize(FARTHEST_SIGN);
  extentTo(kSign, m_kTarget.kSize, 1).ease(Ease::OutSine).whenDone([this] { _closedIn(); });
}

// ---- The hand

void UI_Page_Tutorial_ClickBtn::SetData(const LC_TutorialOverlay::Target& kTarget, std::function<void()> kClickAction) {
  // Before the new action is stored, so that the previous button can no longer set off the new
  // step.
  _leaveButton();
  m_kClickAction = std::move(kClickAction);
  _lookFor(kTarget);
}

// Near an edge of the screen the hand comes from the other side.
void UI_Page_Tutorial_ClickBtn::frame() {
  constexpr float ROOM_FOR_HAND = 140;
  UI_Page_Tutorial_Target::frame();
  const Vec3 kPlace = _sign().place;
  // On a page 1920 wide, a sign at x 1800 is past 1920 - 140 = 1780 and turns the hand over
  // sideways; at y 100, less than 140, it is turned upside down as well.
  const bool bFromLeft = kPlace.x > rectOf(object())->size().x - ROOM_FOR_HAND, bFromAbove = kPlace.y < ROOM_FOR_HAND;
  m_kNode_Mirror->setScale({bFromLeft ? -1.0f : 1.0f, bFromAbove ? -1.0f : 1.0f, 1});
}

WidgetRect& UI_Page_Tutorial_ClickBtn::_sign() const { return *rectOf(m_kBtn_Hand->object()); }

bool UI_Page_Tutorial_ClickBtn::_isTarget(SceneObject& kObject) {
  PushButton* kButton = kObject.find<PushButton>();
  if (!kButton) return false;
  auto* kCustomButton = dynamic_cast<UI_Com_CustomButton*>(kButton);
  // Must come before the hand's event is replaced: the listener's id means something only in the
  // event it was added to.
  _leaveButton();
  m_kBtn_Hand->clicked = kCustomButton ? kCustomButton->onButtonClick() : kButton->clicked;
  // Stays so until _closedIn, so the hand takes no press while the sign is still shrinking.
  m_kBtn_Hand->pressable = false;
  m_iClickListener = m_kBtn_Hand->clicked->add([this] {
    // A copy again, as the action may call SetData, which replaces the stored function.
    if (const auto kAction = m_kClickAction) kAction();
  });
  return true;
}

// Only the step's own listener goes: the button keeps what others hear from it.
void UI_Page_Tutorial_ClickBtn::_leaveButton() {
  // An id of 0 means that nothing is registered, so repeated calls do no harm.
  if (m_iClickListener) m_kBtn_Hand->clicked->remove(m_iClickListener);
  m_iClickListener = 0;
}

void UI_Page_Tutorial_ClickBtn::Hide() {
  _leaveButton();
  UI_Page_Tutorial_Target::Hide();
}

// ---- The frame

void UI_Page_Tutorial_Focus::SetData(const LC_TutorialOverlay::Target& kTarget) { _lookFor(kTarget); }
