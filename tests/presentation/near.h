// Compares places and directions that were computed.
#pragma once

#include "platform/ground/basics/mathematics.h"

#include <gtest/gtest.h>

inline testing::AssertionResult Near(platform::Vec3 value, platform::Vec3 wanted) {
  if (platform::distance(value, wanted) < 0.002f) return testing::AssertionSuccess();
  return testing::AssertionFailure() << "it is " << value.x << " " << value.y << " " << value.z;
}
