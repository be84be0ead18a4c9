/*
 * Runs the built programs as processes of their own and judges them by exit code, printed text and
 * the files they leave. The fixture gives each test an empty folder with a home inside, and
 * exitCode sends a command through the shell and catches both streams there. Each run overwrites
 * the texts of the one before, so they have to be checked before the next run. Tests that send
 * signals fork a RunningGame instead, because exitCode returns only when the program has ended.
 */
#include "harness/folders.h"

#include <gmock/gmock.h>
#include <sys/wait.h>
#include <unistd.h>
#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <thread>

namespace fs = std::filesystem;

namespace {

const fs::path program = buildFolder() / "bin/vextrum";

std::string textOf(const fs::path& path) {
  std::ifstream file(path);
  return {std::istreambuf_iterator<char>(file), {}};
}

// The program as a person starts it, without a display.
struct Vextrum : testing::Test {
  // The process number keeps test programs that run at the same time out of each other's folders.
  const fs::path folder = fs::path(testing::TempDir()) / ("vextrum-program-" + std::to_string(getpid()));
  const fs::path home = folder / "home";
  std::string errors;

  void SetUp() override {
    fs::remove_all(folder);
    fs::create_directories(home);
  }
  void TearDown() override { fs::remove_all(folder); }

  // The options go to the shell as they are, so callers quote paths with shellWord. With "env" as
  // the program, the options can set or remove variables and then name the real program, which
  // undoes the settings made here. A shell that does not exit normally gives -1.
  int exitCode(const std::string& options, const fs::path& started = program) {
    const std::string command =
      "env -u XDG_DATA_HOME -u XDG_CONFIG_HOME -u DISPLAY -u WAYLAND_DISPLAY -u SDL_VIDEODRIVER HOME=" +
      shellWord(home) + " " + shellWord(started) + " " + options + " >" + shellWord(folder / "output") + " 2>" +
      shellWord(folder / "errors");
    const int status = std::system(command.c_str());
    errors = textOf(folder / "errors");
    return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
  }
  std::string data() const { return " --data " + shellWord(folder / "data"); }
};

TEST_F(Vextrum, RunsWithoutADisplayAndWritesOnlyWhereItIsTold) {
  EXPECT_EQ(exitCode("--headless --seconds 5" + data()), 0) << errors;
  for (const auto& entry : fs::directory_iterator(folder / "data"))
    EXPECT_TRUE(entry.path().filename() == "user" || entry.path().filename() == "config") << entry.path();
  EXPECT_TRUE(fs::is_empty(home));
  // Without --data the folders fall back to those under HOME, as the XDG variables are removed.
  EXPECT_EQ(exitCode("--headless --seconds 0"), 0) << errors;
  EXPECT_TRUE(fs::is_directory(home / ".local/share/vextrum-world") &&
              fs::is_directory(home / ".config/vextrum-world"));
}

TEST_F(Vextrum, SavesThePictureOfTheLastFrame) {
  const fs::path picture = folder / "last.png";
  EXPECT_EQ(exitCode("--offscreen --seconds 1 --picture " + shellWord(picture) + data()), 0) << errors;
  EXPECT_GT(fs::file_size(picture), 10'000u);
  // Not even root can create a file below /proc, so this path fails for every user.
  EXPECT_NE(exitCode("--offscreen --seconds 0 --picture /proc/none/last.png" + data()), 0);
}

// On a screen that nobody sees, with another size than the window's; its library tells what happens to the window.
TEST_F(Vextrum, TakesTheWholeScreenUnlessItIsToStayInAWindow) {
  // Passed to a second env, as exitCode has just removed SDL_VIDEODRIVER. The event log goes to
  // the error stream, where the loop finds that the window was shown and, only without --window,
  // that it was resized.
  const std::string game = "SDL_VIDEODRIVER=offscreen SDL_EVENT_LOGGING=1 ALSOFT_DRIVERS=null " + shellWord(program) +
                           " --scene GameMain --seconds 1" + data();
  for (const bool window : {false, true}) {
    ASSERT_EQ(exitCode(game + (window ? " --window" : ""), "env"), 0) << errors;
    EXPECT_NE(errors.find("SDL_WINDOWEVENT_SHOWN"), errors.npos) << errors;
    EXPECT_EQ(errors.find("SDL_WINDOWEVENT_RESIZED") == errors.npos, window) << errors;
  }
}

TEST_F(Vextrum, ItsHelpNamesEveryOptionAndStartsNoGame) {
  EXPECT_EQ(exitCode("--help"), 0) << errors;
  const std::string help = textOf(folder / "output");
  // The line break before and the two spaces after make sure that the option heads a line of its
  // own and is not merely mentioned.
  for (const std::string option : {"--window", "--headless", "--offscreen", "--picture FILE", "--data DIR",
                                   "--scene NAME", "--seconds N", "--help"})
    EXPECT_NE(help.find("\n  " + option + "  "), help.npos) << option << " in\n" << help;
  EXPECT_TRUE(fs::is_empty(home));
}

TEST_F(Vextrum, StartsEachToolByItsSceneAndSavesNoGame) {
  for (const std::string scene : {"Scene_SkillEditor", "Scene_BattleTest"}) {
    for (const char* how : {" --headless --seconds 20", " --offscreen --seconds 1"}) {
      EXPECT_EQ(exitCode("--scene " + scene + how + data()), 0) << errors;
      EXPECT_EQ(errors.find("error"), errors.npos) << errors;
    }
  }
  EXPECT_EQ(exitCode("--scene Scene_ImageGenerator --headless" + data()), 0) << errors;
  EXPECT_TRUE(fs::exists(folder / "data/user/Resources/Sprite/Generate/Image_02_44.png"));
  EXPECT_FALSE(fs::exists(folder / "data/user/save.dat"));
  EXPECT_EQ(exitCode("--scene Scene_Nowhere --headless" + data()), 1);
}

TEST_F(Vextrum, TheGeneratorMakesTheAttributeTablesThatTheGameHas) {
  const fs::path generator = buildFolder() / "bin/generate_unit_tables";
  const std::string package = shellWord(buildFolder() / "package") + " ";
  ASSERT_EQ(exitCode(package + shellWord(folder), generator), 0) << errors;
  for (const char* table : {"UnitAttributeLevelUp.csv", "UnitCapacityLevelUp.csv", "UnitAttributeStandard.csv"})
    EXPECT_TRUE(textOf(folder / table) == textOf(sourceFolder() / "content/tables" / table))
      << table << " is out of date: the README tells how to make it anew";

  EXPECT_EQ(exitCode(package + "/proc/none", generator), 1);
  EXPECT_NE(errors.find("Can't Create File /proc/none/"), errors.npos) << errors;

  fs::create_directories(home / "UnitAttributeStandard.csv");  // the last table cannot be written
  std::ofstream(home / "UnitAttributeLevelUp.csv") << "old";
  EXPECT_EQ(exitCode(package + shellWord(home), generator), 1);
  // All tables or none: the failure at the last one must leave the first as it was and the second
  // unmade, or the folder would mix old and new numbers.
  EXPECT_EQ(textOf(home / "UnitAttributeLevelUp.csv"), "old");
  EXPECT_FALSE(fs::exists(home / "UnitCapacityLevelUp.csv"));
}

TEST_F(Vextrum, TellsInOneLineWhyItCannotRun) {
  // A copy of the program away from the build folder finds no package beside it.
  const fs::path elsewhere = folder / "bin" / "vextrum";
  fs::create_directories(elsewhere.parent_path());
  fs::copy(program, elsewhere);
  // An entry that starts "env" sets a variable first: the last one makes Mesa offer only OpenGL ES
  // 2, so the start has to fail.
  const struct {
    std::string options;
    fs::path program;
    std::string line;
  } cases[] = {
    {"--seconds 1" + data(), program, "vextrum: There is no display"},
    {"--headless --seconds 1 --data /proc/none", program, "vextrum: Cannot write to /proc/none"},
    {"--headless --seconds 1" + data(), elsewhere, "vextrum: There is no package in"},
    {"--headless --seconds many", program, "vextrum: --seconds needs a whole number"},
    {"--headless --sceonds 1", program, "vextrum: Unknown option \"--sceonds\""},
    {"--headless --data", program, "vextrum: --data needs a value"},
    {"MESA_GLES_VERSION_OVERRIDE=2.0 " + shellWord(program) + " --offscreen --seconds 1" + data(), "env",
     "vextrum: OpenGL ES 3 does not start, but with LIBGL_ALWAYS_SOFTWARE=1"},
  };
  for (const auto& each : cases) {
    EXPECT_NE(exitCode(each.options, each.program), 0) << each.options;
    EXPECT_NE(errors.find(each.line), std::string::npos) << errors;
  }
}

TEST_F(Vextrum, TheScriptThatStartsItTellsThatThereIsNoHome) {
  // exitCode sets HOME, so a second env has to take it away again.
  EXPECT_EQ(exitCode("-u HOME -u XDG_CACHE_HOME " + shellWord(sourceFolder() / "play") + " --help", "env"), 1);
  EXPECT_TRUE(errors.starts_with("HOME is not set")) << errors;
}

// On a machine that lacks packages, with a tool of this kind to install them.
struct Unequipped : Vextrum {
  // Writes three shell scripts into the folder and puts it first in PATH, so that the play script
  // calls them and not the system's tools. The first reports two missing packages, sudo just runs
  // its arguments, and apt-get does what the test passes in. The empty input answers no question.
  // Returns what was printed, while errors keeps the other stream.
  std::string playWith(const char* aptGet) {
    const auto stand = [this](const char* tool, const char* does) {
      std::ofstream(folder / tool) << "#!/bin/sh\n" << does << "\n";
      fs::permissions(folder / tool, fs::perms::owner_all);
    };
    stand("dpkg-checkbuilddeps", "echo 'dpkg-checkbuilddeps: error: Unmet build dependencies: pens, ink' >&2; exit 1");
    stand("sudo", "exec \"$@\"");
    stand("apt-get", aptGet);
    const std::string play = shellWord(sourceFolder() / "play") + " --help </dev/null";
    EXPECT_NE(exitCode("PATH=" + shellWord(folder) + ":\"$PATH\" " + play, "env"), 0);
    return textOf(folder / "output");
  }
};

// Without a network, somebody else has to install them, and an old release may not have them all.
TEST_F(Unequipped, TheScriptThatStartsItNamesThePackagesThatTheMachineLacks) {
  EXPECT_THAT(playWith("exit 1"), testing::HasSubstr("pens, ink"));
  // Here the update succeeds and each other call fails, so the message has to come from the
  // attempt to install.
  EXPECT_THAT(playWith("[ $2 = update ] || { echo 'ink is not installable'; exit 1; }"),
              testing::HasSubstr("ink is not installable"));
}

TEST_F(Unequipped, TheScriptThatStartsItRemovesNoPackageUnasked) {
  // The first pattern that fits wins, so a simulated call only announces the removal. The text
  // "gone" would appear only if the real call were made, and with no answer on the input it must
  // not be.
  const std::string output = playWith(R"(case "$*" in
    *--simulate*) echo 'Remv brushes [1]' ;;
    *satisfy*) echo 'brushes are gone'; exit 1 ;;
  esac)");
  EXPECT_THAT(output, testing::HasSubstr("removed: brushes\n"));
  EXPECT_THAT(output, testing::Not(testing::HasSubstr("gone")));
  EXPECT_TRUE(errors.starts_with("Nothing was installed")) << errors;
}

