// All that is live and can be shown, and the drawing of a frame: who is seen, then the cameras one by one. Without a
// picture device the same happens, only nothing is painted.
#pragma once

#include "platform/ground/objects/scene_object.h"
#include "platform/picture/camera.h"
#include "platform/picture/canvas_list.h"
#include "platform/picture/drawable.h"
#include "platform/picture/target.h"

#include <cstdint>
#include <memory>
#include <vector>

namespace platform {

class Painter;

class Stage {
public:
  Stage();  // throws std::runtime_error when there is no picture device
  ~Stage();

  void enter(Drawable&);
  void leave(Drawable&);
  void enter(Camera&);
  void leave(Camera&);
  void show(const CanvasList&);

  void readWindow();  // its events become input
  void drawFrame();
  void drawOnce(Camera&, Target&);
  bool paints = true;  // false: the cameras look, but draw nothing

  bool sees(const Drawable&) const;  // a camera did in the last frame, or there is none
  Camera* mainCamera() const;
  Camera* interfaceCamera() const;
  Painter* painter() const { return m_painter.get(); }  // none: nothing is shown

  struct Actor {
    Drawable* drawable;
    Box bounds;           // of this frame
    int layer = 0;        // its object's, likewise
    uint32_t seenBy = 0;  // a bit for each camera, in their order
  };
  const std::vector<Actor>& actors() const { return m_actors; }

private:
  // What an object's components know: that a camera sees it, or not. Shared by all drawables on the object.
  struct Sight {
    Ref<SceneObject> object;
    bool used = false;
    int drawables = 0;  // live ones
    bool seen = false;  // in this frame
    enum { Nothing, Seen, Unseen } told = Nothing;
  };
  struct Change {
    Ref<SceneObject> object;
    bool seen;
  };
  Sight& sightOf(Drawable&);
  void look(const Camera&, uint32_t bit, Vec2 size);
  void lookAround();
  void noteChanges();
  void tellChanges();
  void release(int sight);
  void draw(Camera&, uint32_t bit, Target*);
  void endCanvases();

  std::vector<Actor> m_actors;
  std::vector<Sight> m_sights;
  std::vector<int> m_freeSights;
  std::vector<Camera*> m_cameras;    // in the order in which they became live
  std::vector<Ref<Camera>> m_turns;  // of this frame, in drawing order
  std::vector<Change> m_changes;
  std::vector<const CanvasList*> m_canvases;
  uint32_t m_lastAge = 0;
  std::unique_ptr<Painter> m_painter;
};

}  // namespace platform
