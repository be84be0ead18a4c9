/*
 * Checks shuffling by seed, picking without repeats and drawing by weight, including what empty or
 * useless input gives.
 */
#include "core/helpers/lists.h"

#include "harness/test_run.h"

#include <gtest/gtest.h>
#include <numeric>
#include <set>

namespace {

using namespace UT_Helper;

TEST(Lists, areShuffledAlikeByTheSameSeed) {
  std::vector<int> first(20);
  std::iota(first.begin(), first.end(), 0);
  const std::vector<int> sorted = first;
  std::vector<int> second = first;
  ShuffleList(first, 42);
  ShuffleList(second, 42);
  EXPECT_EQ(first, second);
  EXPECT_NE(first, sorted);
  // The twenty numbers all differ, so a set of the same size shows that none was lost or doubled.
  EXPECT_EQ(std::set(first.begin(), first.end()).size(), sorted.size());
}

TEST(Lists, giveDifferentEntriesOrAllInOrder) {
  TestRun run;
  const std::vector<int> list{4, 7, 1, 9};
  // Asking for the full length returns the list unshuffled.
  EXPECT_EQ(RandomPickList(list, 4), list);
  EXPECT_TRUE(RandomPickList(list, -1).empty());
  const std::vector<int> picked = RandomPickList(list, 3);
  EXPECT_EQ(std::set(picked.begin(), picked.end()).size(), 3u);
  EXPECT_EQ(RandomPick(std::vector<int>{}), 0);
}

TEST(Lists, areDrawnFromByWeight) {
  TestRun run;
  EXPECT_EQ(PickRandomIndexWithWeight({}), -1);
  // Without any weight above 0 there is nothing to draw, hence -1.
  EXPECT_EQ(PickRandomIndexWithWeight({0, 0}), -1);
  int drawn[3] = {};
  for (int i = 0; i < 4000; ++i) ++drawn[PickRandomIndexWithWeight({0, 3, 1})];
  EXPECT_EQ(drawn[0], 0);
  // Weight 3 of 4 means about 3000 of 4000 draws; 150 is over five standard deviations.
  EXPECT_NEAR(drawn[1], 3000, 150);
}

}  // namespace
