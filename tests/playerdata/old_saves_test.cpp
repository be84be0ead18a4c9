// What players have saved must mean to the game what it meant then. Each file in "saves" lies beside its content as
// text, as "protoc --decode" tells it. Never make one anew: add another when the save has a new field.
#include "core/shared/protocol_enums.h"
#include "harness/folders.h"
#include "harness/player_run.h"
#include "online/protocol/player_state.pb.h"
#include "platform/ground/system/files.h"

#include <gmock/gmock.h>
#include <google/protobuf/text_format.h>

using namespace testing;
using std::tuple;

namespace {

// Read from the source tree, so a new pair of files is picked up without being listed anywhere.
const std::filesystem::path SAVES = sourceFolder() / "tests/playerdata/saves";

// A file that can't be read ends in an exception from value(), so the run can't quietly start a
// new game in its place.
TestSetup WithSave(const std::filesystem::path& kFile) {
  return {.wholeGame = true, .userFiles = {{"save.dat", platform::readText(kFile).value()}}};
}

}  // namespace

// Loads each save into a whole game, lets the game save again, and compares that with the text
// beside the file. A field lost on the way in or out is missing from the second message.
TEST(OldSaves, KeepTheirContent) {
  for (const auto& kFile : std::filesystem::directory_iterator(SAVES)) {
    if (kFile.path().extension() != ".dat") continue;
    SCOPED_TRACE(kFile.path().filename());
    // Made anew for each file, so nothing of one save is left when the next is loaded.
    PlayerRun run({}, WithSave(kFile));
    Protocol::MG_Assets_Data kExpected, kLoaded;
    const std::string kText = platform::readText(std::filesystem::path(kFile).replace_extension(".txt")).value();
    // A text that doesn't parse ends the whole test here, and the files after it are not looked
    // at. A difference in content below is only noted, and the loop goes on.
    ASSERT_TRUE(google::protobuf::TextFormat::ParseFromString(kText, &kExpected));
    ASSERT_TRUE(kLoaded.ParseFromString(run.SavedState()));
    // Compared as text, so a failure shows the fields by name.
    EXPECT_EQ(kLoaded.DebugString(), kExpected.DebugString());
  }
}

