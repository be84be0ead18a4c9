// The whole game under the random finger, from the login on. Every now and then the player finds his way back to the
// main menu, or quits in the middle of whatever he does and comes back some hours later. The test fails on an error in
// the log, when there is no way back, and when the saved game loads to another state.
//
//   playAtRandom({.from = Progress::Late, .seed = 7, .rounds = 6, .secondsEach = 100});
#pragma once

#include "harness/fight_run.h"

enum class Progress { New, Middle, Late };

struct RandomPlay {
  Progress from;
  uint64_t seed;
  int rounds;
  float secondsEach;
  bool withServer = false;  // one that hands out the player's data, tells the time and grants nothing
};
void PrintTo(const RandomPlay&, std::ostream*);  // "Late7": the name of its test

void playAtRandom(const RandomPlay&);

void startFrom(FightRun&, Progress);  // starts the program anew with such a saved game; the login comes next
void showMapScreen(UIType);           // as the game does, whether the player has its button or building or not

// From anywhere, by what a finger can reach: he closes, cancels, gives up and follows the guide, and tries anything
// where nothing of the kind is offered. False when it has failed the test.
bool findMainMenu(
  TestRun&, const std::function<void()>& afterEachMove = [] {});
