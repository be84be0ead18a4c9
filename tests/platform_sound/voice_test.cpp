/*
 * Plays short and long tones through a Voice and moves time on by frames of a chosen length, so
 * each expectation follows from adding up seconds. The fixture writes the sound files into the
 * package of the run first and loads them afterwards. Most tests run without a window and look at
 * what a voice reports: whether it plays, how loud it is and on which side. The fixture with a
 * window also asks OpenAL what its sources are doing.
 */
#include "harness/test_run.h"

#include "platform/ground/system/files.h"
#include "platform/ground/system/game_clock.h"
#include "platform/sound/sound_stream.h"
#include "platform/sound/synthesis/recipe.h"
#include "platform/sound/voice.h"

#include <AL/al.h>
#include <gtest/gtest.h>

using namespace platform;

namespace {

// A run whose package holds tones of 1.5 and 12 seconds.
struct Voices : testing::Test {
  explicit Voices(Show show = Show::Nothing) : run({.show = show}) {}
  TestRun run;
  // Members are built in the order of declaration, so the object is made while the run already
  // exists.
  Voice& voice = makeObject("Voice").add<Voice>();

  void SetUp() override {
    ASSERT_TRUE(writeSound(packageFolder() + "/Short.ogg",
                           renderRecipe("<sound length='1.5'><pipe note='A4' length='1.5'/></sound>")));
    ASSERT_TRUE(writeSound(packageFolder() + "/Long.ogg",
                           renderRecipe("<sound length='12' rate='8000'><pipe note='A4' length='12'/></sound>")));
    voice.sound = load<Sound>("Short");
    ASSERT_TRUE(voice.sound);
  }
};

TEST_F(Voices, playInRealTimeUntilTheLengthIsOver) {
  EXPECT_FLOAT_EQ(voice.sound->length(), 1.5f);
  EXPECT_FLOAT_EQ(load<Sound>("Long")->length(), 12);
  // The game stands still, yet the voice must go on: its time is real time.
  setGameSpeed(0);
  EXPECT_FALSE(voice.playing());
  voice.play();
  // 1.4 of the 1.5 seconds have passed here, and 1.6 after the next two frames.
  run.frames(14, 0.1f);
  EXPECT_TRUE(voice.playing());
  run.frames(2, 0.1f);
  EXPECT_FALSE(voice.playing());

  voice.loop = true;
  voice.play();
  // Ten seconds are more than six times the length of the sound.
  run.frames(100, 0.1f);
  EXPECT_TRUE(voice.playing());
  voice.stop();
  EXPECT_FALSE(voice.playing());
}

TEST_F(Voices, pauseResumeAndBeginAnew) {
  voice.play();
  run.frames(10, 0.1f);
  voice.pause();
  EXPECT_FALSE(voice.playing());
  // The pause must not count. Played are 1.0 seconds before it and 0.4 after it, which is still
  // short of 1.5; with the pause it would be 2.4.
  run.frames(10, 0.1f);
  voice.resume();
  run.frames(4, 0.1f);
  EXPECT_TRUE(voice.playing());
  voice.play();  // from the beginning
  // Another second would carry the old playback past its end, so the voice plays on only if it
  // went back to the start.
  run.frames(10, 0.1f);
  EXPECT_TRUE(voice.playing());

  voice.sound = load<Sound>("Long");  // a new sound stops the old one
  EXPECT_FALSE(voice.playing());
  run.frames(1);
  voice.sound = nullptr;
  voice.play();
  EXPECT_FALSE(voice.playing());
}

TEST_F(Voices, areHeardFromWhereTheyStand) {
  voice.placed = 0.6f;
  voice.farDistance = 5;
  voice.object().setPosition({100, 0, 0});
  EXPECT_EQ(voice.loudness(), 1);  // nobody listens from anywhere
  SceneObject& ear = makeObject("Ear");
  ear.add<Ear>();
  // Up to distance 1 nothing is lost, and from farDistance on the whole share of 0.6 is. Between
  // them the loss is linear: at 3 it is 0.6 * (3 - 1) / (5 - 1) = 0.3, which leaves 0.7.
  const std::pair<float, float> cases[] = {{0, 1}, {1, 1}, {3, 0.7f}, {5, 0.4f}, {50, 0.4f}};
  for (const auto& [distance, loudness] : cases) {
    ear.setPosition({100 - distance, 0, 0});
    EXPECT_NEAR(voice.loudness(), loudness, 1e-5) << distance;
  }
  // A volume above 1 is cut to 1.
  voice.volume = 3;
  voice.placed = 0;
  EXPECT_EQ(voice.loudness(), 1);
}

TEST_F(Voices, areHeardOnTheirSideMoreTheFartherTheyStand) {
  voice.placed = 0.6f;
  voice.farDistance = 5;
  SceneObject& ear = makeObject("Ear");
  ear.add<Ear>();
  // The side is placed times the sideways offset as seen from the ear, divided by farDistance and
  // held within 1. An offset of 2.5 gives 0.6 * 2.5 / 5 = 0.3, and 40 gives the full 0.6. Turning
  // the ear by 180 degrees flips the sign, and what is straight ahead or above stays at 0.
  const struct {
    Vec3 place;
    float earTurned, side;
  } cases[] = {{{0, 0, 0}, 0, 0},          {{-0.2f, 0, 0}, 0, -0.024f}, {{2.5f, 0, 1}, 0, 0.3f}, {{40, 0, 0}, 0, 0.6f},
               {{2.5f, 0, 1}, 180, -0.3f}, {{0, 0, 5}, 90, -0.6f},      {{0, 3, 9}, 0, 0}};
  for (const auto& c : cases) {
    voice.object().setPosition(c.place);
    ear.setRotation(fromAngles({0, c.earTurned, 0}));
    EXPECT_NEAR(voice.side(), c.side, 1e-5) << c.place.x << " " << c.place.z << " " << c.earTurned;
  }
}

TEST_F(Voices, damagedFilesAreNoSounds) {
  ASSERT_TRUE(writeFile(packageFolder() + "/Damaged.ogg", "OggS but nothing more"));
  EXPECT_FALSE(load<Sound>("Damaged"));
  EXPECT_EQ(run.errors().size(), 1u);
  // A file that does not exist gives null without a further error, so the count stays at one.
  EXPECT_FALSE(load<Sound>("Missing"));
  EXPECT_EQ(run.errors().size(), 1u);
}

struct HeardVoices : Voices {
  HeardVoices() : Voices(Show::Window) {}
  // OpenAL has no call to list its sources, so the low names are tried in turn. Names that are no
  // source keep AL_INITIAL and do not count.
  static int startedSources() {
    int count = 0;
    for (ALuint source = 1; source < 100; ++source) {
      ALint state = AL_INITIAL;
      if (alIsSource(source)) alGetSourcei(source, AL_SOURCE_STATE, &state);
      count += state != AL_INITIAL;
    }
    return count;
  }
};

TEST_F(HeardVoices, soundOnTheDevice) {
  ASSERT_TRUE(soundIsHeard());
  EXPECT_EQ(startedSources(), 0);
  voice.play();
  run.frames(1);
  EXPECT_EQ(startedSources(), 1);
  voice.stop();
  // A source that was only halted would be in the state AL_STOPPED and still be counted.
  EXPECT_EQ(startedSources(), 0);
}

// Whatever comes after its first frame may take long.
TEST_F(HeardVoices, beginWithAllThatTheDeviceHolds) {
  voice.sound = load<Sound>("Long");
  voice.play();
  run.frames(1);
  float held = 0;
  for (ALuint source = 1; source < 100; ++source) {
    ALint buffers = 0;
    if (alIsSource(source)) alGetSourcei(source, AL_BUFFERS_QUEUED, &buffers);
    // Each queued buffer is taken as a tenth of a second, so the expectation below admits 14 to 16
    // of them.
    held += static_cast<float>(buffers) * 0.1f;
  }
  EXPECT_NEAR(held, 1.5f, 0.11f);
}

TEST_F(Voices, streamsPassInSilence) {
  SoundStream stream(1000, 2);
  // 1000 values in two channels are 500 frames, half a second at this rate. Two frames of the run
  // leave 0.3.
  stream.add(std::vector<int16_t>(1000));
  run.frames(2, 0.1f);
  EXPECT_NEAR(stream.waiting(), 0.3f, 1e-5);
  stream.setPaused(true);
  // Time spent paused takes nothing from the stream, so only the one frame after it is subtracted.
  run.frames(2, 0.1f);
  stream.setPaused(false);
  run.frames(1, 0.1f);
  EXPECT_NEAR(stream.waiting(), 0.2f, 1e-5);
  // Half a second passes while 0.2 are waiting; the rest stops at zero and does not turn negative.
  run.frames(5, 0.1f);
  EXPECT_EQ(stream.waiting(), 0);
}

}  // namespace
