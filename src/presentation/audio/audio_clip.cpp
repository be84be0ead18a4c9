/*
 * Wraps one voice so that it can be reused for one sound after another. Play fetches the sound by
 * name, works out when it ends and starts it flat; Set3DInfo may then place it, and Update keeps
 * it at the object it follows. Methods that touch the voice do nothing when there is none.
 */
#include "presentation/audio/audio_clip.h"

#include "core/pools/prefab_pool_manager.h"
#include "maps/world/world_manager.h"
#include "platform/ground/system/log.h"

#include <algorithm>

using namespace platform;

AD_AudioClip::AD_AudioClip() {
  const LC_WorldManager* kWorld = LC_WorldManager::Instance();
  m_kSource = makeObject("AudioClip", kWorld ? kWorld->m_kAudioNode.get() : nullptr).add<Voice>();
}

bool AD_AudioClip::Play(double fCurrentTime, std::string_view kAudioName, float fVolume, int iLoop) {
  UT_PrefabPoolManager* kPools = UT_PrefabPoolManager::Instance();
  const SoundRef kSound = kPools ? kPools->AllocShared<Sound>(PT_AUDIO, kAudioName) : nullptr;
  // Both failures return before anything changes, so a clip that is playing goes on undisturbed.
  // The music channel relies on this.
  if (!kSound) {
    logMessage(LogKind::error, "Can't find audio " + std::string(kAudioName));
    return false;
  }
  if (!m_kSource) return false;
  iLoop = std::max(iLoop, 1);
  m_kAudioResName = kAudioName;
  // Three loops of 2.5 seconds started at 10 end at 17.5. The voice is told only whether to loop,
  // not how often, so the effects channel stops it by this time.
  m_fEndTime = fCurrentTime + static_cast<float>(iLoop) * kSound->length();
  m_k3DInfo_FollowTransform = nullptr;
  m_kSource->sound = kSound;
  m_kSource->volume = clamp01(fVolume);
  m_kSource->loop = iLoop > 1;
  m_kSource->placed = 0;
  m_kSource->play();
  return true;
}

void AD_AudioClip::Set3DInfo(SceneObject* kFollowTransform, Vec3 kFixPosition, float fMaxDistance) {
  if (!m_kSource) return;
  m_k3DInfo_FollowTransform = kFollowTransform;
  // Placed at once, so that it does not sound from its previous position until the next Update.
  m_kSource->object().setWorldPosition(kFollowTransform ? kFollowTransform->worldPosition() : kFixPosition);
  m_kSource->placed = 0.6f;
  m_kSource->farDistance = fMaxDistance;
}

void AD_AudioClip::Update(double) {
  if (m_kSource && m_k3DInfo_FollowTransform)
    m_kSource->object().setWorldPosition(m_k3DInfo_FollowTransform->worldPosition());
}

void AD_AudioClip::Stop() {
  if (!m_kSource) return;
  m_kSource->stop();
  // Lets go of the sound; the name and the end time remain from the last start.
  m_kSource->sound = nullptr;
}

void AD_AudioClip::Pause() {
  if (m_kSource) m_kSource->pause();
}

void AD_AudioClip::Continue() {
  if (m_kSource) m_kSource->resume();
}

void AD_AudioClip::SetVolume(float fVolume) {
  if (m_kSource) m_kSource->volume = clamp01(fVolume);
}

float AD_AudioClip::GetVolume() const { return m_kSource ? m_kSource->volume : 0; }
bool AD_AudioClip::IsPlaying() const { return m_kSource && m_kSource->playing(); }
std::string_view AD_AudioClip::GetPlayingAudioName() const {
  // The view points into this clip's own name, so it must not be kept past the next start.
  return IsPlaying() ? m_kAudioResName : std::string_view();
}
