/*
 * Places unit types on the troop grid, sorts them into marshal groups and computes the strength
 * score. The grid alone decides who is in the troop: lists and counts are gathered from its cells,
 * with each type taken once however many cells it covers. How many units a type has comes from the
 * player's unit record. Removing a type also ends its marshal group.
 */
#include "playerdata/records/asset_troop.h"

#include "core/debug/debug.h"
#include "core/shared/semaphore.h"
#include "core/tables/game_data.h"
#include "online/protocol/player_state.pb.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_manager.h"
#include "playerdata/rules/economy.h"

#include <algorithm>
#include <array>

PLATFORM_CLASS(LC_Asset_Troop)

namespace {

constexpr int SIZE_X = LC_Helper::UNIT_TROOP_GRID_SIZE_X, SIZE_Y = LC_Helper::UNIT_TROOP_GRID_SIZE_Y;
// Cells in one row of the shape mask; this is not the width of the grid.
constexpr int SHAPE_WIDTH = 4;

void MarkContent() { LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_TROOP_CONTENT); }

}  // namespace

void LC_Asset_Troop::ComputOverlappedGridIndices(int iAnchorX, int iAnchorY, uint32_t uiShape,
                                                 std::vector<Cell>& kCells) {
  kCells.clear();
  // Cells outside the grid are left out. A shape with bits 0, 1, 4 and 5 at anchor (4, 0) yields
  // just (4, 0) and (4, 1), as column 5 does not exist.
  for (int n = 0; n < LC_Helper::UNIT_TROOP_SLOT_MAX_COUNT; ++n) {
    const Cell kCell{iAnchorX + n % SHAPE_WIDTH, iAnchorY + n / SHAPE_WIDTH};
    if ((uiShape >> n & 1) && IsValidGridIndex(kCell.x, kCell.y)) kCells.push_back(kCell);
  }
}

void LC_Asset_Troop::AddUnitToTroop(int iAnchorX, int iAnchorY, int iUnitTypeID) {
  const auto* kUnit = Tables().m_kCSVUnitConfig.NeedEntry(iUnitTypeID, "Can't Find Unit Config ");
  if (!kUnit) return;
  const auto* kShape = Tables().m_kCSVTroopShapeConfig.GetEntryPtr(kUnit->_iTroopShape);
  if (!kShape) return GS_Debug::LogError("Can't Find Troop Config ", iUnitTypeID);

  std::vector<Cell> kCells;
  ComputOverlappedGridIndices(iAnchorX, iAnchorY, static_cast<uint32_t>(kShape->_iShapeDec), kCells);
  // Fewer cells than the shape has means that it sticks out of the grid. The test comes before any
  // removal, so a refused move leaves the troop as it was.
  if (static_cast<int>(kCells.size()) != kShape->_iSlotCount) return;

  // Clears the old place first, or a moved type would stand on both. Its marshal group is lost
  // with it.
  RemoveUnitFromTroop(iUnitTypeID);
  for (const Cell& kCell : kCells) {
    // Whoever stands here leaves with all its cells, also those the new shape does not cover.
    if (const int iPresent = GetGridData(kCell.x, kCell.y); iPresent > 0) RemoveUnitFromTroop(iPresent);
    _setGridData(kCell.x, kCell.y, iUnitTypeID);
  }
  LC_Helper::PopNotify(LC_Asset_Notify::NT_NEW_UNIT, iUnitTypeID);
  MarkContent();
}

void LC_Asset_Troop::RemoveUnitFromTroop(int iUnitTypeID) {
  for (auto& kColumn : m_kTroopGridDatas)
    for (int& iCell : kColumn)
      if (iCell == iUnitTypeID) iCell = 0;
  SetTroopMarshalType(iUnitTypeID, LC_Helper::FTMT_NONE);
  MarkContent();
}

bool LC_Asset_Troop::HaveUnitTypeID(int iUnitTypeID) const {
  // An empty cell holds 0, so without this test a search for 0 would succeed on any empty cell.
  if (iUnitTypeID <= 0) return false;
  for (const auto& kColumn : m_kTroopGridDatas)
    if (std::find(std::begin(kColumn), std::end(kColumn), iUnitTypeID) != std::end(kColumn)) return true;
  return false;
}

int LC_Asset_Troop::GetTroopCount() const {
  std::vector<int> kTypes;
  GetAllTroopUnitTypeIDList(kTypes);
  return static_cast<int>(kTypes.size());
}

