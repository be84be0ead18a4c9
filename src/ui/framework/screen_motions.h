// How the screens of the game come and go: their parts pop in one after the other, the whole fades.
#pragma once

#include "ui/framework/sfx_helper.h"
#include "ui/framework/ui_helper.h"

#include <optional>
#include <vector>

namespace platform {
class FadeGroup;
}

enum class PopKind { Upright, Whole };

// One row of an entrance. Its sound plays when the pop begins.
struct UI_PopStep {
  float m_fStart;  // seconds after the entrance began
  UI_Node m_kTarget;
  float m_fLength;
  std::optional<UI_SFXHelper::SFXEffectType> m_eSound{};
  PopKind m_eKind = PopKind::Upright;
};
void PlayPops(const std::vector<UI_PopStep>& kSteps, float fDelay);
void EndMotions(UI_Node kScreen);  // of place, size and scale, on it and all below

// From nothing to all, and back; what fades already starts anew.
platform::MotionRef FadeIn(platform::FadeGroup& kGroup, float fSeconds);
platform::MotionRef FadeOut(platform::FadeGroup& kGroup, float fSeconds);
