/*
 * Trades one kind of cash at a time against coins, in fixed batches. The screen sets up a coin
 * entry and the counter page; the page fills a tab for each traded kind, and a press on a tab
 * reports its kind to the screen. Entries and counter each watch the market's stock and redraw
 * when it changes. The buy and sell buttons only send commands, so the new amounts arrive through
 * those watches, while the game event for a finished trade sets off the flying content.
 */
#include "ui/meta/trade/market_screen.h"

#include "core/debug/debug.h"
#include "core/shared/game_event.h"
#include "core/shared/protocol_enums.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/commands/logic_command.h"
#include "playerdata/records/asset_manager.h"
#include "playerdata/rules/economy.h"
#include "presentation/audio/effect_sound.h"
#include "ui/framework/color_platte.h"
#include "ui/framework/results.h"
#include "ui/framework/shell/top_bar.h"
#include "ui/framework/ui_manager.h"

using namespace platform;

PLATFORM_CLASS(UI_Com_Market_CashEntry)
PLATFORM_CLASS(UI_Page_Market_ExchangeCash)
PLATFORM_CLASS(UI_Sys_Market)

namespace {

constexpr float POLL_SECONDS = 0.2f, TAB_DIMMED = 0.6f, BAR_HELD_SECONDS = 5;
constexpr int MOST_TAB_SOUNDS = 3;
// The amount of cash on one side of every trade; the price in coins is reckoned for this many.
constexpr uint64_t BATCH = LC_Helper::MARKET_CASH_BASE_COUNT;
// The kinds offered, in the order of the tabs. Coins are not among them, as they are what the
// market is paid in.
constexpr std::array TRADED{CT_SALT, CT_SULFUR, CT_ACID,   CT_LEAD, CT_TIN,
                            CT_IRON, CT_GOLD,   CT_COPPER, CT_HG,   CT_SILVER};
constexpr UI_CellPop PAGE_POP{PopKind::Upright, 0.3f, UI_SFXHelper::SET_UI_PAGE_SHOW_1};
constexpr UI_CellPop PANEL_POP{PopKind::Upright, 0.3f, UI_SFXHelper::SET_UI_NOTE_SHOW_1};
constexpr float PAGE_POPS_AT = 0.3f, POP_STEP = 0.1f;

const LC_Asset_Market& Market() { return Player().m_kAsset_Market; }
uint64_t Owned(int iCashType) { return Player().m_kAsset_Cash.GetCash(iCashType); }

// A trade marks the kind, a restock only the whole.
void WatchStock(UI_Watch& kWatch, int iCashType) {
  kWatch.Start(POLL_SECONDS)
    .Add(LC_SemaphoreManager::ST_ASSET_MARKET_ENTRY, iCashType)
    .Add(LC_SemaphoreManager::ST_ASSET_MARKET_CONTENT);
}

// Writes what one side hands over, and tells whether it has that much.
bool ShowAmount(Label& kText, uint64_t ulAmount, uint64_t ulHeld) {
  const bool bEnough = ulHeld >= ulAmount;
  kText.text = std::to_string(ulAmount);
  kText.color = bEnough ? Color{} : UT_ColorPlatte::Instance()->Color_Common_LightRed;
  return bEnough;
}

}  // namespace

// ---- One kind

void UI_Com_Market_CashEntry::SetData(UI_Sys_Market& kUISys, int iCashType) {
  m_kUISys = kUISys;
  m_iCashType = iCashType;
  m_kImage_Icon->sprite = UI_Helper::GetCashIcon(iCashType);
  WatchStock(m_kWatch, iCashType);

  const Color kColor = UT_ColorPlatte::Instance()->GetCashColor(iCashType);
  // With a tab on the same object the colour goes through it, as the tab dims it when not chosen.
  // Without one the picture is coloured directly.
  if (UI_Tab* kTab = object().find<UI_Tab>()) {
    // SetTabSelect finds the tab by this id, so it has to be the cash type.
    kTab->m_iIdentifyID = iCashType;
    kTab->Tint(m_kImage_IconBack, kColor, TAB_DIMMED);
  } else {
    m_kImage_IconBack->color = kColor;
  }
  m_kNativeGfx_CashAdd->stop();
  m_kNativeGfx_CashSub->stop();
  _refreshUI();
}

