// An open book: page 0 is the cover, then the spreads; one child object each, exactly one active. The player turns a
// page by a drag past half the width.
#pragma once

#include "platform/ground/event.h"
#include "platform/widgets/pointer.h"

#include <functional>

namespace platform {

class WidgetRect;

class PageBook : public Component, public PointerTaker {
public:
  int page() const { return m_page; }
  void showPage(int);                                  // at once; drops a running flip with its action
  void flip(float seconds, std::function<void()> whenDone = {});   // one page on; past the last spread it ends at once
  bool flipping() const { return m_flipping; }
  Event<int> turned;                                   // by the player

  MayBeNone<WidgetRect> sheet;                         // what narrows and widens during a flip; none: the spread itself

  unsigned kinds() const override;
  void pointer(PointerEvent::Kind, PointerEvent&) override;
  void created() override;
  void frame() override;
  BOOST_DESCRIBE_CLASS(PageBook, (Component), (sheet, turned), (), ())
private:
  void begin(int target, float seconds, std::function<void()> whenDone);
  void showSpread(int);
  int m_page = 0, m_target = 0;
  bool m_flipping = false;
  float m_passed = 0, m_length = 0;
  std::function<void()> m_whenDone;
  Vec2 m_dragStart;
};

}  // namespace platform
