// Plays sounds and music by name, each on its channel.
#pragma once

#include <boost/describe.hpp>

class AD_AudioManager {
public:
  enum AudioChannelType : int { ACT_SFX, ACT_BGM };
  BOOST_DESCRIBE_NESTED_ENUM(AudioChannelType, ACT_SFX, ACT_BGM)

  static AD_AudioManager* Instance();
  void Init();
  void Update() {}
  void SetVolumeByChannel(AudioChannelType eChannelType, float fVolumn);
  float GetVolumeByChannel(AudioChannelType eChannelType) const;

private:
  float m_fVolumes[2] = {};                              // 0 to 1
};
