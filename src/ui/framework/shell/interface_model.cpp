#include "ui/framework/shell/interface_model.h"

#include "platform/ground/description/class_registration.h"

PLATFORM_CLASS(UI_RDAnimator)

void UI_RDAnimator::Init() {
  m_kVisibleData->speed = 1;
  m_kVisibleData->restart(m_kVisibleData->firstState);
}

void UI_RDAnimator::PlayAnimation(AnimationName eAnimationName, bool bLoop, float fPlaySpeed) {
  m_kVisibleData->speed = fPlaySpeed;
  m_kVisibleData->restart(platform::enumText(eAnimationName), bLoop);
}
