// The three bowls, the altar and the slot machine.
#include "harness/map_screens.h"

#include "core/shared/protocol_enums.h"
#include "harness/tables.h"
#include "platform/ground/basics/random.h"
#include "platform/ground/description/templates.h"
#include "ui/meta/minigames/dice_screen.h"
#include "ui/meta/minigames/sacrifice_screen.h"
#include "ui/meta/minigames/slot_machine_row.h"
#include "ui/meta/minigames/slot_machine_screen.h"

#include <set>

namespace {

// Plays the three minigames with the finger and compares coins, plays and units in the player's
// record with what the screen shows. Each fixture opens its screen while it is being built, so
// game must stay the first member. Results are drawn by chance: the tests read what came out and
// check that the payment agrees with the picture. A separate test rolls a single row built from
// templates of its own, and the last one takes pictures of all three games in motion.
constexpr int MILITIA = 111001, SECOND = 111102;

uint64_t cash(int iCashType) { return MapScreenRun::player().m_kAsset_Cash.GetCash(iCashType); }
// Handed out by reference, so the tests can write plays, price and prizes straight into the
// record.
LC_Asset_MiniGame& record() { return MapScreenRun::player().m_kAsset_MiniGame; }

// ---- The bowls

struct Dice : testing::Test {
  using Screen = UI_Sys_MiniGame_Dice;
  MapScreenRun game;
  Screen& screen = game.open<Screen>(UI_SYSTEM_MINIGAME_DICE);

