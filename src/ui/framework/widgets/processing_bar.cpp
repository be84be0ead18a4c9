/*
 * Grows the bar in and shrinks it out by scaling its object, and fills it from the time that is
 * left. Show and Hide both go through PlayAnimation, which ignores other animation names and
 * returns 0.
 */
#include "ui/framework/widgets/processing_bar.h"

#include "platform/ground/basics/text.h"
#include "platform/ground/description/class_registration.h"
#include "ui/framework/ui_helper.h"

using namespace platform;

PLATFORM_CLASS(UI_Com_ProcessingBar)

float UI_Com_ProcessingBar::Show() {
  UI_Helper::SetActive(m_kUINode, true);
  return PlayAnimation(AnimationName::UI_SHOW, 0);
}

float UI_Com_ProcessingBar::Hide() { return PlayAnimation(AnimationName::UI_HIDE, 0); }

float UI_Com_ProcessingBar::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  const bool bShow = eAnimationName == AnimationName::UI_SHOW;
  if (!bShow && eAnimationName != AnimationName::UI_HIDE) return 0;
  killMotions(object());
  // Starts from the full opposite state, even when it interrupts another motion.
  object().setScale(bShow ? Vec3{} : Vec3{1, 1, 1});
  MotionRef kMotion = scaleTo(object(), bShow ? 1 : 0, 0.5f).delay(fDelay).ease(bShow ? Ease::OutBack : Ease::InBack);
  // The node must stay on until the shrinking ends, or it could not be seen.
  if (!bShow) kMotion.whenDone([this] { UI_Helper::SetActive(m_kUINode, false); });
  return 0;
}

void UI_Com_ProcessingBar::SetData(float fLeftTime, float fTotalTime) {
  // With 4 of 10 seconds left the fill is 0.6; a total of 0 or less counts as finished.
  m_kImage_ProcessingFill->fill = fTotalTime > 0 ? (fTotalTime - fLeftTime) / fTotalTime : 1;
  m_kText_ProcessingLeftTime->text = toText(cut<int>(fLeftTime));
}
