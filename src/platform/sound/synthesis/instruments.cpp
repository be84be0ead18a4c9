#include "platform/sound/synthesis/instruments.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <vector>

namespace platform {
namespace {

constexpr float turn = 2 * pi;

float noise(Random& random) { return random.real(-1, 1); }
float bent(const Tone& tone, float t) {
  return tone.pitch * std::exp2(tone.bend / 12 * std::min(t / tone.length, 1.0f));
}
float ringing(float t, float length) { return std::exp(-6.9f * t / length); }  // a thousandth is left after the length

// Up within `in` seconds, down within the last `out` of the length.
float swell(float t, float length, float in, float out) {
  return std::clamp(std::min(t / in, (length - t) / out), 0.0f, 1.0f);
}

// Lets the lower part of what it is fed through.
struct LowPass {
  float share, value = 0;
  LowPass(float hertz, float rate) : share(1 - std::exp(-turn * hertz / rate)) {}
  float operator()(float in) { return value += share * (in - value); }
};

// Sings at one pitch when it is fed noise or a knock.
struct Resonator {
  float a, b, gain, y1 = 0, y2 = 0;
  Resonator(float hertz, float width, float rate) {
    const float r = std::exp(-pi * width / rate);
    a = 2 * r * std::cos(turn * hertz / rate);
    b = -r * r;
    gain = (1 - r * r) * std::sin(turn * std::min(hertz / rate, 0.25f));
  }
  float operator()(float in) {
    const float y = gain * in + a * y1 + b * y2;
    y2 = y1;
    return y1 = y;
  }
};

struct Partial {
  float ratio, volume, length;
};

// A struck body: partials that ring out, the higher ones sooner.
void ring(std::span<float> samples, const Tone& tone, float rate, std::span<const Partial> partials) {
  for (const Partial& partial : partials) {
    const float hertz = tone.pitch * partial.ratio;
    if (hertz > rate * 0.45f) continue;
    const float volume = partial.volume * std::pow(tone.color + 0.5f, std::log2(std::max(partial.ratio, 1.0f)));
    // A phasor turned and shrunk sample by sample.
    const float shrink = std::exp(-6.9f / (tone.length * partial.length * rate));
    const float c = std::cos(turn * hertz / rate) * shrink, s = std::sin(turn * hertz / rate) * shrink;
    float x = volume, y = 0;
    for (float& sample : samples) {
      sample += y;
      const float next = x * c - y * s;
      y = x * s + y * c;
      x = next;
    }
  }
}

void softenStart(std::span<float> samples, float seconds, float rate) {
  const size_t count = std::min(samples.size(), static_cast<size_t>(cut<int>(seconds * rate)));
  for (size_t i = 0; i < count; ++i) samples[i] *= float(i) / count;
}

// A bubble that leaves the liquid: its pitch rises while it dies away.
void bubble(std::span<float> samples, const Tone& tone, float rate, Random&) {
  float phase = 0;
  for (size_t i = 0; i < samples.size(); ++i) {
    const float t = i / rate;
    phase += turn * bent(tone, t) / rate;
    const float voice = std::sin(phase) + 0.3f * tone.color * std::sin(2 * phase);
    samples[i] = voice * std::min(t / 0.004f, 1.0f) * ringing(t, tone.length);
  }
}

// A plucked string: its first shape, a corner where the finger was, goes round a loop as long as one swing and loses
// its edge there.
void pluck(std::span<float> samples, const Tone& tone, float rate, Random& random) {
  const float soft = 0.5f - 0.42f * tone.color;
  const float swing = rate / tone.pitch - soft;
  const int size = std::max(2, cut<int>(swing));
  const float rest = swing - size, through = (1 - rest) / (1 + rest);  // an all-pass tunes the part of a sample
  std::vector<float> string(size);
  LowPass nail(tone.pitch * (3 + 12 * tone.color), rate);
  const float finger = size * (0.35f - 0.2f * tone.color);
  for (int i = 0; i < size; ++i) {
    const float corner = i < finger ? i / finger : (size - i) / (size - finger);
    string[i] = corner - 0.5f + tone.color * nail(noise(random));
  }
  const float loss = std::exp(-6.9f / (tone.pitch * tone.length));
  // As if it had swung before: filters that began at 0 would tear a gap into the string, heard as a tick.
  float before = string.back(), passedIn = before, passedOut = before;
  for (size_t i = 0; i < samples.size(); ++i) {
    float& value = string[i % size];
    samples[i] = value;
    const float softened = loss * ((1 - soft) * value + soft * before);
    before = value;
    passedOut = through * (softened - passedOut) + passedIn;
    passedIn = softened;
    value = passedOut;
  }
  softenStart(samples, 0.002f, rate);
}

void bell(std::span<float> samples, const Tone& tone, float rate, Random&) {
  static constexpr std::array<Partial, 8> partials{{{0.5f, 0.3f, 1.2f},
                                                    {1, 1, 1},
                                                    {1.19f, 0.45f, 0.8f},
                                                    {1.5f, 0.25f, 0.6f},
                                                    {2, 0.5f, 0.55f},
                                                    {2.52f, 0.2f, 0.35f},
                                                    {3.01f, 0.18f, 0.25f},
                                                    {4.1f, 0.12f, 0.18f}}};
  ring(samples, tone, rate, partials);
  softenStart(samples, 0.003f, rate);
}

// A glass or a bar struck with a soft mallet.
void chime(std::span<float> samples, const Tone& tone, float rate, Random&) {
  static constexpr std::array<Partial, 4> partials{
    {{1, 1, 1}, {2, 0.12f, 0.5f}, {2.76f, 0.3f, 0.3f}, {5.4f, 0.15f, 0.12f}}};
  ring(samples, tone, rate, partials);
  softenStart(samples, 0.002f, rate);
}

void clang(std::span<float> samples, const Tone& tone, float rate, Random& random) {
  static constexpr std::array<Partial, 9> partials{{{1, 0.8f, 1},
                                                    {1.47f, 0.7f, 0.9f},
                                                    {2.09f, 0.7f, 0.75f},
                                                    {2.56f, 0.6f, 0.7f},
                                                    {3.14f, 0.5f, 0.55f},
                                                    {4.07f, 0.45f, 0.45f},
                                                    {5.2f, 0.4f, 0.3f},
                                                    {6.8f, 0.3f, 0.2f},
                                                    {8.9f, 0.2f, 0.15f}}};
  ring(samples, tone, rate, partials);
  for (size_t i = 0; i < samples.size(); ++i) samples[i] += noise(random) * tone.color * ringing(i / rate, 0.03f);
}

// Wood or stone: a short, dull ring with a knock at its start.
void knock(std::span<float> samples, const Tone& tone, float rate, Random& random) {
  static constexpr std::array<Partial, 4> partials{
    {{1, 1, 1}, {1.58f, 0.5f, 0.7f}, {2.37f, 0.35f, 0.5f}, {3.6f, 0.2f, 0.3f}}};
  ring(samples, tone, rate, partials);
  LowPass dull(tone.pitch * (2 + 6 * tone.color), rate);
  for (size_t i = 0; i < samples.size(); ++i) samples[i] += 0.8f * dull(noise(random)) * ringing(i / rate, 0.02f);
}

void drum(std::span<float> samples, const Tone& tone, float rate, Random& random) {
  float phase = 0;
  LowPass skin(300 + 3000 * tone.color, rate);
  for (size_t i = 0; i < samples.size(); ++i) {
    const float t = i / rate;
    phase += turn * tone.pitch * (1 + 1.2f * std::exp(-t / 0.02f)) / rate;
    samples[i] = std::sin(phase) * ringing(t, tone.length) + tone.color * skin(noise(random)) * ringing(t, 0.12f);
  }
  softenStart(samples, 0.001f, rate);
}

// A recorder: nearly a pure tone, with breath and a slow beginning quiver.
void pipe(std::span<float> samples, const Tone& tone, float rate, Random& random) {
  float phase = 0;
  LowPass breath(tone.pitch * 3, rate);
  for (size_t i = 0; i < samples.size(); ++i) {
    const float t = i / rate;
    const float quiver = 0.006f * std::min(t / 0.6f, 1.0f) * std::sin(turn * 4.8f * t);
    phase += turn * bent(tone, t) * (1 + quiver) / rate;
    const float voice = std::sin(phase) + 0.12f * std::sin(2 * phase) + 0.2f * tone.color * std::sin(3 * phase);
    samples[i] = (voice + 0.06f * breath(noise(random))) * swell(t, tone.length, 0.07f, 0.12f);
  }
}

// A low organ of slowly beating partials.
void drone(std::span<float> samples, const Tone& tone, float rate, Random& random) {
  const int partials = 3 + cut<int>(5 * tone.color);
  for (int p = 1; p <= partials; ++p) {
    const float beat = random.real(0.05f, 0.16f), start = random.real(0, turn);
    float phase = random.real(0, turn);
    for (size_t i = 0; i < samples.size(); ++i) {
      phase += turn * tone.pitch * p / rate;
      if (phase > turn) phase -= turn;
      samples[i] += std::sin(phase) / (p * p) * (0.65f + 0.35f * std::sin(turn * beat * (i / rate) + start));
    }
  }
  const float edge = tone.length * 0.3f;
  for (size_t i = 0; i < samples.size(); ++i) samples[i] *= swell(i / rate, tone.length, edge, edge);
}

// Wind, steam, a swung cloth: noise around a pitch.
void wind(std::span<float> samples, const Tone& tone, float rate, Random& random) {
  const float width = 1.2f - tone.color;
  Resonator first(tone.pitch, tone.pitch * width, rate), second = first;
  for (size_t i = 0; i < samples.size(); ++i) {
    if (tone.bend != 0 && i % 64 == 0) {
      const Resonator moved(bent(tone, i / rate), tone.pitch * width, rate);
      for (Resonator* r : {&first, &second}) r->a = moved.a, r->b = moved.b, r->gain = moved.gain;
    }
    samples[i] =
      4 * second(first(noise(random))) * swell(i / rate, tone.length, tone.length * 0.3f, tone.length * 0.6f);
  }
}

// A wood fire: few and uneven small cracks.
void crackle(std::span<float> samples, const Tone& tone, float rate, Random& random) {
  Resonator wood(tone.pitch, tone.pitch, rate);
  const float perSample = (2 + 20 * tone.color) / rate;
  for (size_t i = 0; i < samples.size(); ++i) {
    const float crack = random.real(0, 1) < perSample ? random.real(2, 12) * noise(random) : 0;
    samples[i] = wood(crack) * swell(i / rate, tone.length, 0.5f, 0.5f);
  }
}

constexpr Instrument instruments[] = {
  {"bubble", false, bubble}, {"pluck", false, pluck}, {"bell", false, bell},      {"chime", false, chime},
  {"clang", false, clang},   {"knock", false, knock}, {"drum", false, drum},      {"pipe", true, pipe},
  {"drone", true, drone},    {"wind", true, wind},    {"crackle", true, crackle},
};

}  // namespace

const Instrument* findInstrument(std::string_view name) {
  const auto found = std::ranges::find(instruments, name, &Instrument::name);
  return found == std::end(instruments) ? nullptr : found;
}

}  // namespace platform
