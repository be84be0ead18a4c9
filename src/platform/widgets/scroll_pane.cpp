#include "platform/widgets/scroll_pane.h"

#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/game_clock.h"
#include "platform/ground/system/run.h"
#include "platform/widgets/interface.h"
#include "platform/widgets/layouts.h"

#include <cmath>

namespace platform {

namespace {

// How the object stands in the view's space; the view's own scale and place don't matter.
Standing standingIn(const SceneObject& view, const SceneObject& object) {
  if (&object != &view && object.parent()) return standingIn(view, *object.parent()).of(object);
  Standing standing;
  if (const WidgetRect* rect = rectOf(object)) {
    standing.size = rect->size();
    standing.pivot = rect->pivot;
  }
  return standing;
}

// How far past its edge a rubber band lets something go that was pulled this far.
float stretched(float pulled, float size) {
  if (size <= 0) return 0;
  return std::copysign((1 - 1 / (std::abs(pulled) * 0.55f / size + 1)) * size, pulled);
}

float larger(Vec2 v) { return std::abs(v.x) > std::abs(v.y) ? v.x : v.y; }

void showShare(WidgetRect* bar, float Vec2::* axis, float place, float share) {
  if (!bar) return;
  bar->object().switchTo(share < 1);  // all is seen: there is nothing to tell
  bar->anchorLow.*axis = place * (1 - share);
  bar->anchorHigh.*axis = place * (1 - share) + share;
}

}  // namespace

// ---- Places

const WidgetRect& ScrollPane::view() const { return viewport ? *viewport : *rectOf(object()); }

Vec2 ScrollPane::contentPlace() const { return {content->place.x, content->place.y}; }

void ScrollPane::setContentPlace(Vec2 place) {
  if (!sideways) place.x = content->place.x;
  if (!upright) place.y = content->place.y;
  if (place == contentPlace()) return;
  content->place = {place.x, place.y, content->place.z};
  measure(true);
}

void ScrollPane::shiftContent(Vec2 way) {
  content->place += Vec3{way.x, way.y, 0};
  m_lastPlace += way;
  m_contentStart += way;
}

Rect ScrollPane::contentInView() const {
  const Standing standing = standingIn(view().object(), content->object());
  const Rect own = standing.rect();
  const Vec3 low = standing.point({own.x, own.y}), high = standing.point({own.x + own.width, own.y + own.height});
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

void ScrollPane::measure(bool contentMayChange) {
  m_view = view().rect();
  m_content = contentInView();
  if (contentMayChange && contentWillChange(m_view, m_content)) {
    layoutNow(*content);
    m_content = contentInView();
  }
  m_content = wholeContent(m_content);
  // What is shorter than the view counts as large as it, down and to the right.
  if (m_content.width < m_view.width) m_content.width = m_view.width;
  if (m_content.height < m_view.height) {
    m_content.y -= m_view.height - m_content.height;
    m_content.height = m_view.height;
  }
}

Vec2 ScrollPane::wayBack(Vec2 moved) const {
  if (movement == Free) return {};
  const auto back = [](float low, float high, float viewLow, float viewHigh, bool lowFirst) {
    const float atLow = low > viewLow ? viewLow - low : 0, atHigh = high < viewHigh ? viewHigh - high : 0;
    return lowFirst ? (atLow != 0 ? atLow : atHigh) : (atHigh != 0 ? atHigh : atLow);
  };
  const float x = m_content.x + moved.x, y = m_content.y + moved.y;
  return {sideways ? back(x, x + m_content.width, m_view.x, m_view.x + m_view.width, true) : 0,
          upright ? back(y, y + m_content.height, m_view.y, m_view.y + m_view.height, false) : 0};
}

Vec2 ScrollPane::normalisedPlace() const {
  const auto share = [](float viewLow, float viewSize, float low, float size) {
    if (size <= viewSize) return viewLow > low ? 1.0f : 0.0f;
    return (viewLow - low) / (size - viewSize);
  };
  return {share(m_view.x, m_view.width, m_content.x, m_content.width),
          share(m_view.y, m_view.height, m_content.y, m_content.height)};
}

void ScrollPane::setNormalisedPlace(Vec2 place) {
  if (!content) return;
  measure(true);
  const Vec2 hidden = m_content.size() - m_view.size();
  const Vec2 wanted{m_view.x - place.x * hidden.x, m_view.y - place.y * hidden.y};
  m_beingPut = true;
  setContentPlace(contentPlace() + wanted - Vec2{m_content.x, m_content.y});
  m_beingPut = false;
}

// ---- The player's hand

unsigned ScrollPane::kinds() const {
  return PointerEvent::Touched | PointerEvent::BeginDrag | PointerEvent::Drag | PointerEvent::EndDrag |
         PointerEvent::Wheel;
}

void ScrollPane::pointer(PointerEvent::Kind kind, PointerEvent& event) {
  if (kind == PointerEvent::EndDrag) m_dragging = false;
  if (!content || !live()) return;
  if (kind == PointerEvent::Touched) return stopMovement();
  if (kind == PointerEvent::Wheel) return turnWheel(event.wheel);
  if (event.button != 0) return;
  const auto point = view().localPoint(event.position, event.pressCamera);
  if (!point) return;
  if (kind == PointerEvent::BeginDrag) {
    measure(false);
    m_pointerStart = *point;
    m_contentStart = contentPlace();
    m_dragging = true;
  } else if (kind == PointerEvent::Drag && m_dragging) {
    dragTo(*point);
  }
}

void ScrollPane::dragTo(Vec2 point) {
  measure(true);
  Vec2 place = m_contentStart + point - m_pointerStart;
  const Vec2 back = wayBack(place - contentPlace());
  place += back;
  if (movement == Elastic)
    place -= Vec2{stretched(back.x, m_view.width), stretched(back.y, m_view.height)} * rubberScale;
  setContentPlace(place);
}

void ScrollPane::turnWheel(Vec2 wheel) {
  measure(true);
  Vec2 way{wheel.x, -wheel.y};
  // Down leads on in a row too.
  if (sideways != upright) way = sideways ? Vec2{larger(wheel), 0} : Vec2{0, larger(way)};
  Vec2 place = contentPlace() + way * wheelFactor;
  if (movement == Clamped) place += wayBack(place - contentPlace());
  setContentPlace(place);
}

// ---- Movement

void ScrollPane::created() {
  if (content) m_lastPlace = contentPlace();
}

void ScrollPane::switchedOff() {
  m_dragging = false;
  velocity = {};
}

void ScrollPane::lateFrame() {
  if (!content) return;
  single<Layouts>().run(&content->object());
  measure(true);
  const float dt = realFrameTime();
  const Vec2 back = wayBack({});
  if (m_dragging) {
    if (inertia && dt > 0) velocity = mix(velocity, (contentPlace() - m_lastPlace) / dt, dt * 10);
  } else if (back != Vec2{} || velocity != Vec2{}) {
    glide(back, dt);
  }
  tellMoved();
}

void ScrollPane::glide(Vec2 back, float dt) {
  Vec2 place = contentPlace();
  const auto move = [&](float& at, float& speed, float wayBack) {
    if (movement == Elastic && wayBack != 0) {
      at = damped(at, at + wayBack, speed, elasticity, dt);
    } else if (inertia) {
      speed *= std::pow(deceleration, dt);
      if (std::abs(speed) < 1) speed = 0;
      at += speed * dt;
    } else {
      speed = 0;
    }
  };
  move(place.x, velocity.x, back.x);
  move(place.y, velocity.y, back.y);
  if (movement == Clamped) place += wayBack(place - contentPlace());
  setContentPlace(place);
}

void ScrollPane::tellMoved() {
  const Vec2 place = contentPlace();
  if (place == m_lastPlace && m_view == m_lastView && m_content == m_lastContent) return;
  m_lastPlace = place;
  m_lastView = m_view;
  m_lastContent = m_content;
  const Vec2 share = normalisedPlace();
  showShare(barSideways, &Vec2::x, clamp01(share.x), m_content.width > 0 ? m_view.width / m_content.width : 1);
  showShare(barUpright, &Vec2::y, clamp01(share.y), m_content.height > 0 ? m_view.height / m_content.height : 1);
  moved.fire(share);
}

}  // namespace platform

PLATFORM_CLASS(platform::ScrollPane)
