/*
 * Drives the current animation of a visible and of the tree of sub-visibles below it.
 * PlayAnimation switches the current name and resets poses. UpdateRender then plays that animation
 * again on each call, with the shared m_kAnimationPlayConfig, and moves the tint pulse on.
 */
#include "presentation/models/visible.h"

#include "core/debug/debug.h"
#include "platform/ground/description/class_registration.h"
#include "presentation/complaints.h"

using namespace platform;

PLATFORM_CLASS(RD_VisibleBase)

void RD_VisibleBase::Init() {
  // Callbacks of the previous use are dropped here, which is why an owner sets its own only after
  // Init.
  m_kBeginPlayAnimCallBack = nullptr;
  m_kAnimTranslateCallBack = nullptr;
  m_kAnimScaleCallBack = nullptr;
  m_kAnimRotationCallBack = nullptr;
  m_kAnimationPlayConfig.ReUse();
  if (!m_kSkeletonRender) m_kSkeletonRender = object().find<SpriteSequence>();
  if (m_kTint3DMesh && !_initTint()) return RD_Helper::LogErrorOnce("Can't Init Tint Color ", object().name);
  for (RD_VisibleBase* kSub : m_kSubVisibleDataList)
    if (kSub) kSub->Init();
}

bool RD_VisibleBase::_initTint() {
  // The tint data outlives a repeated Init, so the original material is taken and cloned just
  // once. Reading it again during a pulse would take the clone for the original.
  if (!m_kTintColorData) {
    const std::vector<MaterialRef>& kMaterials = m_kTint3DMesh->materials;
    if (kMaterials.empty() || !kMaterials[0]) return false;
    m_kTintColorData.emplace().Init(*m_kTint3DMesh, kMaterials[0]);
  }
  m_kTintColorData->ReUse();
  return true;
}

void RD_VisibleBase::PlayAnimation(AnimationName eAnimationName, bool bForce) {
  if (bForce || eAnimationName != m_eCurrentPlayAnimationName) {
    if (m_kSkeletonRender) m_kSkeletonRender->toRestPose();
    _changeAnimation(eAnimationName);
  }
  RD_AnimationBase* kCurrent = GetCurrentAnimation();
  if (!kCurrent) return GS_Debug::LogWarning("Can't Find Animation ", enumText(eAnimationName));
  kCurrent->Play(m_kAnimationPlayConfig);
  for (RD_VisibleBase* kSub : m_kSubVisibleDataList)
    if (kSub && kSub->HaveAnimation(eAnimationName)) kSub->PlayAnimation(eAnimationName, bForce);
}

void RD_VisibleBase::_changeAnimation(AnimationName eTarget) {
  // Must run before the name changes, because GetCurrentAnimation looks the old animation up by
  // it.
  if (RD_AnimationBase* kCurrent = GetCurrentAnimation()) kCurrent->ClearAnimationGfxWhenEnd();
  RD_AnimationBase* kTarget = GetAnimation(eTarget);
  // An unknown target leaves the old name in place, so PlayAnimation goes on with the old
  // animation.
  if (!kTarget) return;
  m_eCurrentPlayAnimationName = eTarget;
  kTarget->ResetAnimationState();
  if (m_kBeginPlayAnimCallBack) m_kBeginPlayAnimCallBack(eTarget);
}

void RD_VisibleBase::UpdateRender() {
  if (m_kTintColorData) m_kTintColorData->Update();
  if (RD_AnimationBase* kCurrent = GetCurrentAnimation()) kCurrent->Play(m_kAnimationPlayConfig);
  for (RD_VisibleBase* kSub : m_kSubVisibleDataList)
    if (kSub) kSub->UpdateRender();
}

void RD_VisibleBase::Flip2DMode(bool bFlip) {
  if (m_kSkeletonRender) m_kSkeletonRender->mirrored = bFlip;
  for (RD_VisibleBase* kSub : m_kSubVisibleDataList)
    if (kSub) kSub->Flip2DMode(bFlip);
}
