/*
 * Checks how resources are loaded, shared and released, using a small text resource made for the
 * purpose. Its ResourceKind turns file bytes into a Recipe, and counters show how often it was
 * finished and on which thread it ended. The tests cover immediate loads, requests that take a set
 * number of frames and requests served by a real loader thread.
 */
#include "harness/test_run.h"

#include "platform/ground/system/resources.h"

#include <gtest/gtest.h>
#include <atomic>
#include <chrono>
#include <thread>

using namespace platform;

namespace {

// Set while the program's globals are initialised, which happens on the main thread.
const std::thread::id MAIN_THREAD = std::this_thread::get_id();
std::atomic<int> endedElsewhere = 0;

struct Recipe {
  std::string text;
  int finished = 0;
  // Adds 1 when the last holder let go on another thread, otherwise 0.
  ~Recipe() { endedElsewhere += std::this_thread::get_id() != MAIN_THREAD; }
};

}  // namespace

// Tells the loader which ending to add, how to make a Recipe from bytes and what to do once it is
// read. Reading can fail in two ways, by exception or by a null result, and the tests need both.
template<> struct platform::ResourceKind<Recipe> {
  static constexpr std::string_view endings[] = {".recipe"};
  static std::shared_ptr<Recipe> read(const std::string&, std::span<const uint8_t> bytes) {
    // Has to come before the look at bytes[0], which needs at least one byte.
    if (bytes.empty()) throw std::runtime_error("empty");
    if (bytes[0] == '!') return nullptr;
    const auto recipe = std::make_shared<Recipe>();
    recipe->text.assign(bytes.begin(), bytes.end());
    return recipe;
  }
  static void finish(Recipe& recipe) { ++recipe.finished; }
};

namespace {

const TestSetup kitchen{
  .files = {{"Food/Bread.recipe", "salt"}, {"Food/Burnt.recipe", "!"}, {"Food/Empty.recipe", ""}}};

TEST(Resources, AreSharedWhileSomebodyHoldsThem) {
  TestRun run(kitchen);
  std::shared_ptr<Recipe> bread = load<Recipe>("Food/Bread");
  ASSERT_TRUE(bread);
  EXPECT_EQ(bread->text, "salt");
  // The path with its ending leads to the same object as the path without, and finish is not run a
  // second time.
  EXPECT_EQ(load<Recipe>("Food/Bread.recipe"), bread);
  EXPECT_EQ(bread->finished, 1);
  const std::weak_ptr<Recipe> past = bread;
  bread.reset();
  // The loader itself keeps no resource alive; the load below has to read the file again.
  EXPECT_TRUE(past.expired());
  EXPECT_TRUE(load<Recipe>("Food/Bread"));
}

TEST(Resources, ThatAreMissingGiveNoneAndDamagedOnesAnError) {
  TestRun run(kitchen);
  // Besides a missing file these are a wrong letter case, an empty path, a folder, an absolute
  // path and one that climbs out of the package. None is found, and none is worth a log line.
  for (const char* path : {"Food/Cake", "food/bread", "", "Food", "/etc/passwd", "../package/Food/Bread"})
    EXPECT_FALSE(load<Recipe>(path)) << path;
  EXPECT_EQ(run.log().size(), 0u);
  EXPECT_FALSE(load<Recipe>("Food/Burnt"));
  // A null result is logged without a reason, while an exception adds its text, as for the empty
  // file below.
  EXPECT_EQ(run.errors(), (std::vector<std::string>{"Cannot read \"Food/Burnt.recipe\""}));
  EXPECT_FALSE(load<Recipe>("Food/Empty"));
  EXPECT_EQ(run.logged("Cannot read \"Food/Empty.recipe\": empty"), 1);
}

TEST(Resources, ThatLoadBesideTheFramesTakeExactlyTheFramesSet) {
  for (const int frames : {1, 3}) {
    TestSetup setup = kitchen;
    setup.loadFrames = frames;
    TestRun run(setup);
    // Frames that pass before the request must not count towards its wait.
    run.frames(2);
    const auto bread = loadAsync<Recipe>("Food/Bread");
    const auto cake = loadAsync<Recipe>("Food/Cake");
    // With three frames set, two pass here and the request is still open; with one set, none
    // passes.
    run.frames(frames - 1);
    EXPECT_FALSE(bread->done());
    EXPECT_FALSE(bread->result());
    run.frames(1);
    EXPECT_TRUE(bread->done() && cake->done());
    EXPECT_EQ(bread->result(), load<Recipe>("Food/Bread"));
    EXPECT_EQ(bread->result()->finished, 1);
    // A request for a missing file is done on time as well, only without a result.
    EXPECT_FALSE(cake->result());
  }
}

TEST(Resources, ThatNobodyHoldsAnyMoreWhileTheyAreAskedForComeAllTheSame) {
  TestRun run(kitchen);
  auto held = load<Recipe>("Food/Bread");
  const auto request = loadAsync<Recipe>("Food/Bread");
  // The request was made while the resource was in memory, but it must not depend on the holder
  // keeping it.
  held.reset();
  run.frames(2);
  ASSERT_TRUE(request->done());
  EXPECT_TRUE(request->result());
}

// The last holder lets go while the loader looks for the same resource again and again, and frames take what it has
// read.
TEST(Resources, NeverEndOnTheLoaderThread) {
  TestSetup setup = kitchen;
  setup.loadFrames = 0;
  setup.backgroundAtOnce = false;
  TestRun run(setup);
  // Earlier tests may have raised the counter.
  endedElsewhere = 0;
  const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(3);
  // The unlucky timing cannot be forced, so it is tried over and over for three seconds.
  while (std::chrono::steady_clock::now() < end) {
    auto held = load<Recipe>("Food/Bread");
    for (int i = 0; i < 100; ++i) loadAsync<Recipe>("Food/Bread");
    const auto last = loadAsync<Recipe>("Food/Bread");
    // Let go while the requests are still under way, so that a reference held by the loader could
    // be the last.
    held.reset();
    while (!last->done()) run.frames(1);
  }
  EXPECT_EQ(endedElsewhere, 0);
}

TEST(Resources, ThatLoadOnTheLoaderThreadAreNeverDoneInTheFrameThatStartedThem) {
  TestSetup setup = kitchen;
  setup.loadFrames = 0;
  setup.backgroundAtOnce = false;
  TestRun run(setup);
  // Holding the resource makes the answer available at once, the case most likely to be done too
  // early.
  const auto held = load<Recipe>("Food/Bread");
  const auto request = loadAsync<Recipe>("Food/Bread");
  EXPECT_FALSE(request->done());
  // The yield gives the loader thread time to run; the limit ends the test if the request never
  // finishes.
  EXPECT_TRUE(run.framesUntil(
    [&] {
      std::this_thread::yield();
      return request->done();
    },
    1'000'000));
  EXPECT_EQ(request->result(), held);
}

}  // namespace
