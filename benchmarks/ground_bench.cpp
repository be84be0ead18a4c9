/*
 * Times the drawing of one whole number from a seeded Random.
 */
#include "benchmarks.h"

#include "platform/ground/basics/random.h"

static void drawWholeNumber(benchmark::State& state) {
  platform::Random random(1);
  for (auto _ : state) benchmark::DoNotOptimize(random.whole(0, 100));
}
TIMED_BENCHMARK(drawWholeNumber, 10ns);
