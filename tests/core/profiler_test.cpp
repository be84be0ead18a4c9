/*
 * Checks the bookkeeping of nested time measurements, and the order in which a simple pool gives
 * objects back. Profilers are got by name from a factory that also starts them, so every fetch
 * needs a matching Stop.
 */
#include "core/debug/profiler.h"

#include "core/pools/memory_pool.h"
#include "harness/test_run.h"

#include <gtest/gtest.h>

namespace {

// The fetch has already started `inner`, so the extra Start nests it in itself. That makes two
// calls but one stretch of time, taken once from the outer's own time.
TEST(Profiler, CountsNestedStretchesOnceAndAsTheOuterOnesChildren) {
  TestRun run;
  auto* outer = UT_ProfilerFactory::GetAndStartProfiler("outer");
  auto* inner = UT_ProfilerFactory::GetAndStartProfiler("inner");
  inner->Start();
  inner->Stop();
  inner->Stop();
  outer->Stop();
  EXPECT_EQ(inner->NumberOfCalls(), 2);
  EXPECT_DOUBLE_EQ(outer->ElapsedMillisecondsSelf(), outer->ElapsedMilliseconds() - inner->ElapsedMilliseconds());
  EXPECT_GT(outer->ElapsedMillisecondsSelf(), 0);
  // The dump also resets the counts, as the last check shows.
  UT_ProfilerFactory::DumpProfilerInfo(-1, true);
  EXPECT_EQ(run.logged("Profiler outer - Total: "), 1);
  EXPECT_EQ(run.logged("| Number of calls - 2"), 1);
  EXPECT_EQ(inner->NumberOfCalls(), 0);
}

TEST(Profiler, RunsAgainAfterItWasForcedToStop) {
  const TestRun run;
  auto* profiler = UT_ProfilerFactory::GetAndStartProfiler("part");
  profiler->ForceStop();
  // Nothing is open any more, so this Stop must not upset the nesting, or the next stretch would
  // go uncounted.
  profiler->Stop();
  const double before = profiler->ElapsedMilliseconds();
  profiler->Start();
  profiler->Stop();
  EXPECT_GT(profiler->ElapsedMilliseconds(), before);
  UT_ProfilerFactory::SetDoNotProfile(true);
  EXPECT_EQ(UT_ProfilerFactory::GetAndStartProfiler("part"), nullptr);
}

TEST(MemoryPool, GivesTheOldestBackFirst) {
  int made = 0;
  UT_MemoryPool<std::shared_ptr<int>> pool;
  EXPECT_EQ(pool.Alloc(), nullptr);
  // The maker runs only when no returned object is waiting, hence the 3 at the end.
  pool.Init([&] { return std::make_shared<int>(++made); });
  const auto a = pool.Alloc(), b = pool.Alloc();
  EXPECT_EQ(made, 2);
  pool.Dealloc(a);
  pool.Dealloc(b);
  EXPECT_EQ(pool.Alloc(), a);
  EXPECT_EQ(pool.Alloc(), b);
  EXPECT_EQ(*pool.Alloc(), 3);
}

}  // namespace
