// A new game is played to its twelfth land: the steward keeps house, the commander fights every battle, and the world
// runs on its own clock. It prints each battle, and the campaign as a table. Then each land is tried once more with the
// same troop and no orders.
#include "core/tables/game_data.h"
#include "harness/steward.h"
#include "maps_battles/battle_list.h"
#include "online/services/utility_manager.h"
#include "online/services/utility_talking_data.h"
#include "platform/ground/basics/random.h"
#include "platform/ground/system/files.h"

#include <cstdio>
#include <fstream>

using namespace LC_Helper;
using Logic = LC_MapLogic_FightBase;

namespace {

constexpr int FIRST_LAND = 100001, LAST_LAND = 100012;
constexpr int MOST_PREPARATION = 5, HOPELESS_PREPARATION = 12;
constexpr double SECONDS_ON_THE_MAP = 5 * 60, SECONDS_OF_A_DAY = 24 * 3600;
constexpr int FRAMES_A_SECOND = 15;  // as on a slow machine: there are hours to play
constexpr float LONGEST_BATTLE = 15 * 60, LONGEST_STANDING = 7 * 60;

const LC_DBManager& Tables() { return *LC_DBManager::Instance(); }
std::string NameOf(int iLand) { return Tables().m_kCSVWorldAreaConfig.GetEntryPtr(iLand)->_kName; }

// Those of the listed battle that has begun. A rebellion is fought alike on every field.
Orders OrdersFor(const Fight& kFight) {
  for (const ListedBattle& kListed : AllBattles()) {
    if (kListed.fight.kind != kFight.kind) continue;
    if (kFight.kind == MT_STORY && kListed.fight.area != kFight.area) continue;
    if (kFight.kind == MT_REBEL && kListed.fight.logic != FightRun::logic().m_iMapLogicID) continue;
    return kListed.orders;
  }
  return {};
}

struct Outcome {
  bool won = false;
  float minutes = 0;
  int strength = 0, units = 0, lost = 0, stars = 0;
};

struct Conquest {
  int land = 0;
  int battlesBefore = 0;  // since the last land, lost attempts included
  Outcome outcome{};
  std::string savedGame{};  // as he set out
};

class Campaign : FightRun {
public:
  explicit Campaign(uint64_t uiSeed) {
    gameRandom() = Random(uiSeed);
    _settleIn();
  }

  // After a defeat he prepares once more before he tries again.
  Conquest conquer(int iLand) {
    Conquest kConquest{.land = iLand};
    for (bool bBeaten = false; kConquest.battlesBefore < HOPELESS_PREPARATION; ++kConquest.battlesBefore) {
      m_kSteward.prepare();
      _noteNews();
      if (std::exchange(bBeaten, false) || !_dares(iLand, kConquest.battlesBefore)) {
        _play(_choosePreparation());
        continue;
      }
      kConquest.savedGame = _savedGame();
      kConquest.outcome = _play(Fight::story(iLand));
      if (kConquest.outcome.won) break;
      bBeaten = true;
    }
    return kConquest;
  }

  // Goes back to the day of a conquest, and gives not a single order.
  bool winsByStandingStill(const Conquest& kConquest) {
    end();
    std::ofstream(_savePath(), std::ios::binary) << kConquest.savedGame;
    restart();
    EXPECT_TRUE(comesTo(LC_SceneManager::ST_LOGIN));
    GameMain::Instance()->StateMachine()->SetNextState(LC_StateDefine::ST_GAME_PLAY);
    EXPECT_TRUE(comesTo(LC_SceneManager::ST_MAIN_MAP));
    _settleIn();
    EXPECT_EQ(_units(), kConquest.outcome.units);
    enter(Fight::story(kConquest.land));
    closeBrief();
    while (!_isDecided() && logic().GetMapLogicRunTime() < LONGEST_STANDING) _playOneSecond();
    return logic().GetFightResult() == Logic::FR_WIN;
  }

