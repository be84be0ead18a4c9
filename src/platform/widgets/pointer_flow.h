// The one pointer on its way over the interface: from the input of a frame to the events of widgets.
#pragma once

#include "platform/ground/system/input.h"
#include "platform/picture/camera.h"
#include "platform/widgets/pointer.h"

#include <vector>

namespace platform {

class PointerFlow {
public:
  void step();  // once a frame, after the touch gestures
  bool drags() const { return m_dragging; }

private:
  // An object that was on when it was taken; lost as soon as it has been off, even if a pool gave it out again.
  class Held {
  public:
    Held(SceneObject* object = nullptr) : m_object(object), m_absences(object ? object->absences() : 0) {}
    SceneObject* get() const { return m_object && m_object->absences() == m_absences ? m_object.get() : nullptr; }
    SceneObject* evenLost() const { return m_object.get(); }

  private:
    Ref<SceneObject> m_object;
    int m_absences;
  };
  const Touch* findTouch() const;
  void hover(SceneObject* over, Vec2 position);
  void press(Vec2);
  void move(Vec2);
  void beginDrag(Vec2);
  void release(Vec2);
  void endDrag(Vec2);
  void forget();
  PointerEvent eventAt(Vec2 position, Vec2 movement = {}) const;

  std::vector<Ref<SceneObject>> m_hovered;  // the object under the pointer and all above it
  Vec2 m_last;

  static constexpr int none = -2;
  int m_finger = none;  // the touch that is followed
  Vec2 m_pressedAt;
  Ref<Camera> m_pressCamera;
  std::vector<Held> m_pressed;  // the object that was hit and all above it
  Held m_down, m_click;         // who got Down, who would get a Click
  bool m_dragging = false, m_wentFar = false;
  Held m_source;  // of the drag
};

}  // namespace platform
