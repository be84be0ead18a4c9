/*
 * Lets libsndfile decode a file that lies in memory. It calls the functions of MemoryFile, which
 * find their SoundFile through the user pointer and move its m_at, the place in the packed bytes.
 */
#include "platform/sound/sound_file.h"

#include <sndfile.h>
#include <algorithm>
#include <cstring>

namespace platform {

// What libsndfile asks of a file, answered from memory.
struct MemoryFile {
  static SoundFile& of(void* file) { return *static_cast<SoundFile*>(file); }
  static sf_count_t size(void* file) { return std::ssize(of(file).m_bytes); }
  static sf_count_t tell(void* file) { return of(file).m_at; }
  static sf_count_t seek(sf_count_t offset, int from, void* file) {
    const sf_count_t start = from == SEEK_SET ? 0 : from == SEEK_CUR ? tell(file) : size(file);
    // A place outside the bytes is moved to the nearer end, so read never computes a negative
    // remainder.
    return of(file).m_at = std::clamp<sf_count_t>(start + offset, 0, size(file));
  }
  static sf_count_t read(void* to, sf_count_t count, void* file) {
    count = std::clamp<sf_count_t>(count, 0, size(file) - tell(file));
    std::memcpy(to, of(file).m_bytes.data() + tell(file), static_cast<size_t>(count));
    of(file).m_at += count;
    return count;
  }
  static sf_count_t write(const void*, sf_count_t, void*) { return 0; }
};

SoundFile::SoundFile(std::span<const uint8_t> bytes) : m_bytes(bytes) {
  SF_VIRTUAL_IO memory{MemoryFile::size, MemoryFile::seek, MemoryFile::read, MemoryFile::write, MemoryFile::tell};
  SF_INFO info{};
  // Opening already reads through the callbacks, so m_bytes must be set by now. The pointer to
  // this object is used until sf_close, so the object must stay where it is.
  m_file = sf_open_virtual(&memory, SFM_READ, &info, this);
  if (!m_file) return;
  rate = info.samplerate;
  channels = info.channels;
  frames = info.frames;
}

SoundFile::~SoundFile() {
  if (m_file) sf_close(m_file);
}

size_t SoundFile::read(std::span<int16_t> samples) {
  // Counts single samples, not frames: for two channels the span's length must be even, or
  // libsndfile reads nothing.
  return static_cast<size_t>(std::max<sf_count_t>(0, sf_read_short(m_file, samples.data(), std::ssize(samples))));
}

void SoundFile::toStart() { sf_seek(m_file, 0, SEEK_SET); }

}  // namespace platform
