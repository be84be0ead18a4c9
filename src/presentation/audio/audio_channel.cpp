/*
 * Implements the effects channel and the music channel. Effects share a fixed set of players,
 * which move from the idle queue to the playing list and come back in UpdateChannel or Stop. Music
 * uses two players that swap roles with each new track, and UpdateChannel carries the fade between
 * them. Both need regular updates: without them effect players are not freed and fades stand
 * still.
 */
#include "presentation/audio/audio_channel.h"

#include "core/shared/time_manager.h"
#include "platform/ground/system/game_clock.h"

#include <algorithm>
#include <utility>

using namespace platform;

// ---- Effects

AD_AudioChannel_SFX::AD_AudioChannel_SFX() : m_kAudioList(30) {
  // Both lists point into m_kAudioList, so its size must stay as it is.
  for (AD_AudioClip& kAudio : m_kAudioList) m_kIdleAudioList.push_back(&kAudio);
  m_kPlayingAudioList.reserve(m_kAudioList.size());
}

AD_AudioClip* AD_AudioChannel_SFX::_play(std::string_view kAudioName, float fVolume, int iLoop, int iMaxCount) {
  const auto iPlaying = std::ranges::count(m_kPlayingAudioList, kAudioName, &AD_AudioClip::AudioResName);
  if (kAudioName.empty() || iPlaying >= iMaxCount || m_kIdleAudioList.empty()) return nullptr;
  AD_AudioClip* kAudio = m_kIdleAudioList.front();
  // The player leaves the idle queue only once it has started, so a failed start does not lose it.
  if (!kAudio->Play(UT_TimeManager::ProcessTime(), kAudioName, m_fChannelVolume * fVolume, iLoop)) return nullptr;
  m_kIdleAudioList.pop_front();
  m_kPlayingAudioList.push_back(kAudio);
  return kAudio;
}

void AD_AudioChannel_SFX::Play2D(std::string_view kAudioName, float fVolume, int iLoop, int iMaxCount) {
  _play(kAudioName, fVolume, iLoop, iMaxCount);
}

void AD_AudioChannel_SFX::Play3D(std::string_view kAudioName, float fVolume, int iLoop, int iMaxCount,
                                 SceneObject* kFollowTransform, Vec3 kFixPosition, float fMaxDistance) {
  // Must follow _play, because starting a clip clears its target and makes it flat again.
  if (AD_AudioClip* kAudio = _play(kAudioName, fVolume, iLoop, iMaxCount))
    kAudio->Set3DInfo(kFollowTransform, kFixPosition, fMaxDistance);
}

void AD_AudioChannel_SFX::UpdateChannel(double fCurrentTime) {
  std::erase_if(m_kPlayingAudioList, [&](AD_AudioClip* kAudio) {
    kAudio->Update(fCurrentTime);
    // The predicate runs once for each player, so it can also do the moving. A freed player goes
    // to the back of the queue.
    if (kAudio->EndTime() >= fCurrentTime) return false;
    kAudio->Stop();
    m_kIdleAudioList.push_back(kAudio);
    return true;
  });
}

void AD_AudioChannel_SFX::Stop() {
  for (AD_AudioClip* kAudio : m_kPlayingAudioList) {
    kAudio->Stop();
    m_kIdleAudioList.push_back(kAudio);
  }
  m_kPlayingAudioList.clear();
}

void AD_AudioChannel_SFX::SetChannelVolume(float fVolume) {
  AD_AudioChannelBase::SetChannelVolume(fVolume);
  for (AD_AudioClip* kAudio : m_kPlayingAudioList) kAudio->SetVolume(m_fChannelVolume);
}

// ---- Music

void AD_AudioChannel_BGM::Play2D(std::string_view kAudioName, float fVolume, int iLoop, int) {
  if (kAudioName == m_kCurrentFadeInBGMName) return;
  const bool bFades = m_kFadeInBGM.IsPlaying();
  // The new track starts on the outgoing player, cutting off whatever still fades there, and the
  // swap then makes it the incoming one. It begins silent if music is playing, otherwise at full
  // level. If the start fails, the old track and the remembered name stay.
  const bool bStarted =
    m_kFadeOutBGM.Play(UT_TimeManager::ProcessTime(), kAudioName, bFades ? 0 : m_fChannelVolume * fVolume, iLoop);
  if (!bStarted) return;
  m_kCurrentFadeInBGMName = kAudioName;
  std::swap(m_kFadeInBGM, m_kFadeOutBGM);
}

void AD_AudioChannel_BGM::UpdateChannel(double) {
  const float fStep = frameTime() * m_fFadeSpeed;
  // The fades run one after the other: at full volume the old track takes about 4.5 seconds to
  // fall from 1 to 0.1 and stops, then the new one rises at twice the speed.
  if (m_kFadeOutBGM.IsPlaying()) {
    m_kFadeOutBGM.SetVolume(std::max(0.0f, m_kFadeOutBGM.GetVolume() - fStep));
    if (m_kFadeOutBGM.GetVolume() < 0.1f) m_kFadeOutBGM.Stop();
  } else if (m_kFadeInBGM.IsPlaying()) {
    m_kFadeInBGM.SetVolume(std::min(m_fChannelVolume, m_kFadeInBGM.GetVolume() + 2 * fStep));
  }
}

// The remembered name is kept, so the same track needs ForgetLastRequest before it can start
// again.
void AD_AudioChannel_BGM::Stop() {
  m_kFadeInBGM.Stop();
  m_kFadeOutBGM.Stop();
}

void AD_AudioChannel_BGM::SetChannelVolume(float fVolume) {
  AD_AudioChannelBase::SetChannelVolume(fVolume);
  m_kFadeOutBGM.SetVolume(m_fChannelVolume * 0.5f);
  m_kFadeInBGM.SetVolume(m_fChannelVolume);
}
