// Market, secret shop, playhouse and the gate of the dungeon; and that each land's building opens its screen.
#include "harness/map_screens.h"

#include "core/shared/protocol_enums.h"
#include "core/tables/game_data.h"
#include "harness/new_player.h"
#include "maps/scenes/battle_scenes.h"
#include "maps/world/map_logic_main_map.h"
#include "maps/world/world_area.h"
#include "online/services/outside_services.h"
#include "ui/framework/color_platte.h"
#include "ui/framework/shell/top_bar.h"
#include "ui/meta/dungeon/dungeon_entry_screen.h"
#include "ui/meta/trade/advertisement_screen.h"
#include "ui/meta/trade/market_screen.h"
#include "ui/meta/trade/secret_shop_screen.h"
#include "ui/meta/worldarea/area_panel.h"

#include <set>

namespace {

using testing::ElementsAre;

uint64_t cash(int iCashType) { return MapScreenRun::player().m_kAsset_Cash.GetCash(iCashType); }

// The scale is compared with exactly 1, so a node that is still growing doesn't count as standing.
// Wait for the bar's movement to end before asking, and call this only while the top bar exists,
// since its pointer is followed unchecked.
bool wholeBarStands(const MapScreenRun& game) {
  const auto& kBar = *game.screen<UI_Sys_TopBar>(UI_SYSTEM_TOPBAR);
  const auto Stands = [](const Ref<WidgetRect>& kNode) { return kNode->live() && kNode->object().scale().y == 1; };
  return Stands(kBar.m_kNode_Achivement) && Stands(kBar.m_kNode_WorldMagicForce) && Stands(kBar.m_kNode_MainCash);
}

TEST(Buildings, EachOpensItsScreenWithATapAndLeavesMenuAndBarStanding) {
  constexpr std::pair<int, UIType> BUILDINGS[] = {
    {100002, UI_SYSTEM_MINIGAME_DICE}, {100003, UI_SYSTEM_ADVERTISEMENT},        {100004, UI_SYSTEM_MINIGAME_SACRIFICE},
    {100005, UI_SYSTEM_MARKET},        {100006, UI_SYSTEM_MINIGAME_SLOTMACHINE}, {100007, UI_SYSTEM_DUNGEON},
    {100008, UI_SYSTEM_SECRETSHOP}};
  MapScreenRun game;
  game.ownEverything();
  // The cast to a reference throws if another map is showing, which ends the test here instead of
  // going on with a wrong map.
  auto& kMap = dynamic_cast<LC_MapLogic_MainMap&>(*LC_SceneManager::Instance()->GetCurrentShowSceneMapLogic());
  for (const auto& [iAreaID, eScreen] : BUILDINGS) {
    SCOPED_TRACE(iAreaID);
    LC_WorldArea& kArea = *kMap.GetWorldArea(iAreaID);
    // The building has to be in view, because the tap below goes to the place where its panel is
    // drawn.
    LC_WorldManager::Instance()->m_kGameCamera->JumpTo(kArea.object(), /*bSnap=*/true);
    game.wait(1.1f);
    game.finger.tap(kArea.UICom_WorldArea()->m_kCom_Func->m_kImage_Back->object());
    ASSERT_TRUE(game.isShown(eScreen));
    EXPECT_FALSE(game.menuStands());
    // Longer than the three seconds for which the secret shop refuses to close, so that one wait
    // serves all the screens.
    game.wait(3.1f);
    game.close(eScreen);
    EXPECT_FALSE(game.isShown(eScreen));
    EXPECT_TRUE(game.menuStands());
    EXPECT_TRUE(wholeBarStands(game));
  }
}

// ---- The market

struct Market : testing::Test {
  MapScreenRun game;
  LC_Asset_Market& market = game.player().m_kAsset_Market;
  // Opened through the game and taken from its market screen, so this member has to stay below the
  // other two.
  UI_Page_Market_ExchangeCash& page = *game.open<UI_Sys_Market>(UI_SYSTEM_MARKET).m_kPage_ExchangeCash;

