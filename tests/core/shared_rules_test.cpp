/*
 * Checks the rules for factions, unit races, root units and daylight, mostly with numbers at the
 * ends of their ranges.
 */
#include "core/shared/shared_rules.h"

#include <gtest/gtest.h>

namespace {

using namespace LC_Helper;

TEST(SharedRules, neutralIsEverybodysFriend) {
  EXPECT_FALSE(CheckFactionFriendShip(FT_FRIEND_LOCAL, FT_ENEMY_LOCAL));
  EXPECT_TRUE(CheckFactionFriendShip(FT_FRIEND_LOCAL, FT_FRIEND_NET_1));
  EXPECT_TRUE(CheckFactionFriendShip(FT_ENEMY_LOCAL, FT_NEUTRAL_LOCAL));
  EXPECT_TRUE(CheckFactionFriendShip(FT_NEUTRAL_LOCAL, FT_FRIEND_LOCAL));
  EXPECT_TRUE(IsInFactionGroup(1999, FGT_FRIEND));
  // 999 lies in no group, which is told by 0, whereas 1999 above still counts as a friend.
  EXPECT_EQ(GetFactionGroupType(999), 0);
  EXPECT_EQ(ComputeHostileFactionGroupType(FT_FRIEND_NET_8), FGT_ENEMY);
  // Friends have the enemy group against them, but the group hostile to a neutral is the neutral
  // one itself.
  EXPECT_EQ(ComputeHostileFactionGroupType(FT_NEUTRAL_LOCAL), FGT_NEUTRAL);
}

// The ends are open: 0 and 7 are no creatures, and 100 and 104 are no buildings.
TEST(SharedRules, racesAndRootsHaveTheirRanges) {
  EXPECT_FALSE(IsRace_Creature(0));
  EXPECT_TRUE(IsRace_Creature(URT_CREATURE_FANTANSTIC));
  EXPECT_FALSE(IsRace_Creature(7));
  EXPECT_FALSE(IsRace_Building(100));
  EXPECT_TRUE(IsRace_Building(URT_BUILDING_PSTONE));
  EXPECT_FALSE(IsRace_Building(104));
  EXPECT_TRUE(IsRootUnitTypeID(116002));
  EXPECT_FALSE(IsRootUnitTypeID(113002));
}

TEST(SharedRules, daylightEndsWithItsLastHour) {
  // Minutes since midnight: light begins at 8 * 60 = 480 and lasts through 1319, the last minute
  // before 22:00.
  for (const auto& [minutes, light] : {std::pair{479, false}, {480, true}, {1319, true}, {1320, false}})
    EXPECT_EQ(IsDayLight(minutes), light) << minutes;
}

}  // namespace
