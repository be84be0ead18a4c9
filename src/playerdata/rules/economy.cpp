/*
 * Prices content vectors, checks and pays costs out of the player's assets, and recruits units for
 * resources or for coins. Both ways of recruiting first pass RecruitFormula, which settles the
 * formula type and the free capacity, and then check, pay and add the units in that order, because
 * a payment is not undone. Prices meet in GetVecTypePrice, and CountForValue turns a value back
 * into a number of things. The functions keep no state of their own: they read the tables and read
 * or change the assets behind Player().
 */
#include "playerdata/rules/economy.h"

#include "core/debug/debug.h"
#include "core/shared/protocol_enums.h"
#include "core/shared/shared_rules.h"
#include "core/shared/vectors.pb.h"
#include "core/tables/attribute_kinds.h"
#include "core/tables/cell_text.h"
#include "core/tables/game_data.h"
#include "core/tables/game_data_lookup.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_manager.h"
#include "playerdata/rules/unit_values.h"

#include <algorithm>
#include <map>

PLATFORM_FUNCTIONS(LC_Helper, CheckResourceCost, DoResourceCost, GetVecTypePrice, ComputeVec4ListPrice,
                   GetUnitCanRecruitCount, CanRecruitUnit_UseResource, StandAlone_RecruitUnit_UseResource,
                   CanRecruitUnit_UseCoin, StandAlone_RecruitUnit_UseCoin, ComputeUnitMCFromAsset)

using namespace Protocol;

namespace {

// A kind that cannot be paid counts as none held, so CheckResourceCost refuses it. Item counts are
// raised to 0 before the cast, since a negative one would turn into a huge unsigned number.
uint64_t Held(int iKind, int iTypeID) {
  if (iKind == VT_CASH) return Player().m_kAsset_Cash.GetCash(iTypeID);
  if (iKind == VT_UNIT) return Player().m_kAsset_Unit.GetUnitCount(iTypeID);
  if (iKind == VT_ITEM) return static_cast<uint64_t>(std::max(0, Player().m_kAsset_ItemPack.GetItemCount(iTypeID)));
  return 0;
}

// The formula by which units of a type are recruited, if as many more fit into its capacity.
const CF_FormulaConfig::DataEntry* RecruitFormula(int iUnitTypeID, int iRecruitCount) {
  // The formula table is looked up by the unit type's own ID.
  const auto* kFormula = Tables().m_kCSVFormulaConfig.GetEntryPtr(iUnitTypeID);
  if (!kFormula || iRecruitCount < 1) return nullptr;
  if (kFormula->_iFormulaType != LC_Asset_Formula::FT_UNIT) {
    GS_Debug::LogError("Error Formula Type ");
    return nullptr;
  }
  // With room for 10 and 7 held, 3 are free: a request for 3 gets the formula, one for 4 gets
  // null.
  return LC_Helper::GetUnitCanRecruitCount(iUnitTypeID) < iRecruitCount ? nullptr : kFormula;
}

// The row holds the cost of one unit. The list is parsed anew on each call, so multiplying it
// leaves the table as it was.
ContentList RecruitCost(const CF_FormulaConfig::DataEntry& kFormula, int iRecruitCount) {
  ContentList kCost = UT_Helper::ParseVector4IntList(kFormula._kCompositeCost);
  LC_Helper::MultiplyResourceCost(kCost, iRecruitCount);
  return kCost;
}

}  // namespace

// The test also turns away a price that is not a number, so the division never meets one or a 0.
int LC_Helper::CountForValue(float fValue, float fPrice) {
  return fPrice > 0 ? platform::cut<int>(fValue / fPrice) : 0;
}

void LC_Helper::MultiplyResourceCost(ContentList& kCostList, int iMultiplyCount) {
  for (const ContentVector& kCost : kCostList) {
    // The product is taken in 64 bits and then limited: 100000 times 30000 becomes 2147483647 and
    // does not wrap into a negative count.
    const int64_t lCount = int64_t{iMultiplyCount} * CountOf(kCost);
    kCost->set_w(static_cast<int>(std::clamp<int64_t>(lCount, INT32_MIN, INT32_MAX)));
  }
}

