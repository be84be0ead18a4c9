/*
 * Checks whole runs from start to end: that one leaves nothing behind for the next, that objects
 * end before singles, that long stalls are shortened, and that settings reach the right folder.
 * Most tests start a TestRun and judge it by its log, the recorder's calls or its files. The
 * Starter component, put into a scene by its class name, provides a log that depends on time,
 * random numbers and background work.
 */
#include "harness/test_run.h"
#include "platform/ground/basics/text.h"
#include "recorder.h"

#include "platform/ground/basics/random.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/routine.h"
#include "platform/ground/system/background.h"
#include "platform/ground/system/game_clock.h"
#include "platform/ground/system/settings.h"

#include <gtest/gtest.h>
#include <atomic>
#include <thread>

using namespace platform;

namespace {

// Starts up over some frames with work beside it, and tells what it does.
class Starter : public Component {
public:
  void created() override { start(*this, startUp()); }
  void frame() override {
    // Time and a random draw go into each line, so leftovers from an earlier run would change the
    // text.
    logMessage(LogKind::information, "frame " + toText(gameTime()) + " " + toText(gameRandom().whole(0, 1000)));
  }
  void destroyed() override { logMessage(LogKind::information, "destroyed"); }
  BOOST_DESCRIBE_CLASS(Starter, (Component), (), (), ())

private:
  Routine startUp() {
    logMessage(LogKind::information, "starting");
    // Outlasts a quick start, so a run that ends early finds the routine still waiting for this
    // work.
    co_await inBackground([] { std::this_thread::sleep_for(std::chrono::milliseconds(5)); });
    for (int i = 0; i < 3; ++i) co_await nextFrame();
    logMessage(LogKind::information, "started");
  }
};
PLATFORM_CLASS(Starter)

std::vector<std::string> linesOf(int frames, bool backgroundAtOnce) {
  TestRun run({.scene = "First",
               .files = {{"Scenes/First.xml", R"(<scene><object name="Starter"><Starter/></object></scene>)"}},
               .backgroundAtOnce = backgroundAtOnce});
  run.frames(frames);
  // Ended before the log is read, so that the lines include what objects report when they are
  // destroyed.
  run.end();
  std::vector<std::string> lines;
  for (const auto& line : run.log()) lines.push_back(line.text);
  return lines;
}

TEST(Runs, FollowEachOtherWithNothingLeftOver) {
  const std::vector<std::string> first = linesOf(50, true);
  EXPECT_EQ(std::count(first.begin(), first.end(), "started"), 1);
  EXPECT_EQ(first.back(), "destroyed");
  EXPECT_EQ(linesOf(0, false), (std::vector<std::string>{"starting", "destroyed"}));  // ended during its start-up
  // The interrupted run in between must not change a single line.
  EXPECT_EQ(linesOf(50, true), first);
}

// Reports its own end into a list that outlives the run.
struct Inner {
  std::vector<std::string>* ended = nullptr;
  ~Inner() { ended->push_back("inner"); }
};
struct Outer {
  std::vector<std::string>* ended = nullptr;
  ~Outer() { ended->push_back("outer"); }
};

TEST(Runs, EndTheirObjectsBeforeTheirSingles) {
  TestRun run;
  // Outer is made before Inner and must end after it: singles end in the reverse order of their
  // making.
  single<Outer>().ended = &Recorder::calls;
  single<Inner>().ended = &Recorder::calls;
  makeObject("Object").add<Recorder>();
  // Drops the calls from setting up the object, leaving only those from the end of the run.
  Recorder::taken();
  run.end();
  EXPECT_EQ(Recorder::taken(), (Calls{"Object switchedOff", "Object destroyed", "inner", "outer"}));
}

TEST(Runs, GoOnAfterAStallAsAfterASlowFrame) {
  TestRun run;
  makeObject("Object").add<Recorder>();
  std::vector<float> lengths;
  // The first frame stalls for half a second, and the second records its length and quits. The
  // hook filters for frame calls because it also hears the others.
  Recorder::also = [&](Recorder&, const std::string& call) {
    if (call != "frame") return;
    lengths.push_back(frameTime());
    if (lengths.size() == 1) std::this_thread::sleep_for(std::chrono::milliseconds(500));
    else run.run().quit();
  };
  run.run().loop();
  // The hook refers to local variables of this test, so it must not stay behind.
  Recorder::also = nullptr;
  ASSERT_EQ(lengths.size(), 2u);
  // The stall took at least 0.5 seconds, but the next frame is told no more than 0.25.
  EXPECT_EQ(lengths[1], 0.25f);
}

TEST(Runs, SaveTheSettingsWithTheFrame) {
  TestRun run;
  settings().setInt("Setting_GraphicLevel", 2);
  run.frames(1);
  EXPECT_FALSE(std::filesystem::is_empty(run.folder / "config"));
  // The settings belong to the config folder alone; the folder for user data stays empty.
  EXPECT_TRUE(std::filesystem::is_empty(run.folder / "user"));
}

TEST(Runs, RefuseFoldersThatAreNotTheGamesOwn) {
  const std::filesystem::path package = testing::TempDir();
  // An empty path, the root, a place where no folder can be made, and the home folder itself.
  // Without a HOME variable the root is tried twice.
  for (const char* folder : {"", "/", "/proc/vextrum", std::getenv("HOME") ? std::getenv("HOME") : "/"}) {
    EXPECT_THROW(platform::Run({.package = package, .userData = folder, .userConfig = package / "config"}),
                 std::runtime_error)
      << folder;
    // A refused run must not remain registered as the current one.
    EXPECT_EQ(platform::Run::current(), nullptr);
  }
}

}  // namespace
