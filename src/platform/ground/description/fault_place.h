// For telling what is wrong with an authored file, and where.
#pragma once

#include "platform/ground/description/element.h"

namespace platform {

// "Units/Creature.xml:12" for an element of this packaged file. Reads the file again to count its lines.
std::string placeOf(Element, std::string_view path);

using TellFieldFault = std::function<void(std::string_view field, const std::string& what)>;

}  // namespace platform
