#include "platform/ground/system/input.h"

#include <algorithm>
#include <cmath>

namespace platform {

namespace {

constexpr Vec2 surface{1334, 750};
constexpr Vec2 middle = {667, 375};
constexpr int mouseTouch = -1;

Vec2 onSurface(Vec2 position) { return {clamp(position.x, 0, surface.x), clamp(position.y, 0, surface.y)}; }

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
  std::erase_if(m_touches, [](const Touch& touch) { return touch.phase == TouchPhase::Ended; });
  for (Touch& touch : m_touches) touch.phase = TouchPhase::Moved;

  // A press and its release never fall into one frame: the release and all after it wait for the next.
  size_t taken = 0;
  while (taken < m_fed.size() && !endsWhatBeganNow(m_fed[taken])) take(m_fed[taken++]);
  m_fed.erase(m_fed.begin(), m_fed.begin() + static_cast<std::ptrdiff_t>(taken));
}

bool Input::endsWhatBeganNow(const Fed& fed) const {
  const bool touchEnds = fed.kind == Fed::Kind::touch && fed.phase == TouchPhase::Ended;
  const bool buttonEnds = fed.kind == Fed::Kind::button && fed.index == static_cast<int>(Button::Left) && !fed.down;
  if (!touchEnds && !buttonEnds) return false;
  const Touch* touch = findTouch(touchEnds ? fed.index : mouseTouch);
  return touch && touch->phase == TouchPhase::Began;
}

const Touch* Input::findTouch(int id) const {
  const auto place = std::find_if(m_touches.begin(), m_touches.end(), [id](const Touch& touch) {
    return touch.id == id && touch.phase != TouchPhase::Ended;
  });
  return place == m_touches.end() ? nullptr : &*place;
}

void Input::take(const Fed& fed) {
  switch (fed.kind) {
    case Fed::Kind::touch: return touch(fed.index, fed.phase, fed.value);
    case Fed::Kind::mouse:
      movePointer(fed.value, m_hasPointer);
      m_hovers = true;
      if (findTouch(mouseTouch)) touch(mouseTouch, TouchPhase::Moved, fed.value);
      return;
    case Fed::Kind::button:
      m_buttons[fed.index] = fed.down;
      if (fed.index == static_cast<int>(Button::Left))
        touch(mouseTouch, fed.down ? TouchPhase::Began : TouchPhase::Ended, m_pointer);
      return;
    case Fed::Kind::wheel: m_wheel += fed.value; return;
    case Fed::Kind::key:
      m_keysPressed[fed.index] |= fed.down;
      m_keys[fed.index] = fed.down;
      return;
    case Fed::Kind::text: m_typed += fed.text; return;
    case Fed::Kind::noPointer:
      m_pointer = middle;
      m_hasPointer = m_hovers = false;
      return;
  }
}

void Input::movePointer(Vec2 to, bool counts) {
  if (counts) m_motion += (to - m_pointer) * 0.1f;
  m_pointer = to;
  m_hasPointer = true;
}

void Input::touch(int id, TouchPhase phase, Vec2 position) {
  Touch* present = const_cast<Touch*>(findTouch(id));
  if (id != mouseTouch) {
    movePointer(position, present != nullptr);
    m_hovers = false;
  }
  if (!present && phase == TouchPhase::Began) m_touches.push_back({id, phase, position});
  if (!present) return;
  present->position = position;
  if (phase == TouchPhase::Ended) present->phase = phase;
}

}  // namespace platform
