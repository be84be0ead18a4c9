/*
 * Each step goes from idle to holding when its Start succeeds, and from holding to ready when
 * MayFinish agrees or an overlay callback arrives. A failed Start leaves it idle. Steps that point
 * at a target give up after a time limit if the target is not found, so that they don't hold the
 * player forever. A step that needs the overlay cannot start without it, and ends if the overlay
 * vanishes while it waits.
 */
#include "playerdata/tutorials/tutorial_steps.h"

#include "core/debug/debug.h"
#include "core/shared/protocol_enums.h"
#include "core/shared/time_manager.h"
#include "maps/world/world_manager.h"
#include "platform/ground/description/class_registration.h"
#include "platform/widgets/visuals.h"
#include "playerdata/messages/message_manager.h"
#include "playerdata/messages/screen_calls.h"
#include "playerdata/records/asset_manager.h"
#include "presentation/camera/camera.h"
#include "ui/framework/ui_manager.h"

PLATFORM_CLASS(LC_TutorialStep_Base)
PLATFORM_CLASS(LC_TutorialStep_ClickBtn)
PLATFORM_CLASS(LC_TutorialStep_Drag)
PLATFORM_CLASS(LC_TutorialStep_Focus)
PLATFORM_CLASS(LC_TutorialStep_Guid)
PLATFORM_CLASS(LC_TutorialStep_HideUISys)
PLATFORM_CLASS(LC_TutorialStep_MoveCamera)
PLATFORM_CLASS(LC_TutorialStep_OpenUISys)
PLATFORM_CLASS(LC_TutorialStep_SetTutorialSwitch)
PLATFORM_CLASS(LC_TutorialStep_ShowUISys)
PLATFORM_CLASS(LC_TutorialStep_ShowUITalk)
PLATFORM_CLASS(LC_TutorialStep_Wait)
PLATFORM_CLASS(LC_TutorialStep_WaitTalk)
PLATFORM_ENUM(LC_TutorialStep_Guid::GuidModelType)

namespace {

// Both are compared with the seconds since the step's start.
constexpr float TARGET_SECONDS = 5, HIDE_SECONDS = 2;

LC_TutorialOverlay* Overlay() { return LC_ScreenCalls::Instance().TutorialOverlay(); }

// Those steps say so when the overlay is missing.
LC_TutorialOverlay* NeededOverlay() {
  LC_TutorialOverlay* kOverlay = Overlay();
  if (!kOverlay) GS_Debug::LogError("UI Sys Tutorial Not Show");
  return kOverlay;
}

void HidePage(LC_TutorialOverlay::PageType ePage) {
  if (LC_TutorialOverlay* kOverlay = Overlay()) kOverlay->HidePage(ePage);
}

bool IsLoaded(UIType eScreen) { return UI_Manager::Instance() && UI_Manager::Instance()->GetUISystem(eScreen); }

}  // namespace

// The state becomes SS_HOLD only after Start succeeds, so a callback that arrives while Start
// still runs is ignored by WhileWaiting.
bool LC_TutorialStep_Base::StartStepLogic() {
  m_fStepStartTime = UT_TimeManager::ProcessTime();
  if (!Start()) return false;
  m_eCurrentStepState = SS_HOLD;
  return true;
}

// Once a callback has called Finish, MayFinish is no longer asked.
void LC_TutorialStep_Base::UpdateStepLogic() {
  if (m_eCurrentStepState == SS_HOLD && MayFinish()) Finish();
}

// The subtraction is done in double and only the small difference becomes a float, so precision
// holds late in a long session.
float LC_TutorialStep_Base::SecondsSinceStart() const { return UT_TimeManager::ProcessTime() - m_fStepStartTime; }

std::function<void()> LC_TutorialStep_Base::WhileWaiting(std::function<void()> kAction) {
  // The callback may outlive the step. It must test kLife before it touches any member, because
  // the captured this may dangle by then.
  return [this, kLife = std::weak_ptr(m_kLife), kAction = std::move(kAction)] {
    if (!kLife.expired() && m_eCurrentStepState == SS_HOLD) kAction();
  };
}

