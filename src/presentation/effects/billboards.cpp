#include "presentation/effects/billboards.h"

#include "platform/ground/description/class_registration.h"
#include "platform/picture/camera.h"
#include "platform/picture/camera_axes.h"

using namespace platform;

PLATFORM_CLASS(RD_Billboard)
PLATFORM_CLASS(RD_Billboard_AA)

void RD_Billboard::lateFrame() {
  if (const CameraAxes* kCamera = mainCameraAxes()) object().setWorldRotation(kCamera->rotation);
}

void RD_Billboard_AA::lateFrame() {
  const Camera* kCamera = mainCamera();
  if (!kCamera || !m_kStrictForwardTransform) return;
  const Vec3 kToCamera = normalised(kCamera->object().worldPosition() - object().worldPosition());
  object().face(m_kStrictForwardTransform->forwardAxis(), kToCamera);
}
