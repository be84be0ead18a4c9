// Every battle of the game. A new one adds its row here, and all tests of this folder play and check it.
#pragma once

#include "harness/commander.h"

struct ListedBattle {
  std::string name;
  Fight fight;
  Orders orders{};
  bool goesSomewhere = true;  // a troop that stays where it is can't win it
};

inline std::vector<ListedBattle> AllBattles() {
  const Orders kDefendTheStart{.hold = Vec2{0, -11}};
  return {
    {"SaltmarshGate", Fight::story(100001)},
    {"RebelCamps", Fight::rebellion(100001, 1, 1)},
    {"RebelBarracks", Fight::rebellion(100001, 2, 8)},
    {"RebelSiege", Fight::rebellion(100001, 3, 15), kDefendTheStart, false},
  };
}

inline void PrintTo(const ListedBattle& kBattle, std::ostream* kOut) { *kOut << kBattle.name; }
