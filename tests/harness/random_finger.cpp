/*
 * Makes one random move after another: it picks a control by a weight that falls with each tap,
 * pulls the map if the control is out of sight, and then taps, holds, drags, throws or waits. The
 * choices come from one seeded generator, so an added or dropped draw changes all that follows for
 * a seed. Controls can vanish while frames run, so the place to touch is worked out only after the
 * pull.
 */
#include "harness/random_finger.h"

#include "harness/tapping_player.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/pointer.h"
#include "platform/widgets/widget_rect.h"

#include <algorithm>

using namespace platform;

namespace {

constexpr Vec2 screenSize{1334, 750};
constexpr Vec2 screenMiddle{screenSize.x / 2, screenSize.y / 2};

bool onScreen(Vec2 at) { return at.x >= 0 && at.y >= 0 && at.x < screenSize.x && at.y < screenSize.y; }

Vec2 withinScreen(Vec2 at) {
  return {std::clamp(at.x, 0.0f, screenSize.x - 1), std::clamp(at.y, 0.0f, screenSize.y - 1)};
}

bool inSight(const SceneObject& control) {
  return onScreen(Finger::middleOf(control)) && TappingPlayer::canReach(control);
}

bool standsOnTheMap(const SceneObject& control) {
  const Canvas* canvas = control.findAbove<Canvas>();
  return canvas && canvas->kind == Canvas::World;
}

// A widget in the middle would take the press that is meant for the ground.
bool mapCanBePulled() { return !widgetAt(screenMiddle); }

void collectControls(SceneObject& object, bool allOfTheMap, std::vector<SceneObject*>& controls) {
  if (!object.on()) return;
  if (rectOf(object) && object.find<PointerTaker>() && (inSight(object) || (allOfTheMap && standsOnTheMap(object))))
    controls.push_back(&object);
  for (SceneObject* child : object.children()) collectControls(*child, allOfTheMap, controls);
}

// Without the numbers that pools give.
std::string pathOf(const SceneObject& object) {
  // "Cell|12" becomes "Cell". A name without the bar stays whole, since find then gives npos.
  return (object.parent() ? pathOf(*object.parent()) + "/" : "") + object.name.substr(0, object.name.find('|'));
}

}  // namespace

void RandomFinger::play(float seconds) {
  const auto now = [&] { return static_cast<double>(m_run.clock.utc) + m_run.clock.nanoseconds() * 1e-9; };
  const double end = now() + seconds;
  while (now() < end) makeOneMove();
}

void RandomFinger::makeOneMove() {
  const Ref<SceneObject> control = chooseControl();
  const int percent = m_random.whole(0, 100);
  const bool onlyWaits = percent >= 90;
  if (!onlyWaits) pullIntoSight(control);  // both in one move would outlast the time that a server has to answer
  const Vec2 at = placeOf(control);
  // Counted before the test for avoided places, so an avoided control also loses its attraction
  // and the finger turns to others.
  if (control && percent < 62) ++m_taps[pathOf(*control)];
  // One frame still passes: the pause at the end may be 0, and without any frame play() would come
  // no nearer to its end.
  if (isAvoided(at)) m_run.frames(1);
  else if (percent < 50) m_finger.tap(at);
  else if (percent < 62) tapTwice(at);
  else if (percent < 68) hold(at);
  else if (percent < 82) dragAndRest(at, placeOf(chooseControl()));
  else if (!onlyWaits) throwFrom(at);
  else m_run.frames(m_random.whole(20, 140));
  m_run.frames(m_random.whole(0, 16));
}

void RandomFinger::tapTwice(Vec2 at) {
  m_finger.tap(at);
  m_run.frames(m_random.whole(0, 6));
  // The first tap may have brought something else to this place, so it is tested again.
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

void RandomFinger::pullIntoSight(Ref<SceneObject> control) {
  constexpr int mostPulls = 6, framesOfPull = 8, framesOfRest = 5;
  for (int pull = 0; pull < mostPulls && control && !inSight(*control) && mapCanBePulled(); ++pull) {
    // Mirrors the control through the middle. One at x = 1600 gives 1334 - 1600 = -266, which is
    // held at 0, so the finger slides 667 to the left. If the map follows it, the control comes to
    // 933, in sight; farther ones take more pulls.
    const Vec2 opposite = screenSize - Finger::middleOf(*control);
    m_finger.press(screenMiddle);
    m_finger.slideTo(withinScreen(opposite), framesOfPull);
    m_run.frames(framesOfRest);
    m_finger.lift();
    m_run.frames(framesOfRest);
  }
}

SceneObject* RandomFinger::chooseControl() {
  if (m_random.whole(0, 5) == 0) return nullptr;
  std::vector<SceneObject*> controls;
  for (int scene = 0; scene < sceneCount(); ++scene)
    for (SceneObject* object : topLevelObjects(scene)) collectControls(*object, mapCanBePulled(), controls);
  if (controls.empty()) return nullptr;

  // Each has a stretch of a line, the shorter the more often it was tapped.
  std::vector<float> ends;
  for (const SceneObject* control : controls) {
    // The weights are 1, 1/4 and 1/9 after no, one and two taps, so three such controls end at 1,
    // 1.25 and 1.36. A draw of 1.1 falls to the second, as lower_bound finds the first end that is
    // not below it.
    const auto staleness = static_cast<float>(1 + m_taps[pathOf(*control)]);
    ends.push_back((ends.empty() ? 0 : ends.back()) + 1 / (staleness * staleness));
  }
  return controls[static_cast<size_t>(std::ranges::lower_bound(ends, m_random.real(0, ends.back())) - ends.begin())];
}

Vec2 RandomFinger::placeOf(const SceneObject* control) {
  return control ? withinScreen(Finger::middleOf(*control)) : anywhere();
}

Vec2 RandomFinger::anywhere() { return {m_random.real(0, screenSize.x - 1), m_random.real(0, screenSize.y - 1)}; }

bool RandomFinger::isAvoided(Vec2 at) const {
  if (m_avoided.empty()) return false;
  for (const SceneObject* object = widgetAt(at); object; object = object->parent())
    if (std::ranges::find(m_avoided, object->name) != m_avoided.end()) return true;
  return false;
}
