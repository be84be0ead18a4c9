// A collider as it stands in the world, and the room that it takes among others.
#pragma once

#include "platform/battlefield/solid.h"

namespace platform {

class Collider;
Solid solidOf(const Collider&);          // as it stands now; not for terrain

// The room that a unit takes on the ground plane. Units are round to each other, whatever their shape.
struct Room { float x = 0, z = 0, radius = 0, low = 0, high = 0; };
Room roomOf(const Solid&);

}  // namespace platform
