// A player without a plan: taps on whatever can be hit, taps twice, holds, drags, throws and pauses, all drawn from a
// seed of its own. What it breaks shows as a crash, a hang or an error in the log.
//
//   RandomFinger finger(run, 7);
//   finger.avoid("Btn_Close");
//   finger.play(60);
#pragma once

#include "harness/finger.h"
#include "platform/ground/basics/random.h"

#include <string>
#include <vector>

class RandomFinger {
public:
  RandomFinger(TestRun& run, uint64_t seed) : m_run(run), m_finger(run), m_random(seed) {}
  void avoid(std::string objectName) { m_avoided.push_back(std::move(objectName)); }  // and all below it
  void play(float seconds);  // of the run's real time, at 45 frames a second
  void makeOneMove();

private:
  void tapTwice(platform::Vec2 at);
  void hold(platform::Vec2 at);
  void dragAndRest(platform::Vec2 from, platform::Vec2 to);
  void throwFrom(platform::Vec2 from);

  platform::Vec2 target();  // mostly a control, sometimes any point
  platform::Vec2 anywhere();
  std::vector<platform::Vec2> controls() const;
  bool isAvoided(platform::Vec2 at) const;

  TestRun& m_run;
  Finger m_finger;
  platform::Random m_random;
  std::vector<std::string> m_avoided;
};
