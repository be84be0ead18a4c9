// The player's troop: where each unit type stands on a grid of 5 x 5 cells, its marshal group, and the troop's strength
// score MC, now and at its highest. A unit type covers all cells of its shape, and a cell holds one type at the most.
#pragma once

#include "core/shared/shared_rules.h"
#include "platform/ground/basics/ordered_map.h"
#include "playerdata/records/asset_base.h"

#include <cstdint>
#include <vector>

namespace Protocol {
class MG_AssetTroop_Data;
}

class LC_Asset_Troop : public LC_AssetBase {
public:
  struct Cell {
    int x = 0, y = 0;
    bool operator==(const Cell&) const = default;
  };

  void ReUse() override { *this = {}; }
  void SaveAssetToPB(Protocol::MG_AssetTroop_Data& kPB) const;
  void LoadAssetFromPB(const Protocol::MG_AssetTroop_Data* kPB);

  int GetGridData(int x, int y) const { return IsValidGridIndex(x, y) ? m_kTroopGridDatas[x][y] : 0; }
  static bool IsValidGridIndex(int x, int y) {
    return x >= 0 && x < LC_Helper::UNIT_TROOP_GRID_SIZE_X && y >= 0 && y < LC_Helper::UNIT_TROOP_GRID_SIZE_Y;
  }
  // The cells inside the grid that a shape covers from its anchor: bit n stands for column n mod 4, row n div 4.
  static void ComputOverlappedGridIndices(int iAnchorX, int iAnchorY, uint32_t uiShape, std::vector<Cell>& kCells);

  void AddUnitToTroop(int iAnchorX, int iAnchorY, int iUnitTypeID);  // whom it touches leaves the troop
  void RemoveUnitFromTroop(int iUnitTypeID);
  bool HaveUnitTypeID(int iUnitTypeID) const;
  int GetTroopCount() const;  // of different unit types
  uint32_t GetUnitCountInTroop() const;
  void GetAllTroopUnitTypeIDList(std::vector<int>& kList) const;  // column after column, each type once

  void SetTroopMarshalType(int iUnitTypeID, int iMarshalType);  // 0 and below: none
  int GetTroopMarshalType(int iUnitTypeID) const;
  std::vector<int> GetTroopUnitTypeIDListByMarshalType(int iMarshalType) const;

  int GetMaxMC() const { return m_iMaxMC; }
  int GetCurrentMC() const { return m_iCurrentMC; }
  void StandAlone_RecomputeMaxMC();

private:
  void _setGridData(int x, int y, int iValue) {
    if (IsValidGridIndex(x, y)) m_kTroopGridDatas[x][y] = iValue;
  }

  int m_kTroopGridDatas[LC_Helper::UNIT_TROOP_GRID_SIZE_X][LC_Helper::UNIT_TROOP_GRID_SIZE_Y] = {};
  int m_iMaxMC = 0;
  int m_iCurrentMC = 0;
  platform::OrderedMap<int, int> m_kTroopMarshalTypeData;

  BOOST_DESCRIBE_CLASS(LC_Asset_Troop, (LC_AssetBase),
                       (GetGridData, IsValidGridIndex, AddUnitToTroop, RemoveUnitFromTroop, HaveUnitTypeID,
                        GetTroopCount, GetUnitCountInTroop, GetAllTroopUnitTypeIDList, SetTroopMarshalType,
                        GetTroopMarshalType, GetTroopUnitTypeIDListByMarshalType, GetMaxMC, GetCurrentMC),
                       (), ())
};
