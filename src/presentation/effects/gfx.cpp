/*
 * Plays an effect whose layers each have a window on one common timeline; an animation is a
 * stretch of that timeline. PlayAnimation is called again and again: a new name resets the
 * animation, which picks the layers that take part, and each call then moves those layers to the
 * present time. Active has to come first, as PlayAnimation does nothing in another state, and
 * Deactive stops the layers.
 */
#include "presentation/effects/gfx.h"

#include "core/debug/debug.h"
#include "platform/ground/description/class_registration.h"

#include <algorithm>

using namespace platform;

PLATFORM_CLASS(RD_Animation_GfxControl)
PLATFORM_CLASS(RD_Gfx)

// ---- Its animations

void RD_Animation_GfxControl::Init(SceneObject& kModelTransform) {
  RD_AnimationBase::Init(kModelTransform);
  m_kGfxComponent = kModelTransform.find<RD_Gfx>();
  // Without the effect component there are no layers to drive, and Play returns at once.
  if (!m_kGfxComponent) return RD_Helper::LogErrorOnce("Can't Init Animation");
  ResetAnimationState();
}

void RD_Animation_GfxControl::ResetAnimationState() {
  RD_AnimationBase::ResetAnimationState();
  for (RD_Animation_Event_AttachAudio& kEvent : m_kAudioEventList) kEvent.m_bIsTrigger = false;
  if (!m_kGfxComponent) return;
  const float fEndTime = m_fAnimationStartTime + m_fAnimationLength;
  for (RD_GfxLayerBase* kLayer : m_kGfxComponent->m_kGfxLayers) {
    if (!kLayer) continue;
    // Layers outside the animation's stretch are hidden and stopped here, so Play can go by
    // m_bIsActive alone.
    const bool bPlays = RD_Gfx::IsLayerInTimeDuring(*kLayer, m_fAnimationStartTime, fEndTime);
    kLayer->SetVisible(bPlays);
    if (bPlays) kLayer->Active(m_fAnimationLength);
    else kLayer->Deactive();
  }
}

void RD_Animation_GfxControl::Play(const RD_AnimationPlayConfig& kConfig) {
  if (!m_kGfxComponent) return;
  RD_AnimationBase::Play(kConfig);
  UpdateTimeLine();
  // A loop starts over with a full reset, which also lets its sound events trigger again. The
  // phase is read once more afterwards: if it is still at the end, it is held at 1 and the layers
  // are told so.
  if (m_fPhase >= 1 && kConfig.m_bPlayLoop) ResetAnimationState();
  const bool bEnded = m_fPhase >= 1;
  if (bEnded) m_fPhase = 1;

  // From a part of the animation to a time of the effect: with start 2, length 4 and phase 0.5 the
  // layers get 4.
  const float fTime = m_fPhase * m_fAnimationLength + m_fAnimationStartTime;
  for (RD_GfxLayerBase* kLayer : m_kGfxComponent->m_kGfxLayers)
    if (kLayer && kLayer->m_bIsActive) kLayer->Play(fTime, bEnded);
}

// ---- The effect

void RD_Gfx::Init() {
  for (RD_GfxLayerBase* kLayer : m_kGfxLayers) {
    if (!kLayer) continue;
    kLayer->SetVisible(true);
    kLayer->Init();
  }
  m_kAnimationMap.Fill(m_kAnimationList, object(), "Gfx Have Duplicate Animation ");
  m_kAnimationPlayConfig.ReUse();
}

void RD_Gfx::Active() {
  if (m_eGfxState == GS_ACTIVE) return GS_Debug::LogWarning("重复激活特效 ", object().name);
  m_eGfxState = GS_ACTIVE;
  // Forgetting the name makes the next PlayAnimation reset its animation, even if it is the one
  // that ran last.
  m_eCurrentAnimationName = AnimationName::NONE;
}

void RD_Gfx::Deactive() {
  if (m_eGfxState != GS_ACTIVE) return GS_Debug::LogWarning("重复关闭特效 ", object().name);
  m_eGfxState = GS_INACTIVE;
  for (RD_GfxLayerBase* kLayer : m_kGfxLayers)
    if (kLayer) kLayer->Deactive();
}

void RD_Gfx::PlayAnimation(AnimationName eAnimationName, bool) {
  RD_AnimationBase* kAnimation = GetAnimation(eAnimationName);
  if (m_eGfxState != GS_ACTIVE || !kAnimation) return;
  // The same name goes on where it was; resetting it at each call would hold it at its beginning.
  if (eAnimationName != m_eCurrentAnimationName) {
    m_eCurrentAnimationName = eAnimationName;
    kAnimation->ResetAnimationState();
  }
  kAnimation->Play(m_kAnimationPlayConfig);
}

void RD_Gfx::SetLinkDummyTransformData(std::span<const Vec3> kPositions) {
  if (kPositions.empty()) return;
  // Dummies beyond the last position share it: with two positions, the third and fourth dummy go
  // to the second. The empty list is turned away above because size() - 1 would wrap around.
  for (size_t i = 0; i < m_kLinkDummys.size(); ++i)
    if (m_kLinkDummys[i]) m_kLinkDummys[i]->setWorldPosition(kPositions[std::min(i, kPositions.size() - 1)]);
}

void RD_Gfx::SetLinkDummyTransformData(std::string_view kDummyNodeName, Vec3 kPosition) {
  // Only the first dummy of that name moves; an unknown name changes nothing.
  for (SceneObject* kDummy : m_kLinkDummys)
    if (kDummy && kDummy->name == kDummyNodeName) return kDummy->setWorldPosition(kPosition);
}

// Windows that only touch do not meet.
bool RD_Gfx::IsLayerInTimeDuring(const RD_GfxLayerBase& kLayer, float fDuringStart, float fDuringEnd) {
  const auto Reaches = [](float fStart, float fEnd, float fOtherStart, float fOtherEnd) {
    return (fStart >= fOtherStart && fStart < fOtherEnd) || (fEnd > fOtherStart && fEnd <= fOtherEnd);
  };
  // Asked both ways round, because one window may lie inside the other. For 0 to 10 against a
  // layer from 3 to 5 the first question says no and the second yes. For 0 to 3 against 3 to 5
  // both say no.
  return Reaches(fDuringStart, fDuringEnd, kLayer.m_fStarTime, kLayer.m_fEndTime) ||
         Reaches(kLayer.m_fStarTime, kLayer.m_fEndTime, fDuringStart, fDuringEnd);
}

void RD_Gfx::AddAnimation(const RD_AnimationBase&) { RD_Helper::RefuseAuthoring(); }
void RD_Gfx::RemoveAnimation(AnimationName) { RD_Helper::RefuseAuthoring(); }
void RD_Gfx::SnapShot(float) { RD_Helper::RefuseAuthoring(); }

std::vector<RD_GfxLayerBase*> RD_Gfx::GetAnimationActiveLayers(AnimationName) const {
  // The caller gets an empty list, whatever layers the animation has.
  RD_Helper::RefuseAuthoring();
  return {};
}
