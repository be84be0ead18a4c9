// The game. Its options serve tests, continuous integration and everybody who wants to look at a screen.

#include "core/debug/debug.h"
#include "platform/ground/basics/text.h"
#include "platform/ground/system/files.h"
#include "platform/ground/system/run.h"
#include "platform/picture/display.h"
#include "platform/picture/target.h"

#include <fcntl.h>
#include <unistd.h>
#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

namespace fs = std::filesystem;
using namespace platform;

namespace {

// Turns the command line into Options, these into RunSettings, and then plays the game in one Run.
// Without --seconds the run loops until it quits by itself; with it, a counted number of fixed
// steps is made. Faults anywhere are thrown and end in main as a message and exit code 1. The
// standard streams have to be in order before anything else opens a file.
constexpr int framesPerSecond = 45;

struct Options {
  Show show = Show::Window;
  std::string scene = "Scene_Splash";
  fs::path data, picture;
  // Unset means playing until the game quits, which differs from 0, where no frame is run.
  std::optional<int> seconds;
  bool window = false, debug = false, help = false;
};

int wholeSeconds(std::string_view text) {
  // Text that is no number becomes -1 and is refused together with the negative ones.
  const int seconds = numberIn<int>(text).value_or(-1);
  if (seconds < 0) throw std::runtime_error("--seconds needs a whole number, not \"" + std::string(text) + "\"");
  return seconds;
}

// The one list of what the command line may say; the help is made of it.
struct Option {
  std::string_view name, value, meaning;  // the value is empty where none follows
  // A plain function pointer is enough, as none of the lambdas captures anything, and it lets the
  // table be constexpr.
  void (*take)(Options&, std::string_view value);
};

constexpr Option allOptions[] = {
  {"--window", "", "starts in a window; F11 switches between that and the full screen",
   [](Options& options, std::string_view) { options.window = true; }},
  {"--headless", "", "no picture and no sound",
   [](Options& options, std::string_view) { options.show = Show::Nothing; }},
  {"--offscreen", "", "draws without a window, no sound",
   [](Options& options, std::string_view) { options.show = Show::Offscreen; }},
  {"--picture", "FILE", "with --offscreen: the last frame as PNG",
   [](Options& options, std::string_view file) { options.picture = file; }},
  {"--data", "DIR", "keeps everything that the game writes below DIR",
   [](Options& options, std::string_view folder) { options.data = folder; }},
  {"--scene", "NAME", "starts with this scene: Scene_SkillEditor, Scene_BattleTest, Scene_ImageGenerator",
   [](Options& options, std::string_view name) { options.scene = name; }},
  {"--seconds", "N", "ends after N seconds of 45 frames each, as fast as it can",
   [](Options& options, std::string_view number) { options.seconds = wholeSeconds(number); }},
  {"--debug", "", "with console, overlays and a log file",
   [](Options& options, std::string_view) { options.debug = true; }},
  {"--help", "", "shows this text", [](Options& options, std::string_view) { options.help = true; }},
};

void printHelp() {
  std::puts("Vextrum World\n\n  vextrum [options]\n");
  for (const Option& option : allOptions) {
    const std::string usage = std::string(option.name).append(" ").append(option.value);
    // The longest usage, "--picture FILE", has 14 characters, so 17 keeps the meanings in one
    // column; a longer option needs more. The copy into a string gives printf the ending zero that
    // a string_view doesn't promise.
    std::printf("  %-17s%s\n", usage.c_str(), std::string(option.meaning).c_str());
  }
}

Options readOptions(int count, char** texts) {
  Options options;
  for (int i = 1; i < count; ++i) {
    const std::string name = texts[i];
    const Option* option = std::ranges::find(allOptions, name, &Option::name);
    if (option == std::end(allOptions)) throw std::runtime_error("Unknown option \"" + name + "\"; --help lists all");
    const bool hasValue = !option->value.empty();
    // Steps on to the value, so the loop doesn't take it for an option. A missing and an empty
    // value are both refused, but whatever else follows is taken: "--scene --debug" names a scene
    // "--debug".
    if (hasValue && (++i == count || !*texts[i])) throw std::runtime_error(name + " needs a value");
    option->take(options, hasValue ? texts[i] : "");
  }
  // Checked after the loop, so the two options may come in either order.
  if (!options.picture.empty() && options.show != Show::Offscreen)
    throw std::runtime_error("--picture goes with --offscreen");
  return options;
}

// Where the desktop keeps what belongs to a user.
fs::path userFolder(const char* variable, const char* belowHome) {
  // A relative path in the variable is ignored, and HOME is needed only then or when the variable
  // is unset. With HOME as /home/player the data goes to /home/player/.local/share/vextrum-world.
  const char* given = std::getenv(variable);
  if (given && fs::path(given).is_absolute()) return fs::path(given) / "vextrum-world";
  const char* home = std::getenv("HOME");
  if (!home || !*home) throw std::runtime_error("HOME is not set: name a folder with --data");
  return fs::path(home) / belowHome / "vextrum-world";
}

RunSettings runSettings(const Options& options) {
  RunSettings settings;
  settings.firstScene = options.scene;
  // Found from the program's own place and not from the working directory: /opt/game/bin/vextrum
  // uses /opt/game/package.
  settings.package = fs::read_symlink("/proc/self/exe").parent_path().parent_path() / "package";
  // With --data neither the XDG variables nor HOME are looked at.
  settings.userData = options.data.empty() ? userFolder("XDG_DATA_HOME", ".local/share") : options.data / "user";
  settings.userConfig = options.data.empty() ? userFolder("XDG_CONFIG_HOME", ".config") : options.data / "config";
  settings.show = options.show;
  if (options.seconds) {  // frames that don't wait for the clock don't outrun what is loading
    settings.loadFrames = 1;
    settings.backgroundAtOnce = true;
  }
  return settings;
}

// Needs the Run to exist, since it loads from the package and speaks to the display. Without an
// icon the window just keeps its default.
void prepareWindow(const Options& options) {
  if (const TextureRef icon = load<Texture>("Data/Textures/WindowIcon")) display().showIcon(*icon);
  if (options.window) display().chooseFullScreen(false);
  else display().wishFullScreen();
}

int play(const Options& options) {
  Run::quitOnSignals();
  Run run(runSettings(options));
  GS_Debug::SetDebugModel(options.debug);
  if (options.show == Show::Window) prepareWindow(options);
  if (!options.seconds) run.loop();
  // 10 seconds make 450 steps of 1/45 second. Without --seconds this is 0 and the loop below does
  // nothing. The product is made in 64 bits, as a large number of seconds times 45 would overflow
  // an int.
  const int64_t frames = int64_t(options.seconds.value_or(0)) * framesPerSecond;
  for (int64_t i = 0; i < frames && !run.quitting(); ++i) run.step(1.0f / framesPerSecond);
  // Taken while the run still lives, after its last frame.
  if (!options.picture.empty() && !writeFile(options.picture, encodePng(capture(display().pixels()), false)))
    throw std::runtime_error("Cannot write " + options.picture.string());
  return run.exitCode();
}

// Where a standard stream is closed, the next file opened takes its number: the connection to the display, into which
// the log would then be written.
void openStandardStreams() {
  int opened;
  // open gives the lowest free number. If only 2 is closed, the first call fills it and stays
  // open, the second gives 3, which is past the standard streams and is closed again. A failure
  // gives -1 and ends the loop too.
  do opened = open("/dev/null", O_RDWR);
  while (opened >= 0 && opened <= STDERR_FILENO);
  if (opened >= 0) close(opened);
}

}  // namespace

int main(int count, char** texts) {
  openStandardStreams();
  try {
    const Options options = readOptions(count, texts);
    // The whole line has been read by now, so --help beside an unknown option still ends with the
    // error.
    if (!options.help) return play(options);
    printHelp();
    return 0;
  } catch (const std::exception& failure) {
    std::fprintf(stderr, "vextrum: %s\n", failure.what());
    return 1;
  }
}
