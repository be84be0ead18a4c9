#include "tools/generators/unit_attribute_generator.h"

#include "core/debug/debug.h"
#include "core/pools/prefab_pool_manager.h"
#include "core/tables/cell_text.h"
#include "core/tables/game_data.h"
#include "platform/ground/system/files.h"

using platform::cut;
using platform::Element;
using Generator = LC_UnitAttributeGenerator;

namespace {

// Captions, field names, types, captions again, and which columns are translated.
constexpr std::string_view ATTRIBUTE_HEADER =
  "ResID,描述,兵种类型,属性等级,所需经验,属性-生命基础,属性-近程物理攻击基础,属性-远程物理攻击基础,"
  "属性-魔法攻击基础,属性-近程物理防御基础,属性-远程物理防御基础,属性-魔法防御基础\n"
  "_iID,_kDescript,_iUnitTypeID,_iAttributeLevel,_iNeedEXP,_iMaxHP_Base,_iAtt_Physics_Melee_Base,"
  "_iAtt_Physics_Range_Base,_iAtt_Magic_Base,_iDef_Physics_Melee_Base,_iDef_Physics_Range_Base,_iDef_Magic_Base\n"
  "int,StringType,int,int,int,int,int,int,int,int,int,int\n"
  "资源ID,描述,兵种类型,属性等级,所需经验,属性-生命,属性-近程物理攻击基础,属性-远程物理攻击基础,属性-魔法攻击基础,"
  "属性-近程物理防御基础,属性-远程物理防御基础,属性-魔法防御基础\n"
  "多语言标识,xx,xx,xx,xx,xx,xx,xx,xx,xx,xx,xx\n";

constexpr std::string_view CAPACITY_HEADER =
  "ResID,描述,兵种类型,容量等级,所需经验,单位数量,属性-生命上限,属性-近程物理攻击上限,属性-远程物理攻击上限,"
  "属性-魔法攻击上限,属性-近程物理防御上限,属性-远程物理防御上限,属性-魔法防御上限\n"
  "_iID,_kDescript,_iUnitTypeID,_iCapacityLevel,_iNeedEXP,_iUnitCount,_iMaxHP_Ceil,_iAtt_Physics_Melee_Ceil,"
  "_iAtt_Physics_Range_Ceil,_iAtt_Magic_Ceil,_iDef_Physics_Melee_Ceil,_iDef_Physics_Range_Ceil,_iDef_Magic_Ceil\n"
  "int,StringType,int,int,int,int,int,int,int,int,int,int,int\n"
  "资源ID,描述,兵种类型,属性等级,所需经验,单位数量,属性-生命上限,属性-近程物理攻击上限,属性-远程物理攻击上限,"
  "属性-魔法攻击上限,属性-近程物理防御上限,属性-远程物理防御上限,属性-魔法防御上限\n"
  "多语言标识,xx,xx,xx,xx,xx,xx,xx,xx,xx,xx,xx,xx\n";

constexpr std::string_view STANDARD_HEADER =
  "ResID,描述,等阶,属性等级,标准属性-生命上限,标准属性-近程物理攻击上限,标准属性-远程物理攻击上限,"
  "标准属性-魔法攻击上限,标准属性-近程物理防御上限,标准属性-远程物理防御上限,标准属性-魔法防御上限\n"
  "_iID,_kDescript,_iRank,_iAttributeLevel,_iStandard_MaxHP,_iStandard_Att_Physics_Melee,"
  "_iStandard_Att_Physics_Range,_iStandard_Att_Magic,_iStandard_Def_Physics_Melee,_iStandard_Def_Physics_Range,"
  "_iStandard_Def_Magic\n"
  "int,StringType,int,int,int,int,int,int,int,int,int\n"
  "资源ID,描述,等阶,属性等级,标准属性-生命上限,标准属性-近程物理攻击上限,标准属性-远程物理攻击上限,"
  "标准属性-魔法攻击上限,标准属性-近程物理防御上限,标准属性-远程物理防御上限,标准属性-魔法防御上限\n"
  "多语言标识,xx,xx,xx,xx,xx,xx,xx,xx,xx,xx\n";

int Whole(const Element& kEntry, std::string_view kName) { return UT_Math::ParseInt(kEntry.attribute(kName)); }
float Real(const Element& kEntry, std::string_view kName) { return UT_Math::ParseFloat(kEntry.attribute(kName)); }

// Ranks and levels count from 1; one that the list has no place for is ignored.
template<class List, class Value> void Put(List& kList, int iNumber, Value kValue) {
  if (iNumber >= 1 && iNumber <= std::ssize(kList)) kList[iNumber - 1] = kValue;
}

std::set<int> UnitTypeIDs() {
  std::set<int> kIDs;
  for (const auto& kRow : Tables().m_kCSVUnitConfig) kIDs.insert(kRow._iID);
  return kIDs;
}

std::array<float, 7> SpecialRations(const CF_UnitConfig::DataEntry& kUnit) {
  return {kUnit._fAttributeSPRation_HP,        kUnit._fAttributeSPRation_ATT_MELEE, kUnit._fAttributeSPRation_ATT_RANGE,
          kUnit._fAttributeSPRation_ATT_MAGIC, kUnit._fAttributeSPRation_DEF_MELEE, kUnit._fAttributeSPRation_DEF_RANGE,
          kUnit._fAttributeSPRation_DEF_MAGIC};
}

}  // namespace