// Needs are added up by kind and type, because two entries may ask for the same thing. With 5 held
// and two entries of 3, the first passes, but the second raises the need to 6 and fails. An empty
// list passes.
bool LC_Helper::CheckResourceCost(const ContentList& kCostList) {
  std::map<std::pair<int, int>, uint64_t> kNeeds;
  for (const ContentVector& kCost : kCostList) {
    // Besides refusing empty entries, this keeps negative counts from the unsigned casts here and
    // in DoResourceCost.
    if (CountOf(kCost) < 1) return false;
    uint64_t& ullNeed = kNeeds[{KindOf(kCost), TypeOf(kCost)}];
    ullNeed += static_cast<uint64_t>(CountOf(kCost));
    if (Held(KindOf(kCost), TypeOf(kCost)) < ullNeed) return false;
  }
  return true;
}

// Entries are paid in list order, and a failure stops there with the earlier ones already spent.
// The unsigned casts rely on counts of at least 1, which CheckResourceCost has made sure of.
bool LC_Helper::DoResourceCost(const ContentList& kCostList) {
  for (const ContentVector& kCost : kCostList) {
    const int iTypeID = TypeOf(kCost), iCount = CountOf(kCost);
    switch (KindOf(kCost)) {
      case VT_UNIT: Player().m_kAsset_Unit.ReduceUnitCount(iTypeID, static_cast<uint32_t>(iCount)); break;
      case VT_CASH:
        if (!Player().m_kAsset_Cash.ReduceCash(iTypeID, static_cast<uint64_t>(iCount))) return false;
        break;
      case VT_ITEM:
        if (!Player().m_kAsset_ItemPack.ReduceItemCount(iTypeID, iCount)) return false;
        break;
      default: return false;
    }
  }
  return true;
}

// Units and items carry their price in their own rows; the other priced kinds share one table,
// searched by kind and subtype. A 0 from here makes CountForValue give 0 as well.
float LC_Helper::GetVecTypePrice(int iVecMainType, int iVecSubType) {
  switch (iVecMainType) {
    case VT_UNIT: {
      const auto* kRow = Tables().m_kCSVUnitConfig.NeedEntry(iVecSubType, "Can't find unit config ");
      return kRow ? kRow->_fPrice : 0;
    }
    case VT_ITEM: {
      const auto* kRow = Tables().m_kCSVItemConfig.NeedEntry(iVecSubType, "Can't find item config ");
      return kRow ? kRow->_fPrice : 0;
    }
    case VT_CASH:
    case VT_ATTRIBUTE_EXP:
    case VT_CAPACITY_EXP:
    case VT_ATTRIBUTE:
    case VT_UNIT_MORALE:
    case VT_UNIT_ATTRIBUTE_VALUE_SCALE:
      if (const auto* kRow = LC_DBHelper::Instance().GetPriceConfigEntry(iVecMainType, iVecSubType))
        return kRow->_fPrice;
      GS_Debug::LogError("Can't find price config ", iVecMainType, " ", iVecSubType);
      return 0;
    default: GS_Debug::LogError("Can't get price ", iVecMainType, " ", iVecSubType); return 0;
  }
}

// Two things at 3.0 and four at 0.5 make 8. An entry without a price adds nothing, so the rest of
// the list still counts.
float LC_Helper::ComputeVec4ListPrice(const ContentList& kList) {
  float fPrice = 0;
  for (const ContentVector& kContent : kList)
    fPrice += GetVecTypePrice(KindOf(kContent), TypeOf(kContent)) * static_cast<float>(CountOf(kContent));
  return fPrice;
}

