/*
 * Gives the player's commands to a fresh player and reads what came of them from the assets, or
 * from the event that was sent to the screens. Beside the success, many tests check that a refused
 * command leaves the stock as it was. A run may first alter the tables, and a test that reads last
 * has to call Listen before its commands. The expected numbers rest on what a player starts with,
 * such as 100 coins, 200 salt and 11 units of 111001.
 */
#include "core/shared/game_event.h"
#include "core/shared/protocol_enums.h"
#include "core/shared/semaphore.h"
#include "core/shared/vectors.pb.h"
#include "core/tables/cell_text.h"
#include "harness/player_run.h"
#include "online/services/report_manager.h"
#include "platform/ground/scripts/scripts.h"
#include "playerdata/commands/logic_command.h"
#include "playerdata/messages/message_manager.h"
#include "playerdata/messages/screen_calls.h"
#include "playerdata/rules/item_helper.h"

#include <gtest/gtest.h>

using Command = LC_LogicCommand;

namespace {

// The screens' side: keeps the last event that one of them was sent.
class Screens : public LC_ScreenCalls {
public:
  // Keeps a reference, so the event has to outlive these screens.
  explicit Screens(LC_GameEvent& kLast) : m_kLast(kLast) {}
  void NotifyGameEvent(UIType, const LC_GameEvent& kEvent, bool) override { m_kLast = kEvent; }

private:
  LC_GameEvent& m_kLast;
};

// Takes the constructors of PlayerRun, so a test can pass in a function that changes the tables
// for it.
struct CommandRun : PlayerRun {
  using PlayerRun::PlayerRun;
  LC_GameEvent last;
  // Events sent before this call do not reach last.
  void Listen() { LC_ScreenCalls::Replace(std::make_unique<Screens>(last)); }
  uint64_t Cash(int iCashType) const { return player.m_kAsset_Cash.GetCash(iCashType); }
  int Items(int iItem) const { return player.m_kAsset_ItemPack.GetItemCount(iItem); }
};

// Parts are split by |. In each the first number is the kind, the second the id and the fourth the
// count, so 100 22 0 2 is two of 22.
ContentList Parts(const char* kText) { return UT_Helper::ParseVector4IntList(kText); }

}  // namespace

TEST(TroopCommands, SixTypesAtMost) {
  CommandRun run([](LC_DBManager& kTables) {
    // Six copies of one unit under ids of their own, 120000 to 120005, so that they differ in
    // nothing but their type.
    for (int i = 0; i < 6; ++i) {
      auto kUnit = *kTables.m_kCSVUnitConfig.GetEntryPtr(111001);
      kUnit._iID = 120000 + i;
      kTables.m_kCSVUnitConfig.Store(kUnit);
    }
  });
  for (int i = 0; i < 5; ++i) Command::Command_AddUnitToTroop(i, 0, 120000 + i);
  Command::Command_AddUnitToTroop(0, 1, 120005);
  // A seventh type, which must be refused.
  Command::Command_AddUnitToTroop(1, 1, 111001);
  EXPECT_EQ(run.player.m_kAsset_Troop.GetTroopCount(), 6);
  EXPECT_FALSE(run.player.m_kAsset_Troop.HaveUnitTypeID(111001));
  // The limit is on types, not places: one that is in the troop already may still be put on
  // another cell.
  Command::Command_AddUnitToTroop(4, 4, 120005);
  EXPECT_EQ(run.player.m_kAsset_Troop.GetGridData(4, 4), 120005);
}

TEST(TroopCommands, AListRecruitsWhatItCan) {
  CommandRun run;
  Command::Command_RecruitUnits({{111102, 1000}, {111001, 2}});
  // The 11 from the start and the 2 that can be had. The 1000 that cannot be had must not hold up
  // the rest of the list.
  EXPECT_EQ(run.player.m_kAsset_Unit.GetUnitCount(111001), 13u);
  int iReports = 0;
  for (const auto& [uiID, kReport] : UT_ReportManager::Instance()->WaitingReports())
    iReports += kReport.m_kEventName == "RecruitUnit";
  EXPECT_EQ(iReports, 2) << "one recruiting, told to two services";
}

