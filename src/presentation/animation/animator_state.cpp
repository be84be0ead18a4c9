/*
 * Plays one clip of a visible and applies curves and events at the matching phase. Init finds the
 * visible and its player, and each Play then moves the phase on, closes a finished round, starts
 * or shows the clip, and hands the curve values to the visible before the events run. If no player
 * is found, Play does nothing. The private steps use the visible without checking it, so they rely
 * on Init having succeeded.
 */
#include "presentation/animation/animator_state.h"

#include "core/helpers/math_helper.h"
#include "platform/ground/description/class_registration.h"
#include "platform/motion/clip_set.h"
#include "presentation/models/visible_animator.h"

#include <cmath>

using namespace platform;

PLATFORM_CLASS(RD_Animation_AnimatorState)

namespace {
bool IsNearZero(Vec3 kValue) { return UT_Math::IsPostionEqual(kValue, {}); }
}  // namespace

void RD_Animation_AnimatorState::Init(SceneObject& kModelTransform) {
  RD_AnimationBase::Init(kModelTransform);
  m_kVisibleComponent = kModelTransform.find<RD_Visible_Animator>();
  m_kAnimatorComponent = m_kVisibleComponent ? m_kVisibleComponent->AnimatorComponent() : nullptr;
  if (!m_kAnimatorComponent) return RD_Helper::LogErrorOnce("Can't Init Animation");

  const ClipSetRef& kClips = m_kAnimatorComponent->clips;
  // A missing clip is only reported; the curves and events are still set up and run without it.
  if (!m_kStateName.empty() && (!kClips || kClips->find(m_kStateName) < 0))
    RD_Helper::LogErrorOnce("Can't Find Clip ", m_kStateName + " of " + kModelTransform.name);

  m_kCurves.Sort(m_kAnimationDataList_1D);
  for (RD_Animation_Event_AttachGFX& kEvent : m_kGfxEventList) kEvent.Init();
  ResetAnimationState();
}

void RD_Animation_AnimatorState::ResetAnimationState() {
  RD_AnimationBase::ResetAnimationState();
  m_bClipStarted = false;
  // A player is only set when the visible was found, so this one check covers both for
  // _beginRound.
  if (m_kAnimatorComponent) _beginRound();
}

// Undoes what the last round left: the local transform goes back and the events are armed. Effects
// are removed before their flag is cleared, because RemoveGfx does nothing once it is off.
void RD_Animation_AnimatorState::_beginRound() {
  RD_Helper::ResetTransformLocal(m_kVisibleComponent->object());
  for (RD_Animation_Event_AttachGFX& kEvent : m_kGfxEventList) {
    kEvent.RemoveGfx();
    kEvent.m_bIsTrigger = false;
  }
  for (RD_Animation_Event_AttachAudio& kEvent : m_kAudioEventList) kEvent.m_bIsTrigger = false;
}

// The events stay marked as fired, so a removed effect does not come back before the next round.
void RD_Animation_AnimatorState::ClearAnimationGfxWhenEnd() {
  for (RD_Animation_Event_AttachGFX& kEvent : m_kGfxEventList)
    if (kEvent.m_bClearWhenAnimationEnd) kEvent.RemoveGfx();
}

void RD_Animation_AnimatorState::_changePlaySpeed(float fPlaySpeed) {
  RD_AnimationBase::_changePlaySpeed(fPlaySpeed);
  m_kAnimatorComponent->speed = fPlaySpeed;
  for (RD_Animation_Event_AttachGFX& kEvent : m_kGfxEventList) kEvent.SetPlaySpeed(fPlaySpeed);
}

void RD_Animation_AnimatorState::Play(const RD_AnimationPlayConfig& kConfig) {
  if (!m_kAnimatorComponent) return;
  RD_AnimationBase::Play(kConfig);
  UpdateTimeLine();
  // The round has to end before anything reads the phase. _beginRound also resets the transform,
  // which would wipe out a scale set by the curves if it came later.
  if (m_fPhase >= 1) _endRound(kConfig.m_bPlayLoop);
  _playClip(kConfig.m_bPlayLoop);

  if (m_kCurves.m_kPosition.Any()) _updateTranslate();
  // Without this check an animation that has no scale curves would still overwrite the visible's
  // scale.
  if (m_kCurves.m_kScaleUniform || m_kCurves.m_kScale.Any()) _updateScale();
  if (m_kCurves.m_kRotation.Any()) _updateRotation();
  _updateParameters();
  _updateEvents();
}

