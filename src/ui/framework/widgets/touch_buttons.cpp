#include "ui/framework/widgets/touch_buttons.h"

#include "platform/ground/description/class_registration.h"

PLATFORM_CLASS(UI_DoubleClickButton)
PLATFORM_CLASS(UI_LongPressButton)

void UI_DoubleClickButton::pointer(platform::PointerEvent::Kind, platform::PointerEvent&) {
  m_kClicks.Record();
  m_kOnPointerClickEvent.fire();
  if (m_kClicks.Judge()) m_kOnDoubleClickEvent.fire();
}

void UI_LongPressButton::pointer(platform::PointerEvent::Kind eKind, platform::PointerEvent&) {
  if (eKind == platform::PointerEvent::Down) m_kPress.Begin(*this, m_fHoldTime, [this] { OnLongPress(); });
  else m_kPress.Cancel();
}
