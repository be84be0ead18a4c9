/*
 * Keeps an object's place relative to its parent, works out its place in the world on demand,
 * holds its components and searches the tree by path, tag or class. Setters that change the place
 * end in placeChanged, which forgets the remembered world matrices of the object and those below
 * it; worldMatrix builds them again when they are read. A PlaceOwner among the components replaces
 * the stored position and may fix the whole pose in the world. Changes of the tree and of the on
 * flag are passed to ObjectTree.
 */
#include "platform/ground/objects/scene_object.h"

#include "platform/ground/description/class_info.h"
#include "platform/ground/objects/object_tree.h"

namespace platform {

namespace {

float divided(float value, float by) { return by == 0 ? 0 : value / by; }

}  // namespace

SceneObject::SceneObject() = default;
SceneObject::~SceneObject() = default;

void SceneObject::switchTo(bool on) {
  if (m_on == on) return;
  m_on = on;
  ObjectTree::onChanged(*this);
}

void SceneObject::placeUnder(SceneObject* parent) { ObjectTree::place(*this, parent); }
void SceneObject::moveToFirst() { ObjectTree::moveTo(*this, true); }
void SceneObject::moveToLast() { ObjectTree::moveTo(*this, false); }

// ---- Where it stands

Pose SceneObject::pose() const { return {position(), m_pose.rotation, m_pose.scale}; }

Vec3 SceneObject::position() const { return m_placeOwner ? m_placeOwner->ownedPosition() : m_pose.position; }

void SceneObject::setPose(const Pose& pose) {
  m_pose = pose;
  if (m_placeOwner) m_placeOwner->ownedPositionWritten(pose.position);
  placeChanged();
}

void SceneObject::setPosition(Vec3 position) {
  // With a place owner, position() reads from the owner and the stored position need not be the
  // one in force, so there is no early return for an equal value as in setRotation and setScale.
  m_pose.position = position;
  if (m_placeOwner) m_placeOwner->ownedPositionWritten(position);
  placeChanged();
}

void SceneObject::setRotation(Quat rotation) {
  if (rotation == m_pose.rotation) return;
  m_pose.rotation = rotation;
  placeChanged();
}

void SceneObject::setScale(Vec3 scale) {
  if (scale == m_pose.scale) return;
  m_pose.scale = scale;
  placeChanged();
}

void SceneObject::placeChanged() {
  // A matrix is remembered only while the parent's is, so when this one is unknown, nothing below
  // is known either and the walk can stop. Two moves without a read between them therefore walk
  // the branch at most once and raise m_moves by at most 1.
  if (!m_worldKnown) return;
  m_worldKnown = false;
  ++m_moves;
  if (m_moveCounter) ++*m_moveCounter;
  for (SceneObject* child : m_children) child->placeChanged();
}

const Mat4& SceneObject::worldMatrix() const {
  if (m_worldKnown) return m_world;
  // Returned without setting m_worldKnown, so the owner is asked again at the next read.
  if (const auto fixed = poseInWorld()) return m_world = placed(fixed->position, fixed->rotation, fixed->scale);
  m_world = placed(position(), m_pose.rotation, m_pose.scale);
  if (m_parent) m_world = m_parent->worldMatrix() * m_world;
  // This comes after the parent's worldMatrix(), which brings the parent's flag up to date. A
  // place owner here or further up keeps the flag false for the whole branch below it.
  m_worldKnown = !m_placeOwner && (!m_parent || m_parent->m_worldKnown);
  return m_world;
}

Vec3 SceneObject::worldPosition() const {
  // Without parent and owner the stored position is already the answer, and no matrix is built.
  // Otherwise elements 12 to 14 hold the translation.
  if (!m_parent && !m_placeOwner) return m_pose.position;
  const Mat4& world = worldMatrix();
  return {world.m[12], world.m[13], world.m[14]};
}

Quat SceneObject::worldRotation() const {
  if (const auto fixed = poseInWorld()) return fixed->rotation;
  if (!m_parent) return m_pose.rotation;
  if (m_pose.rotation == Quat{}) return m_parent->worldRotation();  // as most parts of a model are
  return m_parent->worldRotation() * m_pose.rotation;
}

Vec3 SceneObject::worldScale() const {
  if (const auto fixed = poseInWorld()) return fixed->scale;
  return m_parent ? m_parent->worldScale() * m_pose.scale : m_pose.scale;
}

Vec3 SceneObject::toLocal(Vec3 worldPoint) const {
  if (const auto fixed = poseInWorld()) return fixed->rotation.inverse() * (worldPoint - fixed->position);
  // Undoes the placing from the outside in: first the ancestors, then position, rotation and
  // scale. For a top-level object at x = 10 with scale 2 and no rotation, a world x of 14 becomes
  // 4 and then 2.
  const Vec3 beside = m_parent ? m_parent->toLocal(worldPoint) : worldPoint;
  const Vec3 turned = m_pose.rotation.inverse() * (beside - position());
  const Vec3 scale = m_pose.scale;
  return {divided(turned.x, scale.x), divided(turned.y, scale.y), divided(turned.z, scale.z)};
}

void SceneObject::setWorldPosition(Vec3 position) { setPosition(m_parent ? m_parent->toLocal(position) : position); }

void SceneObject::setWorldRotation(Quat rotation) {
  // The inverse cancels the parent's rotation, which worldRotation() multiplies in front again.
  setRotation(m_parent ? m_parent->worldRotation().inverse() * rotation : rotation);
}

Vec3 SceneObject::forwardAxis() const { return worldRotation() * Vec3{0, 0, 1}; }
Vec3 SceneObject::rightAxis() const { return worldRotation() * Vec3{1, 0, 0}; }
Vec3 SceneObject::upAxis() const { return worldRotation() * Vec3{0, 1, 0}; }

void SceneObject::face(Vec3 direction, Vec3 up) {
  if (normalised(direction) == Vec3{}) return;
  setWorldRotation(lookAlong(direction, up));
}

// ---- Components

void SceneObject::attach(std::unique_ptr<Component> component, const ClassInfo& classInfo) {
  component->m_object = this;
  component->m_class = &classInfo;
  // Matrices remembered so far were built from the stored position, so they are forgotten here. If
  // a second component is a place owner too, it takes over from the first.
  if (PlaceOwner* owner = component->placeOwner()) {
    m_placeOwner = owner;
    placeChanged();
  }
  m_components.push_back(std::move(component));
}

Component* SceneObject::add(const ClassInfo& classInfo) { return ObjectTree::add(*this, classInfo); }

// Takes the first component, in the order of attaching, whose class is the named one or derives
// from it. A name without a class description gives none.
Component* SceneObject::findClass(std::string_view className) const {
  const ClassInfo* wanted = findClassInfo(className);
  if (!wanted) return nullptr;
  for (const auto& component : m_components)
    if (component->classInfo().derivesFrom(*wanted)) return component.get();
  return nullptr;
}

void Component::enable(bool on) {
  if (m_enabled == on) return;
  m_enabled = on;
  // Before its birth a component only stores the flag; the tree is told of a change only after
  // that.
  if (m_born) ObjectTree::settle(*this);
}

// ---- Searches

namespace {

// The object itself or a descendant at which the path begins; every match is tried to its end.
SceneObject* followPath(SceneObject& object, std::string_view path, bool alsoOff) {
  // For "Arm/Hand" the object must be called Arm, and each child is then tried with "Hand".
  // Without a slash, end is npos and substr() yields the whole path.
  const size_t end = path.find('/');
  if (object.name != path.substr(0, end)) return nullptr;
  if (end == std::string_view::npos) return &object;
  for (SceneObject* child : object.children())
    if (alsoOff || child->on())
      if (SceneObject* found = followPath(*child, path.substr(end + 1), alsoOff)) return found;
  return nullptr;
}

// Tries the object as the start of the path before its children, depth first, so the first match
// in tree order wins. Unless alsoOff is set, an object that is off hides its whole branch.
SceneObject* findPathBelow(SceneObject& object, std::string_view path, bool alsoOff) {
  if (!alsoOff && !object.on()) return nullptr;
  if (SceneObject* found = followPath(object, path, alsoOff)) return found;
  for (SceneObject* child : object.children())
    if (SceneObject* found = findPathBelow(*child, path, alsoOff)) return found;
  return nullptr;
}

void collectTagged(SceneObject& object, std::string_view tag, std::vector<SceneObject*>& out) {
  if (!object.on()) return;
  if (object.tag == tag) out.push_back(&object);
  for (SceneObject* child : object.children()) collectTagged(*child, tag, out);
}

}  // namespace

SceneObject* childByPath(const std::vector<SceneObject*>& children, std::string_view path) {
  const size_t end = path.find('/');
  for (SceneObject* child : children) {
    // Siblings may share a name: if the first "Arm" has no "Hand", the loop goes on to the next
    // "Arm". Unlike in findObject, the first name is looked for among these children only, not
    // deeper.
    if (child->name != path.substr(0, end)) continue;
    if (end == path.npos) return child;
    if (SceneObject* found = childByPath(child->children(), path.substr(end + 1))) return found;
  }
  return nullptr;
}

SceneObject* findObject(std::string_view nameOrPath, bool alsoOff) {
  // The permanent scene has index 0, so its objects win over those of the same name in a loaded
  // scene.
  for (int scene = 0; scene < sceneCount(); ++scene)
    for (SceneObject* object : topLevelObjects(scene))
      if (SceneObject* found = findPathBelow(*object, nameOrPath, alsoOff)) return found;
  return nullptr;
}

std::vector<SceneObject*> findTagged(std::string_view tag) {
  std::vector<SceneObject*> found;
  for (int scene = 0; scene < sceneCount(); ++scene)
    for (SceneObject* object : topLevelObjects(scene)) collectTagged(*object, tag, found);
  return found;
}

}  // namespace platform
