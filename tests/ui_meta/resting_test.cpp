// While the player does nothing, neither the main map nor a screen over it takes memory.
#include "harness/count_allocations.h"
#include "harness/map_screens.h"

namespace {

constexpr int AUTOSAVES = 2;  // in ten seconds; each of them allocates, in one frame

// The frames of ten seconds in which something is allocated.
int framesThatAllocate(MapScreenRun& game) {
  game.wait(10);  // every pool and list has reached its size
  int iFrames = 0;
  for (int i = 0; i < 450; ++i) {
    const long iBefore = allocations;
    game.frames(1);
    if (allocations != iBefore) ++iFrames;
  }
  return iFrames;
}

TEST(Resting, TheMainMapAllocatesNothing) {
  MapScreenRun game;
  EXPECT_EQ(framesThatAllocate(game), AUTOSAVES) << "of a new game";
  game.ownEverything();
  EXPECT_EQ(framesThatAllocate(game), AUTOSAVES) << "with all lands";
}

struct RestingScreen : testing::TestWithParam<MapScreenRow> {};

TEST_P(RestingScreen, AllocatesNothing) {
  MapScreenRun game;
  game.ownEverything();
  game.open(GetParam().type);
  EXPECT_EQ(framesThatAllocate(game), AUTOSAVES);
}

INSTANTIATE_TEST_SUITE_P(Table, RestingScreen, testing::ValuesIn(mapScreens().begin(), mapScreens().end()),
                         [](const auto& kInfo) { return kInfo.param.name; });

}  // namespace
