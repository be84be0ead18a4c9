// All canvases that are live now, in drawing order, and how widgets stand on them. Drawing and hit testing both walk
// along it, so what is seen on top is what is hit.
#pragma once

#include "platform/widgets/canvas.h"
#include "platform/widgets/widget_rect.h"

#include <vector>

namespace platform {

// How an object stands in the space of its canvas: for screen canvases interface space, for world canvases the
// canvas object's own.
struct Standing {
  Vec3 right{1, 0, 0}, up{0, 1, 0}, ahead{0, 0, 1}, origin;
  Vec2 size, pivot;  // of its rectangle; 0 without one

  Standing of(const SceneObject& child) const;
  Vec3 point(Vec2 local) const { return origin + right * local.x + up * local.y; }
  Rect rect() const { return {-pivot.x * size.x, -pivot.y * size.y, size.x, size.y}; }
  // The point of the rectangle's plane that lies there; none when it is seen from its edge.
  std::optional<Vec2> local(Vec2 canvasPoint) const;
};

// One canvas, or a widget that has none and is drawn by itself.
struct Plane {
  SceneObject* root;
  Canvas* canvas;  // none: order 600 on the screen
  int order;
  Standing start() const;  // of the root
};

class Interface {
public:
  struct Planes {
    std::vector<Plane> screens;  // later ones lie on top
    std::vector<Plane> worlds;   // in no order
  };
  const Planes& planes();  // as things stand now

  void add(Canvas& canvas) { m_canvases.push_back(&canvas); }
  void remove(Canvas& canvas) { std::erase(m_canvases, &canvas); }
  void settle(WidgetRect&);  // after it became live, stopped being so, or moved in the tree

private:
  std::vector<Canvas*> m_canvases;
  std::vector<WidgetRect*> m_tops;  // live rectangles without one above
  Planes m_planes;
};

Canvas* canvasOn(const SceneObject&);
Canvas* canvasAbove(const SceneObject&);                   // itself included
bool drawnBefore(const SceneObject&, const SceneObject&);  // in tree order

}  // namespace platform
