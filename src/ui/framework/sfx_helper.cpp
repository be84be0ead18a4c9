/*
 * Maps a kind of interface sound to a named effect sound and plays it. Each row of the table also
 * gives the limit on copies that goes to PlayEffectSound with the name. A kind without a row, such
 * as SET_UI_NOTE_HIDE_1, makes no sound and is logged as an error.
 */
#include "ui/framework/sfx_helper.h"

#include "core/debug/debug.h"
#include "platform/ground/description/description.h"
#include "presentation/audio/effect_sound.h"

namespace {

struct Sound {
  UI_SFXHelper::SFXEffectType eKind;
  const char* kName;
  int iMostCopies;
};

constexpr Sound kSounds[] = {{UI_SFXHelper::SET_UI_PAGE_SHOW_1, "UE_Bubble_Long_1", 3},
                             {UI_SFXHelper::SET_UI_PAGE_SHOW_2, "UE_Bubble_Long_2", 3},
                             {UI_SFXHelper::SET_UI_PAGE_HIDE_1, "UE_Bubble_Long_2", 3},
                             {UI_SFXHelper::SET_UI_NOTE_SHOW_1, "UE_Bubble_Deep_1", 3},
                             {UI_SFXHelper::SET_UI_NOTE_SHOW_2, "UE_Bubble_Deep_2", 3},
                             {UI_SFXHelper::SET_UI_BUTTON_CLICK_1, "UE_Bubble_Short_1", 2},
                             {UI_SFXHelper::SET_UI_BUTTON_CLICK_2, "UE_Bubble_Short_2", 2},
                             {UI_SFXHelper::SET_UI_BUTTON_CLICK_3, "UE_Bubble_Short_3", 2},
                             {UI_SFXHelper::SET_UI_SELECT_1, "UE_Select", 2}};

}  // namespace

void UI_SFXHelper::PlaySFXEffect(SFXEffectType eEffectType) {
  // The first row that fits wins, so a second row for the same kind would not be reached.
  for (const Sound& kSound : kSounds)
    if (kSound.eKind == eEffectType) return PlayEffectSound(kSound.kName, kSound.iMostCopies);
  GS_Debug::LogError("Unknow sfx effect type ", platform::enumText(eEffectType));
}
