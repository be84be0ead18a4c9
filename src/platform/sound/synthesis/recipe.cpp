#include "platform/sound/synthesis/recipe.h"

#include "platform/sound/synthesis/instruments.h"
#include "platform/sound/synthesis/room.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <pugixml.hpp>
#include <sndfile.h>
#include <stdexcept>

namespace platform {
namespace {

// "A4" is 440 hertz; a bare number is hertz.
float pitchOf(const std::string& name) {
  static constexpr int fromC[] = {9, 11, 0, 2, 4, 5, 7};          // A to G
  if (name.empty()) throw std::runtime_error("a note has no name");
  if (name[0] < 'A' || name[0] > 'G') {
    float hertz = 0;
    std::from_chars(name.data(), name.data() + name.size(), hertz);
    if (hertz <= 0) throw std::runtime_error("no such note: " + name);
    return hertz;
  }
  int key = fromC[name[0] - 'A'];
  size_t at = 1;
  if (name[at] == '#') ++key, ++at;
  else if (name[at] == 'b') --key, ++at;
  if (name[at] < '0' || name[at] > '9' || at + 1 != name.size()) throw std::runtime_error("no such note: " + name);
  return 440 * std::exp2((key - 9 + 12 * (name[at] - '4')) / 12.0f);
}

std::vector<std::string> piecesOf(const std::string& text, std::string_view separators) {
  std::vector<std::string> pieces;
  for (size_t end, at = text.find_first_not_of(separators); at != text.npos; at = text.find_first_not_of(separators, end)) {
    end = std::min(text.find_first_of(separators, at), text.size());
    pieces.push_back(text.substr(at, end - at));
  }
  return pieces;
}

float loudest(const std::vector<float>& samples) {
  float most = 1e-6f;
  for (float sample : samples) most = std::max(most, std::abs(sample));
  return most;
}

class Renderer {
public:
  explicit Renderer(const pugi::xml_node& recipe) : m_recipe(recipe) {
    m_sound.rate = recipe.attribute("rate").as_int(44100);
    m_sound.channels = recipe.attribute("channels").as_int(1);
    m_beat = recipe.attribute("beat").as_float(1);
    const float length = recipe.attribute("length").as_float();
    if (length <= 0) throw std::runtime_error("the sound has no length");
    m_frames = static_cast<size_t>(std::lround(length * m_sound.rate));
    for (auto& side : m_sides) side.resize(m_frames);
  }

  RenderedSound render() {
    playAll(m_recipe, {});
    addRoom(m_recipe.attribute("room").as_float());
    finish(m_recipe.attribute("volume").as_float(0.8f), m_recipe.attribute("fade").as_float(0.004f));
    return std::move(m_sound);
  }

private:
  struct Stand { float at = 0, pitch = 1, volume = 1; };          // where a phrase begins, and how it is played

  void playAll(const pugi::xml_node& notes, const Stand& stand) {
    for (const pugi::xml_node& node : notes.children()) {
      const std::string name = node.name();
      if (name.empty() || name == "phrase") continue;
      if (name == "play") playPhrase(node, stand);
      else if (const Instrument* instrument = findInstrument(name)) playLine(node, *instrument, stand);
      else throw std::runtime_error("no such instrument: " + name);
    }
  }

  void playPhrase(const pugi::xml_node& node, const Stand& stand) {
    const auto phrase = m_recipe.find_child_by_attribute("phrase", "name", node.attribute("phrase").value());
    if (!phrase) throw std::runtime_error(std::string("no such phrase: ") + node.attribute("phrase").value());
    if (++m_depth > 8) throw std::runtime_error("a phrase plays itself");
    for (int i = 0; i < node.attribute("times").as_int(1); ++i)
      playAll(phrase, {stand.at + node.attribute("at").as_float() + i * node.attribute("every").as_float(),
                       stand.pitch * std::exp2(node.attribute("transpose").as_float() / 12),
                       stand.volume * node.attribute("volume").as_float(1)});
    --m_depth;
  }

