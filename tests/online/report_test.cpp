// What the analytics services hear, and when.
#include "core/debug/debug.h"
#include "core/device/device_information.h"
#include "harness/recorded_services.h"
#include "harness/test_run.h"
#include "online/services/report_manager.h"
#include "online/services/utility_fire_base.h"
#include "online/services/utility_manager.h"
#include "online/services/utility_talking_data.h"
#include "online/sign_in/platform_manager.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;
using Reports = UT_ReportManager;

// Puts recorders in place of the three services, so that the tests can read what would have been
// sent. The recorders are installed before a test calls Init, and run comes first because the game
// must exist before them.
class Report : public testing::Test {
protected:
  Report() { GS_Debug::EnableLog(true); }
  // Passes the time in a single frame and then updates the reports by hand, so one call makes at
  // most one sending pass.
  void Seconds(float fSeconds) {
    run.frames(1, fSeconds);
    reports.OnUpdate();
  }
  TestRun run;
  RecordedAnalytics& product = Replace<RecordedAnalytics>(OutsideServices::Instance().m_kProductAnalytics);
  RecordedAttribution& attribution = Replace<RecordedAttribution>(OutsideServices::Instance().m_kInstallAttribution);
  RecordedGameAnalytics& play = Replace<RecordedGameAnalytics>(OutsideServices::Instance().m_kGameAnalytics);
  SDK_UtilityManager& services = *SDK_UtilityManager::Instance();
  Reports& reports = *Reports::Instance();
};

TEST_F(Report, WaitsForItsServiceAndNoOther) {
  reports.ReportToAnalyticsAndAttribution(Reports::RT_START_GAME_INIT);
  // Waiting reports are numbered from 1.
  EXPECT_EQ(reports.WaitingReports().begin()->first, 1u);
  Seconds(1);  // not yet more than a second
  EXPECT_EQ(run.logged("is not available"), 0);
  // 1 + 0.5 seconds exceed the pause of one second, so now a pass is made. It sends nothing, as
  // neither service is ready.
  Seconds(0.5f);
  EXPECT_EQ(run.logged("is not available"), 2);  // one warning for each that waits

  services.Init();
  // Half a second after that pass is too early although attribution is ready now; with 0.6 more it
  // is 1.1 and the report leaves.
  Seconds(0.5f);
  EXPECT_THAT(attribution.events, ElementsAre());  // the pass that sent nothing counts
  Seconds(0.6f);
  EXPECT_THAT(attribution.events, ElementsAre("af_start_init_game"));
  // Product analytics is ready only after its own answer, and its wait does not hold up the other
  // service.
  EXPECT_THAT(product.events, ElementsAre());
  product.answer(ProductAnalytics::AVAILABLE);
  Seconds(1.1f);
  EXPECT_THAT(product.events, ElementsAre("Start_Game_Init"));
  EXPECT_TRUE(reports.WaitingReports().empty());

  Seconds(30);  // after a quiet spell the next one leaves at once
  reports.ReportEventAsync(Reports::RT_START_GAME_LOGIN, Reports::RP_FIRE_BASE);
  reports.OnUpdate();
  EXPECT_EQ(product.events.back(), "Start_Login_Game");
}

TEST_F(Report, TellsWhatHoldsWhenItIsSent) {
  services.Init();
  product.answer(ProductAnalytics::AVAILABLE);
  // Queued before the sign-in and before the device is known. The platform and the device data
  // below still appear, so they are read at the moment of sending.
  reports.ReportToAnalyticsAndAttribution(Reports::RT_GAME_LOGIN_SUCCESS);
  reports.ReportToAnalyticsAndAttribution(Reports::RT_DEVICE_INFORMATION);
  reports.ReportToAnalyticsAndAttribution(Reports::RT_OBB_DOWNLOAD_SUCCESS);
  SDK_PlatformManager::Instance()->SignIn(SDK_Define::SPT_VISITOR, {}, {});
  UT_DeviceInformation::Instance()->Init(false);
  // One pass sends everything that can go, in the order of queueing.
  Seconds(2);
  EXPECT_THAT(
    product.events,
    ElementsAre(
      "Login_Game_Success Account_Platform=SPT_VISITOR",
      "Device_Info Device_ID=test Device_Mode=Test Device_OS_Version=Linux Device_Processor_Type=Test processor "
      "Device_Processor_Count=4 Device_Processor_Frequency=2000 Device_Graphics_Name=None Device_System_Memory_Size=4096 "
      "Device_Graphics_Memory_Size=1024",
      "Download_OBB_Success"));
  // Attribution has no event for the expansion file, so two arrive instead of three. Its values
  // are expected in alphabetical order of their names, those of product analytics in the order
  // listed above.
  EXPECT_THAT(
    attribution.events,
    ElementsAre(
      "af_login_game_success af_account_platform=SPT_VISITOR",
      "af_device_info af_device_grahpic_memory_size=1024 af_device_id=test af_device_mode=Test "
      "af_device_os_version=Linux af_device_processor_count=4 af_device_processor_frequency=2000 af_device_processor_type=Test processor "
      "af_device_system_memory_size=4096 af_graphics_name=None"));
  EXPECT_TRUE(reports.WaitingReports().empty());  // what has no event for its service is gone too
}

