// What the lands do by themselves as world time passes: loyal ones produce, and now and then one rises. All of it
// follows from the times in the player's record, so one tick catches up with any absence. Rebellions also end here.
#pragma once

#include "core/tables/economy_tables.h"
#include "playerdata/records/asset_world_area.h"

namespace WorldTick {

using Area = LC_Asset_WorldArea::DataEntry;

void Run();               // starts one rebellion at most
void Rebel(Area& kArea);  // as strong as suits the player's troop
void SetRebels(Area& kArea, const CF_RebelDifficultConfig::DataEntry& kRebels);
void Liberate(Area& kArea);  // its rebels are beaten

}  // namespace WorldTick
