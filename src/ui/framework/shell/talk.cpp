/*
 * Runs one conversation from a talk file. OnShow clears what the last talk left and takes over the
 * screen; Init must follow it, since OnShow also drops the delegate. Init reads the file, picks
 * the state machine it names and sends "Start". From then on the machine drives: its actions call
 * TalkBubble_Prepare, TalkBubble and TalkEnd, and the answers go back to it as events. Ending goes
 * through _leave, which hides the screen and then calls the delegate.
 */
#include "ui/framework/shell/talk.h"

#include "core/debug/debug.h"
#include "core/pools/prefab_pool_manager.h"
#include "maps/scenes/scene_manager.h"
#include "platform/ground/description/class_registration.h"
#include "presentation/audio/bgm_manager.h"
#include "ui/framework/screen_motions.h"
#include "ui/framework/shell/interface_model.h"
#include "ui/framework/shell/top_bar.h"
#include "ui/framework/ui_manager.h"

using namespace platform;

PLATFORM_CLASS(UI_Com_Talk_FSM)
PLATFORM_CLASS(UI_Sys_Talk)

namespace {

// Bubbles are hidden by moving them here, not by deactivating them; TalkBubble brings one back by
// giving it a place.
constexpr Vec3 OFF_SCREEN{-3000, 0, 0};

// On the main map a conversation has the screen for itself.
void ShowMapScreens(bool bShow) {
  if (LC_SceneManager::Instance()->GetCurrentShowSceneType() != LC_SceneManager::ST_MAIN_MAP) return;
  for (UIType eScreen : {UI_SYSTEM_MAINMENU, UI_SYSTEM_NOTIFY})
    UI_Helper::PlayUISystemAnimation(eScreen, bShow ? AnimationName::UI_MAXIMIZE : AnimationName::UI_MINIMIZE, 0);
  if (bShow) UI_Helper::PlayUISystemAnimation(UI_SYSTEM_TOPBAR, AnimationName::UI_SHOW, 0);
  else UI_Helper::PlayUITopBarShowTypeAnim(UI_Sys_TopBar::ST_NONE, 0);
}

}  // namespace

// ---- The state machine

void UI_Com_Talk_FSM::Init(int iStartTalkContentID, int iMaxTalkContentID,
                           const std::vector<UT_FSM_VariableEntry>& kVariableList) {
  m_kFSM->setInt("Config_TalkContentID_Start", iStartTalkContentID);
  // The file's own variables are set after the two limits, so an entry of the same name would
  // replace a limit.
  m_kFSM->setInt("Config_TalkContentID_Max", iMaxTalkContentID);
  for (const UT_FSM_VariableEntry& kVariable : kVariableList) SetVariableToFSM(kVariable);
}

// ---- From the first to the last moment

void UI_Sys_Talk::OnShow() {
  UI_Base::OnShow();
  UI_Helper::InitCameraSpaceUI(this);
  m_kDelegate_OnTalkEnd = nullptr;
  m_kCurrentTalkFSM = nullptr;
  m_kTalk = {};
  HideAllBubble();
  ShowMapScreens(false);
  PlayAnimation(AnimationName::UI_SHOW, 0);
  AD_BGMManager::Instance()->SetBGMScene(AD_BGMManager::BST_STORY);
}

void UI_Sys_Talk::Init(int iTalkID, delegate_OnTalkEnd kDelegate) {
  m_kDelegate_OnTalkEnd = std::move(kDelegate);
  m_kTalk = {};
  // The ID is stored before the file is read, so that _leave can hand it to the delegate even when
  // reading fails.
  m_kTalk.m_iTalkID = iTalkID;
  for (const auto& kFSM : m_kComs_TalkFSM) UI_Helper::SetActive(kFSM, false);
  if (auto kTalk = _readFile(iTalkID)) m_kTalk = std::move(*kTalk);
  else return _leave();
  if (!_startFSM()) _leave();
}

std::optional<UI_TalkFile> UI_Sys_Talk::_readFile(int iTalkID) {
  const std::string kName = "Talk_" + std::to_string(iTalkID);
  const auto kFile = UT_PrefabPoolManager::Instance()->AllocShared<XmlFile>(PT_XML, kName);
  if (!kFile) {
    GS_Debug::LogError("Can't Open Talk File ", kName);
    return std::nullopt;
  }
  auto kTalk = UI_TalkFile::Read(kFile->root, iTalkID);
  if (!kTalk) GS_Debug::LogError("Talk File Error");
  return kTalk;
}

bool UI_Sys_Talk::_startFSM() {
  m_kCurrentTalkFSM = nullptr;
  // The loop doesn't stop at a match: if two machines share an ID, the last one in the list is
  // used.
  for (const auto& kFSM : m_kComs_TalkFSM)
    if (kFSM->m_iFSMID == m_kTalk.m_iTalkFSMID) m_kCurrentTalkFSM = kFSM;
  if (!m_kCurrentTalkFSM) {
    GS_Debug::LogError("Can't Find Talk FSM ", m_kTalk.m_iTalkFSMID);
    return false;
  }
  UI_Helper::SetActive(m_kCurrentTalkFSM, true);
  // The variables go in before "Start", so the machine can already rely on them in the first
  // transition it takes.
  m_kCurrentTalkFSM->Init(m_kTalk.m_iTalkContentID_Start, m_kTalk.m_iTalkContentID_Max, m_kTalk.m_kFSMVariableList);
  m_kCurrentTalkFSM->SendEventToFSM("Start");
  return true;
}

