/*
 * Turns the touches, wheel and right button of Input into calls on the listeners. advance()
 * handles wheel and mouse first, then the end of a single finger, then the fingers still down.
 * m_hand carries the state from frame to frame and decides whether a touch starts a press,
 * continues it or is ignored. tell() hands each result to the listeners in the order in which they
 * joined.
 */
#include "platform/ground/system/gestures.h"

#include "platform/ground/objects/guarded.h"
#include "platform/ground/system/game_clock.h"
#include "platform/ground/system/run.h"

#include <algorithm>
#include <cmath>

namespace platform {

namespace {
constexpr float stillness = 10;  // pixels that a tap or a press may move
constexpr float pressTime = 0.5f, doubleTapTime = 0.4f, doubleTapReach = 40;
constexpr float pinchStart = 10, twistStart = 5;
constexpr float pinchPerNotch = 25, twistPerPixel = 0.3f;
constexpr float pixelsPerInch = 326;

const Touch* findFinger(std::span<const Touch> touches, int id) {
  for (const Touch& touch : touches)
    if (touch.id == id) return &touch;
  return nullptr;
}

float angleOf(Vec2 v) { return degrees(std::atan2(v.y, v.x)); }
// The result lies between -180 and 180: from 170 to -170 is a turn of 20, not of -340.
float shortestTurn(float from, float to) { return std::remainder(to - from, 360.0f); }
}  // namespace

float pixelsToCentimetres(float pixels) { return pixels / pixelsPerInch * 2.54f; }

GestureListener::~GestureListener() {
  if (m_listens && Run::current()) single<Gestures>().forget(*this);
}

void Gestures::listen(GestureListener& listener) {
  if (std::exchange(listener.m_listens, true)) return;
  m_listeners.push_back(&listener);
}

void Gestures::forget(GestureListener& listener) {
  listener.m_listens = false;
  // The slot is emptied, not erased, because a listener may go while tell() walks the list;
  // advance() removes the empty slots.
  std::replace(m_listeners.begin(), m_listeners.end(), &listener, static_cast<GestureListener*>(nullptr));
}

template<class Call> void Gestures::tell(Call call) {
  // An index stays valid when a call adds a listener and the vector moves; the new one is then
  // told in the same round.
  for (size_t i = 0; i < m_listeners.size(); ++i)
    if (m_listeners[i]) guarded("gesture", [&] { call(*m_listeners[i]); });
}

void Gestures::advance() {
  std::erase(m_listeners, nullptr);
  m_sinceTap += realFrameTime();
  const Input& input = single<Input>();
  pinchByWheel(input.wheel().y);
  twistByMouse(input);

  const std::span<const Touch> touches = input.touches();
  if (m_hand == Hand::One) {
    const Touch* finger = findFinger(touches, m_finger);
    if (!finger || finger->phase == TouchPhase::Ended) m_hand = Hand::Away;
    if (!finger) endDrag();  // the window lost it with its focus
    else if (finger->phase == TouchPhase::Ended) lift(finger->position);
  }

  const Touch* down[2] = {};
  int count = 0;
  // A third finger is ignored while the first two in the list stay down.
  for (const Touch& touch : touches)
    if (touch.phase != TouchPhase::Ended && count < 2) down[count++] = &touch;

  // A pair that loses or changes a finger ends for good: Leaving keeps the finger that remains
  // from starting a press or a drag.
  if (m_hand == Hand::Two && (count < 2 || down[0]->id != m_finger || down[1]->id != m_otherFinger)) endTwo();
  if (m_hand == Hand::Leaving) {
    if (count == 0) m_hand = Hand::Away;
    return;
  }
  if (count == 1) oneFinger(*down[0]);
  if (count == 2) twoFingers(*down[0], *down[1]);
}

void Gestures::oneFinger(const Touch& touch) {
  if (m_hand == Hand::Away) {
    m_hand = Hand::One;
    m_finger = touch.id;
    m_start = m_last = touch.position;
    m_downFor = 0;
    m_pressed = m_dragging = false;
    tell([&](GestureListener& l) { l.press(touch.position); });
    return;
  }
  m_downFor += realFrameTime();
  drag(touch.position);
  // A drag rules out the long press, but a drag may still follow a long press.
  if (m_dragging || m_pressed || m_downFor < pressTime) return;
  m_pressed = true;
  tell([&](GestureListener& l) { l.longPress(touch.position); });
}

// The way counts from the press on, so that what is dragged stays under the finger.
void Gestures::drag(Vec2 to) {
  if (!m_dragging && distance(to, m_start) <= stillness) return;
  if (!std::exchange(m_dragging, true)) tell([&](GestureListener& l) { l.drag(GesturePhase::Started, m_start, {}); });
  // m_last stays at the press until the drag starts. A finger seen 4 and then 12 pixels away gets
  // 12 as its first delta, not 8.
  const Vec2 delta = to - std::exchange(m_last, to);
  if (delta != Vec2{}) tell([&](GestureListener& l) { l.drag(GesturePhase::Updated, to, delta); });
}

void Gestures::endDrag() {
  if (std::exchange(m_dragging, false)) tell([&](GestureListener& l) { l.drag(GesturePhase::Ended, m_last, {}); });
}

void Gestures::lift(Vec2 position) {
  // The last move may only now exceed the stillness; the lift then ends a drag and is no tap.
  drag(position);
  if (m_dragging) return endDrag();
  if (m_pressed) return;
  const bool second = m_sinceTap <= doubleTapTime && distance(position, m_tapPlace) <= doubleTapReach;
  // After a double tap the time is put out of reach, so that a third quick tap counts as a first
  // one again: taps at 0, 0.3 and 0.6 s make one double tap.
  m_sinceTap = second ? 1000 : 0;
  m_tapPlace = position;
  tell([&](GestureListener& l) { l.tap(position); });
  if (second) tell([&](GestureListener& l) { l.doubleTap(position); });
}

void Gestures::twoFingers(const Touch& one, const Touch& other) {
  const Vec2 between = other.position - one.position;
  const float span = length(between), angle = angleOf(between);
  if (m_hand != Hand::Two) {
    // The first frame with two fingers only closes a running drag and stores distance and angle to
    // measure from.
    if (m_hand == Hand::One) endDrag();
    m_hand = Hand::Two;
    m_finger = one.id;
    m_otherFinger = other.id;
    m_span = span;
    m_angle = angle;
    m_pinching = m_twisting = false;
    return;
  }
  if (m_pinching || std::abs(span - m_span) > pinchStart) {
    const GesturePhase phase = m_pinching ? GesturePhase::Updated : GesturePhase::Started;
    // The way to the threshold is swallowed, so that nothing jumps at the start: from 100 to 112
    // pixels tells Started with 0, then 115 tells Updated with 3.
    const float delta = m_pinching ? span - m_span : 0;
    m_pinching = true;
    m_span = span;
    tell([&](GestureListener& l) { l.pinch(phase, delta); });
  }
  // Twisting has its own start and its own last value, so it can run together with a pinch.
  if (m_twisting || std::abs(shortestTurn(m_angle, angle)) >= twistStart) {
    const GesturePhase phase = m_twisting ? GesturePhase::Updated : GesturePhase::Started;
    const float turned = m_twisting ? shortestTurn(m_angle, angle) : 0;
    m_twisting = true;
    m_angle = angle;
    tell([&](GestureListener& l) { l.twist(phase, turned); });
  }
}

void Gestures::pinchByWheel(float notches) {
  // A wheel turn is a whole pinch within one frame, 50 pixels for two notches. It is left out
  // during a two-finger gesture, whose own pinch it would cut short.
  if (notches == 0 || m_hand == Hand::Two) return;
  tell([](GestureListener& l) { l.pinch(GesturePhase::Started, 0); });
  tell([&](GestureListener& l) { l.pinch(GesturePhase::Updated, notches * pinchPerNotch); });
  tell([](GestureListener& l) { l.pinch(GesturePhase::Ended, 0); });
}

void Gestures::twistByMouse(const Input& input) {
  const std::optional<float> now = input.held(Button::Right) ? std::optional(input.pointer().x) : std::nullopt;
  const std::optional<float> before = std::exchange(m_mouseTwistsAt, now);
  // Equal values mean a still pointer or a button that is up in both frames. Otherwise a missing
  // old value starts the twist and a missing new one ends it; 10 pixels to the right turn by 3
  // degrees.
  if (now == before) return;
  const GesturePhase phase = !before ? GesturePhase::Started : !now ? GesturePhase::Ended : GesturePhase::Updated;
  const float turned = phase == GesturePhase::Updated ? (*now - *before) * twistPerPixel : 0;
  tell([&](GestureListener& l) { l.twist(phase, turned); });
}

void Gestures::endTwo() {
  m_hand = Hand::Leaving;
  // The flags stay set here; twoFingers() clears them when the next pair comes down.
  if (m_pinching) tell([](GestureListener& l) { l.pinch(GesturePhase::Ended, 0); });
  if (m_twisting) tell([](GestureListener& l) { l.twist(GesturePhase::Ended, 0); });
}

}  // namespace platform