  std::string words() const { return screen.m_kCom_TalkBubble->m_kLabel_TalkText->text; }
  float height(int iBowl) const { return game.below(screen.m_kComs_BowlEntry[iBowl]->object(), "Body")->position().y; }
  void play() {
    // Gives the button time to notice the coins and plays that a test has just set.
    game.wait(0.3f);
    game.finger.tap(screen.m_kBtn_Play->object());
  }
  void pick(int iBowl) { game.finger.tap(screen.m_kComs_BowlEntry[iBowl]->object()); }
  // Listed in the order of the entries and not from left to right, so a shuffled bowl shows up as
  // a changed number.
  std::vector<float> places() const {
    std::vector<float> kPlaces;
    for (const auto& kBowl : screen.m_kComs_BowlEntry) kPlaces.push_back(kBowl->object().position().x);
    return kPlaces;
  }
};

TEST_F(Dice, APickCountsOnlyAfterTheShuffleAndTheCoinLiesWhereTheResultSays) {
  const std::vector<float> kHomes = places();
  std::set<bool> kSeen;
  // Twelve rounds, so that both a win and a loss should turn up, which the last line asks for.
  for (int i = 0; i < 12; ++i) {
    game.setCash(CT_COIN, 100);
    record().m_iDice_PlayLeftCount = 10;
    play();
    game.wait(4.4f);
    // 4.4 s after the start the bowls are still being shuffled, so this pick must cost nothing. At
    // 5.1 s the game asks for one.
    pick(i % 3);
    EXPECT_EQ(cash(CT_COIN), 100u);
    game.wait(0.7f);
    EXPECT_EQ(words(), "Pick a bowl");
    EXPECT_EQ(places(), kHomes);
    EXPECT_EQ(height(i % 3), 0);
    pick(i % 3);
    // The second pick must not be paid for or rewarded again.
    pick(i % 3);

    const bool bWon = screen.m_kComs_BowlEntry[i % 3]->m_kNode_Content_Coin->find<Picture>()->live();
    kSeen.insert(bWon);
    // A loss takes 1 of the 100 coins; a win leaves the player 2 better off.
    EXPECT_EQ(cash(CT_COIN), bWon ? 102u : 99u);
    EXPECT_EQ(words(), bWon ? "Och, Lucky you" : "Haha, Lucky me");
    game.wait(1.3f);
    EXPECT_EQ(screen.m_kText_PlayLeftCount->text, "9");
    EXPECT_GT(height(i % 3), 0.9f);
    const auto ShowsCoin = [](const Ref<UI_Com_Dice_BowlEntry>& kBowl) {
      return kBowl->m_kNode_Content_Coin->find<Picture>()->live();
    };
    // Whatever was picked, exactly one of the three bowls hides the coin.
    EXPECT_EQ(std::ranges::count_if(screen.m_kComs_BowlEntry, ShowsCoin), 1);
  }
  EXPECT_EQ(kSeen.size(), 2u);
}

TEST_F(Dice, TheGameBreaksOffWithoutCoinsOrPlays) {
  struct Case {
    int coins, plays;
    const char* words;
  };
  for (const Case kCase :
       {Case{0, 5, "You need more coin"}, {5, 0, "I have no more coin"}, {0, 0, "You need more coin"}}) {
    // Each round starts with enough of both, and the coins or plays are taken away only once the
    // game is running. When both are missing, the coins are named first.
    game.setCash(CT_COIN, 5);
    record().m_iDice_PlayLeftCount = 5;
    play();
    game.setCash(CT_COIN, kCase.coins);
    record().m_iDice_PlayLeftCount = kCase.plays;
    game.wait(0.25f);
    EXPECT_EQ(words(), kCase.words);
    EXPECT_EQ(screen.CurrentGameState(), Screen::GS_END);
    EXPECT_FALSE(screen.m_kBtn_Play->pressable);
  }
}

TEST_F(Dice, TheLastResultIsShownToItsEnd) {
  game.setCash(CT_COIN, 5);
  record().m_iDice_PlayLeftCount = 1;
  play();
  game.wait(5.1f);
  pick(0);
  game.wait(0.8f);
  // That was the last play, yet the result keeps its words for now. The farewell has taken over
  // 1.4 s after the pick, with the contents of the bowls still in view.
  EXPECT_THAT(words(), testing::HasSubstr("Lucky"));
  game.wait(0.6f);
  EXPECT_EQ(words(), "I have no more coin");
  for (const auto& kBowl : screen.m_kComs_BowlEntry) EXPECT_TRUE(kBowl->m_kNode_Content->on());
}

TEST_F(Dice, ACloseDuringTheShuffleLeavesNoBowlAstray) {
  const std::vector<float> kHomes = places();
  game.setCash(CT_COIN, 5);
  play();
  // Waits for the first bowl to leave its home, so that the close really falls into the shuffle.
  ASSERT_TRUE(game.framesUntil([&] { return places() != kHomes; }));
  game.close(UI_SYSTEM_MINIGAME_DICE);
  game.open(UI_SYSTEM_MINIGAME_DICE);
  EXPECT_EQ(places(), kHomes);
  EXPECT_TRUE(screen.m_kBtn_Play->live());
  // Only a pick moves coins, and none was made.
  EXPECT_EQ(cash(CT_COIN), 5u);
}

// ---- The altar

struct Sacrifice : testing::Test {
  MapScreenRun game;
  LC_Asset_Units& units = game.player().m_kAsset_Unit;
  UI_Sys_MiniGame_Sacrifice& screen = game.open<UI_Sys_MiniGame_Sacrifice>(UI_SYSTEM_MINIGAME_SACRIFICE);

