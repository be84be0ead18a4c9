#include "platform/ground/objects/object_tree.h"

#include "platform/ground/description/class_info.h"
#include "platform/ground/objects/guarded.h"
#include "platform/ground/objects/prototype.h"
#include "platform/ground/objects/routines.h"
#include "platform/ground/system/log.h"

#include <algorithm>
#include <stdexcept>

namespace platform {

namespace {

ObjectTree* currentTree = nullptr;

std::string callName(const Component& component, std::string_view callback) {
  return std::string(component.classInfo().name) + "." + std::string(callback);
}

template<class Call> void callBack(Component& component, std::string_view what, Call call) {
  try {
    call(component);
  } catch (...) {
    logCaughtException(callName(component, what));
  }
}

enum Phase : uint8_t { FrameBegin = 1, FirstFrame = 2, Frame = 4, LateFrame = 8 };

// g++ tells which function a virtual call would reach.
uint8_t phasesOf(Component& component) {
  static Component plain;
  const auto overrides = [&](void (Component::*callback)()) {
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wpmf-conversions"
#pragma GCC diagnostic ignored "-Wpedantic"
    using Function = void (*)(Component*);
    return reinterpret_cast<Function>(component.*callback) != reinterpret_cast<Function>(plain.*callback);
#pragma GCC diagnostic pop
  };
  return (overrides(&Component::frameBegin) ? FrameBegin : 0) | (overrides(&Component::firstFrame) ? FirstFrame : 0) |
         (overrides(&Component::frame) ? Frame : 0) | (overrides(&Component::lateFrame) ? LateFrame : 0);
}

bool standsBelow(const SceneObject& object, const SceneObject& root) {
  for (const SceneObject* above = &object; above; above = above->parent())
    if (above == &root) return true;
  return false;
}

void collectComponents(const SceneObject& object, std::vector<Component*>& out) {
  for (const auto& component : object.components()) out.push_back(component.get());
  for (const SceneObject* child : object.children()) collectComponents(*child, out);
}

void removeFrom(std::vector<SceneObject*>& list, SceneObject* object) {
  const auto place = std::find(list.begin(), list.end(), object);
  if (place != list.end()) list.erase(place);
}

}  // namespace

ObjectTree::ObjectTree() { currentTree = this; }

ObjectTree::~ObjectTree() {
  destroyAll(loaded);
  destroyAll(permanent);
  freeDestroyed();
  currentTree = nullptr;
}

// ---- Frames

template<class Call> void ObjectTree::forEachLive(uint8_t phase, std::string_view what, Call call) {
  const size_t count = m_places.size();  // what is created meanwhile starts with the next frame
  for (size_t i = 0; i < count; ++i)
    if (m_places[i].phases & phase && m_places[i].liveFrom <= m_frame) callBack(*m_places[i].component, what, call);
}

void ObjectTree::beginFrame() {
  ++m_frame;
  m_framesRan = false;
  forEachLive(FrameBegin, "frameBegin", [](Component& component) { component.frameBegin(); });
}

void ObjectTree::firstFramesAndFrames() {
  m_framesRan = true;
  if (m_firstFramesDue) {
    m_firstFramesDue = false;
    forEachLive(FirstFrame, "firstFrame", [](Component& component) {
      if (component.m_hadFirstFrame) return;
      component.m_hadFirstFrame = true;
      component.firstFrame();
    });
  }
  forEachLive(Frame, "frame", [](Component& component) { component.frame(); });
}

void ObjectTree::lateFrames() {
  forEachLive(LateFrame, "lateFrame", [](Component& component) { component.lateFrame(); });
}

void ObjectTree::freeDestroyed() {
  while (!m_dead.empty())  // destructors may destroy more
    for (SceneObject* object : std::exchange(m_dead, {})) deleteTree(object);
  if (m_emptyPlaces <= m_places.size() / 4) return;
  std::erase_if(m_places, [](const Place& place) { return !place.component; });
  for (size_t i = 0; i < m_places.size(); ++i) m_places[i].component->m_place = static_cast<int>(i);
  m_emptyPlaces = 0;
}

void ObjectTree::enlist(Component& component) {
  const uint8_t phases = phasesOf(component);
  component.m_hadFirstFrame = !(phases & FirstFrame);
  if (!phases) return;
  component.m_place = static_cast<int>(m_places.size());
  m_places.push_back({&component, never, phases});
}

void ObjectTree::retire(Component& component) {
  component.m_destroyed = true;
  component.endLife();
  if (component.m_place < 0) return;
  m_places[component.m_place] = {nullptr, never};
  component.m_place = -1;
  ++m_emptyPlaces;
}

// ---- Coming into being

SceneObject& ObjectTree::make(std::string name, SceneObject* parent) {
  auto* object = new SceneObject;
  object->name = std::move(name);
  if (parent && parent->m_dead) parent = nullptr;
  object->m_prototype = parent && parent->m_prototype;
  object->m_parent = parent;
  (parent ? parent->m_children : currentTree->m_topLevel[permanent]).push_back(object);
  object->m_onInScene = !parent || parent->m_onInScene;
  return *object;
}

SceneObject* ObjectTree::makePrototype(std::string name) {
  auto* object = new SceneObject;
  object->name = std::move(name);
  object->m_prototype = true;
  return object;
}

Component* ObjectTree::add(SceneObject& object, const ClassInfo& classInfo) {
  if (!classInfo.makeComponent) return nullptr;
  std::unique_ptr<Component> made = classInfo.makeComponent();
  Component* component = made.get();
  object.attach(std::move(made), classInfo);
  if (object.m_prototype) return component;
  if (object.m_dead) {
    component->m_destroyed = true;
    component->endLife();
    return component;
  }
  currentTree->enlist(*component);
  wake({&component, 1});
  return component;
}

// Makes the objects and components; their fields are copied once all of them exist.
SceneObject* ObjectTree::cloneTree(const SceneObject& from, SceneObject* parent, bool prototype,
                                   std::vector<Pair>& made) {
  auto* to = new SceneObject;
  to->name = from.name;
  to->tag = from.tag;
  to->layer = from.layer;
  to->m_on = from.m_on;
  to->m_pose = from.m_pose;
  to->m_prototype = prototype;
  to->m_parent = parent;
  if (Referable::Life* life = from.lifeIfAny()) life->copy = to;
  made.push_back({&from, to});

  to->m_components.reserve(from.m_components.size());
  for (const auto& original : from.m_components) {
    std::unique_ptr<Component> component = original->m_class->makeComponent();
    component->m_enabled = original->m_enabled;
    if (Referable::Life* life = original->lifeIfAny()) life->copy = component.get();
    to->attach(std::move(component), *original->m_class);
  }
  to->m_children.reserve(from.m_children.size());
  for (const SceneObject* child : from.m_children) to->m_children.push_back(cloneTree(*child, to, prototype, made));
  return to;
}

std::vector<SceneObject*> ObjectTree::copy(std::span<const SceneObject* const> originals, SceneObject* parent,
                                           int scene) {
  if (parent && parent->m_dead) parent = nullptr;
  const bool prototype = parent && parent->m_prototype;
  std::vector<Pair> made;
  std::vector<SceneObject*> copies;
  for (const SceneObject* original : originals) copies.push_back(cloneTree(*original, parent, prototype, made));

  std::vector<Component*> components;
  for (const auto& [from, to] : made)
    for (size_t i = 0; i < from->m_components.size(); ++i) {
      Component& component = *to->m_components[i];
      component.m_class->copyFields(*from->m_components[i], component);
      components.push_back(&component);
    }
  for (const auto& [from, to] : made) {
    if (Referable::Life* life = from->lifeIfAny()) life->copy = nullptr;
    for (const auto& original : from->m_components)
      if (Referable::Life* life = original->lifeIfAny()) life->copy = nullptr;
  }

  auto& siblings = parent ? parent->m_children : currentTree->m_topLevel[scene];
  siblings.insert(siblings.end(), copies.begin(), copies.end());
  if (prototype) return copies;
  for (Component* component : components) currentTree->enlist(*component);
  for (SceneObject* copy : copies) onChanged(*copy);
  wake(components);
  return copies;
}

void ObjectTree::wake(std::span<Component* const> components) {
  for (Component* component : components) {
    if (component->m_destroyed) continue;
    component->m_created = true;
    callBack(*component, "created", [](Component& c) { c.created(); });
  }
  for (Component* component : components) component->m_born = true;
  for (Component* component : components) settle(*component);
}

// ---- On and off

void ObjectTree::settle(Component& component) {
  const bool live =
    component.m_born && !component.m_destroyed && component.m_enabled && component.m_object->m_onInScene;
  if (live == component.m_live) return;
  component.m_live = live;
  ObjectTree& tree = *currentTree;
  if (component.m_place >= 0)
    tree.m_places[component.m_place].liveFrom = !live ? never : tree.m_framesRan ? tree.m_frame + 1 : tree.m_frame;
  if (live && !component.m_hadFirstFrame) tree.m_firstFramesDue = true;
  if (live) callBack(component, "switchedOn", [](Component& c) { c.switchedOn(); });
  else callBack(component, "switchedOff", [](Component& c) { c.switchedOff(); });
}

void ObjectTree::spreadOn(SceneObject& object, bool onInScene, std::vector<Component*>& changed) {
  object.m_onInScene = onInScene;
  if (!onInScene) ++object.m_absences;
  for (const auto& component : object.m_components)
    if (component->m_born && component->m_live != (onInScene && component->m_enabled))
      changed.push_back(component.get());
  for (SceneObject* child : object.m_children)
    if (child->m_onInScene != (onInScene && child->m_on)) spreadOn(*child, onInScene && child->m_on, changed);
}

void ObjectTree::onChanged(SceneObject& object) {
  const bool onInScene =
    object.m_on && !object.m_dying && !object.m_prototype && (!object.m_parent || object.m_parent->m_onInScene);
  if (onInScene == object.m_onInScene) return;
  // Callbacks may change the tree, so all are listed first. What they switch is listed behind, and gone again after it.
  std::vector<Component*>& changed = currentTree->m_switching;
  const size_t first = changed.size();
  spreadOn(object, onInScene, changed);
  for (size_t i = first; i < changed.size(); ++i) settle(*changed[i]);
  changed.resize(first);
}

// ---- Places in the tree

void ObjectTree::unlink(SceneObject& object) {
  if (object.m_parent) {
    removeFrom(object.m_parent->m_children, &object);
  } else if (currentTree && !object.m_prototype) {
    for (auto& list : currentTree->m_topLevel) removeFrom(list, &object);
  }
  object.m_parent = nullptr;
}

void ObjectTree::place(SceneObject& object, SceneObject* parent) {
  if (object.m_dying) return;
  if (parent && parent->m_dead) parent = nullptr;
  if (parent && standsBelow(*parent, object)) {
    logMessage(LogKind::error, "\"" + object.name + "\" cannot be placed below itself");
    return;
  }
  unlink(object);
  object.m_parent = parent;
  (parent ? parent->m_children : currentTree->m_topLevel[permanent]).push_back(&object);
  object.placeChanged();
  if (object.m_placeOwner) object.m_placeOwner->parentChanged();
  onChanged(object);
}

void ObjectTree::moveTo(SceneObject& object, bool first) {
  const auto move = [&](std::vector<SceneObject*>& list) {
    const auto place = std::find(list.begin(), list.end(), &object);
    if (place == list.end()) return;
    if (first) std::rotate(list.begin(), place, place + 1);
    else std::rotate(place, place + 1, list.end());
  };
  if (object.m_parent) return move(object.m_parent->m_children);
  for (auto& list : currentTree->m_topLevel) move(list);
}

void ObjectTree::keep(SceneObject& object) {
  auto& list = m_topLevel[loaded];
  if (std::find(list.begin(), list.end(), &object) == list.end()) return;
  removeFrom(list, &object);
  m_topLevel[permanent].push_back(&object);
}

// ---- The end

void ObjectTree::destroy(SceneObject& root) {
  if (root.m_dying) return;
  if (root.m_prototype) {
    unlink(root);
    deleteTree(&root);
    return;
  }
  root.m_dying = true;
  onChanged(root);  // switchedOff

  // Callbacks may add to the tree or take a part of it away.
  std::vector<Component*> components;
  for (bool more = true; more;) {
    more = false;
    components.clear();
    collectComponents(root, components);
    for (Component* component : components) {
      if (component->m_destroyed || !standsBelow(component->object(), root)) continue;
      component->m_destroyed = component->m_object->m_dying = more = true;
      if (component->m_created) callBack(*component, "destroyed", [](Component& c) { c.destroyed(); });
    }
  }
  if (root.m_dead) return;  // a callback destroyed what stands above
  unlink(root);
  bury(root);
  currentTree->m_dead.push_back(&root);
}

void ObjectTree::bury(SceneObject& object) {
  object.m_dying = object.m_dead = true;
  object.m_onInScene = false;
  object.endLife();
  for (const auto& component : object.m_components) {
    if (component->m_hasRoutines) stopRoutines(*component);
    currentTree->retire(*component);
  }
  for (SceneObject* child : object.m_children) bury(*child);
}

void ObjectTree::destroy(Component& component) {
  SceneObject& object = *component.m_object;
  if (!object.m_prototype) {
    if (component.m_destroyed) return;
    component.m_enabled = false;
    settle(component);
    if (component.m_destroyed) return;
    component.m_destroyed = true;
    callBack(component, "destroyed", [](Component& c) { c.destroyed(); });
    if (object.m_dead) return;
    if (component.m_hasRoutines) stopRoutines(component);
    currentTree->retire(component);
  }
  if (component.placeOwner()) {
    object.m_pose.position = object.position();
    object.m_placeOwner = nullptr;
  }
  const auto place = std::find_if(object.m_components.begin(), object.m_components.end(),
                                  [&](const auto& each) { return each.get() == &component; });
  std::unique_ptr<Component> taken = std::move(*place);
  object.m_components.erase(place);
  if (object.m_prototype) return;
  currentTree->m_dead.push_back(new SceneObject);  // to lie in
  currentTree->m_dead.back()->m_components.push_back(std::move(taken));
}

void ObjectTree::deleteTree(SceneObject* object) {
  for (SceneObject* child : object->m_children) deleteTree(child);
  delete object;
}

void ObjectTree::destroyAll(int scene) {
  while (!m_topLevel[scene].empty()) destroy(*m_topLevel[scene].front());
}

// ---- What the game calls

SceneObject& makeObject(std::string name, SceneObject* parent) { return ObjectTree::make(std::move(name), parent); }

SceneObject* copyObject(const SceneObject& original, SceneObject* parent) {
  const SceneObject* one = &original;
  return ObjectTree::copy({&one, 1}, parent, ObjectTree::permanent).front();
}

void destroy(SceneObject& object) { ObjectTree::destroy(object); }
void destroy(Component& component) { ObjectTree::destroy(component); }

const std::vector<SceneObject*>& topLevelObjects(int scene) { return currentTree->topLevel(scene); }
int sceneCount() { return 2; }

Prototype makePrototype(std::string name) { return Prototype(ObjectTree::makePrototype(std::move(name))); }
void PrototypeEnd::operator()(SceneObject* root) const { ObjectTree::destroy(*root); }

std::vector<SceneObject*> copyTogether(const std::vector<Prototype>& originals, int scene) {
  std::vector<const SceneObject*> roots;
  for (const Prototype& original : originals) roots.push_back(original.get());
  return ObjectTree::copy(roots, nullptr, scene);
}

}  // namespace platform
