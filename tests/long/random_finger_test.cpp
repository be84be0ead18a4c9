// Ten minutes of the random finger for each seed, from a new, a middle and a late game in turn; and a few times with a
// game server.
#include "harness/random_play.h"

namespace {

std::vector<RandomPlay> allPlays() {
  constexpr int seeds = 30, seedsWithServer = 3, rounds = 6;
  constexpr float secondsEach = 100;
  std::vector<RandomPlay> plays;
  for (uint64_t seed = 1; seed <= seeds + seedsWithServer; ++seed)
    plays.push_back({static_cast<Progress>(seed % 3), seed, rounds, secondsEach, /*withServer=*/seed > seeds});
  return plays;
}

class WholeGame : public testing::TestWithParam<RandomPlay> {};

TEST_P(WholeGame, BearsTheRandomFinger) { playAtRandom(GetParam()); }

INSTANTIATE_TEST_SUITE_P(Seeds, WholeGame, testing::ValuesIn(allPlays()), testing::PrintToStringParamName());

}  // namespace
