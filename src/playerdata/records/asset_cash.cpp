/*
 * Holds one balance per cash type in a map and changes it only by whole additions or covered
 * reductions, marking the semaphore of the type each time. Saving and loading both walk one table
 * that pairs a cash type with its field in the section, so the two directions cannot drift apart.
 */
#include "playerdata/records/asset_cash.h"

#include "core/helpers/limits.h"
#include "core/shared/protocol_enums.h"
#include "core/shared/semaphore.h"
#include "online/protocol/player_state.pb.h"
#include "platform/ground/description/class_registration.h"

PLATFORM_CLASS(LC_Asset_Cash)

namespace {

using Section = Protocol::MG_AssetCash_Data;
// Read and Write are pointers to the section's own getter and setter for one field.
struct SavedCash {
  CashType eCashType;
  uint64_t (Section::*Read)() const;
  void (Section::*Write)(uint64_t);
};
// A cash type that is to outlast a save needs a row here and a field in the section.
constexpr SavedCash SAVED_CASH[] = {
  {CT_COIN, &Section::cash_coin, &Section::set_cash_coin},
  {CT_CHALLENGE_COIN, &Section::cash_challengecoin, &Section::set_cash_challengecoin},
  {CT_SALT, &Section::cash_salt, &Section::set_cash_salt},
  {CT_SULFUR, &Section::cash_sulfur, &Section::set_cash_sulfur},
  {CT_ACID, &Section::cash_acid, &Section::set_cash_acid},
  {CT_WATER, &Section::cash_water, &Section::set_cash_water},
  {CT_FIRE, &Section::cash_fire, &Section::set_cash_fire},
  {CT_SOIL, &Section::cash_soil, &Section::set_cash_soil},
  {CT_AIR, &Section::cash_air, &Section::set_cash_air},
  {CT_LEAD, &Section::cash_lead, &Section::set_cash_lead},
  {CT_TIN, &Section::cash_tin, &Section::set_cash_tin},
  {CT_IRON, &Section::cash_iron, &Section::set_cash_iron},
  {CT_GOLD, &Section::cash_gold, &Section::set_cash_gold},
  {CT_COPPER, &Section::cash_copper, &Section::set_cash_copper},
  {CT_HG, &Section::cash_hg, &Section::set_cash_hg},
  {CT_SILVER, &Section::cash_silver, &Section::set_cash_silver},
};

}  // namespace

uint64_t LC_Asset_Cash::GetCash(int iCashType) const {
  const auto it = m_kDataEntries.find(iCashType);
  return it == m_kDataEntries.end() ? 0 : it->second;
}

uint64_t LC_Asset_Cash::AddCash(int iCashType, uint64_t ullAddValue) {
  // The brackets create a missing entry with 0, so even adding 0 opens a balance that can be
  // reduced afterwards.
  uint64_t& ullBalance = m_kDataEntries[iCashType];
  ullBalance = LimitedSum(ullBalance, ullAddValue);
  LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_CASH_ENTRY, iCashType);
  return ullBalance;
}

bool LC_Asset_Cash::ReduceCash(int iCashType, uint64_t ullReduceValue) {
  const auto it = m_kDataEntries.find(iCashType);
  // Comparing before subtracting keeps the unsigned balance from wrapping round. With 50 in hand,
  // a reduction by 60 returns false and leaves 50, with no semaphore marked.
  if (it == m_kDataEntries.end() || ullReduceValue > it->second) return false;
  it->second -= ullReduceValue;
  LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_CASH_ENTRY, iCashType);
  return true;
}

void LC_Asset_Cash::SaveAssetToPB(Protocol::MG_AssetCash_Data& kPB) const {
  for (const SavedCash& kSaved : SAVED_CASH) (kPB.*kSaved.Write)(GetCash(kSaved.eCashType));
}

void LC_Asset_Cash::LoadAssetFromPB(const Protocol::MG_AssetCash_Data* kPB) {
  ReUse();
  if (!kPB) return;
  // Going through AddCash gives each type of the table an entry, even at 0, and marks its
  // semaphore.
  for (const SavedCash& kSaved : SAVED_CASH) AddCash(kSaved.eCashType, (kPB->*kSaved.Read)());
}
