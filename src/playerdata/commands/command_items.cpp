/*
 * Carries out the player's requests on items and formulas: researching and evolving unit formulas,
 * taking items apart, evolving and composing them, and feeding them to units. A handler checks its
 * input against the tables and the player's assets, settles the cost and the result, and then
 * changes the assets. Most end with a game event for the screen concerned, a report, or both.
 * Composing goes through a Composition, which ChosenFormula() or Experiment() fills in and
 * Command_CompositeItem() pays for.
 */
#include "playerdata/commands/logic_command.h"

#include "core/debug/debug.h"
#include "core/helpers/lists.h"
#include "core/shared/protocol_enums.h"
#include "core/shared/semaphore.h"
#include "core/shared/shared_rules.h"
#include "core/shared/vectors.pb.h"
#include "core/tables/cell_text.h"
#include "playerdata/commands/command_support.h"
#include "playerdata/messages/screen_calls.h"
#include "playerdata/rules/economy.h"
#include "playerdata/rules/formula_rules.h"
#include "playerdata/rules/item_helper.h"
#include "playerdata/rules/rewards.h"
#include "playerdata/rules/unit_values.h"

#include <algorithm>
#include <map>

using namespace Command;

namespace {

// Three of one item go into one evolved item, and taking an item apart yields at most three
// different picks.
constexpr int EVOLVE_ITEM_COUNT = 3, MOST_PARTS = 3;

// Gives the event a list of its own, so it doesn't depend on how long the handler's local list
// lives.
auto Shared(ContentList kList) { return std::make_shared<ContentList>(std::move(kList)); }

// The cost is taken only if the check passes, and true means that both steps succeeded. Nothing
// may be handed out on false.
bool Pay(const ContentList& kCost) { return LC_Helper::CheckResourceCost(kCost) && LC_Helper::DoResourceCost(kCost); }

// What a failed experiment with an element leaves behind. 0: the element's row is missing.
int FailureItem(int iElementItemTypeID) {
  const auto* kElement = Tables().m_kCSVItemConfig.NeedEntry(iElementItemTypeID, "Can't find Item Config ");
  if (!kElement) return 0;
  // A race type without a case of its own gets 211001, so an element with a row always leaves
  // something. That keeps 0 free for the missing row, at which Command_CompositeItem() stops
  // before any payment.
  switch (kElement->_iRaceType) {
    case LC_Helper::URT_MAIGCCIRCLE_AIR: return 212001;
    case LC_Helper::URT_MAIGCCIRCLE_WATER: return 213001;
    case LC_Helper::URT_MAIGCCIRCLE_FIRE: return 214001;
    default: return 211001;
  }
}

// The order is fixed: one item, then two cash parts. The size is tested first because the
// following tests, and later Experiment(), read the parts by index. A part with count 0 or less is
// refused too.
bool IsComposition(const ContentList& kCost) {
  return kCost.size() == 3 && KindOf(kCost[0]) == VT_ITEM && KindOf(kCost[1]) == VT_CASH &&
         KindOf(kCost[2]) == VT_CASH &&
         std::all_of(kCost.begin(), kCost.end(), [](const ContentVector& kPart) { return CountOf(kPart) >= 1; }) &&
         LC_Helper::CheckResourceCost(kCost);
}

// As it is by default, it means that nothing is made and nothing paid. A result with bSuccess
// false is a failed experiment, which is paid for like a successful one and yields the failure
// item.
struct Composition {
  int iResult = 0;  // 0: nothing can be made
  bool bSuccess = false;
  ContentList kCost;
};

Composition ChosenFormula(int iItemTypeID) {
  if (!Player().m_kAsset_Formula.IsDiscoverFormula(iItemTypeID)) return {};
  const auto* kFormula = Tables().m_kCSVFormulaConfig.NeedEntry(iItemTypeID, "can't find formula config ");
  if (!kFormula) return {};
  // The cost comes from the formula's row, not from the list the player handed in. An undiscovered
  // formula never gets this far.
  return {iItemTypeID, true, UT_Helper::ParseVector4IntList(kFormula->_kCompositeCost)};
}

// Needs a list that passed IsComposition(). Both metals have to reach the amount: with a need of
// 10, counts of 10 and 9 make nothing and cost nothing. With enough metal, a search that finds no
// item still gives a result, the failure item of the element, with bSuccess false.
Composition Experiment(const ContentList& kCost) {
  const int iNeed = LC_Helper::ComputeItemResearchNeedMetalCount(TypeOf(kCost[0]));
  if (CountOf(kCost[1]) < iNeed || CountOf(kCost[2]) < iNeed) return {};
  const int iFound = LC_Helper::SearchItemCompositeResult(kCost);
  return {iFound > 0 ? iFound : FailureItem(TypeOf(kCost[0])), iFound > 0, kCost};
}

}  // namespace

