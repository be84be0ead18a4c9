// A player without a plan: taps on whatever can be hit, taps twice, holds, drags, throws and pauses, all drawn from a
// seed of its own. What it breaks shows as a crash, a hang or an error in the log.
//
// It is curious: the less often it has tapped a kind of control, the more it is drawn to it, and it pulls the map
// towards one that is out of sight. That takes it through a row of dialogs, which blind chance would close again.
//
//   RandomFinger finger(run, 7);
//   finger.avoid("Btn_Close");
//   finger.play(60);
#pragma once

#include "harness/finger.h"
#include "platform/ground/basics/random.h"

#include <map>
#include <string>
#include <vector>

class RandomFinger {
public:
  RandomFinger(TestRun& run, uint64_t seed) : m_run(run), m_finger(run), m_random(seed) {}
  void avoid(std::string objectName) { m_avoided.push_back(std::move(objectName)); }  // and all below it
  void avoidNothing() { m_avoided.clear(); }
  void play(float seconds);  // of the run's real time, at 45 frames a second
  void makeOneMove();

private:
  void tapTwice(platform::Vec2 at);
  void hold(platform::Vec2 at);
  void dragAndRest(platform::Vec2 from, platform::Vec2 to);
  void throwFrom(platform::Vec2 from);
  void pullIntoSight(platform::Ref<platform::SceneObject> control);

  platform::SceneObject* chooseControl();                        // sometimes none
  platform::Vec2 placeOf(const platform::SceneObject* control);  // of none: anywhere
  platform::Vec2 anywhere();
  bool isAvoided(platform::Vec2 at) const;

  TestRun& m_run;
  Finger m_finger;
  platform::Random m_random;
  std::vector<std::string> m_avoided;
  std::map<std::string, int> m_taps;  // by path: the cells of a list count as one
};
