// Random numbers that are the same on every machine for the same seed.
#pragma once

#include "platform/ground/basics/mathematics.h"

#include <string>

namespace platform {

class Random {
public:
  explicit Random(uint64_t seed);
  int whole(int a, int b);       // a included, b excluded, also when b lies below a; a when they are equal
  float real(float a, float b);  // both ends possible
  Vec2 inDisc();                 // radius 1, uniform
  Vec3 inBall();
  uint64_t bits();

private:
  uint64_t m_state[4];
};

Random& gameRandom();     // the run's generator: rules of the game only
Random& shuffleRandom();  // order of shuffled lists
Random& lookRandom();     // particles, shakes, digits: nothing that a rule reads
std::string randomId();   // 32 lower-case hex digits from the system's entropy

}  // namespace platform
