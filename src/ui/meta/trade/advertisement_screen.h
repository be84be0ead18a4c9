// A film for coins. Each one that is watched to its end fills a pot, which the player empties with a button, and
// lengthens the wait for the next. All of that is the record's: the screen keeps nothing, and unloads when it closes.
#pragma once

#include "ui/framework/map_screen.h"
#include "ui/framework/watch.h"
#include "ui/framework/widgets/custom_button.h"

class UI_Page_Advertisement_TV : public UI_Base {
public:
  void Init();
  void OnBtn_PlayMovie();
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void frame() override;

  platform::Ref<platform::WidgetRect> m_kUINode;
  platform::Ref<platform::Label> m_kText_MovieReady, m_kText_MovieNotReady, m_kText_MovieReadyTime;
  platform::Ref<UI_Com_CustomButton> m_kBtn_PlayMovie;
  BOOST_DESCRIBE_CLASS(UI_Page_Advertisement_TV, (UI_Base),
                       (m_kUINode, m_kText_MovieReady, m_kText_MovieNotReady, m_kText_MovieReadyTime, m_kBtn_PlayMovie,
                        OnBtn_PlayMovie),
                       (), ())

private:
  static void _recordWatchAdvertisement();  // static: a film may end after the screen has gone
  void _refreshUI();

  UI_Watch m_kWatch;
};

class UI_Page_Advertisement_Reward : public UI_Base {
public:
  void Init();
  void OnBtn_ReceiveAward();
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void frame() override;

  platform::Ref<platform::WidgetRect> m_kUINode;
  platform::Ref<platform::Label> m_kText_CoinCount;
  platform::Ref<UI_Com_CustomButton> m_kBtn_ReceiveAward;
  BOOST_DESCRIBE_CLASS(UI_Page_Advertisement_Reward, (UI_Base),
                       (m_kUINode, m_kText_CoinCount, m_kBtn_ReceiveAward, OnBtn_ReceiveAward), (), ())

private:
  void _refreshUI();

  UI_Watch m_kWatch;
};

class UI_Sys_Advertisement : public UI_MapScreen {
public:
  void OnBtnClose() { OnBtn_Close(); }
  // No control calls the frame's handler by its own name.
  void checkContent(const platform::TellFault&) const override {}

  platform::Ref<UI_Page_Advertisement_TV> m_kPage_TV;
  platform::Ref<UI_Page_Advertisement_Reward> m_kPage_Reward;
  BOOST_DESCRIBE_CLASS(UI_Sys_Advertisement, (UI_MapScreen), (m_kPage_TV, m_kPage_Reward, OnBtnClose), (), ())

protected:
  UI_ScreenPlan _plan() const override;
  void _initUI() override;
  void _playShow(float fDelay) override;
};
