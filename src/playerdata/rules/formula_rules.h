// Which units are discovered, what it takes to research one more, and what a composition of three ingredients makes.
#pragma once

#include "core/shared/contents.h"
#include "playerdata/records/asset_formula.h"

namespace LC_Helper {

std::vector<int> DiscoveredUnits(int iLowestRank, int iHighestRank);  // in the order of the table
bool CheckCanResearchUnitFormula(int iFormulaID);
int ComputeResearchUnitFormulaNeedCashCount(int iUnitFormulaID);  // of each metal on the path
LC_Asset_Formula::DiscoverSlotMask GetFormulaDiscoverSlotMask(int iSlotIndex);

// The item formula made of these kinds and types, whatever their counts; the second and third may be exchanged. 0:
// none.
int SearchItemCompositeResult(const ContentList& kCompositeCostList);
int ComputeCompositeCostCoin(const ContentList& kCost);         // the fee, at least 1
int ComputeItemResearchNeedMetalCount(int iElementItemTypeID);  // -1: not possible

}  // namespace LC_Helper
