// Every soldier that a player can own gets every order in every situation. With --gtest_random_seed=7, or any other
// number, chance falls otherwise than usual.
#include "harness/drill.h"
#include "core/tables/game_data.h"
#include "harness/battle_run.h"

#include <gmock/gmock.h>

namespace {

std::vector<int> creaturesOfRank(int rank) {
  const BattleRun run;
  std::vector<int> types;
  for (const auto& row : Tables().m_kCSVUnitConfig)
    if (row._iRank == rank && LC_Helper::IsRace_Creature(row._iRaceType)) types.push_back(row._iID);
  return types;
}

struct Drill : testing::TestWithParam<int> {};

TEST_P(Drill, EverybodyDoesAsHeIsTold) {
  for (const int type : creaturesOfRank(GetParam()))
    EXPECT_THAT(DisobeyedOrders(type, 1 + GTEST_FLAG_GET(random_seed)), testing::IsEmpty());
}

INSTANTIATE_TEST_SUITE_P(Ranks, Drill, testing::Range(1, 10), testing::PrintToStringParamName());

}  // namespace
