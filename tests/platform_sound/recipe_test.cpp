#include "platform/sound/synthesis/recipe.h"

#include <gtest/gtest.h>
#include <algorithm>
#include <cmath>
#include <stdexcept>

using namespace platform;

namespace {

std::string recipe(const std::string& notes, const std::string& attributes = "length='1' rate='8000'") {
  return "<sound " + attributes + ">" + notes + "</sound>";
}

// How loud a sound is from one time to another.
float energy(const RenderedSound& sound, float from, float to, int side = 0) {
  double sum = 0;
  for (size_t i = size_t(from * sound.rate); i < size_t(to * sound.rate); ++i)
    sum += std::pow(sound.samples[i * sound.channels + side], 2);
  return static_cast<float>(sum / ((to - from) * sound.rate));
}

float pitch(const RenderedSound& sound, float from, float to) {
  int rises = 0;
  for (size_t i = size_t(from * sound.rate); i + 1 < size_t(to * sound.rate); ++i)
    rises += sound.samples[i] < 0 && sound.samples[i + 1] >= 0;
  return rises / (to - from);
}

TEST(Recipes, notesSoundWhenAndAsHighAsTheySay) {
  const auto sound = renderRecipe(
    recipe("<pipe notes='A3 . A4 -' step='0.5' color='0'/>", "length='2' rate='8000' beat='1' volume='0.5'"));
  EXPECT_EQ(sound.samples.size(), 16000u);
  EXPECT_NEAR(pitch(sound, 0.1f, 0.4f), 220, 5);
  EXPECT_LT(energy(sound, 0.6f, 0.95f), 1e-6f);
  EXPECT_NEAR(pitch(sound, 1.1f, 1.9f), 440, 5);
  EXPECT_NEAR(*std::ranges::max_element(sound.samples), 0.5f, 0.01f);
}

TEST(Recipes, phrasesAreRepeatedMovedAndTransposed) {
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
    EXPECT_TRUE(std::ranges::all_of(sound.samples, [](float v) { return std::abs(v) <= 0.801f; }));
    EXPECT_GT(energy(sound, 0, 0.8f), 1e-4f);
    EXPECT_LT(energy(sound, 0.97f, 1), 1e-5f);
    EXPECT_LT(energy(sound, 0, 1, 1), 1e-9f);  // nothing on the right
  }
}

TEST(Recipes, pluckedStringsAreInTune) {
  const auto sound = renderRecipe(recipe("<pluck note='A3' length='3' color='0'/>", "length='2' rate='44100'"));
  EXPECT_NEAR(pitch(sound, 1, 2), 220, 1.5f);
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
      renderRecipe(text);
      ADD_FAILURE() << text;
    } catch (const std::runtime_error& problem) {
      EXPECT_NE(std::string(problem.what()).find(message), std::string::npos) << problem.what();
    }
  }
}

}  // namespace
