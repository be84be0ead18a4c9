/*
 * Runs a player's household between battles: each chore reads his state and the tables, then
 * issues commands that change the state the next chore reads. Before a battle, production, trade
 * and research come first and the troop last, so that it is drawn from the newest units and the
 * money that is left. After the battle the winnings go to units, heroes, games and rewards. Since
 * a command may achieve nothing, experiments and research compare counts before and after it, and
 * only then remember an attempt in m_triedPairs or m_triedMetals, which lead to the next guess.
 */
#include "harness/steward.h"

#include "core/shared/protocol_enums.h"
#include "core/shared/shared_rules.h"
#include "core/shared/vectors.pb.h"
#include "core/tables/cell_text.h"
#include "core/tables/game_data_lookup.h"
#include "playerdata/commands/logic_command.h"
#include "playerdata/records/asset_manager.h"
#include "playerdata/rules/achivement_manager.h"
#include "playerdata/rules/economy.h"
#include "playerdata/rules/formula_rules.h"
#include "playerdata/rules/rewards.h"
#include "playerdata/rules/unit_values.h"

#include <algorithm>

namespace {

using Command = LC_LogicCommand;
using Cells = std::vector<LC_Asset_Troop::Cell>;

constexpr int TYPES_IN_A_TROOP = 6;

const CF_UnitConfig::DataEntry& Unit(int unit) { return *Tables().m_kCSVUnitConfig.GetEntryPtr(unit); }
// A unit and its formula share one id, so a unit's id can be passed here. The row must exist, as
// the pointer is not checked.
const CF_FormulaConfig::DataEntry& Formula(int id) { return *Tables().m_kCSVFormulaConfig.GetEntryPtr(id); }
uint64_t Cash(int type) { return Player().m_kAsset_Cash.GetCash(type); }
int Items(int item) { return Player().m_kAsset_ItemPack.GetItemCount(item); }
bool Knows(int formula) { return Player().m_kAsset_Formula.IsDiscoverFormula(formula); }
// A unit he has never had has no entry and counts as level 1.
int Capacity(int unit) {
  const auto* entry = Player().m_kAsset_Unit.GetUnitEntry(unit);
  return LC_DBHelper::Instance()
    .GetUnitCapacityLevelUpEntry(unit, entry ? entry->m_iUnitCapacityLevel : 1)
    ->_iUnitCount;
}

// The next formula asks for a unit that is better trained.
bool HoldsUpResearch(int unit) {
  const auto& formulas = Tables().m_kCSVFormulaConfig;
  return std::any_of(formulas.begin(), formulas.end(), [&](const auto& formula) {
    return formula._iPreFormulaID == unit && !Knows(formula._iID) &&
           !LC_Helper::CheckCanResearchUnitFormula(formula._iID);
  });
}

int Owned(int unit) { return static_cast<int>(Player().m_kAsset_Unit.GetUnitCount(unit)); }

// Of as many as he has or could pay with a part of his purse. Few strong units beat many weak ones of the same score.
int Strength(int unit) {
  constexpr uint64_t PARTS_OF_THE_PURSE = 2;
  // The scarcest kind of cash sets the limit. With room for 10, 4 owned, a price of 20 and 200 in
  // the purse, half the purse pays for 200 / 2 / 20 = 5, so 9 are counted. A score of 300 gives
  // 300 * 300 / 1000 = 90 for each and 810 in all. Scores below 32 come to 0 by the whole-number
  // division.
  uint64_t affordable = Capacity(unit);
  for (const ContentVector& cost : UT_Helper::ParseVector4IntList(Formula(unit)._kCompositeCost))
    affordable = std::min(affordable, Cash(TypeOf(cost)) / PARTS_OF_THE_PURSE / CountOf(cost));
  const int score = LC_Helper::ComputeUnitMCFromAsset(unit);
  return score * score / 1000 * std::min(Capacity(unit), Owned(unit) + static_cast<int>(affordable));
}
// The factor lifts a unit that holds up research above the others: at a price of 5 it counts 5000
// and goes before an ordinary unit at 4000.
int NeedOfTraining(int unit) { return static_cast<int>(Unit(unit)._fPrice) * (HoldsUpResearch(unit) ? 1000 : 1); }

// The known units, those worth most first.
std::vector<int> UnitsBy(int (*worth)(int unit)) {
  std::vector<int> units;
  // Formulas of other things, such as circles, are known too; only ids with a row among the units
  // pass.
  for (const auto& [id, formula] : Player().m_kAsset_Formula.GetAllData())
    if (formula.m_bDiscovered && Tables().m_kCSVUnitConfig.ContainsID(id)) units.push_back(id);
  // Equal worth is settled by the higher id, which keeps the order the same from run to run.
  std::ranges::sort(units, std::greater{}, [&](int unit) { return std::pair(worth(unit), unit); });
  return units;
}

// Those who fight hand to hand and those who shoot, in turn: a crowd of the first kind falls to one fire.
std::vector<int> Mixed(std::vector<int> units) {
  const auto shoots = [](int unit) { return Unit(unit)._fAttributeSPRation_ATT_MELEE == 0; };
  for (auto place = units.begin(); place != units.end(); ++place) {
    const bool wantsShooter = (place - units.begin()) % 2 == 1;
    const auto next = std::find_if(place, units.end(), [&](int unit) { return shoots(unit) == wantsShooter; });
    // Brings the next of the wanted kind forward and moves those between back by one, so each kind
    // keeps its order of worth. Fighters A, B and shooters C, D change from A B C D to A C B D.
    // When one kind has run out, the rest stay as they are.
    if (next != units.end()) std::rotate(place, next, next + 1);
  }
  return units;
}

// Takes the first position where the shape gets its full number of cells and all of them are
// empty. If there is none, the unit is left out without a word.
void Place(int unit) {
  const auto& shape = *Tables().m_kCSVTroopShapeConfig.GetEntryPtr(Unit(unit)._iTroopShape);
  for (int x = 0; x < LC_Helper::UNIT_TROOP_GRID_SIZE_X; ++x)
    for (int y = 0; y < LC_Helper::UNIT_TROOP_GRID_SIZE_Y; ++y) {
      Cells cells;
      LC_Asset_Troop::ComputOverlappedGridIndices(x, y, static_cast<uint32_t>(shape._iShapeDec), cells);
      const bool isFree = std::all_of(cells.begin(), cells.end(), [&](const LC_Asset_Troop::Cell& cell) {
        return Player().m_kAsset_Troop.GetGridData(cell.x, cell.y) == 0;
      });
      if (static_cast<int>(cells.size()) == shape._iSlotCount && isFree)
        return Command::Command_AddUnitToTroop(x, y, unit);
    }
}

// Each where its shape fits, as many as can be cured or paid.
void ArrangeTroop(const std::vector<int>& units) {
  for (int unit : Steward::troop()) Command::Command_RemoveUnitFromTroop(unit);
  // The count is read again for each unit, so one that found no room does not use up a place and a
  // later, smaller one gets its chance.
  for (int unit : units)
    if (Player().m_kAsset_Troop.GetTroopCount() < TYPES_IN_A_TROOP) Place(unit);
  // Cures come before recruits, so that the loop below only buys what is still lacking. Both loops
  // make a limited number of attempts and therefore end even if the commands achieve nothing.
  for (int unit : Steward::troop())
    for (int i = Owned(unit); i < Capacity(unit); ++i) Command::Command_RecruitOnUnit_InCure(unit);
  // Follows the order of preference rather than the order in the grid, so the first units have the
  // first call on the purse.
  for (int unit : units)
    if (Player().m_kAsset_Troop.HaveUnitTypeID(unit))
      for (int i = Owned(unit); i < Capacity(unit); ++i) Command::Command_RecruitUnits({{unit, 1}});
}

}  // namespace