TEST_F(Report, OfPlayWaitsForThePlayersAccount) {
  services.Init();
  product.answer(ProductAnalytics::AVAILABLE);
  // Goes to two services. The count is marked as an unsigned long, the type is left as an int.
  reports.ReportCustomEvent("BuyCashInMarket", {{"CashType", 21}, {"CashCount", 30, Reports::PK_ULONG}});
  Seconds(2);
  EXPECT_THAT(product.events, ElementsAre("BuyCashInMarket CashType=21 CashCount=30"));
  EXPECT_THAT(play.calls, ElementsAre());

  SDK_Utility_TalkingData& kAccount = *services.m_kSDK_TalkingData;
  // Given before the service is started, this name is dropped and does not appear among the calls
  // below.
  kAccount.SetAccountName("too early");
  kAccount.InitTalkingDataSDK("");
  kAccount.SetAccountName("Ada");
  kAccount.SetAccountType(SDK_Define::SPT_VISITOR);
  kAccount.SetGameLevel(12);
  Seconds(2);
  // The account calls go out first and the event that waited for them comes last. A visitor is
  // passed on as type 15.
  EXPECT_THAT(play.calls,
              ElementsAre("start  GooglePlay", "account device", "name Ada", "type 15", "level 12", "BuyCashInMarket"));
  // The comparison includes the number types: an int32 for the type, a uint64 for the count.
  EXPECT_EQ(play.values[0], (GameAnalytics::EventValues{{"CashType", int32_t{21}}, {"CashCount", uint64_t{30}}}));
}

TEST_F(Report, OfProductAnalyticsCarriesWhatItIsGiven) {
  SDK_Utility_FireBase& kAnalytics = *services.m_kSDK_FireBase;
  // A direct call does not wait as a report does: before the service is ready the event is logged
  // as an error and lost, so it is absent from the list at the end.
  kAnalytics.AnalyticsLogEvent("Early");
  EXPECT_EQ(run.logged("LogEvent Error!!! FireBase sdk is not available.LogEventName:Early"), 1);
  services.Init();
  product.answer(ProductAnalytics::AVAILABLE);
  kAnalytics.AnalyticsLogEvent("Plain");
  kAnalytics.AnalyticsLogEvent("Text", "Name", "Ada");
  kAnalytics.AnalyticsLogEvent("Whole", "Count", 3);
  kAnalytics.AnalyticsLogEvent("Part", "Share", 0.5f);
  EXPECT_THAT(product.events, ElementsAre("Plain", "Text Name=Ada", "Whole Count=3", "Part Share=0.500000"));
}

TEST_F(Report, WaitsForEverWhenTheServiceLacksSomething) {
  services.Init();
  product.answer(ProductAnalytics::AVAILABLE);
  // This later answer takes back the availability that the first one gave.
  product.answer("UnavailableMissing");  // the last answer counts
  reports.ReportEventAsync(Reports::RT_APP_OPEN, Reports::RP_FIRE_BASE);
  Seconds(2);
  EXPECT_EQ(run.logged("Could not resolve all Firebase dependencies: UnavailableMissing"), 1);
  // The report is neither sent nor thrown away while the service is unavailable.
  EXPECT_EQ(reports.WaitingReports().size(), 1u);
}

}  // namespace
