/*
 * Works on real files in the folder of a test run and checks that failures do no damage: a failed
 * write keeps the old file, and removing a folder stops at links. Settings, credentials and
 * deployment texts are kept in such files. Settings are written with the frames and credentials at
 * once, and both survive a restart, while the deployment file is left as it was found. What can't
 * be used is reported or set aside.
 */
#include "platform/ground/system/files.h"

#include "harness/test_run.h"
#include "platform/ground/system/settings.h"

#include <gtest/gtest.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <csignal>

namespace platform {
namespace {

namespace fs = std::filesystem;

// While it stands no file may grow beyond so many bytes, as on a full disk.
class FullDisk {
public:
  // Unless SIGXFSZ is ignored, the first write beyond the limit ends the process instead of
  // failing with an error. The signal stays ignored afterwards.
  explicit FullDisk(rlim_t bytes) {
    std::signal(SIGXFSZ, SIG_IGN);
    getrlimit(RLIMIT_FSIZE, &m_before);
    // Only the soft limit goes down: an ordinary process could not raise the hard one again in the
    // destructor.
    const rlimit small{bytes, m_before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &small);
  }
  ~FullDisk() { setrlimit(RLIMIT_FSIZE, &m_before); }

private:
  rlimit m_before{};
};

TEST(Files, AFailedWriteLeavesTheOldFileWhole) {
  const TestRun run;
  const fs::path file = run.folder / "user/save.dat";
  ASSERT_TRUE(writeFile(file, "old"));
  {
    const FullDisk full(1000);
    EXPECT_FALSE(writeFile(file, std::string(100'000, 'x')));
  }
  EXPECT_EQ(readText(file), "old");
  EXPECT_EQ(filesIn(run.folder / "user").size(), 1u);  // nothing half-written beside it
  ASSERT_TRUE(writeFile(file, "new"));
  EXPECT_EQ(readText(file), "new");
  EXPECT_FALSE(writeFile(run.folder / "missing/save.dat", "x"));
}

TEST(Files, RemovingAFolderNeverFollowsLinks) {
  const TestRun run;
  const fs::path outside = run.folder / "package/kept", folder = run.folder / "user/folder";
  ASSERT_TRUE(makeFolders(outside) && makeFolders(folder / "below") && writeFile(outside / "file", "text"));
  fs::create_directory_symlink(outside, folder / "link");
  EXPECT_TRUE(removeFolder(folder));
  EXPECT_FALSE(fileExists(folder));
  EXPECT_EQ(readText(outside / "file"), "text");
}

TEST(Files, AppendMoveAndListWorkInAFolder) {
  const TestRun run;
  const fs::path folder = run.folder / "user";
  EXPECT_TRUE(appendFile(folder / "b", "1") && appendFile(folder / "b", "2") && writeFile(folder / "a", ""));
  // b was made first, so the list has to be sorted.
  EXPECT_EQ(filesIn(folder), (std::vector{folder / "a", folder / "b"}));
  // Moves onto a file that already exists and replaces it.
  EXPECT_TRUE(moveFile(folder / "b", folder / "a"));
  EXPECT_EQ(readText(folder / "a"), "12");
  EXPECT_EQ(readText(folder), std::nullopt);
  EXPECT_FALSE(removeFile(folder / "b"));
}

TEST(Files, PackagedFilesAreFetchedByUrl) {
  const TestRun run({.files = {{"BuildConfig.txt", "ClientVersion=1"}}});
  const std::string start = "jar:file://" + packageFolder() + "!/assets/";
  const auto found = fetchPackaged(start + "BuildConfig.txt");
  EXPECT_TRUE(found->done());
  EXPECT_EQ(std::string(found->body().begin(), found->body().end()), "ClientVersion=1");
  // One leads out of the assets, one adds an absolute path, one names the folder itself and one
  // does not point into the package.
  for (const std::string& wrong :
       {start + "../user/x", start + "/etc/passwd", start, std::string("file:///etc/passwd")})
    EXPECT_FALSE(fetchPackaged(wrong)->error().empty()) << wrong;
}

TEST(SettingsStore, KeepsWholeNumbersAcrossRunsAndAnEmptiedUserFolder) {
  TestRun run;
  EXPECT_FALSE(settings().has("Setting_GraphicLevel"));
  EXPECT_EQ(settings().getInt("LAST_LOGIN_PLATFORM", -1), -1);
  settings().setInt("Setting_GraphicLevel", -2);
  // An equals sign, line breaks, a hash and a backslash before n could all be misread in a file of
  // lines, and must come back unchanged.
  credentials().set("token", "se=cret\n #1 \\n");
  run.frames(1);
  EXPECT_TRUE(removeFolder(run.folder / "user"));
  run.restart();
  EXPECT_EQ(settings().getInt("Setting_GraphicLevel"), -2);
  EXPECT_EQ(credentials().get("token"), "se=cret\n #1 \\n");
  credentials().remove("token");
  run.restart();
  EXPECT_EQ(credentials().get("token"), std::nullopt);
}

TEST(SettingsStore, WritesAgainWhatCouldNotBeWritten) {
  TestRun run;
  settings().setInt("Setting_GraphicLevel", 3);
  const auto file = run.folder / "config/settings";
  // A folder with something in it stands at the file's path, so no file can be written or moved
  // there.
  std::filesystem::create_directories(file / "in the way");
  run.frames(3);
  // Three frames pass, but the failure is logged once.
  EXPECT_EQ(run.logged("Can't write"), 1);
  std::filesystem::remove_all(file);
  run.frames(1);
  EXPECT_EQ(readText(file), "Setting_GraphicLevel=3\n");
}

TEST(SettingsStore, LetsOnlyItsOwnerReadSecrets) {
  const TestRun run;
  credentials().set("token", "secret");
  struct stat facts{};
  ASSERT_EQ(::stat((run.folder / "config/credentials").c_str(), &facts), 0);
  EXPECT_EQ(facts.st_mode & 0777, 0600u);
  EXPECT_EQ(run.logged("secret"), 0);
}

TEST(SettingsStore, SetsADamagedFileAside) {
  for (const std::string& damaged : {std::string("Setting_GraphicLevel=high\n"), std::string(40, '\0')}) {
    TestRun run;
    ASSERT_TRUE(writeFile(run.folder / "config/settings", damaged));
    EXPECT_EQ(settings().getInt("Setting_GraphicLevel", 7), 7);
    EXPECT_EQ(readText(run.folder / "config/settings.damaged"), damaged);
    EXPECT_EQ(run.errors().size(), 1u);
  }
}

TEST(SettingsStore, ReadsTheTextsOfTheInstallation) {
  const TestRun run;
  // Spaces round the first equals sign are dropped, and a later one belongs to the value.
  ASSERT_TRUE(writeFile(run.folder / "config/deployment", "# by hand\n\nServerAddr = http://localhost:8080/?a=b\n"));
  EXPECT_EQ(deployment("ServerAddr"), "http://localhost:8080/?a=b");
  EXPECT_EQ(deployment("Other"), "");
}

TEST(SettingsStore, TakesThoseTextsAsWrittenAndLeavesTheirFileAlone) {
  const TestRun run;
  // The backslash and the t stay two characters and don't become a tab. The second line has no
  // equals sign; it is reported by its number alone, as its text could be a piece of a password.
  const std::string text = "LoginPassword=top\\secret\nhush\nLoginAccount=ada\n";
  ASSERT_TRUE(writeFile(run.folder / "config/deployment", text));
  EXPECT_EQ(deployment("LoginPassword"), "top\\secret");
  EXPECT_EQ(deployment("LoginAccount"), "ada");
  EXPECT_EQ(run.logged("deployment: line 2"), 1);
  EXPECT_EQ(run.logged("hush"), 0);
  EXPECT_EQ(readText(run.folder / "config/deployment"), text);
}

}  // namespace
}  // namespace platform
