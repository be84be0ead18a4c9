#include "platform/ground/description/class_registration.h"
#include "platform/widgets/scroll_pane.h"

namespace platform {

// The rail beside an upright scroll pane, on which its bar runs. The player drags the bar, or presses the rail where
// he wants the bar to be. While the pane shows all that it has there is no bar, and then no track is drawn either.
class ScrollRail : public Component, public PointerTaker {
public:
  Ref<SceneObject> track;

  unsigned kinds() const override;
  void pointer(PointerEvent::Kind, PointerEvent&) override;
  void created() override;
  void frame() override;
  BOOST_DESCRIBE_CLASS(ScrollRail, (Component), (track), (), ())

private:
  const WidgetRect* bar() const;  // none while it is not shown
  Ref<ScrollPane> m_pane;         // the nearest above
  float m_grip = 0;               // where the bar is held: above its lower end, as a share of the rail
};

void ScrollRail::created() { m_pane = object().findAbove<ScrollPane>(); }

const WidgetRect* ScrollRail::bar() const {
  const WidgetRect* bar = m_pane ? m_pane->barUpright.get() : nullptr;
  return bar && bar->object().on() && bar->anchorHigh.y - bar->anchorLow.y < 1 ? bar : nullptr;
}

void ScrollRail::frame() { track->switchTo(bar() != nullptr); }

// It takes the whole drag, or the pane would move the other way.
unsigned ScrollRail::kinds() const {
  return PointerEvent::Down | PointerEvent::BeginDrag | PointerEvent::Drag | PointerEvent::EndDrag;
}

void ScrollRail::pointer(PointerEvent::Kind kind, PointerEvent& event) {
  if (!bar() || (kind != PointerEvent::Down && kind != PointerEvent::Drag)) return;
  const WidgetRect& rail = *rectOf(object());
  const auto point = rail.localPoint(event.position, event.pressCamera);
  if (!point) return;

  const float at = (point->y - rail.rect().y) / rail.rect().height;
  const float low = bar()->anchorLow.y, length = bar()->anchorHigh.y - low;
  if (kind == PointerEvent::Down) m_grip = at >= low && at <= low + length ? at - low : length / 2;
  m_pane->stopMovement();
  m_pane->setNormalisedPlace({m_pane->normalisedPlace().x, clamp01((at - m_grip) / (1 - length))});
}

}  // namespace platform

PLATFORM_CLASS(platform::ScrollRail)