TEST(TroopCommands, TheWoundedComeBackForCoins) {
  CommandRun run;
  // Nobody is wounded yet, so nothing is paid. With one wounded the same command costs 7 coins.
  Command::Command_RecruitOnUnit_InCure(111001);
  EXPECT_EQ(run.Cash(CT_COIN), 100u);
  run.player.m_kAsset_Respawn.AddRespawnCount(111001, 1);
  Command::Command_RecruitOnUnit_InCure(111001);
  EXPECT_EQ(run.Cash(CT_COIN), 93u);
  EXPECT_EQ(run.player.m_kAsset_Respawn.GetCurrentUnitCount(), 0);
}

TEST(ItemCommands, ResearchRevealsThePathStepByStep) {
  CommandRun run;
  run.Listen();
  // The right path is 21, 22, 23. This try has the first and the last step right, so it reveals
  // slots but not the creature.
  Command::Command_ResearchUnitFormula(111102, {21, 21, 23});
  EXPECT_TRUE(run.last.VariableMap().GetBool("DiscoverSlot"));
  EXPECT_FALSE(run.last.VariableMap().GetBool("DiscoverResult"));
  EXPECT_EQ(run.Cash(CT_LEAD), 42u);
  // The same try again reveals nothing new.
  Command::Command_ResearchUnitFormula(111102, {21, 21, 23});
  EXPECT_FALSE(run.last.VariableMap().GetBool("DiscoverSlot"));
  Command::Command_ResearchUnitFormula(111102, {21, 22, 23});
  EXPECT_TRUE(run.last.VariableMap().GetBool("DiscoverResult"));
  EXPECT_FALSE(run.last.VariableMap().GetBool("DiscoverSlot"));
  EXPECT_TRUE(run.player.m_kAsset_Formula.IsDiscoverFormula(111102));
  // Each of the three tries took one unit: 11 - 3.
  EXPECT_EQ(run.player.m_kAsset_Unit.GetUnitCount(111001), 8u);
  const uint64_t ullTin = run.Cash(CT_TIN);
  Command::Command_ResearchUnitFormula(111102, {21, 22, 23});
  EXPECT_EQ(run.Cash(CT_TIN), ullTin) << "known already";
}

TEST(ItemCommands, ComposingFindsFormulasOrLeavesAFailure) {
  CommandRun run;
  run.Listen();
  run.player.m_kAsset_ItemPack.AddItem(221001, 5);
  run.player.m_kAsset_ItemPack.AddItem(223001, 1);
  const ContentList kMix = Parts("300 221001 0 1|100 22 0 2|100 21 0 2");
  // 0 leaves it to the command to find a formula that fits the parts.
  Command::Command_CompositeItem(0, kMix);
  EXPECT_EQ(run.Items(211002), 1);
  EXPECT_EQ(kMix.size(), 3u) << "the caller's list stays as it was";
  EXPECT_TRUE(run.player.m_kAsset_Formula.IsDiscoverFormula(211002));
  EXPECT_EQ(run.Cash(CT_COIN), 98u);
  // No formula fits these parts, so item 213001 comes out instead and the event tells of no
  // success.
  Command::Command_CompositeItem(0, Parts("300 223001 0 1|100 25 0 2|100 26 0 2"));
  EXPECT_EQ(run.Items(213001), 1);
  EXPECT_FALSE(run.last.VariableMap().GetBool("CompositeSuccess"));
  // Three of metal, where the mixes above have four. This is refused before anything is taken, so
  // the 4 left after the first mix stay.
  Command::Command_CompositeItem(0, Parts("300 221001 0 1|100 25 0 1|100 26 0 2"));
  EXPECT_EQ(run.Items(221001), 4) << "too little metal";
  // With the formula's own id the same parts give a second one.
  Command::Command_CompositeItem(211002, kMix);
  EXPECT_EQ(run.Items(211002), 2);
}

TEST(ItemCommands, TakingApartAndEvolving) {
  CommandRun run([](LC_DBManager& kTables) {
    // A copy of a real item whose content cannot be read as parts, for the last check below.
    auto kHollow = *kTables.m_kCSVItemConfig.GetEntryPtr(211002);
    kHollow._iID = 211003;
    kHollow._kDecompositeContent = "xx";
    kTables.m_kCSVItemConfig.Store(kHollow);
  });
  run.player.m_kAsset_ItemPack.AddItem(221001, 5);
  run.player.m_kAsset_ItemPack.AddItem(211003, 1);
  // Three make one: the first call leaves 2 of the 5, too few for the second.
  Command::Command_EvolveItem(221001);
  Command::Command_EvolveItem(221001);
  EXPECT_EQ(run.Items(221002), 1);
  EXPECT_EQ(run.Items(221001), 2);
  Command::Command_DecompositeItem(221001, 1);
  EXPECT_EQ(run.Items(221001), 1);
  EXPECT_GT(run.Cash(CT_SALT) + run.Cash(CT_SULFUR) + run.Cash(CT_ACID), 600u);
  // None, less than none and more than the one that is left: all three are refused.
  for (int iCount : {0, -1, 2}) Command::Command_DecompositeItem(221001, iCount);
  EXPECT_EQ(run.Items(221001), 1);
  Command::Command_DecompositeItem(211003, 1);
  EXPECT_EQ(run.Items(211003), 1) << "nothing inside: it stays whole";
}

