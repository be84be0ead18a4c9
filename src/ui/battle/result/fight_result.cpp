#include "ui/battle/result/fight_result.h"

#include "battle/units/input/unit_selector.h"
#include "core/debug/debug.h"
#include "maps/fight/map_logic_fight_base.h"
#include "maps/scenes/battle_scenes.h"
#include "platform/ground/description/class_registration.h"
#include "presentation/render_helper.h"
#include "ui/battle/result/exploit_page.h"
#include "ui/battle/result/loss_pages.h"
#include "ui/battle/result/win_page.h"
#include "ui/battle/shown_logic.h"
#include "ui/framework/screen_motions.h"
#include "ui/framework/shell/message.h"
#include "ui/framework/shell/talk.h"
#include "ui/framework/shell/top_bar.h"
#include "ui/framework/ui_manager.h"
#include "ui/framework/widgets/tooltip.h"

#include <utility>

using namespace platform;

PLATFORM_CLASS(UI_Sys_FightResult)

namespace {

float LeastSecondsOf(UI_Sys_FightResult::PageType ePageType) {
  return ePageType == UI_Sys_FightResult::PT_LOSE ? 2 : 3;
}

LC_SceneManager::SceneType ShownSceneType() { return LC_SceneManager::Instance()->GetCurrentShowSceneType(); }
bool IsOnMainMap() { return ShownSceneType() == LC_SceneManager::ST_MAIN_MAP; }

bool IsInBattle() {
  const auto eType = ShownSceneType();
  return eType == LC_SceneManager::ST_WORLD_AREA || eType == LC_SceneManager::ST_CHALLENGE ||
         eType == LC_SceneManager::ST_DUNGEON;
}

// Gives the time that the troop panel takes to fold.
float ClearBattleScreens() {
  UI_Manager& kScreens = *UI_Manager::Instance();
  if (LC_UnitSelector* kSelector = LC_UnitSelector::Instance()) kSelector->CancelExecuteHeroSkill();
  kScreens.HideUISystem(UI_SYSTEM_PICKPACK, false);
  CloseToolTips();
  if (auto* kMessages = kScreens.GetUISystem<UI_Sys_Message>(UI_SYSTEM_MESSAGE)) kMessages->DropDialogs();
  for (const UIType eScreen : {UI_SYSTEM_RADERMAP, UI_SYSTEM_FIGHTHERO, UI_SYSTEM_MAPLOGIC})
    kScreens.HideUISystem(eScreen, /*bUnload*/ true);
  return UI_Helper::PlayUISystemAnimation(UI_SYSTEM_FIGHTTROOP, AnimationName::UI_MINIMIZE, 0);
}

void ReturnToMainMap() {
  if (IsOnMainMap()) {
    UI_Manager::Instance()->HideUISystem(UI_SYSTEM_FIGHTRESULT, /*bUnload*/ true);
    UI_Helper::PlayUISystemAnimation(UI_SYSTEM_MAINMENU, AnimationName::UI_MAXIMIZE, 0);
    return;
  }
  if (!IsInBattle()) return GS_Debug::Log("Unknow Scene Type:", enumText(ShownSceneType()));
  ShowMainMapScene();
}

}  // namespace

// ---- Coming and going

void UI_Sys_FightResult::OnShow() {
  UI_Base::OnShow();
  UI_Helper::InitCameraSpaceUI(m_kCanvasGroup);
  m_iTalkIDWhenHideUI = 0;
  _choosePage();
  UI_Helper::PlayUISystemAnimation(UI_SYSTEM_MAINMENU, AnimationName::UI_HIDE, 0);
  if (IsOnMainMap()) {
    PlayAnimation(AnimationName::UI_SHOW, UI_Helper::PlayUITopBarShowTypeAnim(UI_Sys_TopBar::ST_NONE, 0));
  } else if (IsInBattle()) {
    PlayAnimation(AnimationName::UI_SHOW, ClearBattleScreens());
    RD_Helper::StartSnapMainCamera();
  }
}

