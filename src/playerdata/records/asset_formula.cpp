/*
 * Keeps an entry for each formula that was discovered, researched or had a slot found, and derives
 * counts by kind, race and rank from those entries and the formula table. Changes go through
 * _findOrCreateDataEntry, which marks the content semaphore for a new entry, while the changing
 * method marks that of the entry itself. The derived counts are rebuilt as a whole on a discovery
 * and after a load, not on research, so they can lag behind the entries until then.
 */
#include "playerdata/records/asset_formula.h"

#include "core/debug/debug.h"
#include "core/shared/semaphore.h"
#include "core/shared/shared_rules.h"
#include "core/tables/game_data.h"
#include "online/protocol/player_state.pb.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_notify.h"

PLATFORM_CLASS(LC_Asset_Formula)
PLATFORM_ENUM(LC_Asset_Formula::DiscoverSlotMask)

namespace {

// Looks up without inserting, so a race or rank never counted reads as 0 and the map stays as it
// is.
int CountIn(const std::map<int, int>& kMap, int iKey) {
  const auto it = kMap.find(iKey);
  return it == kMap.end() ? 0 : it->second;
}

// Null both when the tables are not there and when they have no such row; callers have to check.
const CF_FormulaConfig::DataEntry* FormulaRow(int iFormulaID) {
  const LC_DBManager* kTables = LC_DBManager::Instance();
  return kTables ? kTables->m_kCSVFormulaConfig.GetEntryPtr(iFormulaID) : nullptr;
}

}  // namespace

void LC_Asset_Formula::DiscoverFormula(int iFormulaID) {
  // The entry is made before the table is asked, so it remains, undiscovered, even if the row
  // turns out to be missing.
  DataEntry& kEntry = _findOrCreateDataEntry(iFormulaID);
  if (kEntry.m_bDiscovered) return;
  const auto* kRow = FormulaRow(iFormulaID);
  if (!kRow) return GS_Debug::LogError("Can't find Formula Config ", iFormulaID);

  if (kRow->_iFormulaType == FT_ITEM) LC_Helper::PushNotify(LC_Asset_Notify::NT_NEW_FORMULA_ITEM, iFormulaID);
  // A new unit raises two notifications, and a third if its type is a root unit; an item raises
  // one. Other formula types are discovered without any.
  if (kRow->_iFormulaType == FT_UNIT) {
    LC_Helper::PushNotify(LC_Asset_Notify::NT_NEW_FORMULA_UNIT, iFormulaID);
    LC_Helper::PushNotify(LC_Asset_Notify::NT_NEW_UNIT, iFormulaID);
    if (LC_Helper::IsRootUnitTypeID(iFormulaID)) LC_Helper::PushNotify(LC_Asset_Notify::NT_NEW_ROOT_UNIT, iFormulaID);
  }
  // Set only once the row is known, so a discovery that failed for want of a row can be tried
  // again. The recount and the semaphore come after it.
  kEntry.m_bDiscovered = true;
  _computeDiscoverdFormulaCount();
  LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_FORMULA_ENTRY, iFormulaID);
}

bool LC_Asset_Formula::IsDiscoverFormula(int iFormulaID) const {
  const DataEntry* kEntry = GetDataEntry(iFormulaID);
  return kEntry && kEntry->m_bDiscovered;
}

int LC_Asset_Formula::GetFormulaResearchCount(int iFormulaID) const {
  const DataEntry* kEntry = GetDataEntry(iFormulaID);
  return kEntry ? kEntry->m_iResearchCount : 0;
}

void LC_Asset_Formula::AddFormulaResearchCount(int iFormulaID, int iAddCount) {
  DataEntry& kEntry = _findOrCreateDataEntry(iFormulaID);
  // Research ends with discovery: a later call logs an error and leaves the count as it was.
  if (kEntry.m_bDiscovered) return GS_Debug::LogError("Can't add discovered formula research count");
  kEntry.m_iResearchCount += iAddCount;
  LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_FORMULA_ENTRY, iFormulaID);
}

bool LC_Asset_Formula::GetFormulaDiscoverSlotMask(int iFormulaID, DiscoverSlotMask eMask) const {
  const DataEntry* kEntry = GetDataEntry(iFormulaID);
  // Each slot is one bit. With slots 1 and 3 found the value is 1 + 4 = 5, so asking for DSM_3
  // gives 5 & 4 = 4, true, and for DSM_2 gives 5 & 2 = 0, false.
  return kEntry && (kEntry->m_uiDiscoverSlotMaskValue & eMask) != 0;
}

