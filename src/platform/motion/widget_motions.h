// Motions of widgets: place, size, scale, transparency, colour, typed text, and the named numbers of materials.
// Place, size and scale act on the rectangle, which is one target with its object; fade groups, visuals and
// materials are targets of their own, so a fade and a pop run side by side and each is killed alone.
#pragma once

#include "platform/motion/object_motions.h"

#include <string>

namespace platform {

class WidgetRect;
class FadeGroup;
class Visual;
class Label;
class Material;

MotionRef scaleTo(WidgetRect&, Vec3 scale, float seconds);
MotionRef scaleTo(WidgetRect&, float scale, float seconds);
MotionRef scaleAxisTo(WidgetRect&, Axis, float scale, float seconds);
MotionRef placeTo(WidgetRect&, Vec2 place, float seconds);
MotionRef placeAxisTo(WidgetRect&, Axis, float place, float seconds);
MotionRef extentTo(WidgetRect&, Vec2 extent, float seconds);
MotionRef turnTo(WidgetRect&, Vec3 degrees, float seconds);
MotionRef shakeScale(WidgetRect&, float seconds, float strength, int perSecond = 10);
MotionRef fadeTo(FadeGroup&, float alpha, float seconds);
MotionRef fadeTo(Visual&, float alpha, float seconds);
MotionRef colorTo(Visual&, Color, float seconds);
// Character after character, at an even pace unless an ease is set; tags are kept whole and not counted. With
// scrambling each missing character shows as a random digit.
MotionRef typeText(Label&, std::string text, float seconds, bool scrambleDigits = false);
MotionRef numberTo(const std::shared_ptr<Material>&, std::string property, float number, float seconds);

}  // namespace platform
