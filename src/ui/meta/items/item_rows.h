// What the item screens ask of the item table and the player's pack.
#pragma once

#include "core/tables/economy_tables.h"
#include "platform/widgets/visuals.h"

#include <functional>
#include <vector>

using ItemRow = CF_ItemConfig::DataEntry;

// A missing row is logged with these words and the id.
const ItemRow* FindItemRow(int iItemTypeID, std::string_view kComplaint = "Can't find item config ");
std::vector<int> ItemsByRank(const std::function<bool(const ItemRow&)>& kIsListed);  // equal ranks by id
std::vector<int> OwnedItemsByRank(int iItemType);
int OwnedItemCount(int iItemTypeID);
platform::SpriteRef UnknownItemIcon();
