#include "long/campaign.h"

#include "battle/units/actor/actor.h"
#include "core/shared/protocol_enums.h"
#include "core/tables/game_data.h"
#include "maps/logic/difficult_manager.h"
#include "maps_battles/battle_list.h"
#include "online/services/utility_manager.h"
#include "online/services/utility_talking_data.h"
#include "platform/ground/basics/random.h"
#include "platform/ground/system/files.h"
#include "playerdata/commands/logic_command.h"
#include "ui/meta/dungeon/dungeon_entry_screen.h"

#include <cstdio>
#include <fstream>

using namespace LC_Helper;
using Logic = LC_MapLogic_FightBase;

namespace {

constexpr int HOPELESS_PREPARATION = 12;
constexpr int LANDS_BETWEEN_PUSHES = 4;
constexpr double SECONDS_ON_THE_MAP = 5 * 60, SECONDS_OF_A_DAY = 24 * 3600;
constexpr int FRAMES_A_SECOND = 15;  // as on a slow machine: there are hours to play
constexpr float LONGEST_BATTLE = 15 * 60, LONGEST_STANDING = 7 * 60;

bool IsDecided() { return FightRun::logic().GetFightResult() != Logic::FR_NONE; }
int Strength() { return Player().m_kAsset_Troop.GetCurrentMC(); }
int Units() { return static_cast<int>(Player().m_kAsset_Troop.GetUnitCountInTroop()); }

void NoteSecondOfBoss(std::optional<int>& kSeconds) {
  for (const LC_Actor_Unit* kFoe : FightRun::foes())
    if (kFoe->Race() == URT_BOSS) kSeconds = kSeconds.value_or(0) + (kFoe->HP() < kFoe->GetUnitAttribute(UAT_MAX_HP));
}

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

// When his troop is as strong as the land's row asks for; with every battle of waiting, a little less will do.
bool Dares(int iLand, int iBattlesWaited) {
  constexpr int PERCENT_OF_IMPATIENCE = 4;
  const auto& kRow = *Tables().m_kCSVStoryDifficultConfig.GetEntryPtr(iLand);
  return Player().m_kAsset_WorldArea.WorldMagicForce() >= kRow._iNeedMagicForce &&
         Strength() >= kRow._iStandardMC * (100 - PERCENT_OF_IMPATIENCE * iBattlesWaited) / 100;
}

std::string NameOfFight(const Fight& kFight) {
  switch (kFight.kind) {
    case MT_STORY: return Campaign::nameOf(kFight.area);
    case MT_REBEL:
      return "rebellion " + std::to_string(FightRun::logic().m_iMapLogicID) + ", " + Campaign::nameOf(kFight.area);
    case MT_DUNGEON: return "dungeon " + std::to_string(kFight.difficulty);
    case MT_CHALLENGE_PUSH: return "push challenge " + std::to_string(kFight.difficulty);
    default: return "endless challenge";
  }
}

}  // namespace

std::string Campaign::nameOf(int iLand) { return Tables().m_kCSVWorldAreaConfig.GetEntryPtr(iLand)->_kName; }

Campaign::Campaign(uint64_t uiSeed) {
  gameRandom() = Random(uiSeed);
  _settleIn();
}

// The login screen would have opened the reports' account; without it, each of them warns again and again.
void Campaign::_settleIn() {
  withoutTutorials();
  SDK_UtilityManager::Instance()->m_kSDK_TalkingData->InitTalkingDataSDK("campaign");
}

// ---- From land to land

// After a defeat he prepares once more before he tries again.
Conquest Campaign::conquer(int iLand) {
  if ((iLand - FIRST_LAND + 1) % LANDS_BETWEEN_PUSHES == 0) _tryThePush();
  m_bWasInTheDungeon = false;
  Conquest kConquest{.land = iLand};
  for (bool bBeaten = false; kConquest.battlesBefore < HOPELESS_PREPARATION; ++kConquest.battlesBefore) {
    m_kSteward.prepare();
    _noteNews();
    if (std::exchange(bBeaten, false) || !Dares(iLand, kConquest.battlesBefore)) {
      play(_choosePreparation());
      _comeHome();
      continue;
    }
    kConquest.savedGame = _savedGame();
    kConquest.outcome = play(Fight::story(iLand));
    _comeHome();
    if (kConquest.outcome.won) break;
    bBeaten = true;
  }
  return kConquest;
}

// The strongest rebels that he is a match for. Else the dungeon, once for each land, at the row that its dialog draws.
// Else the endless challenge: today, or when it has tickets again.
Fight Campaign::_choosePreparation() {
  std::optional<Fight> kBest;
  for (const auto& [iLand, kArea] : player().m_kAsset_WorldArea.GetDataEntries()) {
    if (!kArea->m_bIsRebel) continue;
    const Fight kRebels = Fight::rebellion(iLand, 0, kArea->m_iRebelDifficultConfigID);
    if (kRebels.strength() <= Strength() && (!kBest || kRebels.strength() > kBest->strength())) kBest = kRebels;
  }
  if (kBest) return *kBest;
  if (player().m_kAsset_WorldArea.GetAreaEntry(LAND_OF_THE_DUNGEON) && !std::exchange(m_bWasInTheDungeon, true))
    return Fight::dungeon(UI_Sys_Dungeon::DrawDifficultID(player().m_kAsset_Troop.GetMaxMC()));
  if (player().m_kAsset_Challenge.m_iTicket_Endless == 0) _pass(SECONDS_OF_A_DAY);
  EXPECT_GT(player().m_kAsset_Challenge.m_iTicket_Endless, 0);
  m_kSteward.chooseForTheEndlessChallenge();
  return Fight::endless();
}

