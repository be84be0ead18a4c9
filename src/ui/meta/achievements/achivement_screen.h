// All achievements, their rewards, and the points that they have brought. The pages show once the shade has faded in.
#pragma once

#include "ui/framework/map_screen.h"
#include "ui/meta/achievements/achivement_pages.h"

class UI_Sys_Achivement : public UI_MapScreen {
public:
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;  // gives the delay back
  void OnSelectAchivement(int iAchivementID);                                // below 1: none

  platform::Ref<UI_Page_Achivement_List> m_kPage_Achivement_List;
  platform::Ref<UI_Page_Achivement_Detail> m_kPage_Achivement_Detail;
  platform::Ref<UI_Page_Achivement_Integral> m_kPage_Achivement_Integral;
  BOOST_DESCRIBE_CLASS(UI_Sys_Achivement, (UI_MapScreen),
                       (m_kPage_Achivement_List, m_kPage_Achivement_Detail, m_kPage_Achivement_Integral), (), ())

protected:
  UI_ScreenPlan _plan() const override;
  void _initUI() override;
  void _playShow(float fDelay) override;
  void _playHide(float fDelay) override;
  void _clearUI() override;
};