void LC_Asset_Formula::SetFormulaDiscoverSlotMask(int iFormulaID, DiscoverSlotMask eMask) {
  // Bits are only ever added, and setting one twice leaves the value the same.
  _findOrCreateDataEntry(iFormulaID).m_uiDiscoverSlotMaskValue |= eMask;
  LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_FORMULA_ENTRY, iFormulaID);
}

int LC_Asset_Formula::GetDiscoveredFormulaCountByRaceType(int iRaceType) const {
  return CountIn(m_kDiscoveredFormulaRaceMap, iRaceType);
}
int LC_Asset_Formula::GetDiscoveredFormulaCountByRank_Unit(int iRank) const {
  return CountIn(m_kDiscoveredFormulaRankMap_Unit, iRank);
}
int LC_Asset_Formula::GetDiscoveredFormulaCountByRank_Item(int iRank) const {
  return CountIn(m_kDiscoveredFormulaRankMap_Item, iRank);
}

int LC_Asset_Formula::GetFormulaCountByRaceType(int iRaceType) const {
  const LC_DBManager* kTables = LC_DBManager::Instance();
  // Filled once and then kept. If the tables are not there yet the map stays empty, the answer is
  // 0, and the next call tries again.
  if (m_kFormulaCountMap.empty() && kTables)
    for (const auto& kRow : kTables->m_kCSVFormulaConfig) ++m_kFormulaCountMap[kRow._iFormulaRaceType];
  return CountIn(m_kFormulaCountMap, iRaceType);
}

// The reference points into the map, so use it before another entry is added.
LC_Asset_Formula::DataEntry& LC_Asset_Formula::_findOrCreateDataEntry(int iFormulaID) {
  if (DataEntry* kPresent = m_kDataEntries.find(iFormulaID)) return *kPresent;
  DataEntry& kEntry = m_kDataEntries.set(iFormulaID, {.m_iFormulaID = iFormulaID});
  LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_FORMULA_CONTENT);
  return kEntry;
}

void LC_Asset_Formula::_computeDiscoverdFormulaCount() {
  // Starts from zero each time; counting on top of the old numbers would count earlier entries
  // again.
  m_iDiscoveredFormulaCount_Item = m_iDiscoveredFormulaCount_Unit = 0;
  m_kDiscoveredFormulaRaceMap.clear();
  m_kDiscoveredFormulaRankMap_Unit.clear();
  m_kDiscoveredFormulaRankMap_Item.clear();
  for (const auto& [iFormulaID, kEntry] : m_kDataEntries) {
    const auto* kRow = FormulaRow(iFormulaID);
    // An entry whose formula is no longer in the table stays saved but takes no part in the
    // counts.
    if (!kRow) continue;
    ++m_kDiscoveredFormulaRaceMap[kRow->_iFormulaRaceType];
    if (kRow->_iFormulaType == FT_ITEM) {
      ++m_iDiscoveredFormulaCount_Item;
      ++m_kDiscoveredFormulaRankMap_Item[kRow->_iFormulaRank];
    } else if (kRow->_iFormulaType == FT_UNIT) {
      ++m_iDiscoveredFormulaCount_Unit;
      ++m_kDiscoveredFormulaRankMap_Unit[kRow->_iFormulaRank];
    }
  }
}

void LC_Asset_Formula::SaveAssetToPB(Protocol::MG_AssetFormula_Data& kPB) const {
  for (const auto& [iFormulaID, kEntry] : m_kDataEntries) {
    auto* kSaved = kPB.add_formulalist();
    kSaved->set_formulaid(kEntry.m_iFormulaID);
    kSaved->set_discovered(kEntry.m_bDiscovered);
    kSaved->set_researchcount(kEntry.m_iResearchCount);
    kSaved->set_discoverslotmaskvalue(kEntry.m_uiDiscoverSlotMaskValue);
  }
}

void LC_Asset_Formula::LoadAssetFromPB(const Protocol::MG_AssetFormula_Data* kPB) {
  ReUse();
  if (!kPB) return;
  // Entries go straight into the map, so a load sends no notifications or semaphores. The braces
  // fill DataEntry by position: a field moved or inserted there has to be moved here as well.
  for (const auto& kSaved : kPB->formulalist())
    m_kDataEntries.set(kSaved.formulaid(), {kSaved.formulaid(), kSaved.discovered(), kSaved.researchcount(),
                                            kSaved.discoverslotmaskvalue()});
  _computeDiscoverdFormulaCount();
}
