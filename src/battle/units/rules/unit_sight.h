// Whom the fog hides from the player. Nothing may be shown at such a unit's place that would give it away.
#pragma once

class LC_Actor_Unit;

namespace LC_Helper {

bool IsHiddenByFog(const LC_Actor_Unit& kUnit);  // now, not as of its last update; never a friend

}  // namespace LC_Helper
