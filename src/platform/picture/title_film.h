// The film before the game: a circle of signs is drawn in ink, and a title is written into it. The build draws it once
// from a recipe:
//
//   <film title="NORVALE" signs="☉☽☿♀♂♃♄" length="6">
//     <sound length="6" channels="2"> ... </sound>
//   </film>
#pragma once

#include <string>

namespace platform {

// Throws std::runtime_error with one clear line when that fails. Needs a run that draws off screen.
void makeTitleFilm(const std::string& recipePath, const std::string& filmPath);

}  // namespace platform