// The clip has gone round by itself; the phase keeps what is over, and so stays in step with it.
void RD_Animation_AnimatorState::_endRound(bool bLoop) {
  // Without a loop the phase stays at 1, so the curves hold their last values. A length of 0 has
  // no rounds to repeat and ends the same way.
  if (!bLoop || m_fAnimationLength <= 0) {
    m_fPhase = 1;
    return;
  }
  // 1.25 becomes 0.25, and 2.5 becomes 0.5: rounds skipped between two calls are dropped, not made
  // up for.
  m_fPhase = std::fmod(m_fPhase, 1.0f);
  _beginRound();
}

void RD_Animation_AnimatorState::_playClip(bool bLoop) {
  ClipPlayer& kPlayer = *m_kAnimatorComponent;
  // Only the first call after a reset restarts the clip; doing so on every Play would throw it
  // back to its beginning each time.
  if (m_bClipStarted) return kPlayer.show(m_kStateName);
  m_bClipStarted = true;
  kPlayer.speed = m_fPlaySpeed;
  if (bLoop) kPlayer.restart(m_kStateName, bLoop);
  else kPlayer.restart(m_kStateName);
}

// ---- Curves

void RD_Animation_AnimatorState::_updateTranslate() {
  const Vec3 kOffset = m_kCurves.m_kPosition.At(m_fPhase, 0);
  const auto& kCallBack = m_kVisibleComponent->m_kAnimTranslateCallBack;
  if (kCallBack && !IsNearZero(kOffset)) kCallBack(kOffset, m_fPhase);
}

void RD_Animation_AnimatorState::_updateScale() {
  const Curve* kUniform = m_kCurves.m_kScaleUniform;
  // A uniform curve takes the place of the separate axis curves. The base scale multiplies only
  // axes that have a curve: with base 1.5, a value of 2 on x gives 3.
  const RD_AxisCurves kAxes = kUniform ? RD_AxisCurves{kUniform, kUniform, kUniform} : m_kCurves.m_kScale;
  const float fBaseScale = m_kVisibleComponent->m_fBaseScale;
  Vec3 kScale = kAxes.At(m_fPhase, 1);
  if (kAxes.m_kX) kScale.x *= fBaseScale;
  if (kAxes.m_kY) kScale.y *= fBaseScale;
  if (kAxes.m_kZ) kScale.z *= fBaseScale;
  // A scale of nearly zero on all axes is not applied, and the visible keeps the one it had.
  if (IsNearZero(kScale)) return;
  if (const auto& kCallBack = m_kVisibleComponent->m_kAnimScaleCallBack) kCallBack(kScale);
  else m_kVisibleComponent->object().setScale(kScale);
}

void RD_Animation_AnimatorState::_updateRotation() {
  const Vec3 kAngles = m_kCurves.m_kRotation.At(m_fPhase, 0);
  const auto& kCallBack = m_kVisibleComponent->m_kAnimRotationCallBack;
  if (kCallBack && !IsNearZero(kAngles)) kCallBack(kAngles);
}

void RD_Animation_AnimatorState::_updateParameters() {
  for (const auto& [kName, kCurve] : m_kCurves.m_kParameters)
    m_kVisibleComponent->SetParameter_Float(kName, kCurve->at(m_fPhase));
}

void RD_Animation_AnimatorState::_updateEvents() {
  // Events count in seconds, so the phase is turned back into time: 0.5 of a 2 second animation is
  // 1 second.
  const float fTime = m_fPhase * m_fAnimationLength;
  for (RD_Animation_Event_AttachGFX& kEvent : m_kGfxEventList)
    kEvent.Update(fTime, m_fAnimationLength, *m_kVisibleComponent);
  for (RD_Animation_Event_AttachAudio& kEvent : m_kAudioEventList) kEvent.Update(fTime, *m_kVisibleComponent);
}
