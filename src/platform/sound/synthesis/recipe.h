// Sounds as short texts. A recipe says which instrument plays which notes when; the build renders it once.
//
//   <sound length="0.5" volume="0.7">
//     <bubble note="A4" length="0.12" bend="9"/>
//     <bubble note="C5" length="0.1" bend="7" at="0.15"/>
//   </sound>
//
// Times `at` and `step` are in beats (a second unless the recipe sets `beat`), lengths in seconds. An instrument has
// one `note`, or `notes`: one a step, "." a rest, "-" goes on, "+" joins a chord, "|" is only for the eye.
//
//   <sound length="128" channels="2" beat="0.9" room="0.4">
//     <phrase name="Theme">
//       <pluck step="0.5" length="3" notes="D3 A3 D4 F4 | C3 G3 C4 E4"/>
//     </phrase>
//     <play phrase="Theme" at="0" times="4" every="4"/>
//     <play phrase="Theme" at="16" transpose="5"/>
//   </sound>
#pragma once

#include "platform/ground/description/element.h"

#include <string>
#include <string_view>
#include <vector>

namespace platform {

struct RenderedSound {
  int rate = 44100, channels = 1;
  std::vector<float> samples;  // -1..1, channels in turn
};

// Throws std::runtime_error with one clear line when the recipe cannot be read.
RenderedSound renderRecipe(std::string_view xml);
RenderedSound renderRecipe(const Element& sound);

// Ogg Vorbis for a path that ends so, else a 16-bit WAV file. False when it cannot be written.
bool writeSound(const std::string& path, const RenderedSound&);

}  // namespace platform
