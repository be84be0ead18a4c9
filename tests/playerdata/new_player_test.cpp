// A new player on the real tables. Keeps house as the steward does, wins the battles that its troop is made for, and
// must get to the last area with something new to research and to field all along the way.
#include "core/shared/protocol_enums.h"
#include "core/tables/cell_text.h"
#include "core/tables/game_data_lookup.h"
#include "harness/player_run.h"
#include "harness/steward.h"
#include "online/protocol/message_encoding.h"
#include "online/protocol/player_state.pb.h"
#include "online/services/report_manager.h"
#include "platform/ground/system/files.h"
#include "playerdata/records/asset_sections.h"
#include "playerdata/rules/achivement_manager.h"
#include "playerdata/rules/economy.h"
#include "playerdata/rules/rewards.h"

#include <gtest/gtest.h>
#include <algorithm>
#include <map>
#include <set>

namespace {

constexpr int hoursOfABattle = 10;  // of the world's time: ten minutes of the player's
constexpr int ticketsOfADay = 5;
constexpr float lossesOfABattle = 0.15f;  // of each unit type

class ModelPlayer : public PlayerRun {
public:
  explicit ModelPlayer(uint64_t seed) : PlayerRun({}, {.wholeGame = true, .seed = seed}) {}

  int battles = 0, battlesWithAFullTroop = 0;
  int Areas() const { return player.m_kAsset_WorldArea.GetAreaEntryCount(); }
  int UnitFormulas() const { return player.m_kAsset_Formula.GetDiscoveredFormulaCount_Unit(); }

  void PlayUntilTheNextBattleIsWon() {
    m_steward.prepare();
    if (!FightForAnArea()) {
      m_steward.fieldThoseToTrain();
      Train();
    }
    m_steward.spendTheWinnings();
    PassTime();
  }

private:
  const LC_DBManager& m_tables = *LC_DBManager::Instance();
  Steward m_steward;
  int m_ticketsLeft = ticketsOfADay;

  // --- Battles: won when the troop is as strong as they ask for.

  bool FightForAnArea() {
    const auto& world = player.m_kAsset_WorldArea;
    battlesWithAFullTroop += Steward::isTroopFull();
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
    for (int unit : Steward::troop()) {
      const float lost = static_cast<float>(player.m_kAsset_Unit.GetUnitCount(unit)) * lossesOfABattle;
      player.m_kAsset_Unit.ReduceUnitCount(unit, platform::cut<uint32_t>(lost));
      player.m_kAsset_Unit.AddUnitAttributeEXP(unit,
                                               battle._iVictoryAttributeEXP / player.m_kAsset_Troop.GetTroopCount());
    }
    player.m_kAsset_Hero.AddFightHeroEXP(battle._iVictoryHeroEXP);
  }

  void PassTime() {
    ++battles;
    if (battles % Steward::BATTLES_OF_A_DAY == 0) m_ticketsLeft = ticketsOfADay;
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

// One player may have it quick, another slow: the mean of many counts.
TEST(NewPlayer, ReachesTheLastAreaWithSomethingNewAllTheTime) {
  constexpr int players = 20, mostBattles = 130, fewestBattles = 30, longestWait = 10, fewestFormulas = 35;
  constexpr int mostFormulas = 45;  // the last few are for those who play on
  int battles = 0, waits = 0, formulas = 0, withAFullTroop = 0;
  for (uint64_t seed = 1; seed <= players; ++seed) {
    ModelPlayer player(seed);
    const int areas = Tables().m_kCSVWorldAreaConfig.Count();
    int known = player.UnitFormulas(), newsAt = 0, wait = 0;
    while (player.Areas() < areas && player.battles < mostBattles) {
      player.PlayUntilTheNextBattleIsWon();
      if (player.UnitFormulas() != known) newsAt = player.battles;
      known = player.UnitFormulas();
      if (known < mostFormulas) wait = std::max(wait, player.battles - newsAt);
    }
    EXPECT_EQ(player.Areas(), areas) << "after " << player.battles << " battles";
    EXPECT_TRUE(player.errors().empty());
    battles += player.battles;
    waits += wait;
    formulas += known;
    withAFullTroop += player.battlesWithAFullTroop;
  }
  EXPECT_GE(battles, fewestBattles * players) << "the world is won too soon";
  EXPECT_LE(waits, longestWait * players) << "battles without a new kind of unit";
  EXPECT_GE(formulas, fewestFormulas * players) << "the others are out of reach";
  // Money is worth having: at times the whole troop can be paid, at times not.
  const int full = withAFullTroop * 100 / battles;
  EXPECT_TRUE(full >= 15 && full <= 95) << full << " % of the battles began with a full troop";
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

// What follows from the records and is not in the save. The unit types that were at their best once are forgotten.
std::vector<int> Derived(const LC_AssetManager& player) {
  return {player.m_kAsset_Troop.GetCurrentMC(), player.m_kAsset_WorldArea.WorldMagicForce(),
          player.m_kAsset_Formula.GetDiscoveredFormulaCount_Item(),
          LC_AchivementManager::Instance()->CurIntegralValue()};
}

TEST(NewPlayer, FindsEverythingAgainAfterThirtyDays) {
  std::string file;
  Sections sections;
  std::vector<int> derived;
  {
    ModelPlayer player(4);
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