  Sacrifice() { useRoundMilitia(); }
  // Searched anew on each call, because a cell disappears with its last unit.
  auto cells() const { return screen.object().findBelow<UI_Com_Sacrifice_UnitEntry>(); }
  bool lifted() const { return screen.m_kCom_DragNode->live(); }
  void offer(size_t iCell) { game.finger.drag(cells()[iCell]->object(), *screen.m_kAltarNode); }
};

TEST_F(Sacrifice, ADragLiftsTheUnitOnlyWhenItGoesFarEnoughUpOrDown) {
  // Ways are counted from kStart. Straight up or down, 30 lifts the unit and 20 does not; with 25
  // sideways, 40 is still too flat and 41 is enough.
  const std::pair<Vec2, bool> kCases[] = {{{0, 30}, true},   {{0, -30}, true},  {{0, 20}, false},
                                          {{25, 30}, false}, {{25, 40}, false}, {{25, 41}, true}};
  for (const auto& [kWay, bLifts] : kCases) {
    SCOPED_TRACE(testing::Message() << kWay.x << " " << kWay.y);
    const Vec2 kCell = Finger::middleOf(cells()[0]->object());
    // Rounded, so that adding kWay gives exact positions at the limit.
    const Vec2 kStart{std::round(kCell.x) + 15, std::round(kCell.y)};  // far enough to be a drag
    game.finger.press(kCell);
    game.finger.moveTo(kStart);
    game.finger.moveTo(kStart + kWay);
    EXPECT_EQ(lifted(), bLifts);
    game.finger.lift();
    EXPECT_FALSE(lifted());
    game.wait(1);
  }
  // None of these drags ended on the altar, so no unit was given away.
  EXPECT_EQ(units.GetUnitCount(MILITIA), 11u);
}

TEST_F(Sacrifice, EachUnitBringsAPartOfItsCostAndTheLastTakesItsCellAway) {
  // A second kind of unit, so that a cell remains when the militia is used up.
  units.AddUnitCount(SECOND, 2);
  game.wait(1);
  ASSERT_EQ(cells().size(), 2u);
  for (uint32_t uiLeft = 11; uiLeft > 0; --uiLeft) {
    EXPECT_EQ(cells()[0]->m_kText_UnitCount->text, std::to_string(uiLeft));
    game.setCash(CT_SALT, 0);
    game.setCash(CT_SULFUR, 0);
    offer(0);
    EXPECT_EQ(units.GetUnitCount(MILITIA), uiLeft - 1);
    // Either salt or sulfur comes, not both and not neither. With the next line that means at most
    // 20 salt or 10 sulfur for a unit.
    EXPECT_NE(cash(CT_SALT) > 0, cash(CT_SULFUR) > 0);
    EXPECT_LE(cash(CT_SALT) + 2 * cash(CT_SULFUR), 20u);
    game.wait(0.5f);
  }
  ASSERT_EQ(cells().size(), 1u);
  // The other kind has moved up to the first cell.
  EXPECT_EQ(cells()[0]->m_kText_UnitCount->text, "2");
}

// ---- The slot machine

const UI_Com_LotteryEntry_Item* inWindow(const UI_Com_LotteryEntry& kReel) {
  // Compared exactly, so a cell that stops a little off the middle row does not count. The result
  // is then null, which callers have to check before they use it.
  const auto kCell = std::ranges::find(kReel.m_kSlotItem, 0.0f, [](const auto& c) { return c->m_kMainNode->place.y; });
  return kCell == kReel.m_kSlotItem.end() ? nullptr : kCell->get();
}

struct SlotMachine : testing::Test {
  MapScreenRun game;
  UI_Sys_MiniGame_SlotMachine& screen = game.open<UI_Sys_MiniGame_SlotMachine>(UI_SYSTEM_MINIGAME_SLOTMACHINE);
  UI_Com_LotteryMachine& machine = *screen.m_kLotteryMachine;

