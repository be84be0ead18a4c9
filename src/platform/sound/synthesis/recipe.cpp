/*
 * Turns an XML recipe into samples and writes samples to a sound file. A renderer serves one
 * recipe: its constructor reads the format and sizes a buffer for each side, then rendering walks
 * the notes and mixes every tone into those buffers. The room is added to the finished mix, and
 * the last step scales, fades and interleaves it. Phrases recurse through the same walk, handing
 * down their start, pitch and volume. Faults in the recipe travel to the caller as exceptions.
 */
#include "platform/sound/synthesis/recipe.h"

#include "platform/ground/basics/text.h"
#include "platform/sound/synthesis/echo.h"
#include "platform/sound/synthesis/instruments.h"

#include <sndfile.h>
#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace platform {
namespace {

// A missing attribute gives the fallback, but one that is there and cannot be read throws, so a
// typing error does not pass as a default.
float number(const Element& element, std::string_view name, float fallback = 0) {
  if (!element.has(name)) return fallback;
  const auto number = numberIn<float>(element.attribute(name));
  if (!number) throw std::runtime_error(std::string(name) + " is no number: " + std::string(element.attribute(name)));
  return *number;
}

// "A4" is 440 hertz; a bare number is hertz.
float pitchOf(std::string_view name) {
  static constexpr int fromC[] = {9, 11, 0, 2, 4, 5, 7};  // A to G
  const auto fault = [name] { return std::runtime_error("no such note: " + std::string(name)); };
  if (name[0] < 'A' || name[0] > 'G') {
    const float hertz = numberIn<float>(name).value_or(0);
    if (hertz <= 0) throw fault();
    return hertz;
  }
  int key = fromC[name[0] - 'A'];
  size_t at = 1;
  if (name.substr(at).starts_with('#')) ++key, ++at;
  else if (name.substr(at).starts_with('b')) --key, ++at;
  // Exactly one digit must be left, so "C10" and a bare "A" are refused. The length is compared
  // first, which keeps the index inside the name.
  if (at + 1 != name.size() || name[at] < '0' || name[at] > '9') throw fault();
  // Counts semitones from A4. For "C5" the key is 0 and the octave one above 4: (0 - 9 + 12) / 12
  // is a quarter octave, about 523 hertz.
  return 440 * std::exp2((key - 9 + 12 * (name[at] - '4')) / 12.0f);
}

std::vector<std::string_view> piecesOf(std::string_view text, std::string_view separators) {
  std::vector<std::string_view> pieces;
  for (std::string_view piece; !(piece = takePiece(text, separators)).empty();) pieces.push_back(piece);
  return pieces;
}

// Starts just above zero because the callers divide by the result, and a silent or empty buffer
// must not make that a division by zero.
float loudest(const std::vector<float>& samples) {
  float most = 1e-6f;
  for (float sample : samples) most = std::max(most, std::abs(sample));
  return most;
}

class Renderer {
public:
  explicit Renderer(const Element& recipe) : m_recipe(recipe) {
    m_sound.rate = cut<int>(number(recipe, "rate", 44100));
    m_sound.channels = cut<int>(number(recipe, "channels", 1));
    if (m_sound.channels != 1 && m_sound.channels != 2) throw std::runtime_error("a sound has one channel or two");
    m_beat = number(recipe, "beat", 1);
    const float length = number(recipe, "length");
    if (length <= 0) throw std::runtime_error("the sound has no length");
    m_frames = static_cast<size_t>(std::lround(length * m_sound.rate));
    // Both sides get their full size even for one channel, as the final scaling looks at both.
    for (auto& side : m_sides) side.resize(m_frames);
  }

