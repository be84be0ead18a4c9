/*
 * Runs the camera rig in two layers of values: the public targets that others write, and the
 * present values that follow them. Init must come first, as it creates the marker object whose
 * position is the present look-at point; without it lateFrame rests. Each late frame settles the
 * look-at point, clamps, eases, lets the followed object correct the result, and only then places
 * the camera. The frozen view runs beside this: a request sends one drawing into a picture, and
 * the camera's drawn event finishes the switch.
 */
#include "presentation/camera/camera.h"

#include "core/main/game_main.h"
#include "maps/world/world_manager.h"
#include "platform/battlefield/physics.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/game_clock.h"
#include "platform/ground/system/run.h"
#include "platform/picture/display.h"
#include "platform/picture/world.h"
#include "presentation/render_helper.h"

using namespace platform;

PLATFORM_CLASS(RD_Camera)

namespace {
constexpr float SHADOWS_BEYOND = 10;  // behind the look-at point
constexpr float ABOVE_GROUND = 1;
}  // namespace

void RD_Camera::Init() {
  // What is set at this moment is what ResetToInitialValues goes back to. The present values start
  // equal to the targets, so the first frames do not drift.
  _initialLookAt = LookAt;
  _initialDistance = _currDistance = Distance;
  _initialRotation = _currRotation = Rotation;
  _initialTilt = _currTilt = Tilt;
  CreateTarget();

  m_kCameraEnableRenderCullingMask = m_kCameraComponent->layers;
  m_kCameraComponent->wantsDepthTexture = true;
  if (!m_kCameraDisableRenderBackGround) return;
  m_kCameraRenderTexture = std::make_shared<Target>(display().width(), display().height(), 24);
  m_kCameraDisableRenderBackGround->texture = m_kCameraRenderTexture->texture();
  // The camera holds this listener, so it keeps a Ref to the rig and tests it at each call.
  m_kCameraComponent->drawn.add([kRig = Ref<RD_Camera>(this)] {
    if (kRig) kRig->_onDrawn();
  });
}

void RD_Camera::CreateTarget() {
  const LC_WorldManager* kWorld = LC_WorldManager::Instance();
  _target = makeObject("CameraTarget_s", kWorld ? kWorld->m_kWorldRoot.get() : nullptr);
  _target->setScale({0.5f, 0.5f, 0.5f});
  _target->setWorldPosition(LookAt);
  _targetRenderer = _target->add<MeshDrawable>();
  _targetRenderer->mesh = Mesh::sphere();
  _targetRenderer->materials = {Material::make("Plain")};
  _targetRenderer->materials[0]->set("_Color", Color{0, 1, 0, 1});
  _targetRenderer->enable(false);
}

// ---- What others ask for

void RD_Camera::Follow(SceneObject* kFollowTarget, bool bSnap) {
  // The old target hears of its end before the new one hears of its beginning, also when both are
  // the same object.
  if (_followTarget && OnEndFollow) OnEndFollow(_followTarget);
  _followTarget = kFollowTarget;
  if (!kFollowTarget) return;
  if (bSnap) LookAt = kFollowTarget->worldPosition();
  if (OnBeginFollow) OnBeginFollow(kFollowTarget);
}

void RD_Camera::JumpTo(Vec3 kToPosition, bool bSnap) {
  // Following has to end first, or the next lateFrame would put LookAt back on the followed
  // object.
  EndFollow();
  LookAt = kToPosition;
  if (bSnap && _target) _target->setWorldPosition(kToPosition);
}

void RD_Camera::AddToPosition(float fDX, float fDY, float fDZ) { _moveVector += Vec3{fDX, fDY, fDZ}; }

void RD_Camera::ResetToInitialValues(bool bIncludePosition, bool bSnap) {
  if (bIncludePosition) LookAt = _initialLookAt;
  Distance = _initialDistance;
  Rotation = _initialRotation;
  Tilt = _initialTilt;
  // Without the snap only the targets change, and _ease brings the view back over the next frames.
  if (!bSnap) return;
  _currDistance = Distance;
  _currRotation = Rotation;
  _currTilt = Tilt;
  if (_target) _target->setWorldPosition(LookAt);
}

// ---- Each frame

void RD_Camera::lateFrame() {
  if (_targetRenderer) _targetRenderer->enable(ShowDebugCameraTarget);
  const GameMain* kGameMain = GameMain::Instance();
  const bool bRests = !_target || m_bFreeCamareMode || (kGameMain && !kGameMain->GameInit());
  const Vec3 kMove = std::exchange(_moveVector, {});  // what was asked for while the rig rests is not kept
  if (bRests) return;

  if (_followTarget) {
    LookAt = _followTarget->worldPosition();
  } else {
    // Turned by Rotation alone and not by Tilt, so that a step forward runs level however steeply
    // the camera looks down.
    LookAt += fromAngles({0, Rotation, 0}) * Vec3{kMove.x, 0, kMove.z};
    LookAt.y = GetHeightAt(LookAt.x, LookAt.z);
  }
  // This does not add up over the frames, since both branches above have just set LookAt.y afresh.
  LookAt.y += LookAtHeightOffset;
  _clamp();
  _ease(frameTime());
  m_kNode_AudioListener->setWorldPosition({LookAt.x, RD_Helper::GetTerrainHeight(LookAt.x, LookAt.z), LookAt.z});
  m_kNode_AudioListener->setWorldRotation(fromAngles({0, _currRotation, 0}));
  world().shadowDistance = _currDistance + SHADOWS_BEYOND;
  if (_followTarget && FollowBehind) _turnBehindTarget();
  if (_followTarget && TargetVisbilityViaPhysics) _keepTargetVisible();
  UpdateCamera();
}

