/*
 * Turns the effect's time into a phase and poses the layer's object by its curves. Init measures
 * the window and remembers the authored pose, Active clears the repeat count, Play sets phase and
 * pose at each step, and Deactive restores the pose. Init has to come before Active, which works
 * out the number of repeats from the length measured there.
 */
#include "presentation/effects/gfx_layer.h"

#include "platform/ground/description/class_registration.h"
#include "platform/picture/camera.h"
#include "presentation/animation/animation_curves.h"
#include "presentation/complaints.h"

using namespace platform;

PLATFORM_CLASS(RD_GfxLayerBase)

namespace {

constexpr float SHORTEST_WINDOW = 0.0001f;
constexpr float LOOP_SLACK = 0.01f;  // so that rounding never costs the last repeat

const Curve* IfItCounts(const Curve& kCurve) { return kCurve.size() >= 2 ? &kCurve : nullptr; }
RD_AxisCurves AxesOf(const Curve& kX, const Curve& kY, const Curve& kZ) {
  return {IfItCounts(kX), IfItCounts(kY), IfItCounts(kZ)};
}

}  // namespace

void RD_GfxLayerBase::Init() {
  m_fLifeTime = m_fEndTime - m_fStarTime;
  // A window that was too short from the first Init leaves no pose and an inverse of 0, so the
  // phase stays 0 and Play returns true without moving anything.
  if (m_fLifeTime < SHORTEST_WINDOW) return RD_Helper::LogErrorOnce("特效层时间配置错误", object().name);
  m_fInvLifeTime = 1 / m_fLifeTime;
  m_kInitPose = object().pose();
}

void RD_GfxLayerBase::Active(float fAnimationLength) {
  m_bIsActive = true;
  m_fPhase = 0;
  m_fLastPlayTime = 0;
  m_iLoopedCount = 0;
  // An animation of 3 s with a window of 1 s gives 3 / 0.99 = 3.03, cut to 3. The test against the
  // slack keeps the divisor above zero.
  m_iMaxLoopCount = m_bLoop && m_fLifeTime > LOOP_SLACK ? cut<int>(fAnimationLength / (m_fLifeTime - LOOP_SLACK)) : 0;
}

void RD_GfxLayerBase::Deactive() {
  if (m_kInitPose) object().setPose(*m_kInitPose);
  m_bIsActive = false;
}

bool RD_GfxLayerBase::Play(float fTime, bool) {
  m_fLastPlayTime = fTime;
  if (!_updatePhase(fTime)) return false;
  if (!m_kInitPose) return true;
  if (m_bForceFaceCamera) _faceCamera();
  if (m_bTranslateEnabled) object().setPosition(_position());
  if (m_bRotationEnabled) object().setRotation(_rotation());
  if (m_bScaleEnabled) _updateScale();
  return true;
}

bool RD_GfxLayerBase::_updatePhase(float fTime) {
  // With a window from 1 to 3, time 4 gives 1.5: the repeat is counted and this step shows phase
  // 0. At time 4.1 it is 1.55 - 1 = 0.55.
  const float fPhase = (fTime - m_fStarTime) * m_fInvLifeTime - static_cast<float>(m_iLoopedCount);
  m_fPhase = clamp01(fPhase);
  if (fPhase < 0) return false;
  if (fPhase <= 1) return true;
  if (m_iLoopedCount >= m_iMaxLoopCount) return false;
  m_fPhase = 0;
  ++m_iLoopedCount;
  return true;
}

float RD_GfxLayerBase::_valueOf(const Curve& kCurve, float fWithoutCurve) const {
  return IfItCounts(kCurve) ? kCurve.at(m_fPhase) : fWithoutCurve;
}

void RD_GfxLayerBase::_faceCamera() {
  const Camera* kCamera = mainCamera();
  if (!kCamera) return;
  const Vec3 kToCamera = kCamera->object().worldPosition() - object().worldPosition();
  object().face(normalised(Vec3{kToCamera.x, 0, kToCamera.z}));
}

Vec3 RD_GfxLayerBase::_position() const {
  const auto kAxes = AxesOf(m_kTranslateAnimCurve_PosX, m_kTranslateAnimCurve_PosY, m_kTranslateAnimCurve_PosZ);
  return m_kInitPose->position + kAxes.At(m_fPhase, 0);
}

Quat RD_GfxLayerBase::_rotation() const {
  // Play has called _faceCamera just before, so the y curve turns the object from there, and the
  // authored rotation plays no part.
  if (m_bForceFaceCamera) return object().rotation() * fromAngles({0, _valueOf(m_kRotAnimCurve_RotY, 0), 0});
  const auto kAxes = AxesOf(m_kRotAnimCurve_RotX, m_kRotAnimCurve_RotY, m_kRotAnimCurve_RotZ);
  return fromAngles(kAxes.At(m_fPhase, 0)) * m_kInitPose->rotation;
}

void RD_GfxLayerBase::_updateScale() {
  const auto kAxes = AxesOf(m_kScaleAnimCurve_ScaleX, m_kScaleAnimCurve_ScaleY, m_kScaleAnimCurve_ScaleZ);
  if (!m_bUniformScale) object().setScale(m_kInitPose->scale * kAxes.At(m_fPhase, 1));
  else if (kAxes.m_kX) object().setScale(m_kInitPose->scale * kAxes.m_kX->at(m_fPhase));
}
