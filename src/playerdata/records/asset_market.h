// The cash market: a stock and price rates for each cash type that it trades. The player deals with it in coins, and
// the market's own coins are one of the stocks. It restocks itself every eighth world day.
#pragma once

#include "platform/ground/basics/ordered_map.h"
#include "playerdata/records/asset_base.h"

#include <cstdint>

namespace Protocol {
class MG_AssetMarket_Data;
}

class LC_Asset_Market : public LC_AssetBase {
public:
  struct DataEntry {
    int m_iCashType = 0;
    uint64_t m_ullCashCount = 0;
    float m_fCashBuyPriceRate = 1;   // the player buys
    float m_fCashSellPriceRate = 1;  // the player sells
  };

  void ReUse() override { *this = {}; }
  void SaveAssetToPB(Protocol::MG_AssetMarket_Data& kPB) const;
  void LoadAssetFromPB(const Protocol::MG_AssetMarket_Data* kPB);

  const DataEntry* GetCashEntry(int iCashType) const { return m_kDataEntries.find(iCashType); }
  uint64_t GetCashCount(int iCashType) const;
  void AddCashEntry(int iCashType, const DataEntry& kCashEntry);
  bool AddCashCount(int iCashType, uint64_t ulCashCount);
  bool ReduceCashCount(int iCashType, uint64_t ulCashCount);
  void StandAlone_RefreshMarket();

  uint32_t m_uiLastRefreshDay = 0;  // world day of the last restock

private:
  platform::OrderedMap<int, DataEntry> m_kDataEntries;
  BOOST_DESCRIBE_CLASS(LC_Asset_Market, (LC_AssetBase), (GetCashCount, AddCashCount, ReduceCashCount), (), ())
};
