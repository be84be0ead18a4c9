// The packaged game data as bytes. It names every table and column, and ends with a check sum: data that is damaged
// or made for other columns is refused whole.
#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

class LC_DBManager;

std::vector<uint8_t> WriteGameData(LC_DBManager& kTables);
std::shared_ptr<LC_DBManager> ReadGameData(std::span<const uint8_t> kBytes);  // none when refused
