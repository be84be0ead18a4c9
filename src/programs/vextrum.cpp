// The game. Its options serve tests, continuous integration and everybody who wants to look at a screen.

#include "platform/ground/basics/text.h"
#include "platform/ground/system/files.h"
#include "platform/ground/system/run.h"
#include "platform/picture/display.h"
#include "platform/picture/target.h"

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

constexpr const char* help = R"(Vextrum World

  vextrum [options]

  --window         starts in a window; F11 switches between that and the full screen
  --headless       no picture and no sound
  --offscreen      draws without a window, no sound
  --picture FILE   with --offscreen: the last frame as PNG
  --data DIR       keeps everything that the game writes below DIR
  --scene NAME     starts with this scene: Scene_SkillEditor, Scene_BattleTest, Scene_ImageGenerator
  --seconds N      ends after N seconds of 45 frames each, as fast as it can
  --help           shows this text
)";

constexpr int framesPerSecond = 45;

struct Options {
  Show show = Show::Window;
  std::string scene = "Scene_Splash";
  fs::path data, picture;
  std::optional<int> seconds;
  bool window = false, help = false;
};

Options readOptions(int count, char** texts) {
  Options options;
  for (int i = 1; i < count; ++i) {
    const std::string_view name = texts[i];
    const auto value = [&]() -> std::string_view {
      if (++i == count || !*texts[i]) throw std::runtime_error(std::string(name) + " needs a value");
      return texts[i];
    };
    if (name == "--headless") options.show = Show::Nothing;
    else if (name == "--offscreen") options.show = Show::Offscreen;
    else if (name == "--window") options.window = true;
    else if (name == "--picture") options.picture = value();
    else if (name == "--data") options.data = value();
    else if (name == "--scene") options.scene = value();
    else if (name == "--help") options.help = true;
    else if (name == "--seconds") {
      const std::string_view text = value();
      options.seconds = numberIn<int>(text).value_or(-1);
      if (options.seconds < 0)
        throw std::runtime_error("--seconds needs a whole number, not \"" + std::string(text) + "\"");
    } else {
      throw std::runtime_error("Unknown option \"" + std::string(name) + "\"; --help lists all");
    }
  }
  if (!options.picture.empty() && options.show != Show::Offscreen)
    throw std::runtime_error("--picture goes with --offscreen");
  return options;
}

// Where the desktop keeps what belongs to a user.
fs::path userFolder(const char* variable, const char* belowHome) {
  const char* given = std::getenv(variable);
  if (given && fs::path(given).is_absolute()) return fs::path(given) / "vextrum-world";
  const char* home = std::getenv("HOME");
  if (!home || !*home) throw std::runtime_error("HOME is not set: name a folder with --data");
  return fs::path(home) / belowHome / "vextrum-world";
}

RunSettings runSettings(const Options& options) {
  RunSettings settings;
  settings.firstScene = options.scene;
  settings.package = fs::read_symlink("/proc/self/exe").parent_path().parent_path() / "package";
  settings.userData = options.data.empty() ? userFolder("XDG_DATA_HOME", ".local/share") : options.data / "user";
  settings.userConfig = options.data.empty() ? userFolder("XDG_CONFIG_HOME", ".config") : options.data / "config";
  settings.show = options.show;
  if (options.seconds) {  // frames that don't wait for the clock don't outrun what is loading
    settings.loadFrames = 1;
    settings.backgroundAtOnce = true;
  }
  return settings;
}

void prepareWindow(const Options& options) {
  if (const TextureRef icon = load<Texture>("Data/Textures/WindowIcon")) display().showIcon(*icon);
  if (options.window) display().chooseFullScreen(false);
  else display().apply({});
}

int play(const Options& options) {
  Run::quitOnSignals();
  Run run(runSettings(options));
  if (options.show == Show::Window) prepareWindow(options);
  if (!options.seconds) run.loop();
  const int64_t frames = int64_t(options.seconds.value_or(0)) * framesPerSecond;
  for (int64_t i = 0; i < frames && !run.quitting(); ++i) run.step(1.0f / framesPerSecond);
  if (!options.picture.empty() && !writeFile(options.picture, encodePng(capture(display().pixels()), false)))
    throw std::runtime_error("Cannot write " + options.picture.string());
  return run.exitCode();
}

}  // namespace

int main(int count, char** texts) {
  try {
    const Options options = readOptions(count, texts);
    if (!options.help) return play(options);
    std::fputs(help, stdout);
    return 0;
  } catch (const std::exception& failure) {
    std::fprintf(stderr, "vextrum: %s\n", failure.what());
    return 1;
  }
}
