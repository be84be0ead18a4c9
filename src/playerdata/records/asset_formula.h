// The formulas that the player has discovered, researched, or found slots of. The id of a unit formula is that of the
// unit type it makes, the id of an item formula that of the item.
//
// The counts go by entry, not by the discovered flag: a formula that was only researched counts as well.
#pragma once

#include "platform/ground/basics/ordered_map.h"
#include "playerdata/records/asset_base.h"

#include <cstdint>
#include <map>

namespace Protocol {
class MG_AssetFormula_Data;
}

class LC_Asset_Formula : public LC_AssetBase {
public:
  enum FormulaType : int { FT_UNIT = 200, FT_ITEM = 300 };
  enum DiscoverSlotMask : uint32_t { DSM_1 = 1, DSM_2 = 2, DSM_3 = 4, DSM_4 = 8, DSM_5 = 16 };
  BOOST_DESCRIBE_NESTED_ENUM(DiscoverSlotMask, DSM_1, DSM_2, DSM_3, DSM_4, DSM_5)

  struct DataEntry {
    int m_iFormulaID = 0;
    bool m_bDiscovered = false;
    int m_iResearchCount = 0;
    uint32_t m_uiDiscoverSlotMaskValue = 0;
  };
  using EntryMap = platform::OrderedMap<int, DataEntry>;

  void ReUse() override { m_kDataEntries.clear(); }  // the counts stay until the next recount
  void SaveAssetToPB(Protocol::MG_AssetFormula_Data& kPB) const;
  void LoadAssetFromPB(const Protocol::MG_AssetFormula_Data* kPB);

  void DiscoverFormula(int iFormulaID);
  bool IsDiscoverFormula(int iFormulaID) const;
  int GetFormulaResearchCount(int iFormulaID) const;
  void AddFormulaResearchCount(int iFormulaID, int iAddCount);
  bool GetFormulaDiscoverSlotMask(int iFormulaID, DiscoverSlotMask eMask) const;
  void SetFormulaDiscoverSlotMask(int iFormulaID, DiscoverSlotMask eMask);
  const DataEntry* GetDataEntry(int iFormulaID) const { return m_kDataEntries.find(iFormulaID); }
  const DataEntry* GetFormulaEntry(int iID) const { return GetDataEntry(iID); }
  const EntryMap& GetAllData() const { return m_kDataEntries; }

  int GetDiscoveredFormulaCount_Item() const { return m_iDiscoveredFormulaCount_Item; }
  int GetDiscoveredFormulaCount_Unit() const { return m_iDiscoveredFormulaCount_Unit; }
  int GetDiscoveredFormulaCountByRaceType(int iRaceType) const;
  int GetDiscoveredFormulaCountByRank_Unit(int iRank) const;
  int GetDiscoveredFormulaCountByRank_Item(int iRank) const;
  int GetFormulaCountByRaceType(int iRaceType) const;  // of all formulas that there are

private:
  using CountMap = std::map<int, int>;
  DataEntry& _findOrCreateDataEntry(int iFormulaID);
  void _computeDiscoverdFormulaCount();

  EntryMap m_kDataEntries;
  int m_iDiscoveredFormulaCount_Item = 0, m_iDiscoveredFormulaCount_Unit = 0;
  CountMap m_kDiscoveredFormulaRaceMap, m_kDiscoveredFormulaRankMap_Unit, m_kDiscoveredFormulaRankMap_Item;
  mutable CountMap m_kFormulaCountMap;  // counted when first asked for

  BOOST_DESCRIBE_CLASS(LC_Asset_Formula, (LC_AssetBase),
                       (DiscoverFormula, IsDiscoverFormula, GetFormulaResearchCount, AddFormulaResearchCount,
                        GetFormulaDiscoverSlotMask, SetFormulaDiscoverSlotMask, GetDiscoveredFormulaCount_Item,
                        GetDiscoveredFormulaCount_Unit, GetDiscoveredFormulaCountByRaceType,
                        GetDiscoveredFormulaCountByRank_Unit, GetDiscoveredFormulaCountByRank_Item,
                        GetFormulaCountByRaceType),
                       (), ())
};
