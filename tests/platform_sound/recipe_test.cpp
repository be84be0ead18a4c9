/*
 * Renders short XML recipes into samples and measures those, since the tests compare no stored
 * recording. Mean square over a stretch of time stands for loudness, upward zero crossings for
 * pitch, and the largest step between neighbouring samples for a tick. The measured stretches keep
 * clear of the edges of notes, where fading would blur the numbers. One test feeds sine waves
 * straight into an Echo, and the last one checks the message for each kind of unusable text.
 */
#include "platform/sound/synthesis/recipe.h"

#include "platform/ground/basics/mathematics.h"
#include "platform/sound/synthesis/echo.h"

#include <gtest/gtest.h>
#include <algorithm>
#include <cmath>
#include <stdexcept>

using namespace platform;

namespace {

// Attributes that are passed replace the whole default, so a caller who wants another rate must
// give the length again.
std::string recipe(const std::string& notes, const std::string& attributes = "length='1' rate='8000'") {
  return "<sound " + attributes + ">" + notes + "</sound>";
}

// How loud a sound is from one time to another.
float energy(const RenderedSound& sound, float from, float to, int side = 0) {
  double sum = 0;
  // The end is exclusive. From 0.1 to 0.4 seconds at 8000 Hz this covers about 2400 frames.
  for (size_t i = size_t(from * sound.rate); i < size_t(to * sound.rate); ++i)
    sum += std::pow(sound.samples[i * sound.channels + side], 2);
  // Dividing by the number of frames gives a mean square, so stretches of unequal length can be
  // compared. A limit of 1e-6 means an effective amplitude of 0.001.
  return static_cast<float>(sum / ((to - from) * sound.rate));
}

// A plain wave rises through zero once in each cycle. The samples are read without regard to
// channels, so this holds for mono sounds only. A stretch of 0.3 seconds resolves no finer than
// about 3 Hz, hence the wide tolerances of the callers.
float pitch(const RenderedSound& sound, float from, float to) {
  int rises = 0;
  for (size_t i = size_t(from * sound.rate); i + 1 < size_t(to * sound.rate); ++i)
    rises += sound.samples[i] < 0 && sound.samples[i + 1] >= 0;
  return rises / (to - from);
}

TEST(Recipes, notesSoundWhenAndAsHighAsTheySay) {
  // Each entry lasts half a second: A3 sounds from 0, the dot is silent from 0.5, A4 begins at 1,
  // and the dash holds it until 2.
  const auto sound = renderRecipe(
    recipe("<pipe notes='A3 . A4 -' step='0.5' color='0'/>", "length='2' rate='8000' beat='1' volume='0.5'"));
  EXPECT_EQ(sound.samples.size(), 16000u);
  EXPECT_NEAR(pitch(sound, 0.1f, 0.4f), 220, 5);
  EXPECT_LT(energy(sound, 0.6f, 0.95f), 1e-6f);
  EXPECT_NEAR(pitch(sound, 1.1f, 1.9f), 440, 5);
  EXPECT_NEAR(*std::ranges::max_element(sound.samples), 0.5f, 0.01f);
}

TEST(Recipes, phrasesAreRepeatedMovedAndTransposed) {
  // A phrase is silent where it is defined. It is played at 1 and 2 seconds as written, and at 3
  // seconds twelve semitones higher, which doubles 220 Hz to 440.
  const auto sound =
    renderRecipe(recipe("<phrase name='A'><pipe note='A3' length='0.4' color='0'/></phrase>"
                        "<play phrase='A' at='1' times='2' every='1'/> <play phrase='A' at='3' transpose='12'/>",
                        "length='4' rate='8000'"));
  EXPECT_LT(energy(sound, 0, 0.9f), 1e-6f);
  EXPECT_NEAR(pitch(sound, 1.1f, 1.3f), 220, 6);
  EXPECT_NEAR(pitch(sound, 2.1f, 2.3f), 220, 6);
  EXPECT_NEAR(pitch(sound, 3.1f, 3.3f), 440, 6);
}

TEST(Recipes, everyInstrumentIsHeardAndEndsQuietly) {
  for (const char* name :
       {"bubble", "pluck", "bell", "chime", "clang", "knock", "drum", "pipe", "drone", "wind", "crackle"}) {
    SCOPED_TRACE(name);
    const auto sound = renderRecipe(
      recipe(std::string("<") + name + " note='A3' length='0.8' pan='-1'/>", "length='1' channels='2' rate='16000'"));
    // No volume is given here, so the bound is 0.8 with a little room for rounding.
    EXPECT_TRUE(std::ranges::all_of(sound.samples, [](float v) { return std::abs(v) <= 0.801f; }));
    EXPECT_GT(energy(sound, 0, 0.8f), 1e-4f);
    // The note ends at 0.8, so by 0.97 its tail must have died away.
    EXPECT_LT(energy(sound, 0.97f, 1), 1e-5f);
    EXPECT_LT(energy(sound, 0, 1, 1), 1e-9f);  // nothing on the right
  }
}

TEST(Recipes, pluckedStringsAreInTune) {
  const auto sound = renderRecipe(recipe("<pluck note='A3' length='3' color='0'/>", "length='2' rate='44100'"));
  EXPECT_NEAR(pitch(sound, 1, 2), 220, 1.5f);
}

TEST(Recipes, pluckedStringsBeginWithoutATick) {
  for (const char* color : {"0", "0.4"}) {  // a bright one has the noise of the nail
    const auto sound = renderRecipe(
      recipe(std::string("<pluck note='A2' length='1' color='") + color + "'/>", "length='1' rate='44100' volume='1'"));
    float jump = 0;
    for (size_t i = 1; i < sound.samples.size(); ++i)
      jump = std::max(jump, std::abs(sound.samples[i] - sound.samples[i - 1]));
    // A full sine of 110 Hz moves by at most 2 pi * 110 / 44100, about 0.016, from one sample to
    // the next. The limit leaves room for overtones but not for a string that starts at full
    // deflection.
    EXPECT_LT(jump, 0.2f) << color;
  }
}

// Each note of a room is a little louder or softer than the others, but none may boom.
TEST(Recipes, noNoteBoomsInTheRoom) {
  constexpr float rate = 32000, share = 0.35f;
  std::map<int, float> heard;  // by semitones from A4
  for (int key = -24; key <= 24; ++key) {
    // A new echo for each note keeps the tail of the last one out of the measurement.
    Echo echo(rate, share, 0);
    const float step = 2 * pi * 440 * std::exp2(key / 12.0f) / rate;
    for (int i = 0; i < 2 * rate; ++i) {
      const float sample = std::sin(step * i), sum = sample + share * echo(sample);
      // Only the second of the two seconds is summed. The factor 2 makes a bare sine of amplitude
      // 1 count as power 1.
      if (i > rate) heard[key] += 2 * sum * sum / rate;  // the echo has built up
    }
  }
  float mean = 0;
  for (const auto& [key, power] : heard) mean += power / heard.size();
  // Powers are compared in decibels, so 4.5 allows about 2.8 times the mean.
  for (const auto& [key, power] : heard) EXPECT_LT(10 * std::log10(power / mean), 4.5f) << key;
}

TEST(Recipes, whatCannotBeReadIsNamed) {
  const std::pair<std::string, std::string> cases[] = {
    {"nonsense", "no readable XML"},
    {recipe("", ""), "no length"},
    {recipe("", "length='1' channels='3'"), "one channel or two"},
    {recipe("<trumpet note='A4'/>"), "trumpet"},
    {recipe("<bell note='H4'/>"), "H4"},
    {recipe("<play phrase='B'/>"), "no such phrase: B"},
    {recipe("<phrase name='A'><play phrase='A'/></phrase><play phrase='A'/>"), "plays itself"}};
  for (const auto& [text, message] : cases) {
    try {
      // A text that renders without complaint goes on to the failure below. An exception of a type
      // not derived from std::runtime_error passes the handler and fails the test too.
      renderRecipe(text);
      ADD_FAILURE() << text;
    } catch (const std::runtime_error& problem) {
      EXPECT_NE(std::string(problem.what()).find(message), std::string::npos) << problem.what();
    }
  }
}

}  // namespace