// ---- The parameters

bool Generator::Init() {
  const auto kFile = UT_PrefabPoolManager::Instance()->AllocShared<platform::XmlFile>(PT_XML, "UnitAttributeConfig");
  if (!kFile) {
    GS_Debug::LogError("Can't Open Unit Attribute Config File ");
    return false;
  }

  constexpr std::pair<std::string_view, void (Generator::*)(const Element&)> SECTIONS[] = {
    {"UnitAttributeGlobalConfig", &Generator::_readGlobal},
    {"UnitRankAttributeRation", &Generator::_readRankRation},
    {"UnitLevelAttributeRation", &Generator::_readLevelRation},
    {"UnitRankEXP", &Generator::_readRankEXP},
    {"UnitAttributeLevelEXPRation", &Generator::_readLevelEXP},
    {"UnitCapacityLevelEXPCurve", &Generator::_readCapacityCurve}};
  for (const auto& [kTag, Read] : SECTIONS) {
    const Element kSection = kFile->root.child(kTag);
    if (!kSection) {
      GS_Debug::LogError("Unit Attribute Config File Error");
      return false;
    }
    for (const Element& kEntry : kSection.children()) (this->*Read)(kEntry);
  }
  return true;
}

void Generator::_readGlobal(const Element& kEntry) {
  m_iUnitAttributeStandard_HP = Whole(kEntry, "hpstandard");
  m_iUnitAttributeStandard_ATT = Whole(kEntry, "attstandard");
  m_iUnitAttributeStandard_DEF = Whole(kEntry, "defstandard");
  m_fUnitStartAttributePercent = Real(kEntry, "startattributepercent");
  m_fUnitBaseAttributePercent = Real(kEntry, "baseattributepercent");
  m_fUnitAdditionAttributePercent = Real(kEntry, "additionattributepercent");
}

void Generator::_readRankRation(const Element& kEntry) {
  const float fAttack = Real(kEntry, "att"), fDefence = Real(kEntry, "def");
  Put(m_kUnitRankAttributeRationList, Whole(kEntry, "rank"),
      AttributeRationConfig{Real(kEntry, "hp"), fAttack, fAttack, fAttack, fDefence, fDefence, fDefence});
}

void Generator::_readLevelRation(const Element& kEntry) {
  Put(m_afUnitLevelAttributeRationList, Whole(kEntry, "level"), Real(kEntry, "value"));
}