  // Gives the market a stock of its own for each case: salt and lead with a buying rate of 1.25
  // and a selling rate of 0.75, and coins without rates. The page is shown again afterwards so
  // that it draws the new numbers.
  void stock(uint64_t ulEach, uint64_t ulCoins) {
    market.ReUse();
    for (const int iKind : {CT_SALT, CT_LEAD}) market.AddCashEntry(iKind, {iKind, ulEach, 1.25f, 0.75f});
    market.AddCashEntry(CT_COIN, {CT_COIN, ulCoins});
    page.Show();
    game.wait(1);
  }
  // Counts tabs from zero. In these tests 0 is salt and 3 is lead.
  void choose(size_t iTab) {
    game.finger.tap(page.m_kComs_Cash[iTab]->object());
    game.wait(0.5f);
  }
  static bool isRed(const Label& kText) { return kText.color == UT_ColorPlatte::Instance()->Color_Common_LightRed; }
};

TEST_F(Market, ATradeMovesWhatThePanelShows) {
  stock(30, 100);
  // Just enough for one purchase: ten salt cost 10 * 1.25 = 12.5, cut to 12 coins. The second tap
  // of the pair must not take anything more, and with no coins left the button goes off.
  game.setCash(CT_COIN, 12);
  game.setCash(CT_SALT, 0);
  game.setCash(CT_LEAD, 10);
  choose(0);
  EXPECT_EQ(page.m_kText_ExchangeBuy_CoinCount->text, "12");
  game.doubleTap(Finger::middleOf(page.m_kBtn_Buy->object()));
  game.wait(0.25f);
  EXPECT_THAT((std::array{cash(CT_COIN), cash(CT_SALT)}), ElementsAre(0, 10));
  EXPECT_EQ(page.m_kComs_Cash[0]->m_kText_Count->text, "20");
  EXPECT_FALSE(page.m_kBtn_Buy->ButtonEnable());

  choose(3);
  // Ten lead are worth 20 before the rate, so selling them brings 20 * 0.75 = 15 coins.
  EXPECT_EQ(page.m_kText_ExchangeSell_CoinCount->text, "15");
  game.finger.tap(page.m_kBtn_Sell->object());
  game.wait(0.25f);
  EXPECT_THAT((std::array{cash(CT_COIN), cash(CT_LEAD)}), ElementsAre(15, 0));
  EXPECT_TRUE(page.m_kComs_Cash[3]->m_kNativeGfx_CashAdd->playing());
  // The market's own coins follow both trades: 100 + 12 - 15 = 97.
  EXPECT_EQ(game.screen<UI_Sys_Market>(UI_SYSTEM_MARKET)->m_kCom_CashCoin->m_kText_Count->text, "97");
}

TEST_F(Market, EachShortageIsRedAndSwitchesItsButtonOff) {
  struct Case {
    uint64_t stock, coins, salt, marketCoins;
    const Label* red;
  };
  // The first case has exactly what both trades need: 10 in stock and 12 coins to buy, 10 salt and
  // 7 market coins to sell. Each other case is one short in a single value, and that value's label
  // is the one to turn red.
  const Case kCases[] = {{10, 12, 10, 7, nullptr},
                         {9, 12, 10, 7, page.m_kText_ExchangeBuy_CashCount},
                         {10, 11, 10, 7, page.m_kText_ExchangeBuy_CoinCount},
                         {10, 12, 9, 7, page.m_kText_ExchangeSell_CashCount},
                         {10, 12, 10, 6, page.m_kText_ExchangeSell_CoinCount}};
  for (const Case& kCase : kCases) {
    SCOPED_TRACE(&kCase - kCases);
    stock(kCase.stock, kCase.marketCoins);
    game.setCash(CT_COIN, kCase.coins);
    game.setCash(CT_SALT, kCase.salt);
    choose(0);
    // Goes through all labels found on the page, so a second red label fails as well as a missing
    // one. With nullptr no label may be red.
    for (const Label* kText : page.object().findBelow<Label>()) EXPECT_EQ(isRed(*kText), kText == kCase.red);
    EXPECT_EQ(page.m_kBtn_Buy->ButtonEnable(), kCase.stock >= 10 && kCase.coins >= 12);
    EXPECT_EQ(page.m_kBtn_Sell->ButtonEnable(), kCase.salt >= 10 && kCase.marketCoins >= 7);
  }
}

TEST_F(Market, ARestockReachesTheOpenScreen) {
  stock(5000, 5000);
  choose(3);
  // The area of the market's building is added before the restock. The notice must be gone
  // although the stock has changed, because the screen is open.
  game.player().m_kAsset_WorldArea.AddAreaEntry(100005);
  market.StandAlone_RefreshMarket();
  game.wait(0.25f);
  EXPECT_FALSE(game.player().m_kAsset_Notify.HaveNotify({LC_Asset_Notify::NT_MARKET})) << "the player has seen it";
  const auto& kLead = *market.GetCashEntry(CT_LEAD);
  EXPECT_EQ(page.m_kComs_Cash[3]->m_kText_Count->text, std::to_string(kLead.m_ullCashCount));
  // The price for ten lead is cut to a whole number like the others, here with whatever rate the
  // restock has set.
  EXPECT_EQ(page.m_kText_ExchangeBuy_CoinCount->text, std::to_string(static_cast<int>(20 * kLead.m_fCashBuyPriceRate)));
}

TEST_F(Market, AKindWithoutAPriceIsNotTraded) {
  constexpr int PRICELESS = 77;
  game.expectError("Unknow CashType");
  game.expectError("Can't find price config");
  // Player and market both hold 100 of this kind, so a lack of it isn't what switches the buttons
  // off.
  market.AddCashEntry(PRICELESS, {PRICELESS, 100});
  game.setCash(PRICELESS, 100);
  page.SetData(PRICELESS);
  EXPECT_FALSE(page.m_kBtn_Buy->ButtonEnable());
  EXPECT_FALSE(page.m_kBtn_Sell->ButtonEnable());
}

// ---- The secret shop

TEST(SecretShop, ShowsItsOffersInOrderSellsNothingAndStaysForThreeSeconds) {
  MapScreenRun game(Show::Offscreen);
  LC_Asset_SecretShop& kShop = game.player().m_kAsset_SecretShop;
  // Not in ascending order, so tabs sorted by ID would be noticed.
  const std::vector<int> kOffers{221003, 211002, 233001};
  for (const int iItem : kOffers) kShop.AddShopEntry(iItem, 4, 9);
  UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_SECRETSHOP);
  // The close button is tapped after 2.75 seconds, just before the three are over. The screen must
  // still be there 0.75 seconds later, so the early tap isn't kept for afterwards.
  game.frames(11, 0.25f);
  game.finger.tap(game.closeButton(UI_SYSTEM_SECRETSHOP));
  game.frames(3, 0.25f);
  ASSERT_TRUE(game.isShown(UI_SYSTEM_SECRETSHOP));

