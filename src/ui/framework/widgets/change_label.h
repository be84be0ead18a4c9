// The little "+3" or "-2" that appears beside a number that changed, and fades away.
#pragma once

#include "platform/widgets/label.h"

#include <cstdint>

void ShowChange(platform::Label& kLabel, int64_t iChange);
