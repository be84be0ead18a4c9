/*
 * Lists a canvas with the shared interface while it is switched on, and picks its camera: the main
 * one for a world canvas, otherwise its own or, without one, the interface's.
 */
#include "platform/widgets/canvas.h"

#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/run.h"
#include "platform/picture/camera.h"
#include "platform/widgets/interface.h"

namespace platform {

void Canvas::setCamera(Camera* camera) { m_camera = camera; }

Camera* Canvas::camera() const {
  if (kind == World) return mainCamera();
  return m_camera ? m_camera.get() : interfaceCamera();
}

void Canvas::switchedOn() { single<Interface>().add(*this); }
void Canvas::switchedOff() { single<Interface>().remove(*this); }

}  // namespace platform

PLATFORM_CLASS(platform::Canvas)
PLATFORM_CLASS(platform::FadeGroup)
