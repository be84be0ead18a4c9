/*
 * Checks how the passing of world time fills the stores of owned lands and makes lands rebel, and
 * how a rebellion is settled by an automatic fight. The tick tests set the world clock and the
 * stamps of the last rebellion and liberation by hand, run a tick and read the lands back. The
 * fight tests first compute an outcome with Begin, which changes no units yet; Accept then applies
 * it and Cancel drops it.
 */
#include "maps/world/world_tick.h"
#include "core/tables/game_data.h"
#include "lands.h"
#include "online/protocol/player_state.pb.h"
#include "playerdata/commands/logic_command.h"

#include <set>

using namespace testing;

namespace {

// Changes one field by a round trip: the troop is saved to its message, the field replaced and the
// message loaded again, so the other saved values stay as they were.
void SetHighestStrength(LC_AssetManager& kPlayer, int iStrength) {
  Protocol::MG_AssetTroop_Data kTroop;
  kPlayer.m_kAsset_Troop.SaveAssetToPB(kTroop);
  kTroop.set_maxmc(iStrength);
  kPlayer.m_kAsset_Troop.LoadAssetFromPB(&kTroop);
}

TEST(WorldTick, ThreeHoursAwayFillEveryLoyalStoreAndRaiseOneLand) {
  Lands game;
  game.ownUpTo(KEEP);
  const uint64_t ulBefore = game.owned.m_ulWorldTotalTime;
  game.clock.utc += 3 * 3600;
  game.wait(7);
  // World time advances by one for each real second: 3 * 3600 away plus 7 waited is 10807.
  EXPECT_NEAR(static_cast<double>(game.owned.m_ulWorldTotalTime - ulBefore), 10807, 2);
  EXPECT_EQ(game.owned.GetRebelAreaCount(), 1);
  for (const auto& [iID, kArea] : game.owned.GetDataEntries()) {
    // 10807 world minutes are 180 whole hours, yet a loyal store stops at 24. The land that rose
    // has an empty one.
    EXPECT_EQ(kArea->m_iAutoProductHour, kArea->m_bIsRebel ? 0 : 24) << iID;
    if (kArea->m_bIsRebel) {
      // Rising also stamps the land's liberation time with the time of the rebellion.
      EXPECT_EQ(kArea->m_ulLastLiberateWorldTime, game.owned.m_ulWorldLastRebelTime);
    }
  }
}

TEST(WorldTick, CreditsWholeHoursAndDropsTheRest) {
  Lands game;
  game.ownUpTo(MARSH);
  // The minutes add up from row to row. 59 credit nothing but still count, so one more makes the
  // first hour. The next 119 credit one hour and drop 59 minutes; otherwise the last minute would
  // complete a third hour.
  for (const auto& [iMinutes, iHours] : {std::pair{59, 0}, {1, 1}, {119, 2}, {1, 2}}) {
    game.owned.m_ulWorldTotalTime += iMinutes;
    WorldTick::Run();
    EXPECT_EQ(game.entry(MARSH).m_iAutoProductHour, iHours);
  }
}

TEST(WorldTick, WhenALandRises) {
  struct Case {
    const char* kName;
    int iAreas, iRisen, iSinceRebellion, iSinceLiberation;
    bool bRises;
  };
  // Both limits are exclusive. With four lands the pause is 540 minutes, or 1080 when two of them
  // have risen, and the peace after liberation is 720. With three lands even 9000 minutes bring no
  // rebellion.
  const Case kCases[] = {{"three lands never", 3, 0, 9000, 9000, false},
                         {"not within the pause", 4, 0, 540, 9000, false},
                         {"after it", 4, 0, 541, 9000, true},
                         {"two rebellions double the pause", 4, 2, 1080, 9000, false},
                         {"after that", 4, 2, 1081, 9000, true},
                         {"not within the first land's twelve hours of peace", 4, 0, 9000, 720, false},
                         {"after those", 4, 0, 9000, 721, true}};
  Lands game;
  for (const Case& kCase : kCases) {
    game.owned.ReUse();
    // The clock is set back before the lands are taken, so that they count as freed
    // iSinceLiberation minutes before 10000.
    game.owned.m_ulWorldTotalTime = 10000 - kCase.iSinceLiberation;
    game.ownUpTo(MARSH + kCase.iAreas - 1);
    for (int i = 0; i < kCase.iRisen; ++i) game.raise(MINE + i, 1);
    game.owned.m_ulWorldTotalTime = 10000;
    // Set after the lands were raised, right before the tick, so that the pause is measured from
    // this value alone.
    game.owned.m_ulWorldLastRebelTime = 10000 - kCase.iSinceRebellion;
    WorldTick::Run();
    // The flag counts as 0 or 1: two lands already risen and a new one make 3.
    EXPECT_EQ(game.owned.GetRebelAreaCount(), kCase.iRisen + kCase.bRises) << kCase.kName;
  }
}

TEST(WorldTick, OnlyTheFiveLongestFreeCanRise) {
  Lands game;
  game.ownUpTo(KEEP);
  game.owned.m_ulWorldTotalTime = 10000;
  std::set<int> kRisen;
  // The choice is random, so many tries are needed to see each candidate. If five lands are
  // equally likely, one of them is missed in 100 tries with a chance of 0.8^100, about 2e-10.
  for (int iTry = 0; iTry < 100; ++iTry) {
    for (const auto& [iID, kArea] : game.owned.GetDataEntries()) {
      kArea->ClearRebelData();
      // A higher ID gets an earlier liberation: KEEP gets 0, KEEP - 4 gets 4. The five longest
      // free are therefore the last five IDs.
      kArea->m_ulLastLiberateWorldTime = KEEP - iID;
    }
    // Puts the last rebellion 10000 minutes back, so the pause is over in each try.
    game.owned.m_ulWorldLastRebelTime = 0;
    WorldTick::Run();
    kRisen.insert(game.owned.GetRebelAreaRandomID());
  }
  EXPECT_THAT(kRisen, ElementsAre(KEEP - 4, KEEP - 3, KEEP - 2, KEEP - 1, KEEP));
}

TEST(WorldTick, RebelsAreFirstEasyThenHardThenEven) {
  struct Case {
    std::vector<int> kRowsOfOthers;
    int iLowestRow, iHighestRow;
  };
  // With no other rebels, or one on row 13, the draw spans rows 9 to 14. Easy rebels on row 1 move
  // it up to 14 to 17, and an easy and a hard one together narrow it to 13 to 14.
  const Case kCases[] = {{{}, 9, 14}, {{13}, 9, 14}, {{1}, 14, 17}, {{1, 30}, 13, 14}};
  Lands game;
  game.ownUpTo(ORCHARD);
  SetHighestStrength(game.player, 10000);
  for (const Case& kCase : kCases) {
    for (const auto& [iID, kArea] : game.owned.GetDataEntries()) kArea->ClearRebelData();
    int iOther = MINE;
    for (int iRow : kCase.kRowsOfOthers) game.raise(iOther++, iRow);
    std::set<int> kRows;
    auto& kArea = game.entry(MARSH);
    for (int iTry = 0; iTry < 300; ++iTry) {
      // Without this the land's previous draw would still be there when the next one is made.
      kArea.ClearRebelData();
      LC_WorldManager::Instance()->StandAlone_RebelWorldArea(kArea);
      kRows.insert(kArea.m_iRebelDifficultConfigID);
    }
    EXPECT_EQ(*kRows.begin(), kCase.iLowestRow);
    EXPECT_EQ(*kRows.rbegin(), kCase.iHighestRow);
    // The rate grows with the row that was drawn last: row 14 gives 0.4 + 0.28 = 0.68.
    EXPECT_NEAR(kArea.m_fRebelAdditionDifficultRate, 0.4 + 0.02 * kArea.m_iRebelDifficultConfigID, 1e-5);
  }
}

TEST(WorldTick, RebelsOfAnUnknownDifficultyAreDrawnAnew) {
  constexpr int UNKNOWN_ROW = 777;
  Lands game;
  game.ownUpTo(MARSH);
  game.raise(MARSH, UNKNOWN_ROW);
  // A count other than 0 shows that the new draw also resets the retries.
  game.entry(MARSH).m_iRebelRetryCount = 3;
  WorldTick::Run();
  const int iRow = game.entry(MARSH).m_iRebelDifficultConfigID;
  EXPECT_TRUE(game.entry(MARSH).m_bIsRebel);
  EXPECT_TRUE(Tables().m_kCSVRebelDifficultConfig.ContainsID(iRow));
  EXPECT_EQ(game.entry(MARSH).m_iRebelRetryCount, 0);
  // A second tick must leave the known row alone, or the rebels would change under the player.
  WorldTick::Run();
  EXPECT_EQ(game.entry(MARSH).m_iRebelDifficultConfigID, iRow);
}

// ---- A rebellion fought without the player

struct Rebellion : Lands {
  // A reference into the map, so it shows the outcome of the latest beginAt.
  const LC_MapLogic_MainMap::AutoFightResult& result = map.GetAutoFightResult();
  Rebellion() {
    ownUpTo(MARSH);
    raise(MARSH, 1);
    player.m_kAsset_Troop.AddUnitToTroop(0, 0, MILITIA);
    refresh();
  }
  // uiCount must not exceed the present count, because the difference is unsigned. The strength is
  // recomputed since it depends on the units left.
  void keepMilitia(uint32_t uiCount) {
    player.m_kAsset_Unit.ReduceUnitCount(MILITIA, militia() - uiCount);
    player.m_kAsset_Troop.StandAlone_RecomputeMaxMC();
  }
  uint32_t militia() const { return player.m_kAsset_Unit.GetUnitCount(MILITIA); }
  // Call this after beginAt: it needs an entry for the militia in the result.
  int dead() const { return result.m_kUnitCasualtyResult.find(MILITIA)->m_iUnitDeadCount; }
  // The rebels' row is made so strong that the troop has this share of its strength.
  void beginAt(float fShare) {
    player.m_kAsset_Troop.StandAlone_RecomputeMaxMC();
    const auto* kRow = Tables().m_kCSVRebelDifficultConfig.GetEntryPtr(1);
    // Rewrites the row in the loaded table, hence the cast. A troop of 1000 and a share of 0.8
    // give rebels of 1250; a share above 1 makes them weaker than the troop.
    const_cast<int&>(kRow->_iStandardMC) = cut<int>(static_cast<float>(player.m_kAsset_Troop.GetCurrentMC()) / fShare);
    LC_LogicCommand::Command_RebelWordArea_AutoFight_Begin(MARSH);
  }
};

TEST(AutoFight, TheOutcomeFollowsTheTroopsShareOfTheRebelsStrength) {
  struct Case {
    float fShare;
    bool bWins;
    int iDeadOfTen;
  };
  Rebellion game;
  game.keepMilitia(10);
  // Below 0.8 the fight is lost with all ten dead. From 0.8 half of them die, at 1 two, and at
  // 1.21 none.
  for (const Case& kCase :
       {Case{0.799f, false, 10}, {0.8f, true, 5}, {0.99f, true, 5}, {1, true, 2}, {1.21f, true, 0}}) {
    game.beginAt(kCase.fShare);
    EXPECT_EQ(game.result.m_bFightWin, kCase.bWins) << kCase.fShare;
    EXPECT_EQ(game.dead(), kCase.iDeadOfTen) << kCase.fShare;
    EXPECT_EQ(game.militia(), 10u) << "nobody dies before the player accepts";
  }
}

TEST(AutoFight, ALossAndACancelCostNothing) {
  Rebellion game;
  const uint32_t uiMilitia = game.militia();
  game.beginAt(0.5f);
  EXPECT_TRUE(LC_SceneManager::Instance()->IsAutoFightPending());
  LC_LogicCommand::Command_RebelWordArea_AutoFight_Accept();
  EXPECT_FALSE(LC_SceneManager::Instance()->IsAutoFightPending());
  // The cancelled fight would have been won at a price, so an Accept that still found it would
  // cost militia and free the land.
  game.beginAt(1);
  LC_LogicCommand::Command_RebelWordArea_AutoFight_Cancel();
  LC_LogicCommand::Command_RebelWordArea_AutoFight_Accept();
  EXPECT_EQ(game.militia(), uiMilitia);
  EXPECT_TRUE(game.entry(MARSH).m_bIsRebel);
}

TEST(AutoFight, AnAcceptedWinCostsAndPaysOnce) {
  Rebellion game;
  game.keepMilitia(10);
  const uint64_t ulSalt = game.player.m_kAsset_Cash.GetCash(CT_SALT);
  game.beginAt(1);
  LC_LogicCommand::Command_RebelWordArea_AutoFight_Accept();
  // The second Accept finds nothing pending. If it applied the result again, more than two of the
  // ten would be gone and the salt would be paid twice.
  LC_LogicCommand::Command_RebelWordArea_AutoFight_Accept();

  EXPECT_EQ(game.militia(), 8u);
  EXPECT_EQ(game.map.GetTroopRecordEntry(MILITIA)->m_iDeadInAction, 2);
  EXPECT_EQ(game.map.VictoryRewardAttributeEXP(), 200);
  EXPECT_EQ(game.player.m_kAsset_Unit.GetUnitEntry(MILITIA)->m_iUnitAttributeEXP, 200);
  EXPECT_EQ(game.map.VictoryRewardHeroEXP(), 40);
  // The salt may be spread over three lists of the result screen. Their sum must be exactly what
  // the player received.
  uint64_t ulSaltShown = 0;
  for (const ContentList* kPay :
       {&game.map.PickedReward(), &game.map.VictoryBaseCashReward(), &game.map.VictoryOtherReward()})
    for (const ContentVector& kReward : *kPay)
      if (KindOf(kReward) == VT_CASH && TypeOf(kReward) == CT_SALT) ulSaltShown += CountOf(kReward);
  EXPECT_GT(ulSaltShown, 0u);
  EXPECT_EQ(game.player.m_kAsset_Cash.GetCash(CT_SALT), ulSalt + ulSaltShown);

  EXPECT_FALSE(game.entry(MARSH).m_bIsRebel);
  // Winning restarts the pause before the next rebellion.
  EXPECT_EQ(game.owned.m_ulWorldLastRebelTime, game.owned.m_ulWorldTotalTime);
  EXPECT_FALSE(game.notified(LC_Asset_Notify::NT_WORLDAREA_REBEL, MARSH));
  EXPECT_TRUE(UI_Manager::Instance()->IsShowUISystem(UI_SYSTEM_FIGHTRESULT));
}

TEST(AutoFight, ATroopEmptiedMeanwhileGetsNoExperience) {
  Rebellion game;
  game.beginAt(2);
  // The win was settled at Begin and still frees the land, but the militia is no longer in the
  // troop to earn experience.
  game.player.m_kAsset_Troop.RemoveUnitFromTroop(MILITIA);
  LC_LogicCommand::Command_RebelWordArea_AutoFight_Accept();
  EXPECT_FALSE(game.entry(MARSH).m_bIsRebel);
  EXPECT_EQ(game.map.VictoryRewardAttributeEXP(), 0);
}

}  // namespace
