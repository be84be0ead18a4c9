/*
 * Holds one volume for each of the two channels. Both are zero until Init reads the settings.
 */
#include "presentation/audio_manager.h"

#include "core/manager.h"
#include "core/performance_manager.h"

AD_AudioManager* AD_AudioManager::Instance() { return TheManager<AD_AudioManager>(); }

void AD_AudioManager::Init() {
  const UT_PerformanceManager* kSettings = UT_PerformanceManager::Instance();
  // A setting of 7 becomes 0.7; one above 10 ends at 1 through the clamp.
  SetVolumeByChannel(ACT_SFX, static_cast<float>(kSettings->CurrentSFXVolumn()) * 0.1f);
  SetVolumeByChannel(ACT_BGM, static_cast<float>(kSettings->CurrentAudioVolumn()) * 0.1f);
}

void AD_AudioManager::SetVolumeByChannel(AudioChannelType eChannelType, float fVolumn) {
  // The channel is the index into an array of two.
  if (eChannelType == ACT_SFX || eChannelType == ACT_BGM) m_fVolumes[eChannelType] = platform::clamp01(fVolumn);
}

float AD_AudioManager::GetVolumeByChannel(AudioChannelType eChannelType) const { return m_fVolumes[eChannelType]; }
