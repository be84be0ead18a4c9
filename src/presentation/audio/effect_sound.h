// A sound effect that comes from no place: once, at full volume.
#pragma once

#include <string_view>

void PlayEffectSound(std::string_view kSound, int iMostCopies = 1);  // dropped when so many play already