void UI_Sys_Talk::TalkEnd() {
  // The flag is up during the fade-in as well as the fade-out, so a talk that asks to end within
  // its first second is not ended by that call.
  if (!m_bIsPlayAnimation) PlayAnimation(AnimationName::UI_HIDE, 0);
}

float UI_Sys_Talk::PlayAnimation(AnimationName eAnimationName, float) {
  if (eAnimationName == AnimationName::UI_SHOW) {
    m_bIsPlayAnimation = true;
    FadeIn(*m_kCanvasGroup, 1).whenDone([this] { m_bIsPlayAnimation = false; });
    return 0.5f;
  }
  if (eAnimationName != AnimationName::UI_HIDE) return 0;
  // With a delegate the screen leaves at once, without a fade, and the delegate decides what comes
  // next. Without one it fades out for a second and leaves when that is done.
  if (m_kDelegate_OnTalkEnd) {
    _leave();
  } else {
    m_bIsPlayAnimation = true;
    FadeOut(*m_kCanvasGroup, 1).whenDone([this] { _leave(); });
  }
  return 0;
}

// The delegate may show this very screen again.
void UI_Sys_Talk::_leave() {
  killMotions(*m_kCanvasGroup);
  const int iTalkID = m_kTalk.m_iTalkID;
  // ID and delegate are taken into locals because hiding may unload this object, and no member is
  // touched afterwards. The member is emptied before the call, so a delegate that shows the screen
  // and calls Init again sets a fresh one that nothing here overwrites.
  const auto kDelegate = std::exchange(m_kDelegate_OnTalkEnd, nullptr);
  UI_Manager::Instance()->HideUISystem(UI_SYSTEM_TALK, true);
  if (kDelegate) kDelegate(iTalkID);
}

void UI_Sys_Talk::OnHide() {
  for (const auto& kFSM : m_kComs_TalkFSM) UI_Helper::SetActive(kFSM, false);
  // Models that the machine has put below m_kTempNode and not given back itself return to the pool
  // here, so a talk may end at any point of its script.
  for (const UI_RDAnimator* kModel : m_kTempNode->findBelow<UI_RDAnimator>())
    UT_PrefabPoolManager::Instance()->Dealloc(PT_MODEL, &kModel->object());
  ShowMapScreens(true);
  AD_BGMManager::Instance()->SetBGMScene(AD_BGMManager::BST_NONE);
  UI_Base::OnHide();
}

// ---- What the state machine asks for

void UI_Sys_Talk::SendEventToCurrentFSM(const std::string& kEvent) {
  if (m_kCurrentTalkFSM) m_kCurrentTalkFSM->SendEventToFSM(kEvent);
}

void UI_Sys_Talk::TalkBubble_Prepare(int iTalkContentID) {
  HideAllBubble();
  if (!m_kCurrentTalkFSM) return;
  if (iTalkContentID > m_kTalk.m_iTalkContentID_Max) return SendEventToCurrentFSM("EndTalk");
  const auto kVariables = m_kTalk.m_kTalkLocalVariableMap.find(iTalkContentID);
  // The line's variables are set before its event is sent, because the event may trigger a
  // transition that reads them.
  if (kVariables != m_kTalk.m_kTalkLocalVariableMap.end())
    for (const UT_FSM_VariableEntry& kVariable : kVariables->second) m_kCurrentTalkFSM->SetVariableToFSM(kVariable);
  const auto kEvent = m_kTalk.m_kTalkEventMap.find(iTalkContentID);
  SendEventToCurrentFSM(kEvent == m_kTalk.m_kTalkEventMap.end() ? "ContinueTalk" : kEvent->second);
}

// Looks up the line, then the first bubble with its ID, moves that bubble into place and restarts
// its pop-in. Other bubbles stay where they are, so several can be seen together until
// HideAllBubble or the next prepare. An unknown line or bubble is only logged; the machine gets no
// event for it.
void UI_Sys_Talk::TalkBubble(int iTalkContentID) {
  if (!m_kCurrentTalkFSM) return GS_Debug::LogError("Can't Find Talk TSM ", iTalkContentID);
  const auto kLine = m_kTalk.m_kTalkContentMap.find(iTalkContentID);
  if (kLine == m_kTalk.m_kTalkContentMap.end()) return GS_Debug::LogError("Can't Find Talk Content ", iTalkContentID);
  const auto& [iBubbleID, kPlace, kText] = kLine->second;
  for (const auto& kBubble : m_kComs_TalkBubble) {
    if (kBubble->m_iBubbleID != iBubbleID) continue;
    kBubble->m_kRectTransform->place = {kPlace.x, kPlace.y, 0};
    kBubble->SetData(kText);
    return UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_3);
  }
  GS_Debug::LogError("Can'f Find Bubble ", iBubbleID);
}

void UI_Sys_Talk::HideAllBubble() {
  for (const auto& kBubble : m_kComs_TalkBubble) kBubble->m_kRectTransform->place = OFF_SCREEN;
}
