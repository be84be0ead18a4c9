/*
 * Queues what the window feeds and turns it into one consistent state per frame. The feed calls
 * only append to m_fed; beginFrame() clears what belonged to the last frame, then takes entries in
 * order until one would hide a step of a touch. That entry and the rest stay queued for the next
 * frame. Mouse and left button pass through the same touch path as fingers, under the id -1.
 */
#include "platform/ground/system/input.h"

#include <algorithm>
#include <cmath>

namespace platform {

namespace {

constexpr Vec2 middle{surfaceSize.x / 2, surfaceSize.y / 2};
constexpr int mouseTouch = -1, left = static_cast<int>(Button::Left);

Vec2 onSurface(Vec2 position) { return {clamp(position.x, 0, surfaceSize.x), clamp(position.y, 0, surfaceSize.y)}; }

}  // namespace

void Input::feedTouch(int id, TouchPhase phase, Vec2 position) {
  m_fed.push_back({.kind = Fed::Kind::touch, .index = id, .phase = phase, .value = onSurface(position)});
}
void Input::feedMouse(Vec2 position) { m_fed.push_back({.kind = Fed::Kind::mouse, .value = onSurface(position)}); }
void Input::feedButton(Button button, bool down) {
  m_fed.push_back({.kind = Fed::Kind::button, .index = static_cast<int>(button), .down = down});
}
void Input::feedWheel(Vec2 turned) { m_fed.push_back({.kind = Fed::Kind::wheel, .value = turned}); }
void Input::feedKey(Key key, bool down) {
  m_fed.push_back({.kind = Fed::Kind::key, .index = static_cast<int>(key), .down = down});
}
void Input::feedText(std::string_view text) { m_fed.push_back({.kind = Fed::Kind::text, .text = std::string(text)}); }
void Input::losePointer() { m_fed.push_back({.kind = Fed::Kind::noPointer}); }
void Input::loseFocus() { m_fed.push_back({.kind = Fed::Kind::noFocus}); }
void Input::missNextPress() { m_fed.push_back({.kind = Fed::Kind::noPress}); }

bool Input::held(Button button) const {
  if (m_buttons[static_cast<int>(button)]) return true;
  return button == Button::Left &&
         std::any_of(m_touches.begin(), m_touches.end(), [](const Touch& t) { return t.phase != TouchPhase::Ended; });
}
bool Input::held(Key key) const { return m_keys[static_cast<int>(key)]; }
bool Input::pressed(Key key) const { return m_keysPressed[static_cast<int>(key)]; }

void Input::beginFrame() {
  m_motion = m_wheel = {};
  m_typed.clear();
  std::fill(std::begin(m_keysPressed), std::end(m_keysPressed), false);
  // Touches that ended have been shown for one frame and go now; the others lose Began, which lets
  // their waiting moves and lifts pass below. Press, move and lift fed at once thus take two
  // frames: the press, then the other two.
  std::erase_if(m_touches, [](const Touch& touch) { return touch.phase == TouchPhase::Ended; });
  for (Touch& touch : m_touches) touch.phase = TouchPhase::Moved;
  m_lostTouch = false;

  auto next = m_fed.begin();
  for (; next != m_fed.end(); ++next) {
    std::optional<Touch> touch = touchOf(*next);
    if (touch && lacksItsPress(*touch)) {
      // The withheld press is put in before its release and examined in its place. insert() may
      // move the vector, so the iterator is taken anew. Once the press is taken, the release
      // behind it comes too soon and waits a frame.
      next = m_fed.insert(next, {.kind = Fed::Kind::button, .index = left, .down = true});
      touch = touchOf(*next);
    }
    if (touch && comesTooSoon(*touch)) break;
    take(*next);
  }
  m_fed.erase(m_fed.begin(), next);
}

std::optional<Touch> Input::touchOf(const Fed& fed) const {
  if (fed.kind == Fed::Kind::touch) return Touch{fed.index, fed.phase, fed.value};
  if (fed.kind == Fed::Kind::mouse) return Touch{mouseTouch, TouchPhase::Moved, fed.value};
  if (fed.kind != Fed::Kind::button || fed.index != left) return std::nullopt;
  // A button event carries no position, so it takes the pointer's, which is right only because
  // earlier moves have already been taken.
  return Touch{mouseTouch, fed.down ? TouchPhase::Began : TouchPhase::Ended, m_pointer};
}

// However much happens within a slow frame, nobody misses a step of it: a press is seen at its own place before the
// finger moves on or lifts, and a lifted finger before the next press. What comes too soon waits, with all behind it.
bool Input::comesTooSoon(const Touch& next) const {
  // Even a press of another finger waits for the next frame once a touch has been lost in this
  // one.
  if (next.phase == TouchPhase::Began) return m_lostTouch;
  const Touch* touch = findTouch(next.id);
  const bool beganNow = touch && touch->phase == TouchPhase::Began;
  // A move to the same place hides nothing and may pass.
  return beganNow && (next.phase == TouchPhase::Ended || next.position != touch->position);
}

bool Input::lacksItsPress(const Touch& next) const {
  return m_missesPress && next.id == mouseTouch && next.phase == TouchPhase::Ended && !findTouch(mouseTouch);
}

const Touch* Input::findTouch(int id) const {
  const auto place = std::find_if(m_touches.begin(), m_touches.end(), [id](const Touch& touch) {
    // An ended touch is still listed in its last frame, but its id counts as free.
    return touch.id == id && touch.phase != TouchPhase::Ended;
  });
  return place == m_touches.end() ? nullptr : &*place;
}

void Input::take(const Fed& fed) {
  if (const std::optional<Touch> touch = touchOf(fed)) take(*touch);
  switch (fed.kind) {
    case Fed::Kind::touch: return;
    case Fed::Kind::mouse:
      // The first position after the pointer was away is no motion, or the jump from the middle
      // would count.
      movePointer(fed.value, m_hasPointer);
      m_hovers = true;
      return;
    case Fed::Kind::button: m_buttons[fed.index] = fed.down; return;
    case Fed::Kind::wheel: m_wheel += fed.value; return;
    case Fed::Kind::key:
      // A key that goes down and up within one frame still counts as pressed, though no longer as
      // held.
      m_keysPressed[fed.index] |= fed.down;
      m_keys[fed.index] = fed.down;
      return;
    case Fed::Kind::text: m_typed += fed.text; return;
    case Fed::Kind::noPointer: return dropPointer();
    case Fed::Kind::noFocus: return dropAllHeld();
    case Fed::Kind::noPress: m_missesPress = true; return;
  }
}

void Input::take(const Touch& next) {
  Touch* present = const_cast<Touch*>(findTouch(next.id));
  if (next.id == mouseTouch && next.phase == TouchPhase::Began) m_missesPress = false;
  if (next.id != mouseTouch) {
    // A finger that has just come down moves the pointer without motion; only its later moves
    // count.
    movePointer(next.position, present != nullptr);
    m_hovers = false;
  }
  // A move keeps the phase, so a touch stays Began for its whole first frame. Moves and ends of an
  // unknown id add no touch, such as mouse moves with the left button up.
  if (present) *present = {next.id, next.phase == TouchPhase::Ended ? next.phase : present->phase, next.position};
  else if (next.phase == TouchPhase::Began) m_touches.push_back(next);
  m_lostTouch |= present && next.phase == TouchPhase::Ended;
}

void Input::dropPointer() {
  m_pointer = middle;
  m_hasPointer = m_hovers = false;
}

// What is held while the focus goes may be released where nobody tells.
void Input::dropAllHeld() {
  dropPointer();
  m_touches.clear();
  // Makes a new press wait a frame, so that readers see the touch missing. The mouse always has
  // the same id, and its next press would otherwise look like the old one going on.
  m_lostTouch = true;
  m_missesPress = false;
  std::fill(std::begin(m_buttons), std::end(m_buttons), false);
}

void Input::movePointer(Vec2 to, bool counts) {
  // 30 pixels to the right add 3; several moves in one frame add up.
  if (counts) m_motion += (to - m_pointer) * 0.1f;
  m_pointer = to;
  m_hasPointer = true;
}

}  // namespace platform
