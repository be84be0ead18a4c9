/*
 * Counts the wounded for each unit type and keeps their total, against which new arrivals are
 * limited. Adding and reducing change one entry, mark what changed and then compute the total
 * anew. The content semaphore stands for types that come or go, the entry semaphore for the count
 * of one type.
 */
#include "playerdata/records/asset_respawn.h"

#include "core/debug/debug.h"
#include "core/helpers/limits.h"
#include "core/shared/semaphore.h"
#include "online/protocol/player_state.pb.h"
#include "platform/ground/description/class_registration.h"

#include <algorithm>

PLATFORM_CLASS(LC_Asset_Respawn)

namespace {
void MarkContent() { LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_RESPAWN_CONTENT); }
void MarkEntry(int iUnitTypeID) { LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_RESPAWN_ENTRY, iUnitTypeID); }
}  // namespace

std::vector<int> LC_Asset_Respawn::GetAllUnitTypeIDList() const {
  std::vector<int> kTypes;
  for (const auto& [iUnitTypeID, kEntry] : m_kDataEntries) kTypes.push_back(iUnitTypeID);
  return kTypes;
}

int LC_Asset_Respawn::AddRespawnCount(int iUnitTypeID, int iCount) {
  // Takes in no more than there is room for: with 95 wounded and 8 new ones, 5 are added and
  // returned. The inner max keeps the room at 0 when a loaded total is already above the limit.
  const int iAdded = std::min(iCount, std::max(MOST_WOUNDED - m_iCurrentUnitsCount, 0));
  if (iAdded < 1) return 0;
  if (DataEntry* kEntry = m_kDataEntries.find(iUnitTypeID)) {
    kEntry->m_iUnitCount += iAdded;
  } else {
    m_kDataEntries.set(iUnitTypeID, {iUnitTypeID, iAdded});
    MarkContent();
  }
  MarkEntry(iUnitTypeID);
  _computeUnitsCount();
  return iAdded;
}

void LC_Asset_Respawn::ReduceRespawnCount(int iUnitTypeID, int iCount) {
  DataEntry* kEntry = m_kDataEntries.find(iUnitTypeID);
  if (!kEntry) return GS_Debug::LogError("Can't Find DataEntry ", iUnitTypeID);
  kEntry->m_iUnitCount -= iCount;
  // Taking as many as there are, or more, removes the entry, so no count of 0 or below stays
  // behind.
  if (kEntry->m_iUnitCount < 1) {
    m_kDataEntries.remove(iUnitTypeID);
    MarkContent();
  }
  MarkEntry(iUnitTypeID);
  _computeUnitsCount();
}

void LC_Asset_Respawn::_computeUnitsCount() {
  m_iCurrentUnitsCount = 0;
  for (const auto& [iUnitTypeID, kEntry] : m_kDataEntries)
    m_iCurrentUnitsCount = LimitedSum(m_iCurrentUnitsCount, kEntry.m_iUnitCount);
}

void LC_Asset_Respawn::SaveAssetToPB(Protocol::MG_AssetRespawn_Data& kPB) const {
  for (const auto& [iUnitTypeID, kEntry] : m_kDataEntries) {
    auto* kSaved = kPB.add_unitlist();
    kSaved->set_unittypeid(kEntry.m_iUnitTypeID);
    kSaved->set_unitcount(kEntry.m_iUnitCount);
  }
}

void LC_Asset_Respawn::LoadAssetFromPB(const Protocol::MG_AssetRespawn_Data* kPB) {
  ReUse();
  if (!kPB) return;
  for (const auto& kSaved : kPB->unitlist())
    m_kDataEntries.set(kSaved.unittypeid(), {kSaved.unittypeid(), kSaved.unitcount()});
  MarkContent();
  // The total is not part of the save and has to be summed up from the loaded entries.
  _computeUnitsCount();
}