  // Can be called once, since it moves the sound out. The room comes before the finish so that the
  // echo counts when the loudest sample is sought.
  RenderedSound render() {
    playAll(m_recipe, {});
    addRoom(number(m_recipe, "room"));
    finish(number(m_recipe, "volume", 0.8f), number(m_recipe, "fade", 0.004f));
    return std::move(m_sound);
  }

private:
  // The start is in beats; pitch and volume are factors. Nested phrases add their starts and
  // multiply their factors.
  struct Stand {  // where a phrase begins, and how it is played
    float at = 0, pitch = 1, volume = 1;
  };

  void playAll(const Element& notes, const Stand& stand) {
    for (const Element& node : notes.children()) {
      const std::string name(node.name());
      // A phrase is a definition and sounds when a play node names it.
      if (name == "phrase") continue;
      if (name == "play") playPhrase(node, stand);
      else if (const Instrument* instrument = findInstrument(name)) playLine(node, *instrument, stand);
      else throw std::runtime_error("no such instrument: " + name);
    }
  }

  // Looks among the direct children of the recipe, and the first phrase of that name wins.
  Element phraseNamed(std::string_view name) const {
    for (const Element& phrase : m_recipe.children("phrase"))
      if (phrase.attribute("name") == name) return phrase;
    throw std::runtime_error("no such phrase: " + std::string(name));
  }

  void playPhrase(const Element& node, const Stand& stand) {
    const Element phrase = phraseNamed(node.attribute("phrase"));
    // Counts plays inside plays, not repeats: eight levels are allowed and the ninth throws, which
    // ends a phrase that would recurse for ever.
    if (++m_depth > 8) throw std::runtime_error("a phrase plays itself");
    for (int i = 0; i < cut<int>(number(node, "times", 1)); ++i)
      playAll(phrase,
              {stand.at + number(node, "at") + i * number(node, "every"),
               stand.pitch * std::exp2(number(node, "transpose") / 12), stand.volume * number(node, "volume", 1)});
    --m_depth;
  }

  void playLine(const Element& node, const Instrument& instrument, const Stand& stand) {
    const auto steps = piecesOf(node.attribute(node.has("notes") ? "notes" : "note"), " |\n\t");
    const float step = number(node, "step", 1), start = stand.at + number(node, "at");
    for (size_t i = 0; i < steps.size(); ++i) {
      // A "-" was already counted into the note before it; after a rest it stays silent.
      if (steps[i] == "." || steps[i] == "-") continue;
      size_t held = 1;
      while (i + held < steps.size() && steps[i + held] == "-") ++held;
      Tone tone;
      // Seconds. "A4 - -" holds for 3 steps, so with a step of 0.5 and a beat of 0.9 a held
      // instrument sounds for 1.35 seconds. A struck one gets 1 second, and a given length
      // overrides both.
      tone.length = number(node, "length", instrument.held ? held * step * m_beat : 1);
      tone.color = number(node, "color", 0.5f);
      tone.bend = number(node, "bend");
      float strummed = 0;
      for (const std::string_view note : piecesOf(steps[i], "+")) {
        tone.pitch = pitchOf(note) * stand.pitch;
        // People never strike twice alike.
        const float loose = number(node, "loose");
        // Beats become seconds before strum and looseness are added, so these two do not stretch
        // with the beat. Three notes with a strum of 0.02 start at 0, 0.02 and 0.04 seconds.
        const float at = (start + i * step) * m_beat + strummed + m_random.real(0, 0.02f * loose);
        const float volume = number(node, "volume", 1) * stand.volume * (1 - m_random.real(0, 0.4f * loose));
        add(instrument, tone, at, volume, number(node, "pan"));
        strummed += number(node, "strum");
      }
    }
  }

