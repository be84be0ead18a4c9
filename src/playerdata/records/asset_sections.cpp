/*
 * Builds a constant table that ties each record of the player to its field in the saved state and
 * to its reply key. Code that walks the table can save, load or reset a record through plain
 * function pointers without knowing its type.
 */
#include "playerdata/records/asset_sections.h"

#include "online/protocol/message_values.h"
#include "online/protocol/player_state.pb.h"
#include "playerdata/records/asset_manager.h"

namespace {

using State = Protocol::MG_Assets_Data;

// The member pointers are template arguments, so the lambdas capture nothing and convert to the
// function pointers that AssetSection holds.
template<auto RECORD, auto GET, auto HAS, auto MUTABLE> constexpr AssetSection Row(std::string_view kReplyKey) {
  using Section = std::remove_pointer_t<decltype((std::declval<State&>().*MUTABLE)())>;
  // The values fill AssetSection by position and must follow the order of its fields.
  return {
    kReplyKey,
    [](LC_AssetManager& kPlayer) -> LC_AssetBase& { return kPlayer.*RECORD; },
    [](const State& kState) { return (kState.*HAS)(); },
    [](const LC_AssetManager& kPlayer, State& kState) { (kPlayer.*RECORD).SaveAssetToPB(*(kState.*MUTABLE)()); },
    [](LC_AssetManager& kPlayer, const State* kState) {
      (kPlayer.*RECORD).LoadAssetFromPB(kState && (kState->*HAS)() ? &(kState->*GET)() : nullptr);
    },
    [](LC_AssetManager& kPlayer, std::span<const uint8_t> kBytes) {
      // The bytes are parsed into a message of their own first, so the record is not touched
      // before they have proved readable.
      const auto kSection = NW_Helper::DeserializeProtocol<Section>(kBytes);
      if (kSection) (kPlayer.*RECORD).LoadAssetFromPB(kSection.get());
      return kSection != nullptr;
    },
  };
}
// Pastes the field name into the has_ and mutable_ accessors that Protocol Buffers generates, so
// it must be spelled as they are.
#define SECTION(record, field, key) \
  Row<&LC_AssetManager::record, &State::field, &State::has_##field, &State::mutable_##field>(key)

constexpr AssetSection SECTIONS[] = {
  SECTION(m_kAsset_Cash, assetcash, "asset_cash"),
  SECTION(m_kAsset_Formula, assetformula, "asset_formula"),
  SECTION(m_kAsset_Unit, assetunits, "asset_units"),
  SECTION(m_kAsset_ItemPack, assetitempack, "asset_itempack"),
  SECTION(m_kAsset_Troop, assettroop, "asset_troop"),
  SECTION(m_kAsset_WorldArea, assetworldarea, "asset_worldarea"),
  SECTION(m_kAsset_Market, assetmarket, "asset_market"),
  SECTION(m_kAsset_SecretShop, assetsecretshop, "asset_secretshop"),
  SECTION(m_kAsset_MiniGame, assetminigame, "asset_minigame"),
  SECTION(m_kAsset_Hero, assethero, "asset_hero"),
  SECTION(m_kAsset_Respawn, assetrespawn, "asset_respawn"),
  SECTION(m_kAsset_Tutorial, assettutorial, "asset_tutorial"),
  SECTION(m_kAsset_Achivement, assetachivement, "asset_achivement"),
  SECTION(m_kAsset_Challenge, assetchallenge, "asset_challenge"),
  SECTION(m_kAsset_Notify, assetnotify, "asset_notify"),
  SECTION(m_kAsset_Advertisement, assetadvertisement, "asset_advertisement"),
};

}  // namespace

// The table has static storage, so the span stays valid for the whole run.
std::span<const AssetSection> AssetSections() { return SECTIONS; }
