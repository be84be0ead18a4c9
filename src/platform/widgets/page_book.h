// A book: page 0 is the cover, then come the spreads; one child object each, and at rest exactly one is on. The player
// turns a page by a drag past half the width.
//
// A page's children "Left" and "Right" are its two sides, with their origins in the spine; the cover has only a right
// one. A turn lays one side over to the other. A side's child "Board" goes with it only when the book opens or shuts.
#pragma once

#include "platform/widgets/pointer.h"

#include <functional>
#include <vector>

namespace platform {

class PageBook : public Component, public PointerTaker {
public:
  float shutShift = 0;  // how far to the right the spine lies while the book is shut

  int page() const { return m_page; }                             // changes at the end of a flip
  void showPage(int);                                             // at once; drops a running flip with its action
  void flip(float seconds, std::function<void()> whenDone = {});  // one page on; past the last it ends at once
  bool flipping() const { return m_way != 0; }

  unsigned kinds() const override;
  void pointer(PointerEvent::Kind, PointerEvent&) override;
  void created() override;
  void frame() override;
  BOOST_DESCRIBE_CLASS(PageBook, (Component), (shutShift), (), ())
private:
  int lastPage() const { return static_cast<int>(m_pages.size()) - 1; }
  void turn(int way, float seconds, std::function<void()> whenDone);
  void showTurned(float share);
  void layFlat();
  void placeSpine(float opened);
  std::vector<Ref<SceneObject>> m_pages;  // a turn changes the order of the children
  int m_page = 0;
  int m_way = 0;                    // 1 on, -1 back, 0 at rest
  float m_turned = 0, m_speed = 0;  // share of the way; by second, below 0: falls back
  bool m_held = false;              // by the player's finger
  std::function<void()> m_whenDone;
  Vec2 m_dragStart;
};

}  // namespace platform