  void playLine(const pugi::xml_node& node, const Instrument& instrument, const Stand& stand) {
    std::string notes = node.attribute("notes").as_string(node.attribute("note").value());
    const auto steps = piecesOf(notes, " |\n\t");
    const float step = node.attribute("step").as_float(1), start = stand.at + node.attribute("at").as_float();
    for (size_t i = 0; i < steps.size(); ++i) {
      if (steps[i] == "." || steps[i] == "-") continue;
      size_t held = 1;
      while (i + held < steps.size() && steps[i + held] == "-") ++held;
      Tone tone;
      tone.length = node.attribute("length").as_float(instrument.held ? held * step * m_beat : 1);
      tone.color = node.attribute("color").as_float(0.5f);
      tone.bend = node.attribute("bend").as_float();
      float strummed = 0;
      for (const std::string& note : piecesOf(steps[i], "+")) {
        tone.pitch = pitchOf(note) * stand.pitch;
        // People never strike twice alike.
        const float loose = node.attribute("loose").as_float();
        const float at = (start + i * step) * m_beat + strummed + m_random.real(0, 0.02f * loose);
        const float volume = node.attribute("volume").as_float(1) * stand.volume * (1 - m_random.real(0, 0.4f * loose));
        add(instrument, tone, at, volume, node.attribute("pan").as_float());
        strummed += node.attribute("strum").as_float();
      }
    }
  }

  void add(const Instrument& instrument, const Tone& tone, float at, float volume, float pan) {
    const size_t first = cut<size_t>(at * m_sound.rate);
    if (first >= m_frames) return;
    const size_t count = std::min(m_frames - first, cut<size_t>(tone.length * m_sound.rate));
    m_tone.assign(count, 0);
    instrument.play(m_tone, tone, static_cast<float>(m_sound.rate), m_random);
    volume /= loudest(m_tone);                       // so that a volume means the same for all instruments
    const float sides[] = {volume * std::min(1.0f, 1 - pan), volume * std::min(1.0f, 1 + pan)};
    for (int side = 0; side < m_sound.channels; ++side)
      for (size_t i = 0; i < count; ++i) m_sides[side][first + i] += sides[side] * m_tone[i];
  }

  void addRoom(float share) {
    if (share <= 0) return;
    for (int side = 0; side < m_sound.channels; ++side) {
      Room room(static_cast<float>(m_sound.rate), share, side * 23);
      for (float& sample : m_sides[side]) sample += share * room(sample);
    }
  }

  // The loudest sample gets the recipe's volume; both ends are silent.
  void finish(float volume, float fade) {
    const float scale = volume / std::max(loudest(m_sides[0]), loudest(m_sides[1]));
    const float faded = std::max(1.0f, fade * m_sound.rate);
    m_sound.samples.reserve(m_frames * m_sound.channels);
    for (size_t i = 0; i < m_frames; ++i) {
      const float end = std::min(1.0f, (m_frames - 1 - i) / faded);
      for (int side = 0; side < m_sound.channels; ++side)
        m_sound.samples.push_back(m_sides[side][i] * end * scale);
    }
  }

  const pugi::xml_node m_recipe;
  RenderedSound m_sound;
  Random m_random{1};
  float m_beat = 1;
  size_t m_frames = 0;
  int m_depth = 0;
  std::vector<float> m_sides[2], m_tone;
};

}  // namespace

RenderedSound renderRecipe(std::string_view xml) {
  pugi::xml_document document;
  const auto result = document.load_buffer(xml.data(), xml.size());
  if (!result) throw std::runtime_error(std::string("no readable XML: ") + result.description());
  const auto recipe = document.child("sound");
  if (!recipe) throw std::runtime_error("the recipe holds no <sound>");
  return Renderer(recipe).render();
}

bool writeSound(const std::string& path, const RenderedSound& sound) {
  SF_INFO info{};
  info.samplerate = sound.rate;
  info.channels = sound.channels;
  info.format = path.ends_with(".ogg") ? SF_FORMAT_OGG | SF_FORMAT_VORBIS : SF_FORMAT_WAV | SF_FORMAT_PCM_16;
  SNDFILE* file = sf_open(path.c_str(), SFM_WRITE, &info);
  if (!file) return false;
  double quality = 0.3;
  sf_command(file, SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof quality);
  // In pieces: the encoder keeps a whole call's samples on its stack.
  const sf_count_t frames = sound.samples.size() / sound.channels, piece = 4096;
  sf_count_t written = 0;
  while (written < frames) {
    const sf_count_t count = std::min(piece, frames - written);
    if (sf_writef_float(file, sound.samples.data() + written * sound.channels, count) != count) break;
    written += count;
  }
  return sf_close(file) == 0 && written == frames;
}

}  // namespace platform
