// What is heard, also without a sound device.
#pragma once

#include <string_view>

int sounding(std::string_view effect);  // copies of its sound that play now
