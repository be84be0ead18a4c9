// A new game is played to its last land, and printed as a table. Then the player goes back to the days of his
// conquests, to try what else he might have done with the same troop.
#include "long/campaign.h"
#include "battle/units/actor/actor.h"
#include "harness/tapping_player.h"
#include "maps_battles/battle_list.h"

#include <cstdio>

using namespace LC_Helper;
using Logic = LC_MapLogic_FightBase;

namespace {

// Battles allowed before any one land, its lost attempts included; the first land is held to none
// at all.
constexpr int MOST_PREPARATION = 5;
constexpr int HYDRA = 202002;
constexpr int SUNKEN_VAULT = 100007;
constexpr int SHORTEST_BOSS_FIGHT = 30;  // seconds

void PrintTable(const std::vector<Conquest>& kConquests) {
  std::printf("| Land | Battles before it | Minutes | Losses | Stars |\n|---|---|---|---|---|\n");
  for (const Conquest& kConquest : kConquests) {
    const Outcome& kOutcome = kConquest.outcome;
    std::printf("| %s | %d | %.1f | %d of %d | %d |\n", Campaign::nameOf(kConquest.land).c_str(),
                kConquest.battlesBefore, kOutcome.minutes, kOutcome.lost, kOutcome.units, kOutcome.stars);
  }
}

// Loads the day of the conquest and lets the same troop stand. standStill leaves the battle shown,
// so its result, variables and units can still be read afterwards.
void ExpectNoWinByStandingStill(Campaign& kCampaign, const Conquest& kConquest) {
  kCampaign.goBackTo(kConquest.savedGame);
  // It has to be the troop that won the land, or the comparison would say nothing.
  EXPECT_EQ(kCampaign.player().m_kAsset_Troop.GetUnitCountInTroop(), kConquest.outcome.units);
  kCampaign.standStill(kConquest.land);
  EXPECT_NE(kCampaign.logic().GetFightResult(), Logic::FR_WIN);

  // Nor is it a near thing.
  EXPECT_EQ(kCampaign.logic().RuntimeVariables().GetInt("RescueNPCFromCage_SuccessCount"), 0);
  // In a land without this unit type the loop has nothing to check.
  for (const LC_Actor_Unit* kHydra : kCampaign.living({.iUnitTypeID = HYDRA}))
    EXPECT_EQ(kHydra->HP(), kHydra->GetUnitAttribute(UAT_MAX_HP));
}

// "All", and a click on the place of the boss.
void ExpectNoWinByOneClick(Campaign& kCampaign, const Conquest& kConquest) {
  constexpr float UNTIL_ALL_STAND = 4, UNTIL_A_QUICK_WIN = 45;
  kCampaign.goBackTo(kConquest.savedGame);
  kCampaign.enter(Fight::story(kConquest.land));
  kCampaign.closeBrief();
  kCampaign.wait(UNTIL_ALL_STAND);
  TappingPlayer(kCampaign).tap("m_kNode_SelectAll");
  // The place is noted once, so camera and finger aim at the same spot even if the boss moves in
  // the second between.
  const Vec3 kBossAt = kCampaign.find("Colossus")->worldPosition();
  LC_WorldManager::Instance()->m_kGameCamera->JumpTo(kBossAt, /*bSnap=*/true);
  kCampaign.wait(1);
  kCampaign.finger.tap(Finger::over(kBossAt));
  kCampaign.wait(UNTIL_A_QUICK_WIN);
  // An undecided battle passes as well as a lost one; only a victory by now fails.
  EXPECT_NE(kCampaign.logic().GetFightResult(), Logic::FR_WIN);
}

// The push is fought with the troop as it was saved. There is no second goBackTo, so the dungeon
// is chosen and fought in the state that the push has left.
void ExpectWinsInDungeonAndPush(Campaign& kCampaign, const Conquest& kConquest) {
  kCampaign.goBackTo(kConquest.savedGame);
  EXPECT_TRUE(kCampaign.play(kCampaign.pushOfHisStrength()).won) << "the push challenge";
  // Up to and including land 100007 only the push is tried; the dungeon joins in from 100008 on.
  if (kConquest.land <= Campaign::LAND_OF_THE_DUNGEON) return;
  EXPECT_TRUE(kCampaign.play(Campaign::dungeonOfHisStrength()).won) << "the dungeon";
}

struct NewGame : testing::TestWithParam<int> {};

}  // namespace

TEST_P(NewGame, IsPlayedToTheLastLandAtASteadyPace) {
  Campaign kCampaign(GetParam());
  std::vector<Conquest> kConquests;
  for (int iLand : Fight::lands()) {
    kConquests.push_back(kCampaign.conquer(iLand));
    // Ends the test at the first land that is not won, so the table and the checks below deal with
    // conquests only.
    ASSERT_TRUE(kConquests.back().outcome.won) << Campaign::nameOf(iLand);
  }
  PrintTable(kConquests);

  EXPECT_EQ(kConquests.front().battlesBefore, 0) << "a new game does not give enough for the first battle";
  EXPECT_LE(kCampaign.longestWaitForNews(), 2) << "battles until something new could be afforded";
  for (const Conquest& kConquest : kConquests) {
    SCOPED_TRACE(Campaign::nameOf(kConquest.land));
    EXPECT_LE(kConquest.battlesBefore, MOST_PREPARATION);
    // A land without a boss counts as 30 seconds, which just meets the limit.
    EXPECT_GE(kConquest.outcome.secondsOfBoss.value_or(SHORTEST_BOSS_FIGHT), SHORTEST_BOSS_FIGHT);
    if (kConquest.land == SUNKEN_VAULT) ExpectNoWinByOneClick(kCampaign, kConquest);
    ExpectNoWinByStandingStill(kCampaign, kConquest);
    // Every third day: the three seeds try them all.
    if ((kConquest.land + GetParam()) % 3 == 0) ExpectWinsInDungeonAndPush(kCampaign, kConquest);
  }
}
// Added to the number of a land, the three seeds leave three different remainders, so one of them
// divides by three. For land 100001 that is seed 1, as 100002 does.
INSTANTIATE_TEST_SUITE_P(Seed, NewGame, testing::Values(1, 2, 3), testing::PrintToStringParamName());

TEST(Rebellions, AreBeatenAtTheTopOfTheLadder) {
  constexpr int LAST_ROW = 30;
  for (const ListedBattle& kListed : AllBattles()) {
    if (kListed.fight.kind != MT_REBEL) continue;
    // Takes area and kind of battle from the list but sets the row to 30. The listed orders are
    // still the ones that the commander follows.
    const Fight kFight = Fight::rebellion(kListed.fight.area, kListed.fight.logic, LAST_ROW);
    FightRun run;
    run.raiseTroop(kFight.strength());
    run.enter(kFight);
    run.closeBrief();
    Commander(run, kListed.orders).fight();
    EXPECT_EQ(run.logic().GetFightResult(), Logic::FR_WIN) << kListed.name;
  }
}
