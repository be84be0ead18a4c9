// How the screens of the game come and go: their parts pop in one after the other, the whole fades.
#pragma once

#include "ui/framework/sfx_helper.h"
#include "ui/framework/ui_helper.h"

#include <optional>
#include <vector>

namespace platform {
class FadeGroup;
}

enum class PopKind { Upright, Whole, Sideways };

// How one kind of cell or page comes and goes, as a constant beside its PlayAnimation:
//
//   constexpr UI_CellPop POP{PopKind::Upright, 0.3f, UI_SFXHelper::SET_UI_NOTE_SHOW_1};
//   POP.Play(this, eAnimationName, fDelay);
struct UI_CellPop {
  PopKind m_eKind;
  float m_fLength;
  std::optional<UI_SFXHelper::SFXEffectType> m_eShowSound{}, m_eHideSound{};  // when the motion begins

  platform::MotionRef Show(UI_Node kNode, float fDelay) const;
  platform::MotionRef Hide(UI_Node kNode, float fDelay) const;
  bool Play(UI_Node kNode, AnimationName eAnimationName, float fDelay) const;  // whether it was UI_SHOW or UI_HIDE
};

// One row of an entrance. Its sound plays when the pop begins.
struct UI_PopStep {
  float m_fStart;  // seconds after the entrance began
  UI_Node m_kTarget;
  float m_fLength;
  std::optional<UI_SFXHelper::SFXEffectType> m_eSound{};
  PopKind m_eKind = PopKind::Upright;
};
void PlayPops(const std::vector<UI_PopStep>& kSteps, float fDelay);
void EndMotions(UI_Node kScreen);          // of place, size and scale, on it and all below
void EndMotionsAndFades(UI_Node kScreen);  // those of fade groups too; authored motions go on

// From nothing to all, and back; what fades already starts anew.
platform::MotionRef FadeIn(platform::FadeGroup& kGroup, float fSeconds);
platform::MotionRef FadeOut(platform::FadeGroup& kGroup, float fSeconds);

// A step of an animation that hangs on no pop, since any other pop of that object would end it.
platform::MotionRef CallLater(platform::Component& kOwner, float fSeconds, std::function<void()> kThen);
