// A new player on the real tables. Plays through the commands alone, wins the battles that its troop is made for, and
// must get to the last area with something new to research and to field all along the way.
#include "core/shared/protocol_enums.h"
#include "core/shared/shared_rules.h"
#include "core/tables/cell_text.h"
#include "core/tables/game_data_lookup.h"
#include "harness/player_run.h"
#include "online/protocol/message_encoding.h"
#include "online/protocol/player_state.pb.h"
#include "online/services/report_manager.h"
#include "platform/ground/system/files.h"
#include "playerdata/commands/logic_command.h"
#include "playerdata/records/asset_sections.h"
#include "playerdata/rules/achivement_manager.h"
#include "playerdata/rules/economy.h"
#include "playerdata/rules/formula_rules.h"
#include "playerdata/rules/rewards.h"

#include <gtest/gtest.h>
#include <algorithm>
#include <map>
#include <set>

namespace {

using Command = LC_LogicCommand;
using Cells = std::vector<LC_Asset_Troop::Cell>;

constexpr int hoursOfABattle = 10;  // of the world's time: ten minutes of the player's
constexpr int battlesOfADay = 6, ticketsOfADay = 5;
constexpr float lossesOfABattle = 0.15f;  // of each unit type
constexpr int troopTypes = 6;

class NewPlayer : public PlayerRun {
public:
  explicit NewPlayer(uint64_t seed) : PlayerRun({}, {.wholeGame = true, .seed = seed}) {}

  int battles = 0, battlesWithAFullTroop = 0;
  int Areas() const { return player.m_kAsset_WorldArea.GetAreaEntryCount(); }
  int UnitFormulas() const { return player.m_kAsset_Formula.GetDiscoveredFormulaCount_Unit(); }

  void PlayUntilTheNextBattleIsWon() {
    ChooseProducts();
    if (player.m_kAsset_WorldArea.GetAreaEntry(100005)) Trade();
    Experiment();
    Research();
    ArrangeTroop([this](int unit) { return LC_Helper::ComputeUnitMCFromAsset(unit) * Capacity(unit); });
    if (!FightForAnArea()) {
      ArrangeTroop(
        [this](int unit) { return static_cast<int>(Unit(unit)._fPrice) * (HoldsUpResearch(unit) ? 1000 : 1); });
      Train();
    }
    CareForTroop();
    TeachHeroes();
    TryItsLuck();
    CollectAchivements();
    PassTime();
  }

private:
  const LC_DBManager& m_tables = *LC_DBManager::Instance();
  std::map<std::pair<int, size_t>, std::set<int>> m_triedMetals;  // by formula and place on its path
  std::map<int, int> m_triedPairs;                                // of metals, by element
  int m_ticketsLeft = ticketsOfADay;

  const CF_UnitConfig::DataEntry& Unit(int unit) const { return *m_tables.m_kCSVUnitConfig.GetEntryPtr(unit); }
  const CF_FormulaConfig::DataEntry& Formula(int id) const { return *m_tables.m_kCSVFormulaConfig.GetEntryPtr(id); }
  uint64_t Cash(int type) const { return player.m_kAsset_Cash.GetCash(type); }
  int Items(int item) const { return player.m_kAsset_ItemPack.GetItemCount(item); }
  bool Knows(int formula) const { return player.m_kAsset_Formula.IsDiscoverFormula(formula); }
  int Capacity(int unit) const {
    const auto* entry = player.m_kAsset_Unit.GetUnitEntry(unit);
    return LC_DBHelper::Instance()
      .GetUnitCapacityLevelUpEntry(unit, entry ? entry->m_iUnitCapacityLevel : 1)
      ->_iUnitCount;
  }
  std::vector<int> Troop() const {
    std::vector<int> units;
    player.m_kAsset_Troop.GetAllTroopUnitTypeIDList(units);
    return units;
  }

