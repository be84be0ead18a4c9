/*
 * Works out unit attributes from the tables and the player's unit records. Growing attributes are
 * read through the member pointers of GrowingAttribute, which name the column to use in each
 * table, while speed and resistance come from constants or the unit's own row. For the player's
 * units, the record gives the attribute level and the capacity level; the first selects the base
 * value, to which the record's addition is added, and the second selects the ceiling that cuts the
 * sum.
 */
#include "playerdata/rules/unit_values.h"

#include "core/debug/debug.h"
#include "core/helpers/limits.h"
#include "core/shared/protocol_enums.h"
#include "core/tables/attribute_kinds.h"
#include "core/tables/game_data.h"
#include "core/tables/game_data_lookup.h"
#include "platform/ground/basics/mathematics.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_manager.h"

#include <algorithm>

using namespace Protocol;

PLATFORM_FUNCTIONS(LC_Helper, GetUnitAttributeFromAssets, GetUnitAttributeCeil, GetUnitCapacityLevelFromAssets)

namespace {

using UnitRow = CF_UnitConfig::DataEntry;
using LevelRow = CF_UnitAttributeLevelUp::DataEntry;
using StandardRow = CF_UnitAttributeStandard::DataEntry;
using CapacityRow = CF_UnitCapacityLevelUp::DataEntry;

// Speed starts at the same value for all unit types. These ceilings hold at every capacity level,
// unlike those of growing attributes.
constexpr int SPEED_BASE = 100, SPEED_CEIL = 200, RESIST_CEIL = 10;

int Resist(const UnitRow& kRow, int iAttributeType) {
  const int resists[] = {kRow._iElementResist_ICE, kRow._iElementResist_FIRE, kRow._iElementResist_THUNDER,
                         kRow._iElementResist_POISON};
  // The array must follow the order of the enum, starting at ice. The index is not checked, so
  // callers test IsResist first.
  return resists[iAttributeType - UAT_ELEMENT_RESIST_ICE];
}

// Of the attributes that do not grow; 0 for what is no attribute.
int FixedValue(const UnitRow& kRow, int iAttributeType) {
  if (IsSpeed(iAttributeType)) return SPEED_BASE;
  return IsResist(iAttributeType) ? Resist(kRow, iAttributeType) : 0;
}

// Null means that the player has no record of the type. Each reader below handles that with its
// own default: level 1, or 0 for experience, morale and additions.
const LC_Asset_Units::DataEntry* OwnEntry(int iUnitTypeID) { return Player().m_kAsset_Unit.GetUnitEntry(iUnitTypeID); }

}  // namespace

int LC_Helper::ParseUnitAttributeName(std::string_view kName) {
  // The enum's prefix is left off in the names passed in, so "MAX_HP" is looked up as
  // "UAT_MAX_HP".
  const auto eType = platform::enumValue<UnitAttributeType>("UAT_" + std::string(kName));
  // "MAX_COUNT" would match the enum's end marker, which is no attribute, so it is refused like an
  // unknown name.
  if (eType && *eType != UAT_MAX_COUNT) return *eType;
  GS_Debug::LogError("Can't Parse Unit Attribute Name ", kName);
  return UAT_MAX_COUNT;
}

int LC_Helper::GetUnitAttributeFromManulLevel(int iUnitTypeID, int iAttributeLevel, int iAttributeType) {
  // The unit's row is required even for growing attributes, whose value comes from the level row
  // alone.
  const UnitRow* kUnit = Tables().m_kCSVUnitConfig.NeedEntry(iUnitTypeID, "Can't Find Unit  Config ");
  if (!kUnit) return 0;
  const LevelRow* kLevel = LC_DBHelper::Instance().GetUnitAttributeLevelUpEntry(iUnitTypeID, iAttributeLevel);
  if (!kLevel) {
    GS_Debug::LogError("Can't Find Unit Attribute Config ", iUnitTypeID, "|", iAttributeLevel);
    return 0;
  }
  const GrowingAttribute* kGrowing = GrowingAttribute::Find(iAttributeType);
  return kGrowing ? kLevel->*kGrowing->m_kBase : FixedValue(*kUnit, iAttributeType);
}

