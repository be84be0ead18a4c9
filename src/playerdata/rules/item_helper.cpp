/*
 * Works out what eating a food does to a unit type and records it. The unit type's strength
 * against the food's standard splits the food's price into a raising and a lowering value; each is
 * then spent in random portions on properties, through Spend, which changes the assets and notes
 * the real change in the result. The result keeps sums, so several portions on one property add
 * up. Randomness decides both the portions and the properties, so two equal feedings can end
 * differently.
 */
#include "playerdata/rules/item_helper.h"

#include "core/debug/debug.h"
#include "core/helpers/lists.h"
#include "core/shared/protocol_enums.h"
#include "core/shared/shared_rules.h"
#include "core/tables/attribute_kinds.h"
#include "core/tables/cell_text.h"
#include "core/tables/game_data.h"
#include "platform/ground/basics/random.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/messages/message_manager.h"
#include "playerdata/records/asset_manager.h"
#include "playerdata/rules/economy.h"
#include "playerdata/rules/rewards.h"
#include "playerdata/rules/unit_values.h"

#include <algorithm>
#include <cstdlib>

PLATFORM_CLASS(LC_ItemHelper::ItemUseResult_ToUnit)
PLATFORM_CLASS(LC_ItemHelper)

namespace {

using Result = LC_ItemHelper::ItemUseResult_ToUnit;
using ItemRow = CF_ItemConfig::DataEntry;

// Bounds the spending loops: a pass may spend nothing, for instance on a property that cannot
// change further, and the value left would then never fall.
constexpr int MOST_PASSES = 7;
constexpr float WEIGHT_OF_OTHERS = 0.1f, LARGE_VALUE = 20, LEAST_VALUE = 5, LEAST_LOSS = 30;

// Three names have price kinds of their own; any other name is taken for an attribute and priced
// by its type.
float _getEffectPropertyPrice(std::string_view kPropertyName) {
  if (kPropertyName == "ATTRIBUTE_EXP") return LC_Helper::GetVecTypePrice(VT_ATTRIBUTE_EXP, 0);
  if (kPropertyName == "CAPACITY_EXP") return LC_Helper::GetVecTypePrice(VT_CAPACITY_EXP, 0);
  if (kPropertyName == "MORALE") return LC_Helper::GetVecTypePrice(VT_UNIT_MORALE, 0);
  return LC_Helper::GetVecTypePrice(VT_ATTRIBUTE, LC_Helper::ParseUnitAttributeName(kPropertyName));
}

// An unknown race scales the raising value to 0, so the food raises nothing for it.
float RaceScale(const ItemRow& kItem, int iRace) {
  switch (iRace) {
    case LC_Helper::URT_CREATURE_HUMAN: return kItem._fEatPriceScale_Human;
    case LC_Helper::URT_CREATURE_ORC: return kItem._fEatPriceScale_Orc;
    case LC_Helper::URT_CREATURE_UNDEAD: return kItem._fEatPriceScale_Undead;
    case LC_Helper::URT_CREATURE_WILD: return kItem._fEatPriceScale_Wild;
    case LC_Helper::URT_CREATURE_DEVIL: return kItem._fEatPriceScale_Devil;
    case LC_Helper::URT_CREATURE_FANTANSTIC: return kItem._fEatPriceScale_Fantanstic;
    default: return 0;
  }
}

// The parts of the food's value that raise and that lower, by how strong the unit type is for it.
struct Shares {
  float fPositive, fNegative;
};
// The stronger the unit type, the less it gains and the more it may lose. Against a standard of
// 10000, strength 20000 gets 0.2 and 1.0, 15000 gets 0.5 and 0.5, 10000 gets 0.7 and 0.5. Below
// the standard nothing is lost, and about one feeding in ten counts threefold. The tests must run
// from the highest bound down, and doubling in 64 bits cannot overflow.
Shares SharesFor(int iMC, int iStandardMC) {
  if (iMC >= int64_t{2} * iStandardMC) return {0.2f, 1.0f};
  if (static_cast<float>(iMC) >= 1.5f * static_cast<float>(iStandardMC)) return {0.5f, 0.5f};
  if (iMC >= iStandardMC) return {0.7f, 0.5f};
  return {platform::gameRandom().real(0, 1) < 0.1f ? 3.0f : 1.0f, 0};
}

// Spends a part of the value on one property and gives what was really spent.
float Spend(std::string_view kPropertyName, float fAmount, bool bRaise, Result& kResult) {
  const float fPrice = _getEffectPropertyPrice(kPropertyName);
  // Without a price no points can be counted, so nothing is changed and nothing is spent.
  if (!(fPrice > 0)) return 0;
  const int iPoints = LC_Helper::CountForValue(fAmount, fPrice);
  const int iChange = bRaise
                        ? LC_Helper::AddUnitPropertyToAssets_Dynamic(kResult.m_iUnitTypeID, kPropertyName, iPoints)
                        : LC_Helper::ReduceUnitPropertyToAssets_Dynamic(kResult.m_iUnitTypeID, kPropertyName, iPoints);
  if (iChange != 0) kResult.RecordChangeValue(kPropertyName, iChange);
  // Charges for the change that took place, not for the one asked: if 5 points at price 2 were
  // wanted and only 3 fitted, 6 is spent and the other 4 stay for a later pass. The absolute value
  // makes raising and lowering both count as spending.
  return fPrice * static_cast<float>(std::abs(iChange));
}

// What a food raises, by property name. None is an error in the table.
UT_Helper::KeyValues Effects(const ItemRow& kItem) {
  UT_Helper::KeyValues kEffects = UT_Helper::ParseKeyValue(kItem._kItemFood_PositiveEffect);
  if (kEffects.empty()) GS_Debug::LogError("ItemFood Effect Config Error");
  return kEffects;
}

void _doFoodPositiveEffectToUnit(const ItemRow& kItem, float fValue, Result& kResult) {
  const UT_Helper::KeyValues kEffects = Effects(kItem);
  if (kEffects.empty()) return;
  // Names and weights run in parallel; an index picked from the weights is used for both.
  std::vector<std::string> kNames;
  std::vector<float> kWeights;
  for (const auto& [kName, kValues] : kEffects) {
    kNames.push_back(kName);
    kWeights.push_back(UT_Math::ParseFloat(kValues.front()));
  }
  if (fValue > LARGE_VALUE)
    for (const GrowingAttribute& kAttribute : GrowingAttribute::ALL) {
      // Attributes the food already names keep their own weight and are not entered twice.
      if (kEffects.contains(std::string(kAttribute.m_kName))) continue;
      kNames.emplace_back(kAttribute.m_kName);
      kWeights.push_back(WEIGHT_OF_OTHERS);
    }

  float fLeft = fValue;
  for (int iPass = 0; iPass < MOST_PASSES && fLeft >= LEAST_VALUE; ++iPass) {
    const int iPick = UT_Helper::PickRandomIndexWithWeight(kWeights);
    // No pick could be made from the weights, so the rest of the value is dropped.
    if (iPick < 0) return;
    const float fWeight = kWeights[iPick];
    // For lightly weighted properties: the weight's part of the whole value, at least 10, but
    // never more than is left. At 0.1, a value of 200 gives 20 and a value of 50 gives 10.
    float fAmount = std::min(fLeft, std::max(10.0f, fWeight * fValue));
    // Heavier properties take a random part of what is left instead, from 30 percent up to all:
    // with 60 left, 18 to 60. A rest of 10 or less goes in one piece.
    if (fWeight > WEIGHT_OF_OTHERS) fAmount = fLeft <= 10 ? fLeft : platform::gameRandom().real(0.3f * fLeft, fLeft);
    fLeft -= Spend(kNames[iPick], fAmount, true, kResult);
  }
}

void _doFoodNegativeEffectToUnit(const ItemRow& kItem, float fValue, Result& kResult) {
  const UT_Helper::KeyValues kEffects = Effects(kItem);
  if (kEffects.empty()) return;
  std::vector<std::string> kNames;
  // Only growing attributes the food does not name can be lowered, all with the same chance. If it
  // names every one of them, nothing is lost.
  for (const GrowingAttribute& kAttribute : GrowingAttribute::ALL)
    if (!kEffects.contains(std::string(kAttribute.m_kName))) kNames.emplace_back(kAttribute.m_kName);
  if (kNames.empty()) return;

  float fLeft = fValue;
  for (int iPass = 0; iPass < MOST_PASSES && fLeft > LEAST_VALUE; ++iPass) {
    const std::string kName = UT_Helper::RandomPick(kNames);
    const float fAmount = std::min(fLeft, platform::gameRandom().real(0.3f * fLeft, fLeft));
    fLeft -= Spend(kName, fAmount, false, kResult);
  }
}

}  // namespace

