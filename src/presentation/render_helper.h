// RD_Helper is the toolbox for everything that touches the looks of an object without belonging to it.
#pragma once

namespace platform { class SceneObject; }

namespace RD_Helper {

// On all drawables of the object and below, also those that are off.
void EnableRealTimeShadowCast(platform::SceneObject& kObj);
void DisableRealTimeShadowCast(platform::SceneObject& kObj);

// The game has no fake shadows.
inline void EnableFakeShadowCast(platform::SceneObject&, float /*fShadowRadius*/) {}
inline void DisableFakeShadowCast(platform::SceneObject&) {}

}  // namespace RD_Helper
