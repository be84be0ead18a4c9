// The three attribute tables, which nobody writes by hand: they are made of UnitConfig.csv and the few numbers of
// "Data/UnitAttributeConfig". Needs a run with the game's package.
#pragma once

#include <filesystem>

// All of them or none: the folder then keeps what it had, and the game's log tells why.
bool GenerateUnitTables(const std::filesystem::path& kFolder);
