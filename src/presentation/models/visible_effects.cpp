/*
 * Two effects for a model's component list: one attaches a pooled effect through the visible, the
 * other switches nodes on and off and needs no visible.
 */
#include "presentation/models/visible_effects.h"

#include "platform/ground/description/class_registration.h"
#include "presentation/models/visible.h"

using namespace platform;

PLATFORM_CLASS(RD_VisibleEffectBase)
PLATFORM_CLASS(RD_VisibleEffect_PlayGfxOnce)
PLATFORM_CLASS(RD_VisibleEffect_ShowAndHideNode)

void RD_VisibleEffect_PlayGfxOnce::StartEffect(RD_VisibleBase* kVisibleData) {
  if (!kVisibleData) return;
  // The id can be dropped, because the life time of 1 makes the registry end the effect by itself.
  kVisibleData->AttachGfx({.m_kGfxResName = m_kGfxResName,
                           .m_fGfxLifeTime = 1,
                           .m_eGfxAnimationName = AnimationName::GFX_1,
                           .m_kTranslate = m_kGfxTranslate,
                           .m_fScale = m_fGfxScale});
}

void RD_VisibleEffect_ShowAndHideNode::StartEffect(RD_VisibleBase*) {
  for (SceneObject* kNode : m_kShowNodes)
    if (kNode) kNode->switchTo(true);
  for (SceneObject* kNode : m_kHideNodes)
    if (kNode) kNode->switchTo(false);
}
