#include "battle/units/movement/field_rules.h"

#include "core/shared/shared_rules.h"
#include "platform/battlefield/path_grid.h"
#include "platform/battlefield/physics.h"
#include "platform/battlefield/walker.h"
#include "platform/ground/system/run.h"
#include "presentation/render_helper.h"

using namespace RD_Helper;

void SetFieldRules(platform::PathGrid* kPathGrid) {
  constexpr unsigned GROUND = MaskOf(SL_TERRAIN), DECORATION = MaskOf(SL_TERRAIN_DECORATION);
  constexpr unsigned WALLS = MaskOf(SL_STATIC_OBSTACLES) | MaskOf(SL_TERRAIN_OBSTACLES);
  platform::single<platform::Physics>().setRules(
    GROUND, {// layer, begins contacts with, is stopped by, is kept apart
             {SL_UNITS, GROUND | DECORATION | MaskOf(SL_DEADZONE), GROUND | WALLS, true},
             {SL_PROJECTILE, GROUND | DECORATION | MaskOf(SL_UNITS) | MaskOf(SL_STATIC_OBSTACLES), 0, false},
             {SL_DROPCONTENT, GROUND, GROUND | WALLS, false}});
  platform::setGroundHeight(RD_Helper::GetTerrainHeightFromScene);
  // Nothing stops those in the air, and no way leads through a dead zone.
  if (kPathGrid)
    kPathGrid->obstacles(WALLS | MaskOf(SL_DEADZONE),
                         LC_Helper::UMM_GROUND | LC_Helper::UMM_UNDERGROUND | LC_Helper::UMM_INVISIBLE);
}
