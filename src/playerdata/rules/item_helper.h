// Feeding: a food spends its value on raising what it is good for, and, on a unit type that is already strong for it,
// on lowering what it is not.
#pragma once

#include <boost/describe.hpp>
#include <map>
#include <string_view>

class LC_ItemHelper {
public:
  // What a feeding changed, by property name.
  class ItemUseResult_ToUnit {
  public:
    int m_iUnitTypeID = 0, m_iItemTypeID = 0;
    int m_iChangeValue_AttributeEXP = 0, m_iChangeValue_CapacityEXP = 0, m_iChangeValue_Morale = 0;
    std::map<int, int> m_kChangeValue_AttributeMap;  // never holds a 0

    void ReUse() { *this = {}; }
    void RecordChangeValue(std::string_view kPropertyName, int iChangeValue);
    int GetChangeValue(std::string_view kPropertyName) const;
    bool HaveResult() const { return HavePositiveResult() || HaveNegativeResult(); }
    bool HavePositiveResult() const;
    bool HaveNegativeResult() const;
    BOOST_DESCRIBE_CLASS(ItemUseResult_ToUnit, (),
                         (m_iUnitTypeID, m_iItemTypeID, GetChangeValue, HaveResult, HavePositiveResult,
                          HaveNegativeResult),
                         (), ())

  private:
    int _getAttributeChange(int iAttributeType) const;
    void _recordAttributeChange(int iAttributeType, int iChangeValue);
  };

  static bool CheckItemCanEatToUnit(int iUnitTypeID, int iItemTypeID);
  static ItemUseResult_ToUnit StandAlone_EatItemToUnit(int iUnitTypeID, int iItemTypeID);
  BOOST_DESCRIBE_CLASS(LC_ItemHelper, (), (CheckItemCanEatToUnit, StandAlone_EatItemToUnit), (), ())
};
