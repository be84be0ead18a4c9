// A window on a larger content that the player drags, throws and wheels. The game's recycling lists derive from it.
//
// The content is moved by its rectangle's place. Past an edge it is held by a rubber band and returns; content shorter
// than the view rests at the top, or at the left.
#pragma once

#include "platform/ground/objects/event.h"
#include "platform/widgets/pointer.h"
#include "platform/widgets/widget_rect.h"

namespace platform {

class ScrollPane : public Component, public PointerTaker {
public:
  enum Movement { Free, Elastic, Clamped };
  BOOST_DESCRIBE_NESTED_ENUM(Movement, Free, Elastic, Clamped)
  MayBeNone<WidgetRect> content, viewport;  // no viewport: the own rectangle
  bool sideways = true, upright = true;     // the allowed axes
  Movement movement = Elastic;
  float elasticity = 0.1f;  // seconds of the return
  bool inertia = true;
  float deceleration = 0.135f;  // share of the speed kept per second
  float rubberScale = 1, wheelFactor = 1;
  MayBeNone<WidgetRect> barSideways, barUpright;  // handles that show the place
  Event<Vec2> moved;                              // the place, 0..1 on each axis

  Vec2 velocity;
  void stopMovement() { velocity = {}; }
  Vec2 normalisedPlace() const;  // (0, 1): the top left end
  void setNormalisedPlace(Vec2);
  bool moving() const { return m_dragging || m_beingPut || velocity != Vec2{}; }

  // Asked whenever bounds are taken in a late update, a drag or wheel step, or after the content was moved.
  // True: the content has changed, it is laid out and measured again. Both rectangles are in the view's space.
  virtual bool contentWillChange(const Rect& /*view*/, const Rect& /*content*/) { return false; }
  // When only a part of the content is there: the rectangle that all of it would take. Edges and bars go by it.
  virtual Rect wholeContent(const Rect& present) const { return present; }

  unsigned kinds() const override;
  void pointer(PointerEvent::Kind, PointerEvent&) override;
  void created() override;
  void lateFrame() override;
  void switchedOff() override;

  BOOST_DESCRIBE_CLASS(ScrollPane, (Component),
                       (content, viewport, sideways, upright, movement, elasticity, inertia, deceleration, rubberScale,
                        wheelFactor, barSideways, barUpright, moved),
                       (), ())

protected:
  Vec2 contentPlace() const;
  void setContentPlace(Vec2);  // keeps the value of an axis that is not allowed
  void shiftContent(Vec2);     // rows came or went: a running drag and the velocity don't notice
  void measure(bool contentMayChange);
  Vec2 wayBack(Vec2 moved) const;  // how far the content, moved by this, must return to leave no gap
  const WidgetRect& view() const;

private:
  Rect contentInView() const;
  void dragTo(Vec2 point);
  void turnWheel(Vec2);
  void glide(Vec2 back, float dt);
  void tellMoved();
  Rect m_view, m_content, m_lastView, m_lastContent;
  Vec2 m_pointerStart, m_contentStart, m_lastPlace;
  bool m_dragging = false, m_beingPut = false;
};

}  // namespace platform