bool LC_TutorialStep_ClickBtn::Start() {
  LC_TutorialOverlay* kOverlay = NeededOverlay();
  if (!kOverlay) return false;
  kOverlay->ShowClickBtn(
    {m_kClickBtnPath, m_eClickBtnUISpaceType, {m_fSizeDeltaX, m_fSizeDeltaY}, {m_fOffsetX, m_fOffsetY}},
    WhileWaiting([this] {
      // With a count of 3, the first two presses leave 2 and 1 and return; the third leaves 0 and
      // ends the step. A count of 0 also ends at the first press.
      if (--m_iClickCount > 0) return;
      // Finishing before hiding makes any further callback from the page ineffective.
      Finish();
      HidePage(LC_TutorialOverlay::PT_CLICKBTN);
    }));
  return true;
}

// The overlay takes every tap: waiting for a button that is gone, as after a battle's end, would lock the game.
bool LC_TutorialStep_ClickBtn::MayFinish() {
  if (!NeededOverlay()) return true;
  // The lookup runs only after five seconds. A button that is found then keeps the step waiting
  // without limit.
  if (SecondsSinceStart() <= TARGET_SECONDS || platform::findObject(m_kClickBtnPath)) return false;
  GS_Debug::LogWarning("Can't find button ", m_kClickBtnPath);
  HidePage(LC_TutorialOverlay::PT_CLICKBTN);
  return true;
}

bool LC_TutorialStep_Drag::Start() {
  LC_TutorialOverlay* kOverlay = Overlay();
  if (!kOverlay) return false;
  // The values follow the order of the DragPaths members: m_kFormNodePath fills both kFrom and
  // kFromNode, and m_kDropAreaPath becomes kTarget.
  kOverlay->ShowDrag({m_kDragNodeComPath, m_kDropAreaComPath, m_kFormNodePath, m_kFormNodePath, m_kToNodePath,
                      m_kDropAreaPath, m_iParam1});
  return true;
}

bool LC_TutorialStep_Drag::MayFinish() {
  const LC_TutorialOverlay* kOverlay = NeededOverlay();
  if (!kOverlay) return true;
  // A completed drag is checked first, so the time limit cannot turn it into an error.
  if (kOverlay->DragDone()) {
    HidePage(LC_TutorialOverlay::PT_DRAG);
    return true;
  }
  // Once everything is found the player has unlimited time; the limit covers only the search.
  if (kOverlay->DragFoundAll() || SecondsSinceStart() <= TARGET_SECONDS) return false;
  GS_Debug::LogError("Can't drag target node,force end tutorial.");
  return true;
}

bool LC_TutorialStep_Focus::Start() {
  LC_TutorialOverlay* kOverlay = NeededOverlay();
  if (!kOverlay) return false;
  kOverlay->ShowFocus({m_kFocusTargetPath,
                       m_eFocusTargetUISpaceType,
                       {m_fFocusAreaSizeDeltaX, m_fFocusAreaSizeDeltaY},
                       {m_fFocusAreaOffsetX, m_fFocusAreaOffsetY}});
  return true;
}

bool LC_TutorialStep_Focus::MayFinish() {
  const LC_TutorialOverlay* kOverlay = NeededOverlay();
  // Finding the target is enough, so this step does not wait for the player to act.
  if (!kOverlay || kOverlay->FocusFound()) return true;
  if (SecondsSinceStart() <= TARGET_SECONDS) return false;
  GS_Debug::LogError("Can't focus target ", m_kFocusTargetPath);
  return true;
}

void LC_TutorialStep_Guid::AddGuidTalkContentEntry(int iBubbleIndex, float fGuidPosX, float fGuidPosY,
                                                   const std::string& kTalkContent) {
  m_kTalkContentList.push_back({iBubbleIndex, {fGuidPosX, fGuidPosY}, kTalkContent});
}

bool LC_TutorialStep_Guid::Start() {
  LC_TutorialOverlay* kOverlay = NeededOverlay();
  if (!kOverlay) return false;
  kOverlay->ShowGuid(m_eGuidModelType, m_kTalkContentList, WhileWaiting([this] {
                       Finish();
                       HidePage(LC_TutorialOverlay::PT_GUID);
                     }));
  return true;
}

bool LC_TutorialStep_Guid::MayFinish() {
  if (!NeededOverlay()) return true;
  // While the overlay exists, a step with lines is ended by the callback alone. One without lines
  // ends at its first update.
  if (!m_kTalkContentList.empty()) return false;
  HidePage(LC_TutorialOverlay::PT_GUID);
  return true;
}

bool LC_TutorialStep_HideUISys::Start() {
  if (UI_Manager* kScreens = UI_Manager::Instance()) kScreens->HideUISystem(m_eUISysType, false);
  return true;
}

