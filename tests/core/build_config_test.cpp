/*
 * Starts the game's build-file check over a prepared user folder and looks at what is left
 * afterwards: the remaining entries, the persistent copy and the log. The launch happens entirely
 * in a constructor, so those tests only compare results. The last two tests go round it and call
 * the writer and the parser directly.
 */
#include "core/main/build_config.h"

#include "core/debug/debug.h"
#include "core/shared/time_manager.h"
#include "harness/test_run.h"
#include "platform/ground/system/files.h"

#include <gtest/gtest.h>

namespace {

using Names = std::vector<std::string>;

const std::string PERSIST = "StreamingAssets/Android/Assets/BuildConfig.txt";
// Differs from NEW_BUILD in VersionCode alone, 4 against 5, so that line must be enough to tell
// two builds apart.
const std::string OLD_BUILD = "ClientVersion=0.1.1\nVersionCode=4\nBuildTime=2020-01-01-00-00-00\n\n";
const std::string NEW_BUILD = "ClientVersion=0.1.1\nVersionCode=5\nBuildTime=2020-01-01-00-00-00\n\n";

// A launch with a packaged build file over a user folder in which an earlier one left its copy, or none.
class Launch {
public:
  Launch(const std::string& kPackaged, const std::string& kPersistent)
    : run({.files = {{"BuildConfig.txt", kPackaged}}, .userFiles = PlayerFiles(kPersistent)}) {
    GS_Debug::EnableLog(true);
    auto& kHost = platform::makeObject("Host").add<UT_TimeManager>();
    platform::start(kHost, GS_BuildConfigManager::Instance()->InitBuildConfig());
    // The check is a routine on the host, so its work can be seen only after frames have passed.
    run.frames(2);
  }
  // Gives top-level names only, which is why a file inside StreamingAssets needs a check of its
  // own.
  Names Left() const {
    Names kNames;
    for (const auto& kEntry : platform::filesIn(run.folder / "user")) kNames.push_back(kEntry.filename());
    return kNames;
  }
  std::string Persistent() const { return platform::readText(run.folder / "user" / PERSIST).value_or(""); }
  TestRun run;

private:
  // Static, because it is called while run is still being constructed. An empty text means no
  // persistent file at all, not an empty one.
  static std::map<std::string, std::string> PlayerFiles(const std::string& kPersistent) {
    std::map<std::string, std::string> kFiles = {{"save.dat", ""},         {"my-save.dat", ""},
                                                 {"backups/save.dat", ""}, {"ClientLog.log", ""},
                                                 {"ScreenShot/1.png", ""}, {"StreamingAssets/old", ""}};
    if (!kPersistent.empty()) kFiles[PERSIST] = kPersistent;
    return kFiles;
  }
};

const Names EVERYTHING = {"ClientLog.log", "ScreenShot", "StreamingAssets", "backups", "my-save.dat", "save.dat"};
const Names SPARED = {"ClientLog.log", "StreamingAssets", "backups", "my-save.dat", "save.dat"};

TEST(BuildFile, OfANewBuildDeletesOnlyWhatTheGameItselfHasPutThere) {
  // The second text also says 5, but with spaces round the equals sign and no other keys. It still
  // has to count as another build.
  for (const std::string& kOld : {OLD_BUILD, std::string("VersionCode = 5\n")}) {
    const Launch launch(NEW_BUILD, kOld);
    EXPECT_EQ(launch.Left(), SPARED);
    EXPECT_EQ(launch.Persistent(), NEW_BUILD);
    EXPECT_FALSE(platform::fileExists(launch.run.folder / "user/StreamingAssets/old"));
  }
}

TEST(BuildFile, OfTheSameBuildTouchesNothing) {
  const Launch same(NEW_BUILD, NEW_BUILD);
  EXPECT_EQ(same.Left(), EVERYTHING);
  EXPECT_EQ(same.run.logged("Copy 'BuildConfig.txt'"), 0);
}

TEST(BuildFile, OfAFirstInstallIsCopied) {
  const Launch first(NEW_BUILD, "");
  EXPECT_EQ(first.Left(), EVERYTHING);
  EXPECT_EQ(first.Persistent(), NEW_BUILD);
  EXPECT_EQ(first.run.logged("Copy 'BuildConfig.txt' to persist path."), 1);
}

TEST(BuildFile, ThatIsDamagedDeletesNothing) {
  // One package is empty and the other lacks VersionCode. Neither may be taken for a new build, or
  // the player's files would go.
  for (const char* kDamaged : {"", "ClientVersion=0.1.1\n"}) EXPECT_EQ(Launch(kDamaged, OLD_BUILD).Left(), EVERYTHING);
}

TEST(BuildFile, IsWrittenByTheBuildInItsOwnForm) {
  TestRun run;
  run.clock.utc = 0;
  ASSERT_TRUE(GS_BuildConfigManager::CreateBuildConfig(run.folder.string() + "/new/"));
  EXPECT_EQ(platform::readText(run.folder / "new/BuildConfig.txt"),
            "ClientVersion=0.1.1\nVersionCode=5\nBuildTime=1970-01-01-00-00-00\n\n");
}

TEST(BuildFile, KeepsItsValuesAsTheyStand) {
  BuildConfig config;
  // A value ends at a second equals sign, so "1=2" gives "1". Lines end at \n alone, so the \r
  // stays in "4\r".
  config._parse("ClientVersion=1=2\r\nVersionCode =3\nVersionCode=4\r\nOther=5");
  EXPECT_EQ(config.m_kClientVersion, "1");
  EXPECT_EQ(config.m_kBuildVersionCode, "4\r");
  EXPECT_EQ(config.m_kBuildTime, "");
}

}  // namespace
