/*
 * Keeps what the player has of each unit type: count, experience, levels, morale, attribute gains
 * and food eaten. Most changes follow one path: find or create the entry, limit the change, check
 * whether all attributes are at their best, then mark the entry. Changes of the count and of the
 * attribute experience also have the troop's score computed again. The adding methods for
 * attributes and experience return what took effect, so a caller can tell when nothing did.
 */
#include "playerdata/records/asset_units.h"

#include "core/helpers/limits.h"
#include "core/shared/semaphore.h"
#include "core/tables/attribute_kinds.h"
#include "core/tables/game_data_lookup.h"
#include "online/protocol/player_state.pb.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_manager.h"
#include "playerdata/rules/unit_values.h"

#include <algorithm>

PLATFORM_CLASS(LC_Asset_Units)

using namespace Protocol;

namespace {

void MarkEntry(int iUnitTypeID) { LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_UNITS_ENTRY, iUnitTypeID); }
void MarkContent() { LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_UNITS_CONTENT); }

// Needed after a change of the count or the attribute level; the troop's score is built from the
// unit count and the MC of each type.
void RecomputeTroopMC() { Player().m_kAsset_Troop.StandAlone_RecomputeMaxMC(); }

// Adds experience and raises the level to the highest whose total is reached. False at the highest level, where nothing
// more is learnt, and when a row is missing.
template<class FindRow> bool AddEXP(int& iTotal, int& iLevel, int iMaxLevel, int iEXP, FindRow Row) {
  if (iLevel >= iMaxLevel) return false;
  iTotal = LimitedSum(iTotal, iEXP);
  // The total is not used up by a level, and one gain can raise several. With 80 at level 1, a
  // gain of 250 makes 330; if levels 2, 3 and 4 need 100, 300 and 600, the level becomes 3.
  for (; iLevel < iMaxLevel; ++iLevel) {
    const auto* kNext = Row(iLevel + 1);
    if (!kNext) return false;
    if (iTotal < kNext->_iNeedEXP) break;
  }
  return true;
}

}  // namespace

int LC_Asset_Units::DataEntry::GetUnitAdditionAttribute(int iAttributeType) const {
  const int* iSum = m_kUnitDynamicAttributes.find(iAttributeType);
  return iSum ? *iSum : 0;
}

const LC_Asset_Units::DataEntry& LC_Asset_Units::GetUnitEntryOrDefault(int iUnitTypeID) const {
  // One shared entry with default values stands in for a type without one, so reading does not add
  // it to the map.
  static const DataEntry kNeverOwned;
  const DataEntry* kEntry = GetUnitEntry(iUnitTypeID);
  return kEntry ? *kEntry : kNeverOwned;
}

uint32_t LC_Asset_Units::GetUnitCount(int iUnitTypeID) const {
  const DataEntry* kEntry = GetUnitEntry(iUnitTypeID);
  return kEntry ? kEntry->m_uiUnitCount : 0;
}

int LC_Asset_Units::GetUnitUsedFoodItemCount(int iUnitTypeID, int iItemTypeID) const {
  const DataEntry* kEntry = GetUnitEntry(iUnitTypeID);
  const int* iCount = kEntry ? kEntry->m_kUsedFoodItemRecord.find(iItemTypeID) : nullptr;
  return iCount ? *iCount : 0;
}

int LC_Asset_Units::AddUnitAttributeEXP(int iUnitTypeID, int iEXP) {
  DataEntry& kEntry = _findOrCreateUnitEntry(iUnitTypeID);
  const auto Row = [=](int iLevel) {
    return LC_DBHelper::Instance().GetUnitAttributeLevelUpEntry(iUnitTypeID, iLevel);
  };
  if (!AddEXP(kEntry.m_iUnitAttributeEXP, kEntry.m_iUnitAttributeLevel, LC_Helper::UNIT_ATTRIBUTE_MAX_LEVEL, iEXP, Row))
    return 0;
  // The higher level may have brought the last attribute to its best, so the check runs after it
  // is set.
  _recomputeUnitAttribute(iUnitTypeID);
  MarkEntry(iUnitTypeID);
  RecomputeTroopMC();
  return iEXP;
}

// Works like the attribute experience, but the capacity level sets limits: the ceiling in
// AddUnitDynamicAttribute and the most units in AddUnitCount.
int LC_Asset_Units::AddUnitCapacityEXP(int iUnitTypeID, int iEXP) {
  DataEntry& kEntry = _findOrCreateUnitEntry(iUnitTypeID);
  const auto Row = [=](int iLevel) { return LC_DBHelper::Instance().GetUnitCapacityLevelUpEntry(iUnitTypeID, iLevel); };
  if (!AddEXP(kEntry.m_iUnitCapacityEXP, kEntry.m_iUnitCapacityLevel, LC_Helper::UNIT_CAPACITY_MAX_LEVEL, iEXP, Row))
    return 0;
  _recomputeUnitAttribute(iUnitTypeID);
  MarkEntry(iUnitTypeID);
  return iEXP;
}