  SceneObject& kScreen = game.screen<UI_Sys_SecretShop>(UI_SYSTEM_SECRETSHOP)->object();
  const auto kTabs = kScreen.findBelow<UI_Tab>();
  ASSERT_EQ(kTabs.size(), kOffers.size());
  game.finger.tap(kTabs[1]->object());
  const uint64_t ulCoins = cash(CT_COIN);
  game.finger.tap(*game.below(kScreen, "Buy"));
  // The third offer shrinks while the screen is open, and its tab must go from 4 to 3. The tap on
  // Buy before it changes neither the coins nor the count of the selected offer.
  kShop.ReduceShopEntry(kOffers[2]);
  game.frames(3, 0.25f);
  game.look("SecretShop_offers");
  EXPECT_EQ(cash(CT_COIN), ulCoins);
  for (size_t i = 0; i < kTabs.size(); ++i) {
    EXPECT_EQ(kTabs[i]->m_iIdentifyID, kOffers[i]);
    EXPECT_EQ(kTabs[i]->State() == UI_Helper::TS_SELECT, i == 1);
    EXPECT_EQ(kTabs[i]->object().find<UI_Com_SecretShop_ShopEntry>()->m_kText_Count->text, i == 2 ? "3" : "4");
  }
}

// ---- The playhouse

