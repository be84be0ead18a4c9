/*
 * Fires effects and sounds at set moments of an animation and moves bound effects afterwards. The
 * owner calls Update with the current time; m_bIsTrigger keeps an event from firing twice, and the
 * owner clears it to arm the event again. A fired effect is known only by its id in the registry,
 * through which its pose, speed and removal go.
 */
#include "presentation/animation/animation_events.h"

#include "core/shared/shared_rules.h"
#include "platform/ground/basics/random.h"
#include "platform/ground/description/class_registration.h"
#include "presentation/effects/gfx.h"
#include "presentation/models/visible_animator.h"

using namespace platform;

PLATFORM_CLASS(RD_Animation_Event_Base)
PLATFORM_CLASS(RD_Animation_Event_AttachGFX)
PLATFORM_CLASS(RD_Animation_Event_AttachAudio)

namespace {
constexpr float OPEN_WINDOW = 0.001f;  // lengths up to this
constexpr float SHORT_WINDOW = 0.1f;   // up to this, the effect lives as long as the animation
}  // namespace

void RD_Animation_Event_AttachGFX::Update(float fTime, float fAnimationLength, RD_Visible_Animator& kVisible) {
  // The start itself is outside the window: with start 0.5 and length 0.4 it fires after 0.5 and
  // up to 0.9, and at 0.6 the phase is 0.25. An open window has phase 1 throughout, which also
  // avoids dividing by a length of 0.
  const bool bOpen = m_fTriggerLength <= OPEN_WINDOW;
  if (fTime <= m_fTriggerStartTime || (!bOpen && fTime > m_fTriggerStartTime + m_fTriggerLength)) return;

  const float fPhase = bOpen ? 1 : (fTime - m_fTriggerStartTime) / m_fTriggerLength;
  const Vec3 kPosition = m_kCurves.m_kPosition.At(fPhase, 0);
  const Quat kRotation = fromAngles(m_kCurves.m_kRotation.At(fPhase, 0));
  const float fScale = m_kCurves.m_kScaleUniform ? m_kCurves.m_kScaleUniform->at(fPhase) : 1;

  if (!m_bIsTrigger) {
    m_kAttachedConfig.m_fGfxLifeTime = m_fTriggerLength > SHORT_WINDOW ? m_fTriggerLength : fAnimationLength;
    m_kAttachedConfig.m_kTranslate = kPosition;
    m_kAttachedConfig.m_kRotate = kRotation;
    m_kAttachedConfig.m_fScale = fScale;
    m_iGfxID = kVisible.AttachGfx(m_kAttachedConfig);
    m_bIsTrigger = true;
    return;
  }
  // After firing, only bound effects follow the curves; others keep the pose they were attached
  // with.
  if (!m_kAttachedConfig.HaveAttachMode(RD_Helper::AM_BIND)) return;
  const auto* kFired = _firedGfx();
  if (kFired && kFired->m_kGfx) kFired->m_kGfx->object().setPose({kPosition, kRotation, {fScale, fScale, fScale}});
}

RD_GfxManager::RD_GFXRegisterData* RD_Animation_Event_AttachGFX::_firedGfx() const {
  return m_bIsTrigger ? RD_GfxManager::Instance()->FindGfxRegisterData(m_iGfxID) : nullptr;
}

void RD_Animation_Event_AttachGFX::SetPlaySpeed(float fAnimationSpeed) {
  // Scales the configured speed, not the current one, so repeated calls do not add up.
  if (auto* kFired = _firedGfx()) kFired->m_fPlaySpeed = m_kAttachedConfig.m_fPlaySpeed * fAnimationSpeed;
}

void RD_Animation_Event_AttachGFX::RemoveGfx() {
  // The flag stays set, so an owner who arms the event again must call this before clearing it.
  if (m_bIsTrigger) RD_GfxManager::Instance()->UnRegisterGfx(m_iGfxID);
}

// The draw must not use the rules' generator: what is on screen would change the course of a battle.
void RD_Animation_Event_AttachAudio::Update(float fTime, RD_Visible_Animator& kVisible) {
  if (m_bIsTrigger || fTime < m_fTriggerStartTime || m_kAudioResNameList.empty()) return;
  const std::string& kName = m_kAudioResNameList[lookRandom().whole(0, static_cast<int>(m_kAudioResNameList.size()))];
  // Leaving before the flag is set keeps the event armed, so the next Update draws again.
  if (kName.empty() || kName == LC_Helper::INVALID_STRING) return;
  kVisible.AttachSound(m_eAudioChannelType, kName, m_fVolume, m_iLoopCount, m_iMaxPlayingCount);
  m_bIsTrigger = true;
}
