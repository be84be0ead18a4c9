// The tree of scene objects. An object has a name, a place relative to its parent, an own on/off flag, children
// in order and components in order. The tree owns its objects; everybody else holds a Ref.
//
// Objects made or copied by code without a parent stand at the top level of the permanent scene, so no scene load
// destroys them. Destroying acts at once for every look-up; only the memory waits for the end of the frame.
#pragma once

#include "platform/ground/basics/mathematics.h"
#include "platform/ground/description/description.h"
#include "platform/ground/objects/component.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

struct Pose {
  Vec3 position;
  Quat rotation;
  Vec3 scale{1, 1, 1};
};

// A component that decides where its object stands, as a widget's rectangle does. It is asked each time: nothing is
// remembered of the places of its object and of all that hangs on it.
class PlaceOwner {
public:
  virtual ~PlaceOwner() = default;
  virtual Vec3 ownedPosition() const = 0;
  virtual void ownedPositionWritten(Vec3) = 0;
  virtual std::optional<Pose> poseInWorld() const { return std::nullopt; }  // there, whatever it hangs on
  virtual void parentChanged() {}
};

class SceneObject : public Referable {
public:
  std::string name, tag;
  int layer = 0;  // 0 to 31

  bool on() const { return m_on; }                // the own flag
  bool onInScene() const { return m_onInScene; }  // it and all ancestors
  void switchTo(bool on);
  int absences() const { return m_absences; }  // how often it went off: tells a pooled object's lives apart

  SceneObject* parent() const { return m_parent; }
  const std::vector<SceneObject*>& children() const { return m_children; }
  void placeUnder(SceneObject* parent);  // keeps pose(), becomes the last child; none: top level, permanent scene
  void moveToFirst();
  void moveToLast();

  Pose pose() const;  // relative to the parent
  void setPose(const Pose&);
  Vec3 position() const;
  Quat rotation() const { return m_pose.rotation; }
  Vec3 scale() const { return m_pose.scale; }
  void setPosition(Vec3);
  void setRotation(Quat);
  void setScale(Vec3);

  Vec3 worldPosition() const;
  Quat worldRotation() const;
  Vec3 worldScale() const;  // the product of the scales up the tree
  const Mat4& worldMatrix() const;
  void setWorldPosition(Vec3);
  void setWorldRotation(Quat);
  Vec3 forwardAxis() const;
  Vec3 rightAxis() const;
  Vec3 upAxis() const;
  void face(Vec3 direction, Vec3 up = {0, 1, 0});  // a zero direction changes nothing
  int moves() const { return m_moves; }            // grows when the place in the world, once read, has changed
  void countMoves(int* counter) { m_moveCounter = counter; }  // there too, so that one look tells of many objects
  Vec3 toLocal(Vec3 worldPoint) const;                        // 0 on an axis whose scale is 0
  PlaceOwner* placeOwner() const { return m_placeOwner; }

  const std::vector<std::unique_ptr<Component>>& components() const { return m_components; }
  template<class T> T* find() const;                                        // the first of class T or derived from it
  template<class T> std::vector<T*> findBelow(bool alsoOff = false) const;  // itself included, tree order
  template<class T> T* findAbove() const;                                   // itself included, nearest first
  Component* findClass(std::string_view className) const;
  template<class T> T& add();
  Component* add(const ClassInfo&);  // none when the class is no component

  SceneObject();
  ~SceneObject();

private:
  friend class ObjectTree;
  void attach(std::unique_ptr<Component>, const ClassInfo&);
  void placeChanged();
  std::optional<Pose> poseInWorld() const { return m_placeOwner ? m_placeOwner->poseInWorld() : std::nullopt; }
  Pose m_pose;
  SceneObject* m_parent = nullptr;
  // What a move reads of each object below stands together.
  mutable bool m_worldKnown = false;  // then the ancestors' are known too
  int m_moves = 0;
  int* m_moveCounter = nullptr;
  std::vector<SceneObject*> m_children;
  std::vector<std::unique_ptr<Component>> m_components;
  PlaceOwner* m_placeOwner = nullptr;
  bool m_on = true, m_onInScene = false;
  int m_absences = 0;
  bool m_prototype = false;  // only ever copied (prototype.h)
  bool m_dying = false, m_dead = false;
  mutable Mat4 m_world;
};

// What scripts use
BOOST_DESCRIBE_STRUCT(SceneObject, (),
                      (name, tag, layer, on, onInScene, switchTo, parent, children, placeUnder, moveToFirst, moveToLast,
                       position, rotation, scale, setPosition, setRotation, setScale, worldPosition, worldRotation,
                       worldScale, setWorldPosition, setWorldRotation, forwardAxis, rightAxis, upAxis, face, findClass))

SceneObject& makeObject(std::string name, SceneObject* parent = nullptr);
// Fields are copied, references and handlers that lead into the copied tree lead into the copy. A parent given stands
// above the copy before its components are created.
SceneObject* copyObject(const SceneObject&, SceneObject* parent = nullptr);
void destroy(SceneObject&);
void destroy(Component&);

// Only objects that are on in the scene; a path is names joined by "/", the first one names any object.
SceneObject* findObject(std::string_view nameOrPath, bool alsoOff = false);
std::vector<SceneObject*> findTagged(std::string_view tag);
// The path begins with one of these; what is off is found as well.
SceneObject* childByPath(const std::vector<SceneObject*>& children, std::string_view path);
template<class T> T* findFirst();
const std::vector<SceneObject*>& topLevelObjects(int scene);  // 0: the permanent scene
int sceneCount();

template<class T> T* SceneObject::find() const {
  for (const auto& component : m_components)
    if (T* found = dynamic_cast<T*>(component.get())) return found;
  return nullptr;
}

template<class T> T* SceneObject::findAbove() const {
  for (const SceneObject* object = this; object; object = object->parent())
    if (T* found = object->find<T>()) return found;
  return nullptr;
}

template<class T> void collectBelow(const SceneObject& object, bool alsoOff, std::vector<T*>& out) {
  for (const auto& component : object.components())
    if (T* found = dynamic_cast<T*>(component.get())) out.push_back(found);
  for (SceneObject* child : object.children())
    if (alsoOff || child->on()) collectBelow(*child, alsoOff, out);
}

template<class T> std::vector<T*> SceneObject::findBelow(bool alsoOff) const {
  std::vector<T*> found;
  collectBelow(*this, alsoOff, found);
  return found;
}

template<class T> T& SceneObject::add() { return static_cast<T&>(*add(classOf<T>())); }

template<class T> T* findFirstIn(const SceneObject& object) {
  if (!object.on()) return nullptr;
  if (T* found = object.find<T>()) return found;
  for (SceneObject* child : object.children())
    if (T* found = findFirstIn<T>(*child)) return found;
  return nullptr;
}

template<class T> T* findFirst() {
  for (int scene = 0; scene < sceneCount(); ++scene)
    for (SceneObject* object : topLevelObjects(scene))
      if (T* found = findFirstIn<T>(*object)) return found;
  return nullptr;
}

}  // namespace platform
