// What is heard, also without a sound device.
#pragma once

#include <string>

int sounding(const std::string& effect);  // copies of its sound that play now
