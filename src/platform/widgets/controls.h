// What the player presses, drags and types into.
#pragma once

#include "platform/ground/objects/event.h"
#include "platform/widgets/label.h"
#include "platform/widgets/pointer.h"
#include "platform/widgets/widget_rect.h"

#include <memory>
#include <string>

namespace platform {

// Not pressable, it looks disabled and clicks nothing, but still takes the hit. The click event can be shared: two
// buttons with one event object run the same handlers. A class derived from it calls the base's steps.
class PushButton : public Component, public PointerTaker {
public:
  enum State { Normal, Highlighted, Pressed, Disabled };
  bool pressable = true;
  std::shared_ptr<Event<>> clicked = std::make_shared<Event<>>();

  virtual void showState(int state, bool instant);  // here: tints the visuals beside it

  unsigned kinds() const override;
  void pointer(PointerEvent::Kind, PointerEvent&) override;  // calls one of these steps
  virtual void down(PointerEvent&);
  virtual void up(PointerEvent&);
  virtual void enter(PointerEvent&);
  virtual void exit(PointerEvent&);
  virtual void click(PointerEvent&);

  void switchedOn() override;
  void switchedOff() override;
  void frame() override;  // notices a written `pressable`

  BOOST_DESCRIBE_CLASS(PushButton, (Component), (pressable, clicked), (), ())
private:
  void refresh(bool instant);
  int m_shown = -1;
  bool m_over = false, m_down = false;
};

// A touch on the track sets the value, a drag moves it. `changed` fires only for the player.
class ValueSlider : public Component, public PointerTaker {
public:
  float low = 0, high = 1, value = 0;
  bool wholeSteps = false;
  bool pressable = true;
  MayBeNone<WidgetRect> track;   // what a touch is measured on; none: the own rectangle
  MayBeNone<WidgetRect> handle;  // its anchors follow the value
  MayBeNone<Picture> bar;        // filled up to the value
  Event<float> changed;

  unsigned kinds() const override;
  void pointer(PointerEvent::Kind, PointerEvent&) override;
  void lateFrame() override;
  BOOST_DESCRIBE_CLASS(ValueSlider, (Component), (low, high, value, wholeSteps, pressable, track, handle, bar, changed),
                       (), ())
};

// Exactly one of a group is on. The handler runs only for the one that the player turns on.
class Choice : public Component, public PointerTaker {
public:
  bool on = false;
  std::string group;
  MayBeNone<SceneObject> mark;  // shown while it is on
  Event<> turnedOn;

  void choose();  // on, the rest of its group off; runs no handler
  unsigned kinds() const override;
  void pointer(PointerEvent::Kind, PointerEvent&) override;
  void created() override;
  void destroyed() override;
  void lateFrame() override;
  BOOST_DESCRIBE_CLASS(Choice, (Component), (on, group, mark, turnedOn), (), ())
};

// One line of text. A touch gives it the keys; text is added and removed at the end. Return does not clear it.
class TextEntry : public Component, public PointerTaker {
public:
  std::string text;
  MayBeNone<Label> label;  // shows the text
  bool hasKeys() const;
  void takeKeys();

  unsigned kinds() const override;
  void pointer(PointerEvent::Kind, PointerEvent&) override;
  void frame() override;
  void lateFrame() override;
  BOOST_DESCRIBE_CLASS(TextEntry, (Component), (text, label), (), ())
};

}  // namespace platform
