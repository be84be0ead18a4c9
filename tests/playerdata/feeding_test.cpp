/*
 * Feeds one food to one unit and checks what changes, what is recorded and what the player is
 * told. The tables are altered in a callback given to PlayerRun, so that race, strength and
 * effects are set for that run alone. Meals go through StandAlone_EatItemToUnit, whose result
 * object sums up the changes by property name.
 */
#include "harness/player_run.h"
#include "playerdata/messages/message_manager.h"
#include "playerdata/rules/item_helper.h"

#include <gtest/gtest.h>

namespace {

constexpr int UNIT = 111001, FOOD = 211002;
constexpr int A_BOSS = 200;  // no race that food is made for

// Whether a food for units of so much strength ever raised or lowered anything in many meals.
struct Outcome {
  bool bRaised = false, bLowered = false;
};
// Strength is relative here: the unit stays as it is and the food's standard moves. A standard of
// 1'000'000 makes the unit weak, a standard of 1 makes it strong.
Outcome ManyMeals(int iRace, int iStandardMC) {
  PlayerRun run([=](LC_DBManager& kTables) {
    // The entry is copied, changed and stored back under its own id, so its other columns keep
    // their values.
    auto kUnit = *kTables.m_kCSVUnitConfig.GetEntryPtr(UNIT);
    kUnit._iRaceType = iRace;
    kTables.m_kCSVUnitConfig.Store(kUnit);
    auto kFood = *kTables.m_kCSVItemConfig.GetEntryPtr(FOOD);
    kFood._iEatStandardMC = iStandardMC;
    kTables.m_kCSVItemConfig.Store(kFood);
  });
  Outcome kOutcome;
  // A single meal may show just one of the possible effects, so a case that expects both needs
  // many tries.
  for (int i = 0; i < 40; ++i) {
    const auto kResult = LC_ItemHelper::StandAlone_EatItemToUnit(UNIT, FOOD);
    kOutcome.bRaised |= kResult.HavePositiveResult();
    kOutcome.bLowered |= kResult.HaveNegativeResult();
  }
  return kOutcome;
}

}  // namespace

TEST(Feeding, DependsOnStrengthAndRace) {
  struct Case {
    const char* kWho;
    int iRace, iStandardMC;
    bool bRaised, bLowered;
  };
  const Case cases[] = {
    {"a weak human", LC_Helper::URT_CREATURE_HUMAN, 1'000'000, true, false},
    {"a strong human", LC_Helper::URT_CREATURE_HUMAN, 1, true, true},
    {"a weak boss", A_BOSS, 1'000'000, false, false},
    {"a strong boss", A_BOSS, 1, false, true},
  };
  for (const Case& kCase : cases) {
    const Outcome kOutcome = ManyMeals(kCase.iRace, kCase.iStandardMC);
    EXPECT_EQ(kOutcome.bRaised, kCase.bRaised) << kCase.kWho;
    EXPECT_EQ(kOutcome.bLowered, kCase.bLowered) << kCase.kWho;
  }
}

TEST(Feeding, TellsWhenNothingCameOfIt) {
  PlayerRun run([](LC_DBManager& kTables) {
    auto kFood = *kTables.m_kCSVItemConfig.GetEntryPtr(FOOD);
    kFood._kItemFood_PositiveEffect = "xx";
    kTables.m_kCSVItemConfig.Store(kFood);
  });
  EXPECT_FALSE(LC_ItemHelper::StandAlone_EatItemToUnit(UNIT, FOOD).HaveResult());
  EXPECT_TRUE(run.logged("ItemFood Effect Config Error"));
  // The meal counts as eaten even though its effect could not be read.
  EXPECT_EQ(run.player.m_kAsset_Unit.GetUnitUsedFoodItemCount(UNIT, FOOD), 1);
  // Popping the message also empties the queue for the check at the end, where an item that is no
  // food must leave no message.
  const auto kMessage = LC_MessageManager::Instance()->PopMessage(LC_MessageManager::MT_INFO);
  ASSERT_TRUE(kMessage);
  EXPECT_EQ(kMessage->m_kMessageContent, "Nothing happened");

  EXPECT_FALSE(LC_ItemHelper::StandAlone_EatItemToUnit(UNIT, 221001).HaveResult()) << "an element";
  EXPECT_FALSE(LC_MessageManager::Instance()->PopMessage(LC_MessageManager::MT_INFO));
}

TEST(Feeding, ChangesThatCancelOutAreNoResult) {
  PlayerRun run;
  LC_ItemHelper::ItemUseResult_ToUnit kResult;
  kResult.RecordChangeValue("MAX_HP", 3);
  EXPECT_EQ(kResult.GetChangeValue("MAX_HP"), 3);
  // 3 and -3 add up to 0, and the entry is then removed rather than kept as a zero, so an empty
  // map means no result.
  kResult.RecordChangeValue("MAX_HP", -3);
  kResult.RecordChangeValue("MOVE_SPEED", 1);
  EXPECT_TRUE(kResult.m_kChangeValue_AttributeMap.empty() && !kResult.HaveResult());
  EXPECT_EQ(kResult.GetChangeValue("MOVE_SPEED"), 0);
  EXPECT_TRUE(run.logged("Can't Record Item Effet MOVE_SPEED") && run.logged("Can't Get Item Effet MOVE_SPEED"));
  kResult.RecordChangeValue("MORALE", -1);
  EXPECT_TRUE(kResult.HaveNegativeResult());
  // Forgets the -1 recorded above, so that the same object can serve another meal.
  kResult.ReUse();
  EXPECT_FALSE(kResult.HaveResult());
}
