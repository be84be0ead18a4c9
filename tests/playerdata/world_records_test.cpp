#include "core/pools/prefab_pool_manager.h"
#include "core/shared/protocol_enums.h"
#include "core/shared/semaphore.h"
#include "core/tables/cell_text.h"
#include "harness/player_run.h"
#include "maps/drops/drop_helper.h"
#include "online/protocol/player_state.pb.h"
#include "playerdata/messages/message_manager.h"
#include "playerdata/rules/achivement_manager.h"
#include "playerdata/rules/formula_rules.h"
#include "playerdata/rules/hero_rules.h"
#include "playerdata/rules/rewards.h"

#include <gtest/gtest.h>

namespace {

void AddAchivement(LC_DBManager& kTables, int iID, const char* kKind, const char* kConfig, int iPoints = 10) {
  CF_AchivementConfig::DataEntry kRow;
  kRow._iID = iID;
  kRow._kProtoType = kKind;
  kRow._kConfig = kConfig;
  kRow._kReward = "100 100 0 7";
  kRow._iIntegralReward = iPoints;
  kTables.m_kCSVAchivementConfig.Store(kRow);
}

bool Notified(PlayerRun& run, LC_Asset_Notify::NotifyType eType, int iParameter = 0) {
  return run.player.m_kAsset_Notify.HaveNotify({eType, iParameter});
}

}  // namespace

TEST(Market, StocksAndRates) {
  PlayerRun run;
  auto& market = run.player.m_kAsset_Market;
  for (int i = 0; i < 50; ++i) {
    market.StandAlone_RefreshMarket();
    for (int iCash : {CT_SALT, CT_LEAD, CT_COIN}) {
      const auto* kEntry = market.GetCashEntry(iCash);
      ASSERT_TRUE(kEntry);
      EXPECT_GE(kEntry->m_ullCashCount, 10u);
      EXPECT_LT(kEntry->m_ullCashCount, 2000u);
      EXPECT_LT(kEntry->m_fCashSellPriceRate, kEntry->m_fCashBuyPriceRate);
    }
  }
  EXPECT_FALSE(market.GetCashEntry(CT_WATER));
  EXPECT_FALSE(Notified(run, LC_Asset_Notify::NT_MARKET));
  run.player.m_kAsset_WorldArea.AddAreaEntry(100005);
  market.StandAlone_RefreshMarket();
  EXPECT_TRUE(Notified(run, LC_Asset_Notify::NT_MARKET));
  EXPECT_FALSE(market.ReduceCashCount(CT_SALT, 1'000'000));
  EXPECT_TRUE(run.logged("Error,CashEntry Error 1"));
}

TEST(Market, RestocksOnTheEighthDay) {
  PlayerRun run;
  auto& player = run.player;
  player.m_kAsset_Market.m_uiLastRefreshDay = 10;
  for (const auto& [uiDay, uiRefreshed] : {std::pair{17u, 10u}, {18u, 18u}}) {
    player.m_kAsset_WorldArea.m_uiWorldDay = uiDay;
    run.frames(1, 6);
    player.Update();
    EXPECT_EQ(player.m_kAsset_Market.m_uiLastRefreshDay, uiRefreshed);
  }
}

TEST(Wounded, AtMostAHundredWait) {
  PlayerRun run;
  auto& wounded = run.player.m_kAsset_Respawn;
  EXPECT_EQ(wounded.AddRespawnCount(111001, 95), 95);
  EXPECT_EQ(wounded.AddRespawnCount(111102, 10), 5);
  EXPECT_EQ(wounded.AddRespawnCount(111102, 10), 0);
  wounded.ReduceRespawnCount(111102, 7);
  EXPECT_EQ(wounded.GetAllUnitTypeIDList(), std::vector{111001});
  wounded.ReduceRespawnCount(111102, 1);
  EXPECT_TRUE(run.logged("Can't Find DataEntry 111102"));
}

TEST(Videos, EachOneWaitsLonger) {
  PlayerRun run;
  auto& videos = run.player.m_kAsset_Advertisement;
  const uint64_t ullNow = UT_TimeManager::Instance()->GetSystemTime();
  videos.FinishWatchMovie();
  EXPECT_EQ(videos.NextMovieReadyTime(), ullNow + 180);
  videos.FinishWatchMovie();
  EXPECT_EQ(videos.NextMovieReadyTime(), ullNow + 360);
  EXPECT_EQ(videos.RewardCoinCount(), 20u);
  videos.StandAlone_RefreshAdvertisement();
  EXPECT_EQ(videos.RewardCoinCount(), 20u);
  EXPECT_EQ(videos.NextMovieReadyTime(), 0u);
}