// Battles ask in every frame.
uint32_t LC_Asset_Troop::GetUnitCountInTroop() const {
  // As large as the grid, so it has room for a different type in each cell and needs no heap
  // memory; kEnd closes the part in use.
  std::array<int, LC_Helper::UNIT_TROOP_GRID_SIZE_X * LC_Helper::UNIT_TROOP_GRID_SIZE_Y> kSeen{};
  auto kEnd = kSeen.begin();
  uint32_t uiCount = 0;
  for (const auto& kColumn : m_kTroopGridDatas)
    for (int iType : kColumn) {
      if (iType < 1 || std::find(kSeen.begin(), kEnd, iType) != kEnd) continue;
      *kEnd++ = iType;
      uiCount += Player().m_kAsset_Unit.GetUnitCount(iType);
    }
  return uiCount;
}

void LC_Asset_Troop::GetAllTroopUnitTypeIDList(std::vector<int>& kList) const {
  kList.clear();
  for (const auto& kColumn : m_kTroopGridDatas)
    for (int iType : kColumn)
      if (iType > 0 && std::find(kList.begin(), kList.end(), iType) == kList.end()) kList.push_back(iType);
}

void LC_Asset_Troop::SetTroopMarshalType(int iUnitTypeID, int iMarshalType) {
  if (iMarshalType > 0) m_kTroopMarshalTypeData.set(iUnitTypeID, iMarshalType);
  else m_kTroopMarshalTypeData.remove(iUnitTypeID);
  // The group is shown as a change of the unit's entry, not of the troop's content.
  LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_UNITS_ENTRY, iUnitTypeID);
}

int LC_Asset_Troop::GetTroopMarshalType(int iUnitTypeID) const {
  const int* iMarshalType = m_kTroopMarshalTypeData.find(iUnitTypeID);
  return iMarshalType ? *iMarshalType : LC_Helper::FTMT_NONE;
}

std::vector<int> LC_Asset_Troop::GetTroopUnitTypeIDListByMarshalType(int iMarshalType) const {
  std::vector<int> kTypes;
  GetAllTroopUnitTypeIDList(kTypes);
  std::erase_if(kTypes, [&](int iType) { return GetTroopMarshalType(iType) != iMarshalType; });
  return kTypes;
}

void LC_Asset_Troop::StandAlone_RecomputeMaxMC() {
  std::vector<int> kTypes;
  GetAllTroopUnitTypeIDList(kTypes);
  // Summed in 64 bits, since count times MC can exceed an int. Ten units of MC 30 and five of MC
  // 60 give 600, and 600 / 6 = 100.
  int64_t lSum = 0;
  for (int iType : kTypes)
    lSum += int64_t{Player().m_kAsset_Unit.GetUnitCount(iType)} * LC_Helper::ComputeUnitMCFromAsset(iType);
  m_iCurrentMC = static_cast<int>(std::min<int64_t>(lSum, std::numeric_limits<int>::max()) / 6);
  // The highest score never falls here, even when units are lost.
  m_iMaxMC = std::max(m_iMaxMC, m_iCurrentMC);
}

// The grid is saved row after row.
void LC_Asset_Troop::SaveAssetToPB(Protocol::MG_AssetTroop_Data& kPB) const {
  for (int y = 0; y < SIZE_Y; ++y)
    for (int x = 0; x < SIZE_X; ++x) kPB.add_troopgriddata(GetGridData(x, y));
  // The current score is not saved; after a load it is 0 until StandAlone_RecomputeMaxMC runs.
  kPB.set_maxmc(m_iMaxMC);
  for (const auto& [iUnitTypeID, iMarshalType] : m_kTroopMarshalTypeData) {
    auto* kPair = kPB.add_troopmarshaltypelist();
    kPair->set_x(iUnitTypeID);
    kPair->set_y(iMarshalType);
  }
}

void LC_Asset_Troop::LoadAssetFromPB(const Protocol::MG_AssetTroop_Data* kPB) {
  ReUse();
  if (!kPB) return;
  // Reverses the order of saving: index 7 is column 2, row 1. Values beyond the grid are dropped
  // by _setGridData.
  for (int i = 0; i < kPB->troopgriddata_size(); ++i) _setGridData(i % SIZE_X, i / SIZE_X, kPB->troopgriddata(i));
  m_iMaxMC = kPB->maxmc();
  for (const auto& kPair : kPB->troopmarshaltypelist()) m_kTroopMarshalTypeData.set(kPair.x(), kPair.y());
  MarkContent();
}