int LC_Helper::GetUnitAttributeFromManulRank(int iUnitTypeID, int iRank, int iAttributeType) {
  const UnitRow* kUnit = Tables().m_kCSVUnitConfig.NeedEntry(iUnitTypeID, "Can't Find Unit Config ");
  if (!kUnit) return 0;
  const StandardRow* kStandard = LC_DBHelper::Instance().GetUnitAttributeStandardEntry(iRank, 0);
  if (!kStandard) {
    GS_Debug::LogError("Can't Find Unit Attribute Standard Config ", iRank);
    return 0;
  }
  const GrowingAttribute* kGrowing = GrowingAttribute::Find(iAttributeType);
  if (!kGrowing) return FixedValue(*kUnit, iAttributeType);
  // The rank's standard value is scaled by the unit type's own ratio: a standard of 120 and a
  // ratio of 1.5 give 180.
  return platform::cut<int>(static_cast<float>(kStandard->*kGrowing->m_kStandard) * (kUnit->*kGrowing->m_kRatio));
}

int LC_Helper::GetUnitAttributeFromUnitConfig(int iUnitTypeID, int iAttributeType) {
  const UnitRow* kUnit = Tables().m_kCSVUnitConfig.NeedEntry(iUnitTypeID, "Can't Find Unit  Config ");
  if (!kUnit) return 0;
  // Growing attributes cannot be answered from the type alone, as they need a level or a rank.
  // They are turned away here because FixedValue would give 0 for them without a log.
  if (IsSpeed(iAttributeType) || IsResist(iAttributeType)) return FixedValue(*kUnit, iAttributeType);
  GS_Debug::LogError("Can't get attribute ", iAttributeType);
  return 0;
}

int LC_Helper::GetUnitAttributeCeil(int iUnitTypeID, int iUnitCapacityLevel, int iAttributeType) {
  const CapacityRow* kRow = LC_DBHelper::Instance().GetUnitCapacityLevelUpEntry(iUnitTypeID, iUnitCapacityLevel);
  if (!kRow) {
    GS_Debug::LogError("Can't find unit:", iUnitTypeID, " capacity levelup:", iUnitCapacityLevel, " config ");
    return 0;
  }
  // A growing attribute has its ceiling in the capacity row, so it can rise with the capacity
  // level.
  if (const GrowingAttribute* kGrowing = GrowingAttribute::Find(iAttributeType)) return kRow->*kGrowing->m_kCeil;
  if (IsSpeed(iAttributeType)) return SPEED_CEIL;
  return IsResist(iAttributeType) ? RESIST_CEIL : 0;
}

int LC_Helper::GetUnitAttributeFromAssets(int iUnitTypeID, int iAttributeType) {
  const auto* kEntry = OwnEntry(iUnitTypeID);
  const int iAdded = kEntry ? kEntry->GetUnitAdditionAttribute(iAttributeType) : 0;
  const int iValue =
    GetUnitAttributeFromManulLevel(iUnitTypeID, GetUnitAttributeLevelFromAssets(iUnitTypeID), iAttributeType);
  // The ceiling applies after the addition: a base of 180 with 40 added under a ceiling of 200
  // gives 200. If the capacity row is missing, the ceiling is 0 and the result cannot be above 0.
  return std::min(LimitedSum(iValue, iAdded),
                  GetUnitAttributeCeil(iUnitTypeID, GetUnitCapacityLevelFromAssets(iUnitTypeID), iAttributeType));
}

int LC_Helper::GetUnitPropertyFromAssets(int iUnitTypeID, std::string_view kPropertyName) {
  const auto* kEntry = OwnEntry(iUnitTypeID);
  // Experience and morale are tested before the name is parsed as an attribute, and come straight
  // from the record without a ceiling.
  if (kPropertyName == "ATTRIBUTE_EXP") return kEntry ? kEntry->m_iUnitAttributeEXP : 0;
  if (kPropertyName == "CAPACITY_EXP") return kEntry ? kEntry->m_iUnitCapacityEXP : 0;
  if (kPropertyName == "MORALE") return kEntry ? kEntry->m_iUnitMorale : 0;
  return GetUnitAttributeFromAssets(iUnitTypeID, ParseUnitAttributeName(kPropertyName));
}

int LC_Helper::GetUnitAttributeLevelFromAssets(int iUnitTypeID) {
  const auto* kEntry = OwnEntry(iUnitTypeID);
  return kEntry ? kEntry->m_iUnitAttributeLevel : 1;
}

int LC_Helper::GetUnitCapacityLevelFromAssets(int iUnitTypeID) {
  const auto* kEntry = OwnEntry(iUnitTypeID);
  return kEntry ? kEntry->m_iUnitCapacityLevel : 1;
}

int LC_Helper::GetUnitTroopCapacityFromAssets(int iUnitTypeID) {
  const CapacityRow* kRow =
    LC_DBHelper::Instance().GetUnitCapacityLevelUpEntry(iUnitTypeID, GetUnitCapacityLevelFromAssets(iUnitTypeID));
  // A missing row gives 0 here without a log from this function.
  return kRow ? kRow->_iUnitCount : 0;
}
