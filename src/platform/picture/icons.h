// Silhouettes by name: the second source of marks beside the fonts. The build puts those that the content names into
// the package, each as one outline. Any thread may read and draw them.
#pragma once

#include "platform/picture/ink.h"

#include <string>
#include <string_view>

namespace platform {

constexpr std::string_view iconFolder = "Icons";  // in the package
constexpr std::string_view iconEnding = ".svg";

std::string iconOutline(std::string_view name);  // empty where the package has none of this name

// The mark's outline, as large as the room allows, in the middle of it.
Scribe::Cover drawIcon(const Mark&, int width, int height, Vec2 middle, Vec2 room);

}  // namespace platform
