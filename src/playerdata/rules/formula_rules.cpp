/*
 * Answers questions about formulas from the formula and item tables and the player's discovered
 * formulas, without changing anything. Unit formulas are listed by rank and tested for research
 * through the formula that precedes them; item formulas are found by comparing a given list of
 * three with each recipe. The remaining functions turn ranks and prices into costs.
 */
#include "playerdata/rules/formula_rules.h"

#include "core/debug/debug.h"
#include "core/shared/shared_rules.h"
#include "core/shared/vectors.pb.h"
#include "core/tables/cell_text.h"
#include "core/tables/game_data.h"
#include "playerdata/records/asset_manager.h"
#include "playerdata/rules/economy.h"
#include "playerdata/rules/unit_values.h"

#include <algorithm>

namespace {

// Lengths are compared too, so a list that passes against a recipe of three can be indexed by
// SameTypes. Kinds are compared place by place, even for the two entries that may be exchanged.
bool SameKinds(const ContentList& kA, const ContentList& kB) {
  return std::equal(kA.begin(), kA.end(), kB.begin(), kB.end(),
                    [](const ContentVector& a, const ContentVector& b) { return KindOf(a) == KindOf(b); });
}

// A recipe of types 7, 8, 9 matches 7, 9, 8 but not 8, 7, 9.
bool SameTypes(const ContentList& kRecipe, const ContentList& kGiven) {
  const auto Is = [&](int i, int j) { return TypeOf(kRecipe[i]) == TypeOf(kGiven[j]); };
  return Is(0, 0) && ((Is(1, 1) && Is(2, 2)) || (Is(1, 2) && Is(2, 1)));
}

}  // namespace

std::vector<int> LC_Helper::DiscoveredUnits(int iLowestRank, int iHighestRank) {
  std::vector<int> kIDs;
  for (const auto& kRow : Tables().m_kCSVFormulaConfig) {
    // Both ends belong to the band.
    const bool bInBand = kRow._iFormulaRank >= iLowestRank && kRow._iFormulaRank <= iHighestRank;
    if (kRow._iFormulaType == LC_Asset_Formula::FT_UNIT && bInBand &&
        Player().m_kAsset_Formula.IsDiscoverFormula(kRow._iID))
      kIDs.push_back(kRow._iID);
  }
  return kIDs;
}

bool LC_Helper::CheckCanResearchUnitFormula(int iFormulaID) {
  const auto* kRow = Tables().m_kCSVFormulaConfig.NeedEntry(iFormulaID, "Can't Find Formula Config ");
  if (!kRow) return false;
  const int iPreFormulaID = kRow->_iPreFormulaID;
  // A formula with nothing before it is open at once.
  if (iPreFormulaID <= 0) return true;
  if (!Player().m_kAsset_Formula.IsDiscoverFormula(iPreFormulaID)) return false;
  if (kRow->_kPreUnitAttributeRequest == INVALID_STRING) return true;
  // Each listed property of the preceding unit must reach its value: with 50 asked, 49 fails and
  // 50 passes. Only the first value after a property name is read.
  for (const auto& [kProperty, kValues] : UT_Helper::ParseKeyValue(kRow->_kPreUnitAttributeRequest))
    if (GetUnitPropertyFromAssets(iPreFormulaID, kProperty) < UT_Math::ParseInt(kValues.front())) return false;
  return true;
}

int LC_Helper::ComputeResearchUnitFormulaNeedCashCount(int iUnitFormulaID) {
  const auto* kRow = Tables().m_kCSVFormulaConfig.NeedEntry(iUnitFormulaID, "Can't find formula config ");
  return kRow ? kRow->_iFormulaRank * 2 : 0;
}

LC_Asset_Formula::DiscoverSlotMask LC_Helper::GetFormulaDiscoverSlotMask(int iSlotIndex) {
  // Slot 0 gives bit 1, slot 4 gives bit 16.
  if (iSlotIndex >= 0 && iSlotIndex <= 4) return static_cast<LC_Asset_Formula::DiscoverSlotMask>(1u << iSlotIndex);
  GS_Debug::LogError("Unkonw slot index ", iSlotIndex);
  return LC_Asset_Formula::DSM_1;
}

int LC_Helper::SearchItemCompositeResult(const ContentList& kCompositeCostList) {
  for (const auto& kRow : Tables().m_kCSVFormulaConfig) {
    if (kRow._iFormulaType != LC_Asset_Formula::FT_ITEM || kRow._kCompositeCost == INVALID_STRING) continue;
    const ContentList kRecipe = UT_Helper::ParseVector4IntList(kRow._kCompositeCost);
    // SameTypes reads entries 0 to 2, so a recipe of another length is logged and passed over; the
    // search goes on with the next row.
    if (kRecipe.size() != 3) {
      GS_Debug::LogError("Item Composite config error ", kRow._iID);
      continue;
    }
    // The first matching row in table order wins.
    if (SameKinds(kRecipe, kCompositeCostList) && SameTypes(kRecipe, kCompositeCostList)) return kRow._iID;
  }
  return 0;
}

int LC_Helper::ComputeCompositeCostCoin(const ContentList& kCost) {
  // A tenth of the ingredients' price: 300 gives 30, and 4 still costs 1.
  return std::max(1, platform::cut<int>(ComputeVec4ListPrice(kCost) * 0.1f));
}

int LC_Helper::ComputeItemResearchNeedMetalCount(int iElementItemTypeID) {
  if (iElementItemTypeID <= 0) return -1;
  const auto* kRow = Tables().m_kCSVItemConfig.NeedEntry(iElementItemTypeID, "Can't find item config ");
  // Rank 4 needs 8. -1 keeps a missing row apart from a rank of 0, which needs 0.
  return kRow ? kRow->_iRank * 2 : -1;
}
