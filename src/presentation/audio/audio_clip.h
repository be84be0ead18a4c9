// One player of sounds: a scene object with a voice, made once and used again and again.
#pragma once

#include "platform/ground/objects/scene_object.h"
#include "platform/sound/voice.h"

#include <string>
#include <string_view>

class AD_AudioClip {
public:
  AD_AudioClip();  // its object stands below the world's audio node

  // Volume 0 to 1, everywhere the same. False, and nothing changes, when there is no such sound.
  bool Play(double fCurrentTime, std::string_view kAudioName, float fVolume, int iLoop);
  // Of a sound that plays: it comes from the object, or without one from the place.
  void Set3DInfo(platform::SceneObject* kFollowTransform, platform::Vec3 kFixPosition, float fMaxDistance);
  void Update(double fCurrentTime);
  void Stop();
  void Pause();
  void Continue();
  void SetVolume(float fVolume);
  float GetVolume() const;

  bool IsPlaying() const;
  double EndTime() const { return m_fEndTime; }                        // process time at which it counts as finished
  const std::string& AudioResName() const { return m_kAudioResName; }  // of the last start
  std::string_view GetPlayingAudioName() const;                        // empty while nothing plays
  const platform::Voice* Source() const { return m_kSource; }

private:
  platform::Ref<platform::Voice> m_kSource;
  std::string m_kAudioResName;
  double m_fEndTime = 0;
  platform::Ref<platform::SceneObject> m_k3DInfo_FollowTransform;
};
