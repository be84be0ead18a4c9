/*
 * Builds the plan greedily, one type after another, against a single running cost. What an earlier
 * type adds to that cost is no longer there for the later ones, so the sorting decides who goes
 * short.
 */
#include "ui/meta/troop/recruit_plan.h"

#include "core/tables/cell_text.h"
#include "core/tables/game_data.h"
#include "playerdata/rules/economy.h"

#include <algorithm>

namespace {

int RankOf(int iUnitTypeID) {
  const auto* kUnit = Tables().m_kCSVUnitConfig.GetEntryPtr(iUnitTypeID);
  return kUnit ? kUnit->_iRank : 0;
}

// Adds the cost of as many of the wanted units as the player can pay on top of the total. Gives their number.
int AddAffordable(const CF_FormulaConfig::DataEntry& kFormula, int iWanted, ContentList& kTotal) {
  // Counts down, so the first number that can be paid is the largest. With 100 owned, 40 in the
  // total and a price of 25, 3 units would need 115 and fail; 2 need 90, so 2 is returned and the
  // total becomes 90.
  for (int iCount = iWanted; iCount >= 1; --iCount) {
    ContentList kCost = UT_Helper::ParseVector4IntList(kFormula._kCompositeCost);
    LC_Helper::MultiplyResourceCost(kCost, iCount);
    kCost.insert(kCost.begin(), kTotal.begin(), kTotal.end());
    if (!LC_Helper::CheckResourceCost(kCost)) continue;
    kTotal = UT_Helper::MergeVect4IntList(kCost);
    return iCount;
  }
  return 0;
}

}  // namespace

RecruitPlan PlanRecruiting(std::vector<int> kUnitTypeIDs) {
  std::ranges::stable_sort(kUnitTypeIDs, {}, RankOf);
  RecruitPlan kPlan;
  for (const int iUnitTypeID : kUnitTypeIDs) {
    RecruitPlan::Line kLine{iUnitTypeID, LC_Helper::GetUnitCanRecruitCount(iUnitTypeID)};
    const auto* kFormula = Tables().m_kCSVFormulaConfig.NeedEntry(iUnitTypeID, "Can not found formula entry,id:");
    if (kFormula) kLine.m_iRealCount = AddAffordable(*kFormula, kLine.m_iRecruitCount, kPlan.m_kRealCostList);
    // A type without a formula still gets its line, with 0 planned.
    kPlan.m_kLines.push_back(kLine);
  }
  return kPlan;
}

LC_LogicCommand::UnitCounts RecruitPlan::Counts() const {
  LC_LogicCommand::UnitCounts kCounts;
  for (const Line& kLine : m_kLines)
    if (kLine.m_iRealCount >= 1) kCounts.emplace_back(kLine.m_iUnitTypeID, kLine.m_iRealCount);
  return kCounts;
}