// The three special names go to their own fields, attribute names to the map by type. An unknown
// name is logged and its change is not recorded.
void Result::RecordChangeValue(std::string_view kPropertyName, int iChangeValue) {
  if (kPropertyName == "ATTRIBUTE_EXP") m_iChangeValue_AttributeEXP += iChangeValue;
  else if (kPropertyName == "CAPACITY_EXP") m_iChangeValue_CapacityEXP += iChangeValue;
  else if (kPropertyName == "MORALE") m_iChangeValue_Morale += iChangeValue;
  else if (const auto* kAttribute = GrowingAttribute::Find(kPropertyName))
    _recordAttributeChange(kAttribute->m_eType, iChangeValue);
  else GS_Debug::Log("Can't Record Item Effet ", kPropertyName);
}

void Result::_recordAttributeChange(int iAttributeType, int iChangeValue) {
  const int iTotal = _getAttributeChange(iAttributeType) + iChangeValue;
  // A sum that returns to 0, such as 3 and then -3, is removed, so the attribute counts as
  // unchanged.
  if (iTotal == 0) m_kChangeValue_AttributeMap.erase(iAttributeType);
  else m_kChangeValue_AttributeMap[iAttributeType] = iTotal;
}

int Result::_getAttributeChange(int iAttributeType) const {
  // Looks up without inserting; indexing the map would leave a 0 behind.
  const auto it = m_kChangeValue_AttributeMap.find(iAttributeType);
  return it == m_kChangeValue_AttributeMap.end() ? 0 : it->second;
}

