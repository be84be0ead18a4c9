// Tests that the units' and heroes' skills, their projectiles and the tables fit together: what a cell promises is
// there, and whatever a key or a projectile names exists. A fault says where it lies:
//
//   Unit_111001, Charge: there is no skill effect 20019999
//
// Needs a run with the game's package.
#pragma once

#include <string>
#include <vector>

class LC_DBManager;

std::vector<std::string> CheckSkillContent(const LC_DBManager& kTables);
