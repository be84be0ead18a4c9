// A sound that can be played, read from the package. Its length is known without a sound device: the game's rules
// count on it. Short sounds are kept as samples, long ones as they stand in the file and unpacked while they play.
#pragma once

#include "platform/ground/system/resources.h"

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

namespace platform {

class Sound {
public:
  float length() const { return static_cast<float>(double(m_frames) / m_rate); }  // seconds
  int rate() const { return m_rate; }                                             // samples a second in each channel
  int channels() const { return m_channels; }  // only a sound of one channel can be heard from a place

private:
  friend struct ResourceKind<Sound>;
  friend class SoundReader;
  int64_t m_frames = 0;
  int m_rate = 1, m_channels = 1;
  std::vector<int16_t> m_samples;  // of a short sound
  std::vector<uint8_t> m_packed;   // a long one's file
};
using SoundRef = std::shared_ptr<Sound>;

template<> struct ResourceKind<Sound> {
  static constexpr std::string_view endings[] = {".ogg", ".wav"};
  static SoundRef read(const std::string& path, std::span<const uint8_t> bytes);
  static void finish(Sound&) {}
};

}  // namespace platform
