/*
 * Builds a tutorial object for each listed ID that the player's record does not mark as complete,
 * then moves at most one of them on per Update. Init comes first, then LoadDataFromAsset, then
 * Update again and again. When the running tutorial ends, its completion goes into the record and
 * the list is searched from the front for the next that can start. Finished tutorials stay in the
 * list and are skipped by their own flag or by the record. The questions about scenes and screens
 * read other managers and change nothing here.
 */
#include "playerdata/tutorials/tutorial_manager.h"

#include "core/helpers/manager.h"
#include "core/shared/time_manager.h"
#include "maps/logic/map_logic_base.h"
#include "maps/scenes/scene_manager.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/messages/screen_calls.h"
#include "playerdata/records/asset_manager.h"
#include "playerdata/tutorials/guided.h"
#include "ui/framework/ui_manager.h"

#include <algorithm>

PLATFORM_CLASS(LC_TutorialManager)

namespace {

// The order is the priority: if 10001 and 20001 can both start, 10001 does.
constexpr int TUTORIALS[] = {10001, 10002, 10003, 10004, 10005, 10006, 10007, 10008, 10009,
                             10010, 10011, 10012, 20001, 20002, 20003, 20004, 20005};
constexpr float SECONDS_AFTER_SHOWING = 2;

LC_Asset_Tutorial& Record() { return Player().m_kAsset_Tutorial; }

// ID 10001 gets the script "Lua_Tutorial_10001.lua".
std::shared_ptr<LC_Tutorial_Base> Create(int iTutorialID) {
  return std::make_shared<LC_Tutorial_Base>(iTutorialID, "Lua_Tutorial_" + std::to_string(iTutorialID) + ".lua");
}

// A scene shown since process time 10 passes from 12 on. Without a scene manager the answer is no.
bool IsShownForAWhile(LC_SceneManager::SceneType eSceneType) {
  const LC_SceneManager* kScenes = LC_SceneManager::Instance();
  return kScenes && kScenes->GetCurrentShowSceneType() == eSceneType &&
         UT_TimeManager::ProcessTime() >= kScenes->GetCurrentShowSceneTime() + SECONDS_AFTER_SHOWING;
}

}  // namespace

// Goes by the visible overlay, not by the running tutorial, so it can be false while a tutorial
// runs.
bool IsPlayerGuided() { return UI_Manager::Instance() && UI_Manager::Instance()->IsShowUISystem(UI_SYSTEM_TUTORIAL); }

LC_TutorialManager* LC_TutorialManager::Instance() { return TheManager<LC_TutorialManager>(); }

void LC_TutorialManager::Init() {
  m_kTutorialList.clear();
  m_kCurrentRunningTutorial = nullptr;
  m_bLoaded = false;
}

void LC_TutorialManager::LoadDataFromAsset() {
  if (m_bLoaded) return;
  m_kTutorialList.clear();
  for (int iTutorialID : TUTORIALS)
    if (!Record().IsTutorialComplete(iTutorialID)) m_kTutorialList.push_back(Create(iTutorialID));
  m_bLoaded = true;
}

void LC_TutorialManager::Update() {
  // The copied pointer keeps the tutorial alive during its own update, since a script may call
  // Debug_RewindTutorial, which drops it from both the list and the member.
  if (const auto kRunning = m_kCurrentRunningTutorial) {
    // An unfinished tutorial blocks the others only while it is still the current one. If the call
    // cleared it, the search below runs in the same frame.
    if (kRunning->UpdateTutorial()) _finish(*kRunning);
    else if (m_kCurrentRunningTutorial == kRunning) return;
  }
  _startNextTutorial();
}

void LC_TutorialManager::_finish(LC_Tutorial_Base& kTutorial) {
  kTutorial.CompleteTutorial();
  Record().SetTutorialComplete(kTutorial.TutorialID(), true);
  m_kCurrentRunningTutorial = nullptr;
}

// The record may have been filled by a server after the list was built, and a script may change the list.
void LC_TutorialManager::_startNextTutorial() {
  // Index and size are read afresh each round because a script may erase and append entries during
  // CanStartTutorial, which would invalidate iterators.
  for (size_t i = 0; i < m_kTutorialList.size(); ++i) {
    const auto kTutorial = m_kTutorialList[i];
    if (kTutorial->IsComplete() || Record().IsTutorialComplete(kTutorial->TutorialID())) continue;
    if (!kTutorial->CanStartTutorial()) continue;
    // Set before the start, so that a script asking for the running ID sees this one, and so that
    // clearing it during StartTutorial is not overwritten afterwards.
    m_kCurrentRunningTutorial = kTutorial;
    kTutorial->StartTutorial();
    return;
  }
}