TEST_F(Vextrum, TheBuildPackagesTheIconsThatAreNamedAndTellsWhereANameIsWrong) {
  fs::create_directories(folder / "content");
  std::ofstream(folder / "set.json") << R"({"icons": {"cat": {"body": "<path/>"}, "dog": {"body": "<path/>"}}})";
  std::ofstream(folder / "content/Pets.xml") << "<atlas>\n<sprite icon=\"cat\"/>\n<sprite icon=\"cow\"/></atlas>";
  const std::string folders = shellWord(folder / "content") + " " + shellWord(folder / "package");
  const fs::path packager = buildFolder() / "bin/package_icons";
  EXPECT_EQ(exitCode(folders, packager), 0) << "without a set the build goes on";
  EXPECT_EQ(exitCode(folders + " " + shellWord(folder / "set.json"), packager), 1);
  EXPECT_NE(errors.find("Pets.xml:3: error: there is no icon \"cow\""), errors.npos) << errors;
  EXPECT_TRUE(fs::exists(folder / "package/Icons/cat.svg"));
  EXPECT_FALSE(fs::exists(folder / "package/Icons/dog.svg"));
}

TEST_F(Vextrum, TheBuildKnowsThatItMakesTheBuildFile) {
  // The query builds nothing and fails for a file that no build rule knows.
  EXPECT_EQ(exitCode("-C " + shellWord(buildFolder()) + " -t query package/BuildConfig.txt", "ninja"), 0) << errors;
}