// ---- The round of a battle

void Steward::prepare() {
  constexpr int LAND_OF_THE_MARKET = 100005;
  _chooseProducts();
  if (Player().m_kAsset_WorldArea.GetAreaEntry(LAND_OF_THE_MARKET)) _trade();
  _experiment();
  _research();
  ArrangeTroop(Mixed(UnitsBy(Strength)));
}

void Steward::fieldThoseToTrain() { ArrangeTroop(UnitsBy(NeedOfTraining)); }

void Steward::chooseForTheEndlessChallenge() {
  // All slots are emptied first, so that no earlier choice remains when he knows fewer units than
  // there are slots.
  const std::vector<int> units = UnitsBy(NeedOfTraining);
  for (int i = 0; i < LC_Helper::CHALLENGE_ENDLESS_UNITTROOP_MAX_COUNT; ++i)
    Command::Command_SetChallengeEndless_FightUnitTypeID(i, 0);
  for (int i = 0; i < LC_Helper::CHALLENGE_ENDLESS_UNITTROOP_MAX_COUNT && i < std::ssize(units); ++i)
    Command::Command_SetChallengeEndless_FightUnitTypeID(i, units[i]);
}

void Steward::chooseForThePushChallenge() {
  // Copies the troop as it stands, so it has to be arranged before this call.
  const std::vector<int> units = troop();
  for (int i = 0; i < LC_Helper::CHALLENGE_PUSH_UNITTROOP_MAX_COUNT; ++i)
    Command::Command_SetChallengePush_FightUnitTypeID(i, 0);
  for (int i = 0; i < std::ssize(units); ++i) Command::Command_SetChallengePush_FightUnitTypeID(i, units[i]);
}

