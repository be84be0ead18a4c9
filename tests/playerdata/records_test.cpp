/*
 * Drives the player's stored assets and the message queues directly and checks what they return,
 * count, mark and log. Each test makes its own PlayerRun first and then works on run.player;
 * LC_Helper reaches the same player without being handed it. Several expected numbers add what a
 * new game gives to what the test puts in, so they depend on the starting stock and the tables as
 * well as on the rules.
 */
#include "core/shared/protocol_enums.h"
#include "core/shared/semaphore.h"
#include "harness/player_run.h"
#include "online/protocol/player_state.pb.h"
#include "playerdata/messages/message_manager.h"
#include "playerdata/rules/unit_values.h"

#include <gtest/gtest.h>

using Tag = LC_SemaphoreManager;

namespace {

// How often a key was marked since the watcher was made.
struct Marks {
  LC_Semaphore watcher;
  // Tags for a whole content list are watched with iID 0; entry tags need the type ID, as with
  // 211002 in the item test.
  explicit Marks(LC_SemaphoreManager::SemaphoreTag eTag, int iID = 0) : watcher(eTag, iID) {}
  // Asking also settles the change: in EqualOnesCollapse it answers true after the pushes and
  // false at the next question. Ask once for each step.
  bool changed() { return watcher.Check(); }
};

int NotifyCount(PlayerRun& run, LC_Asset_Notify::NotifyType eType) {
  return static_cast<int>(run.player.m_kAsset_Notify.GetNotifyListByType(eType).size());
}

}  // namespace

TEST(Notifications, EqualOnesCollapse) {
  PlayerRun run;
  Marks content(Tag::ST_ASSET_NOTIFY_CONTENT);
  LC_Helper::PushNotify(LC_Asset_Notify::NT_NEW_ITEM, 7);
  LC_Helper::PushNotify(LC_Asset_Notify::NT_NEW_ITEM, 7);
  EXPECT_EQ(NotifyCount(run, LC_Asset_Notify::NT_NEW_ITEM), 1);
  EXPECT_TRUE(content.changed());

  // Neither pop names the stored value 7, so the content key stays unmarked.
  LC_Helper::PopNotify(LC_Asset_Notify::NT_NEW_ITEM, 8);
  LC_Helper::PopNotify(LC_Asset_Notify::NT_NEW_ITEM);
  EXPECT_FALSE(content.changed());
  // Clearing by type empties the list but does not mark the content key.
  run.player.m_kAsset_Notify.ClearNotifyByType(LC_Asset_Notify::NT_NEW_ITEM);
  EXPECT_FALSE(content.changed());
  EXPECT_EQ(NotifyCount(run, LC_Asset_Notify::NT_NEW_ITEM), 0);
}

TEST(Formulas, DiscoveringNotifiesOnce) {
  PlayerRun run;
  EXPECT_EQ(NotifyCount(run, LC_Asset_Notify::NT_NEW_ROOT_UNIT), 1) << "of the new game";
  run.player.m_kAsset_Formula.DiscoverFormula(111102);
  run.player.m_kAsset_Formula.DiscoverFormula(111102);
  // The new game left one notification behind and 111102 adds one more, however often it is
  // discovered, which makes 2. The root list stays at 1, since 111102 grows from another formula.
  EXPECT_EQ(NotifyCount(run, LC_Asset_Notify::NT_NEW_FORMULA_UNIT), 2);
  EXPECT_EQ(NotifyCount(run, LC_Asset_Notify::NT_NEW_UNIT), 2);
  EXPECT_EQ(NotifyCount(run, LC_Asset_Notify::NT_NEW_ROOT_UNIT), 1);

  run.player.m_kAsset_Formula.DiscoverFormula(99);
  EXPECT_TRUE(run.logged("Can't find Formula Config 99"));
  EXPECT_FALSE(run.player.m_kAsset_Formula.IsDiscoverFormula(99));
  // Research is counted towards a discovery, so a formula that is already discovered refuses it
  // and logs an error.
  run.player.m_kAsset_Formula.AddFormulaResearchCount(111102, 1);
  EXPECT_TRUE(run.logged("Can't add discovered formula research count"));
}

