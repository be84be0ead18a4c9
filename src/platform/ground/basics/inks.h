// The game's colours by name. Wherever a file wants a colour it may name an ink, alone or with an alpha: "sepia",
// "shade 0.5".
#pragma once

#include "platform/ground/basics/mathematics.h"

#include <optional>
#include <string_view>

namespace platform {

std::optional<Color> inkNamed(std::string_view name);

// An ink with or without an alpha, #RRGGBB or #RRGGBBAA; none for anything else.
std::optional<Color> colorWritten(std::string_view text);

}  // namespace platform