// One attempt at guessing a unit formula's path. The formula before it must be discovered, and the
// guess must have as many steps as the path, or the attempt ends before anything is paid.
void LC_LogicCommand::Command_ResearchUnitFormula(int iUnitFormulaID, const std::vector<int>& kMidNodeSetList) {
  LC_Asset_Formula& kFormulas = Player().m_kAsset_Formula;
  if (kMidNodeSetList.empty() || kFormulas.IsDiscoverFormula(iUnitFormulaID)) return;
  const auto* kRow = Tables().m_kCSVFormulaConfig.GetEntryPtr(iUnitFormulaID);
  if (!kRow || kRow->_iFormulaType != LC_Asset_Formula::FT_UNIT) return;
  if (kRow->_iPreFormulaID <= 0 || !kFormulas.IsDiscoverFormula(kRow->_iPreFormulaID)) return;
  const std::vector<int> kPath = UT_Helper::ParseIntList(kRow->_kSephirotPath);
  if (kPath.size() != kMidNodeSetList.size()) return;

  ContentList kCost = {UT_Helper::NewVec4Int(VT_UNIT, kRow->_iPreFormulaID, 0, 1)};
  const int iMetalCount = LC_Helper::ComputeResearchUnitFormulaNeedCashCount(iUnitFormulaID);
  // One entry for each step, next to one unit of the preceding formula. A guess of 2, 2, 5 at 10 a
  // step gives three entries of 10, with metal 2 listed twice.
  for (int iMetal : kMidNodeSetList) kCost.push_back(UT_Helper::NewVec4Int(VT_CASH, iMetal, 0, iMetalCount));
  if (!LC_Helper::CheckResourceCost(kCost) || !IsStandAlone() || !LC_Helper::DoResourceCost(kCost)) return;
  // Counts wrong guesses as well: from here on the attempt is paid.
  kFormulas.AddFormulaResearchCount(iUnitFormulaID, 1);

  constexpr size_t SLOTS = 5;
  bool bNewSlot = false;
  for (size_t i = 0; i < std::min(kPath.size(), SLOTS); ++i) {
    const auto eMask = LC_Helper::GetFormulaDiscoverSlotMask(static_cast<int>(i));
    // Marks steps guessed right that weren't known yet. Path 2, 4, 5 and guess 2, 3, 5 mark slots
    // 0 and 2. If both were marked before, bNewSlot stays false.
    if (kPath[i] != kMidNodeSetList[i] || kFormulas.GetFormulaDiscoverSlotMask(iUnitFormulaID, eMask)) continue;
    kFormulas.SetFormulaDiscoverSlotMask(iUnitFormulaID, eMask);
    bNewSlot = true;
  }
  // Compares the whole path, also steps past the fifth, which have no slot.
  const bool bDiscovered = kPath == kMidNodeSetList;
  if (bDiscovered) kFormulas.DiscoverFormula(iUnitFormulaID);

  LC_GameEvent kEvent(LC_GameEvent::ET_FORMULA_RESEARCH_RESULT);
  kEvent.VariableMap().SetInt("FormulaID", iUnitFormulaID);
  // Left false when the whole formula is found, so the screen never gets both results as true.
  kEvent.VariableMap().SetBool("DiscoverSlot", bNewSlot && !bDiscovered);
  kEvent.VariableMap().SetBool("DiscoverResult", bDiscovered);
  Report("ResearchUnitFormula", {{"UnitTypeID", iUnitFormulaID}, {"Result", bDiscovered, UT_ReportManager::PK_LONG}});
  LC_ScreenCalls::Instance().NotifyGameEvent(UI_SYSTEM_UNITLAB, kEvent, false);
}

