/*
 * Checks the random numbers for their ranges, their repeatability from a seed and the separation
 * of the game's draws from those made for looks. Fixed seeds make the range checks give the same
 * result in each run.
 */
#include "platform/ground/basics/random.h"

#include "harness/test_run.h"

#include <gtest/gtest.h>
#include <limits>
#include <set>

namespace platform {
namespace {

std::set<int> drawn(int a, int b) {
  Random random(7);
  std::set<int> values;
  for (int i = 0; i < 1000; ++i) values.insert(random.whole(a, b));
  return values;
}

TEST(RandomNumbers, IncludeTheFirstEndAndExcludeTheOther) {
  EXPECT_EQ(drawn(5, 5), (std::set{5}));
  EXPECT_EQ(drawn(0, 3), (std::set{0, 1, 2}));
  // The excluded end may be the lower one: from 6 towards 3 come 6, 5 and 4.
  EXPECT_EQ(drawn(6, 3), (std::set{4, 5, 6}));
  // The distance between these ends does not fit an int, so a width computed in int would
  // overflow.
  const auto all = drawn(std::numeric_limits<int>::min(), std::numeric_limits<int>::max());
  EXPECT_LT(*all.begin(), -2'000'000'000);
  EXPECT_GT(*all.rbegin(), 2'000'000'000);
}

// Saved games and tests on other machines count on these very numbers.
TEST(RandomNumbers, FollowFromTheSeed) {
  Random random(1);
  for (const int expected : {702, 520, 574}) EXPECT_EQ(random.whole(0, 1000), expected);
}

TEST(RandomNumbers, StayWithinTheirRanges) {
  Random random(3);
  for (int i = 0; i < 1000; ++i) {
    const float value = random.real(2, -1);
    ASSERT_TRUE(value >= -1 && value <= 2);
    // The small excess over 1 allows for rounding in the length.
    ASSERT_LE(length(random.inDisc()), 1.0001f);
    ASSERT_LE(length(random.inBall()), 1.0001f);
  }
}

TEST(RandomNumbers, OfARunFollowFromItsSeedAlone) {
  std::vector<int> first;
  for (int round = 0; round < 2; ++round) {
    const TestRun run({.seed = 42});
    std::vector<int> draws;
    for (int i = 0; i < 100; ++i) {
      // Only the second round mixes in these extra draws, so a shared generator would make it
      // differ from the first.
      if (round) lookRandom().bits();  // what the eye sees changes no rule's draws
      draws.push_back(gameRandom().whole(0, 1'000'000));
    }
    if (round) {
      EXPECT_EQ(draws, first);
    }
    first = draws;
  }
}

TEST(RandomIds, AreHexadecimalAndDiffer) {
  const std::string id = randomId();
  EXPECT_EQ(id.size(), 32u);
  EXPECT_EQ(id.find_first_not_of("0123456789abcdef"), id.npos);
  EXPECT_NE(id, randomId());
}

}  // namespace
}  // namespace platform