void UI_Sys_FightResult::OnHide() {
  RD_Helper::EndSnapMainCamera();
  UI_Base::OnHide();
  if (!IsOnMainMap()) return;
  UI_Helper::PlayUISystemAnimation(UI_SYSTEM_TOPBAR, AnimationName::UI_SHOW, 0);
  UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_MAINMENU);
}

float UI_Sys_FightResult::PlayAnimation(AnimationName eAnimType, float /*fDelay*/) {
  if (eAnimType == AnimationName::UI_SHOW) FadeIn(*m_kCanvasGroup, 1);
  return 0;
}

// ---- Pages

void UI_Sys_FightResult::_choosePage() {
  m_kPage_Lose->Init();
  if (LC_SceneManager::Instance()->GetCurrentShowSceneMapLogicType() == LC_Helper::MT_MAINMAP) return _showPage(PT_WIN);
  const auto* kBattle = LC_MapLogic_FightBase::Shown();
  if (!kBattle) return;
  switch (kBattle->GetFightResult()) {
    case LC_MapLogic_FightBase::FR_NONE: return GS_Debug::LogError("UI Logic Error");
    case LC_MapLogic_FightBase::FR_FAILURE: return _showPage(PT_LOSE);
    case LC_MapLogic_FightBase::FR_WIN: return _showPage(PT_WIN);
  }
}

void UI_Sys_FightResult::_tidyUp() { _hidePages(); }

void UI_Sys_FightResult::_hidePages() {
  m_kPage_Win->Hide();
  m_kPage_Lose->Hide();
  m_kPage_Casualty->Hide();
  m_kPage_TroopExploit->Hide();
}

void UI_Sys_FightResult::_showPage(PageType ePageType) {
  m_eCurrentPageType = ePageType;
  _startPageSeconds();
  _hidePages();
  if (ePageType == PT_TROOP_EXPLOIT) return m_kPage_TroopExploit->Show();
  const auto ShowAboveCasualties = [this](auto& kPage) {
    kPage.Show();
    m_kPage_Casualty->Show();
    m_kPage_Casualty->PlayAnimation(AnimationName::UI_SHOW, kPage.PlayAnimation(AnimationName::UI_SHOW, 0));
  };
  if (ePageType == PT_WIN) ShowAboveCasualties(*m_kPage_Win);
  else ShowAboveCasualties(*m_kPage_Lose);
}

void UI_Sys_FightResult::_startPageSeconds() {
  const float fSeconds = LeastSecondsOf(m_eCurrentPageType);
  m_fPageStaysUntil = UT_TimeManager::ProcessTime() + fSeconds;
  FadeIn(*m_kCanvasGroup_TapHint, 0.3f).delay(fSeconds);
}

// Nobody reads the page under the card of a new formula: its seconds begin when the card has gone.
void UI_Sys_FightResult::frame() {
  const bool bUnderCard = UI_Manager::Instance()->IsShowUISystem(UI_SYSTEM_REWARD_FORMULA);
  if (std::exchange(m_bUnderCard, bUnderCard) && !bUnderCard) _startPageSeconds();
}

void UI_Sys_FightResult::OnBtn_Continue() {
  if (UT_TimeManager::ProcessTime() <= m_fPageStaysUntil) return;
  if (m_eCurrentPageType == PT_TROOP_EXPLOIT) _leave();
  else _showPage(PT_TROOP_EXPLOIT);
}

void UI_Sys_FightResult::_leave() {
  UI_Manager& kScreens = *UI_Manager::Instance();
  kScreens.HideUISystem(UI_SYSTEM_FIGHTRESULT, false);
  if (m_iTalkIDWhenHideUI < 1 || !kScreens.ShowUISystem(UI_SYSTEM_TALK)) return ReturnToMainMap();
  kScreens.GetUISystem<UI_Sys_Talk>(UI_SYSTEM_TALK)->Init(m_iTalkIDWhenHideUI, [](int) { ReturnToMainMap(); });
}