void RD_Camera::_clamp() {
  Tilt = clamp(Tilt, MinTilt, MaxTilt);
  Distance = clamp(Distance, MinDistance, MaxDistance);
  LookAt = {clamp(LookAt.x, MinBounds.x, MaxBounds.x), clamp(LookAt.y, MinBounds.y, MaxBounds.y),
            clamp(LookAt.z, MinBounds.z, MaxBounds.z)};
}

void RD_Camera::_ease(float fFrameTime) {
  // The part of the remaining way done in this frame. At 0.02 seconds and a dampening of 5 it is
  // 0.1, so a distance of 16 on its way to 26 becomes 17. Without smoothing the part is 1 and the
  // target is reached at once.
  const auto Part = [&](float fDampening) { return Smoothing ? fFrameTime * fDampening : 1; };
  _currRotation = mixAngle(_currRotation, Rotation, Part(RotationDampening));
  _currDistance = mix(_currDistance, Distance, Part(ZoomDampening));
  _currTilt = mixAngle(_currTilt, Tilt, Part(TiltDampening));
  _target->setWorldPosition(mix(_target->worldPosition(), LookAt, Part(MoveDampening)));
}

void RD_Camera::_turnBehindTarget() {
  const Vec3 kBack = -_followTarget->forwardAxis();
  const float fSign = kBack.x > 0 ? 1 : -1;
  // For a target facing +x, kBack is -x, the sign -1 and the angle 90, which gives 180 - 90 = 90:
  // the camera looks along +x from behind. Setting both values leaves nothing to ease.
  Rotation = _currRotation = 180 + fSign * angleBetween(Vec3{0, 0, 1}, kBack) + FollowRotationOffset;
}

void RD_Camera::_keepTargetVisible() {
  const Vec3 kMarker = _target->worldPosition(), kToFollowed = _followTarget->worldPosition() - kMarker;
  // While the marker is still a unit or more away on the level, it is catching up, and a sweep
  // from it would say little about the target.
  if (kToFollowed.x * kToFollowed.x + kToFollowed.z * kToFollowed.z >= 1) return;
  const Vec3 kToCamera = normalised(object().worldPosition() - kMarker);
  const auto kBlocked =
    single<Physics>().sweep(kMarker, CameraRadius, kToCamera, Distance, ~TargetVisibilityIgnoreLayerMask);
  // Something hit 6 units out puts the camera at 5.9. Only the present value changes; Distance
  // stays, so _ease draws the camera out again once the way is free.
  if (kBlocked) _currDistance = *kBlocked - 0.1f;
}

void RD_Camera::UpdateCamera() {
  const Quat kRotation = fromAngles({_currTilt, _currRotation, 0});
  Vec3 kPosition = _target->worldPosition() + kRotation * Vec3{0, 0, -_currDistance};
  // Moving a flat camera back does not make things smaller, so the distance sets its half height
  // instead.
  if (Camera* kMainCamera = mainCamera(); kMainCamera && kMainCamera->flat) kMainCamera->halfHeight = _currDistance;
  kPosition.y = std::max(kPosition.y, GetHeightAt(kPosition.x, kPosition.z) + ABOVE_GROUND);
  object().setWorldRotation(kRotation);
  object().setWorldPosition(kPosition);
}

float RD_Camera::GetHeightAt(float fX, float fZ) const {
  if (GetTerrainHeight) return GetTerrainHeight(fX, fZ);
  if (!TerrainHeightViaPhysics) return 0;
  // From the top of the bounds to one unit below their bottom: with the default bounds, from 100
  // down over 201 units. Ground outside that stretch is not found and counts as height 0.
  const auto kHit =
    single<Physics>().ray({fX, MaxBounds.y, fZ}, {0, -1, 0}, MaxBounds.y - MinBounds.y + 1, TerrainPhysicsLayerMask);
  return kHit ? kHit->point.y : 0;
}

// ---- The frozen view

void RD_Camera::StartFrozenView() {
  if (m_bFrozen || !m_kCameraRenderTexture) return;
  m_bFrozen = true;
  // From here the camera still draws its normal layers, but into the picture; _onDrawn does the
  // rest after that drawing.
  m_kCameraComponent->target = m_kCameraRenderTexture;
}

// Before the interface is drawn, so that no frame is empty.
void RD_Camera::_onDrawn() {
  // This runs after each drawing; only a target that is still set marks the one to freeze.
  if (!m_kCameraComponent->target) return;
  if (m_kCameraRTMaterial) drawOver(*m_kCameraComponent->target, *m_kCameraRTMaterial);
  m_kCameraComponent->target = nullptr;
  EnableRendering(false);
  m_kCameraDisableRenderBackGround->object().switchTo(true);
}

void RD_Camera::EndFrozenView() {
  if (!m_bFrozen) return;
  m_bFrozen = false;
  EnableRendering(true);
  m_kCameraDisableRenderBackGround->object().switchTo(false);
}

void RD_Camera::EnableRendering(bool bEnable) {
  // Also calls off a freeze that has not been drawn yet: _onDrawn then finds no target and leaves
  // the layers alone.
  if (bEnable) m_kCameraComponent->target = nullptr;
  m_kCameraComponent->layers = bEnable ? m_kCameraEnableRenderCullingMask : m_kCameraDisableRenderCullingMask;
}
