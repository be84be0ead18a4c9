// What scenes and templates say that the platform cannot judge: the units, skill effects, filters, projectiles, clips,
// effects, sounds and scripts that their components name exist, a skill's settings fit its class, and a battle lists
// its map objects. Needs the game's tables.
#pragma once

#include "platform/ground/description/fault_place.h"

namespace platform {
class Component;
}

void CheckComponent(const platform::Component& kComponent, const platform::TellFieldFault& Tell);
