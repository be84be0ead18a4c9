/*
 * Checks the game clock and what is built on it: timers that fall due after an interval, and
 * watchers that notice marked semaphores. Time passes only through run.frames, given a number of
 * frames and the seconds of each, so the expected values can be worked out by hand.
 */
#include "core/shared/time_manager.h"

#include "core/shared/semaphore.h"
#include "harness/test_run.h"
#include "platform/ground/system/game_clock.h"

#include <gtest/gtest.h>

namespace {

class Clock : public testing::Test {
protected:
  TestRun run;
  UT_TimeManager& clock = platform::makeObject("Clock").add<UT_TimeManager>();
};

// Init leaves the process time at 0 until the next frame, which adds the 10 seconds before it as
// well: 10 + 0.5. A timer of 5 seconds set in between is therefore due after half a second.
TEST_F(Clock, AddsTheTimeSinceLaunchAfterItsInit) {
  run.frames(1, 10);
  clock.Init();
  EXPECT_EQ(clock.GetProcessTime(), 0);
  UT_Timer early;
  early.Init(5);
  run.frames(1, 0.5f);
  EXPECT_FLOAT_EQ(clock.GetProcessTime(), 10.5f);
  EXPECT_TRUE(early.IsExpire());
}

TEST_F(Clock, StandsStillAtGameSpeedZero) {
  run.frames(1, 1);
  platform::setGameSpeed(0);
  UT_Timer timer;
  timer.Init(1);
  run.frames(10, 1);
  EXPECT_EQ(clock.GetProcessTime(), 1);
  EXPECT_FALSE(timer.IsExpire());
}

TEST_F(Clock, KeepsTheSystemTimeInWholeSecondsOfProcessTime) {
  run.frames(1, 10);
  clock.SetSystemrTime(5000);
  run.frames(1, 0.9f);
  EXPECT_EQ(clock.GetSystemTime(), 5000u);
  run.frames(1, 1.8f);
  EXPECT_EQ(clock.GetSystemTime(), 5002u);
}

TEST_F(Clock, TakesTheDevicesLocalTime) {
  run.clock.utc = 0;
  run.clock.offset = 3600;
  clock.Init();
  EXPECT_EQ(clock.GetSystemTime(), 62135596800u + 3600u);
  EXPECT_EQ(clock.GetClientTime("yyyy_MM_dd_HH_mm_ss"), "1970_01_01_01_00_00");
  EXPECT_EQ(clock.GetClientGMTTime(), "Thu, 01 Jan 1970 00:00:00 GMT");
}

// A timer that was never set does not expire. After 5 seconds an interval of 1 is reported once
// and starts anew from that check, so the other four are dropped. GetUnExpirePercent gives the
// share that has passed, at most 1.
TEST_F(Clock, LetsATimerExpireOnceForALongFrame) {
  UT_Timer timer;
  EXPECT_FALSE(timer.IsExpire());
  timer.Init(1);
  run.frames(1, 5);
  EXPECT_EQ(timer.GetUnExpirePercent(), 1);
  EXPECT_TRUE(timer.IsExpire());
  EXPECT_FALSE(timer.IsExpire());
  run.frames(1, 0.25f);
  EXPECT_FLOAT_EQ(timer.GetUnExpirePercent(), 0.25f);
}

TEST_F(Clock, LetsATimerWithoutIntervalExpireAlways) {
  UT_Timer timer;
  timer.Init(0);
  EXPECT_EQ(timer.GetUnExpirePercent(), 1);
  EXPECT_TRUE(timer.IsExpire());
  EXPECT_TRUE(timer.IsExpire());
}

using Tags = LC_SemaphoreManager;
constexpr auto TAG = Tags::ST_ASSET_CASH_ENTRY;

TEST_F(Clock, WatchersReportEachChangeOnce) {
  LC_Helper::MarkSemaphore(TAG, 11);
  LC_Semaphore watcher(TAG, 11), other(TAG, 12);
  EXPECT_FALSE(watcher.Check());  // what happened before it was made
  LC_Helper::MarkSemaphore(TAG, 11);
  LC_Helper::MarkSemaphore(TAG, 11);
  // Check(false) only looks; the plain Check after it uses up the change, and with it both marks.
  EXPECT_TRUE(watcher.Check(false));
  EXPECT_TRUE(watcher.Check());
  EXPECT_FALSE(watcher.Check());
  EXPECT_FALSE(other.Check());
}

TEST_F(Clock, MutedWatchersKeepAChangeForLater) {
  LC_Semaphore watcher(TAG);
  watcher.Lock(1);
  LC_Helper::MarkSemaphore(TAG);
  // The lock still holds at exactly 1 second and ends just after it.
  run.frames(1, 1);
  EXPECT_FALSE(watcher.Check());
  run.frames(1, 0.01f);
  EXPECT_TRUE(watcher.Check());
}

TEST_F(Clock, GroupsReportOneMemberAtATime) {
  LC_Semaphore first(TAG, 1), second(TAG, 2), third(TAG, 3);
  LC_SemaphoreGroup group;
  for (auto* watcher : {&first, &second, &third}) group.AddSemaphore(*watcher);
  third.Lock(100);  // a group pays no heed to it
  LC_Helper::MarkSemaphore(TAG, 1);
  LC_Helper::MarkSemaphore(TAG, 3);
  // Each successful check uses up one member's change, so the marks for 1 and 3 give two reports.
  EXPECT_TRUE(group.Check());
  EXPECT_TRUE(group.Check());
  EXPECT_FALSE(group.Check());
}

}  // namespace
