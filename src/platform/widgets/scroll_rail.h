// The rail beside an upright scroll pane, on which its bar runs. The player drags the bar, or presses the rail where
// he wants the bar to be. While the pane shows all that it has there is no bar, and then no track is drawn either.
#pragma once

#include "platform/widgets/scroll_pane.h"

namespace platform {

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

}  // namespace platform
