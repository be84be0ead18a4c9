/*
 * Simulates and draws particles as quads that face the view. Emitters enter a shared list while
 * switched on, and advanceEmitters() moves those that are not driven by hand through advance().
 * Each move() ages and moves the living particles first, then bear() adds new ones for the time
 * passed. With trails, particles are kept in world space and stay behind when the object moves;
 * otherwise they are kept in the object's space and follow it, which move(), newParticle() and
 * draw() must all treat alike.
 */
#include "platform/motion/emitter.h"

#include "platform/ground/basics/random.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scene_object.h"
#include "platform/ground/system/run.h"

#include <algorithm>
#include <cmath>

namespace platform {

PLATFORM_CLASS(Emitter)

// All live emitters.
class Emitters {
public:
  std::vector<Emitter*> live;
  void advance(float seconds) {
    // A stopped emitter is still moved, only without births, so that its last particles live out
    // their time.
    for (Emitter* emitter : live)
      if (!emitter->m_driven) emitter->move(seconds, emitter->m_playing);
  }
};

namespace {

constexpr size_t mostParticles = 400;

float varied(float value, float share) { return value * (1 + lookRandom().real(-share, share)); }

// Without a list: effects and screens do this at every tick.
template<class Act> void forEmittersBelow(const SceneObject& object, Act act) {
  for (const auto& component : object.components())
    if (auto* emitter = dynamic_cast<Emitter*>(component.get())) act(*emitter);
  for (const SceneObject* child : object.children()) forEmittersBelow(*child, act);
}

}  // namespace

void Emitter::created() {
  if (materials.empty()) materials.push_back(standardMaterial("Effect"));
}

void Emitter::switchedOn() {
  Drawable::switchedOn();
  single<Emitters>().live.push_back(this);
  // Only the first switching on starts it; m_started keeps later ones from playing it again.
  if (playsOnStart && !m_started) play(false);
  m_started = true;
}

void Emitter::switchedOff() {
  if (trails) m_particles.clear();  // the object may come back somewhere else
  std::erase(single<Emitters>().live, this);
  Drawable::switchedOff();
}

void Emitter::play(bool withChildren) {
  if (withChildren) {
    forEmittersBelow(object(), [](Emitter& emitter) { emitter.play(false); });
    return;
  }
  if (m_playing) return;
  m_playing = true;
  m_driven = false;
  m_time = 0;
  m_due = 0;
}

void Emitter::stop(bool withChildren) {
  if (withChildren) forEmittersBelow(object(), [](Emitter& emitter) { emitter.stop(false); });
  else m_playing = false;
}

void Emitter::advance(float seconds, bool withChildren, bool fromStart) {
  if (withChildren) {
    forEmittersBelow(object(), [=](Emitter& emitter) { emitter.advance(seconds, false, fromStart); });
    return;
  }
  // From here on the shared step leaves this emitter alone, so that no time counts twice. A play()
  // that begins anew hands it back.
  m_driven = true;
  if (fromStart) {
    m_particles.clear();
    m_time = 0;
    m_due = 0;
  }
  move(seconds, true);
}

void Emitter::move(float seconds, bool bears) {
  if (seconds <= 0) return;
  const Quat turn = object().worldRotation();
  // The pull is given in world directions. Particles kept in the object's space need it turned
  // back, or it would rotate with the object.
  const Vec3 pulled = (trails ? pull : turn.inverse() * pull) * seconds;
  std::erase_if(m_particles, [&](Particle& particle) {
    particle.speed += pulled;
    particle.place += particle.speed * seconds;
    particle.angle += particle.spin * seconds;
    return (particle.age += seconds) >= particle.life;
  });
  // Births come after the movement, so a new particle is first drawn at age 0 and at its place of
  // birth.
  if (bears) bear(seconds);
}

// Births of the time that now passes; a burst at the start of each duration.
void Emitter::bear(float seconds) {
  // Never 0, as the rounds below divide by it.
  const float length = std::max(duration, 0.01f);
  const double until = repeats ? m_time + seconds : std::min<double>(m_time + seconds, length);
  // Counts the starts of a duration in this step. With a length of 1, going from 0 to 0.1 gives 1
  // - 0, one burst; from 0.1 to 0.2 none; from 0.95 to 1.05 gives 2 - 1, one again. Without
  // repeats, until stops at the length, so no second burst comes.
  const int rounds = std::max(cut<int>(std::ceil(until / length)) - cut<int>(std::ceil(m_time / length)), 0);
  const float passed = static_cast<float>(std::max(until - m_time, 0.0));
  m_due += rate * passed + static_cast<float>(burst * rounds);
  m_time += seconds;
  if (!repeats && m_time >= length) m_playing = false;
  // The fraction left in m_due is carried on: a rate of 10 with steps of 0.05 bears one particle
  // every second step. Births beyond the limit are dropped, not put off, so that no backlog bursts
  // out later.
  for (; m_due >= 1; --m_due)
    if (m_particles.size() < mostParticles) m_particles.push_back(newParticle());
}

Emitter::Particle Emitter::newParticle() const {
  Random& random = lookRandom();
  // Drawing the cosine evenly, not the angle, spreads directions evenly over the cap around the up
  // axis. A spread of 0 leaves only straight up, 180 gives the whole sphere.
  const float up = random.real(std::cos(radians(clamp(spread, 0, 180))), 1), around = radians(random.real(0, 360));
  const float aside = std::sqrt(std::max(1 - up * up, 0.0f));
  const Vec3 direction{aside * std::cos(around), up, aside * std::sin(around)};
  Particle particle;
  particle.place = random.inBall() * radius;
  particle.speed = direction * varied(startSpeed, variation);
  // Above 0 even with a large variation, because draw() divides the age by it.
  particle.life = std::max(varied(life, variation), 0.01f);
  particle.size = varied(startSize, variation);
  particle.angle = spin != 0 ? random.real(0, 360) : 0;
  particle.spin = spin;
  if (trails) {
    const Quat turn = object().worldRotation();
    particle.place = object().worldPosition() + turn * particle.place;
    particle.speed = turn * particle.speed;
  }
  return particle;
}

// What its particles can reach, whether there are any now or not: being seen must not depend on chance.
Box Emitter::bounds() const {
  const float flown = (startSpeed + 0.5f * length(pull) * life) * life * (1 + variation);
  const float reach = radius + flown + startSize;
  const Vec3 centre = object().worldPosition(), around{reach, reach, reach};
  return {centre - around, centre + around};
}

void Emitter::draw(Brush& brush, const Material&) const {
  if (m_particles.empty()) return;
  Rect t{0, 0, 1, 1};
  if (sprite) {
    brush.use(sprite->texture);
    t = sprite->onTexture();
  }
  const Vec3 centre = object().worldPosition();
  const Quat turn = object().worldRotation();
  const View& view = brush.view();
  const auto corners = brush.quads(static_cast<int>(m_particles.size()));
  for (size_t i = 0; i < m_particles.size(); ++i) {
    const Particle& particle = m_particles[i];
    const float age = particle.age / particle.life;
    const float half = particle.size * (sizeOverLife.size() ? sizeOverLife.at(age) : 1) * 0.5f;
    const float c = std::cos(radians(particle.angle)) * half, s = std::sin(radians(particle.angle)) * half;
    // The view's axes turned by the particle's angle and scaled to half its size; the quad starts
    // at one corner and spans twice each.
    const Vec3 right = view.right * c + view.up * s, up = view.up * c - view.right * s;
    const Vec3 place = trails ? particle.place : centre + turn * particle.place;
    fillQuad(&corners[i * 4], place - right - up, right * 2, up * 2, t, toColor8(colorOverLife.at(age)));
  }
}

int lowestEmitterOrder(const SceneObject& object) {
  int lowest = noEmitterOrder;
  for (const Emitter* emitter : object.findBelow<Emitter>(true)) lowest = std::min(lowest, emitter->order);
  return lowest;
}

// All get the same order, so differences between the emitters below are lost.
void setEmitterOrder(SceneObject& object, int order) {
  for (Emitter* emitter : object.findBelow<Emitter>(true)) emitter->order = order;
}

void advanceEmitters(float gameSeconds) { single<Emitters>().advance(gameSeconds); }

}  // namespace platform
