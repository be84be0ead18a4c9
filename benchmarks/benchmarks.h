// A benchmark stands beside its target, the longest time that one round may take:
//
//   static void frameOverManyComponents(benchmark::State& state) { ... for (auto _ : state) run.step(0.02f); }
//   TIMED_BENCHMARK(frameOverManyComponents, 0.1ms);
#pragma once

#include <benchmark/benchmark.h>
#include <chrono>
#include <functional>
#include <string>

using namespace std::chrono_literals;

using BenchmarkTarget = std::chrono::duration<double, std::nano>;
int addBenchmark(const char* name, void (*)(benchmark::State&), BenchmarkTarget);
void setTarget(const char* name, BenchmarkTarget);  // one that an earlier benchmark of the same run has measured

#define TIMED_BENCHMARK(function, target) \
  [[maybe_unused]] static const int function##Added = addBenchmark(#function, function, target)

// One that runs once, measures for itself and gives the seconds.
int addMeasuredBenchmark(const std::string& name, std::function<double()> measure, BenchmarkTarget);

#define MEASURED_BENCHMARK(function, target) \
  [[maybe_unused]] static const int function##Added = addMeasuredBenchmark(#function, function, target)
