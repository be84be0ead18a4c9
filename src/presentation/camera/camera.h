// RD_Camera is the rig of the one game camera, on the main map and in battles. The camera looks at a point on the
// ground from a distance, a rotation and a tilt. Everybody moves it by writing the targets; each frame the rig keeps
// them within their limits, eases its present values towards them and places the camera, never below one unit above the
// ground. It follows a scene object if told to, and the sound listener stays on the ground under the look-at point
// and turns with the view.
//
// Full-screen screens freeze the world: the camera draws once into a picture, which then lies behind the interface
// while the camera draws hardly anything.
#pragma once

#include "platform/ground/objects/component.h"
#include "platform/motion/clip_player.h"
#include "platform/picture/camera.h"
#include "platform/picture/image_effects.h"
#include "platform/widgets/visuals.h"

#include <functional>

class RD_Camera : public platform::Component {
public:
  void Init();
  void lateFrame() override;

  void Follow(platform::SceneObject* kFollowTarget, bool bSnap = false);
  void EndFollow() { Follow(nullptr); }
  bool IsFollowing() const { return static_cast<bool>(_followTarget); }
  platform::SceneObject* FollowTarget() const { return _followTarget; }
  platform::SceneObject* CameraTarget() const { return _target; }  // its position is the present look-at point

  void JumpTo(platform::Vec3 kToPosition, bool bSnap = false);  // ends following
  void JumpTo(const platform::SceneObject& kTo, bool bSnap = false) { JumpTo(kTo.worldPosition(), bSnap); }
  void AddToPosition(float fDX, float fDY, float fDZ);  // as the camera sees it, with the next frame
  void ResetToInitialValues(bool bIncludePosition, bool bSnap);

  void StartFrozenView();  // ignored while frozen, or without a picture for it
  void EndFrozenView();
  bool IsFrozen() const { return m_bFrozen; }
  void EnableRendering(bool bEnable);  // the normal layers, or the few of the frozen view

  platform::Ref<platform::Camera> m_kCameraComponent;
  bool m_bFreeCamareMode = false;  // somebody else moves the camera: the rig rests
  platform::Ref<platform::ClipPlayer> m_kAnimator;
  platform::Ref<platform::SceneObject> m_kNode_AudioListener;

  platform::Vec3 LookAt;
  float Distance = 16, Rotation = 0, Tilt = 45;
  bool Smoothing = true;
  float MoveDampening = 5, ZoomDampening = 5, RotationDampening = 5, TiltDampening = 5;
  platform::Vec3 MinBounds{-100, -100, -100}, MaxBounds{100, 100, 100};
  float MinDistance = 8, MaxDistance = 32, MinTilt = 30, MaxTilt = 85;

  std::function<float(float fX, float fZ)> GetTerrainHeight;  // comes before the ray
  bool TerrainHeightViaPhysics = false;
  uint32_t TerrainPhysicsLayerMask = ~0u;
  float LookAtHeightOffset = 0;

  bool TargetVisbilityViaPhysics = false;  // come nearer when something hides the followed target
  float CameraRadius = 1;
  uint32_t TargetVisibilityIgnoreLayerMask = 0;
  bool FollowBehind = false;
  float FollowRotationOffset = 0;
  std::function<void(platform::SceneObject*)> OnBeginFollow, OnEndFollow;
  bool ShowDebugCameraTarget = false;

  platform::Ref<platform::ColorGrading> m_kEffect_ColorGrading;
  platform::Ref<platform::Bloom> m_kEffect_Bloom;
  platform::Ref<platform::Outline> m_kOutlineEffect;

  platform::TargetRef m_kCameraRenderTexture;
  platform::MaterialRef m_kCameraRTMaterial;  // laid over the frozen picture
  uint32_t m_kCameraDisableRenderCullingMask = 0;
  platform::MayBeNone<platform::TexturePicture> m_kCameraDisableRenderBackGround;

  BOOST_DESCRIBE_CLASS(RD_Camera, (platform::Component),
                       (m_kCameraComponent, m_bFreeCamareMode, m_kAnimator, m_kNode_AudioListener, LookAt, Distance,
                        Rotation, Tilt, Smoothing, MoveDampening, ZoomDampening, RotationDampening, TiltDampening,
                        MinBounds, MaxBounds, MinDistance, MaxDistance, MinTilt, MaxTilt, TerrainHeightViaPhysics,
                        TerrainPhysicsLayerMask, LookAtHeightOffset, TargetVisbilityViaPhysics, CameraRadius,
                        TargetVisibilityIgnoreLayerMask, FollowBehind, FollowRotationOffset, ShowDebugCameraTarget,
                        m_kEffect_ColorGrading, m_kEffect_Bloom, m_kOutlineEffect, m_kCameraRTMaterial,
                        m_kCameraDisableRenderCullingMask, m_kCameraDisableRenderBackGround),
                       (), ())

private:
  void CreateTarget();
  void _clamp();
  void _ease(float fFrameTime);
  void _turnBehindTarget();
  void _keepTargetVisible();
  void UpdateCamera();
  float GetHeightAt(float fX, float fZ) const;
  void _onDrawn();

  uint32_t m_kCameraEnableRenderCullingMask = ~0u;
  platform::Vec3 _initialLookAt;
  float _initialDistance = 16, _initialRotation = 0, _initialTilt = 45;
  float _currDistance = 16, _currRotation = 0, _currTilt = 45;
  platform::Vec3 _moveVector;
  platform::Ref<platform::SceneObject> _target;
  platform::Ref<platform::MeshDrawable> _targetRenderer;
  platform::Ref<platform::SceneObject> _followTarget;
  bool m_bFrozen = false;
};