int LC_TutorialManager::GetCurrentRunningTutorialID() const {
  return m_kCurrentRunningTutorial ? m_kCurrentRunningTutorial->TutorialID() : 0;
}

bool LC_TutorialManager::IsTutorialComplete(int iTutorialID) const {
  const auto kTutorial = FindTutorial(iTutorialID);
  return Record().IsTutorialComplete(iTutorialID) || (kTutorial && kTutorial->IsComplete());
}

// Gives null for an unknown ID and also for a tutorial that was already complete when the list was
// built.
std::shared_ptr<LC_Tutorial_Base> LC_TutorialManager::FindTutorial(int iTutorialID) const {
  const auto it = std::find_if(m_kTutorialList.begin(), m_kTutorialList.end(),
                               [=](const auto& kTutorial) { return kTutorial->TutorialID() == iTutorialID; });
  return it == m_kTutorialList.end() ? nullptr : *it;
}

void LC_TutorialManager::Debug_CompleteTutorial(int iTutorialID) {
  const auto kTutorial = FindTutorial(iTutorialID);
  if (!kTutorial) return;
  if (m_kCurrentRunningTutorial == kTutorial) m_kCurrentRunningTutorial = nullptr;
  kTutorial->SetIsComplete(true);
  kTutorial->CompleteTutorial();
  Record().SetTutorialComplete(iTutorialID, true);
  if (UI_Manager* kScreens = UI_Manager::Instance()) kScreens->HideUISystem(UI_SYSTEM_TUTORIAL, false);
}

// Replaces the tutorial by a fresh object at the end of the list, where it has the lowest
// priority: rewinding 10001 in 10001, 10002, 10003 gives 10002, 10003, 10001. An ID without an
// object is left alone.
void LC_TutorialManager::Debug_RewindTutorial(int iTutorialID) {
  const auto kTutorial = FindTutorial(iTutorialID);
  if (!kTutorial) return;
  if (m_kCurrentRunningTutorial == kTutorial) m_kCurrentRunningTutorial = nullptr;
  kTutorial->ReloadTutorial();
  kTutorial->RewindTutorial();
  std::erase(m_kTutorialList, kTutorial);
  m_kTutorialList.push_back(Create(iTutorialID));
  Record().SetTutorialComplete(iTutorialID, false);
}

bool LC_TutorialManager::CanStartTutorialInWorld() const { return IsShownForAWhile(LC_SceneManager::ST_MAIN_MAP); }

bool LC_TutorialManager::CanStartTutorialInWorldMainUI() const {
  return CanStartTutorialInWorld() && LC_ScreenCalls::Instance().IsMainMenuMaximised();
}

bool LC_TutorialManager::CanStartTutorialInFight() const { return IsShownForAWhile(LC_SceneManager::ST_WORLD_AREA); }

bool LC_TutorialManager::CanStartTutorialInFightMainUI() const {
  return CanStartTutorialInFight() && LC_ScreenCalls::Instance().IsFightBriefClosed();
}

bool LC_TutorialManager::IsInStoryMapLogic(int iWorldAreaID) const {
  const LC_SceneManager* kScenes = LC_SceneManager::Instance();
  const LC_MapLogicBase* kMapLogic = kScenes ? kScenes->GetCurrentShowSceneMapLogic() : nullptr;
  // A map logic implies a scene manager, so kScenes needs no second check.
  return kMapLogic && kScenes->GetCurrentShowSceneMapLogicType() == LC_Helper::MT_STORY &&
         kMapLogic->FightWorldAreaID() == iWorldAreaID;
}

std::string LC_TutorialManager::FindWorldAreaFullPath(int iWorldAreaID) const {
  const LC_SceneManager* kScenes = LC_SceneManager::Instance();
  const LC_MapLogicBase* kMapLogic = kScenes ? kScenes->GetCurrentShowSceneMapLogic() : nullptr;
  return kMapLogic ? kMapLogic->WorldAreaObjectPath(iWorldAreaID) : std::string();
}
