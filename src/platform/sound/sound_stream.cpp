/*
 * Plays samples through OpenAL, or only reckons how long they would last. Each SoundStream enters
 * itself with the run's one SoundDevice and has a Source while that device is open. Without a
 * Source, the real time at which the silence ends stands in for the queue. keepSoundDeviceOpen
 * must be called regularly: it notices a lost device, takes the sources from all streams and gives
 * them new ones once a device opens again.
 */
#include "platform/sound/sound_stream.h"

#include "platform/ground/basics/mathematics.h"
#include "platform/ground/system/game_clock.h"
#include "platform/ground/system/log.h"
#include "platform/ground/system/run.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <algorithm>
#include <cmath>

namespace platform {

// The sound device of a run that has a window; in all others, and without a device, everything is silent.
class SoundDevice {
public:
  SoundDevice() {
    if (Run::current()->settings().show != Show::Window) return;
    open();
    // Stays true when the device is lost later, which is what makes keepOpen try again. A run that
    // starts without a device never tries.
    m_wanted = isOpen();
    if (!m_wanted) logMessage(LogKind::warning, "There is no sound device; the game goes on in silence");
  }
  ~SoundDevice() { close(); }

  bool isOpen() const { return m_context; }
  bool isWanted() const { return m_wanted; }
  void keepOpen(float realSeconds);
  void add(SoundStream& stream) { m_streams.push_back(&stream); }
  void remove(SoundStream& stream) { std::erase(m_streams, &stream); }

private:
  void open() {
    m_device = alcOpenDevice(nullptr);
    m_context = m_device ? alcCreateContext(m_device, nullptr) : nullptr;
    // The device may have opened without a context; close gives it back.
    if (!m_context) return close();
    alcMakeContextCurrent(m_context);
    alDistanceModel(AL_NONE);  // voices know themselves how loud they are
  }
  void close() {
    // A context must not be current when it is destroyed.
    alcMakeContextCurrent(nullptr);
    if (m_context) alcDestroyContext(std::exchange(m_context, nullptr));
    if (m_device) alcCloseDevice(std::exchange(m_device, nullptr));
  }
  bool isConnected() const {
    // If the device doesn't know this question, the value stays as it is and the device counts as
    // connected.
    ALCint connected = ALC_TRUE;
    if (m_device) alcGetIntegerv(m_device, ALC_CONNECTED, 1, &connected);
    return m_device && connected;
  }

  ALCdevice* m_device = nullptr;
  ALCcontext* m_context = nullptr;
  bool m_wanted = false;  // there was one
  float m_untilAttempt = 0;
  std::vector<SoundStream*> m_streams;  // all that live
};

// A source of the device with a queue of small buffers.
class SoundStream::Source {
public:
  Source(int rate, int channels) : m_rate(rate), m_format(channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16) {
    alGenSources(1, &m_source);
    alSourcei(m_source, AL_SOURCE_RELATIVE, AL_TRUE);
  }
  ~Source() {
    // Stopping marks all queued buffers as processed, so that dropHeard can take out and delete
    // every one.
    alSourceStop(m_source);
    dropHeard();
    alDeleteSources(1, &m_source);
  }
  void add(std::span<const int16_t> samples) {
    // A source that ran dry starts again at the head of its queue, so what was heard must leave it
    // first.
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
    // The offset counts from the head of the queue, as m_queued does. With 9600 frames queued at a
    // rate of 48000 and 1200 of them heard, 8400 / 48000 = 0.175 seconds are waiting.
    ALint heard = 0;
    alGetSourcei(m_source, AL_SAMPLE_OFFSET, &heard);
    return std::max(0.0, double(m_queued - heard) / m_rate);
  }
  void setVolume(float volume) { alSourcef(m_source, AL_GAIN, volume); }
  void setSide(float side) {
    constexpr float oneEarAlone = 60 * pi / 180;  // the device plays what is so far aside, or farther, on one side only
    // A point on a circle around the listener, who looks along negative z: side 0 lies straight
    // ahead, side 1 at about (0.87, 0, -0.5).
    alSource3f(m_source, AL_POSITION, std::sin(side * oneEarAlone), 0, -std::cos(side * oneEarAlone));
  }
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
    // A frame has 2 bytes in each channel: 4096 bytes are 1024 frames in stereo and 2048 in mono.
    return size / (m_format == AL_FORMAT_STEREO16 ? 4 : 2);
  }
  void dropHeard() {
    ALint heard = 0;
    alGetSourcei(m_source, AL_BUFFERS_PROCESSED, &heard);
    for (; heard > 0; --heard) {
      ALuint buffer = 0;
      alSourceUnqueueBuffers(m_source, 1, &buffer);
      // The size must be asked before the buffer is deleted.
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

// Headphones are unplugged, and sound servers start anew.
void SoundDevice::keepOpen(float realSeconds) {
  if (!m_wanted || isConnected()) return;
  // Sources belong to the context, so they go before it is destroyed.
  for (SoundStream* stream : m_streams) stream->m_source.reset();
  close();

  constexpr float secondsBetweenAttempts = 2;
  // Only frames without a connected device count down. The first loss is answered at once; after
  // an attempt, two seconds of such frames pass before the next.
  m_untilAttempt -= realSeconds;
  if (m_untilAttempt > 0) return;
  m_untilAttempt = secondsBetweenAttempts;
  open();
  if (isOpen())
    for (SoundStream* stream : m_streams) stream->openSource();
}

bool soundIsHeard() { return single<SoundDevice>().isWanted(); }
void keepSoundDeviceOpen(float realSeconds) { single<SoundDevice>().keepOpen(realSeconds); }

SoundStream::SoundStream(int rate, int channels) : m_rate(rate), m_channels(channels) {
  SoundDevice& device = single<SoundDevice>();
  device.add(*this);
  if (device.isOpen()) openSource();
}

SoundStream::~SoundStream() { single<SoundDevice>().remove(*this); }

void SoundStream::openSource() {
  m_source = std::make_unique<Source>(m_rate, m_channels);
  // A stream that was paused while the device was away stays paused on the new one.
  m_source->setPaused(m_pausedWith >= 0);
}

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

void SoundStream::setSide(float side) {
  if (m_source) m_source->setSide(side);
}

void SoundStream::setPaused(bool paused) {
  if (m_source) m_source->setPaused(paused);
  // A repeated call must not take the remainder anew or shift the end of the silence.
  if (paused == (m_pausedWith >= 0)) return;
  // The source is already paused, so its remainder stands still. Without a source, m_pausedWith is
  // still below 0 here, and waiting reckons from m_silentUntil. Paused with 0.3 seconds left and
  // resumed at 25.0, the silence ends at 25.3.
  if (paused) m_pausedWith = waiting();
  else m_silentUntil = realTime() + std::exchange(m_pausedWith, -1);
}

}  // namespace platform
