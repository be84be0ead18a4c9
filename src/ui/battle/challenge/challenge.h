// The way into the two challenges and their shop. It opens on its menu; its one seal leads from every other page back
// to the menu, and from there back to the map.
#pragma once

#include "core/shared/shared_rules.h"
#include "ui/framework/map_screen.h"

class UI_Com_NewContentNotify;
class UI_Page_Challenge_MainMenu;
class UI_Page_Challenge_Shop;
class UI_Page_Challenge_Endless;
class UI_Page_Challenge_Push;

class UI_Sys_Challenge : public UI_MapScreen {
public:
  enum PageType : int { PT_MAIN, PT_SHOP, PT_CHALLENGE_ENDLES, PT_CHALLENGE_PUSH };

  PageType CurrentPageType() const { return m_eCurrentPageType; }
  void ConfirmEntrtChallenge(LC_Helper::MapLogicType eMapLogicType);  // from the menu to its set-up
  void OnBtn_Close() override;
  void OnBtn_Shop();

  platform::Ref<platform::SceneObject> m_kIcon_Close, m_kIcon_Return;
  platform::Ref<UI_Com_NewContentNotify> m_kCom_Notify_ChallengeShop;
  platform::Ref<UI_Page_Challenge_MainMenu> m_kPage_MainMenu;
  platform::Ref<UI_Page_Challenge_Shop> m_kPage_Shop;
  platform::Ref<UI_Page_Challenge_Endless> m_kPage_Challenge_Endless;
  platform::Ref<UI_Page_Challenge_Push> m_kPage_Challenge_Push;
  BOOST_DESCRIBE_CLASS(UI_Sys_Challenge, (UI_MapScreen),
                       (m_kIcon_Close, m_kIcon_Return, m_kCom_Notify_ChallengeShop, m_kPage_MainMenu, m_kPage_Shop,
                        m_kPage_Challenge_Endless, m_kPage_Challenge_Push, OnBtn_Shop),
                       (), ())

private:
  UI_ScreenPlan _plan() const override;
  float _foldMap() override;
  void _unfoldMap() override;
  void _initUI() override;
  void _playShow(float fDelay) override;
  void _playHide(float fDelay) override;
  void _clearUI() override;
  void _turnTo(PageType ePageType);  // hides all pages but the menu

  PageType m_eCurrentPageType = PT_MAIN;
};
