// The push challenge as the player meets it: he buys and casts, and each level takes him a few minutes.
#include "core/tables/game_data.h"
#include "long/campaign.h"
#include "platform/ground/basics/random.h"

#include <cstdio>

using namespace LC_Helper;

namespace {

constexpr int FIRST_LAND_AFTER_ITS_LESSON = 100003;
constexpr int LAST_LEVEL_OF_THE_CAMPAIGN = 12;

// Two to four are meant. Chance may take or add half a minute.
void ExpectAFewMinutes(int iLevel, bool bWon, float fMinutes) {
  EXPECT_TRUE(bWon) << "level " << iLevel;
  EXPECT_GE(fMinutes, 1.5f) << "level " << iLevel;
  EXPECT_LE(fMinutes, 4.5f) << "level " << iLevel;
}

struct PushOfACampaign : testing::TestWithParam<int> {};
struct PushAfterTheCampaign : testing::TestWithParam<int> {};

}  // namespace

// He plays each level on the first day on which he is strong enough, with the soldiers and the hero of that day.
TEST_P(PushOfACampaign, TakesAFewMinutesOnEachLevel) {
  Campaign kCampaign(GetParam());
  std::vector<std::string> kDays;
  for (int iLand : Fight::lands()) {
    const Conquest kConquest = kCampaign.conquer(iLand);
    ASSERT_TRUE(kConquest.outcome.won) << Campaign::nameOf(iLand);
    if (iLand >= FIRST_LAND_AFTER_ITS_LESSON) kDays.push_back(kConquest.savedGame);
  }

  int iLevel = 1;
  for (const std::string& kDay : kDays) {
    kCampaign.goBackTo(kDay);
    for (const int iHighest = kCampaign.pushOfHisStrength().difficulty; iLevel <= iHighest; ++iLevel) {
      const Outcome kOutcome = kCampaign.play(Fight::push(iLevel));
      ExpectAFewMinutes(iLevel, kOutcome.won, kOutcome.minutes);
    }
  }
  EXPECT_GT(iLevel, LAST_LEVEL_OF_THE_CAMPAIGN);
}
INSTANTIATE_TEST_SUITE_P(Seed, PushOfACampaign, testing::Range(1, 4), testing::PrintToStringParamName());

// By then his hero has nothing left to learn.
TEST_P(PushAfterTheCampaign, TakesAFewMinutes) {
  const Fight kFight = Fight::push(GetParam());
  FightRun run;
  run.raiseTroop(kFight.strength());
  for (const auto& [iID, kSkill] : run.player().m_kAsset_Hero.GetFightHeroEntry()->m_kHeroSkillEntries)
    kSkill->m_iSkillLevel = HERO_MAX_LEVEL;
  for (const uint64_t uiSeed : {1, 2}) {
    gameRandom() = Random(uiSeed);
    run.enter(kFight);
    run.closeBrief();
    const bool bDecided = Commander(run).fight(6 * 60);
    const float fMinutes = run.logic().GetMapLogicRunTime() / 60;
    std::printf("push challenge %d: %.1f min\n", GetParam(), fMinutes);
    ExpectAFewMinutes(GetParam(), run.logic().GetFightResult() == LC_MapLogic_FightBase::FR_WIN, fMinutes);
    if (!bDecided) run.send(LC_GameEvent::ET_FIGHT_GIVEUP);
    ASSERT_TRUE(run.comesToEnd());
    run.leave();
  }
}
INSTANTIATE_TEST_SUITE_P(Level, PushAfterTheCampaign, testing::Values(17, 20, 23, 26, 29, 34, 45, 60, 75, 90, 100),
                         testing::PrintToStringParamName());
