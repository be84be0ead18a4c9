// A corner of a triangle, as drawables and canvases write it and as the device reads it.
#pragma once

#include "platform/ground/basics/mathematics.h"

namespace platform {

struct Vertex {
  Vec3 position;
  Vec2 texture;  // 0 to 1, origin at the lower left
  Color8 color;
  Color8 added{0, 0, 0, 0};           // added after the multiplication; the material's business
  int8_t normal[4] = {0, 127, 0, 0};  // for surfaces that the sun lights
};

}  // namespace platform
