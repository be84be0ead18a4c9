#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scene_object.h"
#include "presentation/render_helper.h"

// Keeps the disc of a flyer on the ground below it, whether it flies, falls or lies there.
class RD_GroundDisc : public platform::Component {
public:
  void lateFrame() override;
  BOOST_DESCRIBE_CLASS(RD_GroundDisc, (platform::Component), (), (), ())
};

PLATFORM_CLASS(RD_GroundDisc)

namespace {
constexpr float ABOVE_GROUND = 0.02f;  // as in "Models/HPBar"
}

void RD_GroundDisc::lateFrame() {
  platform::Vec3 kPlace = object().worldPosition();
  kPlace.y = RD_Helper::GetTerrainHeightFromScene(kPlace.x, kPlace.z) + ABOVE_GROUND;
  object().setWorldPosition(kPlace);
}
