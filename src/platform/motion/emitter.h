// Particles: sparks, smoke, bubbles. An emitter either plays by itself, or is moved in explicit steps by whoever
// drives it; one driven so never moves on its own.
//
// Particles are born around the object and fly along its up axis. The object's scale does not change them.
#pragma once

#include "platform/picture/drawable.h"

namespace platform {

class Emitter : public Drawable {
public:
  float startSize = 1, startSpeed = 1;  // of particles born from now on
  float duration = 1;                   // of the birth of particles, in seconds
  bool repeats = false, playsOnStart = false;

  float rate = 10;         // born per second
  int burst = 0;           // born at once at the start of each duration
  float life = 1;          // seconds
  float variation = 0.3f;  // share by which size, speed and life differ
  float spread = 25;       // degrees around the up axis; 180: everywhere
  float radius = 0;        // of the ball in which they are born
  float spin = 0;          // degrees a second
  Vec3 pull;               // acceleration in the world
  bool trails = false;     // born particles stay behind when the object moves
  Curve sizeOverLife;      // none: 1
  Gradient colorOverLife;
  SpriteRef sprite;  // none: the material's whole texture

  // Plays by itself, by frame time; stands still while its object is off and goes on afterwards.
  void play(bool withChildren = true);        // nothing new for one that plays already
  void stop(bool withChildren = true);        // no more births; what lives fades out
  bool playing() const { return m_playing; }  // false by itself once the duration has passed, unless it repeats

  // Moves it by exactly this time; fromStart first removes all particles and sets its time to 0.
  void advance(float seconds, bool withChildren, bool fromStart);

  int living() const { return static_cast<int>(m_particles.size()); }

  void created() override;
  void switchedOn() override;
  void switchedOff() override;
  Box bounds() const override;
  void draw(Brush&, const Material&) const override;
  BOOST_DESCRIBE_CLASS(Emitter, (Drawable),
                       (startSize, startSpeed, duration, repeats, playsOnStart, rate, burst, life, variation, spread,
                        radius, spin, pull, trails, sizeOverLife, colorOverLife, sprite),
                       (), ())

private:
  friend class Emitters;
  struct Particle {
    Vec3 place, speed;
    float age = 0, life = 1, size = 1, angle = 0, spin = 0;
  };
  void move(float seconds, bool bears);
  void bear(float seconds);
  Particle newParticle() const;
  std::vector<Particle> m_particles;
  double m_time = 0;  // since it began to play
  float m_due = 0;    // births that did not fill a whole particle yet
  bool m_playing = false, m_driven = false, m_started = false;
};

// The drawing order of all emitters on an object and below it.
constexpr int noEmitterOrder = 10'000'000;
int lowestEmitterOrder(const SceneObject&);  // noEmitterOrder when there is none
void setEmitterOrder(SceneObject&, int);

void advanceEmitters(float gameSeconds);  // the run's call, after motions and clip players

}  // namespace platform
