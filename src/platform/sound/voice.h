// Voices play sounds, in real time whatever the game speed. Where and how loud a voice is heard follows its object and
// the ear. What a voice answers never depends on the sound device: with none, everything plays on in silence.
#pragma once

#include "platform/ground/objects/component.h"
#include "platform/sound/sound.h"

namespace platform {

class Voice : public Component {
public:
  SoundRef sound;    // a new one stops the old one
  float volume = 1;  // 0..1, acts at once
  bool loop = false;
  float placed = 0;                           // 0: the same everywhere, 1: heard from where the object stands
  float nearDistance = 1, farDistance = 500;  // loudness falls evenly between them

  void play();  // from the beginning, also while playing; nothing without a sound
  void stop();
  void pause();
  void resume();
  bool playing() const;    // false before a start, when ended, stopped or paused
  float loudness() const;  // as it is heard now: volume and distance
  float side() const;      // -1: in the left ear alone, 0: in both alike, 1: in the right one alone

  void destroyed() override;
  BOOST_DESCRIBE_CLASS(Voice, (Component), (sound, volume, loop, placed, nearDistance, farDistance), (), ())

private:
  friend class SoundStage;
  enum class State { Still, Playing, Paused };
  State m_state = State::Still;
  SoundRef m_played;
  double m_position = 0;  // seconds
};

// The listener: hears along its object's forward axis. The first live one counts; without one nothing is placed.
class Ear : public Component {
public:
  void switchedOn() override;
  void switchedOff() override;
  BOOST_DESCRIBE_CLASS(Ear, (Component), (), (), ())
};

// The run's call, after the late updates: all voices go on by this time.
void advanceSounds(float realSeconds);

}  // namespace platform
