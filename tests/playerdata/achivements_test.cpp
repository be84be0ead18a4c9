// The game's own achievements: each can be had by playing.
#include "battle/units/actor/actor.h"
#include "core/shared/game_event.h"
#include "core/shared/protocol_enums.h"
#include "core/tables/cell_text.h"
#include "core/tables/cell_values.h"
#include "harness/fight_run.h"
#include "harness/player_run.h"
#include "playerdata/commands/logic_command.h"
#include "playerdata/rules/achivement_manager.h"
#include "playerdata/rules/formula_rules.h"
#include "playerdata/rules/rewards.h"
#include "playerdata/rules/unit_values.h"
#include "ui/framework/shell/message.h"

namespace {

using Command = LC_LogicCommand;
using Formula = CF_FormulaConfig::DataEntry;

LC_AssetManager& owner() { return *LC_AssetManager::Instance(); }
LC_Achivement_Base::StateType stateOf(int id) {
  return LC_AchivementManager::Instance()->GetAchivement(id)->GetStateType();
}

void earnAFortune() {
  // So much of each currency that the cost should not stop the commands that follow.
  for (const auto& cash : Tables().m_kCSVCashConfig) owner().m_kAsset_Cash.AddCash(cash._iID, 100'000'000);
}

void freeAllLands() {
  for (const auto& story : Tables().m_kCSVStoryDifficultConfig) {
    // Takes the place of a victory: the land's entry first, then its fixed reward.
    owner().m_kAsset_WorldArea.AddAreaEntry(story._iID);
    LC_Helper::RewardVec4List(LC_Helper::ParseOptionalContents(story._kVictoryFixReward));
  }
}

// Battles leave the simplest elements; the others are made of those.
void tryAllRecipes() {
  constexpr int found = 90'000;
  // One pass over the table, so an element must stand after the one that it is made of; otherwise
  // there is none of that one yet when its turn comes.
  for (const auto& item : Tables().m_kCSVItemConfig) {
    if (item._iItemType != LC_Helper::IT_ELEMENT) continue;
    if (item._iRank == 1) owner().m_kAsset_ItemPack.AddItem(item._iID, found);
    // The count is read once, before the loop: 90'000 gives 22'500 tries. Where three make one,
    // that uses 67'500 and leaves 22'500 for the recipes.
    for (int left = owner().m_kAsset_ItemPack.GetItemCount(item._iID) / 4; left > 0; --left)
      Command::Command_EvolveItem(item._iID);
  }
  // 0 names no formula, so the command has to find it by the parts, and that is what makes it
  // known.
  for (const Formula& formula : Tables().m_kCSVFormulaConfig)
    if (formula._iFormulaType == LC_Asset_Formula::FT_ITEM)
      Command::Command_CompositeItem(0, LC_Helper::ParseOptionalContents(formula._kCompositeCost));
}

void cook(int item) {
  Command::Command_CompositeItem(
    item, UT_Helper::ParseVector4IntList(Tables().m_kCSVFormulaConfig.GetEntryPtr(item)->_kCompositeCost));
}

// The table names a creature after the one that it is found in.
void researchAndTrainAllCreatures() {
  constexpr int circles = 30, experienceOfManyBattles = 1'000'000;
  for (const Formula& formula : Tables().m_kCSVFormulaConfig) {
    if (formula._iFormulaType != LC_Asset_Formula::FT_UNIT) continue;
    if (LC_Helper::CheckCanResearchUnitFormula(formula._iID))
      Command::Command_ResearchUnitFormula(formula._iID, UT_Helper::ParseIntList(formula._kSephirotPath));
    // Lets through creatures that were known already as well as those just researched.
    if (!owner().m_kAsset_Formula.IsDiscoverFormula(formula._iID)) continue;
    Command::Command_RecruitUnits({{formula._iID, 2}});
    owner().m_kAsset_Unit.AddUnitAttributeEXP(formula._iID, experienceOfManyBattles);
    for (int i = 0; i < circles; ++i) {
      // Evolving uses up a circle, so each round makes its own first.
      cook(formula._iMagicCircleItemTypeID);
      Command::Command_EvolveUnitFormula(formula._iID);
    }
  }
}

// The best food for the attribute that is furthest from its limit; 0 when none is left to raise.
int mealFor(int unit) {
  // A gap must be greater than 0 and than the largest so far. With gaps of 5, 12 and 12 the second
  // food wins; with every attribute at its limit, meal stays 0.
  int meal = 0, largestGap = 0;
  for (const auto& food : Tables().m_kCSVItemConfig) {
    if (food._iItemType != LC_Helper::IT_FOOD || food._iRank < 6) continue;
    for (const auto& [name, weight] : UT_Helper::ParseKeyValue(food._kItemFood_PositiveEffect)) {
      // The table writes the name without UAT_. An effect that is no attribute is skipped.
      const auto attribute = enumValue<UnitAttributeType>("UAT_" + name);
      if (!attribute) continue;
      // The limit is that of the highest capacity level, whatever level the unit has reached.
      const int gap = LC_Helper::GetUnitAttributeCeil(unit, LC_Helper::UNIT_CAPACITY_MAX_LEVEL, *attribute) -
                      LC_Helper::GetUnitAttributeFromAssets(unit, *attribute);
      if (gap > largestGap) std::tie(meal, largestGap) = std::pair(food._iID, gap);
    }
  }
  return meal;
}

void feedAllCreatures() {
  constexpr int mostMeals = 30;
  // Walks over a copy, as eating changes the units. The meal is asked for anew each time, because
  // another attribute may have the largest gap by then, and mostMeals ends the loop should a gap
  // never close.
  for (const auto& [unit, entry] : owner().m_kAsset_Unit.Clone())
    for (int meals = 0; meals < mostMeals && mealFor(unit); ++meals) {
      const int meal = mealFor(unit);
      cook(meal);
      Command::Command_EatItemToUnit(unit, meal);
    }
}

// The kinds that commands on the map do not complete. The test below expects exactly these to stay
// open, so a new kind that needs fights has to be added here.
bool needsBattles(const std::string& kind) {
  return kind == "AT_KILL_ENEMY" || kind == "AT_DESERTER" || kind == "AT_VICTORY_WITH_TROOP" ||
         kind == "AT_DESTORY_UNIT" || kind == "AT_USE_UNIT_SKILL" || kind == "AT_RECRIUT_SOLDIER_WITH_COIN";
}

// The most that any achievement of this kind asks for.
int mostOf(std::string_view kind) {
  // Stays 0 when no row is of this kind, and the loops that count down from it then do nothing.
  int most = 0;
  for (const auto& row : Tables().m_kCSVAchivementConfig)
    if (row._kProtoType == kind) most = std::max(most, CellValues(row._kConfig).Int("Count"));
  return most;
}

TEST(AllAchivements, OfTheMapAreReachedByThePlayersCommands) {
  constexpr int militia = 111001, porridge = 211002;
  PlayerRun run({}, {.wholeGame = true});
  // Each step supplies the next: money and lands come first, then the elements, and from these the
  // creatures and their food.
  earnAFortune();
  freeAllLands();
  tryAllRecipes();
  researchAndTrainAllCreatures();
  feedAllCreatures();
  // Gives up one and takes one back, so the number of militia stays the same however many recruits
  // are asked for.
  for (int left = mostOf("AT_RECRIUT_SOLDIER"); left > 0; --left) {
    Command::Command_MiniGame_SacrificeUnit(militia);
    Command::Command_RecruitOneUnit_InRest(militia);
  }
  for (int left = mostOf("AT_USE_FOOD"); left > 0; --left) {
    cook(porridge);
    Command::Command_EatItemToUnit(militia, porridge);
  }

  LC_AchivementManager& achivements = *LC_AchivementManager::Instance();
  achivements.UpdateLogic();
  for (const auto& row : Tables().m_kCSVAchivementConfig) {
    // An achievement is complete once its reward is taken, so the reward is asked for in every
    // row. For the battle kinds the request must not succeed.
    Command::Command_ReceiveAchivementReward(row._iID);
    EXPECT_EQ(stateOf(row._iID) == LC_Achivement_Base::ST_COMPLETE, !needsBattles(row._kProtoType)) << row._kName;
  }
  // The last step of the points list has to be within reach without the battle kinds.
  EXPECT_GE(achivements.TotalIntegralValue(), achivements.AchivementIntegralList().back().m_iIntegralValue);
  EXPECT_THAT(run.errors(), testing::IsEmpty());
}

// Lands are won once, and rebels grow with the troop. The endless challenge begins anew every time, and its races take
// turns.
TEST(AllAchivements, NameOnlyFoesThatTheEndlessChallengeSends) {
  constexpr int races = 6;
  PlayerRun run({}, {.wholeGame = true});
  for (const auto& row : Tables().m_kCSVAchivementConfig) {
    if (row._kProtoType != "AT_DESTORY_UNIT") continue;
    const int foe = UT_Math::ParseInt(UT_Helper::ParseKeyValue(row._kConfig).find("UnitID")->front());
    const auto& unit = *Tables().m_kCSVUnitConfig.GetEntryPtr(foe);
    bool comes = false;
    // Level 1 brings race 1, level 6 race 6, and level 7 race 1 again. One level with both the
    // race and the rank of the foe is enough.
    for (const auto& level : Tables().m_kCSVChallengeEndlssConfig)
      comes |= (level._iID - 1) % races + 1 == unit._iRaceType &&
               std::ranges::count(UT_Helper::ParseIntList(level._kUnitFormulaRank), unit._iRank) > 0;
    EXPECT_TRUE(comes && unit._iMoveMode != LC_Helper::UMM_AIR) << row._kName;
  }
}

TEST(AnAchivement, ReachedInABattleIsAnnouncedThere) {
  constexpr int moneyTalks = 1121, needed = 5, firstLand = 100001;
  FightRun game;
  game.raiseTroop(6000);
  owner().m_kAsset_Cash.AddCash(CT_COIN, 1000);
  game.enter(Fight::story(firstLand));
  game.closeBrief();
  const auto& banner = *game.screen<UI_Sys_Message>(UI_SYSTEM_MESSAGE)->m_kCom_Achivement;
  // Each round loses one unit and buys back one of its type. The state must still be idle at the
  // start of the fifth, so four purchases may not be enough.
  for (int bought = 0; bought < needed; ++bought) {
    EXPECT_EQ(stateOf(moneyTalks), LC_Achivement_Base::ST_IDLE);
    // Read before the kill, while the unit is still in the troop.
    const int type = game.troop().front()->m_iUnitTypeID;
    game.kill({game.troop().front()});
    game.wait(static_cast<float>(game.logic().GetTroopRecordEntry(type)->m_iRecruitInFightCD) + 1);
    // Earlier news has to be gone, so that the banner seen at the end came up after the last
    // purchase.
    ASSERT_TRUE(game.framesUntil([&] { return !banner.IsVisible(); }));
    game.send(LC_GameEvent::ET_RECRUIT_UNIT_IN_FIGHT, type);
    game.wait(0.5f);
  }
  // At least that many, since the enemy may kill some as well.
  EXPECT_GE(owner().m_kAsset_Achivement.GetVariable("DeadUnitCount"), needed);
  EXPECT_EQ(stateOf(moneyTalks), LC_Achivement_Base::ST_CAN_COMPLETE);
  EXPECT_TRUE(banner.IsVisible());
  EXPECT_TRUE(owner().m_kAsset_Notify.HaveNotify({LC_Asset_Notify::NT_ACHIVEMENT, moneyTalks}));
}

}  // namespace
