// The expansion files before the game starts, and a main file fetched from the web.
#include "core/debug/debug.h"
#include "harness/test_run.h"
#include "harness/web_server.h"
#include "online/services/expansion_file_check.h"
#include "online/services/outside_services.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;

// A device on which everything is there; a test takes away what it wants to miss. A path without a
// value stands for a file or folder that cannot be found.
struct Downloader : ExpansionDownloader {
  bool available = true;
  std::optional<std::string> folder = "/obb", main = "/obb/main.obb", patch = "/obb/patch.obb";
  // Points to a counter of the test, which can still read it after the downloader was handed over.
  int* fetches;
  explicit Downloader(int* kFetches) : fetches(kFetches) {}
  bool IsAvailable() const override { return available; }
  std::optional<std::string> ExpansionFolder() const override { return folder; }
  std::optional<std::string> MainFile() const override { return main; }
  std::optional<std::string> PatchFile() const override { return patch; }
  void FetchMainFile() override { ++*fetches; }
};

class ExpansionFiles : public testing::Test {
protected:
  ExpansionFiles() { GS_Debug::EnableLog(true); }
  TestRun run;
  GooglePlayOBBDownloader& checker = platform::makeObject("Checker").add<GooglePlayOBBDownloader>();
};

TEST_F(ExpansionFiles, TheGameStartsWhateverIsThere) {
  const struct {
    // Applied to a complete downloader before the check, so each case differs from the first in
    // one point.
    void (*change)(Downloader&);
    std::vector<std::string> said;
    bool completed;
    int fetches;
  } cases[] = {
    {[](Downloader&) {}, {"Main = .../main.obb", "Patch = .../patch.obb", "start game with obb"}, true, 0},
    {[](Downloader& d) { d.patch.reset(); }, {"Main = .../main.obb", "Patch = ... NOT AVAILABLE"}, true, 0},
    {[](Downloader& d) { d.main.reset(); },
     {"Main = ... NOT AVAILABLE", "Patch = .../patch.obb", "fetch OBB", "fetched obb and start game with obb"},
     true,
     1},
    {[](Downloader& d) { d.folder.reset(); }, {"External storage is not available!"}, false, 0},
    {[](Downloader& d) { d.available = false; }, {"Use GooglePlayDownloader only on Android device!"}, false, 0},
  };
  for (const auto& [change, said, completed, fetches] : cases) {
    int started = 0, fetched = 0;
    auto kDownloader = std::make_unique<Downloader>(&fetched);
    change(*kDownloader);
    OutsideServices::Instance().m_kExpansionDownloader = std::move(kDownloader);
    // A new checker for each case, because the completed flag would otherwise carry over.
    auto& fresh = platform::makeObject("Fresh").add<GooglePlayOBBDownloader>();
    fresh.SetGameStartListner([&] { ++started; });
    // Drops the lines of earlier cases, since the log is compared as a whole and in order.
    run.forgetLog();
    fresh.CheckGoogleOBB();
    std::vector<std::string> heard;
    for (const auto& line : run.log()) heard.push_back(line.text);
    EXPECT_EQ(heard, said);
    // The game starts exactly once even without storage or on another platform; there just the
    // completed flag stays false.
    EXPECT_EQ(started, 1);
    EXPECT_EQ(fetched, fetches);
    EXPECT_EQ(fresh.pro_DownloadCompleted(), completed);
  }
  // Without any downloader the game must start too.
  OutsideServices::Instance().m_kExpansionDownloader = nullptr;
  int started = 0;
  checker.SetGameStartListner([&] { ++started; });
  checker.CheckGoogleOBB();
  EXPECT_EQ(started, 1);
  EXPECT_EQ(run.logged("m_obbDownloader is null"), 1);
}

TEST_F(ExpansionFiles, AFetchedFileTakesItsPlaceOnlyWhenItIsWhole) {
  WebServer server;
  const std::string file = run.folder / "user" / "main.obb";
  std::string process;
  checker.AddOBBStateListener({}, {}, [&](const std::string& kText) { process = kText; }, {});
  // Runs the download to its end by turns: the server answers, then the game takes one frame of no
  // length. The limit of 20000 rounds keeps a stuck download from hanging the test.
  const auto Download = [&](const std::string& kPath) {
    auto download = platform::start(checker, checker._downloadLocalOBB(server.address() + kPath, file));
    for (int i = 0; i < 20000 && download.running(); ++i) {
      server.serve();
      run.frames(1, 0);
    }
  };
  platform::writeFile(file, "old");
  // Promises 50 bytes and sends 4, so the transfer ends early.
  server.answers["broken"] = {.raw = "HTTP/1.1 200 -\r\nContent-Length: 50\r\n\r\nhalf"};
  for (const char* path : {"broken", "missing"}) {
    Download(path);
    // A failed download must leave the earlier file untouched and the game running.
    EXPECT_EQ(platform::readText(file), "old");
    EXPECT_FALSE(run.run().quitting());
  }
  EXPECT_EQ(run.logged("The expansion file did not arrive: "), 2);

  // 3 * 2^19 is 1572864 bytes, which the progress text shows as 1.5.
  const std::string data(3 << 19, 'd');  // one and a half mebibytes
  server.answers["whole"] = {.body = data};
  Download("whole");
  // Compared inside EXPECT_TRUE, so a mismatch does not print both texts of over a megabyte.
  EXPECT_TRUE(platform::readText(file) == data);
  EXPECT_EQ(process, "1.5/1.5");
  // Once the file is in place the game quits.
  EXPECT_TRUE(run.run().quitting());
  // Nothing but the finished file remains in the folder, no partial download beside it.
  EXPECT_EQ(platform::filesIn(run.folder / "user").size(), 1u);
}

}  // namespace
