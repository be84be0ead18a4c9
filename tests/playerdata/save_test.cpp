#include "core/shared/protocol_enums.h"
#include "harness/player_run.h"
#include "online/protocol/player_state.pb.h"
#include "platform/ground/basics/random.h"
#include "platform/ground/system/files.h"
#include "playerdata/messages/message_manager.h"

#include <gmock/gmock.h>
#include <sys/wait.h>
#include <unistd.h>
#include <chrono>
#include <csignal>
#include <fstream>

using namespace testing;

namespace {

std::string AfterSix(PlayerRun& run) {
  for (int i = 0; i < 6; ++i) {
    run.frames(1, 1);
    run.player.Update();
  }
  return platform::readText(run.folder / "user" / "save.dat").value_or("none");
}

// Of an older game: the coins are its only section.
std::string SaveOfSevenCoins() {
  Protocol::MG_Assets_Data kState;
  kState.mutable_assetcash()->set_cash_coin(7);
  return kState.SerializeAsString();
}

// Another process goes on with the player's game: a coin more, saved, another coin, saved. It is killed while it saves.
void PlayOnUntilKilled(PlayerRun& run, float fMicroseconds) {
  int kReady[2];
  ASSERT_EQ(pipe(kReady), 0);
  const pid_t game = fork();
  ASSERT_GE(game, 0);
  if (game == 0) {
    const bool bTold = write(kReady[1], "!", 1) == 1;
    for (int i = 0; bTold && i < 1000; ++i) {
      run.player.m_kAsset_Cash.AddCash(CT_COIN, 1);
      run.player.SaveAssetsInStandAloneMode();
    }
    _exit(0);
  }
  char cReady = 0;
  EXPECT_EQ(read(kReady[0], &cReady, 1), 1);
  usleep(static_cast<useconds_t>(fMicroseconds));
  kill(game, SIGKILL);
  waitpid(game, nullptr, 0);
  close(kReady[0]);
  close(kReady[1]);
}

// What the player was told since the last time.
std::vector<std::string> Told(LC_MessageManager::MessageType eType) {
  std::vector<std::string> kTexts;
  while (const auto kMessage = LC_MessageManager::Instance()->PopMessage(eType))
    kTexts.push_back(kMessage->m_kMessageContent);
  return kTexts;
}

}  // namespace

TEST(SaveFile, IsWholeWheneverTheGameIsKilled) {
  PlayerRun run;
  for (int iItem = 1; iItem <= 1000; ++iItem) run.player.m_kAsset_ItemPack.AddItem(iItem, iItem);
  const auto start = std::chrono::steady_clock::now();
  run.player.SaveAssetsInStandAloneMode();
  float saveTime = std::chrono::duration<float, std::micro>(std::chrono::steady_clock::now() - start).count();
  const std::string kPath = run.folder / "user" / "save.dat";

  platform::Random random(1);
  int iInTheMiddle = 0;
  for (int i = 0; i < 200 || (iInTheMiddle == 0 && i < 600); ++i) {
    if (iInTheMiddle == 0) saveTime *= 1.01f;  // a forked game is slower, under the sanitizers much
    const uint64_t ullCoins = run.player.m_kAsset_Cash.GetCash(CT_COIN);
    PlayOnUntilKilled(run, random.real(0, saveTime));
    iInTheMiddle += platform::fileExists(kPath + ".new");
    run.player.StandAlone_LoadAssets();
    ASSERT_GE(run.player.m_kAsset_Cash.GetCash(CT_COIN), ullCoins) << "older than a save that was finished";
    ASSERT_TRUE(platform::readText(kPath) == run.SavedState()) << "not all of it was there";
  }
  EXPECT_GT(iInTheMiddle, 0) << "no save was cut off: the test proves nothing";
  EXPECT_TRUE(run.errors().empty());
  EXPECT_FALSE(run.logged("lacks sections"));
}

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

TEST(SaveFile, AFailureIsToldAtFirstAndThenOnceAMinuteUntilItIsOver) {
  PlayerRun run;
  const std::string kInTheWay = run.folder / "user/save.dat.new/folder";
  const auto kToldIn = [&](int iSeconds) {
    for (int i = 0; i < iSeconds; ++i) {
      run.frames(1, 1);
      run.player.Update();
    }
    return Told(LC_MessageManager::MT_ERROR);
  };
  EXPECT_THAT(kToldIn(12), IsEmpty());
  platform::makeFolders(kInTheWay);
  EXPECT_THAT(kToldIn(12), ElementsAre(HasSubstr("can't be saved")));
  EXPECT_THAT(kToldIn(40), IsEmpty());
  EXPECT_THAT(kToldIn(30), SizeIs(1));
  platform::removeFolder(run.folder / "user/save.dat.new");
  EXPECT_THAT(kToldIn(12), IsEmpty());
  platform::makeFolders(kInTheWay);
  EXPECT_THAT(kToldIn(12), SizeIs(1)) << "a new failure is told at once";
}