TEST(ItemCommands, FoodStrengthensAndIsGone) {
  CommandRun run;
  run.player.m_kAsset_ItemPack.AddItem(211002, 40);
  // Set up before the meals, so that Check tells of the change they make.
  LC_Semaphore changed(LC_SemaphoreManager::ST_ASSET_UNITS_ATT_CHANGE, 1);
  for (int i = 0; i < 10; ++i) Command::Command_EatItemToUnit(111001, 211002);
  EXPECT_TRUE(changed.Check());
  EXPECT_EQ(run.Items(211002), 30);
  EXPECT_GT(run.player.m_kAsset_Unit.GetUnitEntry(111001)->GetUnitAdditionAttribute(UAT_MAX_HP), 0);
  EXPECT_EQ(run.player.m_kAsset_Unit.GetUnitUsedFoodItemCount(111001, 211002), 10);
  Command::Command_EatItemToUnit(99, 211002);
  EXPECT_EQ(run.Items(211002), 30) << "no such unit";
  // Enough to bring the unit to its limits on the way; from then on the command answers with a
  // message.
  for (int i = 0; i < 30; ++i) Command::Command_EatItemToUnit(111001, 211002);
  EXPECT_TRUE(LC_MessageManager::Instance()->PopMessage(LC_MessageManager::MT_INFO)) << "nothing left to raise";
}

TEST(ItemCommands, ACircleRaisesTheCapacity) {
  CommandRun run;
  // Without a circle in the pack nothing is raised. The one added below gives 25 and is used up.
  Command::Command_EvolveUnitFormula(111001);
  EXPECT_EQ(run.player.m_kAsset_Unit.GetUnitEntry(111001)->m_iUnitCapacityEXP, 0);
  run.player.m_kAsset_ItemPack.AddItem(231001, 1);
  Command::Command_EvolveUnitFormula(111001);
  EXPECT_EQ(run.player.m_kAsset_Unit.GetUnitEntry(111001)->m_iUnitCapacityEXP, 25);
  EXPECT_EQ(run.player.m_kAsset_Unit.GetUnitEntry(111001)->m_iUnitCapacityLevel, 2);
  EXPECT_EQ(run.Items(231001), 0);
}

TEST(TradeCommands, TheMarketPaysFromItsOwnPurse) {
  CommandRun run([](LC_DBManager& kTables) {
    for (const auto& [iCash, fPrice] : {std::pair{CT_LEAD, 3.0f}, {CT_TIN, 2.5f}, {CT_IRON, 0.0f}})
      for (auto kRow : kTables.m_kCSVPriceConfig)
        if (kRow._iMainType == VT_CASH && kRow._iSubType == iCash) {
          kRow._fPrice = fPrice;
          kTables.m_kCSVPriceConfig.Store(kRow);
          break;
        }
  });
  auto& market = run.player.m_kAsset_Market;
  market.ReUse();
  // 15 in stock, sold to the player at 1.2 times the price and bought from him at 0.45 times.
  market.AddCashEntry(CT_LEAD, {CT_LEAD, 15, 1.2f, 0.45f});
  market.AddCashEntry(CT_TIN, {CT_TIN, 15, 1.2f, 0.45f});
  market.AddCashEntry(CT_IRON, {CT_IRON, 15, 1.2f, 0.45f});
  // The market's purse, empty at first. It fills with what the player pays, so the order of the
  // trades below matters.
  market.AddCashEntry(CT_COIN, {CT_COIN, 0, 1, 1});
  Command::Command_Market_SellCash(CT_TIN);
  EXPECT_EQ(run.Cash(CT_TIN), 50u) << "an empty purse buys nothing";
  Command::Command_Market_BuyCash(CT_LEAD);
  // A batch is 10, and 10 * 3 * 1.2 = 36 coins go from the player's 100 into the purse. Of the 15
  // lead 5 are left.
  EXPECT_EQ(run.Cash(CT_COIN), 64u);
  EXPECT_EQ(run.Cash(CT_LEAD), 60u);
  Command::Command_Market_BuyCash(CT_LEAD);
  EXPECT_EQ(run.Cash(CT_LEAD), 60u) << "less than a batch is left";
  Command::Command_Market_SellCash(CT_TIN);
  // 10 * 2.5 * 0.45 = 11.25 is paid as 11, out of the 36 that came in before: 64 + 11.
  EXPECT_EQ(run.Cash(CT_COIN), 75u);
  Command::Command_Market_BuyCash(CT_IRON);
  EXPECT_EQ(run.Cash(CT_IRON), 50u) << "without a price there is no trade";
}

