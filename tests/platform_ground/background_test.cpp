/*
 * Runs work on other threads beside the frames and checks when its end is seen. backgroundAtOnce
 * is false so that the work does not simply run inside the call. Work that throws ends with its
 * message as its error and in the log, and the end of a run waits for what is still open.
 */
#include "harness/test_run.h"

#include "platform/ground/system/background.h"

#include <gtest/gtest.h>
#include <algorithm>
#include <atomic>
#include <chrono>
#include <thread>

using namespace platform;

namespace {

TEST(Background, BecomesDoneAtTheStartOfAFrame) {
  TestRun run({.backgroundAtOnce = false});
  std::atomic<bool> proceed = false;
  int written = 0;
  const auto waiting = inBackground([&] {
    proceed.wait(false);
    written = 5;
  });
  // Must end although the first work still blocks its thread, so one worker for all would not do.
  const auto quick = inBackground([] { throw std::runtime_error("no water"); });
  ASSERT_TRUE(run.framesUntil(
    [&] {
      std::this_thread::yield();
      return quick->done();
    },
    1'000'000));  // beside the one that still waits
  run.frames(1);
  EXPECT_EQ(quick->error(), "no water");
  EXPECT_EQ(run.logged("no water"), 1);
  EXPECT_FALSE(waiting->done());
  proceed = true;
  proceed.notify_all();
  // No frame passes here: wait() by itself has to make the work done.
  waiting->wait();
  EXPECT_TRUE(waiting->done());
  EXPECT_EQ(written, 5);
  EXPECT_EQ(waiting->error(), "");
}

// Also when it finishes in the middle of the look at what has finished: there sixteen end at a time, while frames go
// on.
TEST(Background, NeverStaysUndone) {
  TestRun run({.backgroundAtOnce = false});
  const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(3);
  while (std::chrono::steady_clock::now() < end) {
    std::atomic<bool> proceed = false;
    std::vector<std::shared_ptr<BackgroundWork>> works(16);
    for (auto& work : works) work = inBackground([&] { proceed.wait(false); });
    proceed = true;
    proceed.notify_all();
    const auto areDone = [&] {
      std::this_thread::yield();
      return std::ranges::all_of(works, &BackgroundWork::done);
    };
    ASSERT_TRUE(run.framesUntil(areDone, 1'000'000));
  }
}

TEST(Background, IsJoinedWhenTheRunEnds) {
  // Declared before the run, so it outlives the works that count in it.
  std::atomic<int> finished = 0;
  TestRun run({.backgroundAtOnce = false});
  for (int i = 0; i < 8; ++i) inBackground([&] { ++finished; });
  run.end();
  EXPECT_EQ(finished, 8);
}

}  // namespace
