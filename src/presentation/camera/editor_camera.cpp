/*
 * Steers the object it sits on by mouse and keys, and only while the right button is held. It
 * turns before it moves, so that a step already follows the new direction.
 */
#include "presentation/camera/editor_camera.h"

#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scene_object.h"
#include "platform/ground/system/game_clock.h"
#include "platform/ground/system/input.h"
#include "platform/ground/system/singles.h"

#include <cmath>

using namespace platform;

PLATFORM_CLASS(RD_Camera_Editor)

// The first look goes on from where the camera was authored to look.
void RD_Camera_Editor::firstFrame() { rotationY = degrees(std::asin(clamp(object().forwardAxis().y, -1, 1))); }

void RD_Camera_Editor::frame() {
  if (!single<Input>().held(Button::Right)) return;
  _look();
  _move();
}

void RD_Camera_Editor::_look() {
  const Vec2 kMotion = single<Input>().pointerMotion();
  const float fTurn = axes == MouseY ? 0 : kMotion.x * sensitivityX;
  // Turns about the object's own up axis and leaves rotationY untouched.
  if (axes == MouseX) return object().setRotation(object().rotation() * fromAngles({0, fTurn, 0}));
  // The pitch is kept in a field of its own, so the limits apply to the sum of all motions and not
  // to one frame's.
  rotationY = clamp(rotationY + kMotion.y * sensitivityY, minimumY, maximumY);
  // A positive turn about x looks down, while rotationY counts upwards, hence the minus.
  object().setRotation(fromAngles({-rotationY, object().rotation().angles().y + fTurn, 0}));
}

void RD_Camera_Editor::_move() {
  const auto Axis = [](Key eForth, Key eBack) {
    // 1, 0 or -1; both keys together cancel out.
    return static_cast<float>(single<Input>().held(eForth) - single<Input>().held(eBack));
  };
  const Vec3 kWay = object().rightAxis() * Axis(Key::D, Key::A) + object().forwardAxis() * Axis(Key::W, Key::S);
  object().setWorldPosition(object().worldPosition() + kWay * (movespeed * frameTime()));
}
