// Runs every benchmark and compares it with its target. With a word as argument, only those whose name holds it.
#include "benchmarks.h"

#include <cstdio>
#include <map>
#include <string>

namespace {

// Benchmarks register while the static objects of other files are initialised, in no fixed order
// between files. A static inside the function is there at the first call, whichever comes first.
std::map<std::string, BenchmarkTarget>& targets() {
  static std::map<std::string, BenchmarkTarget> all;
  return all;
}

std::string inWords(double nanoseconds) {
  const char* units[] = {"ns", "us", "ms", "s"};
  int unit = 0;
  for (; nanoseconds >= 1000 && unit < 3; ++unit) nanoseconds /= 1000;
  char text[32];
  std::snprintf(text, sizeof text, "%.3g %s", nanoseconds, units[unit]);
  return text;
}

class Comparison : public benchmark::BenchmarkReporter {
public:
  int missed = 0;

  bool ReportContext(const Context&) override {
    std::printf("%-50s %10s %10s\n", "", "measured", "target");
    return true;
  }

  void ReportRuns(const std::vector<Run>& runs) override {
    for (const Run& run : runs) {
      const std::string name = run.run_name.function_name;
      // The accumulated time is in seconds over all iterations; for a measured benchmark it is the
      // time that it set itself.
      const double measured = run.real_accumulated_time / static_cast<double>(run.iterations) * 1e9;
      // Looked up only now, so that a target changed by setTarget during the run counts.
      const double target = targets().at(name).count();
      const bool reached = !run.error_occurred && measured <= target;
      if (!reached) ++missed;
      std::printf("%-50s %10s %10s  %s\n", name.c_str(), run.error_occurred ? "failed" : inWords(measured).c_str(),
                  inWords(target).c_str(), reached ? "ok" : "misses");
      if (run.error_occurred) std::printf("  %s\n", run.error_message.c_str());
      std::fflush(stdout);
    }
  }
};

}  // namespace

int addBenchmark(const char* name, void (*function)(benchmark::State&), BenchmarkTarget target) {
  targets()[name] = target;
  benchmark::RegisterBenchmark(name, function);
  return 0;
}

int addMeasuredBenchmark(const std::string& name, std::function<double()> measure, BenchmarkTarget target) {
  targets()[name] = target;
  const auto once = [measure](benchmark::State& state) {
    for (auto _ : state) state.SetIterationTime(measure());
  };
  // One iteration, because measure() does its own repeating and may take long. The manual time
  // replaces the clock of the library.
  benchmark::RegisterBenchmark(name.c_str(), once)->UseManualTime()->Iterations(1);
  return 0;
}

void setTarget(const char* name, BenchmarkTarget target) { targets()[name] = target; }

int main(int count, char** arguments) {
  // The library is told of the program's name alone, so that it does not take the word for one of
  // its flags.
  int none = 1;
  benchmark::Initialize(&none, arguments);
  Comparison comparison;
  // The word serves as a regular expression; "." fits every name.
  if (benchmark::RunSpecifiedBenchmarks(&comparison, count > 1 ? arguments[1] : ".") == 0) {
    std::printf("No benchmark has \"%s\" in its name\n", arguments[1]);
    return 2;
  }
  return comparison.missed ? 1 : 0;
}
