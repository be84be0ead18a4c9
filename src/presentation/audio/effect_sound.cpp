/*
 * Plays an effect once, unplaced and at full volume, unless iMostCopies of it already sound.
 */
#include "presentation/audio/effect_sound.h"

#include "presentation/audio/audio_manager.h"

void PlayEffectSound(std::string_view kSound, int iMostCopies) {
  constexpr float fFullVolume = 1;
  constexpr int iOnce = 1;
  AD_AudioManager::Instance()->Play2D(AD_AudioManager::ACT_SFX, kSound, fFullVolume, iOnce, iMostCopies);
}
