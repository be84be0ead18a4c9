// RD_Helper is the toolbox for everything that touches the geometry of a scene or the looks of an object without
// belonging to it.
#pragma once

#include "platform/ground/basics/mathematics.h"

#include <boost/describe.hpp>

namespace platform {
class SceneObject;
}

namespace RD_Helper {

enum SceneLayer : int {
  SL_UI = 5,
  SL_TERRAIN = 8,
  SL_TERRAIN_DECORATION = 9,
  SL_HELPER = 10,
  SL_UNITS = 11,
  SL_STATIC_OBSTACLES = 12,
  SL_DEADZONE = 13,
  SL_DROPCONTENT = 14,
  SL_PROJECTILE = 15,
  SL_TERRAIN_OBSTACLES = 16
};
BOOST_DESCRIBE_ENUM(SceneLayer, SL_UI, SL_TERRAIN, SL_TERRAIN_DECORATION, SL_HELPER, SL_UNITS, SL_STATIC_OBSTACLES,
                    SL_DEADZONE, SL_DROPCONTENT, SL_PROJECTILE, SL_TERRAIN_OBSTACLES)
constexpr unsigned MaskOf(SceneLayer eLayer) { return 1u << eLayer; }

float GetTerrainHeight(float fX, float fZ);  // 0 where there is no terrain

void ResetTransformLocal(platform::SceneObject& kObj);

// Before the camera whose picture the interface shows; angles in degrees.
void ResetRTModel(platform::SceneObject& kModelObj, platform::Vec3 kRTCameraPos, platform::Vec3 kRTCameraRot);

// The game camera's still of the world, behind full-screen screens. Nothing without a game camera.
void StartSnapMainCamera();
void EndSnapMainCamera();

// On all drawables of the object and below, also those that are off.
void EnableRealTimeShadowCast(platform::SceneObject& kObj);
void DisableRealTimeShadowCast(platform::SceneObject& kObj);

// The game has no fake shadows.
inline void EnableFakeShadowCast(platform::SceneObject&, float /*fShadowRadius*/) {}
inline void DisableFakeShadowCast(platform::SceneObject&) {}

}  // namespace RD_Helper
