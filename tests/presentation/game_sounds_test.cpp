#include "core/pools/prefab_pool_manager.h"
#include "harness/folders.h"
#include "harness/test_run.h"
#include "online/services/utility_manager.h"
#include "online/services/utility_vidora_ads.h"
#include "platform/ground/system/settings.h"
#include "platform/sound/sound_reader.h"
#include "presentation/audio/bgm_manager.h"

#include <AL/al.h>
#include <gmock/gmock.h>
#include <algorithm>
#include <cmath>
#include <numeric>

using namespace platform;

namespace {

TEST(GameSounds, AreAllThereAndAsLongAsTheyMayBe) {
  TestRun run({.scene = "GameMain", .wholeGame = true});
  auto* pools = UT_PrefabPoolManager::Instance();
  ASSERT_TRUE(pools);
  pools->Init();
  for (const auto& recipe : std::filesystem::recursive_directory_iterator(sourceFolder() / "content/Sounds"))
    EXPECT_TRUE(recipe.is_directory() || pools->AllocShared<Sound>(PT_AUDIO, recipe.path().stem().string())) << recipe;

  // A limit counts copies until their end, so quick ones must be short.
  const std::pair<const char*, float> cases[] = {{"UE_Bubble_Deep_1", 0.55f}, {"UE_Bubble_Short_1", 0.2f},
                                                 {"UE_Bubble_Short_2", 0.2f}, {"UE_Bubble_Short_3", 0.2f},
                                                 {"UE_Select", 0.2f},         {"UE_Slider_Step", 0.1f}};
  for (const auto& [name, longest] : cases) {
    const auto sound = pools->AllocShared<Sound>(PT_AUDIO, name);
    ASSERT_TRUE(sound) << name;
    EXPECT_LE(sound->length(), longest) << name;
    EXPECT_EQ(sound->channels(), 1) << name;  // else it could not be placed
  }
}

// The next track is chosen after 120 s, and the old one still fades for a while.
TEST(GameSounds, MusicLastsUntilTheNextTrack) {
  TestRun run({.scene = "GameMain", .wholeGame = true});
  auto* pools = UT_PrefabPoolManager::Instance();
  pools->Init();
  const auto& entries = AD_BGMManager::Instance()->m_kBGMSceneEntrieList;
  EXPECT_GE(entries.size(), 3u);
  for (const auto& entry : entries)
    for (const std::string& track : entry.m_kBGMResNameList) {
      const auto sound = pools->AllocShared<Sound>(PT_AUDIO, track);
      ASSERT_TRUE(sound) << track;
      EXPECT_GE(sound->length(), 126) << track;
    }
}

// ---- The music's loudness

constexpr int piecesPerSecond = 10;

// Counted as broadcasters do.
float decibels(double power) { return static_cast<float>(10 * std::log10(power + 1e-12)) - 0.7f; }

// The power of each tenth of a second, weighed as an ear does: more of the treble, hardly any of the lowest bass.
std::vector<double> heardPowers(const SoundRef& track) {
  const auto shareBelow = [&](float hertz) {
    return 1 - std::exp(-2 * pi * hertz / static_cast<float>(track->rate()));
  };
  const float notTreble = shareBelow(1500), lowestBass = shareBelow(60);
  struct {
    float notTreble = 0, lowestBass = 0;
  } sides[2];
  std::vector<double> powers;
  std::vector<int16_t> samples(size_t(track->rate() / piecesPerSecond * track->channels()));
  for (SoundReader reader(track); reader.read(samples) == samples.size();) {
    double sum = 0;
    for (size_t i = 0; i < samples.size(); ++i) {
      auto& side = sides[i % track->channels()];
      const float sample = samples[i] / 32768.0f;
      side.notTreble += notTreble * (sample - side.notTreble);
      const float weighed = sample + 0.58f * (sample - side.notTreble);
      side.lowestBass += lowestBass * (weighed - side.lowestBass);
      sum += std::pow(weighed - side.lowestBass, 2);
    }
    powers.push_back(sum * track->channels() / samples.size());
  }
  return powers;
}

// Of what plays: rests and soft beginnings don't count.
float loudness(std::vector<double> powers) {
  const auto mean = [&] { return std::accumulate(powers.begin(), powers.end(), 0.0) / powers.size(); };
  const double least = mean() / 10;
  std::erase_if(powers, [&](double power) { return power < least; });
  return decibels(mean());
}

float longestBelow(const std::vector<double>& powers, float least) {
  int longest = 0, now = 0;
  for (const double power : powers) longest = std::max(longest, now = decibels(power) < least ? now + 1 : 0);
  return static_cast<float>(longest) / piecesPerSecond;
}

TEST(GameSounds, MusicIsEquallyLoudAndNeverFallsSilent) {
  TestRun run({.scene = "GameMain", .wholeGame = true});
  auto* pools = UT_PrefabPoolManager::Instance();
  pools->Init();
  for (const auto& entry : AD_BGMManager::Instance()->m_kBGMSceneEntrieList)
    for (const std::string& track : entry.m_kBGMResNameList) {
      std::vector<double> powers = heardPowers(pools->AllocShared<Sound>(PT_AUDIO, track));
      const float loud = loudness(powers);
      EXPECT_NEAR(loud, -20, 1) << track << ": change the volume of its recipe";

      // A scene's only track begins again at its end; where there are others, one of them follows after 120 s.
      if (entry.m_kBGMResNameList.size() == 1) powers.insert(powers.end(), powers.begin(), powers.end());
      else powers.resize(120 * piecesPerSecond);
      EXPECT_LE(longestBelow(powers, loud - 15), 3) << track << " pauses for so many seconds";
    }
}

// ---- Films

std::vector<float> volumesOnTheDevice() {
  std::vector<float> volumes;
  for (ALuint source = 1; source < 100; ++source) {
    ALint state = AL_INITIAL;
    if (alIsSource(source)) alGetSourcei(source, AL_SOURCE_STATE, &state);
    if (state != AL_INITIAL) alGetSourcef(source, AL_GAIN, &volumes.emplace_back());
  }
  return volumes;
}

TEST(GameSounds, FilmsFollowTheMusicsVolume) {
  TestRun run({.scene = "Scene_Splash", .wholeGame = true, .show = Show::Window});
  settings().setInt("Setting_GraphicLevel", 0);
  settings().setInt("Setting_AudioVolumn", 3);
  SDK_Utility_VidoraAds& rewarded = *SDK_UtilityManager::Instance()->m_kSDK_VidoraAds;
  rewarded.Init();
  rewarded.ShowAd();  // beside the film at the start
  run.frames(10);
  EXPECT_THAT(volumesOnTheDevice(), testing::ElementsAre(testing::FloatEq(0.3f), testing::FloatEq(0.3f)));
}

}  // namespace
