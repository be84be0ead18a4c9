/*
 * Hands rewards to the player's records and draws random contents from the reward table. The kind
 * of a reward entry picks the record that takes it. Drawing only fills the caller's list and gives
 * back the value drawn; granting that list is a separate call. The functions at the end route a
 * property name to the unit record call that changes it.
 */
#include "playerdata/rules/rewards.h"

#include "core/debug/debug.h"
#include "core/helpers/lists.h"
#include "core/shared/protocol_enums.h"
#include "core/shared/shared_rules.h"
#include "core/shared/vectors.pb.h"
#include "core/tables/cell_text.h"
#include "core/tables/game_data.h"
#include "maps/drops/drop_helper.h"
#include "platform/ground/basics/random.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/messages/screen_calls.h"
#include "playerdata/records/asset_manager.h"
#include "playerdata/rules/unit_values.h"

#include <algorithm>
#include <cstdlib>

PLATFORM_FUNCTIONS(LC_Helper, RewardVec4, RewardVec4List, RewardAllTroopUnitAttributeEXP,
                   AddUnitPropertyToAssets_Dynamic, ReduceUnitPropertyToAssets_Dynamic)

using namespace Protocol;

namespace {

using Pool = std::vector<std::pair<float, std::vector<int>>>;
constexpr float LEAST_VALUE = 0.1f;

void RewardUnits(int iUnitTypeID, int iCount) {
  // Widening to 64 bits lets the difference go below zero when more units are held than the
  // capacity.
  const int64_t lFree =
    int64_t{LC_Helper::GetUnitTroopCapacityFromAssets(iUnitTypeID)} - Player().m_kAsset_Unit.GetUnitCount(iUnitTypeID);
  const int64_t lCount = std::max<int64_t>(iCount, lFree);
  // Zero and negative numbers stop here, as the cast would turn a negative one into a huge
  // unsigned count.
  if (lCount > 0) Player().m_kAsset_Unit.AddUnitCount(iUnitTypeID, static_cast<uint32_t>(lCount));
}

// Empty when the race has none of its own.
Pool RacePool(const CF_RewardConfig::DataEntry& kRow, int iRaceType) {
  if (!LC_Helper::IsRace_Creature(iRaceType)) {
    GS_Debug::LogError("Can't Init Race Reward Config ", iRaceType);
    return {};
  }
  // The order is that of the race numbers, with race 1 at index 0, so the check above must let
  // through only 1 to 6.
  const std::string* kPools[] = {&kRow._kChestConfig_Human, &kRow._kChestConfig_Orc,   &kRow._kChestConfig_Undead,
                                 &kRow._kChestConfig_Wild,  &kRow._kChestConfig_Devil, &kRow._kChestConfig_Fantanstic};
  const std::string& kPool = *kPools[iRaceType - 1];
  return kPool == LC_Helper::INVALID_STRING ? Pool() : UT_Helper::ParseFloatKeyAndIntListValue(kPool);
}

// The budget falls by exactly what the total gains. The list belongs to the caller and drops go
// straight into it, so a failed pick takes back nothing drawn before it.
struct Draw {
  float fBudget, fTotal = 0;
  ContentList& kRewards;

  // The first drop of the picked group that yields something counts. False: no pick was possible.
  bool FromPool(const Pool& kPool, int iCount, bool bLastDropFirst) {
    std::vector<float> kWeights;
    // The weights keep the order of the pool, so a picked index fits both.
    for (const auto& [fWeight, kDrops] : kPool) kWeights.push_back(fWeight);
    for (int i = 0; i < iCount; ++i) {
      const int iPick = UT_Helper::PickRandomIndexWithWeight(kWeights);
      if (iPick < 0 || iPick >= static_cast<int>(kPool.size())) {
        GS_Debug::LogError("Random Pick Error");
        return false;
      }
      // The roll starts at 1, but earlier rounds may have left less than that; the cap keeps the
      // price within the budget.
      const float fPrice = std::min(fBudget, platform::gameRandom().real(1, fBudget));
      std::vector<int> kDrops = kPool[iPick].second;
      if (bLastDropFirst) std::reverse(kDrops.begin(), kDrops.end());
      for (int iDropID : kDrops) {
        const float fValue = LC_DropHelper::StandAlone_GenerateDropContent(iDropID, fPrice, kRewards);
        // A drop worth 0.1 or less counts as nothing and the next one in the group is tried. If
        // none yields more, the round is used up and the budget stays as it was.
        if (fValue <= LEAST_VALUE) continue;
        fBudget -= fValue;
        fTotal += fValue;
        break;
      }
    }
    return true;
  }
};

}  // namespace

