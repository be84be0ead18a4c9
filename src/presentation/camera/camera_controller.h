// Turns the player's hand into movements of the game camera: a drag or the held middle button pans, the pointer at a
// screen edge moves, a pinch zooms, a twist rotates. It sits beside RD_Camera; gestures come through the dispatcher,
// which keeps away those that belong to the interface or to the troop.
#pragma once

#include "platform/ground/objects/component.h"
#include "platform/ground/system/gestures.h"
#include "presentation/camera/camera.h"

class RD_CameraController_RTS : public platform::Component {
public:
  void firstFrame() override;
  void frame() override;

  void OnDragGesture(platform::GesturePhase ePhase, platform::Vec2 kDelta);
  void OnPinchGesture(platform::GesturePhase ePhase, float fDelta);
  void OnTwistGesture(platform::GesturePhase ePhase, float fDeltaRotation);
  void ZoomCamera(float fZoomDelta);        // pixels; above 0 comes nearer
  void RotateCamera(float fDeltaRotation);  // degrees

  platform::Button MouseOrbitButton = platform::Button::Middle;
  bool AllowScreenEdgeMove = true, ScreenEdgeMoveBreaksFollow = true;
  int ScreenEdgeBorderWidth = 4;  // pixels
  float MoveSpeed = 30;           // of edge moves, units a second
  bool AllowPan = true, PanBreaksFollow = true;
  float PanSpeed = 50;  // follows the distance: far away a drag covers more ground
  bool AllowZoom = true;
  float ZoomSpeed = 500, RotateSpeed = 360;

  BOOST_DESCRIBE_CLASS(RD_CameraController_RTS, (platform::Component),
                       (MouseOrbitButton, AllowScreenEdgeMove, ScreenEdgeMoveBreaksFollow, ScreenEdgeBorderWidth,
                        MoveSpeed, AllowPan, PanBreaksFollow, PanSpeed, AllowZoom, ZoomSpeed, RotateSpeed),
                       (), ())

private:
  void _pan(platform::Vec2 kMovement);
  void _edgeMove();

  platform::Ref<RD_Camera> _rtsCamera;
  bool m_bPinching = false, m_bPaning = false, m_bRotating = false;  // begun and not ended
};
