// The whole game under the random finger, from the login on and by its controls alone. Every now and then the player
// finds his way back to the main menu, or quits in the middle of whatever he does and comes back some hours later. The
// test fails on an error in the log, when there is no way back, and when the saved game is old or loads to another
// state.
//
//   playAtRandom({.from = Progress::Late, .seed = 7, .rounds = 4, .secondsEach = 150});
#pragma once

#include "harness/test_run.h"

#include <set>

enum class Progress { New, Middle, Late };
void PrintTo(Progress, std::ostream*);

struct RandomPlay {
  Progress from;
  uint64_t seed;  // of the finger, the game and the saved game
  int rounds;
  float secondsEach;
  bool withServer = false;  // one that hands out the player's data, tells the time and grants nothing
  bool onThreads = false;   // loads and saves beside the frames, as players run it: no two plays are quite alike
};
void PrintTo(const RandomPlay&, std::ostream*);  // "Late7": the name of its test

// Screens, kinds of battle and their results, by the names of their enumerators: "UI_SYSTEM_HERO", "MT_REBEL",
// "FR_WIN".
using Reached = std::set<std::string>;
Reached playAtRandom(const RandomPlay&);

// From anywhere, by what a finger can reach: he closes, cancels, gives up and follows the guide, and tries anything
// where nothing of the kind is offered. False when it has failed the test.
bool findMainMenu(TestRun&, const std::function<void()>& afterEachMove = [] {});
