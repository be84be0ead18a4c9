/*
 * Runs the achievements screen by passing its life on to three pages. Opening initialises and
 * shows the list and then the points; closing hides all three. A choice in the list arrives at
 * OnSelectAchivement, which fills or hides the detail page.
 */
#include "ui/meta/achievements/achivement_screen.h"

#include "platform/ground/description/class_registration.h"
#include "ui/framework/shell/top_bar.h"

using namespace platform;

PLATFORM_CLASS(UI_Sys_Achivement)

UI_ScreenPlan UI_Sys_Achivement::_plan() const {
  return {.m_eType = UI_SYSTEM_ACHIVEMENT,
          .m_eBar = UI_Sys_TopBar::ST_NONE,
          .m_bFadesAtOnce = true,
          .m_eCloseClick = UI_SFXHelper::SET_UI_BUTTON_CLICK_1};
}

void UI_Sys_Achivement::_initUI() {
  m_kPage_Achivement_List->Init(*this);
  m_kPage_Achivement_List->Show();
  m_kPage_Achivement_Integral->OnShow();
}

float UI_Sys_Achivement::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  UI_MapScreen::PlayAnimation(eAnimationName, fDelay);
  return fDelay;
}

void UI_Sys_Achivement::_playShow(float /*fDelay*/) {
  // The node stays hidden for the plan's fade-in time, so that the pages do not appear over a
  // half-drawn shade.
  UI_Helper::SetActive(m_kUINode, false);
  CallLater(*this, _plan().m_fFadeIn, [this] { UI_Helper::SetActive(m_kUINode, true); });
}

void UI_Sys_Achivement::_playHide(float /*fDelay*/) { UI_Helper::SetActive(m_kUINode, false); }

void UI_Sys_Achivement::_clearUI() {
  m_kPage_Achivement_List->Hide();
  m_kPage_Achivement_Detail->Hide();
  m_kPage_Achivement_Integral->OnHide();
}

void UI_Sys_Achivement::OnSelectAchivement(int iAchivementID) {
  // An id such as 0 takes the detail page away, so SetData is never asked for an achievement that
  // cannot exist.
  if (iAchivementID < 1) return m_kPage_Achivement_Detail->Hide();
  m_kPage_Achivement_Detail->SetData(iAchivementID);
  m_kPage_Achivement_Detail->Show();
}
