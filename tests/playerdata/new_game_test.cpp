// What a player begins with, down to the bytes of the save.
#include "core/shared/protocol_enums.h"
#include "harness/player_run.h"
#include "online/protocol/message_encoding.h"
#include "online/protocol/player_state.pb.h"

#include <gtest/gtest.h>

TEST(NewGame, HasWhatAPlayerBeginsWith) {
  PlayerRun run;
  EXPECT_TRUE(run.player.m_kAsset_Formula.IsDiscoverFormula(111001));
  EXPECT_EQ(run.player.m_kAsset_Unit.GetUnitCount(111001), 11u);
  // The order counts too: the vectors are compared element by element, and the first hero is the
  // one that fights.
  EXPECT_EQ(run.player.m_kAsset_Hero.GetAllHeroID(), (std::vector{10001, 10002}));
  EXPECT_EQ(run.player.m_kAsset_Hero.FightHeroTypeID(), 10001);
  EXPECT_EQ(run.player.m_kAsset_MiniGame.m_kSlotMachine_Content.size(), 3u);
  EXPECT_EQ(run.player.m_kAsset_MiniGame.m_iDice_PlayLeftCount, 10);
  EXPECT_EQ(run.player.m_kAsset_MiniGame.m_iSlotMachine_PlayLeftCount, 10);
  EXPECT_EQ(run.player.m_kAsset_Challenge.m_iTicket_Endless, 5);
  EXPECT_EQ(run.player.m_kAsset_Challenge.m_iTicket_Push, 3);
  EXPECT_TRUE(run.player.m_kAsset_Market.GetCashEntry(CT_SALT));

  Protocol::MG_AssetCash_Data kCash;
  run.player.m_kAsset_Cash.SaveAssetToPB(kCash);
  // Comparing bytes and not values also catches a changed field number or type, which saving and
  // loading with the same new definition would hide. Saves that players already have depend on
  // these staying as they are.
  EXPECT_EQ(EncodeMessage(kCash),
            (std::vector<uint8_t>{0x08, 0x64, 0x10, 0xC8, 0x01, 0x18, 0xC8, 0x01, 0x20, 0xC8, 0x01,
                                  0x28, 0x32, 0x30, 0x32, 0x38, 0x32, 0x40, 0x32, 0x48, 0x32, 0x50,
                                  0x32, 0x58, 0x32, 0x60, 0x32, 0x68, 0x32, 0x70, 0x32, 0x78, 0x32}));
}

TEST(NewGame, CanBeFilledToTryThingsOut) {
  PlayerRun run;
  run.player.Debug_InitData();
  EXPECT_TRUE(run.player.m_kAsset_Formula.IsDiscoverFormula(111102));
  EXPECT_TRUE(run.player.m_kAsset_Formula.IsDiscoverFormula(211002));
  // The 40 is made up of two grants, so it also shows that the second adds to the count and does
  // not replace it.
  EXPECT_EQ(run.player.m_kAsset_ItemPack.GetItemCount(211002), 40) << "as an item and as what a formula makes";
}
