/*
 * Plays voices and keeps track of how far each has come. Voice methods change the voice's own
 * state and tell one shared stage, which lists the playing voices and the ears. Once a frame the
 * stage moves each position on, drops what has ended and, where there is a stream, sets its volume
 * and side and tops it up. The end is judged by the counted position and not by the stream, so it
 * comes at the same time without a device.
 */
#include "platform/sound/voice.h"

#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scene_object.h"
#include "platform/ground/system/run.h"
#include "platform/sound/sound_reader.h"
#include "platform/sound/sound_stream.h"

#include <algorithm>
#include <array>

namespace platform {

// All voices that play. What they answer is reckoned here; a device, if there is one, is fed to match.
class SoundStage {
public:
  void begin(Voice&);
  void end(Voice&);
  void setPaused(Voice&, bool);
  void advance(float realSeconds);
  void addEar(Ear& ear) { m_ears.push_back(&ear); }
  void removeEar(Ear& ear) { std::erase(m_ears, &ear); }
  float loudness(const Voice&) const;
  float side(const Voice&) const;

private:
  struct Playing {
    // Not owned. A destroyed voice stops itself, which takes its entry out before the pointer goes
    // stale.
    Voice* voice;
    std::unique_ptr<SoundReader> reader;  // both only where sound is heard
    std::unique_ptr<SoundStream> stream;
  };
  // The device holds this much, from the first frame on, so that sounds go on while a frame takes long.
  static constexpr float heldAhead = 1.5f, piece = 0.1f;