void LC_LogicCommand::Command_EvolveUnitFormula(int iEvolveFormulaID) {
  if (LC_Helper::GetUnitCapacityLevelFromAssets(iEvolveFormulaID) >= LC_Helper::UNIT_CAPACITY_MAX_LEVEL) return;
  const auto* kRow = Tables().m_kCSVFormulaConfig.NeedEntry(iEvolveFormulaID, "Can't find formula config ");
  if (!kRow) return;
  const int iCircle = kRow->_iMagicCircleItemTypeID;
  if (Player().m_kAsset_ItemPack.GetItemCount(iCircle) < 1 || !IsStandAlone()) return;

  // The magic circle is turned into experience by value: a circle priced 50 with a rank scale of 2
  // is worth 100, and CountForValue() makes points of that at the price of one point.
  const float fEXPPrice = LC_Helper::GetVecTypePrice(VT_CAPACITY_EXP, 0);
  const float fValue = LC_Helper::GetVecTypePrice(VT_ITEM, iCircle) *
                       LC_Helper::GetVecTypePrice(VT_UNIT_ATTRIBUTE_VALUE_SCALE, kRow->_iFormulaRank);
  // Written as a negated comparison so that a NaN is refused too.
  if (!(fEXPPrice > 0) || !(fValue > 0)) return;  // a price is missing: the circle would be lost for nothing
  Player().m_kAsset_Unit.AddUnitCapacityEXP(iEvolveFormulaID, LC_Helper::CountForValue(fValue, fEXPPrice));
  Player().m_kAsset_ItemPack.ReduceItemCount(iCircle, 1);
  // Has to follow AddUnitCapacityEXP(), so that it reckons with the new experience.
  Player().m_kAsset_Troop.StandAlone_RecomputeMaxMC();
  Report("EvolveUnitFormula", {{"UnitTypeID", iEvolveFormulaID}});
}

void LC_LogicCommand::Command_DecompositeItem(int iItemTypeID, int iDecompositeCount) {
  if (iDecompositeCount < 1 || Player().m_kAsset_ItemPack.GetItemCount(iItemTypeID) < iDecompositeCount) return;
  const auto* kRow = Tables().m_kCSVItemConfig.GetEntryPtr(iItemTypeID);
  if (!kRow) return;
  const ContentList kContents = LC_Helper::ParseOptionalContents(kRow->_kDecompositeContent);
  // An item without contents to fall into is refused before it is lost.
  if (kContents.empty() || !IsStandAlone()) return;

  const ContentList kPicked = UT_Helper::RandomPickList(kContents, MOST_PARTS);
  ContentList kParts;
  for (const ContentVector& kContent : kPicked) {
    // The item's price is split evenly: 90 over three picks leaves 30 for each, turned into a
    // count by that pick's own price. A pick that comes to less than 1 is dropped. With no picks
    // the loop doesn't run, so there is no division by zero.
    const int iCount = LC_Helper::CountForValue(kRow->_fPrice / static_cast<float>(kPicked.size()),
                                                LC_Helper::GetVecTypePrice(KindOf(kContent), TypeOf(kContent)));
    if (iCount >= 1) kParts.push_back(UT_Helper::NewVec4Int(KindOf(kContent), TypeOf(kContent), 0, iCount));
  }
  LC_Helper::RewardVec4List(kParts);
  Player().m_kAsset_ItemPack.ReduceItemCount(iItemTypeID, iDecompositeCount);

  LC_GameEvent kEvent(LC_GameEvent::ET_ITEM_DECOMPOSITE);
  kEvent.VariableMap().SetInt("ItemTypeID", iItemTypeID);
  kEvent.VariableMap().SetVec4IntList("DecompositeContents", Shared(kParts));
  LC_ScreenCalls::Instance().NotifyGameEvent(UI_SYSTEM_ITEMPACK, kEvent, true);
}

void LC_LogicCommand::Command_EvolveItem(int iItemTypeID) {
  const auto* kRow = Tables().m_kCSVItemConfig.GetEntryPtr(iItemTypeID);
  if (!kRow || kRow->_iEvolveItemTypeID <= 0) return;
  const ContentList kCost = {UT_Helper::NewVec4Int(VT_ITEM, iItemTypeID, 0, EVOLVE_ITEM_COUNT)};
  // IsStandAlone() stands first because Pay() already takes the items.
  if (!IsStandAlone() || !Pay(kCost)) return;
  Player().m_kAsset_ItemPack.AddItem(kRow->_iEvolveItemTypeID, 1);

  LC_GameEvent kEvent(LC_GameEvent::ET_ITEM_EVOLVE);
  kEvent.VariableMap().SetInt("ItemTypeID", iItemTypeID);
  kEvent.VariableMap().SetInt("EvolveItemTypeID", kRow->_iEvolveItemTypeID);
  kEvent.VariableMap().SetVec4IntList("EvolveCosts", Shared(kCost));
  LC_ScreenCalls::Instance().NotifyGameEvent(UI_SYSTEM_ITEMPACK, kEvent, true);
}

