// Where the player picks the hero who leads, and spends the world's magic force on that hero's skills.
#pragma once

#include "ui/framework/map_screen.h"
#include "ui/meta/hero/hero_detail_page.h"

class UI_Sys_Hero : public UI_MapScreen {
public:
  void OnSelect_HeroSkillEntry(int iHeroSkillTypeID);  // the skill page shows only once there is a skill

  platform::Ref<UI_Page_Hero_HeroDetail> m_kPage_HeroDetail;
  platform::Ref<UI_Page_Hero_SkillDetail> m_kPage_SkillDetail;
  BOOST_DESCRIBE_CLASS(UI_Sys_Hero, (UI_MapScreen), (m_kPage_HeroDetail, m_kPage_SkillDetail), (), ())

protected:
  UI_ScreenPlan _plan() const override;
  void _initUI() override;
  void _playShow(float fDelay) override;
  void _playHide(float fDelay) override;
  void _clearUI() override { m_kPage_HeroDetail->Hide(); }
};
