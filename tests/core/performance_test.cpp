/*
 * Checks how device facts become a quality class, a language code and default settings, and how
 * particle orders and frame statistics are worked out. The tests write made-up facts into the
 * device of the run and then let the singletons read them, mostly through Init. Settings go
 * through the store of the run, which outlasts a restart, so saving can be checked with a second
 * Init.
 */
#include "core/device/performance_manager.h"

#include "core/debug/debug.h"
#include "core/device/device_information.h"
#include "core/device/game_status_manager.h"
#include "harness/test_run.h"
#include "platform/ground/system/game_clock.h"
#include "platform/ground/system/settings.h"
#include "presentation/audio/audio_manager.h"

#include <gtest/gtest.h>

namespace {

using Device = UT_DeviceInformation;
using Performance = UT_PerformanceManager;

// The cases sit on the borders. With 4 cores, 2000 MB is still low and 2001 is normal; with 4 or 6
// cores, 8000 MB is needed for the top class. Eight cores reach it with 1024 MB.
TEST(DeviceInformation, TellsTheClassFromCoresAndMemory) {
  const struct {
    int iCores, iMemoryMB;
    Device::DeviceQualityModel eClass;
  } kCases[] = {{4, 2000, Device::DQM_LOW},    {4, 2001, Device::DQM_NORMAL}, {4, 8000, Device::DQM_HIGHT},
                {6, 1000, Device::DQM_NORMAL}, {6, 7999, Device::DQM_NORMAL}, {6, 8000, Device::DQM_HIGHT},
                {8, 1024, Device::DQM_HIGHT}};
  TestRun run;
  for (const auto& kCase : kCases) {
    run.device.known.cores = kCase.iCores;
    run.device.known.memoryMB = kCase.iMemoryMB;
    Device::Instance()->Init(false);
    EXPECT_EQ(Device::Instance()->DeviceQualityLevel(), kCase.eClass) << kCase.iCores << " " << kCase.iMemoryMB;
  }
}

// Chinese depends on the region: CN and SG share one code, TW and HK another, and without a region
// it stays "zh". Empty, technical and unlisted locales fall back to "en".
TEST(DeviceInformation, GivesTheLanguagesCode) {
  const std::pair<const char*, const char*> kCases[] = {
    {"de_AT", "de"},         {"he_IL", "he"},         {"zh", "zh"}, {"zh_CN", "zh-CN"}, {"zh_SG", "zh-CN"},
    {"zh_TW", "zh-Hant-HK"}, {"zh_HK", "zh-Hant-HK"}, {"C", "en"},  {"", "en"},         {"gsw_CH", "en"},
    {"POSIX", "en"}};
  TestRun run;
  for (const auto& [kLocale, kCode] : kCases) {
    run.device.known.language = kLocale;
    EXPECT_EQ(Device::Instance()->CountryCode(), kCode) << kLocale;
  }
}

TEST(DeviceInformation, LogsTheFactsInADebugBuild) {
  TestRun run;
  // Logging is on from the start, so the empty log after the first Init is due to its argument
  // alone.
  GS_Debug::EnableLog(true);
  Device::Instance()->Init(false);
  EXPECT_TRUE(run.log().empty());
  Device::Instance()->Init(true);
  // All facts go out as one log entry, not one for each line.
  ASSERT_EQ(run.log().size(), 1u);
  EXPECT_EQ(
    run.log()[0].text,
    "Device Info:\nDeviceID:test \nDeviceName:Test device \nDeviceType:Desktop \nOSName:Linux \nOSVersion:Linux \n"
    "ProcessorType:Test processor \nProcessorCount:4 \nProcessorFrequency:2000 \nGraphicsName:None \n"
    "GraphicsDeviceID:0 \nSystemMemorySize:4096 \nGraphicMemorySize:1024 \nDeviceMode:Test \n");
}

// Eight cores make a high class device, and with nothing stored the graphic level follows it.
TEST(PerformanceSettings, FollowTheDeviceUntilThePlayerStoresSome) {
  TestRun run;
  run.device.known.cores = 8;
  Device::Instance()->Init(false);
  AD_AudioManager::Instance()->Init();
  // The channels are silent until the settings are initialised, which then sets both to half
  // volume.
  EXPECT_EQ(AD_AudioManager::Instance()->GetVolumeByChannel(AD_AudioManager::ACT_SFX), 0);
  Performance* kSettings = Performance::Instance();
  kSettings->Init();
  EXPECT_EQ(kSettings->CurrentGraphicLevel(), Performance::GL_HIGH);
  EXPECT_TRUE(kSettings->Config().m_bShadow_MyUnit && !kSettings->Config().m_bShadow_EnemyUnit);
  for (const auto eChannel : {AD_AudioManager::ACT_SFX, AD_AudioManager::ACT_BGM})
    EXPECT_FLOAT_EQ(AD_AudioManager::Instance()->GetVolumeByChannel(eChannel), 0.5f);
  // Defaults taken from the device are not written to the store, so they don't count as a choice
  // of the player.
  EXPECT_FALSE(platform::settings().has("Setting_GraphicLevel"));

  // Volumes are clamped to 0 and 10: 12 comes back as 10 and -3 as 0 after the restart.
  kSettings->SetAudioVolumn(12);
  kSettings->SetSFXVolumn(-3);
  kSettings->SetGraphicLevel(Performance::GL_MID);
  kSettings->SaveSetting();
  run.restart();
  // The instance is fetched again after the restart instead of using the pointer from before.
  Performance::Instance()->Init();
  EXPECT_EQ(Performance::Instance()->CurrentAudioVolumn(), 10);
  EXPECT_EQ(Performance::Instance()->CurrentSFXVolumn(), 0);
  EXPECT_EQ(Performance::Instance()->Config().m_iShadowResolution, 1);
}

// A stored level alone is enough to count as stored settings, so the volumes are read as 0 and
// don't get their defaults. The odd level is kept as it is, while the shadows are those of a low
// one.
TEST(PerformanceSettings, AnUnknownStoredLevelStaysAndActsAsLow) {
  const TestRun run;
  platform::settings().setInt("Setting_GraphicLevel", 7);
  Performance::Instance()->Init();
  EXPECT_EQ(Performance::Instance()->CurrentGraphicLevel(), 7);
  EXPECT_FALSE(Performance::Instance()->Config().m_bShadow_Scene);
  EXPECT_EQ(Performance::Instance()->CurrentAudioVolumn(), 0);  // only the level was stored
}

// Each origin has a block of 1000 orders, and materials are numbered from 1 within it in the order
// they first appear. Origin -2 with its first material gives 1000 + 1, and -31 gives 30 * 1000 +
// 1. A known material gets its number again. Origins outside -31 to -1 give 0.
TEST(ParticleOrders, AreSharedByOriginAndMaterial) {
  const TestRun run;
  Performance* kSettings = Performance::Instance();
  const struct {
    int iOrigin, iMaterial, iBatch;
  } kCases[] = {{-1, 77, 1}, {-1, 78, 2}, {-1, 77, 1}, {-2, 77, 1001}, {-31, 77, 30001}, {0, 77, 0}, {-32, 77, 0}};
  for (const auto& kCase : kCases)
    EXPECT_EQ(kSettings->ComputeParticleSystemBatchSortingOrder(kCase.iOrigin, kCase.iMaterial), kCase.iBatch);
  EXPECT_EQ(run.logged("Can't Compute Batch Order 0"), 1);
  // The way back from an order to its origin: 0 to 999 belong to -1, and the next block starts at
  // 1000. A negative order gives 0.
  EXPECT_EQ(Performance::ComputeParticleSystemOriginSortOrder(999), -1);
  EXPECT_EQ(Performance::ComputeParticleSystemOriginSortOrder(1000), -2);
  EXPECT_EQ(Performance::ComputeParticleSystemOriginSortOrder(-1), 0);
}

TEST(GameStatus, CountsFramesOfRealTimeAtEveryGameSpeed) {
  TestRun run;
  // In millions of bytes, managed memory is 90.9 - 40 = 50.9 and unused is 70 - 50.9 = 19.1.
  // Fractions are dropped only at the end; taking 50 from 70 would give 20 instead of 19.
  run.device.used = {.resident = 90'900'000, .shared = 40'000'000, .data = 70'000'000};
  UT_GameStatusManager* kStatus = UT_GameStatusManager::Instance();
  // Speed 0 halts game time and 5 hurries it, yet the count must stay the same.
  for (const float fSpeed : {1.0f, 0.0f, 5.0f}) {
    platform::setGameSpeed(fSpeed);
    kStatus->Init();
    // 21 frames of 0.05 seconds last just over one second, so a full second at 20 frames is
    // measured.
    for (int i = 0; i < 21; ++i) {
      run.frames(1, 0.05f);
      kStatus->UpdateLogic();
    }
    EXPECT_NEAR(kStatus->CurrentFPS(), 20, 1) << fSpeed;
  }
  EXPECT_EQ(kStatus->CurrentMemory_Managed(), 50);
  EXPECT_EQ(kStatus->CurrentMemory_Total(), 90);
  EXPECT_EQ(kStatus->CurrentMemory_Unused(), 19);
}

}  // namespace
