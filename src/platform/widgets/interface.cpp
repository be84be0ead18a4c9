/*
 * Works out where widgets stand on their canvas and in what order canvases are drawn. Plane::start
 * gives the standing of a root, and callers go down from there with Standing::of, one child at a
 * time. Interface keeps the canvases and the topmost rectangles; planes() makes fresh rows from
 * both and sorts the screen ones, asking drawnBefore when orders are equal.
 */
#include "platform/widgets/interface.h"

#include "platform/ground/description/class_info.h"
#include "platform/ground/objects/ancestry.h"
#include "platform/ground/system/run.h"
#include "platform/widgets/widget_parts.h"

#include <algorithm>
#include <cmath>

namespace platform {

Canvas* canvasOn(const SceneObject& object) {
  for (const auto& component : object.components())
    if (partsOf(*component) & isCanvas) return static_cast<Canvas*>(component.get());
  return nullptr;
}

Canvas* canvasAbove(const SceneObject& object) {
  for (const SceneObject* above = &object; above; above = above->parent())
    if (Canvas* canvas = canvasOn(*above)) return canvas;
  return nullptr;
}

// ---- Standing

Standing Standing::of(const SceneObject& child) const {
  Standing own;
  Vec3 at;
  if (const WidgetRect* rect = rectOf(child)) {
    const Vec2 span = rect->anchorHigh - rect->anchorLow;
    // Anchors are shares of the parent's size, measured from its pivot. With a parent 200 wide,
    // both pivots 0.5, anchors 0 to 1 and extent -20, the child is 180 wide and its anchor lies at
    // 200 * (0 + 1 * 0.5 - 0.5) = 0.
    const Vec2 anchor = size * (rect->anchorLow + span * rect->pivot - pivot);
    at = {anchor.x + rect->place.x, anchor.y + rect->place.y, rect->place.z};
    own.size = rect->extent + span * size;
    own.pivot = rect->pivot;
  } else {
    at = child.position();
  }
  own.origin = origin + right * at.x + up * at.y + ahead * at.z;

  const Vec3 scale = child.scale();
  const Quat turn = child.rotation();
  // The short way keeps unscaled axes exactly as they were, which the pixel rounding in
  // CanvasLists relies on.
  if (turn == Quat{}) {
    own.right = right * scale.x;
    own.up = up * scale.y;
    own.ahead = ahead * scale.z;
    return own;
  }
  const auto turned = [&](Vec3 axis) {
    const Vec3 v = turn * axis;
    return right * v.x + up * v.y + ahead * v.z;
  };
  own.right = turned({scale.x, 0, 0});
  own.up = turned({0, scale.y, 0});
  own.ahead = turned({0, 0, scale.z});
  return own;
}

std::optional<Vec2> Standing::local(Vec2 canvasPoint) const {
  // Undoes point() in x and y. With right (2, 0), up (0, 2) and origin (10, 10), the point (14,
  // 16) gives area 4 and the result (2, 3).
  const float area = right.x * up.y - right.y * up.x;
  if (std::abs(area) < 1e-9f) return std::nullopt;
  const float x = canvasPoint.x - origin.x, y = canvasPoint.y - origin.y;
  return Vec2{(x * up.y - y * up.x) / area, (y * right.x - x * right.y) / area};
}

Standing Plane::start() const {
  Standing start;
  if (!canvas) {  // below objects without rectangles only
    if (const SceneObject* parent = root->parent()) {
      const Mat4& world = parent->worldMatrix();
      start.right = world.direction({1, 0, 0});
      start.up = world.direction({0, 1, 0});
      start.ahead = world.direction({0, 0, 1});
      start.origin = world.point({});
    }
    return start.of(*root);
  }
  if (const WidgetRect* rect = rectOf(*root)) {
    start.size = rect->size();
    start.pivot = rect->pivot;
  }
  // Puts the low corner at 0, 0: a width of 1920 with pivot 0.5 gives an origin x of 960, and
  // rect() starts 960 to its left.
  if (canvas->kind == Canvas::Screen) start.origin = {start.pivot.x * start.size.x, start.pivot.y * start.size.y, 0};
  return start;
}

// ---- Drawing order

namespace {

// Which of two that stand side by side comes first; at the top level scenes follow each other.
bool standsFirst(const SceneObject* a, const SceneObject* b) {
  const auto firstIn = [&](const std::vector<SceneObject*>& row) -> const SceneObject* {
    for (const SceneObject* object : row)
      if (object == a || object == b) return object;
    return nullptr;
  };
  if (a->parent()) return firstIn(a->parent()->children()) == a;
  for (int scene = 0; scene < sceneCount(); ++scene)
    if (const SceneObject* first = firstIn(topLevelObjects(scene))) return first == a;
  return false;
}

}  // namespace

bool drawnBefore(const SceneObject& first, const SceneObject& second) {
  const SceneObject *a = &first, *b = &second;
  if (a == b) return false;
  int depthA = depthOf(a), depthB = depthOf(b);
  // Kept now, because the climbing below changes depthA.
  const bool aIsDeeper = depthA > depthB;
  for (; depthA > depthB; --depthA) a = a->parent();
  for (; depthB > depthA; --depthB) b = b->parent();
  if (a == b) return !aIsDeeper;  // an ancestor lies below what hangs on it
  while (a->parent() != b->parent()) a = a->parent(), b = b->parent();
  return standsFirst(a, b);
}

// ---- What is live

void Interface::settle(WidgetRect& rect) {
  const bool isTop = rect.live() && !rect.above();
  if (isTop == (rect.m_top >= 0)) return;
  if (isTop) {
    rect.m_top = static_cast<int>(m_tops.size());
    m_tops.push_back(&rect);
  } else {
    // The last entry moves into the freed slot and learns its new index: A, B, C without A becomes
    // C, B. The order is free to change because planes() sorts. m_top is reset last, since rect
    // may itself be that last entry.
    m_tops.back()->m_top = rect.m_top;
    m_tops[rect.m_top] = m_tops.back();
    m_tops.pop_back();
    rect.m_top = -1;
  }
}

const Interface::Planes& Interface::planes() {
  auto& [screens, worlds] = m_planes;
  // The next call refills the same vectors, so a reference from an earlier one shows the new
  // content.
  screens.clear();
  worlds.clear();
  for (Canvas* canvas : m_canvases)
    (canvas->kind == Canvas::World ? worlds : screens).push_back({&canvas->object(), canvas, canvas->order});
  for (WidgetRect* top : m_tops)
    if (!canvasAbove(top->object())) screens.push_back({&top->object(), nullptr, orderWithoutCanvas});
  std::sort(screens.begin(), screens.end(), [](const Plane& a, const Plane& b) {
    return a.order != b.order ? a.order < b.order : drawnBefore(*a.root, *b.root);
  });
  return m_planes;
}

}  // namespace platform