uint64_t LC_Helper::MarketBatchPrice(int iCashType, float fPriceRate) {
  const float fUnitPrice = GetVecTypePrice(VT_CASH, iCashType);
  // The whole batch is multiplied before it becomes an integer. Turning the price of a single
  // piece into an integer first would lose the fraction, and cheap cash could end at 0.
  return platform::cut<uint64_t>(static_cast<float>(MARKET_CASH_BASE_COUNT) * (fUnitPrice * fPriceRate));
}

// The hours waited are worth a fixed value each, and that value is exchanged for the product. At
// 30 hours, a limit of 24 and a value of 2.0 an hour, 48 is left to spend, which buys 12 of a
// product priced 4.
int LC_Helper::ComputeAutoProductCount(int iWorldAreaID, const ContentVector& kProduct) {
  const auto* kRow = Tables().m_kCSVWorldAreaConfig.GetEntryPtr(iWorldAreaID);
  const auto kArea = Player().m_kAsset_WorldArea.GetAreaEntry(iWorldAreaID);
  if (!kRow || !kArea || !kProduct) return 0;
  const int iHours = std::min(kArea->m_iAutoProductHour, kRow->_iAutoProduct_TimeLimit);
  return CountForValue(static_cast<float>(iHours) * kRow->_fAutoProductPrice,
                       GetVecTypePrice(KindOf(kProduct), TypeOf(kProduct)));
}

// 5 before the first refresh, then 7, 9 and so on. A negative count is read as 0 before the
// unsigned cast.
uint64_t LC_Helper::ComputeChallengeRefreshPrice() {
  return static_cast<uint64_t>(std::max(Player().m_kAsset_Challenge.m_iManulRefreshChallengeCount, 0)) * 2 + 5;
}

// An offer worth 30 costs 6 coins when a coin is worth 5. One worth 2 would come to 0, so the
// lower limit of 1 keeps it from being free; the same limit applies when either price is missing.
uint64_t LC_Helper::ComputeChallengeShopPrice(const ContentVector& kOffer) {
  const float fCoinPrice = GetVecTypePrice(VT_CASH, CT_CHALLENGE_COIN);
  return static_cast<uint64_t>(std::max(1, CountForValue(GetVecTypePrice(KindOf(kOffer), TypeOf(kOffer)), fCoinPrice)));
}

// Holding more than the capacity gives 0 and not a negative number.
int LC_Helper::GetUnitCanRecruitCount(int iUnitTypeID) {
  const int64_t lFree =
    int64_t{GetUnitTroopCapacityFromAssets(iUnitTypeID)} - Player().m_kAsset_Unit.GetUnitCount(iUnitTypeID);
  return static_cast<int>(std::max<int64_t>(lFree, 0));
}

// One type with room is enough; an empty list gives false.
bool LC_Helper::GetCanRecruitUnitInTroop(const std::vector<int>& kAllTroopUnitTypeIDList) {
  return std::any_of(kAllTroopUnitTypeIDList.begin(), kAllTroopUnitTypeIDList.end(),
                     [](int iUnitTypeID) { return GetUnitCanRecruitCount(iUnitTypeID) >= 1; });
}

bool LC_Helper::CanRecruitUnit_UseResource(int iUnitTypeID, int iRecruitCount) {
  const auto* kFormula = RecruitFormula(iUnitTypeID, iRecruitCount);
  return kFormula && CheckResourceCost(RecruitCost(*kFormula, iRecruitCount));
}

bool LC_Helper::StandAlone_RecruitUnit_UseResource(int iUnitTypeID, int iRecruitUnitCount) {
  const auto* kFormula = RecruitFormula(iUnitTypeID, iRecruitUnitCount);
  if (!kFormula) return false;
  // The cost is built once, so what is checked is exactly what is paid: at 2 of an item for each
  // unit, 3 units take 6.
  const ContentList kCost = RecruitCost(*kFormula, iRecruitUnitCount);
  if (!CheckResourceCost(kCost) || !DoResourceCost(kCost)) return false;
  // Units are added only after the whole payment succeeded.
  Player().m_kAsset_Unit.AddUnitCount(iUnitTypeID, static_cast<uint32_t>(iRecruitUnitCount));
  return true;
}

