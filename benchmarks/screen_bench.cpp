// Each screen over the main map, with everything discovered and owned: the slowest frame while it opens for the first
// time, and a frame while it rests. Both in processor time, without drawing.
#include "benchmarks.h"
#include "harness/map_screens.h"
#include "processor_time.h"

#include <algorithm>

namespace {

double slowestOpeningFrame(MapScreenRun& game, const MapScreenRow& row) {
  double slowest = ProcessorSecondsOf([&] { row.open(game); });
  for (int i = 0; i < 150; ++i) slowest = std::max(slowest, ProcessorSecondsOf([&] { game.frames(1); }));
  return slowest;
}

double restingFrame(MapScreenRun& game, const MapScreenRow& row) {
  constexpr int frames = 900;
  game.open(row.type);
  return ProcessorSecondsOf([&] { game.frames(frames); }) / frames;
}

void add(const std::string& name, const MapScreenRow& row, double (*measure)(MapScreenRun&, const MapScreenRow&),
         BenchmarkTarget target) {
  const auto inLateGame = [&row, measure] {
    MapScreenRun game;
    game.ownEverything();
    return measure(game, row);
  };
  addMeasuredBenchmark(name, inLateGame, target);
}

[[maybe_unused]] const bool added = [] {
  for (const MapScreenRow& row : mapScreens()) {
    add(std::string("screenOpens") + row.name, row, slowestOpeningFrame, 10ms);
    add(std::string("screenRests") + row.name, row, restingFrame, 0.3ms);
  }
  return true;
}();

}  // namespace
