// How something is looked at in one moment: what a camera gives to those who draw.
#pragma once

#include "platform/ground/basics/mathematics.h"

namespace platform {

struct View {
  Vec3 position, right{1, 0, 0}, up{0, 1, 0}, forward{0, 0, 1};
  Mat4 toView;  // looks along negative z
  Mat4 toClip;  // from the world to -1..1
  Rect pixels;
  float pixelSize = 1;  // in the world, at distance 1; everywhere in a flat view
  bool flat = false;
};

Mat4 lookingFrom(Vec3 position, Quat rotation);  // to a view that looks along negative z
Mat4 parallelView(float pixelsPerUnit, Vec2 size, float near, float far);

}  // namespace platform
