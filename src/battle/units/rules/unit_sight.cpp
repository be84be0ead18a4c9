#include "battle/units/rules/unit_sight.h"

#include "battle/units/actor/actor.h"
#include "battle/units/fog/fog_of_war.h"

bool LC_Helper::IsHiddenByFog(const LC_Actor_Unit& kUnit) {
  return !IsInFactionGroup(kUnit.FactionType(), FGT_FRIEND) && FogOfWar::Hides(kUnit.Position());
}
