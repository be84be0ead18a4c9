// The player's balances, by cash type. A type without an entry reads as 0 but cannot be reduced, not even by 0.
#pragma once

#include "playerdata/records/asset_base.h"

#include <cstdint>
#include <map>

namespace Protocol {
class MG_AssetCash_Data;
}

class LC_Asset_Cash : public LC_AssetBase {
public:
  using BalanceMap = std::map<int, uint64_t>;

  void ReUse() override { m_kDataEntries.clear(); }
  void SaveAssetToPB(Protocol::MG_AssetCash_Data& kPB) const;  // the sixteen cash types; others are not saved
  void LoadAssetFromPB(const Protocol::MG_AssetCash_Data* kPB);

  uint64_t GetCash(int iCashType) const;
  uint64_t AddCash(int iCashType, uint64_t ullAddValue);    // the new balance
  bool ReduceCash(int iCashType, uint64_t ullReduceValue);  // all of it or nothing
  BalanceMap Clone() const { return m_kDataEntries; }

private:
  BalanceMap m_kDataEntries;
  BOOST_DESCRIBE_CLASS(LC_Asset_Cash, (LC_AssetBase), (GetCash, AddCash, ReduceCash), (), ())
};
