// The thirteen attributes of a unit: seven grow with its level and have columns of their own in the tables, two are
// speeds, four are resistances.
#pragma once

#include "core/shared/protocol_enums.h"
#include "core/tables/unit_tables.h"

#include <string_view>

// Sorts attribute numbers into growing ones, speeds and resistances, and ties each growing
// attribute to its columns in four tables. The columns are held as member pointers, so the same
// code can serve all seven: a caller finds an entry by number or name and applies its pointers to
// table rows. The range tests rest on the order of the enum, so a value inserted between their
// ends would be counted in.
constexpr bool IsGrowing(int iAttributeType) {
  return iAttributeType >= UAT_ATT_PHYSICS_MELEE && iAttributeType <= UAT_MAX_HP;
}
constexpr bool IsSpeed(int iAttributeType) {
  return iAttributeType == UAT_MOVE_SPEED || iAttributeType == UAT_ATT_SPEED;
}
constexpr bool IsResist(int iAttributeType) {
  return iAttributeType >= UAT_ELEMENT_RESIST_ICE && iAttributeType <= UAT_ELEMENT_RESIST_POISON;
}

// Holds no values, just where they stand: for a level row kRow, kRow.*m_kBase reads this
// attribute's base.
struct GrowingAttribute {
  using Level = CF_UnitAttributeLevelUp::DataEntry;
  using Standard = CF_UnitAttributeStandard::DataEntry;
  using Unit = CF_UnitConfig::DataEntry;
  using Capacity = CF_UnitCapacityLevelUp::DataEntry;

  UnitAttributeType m_eType;
  std::string_view m_kName;  // in packed cells
  int Level::* m_kBase;
  int Standard::* m_kStandard;
  float Unit::* m_kRatio;
  int Capacity::* m_kCeil;

  // Goes by the prefix of the name, so ATT_MAGIC is an attack while DEF_MAGIC and MAX_HP are not.
  bool IsAttack() const { return m_kName.starts_with("ATT_"); }
  static const GrowingAttribute* Find(int iAttributeType);
  static const GrowingAttribute* Find(std::string_view kName);
  static const GrowingAttribute ALL[7];  // a meal draws from them by place
};

// Defined outside the struct, where the element type is complete. Reordering the entries changes
// what a meal draws for a given place.
inline constexpr GrowingAttribute GrowingAttribute::ALL[] = {
  {UAT_ATT_PHYSICS_MELEE, "ATT_PHYSICS_MELEE", &Level::_iAtt_Physics_Melee_Base,
   &Standard::_iStandard_Att_Physics_Melee, &Unit::_fAttributeSPRation_ATT_MELEE, &Capacity::_iAtt_Physics_Melee_Ceil},
  {UAT_DEF_PHYSICS_MELEE, "DEF_PHYSICS_MELEE", &Level::_iDef_Physics_Melee_Base,
   &Standard::_iStandard_Def_Physics_Melee, &Unit::_fAttributeSPRation_DEF_MELEE, &Capacity::_iDef_Physics_Melee_Ceil},
  {UAT_ATT_PHYSICS_RANGE, "ATT_PHYSICS_RANGE", &Level::_iAtt_Physics_Range_Base,
   &Standard::_iStandard_Att_Physics_Range, &Unit::_fAttributeSPRation_ATT_RANGE, &Capacity::_iAtt_Physics_Range_Ceil},
  {UAT_DEF_PHYSICS_RANGE, "DEF_PHYSICS_RANGE", &Level::_iDef_Physics_Range_Base,
   &Standard::_iStandard_Def_Physics_Range, &Unit::_fAttributeSPRation_DEF_RANGE, &Capacity::_iDef_Physics_Range_Ceil},
  {UAT_ATT_MAGIC, "ATT_MAGIC", &Level::_iAtt_Magic_Base, &Standard::_iStandard_Att_Magic,
   &Unit::_fAttributeSPRation_ATT_MAGIC, &Capacity::_iAtt_Magic_Ceil},
  {UAT_DEF_MAGIC, "DEF_MAGIC", &Level::_iDef_Magic_Base, &Standard::_iStandard_Def_Magic,
   &Unit::_fAttributeSPRation_DEF_MAGIC, &Capacity::_iDef_Magic_Ceil},
  {UAT_MAX_HP, "MAX_HP", &Level::_iMaxHP_Base, &Standard::_iStandard_MaxHP, &Unit::_fAttributeSPRation_HP,
   &Capacity::_iMaxHP_Ceil}};

inline const GrowingAttribute* GrowingAttribute::Find(int iAttributeType) {
  for (const GrowingAttribute& kAttribute : ALL)
    if (kAttribute.m_eType == iAttributeType) return &kAttribute;
  // Speeds and resistances have no entry, so the result can be null.
  return nullptr;
}

// The match is exact: other case or a blank around the name finds nothing.
inline const GrowingAttribute* GrowingAttribute::Find(std::string_view kName) {
  for (const GrowingAttribute& kAttribute : ALL)
    if (kAttribute.m_kName == kName) return &kAttribute;
  return nullptr;
}
