/*
 * Checks how costs are tested and paid, what things are worth, and how units gain strength and
 * experience. A test opens a PlayerRun with a new player, adds what the case needs, calls the
 * LC_Helper rules and reads back results, assets and the log. The rules take no player as an
 * argument, so the PlayerRun has to exist before they are called.
 */
#include "playerdata/rules/economy.h"
#include "core/shared/protocol_enums.h"
#include "core/shared/vectors.pb.h"
#include "core/tables/cell_text.h"
#include "harness/player_run.h"
#include "playerdata/rules/rewards.h"

#include <gtest/gtest.h>

namespace {
// An unreadable cost such as "xx" must come out as false, although an empty list of costs passes.
bool Affordable(const char* kCost) { return LC_Helper::CheckResourceCost(UT_Helper::ParseVector4IntList(kCost)); }
}  // namespace

TEST(Economy, CostsAreCheckedAsAWhole) {
  PlayerRun run;
  run.player.m_kAsset_ItemPack.AddItem(211002, 2);
  // Costs of the same kind are summed before they are compared: 150 and 51 each fit into 200 salt,
  // but 201 does not.
  const std::pair<const char*, bool> cases[] = {
    {"100 1 0 200", true},              // all the salt of a new game
    {"100 1 0 150|100 1 0 51", false},  // together too much
    {"100 1 0 0", false},
    {"300 211002 0 2", true},
    {"300 211002 0 3", false},
    {"200 111001 0 11", true},
    {"2000 111001 0 1", false},
    {"xx", false},
  };
  for (const auto& [kCost, bAffordable] : cases) EXPECT_EQ(Affordable(kCost), bAffordable) << kCost;
  EXPECT_TRUE(LC_Helper::CheckResourceCost({}));
}

TEST(Economy, Prices) {
  PlayerRun run;
  EXPECT_EQ(LC_Helper::ComputeVec4ListPrice(UT_Helper::ParseVector4IntList("100 21 0 3|300 211002 0 1")), 31);
  EXPECT_EQ(LC_Helper::GetVecTypePrice(5000, 23), 0);
  EXPECT_TRUE(run.logged("Can't get price 5000 23"));
  EXPECT_EQ(LC_Helper::CountForValue(100, 0), 0);
  // One step below 1.2 and 0.8: a coin less than the round number.
  EXPECT_EQ(LC_Helper::GetRecruitUnitCost_UseCoin(111001, 1, LC_Helper::RECRUIT_COIN_RATE_IN_FIGHT), 11u);
  EXPECT_EQ(LC_Helper::GetRecruitUnitCost_UseCoin(111001, 1, LC_Helper::RECRUIT_COIN_RATE_IN_CURE), 7u);
  // At a base price of 10 this rate gives 0.5, which would be cut to nothing, so one coin is the
  // least a unit costs.
  EXPECT_EQ(LC_Helper::GetRecruitUnitCost_UseCoin(111001, 1, 0.05f), 1u);
}

TEST(Economy, Recruiting) {
  PlayerRun run;
  auto& player = run.player;
  EXPECT_TRUE(LC_Helper::StandAlone_RecruitUnit_UseResource(111001, 3));
  EXPECT_EQ(player.m_kAsset_Unit.GetUnitCount(111001), 14u);
  // Three units cost 18 of the 200 salt, 6 each.
  EXPECT_EQ(player.m_kAsset_Cash.GetCash(CT_SALT), 182u);
  EXPECT_TRUE(LC_Helper::StandAlone_RecruitUnit_UseCoin(111001, 1, LC_Helper::RECRUIT_COIN_RATE_IN_FIGHT));
  EXPECT_EQ(player.m_kAsset_Cash.GetCash(CT_COIN), 89u);
  // 17 units would take 102 of the 182 salt left, so it is not salt that stops them.
  for (int iCount : {0, -1, 17}) {
    EXPECT_FALSE(LC_Helper::StandAlone_RecruitUnit_UseResource(111001, iCount)) << iCount;
    EXPECT_FALSE(LC_Helper::StandAlone_RecruitUnit_UseCoin(111001, iCount, 1)) << iCount;
  }
  EXPECT_FALSE(LC_Helper::StandAlone_RecruitUnit_UseResource(211002, 1));
  EXPECT_TRUE(run.logged("Error Formula Type "));
  // 11 at the start, 3 for salt and 1 for coins: the refused calls added none.
  EXPECT_EQ(player.m_kAsset_Unit.GetUnitCount(111001), 15u);
}

TEST(Economy, StrengthOfAUnit) {
  PlayerRun run;
  // 51, 51, 51, 40 and 40 of 300 each: the mean of five terms in ten-thousandths.
  EXPECT_EQ(LC_Helper::ComputeUnitMCFromAsset(111001), (1700 * 3 + 1333 * 2) / 5);
}

TEST(Economy, PropertiesGoByName) {
  constexpr int MILITIA = 111001, AT_HOME = 111102;
  PlayerRun run;
  // An amount of either sign counts as a loss of 5, and the result is the change made.
  EXPECT_EQ(LC_Helper::ReduceUnitPropertyToAssets_Dynamic(MILITIA, "MORALE", -5), -5);
  EXPECT_EQ(LC_Helper::ReduceUnitPropertyToAssets_Dynamic(MILITIA, "MAX_HP", 5), -5);
  EXPECT_EQ(LC_Helper::ReduceUnitPropertyToAssets_Dynamic(MILITIA, "CAPACITY_EXP", 5), 0);
  EXPECT_TRUE(run.logged("Can't Reduce Capacity Exp"));

  run.player.m_kAsset_Unit.AddUnitCount(AT_HOME, 1);
  run.player.m_kAsset_Troop.AddUnitToTroop(0, 0, MILITIA);
  LC_Helper::RewardAllTroopUnitAttributeEXP(100);
  EXPECT_EQ(run.player.m_kAsset_Unit.GetUnitEntry(MILITIA)->m_iUnitAttributeLevel, 2);
  EXPECT_EQ(run.player.m_kAsset_Unit.GetUnitEntry(AT_HOME)->m_iUnitAttributeLevel, 1);
}