void Steward::spendTheWinnings() {
  _careForTroop();
  _teachHeroes();
  _tryItsLuck();
  _collectAchivements();
  ++m_battles;
}

// ---- How the player stands

std::vector<int> Steward::troop() {
  std::vector<int> units;
  Player().m_kAsset_Troop.GetAllTroopUnitTypeIDList(units);
  return units;
}

// An empty troop counts as full.
bool Steward::isTroopFull() {
  return std::ranges::all_of(troop(), [](int unit) { return Owned(unit) >= Capacity(unit); });
}

int Steward::acquisitions() {
  int count = 0;
  for (const auto& [id, formula] : Player().m_kAsset_Formula.GetAllData()) count += formula.m_bDiscovered;
  // The first level comes with the unit and is not counted: level 3 adds 2.
  for (int unit : UnitsBy(Strength)) count += std::max(0, LC_Helper::GetUnitCapacityLevelFromAssets(unit) - 1);
  for (int hero : Player().m_kAsset_Hero.GetAllHeroID())
    for (const auto& [id, skill] : Player().m_kAsset_Hero.GetHeroEntry(hero)->m_kHeroSkillEntries)
      count += skill->m_iSkillLevel;
  return count;
}

// ---- The chores

// Every area makes what there is least of.
void Steward::_chooseProducts() {
  Command::Command_RecvWorldAreaAutoProductAll();
  for (const auto& [id, area] : Player().m_kAsset_WorldArea.GetDataEntries()) {
    const auto& row = *Tables().m_kCSVWorldAreaConfig.GetEntryPtr(id);
    const ContentList products = UT_Helper::ParseVector4IntList(row._kAutoProduct_ContentList);
    // The command wants the place in the area's list, not the kind of cash: with stocks of 50 and
    // 30 it gets 1. A tie goes to the earlier product.
    const auto least = std::min_element(products.begin(), products.end(),
                                        [&](const auto& a, const auto& b) { return Cash(a->y()) < Cash(b->y()); });
    Command::Command_SelectWorldAreaAutoProductContent(id, static_cast<int>(least - products.begin()));
  }
}

// Recruits are paid in salt, sulfur and acid, so he wants much more of those than of metals.
void Steward::_trade() {
  // At most one deal for each kind in a round. With the limits 60 and 400, he buys at 59, sells at
  // 401 and does nothing from 60 to 400.
  const auto keepBetween = [](int cash, uint64_t few, uint64_t plenty) {
    if (Cash(cash) > plenty) Command::Command_Market_SellCash(cash);
    else if (Cash(cash) < few) Command::Command_Market_BuyCash(cash);
  };
  for (int cash = CT_LEAD; cash <= CT_SILVER; ++cash) keepBetween(cash, 60, 400);
  for (int cash : {CT_SALT, CT_SULFUR, CT_ACID}) keepBetween(cash, 600, 4000);
}

// The next pair of metals with each kind of element that it has.
void Steward::_experiment() {
  for (const auto& item : Tables().m_kCSVItemConfig) {
    if (item._iItemType != LC_Helper::IT_ELEMENT || Items(item._iID) == 0) continue;
    const int metals = LC_Helper::ComputeItemResearchNeedMetalCount(item._iID), before = Items(item._iID);
    // Turns a running number into two different metals. With only four metals A to D, the numbers
    // 0 to 5 would mean AB, AC, AD, BC, BD, CD. For 4, the three pairs of A are taken off, which
    // leaves 1 and moves first to B; B has two pairs, so the loop stops and the second metal is
    // first + 1 + 1, D. Number 6 would run through to D, the last metal, and end the search.
    int pair = m_triedPairs[item._iID], first = CT_LEAD;
    for (; first < CT_SILVER && pair >= CT_SILVER - first; ++first) pair -= CT_SILVER - first;
    if (first == CT_SILVER) continue;  // it has tried them all
    Command::Command_CompositeItem(
      0, {UT_Helper::NewVec4Int(VT_ITEM, item._iID, 0, 1), UT_Helper::NewVec4Int(VT_CASH, first, 0, metals),
          UT_Helper::NewVec4Int(VT_CASH, first + 1 + pair, 0, metals)});
    // Moves on only if an element was used up; otherwise the same pair is tried again next time.
    if (Items(item._iID) < before) ++m_triedPairs[item._iID];
  }
}