  void add(const Instrument& instrument, const Tone& tone, float at, float volume, float pan) {
    const size_t first = cut<size_t>(at * m_sound.rate);
    if (first >= m_frames) return;
    // A tone that runs past the end of the sound is cut there, while the instrument still shapes
    // it by its full length.
    const size_t count = std::min(m_frames - first, cut<size_t>(tone.length * m_sound.rate));
    // The buffer is reused and must be zeroed, because some instruments add to what they find in
    // it.
    m_tone.assign(count, 0);
    instrument.play(m_tone, tone, static_cast<float>(m_sound.rate), m_random);
    volume /= loudest(m_tone);  // so that a volume means the same for all instruments
    // The nearer side stays full and the other drops: a pan of 0.5 gives 0.5 left and 1 right.
    // With one channel the first value alone is used.
    const float sides[] = {volume * std::min(1.0f, 1 - pan), volume * std::min(1.0f, 1 + pan)};
    for (int side = 0; side < m_sound.channels; ++side)
      for (size_t i = 0; i < count; ++i) m_sides[side][first + i] += sides[side] * m_tone[i];
  }

  // The share is both the size given to the echo and the amount mixed in. Each side has its own
  // echo with another spread. What would ring on after the last frame is lost.
  void addRoom(float share) {
    if (share <= 0) return;
    for (int side = 0; side < m_sound.channels; ++side) {
      Echo echo(static_cast<float>(m_sound.rate), share, side * 23);
      for (float& sample : m_sides[side]) sample += share * echo(sample);
    }
  }

  // The loudest sample gets the recipe's volume; both ends are silent.
  void finish(float volume, float fade) {
    // One scale for both sides keeps the balance between them.
    const float scale = volume / std::max(loudest(m_sides[0]), loudest(m_sides[1]));
    // At least one frame, so that a fade of 0 does not divide by zero; then just the last frame is
    // silenced.
    const float faded = std::max(1.0f, fade * m_sound.rate);
    m_sound.samples.reserve(m_frames * m_sound.channels);
    for (size_t i = 0; i < m_frames; ++i) {
      const float end = std::min(1.0f, (m_frames - 1 - i) / faded);
      for (int side = 0; side < m_sound.channels; ++side) m_sound.samples.push_back(m_sides[side][i] * end * scale);
    }
  }

  const Element m_recipe;
  RenderedSound m_sound;
  // Starts from a fixed value and is shared by looseness and the instruments' noise, so an added
  // note can change the draws of those after it.
  Random m_random{1};
  float m_beat = 1;
  size_t m_frames = 0;
  int m_depth = 0;
  std::vector<float> m_sides[2], m_tone;
};

}  // namespace

RenderedSound renderRecipe(std::string_view xml) {
  std::string error;
  const auto file = parseXml(xml, &error);
  if (!file) throw std::runtime_error("no readable XML: " + error);
  if (file->root.name() != "sound") throw std::runtime_error("the recipe holds no <sound>");
  return renderRecipe(file->root);
}

RenderedSound renderRecipe(const Element& sound) { return Renderer(sound).render(); }

bool writeSound(const std::string& path, const RenderedSound& sound) {
  SF_INFO info{};
  info.samplerate = sound.rate;
  info.channels = sound.channels;
  info.format = path.ends_with(".ogg") ? SF_FORMAT_OGG | SF_FORMAT_VORBIS : SF_FORMAT_WAV | SF_FORMAT_PCM_16;
  SNDFILE* file = sf_open(path.c_str(), SFM_WRITE, &info);
  if (!file) return false;
  double quality = 0.3;
  // Has to come before the first write, when the Vorbis encoder is set up.
  sf_command(file, SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof quality);
  // In pieces: the encoder keeps a whole call's samples on its stack.
  const sf_count_t frames = sound.samples.size() / sound.channels, piece = 4096;
  sf_count_t written = 0;
  while (written < frames) {
    const sf_count_t count = std::min(piece, frames - written);
    // Counts are in frames, but the pointer moves by single samples, hence the factor of channels.
    if (sf_writef_float(file, sound.samples.data() + written * sound.channels, count) != count) break;
    written += count;
  }
  // The file is closed first, even after a short write; swapping the two tests would leave it open
  // then.
  return sf_close(file) == 0 && written == frames;
}

}  // namespace platform
