/*
 * Walks the object tree under a canvas and gathers its visuals as textured quads in one list for
 * that canvas. show() takes the planes from Interface and calls build(), which sets m_list, m_root
 * and m_onScreen before wayTo, walk, enter and add read them. A Way carries standing, fade and
 * clip down the tree and is copied at each level, so what one child enters does not reach its
 * siblings.
 */
#include "platform/ground/system/run.h"
#include "platform/picture/canvas_list.h"
#include "platform/picture/display.h"
#include "platform/picture/stage.h"
#include "platform/widgets/interface.h"
#include "platform/widgets/visuals.h"
#include "platform/widgets/widget_frames.h"
#include "platform/widgets/widget_parts.h"

#include <algorithm>
#include <cmath>
#include <deque>

namespace platform {

// Turns what lies on the canvases into the lists that the picture draws, once a frame.
class CanvasLists {
public:
  void show();  // hands every canvas that shows something to the picture

private:
  struct Way {
    Standing standing;
    float alpha = 1;
    int clip = 0;
    Rect open;  // what the clips leave, roughly
  };
  void build(const Plane&, CanvasList&);
  void walk(const SceneObject&, const Way&);
  void enter(const SceneObject&, const Component&, unsigned parts, Way&);
  void add(Visual&, const Way&);
  Way wayTo(const Plane&);

