// All living scene objects and components of a run, and the callbacks they get. Only the run and the functions of
// scene_object.h use it.
//
// Components stand in one list in the order of their creation; frames walk along it. The thousands that have nothing to
// do in a frame do not stand in it. Destroyed objects leave every list at once and wait in a grave until the end of the
// frame, so that their running member functions may finish.
#pragma once

#include "platform/ground/objects/scene_object.h"

#include <cstdint>
#include <limits>
#include <memory>
#include <span>
#include <vector>

namespace platform {

class ObjectTree {
public:
  static constexpr int permanent = 0, loaded = 1;

  ObjectTree();
  ~ObjectTree();

  // One frame, in this order.
  void beginFrame();
  void firstFramesAndFrames();
  void lateFrames();
  void freeDestroyed();

  const std::vector<SceneObject*>& topLevel(int scene) const { return m_topLevel[scene]; }
  void destroyAll(int scene);
  void keep(SceneObject&);  // from the loaded scene into the permanent one

  static SceneObject& make(std::string name, SceneObject* parent);
  static SceneObject* makePrototype(std::string name);
  static std::vector<SceneObject*> copy(std::span<const SceneObject* const> originals, SceneObject* parent, int scene);
  static void destroy(SceneObject&);
  static void destroy(Component&);
  static void deleteTree(SceneObject*);
  static Component* add(SceneObject&, const ClassInfo&);
  static void place(SceneObject&, SceneObject* parent);
  static void moveTo(SceneObject&, bool first);
  static void onChanged(SceneObject&);  // after a change of its flag or its parent
  static void settle(Component&);       // makes it live, or no longer so, as its flags now want

private:
  static constexpr uint32_t never = std::numeric_limits<uint32_t>::max();
  struct Place {
    Component* component;
    uint32_t liveFrom;   // the first frame that counts; never: not live
    uint8_t phases = 0;  // in which its class has something to do
  };

  struct Pair {
    const SceneObject* from;
    SceneObject* to;
  };
  static SceneObject* cloneTree(const SceneObject& from, SceneObject* parent, bool prototype, std::vector<Pair>&);
  static void wake(std::span<Component* const>);
  static void spreadOn(SceneObject&, bool onInScene, std::vector<Component*>& changed);
  static void unlink(SceneObject&);
  static void bury(SceneObject&);
  void enlist(Component&);
  void retire(Component&);
  template<class Call> void forEachLive(uint8_t phase, std::string_view what, Call call);

  std::vector<SceneObject*> m_topLevel[2];
  std::vector<Place> m_places;
  size_t m_emptyPlaces = 0;
  uint32_t m_frame = 0;
  bool m_framesRan = false;  // in this frame: what becomes live now starts with the next one
  bool m_firstFramesDue = false;
  std::vector<Component*> m_switching;  // still to be told of a switch; keeps its memory
  std::vector<SceneObject*> m_dead;
};

}  // namespace platform
