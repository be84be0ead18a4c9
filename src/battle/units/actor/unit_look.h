#pragma once

#include "battle/units/actor/actor.h"
#include "presentation/models/avatar.h"

// The unit has a model, and the fog does not hide it.
inline bool IsLookShown(const LC_Actor_Unit& kUnit) { return kUnit.GetAvatar() && kUnit.GetAvatar()->IsVisible(); }