  void spin() { game.finger.tap(screen.m_kBtn_Play->object()); }
  bool comesToRest() {
    return game.framesUntil([&] { return !machine.Running(); });
  }
  void expectInEveryWindow(const ContentVector& kPrize) {
    for (const auto& kReel : machine.m_kLottertEntry) {
      // An ASSERT leaves only this helper, so the test that called it goes on.
      ASSERT_TRUE(inWindow(*kReel));
      EXPECT_EQ(inWindow(*kReel)->m_kIcon->sprite, UI_Helper::GetVecTypeIcon(KindOf(kPrize), TypeOf(kPrize)));
      EXPECT_EQ(inWindow(*kReel)->m_kNumber->text, std::to_string(CountOf(kPrize)));
    }
  }
};

TEST_F(SlotMachine, TenSpinsEachCostOnePlayAndShowWhatTheyGave) {
  int iWins = 0;
  for (int iLeft = 9; iLeft >= 0; --iLeft) {
    // Emptied before each spin, so that whatever is found afterwards came from this one.
    for (const int iKind : {CT_SALT, CT_SULFUR, CT_ACID}) game.setCash(iKind, 0);
    spin();
    // A second tap while the reels turn must not cost another play.
    spin();
    EXPECT_EQ(record().m_iSlotMachine_PlayLeftCount, iLeft);
    ASSERT_TRUE(machine.Running());
    ASSERT_TRUE(comesToRest());
    for (const ContentVector& kPrize : record().m_kSlotMachine_Content) {
      // A prize whose cash is still 0 was not won; a spin may win nothing.
      if (cash(TypeOf(kPrize)) == 0) continue;
      ++iWins;
      expectInEveryWindow(kPrize);
    }
  }
  EXPECT_GT(iWins, 0);
  EXPECT_EQ(screen.m_kText_PlayLeftCount->text, "0");
  EXPECT_FALSE(screen.m_kBtn_Play->pressable);
  spin();
  EXPECT_FALSE(machine.Running());

  record().m_iSlotMachine_PlayLeftCount = 1;
  record().m_iSlotMachine_PlayPrice = 5;
  // The price is 5, so 5 coins keep the button alive and 4 do not.
  for (const int iCoins : {5, 4}) {
    game.setCash(CT_COIN, iCoins);
    game.wait(0.3f);
    EXPECT_EQ(screen.m_kBtn_Play->pressable, iCoins == 5);
  }
}

TEST_F(SlotMachine, EveryWinRestsInTheMiddleRowWhateverTheFramesAndReopenings) {
  Random kDraws(7);
  // Stops at the first failure, since later rounds go on from the same reels.
  for (int i = 0; i < 200 && !HasFailure(); ++i) {
    // The amount differs in each round, so a number left over from an earlier one is noticed.
    const ContentVector kPrize = UT_Helper::NewVec4Int(VT_CASH, CT_GOLD, 0, 2 + i);
    screen.PlayGameResultEffect(/*bResult=*/true, kPrize);
    // Rounds 4, 9, 14 and so on are cut short after 1 to 20 frames, and the others get up to 1000
    // to come to rest.
    const bool bBrokenOff = i % 5 == 4;
    for (int iFrames = bBrokenOff ? kDraws.whole(1, 20) : 1000; iFrames > 0 && machine.Running(); --iFrames)
      game.frames(1, kDraws.real(0.01f, 0.3f));
    if (!bBrokenOff) expectInEveryWindow(kPrize);
    if (!bBrokenOff && i % 3 != 0) continue;
    // Hidden but not unloaded, so the next round starts with the same reels, even after a spin
    // that was broken off. Each third round reopens the screen too.
    UI_Manager::Instance()->HideUISystem(UI_SYSTEM_MINIGAME_SLOTMACHINE, /*bUnload=*/false);
    UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_MINIGAME_SLOTMACHINE);
  }
}

TEST_F(SlotMachine, WithoutPrizesTheReelsRunBlank) {
  record().m_kSlotMachine_Content.clear();
  // Reopened so that the screen is set up with the empty prize list.
  game.close(UI_SYSTEM_MINIGAME_SLOTMACHINE);
  game.open(UI_SYSTEM_MINIGAME_SLOTMACHINE);
  machine.Run();
  ASSERT_TRUE(comesToRest());
  // A cell still rests in the window, only without an icon.
  EXPECT_FALSE(inWindow(*machine.m_kLottertEntry[0])->m_kIcon->live());
  EXPECT_EQ(game.logged("Slot machine run completed,index:2  Vec4:0 0 0 0"), 1);
}

const char* const TILE = R"(<object name="UI_Com_SlotMachine_Tile">
  <WidgetRect extent="60 20"/> <UI_Com_SlotMachine_Tile m_kImage_IconBack="."/> <Picture/>
  <object name="m_kImage_Icon"><WidgetRect/><Picture/></object> <copy of="UI/Common/Text" name="m_kText_TileIndex"/>
</object>)";

// The path to the tiles' root names nodes inside the copied LoopList, so it depends on the names
// in that template.
const char* const ROW = R"(<object name="Row">
  <WidgetRect/> <Canvas order="200"/> <UI_Com_SlotMachine_Row m_kNode_TilesRoot="m_kLoopRect_Tiles/viewport/content"/>
  <copy of="UI/Common/LoopList" name="m_kLoopRect_Tiles">
    <WidgetRect extent="100 700"/> <UI_LoopVerticalScrollRect cellTemplateName="UI_Com_SlotMachine_Tile"/>
  </copy>
</object>)";

