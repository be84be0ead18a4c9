// Taps, presses, drags, pinches and twists, made from the touches of the frame in real time, whatever lies under
// the fingers. They are raised before the widget events of the same frame, so that a button which closes its own
// screen does not let its tap through. Positions are pixels; upwards is positive.
//
// A mouse pinches with its wheel, and twists by a sideways drag with its right button.
#pragma once

#include "platform/ground/system/input.h"
#include "platform/ground/system/singles.h"

#include <optional>
#include <vector>

namespace platform {

enum class GesturePhase { Started, Updated, Ended };  // only Updated carries movement, the first all since the press

class GestureListener {
public:
  GestureListener() = default;
  GestureListener(const GestureListener&) = delete;
  GestureListener& operator=(const GestureListener&) = delete;
  virtual ~GestureListener();  // stops listening

  virtual void press(Vec2 /*position*/) {}      // one finger comes down, whatever follows
  virtual void tap(Vec2 /*position*/) {}        // at once, also for the first tap of two
  virtual void doubleTap(Vec2 /*position*/) {}  // after the second tap, in the same frame
  virtual void longPress(Vec2 /*position*/) {}  // while the finger is still down
  virtual void drag(GesturePhase, Vec2 /*position*/, Vec2 /*delta*/) {}
  virtual void pinch(GesturePhase, float /*delta*/) {}    // change of the fingers' distance in pixels
  virtual void twist(GesturePhase, float /*degrees*/) {}  // counter-clockwise is positive

private:
  friend class Gestures;
  bool m_listens = false;
};

class Gestures {  // single<Gestures>()
public:
  void listen(GestureListener&);
  void forget(GestureListener&);
  void advance();  // by the run, after the frame's touches are known

private:
  template<class Call> void tell(Call);
  void oneFinger(const Touch&);
  void drag(Vec2 to);
  void endDrag();
  void lift(Vec2 position);
  void twoFingers(const Touch&, const Touch&);
  void endTwo();
  void pinchByWheel(float notches);
  void twistByMouse(const Input&);

  std::vector<GestureListener*> m_listeners;

  enum class Hand { Away, One, Two, Leaving } m_hand = Hand::Away;  // Leaving: after two fingers, until all are up
  int m_finger = 0, m_otherFinger = 0;
  float m_downFor = 0;
  bool m_pressed = false, m_dragging = false, m_pinching = false, m_twisting = false;
  Vec2 m_start, m_last;
  float m_span = 0, m_angle = 0;         // between two fingers, when last told
  std::optional<float> m_mouseTwistsAt;  // the pointer's x while the right button is held
  Vec2 m_tapPlace;
  float m_sinceTap = 1000;
};

float pixelsToCentimetres(float pixels);  // the same on every machine

}  // namespace platform
