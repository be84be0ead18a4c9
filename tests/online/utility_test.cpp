// Rewarded videos, the community's window, and what install attribution is told at the start.
#include "core/debug/debug.h"
#include "core/device/performance_manager.h"
#include "harness/finger.h"
#include "harness/recorded_services.h"
#include "harness/test_run.h"
#include "online/services/report_manager.h"
#include "online/services/utility_ktplay.h"
#include "online/services/utility_manager.h"
#include "online/services/utility_vidora_ads.h"
#include "platform/ground/system/files.h"
#include "platform/ground/system/game_clock.h"
#include "platform/picture/film.h"
#include "presentation/audio/audio_manager.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;
using Reports = UT_ReportManager;

// Puts recorders in place of the services for videos, community and attribution. A test calls the
// manager, then plays the service's part through the recorder, and reads the outcome from the log,
// the waiting reports or the game's settings.
class Utilities : public testing::Test {
protected:
  Utilities() { GS_Debug::EnableLog(true); }
  TestRun run;
  RecordedVideo& video = Replace<RecordedVideo>(OutsideServices::Instance().m_kRewardedVideo);
  RecordedCommunity& community = Replace<RecordedCommunity>(OutsideServices::Instance().m_kCommunity);
  RecordedAttribution& attribution = Replace<RecordedAttribution>(OutsideServices::Instance().m_kInstallAttribution);
  SDK_UtilityManager& services = *SDK_UtilityManager::Instance();
};

// Lists the types of the reports that have not been sent yet, in the order in which the manager
// holds them.
std::vector<int> Reported() {
  std::vector<int> kTypes;
  for (const auto& [uiID, kReport] : Reports::Instance()->WaitingReports()) kTypes.push_back(kReport.m_eReportType);
  return kTypes;
}

TEST_F(Utilities, AVideoEndsWithItsResultAndThenGoesOn) {
  std::string heard;
  const auto Show = [&](const std::string& kWho) {
    // The text is put together now and stored in the closure, so it still tells which show it
    // belongs to when it is called much later.
    const auto Say = [&](const char* kWhat) { return [&heard, kText = kWho + " " + kWhat + ", "] { heard += kText; }; };
    services.m_kSDK_VidoraAds->ShowAd("", Say("finished"), Say("skipped"), Say("failed"), Say("goes on"));
  };
  Show("first");
  Show("second");  // takes the first one's answers over
  constexpr auto UNKNOWN = RewardedVideo::Result(9);
  // The handler of the first show is called, yet the callbacks of the second answer. The unknown
  // result has no callback of its own and leads only to "goes on", which makes seven entries in
  // all.
  for (const auto eResult : {RewardedVideo::FINISHED, RewardedVideo::SKIPPED, RewardedVideo::FAILED, UNKNOWN})
    video.shows[0](eResult);
  EXPECT_EQ(heard, "second finished, second goes on, second skipped, second goes on, second failed, second goes on, "
                   "second goes on, ");
  EXPECT_EQ(run.logged("The ad show result is unknow."), 1);
  // Every event is reported twice: two shows give four entries of 10510, and each known result
  // gives two of its own type. The unknown result adds none.
  EXPECT_THAT(Reported(), ElementsAre(10510, 10510, 10510, 10510, 11513, 11513, 11512, 11512, 11511, 11511));
}

TEST_F(Utilities, WithoutAVideoNobodyIsCalled) {
  video.ready = false;
  // The empty callbacks must be tolerated, and the last one fails the test if the game is told to
  // go on after a video that was not shown.
  services.m_kSDK_VidoraAds->ShowAd("", {}, {}, {}, [] { FAIL(); });
  EXPECT_THAT(Reported(), ElementsAre(10510, 10510, 11511, 11511));
  EXPECT_EQ(run.logged("Unable to show ad. The ad placement id default is not ready."), 1);
}

TEST_F(Utilities, TheCommunityStopsTheGameAndItsMusic) {
  UT_PerformanceManager& kSettings = *UT_PerformanceManager::Instance();
  kSettings.Init();
  kSettings.SetAudioVolumn(7);
  // Volume 7 is set and saved before the services start, so the 0 during the community's sound and
  // the return to 7 can both be recognised.
  kSettings.SaveSetting();
  services.Init();
  community.m_kHandlers.m_kWindowShown();
  EXPECT_EQ(platform::gameSpeed(), 0);
  community.m_kHandlers.m_kWindowClosed();
  EXPECT_EQ(platform::gameSpeed(), 1);
  community.m_kHandlers.m_kSoundStarted();
  EXPECT_EQ(kSettings.CurrentAudioVolumn(), 0);
  community.m_kHandlers.m_kSoundStopped();
  EXPECT_EQ(kSettings.CurrentAudioVolumn(), 7);

  services.m_kSDK_KTPlay->ShowKTPlay();
  const CommunityService::User kUser{"u1", "Ada"};
  community.answer(&kUser, nullptr);
  EXPECT_EQ(run.logged("KTPlay Login Successed.user id:u1|nick name:Ada"), 1);
  // Once the user is logged in, the window opens without the login view, which is why the second
  // "show" stands alone in the list of calls.
  community.loggedIn = true;
  services.m_kSDK_KTPlay->ShowKTPlay();
  EXPECT_THAT(community.calls, ElementsAre("language en", "show", "login view", "show"));

  services.UnInit();  // from now on its handlers change nothing
  community.m_kHandlers.m_kWindowShown();
  EXPECT_EQ(platform::gameSpeed(), 1);
}

