// Curing the wounded.
#include "harness/map_screens.h"

#include "core/shared/protocol_enums.h"
#include "harness/tables.h"
#include "playerdata/rules/economy.h"
#include "presentation/models/visible.h"
#include "ui/framework/shell/interface_model.h"
#include "ui/framework/widgets/tab.h"
#include "ui/meta/troop/respawn_screen.h"

namespace {

// The player's wounded are entered directly into the respawn asset before the screen opens, and
// then cured by finger. The tests check that the assets and the screen agree, and that the mark
// sits on the type the next cure is meant for.
constexpr int MILITIA = 111001, SECOND = 111102;

// Returns a list instead of one ID, so that ElementsAre also fails when two tabs are marked or
// none is.
std::vector<int> marked(const UI_Sys_Respawn& kScreen) {
  std::vector<int> kIDs;
  for (const UI_Tab* kTab : kScreen.object().findBelow<UI_Tab>())
    if (kTab->State() == UI_Helper::TS_SELECT) kIDs.push_back(kTab->m_iIdentifyID);
  return kIDs;
}

TEST(Respawn, ACureCostsWhatItShowsAndTheLastOfATypeMovesTheChoice) {
  MapScreenRun game;
  useRoundMilitia();
  LC_AssetManager& kPlayer = game.player();
  kPlayer.m_kAsset_Respawn.AddRespawnCount(MILITIA, 1);
  kPlayer.m_kAsset_Respawn.AddRespawnCount(SECOND, 3);
  // The purse holds the price of exactly one cure, so of the two taps below only one can be paid,
  // and the price of the next type must turn red.
  const uint64_t ulPrice = LC_Helper::GetRecruitUnitCost_UseCoin(MILITIA, 1, LC_Helper::RECRUIT_COIN_RATE_IN_CURE);
  game.setCash(CT_COIN, ulPrice);
  auto& kScreen = game.open<UI_Sys_Respawn>(UI_SYSTEM_RESPAWN);
  EXPECT_THAT(marked(kScreen), testing::ElementsAre(MILITIA));
  EXPECT_EQ(kScreen.m_kText_CoinCost->text, std::to_string(ulPrice));
  EXPECT_EQ(kScreen.m_kText_RespawnCount->text, "4/100");
  ASSERT_TRUE(kScreen.m_kAvatar->GetVisibleData());
  EXPECT_NEAR(kScreen.m_kAvatar->GetVisibleData()->object().worldRotation().angles().y, 3.5f * 18, 15);

  game.doubleTap(Finger::middleOf(kScreen.m_kBtn_Cure->object()));
  game.wait(0.5f);
  EXPECT_EQ(kPlayer.m_kAsset_Cash.GetCash(CT_COIN), 0u);
  EXPECT_EQ(kPlayer.m_kAsset_Unit.GetUnitCount(MILITIA), 12u);
  EXPECT_THAT(marked(kScreen), testing::ElementsAre(SECOND));
  EXPECT_EQ(kScreen.m_kText_CoinCost->color, (Color{1, 0, 0, 1}));
  EXPECT_FALSE(kScreen.m_kBtn_Cure->pressable);
}

TEST(Respawn, QuickTapsCureOnlyTheChosenType) {
  MapScreenRun game;
  useRoundMilitia();
  LC_Asset_Respawn& kWounded = game.player().m_kAsset_Respawn;
  kWounded.AddRespawnCount(SECOND, 3);
  kWounded.AddRespawnCount(MILITIA, 1);
  game.setCash(CT_COIN, 10'000);
  auto& kScreen = game.open<UI_Sys_Respawn>(UI_SYSTEM_RESPAWN);
  kScreen.OnSelect_UnitEntry(MILITIA);
  // The first tap cures the single militia, 4 wounded become 3, and the mark moves on to SECOND.
  // The other three taps come too soon after that to count as a choice of SECOND.
  for (int i = 0; i < 4; ++i) {
    game.finger.tap(kScreen.m_kBtn_Cure->object());
    game.wait(0.3f);
  }
  EXPECT_EQ(kWounded.GetCurrentUnitCount(), 3);
  EXPECT_THAT(marked(kScreen), testing::ElementsAre(SECOND));

  // Touching the entry makes it the player's own choice, so the next tap does cure: 3 become 2.
  game.finger.tap(*kScreen.m_kUnitLoopScrollRect->content->object().children().front());
  game.finger.tap(kScreen.m_kBtn_Cure->object());
  EXPECT_EQ(kWounded.GetCurrentUnitCount(), 2) << "who touches a type means it";
}

TEST(Respawn, TheChoiceKeepsItsMarkWhenItIsScrolledAwayAndBack) {
  MapScreenRun game;
  game.ownEverything();
  auto& kScreen = game.open<UI_Sys_Respawn>(UI_SYSTEM_RESPAWN);
  const int iSecond = game.player().m_kAsset_Respawn.GetAllUnitTypeIDList()[1];
  game.finger.tap(*kScreen.m_kUnitLoopScrollRect->content->object().children()[1]);
  const Vec2 kList = Finger::middleOf(kScreen.m_kUnitLoopScrollRect->object());
  // Four drags of 400 units push the chosen cell out of the list, where no other cell may show its
  // mark; four drags back must bring the mark back.
  for (const float fWay : {200.0f, -200.0f}) {
    for (int i = 0; i < 4; ++i) game.finger.drag(kList - Vec2{0, fWay}, kList + Vec2{0, fWay});
    game.wait(2);
    EXPECT_EQ(marked(kScreen), fWay > 0 ? std::vector<int>{} : std::vector{iSecond});
  }
}

}  // namespace
