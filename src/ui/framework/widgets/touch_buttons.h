// Presses on any object that takes pointer hits, without the looks of a button, as of a hero's skill.
#pragma once

#include "platform/ground/objects/event.h"
#include "platform/widgets/pointer.h"
#include "ui/framework/widgets/press_logic.h"

class UI_DoubleClickButton : public platform::Component, public platform::PointerTaker {
public:
  unsigned kinds() const override { return platform::PointerEvent::Click; }
  void pointer(platform::PointerEvent::Kind, platform::PointerEvent&) override;
  void frame() override { m_kClicks.Update(); }

  platform::Event<> m_kOnPointerClickEvent, m_kOnDoubleClickEvent;
  BOOST_DESCRIBE_CLASS(UI_DoubleClickButton, (platform::Component), (m_kOnPointerClickEvent, m_kOnDoubleClickEvent), (),
                       ())
private:
  ClickPair m_kClicks;
};

class UI_LongPressButton : public platform::Component, public platform::PointerTaker {
public:
  unsigned kinds() const override {
    return platform::PointerEvent::Down | platform::PointerEvent::Up | platform::PointerEvent::Exit;
  }
  void pointer(platform::PointerEvent::Kind, platform::PointerEvent&) override;
  void OnLongPress() { onLongPress.fire(); }
  void switchedOff() override { m_kPress.Cancel(); }

  float m_fHoldTime = 1;
  platform::Event<> onLongPress;
  BOOST_DESCRIBE_CLASS(UI_LongPressButton, (platform::Component), (m_fHoldTime, onLongPress), (), ())
private:
  LongPress m_kPress;
};