constexpr int standardStreams[] = {STDIN_FILENO, STDOUT_FILENO, STDERR_FILENO};

// A game that runs beside the test, until it gets a signal.
struct RunningGame {
  // Both processes go on into the constructor, and the child sees 0. It must never leave it: if
  // the program cannot be started, _exit ends the child before it runs the remaining tests a
  // second time.
  const pid_t process = fork();
  explicit RunningGame(const fs::path& data, bool withStreams = true) {
    if (process == 0) {
      signal(SIGHUP, SIG_DFL);  // the tests may run without a terminal
      if (!withStreams)
        for (const int stream : standardStreams) close(stream);
      _exit(execl(program.c_str(), "vextrum", "--headless", "--data", data.c_str(), nullptr));
    }
    // Waits at most 60 seconds for a folder that the game makes as it starts. The data folder has
    // to be new, or the wait would end before the game is up.
    for (int i = 0; i < 6000 && !fs::exists(data / "user/StreamingAssets"); ++i)
      std::this_thread::sleep_for(std::chrono::milliseconds(10));
  }
  // Gives the raw status, which is 0 only for a normal exit with code 0; death by a signal leaves
  // its number there. No destructor ends the game, so each test has to call this once.
  int statusAfter(int signal) const {
    int status = -1;
    kill(process, signal);
    waitpid(process, &status, 0);
    return status;
  }
};

