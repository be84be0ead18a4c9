/*
 * Picks the page for a world area and turns the pages as events of the automatic fight arrive.
 * Init fills the troop grid before it shows the page, because the rebel page's entrance animates
 * those cells. OnShow and OnHide fold and unfold the menu and the notifications, and the closing
 * motion ends by having the UI manager hide the screen. The area's ID is kept so that a cancelled
 * or accepted fight can come back to the same area.
 */
#include "ui/battle/confirm/fight_confirm.h"

#include "core/shared/game_event.h"
#include "maps/scenes/scene_manager.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/game_clock.h"
#include "playerdata/records/asset_manager.h"
#include "ui/battle/confirm/auto_fight_page.h"
#include "ui/battle/confirm/rebel_page.h"
#include "ui/battle/confirm/story_page.h"
#include "ui/framework/screen_motions.h"
#include "ui/framework/shell/top_bar.h"
#include "ui/framework/ui_manager.h"
#include "ui/meta/troop/recruit_confirm.h"

using namespace platform;

PLATFORM_CLASS(UI_Sys_FightConfirm)

namespace {

constexpr float FADE_SECONDS = 0.3f, SECONDS_BEFORE_CLOSE = 1;

void PlayOnMenuAndNotifications(AnimationName eAnimationName) {
  UI_Helper::PlayUISystemAnimation(UI_SYSTEM_MAINMENU, eAnimationName, 0);
  UI_Helper::PlayUISystemAnimation(UI_SYSTEM_NOTIFY, eAnimationName, 0);
}

}  // namespace

void UI_Sys_FightConfirm::Open(int iWorldAreaID) {
  UI_Manager& kScreens = *UI_Manager::Instance();
  // Must come before Init: OnShow clears the pages and would wipe out what Init had set up.
  kScreens.ShowUISystem(UI_SYSTEM_FIGHTCONFIRM);
  if (auto* kScreen = kScreens.GetUISystem<UI_Sys_FightConfirm>(UI_SYSTEM_FIGHTCONFIRM)) kScreen->Init(iWorldAreaID);
}

void UI_Sys_FightConfirm::Init(int iWorldAreaID) {
  m_iWorldAreaID = iWorldAreaID;
  // Both pages are cleared, since this area may need the other page than the one before.
  _clearPages();
  if (Player().m_kAsset_WorldArea.GetAreaEntry(iWorldAreaID)) {
    m_kPage_Rebel->BuildTroopCells(m_kGrid_MyTroop_Rebel);
    m_kPage_Rebel->Show(iWorldAreaID);
  } else {
    m_kPage_Story->BuildTroopCells(m_kGrid_MyTroop_Story);
    m_kPage_Story->Show(iWorldAreaID);
  }
}

void UI_Sys_FightConfirm::_clearPages() {
  m_kPage_Story->m_kCom_FightConfirmList.Clear();
  m_kPage_Rebel->m_kCom_FightConfirmList.Clear();
  m_kPage_Story->Hide();
  m_kPage_Rebel->Hide();
}

void UI_Sys_FightConfirm::OnShow() {
  UI_Base::OnShow();
  UI_Helper::InitCameraSpaceUI(m_kCanvasGroup);
  _tidyUp();  // a closing that still runs is called off
  UI_Helper::PlayUITopBarShowTypeAnim(UI_Sys_TopBar::ST_NONE, 0);
  PlayOnMenuAndNotifications(AnimationName::UI_MINIMIZE);
  PlayAnimation(AnimationName::UI_SHOW, 0);
}

void UI_Sys_FightConfirm::OnHide() {
  UI_Base::OnHide();
  // With a scene loading, the menu and the notifications stay folded; the top bar comes back in
  // either case.
  if (!LC_SceneManager::Instance()->IsLoadingScene()) PlayOnMenuAndNotifications(AnimationName::UI_MAXIMIZE);
  UI_Helper::PlayUISystemAnimation(UI_SYSTEM_TOPBAR, AnimationName::UI_SHOW, 0);
}

void UI_Sys_FightConfirm::_tidyUp() {
  _clearPages();
  m_kPage_AutoFight->Hide();
  EndMotionsAndFades(this);
  // Cleared by hand rather than left to the callbacks of the motions just ended. If it stayed set,
  // the PlayAnimation that OnShow calls next would refuse to start.
  m_bIsPlayAnimation = false;
}

float UI_Sys_FightConfirm::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  // A request during a running animation is dropped, so a tap on close does nothing while the
  // screen is still opening.
  if (m_bIsPlayAnimation) return fDelay;
  const auto SetBusy = [this] { m_bIsPlayAnimation = true; };
  if (eAnimationName == AnimationName::UI_SHOW) {
    FadeIn(*m_kCanvasGroup, FADE_SECONDS).whenStarted(SetBusy);
    UI_Helper::Tween_ScaleYAnim_Default(m_kUINode, false, FADE_SECONDS, fDelay).whenDone([this] {
      m_bIsPlayAnimation = false;
    });
    return FADE_SECONDS;
  }
  if (eAnimationName == AnimationName::UI_HIDE) {
    // The busy mark is not cleared when this fade ends but in _tidyUp, so a second closing cannot
    // start in between.
    FadeOut(*m_kCanvasGroup, FADE_SECONDS).whenStarted(SetBusy).whenDone([] {
      UI_Manager::Instance()->HideUISystem(UI_SYSTEM_FIGHTCONFIRM, false);
    });
    // A scale motion still under way would fight the new one; after it is ended, the full scale
    // gives the collapse a fixed start.
    killMotions(*m_kUINode);
    m_kUINode->setScale({1, 1, 1});
    scaleAxisTo(*m_kUINode, Axis::Y, 0, FADE_SECONDS).delay(fDelay).ease(Ease::InBack);
    return FADE_SECONDS;
  }
  return 0;
}

void UI_Sys_FightConfirm::NotifyGameEvent(const LC_GameEvent& kEvent) {
  switch (kEvent.EventType()) {
    case LC_GameEvent::ET_WORLD_AREA_AUTOFIGHT_BEGIN:
      m_kPage_Rebel->Hide();
      m_kPage_AutoFight->Show();
      break;
    case LC_GameEvent::ET_WORLD_AREA_AUTOFIGHT_CANCEL:
      // Hiding the rebel page only switched its node off. The troop cells are still there, so Show
      // is enough and BuildTroopCells is not needed.
      m_kPage_Rebel->Show(m_iWorldAreaID);
      m_kPage_AutoFight->Hide();
      break;
    case LC_GameEvent::ET_WORLD_AREA_AUTOFIGHT_ACCEPT:
      m_kPage_AutoFight->Hide();
      if (IsVisible()) Init(m_iWorldAreaID);  // the map did not take the result: no empty sheet may stay
      break;
    default: break;
  }
}

void UI_Sys_FightConfirm::OnBtn_Close() {
  // During the automatic fight the screen is left through that page's own buttons. Otherwise a tap
  // counts one second after the start: with a start at 12.0, a tap at 12.9 is ignored and one at
  // 13.0 closes.
  if (m_kPage_AutoFight->IsVisible() || gameTime() < m_fStartShowTime + SECONDS_BEFORE_CLOSE) return;
  PlayAnimation(AnimationName::UI_HIDE, 0);
}

void UI_Sys_FightConfirm::OnBtn_RecruitAll() {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_2);
  OpenRecruitConfirm();
}
