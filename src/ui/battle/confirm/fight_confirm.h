// Stands between the world map and the battle for an area: shows the troop that will go, lets the player fill it up,
// and starts the battle or is closed again. An area that the player holds gets the rebel page, any other the story
// page.
//
// The opener shows the screen and then calls Init; Open does both.
#pragma once

#include "platform/widgets/canvas.h"
#include "ui/framework/ui_base.h"

class UI_Page_FightConfirm_Story;
class UI_Page_FightConfirm_Rebel;
class UI_Page_FightConfirm_AutoFight;

class UI_Sys_FightConfirm : public UI_Base {
public:
  static void Open(int iWorldAreaID);
  void Init(int iWorldAreaID);

  void OnShow() override;
  void OnHide() override;
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void NotifyGameEvent(const LC_GameEvent& kEvent) override;  // of the automatic fight; they turn the pages

  void OnBtn_Close();
  void OnBtn_RecruitAll();

  platform::Ref<platform::FadeGroup> m_kCanvasGroup;
  platform::Ref<platform::SceneObject> m_kUINode;
  platform::Ref<platform::SceneObject> m_kGrid_MyTroop_Story, m_kGrid_MyTroop_Rebel;
  platform::Ref<UI_Page_FightConfirm_Story> m_kPage_Story;
  platform::Ref<UI_Page_FightConfirm_Rebel> m_kPage_Rebel;
  platform::Ref<UI_Page_FightConfirm_AutoFight> m_kPage_AutoFight;
  BOOST_DESCRIBE_CLASS(UI_Sys_FightConfirm, (UI_Base),
                       (m_kCanvasGroup, m_kUINode, m_kGrid_MyTroop_Story, m_kGrid_MyTroop_Rebel, m_kPage_Story,
                        m_kPage_Rebel, m_kPage_AutoFight, OnBtn_Close, OnBtn_RecruitAll),
                       (), ())

private:
  void _tidyUp() override;
  void _clearPages();
  int m_iWorldAreaID = 0;
};
