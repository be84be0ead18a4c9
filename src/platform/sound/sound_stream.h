// Samples handed over while they play, as a film does. Without a sound device they are taken and pass in silence.
#pragma once

#include <cstdint>
#include <memory>
#include <span>

namespace platform {

class SoundStream {
public:
  SoundStream(int rate, int channels);               // 1 or 2 channels, their samples in turn
  ~SoundStream();
  void add(std::span<const int16_t> samples);
  float waiting() const;                             // seconds handed over and not yet heard
  void setVolume(float);
  void setPaused(bool);

private:
  struct Device;
  std::unique_ptr<Device> m_device;
};

}  // namespace platform
