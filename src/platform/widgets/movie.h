// Films that fill the screen, in real time, late pictures dropped. The frame loop goes on meanwhile, but nothing under
// the film can be pressed.
//
//   co_await playMovie("NORVALE.mp4", 0.5f);
#pragma once

#include "platform/ground/objects/routine.h"

#include <string>

namespace platform {

enum class MovieEnd { Played, Skipped, Failed };

// volume: 0..1, of the film's sound. tapEnds: a tap skips the rest, but not the second one of a double click that began
// the film. end, if given, outlives the routine.
Routine playMovie(std::string packagedPath, float volume, bool tapEnds = false, MovieEnd* end = nullptr);

}  // namespace platform
