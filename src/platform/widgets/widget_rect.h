// The rectangle of a widget, and where it stands within its parent's.
//
// Interface space is the surface that the game draws on, origin lower left, one unit a pixel. A widget's world
// position, its screen point and its place seen from the lower left corner of the screen are therefore one number.
//
// Fields may be written at any time; every question is answered from what they hold now. Writing the object's
// position changes `place`; writing anchors, pivot or extent keeps `place`, so the rectangle moves. A parent without
// a rectangle counts as one of size 0.
#pragma once

#include "platform/ground/objects/scene_object.h"
#include "platform/ground/system/input.h"

#include <optional>

namespace platform {

class Camera;

class WidgetRect : public Component, public PlaceOwner {
public:
  Vec2 anchorLow{0.5f, 0.5f}, anchorHigh{0.5f, 0.5f};  // 0..1 within the parent's rectangle
  Vec2 pivot{0.5f, 0.5f};                              // 0..1 within the own one
  Vec3 place;                                          // the pivot, seen from the anchor point
  Vec2 extent;                                         // size on top of what the anchors span

  Vec2 size() const;        // the real one
  void setSize(Vec2);       // writes the extent that gives this real size
  Rect rect() const;        // the real rectangle, origin at the pivot
  Rect screenRect() const;  // the same, moved by the widget's screen point
  // A screen point on the rectangle's plane, seen from the pivot. Without a camera: in interface space.
  std::optional<Vec2> localPoint(Vec2 screen, const Camera* = nullptr) const;

  PlaceOwner* placeOwner() override { return this; }
  Vec3 ownedPosition() const override;
  void ownedPositionWritten(Vec3) override;
  std::optional<Pose> poseInWorld() const override;
  void parentChanged() override;
  void switchedOn() override;
  void switchedOff() override;

  BOOST_DESCRIBE_CLASS(WidgetRect, (Component), (anchorLow, anchorHigh, pivot, place, extent), (), ())
private:
  friend class Interface;
  const WidgetRect* above() const;  // the parent's rectangle
  bool coversScreen() const;
  Vec2 anchorPoint() const;  // seen from the parent's pivot
  int m_top = -1;            // its number among the live ones without a rectangle above
};

WidgetRect* rectOf(const SceneObject&);  // none: the object has no rectangle
constexpr Vec2 interfaceSize = surfaceSize;

}  // namespace platform
