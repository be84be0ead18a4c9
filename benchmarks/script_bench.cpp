/*
 * Times the border between the game and its scripts: a call into a script function, a hundred
 * calls from a script back into an object, and the building of a fresh environment. Compiling the
 * scripts happens before the timed loops.
 */
#include "benchmarks.h"

#include "harness/test_run.h"

#include "platform/ground/scripts/scripts.h"

using namespace platform;

namespace {

void callScriptFunction(benchmark::State& state) {
  TestRun run;
  Scripts scripts;
  // The field done is never set, so Done compares nil with true and returns true.
  const ScriptTable table =
    scripts.run("local t = {} function t.Done(self) return self.done ~= true end return t", "bench")[0].table();
  const ScriptFunction done = table.get("Done").function();
  // Keeps the compiler from dropping a result that nobody reads.
  for (auto _ : state) benchmark::DoNotOptimize(done.call(table)[0].flag());
}
TIMED_BENCHMARK(callScriptFunction, 0.5us);

// A component's function with a vector, called a hundred times by one script.
void scriptsCallTheGame(benchmark::State& state) {
  TestRun run;
  Scripts scripts;
  // Must be set before work is called, as the script looks object up among the globals when it
  // runs.
  scripts.globals().set("object", &makeObject("Unit"));
  const ScriptFunction work =
    scripts
      .run("local place = Vec3(1, 2, 3) return function() for i = 1, 100 do object:setPosition(place) end end",
           "bench")[0]
      .function();
  for (auto _ : state) work.call();
}
TIMED_BENCHMARK(scriptsCallTheGame, 50us);

void buildTheScriptEnvironment(benchmark::State& state) {
  TestRun run;
  for (auto _ : state) Scripts();
}
TIMED_BENCHMARK(buildTheScriptEnvironment, 5ms);

}  // namespace