TEST(TradeCommands, PlaysRunOut) {
  CommandRun run;
  // More rounds than there are plays, and the surplus must not push the counts below 0.
  for (int i = 0; i < 20; ++i) {
    Command::Command_MiniGame_Dice(i % 3);
    Command::Command_MiniGame_SlotMachine();
  }
  EXPECT_EQ(run.player.m_kAsset_MiniGame.m_iDice_PlayLeftCount, 0);
  EXPECT_EQ(run.player.m_kAsset_MiniGame.m_iSlotMachine_PlayLeftCount, 0);
  const uint64_t ullCoins = run.Cash(CT_COIN);
  EXPECT_GE(ullCoins, 90u);
  EXPECT_LE(ullCoins, 120u);
  // There is a play again but nothing to win, so it must not be used up.
  run.player.m_kAsset_MiniGame.m_iSlotMachine_PlayLeftCount = 1;
  run.player.m_kAsset_MiniGame.m_kSlotMachine_Content.clear();
  Command::Command_MiniGame_SlotMachine();
  EXPECT_EQ(run.player.m_kAsset_MiniGame.m_iSlotMachine_PlayLeftCount, 1) << "no prizes, no play";
  Command::Command_MiniGame_SacrificeUnit(111001);
  // One of the 11 is given up.
  EXPECT_EQ(run.player.m_kAsset_Unit.GetUnitCount(111001), 10u);
}

TEST(WorldCommands, ProductionIsCollectedUpToItsLimit) {
  CommandRun run;
  auto& areas = run.player.m_kAsset_WorldArea;
  const auto kArea = areas.AddAreaEntry(100001);
  kArea->m_iAutoProductContentIndex = 7;
  // More than a land saves up: 24 of the 30 hours count, so 200 + 24 * 2 = 248. Collecting then
  // sets both the hours and the choice back to 0.
  kArea->m_iAutoProductHour = 30;
  areas.m_ulWorldTotalTime = 100;
  Command::Command_RecvWorldAreaAutoProductAll();
  EXPECT_EQ(run.Cash(CT_SALT), 248u) << "24 hours worth 2 each";
  EXPECT_EQ(kArea->m_iAutoProductHour, 0);
  EXPECT_EQ(kArea->m_iAutoProductContentIndex, 0);
  kArea->m_iAutoProductHour = 5;
  // A change of choice first pays the 5 waiting hours at the old rate: 248 + 10.
  Command::Command_SelectWorldAreaAutoProductContent(100001, 1);
  EXPECT_EQ(run.Cash(CT_SALT), 258u) << "the old choice is collected first";
  // A land in revolt pays nothing, and its hours stay as they are.
  kArea->m_bIsRebel = true;
  kArea->m_iAutoProductHour = 5;
  Command::Command_RecvWorldAreaAutoProductAll();
  EXPECT_EQ(kArea->m_iAutoProductHour, 5);
}

