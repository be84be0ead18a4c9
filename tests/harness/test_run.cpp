/*
 * Builds a folder for each test, starts the platform's run on it and steps it by hand. The
 * constructor lays out files and log receiver before restart() makes the run, and the destructor
 * ends the run before it judges the errors and removes the folder. The clock, the device, the log
 * and the folder belong to the test's object and not to the run, so they outlast end() and
 * restart().
 */
#include "harness/test_run.h"

#include "core/debug/debug.h"
#include "harness/folders.h"

#include <gtest/gtest.h>
#include <unistd.h>
#include <chrono>
#include <fstream>
#include <thread>

namespace fs = std::filesystem;
using namespace platform;

namespace {

fs::path newFolder() {
  static int count = 0;
  // The process number keeps tests apart that run at the same time, the count those within one
  // process.
  const fs::path folder =
    fs::path(testing::TempDir()) / ("vextrum-" + std::to_string(getpid()) + "-" + std::to_string(++count));
  fs::remove_all(folder);  // a killed test with the same process number may have left it
  for (const char* part : {"package", "user", "config"}) fs::create_directories(folder / part);
  return folder;
}

// Folders are made anew and only files are links, so a test can put files of its own beside them
// without touching the source.
void linkFiles(const fs::path& from, const fs::path& to) {
  for (const auto& entry : fs::recursive_directory_iterator(from)) {
    const fs::path target = to / fs::relative(entry.path(), from);
    if (entry.is_directory()) fs::create_directories(target);
    else fs::create_symlink(entry.path(), target);
  }
}

// A folder that holds what another one does, by links.
void linkContent(const fs::path& from, const fs::path& to) {
  fs::create_directory(to);
  for (const auto& entry : fs::directory_iterator(from)) fs::create_symlink(entry.path(), to / entry.path().filename());
}

// Makes the folder one of the test's own, also where it was a link into the game's package.
void makeOwnFolder(const fs::path& folder) {
  // symlink_status does not follow links, so a link to a folder does not pass for a folder of the
  // test's own.
  if (fs::is_directory(fs::symlink_status(folder))) return;
  // Parents come first, since a change below a linked parent would land in the game's package. For
  // "A/B" with A a link, A becomes a real folder of links, and then B, now one of these links, is
  // replaced in the same way.
  makeOwnFolder(folder.parent_path());
  if (!fs::is_symlink(folder)) {
    fs::create_directory(folder);
    return;
  }
  // The target must be read before the link goes; its content is then linked back, so that the
  // neighbours of the test's file stay visible.
  const fs::path target = fs::read_symlink(folder);
  fs::remove(folder);
  linkContent(target, folder);
}

void writeFiles(const fs::path& folder, const std::map<std::string, std::string>& files) {
  for (const auto& [path, text] : files) {
    makeOwnFolder((folder / path).parent_path());
    fs::remove(folder / path);  // may be a link to the game's own file
    std::ofstream(folder / path, std::ios::binary) << text;
  }
}

bool isError(LogKind kind) { return kind == LogKind::error || kind == LogKind::exception; }

}  // namespace

void TestClock::advance(double seconds) {
  // Carries the fraction of a second from step to step, as utc holds whole seconds only. From
  // zero, two steps of 0.75 s add 0 and then 1 to utc, and half a second remains.
  const double whole = seconds + m_nanoseconds * 1e-9;
  utc += static_cast<int64_t>(whole);
  m_nanoseconds = static_cast<int>((whole - static_cast<double>(static_cast<int64_t>(whole))) * 1e9);
}

TestRun::TestRun(TestSetup setup) : folder(newFolder()), m_setup(std::move(setup)) {
  // The variables must stand before the run starts, as the libraries read them when they open
  // video and sound.
  setenv("SDL_VIDEODRIVER", "offscreen", 1);
  setenv("ALSOFT_DRIVERS", "null", 1);
  if (m_setup.wholeGame && !m_setup.files.empty()) linkFiles(buildFolder() / "package", folder / "package");
  writeFiles(folder / "package", m_setup.files);
  writeFiles(folder / "user", m_setup.userFiles);
  // Registered before the first run, so that messages of its start are caught too.
  m_receiver = addLogReceiver([this](const std::string& text, const std::string& trace, LogKind kind) {
    m_log.push_back({text, trace, kind});
    // Kept apart from m_log, so that forgetLog() cannot hide an error from the check at the end.
    if (isError(kind)) m_allErrors.push_back(text);
  });
  restart();
}

TestRun::~TestRun() {
  // Ended first, so that errors logged while the run shuts down are still counted.
  end();
  if (m_setup.wholeGame) failOnUnexpectedErrors();
  std::error_code failure;
  // With an error code a failed removal does not throw out of the destructor.
  fs::remove_all(folder, failure);
}

void TestRun::failOnUnexpectedErrors() const {
  // Equal texts are counted together, so an error in every frame gives one failure with a number.
  std::map<std::string, int> unexpected;
  for (const std::string& text : m_allErrors) {
    const auto isIn = [&](const std::string& part) { return text.find(part) != text.npos; };
    if (std::ranges::none_of(m_expected, isIn)) ++unexpected[text];
  }
  for (const auto& [text, times] : unexpected) ADD_FAILURE() << "The game logged " << times << " times: " << text;
}

void TestRun::end() { m_run.reset(); }

void TestRun::restart() {
  // The assignment below would build the new run while the old one still lived; this ends the old
  // one first.
  end();
  // The game's own package is used directly unless the test adds files to it.
  const bool ownPackage = !m_setup.wholeGame || !m_setup.files.empty();
  m_run =
    std::make_unique<platform::Run>(RunSettings{.firstScene = m_setup.scene,
                                                .package = ownPackage ? folder / "package" : buildFolder() / "package",
                                                .userData = folder / "user",
                                                .userConfig = folder / "config",
                                                .show = m_setup.show,
                                                .seed = m_setup.seed,
                                                .loadFrames = m_setup.loadFrames,
                                                .backgroundAtOnce = m_setup.backgroundAtOnce,
                                                .wallClock = &clock,
                                                .device = m_setup.ownDevice ? &device : nullptr});
  if (m_setup.wholeGame) GS_Debug::EnableLog(true);
}

void TestRun::frames(int count, float seconds) {
  for (int i = 0; i < count; ++i) {
    // Taken before the step, so only the rest of the time is slept: with a shortest frame of 0.02
    // s, a step of 0.015 s leaves 0.005 s.
    const auto next = std::chrono::steady_clock::now() + std::chrono::duration<float>(m_setup.shortestFrame);
    clock.advance(seconds);
    m_run->step(seconds);
    if (m_setup.shortestFrame > 0) std::this_thread::sleep_until(next);
  }
}

bool TestRun::framesUntil(const std::function<bool()>& holds, int most) {
  // Looks before each frame and once more after the last, so a condition that already holds costs
  // no frame.
  for (int i = 0; i < most; ++i) {
    if (holds()) return true;
    frames(1);
  }
  return holds();
}

SceneObject* TestRun::find(std::string_view path) const { return findObject(path, true); }

int TestRun::logged(std::string_view part) const {
  // Counts lines since the last forgetLog(), and a line once even if it holds the text twice.
  return static_cast<int>(std::count_if(m_log.begin(), m_log.end(),
                                        [&](const Line& line) { return line.text.find(part) != std::string::npos; }));
}

std::vector<std::string> TestRun::errors() const {
  std::vector<std::string> texts;
  for (const Line& line : m_log)
    if (isError(line.kind)) texts.push_back(line.text);
  return texts;
}
