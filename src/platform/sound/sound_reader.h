// The samples of one sound, piece by piece.
#pragma once

#include "platform/sound/sound.h"

#include <memory>
#include <span>

namespace platform {

class SoundFile;

class SoundReader {
public:
  explicit SoundReader(SoundRef);
  ~SoundReader();
  size_t read(std::span<int16_t> samples);  // how many were read; 0 at the end
  void toStart();

private:
  SoundRef m_sound;
  std::unique_ptr<SoundFile> m_file;  // for a long sound
  size_t m_next = 0;                  // sample of a short one
};

}  // namespace platform
