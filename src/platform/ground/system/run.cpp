/*
 * Carries one run of the game from its folders and lock to the last destroyed single. The
 * constructor checks the folders, locks the user data, makes the basic singles and opens the first
 * scene; loop() calls step() until quit() or a signal. A step goes through time, deliveries,
 * physics, input, objects, motion and drawing in a fixed order. The destructor and a failed start
 * share endAll(), which needs the run to be still current.
 */
#include "platform/ground/system/run.h"

#include "platform/battlefield/physics.h"
#include "platform/battlefield/walking.h"
#include "platform/ground/objects/guarded.h"
#include "platform/ground/objects/object_tree.h"
#include "platform/ground/objects/routines.h"
#include "platform/ground/objects/scene_changes.h"
#include "platform/ground/system/background_works.h"
#include "platform/ground/system/files.h"
#include "platform/ground/system/game_clock.h"
#include "platform/ground/system/gestures.h"
#include "platform/ground/system/input.h"
#include "platform/ground/system/log.h"
#include "platform/ground/system/resource_store.h"
#include "platform/ground/system/settings.h"
#include "platform/ground/system/web.h"
#include "platform/motion/clip_player.h"
#include "platform/motion/emitter.h"
#include "platform/motion/motion.h"
#include "platform/picture/stage.h"
#include "platform/sound/voice.h"
#include "platform/widgets/widget_frames.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cstdlib>
#include <stdexcept>
#include <thread>
#include <vector>

#include <fcntl.h>
#include <signal.h>
#include <sys/file.h>
#include <unistd.h>