// A film that ends when the test says so.
struct HeldFilm : RewardedVideo {
  std::function<void(Result)> end;
  bool IsSupported() const override { return true; }
  bool IsInitialized() const override { return true; }
  bool IsShowing() const override { return false; }
  void Init(const std::string&, bool) override {}
  bool IsReady(const std::optional<std::string>&) const override { return true; }
  // Keeps the callback without calling it, so the film goes on until the test calls end with a
  // result of its choice.
  void Show(const std::optional<std::string>&, std::function<void(Result)> kEnd) override { end = std::move(kEnd); }
};

TEST(Advertisement, FinishedFilmsFillThePotAndLengthenTheWait) {
  MapScreenRun game;
  const LC_Asset_Advertisement& kFilms = game.player().m_kAsset_Advertisement;
  auto& kScreen = game.open<UI_Sys_Advertisement>(UI_SYSTEM_ADVERTISEMENT);
  const auto& kStage = *kScreen.m_kPage_TV;
  const auto& kPot = *kScreen.m_kPage_Reward;
  EXPECT_FALSE(kPot.m_kBtn_ReceiveAward->ButtonEnable());
  // Each finished film makes the next wait three minutes longer. Two seconds into a wait of 3
  // minutes the text must contain 2:5, as in 2:58.
  for (const int iMinutes : {3, 6, 9}) {
    // From the second round on, this also shows that the wait before has run out.
    ASSERT_TRUE(kStage.m_kText_MovieReady->live());
    game.doubleTap(Finger::middleOf(kStage.m_kBtn_PlayMovie->object()));
    game.wait(2);
    EXPECT_FALSE(kStage.m_kBtn_PlayMovie->live());
    EXPECT_THAT(kStage.m_kText_MovieReadyTime->text, testing::HasSubstr(std::to_string(iMinutes - 1) + ":5"));
    // Four frames of a quarter second make a second, so 3 minutes take 3 * 60 * 4 = 720 frames.
    game.frames(iMinutes * 60 * 4, 0.25f);
  }
  // Three films at 10 coins each. The double taps would make it more if a second tap started
  // another film.
  EXPECT_EQ(kPot.m_kText_CoinCount->text, "30");
  const uint64_t ulCoins = cash(CT_COIN);
  game.doubleTap(Finger::middleOf(kPot.m_kBtn_ReceiveAward->object()));
  game.wait(0.25f);
  EXPECT_EQ(cash(CT_COIN), ulCoins + 30);
  EXPECT_EQ(kPot.m_kText_CoinCount->text, "0");
  // Emptying the pot doesn't set back the number of films.
  EXPECT_EQ(kFilms.FinishMovieCount(), 3);
}

TEST(Advertisement, OnlyAFinishedFilmCountsAlsoAfterTheScreenHasGone) {
  MapScreenRun game;
  // Put in after the game has started, in place of the service that was there. The reference is to
  // the owning pointer itself, and the cast below relies on its still holding a HeldFilm.
  auto& kService = OutsideServices::Instance().m_kRewardedVideo = std::make_unique<HeldFilm>();
  // FINISHED comes last because the pot isn't emptied between the rounds: it has to read 0, 0 and
  // then 10.
  for (const auto eResult : {RewardedVideo::SKIPPED, RewardedVideo::FAILED, RewardedVideo::FINISHED}) {
    game.finger.tap(game.open<UI_Sys_Advertisement>(UI_SYSTEM_ADVERTISEMENT).m_kPage_TV->m_kBtn_PlayMovie->object());
    game.close(UI_SYSTEM_ADVERTISEMENT);
    EXPECT_FALSE(UI_Manager::Instance()->GetUISystem(UI_SYSTEM_ADVERTISEMENT));
    // The screen is gone by now, so the callback may not depend on it. Its place is emptied before
    // the call, so a round in which no film was started would call an empty function and fail.
    std::exchange(static_cast<HeldFilm&>(*kService).end, nullptr)(eResult);
    EXPECT_EQ(game.player().m_kAsset_Advertisement.RewardCoinCount(), eResult == RewardedVideo::FINISHED ? 10u : 0u);
  }
}

