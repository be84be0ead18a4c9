// What hides part of the interface.
#pragma once

#include "platform/widgets/visuals.h"
#include "platform/widgets/widget_rect.h"

#include <optional>

namespace platform {

// Cuts drawing and hits of its object and of everything below to the object's rectangle. Clips nest.
class Clip : public Component {
public:
  BOOST_DESCRIBE_CLASS(Clip, (Component), (), (), ())
};

// A dark sheet with one soft-edged rectangular hole that follows a rectangle. The hole concerns drawing only: the
// sheet takes hits everywhere.
class SoftMask : public Visual {
public:
  float softness = 24;  // how far around the hole the darkness grows
  SoftMask() { catchesPointer = Catches::Always; }
  void setHole(WidgetRect* over) { m_hole = over; }  // none: no hole
  void build(Quads&) override;
  BOOST_DESCRIBE_CLASS(SoftMask, (Visual), (softness), (), ())
protected:
  bool changed() const override { return hole() != m_built; }

private:
  std::optional<Rect> hole() const;
  Ref<WidgetRect> m_hole;
  std::optional<Rect> m_built;
};

// A full-screen cover with an elliptic opening as large as the window's rectangle. It takes hits outside the opening.
class Iris : public Visual {
public:
  Ref<WidgetRect> window;
  Iris() { catchesPointer = Catches::Always; }
  void build(Quads&) override;
  bool covers(Vec2 local) const override;
  BOOST_DESCRIBE_CLASS(Iris, (Visual), (window), (), ())
protected:
  bool changed() const override { return opening() != m_built; }

private:
  std::optional<Rect> opening() const;
  std::optional<Rect> m_built;
};

}  // namespace platform
