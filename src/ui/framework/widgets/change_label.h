// The little "+3" or "-2" that appears beside a number that changed, and fades away.
#pragma once

#include "platform/widgets/label.h"

#include <cstdint>
#include <functional>

void ShowChange(platform::Label& kLabel, int64_t iChange);
// The same in the place of the number itself, while its row springs. The action writes the number again.
void ShowChangeInRow(platform::Label& kLabel, platform::SceneObject& kRow, int64_t iChange,
                     std::function<void()> kAtEnd);
void EndChangeInRow(platform::Label& kLabel, platform::SceneObject& kRow);  // white and at rest; no action
