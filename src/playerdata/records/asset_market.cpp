#include "playerdata/records/asset_market.h"

#include "core/debug/debug.h"
#include "core/helpers/limits.h"
#include "core/shared/protocol_enums.h"
#include "core/shared/semaphore.h"
#include "core/shared/shared_rules.h"
#include "online/protocol/player_state.pb.h"
#include "platform/ground/basics/random.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_manager.h"
#include "playerdata/rules/economy.h"

#include <algorithm>

PLATFORM_CLASS(LC_Asset_Market)

namespace {

constexpr CashType TRADED[] = {CT_SALT, CT_SULFUR, CT_ACID, CT_LEAD,   CT_TIN, CT_IRON,
                               CT_GOLD, CT_COPPER, CT_HG,   CT_SILVER, CT_COIN};
constexpr int LEAST_BUDGET = 2000;
constexpr int MARKET_AREA = 100005;  // owning it opens the market

void MarkContent() { LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_MARKET_CONTENT); }

LC_Asset_Market::DataEntry RandomStock(CashType eCashType, int iBudget) {
  const int iMost =
    LC_Helper::CountForValue(static_cast<float>(iBudget), LC_Helper::GetVecTypePrice(VT_CASH, eCashType));
  LC_Asset_Market::DataEntry kEntry;
  kEntry.m_iCashType = eCashType;
  kEntry.m_ullCashCount =
    std::max(static_cast<uint64_t>(platform::gameRandom().whole(0, iMost)), LC_Helper::MARKET_CASH_BASE_COUNT);
  kEntry.m_fCashBuyPriceRate = platform::gameRandom().real(0.8f, 1.6f);
  kEntry.m_fCashSellPriceRate = platform::gameRandom().real(0.4f, 1.0f);
  if (kEntry.m_fCashSellPriceRate >= kEntry.m_fCashBuyPriceRate)
    kEntry.m_fCashSellPriceRate = kEntry.m_fCashBuyPriceRate - 0.1f;
  return kEntry;
}

}  // namespace

uint64_t LC_Asset_Market::GetCashCount(int iCashType) const {
  const DataEntry* kEntry = GetCashEntry(iCashType);
  return kEntry ? kEntry->m_ullCashCount : 0;
}

void LC_Asset_Market::AddCashEntry(int iCashType, const DataEntry& kCashEntry) {
  if (m_kDataEntries.contains(iCashType)) return GS_Debug::LogError("Error,Duplicate add CashEntry ", iCashType);
  m_kDataEntries.set(iCashType, kCashEntry);
}

bool LC_Asset_Market::AddCashCount(int iCashType, uint64_t ulCashCount) {
  DataEntry* kEntry = m_kDataEntries.find(iCashType);
  if (!kEntry) {
    GS_Debug::LogError("Error,Can't Find CashEntry ", iCashType);
    return false;
  }
  kEntry->m_ullCashCount = LimitedSum(kEntry->m_ullCashCount, ulCashCount);
  LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_MARKET_ENTRY, iCashType);
  return true;
}

bool LC_Asset_Market::ReduceCashCount(int iCashType, uint64_t ulCashCount) {
  DataEntry* kEntry = m_kDataEntries.find(iCashType);
  if (!kEntry || kEntry->m_ullCashCount < ulCashCount) {
    GS_Debug::LogError(kEntry ? "Error,CashEntry Error " : "Error,Can't Find CashEntry ", iCashType);
    return false;
  }
  kEntry->m_ullCashCount -= ulCashCount;
  LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_MARKET_ENTRY, iCashType);
  return true;
}

void LC_Asset_Market::StandAlone_RefreshMarket() {
  const int iBudget =
    std::max(LEAST_BUDGET, platform::cut<int>(static_cast<float>(Player().m_kAsset_Troop.GetMaxMC()) * 0.1f));
  m_kDataEntries.clear();
  for (CashType eCashType : TRADED) AddCashEntry(eCashType, RandomStock(eCashType, iBudget));
  m_uiLastRefreshDay = Player().m_kAsset_WorldArea.m_uiWorldDay;
  MarkContent();
  if (Player().m_kAsset_WorldArea.GetAreaEntry(MARKET_AREA)) LC_Helper::PushNotify(LC_Asset_Notify::NT_MARKET);
}

void LC_Asset_Market::SaveAssetToPB(Protocol::MG_AssetMarket_Data& kPB) const {
  kPB.set_lastrefreshday(m_uiLastRefreshDay);
  for (const auto& [iCashType, kEntry] : m_kDataEntries) {
    auto* kSaved = kPB.add_dataentries();
    kSaved->set_cashtype(kEntry.m_iCashType);
    kSaved->set_cashcount(kEntry.m_ullCashCount);
    kSaved->set_cashbuypricerate(kEntry.m_fCashBuyPriceRate);
    kSaved->set_cashsellpricerate(kEntry.m_fCashSellPriceRate);
  }
}

void LC_Asset_Market::LoadAssetFromPB(const Protocol::MG_AssetMarket_Data* kPB) {
  ReUse();
  if (!kPB) return;
  m_uiLastRefreshDay = kPB->lastrefreshday();
  for (const auto& kSaved : kPB->dataentries())
    m_kDataEntries.set(kSaved.cashtype(),
                       {kSaved.cashtype(), kSaved.cashcount(), kSaved.cashbuypricerate(), kSaved.cashsellpricerate()});
  MarkContent();
}