TEST(Formulas, SlotsAndCounts) {
  PlayerRun run;
  auto& formulas = run.player.m_kAsset_Formula;
  formulas.SetFormulaDiscoverSlotMask(111102, LC_Asset_Formula::DSM_1);
  formulas.SetFormulaDiscoverSlotMask(111102, LC_Asset_Formula::DSM_3);
  EXPECT_TRUE(formulas.GetFormulaDiscoverSlotMask(111102, LC_Asset_Formula::DSM_3));
  EXPECT_FALSE(formulas.GetFormulaDiscoverSlotMask(111102, LC_Asset_Formula::DSM_2));
  // Slots are bits that add up: the first is 1, the third is 4, together 5, and the second stays
  // clear.
  EXPECT_EQ(formulas.GetFormulaEntry(111102)->m_uiDiscoverSlotMaskValue, 5u);
  formulas.DiscoverFormula(211002);  // the recount takes in what was only researched
  EXPECT_EQ(formulas.GetDiscoveredFormulaCount_Unit(), 2);
  EXPECT_EQ(formulas.GetDiscoveredFormulaCount_Item(), 1);
  EXPECT_EQ(formulas.GetFormulaCountByRaceType(1), 2) << "known before any load";
}

TEST(Items, UsingThemUpRemovesTheEntry) {
  PlayerRun run;
  auto& items = run.player.m_kAsset_ItemPack;
  items.AddItem(211002, 3);
  items.AddItem(211002, 2);
  // A negative amount is ignored, so 3 + 2 leaves 5.
  items.AddItem(211002, -4);
  EXPECT_EQ(items.GetItemCount(211002), 5);
  EXPECT_FALSE(items.ReduceItemCount(211002, 6));
  EXPECT_TRUE(run.logged("Reduce Item Error"));
  EXPECT_FALSE(items.ReduceItemCount(211002, 0));
  // Made after the adding, so that the marks can come from the last reduction alone.
  Marks entry(Tag::ST_ASSET_ITEM_PACK_ENTRY, 211002), content(Tag::ST_ASSET_ITEM_PACK_CONTENT);
  EXPECT_TRUE(items.ReduceItemCount(211002, 5));
  EXPECT_TRUE(entry.changed());
  EXPECT_TRUE(content.changed());
  EXPECT_EQ(NotifyCount(run, LC_Asset_Notify::NT_NEW_ITEM), 0);
}

TEST(Cash, BalancesNeverWrapAndNeedAnEntry) {
  PlayerRun run;
  auto& cash = run.player.m_kAsset_Cash;
  // Without an entry even a reduction by 0 fails. Adding 0 creates the entry, after which the same
  // reduction succeeds.
  EXPECT_FALSE(cash.ReduceCash(CT_CHALLENGE_COIN, 0));
  EXPECT_EQ(cash.AddCash(CT_CHALLENGE_COIN, 0), 0u);
  EXPECT_TRUE(cash.ReduceCash(CT_CHALLENGE_COIN, 0));
  EXPECT_FALSE(cash.ReduceCash(CT_COIN, 101));
  // On top of any coins this sum would wrap around; the balance stops at the largest value
  // instead.
  cash.AddCash(CT_COIN, UINT64_MAX);
  EXPECT_EQ(cash.GetCash(CT_COIN), UINT64_MAX);
}

TEST(Units, CountsStopAtTheCapacity) {
  PlayerRun run;
  auto& units = run.player.m_kAsset_Unit;
  units.AddUnitCount(111001, 17);
  units.AddUnitCount(111001, 5);
  EXPECT_EQ(units.GetUnitCount(111001), 30u);
  // The variable follows the units that really arrived, up to 30, and not the number asked for.
  EXPECT_EQ(run.player.m_kAsset_Achivement.GetVariable("RecriutSoldierCount"), 30);
  EXPECT_EQ(units.ReduceUnitCount(111001, 100), 0u);
  // Unlike an item that is used up, a unit type keeps its entry at count 0.
  EXPECT_TRUE(units.GetUnitEntry(111001));
}

TEST(Units, ExperienceRaisesLevelsByTotals) {
  PlayerRun run;
  auto& units = run.player.m_kAsset_Unit;
  EXPECT_EQ(units.AddUnitAttributeEXP(111102, 300), 300);
  EXPECT_EQ(units.GetUnitEntry(111102)->m_iUnitAttributeLevel, 3);
  units.AddUnitAttributeEXP(111102, 1'000'000);
  EXPECT_EQ(units.GetUnitEntry(111102)->m_iUnitAttributeLevel, 20);
  // At level 20 nothing more is taken in. The result is the experience accepted, not the amount
  // offered.
  EXPECT_EQ(units.AddUnitAttributeEXP(111102, 5), 0);
  EXPECT_EQ(units.AddUnitAttributeEXP(99, 10), 0) << "no rows";
}

