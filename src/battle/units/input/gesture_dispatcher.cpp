#include "battle/units/input/gesture_dispatcher.h"

#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/run.h"
#include "platform/widgets/pointer.h"
#include "presentation/camera/camera_controller.h"

using platform::GesturePhase;
using platform::pointerOverInterface;

PLATFORM_CLASS(LC_GestureDispatcher)

void LC_GestureDispatcher::switchedOn() { platform::single<platform::Gestures>().listen(*this); }
void LC_GestureDispatcher::switchedOff() { platform::single<platform::Gestures>().forget(*this); }

void LC_GestureDispatcher::drag(GesturePhase ePhase, platform::Vec2, platform::Vec2 kDelta) {
  if (m_kCameraController && !pointerOverInterface()) m_kCameraController->OnDragGesture(ePhase, kDelta);
}

void LC_GestureDispatcher::pinch(GesturePhase ePhase, float fDelta) {
  if (m_kCameraController && !pointerOverInterface()) m_kCameraController->OnPinchGesture(ePhase, fDelta);
}

void LC_GestureDispatcher::twist(GesturePhase ePhase, float fDegrees) {
  if (m_kCameraController && !pointerOverInterface()) m_kCameraController->OnTwistGesture(ePhase, fDegrees);
}