void LC_LogicCommand::Command_CompositeItem(int iItemTypeID, const ContentList& kCompositeCost) {
  if (!IsComposition(kCompositeCost)) return;
  // An id of 1 or more asks for a known formula, anything else tries out the parts handed in.
  // These have to pass IsComposition() either way.
  Composition kMade = iItemTypeID >= 1 ? ChosenFormula(iItemTypeID) : Experiment(kCompositeCost);
  if (kMade.iResult == 0) return;
  // The fee is worked out from the parts alone and then joins them as a further entry, so the next
  // check covers both. The earlier check knew neither the fee nor a formula's own cost.
  kMade.kCost.push_back(UT_Helper::NewVec4Int(VT_CASH, CT_COIN, 0, LC_Helper::ComputeCompositeCostCoin(kMade.kCost)));
  if (!LC_Helper::CheckResourceCost(kMade.kCost)) return;
  // Tested before the payment, so that a result without a row in the item table takes nothing from
  // the player.
  if (!Tables().m_kCSVItemConfig.ContainsID(kMade.iResult)) return GS_Debug::LogError("Logic Error");
  PlayEffectSound("UE_Composite_Item", 3);
  if (!IsStandAlone() || !LC_Helper::DoResourceCost(kMade.kCost)) return;
  Player().m_kAsset_ItemPack.AddItem(kMade.iResult, 1);

  LC_GameEvent kEvent(LC_GameEvent::ET_ITEM_COMPOSITE);
  kEvent.VariableMap().SetBool("CompositeSuccess", kMade.bSuccess);
  kEvent.VariableMap().SetVec4Int("CompositeContent", UT_Helper::NewVec4Int(VT_ITEM, kMade.iResult, 0, 1));
  LC_ScreenCalls::Instance().NotifyGameEvent(UI_SYSTEM_ITEMLAB, kEvent, true);

  // Only an experiment gets in here, as ChosenFormula() accepts discovered formulas alone. The
  // scene hears of the discovery after the item lab has had its result.
  if (kMade.bSuccess && !Player().m_kAsset_Formula.IsDiscoverFormula(kMade.iResult)) {
    Player().m_kAsset_Formula.DiscoverFormula(kMade.iResult);
    LC_GameEvent kDiscovered(LC_GameEvent::ET_DISCOVER_FORMULA);
    kDiscovered.VariableMap().SetInt("DiscoverFormulaID", kMade.iResult);
    NotifyScene(kDiscovered);
  }
  Report("ResearchItemFormula", {{"ItemTypeID", kMade.iResult}, {"Result", kMade.bSuccess, UT_ReportManager::PK_LONG}});
}

void LC_LogicCommand::Command_EatItemToUnit(int iUnitTypeID, int iItemTypeID) {
  if (Player().m_kAsset_ItemPack.GetItemCount(iItemTypeID) < 1) return;
  if (!LC_ItemHelper::CheckItemCanEatToUnit(iUnitTypeID, iItemTypeID) || !IsStandAlone()) return;
  const auto kResult = LC_ItemHelper::StandAlone_EatItemToUnit(iUnitTypeID, iItemTypeID);
  // The item is used up whether or not eating it had a result; the result only decides between 1
  // and 0 in the semaphore below.
  Player().m_kAsset_ItemPack.ReduceItemCount(iItemTypeID, 1);
  LC_Helper::PopNotify(LC_Asset_Notify::NT_NEW_FORMULA_UNIT, iUnitTypeID);
  Player().m_kAsset_Troop.StandAlone_RecomputeMaxMC();
  Player().m_kAsset_Achivement.AddVariable("UseFoodCount", 1);
  LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_UNITS_ATT_CHANGE, kResult.HaveResult() ? 1 : 0);
  Report("EatFoodToUnit", {{"UnitTypeID", iUnitTypeID}, {"ItemTypeID", iItemTypeID}});
}
