// Rules on what things are worth and how they are made: prices, items, formulas, loot.
#include "tools/content_check/table_check_row.h"

#include "core/shared/protocol_enums.h"
#include "core/tables/attribute_kinds.h"
#include "platform/ground/basics/text.h"

#include <algorithm>
#include <map>
#include <set>

using namespace LC_Helper;

namespace {

using Item = CF_ItemConfig::DataEntry;
using Formula = CF_FormulaConfig::DataEntry;

bool IsMainCash(int type) { return type >= CT_SALT && type <= CT_ACID; }
bool IsMetal(int type) { return type >= CT_LEAD && type <= CT_SILVER; }

const CF_PriceConfig::DataEntry* FindPrice(const LC_DBManager& tables, int mainType, int subType) {
  for (const auto& price : tables.m_kCSVPriceConfig)
    if (price._iMainType == mainType && price._iSubType == subType) return &price;
  return nullptr;
}

float PriceOf(const LC_DBManager& tables, const CheckedContent& content) {
  if (content.kind == VT_UNIT) return tables.m_kCSVUnitConfig.GetEntryPtr(content.type)->_fPrice;
  if (content.kind == VT_ITEM) return tables.m_kCSVItemConfig.GetEntryPtr(content.type)->_fPrice;
  const auto* price = FindPrice(tables, content.kind, content.type);
  return price ? price->_fPrice : 0;
}

float ValueOf(const LC_DBManager& tables, const std::vector<CheckedContent>& contents) {
  float value = 0;
  for (const CheckedContent& content : contents) value += PriceOf(tables, content) * static_cast<float>(content.count);
  return value;
}

void CheckPrices(TableCheck& all) {
  constexpr float lowestSellRate = 0.4f, tradedCount = 10;
  std::set<std::pair<int, int>> seen;
  ForEachRow(all, all.tables.m_kCSVPriceConfig, [&](RowCheck& row, const CF_PriceConfig::DataEntry& price) {
    row.Require(seen.emplace(price._iMainType, price._iSubType).second, &price._iMainType, "the two types stand twice");
    row.Above(price._fPrice, 0);
    if (price._iMainType != VT_CASH) return;
    row.Require(price._iSubType != CT_COIN || price._fPrice == 1, &price._fPrice, "a coin is worth 1");
    row.Require(
      !(IsMainCash(price._iSubType) || IsMetal(price._iSubType)) || tradedCount * (price._fPrice * lowestSellRate) >= 1,
      &price._fPrice, "the market would sell it for nothing");
  });

  const auto needs = [&](int mainType, std::initializer_list<int> subTypes) {
    for (int subType : subTypes)
      if (!seen.contains({mainType, subType}))
        all.Fault(all.tables.m_kCSVPriceConfig, std::to_string(mainType) + " " + std::to_string(subType),
                  "has no price");
  };
  boost::mp11::mp_for_each<boost::describe::describe_enumerators<CashType>>([&](auto cash) {
    if (cash.value == CT_NONE) return;
    needs(VT_CASH, {cash.value});
    RequireRows(all, all.tables.m_kCSVCashConfig, {cash.value});
  });
  needs(VT_ATTRIBUTE_EXP, {0});
  needs(VT_CAPACITY_EXP, {0});
  needs(VT_UNIT_MORALE, {0});
  needs(VT_ATTRIBUTE, {0, 1, 2, 3, 4, 5, 6, 10, 11, 21, 22, 23, 24});
  needs(VT_UNIT_ATTRIBUTE_VALUE_SCALE, {1, 2, 3, 4, 5, 6, 7, 8, 9, 10});
}

void CheckFood(RowCheck& row, const Item& item) {
  constexpr ValueRule property{[](const TableCheck&, std::string_view v) {
                                 return v == "ATTRIBUTE_EXP" || v == "CAPACITY_EXP" || v == "MORALE" ||
                                        GrowingAttribute::Find(v);
                               },
                               "something that food can raise"};
  std::set<std::string> raised;
  for (const auto& [name, weight] : row.Pairs(item._kItemFood_PositiveEffect, property, Rules::aboveZero))
    if (GrowingAttribute::Find(name)) raised.insert(name);
  row.Require(raised.size() < std::size(GrowingAttribute::ALL), &item._kItemFood_PositiveEffect,
              "leaves no attribute that can fall");
  row.Require(item._iEatStandardMC > 0, &item._iEatStandardMC, "is not above 0");
  for (const float* scale :
       {&item._fEatPriceScale_Human, &item._fEatPriceScale_Orc, &item._fEatPriceScale_Wild, &item._fEatPriceScale_Devil,
        &item._fEatPriceScale_Undead, &item._fEatPriceScale_Fantanstic})
    row.Above(*scale, 0);
  row.Require(item._iEvolveItemTypeID == 0, &item._iEvolveItemTypeID, "food does not evolve");
}

void CheckItem(RowCheck& row, const Item& item) {
  const LC_DBManager& tables = row.Tables();
  row.Require(item._iItemType == IT_FOOD || item._iItemType == IT_ELEMENT || item._iItemType == IT_MAGIC_CIRCLE,
              &item._iItemType, "there is no such type");
  row.InRange(item._iRaceType, URT_MAIGCCIRCLE_SOIL, URT_MAIGCCIRCLE_FIRE);
  row.InRange(item._iRank, 1, 9);
  row.Above(item._fPrice, 0);
  row.RequireSprite(item._kIconPath, "ItemIcon", &item._kIconPath);

  // Taking an item apart shares its price among up to three of these.
  const auto parts = row.Contents(item._kDecompositeContent);
  row.Require(std::any_of(parts.begin(), parts.end(),
                          [&](const CheckedContent& part) { return PriceOf(tables, part) * 3 <= item._fPrice; }),
              &item._kDecompositeContent, "every part costs more than a third of the item");

  if (item._iItemType == IT_FOOD) return CheckFood(row, item);
  if (item._iEvolveItemTypeID == 0) return;
  const Item* evolved = tables.m_kCSVItemConfig.GetEntryPtr(item._iEvolveItemTypeID);
  row.Require(evolved && evolved->_iItemType == item._iItemType && evolved->_iRank > item._iRank &&
                evolved->_fPrice <= item._fPrice * 3,
              &item._iEvolveItemTypeID,
              "is no item of the same type and a higher rank for up to three times the price");
}

void CheckPath(RowCheck& row, const Formula& formula) {
  if (IsRootUnitTypeID(formula._iID)) {
    row.Require(IsEmptyCell(formula._kSephirotPath), &formula._kSephirotPath, "roots cannot be researched");
    return;
  }
  constexpr ValueRule metal{
    [](const TableCheck&, std::string_view v) { return IsWholeNumber(v) && IsMetal(UT_Math::ParseInt(v)); }, "a metal"};
  const std::vector<int> path = row.Ids(formula._kSephirotPath, metal);
  row.Require(!path.empty() && path.size() <= 5 && std::set(path.begin(), path.end()).size() == path.size(),
              &formula._kSephirotPath, "needs one to five different metals");
}

// The most that a unit can reach in an attribute.
int HighestCeiling(const LC_DBManager& tables, int unit, std::string_view attribute) {
  for (const auto& capacity : tables.m_kCSVUnitCapacityLevelUp) {
    if (capacity._iUnitTypeID != unit || capacity._iCapacityLevel != UNIT_CAPACITY_MAX_LEVEL) continue;
    if (const auto* growing = GrowingAttribute::Find(attribute)) return capacity.*growing->m_kCeil;
  }
  return 0;
}

void CheckPredecessor(RowCheck& row, const Formula& formula) {
  const LC_DBManager& tables = row.Tables();
  if (IsRootUnitTypeID(formula._iID)) {
    row.Require(formula._iPreFormulaID == 0, &formula._iPreFormulaID, "a root has none before it");
    row.Require(formula._iRootFormulaID == formula._iID, &formula._iRootFormulaID, "a root is its own");
  } else {
    const Formula* before = tables.m_kCSVFormulaConfig.GetEntryPtr(formula._iPreFormulaID);
    row.Require(before && before->_iFormulaType == VT_UNIT && before->_iFormulaRaceType == formula._iFormulaRaceType &&
                  before->_iFormulaRank < formula._iFormulaRank,
                &formula._iPreFormulaID, "is no unit formula of the same race and a lower rank");
    row.Require(!before || formula._iRootFormulaID == before->_iRootFormulaID, &formula._iRootFormulaID,
                "is not that of the unit before, under which players look for it");
  }
  if (IsEmptyCell(formula._kPreUnitAttributeRequest)) return;
  const auto requests = row.Pairs(formula._kPreUnitAttributeRequest, Rules::unitAttribute, Rules::wholeAboveZero);
  row.Require(requests.size() <= 4, &formula._kPreUnitAttributeRequest, "the tooltip has four lines");
  for (const auto& [attribute, minimum] : requests)
    row.Require(UT_Math::ParseInt(minimum.front()) <= HighestCeiling(tables, formula._iPreFormulaID, attribute),
                &formula._kPreUnitAttributeRequest, attribute + " is more than the unit before can reach");
}

void CheckUnitFormula(RowCheck& row, const Formula& formula) {
  const LC_DBManager& tables = row.Tables();
  const auto* unit = tables.m_kCSVUnitConfig.GetEntryPtr(formula._iID);
  if (!row.Require(unit, &formula._iID, "is no unit")) return;
  row.Require(formula._iFormulaRaceType == unit->_iRaceType, &formula._iFormulaRaceType, "is not the unit's race");
  row.Require(formula._iFormulaRank == unit->_iRank, &formula._iFormulaRank, "is not the unit's rank");
  CheckPredecessor(row, formula);
  CheckPath(row, formula);

  const Item* circle = tables.m_kCSVItemConfig.GetEntryPtr(formula._iMagicCircleItemTypeID);
  row.Require(circle && circle->_iItemType == IT_MAGIC_CIRCLE, &formula._iMagicCircleItemTypeID, "is no magic circle");

  const auto costs = row.Contents(formula._kCompositeCost);
  std::set<int> types;
  for (const CheckedContent& cost : costs)
    row.Require(cost.kind == VT_CASH && (IsMainCash(cost.type) || IsMetal(cost.type) || cost.type == CT_COIN) &&
                  types.insert(cost.type).second,
                &formula._kCompositeCost, "recruiting costs salt, sulfur, acid, metals or coins, each once");
  row.Require(costs.size() == 2, &formula._kCompositeCost, "needs two contents, for which the troop's list has room");
  row.Require(
    ValueOf(tables, costs) == unit->_fPrice, &formula._kCompositeCost,
    "is worth " + platform::toText(ValueOf(tables, costs)) + " and the unit " + platform::toText(unit->_fPrice));
}

using Recipe = std::tuple<int, int, int>;  // an element and two metals, the smaller one first

void CheckItemFormula(RowCheck& row, const Formula& formula, std::set<Recipe>& recipes) {
  const LC_DBManager& tables = row.Tables();
  const Item* item = tables.m_kCSVItemConfig.GetEntryPtr(formula._iID);
  if (!row.Require(item, &formula._iID, "is no item")) return;
  row.Require(formula._iFormulaRaceType == item->_iRaceType, &formula._iFormulaRaceType, "is not the item's race");
  row.Require(formula._iFormulaRank == item->_iRank, &formula._iFormulaRank, "is not the item's rank");
  if (IsEmptyCell(formula._kCompositeCost)) return;

  const auto costs = row.Contents(formula._kCompositeCost);
  const Item* element =
    costs.size() == 3 && costs[0].kind == VT_ITEM ? tables.m_kCSVItemConfig.GetEntryPtr(costs[0].type) : nullptr;
  const auto isMetals = [&](const CheckedContent& cost) {
    return cost.kind == VT_CASH && IsMetal(cost.type) && cost.count == 2 * element->_iRank;
  };
  if (!row.Require(element && element->_iItemType == IT_ELEMENT && costs[0].count == 1 && isMetals(costs[1]) &&
                     isMetals(costs[2]) && costs[1].type != costs[2].type,
                   &formula._kCompositeCost, "needs one element and twice its rank of two metals"))
    return;
  const auto [less, more] = std::minmax(costs[1].type, costs[2].type);
  row.Require(recipes.emplace(element->_iID, less, more).second, &formula._kCompositeCost,
              "another item has this recipe");
  row.Require(item->_fPrice <= ValueOf(tables, costs), &formula._kCompositeCost, "is worth less than the item");
}

// Roots are found by winning areas, everything else by research from a known formula.
void CheckDiscoveries(TableCheck& all) {
  std::set<int> known{RUID_HUMAN_1};
  for (const auto& area : all.tables.m_kCSVStoryDifficultConfig)
    for (const std::string& reward : UT_Helper::ParseStringList(area._kVictoryFixReward)) {
      const auto parts = UT_Helper::ParseIntList(reward, ' ');
      if (parts.size() == 4 && parts[0] == VT_DISCOVERED_FORMULA) known.insert(parts[1]);
    }
  for (size_t before = 0; before != known.size();) {
    before = known.size();
    for (const Formula& formula : all.tables.m_kCSVFormulaConfig)
      if (known.contains(formula._iPreFormulaID)) known.insert(formula._iID);
  }
  ForEachRow(all, all.tables.m_kCSVFormulaConfig, [&](RowCheck& row, const Formula& formula) {
    row.Require(formula._iFormulaType != VT_UNIT || known.contains(formula._iID), &formula._iPreFormulaID,
                "the player can never discover it");
  });
}

// A unit's first successor goes on with its line in the unit tree; each further one begins a side line. There is room
// for one in a tree. It turns off shortly before its end, so a long one runs through a successor of the next rank.
void CheckSideLines(TableCheck& all) {
  constexpr int ranksOfAShortLine = 2;
  const auto& formulas = all.tables.m_kCSVFormulaConfig;
  const auto comesFirst = [](const Formula& one, const Formula& other) {
    return std::pair(one._iFormulaRank, one._iID) < std::pair(other._iFormulaRank, other._iID);
  };
  std::map<int, const Formula*> firstSuccessors;
  for (const Formula& formula : formulas) {
    const Formula*& first = firstSuccessors[formula._iPreFormulaID];
    if (!first || comesFirst(formula, *first)) first = &formula;
  }
  std::set<int> branchedRoots;
  ForEachRow(all, formulas, [&](RowCheck& row, const Formula& formula) {
    const Formula* before = formulas.GetEntryPtr(formula._iPreFormulaID);
    const Formula* first = firstSuccessors[formula._iPreFormulaID];
    if (!before || first == &formula) return;
    row.Require(branchedRoots.insert(formula._iRootFormulaID).second, &formula._iPreFormulaID,
                "begins a second side line in its unit tree, which has room for one");
    const bool runsThroughFirst = formula._iFormulaRank > before->_iFormulaRank + ranksOfAShortLine &&
                                  first->_iFormulaRank <= before->_iFormulaRank + 1;
    row.Require(
      !runsThroughFirst, &formula._iPreFormulaID,
      "begins a side line that runs through unit " + std::to_string(first->_iID) + ": let it follow that one");
  });
}

void RequireFormula(TableCheck& all, const std::string& kind, int id) {
  const auto& formulas = all.tables.m_kCSVFormulaConfig;
  if (!formulas.ContainsID(id)) all.Fault(formulas, kind + " " + std::to_string(id), "has no formula");
}

void CheckFormulas(TableCheck& all) {
  const LC_DBManager& tables = all.tables;
  std::set<Recipe> recipes;
  ForEachRow(all, tables.m_kCSVFormulaConfig, [&](RowCheck& row, const Formula& formula) {
    if (formula._iFormulaType == VT_UNIT) CheckUnitFormula(row, formula);
    else if (row.Require(formula._iFormulaType == VT_ITEM, &formula._iFormulaType, "is neither 200 nor 300"))
      CheckItemFormula(row, formula, recipes);
  });
  for (const auto& unit : tables.m_kCSVUnitConfig)
    if (IsRace_Creature(unit._iRaceType)) RequireFormula(all, "unit", unit._iID);
  for (const Item& item : tables.m_kCSVItemConfig) RequireFormula(all, "item", item._iID);
  CheckDiscoveries(all);
  CheckSideLines(all);
}

void CheckDropCell(RowCheck& row, const std::string& cell) {
  constexpr ValueRule cashName{[](const TableCheck&, std::string_view v) {
                                 return v == "MainCash" || v == "SubCash" || v == "Coin" || v == "ChallengeCoin";
                               },
                               "MainCash, SubCash, Coin or ChallengeCoin"};
  const std::string type = UT_Helper::GetStringValueByKey(cell, "Type");
  if (type == "100") {
    row.Keys(cell, {{"Type", Rules::whole}, {"CashType", cashName}});
    return;
  }
  if (!row.Require(type == "300", &cell, "Type is neither 100 nor 300")) return;
  KeyValues keys = row.Keys(
    cell,
    {{"Type", Rules::whole}, {"ItemType", Rules::whole, 0}, {"MinRank", Rules::whole}, {"MaxRank", Rules::whole}});
  const auto first = [&](const char* key) { return keys[key].empty() ? 0 : UT_Math::ParseInt(keys[key].front()); };
  const auto& types = keys["ItemType"];
  const auto& items = row.Tables().m_kCSVItemConfig;
  row.Require(std::any_of(items.begin(), items.end(),
                          [&](const Item& item) {
                            return std::find(types.begin(), types.end(), std::to_string(item._iItemType)) !=
                                     types.end() &&
                                   item._iRank >= first("MinRank") && item._iRank <= first("MaxRank");
                          }),
              &cell, "no item matches");
}

void CheckDrop(RowCheck& row, const CF_DropConfig::DataEntry& drop) {
  bool hasContent = false;
  for (const std::string* cell : {&drop._kContents1, &drop._kContents2, &drop._kContents3, &drop._kContents4}) {
    if (IsEmptyCell(*cell)) continue;
    hasContent = true;
    CheckDropCell(row, *cell);
  }
  row.Require(hasContent, &drop._kContents1, "the drop is empty");
}

// A group's drops are tried in turn until one can be paid from what is left, so its last resort is some cash: the last
// drop for every race, the first one for a single race.
void CheckChest(RowCheck& row, const std::string& cell, bool isForOneRace) {
  for (const auto& [weight, drops] : row.Pairs(cell, Rules::aboveZero, Rules::drop, 0)) {
    const auto* resort =
      row.Tables().m_kCSVDropConfig.GetEntryPtr(UT_Math::ParseInt(isForOneRace ? drops.front() : drops.back()));
    row.Require(!resort || UT_Helper::GetStringValueByKey(resort->_kContents1, "Type") == "100", &cell,
                "the last resort of " + weight + "=.. is no cash");
  }
}

void CheckReward(RowCheck& row, const CF_RewardConfig::DataEntry& reward) {
  CheckChest(row, reward._kChestConfig_Common, false);
  for (const std::string* chest :
       {&reward._kChestConfig_Human, &reward._kChestConfig_Orc, &reward._kChestConfig_Undead,
        &reward._kChestConfig_Wild, &reward._kChestConfig_Devil, &reward._kChestConfig_Fantanstic})
    if (!IsEmptyCell(*chest)) CheckChest(row, *chest, true);
}

}  // namespace

void CheckEconomyTables(TableCheck& all) {
  const LC_DBManager& tables = all.tables;
  RequireRows(all, tables.m_kCSVItemConfig, {211001, 212001, 213001, 214001});  // of failed compositions
  RequireRows(all, tables.m_kCSVDropConfig, {60204, 50202, 40204, 10003});      // of the challenge shop
  CheckPrices(all);
  ForEachRow(all, tables.m_kCSVItemConfig, CheckItem);
  CheckFormulas(all);
  ForEachRow(all, tables.m_kCSVDropConfig, CheckDrop);
  ForEachRow(all, tables.m_kCSVRewardConfig, CheckReward);
}
