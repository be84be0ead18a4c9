// Plays sounds and music by name, each on its channel. Made once, before the settings give the channels their volumes.
#pragma once

#include "presentation/audio/audio_channel.h"

#include <boost/describe.hpp>
#include <memory>
#include <string_view>

class AD_AudioManager {
public:
  enum AudioChannelType : int { ACT_SFX, ACT_BGM };
  BOOST_DESCRIBE_NESTED_ENUM(AudioChannelType, ACT_SFX, ACT_BGM)

  static AD_AudioManager* Instance();
  void Init();
  void Update();

  // Volume 0 to 1; dropped when the sound plays iMaxPlayingCount times already.
  void Play2D(AudioChannelType eChannelType, std::string_view kResName, float fVolume, int iLoop, int iMaxPlayingCount);
  // Heard from a place, or from an object that it follows. Music is never placed.
  void Play3D(AudioChannelType eChannelType, std::string_view kResName, float fVolume, int iLoop, int iMaxPlayingCount,
              platform::SceneObject* kFollowTransform, platform::Vec3 kPosition, float fMaxDistance);
  void Stop(AudioChannelType eChannelType);
  void StopAll();
  void SetVolumeByChannel(AudioChannelType eChannelType, float fVolumn);
  float GetVolumeByChannel(AudioChannelType eChannelType) const;
  AD_AudioChannelBase* GetChannelByType(AudioChannelType eChannelType) const;  // none before Init
  AD_AudioChannel_BGM* Music() const { return m_kChannel_BGM.get(); }

  BOOST_DESCRIBE_CLASS(AD_AudioManager, (), (Instance, Play2D, Play3D, Stop, StopAll), (), ())

private:
  std::unique_ptr<AD_AudioChannel_SFX> m_kChannel_SFX;
  std::unique_ptr<AD_AudioChannel_BGM> m_kChannel_BGM;
};
