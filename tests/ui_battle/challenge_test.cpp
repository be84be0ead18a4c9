// The challenge screen: its menu, both set-ups and the shop.
#include "battle_screens.h"

#include "core/tables/game_data.h"
#include "harness/random_finger.h"
#include "maps/fight/challenges.h"
#include "playerdata/messages/message_manager.h"
#include "playerdata/rules/economy.h"
#include "ui/battle/challenge/challenge.h"
#include "ui/battle/challenge/menu_page.h"
#include "ui/battle/challenge/set_up_pages.h"
#include "ui/battle/challenge/shop_page.h"
#include "ui/framework/color_platte.h"
#include "ui/framework/shell/main_menu.h"

namespace {

struct Challenge : BattleScreens {
  LC_Asset_Challenge& record = assets.m_kAsset_Challenge;
  UI_Sys_Challenge* screen = nullptr;

  Challenge() {
    for (const auto& unit : Tables().m_kCSVFormulaConfig)
      if (unit._iFormulaType == VT_UNIT && unit._iFormulaRank < 9) assets.m_kAsset_Formula.DiscoverFormula(unit._iID);
  }
  void open() {
    for (const auto& button : game.screen<UI_Sys_MainMenu>(UI_SYSTEM_MAINMENU)->m_akSystemButtons)
      if (button->m_eUIType == UI_SYSTEM_CHALLENGE) player.tap(button->m_kImage_SystemIcon->object().parent());
    screen = game.screen<UI_Sys_Challenge>(UI_SYSTEM_CHALLENGE);
    game.wait(2.5f);
  }
  template<class Page> Page& setUp(size_t entry, const Ref<Page>& page) {
    player.tap(screen->m_kPage_MainMenu->m_kMenuItemList[entry]->m_kBtn_Enter);
    game.wait(1.5f);
    return *page;
  }
  UI_Page_Challenge_Endless& endless() { return setUp(0, screen->m_kPage_Challenge_Endless); }
  UI_Page_Challenge_Push& push() { return setUp(1, screen->m_kPage_Challenge_Push); }
  static std::vector<UI_Com_Challenge_CandidateUnitEntry*> candidates(const UI_Page_Challenge_SetUp& page) {
    return page.object().findBelow<UI_Com_Challenge_CandidateUnitEntry>();
  }
  // The first movement decides whether it is the unit or the list that moves.
  void carry(const Component& cell, Vec2 firstMove, const Component& slot) {
    const Vec2 from = Finger::middleOf(cell.object());
    game.finger.press(from);
    game.finger.slideTo(from + firstMove, 2);
    game.finger.slideTo(Finger::middleOf(slot.object()), 5);
    game.finger.lift();
  }
};

TEST_F(Challenge, MenuShowsRecordsAndTicketsAndLeadsBack) {
  record.m_iTicket_Endless = 0;
  record.m_iChallengePush_MaxLevel = 57;
  record.m_ullChallengeEndless_MaxScore = 1234;
  open();
  look("challenge_menu");
  const auto& entries = screen->m_kPage_MainMenu->m_kMenuItemList;
  EXPECT_FALSE(entries[0]->m_kBtn_Enter->ButtonEnable());
  EXPECT_EQ(entries[0]->m_kText_Record->text, "1234");
  EXPECT_EQ(entries[1]->m_kText_Record->text, "57");
  record.StandAlone_RefreshChallengeTicket();  // at midnight
  game.wait(0.3f);
  EXPECT_TRUE(entries[0]->m_kBtn_Enter->ButtonEnable());

  push();
  EXPECT_TRUE(screen->m_kIcon_Return->on());
  EXPECT_FALSE(TappingPlayer::canReach(screen->m_kPage_MainMenu->m_kShopButton->object()));
  player.tap(screen->m_kNode_Close);
  EXPECT_EQ(screen->CurrentPageType(), UI_Sys_Challenge::PT_MAIN);
  player.tap(screen->m_kNode_Close);
  EXPECT_TRUE(menuComesBack());
  EXPECT_FALSE(isShown(UI_SYSTEM_CHALLENGE));
}

TEST_F(Challenge, EndlessTroopIsTappedAndDraggedTogether) {
  open();
  UI_Page_Challenge_Endless& page = endless();
  EXPECT_FALSE(page.m_kBtn_Ready->ButtonEnable());
  const auto cells = candidates(page);
  record.SetChallengeEndlss_FightUnitTypeID(0, UNICORN);
  record.SetChallengeEndlss_FightUnitTypeID(1, 116107);
  record.SetChallengeEndlss_FightUnitTypeID(3, 115108);
  player.tapTwice(cells[0]);
  EXPECT_EQ(record.GetChallengeEndless_FightUnitTypeID(2), MILITIA);
  game.wait(0.6f);
  player.tapTwice(cells[0]);
  EXPECT_TRUE(isWarnedOf("This unit is already in endless challenge troop."));
  game.wait(4);

  carry(*cells[0], {-40, 0}, *page.m_kComs_FightUnitEntries[5]);
  game.wait(0.6f);
  EXPECT_EQ(record.GetChallengeEndless_FightUnitTypeID(5), MILITIA);
  EXPECT_FALSE(page.m_kComs_FightUnitEntries[2]->m_kNode_Content->on());
  look("challenge_endless");
  carry(*cells[1], {0, 40}, *page.m_kComs_FightUnitEntries[6]);
  EXPECT_EQ(record.GetChallengeEndless_FightUnitTypeID(6), 0) << "that one scrolled";
  player.tap(childByPath(page.m_kComs_FightUnitEntries[3]->m_kNode_Content->children(), "Btn_Clear"));
  EXPECT_EQ(record.GetChallengeEndless_FightUnitTypeID(3), 0);

  player.tap(page.m_kTabGroup_CandidateUnitFilter->object().children()[3]);
  game.wait(0.5f);
  EXPECT_TRUE(candidates(page).empty()) << "nothing of rank 9 is discovered";

  // With a game server the command does nothing, and the screen has to stay.
  GameMain::Instance()->m_eGameMode = GameMain::GM_WITHSERVER;
  page.OnBtn_Ready();
  LC_MessageManager::Instance()->PopMessage(LC_MessageManager::MT_DIALOG)->m_kCallBack_MessageConfirm();
  GameMain::Instance()->m_eGameMode = GameMain::GM_STANDALONE;
  ASSERT_TRUE(isShown(UI_SYSTEM_CHALLENGE));

  player.tap(page.m_kBtn_Ready);
  player.confirmDialog();
  ASSERT_TRUE(game.comesTo(LC_SceneManager::ST_CHALLENGE));
  EXPECT_EQ(battle().m_eMapLogicType, LC_Helper::MT_CHALLENGE_ENDLESS);
}

TEST_F(Challenge, AChosenCandidateIsStillMarkedWhenItComesBackIntoView) {
  open();
  UI_Page_Challenge_Endless& page = endless();
  const auto firstIsMarked = [&] {
    const auto& cell = *candidates(page)[0];
    const int rank = Tables().m_kCSVUnitConfig.GetEntryPtr(cell.UnitTypeID())->_iRank;
    return cell.m_kCard->m_kEmblem->m_kImage_Back->color != UT_ColorPlatte::Instance()->GetRankColor(rank);
  };
  player.tap(candidates(page)[0]);
  for (const float place : {1.0f, 0.0f, 1.0f}) {  // at the top, at the bottom, and back
    page.m_kCandidateUnitLoopScrollRect->setNormalisedPlace({0, place});
    game.wait(0.5f);
    EXPECT_EQ(firstIsMarked(), place == 1);
  }
}

TEST_F(Challenge, PushTroopIsDraggedUpAndHoldsTen) {
  open();
  UI_Page_Challenge_Push& page = push();
  player.tap("m_kPage_Challenge_Push/Sheet/Btn_Ready");
  player.confirmDialog();
  EXPECT_TRUE(isWarnedOf("Please add you unit in push challenge."));
  game.wait(4);

  const auto cells = candidates(page);
  carry(*cells[1], {40, 10}, *page.m_kComs_FightUnitEntries[9]);
  EXPECT_EQ(record.GetChallengePush_FightUnitTypeID(9), 0) << "sideways: the list has moved";
  carry(*cells[1], {40, 30}, *page.m_kComs_FightUnitEntries[9]);
  EXPECT_EQ(record.GetChallengePush_FightUnitTypeID(9), GUARD);
  int slot = 0;
  for (const int type : {UNICORN, 116107, 115108, 114107, 113107, 112107, 111107, 111104, 112104})
    record.SetChallengePush_FightUnitTypeID(slot++, type);
  game.wait(0.3f);
  look("challenge_push");
  player.tapTwice(cells[0]);
  EXPECT_TRUE(isWarnedOf("Push challenge troop is full."));
}

TEST_F(Challenge, TheStraightWayFromAnyCandidateToAnyPushSlotLiftsIt) {
  open();
  UI_Page_Challenge_Push& page = push();
  for (const auto* cell : candidates(page)) {
    const Vec2 from = Finger::middleOf(cell->object());
    const SceneObject* seen = widgetAt(from);
    if (!seen || seen->findAbove<UI_Com_Challenge_CandidateUnitEntry>() != cell) continue;
    for (const auto& slot : page.m_kComs_FightUnitEntries) {
      game.finger.press(from);
      game.finger.slideTo(Finger::middleOf(slot->object()), 20);
      EXPECT_TRUE(page.m_kCom_FightUnitDraggingNode->object().on()) << cell->UnitTypeID() << " " << slot->object().name;
      game.finger.slideTo(from, 5);
      game.finger.lift();
    }
  }
}

struct PushStart {
  int best;
  bool replay;
  int level;  // 0: none
};
struct PushChallenge : Challenge, testing::WithParamInterface<PushStart> {};
INSTANTIATE_TEST_SUITE_P(, PushChallenge,
                         testing::Values(PushStart{57, false, 58}, PushStart{57, true, 1}, PushStart{100, true, 0}));

TEST_P(PushChallenge, TakesOneTicketExactlyWhenItStarts) {
  record.m_iChallengePush_MaxLevel = GetParam().best;
  record.m_iTicket_Push = 3;
  record.SetChallengePush_FightUnitTypeID(0, MILITIA);
  open();
  UI_Page_Challenge_Push& page = push();
  if (GetParam().replay) player.tap("m_kPage_Challenge_Push/Sheet/Toggle_Replay");
  player.tap("m_kPage_Challenge_Push/Sheet/Btn_Ready");
  ASSERT_TRUE(player.waitUntil([&] { return game.find("m_kCom_DialogEntry")->on(); }));
  page.OnBtn_Ready();  // a second question waits behind the first
  player.confirmDialog();
  EXPECT_EQ(LC_SceneManager::Instance()->IsLoadingScene(), GetParam().level != 0);
  LC_MessageManager::Instance()->PopMessage(LC_MessageManager::MT_DIALOG)->m_kCallBack_MessageConfirm();
  EXPECT_EQ(record.m_iTicket_Push, GetParam().level ? 2 : 3);
  if (!GetParam().level) return;
  ASSERT_TRUE(game.comesTo(LC_SceneManager::ST_CHALLENGE));
  EXPECT_EQ(dynamic_cast<LC_MapLogic_Challenge_Push&>(battle()).DifficultID(), GetParam().level);
}

TEST_F(Challenge, ShopTakesWhatItShows) {
  const ContentVector offer = record.GetChallenge_ShopContent(1);
  const uint64_t price = LC_Helper::ComputeChallengeShopPrice(offer);
  record.ReduceChallenge_ShopContent(1, CountOf(offer) - 1);
  setCash(CT_CHALLENGE_COIN, price - 1);
  setCash(CT_COIN, 5 + 7 + 8);
  open();
  player.tap(screen->m_kPage_MainMenu->m_kShopButton);
  UI_Page_Challenge_Shop& shop = *screen->m_kPage_Shop;
  EXPECT_FALSE(assets.m_kAsset_Notify.HaveNotify({LC_Asset_Notify::NT_CHALLENGE_SHOP}));
  game.wait(1.5f);
  const auto cell = [&](size_t index) { return shop.object().findBelow<UI_Com_Challenge_ShopEntry>().at(index); };

  player.tap(cell(1));
  EXPECT_EQ(shop.m_kText_ContentPrice->text, std::to_string(price));
  EXPECT_FALSE(shop.m_kBtn_Buy->ButtonEnable());
  setCash(CT_CHALLENGE_COIN, price);
  player.tap(cell(1));
  player.tapTwice(shop.m_kBtn_Buy);
  EXPECT_EQ(assets.m_kAsset_Cash.GetCash(CT_CHALLENGE_COIN), 0u);
  game.wait(1);
  EXPECT_TRUE(cell(1)->m_kNode_SoldOut->on());
  look("challenge_shop");

  for (const char* shown : {"5", "7"}) {
    EXPECT_EQ(shop.m_kText_RefreshPrice->text, shown);
    player.tapTwice(shop.m_kBtn_Refresh);
    game.wait(1);
  }
  EXPECT_EQ(shop.m_kText_RefreshPrice->text, "9");
  EXPECT_FALSE(shop.m_kBtn_Refresh->ButtonEnable());

  setCash(CT_COIN, 9);
  game.wait(0.05f);
  shop.OnBtn_RefreshShopContent();
  float before = 0;
  for (int i = 0; i < 20; ++i) {
    game.wait(0.05f);
    EXPECT_GE(cell(0)->m_kCanvasGroup->alpha, before) << "new offers come in once";
    before = cell(0)->m_kCanvasGroup->alpha;
  }
  for (size_t i = 0; i < 3; ++i) EXPECT_EQ(cell(i)->object().find<UI_Tab>()->State() == UI_Helper::TS_SELECT, i == 1);
}

TEST_F(Challenge, SurvivesTheRandomFinger) {
  setCash(CT_CHALLENGE_COIN, 500);
  open();
  RandomFinger finger(game, 3);
  finger.avoid("m_kBtn_Confirm");
  for (int move = 0; move < 300; ++move) {
    if (!isShown(UI_SYSTEM_CHALLENGE)) UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_CHALLENGE);
    finger.makeOneMove();
  }
}

}  // namespace
