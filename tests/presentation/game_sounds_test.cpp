#include "core/pools/prefab_pool_manager.h"
#include "harness/folders.h"
#include "harness/test_run.h"
#include "platform/sound/sound.h"
#include "presentation/audio/bgm_manager.h"

#include <gtest/gtest.h>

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

}  // namespace
