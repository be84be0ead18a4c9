/*
 * Draws repeatable numbers from a 64-bit seed and keeps the three generators of a run. The
 * constructor spreads the seed over the state, bits() steps that state, and the other draws are
 * computed from bits(). Every step moves the sequence on, so the number and order of calls decide
 * what later callers get. The identifiers made at the end stand apart and take their digits from
 * the system instead.
 */
#include "platform/ground/basics/random.h"

#include "platform/ground/system/run.h"

#include <cmath>
#include <ctime>
#include <random>

namespace platform {

namespace {

// Valid for 1 to 63 only, since a shift by 64 is undefined.
uint64_t turned(uint64_t value, int by) { return (value << by) | (value >> (64 - by)); }

// The run's generators. Each has a sequence of its own, so that more sparks on the screen change no rule's draws.
struct RunRandom {
  uint64_t seed = Run::current()->settings().seed;
  // Members are initialised in declared order. A seed of 0 is replaced here, before the two
  // generators below derive theirs from it.
  Random game{seed ? seed : seed = std::random_device{}()};
  Random shuffle{seed ^ 1};
  Random look{seed ^ 2};
};

}  // namespace

// xoshiro256**, its state filled by splitmix64.
Random::Random(uint64_t seed) {
  for (uint64_t& part : m_state) {
    uint64_t mixed = seed += 0x9e3779b97f4a7c15ull;
    mixed = (mixed ^ (mixed >> 30)) * 0xbf58476d1ce4e5b9ull;
    mixed = (mixed ^ (mixed >> 27)) * 0x94d049bb133111ebull;
    part = mixed ^ (mixed >> 31);
  }
}

uint64_t Random::bits() {
  const uint64_t result = turned(m_state[1] * 5, 7) * 9;
  const uint64_t shifted = m_state[1] << 17;
  m_state[2] ^= m_state[0];
  m_state[3] ^= m_state[1];
  m_state[1] ^= m_state[2];
  m_state[0] ^= m_state[3];
  m_state[2] ^= shifted;
  m_state[3] = turned(m_state[3], 45);
  return result;
}

int Random::whole(int a, int b) {
  // Returns without a draw, so the sequence does not move.
  if (a == b) return a;
  // In 64 bits even the distance from the lowest int to the highest fits.
  const int64_t way = int64_t{b} - a;
  const uint64_t count = static_cast<uint64_t>(way < 0 ? -way : way);
  // Scales the upper 32 bits to 0..count-1. For whole(5, 2) count is 3, so the offsets 0, 1, 2
  // give 5, 4, 3.
  const int64_t offset = static_cast<int64_t>(((bits() >> 32) * count) >> 32);
  return static_cast<int>(way < 0 ? a - offset : a + offset);
}

// 24 bits fit a float exactly, and the largest, 16777215, gives a factor of exactly 1, so b itself
// can come up.
float Random::real(float a, float b) { return std::lerp(a, b, static_cast<float>(bits() >> 40) / 16777215.0f); }

Vec2 Random::inDisc() {
  for (;;) {
    // Braces evaluate from left to right, which fixes x as the first draw. Points outside the
    // circle are drawn again, so the number of draws varies.
    const Vec2 point{real(-1, 1), real(-1, 1)};
    if (dot(point, point) <= 1.0f) return point;
  }
}

Vec3 Random::inBall() {
  for (;;) {
    const Vec3 point{real(-1, 1), real(-1, 1), real(-1, 1)};
    if (dot(point, point) <= 1.0f) return point;
  }
}

Random& gameRandom() { return single<RunRandom>().game; }
Random& shuffleRandom() { return single<RunRandom>().shuffle; }
Random& lookRandom() { return single<RunRandom>().look; }

std::string randomId() {
  std::random_device entropy;
  std::string id;
  // Four words of eight digits each, the lowest digit first: 0x1234abcd is written as dcba4321.
  for (int word = 0; word < 4; ++word)
    for (unsigned value = entropy(), digit = 0; digit < 8; ++digit, value >>= 4) id += "0123456789abcdef"[value & 15];
  return id;
}

}  // namespace platform
