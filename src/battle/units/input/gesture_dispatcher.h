// Takes the player's gestures on the battlefield and the main map, drops those that land on the interface, and hands
// the others on to the game camera.
#pragma once

#include "platform/battlefield/gestures.h"
#include "platform/ground/objects/component.h"

class RD_CameraController_RTS;

class LC_GestureDispatcher : public platform::Component, public platform::GestureListener {
public:
  void switchedOn() override;
  void switchedOff() override;

  void drag(platform::GesturePhase ePhase, platform::Vec2 kPosition, platform::Vec2 kDelta) override;
  void pinch(platform::GesturePhase ePhase, float fDelta) override;
  void twist(platform::GesturePhase ePhase, float fDegrees) override;

  platform::Ref<RD_CameraController_RTS> m_kCameraController;

  BOOST_DESCRIBE_CLASS(LC_GestureDispatcher, (platform::Component), (m_kCameraController), (), ())
};
