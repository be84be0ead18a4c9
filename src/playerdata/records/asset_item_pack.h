// The items that the player owns: one count for each item type.
#pragma once

#include "platform/ground/basics/ordered_map.h"
#include "playerdata/records/asset_base.h"

namespace Protocol {
class MG_AssetItemPack_Data;
}

class LC_Asset_ItemPack : public LC_AssetBase {
public:
  struct DataEntry {
    int m_iItemTypeID = 0, m_iItemCount = 0;
  };
  using EntryMap = platform::OrderedMap<int, DataEntry>;

  void ReUse() override { m_kDataEntries.clear(); }
  void SaveAssetToPB(Protocol::MG_AssetItemPack_Data& kPB) const;
  void LoadAssetFromPB(const Protocol::MG_AssetItemPack_Data* kPB);

  const EntryMap& GetDataEntries() const { return m_kDataEntries; }
  EntryMap Clone() const { return m_kDataEntries; }
  const DataEntry* GetItemEntry(int iItemTypeID) const { return m_kDataEntries.find(iItemTypeID); }
  int GetItemCount(int iItemTypeID) const;
  int GetTypeOfItemCount(int iItemFilterType) const;        // of all items of one kind
  void AddItem(int iItemTypeID, int iAddCount);             // a count below 0 is ignored
  bool ReduceItemCount(int iItemTypeID, int iReduceCount);  // all of them or none

private:
  EntryMap m_kDataEntries;
  BOOST_DESCRIBE_CLASS(LC_Asset_ItemPack, (LC_AssetBase), (GetItemCount, GetTypeOfItemCount, AddItem, ReduceItemCount),
                       (), ())
};
