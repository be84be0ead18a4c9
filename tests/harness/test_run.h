// A run of the game inside a test: with clocks, seed and device that the test sets, stepped frame by frame, looked at
// from outside. Many may follow each other in one process; each has folders of its own that vanish with it.
//
//   TestRun run({.scene = "First", .files = {{"Scenes/First.xml", "<scene><object name=\"Door\"/></scene>"}}});
//   run.frames(3);
//   EXPECT_TRUE(run.find("Door")->onInScene());
//   EXPECT_TRUE(run.logged("Door opened"));
#pragma once

#include "platform/ground/objects/scene_object.h"
#include "platform/ground/system/log.h"
#include "platform/ground/system/run.h"

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class TestClock : public platform::WallClock {
public:
  int64_t utc = 1'700'000'000;  // seconds since 1970; moves with the frames
  int offset = 0;               // local time minus UTC
  int64_t utcSeconds() const override { return utc; }
  int nanoseconds() const override { return m_nanoseconds; }
  int offsetSeconds(int64_t) const override { return offset; }
  void advance(double seconds);

private:
  int m_nanoseconds = 0;
};

class TestDevice : public platform::Device {
public:
  platform::DeviceFacts known{.id = "test",
                              .name = "Test device",
                              .kind = "Desktop",
                              .model = "Test",
                              .system = "Linux",
                              .processor = "Test processor",
                              .graphics = "None",
                              .language = "en_GB",
                              .cores = 4,
                              .processorMHz = 2000,
                              .memoryMB = 4096,
                              .graphicsMemoryMB = 1024};
  Memory used{};
  float charge = 1, acceleration = 0;
  int chargeState = 4, reach = 2;
  std::vector<std::string> opened;

  const platform::DeviceFacts& facts() const override { return known; }
  Memory memory() const override { return used; }
  float battery() const override { return charge; }
  int batteryState() const override { return chargeState; }
  int network() const override { return reach; }
  float accelerationY() const override { return acceleration; }
  void openAddress(const std::string& url) override { opened.push_back(url); }
  void keepScreenOn() override {}
};

struct TestSetup {
  std::string scene{};                             // none: a bare run
  std::map<std::string, std::string> files{};      // of the package: path and text
  bool wholeGame = false;                          // the game's package; with files: a copy of it, and they above it
  std::map<std::string, std::string> userFiles{};  // what the player has already, such as a saved game
  uint64_t seed = 1;
  int loadFrames = 1;
  bool backgroundAtOnce = true;
  float shortestFrame = 0;  // of the real clock, in seconds: what threads do shall not take thousands of frames
  platform::Show show = platform::Show::Nothing;  // a window stands on a screen that nobody sees, 1024 x 768
  bool ownDevice = true;                          // false: the machine's
};

class TestRun {
public:
  explicit TestRun(TestSetup = {});
  ~TestRun();

  void frames(int count, float seconds = 1 / 45.0f);
  // Steps until it holds; false when it still does not after so many frames.
  bool framesUntil(const std::function<bool()>& holds, int most = 1000);
  void end();      // the log and the folders stay readable
  void restart();  // a new run with the same folders
  platform::Run& run() { return *m_run; }

  // By path, also objects that are off; none when there is none.
  platform::SceneObject* find(std::string_view path) const;
  template<class T> T* find(std::string_view path) const {
    platform::SceneObject* object = find(path);
    return object ? object->find<T>() : nullptr;
  }

  struct Line {
    std::string text, trace;
    platform::LogKind kind;
  };
  const std::vector<Line>& log() const { return m_log; }
  int logged(std::string_view part) const;  // the number of lines that hold it
  std::vector<std::string> errors() const;  // texts of errors and exceptions
  void forgetLog() { m_log.clear(); }
  // A run of the whole game fails its test, when it ends, for each error that holds none of these texts.
  void expectError(std::string part) { m_expected.push_back(std::move(part)); }

  TestClock clock;
  TestDevice device;
  const std::filesystem::path folder;  // with "package", "user" and "config" below

private:
  void failOnUnexpectedErrors() const;

  TestSetup m_setup;
  std::vector<Line> m_log;
  std::vector<std::string> m_allErrors, m_expected;
  platform::LogHandle m_receiver;
  std::unique_ptr<platform::Run> m_run;
};
