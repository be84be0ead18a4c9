/*
 * Builds the fades, pops and timers that screens and cells share, and ends the motions of a whole
 * tree of widgets. Each builder returns its motion, so a caller can still add a delay, an ease or
 * a callback.
 */
#include "ui/framework/screen_motions.h"

#include "platform/motion/authored_motion.h"
#include "platform/widgets/canvas.h"

using namespace platform;

namespace {

MotionRef Fade(FadeGroup& kGroup, float fFrom, float fTo, float fSeconds) {
  killMotions(kGroup);
  // Set at once, so during a delay the group already stands at its starting alpha.
  kGroup.alpha = fFrom;
  return fadeTo(kGroup, fTo, fSeconds);
}

// The three helpers must keep one signature, as the deduced return type has to be the same for
// each of them. A kind that is neither Whole nor Sideways pops along Y.
auto PopOf(PopKind eKind) {
  if (eKind == PopKind::Whole) return UI_Helper::Tween_ScaleAnim_Default;
  return eKind == PopKind::Sideways ? UI_Helper::Tween_ScaleXAnim_Default : UI_Helper::Tween_ScaleYAnim_Default;
}

MotionRef WithSound(MotionRef kMotion, std::optional<UI_SFXHelper::SFXEffectType> eSound) {
  if (eSound) kMotion.whenStarted([eSound] { UI_SFXHelper::PlaySFXEffect(*eSound); });
  return kMotion;
}

}  // namespace

MotionRef FadeIn(FadeGroup& kGroup, float fSeconds) { return Fade(kGroup, 0, 1, fSeconds); }
MotionRef FadeOut(FadeGroup& kGroup, float fSeconds) { return Fade(kGroup, 1, 0, fSeconds); }

MotionRef UI_CellPop::Show(UI_Node kNode, float fDelay) const {
  return WithSound(PopOf(m_eKind)(kNode, false, m_fLength, fDelay), m_eShowSound);
}

MotionRef UI_CellPop::Hide(UI_Node kNode, float fDelay) const {
  return WithSound(PopOf(m_eKind)(kNode, true, m_fLength, fDelay), m_eHideSound);
}

// False means that the name was neither show nor hide and nothing was started, so the caller can
// deal with it.
bool UI_CellPop::Play(UI_Node kNode, AnimationName eAnimationName, float fDelay) const {
  if (eAnimationName == AnimationName::UI_SHOW) Show(kNode, fDelay);
  else if (eAnimationName == AnimationName::UI_HIDE) Hide(kNode, fDelay);
  else return false;
  return true;
}

void PlayPops(const std::vector<UI_PopStep>& kSteps, float fDelay) {
  // All starts count from the same delay, not from the step before: with a delay of 0.5, a step at
  // 0.2 pops after 0.7 seconds.
  for (const UI_PopStep& kStep : kSteps)
    UI_CellPop{kStep.m_eKind, kStep.m_fLength, kStep.m_eSound}.Show(kStep.m_kTarget, fDelay + kStep.m_fStart);
}

void EndMotions(UI_Node kScreen) {
  if (!kScreen) return;
  for (const WidgetRect* kRect : kScreen->findBelow<WidgetRect>(true)) killMotions(*kRect);
}

void EndMotionsAndFades(UI_Node kScreen) {
  if (!kScreen) return;
  // An object with an AuthoredMotion keeps its motions and its fade, but its children are still
  // visited.
  if (!kScreen->find<AuthoredMotion>()) {
    killMotions(*kScreen.Get());
    if (const FadeGroup* kGroup = kScreen->find<FadeGroup>()) killMotions(*kGroup);
  }
  for (SceneObject* kChild : kScreen->children()) EndMotionsAndFades(kChild);
}

// A motion from 0 to 0 without length, which changes nothing and serves only as a timer. It hangs
// on kOwner, so ending the owner's motions drops the call.
MotionRef CallLater(Component& kOwner, float fSeconds, std::function<void()> kThen) {
  const auto Read = [] { return 0.0f; };
  const auto Write = [](float) {};
  return valueTo(kOwner, Read, Write, 0, 0).delay(fSeconds).whenDone(std::move(kThen));
}
