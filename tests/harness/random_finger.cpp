#include "harness/random_finger.h"

#include "platform/widgets/pointer.h"
#include "platform/widgets/widget_rect.h"

#include <algorithm>

using namespace platform;

namespace {

constexpr Vec2 screenSize{1334, 750};

bool onScreen(Vec2 at) { return at.x >= 0 && at.y >= 0 && at.x < screenSize.x && at.y < screenSize.y; }

bool liesIn(const SceneObject* object, const SceneObject& whole) {
  while (object && object != &whole) object = object->parent();
  return object;
}

void collectControls(const SceneObject& object, std::vector<Vec2>& places) {
  if (!object.on()) return;
  if (rectOf(object) && object.find<PointerTaker>()) {
    const Vec2 middle = Finger::middleOf(object);
    if (onScreen(middle) && liesIn(widgetAt(middle), object)) places.push_back(middle);
  }
  for (const SceneObject* child : object.children()) collectControls(*child, places);
}

}  // namespace

void RandomFinger::play(float seconds) {
  const auto now = [&] { return static_cast<double>(m_run.clock.utc) + m_run.clock.nanoseconds() * 1e-9; };
  const double end = now() + seconds;
  while (now() < end) makeOneMove();
}

void RandomFinger::makeOneMove() {
  const Vec2 at = target();
  const int percent = m_random.whole(0, 100);
  if (isAvoided(at)) m_run.frames(1);
  else if (percent < 50) m_finger.tap(at);
  else if (percent < 62) tapTwice(at);
  else if (percent < 68) hold(at);
  else if (percent < 82) dragAndRest(at, target());
  else if (percent < 90) throwFrom(at);
  else m_run.frames(m_random.whole(20, 140));
  m_run.frames(m_random.whole(0, 16));
}

void RandomFinger::tapTwice(Vec2 at) {
  m_finger.tap(at);
  m_run.frames(m_random.whole(0, 6));
  if (!isAvoided(at)) m_finger.tap(at);
}

void RandomFinger::hold(Vec2 at) {
  m_finger.press(at);
  m_run.frames(m_random.whole(15, 70));
  m_finger.lift();
}

void RandomFinger::dragAndRest(Vec2 from, Vec2 to) {
  m_finger.press(from);
  m_finger.slideTo(to, m_random.whole(6, 25));
  m_run.frames(m_random.whole(0, 8));
  m_finger.lift();
}

void RandomFinger::throwFrom(Vec2 from) { m_finger.drag(from, anywhere(), m_random.whole(2, 5)); }

Vec2 RandomFinger::target() {
  if (m_random.whole(0, 5) == 0) return anywhere();
  const std::vector<Vec2> places = controls();
  if (places.empty()) return anywhere();
  return places[static_cast<size_t>(m_random.whole(0, static_cast<int>(places.size())))];
}

Vec2 RandomFinger::anywhere() { return {m_random.real(0, screenSize.x - 1), m_random.real(0, screenSize.y - 1)}; }

std::vector<Vec2> RandomFinger::controls() const {
  std::vector<Vec2> places;
  for (int scene = 0; scene < sceneCount(); ++scene)
    for (const SceneObject* object : topLevelObjects(scene)) collectControls(*object, places);
  return places;
}

bool RandomFinger::isAvoided(Vec2 at) const {
  if (m_avoided.empty()) return false;
  for (const SceneObject* object = widgetAt(at); object; object = object->parent())
    if (std::ranges::find(m_avoided, object->name) != m_avoided.end()) return true;
  return false;
}
