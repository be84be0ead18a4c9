// Samples that are handed over while they play: what voices play, and a film's sound. Without a sound device they are
// taken all the same and pass in silence. When the device goes away, they go on with the next one.
#pragma once

#include <cstdint>
#include <memory>
#include <span>

namespace platform {

class SoundStream {
public:
  SoundStream(int rate, int channels);  // 1 or 2 channels, their samples in turn
  ~SoundStream();
  SoundStream(const SoundStream&) = delete;
  void add(std::span<const int16_t> samples);  // begins to play with the first ones
  float waiting();                             // seconds handed over and not yet heard
  void setVolume(float);
  void setPaused(bool);
  void setSide(float);  // -1: the left ear alone, 1: the right one alone; one channel only

private:
  friend class SoundDevice;
  class Source;
  void openSource();
  std::unique_ptr<Source> m_source;  // none without a device
  int m_rate, m_channels;
  double m_silentUntil = 0;  // real time at which everything would have been heard
  double m_pausedWith = -1;  // seconds that were waiting when it was paused; below 0: not paused
};

bool soundIsHeard();                          // in this run, but for a while without a device
void keepSoundDeviceOpen(float realSeconds);  // in each frame

}  // namespace platform
