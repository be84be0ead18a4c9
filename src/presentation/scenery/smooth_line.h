// Roads, rivers and shores are authored as a few points and run smoothly through them.
#pragma once

#include "platform/ground/basics/mathematics.h"

#include <vector>

// With so many steps from each point to the next.
std::vector<platform::Vec2> SmoothLine(const std::vector<platform::Vec2>& kPoints, int iSteps);
float DistanceToSegment(platform::Vec2 kPlace, platform::Vec2 kFrom, platform::Vec2 kTo);