// ---- The gate of the dungeon

TEST(DungeonEntry, TheDifficultyIsDrawnAroundTheTroopsStrength) {
  MapScreenRun game;
  std::set<int> kDrawn;
  // The draw is random. With 300 tries it is very unlikely that one of the three is missed, and
  // the set would also reveal a difficulty outside them.
  for (int i = 0; i < 300; ++i) kDrawn.insert(UI_Sys_Dungeon::DrawDifficultID(4000));
  EXPECT_THAT(kDrawn, ElementsAre(1, 2, 3));
}

TEST(DungeonEntry, EnterLeadsDownAndAfterwardsTheMapIsWholeAgain) {
  MapScreenRun game;
  game.ownEverything();
  // The second tap falls on a screen that is already leaving and must not disturb the way down.
  game.doubleTap(Finger::middleOf(*game.below(game.open(UI_SYSTEM_DUNGEON).object(), "Enter")));
  EXPECT_FALSE(game.isShown(UI_SYSTEM_DUNGEON));
  ASSERT_TRUE(game.comesTo(LC_SceneManager::ST_DUNGEON));
  game.wait(2);
  EXPECT_EQ(LC_SceneManager::Instance()->GetCurrentShowSceneMapLogicType(), LC_Helper::MT_DUNGEON);
  ShowMainMapScene();
  ASSERT_TRUE(game.comesTo(LC_SceneManager::ST_MAIN_MAP));
  game.wait(4);
  EXPECT_TRUE(game.menuStands());
  EXPECT_TRUE(wholeBarStands(game));
}

TEST(DungeonEntry, WhoGoesDownWithoutATroopLosesAtOnceAndComesBack) {
  MapScreenRun game;
  NewPlayer player(game);
  ASSERT_EQ(game.player().m_kAsset_Troop.GetUnitCountInTroop(), 0);
  game.finger.tap(*game.below(game.open(UI_SYSTEM_DUNGEON).object(), "Enter"));
  // The steps build on each other, and the && stops at the first that fails: the brief can be
  // closed only once the battle is there.
  ASSERT_TRUE(player.awaitBattle() && player.closeBrief());
  ASSERT_TRUE(player.leaveResult() && player.waitForMenu());
  game.wait(4);
  EXPECT_TRUE(wholeBarStands(game));
}

TEST(DungeonEntry, TheEarliestCloseBringsTheWholeBarBackAndEnterComesTooLate) {
  MapScreenRun game;
  UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_DUNGEON);
  auto& kScreen = *game.screen<UI_Sys_Dungeon>(UI_SYSTEM_DUNGEON);
  // Stops at the first frame in which the opening movement is over, the earliest moment that this
  // test takes for closing.
  ASSERT_TRUE(game.framesUntil([&] { return !kScreen.IsPlayAnimation(); }));
  kScreen.OnBtn_Close();
  game.frames(2);
  // Called directly, because the closing has begun two frames before. Entering must do nothing
  // now: after 4 seconds the main map is still showing, with menu and bar in place.
  kScreen.OnBtn_Enter();
  game.wait(4);
  EXPECT_EQ(LC_SceneManager::Instance()->GetCurrentShowSceneType(), LC_SceneManager::ST_MAIN_MAP);
  EXPECT_TRUE(game.menuStands());
  EXPECT_TRUE(wholeBarStands(game));
}

}  // namespace
