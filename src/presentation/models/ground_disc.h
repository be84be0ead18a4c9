// Keeps the disc of a flyer on the ground below it, whether it flies, falls or lies there.
#pragma once

#include "platform/ground/objects/scene_object.h"

class RD_GroundDisc : public platform::Component {
public:
  void lateFrame() override;
  BOOST_DESCRIBE_CLASS(RD_GroundDisc, (platform::Component), (), (), ())
};
