// How most cells and rows around a battle come and go: upright, with the rustle of a note.
#pragma once

#include "ui/framework/screen_motions.h"

// Gives the seconds after which the next one follows; 0 for another name than UI_SHOW and UI_HIDE.
inline float PlayNotePop(UI_Node kNode, AnimationName eAnimationName, float fDelay) {
  constexpr UI_CellPop POP{PopKind::Upright, 0.3f, UI_SFXHelper::SET_UI_NOTE_SHOW_1};
  return POP.Play(kNode, eAnimationName, fDelay) ? 0.1f : 0;
}
