// The run's time, in seconds. Game time is scaled by the game speed and stands still at speed 0; real time is not.
#pragma once

namespace platform {

float gameTime();
float frameTime();  // scaled length of this frame
float realTime();
float realFrameTime();
float gameSpeed();
void setGameSpeed(float);  // negative counts as 0

// How many frames of the usual length, 1/45 s, a time holds: at least one. What goes in steps takes so many in a slow
// frame.
int usualFramesIn(float seconds);

double exactGameTime();
void advanceTime(float realSeconds);  // by the run, at the start of each frame

}  // namespace platform
