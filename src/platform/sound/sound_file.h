// A sound file in memory.
#pragma once

#include <cstdint>
#include <span>

struct sf_private_tag;

namespace platform {

class SoundFile {
public:
  explicit SoundFile(std::span<const uint8_t> bytes);  // which it must not outlive
  ~SoundFile();
  bool readable() const { return m_file; }
  int rate = 0, channels = 0;
  int64_t frames = 0;
  size_t read(std::span<int16_t> samples);
  void toStart();

private:
  friend struct MemoryFile;
  std::span<const uint8_t> m_bytes;
  int64_t m_at = 0;
  sf_private_tag* m_file = nullptr;
};

}  // namespace platform
