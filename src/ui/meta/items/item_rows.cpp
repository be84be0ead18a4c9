/*
 * Answers questions about items by walking the config table and asking the player's pack, with
 * nothing cached between calls.
 */
#include "ui/meta/items/item_rows.h"

#include "core/tables/game_data.h"
#include "playerdata/records/asset_manager.h"
#include "ui/framework/sprite_manager.h"

#include <algorithm>

const ItemRow* FindItemRow(int iItemTypeID, std::string_view kComplaint) {
  return Tables().m_kCSVItemConfig.NeedEntry(iItemTypeID, kComplaint);
}

std::vector<int> ItemsByRank(const std::function<bool(const ItemRow&)>& kIsListed) {
  std::vector<std::pair<int, int>> kRanked;
  for (const ItemRow& kItem : Tables().m_kCSVItemConfig)
    if (kIsListed(kItem)) kRanked.emplace_back(kItem._iRank, kItem._iID);
  // Pairs compare by rank first, then by id: (2,7), (1,9), (2,3) come out as ids 9, 3, 7.
  std::ranges::sort(kRanked);
  std::vector<int> kIDs;
  for (const auto& [iRank, iID] : kRanked) kIDs.push_back(iID);
  return kIDs;
}

std::vector<int> OwnedItemsByRank(int iItemType) {
  // Walks the whole table and asks the pack only for rows of the wanted type.
  return ItemsByRank(
    [=](const ItemRow& kItem) { return kItem._iItemType == iItemType && OwnedItemCount(kItem._iID) > 0; });
}

int OwnedItemCount(int iItemTypeID) { return Player().m_kAsset_ItemPack.GetItemCount(iItemTypeID); }

platform::SpriteRef UnknownItemIcon() {
  return UI_SpriteManager::Instance()->LoadAtlasSprite("ItemIcon", "Item_Unknow");
}
