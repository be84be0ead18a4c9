/*
 * Joins the hero page and the skill page. The hero page reports a selected skill here, and the
 * screen fills and animates the skill page with it. Closing goes through the hero page, which
 * clears itself and hides the skill page.
 */
#include "ui/meta/hero/hero_screen.h"

#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_notify.h"
#include "ui/framework/shell/top_bar.h"

PLATFORM_CLASS(UI_Sys_Hero)

UI_ScreenPlan UI_Sys_Hero::_plan() const {
  return {.m_eType = UI_SYSTEM_HERO,
          .m_eBar = UI_Sys_TopBar::ST_NONE,
          .m_fClosePopsAt = 0.5f,
          .m_eCloseClick = UI_SFXHelper::SET_UI_BUTTON_CLICK_1,
          .m_eHideSound = UI_SFXHelper::SET_UI_PAGE_HIDE_1,
          .m_fShowTime = 0.6f};
}

void UI_Sys_Hero::_initUI() {
  LC_Helper::PopNotify(LC_Asset_Notify::NT_WORLD_MAGIC_FORCE);
  m_kPage_HeroDetail->Init(*this);
  // Show selects the first skill and so calls back into this screen before it returns; Init has to
  // have set the link by then.
  m_kPage_HeroDetail->Show();
}

void UI_Sys_Hero::OnSelect_HeroSkillEntry(int iHeroSkillTypeID) {
  m_kPage_SkillDetail->Show();
  m_kPage_SkillDetail->SetData(iHeroSkillTypeID);
  m_kPage_SkillDetail->PlayAnimation(AnimationName::UI_SHOW, 0);
}

void UI_Sys_Hero::_playShow(float fDelay) {
  m_kPage_HeroDetail->PlayAnimation(AnimationName::UI_SHOW, fDelay + 0.3f);
  m_kPage_SkillDetail->PlayAnimation(AnimationName::UI_SHOW, fDelay + 0.4f);
}

void UI_Sys_Hero::_playHide(float fDelay) {
  m_kPage_SkillDetail->PlayAnimation(AnimationName::UI_HIDE, fDelay);
  m_kPage_HeroDetail->PlayAnimation(AnimationName::UI_HIDE, fDelay);
}
