// A run of the game from start to end, in a window or without one. All state belongs to the run: runs follow each
// other in one process, none at the same time, and nothing is left over. A folder of user data serves one run at a
// time.
#pragma once

#include "platform/ground/system/calendar.h"
#include "platform/ground/system/device.h"
#include "platform/ground/system/singles.h"

#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <string>

namespace platform {

enum class Show { Window, Offscreen, Nothing };  // Nothing: no picture device; sound only with Window

struct RunSettings {
  std::string firstScene{};
  std::filesystem::path package{}, userData{}, userConfig{};  // three different folders
  Show show = Show::Window;
  uint64_t seed = 0;               // 0: from the clock
  int loadFrames = 0;              // above 0: an asynchronous load takes exactly so many frames
  bool backgroundAtOnce = false;   // background work ends inside the call that starts it
  WallClock* wallClock = nullptr;  // replaceable; none: the system's
  Device* device = nullptr;
};

class FolderLock;

class Run {
public:
  explicit Run(RunSettings);  // throws std::runtime_error with one clear line when it cannot start
  ~Run();
  void step(float realSeconds);  // one whole frame, without waiting
  int loop();                    // frames until quit(), waiting for the frame rate when there is a window
  void quit(int exitCode = 0);
  // From now on SIGINT, SIGTERM and a closed terminal end a run in order; a second SIGINT or SIGTERM ends it at once.
  static void quitOnSignals();
  bool quitting() const;
  void beforeEnd(std::function<void()> call) { m_beforeEnd = std::move(call); }  // while all objects are still there
  int exitCode() const { return m_exitCode; }
  const RunSettings& settings() const { return m_settings; }

  static Run* current();  // none between runs

private:
  void start();
  void endAll();
  RunSettings m_settings;
  std::unique_ptr<FolderLock> m_userDataLock;
  int m_exitCode = 0;
  bool m_quitting = false;
  std::function<void()> m_beforeEnd;
};

void setFrameRate(int framesPerSecond);  // an upper limit

}  // namespace platform
