// Closes a fight: won or lost, with grades, gains and losses; then the deeds of the troop; then, after a talk if there
// is one, the way back to the world map. It opens over a finished battle, or over the map after an automatic fight.
//
// All that it shows has been granted already. It reads the map logic of the scene on show and changes nothing.
#pragma once

#include "platform/widgets/canvas.h"
#include "ui/framework/ui_base.h"

class UI_Page_FightResult_Win;
class UI_Page_FightResult_Lose;
class UI_Page_FightResult_Casualty;
class UI_Page_FightResult_TroopExploit;

class UI_Sys_FightResult : public UI_Base {
public:
  enum PageType : int { PT_WIN, PT_LOSE, PT_TROOP_EXPLOIT };

  void Init(int iTalkIDWhenHideUI) { m_iTalkIDWhenHideUI = iTalkIDWhenHideUI; }  // after the show, which forgets it
  void OnShow() override;
  void OnHide() override;
  void frame() override;
  float PlayAnimation(AnimationName eAnimType, float fDelay) override;
  PageType CurrentPageType() const { return m_eCurrentPageType; }

  void OnBtn_Continue();  // each page stays for some seconds at least

  platform::Ref<platform::FadeGroup> m_kCanvasGroup;
  platform::Ref<platform::FadeGroup> m_kCanvasGroup_TapHint;  // comes when a tap would be heeded
  platform::Ref<UI_Page_FightResult_Win> m_kPage_Win;
  platform::Ref<UI_Page_FightResult_Lose> m_kPage_Lose;
  platform::Ref<UI_Page_FightResult_Casualty> m_kPage_Casualty;
  platform::Ref<UI_Page_FightResult_TroopExploit> m_kPage_TroopExploit;
  BOOST_DESCRIBE_CLASS(UI_Sys_FightResult, (UI_Base),
                       (m_kCanvasGroup, m_kCanvasGroup_TapHint, m_kPage_Win, m_kPage_Lose, m_kPage_Casualty,
                        m_kPage_TroopExploit, OnBtn_Continue),
                       (), ())

private:
  void _tidyUp() override;
  void _hidePages();
  void _choosePage();
  void _showPage(PageType ePageType);
  void _startPageSeconds();
  void _leave();

  int m_iTalkIDWhenHideUI = 0;
  PageType m_eCurrentPageType = PT_WIN;
  double m_fPageStaysUntil = 0;  // process time
  bool m_bUnderCard = false;     // of a new formula
};
