/*
 * Turns a terrain text into a flat grid of cells and answers where a cell lies, how it is turned
 * and which way its neighbours are. LoadTerrainData fetches the XML from the pools, lets Init lay
 * out a full grid of plain cells, and then _readCell overwrites the cells that the text lists.
 * Reads and writes of single cells pass through GetTerrainCell, which does the bounds check. The
 * direction functions need no grid: they share one table of offsets, whose index is also the bit
 * number in a cell's path data.
 */
#include "maps/world/terrain_data.h"

#include "core/debug/debug.h"
#include "core/helpers/math_helper.h"
#include "core/pools/prefab_pool_manager.h"
#include "core/tables/cell_text.h"
#include "platform/ground/description/element.h"

#include <utility>

using namespace platform;

namespace {

constexpr float CELL_WIDTH = 2;
constexpr int LONGEST_SIDE = 4096;  // cells
constexpr int DIRECTIONS = 8;
// The index is the direction, x the step in columns and y the step in rows: direction 2 is {1, 0},
// one column on. Opposite directions lie four entries apart, which GetTerrainNeighbourOffset
// relies on, so the order must stay.
constexpr Vec2 OFFSETS[DIRECTIONS] = {{0, 1}, {1, 1}, {1, 0}, {1, -1}, {0, -1}, {-1, -1}, {-1, 0}, {-1, 1}};
constexpr float INDICATOR_REACH = 0.95f, INDICATOR_HEIGHT = 0.2f;

bool IsDirection(int iDir) { return iDir >= 0 && iDir < DIRECTIONS; }

// The last one of that name counts.
int Setting(const Element& kSettings, std::string_view kName) {
  // A setting that is absent stays 0, which Init then refuses as too small.
  int iValue = 0;
  for (const Element& kSetting : kSettings.children())
    if (kSetting.attribute("name") == kName) iValue = UT_Math::ParseInt(kSetting.text());
  return iValue;
}

// False when one of them lacks its place, turn or size.
bool ReadDecorations(const Element& kCell, std::vector<UT_TerrainDecorationData>& kDecorations) {
  const Element kList = kCell.child("decoration");
  // A cell without a decoration list is complete; only a listed item can spoil it.
  if (!kList) return true;
  for (const Element& kItem : kList.children()) {
    // The resource number is not among the required attributes. Items read before a faulty one
    // stay in the vector, so the caller must drop it on false.
    if (!kItem.has("pos") || !kItem.has("rot") || !kItem.has("size")) return false;
    kDecorations.push_back(
      {UT_Math::ParseInt(kItem.attribute("res")), UT_Helper::ParseVector3Float(kItem.attribute("pos")),
       UT_Helper::ParseVector3Float(kItem.attribute("rot")), UT_Helper::ParseVector3Float(kItem.attribute("size"))});
  }
  return true;
}

}  // namespace

// Changes one bit and keeps the others: opening direction 6 adds 1 << 6 = 64. A direction outside
// 0 to 7 changes nothing.
void UT_TerrainCellData::SetPathData(int iDir, bool bOpen) {
  if (!IsDirection(iDir)) return;
  if (bOpen) m_uiPathData |= 1u << iDir;
  else m_uiPathData &= ~(1u << iDir);
}

bool UT_TerrainCellData::GetPathData(int iDir) const {
  return IsDirection(iDir) && UT_Math::GetDigitalOnBinaryPos(m_uiPathData, iDir);
}

// ---- Reading

bool UT_TerrainData::Init(int iWidth, int iHeight) {
  // Both sides are checked before a field is touched, so a refused size leaves the former grid as
  // it was.
  if (iWidth < 1 || iHeight < 1) {
    GS_Debug::LogError("Can't Create Terrain Too Small");
    return false;
  }
  if (iWidth > LONGEST_SIDE || iHeight > LONGEST_SIDE) {
    GS_Debug::LogError("Can't Create Terrain Too Large");
    return false;
  }
  m_iTerrain_Width = iWidth;
  m_iTerrain_Height = iHeight;
  // Cells that the text does not list keep this: resource 1, height 0, unturned and with no way
  // out.
  UT_TerrainCellData kPlainCell;
  kPlainCell.m_iCellResID = 1;
  // Replaces the old cells together with their decorations, so loading again does not pile them
  // up. The cast comes before the product to have it computed as size_t.
  m_akTerrainData.assign(static_cast<size_t>(iWidth) * iHeight, kPlainCell);
  return true;
}

bool UT_TerrainData::LoadTerrainData(std::string_view kFileName) {
  UT_PrefabPoolManager* kPools = UT_PrefabPoolManager::Instance();
  const auto kFile = kPools ? kPools->AllocShared<XmlFile>(PT_XML, kFileName) : nullptr;
  if (!kFile) {
    GS_Debug::LogError("Can't Open Terrain Data ", kFileName);
    return false;
  }
  // Both sections must be there before Init throws the present grid away.
  const Element kSettings = kFile->root.child("globalConfig"), kCells = kFile->root.child("cellConfig");
  if (!kSettings || !kCells) {
    GS_Debug::LogError("Terrain Have Error RawData ", kFileName);
    return false;
  }
  if (!Init(Setting(kSettings, "Width"), Setting(kSettings, "Height"))) return false;
  // A faulty cell does not fail the load: it stays plain while the others are still read.
  for (const Element& kCell : kCells.children()) _readCell(kCell);
  GS_Debug::Log("Load Terrain Success ", kFileName);
  return true;
}