TEST(WorldCommands, HeroSkillsBindMagicForce) {
  CommandRun run;
  const auto kSkill = run.player.m_kAsset_Hero.GetHeroEntry(10001)->GetHeroSkillEntry(1001);
  Command::Command_HeroSkillLevelUp(10001, 1001, 2);
  EXPECT_EQ(kSkill->m_iSkillLevel, 1) << "there is no magic force yet";
  // Owning a land brings the magic force that was missing above.
  run.player.m_kAsset_WorldArea.AddAreaEntry(100001);
  // Going from level 1 straight to 3 is refused.
  Command::Command_HeroSkillLevelUp(10001, 1001, 3);
  EXPECT_EQ(kSkill->m_iSkillLevel, 1);
  Command::Command_HeroSkillLevelUp(10001, 1001, 2);
  EXPECT_EQ(kSkill->m_iSkillLevel, 2);
  // 2 + 4 would be 6, more than the 5 there are.
  Command::Command_HeroSkillLevelUp(10001, 1001, 3);
  EXPECT_EQ(kSkill->m_iSkillLevel, 2) << "5 of magic force, 2 used, 4 needed";
  Command::Command_HeroSkillLevelReset(10001, 1001);
  EXPECT_EQ(kSkill->m_iSkillLevel, 1);
  Command::Command_ChangeFightHero(10002);
  EXPECT_EQ(run.player.m_kAsset_Hero.FightHeroTypeID(), 10002);
}

TEST(ChallengeCommands, ShopAndTickets) {
  CommandRun run;
  auto& challenge = run.player.m_kAsset_Challenge;
  // Each refresh costs 2 more than the one before: 5, 7 and 9 from 100 coins.
  for (uint64_t ullLeft : {95u, 88u, 79u}) {
    Command::Command_RefreshChallenge_ShopContentList();
    EXPECT_EQ(run.Cash(CT_COIN), ullLeft);
  }
  run.player.m_kAsset_Cash.AddCash(CT_CHALLENGE_COIN, 50);
  // The offer is changed in place to one of item 211002. It can be bought once, so the second call
  // takes no coins: 50 - 5 = 45.
  const auto kOffer = challenge.GetChallenge_ShopContent(0);
  kOffer->set_x(VT_ITEM);
  kOffer->set_y(211002);
  kOffer->set_w(1);
  Command::Command_BuyChallenge_ShopContent(0);
  Command::Command_BuyChallenge_ShopContent(0);
  EXPECT_EQ(run.Cash(CT_CHALLENGE_COIN), 45u);
  EXPECT_EQ(run.Items(211002), 1);

  Command::Command_EnterChallenge_Push();
  EXPECT_EQ(challenge.m_iTicket_Push, 2);
  // 101 is too high and is refused, and 3 does not lower the record of 100.
  Command::Command_RecordChallengePush_NewLevel(101);
  Command::Command_RecordChallengePush_NewLevel(100);
  Command::Command_RecordChallengePush_NewLevel(3);
  EXPECT_EQ(challenge.m_iChallengePush_MaxLevel, 100);
  // With level 100 recorded, entering takes no further ticket.
  Command::Command_EnterChallenge_Push();
  EXPECT_EQ(challenge.m_iTicket_Push, 2);
}

TEST(PlayerScripts, RewardAndCommand) {
  CommandRun run;
  platform::Scripts scripts;
  // Scripts reach the same rules and commands as the tests above. The script builds a reward,
  // changes it through its setter and hands it over twice in one list; it then recruits,
  // researches and returns two values, which are checked here by their order.
  const auto kResult = scripts.run(R"(
    local player = LC_AssetManager.Instance()
    local reward = UT_Helper.NewVec4Int(Vec4XType.VT_CASH, CashType.CT_COIN, 0, 5)
    reward:set_w(reward:w() + 2)
    LC_Helper.RewardVec4List { reward, reward }
    LC_LogicCommand.Command_RecruitOneUnit_InRest(111001)
    LC_LogicCommand.Command_ResearchUnitFormula(111102, { 21, 22, 23 })
    LC_MessageManager.Instance():PushMessage(LC_MessageManager.MessageType.MT_INFO, "Well done.", nil, nil)
    LC_Helper.PopNotify(LC_Asset_Notify.NotifyType.NT_NEW_FORMULA_UNIT, 111102, 0, 0, 0)
    return player.m_kAsset_Cash:GetCash(CashType.CT_COIN), player.m_kAsset_Formula:IsDiscoverFormula(111102)
  )",
                                   "test");
  // 5 + 2 = 7 coins, given twice: 100 + 14.
  EXPECT_EQ(kResult[0].as<int>(), 114);
  EXPECT_TRUE(kResult[1].flag());
  EXPECT_EQ(run.player.m_kAsset_Unit.GetUnitCount(111001), 11u) << "one recruited, one into the furnace";
  EXPECT_TRUE(LC_MessageManager::Instance()->PopMessage(LC_MessageManager::MT_INFO));
  EXPECT_TRUE(run.errors().empty());
}
