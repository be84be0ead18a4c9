// The two ways in which the game plays sounds: many short effects at once, and one piece of music that cross-fades
// into the next. Neither makes a player after its creation.
#pragma once

#include "presentation/audio/audio_clip.h"

#include <deque>
#include <vector>

class AD_AudioChannelBase {
public:
  virtual ~AD_AudioChannelBase() = default;
  virtual void UpdateChannel(double /*fCurrentTime*/) {}
  virtual void Play2D(std::string_view /*kAudioName*/, float /*fVolume*/, int /*iLoop*/, int /*iMaxCount*/) {}
  virtual void Play3D(std::string_view /*kAudioName*/, float /*fVolume*/, int /*iLoop*/, int /*iMaxCount*/,
                      platform::SceneObject* /*kFollowTransform*/, platform::Vec3 /*kFixPosition*/,
                      float /*fMaxDistance*/) {}
  virtual void Stop() {}
  virtual void SetChannelVolume(float fVolume) { m_fChannelVolume = platform::clamp01(fVolume); }
  float GetChannelVolume() const { return m_fChannelVolume; }

protected:
  float m_fChannelVolume = 0;  // 0 to 1
};

// A request is dropped, not queued, when the sound plays iMaxCount times already or no player is free.
class AD_AudioChannel_SFX : public AD_AudioChannelBase {
public:
  AD_AudioChannel_SFX();
  void UpdateChannel(double fCurrentTime) override;
  void Play2D(std::string_view kAudioName, float fVolume, int iLoop, int iMaxCount) override;
  void Play3D(std::string_view kAudioName, float fVolume, int iLoop, int iMaxCount,
              platform::SceneObject* kFollowTransform, platform::Vec3 kFixPosition, float fMaxDistance) override;
  void Stop() override;
  void SetChannelVolume(float fVolume) override;  // also of what plays, whatever its own volume was
private:
  AD_AudioClip* _play(std::string_view kAudioName, float fVolume, int iLoop, int iMaxCount);
  std::deque<AD_AudioClip> m_kAudioList;  // all players
  std::vector<AD_AudioClip*> m_kPlayingAudioList;
  std::deque<AD_AudioClip*> m_kIdleAudioList;  // the longest idle one first
};

// The track last requested is not started again, even after it has ended.
class AD_AudioChannel_BGM : public AD_AudioChannelBase {
public:
  void UpdateChannel(double fCurrentTime) override;
  void Play2D(std::string_view kAudioName, float fVolume, int iLoop, int iMaxCount) override;
  void Stop() override;
  void SetChannelVolume(float fVolume) override;
  bool Plays(std::string_view kAudioName) const { return m_kFadeInBGM.GetPlayingAudioName() == kAudioName; }
  void ForgetLastRequest() { m_kCurrentFadeInBGMName.clear(); }

private:
  static constexpr float m_fFadeSpeed = 0.2f;  // per second
  AD_AudioClip m_kFadeInBGM, m_kFadeOutBGM;
  std::string m_kCurrentFadeInBGMName;
};
