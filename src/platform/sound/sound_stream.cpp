#include "platform/sound/sound_stream.h"

#include "platform/ground/system/game_clock.h"
#include "platform/ground/system/log.h"
#include "platform/ground/system/run.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <algorithm>

namespace platform {
namespace {

// The sound device of a run that has a window; in all others, and without a device, everything is silent.
class SoundDevice {
public:
  SoundDevice() {
    if (Run::current()->settings().show != Show::Window) return;
    m_device = alcOpenDevice(nullptr);
    m_context = m_device ? alcCreateContext(m_device, nullptr) : nullptr;
    m_open = m_context && alcMakeContextCurrent(m_context);
    if (m_open) alDistanceModel(AL_NONE);  // voices know themselves how loud they are
    else logMessage(LogKind::warning, "There is no sound device; the game goes on in silence");
  }
  ~SoundDevice() {
    alcMakeContextCurrent(nullptr);
    if (m_context) alcDestroyContext(m_context);
    if (m_device) alcCloseDevice(m_device);
  }
  bool open() const { return m_open; }

private:
  ALCdevice* m_device = nullptr;
  ALCcontext* m_context = nullptr;
  bool m_open = false;
};

}  // namespace

// A source of the device with a queue of small buffers.
class SoundStream::Source {
public:
  Source(int rate, int channels) : m_rate(rate), m_format(channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16) {
    alGenSources(1, &m_source);
    alSourcei(m_source, AL_SOURCE_RELATIVE, AL_TRUE);
  }
  ~Source() {
    alSourceStop(m_source);
    dropHeard();
    alDeleteSources(1, &m_source);
  }
  void add(std::span<const int16_t> samples) {
    dropHeard();
    ALuint buffer = 0;
    alGenBuffers(1, &buffer);
    alBufferData(buffer, m_format, samples.data(), static_cast<ALsizei>(samples.size_bytes()), m_rate);
    alSourceQueueBuffers(m_source, 1, &buffer);
    m_queued += frames(buffer);
    if (!m_paused && state() != AL_PLAYING) alSourcePlay(m_source);  // at the start, and after a stall
  }
  double waiting() {
    dropHeard();
    if (state() == AL_STOPPED) return 0;
    ALint heard = 0;
    alGetSourcei(m_source, AL_SAMPLE_OFFSET, &heard);
    return std::max(0.0, double(m_queued - heard) / m_rate);
  }
  void setVolume(float volume) { alSourcef(m_source, AL_GAIN, volume); }
  void setDirection(Vec3 d) { alSource3f(m_source, AL_POSITION, d.x, d.y, -d.z); }  // there, forward is -z
  void setPaused(bool paused) {
    m_paused = paused;
    if (paused) alSourcePause(m_source);
    else if (m_queued > 0) alSourcePlay(m_source);
  }

private:
  ALint state() const {
    ALint state = 0;
    alGetSourcei(m_source, AL_SOURCE_STATE, &state);
    return state;
  }
  int64_t frames(ALuint buffer) const {
    ALint size = 0;
    alGetBufferi(buffer, AL_SIZE, &size);
    return size / (m_format == AL_FORMAT_STEREO16 ? 4 : 2);
  }
  void dropHeard() {
    ALint heard = 0;
    alGetSourcei(m_source, AL_BUFFERS_PROCESSED, &heard);
    for (; heard > 0; --heard) {
      ALuint buffer = 0;
      alSourceUnqueueBuffers(m_source, 1, &buffer);
      m_queued -= frames(buffer);
      alDeleteBuffers(1, &buffer);
    }
  }
  int m_rate;
  ALenum m_format;
  ALuint m_source = 0;
  int64_t m_queued = 0;
  bool m_paused = false;
};

bool soundDeviceOpen() { return single<SoundDevice>().open(); }

SoundStream::SoundStream(int rate, int channels) : m_rate(rate), m_channels(channels) {
  if (soundDeviceOpen()) m_source = std::make_unique<Source>(rate, channels);
}

SoundStream::~SoundStream() = default;

void SoundStream::add(std::span<const int16_t> samples) {
  if (samples.empty()) return;
  if (m_source) return m_source->add(samples);
  const double length = double(samples.size()) / m_channels / m_rate;
  if (m_pausedWith >= 0) m_pausedWith += length;
  else m_silentUntil = std::max<double>(m_silentUntil, realTime()) + length;
}

float SoundStream::waiting() {
  if (m_source) return static_cast<float>(m_source->waiting());
  return static_cast<float>(m_pausedWith >= 0 ? m_pausedWith : std::max(0.0, m_silentUntil - realTime()));
}

void SoundStream::setVolume(float volume) {
  if (m_source) m_source->setVolume(volume);
}

void SoundStream::setDirection(Vec3 direction) {
  if (m_source) m_source->setDirection(direction);
}

void SoundStream::setPaused(bool paused) {
  if (m_source) return m_source->setPaused(paused);
  if (paused == (m_pausedWith >= 0)) return;
  if (paused) m_pausedWith = waiting();
  else m_silentUntil = realTime() + std::exchange(m_pausedWith, -1);
}

}  // namespace platform
