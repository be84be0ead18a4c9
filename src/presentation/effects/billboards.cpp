#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scene_object.h"
#include "platform/picture/camera.h"
#include "platform/picture/camera_axes.h"

using namespace platform;

// Both keep flat things turned to the main camera, late in the frame, after whatever they hang on has turned. This one
// has the camera's rotation.
class RD_Billboard : public Component {
public:
  void lateFrame() override;
  BOOST_DESCRIBE_CLASS(RD_Billboard, (Component), (), (), ())
};

// Keeps the forward axis of another object, and turns its up axis about that towards the camera.
class RD_Billboard_AA : public Component {
public:
  void lateFrame() override;

  Ref<SceneObject> m_kStrictForwardTransform;
  BOOST_DESCRIBE_CLASS(RD_Billboard_AA, (Component), (m_kStrictForwardTransform), (), ())
};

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
