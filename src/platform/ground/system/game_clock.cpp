/*
 * Holds the run's one clock: advanceTime() stores the frame's length, real and scaled, and adds
 * both to the totals that the getters read. A speed set during a frame shows in frameTime() only
 * after the next advanceTime().
 */
#include "platform/ground/system/game_clock.h"

#include "platform/ground/system/run.h"

#include <algorithm>
#include <cmath>

namespace platform {

namespace {

struct Clock {
  double game = 0, real = 0;
  float frame = 0, realFrame = 0;
  float speed = 1;
};

}  // namespace

double gameTime() { return single<Clock>().game; }
float frameTime() { return single<Clock>().frame; }
double realTime() { return single<Clock>().real; }
float realFrameTime() { return single<Clock>().realFrame; }
float gameSpeed() { return single<Clock>().speed; }
void setGameSpeed(float speed) { single<Clock>().speed = std::max(speed, 0.0f); }
// 0.2 s gives 9 frames; 0.01 s gives 0.45, which rounds to 0 and is raised to 1.
int usualFramesIn(float seconds) { return std::max(1, static_cast<int>(std::lround(seconds * 45))); }

void advanceTime(float realSeconds) {
  Clock& clock = single<Clock>();
  clock.realFrame = realSeconds;
  clock.frame = realSeconds * clock.speed;
  clock.real += clock.realFrame;
  clock.game += clock.frame;
}

}  // namespace platform