TEST_F(Utilities, AttributionStartsWithTheInstallationsKeyAndKeepsItSecret) {
  // Written before Init, which reads the key from this file. The service gets the key, but the log
  // must not contain it.
  platform::writeFile((run.folder / "config" / "deployment").string(), "AppsflyerDevKey=secret-key\n");
  services.Init();
  EXPECT_THAT(attribution.calls, ElementsAre("key secret-key", "no debug", "app com.Norvale.VextrumWorld", "IMEI",
                                             "start secret-key AppsFlyerTrackerCallbacks"));
  // The service is given the receiver of its callbacks by name, so an object of that name must
  // exist in the scene.
  EXPECT_NE(run.find("AppsFlyerTrackerCallbacks"), nullptr);
  EXPECT_EQ(run.logged("secret-key"), 0);
}

// The house's own film: a second of green.
struct HouseFilm : testing::Test {
  TestRun run{{.show = platform::Show::Offscreen}};
  SDK_Utility_VidoraAds& kVideos = *SDK_UtilityManager::Instance()->m_kSDK_VidoraAds;
  const std::string kPath = (run.folder / "package" / "HouseFilm.mp4").string();

  void SetUp() override {
    kVideos.Init();
    // Checked between Init and the writing of the film. Init is not called again afterwards, so a
    // film that appears later must still be found.
    EXPECT_FALSE(kVideos.IsReady()) << "without the film";
    platform::FilmWriter film(kPath, 64, 48, 20);
    // Twenty pictures at 20 per second give the film its length of one second, on which the frame
    // counts in the tests rest.
    for (int i = 0; i < 20; ++i) film.add(platform::Image(64, 48, {0, 200, 0, 255}));
    film.finish({});
  }
};

TEST_F(HouseFilm, EarnsTheReward) {
  std::string heard;
  kVideos.ShowAd("", [&] { heard = "finished"; }, [&] { heard = "skipped"; }, [&] { heard = "failed"; });
  // Half a second, the middle of the film. The ten frames further down bring the total to 1.5
  // seconds, safely past its end.
  run.frames(5, 0.1f);
  EXPECT_EQ(heard, "");
  EXPECT_FALSE(kVideos.IsReady()) << "while it is shown";
  run.frames(10, 0.1f);
  EXPECT_EQ(heard, "finished");
  EXPECT_TRUE(kVideos.IsReady());
}

TEST_F(HouseFilm, SilencesTheMusicUntilItEndsInWhateverWay) {
  UT_PerformanceManager& kSettings = *UT_PerformanceManager::Instance();
  AD_AudioManager::Instance()->Init();
  kSettings.Init();
  const auto musicVolume = [] { return AD_AudioManager::Instance()->GetVolumeByChannel(AD_AudioManager::ACT_BGM); };
  // Each case ends the running film in its own way, 0.2 seconds after the start. Volume steps are
  // tenths, so step 3 comes back as 0.3; if the player chooses 7 during the film, the music
  // returns at 0.7 and not at the old value.
  const struct {
    const char* ending;
    std::function<void()> end;
    float fVolumeAfterwards = 0.3f;
  } cases[] = {
    {"seen to its end", [&] { run.frames(13, 0.1f); }},
    {"skipped", [&] { run.frames(5, 0.1f), Finger(run).tap({100, 100}); }},
    {"gone with its scene", [&] { platform::destroy(*run.find("LocalServices")); }},
    {"after a change of the volume", [&] { kSettings.SetAudioVolumn(7), run.frames(13, 0.1f); }, 0.7f},
  };
  for (const auto& [ending, end, fVolumeAfterwards] : cases) {
    SCOPED_TRACE(ending);
    // Set anew for each case, since the last one changes the volume. That the film is ready again
    // also shows that the ending before it was cleaned up.
    kSettings.SetAudioVolumn(3);
    ASSERT_TRUE(kVideos.IsReady());
    kVideos.ShowAd();
    run.frames(2, 0.1f);
    EXPECT_EQ(musicVolume(), 0);
    end();
    run.frames(1, 0.1f);
    EXPECT_FLOAT_EQ(musicVolume(), fVolumeAfterwards);
  }

  // A film that cannot be played still silences the music when it is shown, and one frame later
  // the volume must be back at the 0.7 left by the last case.
  platform::writeFile(kPath, "damaged");
  kVideos.ShowAd();
  EXPECT_EQ(musicVolume(), 0);
  run.frames(1, 0.1f);
  EXPECT_FLOAT_EQ(musicVolume(), 0.7f);
}

}  // namespace
