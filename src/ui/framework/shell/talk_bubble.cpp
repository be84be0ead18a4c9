/*
 * Sets a bubble's text and pops it in from nothing to full size in half a second, while frame
 * keeps fitting the bubble to its text.
 */
#include "ui/framework/shell/talk_bubble.h"

#include "platform/ground/description/class_registration.h"
#include "platform/motion/widget_motions.h"

using namespace platform;

PLATFORM_CLASS(UI_Com_TalkBubble)

void UI_Com_TalkBubble::SetData(const std::string& kContent) {
  m_kLabel_TalkText->text = kContent;
  PlayAnimation(AnimationName::UI_SHOW, 0);
}

float UI_Com_TalkBubble::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (eAnimationName != AnimationName::UI_SHOW) return 0;
  killMotions(*m_kRectTransform);
  m_kRectTransform->object().setScale({});
  scaleTo(*m_kRectTransform, 1, 0.5f).delay(fDelay).ease(Ease::OutBack);
  return 0;
}

void UI_Com_TalkBubble::frame() {
  // The text is put back at its offset after each fitting, so the fitter's work can't leave it
  // displaced.
  m_kCom_Fitter->Fitter();
  rectOf(m_kLabel_TalkText->object())->place = {m_kOffset_TalkText.x, m_kOffset_TalkText.y, 0};
}