ContentList LC_Helper::ParseOptionalContents(std::string_view kCell) {
  return kCell.empty() || kCell == INVALID_STRING ? ContentList{} : UT_Helper::ParseVector4IntList(kCell);
}

void LC_Helper::RewardVec4(const ContentVector& kReward) {
  const int iTypeID = TypeOf(kReward), iCount = CountOf(kReward);
  switch (KindOf(kReward)) {
    case VT_CASH:
      if (iCount > 0) Player().m_kAsset_Cash.AddCash(iTypeID, static_cast<uint64_t>(iCount));
      break;
    case VT_UNIT: RewardUnits(iTypeID, iCount); break;
    case VT_ITEM:
      if (iCount > 0) Player().m_kAsset_ItemPack.AddItem(iTypeID, iCount);
      break;
    case VT_DISCOVERED_FORMULA:
      // A formula already known is passed over, so it is not shown again as new.
      if (Player().m_kAsset_Formula.IsDiscoverFormula(iTypeID)) break;
      Player().m_kAsset_Formula.DiscoverFormula(iTypeID);
      LC_ScreenCalls::Instance().ShowNewFormula(iTypeID);
      break;
    default: break;
  }
}

void LC_Helper::RewardVec4List(const ContentList& kRewardList) {
  for (const ContentVector& kReward : kRewardList) RewardVec4(kReward);
}

float LC_Helper::GenerateContentInRewardConfig(int iRewardConfigID, int iRaceType, float fGeneratePrice,
                                               int iGenerateCount, ContentList& kRewardList) {
  const auto* kRow = Tables().m_kCSVRewardConfig.NeedEntry(iRewardConfigID, "Can't find reward config ");
  if (!kRow) return 0;
  const int iCount = std::max(iGenerateCount, 1);
  const Pool kRacePool = RacePool(*kRow, iRaceType);
  Draw kDraw{fGeneratePrice, 0, kRewardList};
  // A race draw that completes ends here, even with budget left. The common pool serves when the
  // race has no pool or a pick failed: if 50 of a budget of 100 was drawn before the failure, the
  // common pool gets the other 50 and a full set of rounds.
  if (!kRacePool.empty() && !kDraw.FromPool(kRacePool, iCount, true)) return kDraw.fTotal;
  if (kDraw.fBudget > 1)
    kDraw.FromPool(UT_Helper::ParseFloatKeyAndIntListValue(kRow->_kChestConfig_Common), iCount, false);
  return kDraw.fTotal;
}

void LC_Helper::RewardAllTroopUnitAttributeEXP(int iAttributeEXP) {
  std::vector<int> kTypes;
  Player().m_kAsset_Troop.GetAllTroopUnitTypeIDList(kTypes);
  // Each listed type gets the full amount; it is not shared out among them.
  for (int iUnitTypeID : kTypes) Player().m_kAsset_Unit.AddUnitAttributeEXP(iUnitTypeID, iAttributeEXP);
}

int LC_Helper::AddUnitPropertyToAssets_Dynamic(int iUnitTypeID, std::string_view kPropertyName, int iAddValue) {
  LC_Asset_Units& kUnits = Player().m_kAsset_Unit;
  if (kPropertyName == "ATTRIBUTE_EXP") return kUnits.AddUnitAttributeEXP(iUnitTypeID, iAddValue);
  if (kPropertyName == "CAPACITY_EXP") return kUnits.AddUnitCapacityEXP(iUnitTypeID, iAddValue);
  if (kPropertyName == "MORALE") return kUnits.ChangeUnitMorale(iUnitTypeID, iAddValue);
  // An unknown name is logged by the parser and still passed on, as UAT_MAX_COUNT.
  return kUnits.AddUnitDynamicAttribute(iUnitTypeID, ParseUnitAttributeName(kPropertyName), iAddValue);
}

int LC_Helper::ReduceUnitPropertyToAssets_Dynamic(int iUnitTypeID, std::string_view kPropertyName, int iReduceValue) {
  if (kPropertyName == "ATTRIBUTE_EXP" || kPropertyName == "CAPACITY_EXP") {
    GS_Debug::LogError(kPropertyName == "ATTRIBUTE_EXP" ? "Can't Reduce Attribute Exp" : "Can't Reduce Capacity Exp");
    return 0;
  }
  LC_Asset_Units& kUnits = Player().m_kAsset_Unit;
  // The sign of the argument does not matter for morale: 5 and -5 both ask for a change of -5.
  if (kPropertyName == "MORALE") return kUnits.ChangeUnitMorale(iUnitTypeID, -std::abs(iReduceValue));
  return kUnits.ReduceUnitDynamicAttribute(iUnitTypeID, ParseUnitAttributeName(kPropertyName), iReduceValue);
}
