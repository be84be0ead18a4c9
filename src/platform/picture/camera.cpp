/*
 * Converts between world, view and screen from the camera object's present position and rotation;
 * its scale plays no part. pixelsPerUnit() is the one measure behind toScreen(), rayThrough() and
 * the projection, so picking and drawing agree when the sizes do. Being switched on or off enters
 * the camera in the stage or takes it out.
 */
#include "platform/picture/camera.h"

#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scene_object.h"
#include "platform/ground/system/singles.h"
#include "platform/picture/display.h"
#include "platform/picture/stage.h"

#include <cmath>

namespace platform {

PLATFORM_CLASS(Camera)
PLATFORM_ENUM(CameraClears)

namespace {

constexpr float shortestDistance = 1e-6f;

Mat4 perspective(float pixelsPerUnit, Vec2 size, float near, float far) {
  Mat4 p;
  p.m[0] = 2 * pixelsPerUnit / size.x;
  p.m[5] = 2 * pixelsPerUnit / size.y;
  // The matrix is stored by columns. These terms take the near plane to -1 and the far plane to 1
  // after the division by w, which m[11] sets to the distance ahead; near and far must therefore
  // differ.
  p.m[10] = -(far + near) / (far - near);
  p.m[11] = -1;
  p.m[14] = -2 * far * near / (far - near);
  p.m[15] = 0;
  return p;
}

}  // namespace

void Camera::switchedOn() { single<Stage>().enter(*this); }
void Camera::switchedOff() { single<Stage>().leave(*this); }

Rect Camera::pixelRect() const {
  if (target) return {0, 0, static_cast<float>(target->width()), static_cast<float>(target->height())};
  return display().pixels();
}

// Pixels that one unit covers: everywhere in a flat view, at distance 1 in the other.
float Camera::pixelsPerUnit(float height) const {
  const float half = height * 0.5f;
  // At a height of 1080, a flat view with halfHeight 5 gives 540 / 5 = 108 pixels, and a viewAngle
  // of 60 gives 540 / tan 30°, about 935. Width never enters, so a wider surface shows more at the
  // sides.
  return flat ? half / halfHeight : half / std::tan(radians(viewAngle * 0.5f));
}

Vec3 Camera::toScreen(Vec3 world) const {
  const Vec3 seen = object().worldRotation().inverse() * (world - object().worldPosition());
  const Rect pixels = pixelRect();
  const Vec2 middle = pixels.centre();
  float scale = pixelsPerUnit(pixels.height);
  // A point in the camera's own plane would divide by zero and gets the shortest distance instead.
  // Behind the camera z is negative and the point comes out mirrored about the middle, so callers
  // must look at the z of the result.
  if (!flat) scale /= std::abs(seen.z) < shortestDistance ? shortestDistance : seen.z;
  return {middle.x + seen.x * scale, middle.y + seen.y * scale, seen.z};
}

Ray Camera::rayThrough(Vec2 screen) const {
  const Quat turn = object().worldRotation();
  const Rect pixels = pixelRect();
  const Vec2 offset = (screen - pixels.centre()) / pixelsPerUnit(pixels.height);
  // The flat ray starts on the near plane, the other at the camera itself, so onPlane() counts as
  // behind whatever lies before these starts.
  if (flat) return {object().worldPosition() + turn * Vec3{offset.x, offset.y, nearPlane}, turn * Vec3{0, 0, 1}};
  return {object().worldPosition(), normalised(turn * Vec3{offset.x, offset.y, 1})};
}

std::optional<Vec3> Camera::onPlane(Vec2 screen, Vec3 point, Vec3 normal) const {
  const Ray ray = rayThrough(screen);
  const float approach = dot(ray.direction, normal);
  if (std::abs(approach) < shortestDistance) return std::nullopt;
  // The length of normal cancels out here, so it need not be 1, though it does weigh in the test
  // for parallel above.
  const float distance = dot(point - ray.from, normal) / approach;
  if (distance < 0) return std::nullopt;
  return ray.from + ray.direction * distance;
}

Mat4 Camera::view() const { return lookingFrom(object().worldPosition(), object().worldRotation()); }

Mat4 Camera::projection(Vec2 size) const {
  const float scale = pixelsPerUnit(size.y);
  return flat ? parallelView(scale, size, nearPlane, farPlane) : perspective(scale, size, nearPlane, farPlane);
}

View Camera::look(Vec2 size) const {
  const Quat turn = object().worldRotation();
  const Mat4 toView = view();
  return {object().worldPosition(),
          turn * Vec3{1, 0, 0},
          turn * Vec3{0, 1, 0},
          turn * Vec3{0, 0, 1},
          toView,
          projection(size) * toView,
          {0, 0, size.x, size.y},
          1 / pixelsPerUnit(size.y),
          flat};
}

void Camera::drawOnceInto(Target& picture) { single<Stage>().drawOnce(*this, picture); }

Mat4 parallelView(float pixelsPerUnit, Vec2 size, float near, float far) {
  Mat4 p;
  p.m[0] = 2 * pixelsPerUnit / size.x;
  p.m[5] = 2 * pixelsPerUnit / size.y;
  p.m[10] = -2 / (far - near);
  p.m[14] = -(far + near) / (far - near);
  return p;
}

Mat4 lookingFrom(Vec3 position, Quat rotation) {
  // The object looks along its positive z but the view along negative z, hence the negated third
  // axis. An unturned camera at z -10 sees the origin at view z -10.
  const Vec3 right = rotation * Vec3{1, 0, 0}, up = rotation * Vec3{0, 1, 0}, back = -(rotation * Vec3{0, 0, 1});
  Mat4 m;
  const Vec3 rows[] = {right, up, back};
  for (int i = 0; i < 3; ++i) {
    m.m[i] = rows[i].x;
    // The axes become rows, which inverts the rotation without a general inverse; this needs a
    // rotation of unit length.
    m.m[4 + i] = rows[i].y;
    m.m[8 + i] = rows[i].z;
    m.m[12 + i] = -dot(rows[i], position);
  }
  return m;
}

Camera* mainCamera() { return single<Stage>().mainCamera(); }
Camera* interfaceCamera() { return single<Stage>().interfaceCamera(); }

}  // namespace platform
