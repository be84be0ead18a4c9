// What scenery that computes its own shape puts in the way of units.
#pragma once

#include "presentation/render_helper.h"

// A child of the owner. No way leads through it; into one that is not solid, units can still be thrown.
platform::SceneObject& AddBoxObstacle(platform::SceneObject& kOwner, RD_Helper::SceneLayer eLayer, bool bSolid,
                                      platform::Vec3 kMiddle, platform::Vec3 kSize);
