#include "presentation/camera/camera_controller.h"

#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/game_clock.h"
#include "platform/ground/system/run.h"
#include "platform/picture/display.h"
#include "playerdata/tutorials/guided.h"

#include <algorithm>
#include <cmath>

using namespace platform;

PLATFORM_CLASS(RD_CameraController_RTS)

namespace {

// A slow frame brings more of the hand's way already. Weighed by its length too, that would throw the view about.
float WeightOfHandMove() {
  constexpr float USUAL_FRAME = 1 / 45.0f;
  return std::min(frameTime(), USUAL_FRAME);
}

}  // namespace

void RD_CameraController_RTS::firstFrame() {
  _rtsCamera = object().find<RD_Camera>();
  m_bPinching = false;
}

// The guide's overlay takes all gestures, but not the mouse's own moves: they would carry off what he points at.
void RD_CameraController_RTS::frame() {
  if (!_rtsCamera) return;
  PanSpeed = _rtsCamera->Distance / 40 * 10;
  if (_rtsCamera->IsFrozen()) return;
  const Input& kInput = single<Input>();
  if (kInput.held(MouseOrbitButton) && !IsPlayerGuided()) _pan(kInput.pointerMotion());
  _edgeMove();
}

// The ground goes with the hand.
void RD_CameraController_RTS::_pan(Vec2 kMovement) {
  const Vec2 kMove = kMovement * PanSpeed * WeightOfHandMove();
  _rtsCamera->AddToPosition(-kMove.x, 0, -kMove.y);
  if (PanBreaksFollow && (std::abs(kMove.x) > 0.001f || std::abs(kMove.y) > 0.001f)) _rtsCamera->EndFollow();
}

void RD_CameraController_RTS::_edgeMove() {
  if (!AllowScreenEdgeMove || (_rtsCamera->IsFollowing() && !ScreenEdgeMoveBreaksFollow)) return;
  const Input& kInput = single<Input>();
  if (!kInput.hovers() && !kInput.held(Button::Left)) return;  // a lifted finger points nowhere
  const Vec2 kPointer = kInput.pointer();
  const float fBorder = static_cast<float>(ScreenEdgeBorderWidth), fMove = MoveSpeed * frameTime();
  const auto Side = [&](float fAt, int iSize) {
    return fAt > static_cast<float>(iSize) - fBorder ? fMove : fAt < fBorder ? -fMove : 0;
  };
  const float fX = Side(kPointer.x, display().width()), fZ = Side(kPointer.y, display().height());
  if ((fX == 0 && fZ == 0) || IsPlayerGuided()) return;
  _rtsCamera->AddToPosition(fX, 0, fZ);
  _rtsCamera->EndFollow();
}

// ---- Gestures: what has not begun here is not gone on with

void RD_CameraController_RTS::OnDragGesture(GesturePhase ePhase, Vec2 kDelta) {
  if (!AllowPan || !_rtsCamera) return;  // a drag may come before the first frame
  if (ePhase == GesturePhase::Updated && m_bPaning) _pan(kDelta * 0.1f);
  if (ePhase != GesturePhase::Updated) m_bPaning = ePhase == GesturePhase::Started;
}

void RD_CameraController_RTS::OnPinchGesture(GesturePhase ePhase, float fDelta) {
  if (!AllowZoom) return;
  if (ePhase == GesturePhase::Updated && m_bPinching) ZoomCamera(fDelta);
  if (ePhase != GesturePhase::Updated) m_bPinching = ePhase == GesturePhase::Started;
}

void RD_CameraController_RTS::OnTwistGesture(GesturePhase ePhase, float fDeltaRotation) {
  if (ePhase == GesturePhase::Updated && m_bRotating) RotateCamera(fDeltaRotation);
  if (ePhase != GesturePhase::Updated) m_bRotating = ePhase == GesturePhase::Started;
}

void RD_CameraController_RTS::ZoomCamera(float fZoomDelta) {
  if (_rtsCamera) _rtsCamera->Distance -= pixelsToCentimetres(fZoomDelta) * ZoomSpeed * WeightOfHandMove();
}

void RD_CameraController_RTS::RotateCamera(float fDeltaRotation) {
  if (_rtsCamera) _rtsCamera->Rotation += RotateSpeed * fDeltaRotation * WeightOfHandMove();
}