  int longestWaitForNews() const { return m_iLongestWait; }  // in battles

private:
  // The login screen would have opened the reports' account; without it, each of them warns again and again.
  void _settleIn() {
    withoutTutorials();
    SDK_UtilityManager::Instance()->m_kSDK_TalkingData->InitTalkingDataSDK("campaign");
  }
  void _playOneSecond() { frames(FRAMES_A_SECOND, 1.0f / FRAMES_A_SECOND); }
  static bool _isDecided() { return logic().GetFightResult() != Logic::FR_NONE; }
  static int _strength() { return player().m_kAsset_Troop.GetCurrentMC(); }
  static int _units() { return static_cast<int>(player().m_kAsset_Troop.GetUnitCountInTroop()); }

  // When his troop is as strong as the land's row asks for; with every battle of waiting, a little less will do.
  static bool _dares(int iLand, int iBattlesWaited) {
    constexpr int PERCENT_OF_IMPATIENCE = 4;
    const auto& kRow = *Tables().m_kCSVStoryDifficultConfig.GetEntryPtr(iLand);
    return player().m_kAsset_WorldArea.WorldMagicForce() >= kRow._iNeedMagicForce &&
           _strength() >= kRow._iStandardMC * (100 - PERCENT_OF_IMPATIENCE * iBattlesWaited) / 100;
  }

  std::string _savePath() const { return folder / "user" / "save.dat"; }
  std::string _savedGame() const {
    player().SaveBeforeEnd();
    return readText(_savePath()).value();
  }

  // The strongest rebels that he is a match for, else the endless challenge: today, or when it has tickets again.
  Fight _choosePreparation() {
    std::optional<Fight> kBest;
    for (const auto& [iLand, kArea] : player().m_kAsset_WorldArea.GetDataEntries()) {
      if (!kArea->m_bIsRebel) continue;
      const Fight kRebels = Fight::rebellion(iLand, 0, kArea->m_iRebelDifficultConfigID);
      if (kRebels.strength() <= _strength() && (!kBest || kRebels.strength() > kBest->strength())) kBest = kRebels;
    }
    if (kBest) return *kBest;
    if (player().m_kAsset_Challenge.m_iTicket_Endless == 0) _pass(SECONDS_OF_A_DAY);
    EXPECT_GT(player().m_kAsset_Challenge.m_iTicket_Endless, 0);
    m_kSteward.chooseForTheEndlessChallenge();
    return Fight::endless();
  }

  Outcome _play(const Fight& kFight) {
    Outcome kOutcome{.strength = _strength(), .units = _units()};
    enter(kFight);
    closeBrief();
    _fight(kFight, kOutcome.units);
    kOutcome.minutes = logic().GetMapLogicRunTime() / 60;
    EXPECT_TRUE(comesToEnd());
    kOutcome.won = logic().GetFightResult() == Logic::FR_WIN;
    kOutcome.stars = logic().GetVictoryRateStar();
    kOutcome.lost = kOutcome.units - _units();
    _print(kFight, kOutcome);
    leave();

    m_kSteward.spendTheWinnings();
    _pass(++m_iBattles % Steward::BATTLES_OF_A_DAY ? SECONDS_ON_THE_MAP : SECONDS_OF_A_DAY);
    return kOutcome;
  }

  // He retreats before his last units fall.
  void _fight(const Fight& kFight, int iUnitsAtStart) {
    Commander kCommander(*this, OrdersFor(kFight));
    while (!_isDecided()) {
      const bool bBeaten = _units() < iUnitsAtStart / 4;
      if (bBeaten || logic().GetMapLogicRunTime() > LONGEST_BATTLE) return send(LC_GameEvent::ET_FIGHT_GIVEUP);
      kCommander.think();
      _playOneSecond();
    }
  }

