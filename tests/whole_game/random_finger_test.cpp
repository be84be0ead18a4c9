// A minute of the random finger from each stage of a game: short enough for the sanitizers. Hours of it are in long/.
#include "harness/random_play.h"

namespace {

class WholeGame : public testing::TestWithParam<RandomPlay> {};

TEST_P(WholeGame, BearsTheRandomFingerForAMinute) { playAtRandom(GetParam()); }

INSTANTIATE_TEST_SUITE_P(
  Stages, WholeGame,
  testing::Values(RandomPlay{Progress::New, 101, 1, 60}, RandomPlay{Progress::Middle, 102, 1, 60},
                  RandomPlay{Progress::Late, 103, 1, 60},
                  RandomPlay{Progress::New, 104, 1, 60, /*withServer=*/false, /*onThreads=*/true}),
  testing::PrintToStringParamName());

}  // namespace
