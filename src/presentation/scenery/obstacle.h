// What scenery that computes its own shape puts in the way of units.
#pragma once

#include "presentation/render_helper.h"

// A child of the owner; a dead zone stops nobody.
platform::SceneObject& AddBoxObstacle(platform::SceneObject& kOwner, RD_Helper::SceneLayer eLayer,
                                      platform::Vec3 kMiddle, platform::Vec3 kSize);