  // Every area makes what there is least of.
  void ChooseProducts() {
    Command::Command_RecvWorldAreaAutoProductAll();
    for (const auto& [id, area] : player.m_kAsset_WorldArea.GetDataEntries()) {
      const auto& row = *m_tables.m_kCSVWorldAreaConfig.GetEntryPtr(id);
      const ContentList products = UT_Helper::ParseVector4IntList(row._kAutoProduct_ContentList);
      const auto least = std::min_element(products.begin(), products.end(),
                                          [&](const auto& a, const auto& b) { return Cash(a->y()) < Cash(b->y()); });
      Command::Command_SelectWorldAreaAutoProductContent(id, static_cast<int>(least - products.begin()));
    }
  }

  void Trade() {
    constexpr uint64_t plenty = 400, few = 60;
    for (int cash : {CT_SALT, CT_SULFUR, CT_ACID, CT_LEAD, CT_TIN, CT_IRON, CT_GOLD, CT_COPPER, CT_HG, CT_SILVER})
      if (Cash(cash) > plenty) Command::Command_Market_SellCash(cash);
      else if (Cash(cash) < few) Command::Command_Market_BuyCash(cash);
  }

  // The next pair of metals with each kind of element that it has.
  void Experiment() {
    for (const auto& item : m_tables.m_kCSVItemConfig) {
      if (item._iItemType != LC_Helper::IT_ELEMENT || Items(item._iID) == 0) continue;
      const int metals = LC_Helper::ComputeItemResearchNeedMetalCount(item._iID), before = Items(item._iID);
      int pair = m_triedPairs[item._iID], first = CT_LEAD;
      for (; first < CT_SILVER && pair >= CT_SILVER - first; ++first) pair -= CT_SILVER - first;
      if (first == CT_SILVER) continue;  // it has tried them all
      Command::Command_CompositeItem(
        0, {UT_Helper::NewVec4Int(VT_ITEM, item._iID, 0, 1), UT_Helper::NewVec4Int(VT_CASH, first, 0, metals),
            UT_Helper::NewVec4Int(VT_CASH, first + 1 + pair, 0, metals)});
      if (Items(item._iID) < before) ++m_triedPairs[item._iID];
    }
  }