TEST_F(Vextrum, KeepsASecondGameOutOfItsFolderUntilItIsKilled) {
  const RunningGame first(folder / "data");
  EXPECT_EQ(exitCode("--headless --seconds 0" + data()), 1);
  EXPECT_NE(errors.find("running already"), errors.npos) << errors;
  // SIGKILL leaves the game no chance to tidy up, so whatever keeps others out has to vanish with
  // the process.
  first.statusAfter(SIGKILL);
  EXPECT_EQ(exitCode("--headless --seconds 0" + data()), 0) << errors;
}

// Else its log would be written into whatever it opens first.
TEST_F(Vextrum, KeepsTheNumbersOfClosedStreamsFromItsFiles) {
  const RunningGame game(folder / "data", false);
  for (const int stream : standardStreams) {
    const fs::path link = "/proc/" + std::to_string(game.process) + "/fd/" + std::to_string(stream);
    std::error_code none;
    // The error code keeps a missing link from throwing: it gives an empty path, which fails the
    // comparison.
    EXPECT_EQ(fs::read_symlink(link, none), "/dev/null") << stream;
  }
  game.statusAfter(SIGTERM);
}

TEST_F(Vextrum, EndsInOrderWhenItIsAskedTo) {
  for (const int signal : {SIGINT, SIGTERM})
    EXPECT_EQ(RunningGame(folder / std::to_string(signal)).statusAfter(signal), 0) << signal;
}

TEST_F(Vextrum, EndsInOrderWhenItsTerminalIsClosed) {
  const RunningGame game(folder / "data");
  kill(game.process, SIGHUP);  // the shell's; the system's own follows
  std::this_thread::sleep_for(std::chrono::milliseconds(1));
  // The second signal comes while the first may still be at work, and must not cut the orderly end
  // short.
  EXPECT_EQ(game.statusAfter(SIGHUP), 0);
}

}  // namespace
