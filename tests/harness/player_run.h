// A player without screens, scenes or battles: the game's clock, a small set of tables, and the player's records as
// they are after a new game. Tests change the tables before the run sees them. With the whole game's package the tables
// are the real ones, and so are the tutorials and the achievements.
#pragma once

#include "core/tables/game_data.h"
#include "harness/test_run.h"
#include "playerdata/records/asset_manager.h"

#include <functional>

// Units 111001 (a root, at most 30 of them at level 1) and 111102 (researched from it), food 211002, element 221001,
// circle 231001, the failures 211001 to 214001, item formulas for them, all prices, two heroes, two areas and what
// hangs on them. Where the player's rules ask for a row by number, it is there.
std::shared_ptr<LC_DBManager> SmallTables();

class PlayerRun : public TestRun {
public:
  explicit PlayerRun(const std::function<void(LC_DBManager&)>& kChange = {}, TestSetup kSetup = {});
  LC_AssetManager& player;
  std::string SavedState() const;  // all of it, as a save file holds it
};
