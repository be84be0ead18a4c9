// Pointer events: one pointer, mouse or first finger, acting on widgets.
//
// Each kind goes to the nearest object, from the one that was hit upwards, whose enabled takers want it. Enter, Exit
// and Touched go to the whole way up. The order of a gesture:
//   press      Down, Touched
//   movement   Exit, Enter; more than 10 pixels from the press: BeginDrag (with the press position), then Drag
//              (both to the nearest that wants either)
//   release    Up; Click when nothing was dragged, else Drop to what lies under the pointer, then EndDrag to the source
// A drag whose source is switched off gets its EndDrag in the next frame, and no drop follows.
#pragma once

#include "platform/ground/objects/scene_object.h"

#include <optional>

namespace platform {

class Camera;

struct PointerEvent {
  enum Kind : unsigned {
    Enter = 1,
    Exit = 2,
    Down = 4,
    Touched = 8,
    Up = 16,
    Click = 32,
    BeginDrag = 64,
    Drag = 128,
    EndDrag = 256,
    Drop = 512,
    Wheel = 1024
  };
  Vec2 position, movement, wheel;
  int button = 0;                 // 0: the primary one
  Camera* pressCamera = nullptr;  // of the canvas that was pressed; none: interface space
  Ref<SceneObject> dragged;       // the source of the drag; may be written before handing on
};

// Beside Component, a base of everything that wants pointer events.
class PointerTaker {
public:
  virtual ~PointerTaker() = default;
  virtual unsigned kinds() const = 0;  // PointerEvent::Down | PointerEvent::Up ...
  virtual void pointer(PointerEvent::Kind, PointerEvent&) = 0;
};

// Calls all enabled takers on the object of `to`.
void handOn(Component& to, PointerEvent::Kind, PointerEvent&);

// Whether the present pointer position hits anything on any canvas.
bool pointerOverInterface();
bool pointerDrags();  // something on the interface
SceneObject* widgetAt(Vec2 screen);

// Places what follows a finger: on the plane of the nearest canvas above `source`, with that canvas's rotation.
// Off the plane it keeps its place.
void followPointer(SceneObject& ghost, const SceneObject& source, const PointerEvent&);

}  // namespace platform