void UT_TerrainData::_readCell(const Element& kElement) {
  const std::vector<int> kIndex = UT_Helper::ParseIntList(kElement.attribute("index"), ',');
  // Collected apart from the grid, so that an incomplete cell is refused as a whole and not left
  // half written.
  std::vector<UT_TerrainDecorationData> kDecorations;
  if (kIndex.size() != 2 || !ReadDecorations(kElement, kDecorations))
    return GS_Debug::LogError("Terrain cell is incomplete ", kElement.attribute("index"));
  UT_TerrainCellData* kCell = GetTerrainCell(kIndex[0], kIndex[1]);
  // An index outside the grid is skipped without a log.
  if (!kCell) return;
  kCell->m_iCellResID = UT_Math::ParseInt(kElement.attribute("ResID"));
  kCell->m_iCellRotate = UT_Math::ParseInt(kElement.attribute("Rot"));
  kCell->m_iCellHeight = UT_Math::ParseInt(kElement.attribute("Height"));
  kCell->m_uiPathData = UT_Math::ParseUInt(kElement.attribute("Path"));
  // Appends, whereas the numbers above overwrite: a cell listed twice has the later numbers and
  // the decorations of both.
  kCell->m_kDecorationList.insert(kCell->m_kDecorationList.end(), kDecorations.begin(), kDecorations.end());
}

void UT_TerrainData::SaveTerrainData(std::string_view) const { GS_Debug::LogError("Save Terrain Only in Editor Mode"); }

// ---- Cells

const UT_TerrainCellData* UT_TerrainData::GetTerrainCell(int iColumn, int iRow) const {
  if (iColumn < 0 || iRow < 0 || iColumn >= m_iTerrain_Width || iRow >= m_iTerrain_Height) return nullptr;
  // With a height of 3, column 2 and row 1 give 2 * 3 + 1 = 7.
  return &m_akTerrainData[static_cast<size_t>(iColumn) * m_iTerrain_Height + iRow];
}

UT_TerrainCellData* UT_TerrainData::GetTerrainCell(int iColumn, int iRow) {
  // Casting const away is allowed here because this overload runs only on a terrain that is not
  // const.
  return const_cast<UT_TerrainCellData*>(std::as_const(*this).GetTerrainCell(iColumn, iRow));
}

Vec3 UT_TerrainData::GetTerrainCellPos(int iColumn, int iRow) const {
  const UT_TerrainCellData* kCell = GetTerrainCell(iColumn, iRow);
  if (!kCell) return {};
  // Only the ground axes are scaled: column 3, row 2 at height 1 lies at (6, 1, 4).
  return {CELL_WIDTH * static_cast<float>(iColumn), static_cast<float>(kCell->m_iCellHeight),
          CELL_WIDTH * static_cast<float>(iRow)};
}

Quat UT_TerrainData::GetTerrainCellRot(int iColumn, int iRow) const {
  const UT_TerrainCellData* kCell = GetTerrainCell(iColumn, iRow);
  // Outside the grid the result is all zeros, which is no rotation, not even the identity; callers
  // must know that the cell exists.
  return kCell ? fromAngles({0, 90 * static_cast<float>(kCell->m_iCellRotate), 0}) : Quat{0, 0, 0, 0};
}

int UT_TerrainData::ComputeCellToPosNeighbour(int iColumn, int iRow, Vec3 kPosition) const {
  return cut<int>(UT_Math::ComputeLineLengthXY(GetTerrainCellPos(iColumn, iRow), kPosition) / CELL_WIDTH);
}

// ---- Directions

int UT_TerrainData::GetTerrainNeighbourDir(int iOffsetX, int iOffsetZ) {
  // Only single steps are found: (1, -1) gives 3, while (0, 0) and (2, 0) give -1.
  for (int iDir = 0; iDir < DIRECTIONS; ++iDir)
    if (OFFSETS[iDir] == Vec2{static_cast<float>(iOffsetX), static_cast<float>(iOffsetZ)}) return iDir;
  return -1;
}

Vec3 UT_TerrainData::GetTerrainNeighbourOffset(int, int, int iDir) {
  if (!IsDirection(iDir)) return {};
  // The offsets are the same for every cell, hence the unnamed parameters. The third number is a
  // direction, not a length: for direction 6 it is (6 + 4) % 8 = 2.
  return {OFFSETS[iDir].x, OFFSETS[iDir].y, static_cast<float>((iDir + DIRECTIONS / 2) % DIRECTIONS)};
}

Vec3 UT_TerrainData::GetPathIndicatorPos(int iDir) {
  // Direction 2 gives (0.95, 0.2, 0). An invalid direction leaves the indicator over the middle.
  const Vec2 kOffset = IsDirection(iDir) ? OFFSETS[iDir] * INDICATOR_REACH : Vec2{};
  return {kOffset.x, INDICATOR_HEIGHT, kOffset.y};
}

Quat UT_TerrainData::GetPathIndicatorRot(int iDir) {
  // Each step is 360 / 8 = 45 degrees, so direction 3 turns by 135.
  return IsDirection(iDir) ? fromAngles({0, 360.0f / DIRECTIONS * static_cast<float>(iDir), 0}) : Quat{};
}
