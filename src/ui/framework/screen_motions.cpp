#include "ui/framework/screen_motions.h"

#include "platform/widgets/canvas.h"

using namespace platform;

namespace {

MotionRef Fade(FadeGroup& kGroup, float fFrom, float fTo, float fSeconds) {
  killMotions(kGroup);
  kGroup.alpha = fFrom;
  return fadeTo(kGroup, fTo, fSeconds);
}

}  // namespace

MotionRef FadeIn(FadeGroup& kGroup, float fSeconds) { return Fade(kGroup, 0, 1, fSeconds); }
MotionRef FadeOut(FadeGroup& kGroup, float fSeconds) { return Fade(kGroup, 1, 0, fSeconds); }

void PlayPops(const std::vector<UI_PopStep>& kSteps, float fDelay) {
  for (const UI_PopStep& kStep : kSteps) {
    const auto Pop =
      kStep.m_eKind == PopKind::Whole ? UI_Helper::Tween_ScaleAnim_Default : UI_Helper::Tween_ScaleYAnim_Default;
    MotionRef kMotion = Pop(kStep.m_kTarget, false, kStep.m_fLength, fDelay + kStep.m_fStart);
    if (kStep.m_eSound) kMotion.whenStarted([eSound = *kStep.m_eSound] { UI_SFXHelper::PlaySFXEffect(eSound); });
  }
}

void EndMotions(UI_Node kScreen) {
  if (!kScreen) return;
  for (const WidgetRect* kRect : kScreen->findBelow<WidgetRect>(true)) killMotions(*kRect);
}
