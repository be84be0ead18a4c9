// What hides part of the interface.
#pragma once

#include "platform/widgets/visuals.h"
#include "platform/widgets/widget_rect.h"

namespace platform {

// Cuts drawing and hits of everything below its object to the object's rectangle. Clips nest.
class Clip : public Component {
public:
  BOOST_DESCRIBE_CLASS(Clip, (Component), (), (), ())
};

// A dark sheet with one soft-edged rectangular hole that follows a rectangle. The hole concerns drawing only: the
// sheet takes hits everywhere.
class SoftMask : public Visual {
public:
  float softness = 24;                                 // width of the edge
  SoftMask() { catchesPointer = true; }
  void setHole(WidgetRect* over) { m_hole = over; }    // none: no hole
  void build(Quads&) override;
  BOOST_DESCRIBE_CLASS(SoftMask, (Visual), (softness), (), ())
private:
  Ref<WidgetRect> m_hole;
};

// A full-screen cover with an elliptic opening as large as the window's rectangle. It takes hits outside the opening.
class Iris : public Visual {
public:
  Ref<WidgetRect> window;
  Iris() { catchesPointer = true; }
  void build(Quads&) override;
  BOOST_DESCRIBE_CLASS(Iris, (Visual), (window), (), ())
};

}  // namespace platform
