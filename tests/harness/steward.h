// What a plain player does between battles, through the commands alone: he gathers, trades, experiments, researches,
// recruits and feeds. He knows no formula before he has found it. Who fights the battles is the caller's matter.
//
//   steward.prepare();
//   ... a battle ...
//   steward.spendTheWinnings();
#pragma once

#include "core/tables/game_data.h"

#include <map>
#include <set>
#include <vector>

class Steward {
public:
  static constexpr int BATTLES_OF_A_DAY = 6;

  void prepare();  // leaves the strongest troop that he can pay
  void fieldThoseToTrain();
  void chooseForTheEndlessChallenge();
  void chooseForThePushChallenge();  // those of his troop
  void spendTheWinnings();

  static std::vector<int> troop();
  static bool isTroopFull();
  static int acquisitions();  // formulas, evolutions of units and levels of hero skills, counted together

private:
  void _chooseProducts();
  void _trade();
  void _experiment();
  void _research();
  std::vector<int> _guess(const CF_FormulaConfig::DataEntry& formula);
  void _careForTroop();
  void _teachHeroes();
  void _tryItsLuck();
  void _collectAchivements();

  std::map<std::pair<int, size_t>, std::set<int>> m_triedMetals;  // by formula and place on its path
  std::map<int, int> m_triedPairs;                                // of metals, by element
  int m_battles = 0;
};