int Result::GetChangeValue(std::string_view kPropertyName) const {
  if (kPropertyName == "ATTRIBUTE_EXP") return m_iChangeValue_AttributeEXP;
  if (kPropertyName == "CAPACITY_EXP") return m_iChangeValue_CapacityEXP;
  if (kPropertyName == "MORALE") return m_iChangeValue_Morale;
  if (const auto* kAttribute = GrowingAttribute::Find(kPropertyName)) return _getAttributeChange(kAttribute->m_eType);
  GS_Debug::Log("Can't Get Item Effet ", kPropertyName);
  return 0;
}

// Can be true together with HaveNegativeResult, when one property rose and another fell.
bool Result::HavePositiveResult() const {
  return m_iChangeValue_AttributeEXP > 0 || m_iChangeValue_CapacityEXP > 0 || m_iChangeValue_Morale > 0 ||
         std::any_of(m_kChangeValue_AttributeMap.begin(), m_kChangeValue_AttributeMap.end(),
                     [](const auto& kChange) { return kChange.second > 0; });
}

bool Result::HaveNegativeResult() const {
  return m_iChangeValue_AttributeEXP < 0 || m_iChangeValue_CapacityEXP < 0 || m_iChangeValue_Morale < 0 ||
         std::any_of(
           m_kChangeValue_AttributeMap.begin(), m_kChangeValue_AttributeMap.end(),
           [](const auto& kChange) { return kChange.second < 0; });
}

// StandAlone_EatItemToUnit dereferences both rows on the strength of this check, so it must go on
// covering the two tables.
bool LC_ItemHelper::CheckItemCanEatToUnit(int iUnitTypeID, int iItemTypeID) {
  const ItemRow* kItem = Tables().m_kCSVItemConfig.GetEntryPtr(iItemTypeID);
  return Tables().m_kCSVUnitConfig.ContainsID(iUnitTypeID) && kItem && kItem->_iItemType == LC_Helper::IT_FOOD;
}

Result LC_ItemHelper::StandAlone_EatItemToUnit(int iUnitTypeID, int iItemTypeID) {
  Result kResult;
  kResult.m_iUnitTypeID = iUnitTypeID;
  kResult.m_iItemTypeID = iItemTypeID;
  // A refused feeding gives a result with the IDs and no changes; nothing is counted and no
  // message appears.
  if (!CheckItemCanEatToUnit(iUnitTypeID, iItemTypeID)) return kResult;
  const ItemRow& kItem = *Tables().m_kCSVItemConfig.GetEntryPtr(iItemTypeID);
  const auto& kUnit = *Tables().m_kCSVUnitConfig.GetEntryPtr(iUnitTypeID);
  Player().m_kAsset_Unit.AddUnitUsedFoodItemCount(iUnitTypeID, iItemTypeID, 1);

  // Strength is measured before anything is changed, so this feeding's own gains do not affect its
  // shares.
  const Shares kShares = SharesFor(LC_Helper::ComputeUnitMCFromAsset(iUnitTypeID), kItem._iEatStandardMC);
  // Price 100, share 0.7, race scale 1 and rank scale 0.5 make 35. Being above 20, it is then
  // spread at random between 21 and 49.
  float fPositive = kItem._fPrice * kShares.fPositive * RaceScale(kItem, kUnit._iRaceType) *
                    LC_Helper::GetVecTypePrice(VT_UNIT_ATTRIBUTE_VALUE_SCALE, kUnit._iRank);
  if (fPositive > LARGE_VALUE) fPositive = platform::gameRandom().real(0.6f * fPositive, 1.4f * fPositive);
  // Race and rank do not soften the loss. If there is any, it is at least 30: price 40 at share
  // 0.5 would be 20 and becomes 30.
  const float fNegative = kShares.fNegative > 0 ? std::max(kItem._fPrice * kShares.fNegative, LEAST_LOSS) : 0;

  // Raising comes first. With a large value it may also reach attributes the food does not name,
  // which the lowering can then take back, so both record into the same result.
  if (fPositive > 0) _doFoodPositiveEffectToUnit(kItem, fPositive, kResult);
  if (fNegative > 0) _doFoodNegativeEffectToUnit(kItem, fNegative, kResult);
  if (!kResult.HaveResult()) LC_MessageManager::Instance()->PushMessage(LC_MessageManager::MT_INFO, "Nothing happened");
  return kResult;
}