bool LC_TutorialStep_HideUISys::MayFinish() {
  const UI_Manager* kScreens = UI_Manager::Instance();
  // Ends once the screen is hidden, or after two seconds even if it is still shown.
  return !kScreens || !kScreens->IsShowUISystem(m_eUISysType) || SecondsSinceStart() > HIDE_SECONDS;
}

// A missing target fails the step, but a missing world or camera does not: the step then passes
// without moving anything.
bool LC_TutorialStep_MoveCamera::Start() {
  const platform::SceneObject* kTarget = platform::findObject(m_kLookAtTargetPath);
  if (!kTarget) {
    GS_Debug::LogError("Can't find look at obj ", m_kLookAtTargetPath);
    return false;
  }
  const LC_WorldManager* kWorld = LC_WorldManager::Instance();
  if (kWorld && kWorld->m_kGameCamera) kWorld->m_kGameCamera->JumpTo(kTarget->worldPosition(), false);
  return true;
}

bool LC_TutorialStep_OpenUISys::Start() {
  LC_MessageManager::Instance()->PushMessage(LC_MessageManager::MT_IMPORTANT_REWARD, "Unlock new system",
                                             UT_Helper::NewVec4Int(VT_UI_SYSTEM, m_eUISysType, 0, 0));
  return true;
}

bool LC_TutorialStep_OpenUISys::MayFinish() {
  // The half second gives the announcement time to appear; without it, a reward that is not yet on
  // screen would look like one already closed.
  return SecondsSinceStart() > 0.5f && !LC_ScreenCalls::Instance().IsImportantRewardShown();
}

bool LC_TutorialStep_SetTutorialSwitch::Start() {
  Player().m_kAsset_Tutorial.SetTutorialSwitch(m_eSwitchType, m_bSwitchValue);
  return true;
}

bool LC_TutorialStep_ShowUISys::Start() {
  UI_Manager* kScreens = UI_Manager::Instance();
  if (kScreens && kScreens->ShowUISystem(m_eUISysType)) return true;
  GS_Debug::LogError("Can't Show UI ", platform::enumText(m_eUISysType));
  return false;
}

// Only StartTalk decides whether the step starts; the result of showing the screen is not used.
bool LC_TutorialStep_ShowUITalk::Start() {
  if (UI_Manager* kScreens = UI_Manager::Instance()) kScreens->ShowUISystem(UI_SYSTEM_TALK);
  return LC_ScreenCalls::Instance().StartTalk(m_iTalkID);
}

// The talk screen must be gone from the manager, whereas LC_TutorialStep_WaitTalk is content when
// it is merely invisible.
bool LC_TutorialStep_ShowUITalk::MayFinish() { return !IsLoaded(UI_SYSTEM_TALK); }

// Without a shown mask the step still starts and simply waits for the talk to end.
bool LC_TutorialStep_WaitTalk::Start() {
  const LC_TutorialOverlay* kOverlay = Overlay();
  platform::Visual* kMask = kOverlay ? kOverlay->ShownSoftMask() : nullptr;
  if (!kMask) return true;
  m_kTargetMask = kMask;
  // Saved before the colour is overwritten, because EndStepLogic restores it.
  m_kTargetMaskColor = kMask->color;
  kMask->color = {0, 0, 0, 0};
  // Transparency alone would still leave the mask catching the taps meant for the talk.
  kMask->catchesPointer = platform::Catches::Never;
  return true;
}

bool LC_TutorialStep_WaitTalk::MayFinish() {
  const UI_Manager* kScreens = UI_Manager::Instance();
  const UI_Base* kTalk = kScreens ? kScreens->GetUISystem(UI_SYSTEM_TALK) : nullptr;
  return !kTalk || !kTalk->IsVisible();
}

void LC_TutorialStep_WaitTalk::EndStepLogic() {
  // The cast holds because Start stores nothing but a Visual here.
  auto* kMask = static_cast<platform::Visual*>(m_kTargetMask.get());
  const LC_TutorialOverlay* kOverlay = Overlay();
  // With no mask kept from Start, the one shown now is used and gets the default colour, opaque
  // black.
  if (!kMask && kOverlay) kMask = kOverlay->ShownSoftMask();
  if (!kMask) return;
  kMask->color = m_kTargetMaskColor;
  kMask->catchesPointer = platform::Catches::Always;
}