int LC_Asset_Units::AddUnitDynamicAttribute(int iUnitTypeID, int iAttributeType, int iValue) {
  DataEntry& kEntry = _findOrCreateUnitEntry(iUnitTypeID);
  const int iCeil = LC_Helper::GetUnitAttributeCeil(iUnitTypeID, kEntry.m_iUnitCapacityLevel, iAttributeType);
  // The whole value of the attribute is held against the ceiling, not just the sum gained here.
  const int iCurrent = LC_Helper::GetUnitAttributeFromAssets(iUnitTypeID, iAttributeType);
  if (iCurrent >= iCeil) return 0;
  // With a ceiling of 50 and a value of 47, a gain of 5 adds 3 and returns 3.
  const int iAdded = std::min(iValue, iCeil - iCurrent);
  kEntry.m_kUnitDynamicAttributes[iAttributeType] += iAdded;
  _recomputeUnitAttribute(iUnitTypeID);
  MarkEntry(iUnitTypeID);
  return iAdded;
}

int LC_Asset_Units::ReduceUnitDynamicAttribute(int iUnitTypeID, int iAttributeType, int iValue) {
  DataEntry& kEntry = _findOrCreateUnitEntry(iUnitTypeID);
  const int iCurrent = LC_Helper::GetUnitAttributeFromAssets(iUnitTypeID, iAttributeType);
  if (iCurrent < 2) return 0;
  // At least 1 is left of the whole value: from 5, taking 10 takes 4 and returns -4. A value of 1
  // or less is not touched.
  const int iTaken = std::min(iCurrent - 1, iValue);
  kEntry.m_kUnitDynamicAttributes[iAttributeType] -= iTaken;
  _recomputeUnitAttribute(iUnitTypeID);
  MarkEntry(iUnitTypeID);
  return -iTaken;
}

int LC_Asset_Units::ChangeUnitMorale(int iUnitTypeID, int iChange) {
  // Only looks the entry up: morale of a type without an entry does not change, and none is
  // created.
  DataEntry* kEntry = m_kDataEntries.find(iUnitTypeID);
  if (!kEntry) return 0;
  const int iOld = kEntry->m_iUnitMorale;
  kEntry->m_iUnitMorale = std::clamp(LimitedSum(iOld, iChange), 0, LC_Helper::UNIT_MORALE_MAX_VALUE);
  MarkEntry(iUnitTypeID);
  // Returns the real change after clamping: a morale of 3 changed by -5 ends at 0 and gives -3.
  return kEntry->m_iUnitMorale - iOld;
}

void LC_Asset_Units::AddUnitUsedFoodItemCount(int iUnitTypeID, int iItemTypeID, int iCount) {
  int& iEaten = _findOrCreateUnitEntry(iUnitTypeID).m_kUsedFoodItemRecord[iItemTypeID];
  iEaten = LimitedSum(iEaten, iCount);
}

void LC_Asset_Units::AddUnitCount(int iUnitTypeID, uint32_t uiCount) {
  DataEntry& kEntry = _findOrCreateUnitEntry(iUnitTypeID);
  const auto* kRow = LC_DBHelper::Instance().GetUnitCapacityLevelUpEntry(iUnitTypeID, kEntry.m_iUnitCapacityLevel);
  // Without a row or a positive limit for the current capacity level no units are added.
  if (!kRow || kRow->_iUnitCount <= 0) return;
  const uint32_t uiCap = static_cast<uint32_t>(kRow->_iUnitCount);
  if (kEntry.m_uiUnitCount >= uiCap) return;
  // The test above makes sure that the unsigned difference cannot wrap. With a limit of 20 and 18
  // present, 5 new units become 2.
  const uint32_t uiAdded = std::min(uiCount, uiCap - kEntry.m_uiUnitCount);
  kEntry.m_uiUnitCount += uiAdded;
  // The achievement counts the units that were really added, not those asked for.
  Player().m_kAsset_Achivement.AddVariable("RecriutSoldierCount", static_cast<int>(uiAdded));
  MarkEntry(iUnitTypeID);
  LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_TROOP_CONTENT);
  RecomputeTroopMC();
}

// Returns how many are left, not how many were taken.
uint32_t LC_Asset_Units::ReduceUnitCount(int iUnitTypeID, uint32_t uiCount) {
  DataEntry& kEntry = _findOrCreateUnitEntry(iUnitTypeID);
  if (uiCount < kEntry.m_uiUnitCount) {
    kEntry.m_uiUnitCount -= uiCount;
  } else {
    // Asking for more than there are ends at 0 instead of wrapping. The entry stays, so levels,
    // experience and food are still there when new units come.
    kEntry.m_uiUnitCount = 0;
    MarkContent();
  }
  MarkEntry(iUnitTypeID);
  RecomputeTroopMC();
  return kEntry.m_uiUnitCount;
}

