// Pointer, touches and keys of this frame. The window and the tests feed it through the same calls; widgets and
// gestures read it. Positions are points of the surface that the game draws on, origin lower left, clamped to it.
// Without a pointer the position is the middle of the surface.
#pragma once

#include "platform/ground/basics/mathematics.h"

#include <boost/describe.hpp>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

constexpr Vec2 surfaceSize{1334, 750};  // whatever the window's

enum class Button { Left, Middle, Right };
BOOST_DESCRIBE_ENUM(Button, Left, Middle, Right)
enum class Key { W, A, S, D, Return, Enter, Backspace };
enum class TouchPhase { Began, Moved, Ended };
struct Touch {
  int id = 0;
  TouchPhase phase = TouchPhase::Began;
  Vec2 position;
};

class Input {
public:
  Vec2 pointer() const { return m_pointer; }
  bool hovers() const { return m_hovers; }         // a mouse points also between its presses, a finger does not
  Vec2 pointerMotion() const { return m_motion; }  // of this frame, times 0.1
  Vec2 wheel() const { return m_wheel; }
  std::string_view typed() const { return m_typed; }
  bool held(Button) const;  // a finger counts as the left button
  bool held(Key) const;
  bool pressed(Key) const;  // in this frame
  // The left button counts as a finger. A touch that ended is listed once more, as Ended; one that the window lost
  // with its focus is gone without an end.
  std::span<const Touch> touches() const { return m_touches; }

  void feedTouch(int id, TouchPhase, Vec2 position);
  void feedMouse(Vec2 position);
  void feedButton(Button, bool down);
  void feedWheel(Vec2);
  void feedKey(Key, bool down);
  void feedText(std::string_view);
  void losePointer();    // it left the window
  void loseFocus();      // and with it what is held
  void missNextPress();  // the system will keep back the left button's next press, and tell only its release

  void beginFrame();  // by the run: what was fed becomes this frame's input
private:
  struct Fed {
    enum class Kind { touch, mouse, button, wheel, key, text, noPointer, noFocus, noPress } kind{};
    int index = 0;  // touch id, button or key
    TouchPhase phase{};
    bool down = false;
    Vec2 value{};
    std::string text{};
  };
  std::optional<Touch> touchOf(const Fed&) const;
  bool comesTooSoon(const Touch&) const;
  bool lacksItsPress(const Touch&) const;
  const Touch* findTouch(int id) const;
  void take(const Fed&);
  void take(const Touch&);
  void movePointer(Vec2 to, bool counts);
  void dropPointer();
  void dropAllHeld();

  Vec2 m_pointer{surfaceSize.x / 2, surfaceSize.y / 2}, m_motion, m_wheel;
  bool m_hasPointer = false, m_hovers = false, m_missesPress = false;
  std::string m_typed;
  std::vector<Touch> m_touches;
  bool m_lostTouch = false;  // in this frame, by its end or with the focus
  std::vector<Fed> m_fed;
  bool m_buttons[3] = {};
  bool m_keys[7] = {}, m_keysPressed[7] = {};
};

}  // namespace platform
