// RD_Helper is the toolbox for everything that touches the geometry of a scene or the looks of an object without
// belonging to it.
#pragma once

#include "platform/ground/basics/mathematics.h"
#include "presentation/models/animation_name.h"

#include <boost/describe.hpp>
#include <memory>
#include <span>

namespace platform {
class Body;
class SceneObject;
struct Pose;
}  // namespace platform
class RD_AnimationBase;
class RD_Gfx;
class RD_VisibleBase;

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
  SL_TERRAIN_OBSTACLES = 16,
  SL_IN_FOG = 17  // left out of the game camera's layers in "Managers/Services"
};
BOOST_DESCRIBE_ENUM(SceneLayer, SL_UI, SL_TERRAIN, SL_TERRAIN_DECORATION, SL_HELPER, SL_UNITS, SL_STATIC_OBSTACLES,
                    SL_DEADZONE, SL_DROPCONTENT, SL_PROJECTILE, SL_TERRAIN_OBSTACLES, SL_IN_FOG)
constexpr unsigned MaskOf(SceneLayer eLayer) { return 1u << eLayer; }

// Bits. A bound effect hangs on its node; another one is left at the node's place, with AM_ROTATE turned like it.
enum AttachMode : unsigned { AM_NONE = 0, AM_BIND = 1, AM_TRANSLATE = 2, AM_ROTATE = 4 };

enum ModelType : int { VT_3D, VT_2D_2DIR, VT_2D_4DIR, VT_2D_8DIR };
BOOST_DESCRIBE_ENUM(ModelType, VT_3D, VT_2D_2DIR, VT_2D_4DIR, VT_2D_8DIR)

// ---- The ground

float GetTerrainHeight(float fX, float fZ);  // by a ray; 0 where there is no terrain
bool TryGetTerrainHeight(float fX, float fZ, float& fHeight);
float GetTerrainHeightFromScene(float fX, float fZ);  // from the shown scene's height map; without one by the ray
bool TryGetTerrainHeightFromScene(float fX, float fZ, float& fHeight);  // always true
platform::Vec3 GetSphereTerrainPos(platform::Vec3 kPosition);           // of terrain that lies around the origin
constexpr platform::Vec3 EYE_HEIGHT{0, 0.5f, 0};                        // above the ground; lower walls hide nobody
bool CheckSceneBlock(platform::Vec3 kStart, platform::Vec3 kEnd);       // a wall cuts the line at the eyes' height

// ---- Effects

// Shows GFX_1 of a pooled effect and hands it to the registry, whose id it gives; 0 when the effect can't be had. The
// pose is relative to the parent; without one it is the world's.
constexpr float ENDLESS_GFX = 0;  // a life time: until it is unregistered
int ShowGfx(std::string_view kResName, const platform::Pose& kPose, float fLifeTime,
            platform::SceneObject* kParent = nullptr);
int ShowGfxAt(std::string_view kResName, platform::Vec3 kPosition, float fLifeTime);

// The two halves of that. An effect comes initialised and active, in the pose of its last use. An empty name and "xx"
// give none; so does an unknown one, which is logged once.
RD_Gfx* AllocGfx(std::string_view kResName);
int StartGfx(RD_Gfx& kGfx, AnimationName eAnimationName, float fLifeTime, float fPlaySpeed = 1);
platform::SceneObject* GfxNode();  // the world's, for effects that hang on nothing

// ---- Models

std::unique_ptr<RD_AnimationBase> CreateAnimation(int eAnimationType);  // an RD_AnimationBase::AnimationType

// By the eighth of a circle in which a flat model heads, as the camera sees it.
AnimationName Compute2DAnimName_Walk(int iPlanDir, ModelType eModelType);
constexpr bool Compute2DSpriteFlip(int iPlanDir) { return iPlanDir >= 2 && iPlanDir <= 5; }

// The flash of a hit, where the graphic setting has it, and a pulse from a larger scale back to one.
void PlaySkeletonTintAnim_1Time(RD_VisibleBase* kVisibleData, platform::Color kColor, float fSeconds);
void PlayScaleTintAnim_1Time(platform::SceneObject* kTransform, float fMaxScale, float fSeconds);

std::vector<int> ConvertIndiceListToTriangleList(std::span<const int> kStrip);  // the winding does not alternate

void ResetTransformLocal(platform::SceneObject& kObj);
void AlignTransform(const platform::SceneObject& kSource, platform::SceneObject& kTarget);
void ClearRigidBodyAllForce(platform::Body& kBody);

// Before the camera whose picture the interface shows; angles in degrees.
void ResetRTModel(platform::SceneObject& kModelObj, platform::Vec3 kRTCameraPos, platform::Vec3 kRTCameraRot);

// On all drawables of the object and below, also those that are off.
void EnableRealTimeShadowCast(platform::SceneObject& kObj);
void DisableRealTimeShadowCast(platform::SceneObject& kObj);

// The game has no fake shadows.
inline void EnableFakeShadowCast(platform::SceneObject&, float /*fShadowRadius*/) {}
inline void DisableFakeShadowCast(platform::SceneObject&) {}

// ---- The game camera; nothing without one

// Its still of the world, behind full-screen screens.
void StartSnapMainCamera();
void EndSnapMainCamera();

// A copy of its next picture, and whether that is still to come.
void SnapScreen();
bool InSnapingScreen();

}  // namespace RD_Helper