void Generator::_readRankEXP(const Element& kEntry) {
  Put(m_aiUnitAttributeRankEXP, Whole(kEntry, "rank"), Whole(kEntry, "attributexp"));
  Put(m_aiUnitCapacityRankEXP, Whole(kEntry, "rank"), Whole(kEntry, "capacityexp"));
}

void Generator::_readLevelEXP(const Element& kEntry) {
  Put(m_afUnitAttributeLevelEXPRation, Whole(kEntry, "level"), Real(kEntry, "value"));
}

void Generator::_readCapacityCurve(const Element& kEntry) {
  m_fUnitCapacityLevelEXPCurve_N = Real(kEntry, "curve_n");
  m_fUnitCapacityLevelEXPCurve_Scale = Real(kEntry, "curve_scale");
}

// ---- The files

bool Generator::SaveAttributeLevelUpToFile(const std::string& kFileName) {
  return _save(kFileName, ATTRIBUTE_HEADER, [this](std::string& kText) {
    for (const int iUnitTypeID : UnitTypeIDs()) _writeUnitAttributeLevelUpEntry(kText, iUnitTypeID);
  });
}

bool Generator::SaveCapacityLevelUpToFile(const std::string& kFileName) {
  return _save(kFileName, CAPACITY_HEADER, [this](std::string& kText) {
    for (const int iUnitTypeID : UnitTypeIDs()) _writeUnitCapacityLevelUpEntry(kText, iUnitTypeID);
  });
}

bool Generator::SaveAttributeStandardToFile(const std::string& kFileName) {
  return _save(kFileName, STANDARD_HEADER, [this](std::string& kText) {
    for (int iRank = 1; iRank <= RANK_COUNT; ++iRank) _writeUnitAttributeStandardEntry(kText, iRank);
  });
}

bool Generator::_save(const std::string& kFileName, std::string_view kHeader,
                      const std::function<void(std::string&)>& WriteRows) {
  std::string kText(kHeader);
  m_iWriteToCSVEntryID = 1;
  WriteRows(kText);
  if (!platform::writeFile(kFileName, std::string_view(kText))) {
    GS_Debug::LogError("Can't Create File ", kFileName);
    return false;
  }
  UT_Helper::ConvertCSVFileToASCII(kFileName);
  GS_Debug::Log("Save To File ", kFileName);
  return true;
}

void Generator::_writeRow(std::string& kText, std::string_view kName, std::initializer_list<int> kNumbers,
                          const Attributes& kAttributes, float fFactor) {
  kText.append(std::to_string(m_iWriteToCSVEntryID++)).append(",").append(kName);
  for (const int iNumber : kNumbers) kText.append(",").append(std::to_string(iNumber));
  for (const float fTerm : kAttributes) kText.append(",").append(std::to_string(cut<int>(fTerm * fFactor)));
  kText += '\n';
}

// ---- The rows

void Generator::_writeUnitAttributeLevelUpEntry(std::string& kText, int iUnitTypeID) {
  const UnitRow* kUnit = _findCreature(iUnitTypeID);
  if (!kUnit) return;
  const Attributes kTerms = _terms(kUnit->_iRank, SpecialRations(*kUnit));
  const auto fRankEXP = static_cast<float>(m_aiUnitAttributeRankEXP[kUnit->_iRank - 1]);

  float fShare = 0;
  for (int iLevel = 1; iLevel <= LC_Helper::UNIT_ATTRIBUTE_MAX_LEVEL; ++iLevel) {
    fShare += m_afUnitAttributeLevelEXPRation[iLevel - 1];
    _writeRow(kText, kUnit->_kName, {iUnitTypeID, iLevel, cut<int>(fRankEXP * fShare)}, kTerms,
              m_afUnitLevelAttributeRationList[iLevel - 1] + m_fUnitStartAttributePercent);
  }
}