void UI_Com_Market_CashEntry::frame() {
  if (!m_kWatch.Changed()) return;
  // Kept before the refresh, which overwrites the field. From 120 to 100 plays the loss, from 100
  // to 120 the gain, and a change that leaves the count alone plays nothing.
  const uint64_t ulBefore = m_ullLastCashCount;
  _refreshUI();
  if (m_ullLastCashCount > ulBefore) m_kNativeGfx_CashAdd->play();
  if (m_ullLastCashCount < ulBefore) m_kNativeGfx_CashSub->play();
}

void UI_Com_Market_CashEntry::_refreshUI() {
  // The market's stock, not what the player owns.
  m_ullLastCashCount = Market().GetCashCount(m_iCashType);
  m_kText_Count->text = UI_Helper::FormatCashString(m_ullLastCashCount);
}

void UI_Com_Market_CashEntry::OnBtn_Select() {
  if (m_kUISys) m_kUISys->OnSelectCashEntry(m_iCashType);
  PlayEffectSound("UE_Sold", MOST_TAB_SOUNDS);
}

// ---- The counter

void UI_Page_Market_ExchangeCash::Init(UI_Sys_Market& kUISys) {
  m_kUISys = kUISys;
  // No kind is chosen yet; SetData starts the watch again once there is one.
  m_kWatch.Stop();
}

void UI_Page_Market_ExchangeCash::Show() {
  // This gives the tabs their ids, so it must run before SetData selects one of them.
  FillCells(m_kComs_Cash, TRADED, [this](auto& kTab, int iCashType) { kTab.SetData(*m_kUISys, iCashType); });
  PlayAnimation(AnimationName::UI_SHOW, PAGE_POPS_AT);
}

// The kind is stored first, because the refresh reads it. The refresh comes before the animation,
// so the panels pop with the new amounts.
void UI_Page_Market_ExchangeCash::SetData(int iSelectCashType) {
  m_iSelectCashType = iSelectCashType;
  m_kTabGroup_CashEntries->SetTabSelect(iSelectCashType);
  WatchStock(m_kWatch, iSelectCashType);
  _refreshUI();
  PlayAnimation(AnimationName::UI_SPECIAL_1, 0);
}

void UI_Page_Market_ExchangeCash::frame() {
  if (!m_kWatch.Changed()) return;
  LC_Helper::PopNotify(LC_Asset_Notify::NT_MARKET);  // a merchant who comes now is seen
  _refreshUI();
}

void UI_Page_Market_ExchangeCash::_refreshUI() {
  for (const auto& kImage : m_kImages_ExchangeCashIcon) kImage->sprite = UI_Helper::GetCashIcon(m_iSelectCashType);
  const auto* kEntry = Market().GetCashEntry(m_iSelectCashType);
  if (!kEntry) return GS_Debug::LogError("Can't find cash entry");
  // Buying and selling are meant from the player's side: the first is what the player pays, the
  // second what the market pays, each with its own rate.
  const uint64_t ulBuyCoins = LC_Helper::MarketBatchPrice(m_iSelectCashType, kEntry->m_fCashBuyPriceRate);
  const uint64_t ulSellCoins = LC_Helper::MarketBatchPrice(m_iSelectCashType, kEntry->m_fCashSellPriceRate);
  // A kind without a price cannot be traded: both buttons stay off, whatever the two sides hold.
  const bool bHasPrice = LC_Helper::GetVecTypePrice(VT_CASH, m_iSelectCashType) > 0;

  // Each result is kept in its own variable because ShowAmount also writes the label. Joined
  // directly with &&, a failed first check would leave the second label unwritten.
  const bool bInStock = ShowAmount(*m_kText_ExchangeBuy_CashCount, BATCH, kEntry->m_ullCashCount);
  const bool bPlayerCanPay = ShowAmount(*m_kText_ExchangeBuy_CoinCount, ulBuyCoins, Owned(CT_COIN));
  m_kBtn_Buy->SetButtonEnable(bHasPrice && bInStock && bPlayerCanPay);

  const bool bOwned = ShowAmount(*m_kText_ExchangeSell_CashCount, BATCH, Owned(m_iSelectCashType));
  // The market can run out of coins as well, and then the player cannot sell.
  const bool bMarketCanPay = ShowAmount(*m_kText_ExchangeSell_CoinCount, ulSellCoins, Market().GetCashCount(CT_COIN));
  m_kBtn_Sell->SetButtonEnable(bHasPrice && bOwned && bMarketCanPay);
}

