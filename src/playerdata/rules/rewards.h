// Granting rewards, and drawing them from the reward table within a budget on the common price scale.
#pragma once

#include "core/shared/contents.h"

#include <string_view>

namespace LC_Helper {

// The contents that a table row may do without: no entries when the cell is empty.
ContentList ParseOptionalContents(std::string_view kCell);

// Cash, items and new formulas as they stand; a unit reward fills the type up to its capacity, whatever its count.
void RewardVec4(const ContentVector& kReward);
void RewardVec4List(const ContentList& kRewardList);

// Appends to the list: first from the race's pool, then, with what is left of the budget, from the common one. Gives
// the price of what was generated.
float GenerateContentInRewardConfig(int iRewardConfigID, int iRaceType, float fGeneratePrice, int iGenerateCount,
                                    ContentList& kRewardList);

void RewardAllTroopUnitAttributeEXP(int iAttributeEXP);

// "ATTRIBUTE_EXP", "CAPACITY_EXP", "MORALE" or the name of an attribute. What was really changed.
int AddUnitPropertyToAssets_Dynamic(int iUnitTypeID, std::string_view kPropertyName, int iAddValue);
int ReduceUnitPropertyToAssets_Dynamic(int iUnitTypeID, std::string_view kPropertyName, int iReduceValue);

}  // namespace LC_Helper
