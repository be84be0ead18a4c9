// Pictures of the screen and feed stories, on their way to the social network and the community.
#include "harness/main_map_run.h"
#include "harness/recorded_services.h"
#include "online/services/utility_ktplay.h"
#include "online/services/utility_manager.h"
#include "online/sign_in/platform_facebook.h"
#include "platform/ground/system/files.h"

namespace {

namespace fs = std::filesystem;
using testing::ElementsAre;
using testing::IsEmpty;

// Adds to the recording what was uploaded. The assignment inside the call stores the upload and
// passes the stored copy on; the base class keeps the call and its callback for the tests to
// answer.
struct Network : RecordedSocialNetwork {
  Upload upload;  // the last one
  void Post(const std::string& kPath, const Upload& kUpload, AnswerCallback kCallback) override {
    RecordedSocialNetwork::Post(kPath, upload = kUpload, kCallback);
  }
};

// Writes path, title and description into one line, so a test can compare the whole call at once.
struct Community : RecordedCommunity {
  void ShareImage(const std::string& kPath, const std::string& kTitle, const std::string& kDescript) override {
    calls.push_back("image " + kPath + "|" + kTitle + "|" + kDescript);
  }
};

// A game on the main map whose social network and community are replaced by recorders. Nothing is
// answered until a test calls an entry of network.answers, so what happens before and after the
// answer can be checked separately. The game is declared first because the path of the shots is
// built from its folder.
class Sharing : public testing::Test {
protected:
  Sharing() { game.withoutTutorials(); }

  void Shoot(const std::function<void()>& kAsk) {
    kAsk();
    // The folder is removed after the request and before the frames that write the picture, so the
    // writing fails although the request was accepted.
    if (cannotWrite) fs::remove_all(shots);
    game.frames(4, 0);  // all within one second, which names the file
  }
  void Upload() {
    Shoot([this] {
      facebook.UploadScreenShot([this](bool bSent, const std::string&) { heard += bSent ? "sent " : "failed "; });
    });
  }
  // Takes the first entry of the folder, so it needs one to exist and is meaningful while there is
  // a single file. Shoot sees to that by letting no game time pass between shots.
  fs::path OnlyShot() const { return fs::directory_iterator(shots)->path(); }

  MainMapRun game;
  const fs::path shots = game.folder / "user" / "ScreenShot";
  Network& network = Replace<Network>(OutsideServices::Instance().m_kSocialNetwork);
  Community& community = Replace<Community>(OutsideServices::Instance().m_kCommunity);
  SDK_Platform_Facebook facebook;
  std::string heard;
  bool cannotWrite = false;
};

TEST_F(Sharing, AnUploadCarriesThePictureAndTellsHowItWent) {
  game.expectError("Upload screen shot to facebook cancel:");
  network.initialized = true;
  Upload();
  ASSERT_THAT(network.calls, ElementsAre("post me/photos Share Screenshot"));
  EXPECT_EQ(network.upload.m_kFileName, OnlyShot().filename());
  EXPECT_THAT(network.upload.m_kImage, testing::Not(IsEmpty()));
  // The network must get the bytes that are on the disk, not a picture encoded a second time.
  EXPECT_EQ(network.upload.m_kImage, *readBytes(OnlyShot()));
  EXPECT_EQ(heard, "");

  Upload();
  Upload();
  ASSERT_EQ(network.answers.size(), 3u);
  // Three uploads, one for each way an answer can end. A cancelled one and one with an error both
  // count as failed, and both are logged as errors, with True or False telling them apart.
  network.answers[0]({});
  network.answers[1]({.m_bCancelled = true});
  network.answers[2]({.m_kError = "too large"});
  EXPECT_EQ(heard, "sent failed failed ");
  EXPECT_THAT(game.errors(), ElementsAre("Upload screen shot to facebook cancel:True| error:",
                                         "Upload screen shot to facebook cancel:False| error:too large"));
}

TEST_F(Sharing, AnUploadNeedsNobodyToTell) {
  game.expectError("Upload Error:Facebook SDK is not Initialized.");
  // An empty callback must be tolerated on both ways: when the service refuses at once, and when
  // the upload succeeds later.
  Shoot([this] { facebook.UploadScreenShot({}); });
  network.initialized = true;
  Shoot([this] { facebook.UploadScreenShot({}); });
  ASSERT_EQ(network.answers.size(), 1u);
  network.answers[0]({});
  EXPECT_EQ(game.logged("Upload screen shot to facebook success."), 1);
}

TEST_F(Sharing, AnUploadFailsWithoutTheServiceOrThePicture) {
  const Calls kErrors = {"Upload Error:Facebook SDK is not Initialized.", "Can't write the screenshot",
                         "Take screen shot error."};
  for (const std::string& kError : kErrors) game.expectError(kError);
  Upload();
  EXPECT_FALSE(fs::exists(shots));
  // The first upload stopped before a picture was taken, so there was no folder. Now the service
  // is ready and the file cannot be written instead; the caller hears of a failure both times and
  // nothing is posted.
  network.initialized = cannotWrite = true;
  Upload();
  EXPECT_EQ(heard, "failed failed ");
  EXPECT_THAT(network.calls, IsEmpty());
  for (const std::string& kError : kErrors) EXPECT_EQ(game.logged(kError), 1) << kError;
}

TEST_F(Sharing, AFeedStoryNeedsTheServiceAndTellsHowItWent) {
  game.expectError("Share Error:Facebook SDK is not Initialized.");
  const auto Tell = [&] {
    facebook.FeedShare(
      {"to", "link", "name", "caption", "text", "picture", "source"}, [&] { heard += "told "; },
      [&] { heard += "failed "; });
  };
  // Without the service this is only logged. None of the callbacks runs, as the final text shows:
  // it holds the three answers below and nothing from this call.
  Tell();
  EXPECT_EQ(game.errors().size(), 1u);
  EXPECT_THAT(network.calls, IsEmpty());

  network.initialized = true;
  Tell();
  ASSERT_THAT(network.calls, ElementsAre("story name"));
  // The recorded callback may be called repeatedly, so one story is enough to try success,
  // cancellation and error.
  network.answers[0]({});
  network.answers[0]({.m_bCancelled = true});
  network.answers[0]({.m_kError = "too long"});
  EXPECT_EQ(heard, "told failed failed ");
  EXPECT_EQ(game.logged("FeedShare success!"), 1);
  EXPECT_EQ(game.logged("FeedShare error:too long"), 1);
}

TEST_F(Sharing, TheCommunityGetsTheFileOfAScreenshotOrNothing) {
  game.expectError("Can't write the screenshot");
  game.expectError("Error:Take screen shot failure.");
  const auto Share = [] { SDK_UtilityManager::Instance()->m_kSDK_KTPlay->ShareScreenShot("Title", "Text"); };
  Shoot(Share);
  EXPECT_THAT(community.calls, ElementsAre("image " + OnlyShot().string() + "|Title|Text"));

  // The second shot fails, so the number of calls stays at 1: the community is not handed the path
  // of a file that was not written.
  cannotWrite = true;
  Shoot(Share);
  EXPECT_EQ(community.calls.size(), 1u);
  EXPECT_EQ(game.logged("Error:Take screen shot failure."), 1);
}

}  // namespace
