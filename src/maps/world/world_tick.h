// What the lands do by themselves as world time passes: loyal ones produce, and now and then one rises. All of it
// follows from the times in the player's record, so one tick catches up with any absence.
#pragma once

#include "playerdata/records/asset_world_area.h"

namespace WorldTick {

void Run();                                        // starts one rebellion at most
void Rebel(LC_Asset_WorldArea::DataEntry& kArea);  // as strong as suits the player's troop

}  // namespace WorldTick
