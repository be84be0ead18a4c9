/*
 * Sizes widgets and places children in lines, grids and rings, one axis at a time. Layouts and
 * hugging objects register with Layouts while they are switched on, and a run takes them from the
 * outermost to the innermost, all widths first and then all heights. Measuring goes the other way:
 * contentLength() asks preferredLength() of the children, which may ask a hugging child for its
 * own content, and so on down the tree. Each layout keeps a hash per axis of what it read last,
 * and is arranged again only if that hash differs or it was marked.
 */
#include "platform/widgets/layout.h"

#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/ancestry.h"
#include "platform/ground/system/run.h"
#include "platform/widgets/label.h"
#include "platform/widgets/layouts.h"
#include "platform/widgets/widget_frames.h"
#include "platform/widgets/widget_parts.h"
#include "platform/widgets/widget_rect.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <utility>

namespace platform {

namespace {

constexpr LayoutAxis axes[] = {LayoutAxis::Across, LayoutAxis::Upright};

float& on(LayoutAxis axis, Vec2& v) { return axis == LayoutAxis::Across ? v.x : v.y; }
float on(LayoutAxis axis, const Vec2& v) { return axis == LayoutAxis::Across ? v.x : v.y; }

float paddingBefore(const Edges& e, LayoutAxis axis) { return axis == LayoutAxis::Across ? e.left : e.top; }
float paddingSum(const Edges& e, LayoutAxis axis) {
  return axis == LayoutAxis::Across ? e.left + e.right : e.top + e.bottom;
}

// The share of the free room before the content, counted from the left and from the top.
float shareBefore(Align align, LayoutAxis axis) {
  // The share from shareOf() has its y counted from the bottom, so the room above the content is
  // the rest of it.
  const Vec2 share = shareOf(align);
  return axis == LayoutAxis::Across ? share.x : 1 - share.y;
}

// Those that take a place, in tree order.
template<class Visit> void forEachChild(const SceneObject& parent, Visit visit) {
  for (const SceneObject* child : parent.children())
    if (WidgetRect* rect = child->on() ? rectOf(*child) : nullptr) visit(*rect);
}

// Counted from the upper left corner of the parent.
void putChild(WidgetRect& child, LayoutAxis axis, float before, float length) {
  // Both anchors go to the same edge, so the extent is the length itself and the place is where
  // the pivot stands. With 10 before it, a length of 100 and a pivot at 0.5, x becomes 60.
  if (axis == LayoutAxis::Across) {
    child.anchorLow.x = child.anchorHigh.x = 0;
    child.place.x = before + length * child.pivot.x;
  } else {
    child.anchorLow.y = child.anchorHigh.y = 1;
    // y grows upwards, so going down from the top edge is negative, and the part above the pivot
    // is 1 - pivot.y. With 10 before it, a length of 40 and a pivot at 0.25, y becomes -40.
    child.place.y = -before - length * (1 - child.pivot.y);
  }
  on(axis, child.extent) = length;
}

// Each value is mixed into the result of those before it, so order counts: the same children in
// another order give another number.
template<class... T> size_t mixed(T... values) {
  size_t hash = 1469598103934665603u;
  const auto add = [&hash](size_t value) { hash = (hash ^ value) * 1099511628211u; };
  const auto bits = [](auto value) -> size_t {
    // Floats go in by their bits; a cast to an integer would make 0.2 and 0.7 look alike.
    if constexpr (std::is_floating_point_v<decltype(value)>) return std::bit_cast<uint32_t>(value);
    else return static_cast<size_t>(value);
  };
  (add(bits(values)), ...);
  return hash;
}
size_t mixed(const Edges& e) { return mixed(e.left, e.bottom, e.right, e.top); }

// The largest wish among the object's layouts and labels, 0 if it has neither. A layout's wish
// comes from its children, so this may recurse through hugging objects far below.
float huggedLength(const SceneObject& object, LayoutAxis axis) {
  float length = 0;
  for (const auto& component : object.components()) {
    const unsigned parts = partsOf(*component);
    if (parts & isLayout) length = std::max(length, static_cast<const Layout&>(*component).contentLength(axis));
    else if (const auto* label = parts & isVisual ? dynamic_cast<const Label*>(component.get()) : nullptr)
      length = std::max(length, axis == LayoutAxis::Across ? label->preferredWidth() : label->preferredHeight());
  }
  return length;
}

bool hugs(const HugContent& hug, LayoutAxis axis) { return axis == LayoutAxis::Across ? hug.width : hug.height; }

// The limit holds for widths only: a text 500 wide with widest at 300 gives 300, while its height
// is passed on as it is.
float lengthOf(const HugContent& hug, LayoutAxis axis) {
  const float length = huggedLength(hug.object(), axis);
  return axis == LayoutAxis::Across && hug.widest > 0 ? std::min(length, hug.widest) : length;
}

}  // namespace

// The first enabled component with an answer for this axis decides. A hint of {120, -1} settles
// the width at 120, but for the height the search goes on, and ends at the present size.
float preferredLength(const WidgetRect& rect, LayoutAxis axis) {
  for (const auto& component : rect.object().components()) {
    const unsigned parts = partsOf(*component);
    if (!(parts & (isSizeHint | isHugContent)) || !component->enabled()) continue;
    if (parts & isSizeHint) {
      const float hint = on(axis, static_cast<const SizeHint&>(*component).preferred);
      if (hint >= 0) return hint;
    } else if (hugs(static_cast<const HugContent&>(*component), axis)) {
      return lengthOf(static_cast<const HugContent&>(*component), axis);
    }
  }
  return on(axis, rect.size());
}

// ---- When layouts run

void Layout::switchedOn() {
  // The hashes survive being switched off, so without the mark a layout whose children were moved
  // meanwhile could look unchanged and be skipped.
  m_marked = true;
  single<Layouts>().add(*this);
}
// Layouts holds plain pointers, so a driver has to leave the list before it dies.
void Layout::switchedOff() { single<Layouts>().remove(*this); }
void HugContent::switchedOn() { single<Layouts>().add(*this); }
void HugContent::switchedOff() { single<Layouts>().remove(*this); }

std::vector<WidgetRect*> Layout::children() const {
  std::vector<WidgetRect*> children;
  children.reserve(object().children().size());
  forEachChild(object(), [&children](WidgetRect& child) { children.push_back(&child); });
  return children;
}

size_t Layout::seen(LayoutAxis axis) const {
  const Vec2 own = rectOf(object())->size();
  // The height is left out of the hash for widths, so a change of height alone does not arrange
  // the widths again.
  size_t seen = mixed(settings(), own.x, axis == LayoutAxis::Upright ? own.y : 0);  // widths are settled first
  forEachChild(object(), [&seen, axis](const WidgetRect& child) {
    // The address tells which child stands here, so children that come, go or swap places show
    // even when all lengths are equal.
    seen = mixed(seen, reinterpret_cast<size_t>(&child), preferredLength(child, axis));
  });
  return seen;
}

void Layouts::run(const SceneObject* below) {
  std::vector<Due> all = std::exchange(m_due, {});  // its memory is kept; a layout may ask for another run
  all.clear();
  for (Component* driver : m_drivers)
    if (rectOf(driver->object()) && (!below || standsBelow(&driver->object(), below)))
      all.push_back({driver, depthOf(&driver->object()), (partsOf(*driver) & isHugContent) != 0});
  // An outer layout sets the sizes that inner ones read as their own, so it goes first. On the
  // same object the hug precedes the layout, which then divides the room already hugged.
  std::sort(all.begin(), all.end(),
            [](const Due& a, const Due& b) { return a.depth != b.depth ? a.depth < b.depth : a.hugs > b.hugs; });
  for (const LayoutAxis axis : axes)
    for (const Due& due : all) {
      if (due.hugs) {
        const auto& hug = static_cast<const HugContent&>(*due.driver);
        if (!hugs(hug, axis)) continue;
        WidgetRect& rect = *rectOf(hug.object());
        Vec2 size = rect.size();
        // Hugs keep no hash; they are measured in every run, and only the hugged axis of the size
        // is replaced.
        on(axis, size) = lengthOf(hug, axis);
        rect.setSize(size);
        continue;
      }
      Layout& layout = static_cast<Layout&>(*due.driver);
      size_t& known = layout.m_seen[static_cast<int>(axis)];
      const size_t seen = layout.seen(axis);
      if (seen == known && !layout.m_marked) continue;
      known = seen;
      layout.arrange(axis);
      // The mark has to last through both passes; cleared after the widths, it would leave the
      // heights as they were.
      if (axis == LayoutAxis::Upright) layout.m_marked = false;
    }
  m_due = std::move(all);
}

void layoutWidgets() { single<Layouts>().run(); }

// The rectangle may be both a parent with its own layout and a child in its parent's, so both are
// marked. Nothing moves until the next run.
void layoutLater(WidgetRect& rect) {
  if (auto* layout = rect.object().find<Layout>()) layout->mark();
  if (SceneObject* parent = rect.object().parent())
    if (auto* layout = parent->find<Layout>()) layout->mark();
}

void layoutNow(WidgetRect& rect) {
  // The parent's layout is marked too but stands outside this run, so its mark waits for one that
  // includes it.
  layoutLater(rect);
  single<Layouts>().run(&rect.object());
}

// ---- Lines

size_t LineLayout::settings() const { return mixed(vertical, spacing, mixed(padding), align); }

void LineLayout::arrange(LayoutAxis axis) {
  const std::vector<WidgetRect*> row = children();
  const float room = on(axis, rectOf(object())->size()) - paddingSum(padding, axis);
  const float start = paddingBefore(padding, axis), share = shareBefore(align, axis);
  const bool along = vertical == (axis == LayoutAxis::Upright);
  // contentLength() includes the padding and room does not, so the padding is added back. With a
  // width of 300, padding of 10 on each side and three children of 80 spaced by 10, 20 are free,
  // and centred content starts at 20. If the children overflow, the free room is negative and the
  // overflow is shared out the same way.
  float next = start + (room - contentLength(axis) + paddingSum(padding, axis)) * share;
  for (WidgetRect* child : row) {
    const float length = preferredLength(*child, axis);
    // Along the row children follow each other; on the other axis each is aligned by itself.
    putChild(*child, axis, along ? next : start + (room - length) * share, length);
    next += length + spacing;
  }
}

float LineLayout::contentLength(LayoutAxis axis) const {
  const bool along = vertical == (axis == LayoutAxis::Upright);
  float sum = 0, most = 0;
  int count = 0;
  forEachChild(object(), [&](const WidgetRect& child) {
    const float length = preferredLength(child, axis);
    sum += length;
    most = std::max(most, length);
    ++count;
  });
  // There is one gap fewer than children; without any child only the padding counts.
  if (along && count > 0) sum += spacing * static_cast<float>(count - 1);
  return (along ? sum : most) + paddingSum(padding, axis);
}

// ---- Grids

size_t CellGrid::settings() const {
  return mixed(cell.x, cell.y, spacing.x, spacing.y, fixed, count, mixed(padding), align);
}

CellGrid::Size CellGrid::sizeFor(int children) const {
  int lines = std::max(count, 1);
  if (fixed == Free) {
    // n columns have n - 1 gaps, so one more spacing is added to let every column count as cell
    // plus spacing. A width of 320 with cells of 100 and a spacing of 10 gives 330 / 110, so 3
    // columns. This reads the width, which must be settled before rows are counted.
    const float room = rectOf(object())->size().x - padding.left - padding.right + spacing.x;
    // The small addition keeps an exact fit from losing a column to rounding, and at least one
    // line remains however narrow the rectangle is.
    lines = std::max(cut<int>((room + 0.001f) / (cell.x + spacing.x)), 1);
  }
  // Rounded up: 7 children in 3 columns need 3 rows.
  const int others = (children + lines - 1) / lines;
  return fixed == Rows ? Size{others, lines} : Size{lines, others};
}

float CellGrid::contentLength(LayoutAxis axis) const {
  int all = 0;
  forEachChild(object(), [&all](const WidgetRect&) { ++all; });
  const Size size = sizeFor(all);
  const int cells = axis == LayoutAxis::Across ? size.columns : size.rows;
  const float gaps = static_cast<float>(std::max(cells - 1, 0)) * on(axis, spacing);
  return static_cast<float>(cells) * on(axis, cell) + gaps + paddingSum(padding, axis);
}

void CellGrid::arrange(LayoutAxis axis) {
  const std::vector<WidgetRect*> cells = children();
  const int all = static_cast<int>(cells.size());
  const Size size = sizeFor(all);
  // Only lines in use are aligned: a single child in a grid of three columns is centred alone.
  const int lines = axis == LayoutAxis::Across ? std::min(size.columns, all) : std::min(size.rows, all);
  const float length = on(axis, cell), step = length + on(axis, spacing);
  const float room = on(axis, rectOf(object())->size()) - paddingSum(padding, axis);
  // step counts a gap after the last line too, so one spacing is given back. Two columns of 100
  // spaced by 10 in a room of 300 leave 90.
  const float free = room - static_cast<float>(lines) * step + on(axis, spacing);
  const float start = paddingBefore(padding, axis) + free * shareBefore(align, axis);
  for (int i = 0; i < all; ++i) {
    // With three columns child 4 stands in column 1 of row 1; with two rows it stands in column 2
    // of row 0, counting from 0.
    const int column = fixed == Rows ? i / size.rows : i % size.columns;
    const int row = fixed == Rows ? i % size.rows : i / size.columns;
    const int line = axis == LayoutAxis::Across ? column : row;
    putChild(*cells[static_cast<size_t>(i)], axis, start + static_cast<float>(line) * step, length);
  }
}

// ---- Rings

size_t RingLayout::settings() const { return mixed(radius, startAngle, minAngle, maxAngle); }

void RingLayout::setRadius(float value) {
  radius = value;
  arrangeBoth();
}
void RingLayout::setStartAngle(float value) {
  startAngle = value;
  arrangeBoth();
}
void RingLayout::setAngles(float low, float high) {
  minAngle = low;
  maxAngle = high;
  arrangeBoth();
}
void RingLayout::arrangeBoth() {
  for (const LayoutAxis axis : axes) arrange(axis);
}

void RingLayout::arrange(LayoutAxis axis) {
  const std::vector<WidgetRect*> ring = children();
  // Divided by the number of children, not by the gaps between them, so on a full circle the last
  // does not land on the first: four stand at 0, 90, 180 and 270 degrees.
  const float step = ring.empty() ? 0 : (maxAngle - minAngle) / static_cast<float>(ring.size());
  float angle = startAngle;
  for (WidgetRect* child : ring) {
    on(axis, child->extent) = preferredLength(*child, axis);
    // Anchored at the parent's middle, so that place is the offset from the ring's centre.
    on(axis, child->anchorLow) = on(axis, child->anchorHigh) = 0.5f;
    if (axis == LayoutAxis::Across) child->place.x = radius * std::cos(radians(angle));
    else child->place.y = radius * std::sin(radians(angle));
    angle += step;
  }
}

}  // namespace platform

PLATFORM_CLASS(platform::Edges)
PLATFORM_CLASS(platform::Layout)
PLATFORM_CLASS(platform::LineLayout)
PLATFORM_CLASS(platform::CellGrid)
PLATFORM_CLASS(platform::RingLayout)
PLATFORM_CLASS(platform::SizeHint)
PLATFORM_CLASS(platform::HugContent)
