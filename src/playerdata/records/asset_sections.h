// The sixteen sections of the player's state, in the order in which they are saved and loaded: which record each one
// belongs to, and under which key the game server sends it.
#pragma once

#include <cstdint>
#include <span>
#include <string_view>

class LC_AssetManager;
class LC_AssetBase;
namespace Protocol {
class MG_Assets_Data;
}

struct AssetSection {
  std::string_view kReplyKey;  // "asset_cash"
  LC_AssetBase& (*Record)(LC_AssetManager&);
  bool (*IsIn)(const Protocol::MG_Assets_Data&);
  void (*Save)(const LC_AssetManager&, Protocol::MG_Assets_Data&);  // the section is there afterwards, even if empty
  void (*Load)(LC_AssetManager&, const Protocol::MG_Assets_Data*);  // an absent section resets the record
  bool (*LoadValue)(LC_AssetManager&, std::span<const uint8_t>);    // one section alone; changes nothing if damaged
};
std::span<const AssetSection> AssetSections();
