// Computes the three attribute tables from the unit table and the few numbers of "Data/UnitAttributeConfig". The game
// never runs it: unit_tables.cpp does, with pools and tables loaded.
//
// All is reckoned in single precision and in the order written, and then cut to whole numbers: another order changes
// the last digit of some rows.
#pragma once

#include "core/shared/shared_rules.h"
#include "core/tables/unit_tables.h"

#include <array>
#include <functional>
#include <optional>
#include <string>

namespace platform {
class Element;
}

class LC_UnitAttributeGenerator {
public:
  struct AttributeRationConfig {
    float m_fRation_HP = 0;
    float m_fRation_ATT_MELEE = 0, m_fRation_ATT_RANGE = 0, m_fRation_ATT_MAGIC = 0;
    float m_fRation_DEF_MELEE = 0, m_fRation_DEF_RANGE = 0, m_fRation_DEF_MAGIC = 0;
    void ReUse() { *this = {}; }
  };

  // Each is false after it has logged why. A file that cannot be written stays as it was.
  bool Init();
  bool SaveAttributeLevelUpToFile(const std::string& kFileName);
  bool SaveCapacityLevelUpToFile(const std::string& kFileName);
  bool SaveAttributeStandardToFile(const std::string& kFileName);

private:
  static constexpr int RANK_COUNT = 9;
  template<class T> using ByRank = std::array<T, RANK_COUNT>;
  using ByLevel = std::array<float, LC_Helper::UNIT_ATTRIBUTE_MAX_LEVEL>;
  using Attributes = std::array<float, 7>;  // health, three attacks, three defences
  using UnitRow = CF_UnitConfig::DataEntry;

  void _readGlobal(const platform::Element& kEntry);
  void _readRankRation(const platform::Element& kEntry);
  void _readLevelRation(const platform::Element& kEntry);
  void _readRankEXP(const platform::Element& kEntry);
  void _readLevelEXP(const platform::Element& kEntry);
  void _readCapacityCurve(const platform::Element& kEntry);

  bool _save(const std::string& kFileName, std::string_view kHeader,
             const std::function<void(std::string&)>& WriteRows);
  void _writeRow(std::string& kText, std::string_view kName, std::initializer_list<int> kNumbers,
                 const Attributes& kAttributes, float fFactor);
  void _writeUnitAttributeLevelUpEntry(std::string& kText, int iUnitTypeID);
  void _writeUnitCapacityLevelUpEntry(std::string& kText, int iUnitTypeID);
  void _writeUnitAttributeStandardEntry(std::string& kText, int iRank);
  const UnitRow* _findCreature(int iUnitTypeID) const;  // none: it gets no rows
  Attributes _terms(int iRank, const Attributes& kSpecialRations) const;
  std::array<float, LC_Helper::UNIT_CAPACITY_MAX_LEVEL> _capacityShares() const;

  int m_iUnitAttributeStandard_HP = 0, m_iUnitAttributeStandard_ATT = 0, m_iUnitAttributeStandard_DEF = 0;
  float m_fUnitStartAttributePercent = 0;
  float m_fUnitBaseAttributePercent = 0, m_fUnitAdditionAttributePercent = 0;  // no table uses them
  ByRank<std::optional<AttributeRationConfig>> m_kUnitRankAttributeRationList;
  ByLevel m_afUnitLevelAttributeRationList{};
  ByRank<int> m_aiUnitAttributeRankEXP{}, m_aiUnitCapacityRankEXP{};
  ByLevel m_afUnitAttributeLevelEXPRation{};
  float m_fUnitCapacityLevelEXPCurve_N = 0, m_fUnitCapacityLevelEXPCurve_Scale = 0;
  int m_iWriteToCSVEntryID = 1;
};
