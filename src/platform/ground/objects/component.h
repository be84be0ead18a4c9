// What a scene object can do. A component belongs to one object for its whole life; the run calls it back.
// It is live while its object is on in the scene and it is enabled itself; only live components get frames,
// contacts and pointer events. Callbacks may switch, park, create or destroy anything, their own object included.
#pragma once

#include "platform/ground/objects/reference.h"

#include <boost/describe.hpp>

namespace platform {

class SceneObject;
class PlaceOwner;
class Collider;
class ClassInfo;

class Component : public Referable {
public:
  Component() = default;
  virtual ~Component() = default;

  SceneObject& object() const { return *m_object; }
  const ClassInfo& classInfo() const { return *m_class; }
  bool enabled() const { return m_enabled; }
  void enable(bool);
  bool live() const { return m_live; }

  virtual PlaceOwner* placeOwner() { return nullptr; }  // itself, when it decides where its object stands

  virtual void created() {}     // once, after all fields of the whole tree are set; also on objects that are off
  virtual void switchedOn() {}  // became live, inside the call that causes it
  virtual void switchedOff() {}
  virtual void firstFrame() {}  // once, before the first frame
  virtual void frame() {}
  virtual void lateFrame() {}   // after motions and animators, before layout and drawing
  virtual void frameBegin() {}  // before everything else in a frame: clocks only
  virtual void destroyed() {}
  virtual void onSeen() {}  // a camera sees a drawable of this very object, or no longer does
  virtual void onUnseen() {}
  virtual void contactBegan(Collider& /*other*/) {}

private:
  friend class SceneObject;
  friend class ObjectTree;
  friend class Routines;
  SceneObject* m_object = nullptr;
  const ClassInfo* m_class = nullptr;
  int m_place = -1;  // in the list of those with something to do in a frame
  bool m_enabled = true;
  bool m_live = false;
  bool m_created = false;
  bool m_born = false;  // the whole tree it came with was created
  bool m_destroyed = false;
  bool m_hadFirstFrame = false;
  bool m_hasRoutines = false;
};
BOOST_DESCRIBE_STRUCT(Component, (), (object, enabled, enable))

}  // namespace platform
