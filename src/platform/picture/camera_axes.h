// How the main camera is turned, for the hundreds of things that turn towards it in every frame. Worked out once for
// each of its moves.
#pragma once

#include "platform/ground/basics/mathematics.h"

#include <optional>

namespace platform {

struct CameraAxes {
  Quat rotation;
  Vec3 right;
  std::optional<Quat> heading;  // its turn about the vertical alone; none when it looks straight up or down
};
const CameraAxes* mainCameraAxes();  // none without a main camera

}  // namespace platform
