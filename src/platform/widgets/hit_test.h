// What lies topmost under a point of the screen.
#pragma once

#include "platform/ground/objects/scene_object.h"

namespace platform {

struct WidgetHit {
  SceneObject* object = nullptr;  // none: nothing there
  SceneObject* plane = nullptr;   // the canvas's object, or the widget's own without a canvas
};
WidgetHit hitAt(Vec2 screen);

}  // namespace platform
