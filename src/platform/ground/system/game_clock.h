// The run's time, in seconds. Game time is scaled by the game speed and stands still at speed 0; real time is not.
//
// Whatever keeps a point in time or adds up frames is a double: after a few days, a float would skip whole frames. What
// lies between two points is a float again.
#pragma once

namespace platform {

double gameTime();
float frameTime();  // scaled length of this frame
double realTime();
float realFrameTime();
float gameSpeed();
void setGameSpeed(float);  // negative counts as 0

// How many frames of the usual length, 1/45 s, a time holds: at least one. What goes in steps takes so many in a slow
// frame.
int usualFramesIn(float seconds);

void advanceTime(float realSeconds);  // by the run, at the start of each frame

}  // namespace platform
