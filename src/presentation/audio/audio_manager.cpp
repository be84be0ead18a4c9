/*
 * Passes each request for sound to the effects or the music channel, according to its type. Init
 * creates both channels and gives them the volumes from the settings; before that, requests are
 * silently dropped. Update hands the same process time to both, and has to be called regularly for
 * effects to end and music to fade.
 */
#include "presentation/audio/audio_manager.h"

#include "core/device/performance_manager.h"
#include "core/helpers/manager.h"
#include "core/shared/time_manager.h"
#include "maps/world/world_manager.h"
#include "platform/ground/description/class_registration.h"

using namespace platform;

PLATFORM_CLASS(AD_AudioManager)

AD_AudioManager* AD_AudioManager::Instance() { return TheManager<AD_AudioManager>(); }

void AD_AudioManager::Init() {
  const LC_WorldManager* kWorld = LC_WorldManager::Instance();
  // Every clip puts an object below this node, so the old ones are cleared before new channels are
  // made; afterwards it would destroy the new players too. The loop relies on destroy taking the
  // child out of the list at once.
  if (kWorld && kWorld->m_kAudioNode)
    while (!kWorld->m_kAudioNode->children().empty()) destroy(*kWorld->m_kAudioNode->children().back());
  m_kChannel_SFX = std::make_unique<AD_AudioChannel_SFX>();
  m_kChannel_BGM = std::make_unique<AD_AudioChannel_BGM>();
  const UT_PerformanceManager* kSettings = UT_PerformanceManager::Instance();
  // The settings count in tenths: 7 gives 0.7. The channels must exist by now, or the volumes
  // would be lost.
  SetVolumeByChannel(ACT_BGM, static_cast<float>(kSettings->CurrentAudioVolumn()) * 0.1f);
  SetVolumeByChannel(ACT_SFX, static_cast<float>(kSettings->CurrentSFXVolumn()) * 0.1f);
}

void AD_AudioManager::Update() {
  const double fCurrentTime = UT_TimeManager::ProcessTime();
  // The channels are used unchecked here, so Init must have run.
  m_kChannel_BGM->UpdateChannel(fCurrentTime);
  m_kChannel_SFX->UpdateChannel(fCurrentTime);
}

AD_AudioChannelBase* AD_AudioManager::GetChannelByType(AudioChannelType eChannelType) const {
  if (eChannelType == ACT_SFX) return m_kChannel_SFX.get();
  if (eChannelType == ACT_BGM) return m_kChannel_BGM.get();
  // An unknown type gives no channel, which the callers treat as nothing to do.
  return nullptr;
}

void AD_AudioManager::Play2D(AudioChannelType eChannelType, std::string_view kResName, float fVolume, int iLoop,
                             int iMaxPlayingCount) {
  if (AD_AudioChannelBase* kChannel = GetChannelByType(eChannelType))
    kChannel->Play2D(kResName, fVolume, iLoop, iMaxPlayingCount);
}

void AD_AudioManager::Play3D(AudioChannelType eChannelType, std::string_view kResName, float fVolume, int iLoop,
                             int iMaxPlayingCount, SceneObject* kFollowTransform, Vec3 kPosition, float fMaxDistance) {
  // For music this plays nothing, as that channel keeps the empty Play3D of its base.
  if (AD_AudioChannelBase* kChannel = GetChannelByType(eChannelType))
    kChannel->Play3D(kResName, fVolume, iLoop, iMaxPlayingCount, kFollowTransform, kPosition, fMaxDistance);
}

void AD_AudioManager::Stop(AudioChannelType eChannelType) {
  if (AD_AudioChannelBase* kChannel = GetChannelByType(eChannelType)) kChannel->Stop();
}

void AD_AudioManager::StopAll() {
  Stop(ACT_SFX);
  Stop(ACT_BGM);
}

void AD_AudioManager::SetVolumeByChannel(AudioChannelType eChannelType, float fVolumn) {
  if (AD_AudioChannelBase* kChannel = GetChannelByType(eChannelType)) kChannel->SetChannelVolume(fVolumn);
}

float AD_AudioManager::GetVolumeByChannel(AudioChannelType eChannelType) const {
  const AD_AudioChannelBase* kChannel = GetChannelByType(eChannelType);
  // Before Init the answer is 0, the same as for a muted channel.
  return kChannel ? kChannel->GetChannelVolume() : 0;
}