// Keeps the metals that were right and tries new ones in the other places.
void Steward::_research() {
  for (const auto& formula : Tables().m_kCSVFormulaConfig) {
    if (formula._iFormulaType != VT_UNIT || Knows(formula._iID) || !Knows(formula._iPreFormulaID) ||
        !LC_Helper::CheckCanResearchUnitFormula(formula._iID))
      continue;
    if (Player().m_kAsset_Unit.GetUnitCount(formula._iPreFormulaID) == 0)  // one goes into the furnace
      Command::Command_RecruitUnits({{formula._iPreFormulaID, 1}});
    const std::vector<int> guess = _guess(formula);
    const int before = Player().m_kAsset_Formula.GetFormulaResearchCount(formula._iID);
    Command::Command_ResearchUnitFormula(formula._iID, guess);
    // An unchanged count means that no research took place, so these metals must not be marked as
    // tried.
    if (Player().m_kAsset_Formula.GetFormulaResearchCount(formula._iID) == before) continue;
    for (size_t i = 0; i < guess.size(); ++i) m_triedMetals[{formula._iID, i}].insert(guess[i]);
  }
}
std::vector<int> Steward::_guess(const CF_FormulaConfig::DataEntry& formula) {
  std::vector<int> guess = UT_Helper::ParseIntList(formula._kSephirotPath);
  // The table holds the whole solution. Places he has not discovered are set to 0, which means
  // open below, so that he guesses only from what he has found out.
  for (size_t i = 0; i < guess.size(); ++i)
    if (!Player().m_kAsset_Formula.GetFormulaDiscoverSlotMask(
          formula._iID, LC_Helper::GetFormulaDiscoverSlotMask(static_cast<int>(i))))
      guess[i] = 0;
  // Gives each open place the lowest metal that is neither in the guess nor tried there. With
  // metals A to D, B known in the first place, A tried in the second and A and D in the third, the
  // second gets C and the third stays open. The last loop then fills it with A, so no metal
  // appears twice.
  for (size_t i = 0; i < guess.size(); ++i)
    for (int metal = CT_LEAD; guess[i] == 0 && metal <= CT_SILVER; ++metal)
      if (std::find(guess.begin(), guess.end(), metal) == guess.end() &&
          !m_triedMetals[{formula._iID, i}].contains(metal))
        guess[i] = metal;
  for (int metal = CT_LEAD; metal <= CT_SILVER; ++metal)  // nothing new fits: any other metal will do
    if (std::find(guess.begin(), guess.end(), metal) == guess.end())
      if (const auto open = std::find(guess.begin(), guess.end(), 0); open != guess.end()) *open = metal;
  return guess;
}

// A circle and a meal for each in the troop, and then for those whom the research waits for.
void Steward::_careForTroop() {
  std::vector<int> units = troop();
  // A unit of the troop that also holds up research is listed twice and cared for twice.
  std::ranges::copy_if(UnitsBy(NeedOfTraining), std::back_inserter(units), HoldsUpResearch);
  for (int unit : units) {
    const int circle = Formula(unit)._iMagicCircleItemTypeID;
    if (Items(circle) == 0 && Knows(circle))
      Command::Command_CompositeItem(circle, UT_Helper::ParseVector4IntList(Formula(circle)._kCompositeCost));
    Command::Command_EvolveUnitFormula(unit);
    // Goes over a copy, as eating changes the pack, and stops after the first food that is in
    // stock.
    for (const auto& [id, entry] : Player().m_kAsset_ItemPack.Clone()) {
      if (entry.m_iItemCount == 0 || Tables().m_kCSVItemConfig.GetEntryPtr(id)->_iItemType != LC_Helper::IT_FOOD)
        continue;
      Command::Command_EatItemToUnit(unit, id);
      break;
    }
  }
}

void Steward::_teachHeroes() {
  for (int hero : Player().m_kAsset_Hero.GetAllHeroID())
    for (const auto& [id, skill] : Player().m_kAsset_Hero.GetHeroEntry(hero)->m_kHeroSkillEntries)
      Command::Command_HeroSkillLevelUp(hero, id, skill->m_iSkillLevel + 1);
}

// All three games of luck, and what challenge coins buy.
void Steward::_tryItsLuck() {
  Command::Command_MiniGame_SlotMachine();
  Command::Command_MiniGame_Dice(m_battles % 3);
  // Falls on the rounds 0, 6, 12 and so on, because m_battles is raised only after the chores.
  if (const std::vector<int> units = troop(); !units.empty() && m_battles % BATTLES_OF_A_DAY == 0)
    Command::Command_MiniGame_SacrificeUnit(units.back());
  for (int i = 0; i < static_cast<int>(Player().m_kAsset_Challenge.GetChallenge_ShopContentList().size()); ++i)
    Command::Command_BuyChallenge_ShopContent(i);
}

void Steward::_collectAchivements() {
  LC_AchivementManager& manager = *LC_AchivementManager::Instance();
  // Brings the states up to date before they are read below.
  manager.UpdateLogic();
  for (const auto& row : Tables().m_kCSVAchivementConfig)
    if (manager.GetAchivement(row._iID)->GetStateType() == LC_Achivement_Base::ST_CAN_COMPLETE)
      Command::Command_ReceiveAchivementReward(row._iID);
}
