// A new game in the hands of a plain player: the steward keeps house, the commander fights every battle, and the world
// runs on its own clock. Every battle is printed.
#pragma once

#include "harness/commander.h"
#include "harness/steward.h"

struct Outcome {
  bool won = false;
  float minutes = 0;
  int strength = 0, units = 0, lost = 0, stars = 0;
  std::optional<int> secondsOfBoss{};  // from its first wound to its death; none: there was no boss
};

struct Conquest {
  int land = 0;
  int battlesBefore = 0;  // since the last land, lost attempts included
  Outcome outcome{};
  std::string savedGame{};  // as he set out
};

class Campaign : public FightRun {
public:
  static constexpr int FIRST_LAND = 100001, LAND_OF_THE_DUNGEON = 100007;
  static std::string nameOf(int iLand);

  explicit Campaign(uint64_t uiSeed);
  Conquest conquer(int iLand);                               // after as much preparation as it takes
  int longestWaitForNews() const { return m_iLongestWait; }  // in battles

  // What else he might have done on the day of a conquest.
  void goBackTo(const std::string& kSavedGame);
  void standStill(int iLand);  // without a single order, until it is decided or hopeless; the battle stays shown
  Outcome play(const Fight& kFight, Commander::Manner eManner = Commander::Manner::Plain);
  static Fight dungeonOfHisStrength();
  Fight pushOfHisStrength();

private:
  void _settleIn();
  void _playOneSecond();
  std::string _savePath() const { return folder / "user" / "save.dat"; }
  std::string _savedGame() const;
  Fight _choosePreparation();
  void _tryThePush();
  void _fight(const Fight& kFight, Commander::Manner eManner, Outcome& kOutcome);
  void _comeHome();
  void _pass(double fSeconds);
  void _noteNews();
  void _print(const Fight& kFight, const Outcome& kOutcome) const;

  Steward m_kSteward;
  int m_iBattles = 0;
  int m_iOwned = 0, m_iBattlesAtLastNews = 0, m_iLongestWait = 0;
  bool m_bWasInTheDungeon = false;  // since the last land
};
