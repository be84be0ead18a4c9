/*
 * Turns pointer and key input into widget state and shows that state on visuals, anchors and
 * labels. Pointer events change fields at once; frame and lateFrame bring the look up to date
 * afterwards, so a field written by other code shows in the same way. The list of choices and the
 * holder of the keys are single objects that the widgets share.
 */
#include "platform/widgets/controls.h"

#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/game_clock.h"
#include "platform/ground/system/input.h"
#include "platform/ground/system/run.h"
#include "platform/widgets/widget_parts.h"

#include <cmath>

namespace platform {

// ---- Push button

unsigned PushButton::kinds() const {
  return PointerEvent::Enter | PointerEvent::Exit | PointerEvent::Down | PointerEvent::Up | PointerEvent::Click;
}

void PushButton::pointer(PointerEvent::Kind kind, PointerEvent& event) {
  switch (kind) {
    case PointerEvent::Enter: return enter(event);
    case PointerEvent::Exit: return exit(event);
    case PointerEvent::Down: return down(event);
    case PointerEvent::Up: return up(event);
    case PointerEvent::Click: return click(event);
    default: return;
  }
}

void PushButton::down(PointerEvent&) {
  m_down = true;
  refresh(false);
}
void PushButton::up(PointerEvent&) {
  m_down = false;
  refresh(false);
}
void PushButton::enter(PointerEvent&) {
  m_over = true;
  refresh(false);
}
void PushButton::exit(PointerEvent&) {
  // m_down stays, so a held button looks pressed again when the pointer comes back.
  m_over = false;
  refresh(false);
}
void PushButton::click(PointerEvent&) {
  const std::shared_ptr<Event<>> event = clicked;  // a handler may give the button another one
  if (pressable && event) event->fire();
}

void PushButton::frame() { refresh(false); }
void PushButton::switchedOn() { refresh(true); }
void PushButton::switchedOff() {
  // A button switched off while held comes back without the old press.
  m_over = m_down = false;
  refresh(true);
}

// Disabled outranks the rest, and Pressed needs the pointer both down and over the button. m_shown
// starts at -1, so the first call shows a state; later calls return early until it changes, which
// keeps the poll in frame cheap.
void PushButton::refresh(bool instant) {
  const int state = !pressable ? Disabled : m_down && m_over ? Pressed : m_over ? Highlighted : Normal;
  if (state == m_shown) return;
  m_shown = state;
  showState(state, instant);
}

void PushButton::showState(int state, bool) {
  // Indexed by the State enum, so both must keep the same order.
  constexpr Color tints[] = {{1, 1, 1, 1},
                             {0.96f, 0.95f, 0.92f, 1},
                             {0.82f, 0.78f, 0.72f, 1},
                             {0.8f, 0.8f, 0.8f, 0.55f}};
  for (const auto& component : object().components())
    if (partsOf(*component) & isVisual) static_cast<Visual&>(*component).tint = tints[state];
}

// ---- Slider

unsigned ValueSlider::kinds() const {
  return PointerEvent::Down | PointerEvent::BeginDrag | PointerEvent::Drag | PointerEvent::EndDrag;
}

void ValueSlider::pointer(PointerEvent::Kind kind, PointerEvent& event) {
  const WidgetRect* way = track ? track.get() : rectOf(object());
  if (!pressable || !way || (kind != PointerEvent::Down && kind != PointerEvent::Drag)) return;
  const auto point = way->localPoint(event.position, event.pressCamera);
  const Rect room = way->rect();
  if (!point || room.width <= 0) return;
  // Low 0, high 10 and a room from x -50 with width 200 give 2.5 for a touch at x 0; whole steps
  // round that to 3.
  float wanted = low + (high - low) * clamp01((point->x - room.x) / room.width);
  if (wholeSteps) wanted = std::round(wanted);
  if (wanted == value) return;
  value = wanted;
  changed.fire(value);
}

void ValueSlider::lateFrame() {
  const float share = high == low ? 0 : clamp01((value - low) / (high - low));
  // Equal anchors leave no span, so the handle keeps its width and just moves. The share is
  // clamped even if value lies outside low and high.
  if (handle) handle->anchorLow.x = handle->anchorHigh.x = share;
  if (bar) bar->fill = share;
}

// ---- Choice

namespace {

struct Choices {
  std::vector<Choice*> all;
};

}  // namespace

void Choice::created() { single<Choices>().all.push_back(this); }
// Without this, choose would follow a dangling pointer.
void Choice::destroyed() { std::erase(single<Choices>().all, this); }

void Choice::choose() {
  // Turns itself off as well, so its own flag is set after the loop. Choices with an empty group
  // name count as one group.
  for (Choice* other : single<Choices>().all)
    if (other->group == group) other->on = false;
  on = true;
}

unsigned Choice::kinds() const { return PointerEvent::Click; }

void Choice::pointer(PointerEvent::Kind, PointerEvent&) {
  if (on) return;
  choose();
  turnedOn.fire();
}

void Choice::lateFrame() {
  if (mark) mark->switchTo(on);
}

// ---- Text entry

namespace {

struct KeyFocus {
  Ref<TextEntry> entry;
};

constexpr float blink = 0.5f;  // seconds

// In UTF-8, bytes of the form 10xxxxxx continue a character. For C3 A9 the loop drops A9 and the
// last line drops C3.
void removeLastCharacter(std::string& text) {
  while (!text.empty() && (text.back() & 0xc0) == 0x80) text.pop_back();
  if (!text.empty()) text.pop_back();
}

}  // namespace

bool TextEntry::hasKeys() const { return single<KeyFocus>().entry == this; }
void TextEntry::takeKeys() { single<KeyFocus>().entry = this; }

unsigned TextEntry::kinds() const { return PointerEvent::Down | PointerEvent::Click; }
void TextEntry::pointer(PointerEvent::Kind, PointerEvent&) { takeKeys(); }

void TextEntry::frame() {
  if (!hasKeys()) return;
  const Input& input = single<Input>();
  if (input.pressed(Key::Backspace)) removeLastCharacter(text);
  text += input.typed();
}

void TextEntry::lateFrame() {
  if (!label) return;
  const bool caret = hasKeys() && std::fmod(realTime(), 2 * blink) < blink;
  // The caret counts as 0 or 1: for the text "ab" a label of size 3 is up to date while the caret
  // shows, one of size 2 while it does not.
  if (label->text.size() == text.size() + caret && label->text.starts_with(text)) return;
  label->text = text;
  if (caret) label->text += '|';
}

}  // namespace platform

PLATFORM_CLASS(platform::PushButton)
PLATFORM_CLASS(platform::ValueSlider)
PLATFORM_CLASS(platform::Choice)
PLATFORM_CLASS(platform::TextEntry)
