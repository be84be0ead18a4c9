/*
 * Keeps the main camera's axes in one shared record and works them out again when the camera's
 * object or its count of moves has changed. The returned pointer leads into that record, so a
 * later call can change what it shows.
 */
#include "platform/picture/camera_axes.h"

#include "platform/ground/objects/scene_object.h"
#include "platform/ground/system/singles.h"
#include "platform/picture/camera.h"

namespace platform {

namespace {
struct KnownAxes {
  Ref<SceneObject> object;
  int moves = 0;
  CameraAxes axes;
};
}  // namespace

const CameraAxes* mainCameraAxes() {
  const Camera* camera = mainCamera();
  if (!camera) return nullptr;
  SceneObject& object = camera->object();
  KnownAxes& known = single<KnownAxes>();
  // Both are compared, since another camera's object may have the same count.
  if (known.object.get() == &object && known.moves == object.moves()) return &known.axes;

  object.worldMatrix();  // moves are counted from a reading on
  const Vec3 ahead = object.forwardAxis(), level{ahead.x, 0, ahead.z};
  known = {object, object.moves(), {object.worldRotation(), object.rightAxis(), std::nullopt}};
  if (normalised(level) != Vec3{}) known.axes.heading = lookAlong(level);
  return &known.axes;
}

}  // namespace platform
