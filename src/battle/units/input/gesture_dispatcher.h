// Takes the player's gestures on the battlefield and the main map, drops those that land on the interface, and hands
// the others on: taps and long presses to the selector, the rest to the game camera. The hero's executor covers the
// whole screen, so taps on it count too, and while it shows, all drags.
//
// A tap waits for the next frame, so that a double tap can take it back.
#pragma once

#include "platform/battlefield/gestures.h"
#include "platform/ground/objects/component.h"

#include <optional>

class LC_UnitSelector;
class RD_CameraController_RTS;

class LC_GestureDispatcher : public platform::Component, public platform::GestureListener {
public:
  void switchedOn() override;
  void switchedOff() override;
  void frame() override;

  void tap(platform::Vec2 kPosition) override;
  void doubleTap(platform::Vec2 kPosition) override;
  void longPress(platform::Vec2 kPosition) override;
  void drag(platform::GesturePhase ePhase, platform::Vec2 kPosition, platform::Vec2 kDelta) override;
  void pinch(platform::GesturePhase ePhase, float fDelta) override;
  void twist(platform::GesturePhase ePhase, float fDegrees) override;

  platform::Ref<LC_UnitSelector> m_kUnitSelector;
  platform::Ref<RD_CameraController_RTS> m_kCameraController;

private:
  struct WaitingTap {
    platform::Vec2 m_kPosition;
    bool m_bForExecutor = false;
    bool m_bOfThisFrame = true;
  };
  void _endLongPress();
  void _deliverTap();

  bool m_bIsLongPressed = false, m_bIsDraging = false;
  std::optional<WaitingTap> m_kLastSingleTapGesture;
  float m_fLastLongPressTime = 0;  // when it ended

  BOOST_DESCRIBE_CLASS(LC_GestureDispatcher, (platform::Component), (m_kUnitSelector, m_kCameraController), (), ())
};
