#include "presentation/models/ground_disc.h"

#include "platform/ground/description/class_registration.h"
#include "presentation/render_helper.h"

PLATFORM_CLASS(RD_GroundDisc)

namespace {
constexpr float ABOVE_GROUND = 0.02f;  // as in "Models/HPBar"
}

void RD_GroundDisc::lateFrame() {
  platform::Vec3 kPlace = object().worldPosition();
  kPlace.y = RD_Helper::GetTerrainHeightFromScene(kPlace.x, kPlace.z) + ABOVE_GROUND;
  object().setWorldPosition(kPlace);
}
