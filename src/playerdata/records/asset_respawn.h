// The wounded: units that fell in a battle that was won and wait for their cure, at most 100 of them together.
#pragma once

#include "platform/ground/basics/ordered_map.h"
#include "playerdata/records/asset_base.h"

#include <vector>

namespace Protocol {
class MG_AssetRespawn_Data;
}

class LC_Asset_Respawn : public LC_AssetBase {
public:
  static constexpr int MOST_WOUNDED = 100;
  struct DataEntry {
    int m_iUnitTypeID = 0, m_iUnitCount = 0;
  };

  void ReUse() override { *this = {}; }
  void SaveAssetToPB(Protocol::MG_AssetRespawn_Data& kPB) const;
  void LoadAssetFromPB(const Protocol::MG_AssetRespawn_Data* kPB);

  std::vector<int> GetAllUnitTypeIDList() const;
  const DataEntry* GetDataEntry(int iUnitTypeID) const { return m_kDataEntries.find(iUnitTypeID); }
  int AddRespawnCount(int iUnitTypeID, int iCount);  // how many were taken in
  void ReduceRespawnCount(int iUnitTypeID, int iCount);
  int GetCurrentUnitCount() const { return m_iCurrentUnitsCount; }

private:
  void _computeUnitsCount();
  platform::OrderedMap<int, DataEntry> m_kDataEntries;
  int m_iCurrentUnitsCount = 0;
  BOOST_DESCRIBE_CLASS(LC_Asset_Respawn, (LC_AssetBase),
                       (GetAllUnitTypeIDList, AddRespawnCount, ReduceRespawnCount, GetCurrentUnitCount), (), ())
};
