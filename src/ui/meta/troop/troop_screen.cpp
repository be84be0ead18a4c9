/*
 * Joins the grid page and the list page into one screen, passing its show, hide and clear steps on
 * to both, with the list's animations starting a little later than the grid's.
 */
#include "ui/meta/troop/troop_screen.h"

#include "platform/ground/description/class_registration.h"
#include "ui/framework/shell/top_bar.h"

PLATFORM_CLASS(UI_Sys_Troop)

UI_ScreenPlan UI_Sys_Troop::_plan() const {
  return {.m_eType = UI_SYSTEM_TROOP,
          .m_eBar = UI_Sys_TopBar::ST_ALLCASH_AND_COIN,
          .m_bFoldsNotify = true,
          .m_fFadeIn = 0.3f,
          .m_fClosePopsAt = 0.2f,
          .m_eHideSound = UI_SFXHelper::SET_UI_PAGE_HIDE_1,
          .m_fShowTime = 0.3f,
          .m_fHideTime = 0.4f};
}

void UI_Sys_Troop::_initUI() {
  m_kPage_TroopGrid->Show();
  m_kPage_FormulaList->Show();
}

void UI_Sys_Troop::_playShow(float fDelay) {
  m_kPage_TroopGrid->PlayAnimation(AnimationName::UI_SHOW, fDelay);
  m_kPage_FormulaList->PlayAnimation(AnimationName::UI_SHOW, fDelay + 0.1f);
}

void UI_Sys_Troop::_playHide(float fDelay) {
  m_kPage_TroopGrid->PlayAnimation(AnimationName::UI_HIDE, fDelay);
  m_kPage_FormulaList->PlayAnimation(AnimationName::UI_HIDE, fDelay + 0.2f);
}

void UI_Sys_Troop::_clearUI() {
  // The pages also clear themselves at the end of their exits; a Hide after that only clears lists
  // that are empty already.
  m_kPage_TroopGrid->Hide();
  m_kPage_FormulaList->Hide();
}
