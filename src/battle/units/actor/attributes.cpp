/*
 * Works out a unit's final attribute values from its sources. A source holds a flat value and
 * three percents for each attribute added to it, and the unit's map keeps pointers to such sources
 * by id. RecomputeAll folds them into one more source, the accumulating one, scales each total and
 * stores it in the array that GetAttributeFinalValue reads. Adding, removing or changing a source
 * therefore has to be followed by RecomputeAll before it counts.
 */
#include "battle/units/actor/attributes.h"

#include "core/debug/debug.h"
#include "core/helpers/limits.h"
#include "core/tables/attribute_kinds.h"
#include "platform/ground/basics/mathematics.h"
#include "platform/ground/description/description.h"

using platform::cut;

namespace {

constexpr float PERCENT_UNIT = 0.0001f;

void Add(int& iSum, int iValue) { iSum = LimitedSum(iSum, iValue); }

// Single precision, cut toward zero: the tables are balanced with exactly this rounding.
int Scaled(int iValue, int iPercent) {
  // The percent comes on top of the whole: 400 at 2500 gives 400 * 1.25 = 500, while -10000 gives
  // 0.
  return cut<int>(static_cast<float>(iValue) * (static_cast<float>(iPercent) * PERCENT_UNIT + 1));
}

int PercentOf(int iValue, int iPercent) {
  // The product is taken in 64 bits, since two large ints could overflow in 32. 320 at 2500 gives
  // 80.
  return cut<int>(static_cast<float>(int64_t{iValue} * iPercent) * PERCENT_UNIT);
}

// Stands before each index into the final values: an attribute outside the three kinds is logged,
// reads as 0 and is not stored.
bool CheckIsAttribute(UnitAttributeType eType) {
  const bool bKnown = IsGrowing(eType) || IsSpeed(eType) || IsResist(eType);
  if (!bKnown) GS_Debug::LogError("Unkonw Attribute Type ", platform::enumText(eType));
  return bKnown;
}

}  // namespace

// ---- One source

using Entry = LC_ActorAttribute_AppendMap::AttributeFuncEntry;

const Entry* LC_ActorAttribute_AppendMap::_find(UnitAttributeType eType) const {
  for (const auto& [eKey, kEntry] : m_kAttributeFuncs)
    if (eKey == eType) return &kEntry;
  return nullptr;
}

const Entry* LC_ActorAttribute_AppendMap::_findOrLog(UnitAttributeType eType) const {
  const Entry* kEntry = _find(eType);
  if (!kEntry) GS_Debug::LogError("Can't Find Attribute ", platform::enumText(eType));
  return kEntry;
}

// The reference holds only until the next new entry, since growing the vector may move them all. A
// new entry starts with zeros.
Entry& LC_ActorAttribute_AppendMap::_findOrAdd(UnitAttributeType eType) {
  if (const Entry* kEntry = _find(eType)) return const_cast<Entry&>(*kEntry);
  return m_kAttributeFuncs.emplace_back(eType, Entry{}).second;
}

void LC_ActorAttribute_AppendMap::AddAttributeValueFunc(UnitAttributeType eType, int iValue) {
  Add(_findOrAdd(eType).m_iValueFunc, iValue);
}

void LC_ActorAttribute_AppendMap::AddAttributePercentFunc_SingleValue(UnitAttributeType eType, int iPercent) {
  if (_findOrLog(eType)) Add(_findOrAdd(eType).m_iPercentFunc_SingleValue, iPercent);
}

void LC_ActorAttribute_AppendMap::AddAttributePercentFunc_SumValue(UnitAttributeType eType, int iPercent) {
  Add(_findOrAdd(eType).m_iPercentFunc_SumValue, iPercent);
}

void LC_ActorAttribute_AppendMap::AddAttributePercentFunc_FinalValue(UnitAttributeType eType, int iPercent) {
  Add(_findOrAdd(eType).m_iPercentFunc_FinalValue, iPercent);
}

int64_t LC_ActorAttribute_AppendMap::GetAttributeValueFunc(UnitAttributeType eType) const {
  const Entry* kEntry = _findOrLog(eType);
  return kEntry ? kEntry->m_iValueFunc : 0;
}

