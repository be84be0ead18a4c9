// Where something smaller stands within something larger.
#pragma once

#include "platform/ground/basics/mathematics.h"

namespace platform {

enum class Align { TopLeft, Top, TopRight, Left, Centre, Right, BottomLeft, Bottom, BottomRight };
BOOST_DESCRIBE_ENUM(Align, TopLeft, Top, TopRight, Left, Centre, Right, BottomLeft, Bottom, BottomRight)

// The share of the free room that lies left of it and below it.
inline Vec2 shareOf(Align align) {
  const int place = static_cast<int>(align);
  return {static_cast<float>(place % 3) * 0.5f, 1 - static_cast<float>(place / 3) * 0.5f};
}

}  // namespace platform
