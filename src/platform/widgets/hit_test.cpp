/*
 * Finds the topmost widget at a point by going through the drawing order backwards. hitAt tries
 * the screen planes from last to first and then the world ones; hitBelow descends from a plane's
 * root with the same Standing steps that drawing uses and tests children before the object itself.
 * The first hit on a screen plane ends the search, while world planes are compared with each
 * other.
 */
#include "platform/widgets/hit_test.h"

#include "platform/ground/system/run.h"
#include "platform/picture/camera.h"
#include "platform/widgets/interface.h"
#include "platform/widgets/visuals.h"
#include "platform/widgets/widget_parts.h"

namespace platform {

namespace {

struct Point {
  Vec2 onCanvas;
  const SceneObject* root;
};

// Whether the object itself is hit: a visual that catches there, or a taker without any visual over its rectangle.
bool isHit(const SceneObject& object, const Standing& standing, Vec2 local, unsigned all) {
  if (!(all & isVisual)) return (all & isTaker) && rectOf(object) && standing.rect().holds(local);
  for (const auto& component : object.components()) {
    if (!(partsOf(*component) & isVisual) || !component->live()) continue;
    const auto& visual = static_cast<const Visual&>(*component);
    if (visual.catchesPointer == Catches::Never) continue;
    // Such a visual counts just where a taker sits on the same object.
    if (visual.catchesPointer == Catches::BesideTaker && !(all & isTaker)) continue;
    if (visual.covers(local)) return true;
  }
  return false;
}

// Later children lie on top, and all of them on the object's own visuals.
SceneObject* hitBelow(SceneObject& object, const Standing& standing, const Point& point) {
  unsigned all = 0;
  std::optional<Vec2> local;
  for (const auto& component : object.components()) {
    const unsigned parts = partsOf(*component);
    all |= parts & (isVisual | isTaker);
    if (!(parts & (isCanvas | isClip)) || !component->live()) continue;
    if ((parts & isCanvas) && &object != point.root) return nullptr;
    if (!(parts & isClip)) continue;
    local = standing.local(point.onCanvas);
    // Outside the clip the whole branch is out, children included.
    if (!local || !standing.rect().holds(*local)) return nullptr;
  }
  const auto& children = object.children();
  for (size_t i = children.size(); i-- > 0;) {
    SceneObject& child = *children[i];
    if (!child.on()) continue;
    if (SceneObject* hit = hitBelow(child, standing.of(child), point)) return hit;
  }
  if (!(all & (isVisual | isTaker))) return nullptr;
  if (!local) local = standing.local(point.onCanvas);
  return local && isHit(object, standing, *local, all) ? &object : nullptr;
}

SceneObject* hitOn(const Plane& plane, Vec2 onCanvas) {
  return hitBelow(*plane.root, plane.start(), {onCanvas, plane.root});
}

// World canvases lie below the screen's; among them by order, then the nearer one.
WidgetHit hitInWorld(const std::vector<Plane>& worlds, Vec2 screen) {
  const Camera* camera = worlds.empty() ? nullptr : mainCamera();
  if (!camera) return {};
  WidgetHit best;
  int bestOrder = 0;
  float bestDistance = 0;
  for (const Plane& plane : worlds) {
    const SceneObject& root = *plane.root;
    const auto point = camera->onPlane(screen, root.worldPosition(), root.forwardAxis());
    if (!point) continue;
    const float away = distance(camera->object().worldPosition(), *point);
    // best.object is asked first so that the starting order 0 does not shut out negative ones.
    // Order 5 at distance 10 beats order 3 at distance 2; with equal orders the nearer wins, and a
    // tie keeps the earlier. Just a real hit replaces best, so an empty spot of a nearer canvas
    // lets the one behind through.
    if (best.object && (plane.order < bestOrder || (plane.order == bestOrder && away >= bestDistance))) continue;
    // Widgets on a world canvas stand in the space of its object, so the point has to be brought
    // there.
    const Vec3 local = root.toLocal(*point);
    SceneObject* hit = hitOn(plane, {local.x, local.y});
    if (!hit) continue;
    best = {hit, plane.root};
    bestOrder = plane.order;
    bestDistance = away;
  }
  return best;
}

}  // namespace

WidgetHit hitAt(Vec2 screen) {
  const Interface::Planes& planes = single<Interface>().planes();
  for (size_t i = planes.screens.size(); i-- > 0;)
    if (SceneObject* hit = hitOn(planes.screens[i], screen)) return {hit, planes.screens[i].root};
  return hitInWorld(planes.worlds, screen);
}

}  // namespace platform
