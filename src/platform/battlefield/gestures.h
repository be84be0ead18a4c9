// Taps, presses, drags, pinches and twists, made from the touches of the frame in real time, whatever lies under
// the fingers. They are raised before the widget events of the same frame, so that a button which closes its own
// screen does not let its tap through. Positions are pixels; upwards is positive.
#pragma once

#include "platform/ground/mathematics.h"

#include <memory>

namespace platform {

enum class GesturePhase { Started, Updated, Ended };      // Started carries no movement

class GestureListener {
public:
  GestureListener() = default;
  GestureListener(const GestureListener&) = delete;
  GestureListener& operator=(const GestureListener&) = delete;
  virtual ~GestureListener();                            // stops listening

  virtual void tap(Vec2 /*position*/) {}                 // at once, also for the first tap of two
  virtual void doubleTap(Vec2 /*position*/) {}           // after the second tap, in the same frame
  virtual void longPress(Vec2 /*position*/) {}           // while the finger is still down
  virtual void drag(GesturePhase, Vec2 /*position*/, Vec2 /*delta*/) {}
  virtual void pinch(GesturePhase, float /*delta*/) {}   // change of the fingers' distance in pixels
  virtual void twist(GesturePhase, float /*degrees*/) {} // counter-clockwise is positive
};

class Gestures {                                         // single<Gestures>()
public:
  void listen(GestureListener&);
  void forget(GestureListener&);
  void advance();                                        // by the run, after the keys of the frame

  Gestures();
  ~Gestures();

private:
  struct State;
  std::unique_ptr<State> m_state;
};

float pixelsToCentimetres(float pixels);                 // the same on every machine

}  // namespace platform
