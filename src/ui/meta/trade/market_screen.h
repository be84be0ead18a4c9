// The market, where cash is traded for coins in fixed batches. A row of tabs shows its stock of each kind; two panels
// show what a batch of the chosen kind costs and brings. Whatever is short on either side is red.
#pragma once

#include "ui/framework/map_screen.h"
#include "ui/framework/watch.h"
#include "ui/framework/widgets/custom_button.h"
#include "ui/framework/widgets/tab.h"

class UI_Sys_Market;

// The market's stock of one kind. With a UI_Tab beside it, it is that kind's tab.
class UI_Com_Market_CashEntry : public UI_Base {
public:
  void SetData(UI_Sys_Market& kUISys, int iCashType);
  void OnBtn_Select();
  void frame() override;

  platform::Ref<platform::Picture> m_kImage_IconBack, m_kImage_Icon;
  platform::Ref<platform::Label> m_kText_Count;
  platform::Ref<platform::Emitter> m_kNativeGfx_CashAdd, m_kNativeGfx_CashSub;
  BOOST_DESCRIBE_CLASS(UI_Com_Market_CashEntry, (UI_Base),
                       (m_kImage_IconBack, m_kImage_Icon, m_kText_Count, m_kNativeGfx_CashAdd, m_kNativeGfx_CashSub,
                        OnBtn_Select),
                       (), ())

private:
  void _refreshUI();

  platform::Ref<UI_Sys_Market> m_kUISys;
  int m_iCashType = 0;
  uint64_t m_ullLastCashCount = 0;
  UI_Watch m_kWatch;
};

class UI_Page_Market_ExchangeCash : public UI_Base {
public:
  void Init(UI_Sys_Market& kUISys);
  void Show();
  void SetData(int iSelectCashType);
  void OnBtn_Buy();
  void OnBtn_Sell();
  void NotifyGameEvent(const LC_GameEvent& kEvent) override;
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;  // UI_SPECIAL_1: the two panels pop
  void frame() override;

  platform::Ref<UI_TabGroup> m_kTabGroup_CashEntries;
  std::vector<platform::Ref<UI_Com_Market_CashEntry>> m_kComs_Cash;
  platform::Ref<platform::WidgetRect> m_kNode_Buy, m_kNode_Sell;
  std::vector<platform::Ref<platform::Picture>> m_kImages_ExchangeCashIcon;
  platform::Ref<platform::Label> m_kText_ExchangeBuy_CashCount, m_kText_ExchangeBuy_CoinCount;
  platform::Ref<platform::Label> m_kText_ExchangeSell_CashCount, m_kText_ExchangeSell_CoinCount;
  platform::Ref<UI_Com_CustomButton> m_kBtn_Buy, m_kBtn_Sell;
  BOOST_DESCRIBE_CLASS(UI_Page_Market_ExchangeCash, (UI_Base),
                       (m_kTabGroup_CashEntries, m_kComs_Cash, m_kNode_Buy, m_kNode_Sell, m_kImages_ExchangeCashIcon,
                        m_kText_ExchangeBuy_CashCount, m_kText_ExchangeBuy_CoinCount, m_kText_ExchangeSell_CashCount,
                        m_kText_ExchangeSell_CoinCount, m_kBtn_Buy, m_kBtn_Sell, OnBtn_Buy, OnBtn_Sell),
                       (), ())

private:
  void _refreshUI();

  platform::Ref<UI_Sys_Market> m_kUISys;
  int m_iSelectCashType = 0;
  UI_Watch m_kWatch;
};

class UI_Sys_Market : public UI_MapScreen {
public:
  void OnSelectCashEntry(int iCashType) { m_kPage_ExchangeCash->SetData(iCashType); }
  void NotifyGameEvent(const LC_GameEvent& kEvent) override { m_kPage_ExchangeCash->NotifyGameEvent(kEvent); }

  platform::Ref<UI_Com_Market_CashEntry> m_kCom_CashCoin;
  platform::Ref<UI_Page_Market_ExchangeCash> m_kPage_ExchangeCash;
  BOOST_DESCRIBE_CLASS(UI_Sys_Market, (UI_MapScreen), (m_kCom_CashCoin, m_kPage_ExchangeCash), (), ())

protected:
  UI_ScreenPlan _plan() const override;
  void _initUI() override;
  void _playShow(float fDelay) override;
};
