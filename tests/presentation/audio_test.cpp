/*
 * Checks how many sounds may play at once, how loud they are and how one track gives way to the
 * next. The fixture writes sound files, offers them through the prefab pools and starts the audio
 * manager on a node that holds its players. The tests ask for sounds by channel and name, let
 * simulated time pass and look at the voices still playing. The music manager, given lists of
 * tracks for its scenes, is judged by the same voices.
 */
#include "core/device/performance_manager.h"
#include "core/pools/prefab_pool_manager.h"
#include "harness/test_run.h"
#include "maps/world/world_manager.h"
#include "platform/ground/basics/random.h"
#include "platform/ground/system/files.h"
#include "platform/ground/system/game_clock.h"
#include "platform/sound/synthesis/recipe.h"
#include "presentation/audio/audio_manager.h"
#include "presentation/audio/bgm_manager.h"

#include <gtest/gtest.h>
#include <algorithm>

using namespace platform;

namespace {

// A world with four sounds: two effects of a second, two tracks of two minutes and a little.
struct Audio : testing::Test {
  TestRun run;
  SceneObject& node = makeObject("AudioNode");
  AD_AudioManager& audio = *AD_AudioManager::Instance();
  AD_BGMManager& music = makeObject("AD_BGMManager").add<AD_BGMManager>();
  using Manager = AD_AudioManager;

