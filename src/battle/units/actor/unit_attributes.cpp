/*
 * Builds the base source of a unit's attributes from the assets, from a rate, from a rank and a
 * rate, or from another unit. Each way hands _buildBaseAttributes two functions, one for the
 * growing attributes and one for speeds and resists. That call drops all other sources, so it
 * belongs before any buff adds its own. A rate then works as a percent on the base source alone,
 * which leaves buffs unrated.
 */
#include "battle/units/actor/actor.h"
#include "core/debug/debug.h"
#include "core/helpers/limits.h"
#include "core/tables/attribute_kinds.h"
#include "core/tables/game_data.h"
#include "playerdata/rules/unit_values.h"

using namespace LC_Helper;

namespace {

constexpr int PLAIN_RATE = 10000;

// Beside those that grow; they belong to the unit's type.
constexpr UnitAttributeType SPEEDS[] = {UAT_MOVE_SPEED, UAT_ATT_SPEED};
constexpr UnitAttributeType RESISTS[] = {UAT_ELEMENT_RESIST_ICE, UAT_ELEMENT_RESIST_FIRE, UAT_ELEMENT_RESIST_THUNDER,
                                         UAT_ELEMENT_RESIST_POISON};

auto ValuesOfType(int iUnitTypeID) {
  return [=](UnitAttributeType eType) { return GetUnitAttributeFromUnitConfig(iUnitTypeID, eType); };
}

}  // namespace

template<class Growing, class Fixed> void LC_Actor_Unit::_buildBaseAttributes(Growing growing, Fixed fixed) {
  // Adding sums onto what is there, so without this a second build would double the values.
  m_kBaseAppendMap.Clear();
  for (const GrowingAttribute& kAttribute : GrowingAttribute::ALL)
    m_kBaseAppendMap.AddAttributeValueFunc(kAttribute.m_eType, growing(kAttribute.m_eType));
  for (UnitAttributeType eType : SPEEDS) m_kBaseAppendMap.AddAttributeValueFunc(eType, fixed(eType));
  for (UnitAttributeType eType : RESISTS) m_kBaseAppendMap.AddAttributeValueFunc(eType, fixed(eType));
  m_kAttributeMap.ReUse();
  m_kAttributeMap.AddAttributeAppendMap(UAMI_BASE, m_kBaseAppendMap);
  m_kAttributeMap.RecomputeAll();
}

void LC_Actor_Unit::InitAttributeFromAssets() {
  const auto* kRow = Tables().m_kCSVUnitConfig.NeedEntry(m_iUnitTypeID, "Can't find unit config ");
  if (!kRow) return;
  m_iAttributeRank = kRow->_iRank;
  m_iAttributeLevel = GetUnitAttributeLevelFromAssets(m_iUnitTypeID);
  if (m_iAttributeLevel < 1) GS_Debug::LogError("Attribute Level Error");
  const auto fromAssets = [this](UnitAttributeType eType) { return GetUnitAttributeFromAssets(m_iUnitTypeID, eType); };
  _buildBaseAttributes(fromAssets, fromAssets);
}

void LC_Actor_Unit::InitAttributeFromManulAttributeRate(int iAttributeRate) {
  const auto* kRow = Tables().m_kCSVUnitConfig.NeedEntry(m_iUnitTypeID, "Can't find unit config ");
  if (!kRow) return;
  m_iAttributeRank = kRow->_iRank;
  m_iAttributeLevel = 1;
  // The growing values are taken at the maximum level, and the rate then scales them; the speeds
  // and resists come from the unit's type.
  const auto ceiling = [this](UnitAttributeType eType) {
    return GetUnitAttributeCeil(m_iUnitTypeID, UNIT_CAPACITY_MAX_LEVEL, eType);
  };
  _buildBaseAttributes(ceiling, ValuesOfType(m_iUnitTypeID));
  InitAttributeBaseRate(iAttributeRate);
}

void LC_Actor_Unit::InitAttributeFromManulRankAndAttributeRate(int iRank, int iAttributeRate) {
  m_iAttributeRank = iRank;
  // The rank comes from the caller here, not from the unit's row.
  m_iAttributeLevel = 0;
  if (iRank < 1) GS_Debug::LogError("Rank Error");
  const auto ofRank = [&](UnitAttributeType eType) {
    return GetUnitAttributeFromManulRank(m_iUnitTypeID, iRank, eType);
  };
  _buildBaseAttributes(ofRank, ofRank);
  InitAttributeBaseRate(iAttributeRate);
}

void LC_Actor_Unit::InitAttributeFromOtherUnit(const LC_Actor_Unit& kOtherUnit) {
  // These are the other unit's final values, so its rate and buffs are already in them and become
  // flat values here. Rank, level and rate of this unit are not touched.
  const auto ofOther = [&](UnitAttributeType eType) { return kOtherUnit.GetUnitAttribute(eType); };
  _buildBaseAttributes(ofOther, ValuesOfType(m_iUnitTypeID));
}

// The speeds are never rated.
void LC_Actor_Unit::InitAttributeBaseRate(int iAttributeRate) {
  if (iAttributeRate < 1) GS_Debug::LogError("Attribute Rate Error");
  LC_ActorAttribute_AppendMap* kBase = m_kAttributeMap.GetAttributeAppendMap(UAMI_BASE);
  // One of the builds above has to come first, as it adds the base source.
  if (!kBase) {
    GS_Debug::LogError("Can't find base attribute append map");
    return;
  }
  m_iAttributeBaseRate = iAttributeRate;
  // 10000 is the rate that changes nothing: 12000 leaves 2000, which turns a flat 500 into 600.
  const int iPercent = LimitedSum(iAttributeRate, -PLAIN_RATE);
  // The percent is added to the one already there, so a second call without a new build works on
  // top of the first: 12000 twice makes 4000.
  for (const GrowingAttribute& kAttribute : GrowingAttribute::ALL)
    kBase->AddAttributePercentFunc_SingleValue(kAttribute.m_eType, iPercent);
  for (UnitAttributeType eType : RESISTS) kBase->AddAttributePercentFunc_SingleValue(eType, iPercent);
  m_kAttributeMap.RecomputeAll();
}