  // The pointer holds until the list next changes.
  Playing* find(const Voice& voice) {
    const auto found = std::ranges::find(m_playing, &voice, &Playing::voice);
    return found == m_playing.end() ? nullptr : &*found;
  }
  // Gives the voice's place in the ear's own axes, with x to the right. Needs at least one ear,
  // which both callers check.
  Vec3 fromEar(const Voice& voice) const {
    const SceneObject& ear = m_ears.front()->object();
    return ear.worldRotation().inverse() * (voice.object().worldPosition() - ear.worldPosition());
  }
  void place(Playing&);
  void feed(Playing&);
  void keepHeard(Playing&);
  std::vector<Playing> m_playing;
  std::vector<Ear*> m_ears;
};

float SoundStage::loudness(const Voice& voice) const {
  const float volume = clamp01(voice.volume);
  if (m_ears.empty() || voice.placed <= 0) return volume;
  const float range = voice.farDistance - voice.nearDistance;
  const float away = length(fromEar(voice));
  // With distances of 1 and 500, a voice 250.5 away reaches 0.5; placed at 0.5 it keeps 0.75 of
  // its volume. Without a range between the distances it is all or nothing at the near one, which
  // also avoids dividing by zero.
  const float reach = range > 0 ? clamp01((voice.farDistance - away) / range) : away <= voice.nearDistance;
  return volume * (1 - voice.placed + voice.placed * reach);
}

// What is near the ear is heard nearly alike on both sides, and only what is placed wholly gets to one side alone.
float SoundStage::side(const Voice& voice) const {
  if (m_ears.empty() || voice.farDistance <= 0) return 0;
  return clamp01(voice.placed) * clamp(fromEar(voice).x / voice.farDistance, -1, 1);
}

void SoundStage::begin(Voice& voice) {
  // Keeps one entry for each voice: a restart drops the old reader and stream.
  end(voice);
  m_playing.push_back({&voice, nullptr, nullptr});
  // The entry stays without reader and stream, so time still passes for the voice.
  if (!soundIsHeard()) return;
  Playing& playing = m_playing.back();
  playing.reader = std::make_unique<SoundReader>(voice.sound);
  playing.stream = std::make_unique<SoundStream>(voice.sound->rate(), voice.sound->channels());
}

void SoundStage::end(Voice& voice) {
  std::erase_if(m_playing, [&](const Playing& playing) { return playing.voice == &voice; });
}

void SoundStage::setPaused(Voice& voice, bool paused) {
  if (Playing* playing = find(voice); playing && playing->stream) playing->stream->setPaused(paused);
}

void SoundStage::place(Playing& playing) {
  const Voice& voice = *playing.voice;
  playing.stream->setVolume(loudness(voice));
  playing.stream->setSide(side(voice));
}

void SoundStage::feed(Playing& playing) {
  std::array<int16_t, 9600> samples;
  const Sound& sound = *playing.voice->m_played;
  // A tenth of a second in whole frames: 4410 frames or 8820 samples for stereo at 44100 hertz.
  const size_t size = std::min(samples.size(), cut<size_t>(piece * sound.rate()) * sound.channels());
  // With 1.25 seconds waiting, 0.25 are missing and three pieces are added.
  for (float missing = heldAhead - playing.stream->waiting(); missing > 0; missing -= piece) {
    size_t count = playing.reader->read({samples.data(), size});
    if (count == 0 && playing.voice->loop) {
      playing.reader->toStart();
      count = playing.reader->read({samples.data(), size});
    }
    // Reached at the end of a sound that does not loop, or when even the rewound reader gives
    // nothing.
    if (count == 0) return;
    playing.stream->add({samples.data(), count});
  }
}

void SoundStage::advance(float realSeconds) {
  keepSoundDeviceOpen(realSeconds);
  // The test does the frame's work as well: false keeps the entry, true removes it.
  std::erase_if(m_playing, [&](Playing& playing) {
    Voice& voice = *playing.voice;
    // Not wrapped when a sound loops, so a loop switched off after its first round ends at the
    // next advance.
    if (voice.m_state == Voice::State::Playing) voice.m_position += realSeconds;
    if (voice.sound != voice.m_played) voice.m_state = Voice::State::Still;
    else if (voice.m_position < voice.m_played->length() || voice.loop) return keepHeard(playing), false;
    voice.m_state = Voice::State::Still;
    // The device runs a little behind and may have an end to play.
    return voice.sound != voice.m_played || !playing.stream || playing.stream->waiting() <= 0;
  });
}

// A paused voice still follows its volume and place but gets no new samples.
void SoundStage::keepHeard(Playing& playing) {
  if (!playing.stream) return;
  place(playing);
  if (playing.voice->m_state == Voice::State::Playing) feed(playing);
}

// ---- Voices and the ear

void Voice::play() {
  if (!sound) return;
  // Has to be set before the stage next feeds the voice, which reads the format from here.
  m_played = sound;
  m_position = 0;
  m_state = State::Playing;
  single<SoundStage>().begin(*this);
}

void Voice::stop() {
  m_state = State::Still;
  single<SoundStage>().end(*this);
}

void Voice::pause() {
  if (!playing()) return;
  m_state = State::Paused;
  single<SoundStage>().setPaused(*this, true);
}

void Voice::resume() {
  // A sound exchanged during the pause cannot be resumed; it needs a fresh start.
  if (m_state != State::Paused || sound != m_played) return;
  m_state = State::Playing;
  single<SoundStage>().setPaused(*this, false);
}

// Comparing the sounds makes the answer false as soon as another is assigned, before the stage has
// noticed.
bool Voice::playing() const { return m_state == State::Playing && sound == m_played; }
float Voice::loudness() const { return single<SoundStage>().loudness(*this); }
float Voice::side() const { return single<SoundStage>().side(*this); }
void Voice::destroyed() { stop(); }

void Ear::switchedOn() { single<SoundStage>().addEar(*this); }
void Ear::switchedOff() { single<SoundStage>().removeEar(*this); }

void advanceSounds(float realSeconds) { single<SoundStage>().advance(realSeconds); }

}  // namespace platform

PLATFORM_CLASS(platform::Voice)
PLATFORM_CLASS(platform::Ear)
