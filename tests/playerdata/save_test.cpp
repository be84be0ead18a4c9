#include "harness/player_run.h"
#include "online/message_encoding.h"
#include "online/player_state.pb.h"
#include "online/protocol_enums.h"
#include "platform/ground/files.h"

#include <gtest/gtest.h>

namespace {

std::string AfterSix(PlayerRun& run) {
  for (int i = 0; i < 6; ++i) {
    run.frames(1, 1);
    run.player.Update();
  }
  return platform::readText(run.folder / "user" / "save.dat").value_or("none");
}

}  // namespace

TEST(SaveFile, WhatWasSavedIsLoaded) {
  std::string kSaved;
  {
    PlayerRun run;
    EXPECT_FALSE(platform::fileExists(run.folder / "user" / "save.dat")) << "before the first five seconds";
    run.player.m_kAsset_Cash.AddCash(CT_COIN, 5'000'000'000);
    run.player.m_kAsset_Troop.AddUnitToTroop(2, 2, 111001);
    run.player.m_kAsset_Unit.AddUnitAttributeEXP(111001, 300);
    kSaved = AfterSix(run);
  }
  PlayerRun again({}, {.userFiles = {{"save.dat", kSaved}}});
  EXPECT_EQ(again.player.m_kAsset_Cash.GetCash(CT_COIN), 5'000'000'100u);
  EXPECT_EQ(again.player.m_kAsset_Troop.GetGridData(2, 2), 111001);
  EXPECT_GT(again.player.m_kAsset_Troop.GetCurrentMC(), 0);
  EXPECT_EQ(AfterSix(again), kSaved);
}

TEST(SaveFile, WhatCantBeReadIsSetAsideAndANewGameBegins) {
  for (const std::string& kDamaged : {std::string(), std::string("\x08\x05", 2), std::string("\x0a\x55\x08", 3)}) {
    PlayerRun run({}, {.userFiles = {{"save.dat", kDamaged}, {"save.dat.bad", "an earlier one"}}});
    EXPECT_EQ(run.player.m_kAsset_Cash.GetCash(CT_COIN), 100u);
    EXPECT_EQ(platform::readText(run.folder / "user" / "save.dat.bad"), "an earlier one");
    EXPECT_EQ(platform::readText(run.folder / "user" / "save.dat.bad2"), kDamaged);
    EXPECT_GT(AfterSix(run).size(), 50u);
  }
}

TEST(SaveFile, AFileWithoutSomeSectionsIsPlayedOnAndKept) {
  Protocol::MG_Assets_Data kState;
  kState.mutable_assetcash()->set_cash_coin(7);
  const auto kBytes = *EncodeMessage(kState);
  const std::string kOld(kBytes.begin(), kBytes.end());
  PlayerRun run({}, {.userFiles = {{"save.dat", kOld}}});
  EXPECT_EQ(run.player.m_kAsset_Cash.GetCash(CT_COIN), 7u);
  EXPECT_EQ(run.player.m_kAsset_Unit.GetUnitCount(111001), 0u);
  EXPECT_EQ(platform::readText(run.folder / "user" / "save.dat.bad"), kOld);
}
