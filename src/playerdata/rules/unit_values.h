// What each attribute of a unit type is worth: at a level, at a rank, by the type alone, and for the player's own
// units, which never pass the ceiling of their capacity level. A missing table row is logged and gives 0.
#pragma once

#include <string_view>

namespace LC_Helper {

int ParseUnitAttributeName(std::string_view kName);  // "MAX_HP"; anything else: UAT_MAX_COUNT

int GetUnitAttributeFromManulLevel(int iUnitTypeID, int iAttributeLevel, int iAttributeType);
int GetUnitAttributeFromManulRank(int iUnitTypeID, int iRank, int iAttributeType);
int GetUnitAttributeFromUnitConfig(int iUnitTypeID, int iAttributeType);
int GetUnitAttributeCeil(int iUnitTypeID, int iUnitCapacityLevel, int iAttributeType);

// A type that the player never owned counts as one of attribute and capacity level 1.
int GetUnitAttributeFromAssets(int iUnitTypeID, int iAttributeType);
int GetUnitPropertyFromAssets(int iUnitTypeID, std::string_view kPropertyName);  // an attribute, EXP or morale
int GetUnitAttributeLevelFromAssets(int iUnitTypeID);
int GetUnitCapacityLevelFromAssets(int iUnitTypeID);
int GetUnitTroopCapacityFromAssets(int iUnitTypeID);  // units that a troop of the type fields

}  // namespace LC_Helper
