#include "platform/battlefield/walker.h"

#include "platform/battlefield/collider.h"
#include "platform/battlefield/walking.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scene_object.h"
#include "platform/ground/system/game_clock.h"
#include "platform/ground/system/run.h"

#include <algorithm>

namespace platform {

PLATFORM_CLASS(Walker)

void setGroundHeight(std::function<float(float x, float z)> height) { single<Walking>().height = std::move(height); }

void Walker::created() {
  bindParts(object());
  single<Walking>().walkers.push_back(this);
}

void Walker::destroyed() {
  Walking& walking = single<Walking>();
  walking.forget(*this);
  std::erase(walking.walkers, this);
}

void Walker::switchedOn() { resetClock(); }

void Walker::switchedOff() {
  if (!object().onInScene()) dropPath();
}

void Walker::resetClock() { lastStep = gameTime(); }

void Walker::moveTo(Vec3 target) {
  m_stopped = false;
  faceVelocity = true;
  single<Walking>().request(*this, target);
}

void Walker::follow(const std::vector<Vec3>& points) {
  single<Walking>().follow(*this, points);
  faceVelocity = true;
}

void Walker::mayShoveFor(float seconds) { m_mayShoveUntil = gameTime() + seconds; }

void Walker::stop() {
  dropPath();
  faceVelocity = false;
}

void Walker::dropPath() {
  single<Walking>().forget(*this);
  m_path.clear();
  m_next = 0;
  m_stopped = true;
}

std::optional<Vec3> Walker::nextNode() const {
  if (!hasPath()) return {};
  return m_path[m_next];
}

void Walker::setHeightOffset(float offset) {
  m_heightOffset = offset;
  m_heightChanged = true;
}

}  // namespace platform
