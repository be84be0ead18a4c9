// The first page of the challenge screen: a card for each challenge, and the way into the shop.
#pragma once

#include "core/shared/shared_rules.h"
#include "ui/framework/ui_base.h"
#include "ui/framework/watch.h"
#include "ui/framework/widgets/custom_button.h"

class UI_Page_Challenge_MainMenu;
class UI_Sys_Challenge;

class UI_Com_Challenge_MenuEntry : public UI_Base {
public:
  void SetData(UI_Page_Challenge_MainMenu& kUISys, LC_Helper::MapLogicType eMapLogicType);
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;  // gives the time of the next card
  void OnBtn_Enter();

  platform::Ref<platform::SceneObject> m_kUINode;
  platform::Ref<platform::Label> m_kText_LeftCount, m_kText_Record;
  platform::Ref<UI_Com_CustomButton> m_kBtn_Enter;
  BOOST_DESCRIBE_CLASS(UI_Com_Challenge_MenuEntry, (UI_Base),
                       (m_kUINode, m_kText_LeftCount, m_kText_Record, m_kBtn_Enter, OnBtn_Enter), (), ())
private:
  platform::Ref<UI_Page_Challenge_MainMenu> m_kUISys;
  LC_Helper::MapLogicType m_eChallengeMapLogicType = LC_Helper::MT_NONE;
};

class UI_Page_Challenge_MainMenu : public UI_Watching {
public:
  static constexpr size_t ChallengaeIndex_Endless = 0, ChallengaeIndex_Push = 1;

  void Show();
  void Hide();
  // UI_SHOW and UI_HIDE move the cards, UI_MINIMIZE and UI_MAXIMIZE the shop button.
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void OnEnterChallenge(LC_Helper::MapLogicType eMapLogicType);

  platform::Ref<UI_Sys_Challenge> m_kSys_ChallengeUI;
  platform::Ref<platform::WidgetRect> m_kShopButton;
  std::vector<platform::Ref<UI_Com_Challenge_MenuEntry>> m_kMenuItemList;
  BOOST_DESCRIBE_CLASS(UI_Page_Challenge_MainMenu, (UI_Watching), (m_kSys_ChallengeUI, m_kShopButton, m_kMenuItemList),
                       (), ())
private:
  void _refreshUI() override;
  float _playOnEntries(AnimationName eAnimationName, float fDelay, float fStep);
  void _moveShopButton(float fY, float fDelay);
};