// The entry is in the map before its attributes are looked at: they are computed from it.
LC_Asset_Units::DataEntry& LC_Asset_Units::_findOrCreateUnitEntry(int iUnitTypeID) {
  if (DataEntry* kPresent = m_kDataEntries.find(iUnitTypeID)) return *kPresent;
  DataEntry& kEntry = m_kDataEntries[iUnitTypeID];
  kEntry.m_iUnitTypeID = iUnitTypeID;
  _recomputeUnitAttribute(iUnitTypeID);
  MarkContent();
  return kEntry;
}

// A type whose attributes have all been at their best is remembered, and stays so.
void LC_Asset_Units::_recomputeUnitAttribute(int iUnitTypeID) {
  // The search keeps each type in the list once and spares the check for a type already known.
  const auto it = std::find(m_kMaxAttributeUnitList.begin(), m_kMaxAttributeUnitList.end(), iUnitTypeID);
  if (it == m_kMaxAttributeUnitList.end() && _isMaxUnitAttribute(iUnitTypeID))
    m_kMaxAttributeUnitList.push_back(iUnitTypeID);
}

bool LC_Asset_Units::_isMaxUnitAttribute(int iUnitTypeID) const {
  // Measured against the ceiling of the highest capacity level: a type that has reached the
  // ceiling of a lower level does not count yet.
  return std::ranges::all_of(GrowingAttribute::ALL, [&](const GrowingAttribute& kAttribute) {
    return LC_Helper::GetUnitAttributeFromAssets(iUnitTypeID, kAttribute.m_eType) >=
           LC_Helper::GetUnitAttributeCeil(iUnitTypeID, LC_Helper::UNIT_CAPACITY_MAX_LEVEL, kAttribute.m_eType);
  });
}

// The list of types at their best is not written; loading finds them again from the attributes.
void LC_Asset_Units::SaveAssetToPB(MG_AssetUnits_Data& kPB) const {
  for (const auto& [iUnitTypeID, kEntry] : m_kDataEntries) {
    auto* kSaved = kPB.add_unitslist();
    kSaved->set_unittypeid(kEntry.m_iUnitTypeID);
    kSaved->set_unitattributeexp(kEntry.m_iUnitAttributeEXP);
    kSaved->set_unitcapacityexp(kEntry.m_iUnitCapacityEXP);
    kSaved->set_unitattributelevel(kEntry.m_iUnitAttributeLevel);
    kSaved->set_unitcapacitylevel(kEntry.m_iUnitCapacityLevel);
    kSaved->set_unitcount(kEntry.m_uiUnitCount);
    kSaved->set_unitmorale(kEntry.m_iUnitMorale);
    for (const auto& [iType, iSum] : kEntry.m_kUnitDynamicAttributes) {
      auto* kPair = kSaved->add_unitdynamicattributes();
      kPair->set_x(iType);
      kPair->set_y(iSum);
    }
    for (const auto& [iItemTypeID, iCount] : kEntry.m_kUsedFoodItemRecord) {
      auto* kPair = kSaved->add_usedfooditemrecord();
      kPair->set_x(static_cast<uint32_t>(iItemTypeID));
      kPair->set_y(static_cast<uint32_t>(iCount));
    }
  }
}

void LC_Asset_Units::LoadAssetFromPB(const MG_AssetUnits_Data* kPB) {
  ReUse();
  if (!kPB) return;
  for (const auto& kSaved : kPB->unitslist()) {
    // Filled by position, so the values must follow the order of the fields in DataEntry. The two
    // empty maps at the end are filled below.
    DataEntry kEntry{kSaved.unittypeid(),
                     kSaved.unitattributeexp(),
                     kSaved.unitcapacityexp(),
                     kSaved.unitattributelevel(),
                     kSaved.unitcapacitylevel(),
                     kSaved.unitcount(),
                     kSaved.unitmorale(),
                     {},
                     {}};
    for (const auto& kPair : kSaved.unitdynamicattributes()) kEntry.m_kUnitDynamicAttributes.set(kPair.x(), kPair.y());
    for (const auto& kPair : kSaved.usedfooditemrecord())
      kEntry.m_kUsedFoodItemRecord.set(static_cast<int>(kPair.x()), static_cast<int>(kPair.y()));
    m_kDataEntries.set(kSaved.unittypeid(), std::move(kEntry));
    // Must come after the entry is in the map, because the attributes are computed from there. The
    // ID is read from kSaved, since kEntry has been moved away.
    _recomputeUnitAttribute(kSaved.unittypeid());
    MarkEntry(kSaved.unittypeid());
  }
  MarkContent();
}
