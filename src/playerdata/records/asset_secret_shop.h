// The secret shop's offers. They come only from the save or from the game server.
#pragma once

#include "platform/ground/basics/ordered_map.h"
#include "playerdata/records/asset_base.h"

#include <cstdint>

namespace Protocol {
class MG_AssetSecretShop_Data;
}

class LC_Asset_SecretShop : public LC_AssetBase {
public:
  struct DataEntry {
    int m_iItemTypeID = 0;
    uint32_t m_uiItemCount = 0, m_uiPrice = 0;
  };
  using EntryMap = platform::OrderedMap<int, DataEntry>;

  void ReUse() override { *this = {}; }
  void SaveAssetToPB(Protocol::MG_AssetSecretShop_Data& kPB) const;
  void LoadAssetFromPB(const Protocol::MG_AssetSecretShop_Data* kPB);

  const EntryMap& GetAllEntries() const { return m_kDataEntries; }
  const DataEntry* GetShopEntry(int iItemTypeID) const { return m_kDataEntries.find(iItemTypeID); }
  void AddShopEntry(int iItemTypeID, uint32_t uiItemCount, uint32_t uiPrice);
  void ReduceShopEntry(int iItemTypeID);  // by one; the last one takes the offer with it

private:
  EntryMap m_kDataEntries;
  uint32_t m_uiLastRefreshDay = 0;
  BOOST_DESCRIBE_CLASS(LC_Asset_SecretShop, (LC_AssetBase), (AddShopEntry, ReduceShopEntry), (), ())
};