// For sport, now and then.
void Campaign::_tryThePush() {
  const LC_Asset_Challenge& kChallenges = player().m_kAsset_Challenge;
  const int iLevel = kChallenges.m_iChallengePush_MaxLevel + 1;
  EXPECT_GT(kChallenges.m_iTicket_Push, 0);
  m_kSteward.chooseForThePushChallenge();
  LC_LogicCommand::Command_EnterChallenge_Push();
  EXPECT_TRUE(play(Fight::push(iLevel)).won) << "push challenge " << iLevel;
  EXPECT_EQ(kChallenges.m_iChallengePush_MaxLevel, iLevel);
}

void Campaign::_comeHome() {
  m_kSteward.spendTheWinnings();
  _pass(++m_iBattles % Steward::BATTLES_OF_A_DAY ? SECONDS_ON_THE_MAP : SECONDS_OF_A_DAY);
}

void Campaign::_pass(double fSeconds) {
  constexpr float SECONDS_UNTIL_THE_WORLD_HAS_NOTICED = 6;
  clock.advance(fSeconds);
  wait(SECONDS_UNTIL_THE_WORLD_HAS_NOTICED);
  forgetLog();
}

void Campaign::_noteNews() {
  const int iOwned = Steward::acquisitions();
  m_iLongestWait = std::max(m_iLongestWait, m_iBattles - m_iBattlesAtLastNews);
  if (iOwned > std::exchange(m_iOwned, iOwned)) m_iBattlesAtLastNews = m_iBattles;
}

// ---- One battle

// The push challenge calls giving up a win; here only its goal counts.
Outcome Campaign::play(const Fight& kFight, Commander::Manner eManner) {
  Outcome kOutcome{.strength = Strength(), .units = Units()};
  enter(kFight);
  closeBrief();
  _fight(kFight, eManner, kOutcome);
  kOutcome.minutes = logic().GetMapLogicRunTime() / 60;
  kOutcome.won = logic().GetFightResult() == Logic::FR_WIN;
  if (!IsDecided()) send(LC_GameEvent::ET_FIGHT_GIVEUP);
  EXPECT_TRUE(comesToEnd());
  kOutcome.stars = logic().GetVictoryRateStar();
  kOutcome.lost = kOutcome.units - Units();
  _print(kFight, kOutcome);
  leave();
  return kOutcome;
}

// He stops before his last units fall.
void Campaign::_fight(const Fight& kFight, Commander::Manner eManner, Outcome& kOutcome) {
  Commander kCommander(*this, OrdersFor(kFight), eManner);
  while (!IsDecided() && Units() >= kOutcome.units / 4 && logic().GetMapLogicRunTime() <= LONGEST_BATTLE) {
    kCommander.think();
    _playOneSecond();
    NoteSecondOfBoss(kOutcome.secondsOfBoss);
  }
}

void Campaign::_playOneSecond() { frames(FRAMES_A_SECOND, 1.0f / FRAMES_A_SECOND); }

void Campaign::_print(const Fight& kFight, const Outcome& kOutcome) const {
  const auto Cash = [](int iType) { return static_cast<int>(Player().m_kAsset_Cash.GetCash(iType)); };
  std::printf("%-30s %s, %4.1f min, strength %5d to %5d, lost %2d of %2d; %3d things acquired, "
              "salt %5d, sulfur %5d, acid %5d\n",
              NameOfFight(kFight).c_str(), kOutcome.won ? "won " : "LOST", kOutcome.minutes, kOutcome.strength,
              kFight.strength(), kOutcome.lost, kOutcome.units, m_iOwned, Cash(CT_SALT), Cash(CT_SULFUR),
              Cash(CT_ACID));
  std::fflush(stdout);
}

// ---- What might have been

std::string Campaign::_savedGame() const {
  player().SaveBeforeEnd();
  return readText(_savePath()).value();
}

void Campaign::goBackTo(const std::string& kSavedGame) {
  end();
  std::ofstream(_savePath(), std::ios::binary) << kSavedGame;
  restartOnMainMap();
  _settleIn();
}

void Campaign::standStill(int iLand) {
  enter(Fight::story(iLand));
  closeBrief();
  while (!IsDecided() && logic().GetMapLogicRunTime() < LONGEST_STANDING) _playOneSecond();
}

Fight Campaign::dungeonOfHisStrength() {
  return Fight::dungeon(LC_MapLogicDifficultManager::Instance()->ComputeDifficultIDByMC(MT_DUNGEON, Strength()));
}

// The highest level that is made for a troop like his.
Fight Campaign::pushOfHisStrength() {
  int iLevel = 1;
  while (iLevel < CHALLENGE_PUSH_MAX_LEVEL && Fight::push(iLevel + 1).strength() <= Strength()) ++iLevel;
  m_kSteward.chooseForThePushChallenge();
  return Fight::push(iLevel);
}
