/*
 * Times one advance of a thousand running motions, two on each of 500 objects.
 */
#include "benchmarks.h"
#include "harness/test_run.h"

#include "platform/motion/object_motions.h"

using namespace platform;

static void frameOf1000Motions(benchmark::State& state) {
  TestRun run;
  for (int i = 0; i < 500; ++i) {
    SceneObject& object = makeObject("A");
    // The huge duration keeps the motions from ending while they are timed, since a round advances
    // them by just 0.02.
    scaleAxisTo(object, Axis::X, 2, 1e6f).ease(Ease::OutElastic, 1, 0.3f);
    moveTo(object, {100, 0, 0}, 1e6f);
  }
  for (auto _ : state) advanceMotions(0.02f);
}
TIMED_BENCHMARK(frameOf1000Motions, 0.2ms);