  void _pass(double fSeconds) {
    constexpr float SECONDS_UNTIL_THE_WORLD_HAS_NOTICED = 6;
    clock.advance(fSeconds);
    wait(SECONDS_UNTIL_THE_WORLD_HAS_NOTICED);
    forgetLog();
  }

  void _noteNews() {
    const int iOwned = Steward::acquisitions();
    m_iLongestWait = std::max(m_iLongestWait, m_iBattles - m_iBattlesAtLastNews);
    if (iOwned > std::exchange(m_iOwned, iOwned)) m_iBattlesAtLastNews = m_iBattles;
  }

  void _print(const Fight& kFight, const Outcome& kOutcome) const {
    std::string kName = kFight.area ? NameOf(kFight.area) : "endless challenge";
    if (kFight.kind == MT_REBEL) kName = "rebellion " + std::to_string(logic().m_iMapLogicID) + ", " + kName;
    std::printf("%2d %-30s %s, %4.1f min, strength %5d to %5d, lost %2d of %2d, %3d things acquired\n", m_iBattles + 1,
                kName.c_str(), kOutcome.won ? "won " : "LOST", kOutcome.minutes, kOutcome.strength, kFight.strength(),
                kOutcome.lost, kOutcome.units, m_iOwned);
    std::fflush(stdout);
  }

  Steward m_kSteward;
  int m_iBattles = 0;
  int m_iOwned = 0, m_iBattlesAtLastNews = 0, m_iLongestWait = 0;
};

void PrintTable(const std::vector<Conquest>& kConquests) {
  std::printf("| Land | Battles before it | Minutes | Losses | Stars |\n|---|---|---|---|---|\n");
  for (const Conquest& kConquest : kConquests) {
    const Outcome& kOutcome = kConquest.outcome;
    std::printf("| %s | %d | %.1f | %d of %d | %d |\n", NameOf(kConquest.land).c_str(), kConquest.battlesBefore,
                kOutcome.minutes, kOutcome.lost, kOutcome.units, kOutcome.stars);
  }
}

struct NewGame : testing::TestWithParam<int> {};

}  // namespace

TEST_P(NewGame, IsPlayedToTheLastLandAtASteadyPace) {
  Campaign kCampaign(GetParam());
  std::vector<Conquest> kConquests;
  for (int iLand = FIRST_LAND; iLand <= LAST_LAND; ++iLand) {
    kConquests.push_back(kCampaign.conquer(iLand));
    ASSERT_TRUE(kConquests.back().outcome.won) << NameOf(iLand);
  }
  PrintTable(kConquests);

  EXPECT_EQ(kConquests.front().battlesBefore, 0) << "a new game does not give enough for the first battle";
  for (const Conquest& kConquest : kConquests)
    EXPECT_LE(kConquest.battlesBefore, MOST_PREPARATION) << NameOf(kConquest.land);
  EXPECT_LE(kCampaign.longestWaitForNews(), 2) << "battles until something new could be afforded";
  for (const Conquest& kConquest : kConquests)
    EXPECT_FALSE(kCampaign.winsByStandingStill(kConquest)) << NameOf(kConquest.land);
}
INSTANTIATE_TEST_SUITE_P(Seed, NewGame, testing::Values(1, 2, 3), testing::PrintToStringParamName());

TEST(Rebellions, AreBeatenAtTheTopOfTheLadder) {
  constexpr int LAST_ROW = 30;
  for (const ListedBattle& kListed : AllBattles()) {
    if (kListed.fight.kind != MT_REBEL) continue;
    const Fight kFight = Fight::rebellion(kListed.fight.area, kListed.fight.logic, LAST_ROW);
    FightRun run;
    run.raiseTroop(kFight.strength());
    run.enter(kFight);
    run.closeBrief();
    Commander(run, kListed.orders).fight();
    EXPECT_EQ(run.logic().GetFightResult(), Logic::FR_WIN) << kListed.name;
  }
}