  std::deque<CanvasList> m_lists;  // kept from frame to frame for their memory
  CanvasList* m_list = nullptr;
  const SceneObject* m_root = nullptr;
  bool m_onScreen = true;
};

namespace {

// Finite numbers keep common() working: -1e9 + 2e9 gives 1e9, where infinities would give
// not-a-number.
constexpr Rect everywhere{-1e9f, -1e9f, 2e9f, 2e9f};

// The upright rectangle around a turned one.
Rect around(const Standing& standing, Rect area) {
  // The corner moves left or down by whatever part of an edge points that way. A quarter turn with
  // right (0, 1) and up (-1, 0) makes a 10 by 4 area at the origin into left -4, low 0, width 4,
  // height 10.
  const Vec3 corner = standing.point({area.x, area.y});
  const Vec3 across = standing.right * area.width, upwards = standing.up * area.height;
  const float left = corner.x + std::min(across.x, 0.0f) + std::min(upwards.x, 0.0f);
  const float low = corner.y + std::min(across.y, 0.0f) + std::min(upwards.y, 0.0f);
  return {left, low, std::abs(across.x) + std::abs(upwards.x), std::abs(across.y) + std::abs(upwards.y)};
}

// Rectangles that do not meet give a size of zero, not a negative one: spans 0 to 10 and 15 to 20
// give x 15 and width 0.
Rect common(Rect a, Rect b) {
  const float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
  return {x, y, std::max(std::min(a.x + a.width, b.x + b.width) - x, 0.0f),
          std::max(std::min(a.y + a.height, b.y + b.height) - y, 0.0f)};
}

Color8 tinted(Color8 color, Color tint) {
  const auto part = [](uint8_t value, float factor) { return cut<uint8_t>(static_cast<float>(value) * factor + 0.5f); };
  return {part(color.r, tint.r), part(color.g, tint.g), part(color.b, tint.b), part(color.a, tint.a)};
}

bool upright(const Standing& s) { return s.right == Vec3{1, 0, 0} && s.up == Vec3{0, 1, 0}; }

}  // namespace

void CanvasLists::show() {
  const Interface::Planes& planes = single<Interface>().planes();
  size_t used = 0;
  const auto showAll = [&](const std::vector<Plane>& some) {
    for (const Plane& plane : some) {
      if (used == m_lists.size()) m_lists.emplace_back();
      CanvasList& list = m_lists[used];
      build(plane, list);
      if (list.pieces().empty()) continue;  // its list serves the next canvas
      showCanvas(list);
      ++used;
    }
  };
  showAll(planes.worlds);
  showAll(planes.screens);
}

void CanvasLists::build(const Plane& plane, CanvasList& list) {
  m_list = &list;
  m_root = plane.root;
  m_onScreen = !plane.canvas || plane.canvas->kind == Canvas::Screen;
  list.clear();
  list.inWorld = !m_onScreen;
  list.order = plane.order;
  walk(*plane.root, wayTo(plane));
  // Corners on a screen canvas are already in interface space; those of a world canvas are in its
  // object's own space and need its matrix.
  if (!list.pieces().empty()) list.place = m_onScreen ? Mat4{} : plane.root->worldMatrix();
}

// What fades and clips above a canvas that lies on another one hold for it too.
CanvasLists::Way CanvasLists::wayTo(const Plane& plane) {
  Way way;
  way.open = m_onScreen ? Rect{0, 0, interfaceSize.x, interfaceSize.y} : everywhere;
  // Starts above the root, since walk applies the root's own fades, and ends at the first ancestor
  // without a rectangle. Two groups of 0.5 give 0.25.
  for (const SceneObject* above = plane.root->parent(); above && rectOf(*above); above = above->parent())
    for (const auto& component : above->components())
      if ((partsOf(*component) & isFadeGroup) && component->live())
        way.alpha *= static_cast<const FadeGroup&>(*component).alpha;
  way.standing = plane.start();
  return way;
}

// The object stands as the way says; its fades and clips hold for its own visuals and for everything below.
void CanvasLists::walk(const SceneObject& object, const Way& from) {
  Way way = from;
  unsigned all = 0;
  // A first pass gathers fades and clips, because a visual may stand before them among the
  // components and must still obey them.
  for (const auto& component : object.components()) {
    const unsigned parts = partsOf(*component);
    if (!parts || !component->live()) continue;
    if ((parts & isCanvas) && &object != m_root) return;  // has a list of its own
    all |= parts;
    if (parts & (isFadeGroup | isClip)) enter(object, *component, parts, way);
  }
  // Nothing below can win back alpha or room: alpha is multiplied and open shrinks, so the whole
  // branch is left out.
  if (way.alpha <= 0 || way.open.width <= 0 || way.open.height <= 0) return;
  if (all & (isVisual | isDrawable))
    for (const auto& component : object.components()) {
      const unsigned parts = partsOf(*component);
      if (!(parts & (isVisual | isDrawable)) || !component->live()) continue;
      if (parts & isVisual) add(static_cast<Visual&>(*component), way);
      else m_list->add(static_cast<Drawable&>(*component), way.clip, way.alpha);
    }
  for (const SceneObject* child : object.children()) {
    if (!child->on()) continue;
    Way below{way.standing.of(*child), way.alpha, way.clip, way.open};
    walk(*child, below);
  }
}

void CanvasLists::enter(const SceneObject&, const Component& component, unsigned parts, Way& way) {
  if (parts & isFadeGroup) way.alpha *= static_cast<const FadeGroup&>(component).alpha;
  if (!(parts & isClip)) return;
  const Standing& at = way.standing;
  const Rect area = at.rect();
  const auto corner = [&](float x, float y) {
    const Vec3 p = at.point({x, y});
    return Vec2{p.x, p.y};
  };
  // The list gets the true corners, turned or not, and the outer clip to nest in. The open area
  // takes the upright rectangle around them, which may be larger and so serves just to skip what
  // is surely outside.
  way.clip = m_list->clip({corner(area.x, area.y), corner(area.x, area.y + area.height),
                           corner(area.x + area.width, area.y + area.height), corner(area.x + area.width, area.y)},
                          way.clip);
  way.open = common(way.open, around(at, area));
}

void CanvasLists::add(Visual& visual, const Way& way) {
  const Color tint = visual.tint.withAlpha(visual.tint.a * way.alpha);
  const float alpha = visual.color.a * tint.a;
  if (alpha <= 0) return;
  const Visual::Look& look = visual.look(way.standing.size, way.standing.pivot);
  if (look.quads.corners().empty() || !around(way.standing, look.bounds).overlaps(way.open)) return;

  const Standing& at = way.standing;
  Vec3 origin = at.origin;
  // Sharp quads stay on whole pixels if their origin does. With a density of 2, an x of 10.3
  // becomes round(20.6) / 2 = 10.5.
  if (look.quads.sharp && m_onScreen && upright(at)) {
    const auto [across, up] = display().density();
    origin = {std::round(origin.x * across) / across, std::round(origin.y * up) / up, 0};
  }
  // Four vertices make a quad. use() comes before quads() so that the new corners fall under the
  // run's texture, material and clip.
  for (const Quads::Run& run : look.quads.runs()) {
    m_list->use(run.texture, visual.material, way.clip, visual.material ? around(at, at.rect()) : Rect{});
    const std::span<Vertex> corners = m_list->quads(run.count / 4);
    const Vertex* from = &look.quads.corners()[run.first];
    for (Vertex& to : corners) {
      to = *from++;
      const Vec3 p = to.position;
      to.position = origin + at.right * p.x + at.up * p.y;
      if (m_onScreen) to.position.z = 0;
      if (tint != Color{}) to.color = tinted(to.color, tint);
    }
  }
}

void drawWidgets() {
  if (single<Stage>().painter()) single<CanvasLists>().show();
}

}  // namespace platform
