/*
 * Passes the wishes and questions of the player's rules on to whichever screens are loaded. Orders
 * to an absent screen are dropped without a word, while each question has its own answer for that
 * case. The pop-ups for rewards are shown first and get their data afterwards.
 */
#include "ui/framework/screen_answers.h"

#include "ui/battle/hud/condition_brief.h"
#include "ui/battle/hud/map_logic_hud.h"
#include "ui/framework/shell/main_menu.h"
#include "ui/framework/shell/message.h"
#include "ui/framework/shell/talk.h"
#include "ui/framework/shell/top_bar.h"
#include "ui/framework/shell/tutorial.h"
#include "ui/framework/ui_manager.h"
#include "ui/meta/achievements/reward_list.h"
#include "ui/meta/unitpack/reward_formula.h"

void UI_ScreenAnswers::NotifyGameEvent(UIType eScreen, const LC_GameEvent& kEvent, bool bOnlyIfVisible) {
  UI_Base* kScreen = LoadedScreen<UI_Base>(eScreen);
  // A loaded but hidden screen gets the event too, unless bOnlyIfVisible is set.
  if (kScreen && (kScreen->IsVisible() || !bOnlyIfVisible)) kScreen->NotifyGameEvent(kEvent);
}

void UI_ScreenAnswers::HoldTopBarCash(float fSeconds) {
  if (auto* kBar = LoadedScreen<UI_Sys_TopBar>(UI_SYSTEM_TOPBAR)) kBar->LockAllCashSemaphore(fSeconds);
}

void UI_ScreenAnswers::ShowNewFormula(int iFormulaID) {
  if (UI_Manager* kScreens = UI_Manager::Instance()) kScreens->ShowUISystem(UI_SYSTEM_REWARD_FORMULA);
  // Looked up only after the showing, so a pop-up that has just been loaded for it gets its
  // formula as well.
  if (auto* kPopUp = LoadedScreen<UI_Sys_RewardFormula>(UI_SYSTEM_REWARD_FORMULA)) kPopUp->Init(iFormulaID);
}

void UI_ScreenAnswers::ShowRewardList(const ContentList& kRewards) {
  if (UI_Manager* kScreens = UI_Manager::Instance()) kScreens->ShowUISystem(UI_SYSTEM_REWARDLIST);
  if (auto* kPopUp = LoadedScreen<UI_Sys_RewardList>(UI_SYSTEM_REWARDLIST)) kPopUp->SetData(kRewards);
}

LC_TutorialOverlay* UI_ScreenAnswers::TutorialOverlay() { return LoadedScreen<UI_Sys_Tutorial>(UI_SYSTEM_TUTORIAL); }

bool UI_ScreenAnswers::StartTalk(int iTalkID) {
  UI_Sys_Talk* kTalk = LoadedScreen<UI_Sys_Talk>(UI_SYSTEM_TALK);
  if (kTalk) kTalk->Init(iTalkID, nullptr);
  // True says that the talk screen was there to take the talk, not that the talk has ended.
  return kTalk;
}

bool UI_ScreenAnswers::IsImportantRewardShown() {
  const UI_Sys_Message* kMessages = LoadedScreen<UI_Sys_Message>(UI_SYSTEM_MESSAGE);
  // Without the message screen the answer is yes, so a caller that waits for no reward to be shown
  // goes on waiting.
  return !kMessages || kMessages->m_kCom_ImportantReward->IsVisible();
}

bool UI_ScreenAnswers::IsFightBriefClosed() {
  const auto* kBattle = LoadedScreen<UI_Sys_MapLogic>(UI_SYSTEM_MAPLOGIC);
  // Here an absent screen answers no: a brief counts as closed only when the battle screen is
  // there to tell.
  return kBattle && !kBattle->m_kPage_FightConditionBrief->IsMaxmize();
}

bool UI_ScreenAnswers::IsMainMenuMaximised() {
  const auto* kMenu = LoadedScreen<UI_Sys_MainMenu>(UI_SYSTEM_MAINMENU);
  // As with the reward, an absent menu answers yes.
  return !kMenu || kMenu->IsMaxmize();
}
