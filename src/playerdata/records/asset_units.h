// The units that the player owns, one entry for each unit type: how many there are, what the type has learnt and
// eaten. Experience is never deducted; levels rise by themselves at the totals of the level tables. The number of units
// is capped by the capacity level. An entry stays when its count falls to 0.
#pragma once

#include "core/shared/shared_rules.h"
#include "platform/ground/basics/ordered_map.h"
#include "playerdata/records/asset_base.h"

#include <cstdint>
#include <vector>

namespace Protocol {
class MG_AssetUnits_Data;
}

class LC_Asset_Units : public LC_AssetBase {
public:
  struct DataEntry {
    int m_iUnitTypeID = 0;
    int m_iUnitAttributeEXP = 0, m_iUnitCapacityEXP = 0;
    int m_iUnitAttributeLevel = 1, m_iUnitCapacityLevel = 1;
    uint32_t m_uiUnitCount = 0;
    int m_iUnitMorale = LC_Helper::UNIT_MORALE_MAX_VALUE / 2;
    platform::OrderedMap<int, int> m_kUnitDynamicAttributes;  // attribute type to the sum of its changes
    platform::OrderedMap<int, int> m_kUsedFoodItemRecord;     // food item type to the number eaten
    int GetUnitAdditionAttribute(int iAttributeType) const;
  };
  using EntryMap = platform::OrderedMap<int, DataEntry>;

  void ReUse() override { *this = {}; }
  void SaveAssetToPB(Protocol::MG_AssetUnits_Data& kPB) const;
  void LoadAssetFromPB(const Protocol::MG_AssetUnits_Data* kPB);

  const DataEntry* GetUnitEntry(int iUnitTypeID) const { return m_kDataEntries.find(iUnitTypeID); }
  const DataEntry& GetUnitEntryOrDefault(int iUnitTypeID) const;  // never owned: a new one, without its id
  uint32_t GetUnitCount(int iUnitTypeID) const;
  const EntryMap& GetAllData() const { return m_kDataEntries; }
  EntryMap Clone() const { return m_kDataEntries; }
  int GetMaxAttributeUnitCount() const { return static_cast<int>(m_kMaxAttributeUnitList.size()); }
  int GetUnitUsedFoodItemCount(int iUnitTypeID, int iItemTypeID) const;

  // Each gives what was really changed.
  int AddUnitAttributeEXP(int iUnitTypeID, int iEXP);
  int AddUnitCapacityEXP(int iUnitTypeID, int iEXP);
  int AddUnitDynamicAttribute(int iUnitTypeID, int iAttributeType, int iValue);     // up to the ceiling
  int ReduceUnitDynamicAttribute(int iUnitTypeID, int iAttributeType, int iValue);  // down to 1
  int ChangeUnitMorale(int iUnitTypeID, int iChange);

  void AddUnitUsedFoodItemCount(int iUnitTypeID, int iItemTypeID, int iCount);
  void AddUnitCount(int iUnitTypeID, uint32_t uiCount);         // up to the capacity
  uint32_t ReduceUnitCount(int iUnitTypeID, uint32_t uiCount);  // what is left

private:
  DataEntry& _findOrCreateUnitEntry(int iUnitTypeID);
  void _recomputeUnitAttribute(int iUnitTypeID);
  bool _isMaxUnitAttribute(int iUnitTypeID) const;

  EntryMap m_kDataEntries;
  std::vector<int> m_kMaxAttributeUnitList;  // types once seen with all attributes at their best

  BOOST_DESCRIBE_CLASS(LC_Asset_Units, (LC_AssetBase),
                       (GetUnitCount, AddUnitCount, ReduceUnitCount, ChangeUnitMorale, AddUnitAttributeEXP,
                        AddUnitCapacityEXP, AddUnitDynamicAttribute, ReduceUnitDynamicAttribute,
                        GetUnitUsedFoodItemCount, AddUnitUsedFoodItemCount, GetMaxAttributeUnitCount),
                       (), ())
};