int64_t LC_ActorAttribute_AppendMap::GetAttributePercentFunc_SingleValue(UnitAttributeType eType) const {
  const Entry* kEntry = _findOrLog(eType);
  return kEntry ? kEntry->m_iPercentFunc_SingleValue : 0;
}

int LC_ActorAttribute_AppendMap::GetAttributePercentFunc_FinalValue(UnitAttributeType eType) const {
  const Entry* kEntry = _findOrLog(eType);
  return kEntry ? kEntry->m_iPercentFunc_FinalValue : 0;
}

// ---- All sources of a unit

void LC_ActorAttribute_Map::AddAttributeAppendMap(int iAppendMapID, LC_ActorAttribute_AppendMap& kAppendMap) {
  if (GetAttributeAppendMap(iAppendMapID)) {
    GS_Debug::LogError("Can't Add Duplicate Attribute Append Map", iAppendMapID);
    return;
  }
  // Only the address is kept, so later changes to the source reach the next RecomputeAll without
  // adding it again.
  m_akAttributeAppendMaps.emplace_back(iAppendMapID, &kAppendMap);
}

void LC_ActorAttribute_Map::RemoveAttributeAppendMap(int iAppendMapID) {
  std::erase_if(m_akAttributeAppendMaps, [=](const auto& kSource) { return kSource.first == iAppendMapID; });
}

LC_ActorAttribute_AppendMap* LC_ActorAttribute_Map::GetAttributeAppendMap(int iAppendMapID) const {
  for (const auto& [iID, kSource] : m_akAttributeAppendMaps)
    if (iID == iAppendMapID) return kSource;
  return nullptr;
}

void LC_ActorAttribute_Map::ReUse() {
  m_akAttributeAppendMaps.clear();
  m_kAccumulateAppendMap.Clear();
}

void LC_ActorAttribute_Map::RecomputeAll() {
  // Starting from zeros, an attribute that no source names any more ends at 0 instead of keeping
  // its old value.
  _clearAllAttributeFinalValue();
  m_kAccumulateAppendMap.Clear();

  // Each source scales its own flat value; the other percents are only summed.
  for (const auto& [iID, kSource] : m_akAttributeAppendMaps)
    for (const auto& [eType, kEntry] : kSource->m_kAttributeFuncs) {
      // Fetched anew for each entry, because adding one may move the earlier totals.
      Entry& kTotal = m_kAccumulateAppendMap._findOrAdd(eType);
      Add(kTotal.m_iValueFunc, kEntry.m_iValueFunc);
      // A flat 320 with 2500 of its own adds 320 + 80 = 400 to the total.
      Add(kTotal.m_iValueFunc, PercentOf(kEntry.m_iValueFunc, kEntry.m_iPercentFunc_SingleValue));
      Add(kTotal.m_iPercentFunc_SumValue, kEntry.m_iPercentFunc_SumValue);
      Add(kTotal.m_iPercentFunc_FinalValue, kEntry.m_iPercentFunc_FinalValue);
    }

  // Then the two sums of percents scale the total, one after the other.
  for (const auto& [eType, kTotal] : m_kAccumulateAppendMap.m_kAttributeFuncs) {
    // A total of 400 with sums of 2500 and 5000 becomes 500 and then 750; adding the two percents
    // first would give 700.
    const int iSum = Scaled(kTotal.m_iValueFunc, kTotal.m_iPercentFunc_SumValue);
    _setAttributeFinalValue(eType, Scaled(iSum, kTotal.m_iPercentFunc_FinalValue));
  }
}

int LC_ActorAttribute_Map::GetAttributeFinalValue(UnitAttributeType eType) const {
  return CheckIsAttribute(eType) ? m_iAttributeFinalValues[eType] : 0;
}

void LC_ActorAttribute_Map::_setAttributeFinalValue(UnitAttributeType eType, int iValue) {
  if (CheckIsAttribute(eType)) m_iAttributeFinalValues[eType] = iValue;
}
