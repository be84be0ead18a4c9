/*
 * Turns a file's bytes into a Sound and hands out its samples through SoundReader. A short sound
 * is unpacked once and then copied from memory; a long one is unpacked by each reader for itself,
 * so several can stand at different places in it.
 */
#include "platform/sound/sound.h"

#include "platform/ground/description/class_registration.h"
#include "platform/sound/sound_file.h"
#include "platform/sound/sound_reader.h"

#include <algorithm>

namespace platform {

PLATFORM_RESOURCE(Sound)

namespace {

constexpr int64_t longSound = 10;  // seconds

}  // namespace

SoundRef ResourceKind<Sound>::read(const std::string&, std::span<const uint8_t> bytes) {
  SoundFile file(bytes);
  if (!file.readable() || file.frames <= 0 || file.channels > 2) return nullptr;
  auto sound = std::make_shared<Sound>();
  sound->m_frames = file.frames;
  sound->m_rate = file.rate;
  sound->m_channels = file.channels;
  // At 44100 frames a second, 441000 frames still count as short and 441001 stay packed.
  if (file.frames > longSound * file.rate) {
    sound->m_packed.assign(bytes.begin(), bytes.end());
    return sound;
  }
  sound->m_samples.resize(static_cast<size_t>(file.frames * file.channels));
  // A file that yields fewer samples than its header promised is refused whole.
  return file.read(sound->m_samples) == sound->m_samples.size() ? sound : nullptr;
}

SoundReader::SoundReader(SoundRef sound) : m_sound(std::move(sound)) {
  // The SoundFile only looks into m_packed, which m_sound keeps alive.
  if (!m_sound->m_packed.empty()) m_file = std::make_unique<SoundFile>(m_sound->m_packed);
}

SoundReader::~SoundReader() = default;

size_t SoundReader::read(std::span<int16_t> samples) {
  if (m_file) return m_file->read(samples);
  // At the end nothing is left, so count becomes 0.
  const size_t count = std::min(samples.size(), m_sound->m_samples.size() - m_next);
  std::copy_n(m_sound->m_samples.begin() + static_cast<ptrdiff_t>(m_next), count, samples.begin());
  m_next += count;
  return count;
}

void SoundReader::toStart() {
  m_next = 0;
  if (m_file) m_file->toStart();
}

}  // namespace platform

PLATFORM_RESOURCE(platform::Sound)