namespace platform {

namespace {

// Set before start() and cleared after endAll(), since singles such as the settings ask for the
// run's folders in both.
Run* currentRun = nullptr;
std::atomic<bool> signalled = false;
std::vector<int> madeSingles;  // in the order of their making

struct FrameRate {
  int framesPerSecond = 45;
};

// An empty path and the root have no relative part and are refused, as is the home folder itself.
void makeOwnFolder(const std::filesystem::path& folder) {
  const char* home = std::getenv("HOME");
  if (!folder.has_relative_path() || (home && folder == home))
    throw std::runtime_error("\"" + folder.string() + "\" cannot serve as a folder of the game's own");
  if (!makeFolders(folder) || ::access(folder.c_str(), W_OK | X_OK) != 0)
    throw std::runtime_error("Cannot write to " + folder.string());
}

void prepareFolders(const RunSettings& settings) {
  if (!std::filesystem::is_directory(settings.package))
    throw std::runtime_error("There is no package in " + settings.package.string());
  makeOwnFolder(settings.userData);
  makeOwnFolder(settings.userConfig);
}

}  // namespace

// The system holds the lock, so it ends with the process however that ends. Where it can't lock, the game runs without.
class FolderLock {
public:
  // Only EWOULDBLOCK means that another run holds the folder. A failed open gives -1, flock() then
  // fails with another error, and the run goes on without a lock. O_CLOEXEC keeps child programs
  // from inheriting the lock.
  explicit FolderLock(const std::filesystem::path& folder) : m_folder(::open(folder.c_str(), O_RDONLY | O_CLOEXEC)) {
    if (::flock(m_folder, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return;
    ::close(m_folder);
    throw std::runtime_error("The game is running already with the saved game in " + folder.string());
  }
  FolderLock(const FolderLock&) = delete;
  ~FolderLock() { ::close(m_folder); }

private:
  int m_folder;
};

// ---- Singles

Singles::Holder* Singles::present[Singles::most];

int Singles::newIndex() {
  static std::atomic<int> last = 0;
  if (last >= most) throw std::logic_error("too many classes are used as singles");
  return last++;
}

// Called once the value is constructed: a single that its constructor used is noted before it and
// so destroyed after it.
void Singles::made(int index, Holder* holder) {
  present[index] = holder;
  madeSingles.push_back(index);
}

// ---- The run

Run* Run::current() { return currentRun; }

Run::Run(RunSettings settings) : m_settings(std::move(settings)) {
  if (currentRun) throw std::logic_error("a run is under way already");
  prepareFolders(m_settings);
  m_userDataLock = std::make_unique<FolderLock>(m_settings.userData);
  currentRun = this;
  // A constructor that throws gets no destructor call, so what start() made is taken down here.
  try {
    start();
  } catch (...) {
    endAll();
    currentRun = nullptr;
    throw;
  }
}

void Run::start() {
  // What others rely on until the very end is made first; background threads find it without making it.
  packageFolder();
  single<ResourceStore>();
  single<BackgroundWorks>();
  single<Routines>();
  single<ObjectTree>();
  single<Stage>();
  if (m_settings.firstScene.empty() || single<SceneChanges>().changeNow(m_settings.firstScene)) return;
  throw std::runtime_error("The package in " + m_settings.package.string() + " has no scene \"" +
                           m_settings.firstScene + "\"");
}

Run::~Run() {
  endAll();
  currentRun = nullptr;
}

// The call set by beforeEnd() still finds the objects, and the settings are saved while their
// single and the current run exist. The user data lock is a member, so it is let go only after all
// this.
void Run::endAll() {
  if (m_beforeEnd) guarded("beforeEnd", m_beforeEnd);
  single<BackgroundWorks>().joinAll();
  ObjectTree& tree = single<ObjectTree>();
  tree.destroyAll(ObjectTree::loaded);
  tree.destroyAll(ObjectTree::permanent);
  single<Routines>().endAll();
  tree.freeDestroyed();
  platform::settings().saveIfChanged();
  single<BackgroundWorks>().joinAll();
  // A destructor may ask for a single that is gone already; that makes a new one at the back of
  // the list, and the loop takes it as well. The pointer is cleared after the delete, so a single
  // is still found during its own destruction.
  while (!madeSingles.empty()) {
    const int index = madeSingles.back();
    madeSingles.pop_back();
    delete Singles::present[index];
    Singles::present[index] = nullptr;
  }
}

void Run::step(float realSeconds) {
  ObjectTree& tree = single<ObjectTree>();
  Routines& routines = single<Routines>();

  advanceTime(realSeconds);
  routines.beginFrame();
  single<BackgroundWorks>().tellFinished();
  advanceWebRequests();
  single<ResourceStore>().beginFrame();
  deliverLogLines();
  tree.beginFrame();
  beginMotionFrame();

  single<Physics>().advance(frameTime());

  single<Stage>().readWindow();
  single<Input>().beginFrame();
  single<Gestures>().advance();
  movePointer();

  tree.firstFramesAndFrames();
  single<Walking>().advance();
  routines.resumeWaiting();
  advanceMotions(frameTime());
  advanceClips(frameTime());
  advanceEmitters(frameTime());
  tree.lateFrames();
  layoutWidgets();
  advanceSounds(realFrameTime());
  drawWidgets();
  single<Stage>().drawFrame();
  routines.resumeAtEndOfFrame();

  // Changes asked for during the frame wait until drawing is over; freeDestroyed() comes after
  // them and so also frees what they destroy.
  single<SceneChanges>().makeDueChanges();
  tree.freeDestroyed();
  platform::settings().saveIfChanged();
}

// Of a stall the game feels only a little: one step of many seconds would fling whoever is running or falling across
// the field, and use up a battle's time behind the player's back.
int Run::loop() {
  using Clock = std::chrono::steady_clock;
  constexpr float longestFrame = 0.25f;
  Clock::time_point last = Clock::now();
  while (!quitting()) {
    // Taken before the step, so the next difference covers both the step and the wait. After a
    // stall of 3 seconds the step gets 0.25.
    const Clock::time_point now = Clock::now();
    step(std::min(std::chrono::duration<float>(now - last).count(), longestFrame));
    last = now;
    // At 45 frames a second the wait ends about 22 ms after the frame's start, and a longer step
    // is followed by none. Without a window the frames follow each other at once.
    if (m_settings.show == Show::Window)
      std::this_thread::sleep_until(now + std::chrono::duration_cast<Clock::duration>(
                                            std::chrono::duration<double>(1.0 / single<FrameRate>().framesPerSecond)));
  }
  return m_exitCode;
}

// Lets the current step run to its end; loop() looks at the flag before the next.
void Run::quit(int exitCode) {
  m_exitCode = exitCode;
  m_quitting = true;
}

void Run::quitOnSignals() {
  struct sigaction action{};
  action.sa_handler = [](int) { signalled = true; };
  // SA_RESETHAND brings back the default action after the first signal, so a second one of the
  // same kind kills the process.
  action.sa_flags = SA_RESTART | SA_RESETHAND;
  for (const int signal : {SIGINT, SIGTERM}) ::sigaction(signal, &action, nullptr);

  // A terminal that is closed may send two of these. A game that was to outlive its terminal ignores them already.
  struct sigaction before{};
  ::sigaction(SIGHUP, nullptr, &before);
  action.sa_flags = SA_RESTART;
  if (before.sa_handler != SIG_IGN) ::sigaction(SIGHUP, &action, nullptr);
}

bool Run::quitting() const { return m_quitting || signalled; }

// At least 1, as loop() divides by it.
void setFrameRate(int framesPerSecond) { single<FrameRate>().framesPerSecond = std::max(framesPerSecond, 1); }

}  // namespace platform