TEST(Videos, AreAnnouncedWhileOneIsReadyAndTheirLandIsFree) {
  PlayerRun run;
  const auto IsAnnounced = [&] {
    run.player.m_kAsset_Advertisement.UpdateLogic();
    return run.player.m_kAsset_Notify.HaveNotify({LC_Asset_Notify::NT_ADVERTISEMENT});
  };
  EXPECT_FALSE(IsAnnounced());
  const auto kLand = run.player.m_kAsset_WorldArea.AddAreaEntry(100003);
  EXPECT_TRUE(IsAnnounced());
  kLand->m_bIsRebel = true;
  EXPECT_FALSE(IsAnnounced()) << "the playhouse is shut";
  kLand->m_bIsRebel = false;
  EXPECT_TRUE(IsAnnounced());
  run.player.m_kAsset_Advertisement.FinishWatchMovie();
  EXPECT_FALSE(IsAnnounced());
  run.frames(181, 1);
  EXPECT_TRUE(IsAnnounced());
}

TEST(Challenge, AUnitTypeStandsInOneSlot) {
  PlayerRun run;
  auto& challenge = run.player.m_kAsset_Challenge;
  challenge.SetChallengeEndlss_FightUnitTypeID(5, 111001);
  LC_Semaphore left(LC_SemaphoreManager::ST_ASSET_CHALLENGE_ENDLESS_ENTRY, 5);
  LC_Semaphore content(LC_SemaphoreManager::ST_ASSET_CHALLENGE_ENDLESS_CONTENT);
  challenge.SetChallengeEndlss_FightUnitTypeID(2, 111001);
  EXPECT_EQ(challenge.GetChallengeEndless_FightUnitTypeID(5), 0);
  EXPECT_TRUE(left.Check());
  EXPECT_TRUE(content.Check());
  challenge.SetChallengePush_FightUnitTypeID(10, 111001);
  EXPECT_FALSE(challenge.Check_ChallengePush_FightUnits());
}

TEST(Challenge, OffersAndTicketsAreNewOnAnotherDayOfTheYear) {
  PlayerRun run;
  auto& challenge = run.player.m_kAsset_Challenge;
  const uint64_t ullToday = challenge.m_ullLastRefreshChallengeShopSystemTime, ullDay = 864'000'000'000;
  const std::pair<uint64_t, bool> cases[] = {{ullToday, false},
                                             {ullToday - ullDay, true},
                                             {ullToday + ullDay, true},
                                             {ullToday - 365 * ullDay, false},
                                             {UINT64_MAX, true}};
  for (const auto& [ullLast, bNew] : cases) {
    challenge.m_ullLastRefreshChallengeShopSystemTime = challenge.m_ullLastRefreshChallengeTicketSystemTime = ullLast;
    challenge.m_iTicket_Endless = 1;
    challenge.m_iManulRefreshChallengeCount = 2;
    run.frames(1, 6);
    run.player.Update();
    EXPECT_EQ(challenge.m_iTicket_Endless, bNew ? 5 : 1) << ullLast;
    EXPECT_EQ(challenge.m_iManulRefreshChallengeCount, bNew ? 0 : 2) << ullLast;
  }
}

TEST(Challenge, ShopHoldsEachContentOnce) {
  PlayerRun run;
  const ContentList& kOffers = run.player.m_kAsset_Challenge.GetChallenge_ShopContentList();
  ASSERT_FALSE(kOffers.empty());
  for (const auto& a : kOffers)
    for (const auto& b : kOffers) EXPECT_TRUE(a == b || a->x() != b->x() || a->y() != b->y());
  kOffers[0]->set_w(2);
  EXPECT_FALSE(run.player.m_kAsset_Challenge.ReduceChallenge_ShopContent(0, 3));
  EXPECT_EQ(kOffers[0]->w(), 0);
}

