/*
 * Drives an animation's phase from the process clock and builds an owner's map of animations by
 * name. Init must run before UpdateTimeLine, which uses the inverse length computed there.
 */
#include "presentation/animation/animation_base.h"

#include "core/helpers/math_helper.h"
#include "core/shared/time_manager.h"
#include "platform/ground/description/class_registration.h"
#include "presentation/complaints.h"

using namespace platform;

PLATFORM_CLASS(RD_AnimationBase)

namespace {
constexpr float NOT_STARTED = 0.001f;  // process times up to this
}

// A length of 2 seconds gives 0.5, so 0.1 seconds at speed 1 add 0.05 to the phase.
void RD_AnimationBase::Init(SceneObject&) { m_fInvLifeTime = m_fAnimationLength > 0 ? 1 / m_fAnimationLength : 0; }

void RD_AnimationBase::ResetAnimationState() {
  m_fPhase = 0;
  m_fLastPlayTime = 0;
  m_fPlaySpeed = 0;
}

void RD_AnimationBase::Play(const RD_AnimationPlayConfig& kConfig) {
  if (!UT_Math::IsEqual(m_fPlaySpeed, kConfig.m_fPlaySpeed)) _changePlaySpeed(kConfig.m_fPlaySpeed);
}

void RD_AnimationBase::SetPhase(float) { RD_Helper::RefuseAuthoring(); }

float RD_AnimationBase::UpdateTimeLine() {
  const double fNow = UT_TimeManager::ProcessTime();
  const double fBefore = std::exchange(m_fLastPlayTime, fNow);
  // The first call after a reset only notes the time; otherwise the whole clock value would count
  // as elapsed.
  if (fBefore <= NOT_STARTED) {
    m_fPhase = 0;
    return 0;
  }
  const float fDelta = fNow - fBefore;
  m_fPhase = m_fAnimationLength > 0 ? m_fPhase + fDelta * m_fPlaySpeed * m_fInvLifeTime : 1;
  return fDelta;
}

void RD_AnimationMap::_add(RD_AnimationBase& kAnimation, SceneObject& kOwner, std::string_view kComplaint) {
  // Checked before Init, so a duplicate is never initialised.
  if (Find(kAnimation.m_eAnimationName))
    return RD_Helper::LogErrorOnce(kComplaint, enumText(kAnimation.m_eAnimationName));
  kAnimation.Init(kOwner);
  m_kEntries.emplace_back(kAnimation.m_eAnimationName, &kAnimation);
}