// A record that took one value for another would save it as wrongly as it had loaded it, and nobody would see it above.
TEST(OldSaves, FillEachRecordWithItsOwnValues) {
  // Values within a group differ from each other, so two fields that changed places can't pass.
  // Keep to that when adding a check, and use ids that late_game.dat contains, since the entries
  // are dereferenced as they come.
  PlayerRun run({}, WithSave(SAVES / "late_game.dat"));
  const LC_AssetManager& player = run.player;

  std::vector<uint64_t> kCash;
  for (int iType : {CT_COIN, CT_SALT, CT_SULFUR, CT_ACID, CT_WATER, CT_FIRE, CT_SOIL, CT_AIR, CT_LEAD, CT_TIN, CT_IRON,
                    CT_GOLD, CT_COPPER, CT_HG, CT_SILVER, CT_CHALLENGE_COIN})
    kCash.push_back(player.m_kAsset_Cash.GetCash(iType));
  // The coins are beyond 32 bits on purpose of the check: cut to 32 bits, 5'000'009'351 would come
  // back as 705'042'055. The order is that of the list of types above.
  EXPECT_THAT(
    kCash, ElementsAre(5'000'009'351, 12460, 4722, 3824, 512, 437, 391, 604, 589, 489, 1049, 253, 1094, 444, 860, 33));

  const auto& formula = *player.m_kAsset_Formula.GetFormulaEntry(111203);
  // The mask 7 has its three lowest bits set.
  EXPECT_EQ(tuple(formula.m_bDiscovered, formula.m_iResearchCount, formula.m_uiDiscoverSlotMaskValue),
            tuple(true, 5, 7u));
  EXPECT_EQ(player.m_kAsset_ItemPack.GetItemCount(211001), 9);

  const auto& unit = *player.m_kAsset_Unit.GetUnitEntry(111104);
  EXPECT_EQ(tuple(unit.m_iUnitAttributeEXP, unit.m_iUnitCapacityEXP, unit.m_iUnitAttributeLevel,
                  unit.m_iUnitCapacityLevel, unit.m_uiUnitCount, unit.m_iUnitMorale),
            tuple(3703, 488, 18, 3, 12u, 309));
  EXPECT_EQ(unit.GetUnitAdditionAttribute(6), 10);
  EXPECT_EQ(player.m_kAsset_Unit.GetUnitUsedFoodItemCount(111104, 211001), 4);

  const LC_Asset_Troop& troop = player.m_kAsset_Troop;
  // Row and column differ, so a grid read the wrong way round would look into another cell.
  EXPECT_EQ(tuple(troop.GetGridData(1, 2), troop.GetMaxMC(), troop.GetTroopMarshalType(111104)),
            tuple(111104, 39076, 2));

  const LC_Asset_WorldArea& world = player.m_kAsset_WorldArea;
  // The total of 180229 is 125 days of 1440 and 229 over, while the saved time of day is 228. It
  // must therefore come from its own field and not be worked out from the total.
  EXPECT_EQ(tuple(world.m_uiWorldDayTime, world.m_uiWorldDay, world.m_ulWorldTotalTime, world.m_ulWorldLiberateCount,
                  world.m_ulWorldLastRebelTime, world.m_ulLastUpdateSystemTime),
            tuple(228u, 125u, 180229u, 23u, 179550u, 63835777028u));
  const auto& area = *world.GetAreaEntry(100002);
  // The three unit types all differ, which shows that each slot is filled from its own field.
  EXPECT_EQ(tuple(area.m_ulLastLiberateWorldTime, area.m_iLiberateCount, area.m_ulLastAutoProductWorldTime,
                  area.m_iAutoProductContentIndex, area.m_iAutoProductHour, area.m_iRebelDifficultConfigID,
                  area.m_iRebelRetryCount, area.m_iRebelRandomMapLogicID, area.m_iRebelRandomUnitTypeID_1,
                  area.m_iRebelRandomUnitTypeID_2, area.m_iRebelRandomUnitTypeID_3),
            tuple(178299u, 6, 180228u, 3, 11, 27, 2, 1, 111107, 112205, 115103));

  const auto& offer = *player.m_kAsset_Market.GetCashEntry(CT_SALT);
  // Both rates are exact in binary, 9/8 and 17/32, so they can be compared without a tolerance.
  EXPECT_EQ(tuple(offer.m_ullCashCount, offer.m_fCashBuyPriceRate, offer.m_fCashSellPriceRate),
            tuple(710u, 1.125f, 0.53125f));
  const auto& secret = *player.m_kAsset_SecretShop.GetShopEntry(222001);
  EXPECT_EQ(tuple(secret.m_uiItemCount, secret.m_uiPrice), tuple(3u, 75u));

  const LC_Asset_MiniGame& games = player.m_kAsset_MiniGame;
  // The luck values 14, 15 and 16 and the days 118 and 119 lie close together but are not equal,
  // so a mix-up between the games shows.
  EXPECT_EQ(
    tuple(games.m_iSacrifice_LuckValue, games.m_iDice_LuckValue, games.m_iDice_PlayPrice, games.m_iDice_PlayReward,
          games.m_iDice_PlayLeftCount, games.m_uiDice_LastRefreshDay, games.m_iSlotMachine_LuckValue,
          games.m_iSlotMachine_PlayPrice, games.m_iSlotMachine_PlayLeftCount, games.m_uiSlotMachine_LastRefreshDay),
    tuple(14, 15, 1, 3, 7, 118u, 16, 2, 9, 119u));

  const LC_Asset_Challenge& challenges = player.m_kAsset_Challenge;
  // The two system times need all their digits: they are above 2^53, and a trip through a double
  // would round them.
  EXPECT_EQ(tuple(challenges.m_ullLastRefreshChallengeShopSystemTime, challenges.m_iManulRefreshChallengeCount,
                  challenges.m_ullLastRefreshChallengeTicketSystemTime, challenges.m_ullChallengeEndless_MaxScore,
                  challenges.m_iTicket_Endless, challenges.m_iChallengePush_MaxLevel, challenges.m_iTicket_Push,
                  challenges.GetChallengeEndless_FightUnitTypeID(0), challenges.GetChallengePush_FightUnitTypeID(0)),
            tuple(638357760003778854u, 6, 638357760004112230u, 41250u, 5, 3, 2, 111102, 114102));

  const LC_Asset_Advertisement& films = player.m_kAsset_Advertisement;
  EXPECT_EQ(tuple(films.m_ullLastRefreshSystemTime, films.FinishMovieCount(), films.NextMovieReadyTime(),
                  films.RewardCoinCount()),
            tuple(638357760005447391u, 4, 63835778828u, 40u));

  // Goes through two levels, the hero and then the skill within it, so the nested records must
  // have been loaded as well.
  EXPECT_EQ(run.player.m_kAsset_Hero.GetHeroEntry(10001)->GetHeroSkillEntry(1002)->m_iSkillLevel, 9);
  EXPECT_EQ(player.m_kAsset_Respawn.GetDataEntry(111001)->m_iUnitCount, 6);
  EXPECT_TRUE(player.m_kAsset_Tutorial.IsTutorialComplete(20003));
  EXPECT_TRUE(player.m_kAsset_Tutorial.GetTutorialSwitch(LC_Asset_Tutorial::TST_UISYS_TROOP));
  EXPECT_EQ(player.m_kAsset_Achivement.GetVariable("KillEnemyCount"), 828);
  EXPECT_TRUE(player.m_kAsset_Achivement.IsCompleteAchivement(1061));
  EXPECT_TRUE(player.m_kAsset_Notify.HaveNotify({LC_Asset_Notify::NT_WORLDAREA_REBEL, 100002, 1, 2, 3}));
}
