// Reads a terrain of square tiles, each 2 units wide, from an XML text of the pools. No land of the game is laid out
// so.
//
//   <terrain>
//     <globalConfig><value name="Width">2</value><value name="Height">1</value></globalConfig>
//     <cellConfig>
//       <cell index="1,0" ResID="3" Rot="1" Height="0" Path="64">
//         <decoration><item res="7" pos="0 0 0" rot="0 90 0" size="1 1 1"/></decoration>
//       </cell>
//     </cellConfig>
//   </terrain>
//
// Columns run along x, rows along z. Directions count clockwise from +z, 0 to 7.
#pragma once

#include "platform/ground/basics/mathematics.h"

#include <cstdint>
#include <string_view>
#include <vector>

namespace platform {
class Element;
}

struct UT_TerrainDecorationData {
  int m_iResID = 0;
  platform::Vec3 m_kPosition, m_kRotation, m_kScale{1, 1, 1};

  void ReUse() { *this = {}; }
  void Clone(const UT_TerrainDecorationData& kOther) { *this = kOther; }
};

struct UT_TerrainCellData {
  int m_iCellResID = 0;
  int m_iCellHeight = 0;
  int m_iCellRotate = 0;      // quarter turns
  uint32_t m_uiPathData = 0;  // a bit for each direction in which it can be left
  std::vector<UT_TerrainDecorationData> m_kDecorationList;

  void ReUse() { *this = {}; }
  bool IsPatheble() const { return m_uiPathData != 0; }
  void SetPathData(int iDir, bool bOpen);
  bool GetPathData(int iDir) const;
};

class UT_TerrainData {
public:
  bool Init(int iWidth, int iHeight);
  bool LoadTerrainData(std::string_view kFileName);
  void SaveTerrainData(std::string_view kFileName) const;  // the game cannot: it only logs
  void ReUse() {}

  UT_TerrainCellData* GetTerrainCell(int iColumn, int iRow);  // none outside the grid
  const UT_TerrainCellData* GetTerrainCell(int iColumn, int iRow) const;
  platform::Vec3 GetTerrainCellPos(int iColumn, int iRow) const;
  platform::Quat GetTerrainCellRot(int iColumn, int iRow) const;
  int ComputeCellToPosNeighbour(int iColumn, int iRow, platform::Vec3 kPosition) const;  // in whole cells

  static int GetTerrainNeighbourDir(int iOffsetX, int iOffsetZ);  // -1: no neighbour
  // The offsets along x and z, and the opposite direction.
  static platform::Vec3 GetTerrainNeighbourOffset(int iCellX, int iCellZ, int iDir);
  static platform::Vec3 GetPathIndicatorPos(int iDir);  // within its cell
  static platform::Quat GetPathIndicatorRot(int iDir);

private:
  void _readCell(const platform::Element& kElement);

  int m_iTerrain_Width = 0, m_iTerrain_Height = 0;
  std::vector<UT_TerrainCellData> m_akTerrainData;  // column after column
};
