// Motions of scene objects: scale, rotation, paths, shaking. All act on the object as their target.
#pragma once

#include "platform/motion/motion.h"

#include <vector>

namespace platform {

enum class Axis { X, Y, Z };
BOOST_DESCRIBE_ENUM(Axis, X, Y, Z)
enum class Space { World, Local };  // Local: relative to the parent
BOOST_DESCRIBE_ENUM(Space, World, Local)
struct UnitsPerSecond {
  float value;
};

MotionRef scaleTo(SceneObject&, Vec3 scale, float seconds);
MotionRef scaleTo(SceneObject&, float scale, float seconds);
MotionRef scaleAxisTo(SceneObject&, Axis, float scale, float seconds);
MotionRef moveTo(SceneObject&, Vec3 position, float seconds);  // relative to the parent
// Degrees, with full turns kept: (0, 0, 1080) is three turns.
MotionRef turnTo(SceneObject&, Vec3 degrees, float seconds);
// Straight pieces through exactly the given points, at constant speed along the way, shaped by the ease.
MotionRef alongPath(SceneObject&, std::vector<Vec3> points, Space, float seconds);
MotionRef alongPath(SceneObject&, std::vector<Vec3> points, Space, UnitsPerSecond);
// Random offsets in x and y that die away; ends exactly at the scale it began with.
MotionRef shakeScale(SceneObject&, float seconds, float strength, int perSecond = 10);

}  // namespace platform