  // Keeps the metals that were right and tries new ones in the other places.
  void Research() {
    for (const auto& formula : m_tables.m_kCSVFormulaConfig) {
      if (formula._iFormulaType != VT_UNIT || Knows(formula._iID) || !Knows(formula._iPreFormulaID) ||
          !LC_Helper::CheckCanResearchUnitFormula(formula._iID))
        continue;
      if (player.m_kAsset_Unit.GetUnitCount(formula._iPreFormulaID) == 0)  // one goes into the furnace
        Command::Command_RecruitUnits({{formula._iPreFormulaID, 1}});
      const std::vector<int> guess = Guess(formula);
      const int before = player.m_kAsset_Formula.GetFormulaResearchCount(formula._iID);
      Command::Command_ResearchUnitFormula(formula._iID, guess);
      if (player.m_kAsset_Formula.GetFormulaResearchCount(formula._iID) == before) continue;
      for (size_t i = 0; i < guess.size(); ++i) m_triedMetals[{formula._iID, i}].insert(guess[i]);
    }
  }
  std::vector<int> Guess(const CF_FormulaConfig::DataEntry& formula) {
    std::vector<int> guess = UT_Helper::ParseIntList(formula._kSephirotPath);
    for (size_t i = 0; i < guess.size(); ++i)
      if (!player.m_kAsset_Formula.GetFormulaDiscoverSlotMask(
            formula._iID, LC_Helper::GetFormulaDiscoverSlotMask(static_cast<int>(i))))
        guess[i] = 0;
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
  // The next formula asks for a unit that is better trained.
  bool HoldsUpResearch(int unit) const {
    const auto& formulas = m_tables.m_kCSVFormulaConfig;
    return std::any_of(formulas.begin(), formulas.end(), [&](const auto& formula) {
      return formula._iPreFormulaID == unit && !Knows(formula._iID) &&
             !LC_Helper::CheckCanResearchUnitFormula(formula._iID);
    });
  }

  // The units worth most, each where its shape fits, as many as can be paid.
  template<class Worth> void ArrangeTroop(Worth worth) {
    for (int unit : Troop()) Command::Command_RemoveUnitFromTroop(unit);
    std::vector<std::pair<int, int>> units;
    for (const auto& [id, formula] : player.m_kAsset_Formula.GetAllData())
      if (formula.m_bDiscovered && m_tables.m_kCSVUnitConfig.ContainsID(id)) units.emplace_back(worth(id), id);
    std::sort(units.rbegin(), units.rend());
    for (const auto& [value, unit] : units)
      if (player.m_kAsset_Troop.GetTroopCount() < troopTypes) Place(unit);
    Command::Command_RecruitAllUnits_InRest();
  }
  void Place(int unit) {
    const auto& shape = *m_tables.m_kCSVTroopShapeConfig.GetEntryPtr(Unit(unit)._iTroopShape);
    for (int x = 0; x < LC_Helper::UNIT_TROOP_GRID_SIZE_X; ++x)
      for (int y = 0; y < LC_Helper::UNIT_TROOP_GRID_SIZE_Y; ++y) {
        Cells cells;
        LC_Asset_Troop::ComputOverlappedGridIndices(x, y, static_cast<uint32_t>(shape._iShapeDec), cells);
        const bool isFree = std::all_of(cells.begin(), cells.end(), [&](const LC_Asset_Troop::Cell& cell) {
          return player.m_kAsset_Troop.GetGridData(cell.x, cell.y) == 0;
        });
        if (static_cast<int>(cells.size()) == shape._iSlotCount && isFree)
          return Command::Command_AddUnitToTroop(x, y, unit);
      }
  }

  // Circles for those who can grow, and a meal for each.
  void CareForTroop() {
    for (int unit : Troop()) {
      const int circle = Formula(unit)._iMagicCircleItemTypeID;
      if (Items(circle) == 0 && Knows(circle))
        Command::Command_CompositeItem(circle, UT_Helper::ParseVector4IntList(Formula(circle)._kCompositeCost));
      Command::Command_EvolveUnitFormula(unit);
      for (const auto& [id, entry] : player.m_kAsset_ItemPack.Clone()) {
        if (entry.m_iItemCount == 0 || m_tables.m_kCSVItemConfig.GetEntryPtr(id)->_iItemType != LC_Helper::IT_FOOD)
          continue;
        Command::Command_EatItemToUnit(unit, id);
        break;
      }
    }
  }

  void TeachHeroes() {
    for (int hero : player.m_kAsset_Hero.GetAllHeroID())
      for (const auto& [id, skill] : player.m_kAsset_Hero.GetHeroEntry(hero)->m_kHeroSkillEntries)
        Command::Command_HeroSkillLevelUp(hero, id, skill->m_iSkillLevel + 1);
  }

  // All three games of luck, and what challenge coins buy.
  void TryItsLuck() {
    Command::Command_MiniGame_SlotMachine();
    Command::Command_MiniGame_Dice(battles % 3);
    if (const std::vector<int> troop = Troop(); !troop.empty() && battles % battlesOfADay == 0)
      Command::Command_MiniGame_SacrificeUnit(troop.back());
    for (int i = 0; i < static_cast<int>(player.m_kAsset_Challenge.GetChallenge_ShopContentList().size()); ++i)
      Command::Command_BuyChallenge_ShopContent(i);
  }

  void CollectAchivements() {
    LC_AchivementManager& manager = *LC_AchivementManager::Instance();
    manager.UpdateLogic();
    for (const auto& row : m_tables.m_kCSVAchivementConfig)
      if (manager.GetAchivement(row._iID)->GetStateType() == LC_Achivement::ST_CAN_COMPLETE)
        Command::Command_ReceiveAchivementReward(row._iID);
  }

  // --- Battles: won when the troop is as strong as they ask for.

  bool FightForAnArea() {
    const auto& world = player.m_kAsset_WorldArea;
    const std::vector<int> troop = Troop();
    battlesWithAFullTroop += std::all_of(troop.begin(), troop.end(), [&](int unit) {
      return player.m_kAsset_Unit.GetUnitCount(unit) >= static_cast<uint32_t>(Capacity(unit));
    });
    for (const auto& story : m_tables.m_kCSVStoryDifficultConfig) {
      if (world.GetAreaEntry(story._iID) || story._iNeedMagicForce > world.WorldMagicForce() ||
          story._iStandardMC > player.m_kAsset_Troop.GetCurrentMC())
        continue;
      Win(story, LC_Helper::GetWorldAreaRaceType(story._iID));
      LC_Helper::RewardVec4List(UT_Helper::ParseVector4IntList(story._kVictoryFixReward));
      player.m_kAsset_WorldArea.AddAreaEntry(story._iID);
      return true;
    }
    return false;
  }

  // A rebellion every other time once there are any, else a run of the endless challenge while tickets last.
  void Train() {
    const int strength = player.m_kAsset_Troop.GetCurrentMC();
    if (Areas() >= 4 && battles % 2 == 0)
      return Win(Fitting(m_tables.m_kCSVRebelDifficultConfig, strength), 1 + battles % 6);
    if (m_ticketsLeft == 0) return;
    --m_ticketsLeft;
    const auto& wave = Fitting(m_tables.m_kCSVChallengeEndlssConfig, strength);
    Win(wave, 0);
    player.m_kAsset_Cash.AddCash(CT_CHALLENGE_COIN, static_cast<uint64_t>(wave._iVictoryRewardChallengeCoin));
  }
  template<class Ladder> static const typename Ladder::DataEntry& Fitting(const Ladder& ladder, int strength) {
    const auto* fitting = &*ladder.begin();
    for (const auto& step : ladder)
      if (step._iStandardMC <= strength) fitting = &step;
    return *fitting;
  }

  // What every battle pays: a quarter of its price in salt, sulfur and acid, loot for the whole price, experience.
  template<class Battle> void Win(const Battle& battle, int race) {
    for (int cash : {CT_SALT, CT_SULFUR, CT_ACID})
      player.m_kAsset_Cash.AddCash(cash, static_cast<uint64_t>(battle._iPrice / 12));
    if constexpr (requires { battle._iVictoryOtherRewardConfigID; }) {
      ContentList loot;
      LC_Helper::GenerateContentInRewardConfig(battle._iVictoryOtherRewardConfigID, race,
                                               static_cast<float>(battle._iPrice), 3, loot);
      LC_Helper::RewardVec4List(loot);
    }
    for (int unit : Troop()) {
      const float lost = static_cast<float>(player.m_kAsset_Unit.GetUnitCount(unit)) * lossesOfABattle;
      player.m_kAsset_Unit.ReduceUnitCount(unit, platform::cut<uint32_t>(lost));
      player.m_kAsset_Unit.AddUnitAttributeEXP(unit,
                                               battle._iVictoryAttributeEXP / player.m_kAsset_Troop.GetTroopCount());
    }
    player.m_kAsset_Hero.AddFightHeroEXP(battle._iVictoryHeroEXP);
  }

  void PassTime() {
    ++battles;
    if (battles % battlesOfADay == 0) m_ticketsLeft = ticketsOfADay;
    auto& world = player.m_kAsset_WorldArea;
    world.m_ulWorldTotalTime += hoursOfABattle * 60;
    world.m_uiWorldDay = static_cast<uint32_t>(world.m_ulWorldTotalTime / 1440);
    world.m_uiWorldDayTime = static_cast<uint32_t>(world.m_ulWorldTotalTime % 1440);
    if (battles % 4 == 0) {  // the market restocks itself, and the game is saved
      frames(1, 6);
      player.Update();
    }
    for (const auto& [id, area] : world.GetDataEntries())
      area->m_iAutoProductHour = std::min(area->m_iAutoProductHour + hoursOfABattle,
                                          m_tables.m_kCSVWorldAreaConfig.GetEntryPtr(id)->_iAutoProduct_TimeLimit);
  }
};

TEST(NewPlayer, ReachesTheLastAreaWithSomethingNewAllTheTime) {
  constexpr int areas = 12, mostBattles = 130, fewestBattles = 50, longestWait = 25, fewestFormulas = 40;
  for (uint64_t seed : {1, 2, 3}) {
    NewPlayer player(seed);
    int known = player.UnitFormulas(), newsAt = 0, wait = 0;
    while (player.Areas() < areas && player.battles < mostBattles) {
      player.PlayUntilTheNextBattleIsWon();
      if (player.UnitFormulas() != known) newsAt = player.battles;
      known = player.UnitFormulas();
      wait = std::max(wait, player.battles - newsAt);
    }
    EXPECT_EQ(player.Areas(), areas) << "after " << player.battles << " battles";
    EXPECT_GE(player.battles, fewestBattles) << "the world is won too soon";
    EXPECT_LE(wait, longestWait) << "battles without a new kind of unit";
    EXPECT_GE(known, fewestFormulas) << "the others are out of reach";
    // Money is worth having: at times the whole troop can be paid, at times not.
    const int full = player.battlesWithAFullTroop * 100 / player.battles;
    EXPECT_TRUE(full >= 15 && full <= 95) << full << " % of the battles began with a full troop";
    EXPECT_TRUE(player.errors().empty());
  }
}

using Sections = std::map<std::string_view, std::vector<uint8_t>>;
Sections Saved(const LC_AssetManager& player) {
  Sections sections;
  for (const AssetSection& section : AssetSections()) {
    Protocol::MG_Assets_Data state;
    section.Save(player, state);
    sections[section.kReplyKey] = *EncodeMessage(state);
  }
  return sections;
}

// What follows from the records and is not in the save.
std::vector<int> Derived(const LC_AssetManager& player) {
  return {player.m_kAsset_Troop.GetCurrentMC(), player.m_kAsset_WorldArea.WorldMagicForce(),
          player.m_kAsset_Formula.GetDiscoveredFormulaCount_Unit(), player.m_kAsset_Unit.GetMaxAttributeUnitCount(),
          LC_AchivementManager::Instance()->CurIntegralValue()};
}

TEST(NewPlayer, FindsEverythingAgainAfterThirtyDays) {
  std::string file;
  Sections sections;
  std::vector<int> derived;
  {
    NewPlayer player(4);
    while (player.player.m_kAsset_WorldArea.m_uiWorldDay < 30) player.PlayUntilTheNextBattleIsWon();

    std::set<std::string> done;
    for (const auto& [id, report] : UT_ReportManager::Instance()->WaitingReports()) done.insert(report.m_kEventName);
    for (const char* deed :
         {"RecruitUnit", "ResearchUnitFormula", "ResearchItemFormula", "EatFoodToUnit", "EvolveUnitFormula",
          "BuyCashInMarket", "SellCashInMarket", "BuyContentInChallengeShop", "CompleteArchivement"})
      EXPECT_TRUE(done.contains(deed)) << deed;
    EXPECT_EQ(player.player.m_kAsset_MiniGame.m_iDice_PlayLeftCount, 0);
    EXPECT_EQ(player.player.m_kAsset_MiniGame.m_iSlotMachine_PlayLeftCount, 0);
    EXPECT_GT(player.player.m_kAsset_Hero.GetFightHeroEntry()->m_iUsedMagicForce, 0);

    player.frames(1, 6);
    sections = Saved(player.player);
    derived = Derived(player.player);
    player.player.Update();
    file = platform::readText(player.folder / "user" / "save.dat").value_or("");
  }
  const PlayerRun again({}, {.wholeGame = true, .userFiles = {{"save.dat", file}}});
  for (const auto& [key, bytes] : Saved(again.player)) EXPECT_EQ(bytes, sections[key]) << key;
  EXPECT_EQ(Derived(again.player), derived);
}

}  // namespace
