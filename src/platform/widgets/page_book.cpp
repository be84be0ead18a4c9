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

}  // namespace

void PageBook::created() { showOnly(m_page); }

void PageBook::showOnly(int page) {
  const std::vector<SceneObject*> pages = object().children();
  for (size_t i = 0; i < pages.size(); ++i) pages[i]->switchTo(static_cast<int>(i) == page);
}

// The sheet narrows to nothing, the pages change places, and it widens again.
void PageBook::showTurned(float share) {
  m_turned = share;
  const int shown = share < 0.5f ? m_page : m_page + m_way;
  showOnly(shown);
  SceneObject& sheet = *object().children()[static_cast<size_t>(shown)];
  sheet.setScale({std::abs(std::cos(share * pi)), sheet.scale().y, sheet.scale().z});
}

void PageBook::showPage(int page) {
  m_whenDone = nullptr;
  if (m_way != 0)  // both sheets of the turn are narrowed by now
    for (SceneObject* sheet : object().children()) sheet->setScale({1, sheet->scale().y, sheet->scale().z});
  m_way = 0;
  m_held = false;
  m_page = std::clamp(page, 0, std::max(lastPage(), 0));
  showOnly(m_page);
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