  void SetUp() override {
    makeObject("UT_TimeManager").add<UT_TimeManager>().Init();
    auto& world = makeObject("LC_WorldManager").add<LC_WorldManager>();
    // Set before audio.Init(), which keeps its players under this node.
    world.m_kAudioNode = node;
    auto& pools = makeObject("UT_PrefabPoolManager").add<UT_PrefabPoolManager>();
    for (const char* name : {"Click", "Clang", "Track_1", "Track_2"}) {
      const bool track = name[0] == 'T';
      const std::string recipe =
        std::string("<sound rate='2000' length='") + (track ? "126" : "1") + "'><drum note='100' length='1'/></sound>";
      ASSERT_TRUE(writeSound(packageFolder() + "/" + name + ".ogg", renderRecipe(recipe)));
      pools.m_kAudioPrefabPoolConfigList.push_back({name, name});
    }
    pools.Init();
    audio.Init();
    audio.SetVolumeByChannel(Manager::ACT_SFX, 0.5f);
    audio.SetVolumeByChannel(Manager::ACT_BGM, 1);
    music.Init();
    run.frames(1);
  }
  // Update() is called by hand once for each frame. Adding 0.5 rounds the count: 0.3 divided by
  // 0.1 may come out just below 3 and would otherwise be cut to two frames.
  void seconds(float length, float step = 0.1f) {
    for (int i = 0; i < static_cast<int>(length / step + 0.5f); ++i) {
      run.frames(1, step);
      audio.Update();
    }
  }
  std::vector<const Voice*> playing() const {
    std::vector<const Voice*> found;
    for (const Voice* voice : node.findBelow<Voice>())
      if (voice->playing()) found.push_back(voice);
    return found;
  }
  float loudestTrack() const {
    float loudest = 0;
    for (const Voice* voice : playing()) loudest = std::max(loudest, voice->volume);
    return loudest;
  }
};

TEST_F(Audio, HasThirtyTwoPlayersWhateverHappens) {
  makeObject("Left over", &node);
  audio.Init();
  EXPECT_EQ(node.children().size(), 32u);
  // With 100 copies allowed, it is the players that run short: fifty requests give thirty voices,
  // and two of the 32 players stay closed to effects.
  for (int i = 0; i < 50; ++i) audio.Play2D(Manager::ACT_SFX, i % 2 ? "Click" : "Clang", 1, 1, 100);
  EXPECT_EQ(playing().size(), 30u);
  EXPECT_EQ(node.children().size(), 32u);
  seconds(1.2f);
  EXPECT_TRUE(playing().empty());
  audio.Play2D(Manager::ACT_SFX, "Click", 1, 1, 1);
  EXPECT_EQ(playing().size(), 1u);
}

TEST_F(Audio, LimitsTheCopiesOfOneSound) {
  // Three of the five Clicks are accepted and Clang is counted apart, which makes four voices.
  // Their volume is the sound's 0.5 times the channel's 0.5.
  for (int i = 0; i < 5; ++i) audio.Play2D(Manager::ACT_SFX, "Click", 0.5f, 1, 3);
  audio.Play2D(Manager::ACT_SFX, "Clang", 1, 1, 3);
  ASSERT_EQ(playing().size(), 4u);
  EXPECT_FLOAT_EQ(playing()[0]->volume, 0.25f);
  audio.SetVolumeByChannel(Manager::ACT_SFX, 0.8f);  // the sound's own factor is not kept
  EXPECT_FLOAT_EQ(playing()[0]->volume, 0.8f);
  audio.Stop(Manager::ACT_SFX);
  EXPECT_TRUE(playing().empty());
}

TEST_F(Audio, PlaysAsOftenAsAsked) {
  audio.Play2D(Manager::ACT_SFX, "Click", 1, 2, 1);
  seconds(1.9f);
  EXPECT_EQ(playing().size(), 1u);
  seconds(0.3f);
  EXPECT_TRUE(playing().empty());
}

TEST_F(Audio, MissingSoundsAreLoggedAndTakeNoPlayer) {
  // One request more than there are players for effects, so losing a player on each failure would
  // leave none for the Click below.
  for (int i = 0; i < 31; ++i) audio.Play2D(Manager::ACT_SFX, "Nothing", 1, 1, 1);
  EXPECT_EQ(run.logged("Can't find audio Nothing"), 31);
  audio.Play2D(Manager::ACT_SFX, "Click", 1, 1, 1);
  audio.Play2D(Manager::ACT_SFX, "", 1, 1, 1);
  EXPECT_EQ(playing().size(), 1u);
}

TEST_F(Audio, PlacedSoundsStayPlaced) {
  SceneObject& follower = makeObject("Follower");
  makeObject("Ear").add<Ear>();
  audio.SetVolumeByChannel(Manager::ACT_SFX, 1);
  audio.Play3D(Manager::ACT_SFX, "Click", 1, 1, 1, nullptr, {3, 0, 0}, 5);
  audio.Play3D(Manager::ACT_SFX, "Clang", 1, 1, 1, &follower, {}, 5);
  // Moved after the sound has begun: the voice must go with the follower to end up 5 from the ear,
  // while the other stays at 3.
  follower.setPosition({0, 0, 5});
  seconds(0.1f);
  ASSERT_EQ(playing().size(), 2u);
  EXPECT_FLOAT_EQ(playing()[0]->loudness(), 0.7f);
  EXPECT_FLOAT_EQ(playing()[1]->loudness(), 0.4f);
}

TEST_F(Audio, TracksFadeIntoEachOther) {
  audio.Play2D(Manager::ACT_BGM, "Track_1", 1, 1, 1);
  EXPECT_EQ(loudestTrack(), 1);
  audio.Play2D(Manager::ACT_BGM, "Track_2", 1, 1, 1);
  ASSERT_EQ(playing().size(), 2u);
  // Both tracks still play after 4.4 seconds, though quietly; by 4.6 one is gone, and by 7.1 the
  // other has full volume.
  seconds(4.4f);  // one falls silent first
  EXPECT_EQ(playing().size(), 2u);
  EXPECT_LT(loudestTrack(), 0.15f);
  seconds(0.2f);
  EXPECT_EQ(playing().size(), 1u);
  seconds(2.5f);
  EXPECT_FLOAT_EQ(loudestTrack(), 1);

  audio.Play2D(Manager::ACT_BGM, "Nothing", 1, 1, 1);  // what plays goes on
  EXPECT_FLOAT_EQ(loudestTrack(), 1);
}

TEST_F(Audio, TheLastTrackAskedForIsNotStartedAgain) {
  audio.Play2D(Manager::ACT_BGM, "Track_1", 1, 1, 1);
  // Longer than the track's 126 seconds, so it has run out by itself. Asking for the same name
  // again still starts nothing.
  seconds(130, 0.5f);
  EXPECT_TRUE(playing().empty());
  audio.Play2D(Manager::ACT_BGM, "Track_1", 1, 1, 1);
  EXPECT_TRUE(playing().empty());
}

using Bgm = AD_BGMManager;

TEST_F(Audio, MusicMovesOnToAnotherTrack) {
  music.m_kBGMSceneEntrieList = {{Bgm::BST_LOGIN, {"Track_1", "Track_2"}, 0, ""}};
  music.SetBGMScene(Bgm::BST_STORY);  // has no music
  EXPECT_TRUE(playing().empty());
  // A copy of the generator from before a track is chosen. If both then give the same bits, the
  // choice drew nothing from the shared one.
  Random rules = gameRandom();
  music.SetBGMScene(Bgm::BST_LOGIN);
  EXPECT_EQ(gameRandom().bits(), rules.bits()) << "music changes no battle";
  std::string last = music.m_kBGMSceneEntrieList[0].m_kLastPlayBGMResName;
  for (int i = 0; i < 4; ++i) {
    ASSERT_FALSE(playing().empty());
    // Shorter than a track of 126 seconds, so the first change has to come before the track ends.
    seconds(122, 0.5f);
    const std::string next = music.m_kBGMSceneEntrieList[0].m_kLastPlayBGMResName;
    EXPECT_NE(next, last);
    last = next;
  }
  music.SetBGMScene(Bgm::BST_NONE);
  EXPECT_FALSE(playing().empty());
}

TEST_F(Audio, ASingleTrackBeginsAgainWhenItHasEnded) {
  music.m_kBGMSceneEntrieList = {{Bgm::BST_MAINWORLD_DAY, {"Track_1"}, 0, ""}};
  music.SetBGMScene(Bgm::BST_MAINWORLD_DAY);
  // At 125 seconds the first round is still running, at 129 the track must have begun anew. A
  // count of one also rules out overlapping copies.
  seconds(125, 0.5f);
  EXPECT_EQ(playing().size(), 1u);
  seconds(4, 0.5f);
  EXPECT_EQ(playing().size(), 1u);
  seconds(100, 0.5f);
  EXPECT_EQ(playing().size(), 1u);
}

// As when a screen with music of its own is closed and opened again.
TEST_F(Audio, MusicDoesNotFallSilentThoughItsSceneIsLeftForAMoment) {
  // One second in fifty is spent in no scene. Ten minutes cover more than four lengths of a track,
  // so the absences fall at different points of it.
  constexpr int SECONDS_IN_IT = 50, LONGEST_REST = 2;
  for (const std::vector<std::string>& tracks : {std::vector<std::string>{"Track_1"}, {"Track_1", "Track_2"}}) {
    music.m_kBGMSceneEntrieList = {{Bgm::BST_RESEARCH_UNIT, tracks, 0, ""}};
    int silent = 0;
    for (int second = 0; second < 600; ++second) {
      music.SetBGMScene(second % SECONDS_IN_IT == 0 ? Bgm::BST_NONE : Bgm::BST_RESEARCH_UNIT);
      seconds(1, 0.5f);
      silent = playing().empty() ? silent + 1 : 0;
      ASSERT_LE(silent, LONGEST_REST) << "of " << tracks.size() << " tracks, after " << second << " seconds";
    }
  }
  music.SetBGMScene(Bgm::BST_NONE);
  // Outlasts either track, so the return below has to start music itself.
  seconds(130, 0.5f);
  ASSERT_TRUE(playing().empty());
  music.SetBGMScene(Bgm::BST_RESEARCH_UNIT);
  EXPECT_FALSE(playing().empty()) << "after a long absence";
}

}  // namespace