TEST(SaveFile, WhatCantBeReadIsSetAsideAndANewGameBegins) {
  for (const std::string& kDamaged : {std::string(), std::string("\x08\x05", 2), std::string("\x0a\x55\x08", 3)}) {
    PlayerRun run({}, {.userFiles = {{"save.dat", kDamaged}, {"save.dat.bad", "an earlier one"}}});
    EXPECT_EQ(run.player.m_kAsset_Cash.GetCash(CT_COIN), 100u);
    EXPECT_EQ(platform::readText(run.folder / "user" / "save.dat.bad"), "an earlier one");
    EXPECT_EQ(platform::readText(run.folder / "user" / "save.dat.bad2"), kDamaged);
    EXPECT_THAT(Told(LC_MessageManager::MT_DIALOG), ElementsAre(HasSubstr("save.dat.bad2")));
    EXPECT_GT(AfterSix(run).size(), 50u);
  }
}

TEST(SaveFile, CutOffAnywhereItIsKept) {
  PlayerRun run;
  const std::string kPath = run.folder / "user" / "save.dat", kWhole = run.SavedState();
  for (size_t i = 0; i < kWhole.size(); ++i) {
    std::ofstream(kPath, std::ios::binary) << kWhole.substr(0, i);
    run.player.StandAlone_LoadAssets();
    ASSERT_EQ(platform::readText(kPath + ".bad"), kWhole.substr(0, i));
    platform::removeFile(kPath + ".bad");
  }
}

TEST(SaveFile, AFileWithoutSomeSectionsIsPlayedOnAndKept) {
  PlayerRun run({}, {.userFiles = {{"save.dat", SaveOfSevenCoins()}}});
  EXPECT_EQ(run.player.m_kAsset_Cash.GetCash(CT_COIN), 7u);
  EXPECT_EQ(run.player.m_kAsset_Unit.GetUnitCount(111001), 0u);
  EXPECT_EQ(platform::readText(run.folder / "user" / "save.dat.bad"), SaveOfSevenCoins());
  EXPECT_THAT(Told(LC_MessageManager::MT_DIALOG), ElementsAre(HasSubstr("save.dat.bad")));
}

TEST(SaveFile, ATypeThatTheGameNoLongerHasLeavesAllTroopsAndItsSoldiersStay) {
  constexpr int MILITIA = 111001, LOST = 111999;
  Protocol::MG_Assets_Data kState;
  for (const int iType : {LOST, MILITIA}) {
    kState.mutable_assettroop()->add_troopgriddata(iType);
    kState.mutable_assetchallenge()->add_challengeendless_fightunittypeids(iType);
    kState.mutable_assetchallenge()->add_challengepush_fightunittypeids(iType);
    auto* kUnits = kState.mutable_assetunits()->add_unitslist();
    kUnits->set_unittypeid(iType);
    kUnits->set_unitcount(5);
  }
  PlayerRun run({}, {.userFiles = {{"save.dat", kState.SerializeAsString()}}});
  std::vector<int> kTroop;
  run.player.m_kAsset_Troop.GetAllTroopUnitTypeIDList(kTroop);
  EXPECT_THAT(kTroop, ElementsAre(MILITIA));
  EXPECT_EQ(run.player.m_kAsset_Challenge.GetChallengeEndless_FightUnitCount(), 1);
  EXPECT_THAT(run.player.m_kAsset_Challenge.GetChallengePush_AllFightUnitTypeIDs(), ElementsAre(MILITIA));
  EXPECT_EQ(run.player.m_kAsset_Unit.GetUnitCount(LOST), 5u);
}

TEST(SaveFile, WhatCantBeCopiedIsNotWrittenOver) {
  PlayerRun run({}, {.userFiles = {{"save.dat", SaveOfSevenCoins()}, {"save.dat.bad.new/in the way", ""}}});
  EXPECT_EQ(run.player.m_kAsset_Cash.GetCash(CT_COIN), 7u);
  EXPECT_EQ(AfterSix(run), SaveOfSevenCoins());
  EXPECT_THAT(Told(LC_MessageManager::MT_ERROR), SizeIs(1));

  platform::moveFile(run.folder / "user", run.folder / "on a drive that is out");
  EXPECT_EQ(AfterSix(run), "none");
  platform::moveFile(run.folder / "on a drive that is out", run.folder / "user");
  EXPECT_EQ(AfterSix(run), SaveOfSevenCoins());

  platform::removeFolder(run.folder / "user/save.dat.bad.new");
  EXPECT_GT(AfterSix(run).size(), SaveOfSevenCoins().size()) << "now there is room";
  EXPECT_EQ(platform::readText(run.folder / "user" / "save.dat.bad"), SaveOfSevenCoins());
  EXPECT_THAT(Told(LC_MessageManager::MT_INFO), ElementsAre(HasSubstr("save.dat.bad")));
}