void UI_Page_Market_ExchangeCash::OnBtn_Buy() {
  // Before a kind is chosen there is nothing to trade, so no command is sent and no sound is
  // played.
  if (m_iSelectCashType <= 0) return;
  LC_LogicCommand::Command_Market_BuyCash(m_iSelectCashType);
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_1);
}

void UI_Page_Market_ExchangeCash::OnBtn_Sell() {
  if (m_iSelectCashType <= 0) return;
  LC_LogicCommand::Command_Market_SellCash(m_iSelectCashType);
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_2);
}

// Other events are ignored. Past this check, anything that is not a purchase is a sale, which is
// why one flag is enough to pick the panel.
void UI_Page_Market_ExchangeCash::NotifyGameEvent(const LC_GameEvent& kEvent) {
  const bool bBought = kEvent.EventType() == LC_GameEvent::ET_MARKET_BUY_CASH;
  if (!bBought && kEvent.EventType() != LC_GameEvent::ET_MARKET_SELL_CASH) return;
  FlyContent(kEvent.VariableMap().GetVec4Int("AddContent"), bBought ? m_kNode_Buy : m_kNode_Sell);
  // The bar may not be loaded, and then there is nothing to hold.
  if (auto* kBar = LoadedScreen<UI_Sys_TopBar>(UI_SYSTEM_TOPBAR)) kBar->LockAllCashSemaphore(BAR_HELD_SECONDS);
}

// Returns the time to allow for the pops, not their full length. For the panels, buying comes at
// once, selling 0.1 later, and 0.2 is returned.
float UI_Page_Market_ExchangeCash::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  switch (eAnimationName) {
    case AnimationName::UI_SHOW: PAGE_POP.Show(this, fDelay); return POP_STEP;
    case AnimationName::UI_SPECIAL_1:
      PANEL_POP.Show(m_kNode_Buy, fDelay);
      PANEL_POP.Show(m_kNode_Sell, fDelay + POP_STEP);
      return 2 * POP_STEP;
    default: return 0;
  }
}

// ---- The screen

UI_ScreenPlan UI_Sys_Market::_plan() const {
  return {.m_eType = UI_SYSTEM_MARKET,
          .m_eBar = UI_Sys_TopBar::ST_ALLCASH_AND_COIN,
          .m_bFadesAtOnce = true,
          .m_fClosePopsAt = 0.3f,
          .m_fFadeOut = 0.3f,
          .m_fShowTime = 0.6f};
}

void UI_Sys_Market::_initUI() {
  // The same kind of entry as the tabs, here showing how many coins the market has left.
  m_kCom_CashCoin->SetData(*this, CT_COIN);
  m_kPage_ExchangeCash->Init(*this);
  // Opening the screen settles the market's notice, as the counter does for changes that come
  // while it is open.
  LC_Helper::PopNotify(LC_Asset_Notify::NT_MARKET);
}

// The delay is not used: the page pops at its own PAGE_POPS_AT. Show comes first, since the tabs
// need their ids before salt, the first of them, can be chosen.
void UI_Sys_Market::_playShow(float) {
  m_kPage_ExchangeCash->Show();
  OnSelectCashEntry(CT_SALT);
}
