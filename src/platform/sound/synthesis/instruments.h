// What a sound recipe can play. Each instrument writes one tone into a row of samples; struck ones ring out over the
// tone's length, held ones last as long.
#pragma once

#include "platform/ground/basics/random.h"

#include <span>
#include <string_view>

namespace platform {

struct Tone {
  float pitch = 440;   // hertz
  float length = 1;    // seconds
  float color = 0.5f;  // 0 dark and soft, 1 bright and hard
  float bend = 0;      // semitones gone at the end
};

struct Instrument {
  std::string_view name;
  bool held;  // lasts while the note does; others ring out
  void (*play)(std::span<float> samples, const Tone&, float rate, Random&);
};
const Instrument* findInstrument(std::string_view name);

}  // namespace platform
