/*
 * Checks a bag of named values of several types: what a key holds after it is set again, who
 * shares the objects put in, and what a missing key gives.
 */
#include "core/shared/variable_map.h"

#include "core/shared/vectors.pb.h"
#include "platform/ground/system/log.h"

#include <gtest/gtest.h>

namespace {

TEST(VariableMap, keepsOneValueOfOneKindForEachKey) {
  UT_GeneralTypeVariableMap bag;
  bag.SetInt("unitid", 5);
  EXPECT_EQ(bag.GetInt("unitid"), 5);
  EXPECT_EQ(bag.GetUInt("unitid"), 0u);
  bag.SetBool("unitid", true);
  // The bool has replaced the int, and is not converted to 1.
  EXPECT_EQ(bag.GetInt("unitid"), 0);
  EXPECT_TRUE(bag.GetBool("unitid"));
  bag.ReUse();
  EXPECT_FALSE(bag.HaveVariable("unitid"));
}

TEST(VariableMap, sharesContentsWithWhoeverSetThem) {
  UT_GeneralTypeVariableMap bag;
  const auto reward = UT_Helper::NewVec4Int(100, 1, 0, 5);
  bag.SetVec4Int("Reward", reward);
  reward->set_w(6);
  EXPECT_EQ(bag.GetVec4Int("Reward")->w(), 6);
  bag.SetVec4Int("Reward", nullptr);
  EXPECT_FALSE(bag.GetVec4Int("Reward"));
  // A missing key gives a new object at each call, unlike a key set to null, which gives null
  // back.
  EXPECT_NE(bag.GetVec4Int("none"), bag.GetVec4Int("none"));
  EXPECT_TRUE(bag.GetVec4IntList("none")->empty());
}

TEST(VariableMap, logsAMissingKeyOnlyWhenAskedStrictly) {
  std::string lines;
  const auto receiver = platform::addLogReceiver(
    [&](const std::string& text, const std::string&, platform::LogKind) { lines += text + "\n"; });
  UT_GeneralTypeVariableMap bag;
  EXPECT_EQ(bag.GetInt("Count"), 0);
  EXPECT_EQ(bag.GetInt("Count", true), 0);
  EXPECT_EQ(lines, "not have key Count\n");
}

}  // namespace