TEST(WorldAreas, GiveMagicForceWithAchievementPoints) {
  PlayerRun run(
    [](LC_DBManager& kTables) {
      AddAchivement(kTables, 1, "AT_RECRIUT_SOLDIER", "Count=5", 120);
      AddAchivement(kTables, 2, "AT_RECRIUT_SOLDIER", "Count=6", 80);
    },
    {.files = {{"Levels.xml", R"(<points><contentConfig>
    <level id="1" AchivementIntegral="100" MagicForceReward="10"/><level id="2" AchivementIntegral="200" MagicForceReward="20"/>
  </contentConfig></points>)"}}});
  auto& pools = platform::makeObject("UT_PrefabPoolManager").add<UT_PrefabPoolManager>();
  pools.m_kXmlPrefabPoolConfigList = {{"AchivementIntegralConfig", "Levels"}};
  pools.Init();
  auto& achivements = *LC_AchivementManager::Instance();
  achivements.Init();
  achivements.UpdateLogic();

  auto& areas = run.player.m_kAsset_WorldArea;
  areas.AddAreaEntry(100001);
  areas.AddAreaEntry(100002)->m_bIsRebel = true;
  EXPECT_EQ(areas.WorldMagicForce(), 5 + 8);
  achivements.StandAlone_CompleteAchivement(1);
  EXPECT_EQ(areas.WorldMagicForce(), 5 + 8 + 10);
  achivements.StandAlone_CompleteAchivement(2);
  EXPECT_EQ(areas.WorldMagicForce(), 5 + 8 + 10 + 20) << "200 points are enough";
  EXPECT_EQ(areas.GetRebelAreaRandomID(), 100002);
  areas.AddAreaEntry(100001);
  EXPECT_TRUE(run.logged("Duplicate Create AreaEntry 100001"));
  EXPECT_FALSE(areas.AddAreaEntry(5));
  EXPECT_EQ(areas.GetDataEntriesCount(), 2);
  EXPECT_TRUE(run.logged("Can't find worldarea config 5"));
}

TEST(Heroes, LevelsComeFromExperience) {
  PlayerRun run;
  auto& heroes = run.player.m_kAsset_Hero;
  EXPECT_EQ(heroes.FightHeroTypeID(), 10001);
  heroes.AddFightHeroEXP(99);
  EXPECT_EQ(heroes.GetFightHeroEntry()->m_iHeroLevel, 1);
  heroes.AddFightHeroEXP(1);
  EXPECT_EQ(heroes.GetFightHeroEntry()->m_iHeroLevel, 2);
  EXPECT_EQ(LC_Helper::GetHeroLevelMaxEXP(10001, 3), 300u);
  EXPECT_EQ(LC_Helper::GetHeroLevelMaxEXP(10001, 0), 0u);
  EXPECT_EQ(LC_Helper::ComputeHeroSkillLevelUpAccumulateCost(1001, 3), 6);
  EXPECT_EQ(LC_Helper::ComputeHeroSkillLevelUpAccumulateCost(1001, 2'000'000'000), 90);
}

TEST(Drops, SharesStayNearAnEvenSplit) {
  PlayerRun run([](LC_DBManager& kTables) {
    const std::string kCoin = "Type=100;CashType=Coin";
    kTables.m_kCSVDropConfig.Store({7, "", kCoin, kCoin, kCoin, kCoin});
  });
  for (int i = 0; i < 30; ++i) {
    ContentList kContents;
    const float fValue = LC_DropHelper::StandAlone_GenerateDropContent(7, 100, kContents);
    EXPECT_LE(fValue, 100);
    for (size_t j = 0; j + 1 < kContents.size(); ++j) {
      EXPECT_GE(kContents[j]->w(), 15);
      EXPECT_LE(kContents[j]->w(), 35);
    }
  }
  ContentList kNothing;
  EXPECT_EQ(LC_DropHelper::StandAlone_GenerateDropContent(7, 0, kNothing), 0);
  EXPECT_TRUE(kNothing.empty());
}

TEST(Rewards, UnitsFillTheTypeUp) {
  PlayerRun run;
  LC_Helper::RewardVec4(UT_Helper::NewVec4Int(VT_UNIT, 111001, 0, 1));
  EXPECT_EQ(run.player.m_kAsset_Unit.GetUnitCount(111001), 30u);
  LC_Helper::RewardVec4(UT_Helper::NewVec4Int(VT_CASH, CT_COIN, 0, -5));
  EXPECT_EQ(run.player.m_kAsset_Cash.GetCash(CT_COIN), 100u);
  LC_Helper::RewardVec4(UT_Helper::NewVec4Int(VT_DISCOVERED_FORMULA, 111102, 0, 1));
  EXPECT_TRUE(run.player.m_kAsset_Formula.IsDiscoverFormula(111102));
}

TEST(Rewards, AreDrawnWithinTheBudget) {
  PlayerRun run;
  for (int i = 0; i < 20; ++i) {
    ContentList kRewards;
    const float fValue = LC_Helper::GenerateContentInRewardConfig(101, 1, 300, 2, kRewards);
    EXPECT_GT(fValue, 0);
    EXPECT_LE(fValue, 300);
  }
  ContentList kRewards;
  LC_Helper::GenerateContentInRewardConfig(101, 0, 300, 0, kRewards);
  EXPECT_TRUE(run.logged("Can't Init Race Reward Config 0"));
}

TEST(Formulas, CompositionIgnoresCountsAndTheOrderOfMetals) {
  PlayerRun run;
  const std::pair<const char*, int> cases[] = {{"300 221001 0 1|100 21 0 9|100 22 0 9", 211002},
                                               {"300 221001 0 1|100 22 0 4|100 21 0 4", 211002},
                                               {"300 221001 0 1|100 21 0 4|100 21 0 4", 0},
                                               {"300 221002 0 1|100 21 0 4|100 22 0 4", 0}};
  for (const auto& [kCost, iFormula] : cases)
    EXPECT_EQ(LC_Helper::SearchItemCompositeResult(UT_Helper::ParseVector4IntList(kCost)), iFormula) << kCost;
  EXPECT_TRUE(LC_Helper::CheckCanResearchUnitFormula(111102));
  EXPECT_EQ(LC_Helper::GetFormulaDiscoverSlotMask(5), 1);
}

TEST(Achivements, AnnounceThemselvesAndPayOnce) {
  PlayerRun run([](LC_DBManager& kTables) {
    AddAchivement(kTables, 1, "AT_RECRIUT_SOLDIER", "Count=12");
    AddAchivement(kTables, 2, "AT_DESTORY_UNIT", "UnitID=1001;Count=5");
    AddAchivement(kTables, 3, "AT_GATHER_RACE_UNIT", "RaceType=URT_CREATURE_HUMAN");
    AddAchivement(kTables, 4, "AT_NO_SUCH", "Count=1");
    AddAchivement(kTables, 5, "AT_KILL_ENEMY", "Number=1");
  });
  auto& manager = *LC_AchivementManager::Instance();
  manager.Init();
  EXPECT_EQ(manager.GetAchivementCount(), 3);
  EXPECT_EQ(manager.TotalIntegralValue(), 30);
  manager.UpdateLogic();
  EXPECT_EQ(manager.GetAchivementCanCompleteCount(), 0);
  EXPECT_EQ(manager.GetAchivement(3)->GetProcessState().y, 2);

  run.player.m_kAsset_Unit.AddUnitCount(111001, 1);
  run.player.m_kAsset_Achivement.AddVariable("DestoryUnit1001Count", 4);
  manager.UpdateLogic();
  EXPECT_EQ(manager.GetAchivementCanCompleteCount(), 1);
  EXPECT_TRUE(Notified(run, LC_Asset_Notify::NT_ACHIVEMENT, 1));
  EXPECT_TRUE(LC_MessageManager::Instance()->PopMessage(LC_MessageManager::MT_ACHIVEMENT));

  EXPECT_TRUE(manager.StandAlone_CompleteAchivement(1));
  EXPECT_FALSE(manager.StandAlone_CompleteAchivement(1));
  EXPECT_EQ(run.player.m_kAsset_Cash.GetCash(CT_COIN), 107u);
  EXPECT_EQ(manager.CurIntegralValue(), 10);

  run.player.m_kAsset_Achivement.ClearCompleteAchivement();
  manager.LoadDataFromAsset();
  EXPECT_EQ(manager.CurIntegralValue(), 0);
  manager.UpdateLogic();
  EXPECT_FALSE(LC_MessageManager::Instance()->PopMessage(LC_MessageManager::MT_ACHIVEMENT)) << "once on a machine";
  EXPECT_EQ(manager.GetAchivementCanCompleteCount(), 1);

  run.player.InitGameDataInStandAloneMode();
  manager.UpdateLogic();
  EXPECT_EQ(manager.GetAchivementCanCompleteCount(), 0) << "what was reached in the old game";
}