uint64_t LC_Helper::GetRecruitUnitCost_UseCoin(int iUnitTypeID, int iRecruitCount, float fPriceRate) {
  const auto* kUnit = Tables().m_kCSVUnitConfig.GetEntryPtr(iUnitTypeID);
  if (!kUnit || iRecruitCount < 1) return 0;
  // The price is made whole, and at least 1, for one unit before multiplying, so four units cost
  // exactly four times one. Price 10 at rate 1.5 gives 15 and 60 for four; price 0.5 at rate 0.8
  // is raised to 1.
  const uint64_t ullPriceOfOne = std::max<uint64_t>(platform::cut<uint64_t>(kUnit->_fPrice * fPriceRate), 1);
  return static_cast<uint64_t>(iRecruitCount) * ullPriceOfOne;
}

// The formula must exist and the capacity must suffice here too, though its resource cost is not
// used.
bool LC_Helper::CanRecruitUnit_UseCoin(int iUnitTypeID, int iRecruitCount, float fPriceRate) {
  return RecruitFormula(iUnitTypeID, iRecruitCount) &&
         Player().m_kAsset_Cash.GetCash(CT_COIN) >= GetRecruitUnitCost_UseCoin(iUnitTypeID, iRecruitCount, fPriceRate);
}

bool LC_Helper::StandAlone_RecruitUnit_UseCoin(int iUnitTypeID, int iRecruitUnitCount, float fPriceRate) {
  if (!CanRecruitUnit_UseCoin(iUnitTypeID, iRecruitUnitCount, fPriceRate)) return false;
  // Same function and arguments as in the check, so the sum taken is the sum the player was found
  // to hold.
  const uint64_t ullCost = GetRecruitUnitCost_UseCoin(iUnitTypeID, iRecruitUnitCount, fPriceRate);
  if (!Player().m_kAsset_Cash.ReduceCash(CT_COIN, ullCost)) return false;
  Player().m_kAsset_Unit.AddUnitCount(iUnitTypeID, static_cast<uint32_t>(iRecruitUnitCount));
  return true;
}

// Averages the unit type's attributes, each as a share of its standard in ten-thousandths. Values
// of 150 and 50 against standards of 100 give 15000 and 5000, so 10000 on average.
int LC_Helper::ComputeUnitMCFromAsset(int iUnitTypeID) {
  const auto* kStandard = LC_DBHelper::Instance().GetUnitAttributeStandardEntry(9, 0);
  if (!kStandard) {
    GS_Debug::LogError("Can't find unit attribute standard config 9 0");
    return 0;
  }
  int64_t lSum = 0;
  int iCount = 0;
  for (const GrowingAttribute& kAttribute : GrowingAttribute::ALL) {
    const int iValue = GetUnitAttributeFromAssets(iUnitTypeID, kAttribute.m_eType);
    // An attack attribute below 2 is left out of the count as well, so it does not pull the
    // average down.
    if (kAttribute.IsAttack() && iValue < 2) continue;
    ++iCount;
    // A standard of 0 skips the division, but the attribute still counts in the average.
    if (const int iStandard = kStandard->*kAttribute.m_kStandard)
      lSum += platform::cut<int>(static_cast<float>(iValue) / static_cast<float>(iStandard) * 10000.0f);
  }
  return static_cast<int>(lSum / iCount);
}

// Goes from the unit type to its formula, from there to the magic circle item, and reads the race
// from that item's row.
int LC_Helper::GetUnitMagicCircleRaceType(int iUnitTypeID) {
  const auto* kFormula = Tables().m_kCSVFormulaConfig.NeedEntry(iUnitTypeID, "Can't find formula config ");
  if (!kFormula) return -1;
  const auto* kCircle =
    Tables().m_kCSVItemConfig.NeedEntry(kFormula->_iMagicCircleItemTypeID, "Can't find item config ");
  if (!kCircle) return -1;
  return kCircle->_iRaceType;
}
