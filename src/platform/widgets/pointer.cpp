#include "platform/widgets/pointer.h"

#include "platform/ground/system/run.h"
#include "platform/widgets/hit_test.h"
#include "platform/widgets/interface.h"
#include "platform/widgets/pointer_flow.h"
#include "platform/widgets/widget_frames.h"
#include "platform/widgets/widget_parts.h"

#include <algorithm>
#include <utility>

namespace platform {

namespace {

constexpr float dragBeginsAt = 10;  // pixels from the press

bool wants(const Component& component, unsigned anyOfKinds) {
  return (partsOf(component) & isTaker) && (dynamic_cast<const PointerTaker&>(component).kinds() & anyOfKinds);
}

bool takes(const SceneObject& object, unsigned anyOfKinds) {
  const auto& components = object.components();
  return std::any_of(components.begin(), components.end(), [anyOfKinds](const auto& component) {
    return component->live() && wants(*component, anyOfKinds);
  });
}

SceneObject* nearest(SceneObject* from, PointerEvent::Kind kind) {
  while (from && !takes(*from, kind)) from = from->parent();
  return from;
}

// To every taker of the object that counts, in component order. Handlers may switch or destroy those behind them.
template<class Counts>
void giveTo(const SceneObject& object, PointerEvent::Kind kind, PointerEvent& event, Counts counts) {
  std::vector<Ref<Component>> takers;
  for (const auto& component : object.components())
    if (partsOf(*component) & isTaker) takers.emplace_back(component.get());
  for (const Ref<Component>& taker : takers)
    if (taker && counts(*taker) && wants(*taker, kind)) dynamic_cast<PointerTaker&>(*taker).pointer(kind, event);
}

void give(const SceneObject* object, PointerEvent::Kind kind, PointerEvent event) {
  if (object) giveTo(*object, kind, event, [](const Component& taker) { return taker.live(); });
}

template<class T> std::vector<T> wayUp(SceneObject* from) {
  std::vector<T> way;
  for (; from; from = from->parent()) way.emplace_back(from);
  return way;
}

}  // namespace

// ---- What others ask and call

void handOn(Component& to, PointerEvent::Kind kind, PointerEvent& event) {
  giveTo(to.object(), kind, event, [](const Component& taker) { return taker.live(); });
}

SceneObject* widgetAt(Vec2 screen) { return hitAt(screen).object; }
bool pointerDrags() { return single<PointerFlow>().drags(); }
bool pointerOverInterface() { return widgetAt(single<Input>().pointer()) != nullptr; }

void followPointer(SceneObject& ghost, const SceneObject& source, const PointerEvent& event) {
  const Canvas* canvas = canvasAbove(source);
  const Vec3 on = canvas ? canvas->object().worldPosition() : Vec3{};
  const Quat turn = canvas ? canvas->object().worldRotation() : Quat{};
  std::optional<Vec3> at = Vec3{event.position.x, event.position.y, on.z};
  if (event.pressCamera) at = event.pressCamera->onPlane(event.position, on, turn * Vec3{0, 0, 1});
  if (!at) return;
  ghost.setWorldPosition(*at);
  ghost.setWorldRotation(turn);
}

void movePointer() { single<PointerFlow>().step(); }

// ---- The way of the pointer

const Touch* PointerFlow::findTouch() const {
  for (const Touch& touch : single<Input>().touches())
    if (m_finger == none ? touch.phase == TouchPhase::Began : touch.id == m_finger) return &touch;
  return nullptr;
}

void PointerFlow::step() {
  const Input& input = single<Input>();
  const Touch* found = findTouch();
  if (m_finger != none && !found) forget();
  if (m_dragging && !m_source.get()) endDrag(m_last);  // its source is gone: nothing is dropped

  const bool isMouse = input.hovers();
  const Touch touch = found ? *found : Touch{none, TouchPhase::Ended, input.pointer()};
  const Vec2 position = touch.position;
  hover(found || isMouse ? widgetAt(position) : nullptr, position);
  if (found && m_finger == none) press(position);
  else if (found) move(position);
  if (found && touch.phase == TouchPhase::Ended) {
    release(position);
    if (!isMouse) hover(nullptr, position);  // a lifted finger is gone
  } else if (found) {
    m_finger = touch.id;
  }
  if (input.wheel() != Vec2{}) {
    PointerEvent event = eventAt(position);
    event.wheel = input.wheel();
    give(nearest(widgetAt(position), PointerEvent::Wheel), PointerEvent::Wheel, event);
  }
  m_last = position;
}

PointerEvent PointerFlow::eventAt(Vec2 position, Vec2 movement) const {
  PointerEvent event;
  event.position = position;
  event.movement = movement;
  event.pressCamera = m_pressCamera;
  event.dragged = m_source.evenLost();
  return event;
}

void PointerFlow::hover(SceneObject* over, Vec2 position) {
  const SceneObject* above = over;
  const bool same = std::all_of(m_hovered.begin(), m_hovered.end(), [&above](const Ref<SceneObject>& object) {
    return above && object == std::exchange(above, above->parent());
  });
  if (same && !above) return;

  const auto now = wayUp<Ref<SceneObject>>(over);
  const auto before = std::exchange(m_hovered, now);
  const auto isIn = [](const auto& way, const auto& object) {
    return std::find(way.begin(), way.end(), object) != way.end();
  };
  for (const auto& object : before)
    if (!isIn(now, object)) give(object, PointerEvent::Exit, eventAt(position));
  for (const auto& object : now)
    if (!isIn(before, object)) give(object, PointerEvent::Enter, eventAt(position));
}

void PointerFlow::press(Vec2 position) {
  const WidgetHit hit = hitAt(position);
  m_pressedAt = position;
  m_wentFar = false;
  m_pressed = wayUp<Held>(hit.object);
  m_down = nearest(hit.object, PointerEvent::Down);
  m_click = nearest(hit.object, PointerEvent::Click);
  const Canvas* canvas = hit.plane ? canvasOn(*hit.plane) : nullptr;
  m_pressCamera = canvas ? canvas->camera() : interfaceCamera();

  give(m_down.get(), PointerEvent::Down, eventAt(position));
  const std::vector<Held> way = m_pressed;
  for (const Held& object : way) give(object.get(), PointerEvent::Touched, eventAt(position));
}

void PointerFlow::move(Vec2 position) {
  if (!m_dragging) beginDrag(position);
  else if (position != m_last) give(m_source.get(), PointerEvent::Drag, eventAt(position, position - m_last));
}

void PointerFlow::beginDrag(Vec2 position) {
  if (m_wentFar || distance(position, m_pressedAt) <= dragBeginsAt) return;
  m_wentFar = true;
  const auto source = std::find_if(m_pressed.begin(), m_pressed.end(), [](const Held& object) {
    return object.get() && takes(*object.get(), PointerEvent::BeginDrag | PointerEvent::Drag);
  });
  if (source == m_pressed.end()) return;
  m_dragging = true;
  m_source = *source;
  m_click = nullptr;
  if (m_down.get() != m_source.get()) give(std::exchange(m_down, nullptr).get(), PointerEvent::Up, eventAt(position));

  const Vec2 way = position - m_pressedAt;
  give(m_source.get(), PointerEvent::BeginDrag, eventAt(m_pressedAt, way));
  give(m_source.get(), PointerEvent::Drag, eventAt(position, way));
}

void PointerFlow::release(Vec2 position) {
  m_finger = none;
  give(std::exchange(m_down, nullptr).get(), PointerEvent::Up, eventAt(position));
  SceneObject* under = widgetAt(position);
  if (m_dragging) {
    if (m_source.get()) give(nearest(under, PointerEvent::Drop), PointerEvent::Drop, eventAt(position));
    endDrag(position);
  } else if (SceneObject* click = std::exchange(m_click, nullptr).get()) {
    if (nearest(under, PointerEvent::Click) == click) give(click, PointerEvent::Click, eventAt(position));
  }
  m_pressed.clear();
}

// The one event that also reaches what is not live any more: no drag source may leave its ghost on the screen.
void PointerFlow::endDrag(Vec2 position) {
  PointerEvent event = eventAt(position);
  m_dragging = false;
  if (const SceneObject* source = std::exchange(m_source, nullptr).evenLost())
    giveTo(*source, PointerEvent::EndDrag, event, [](const Component& taker) { return taker.enabled(); });
}

// The touch vanished without an end.
void PointerFlow::forget() {
  m_finger = none;
  m_click = nullptr;
  m_pressed.clear();
  give(std::exchange(m_down, nullptr).get(), PointerEvent::Up, eventAt(m_last));
  if (m_dragging) endDrag(m_last);
}

}  // namespace platform
