/*
 * Runs the challenge screen: a menu, a shop and two set-up pages, of which m_eCurrentPageType
 * names the current one. Every change of page goes through _turnTo, which hides the three pages
 * besides the menu and sets the seal's icon. Showing the new page and dealing with the menu are
 * left to the caller, and must come after that call.
 */
#include "ui/battle/challenge/challenge.h"

#include "platform/ground/description/class_registration.h"
#include "ui/battle/challenge/menu_page.h"
#include "ui/battle/challenge/set_up_pages.h"
#include "ui/battle/challenge/shop_page.h"
#include "ui/framework/shell/top_bar.h"
#include "ui/framework/ui_manager.h"
#include "ui/framework/widgets/new_content_notify.h"

using namespace platform;

PLATFORM_CLASS(UI_Sys_Challenge)

namespace {

constexpr UI_CellPop POP{PopKind::Upright, 0.5f};
constexpr float MENU_COMES_AT = 0.8f;

}  // namespace

// ---- Coming and going

UI_ScreenPlan UI_Sys_Challenge::_plan() const {
  return {.m_eType = UI_SYSTEM_CHALLENGE,
          .m_eBar = UI_Sys_TopBar::ST_CHALLENGECASH_AND_COIN,
          .m_bFoldsNotify = true,
          .m_fClosePopsAt = POP.m_fLength,
          .m_eHideSound = UI_SFXHelper::SET_UI_PAGE_HIDE_1,
          .m_fShowTime = MENU_COMES_AT};
}

float UI_Sys_Challenge::_foldMap() {
  // Shortens the base's time by 1: 1.5 becomes 0.5.
  constexpr float AHEAD_OF_BAR = 1;
  return UI_MapScreen::_foldMap() - AHEAD_OF_BAR;
}

void UI_Sys_Challenge::_unfoldMap() {
  UI_Helper::PlayUISystemAnimation(UI_SYSTEM_TOPBAR, AnimationName::UI_SHOW, 0);
  UI_Helper::PlayUISystemAnimation(UI_SYSTEM_NOTIFY, AnimationName::UI_MAXIMIZE, 0);
  UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_MAINMENU);
}

void UI_Sys_Challenge::_initUI() {
  // Puts the page type and the icons back to the menu before it is shown, whatever page was open
  // last.
  _turnTo(PT_MAIN);
  m_kPage_MainMenu->Show();
  m_kCom_Notify_ChallengeShop->SetData({{LC_Asset_Notify::NT_CHALLENGE_SHOP}});
}

void UI_Sys_Challenge::_playShow(float fDelay) {
  POP.Show(m_kUINode, fDelay);
  // The menu follows the pop by 0.8: with a delay of 0.5 it starts at 1.3. The plan's show time
  // uses the same constant, so the two change together.
  m_kPage_MainMenu->PlayAnimation(AnimationName::UI_SHOW, fDelay + MENU_COMES_AT);
}

void UI_Sys_Challenge::_playHide(float fDelay) { POP.Hide(m_kUINode, fDelay); }
void UI_Sys_Challenge::_clearUI() { _turnTo(PT_MAIN); }

// ---- Pages

void UI_Sys_Challenge::_turnTo(PageType ePageType) {
  m_eCurrentPageType = ePageType;
  m_kPage_Shop->Hide();
  m_kPage_Challenge_Endless->Hide();
  m_kPage_Challenge_Push->Hide();
  UI_Helper::SetActive(m_kIcon_Close, ePageType == PT_MAIN);
  UI_Helper::SetActive(m_kIcon_Return, ePageType != PT_MAIN);
}

void UI_Sys_Challenge::OnBtn_Close() {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_1);
  // Only on the menu does the seal close the screen; on any other page it leads back to the menu.
  if (m_eCurrentPageType == PT_MAIN) return UI_MapScreen::OnBtn_Close();
  _turnTo(PT_MAIN);
  m_kPage_MainMenu->Show();
  m_kPage_MainMenu->PlayAnimation(AnimationName::UI_SHOW, 0);
}

void UI_Sys_Challenge::OnBtn_Shop() {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_1);
  _turnTo(PT_SHOP);
  // After _turnTo, which would hide the shop again.
  m_kPage_Shop->Show();
  m_kPage_MainMenu->Hide();
}

void UI_Sys_Challenge::ConfirmEntrtChallenge(LC_Helper::MapLogicType eMapLogicType) {
  // The menu's animation gives back the delay with which the set-up page starts its own, so the
  // two run one after the other.
  const float fDelay = m_kPage_MainMenu->PlayAnimation(AnimationName::UI_HIDE, 0);
  if (eMapLogicType == LC_Helper::MT_CHALLENGE_PUSH) {
    _turnTo(PT_CHALLENGE_PUSH);
    m_kPage_Challenge_Push->Show();
    m_kPage_Challenge_Push->PlayAnimation(AnimationName::UI_SPECIAL_1, fDelay);
  } else if (eMapLogicType == LC_Helper::MT_CHALLENGE_ENDLESS) {
    _turnTo(PT_CHALLENGE_ENDLES);
    m_kPage_Challenge_Endless->Show();
    m_kPage_Challenge_Endless->PlayAnimation(AnimationName::UI_SHOW, fDelay);
  }
}