void Generator::_writeUnitCapacityLevelUpEntry(std::string& kText, int iUnitTypeID) {
  constexpr int LEVELS = LC_Helper::UNIT_CAPACITY_MAX_LEVEL;
  const UnitRow* kUnit = _findCreature(iUnitTypeID);
  if (!kUnit) return;
  const Attributes kTerms = _terms(kUnit->_iRank, SpecialRations(*kUnit));
  const auto fRankEXP = static_cast<float>(m_aiUnitCapacityRankEXP[kUnit->_iRank - 1]);
  const auto kShares = _capacityShares();

  float fShare = 0;
  for (int iLevel = 1; iLevel <= LEVELS; ++iLevel) {
    const auto fLevel = static_cast<float>(iLevel);
    fShare += kShares[iLevel - 1];
    const int iUnitCount = cut<int>(kUnit->_fPerLevelCapacityCount * fLevel) + kUnit->_iBaseCapacityCount;
    const float fCeiling = iLevel == LEVELS ? 1 : fLevel * (1.0f / LEVELS) * 0.5f + 0.5f;
    _writeRow(kText, kUnit->_kName, {iUnitTypeID, iLevel, cut<int>(fRankEXP * fShare), iUnitCount}, kTerms, fCeiling);
  }
}

void Generator::_writeUnitAttributeStandardEntry(std::string& kText, int iRank) {
  constexpr int ATTRIBUTE_LEVEL = 0;
  constexpr Attributes NOTHING_SPECIAL{1, 1, 1, 1, 1, 1, 1};
  _writeRow(kText, "Rank:" + std::to_string(iRank), {iRank, ATTRIBUTE_LEVEL}, _terms(iRank, NOTHING_SPECIAL),
            /*fFactor=*/1);
}

const Generator::UnitRow* Generator::_findCreature(int iUnitTypeID) const {
  const UnitRow* kUnit = Tables().m_kCSVUnitConfig.NeedEntry(iUnitTypeID, "Can't Find Unit Config ");
  if (!kUnit) return nullptr;
  const int iRank = kUnit->_iRank;
  const bool bHasRations = iRank >= 1 && iRank <= RANK_COUNT && m_kUnitRankAttributeRationList[iRank - 1];
  return bHasRations && LC_Helper::IsRace_Creature(kUnit->_iRaceType) ? kUnit : nullptr;
}

Generator::Attributes Generator::_terms(int iRank, const Attributes& kSpecialRations) const {
  const AttributeRationConfig kRank = m_kUnitRankAttributeRationList[iRank - 1].value_or(AttributeRationConfig{});
  const int iAttack = m_iUnitAttributeStandard_ATT, iDefence = m_iUnitAttributeStandard_DEF;
  const int kStandards[] = {m_iUnitAttributeStandard_HP, iAttack, iAttack, iAttack, iDefence, iDefence, iDefence};

  Attributes kTerms{kRank.m_fRation_HP,        kRank.m_fRation_ATT_MELEE, kRank.m_fRation_ATT_RANGE,
                    kRank.m_fRation_ATT_MAGIC, kRank.m_fRation_DEF_MELEE, kRank.m_fRation_DEF_RANGE,
                    kRank.m_fRation_DEF_MAGIC};
  for (size_t i = 0; i < kTerms.size(); ++i)
    kTerms[i] = kTerms[i] * kSpecialRations[i] * static_cast<float>(kStandards[i]);
  return kTerms;
}

// What each capacity level takes of the rank's experience; the first takes none.
std::array<float, LC_Helper::UNIT_CAPACITY_MAX_LEVEL> Generator::_capacityShares() const {
  std::array<float, LC_Helper::UNIT_CAPACITY_MAX_LEVEL> kShares;
  float fSum = 0;
  for (size_t k = 0; k < kShares.size(); ++k) {
    const float fExponent = m_fUnitCapacityLevelEXPCurve_Scale * static_cast<float>(kShares.size() - 1 - k);
    const double fPower = std::pow(double{m_fUnitCapacityLevelEXPCurve_N}, double{fExponent});
    kShares[k] = static_cast<float>(k) * static_cast<float>(fPower);
    fSum += kShares[k];
  }
  for (float& fShare : kShares) fShare /= fSum;
  return kShares;
}