TEST(Units, MoraleAndAttributesKeepTheirBounds) {
  PlayerRun run;
  auto& units = run.player.m_kAsset_Unit;
  EXPECT_EQ(units.ChangeUnitMorale(111001, 230), 230);
  // 230 went in before and 20 still fits, so the unit had room for 250 in all.
  EXPECT_EQ(units.ChangeUnitMorale(111001, 50), 20);
  EXPECT_EQ(units.ChangeUnitMorale(111102, 50), 0);

  EXPECT_EQ(LC_Helper::GetUnitAttributeFromAssets(111001, UAT_MAX_HP), 51);
  // The results are the changes that really took place: 51 can rise by 19 to 70, then fall by 69
  // to the floor of 1, then no further.
  EXPECT_EQ(units.AddUnitDynamicAttribute(111001, UAT_MAX_HP, 1000), 19) << "the ceiling is 70";
  EXPECT_EQ(units.ReduceUnitDynamicAttribute(111001, UAT_MAX_HP, 1000), -69);
  EXPECT_EQ(units.ReduceUnitDynamicAttribute(111001, UAT_MAX_HP, 1), 0);
  EXPECT_EQ(LC_Helper::GetUnitAttributeCeil(111001, 1, UAT_MOVE_SPEED), 200);
  // A name that is not known gives the end marker UAT_MAX_COUNT.
  EXPECT_EQ(LC_Helper::ParseUnitAttributeName("HP"), UAT_MAX_COUNT);
}

TEST(Troop, ShapesPushEachOtherOut) {
  PlayerRun run;
  auto& troop = run.player.m_kAsset_Troop;
  troop.AddUnitToTroop(1, 1, 111001);
  troop.SetTroopMarshalType(111001, 2);
  troop.AddUnitToTroop(4, 0, 111102);
  EXPECT_FALSE(troop.HaveUnitTypeID(111102)) << "a square does not fit at the edge";
  // The square from (0, 0) also covers (1, 1), so 111001 is pushed out and its marshal type falls
  // back to 0.
  troop.AddUnitToTroop(0, 0, 111102);
  EXPECT_FALSE(troop.HaveUnitTypeID(111001));
  EXPECT_EQ(troop.GetTroopMarshalType(111001), 0);
  EXPECT_EQ(troop.GetGridData(1, 1), 111102);
  // Placing a type again moves it: its old cells are emptied. Column 5 lies outside the grid and
  // reads as 0.
  troop.AddUnitToTroop(3, 3, 111102);
  EXPECT_EQ(troop.GetGridData(0, 0), 0);
  EXPECT_EQ(troop.GetGridData(5, 0), 0);
}

TEST(Troop, StrengthCountsOwnedUnits) {
  PlayerRun run;
  auto& troop = run.player.m_kAsset_Troop;
  troop.AddUnitToTroop(0, 0, 111001);
  troop.StandAlone_RecomputeMaxMC();
  const int iStrength = troop.GetCurrentMC();
  EXPECT_GT(iStrength, 0);
  troop.RemoveUnitFromTroop(111001);
  // The current strength drops with the troop, while the maximum keeps the highest value reached.
  troop.StandAlone_RecomputeMaxMC();
  EXPECT_EQ(troop.GetCurrentMC(), 0);
  EXPECT_EQ(troop.GetMaxMC(), iStrength);
}

TEST(Messages, QueuesByChannel) {
  PlayerRun run;
  auto& messages = *LC_MessageManager::Instance();
  messages.PushMessage(LC_MessageManager::MT_WARNING, "Careful");
  messages.PushMessage(LC_MessageManager::MT_ERROR, "Careful");
  messages.PushMessage(LC_MessageManager::MT_ERROR, "Careful");
  // Equal messages in a row collapse, but this one carries extra content and so counts as new.
  // Four pushes leave three messages.
  messages.PushMessage(LC_MessageManager::MT_ERROR, "Careful", UT_Helper::NewVec4Int(100, 1, 0, 1));
  // Errors and warnings share one queue, so asking for an error hands out the warning that came
  // first.
  EXPECT_EQ(messages.PopMessage(LC_MessageManager::MT_ERROR)->m_eMessageType, LC_MessageManager::MT_WARNING);
  EXPECT_TRUE(messages.PopMessage(LC_MessageManager::MT_WARNING));
  EXPECT_TRUE(messages.PopMessage(LC_MessageManager::MT_WARNING)->m_kMessageAppendContent);
  EXPECT_FALSE(messages.PopMessage(LC_MessageManager::MT_WARNING));
  messages.PushMessage(static_cast<LC_MessageManager::MessageType>(6), "?");
  EXPECT_TRUE(run.logged("Can't find Message List 6"));
}