TEST(SlotMachineRow, RollsToATileThatShowsTheContent) {
  MainMapRun game(Show::Nothing, {{"UI/UI_Com_SlotMachine_Tile.xml", TILE}, {"Test/Row.xml", ROW}});
  game.withoutTutorials();
  SceneObject& kPlaced = *copyObject(*load<ObjectTemplate>("Test/Row"), LC_WorldManager::Instance()->m_kUINode);
  auto& kRow = *kPlaced.find<UI_Com_SlotMachine_Row>();
  const ContentList& kPrizes = record().m_kSlotMachine_Content;
  // Only the first two prizes are on the tiles, so the third cannot be found: StartRoll reports
  // the error and returns 0.
  kRow.SetData({kPrizes[0], kPrizes[1]});
  game.wait(1);
  const auto kTiles = kPlaced.findBelow<UI_Com_SlotMachine_Tile>();
  ASSERT_EQ(kTiles.size(), 20u);
  game.expectError("Can't Find DstTile");
  EXPECT_EQ(kRow.StartRoll(kPrizes[2], 0), 0);

  kRow.m_kLoopRect_Tiles->enable(false);  // or it would pull its content back
  EXPECT_EQ(kRow.StartRoll(kPrizes[1], 0), 2);
  game.wait(5.1f);
  // Rolling moves the root and not the single tiles, so a tile's place in the window is the sum of
  // both.
  const auto kInWindow = std::ranges::find(kTiles, -110.0f, [&](const UI_Com_SlotMachine_Tile* kTile) {
    return kRow.m_kNode_TilesRoot->place.y + rectOf(kTile->object())->place.y;
  });
  ASSERT_NE(kInWindow, kTiles.end());
  EXPECT_EQ((*kInWindow)->Content(), kPrizes[1]);
  kRow.UnInit();
  // UnInit must give back all 20 tiles, so kTiles is not to be used from here on.
  EXPECT_THAT(kPlaced.findBelow<UI_Com_SlotMachine_Tile>(), testing::IsEmpty());
}

// ---- In the middle of a game

TEST(MiniGames, ShowTheirMoves) {
  MapScreenRun game(Show::Offscreen);
  // Steps of a tenth of a second: 1.4 s becomes 14 frames.
  const auto Pass = [&](float fSeconds) { game.frames(static_cast<int>(fSeconds * 10), 0.1f); };
  game.setCash(CT_COIN, 20);
  auto& kDice = game.open<UI_Sys_MiniGame_Dice>(UI_SYSTEM_MINIGAME_DICE);
  game.finger.tap(kDice.m_kBtn_Play->object());
  Pass(1.4f);
  game.look("Dice_coin");
  // Before the shuffle the coin is shown under the middle bowl.
  EXPECT_TRUE(kDice.m_kComs_BowlEntry[1]->m_kNode_Content_Coin->find<Picture>()->live());
  Pass(4.6f);
  game.look("Dice_pick");
  game.finger.tap(kDice.m_kComs_BowlEntry[2]->object());
  Pass(0.7f);
  game.look("Dice_result");
  game.close(UI_SYSTEM_MINIGAME_DICE);

  auto& kAltar = game.open<UI_Sys_MiniGame_Sacrifice>(UI_SYSTEM_MINIGAME_SACRIFICE);
  game.finger.press(Finger::middleOf(kAltar.object().findBelow<UI_Com_Sacrifice_UnitEntry>()[0]->object()));
  // Ends beside the middle of the altar but still counts as an offering, as the unit count below
  // shows.
  game.finger.slideTo(Finger::middleOf(*kAltar.m_kAltarNode) + Vec2{-60, 0}, 5);
  game.look("Sacrifice_drag");
  game.finger.lift();
  Pass(0.3f);
  game.look("Sacrifice_flames");
  EXPECT_EQ(game.player().m_kAsset_Unit.GetUnitCount(MILITIA), 10u);
  game.close(UI_SYSTEM_MINIGAME_SACRIFICE);

  game.finger.tap(game.open<UI_Sys_MiniGame_SlotMachine>(UI_SYSTEM_MINIGAME_SLOTMACHINE).m_kBtn_Play->object());
  // Short enough to catch the reels while they turn.
  Pass(0.6f);
  game.look("SlotMachine_spin");
}

}  // namespace
