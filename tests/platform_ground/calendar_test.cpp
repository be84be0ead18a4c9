/*
 * Checks the calendar against a clock set by hand: local times are ticks since the start of the
 * year 1, and the offset shifts them but not the UTC text.
 */
#include "platform/ground/system/calendar.h"

#include "harness/test_run.h"

#include <gtest/gtest.h>

namespace platform {
namespace {

constexpr int64_t epoch = 621355968000000000, day = 86400 * ticksPerSecond;

TEST(Calendar, CountsTicksOfLocalTimeSinceTheYearOne) {
  TestRun run;
  run.clock.utc = 0;
  EXPECT_EQ(localNow(), epoch);
  EXPECT_EQ(formatUtc(), "Thu, 01 Jan 1970 00:00:00 GMT");
  run.clock.offset = 2 * 3600;
  EXPECT_EQ(localNow(), epoch + 2 * 3600 * ticksPerSecond);
  EXPECT_EQ(formatUtc(), "Thu, 01 Jan 1970 00:00:00 GMT");
}

TEST(Calendar, KnowsTheDayOfTheYear) {
  EXPECT_EQ(dayOfYear(0), 1);
  EXPECT_EQ(dayOfYear(epoch), 1);
  // One tick before 1970 is still the last day of 1969, which had 365 days.
  EXPECT_EQ(dayOfYear(epoch - 1), 365);
  EXPECT_EQ(dayOfYear(epoch + (2 * 365 + 366) * day - 1), 366);  // 1972
}

TEST(Calendar, WritesLocalTimesByPattern) {
  // 59 days are January's 31 and February's 28, so this is 1 March at 13:05:09.
  const int64_t moment = epoch + (59 * 86400 + 13 * 3600 + 5 * 60 + 9) * ticksPerSecond;
  EXPECT_EQ(formatLocal(moment, "yyyy-MM-dd HH:mm:ss"), "1970-03-01 13:05:09");
  EXPECT_EQ(formatLocal(moment, "yyyy_MM_dd_HH_mm_ss"), "1970_03_01_13_05_09");
  EXPECT_EQ(formatLocal(0, "yyyy-MM-dd"), "0001-01-01");
}

}  // namespace
}  // namespace platform
