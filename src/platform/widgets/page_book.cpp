#include "platform/widgets/page_book.h"

#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/game_clock.h"
#include "platform/widgets/widget_rect.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace platform {

namespace {

constexpr float settleSpeed = 4;  // what is left of a turn by hand: a quarter of a second for all
constexpr float lift = 0.07f;     // an upright leaf is nearer to the eye, and looks so much taller

// `upright` is the angle between the side and its flat place; none: the side is not seen.
void showSide(SceneObject& page, std::string_view name, std::optional<float> upright, bool withBoard = true) {
  SceneObject* side = childByPath(page.children(), name);
  if (!side) return;
  side->switchTo(upright.has_value());
  side->setScale({std::cos(upright.value_or(0)), 1 + lift * std::sin(upright.value_or(0)), 1});
  if (SceneObject* board = childByPath(side->children(), "Board")) board->switchTo(withBoard);
}

}  // namespace

void PageBook::created() {
  for (SceneObject* page : object().children()) m_pages.emplace_back(page);
  layFlat();
}

void PageBook::placeSpine(float opened) {
  for (const auto& page : m_pages) rectOf(*page)->place.x = shutShift * (1 - opened);
}

void PageBook::layFlat() {
  for (int i = 0; const auto& page : m_pages) {
    page->switchTo(i++ == m_page);
    page->moveToLast();
    showSide(*page, "Left", 0.0f);
    showSide(*page, "Right", 0.0f);
  }
  placeSpine(m_page == 0 ? 0 : 1);
}

// The leaf is the right side of the earlier page until it stands upright, and then the left side of the later one.
void PageBook::showTurned(float share) {
  m_turned = share;
  const auto first = static_cast<size_t>(std::min(m_page, m_page + m_way));
  SceneObject &earlier = *m_pages[first], &later = *m_pages[first + 1];
  const float over = m_way > 0 ? share : 1 - share;
  const bool rises = over < 0.5f, isCover = first == 0;
  earlier.switchTo(true);
  later.switchTo(true);
  (rises ? earlier : later).moveToLast();
  showSide(earlier, "Right", rises ? std::optional(over * pi) : std::nullopt, isCover);
  showSide(later, "Left", rises ? std::nullopt : std::optional((1 - over) * pi), isCover);
  if (isCover) placeSpine(over);
}

void PageBook::showPage(int page) {
  m_whenDone = nullptr;
  m_way = 0;
  m_held = false;
  m_page = std::clamp(page, 0, std::max(lastPage(), 0));
  layFlat();
}

void PageBook::flip(float seconds, std::function<void()> whenDone) { turn(1, seconds, std::move(whenDone)); }

void PageBook::turn(int way, float seconds, std::function<void()> whenDone) {
  showPage(m_page);
  if (m_page + way < 0 || m_page + way > lastPage()) {
    if (whenDone) whenDone();
    return;
  }
  m_way = way;
  m_turned = 0;
  m_speed = seconds > 0 ? 1 / seconds : 1e9f;
  m_whenDone = std::move(whenDone);
}

void PageBook::frame() {
  if (m_way == 0 || m_held) return;
  const float turned = m_turned + m_speed * frameTime();
  if (turned > 0 && turned < 1) return showTurned(turned);
  const int page = turned >= 1 ? m_page + m_way : m_page;
  const std::function<void()> whenDone = std::exchange(m_whenDone, nullptr);
  showPage(page);
  if (whenDone) whenDone();
}

// ---- By hand

unsigned PageBook::kinds() const { return PointerEvent::BeginDrag | PointerEvent::Drag | PointerEvent::EndDrag; }

void PageBook::pointer(PointerEvent::Kind kind, PointerEvent& event) {
  const WidgetRect* rect = rectOf(object());
  if (!rect) return;
  if (kind == PointerEvent::BeginDrag && m_way == 0) {
    turn(event.movement.x < 0 ? 1 : -1, 0, {});
    m_held = m_way != 0;
    m_dragStart = event.position;
  }
  if (!m_held) return;
  const float share = clamp01((m_dragStart.x - event.position.x) * static_cast<float>(m_way) / rect->size().x);
  if (kind == PointerEvent::Drag) showTurned(std::min(share, 0.999f));
  if (kind != PointerEvent::EndDrag) return;
  m_held = false;
  m_speed = share > 0.5f ? settleSpeed : -settleSpeed;
}

}  // namespace platform

PLATFORM_CLASS(platform::PageBook)
