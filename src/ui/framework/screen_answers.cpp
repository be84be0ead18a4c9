#include "ui/framework/screen_answers.h"

#include "ui/battle/hud/condition_brief.h"
#include "ui/battle/hud/map_logic_hud.h"
#include "ui/battle/result/fight_result.h"
#include "ui/framework/shell/main_menu.h"
#include "ui/framework/shell/message.h"
#include "ui/framework/shell/talk.h"
#include "ui/framework/shell/top_bar.h"
#include "ui/framework/shell/tutorial.h"
#include "ui/framework/ui_manager.h"
#include "ui/meta/achievements/reward_list.h"
#include "ui/meta/minigames/dice_screen.h"
#include "ui/meta/minigames/sacrifice_screen.h"
#include "ui/meta/minigames/slot_machine_screen.h"
#include "ui/meta/unitpack/reward_formula.h"

namespace {

template<class T> T* Loaded(UIType eScreen) {
  const UI_Manager* kScreens = UI_Manager::Instance();
  return kScreens ? kScreens->GetUISystem<T>(eScreen) : nullptr;
}

}  // namespace

void UI_ScreenAnswers::NotifyGameEvent(UIType eScreen, const LC_GameEvent& kEvent, bool bOnlyIfVisible) {
  UI_Base* kScreen = Loaded<UI_Base>(eScreen);
  if (kScreen && (kScreen->IsVisible() || !bOnlyIfVisible)) kScreen->NotifyGameEvent(kEvent);
}

void UI_ScreenAnswers::HoldTopBarCash(float fSeconds) {
  if (auto* kBar = Loaded<UI_Sys_TopBar>(UI_SYSTEM_TOPBAR)) kBar->LockAllCashSemaphore(fSeconds);
}

void UI_ScreenAnswers::ShowNewFormula(int iFormulaID) {
  if (UI_Manager* kScreens = UI_Manager::Instance()) kScreens->ShowUISystem(UI_SYSTEM_REWARD_FORMULA);
  if (auto* kPopUp = Loaded<UI_Sys_RewardFormula>(UI_SYSTEM_REWARD_FORMULA)) kPopUp->Init(iFormulaID);
}

void UI_ScreenAnswers::ShowRewardList(const ContentList& kRewards) {
  if (UI_Manager* kScreens = UI_Manager::Instance()) kScreens->ShowUISystem(UI_SYSTEM_REWARDLIST);
  if (auto* kPopUp = Loaded<UI_Sys_RewardList>(UI_SYSTEM_REWARDLIST)) kPopUp->SetData(kRewards);
}

LC_TutorialOverlay* UI_ScreenAnswers::TutorialOverlay() { return Loaded<UI_Sys_Tutorial>(UI_SYSTEM_TUTORIAL); }

bool UI_ScreenAnswers::StartTalk(int iTalkID) {
  UI_Sys_Talk* kTalk = Loaded<UI_Sys_Talk>(UI_SYSTEM_TALK);
  if (kTalk) kTalk->Init(iTalkID, nullptr);
  return kTalk;
}

std::optional<platform::Vec3> UI_ScreenAnswers::SacrificeAltarPos() {
  const auto* kGame = Loaded<UI_Sys_MiniGame_Sacrifice>(UI_SYSTEM_MINIGAME_SACRIFICE);
  return kGame ? std::optional(kGame->GetAltarPos()) : std::nullopt;
}

void UI_ScreenAnswers::ShowSacrificeGain(const ContentVector& kContent, platform::Vec3 kScreenPoint) {
  if (auto* kGame = Loaded<UI_Sys_MiniGame_Sacrifice>(UI_SYSTEM_MINIGAME_SACRIFICE))
    kGame->PlayGatherResourceEffect(kContent, kScreenPoint);
}

void UI_ScreenAnswers::ShowDiceResult(int iPickedBowl, bool bWon, std::array<bool, 3> kInBowl) {
  if (auto* kGame = Loaded<UI_Sys_MiniGame_Dice>(UI_SYSTEM_MINIGAME_DICE))
    kGame->PlayGameResultEffect(iPickedBowl, bWon, kInBowl[0], kInBowl[1], kInBowl[2]);
}

void UI_ScreenAnswers::ShowSlotMachineResult(bool bWon, const ContentVector& kReward) {
  if (auto* kGame = Loaded<UI_Sys_MiniGame_SlotMachine>(UI_SYSTEM_MINIGAME_SLOTMACHINE))
    kGame->PlayGameResultEffect(bWon, kReward);
}

bool UI_ScreenAnswers::IsImportantRewardShown() {
  const UI_Sys_Message* kMessages = Loaded<UI_Sys_Message>(UI_SYSTEM_MESSAGE);
  return !kMessages || kMessages->m_kCom_ImportantReward->IsVisible();
}

bool UI_ScreenAnswers::IsFightBriefClosed() {
  const auto* kBattle = Loaded<UI_Sys_MapLogic>(UI_SYSTEM_MAPLOGIC);
  return kBattle && !kBattle->m_kPage_FightConditionBrief->IsMaxmize();
}

void UI_ScreenAnswers::PlayFightEffect(FightEffect eEffect) {
  using Page = UI_Page_MapLogic_Effect;
  constexpr Page::EffectType EFFECTS[] = {Page::ET_FIGHT_START, Page::ET_FIGHT_WIN, Page::ET_FIGHT_LOSE};
  if (const auto* kBattle = Loaded<UI_Sys_MapLogic>(UI_SYSTEM_MAPLOGIC))
    kBattle->m_kPage_Effect->PlayEffect(EFFECTS[eEffect]);
}

void UI_ScreenAnswers::ShowPickedLoot(const ContentVector& kLoot, platform::Vec3 kScreenPoint) {
  if (auto* kBattle = Loaded<UI_Sys_MapLogic>(UI_SYSTEM_MAPLOGIC))
    kBattle->PlayGatherResourceEffect(kLoot, kScreenPoint);
}

void UI_ScreenAnswers::SetTalkAfterFightResult(int iTalkID) {
  if (auto* kResult = Loaded<UI_Sys_FightResult>(UI_SYSTEM_FIGHTRESULT)) kResult->Init(iTalkID);
}

bool UI_ScreenAnswers::IsMainMenuMaximised() {
  const auto* kMenu = Loaded<UI_Sys_MainMenu>(UI_SYSTEM_MAINMENU);
  return !kMenu || kMenu->IsMaxmize();
}
