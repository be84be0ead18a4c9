// Tests every rule within and between the authored tables. A fault names the file, the line and the column:
//
//   UnitConfig.csv:17: row 111104, _iRank: 12 is not from 1 to 9
//
// Needs a run with the game's package, for the icons, unit templates and sounds that the tables name.
#pragma once

#include "core/tables/table_file.h"

#include <filesystem>
#include <map>
#include <string>
#include <vector>

using TableFiles = std::map<std::string, TableFile, std::less<>>;  // by table: "UnitConfig"

TableFiles ReadTableFiles(const std::filesystem::path& kFolder);
std::vector<std::string> CheckTables(const TableFiles& kFiles);
