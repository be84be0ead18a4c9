/*
 * Works out a widget's size and position from its fields whenever it is asked. size() and
 * anchorPoint() climb through above() to the parent's rectangle, until a screen canvas or a widget
 * without a parent rectangle ends the climb. The place functions turn the result into positions
 * for the scene object and back, and switching or a new parent is passed on to Interface.
 */
#include "platform/widgets/widget_rect.h"

#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/run.h"
#include "platform/picture/camera.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/interface.h"
#include "platform/widgets/layout.h"

#include <cmath>

namespace platform {

// The cast isn't checked: it relies on the place owner being a WidgetRect.
WidgetRect* rectOf(const SceneObject& object) { return static_cast<WidgetRect*>(object.placeOwner()); }

const WidgetRect* WidgetRect::above() const {
  const SceneObject* parent = object().parent();
  return parent ? rectOf(*parent) : nullptr;
}

bool WidgetRect::coversScreen() const {
  const Canvas* canvas = canvasOn(object());
  return canvas && canvas->kind == Canvas::Screen;
}

Vec2 WidgetRect::size() const {
  if (coversScreen()) return interfaceSize;
  const Vec2 span = anchorHigh - anchorLow;
  if (span == Vec2{}) return extent;
  const WidgetRect* parent = above();
  // Per axis: anchors 0 and 1, extent -20 and a parent 400 wide give 380.
  return parent ? extent + span * parent->size() : extent;
}

void WidgetRect::setSize(Vec2 wanted) {
  const WidgetRect* parent = above();
  extent = parent ? wanted - (anchorHigh - anchorLow) * parent->size() : wanted;
}

Rect WidgetRect::rect() const {
  const Vec2 real = size();
  return {-pivot.x * real.x, -pivot.y * real.y, real.x, real.y};
}

Rect WidgetRect::screenRect() const {
  const Vec3 at = object().worldPosition();
  const Rect own = rect();
  return {own.x + at.x, own.y + at.y, own.width, own.height};
}

std::optional<Vec2> WidgetRect::localPoint(Vec2 screen, const Camera* camera) const {
  const Vec3 at = object().worldPosition(), normal = object().forwardAxis();
  std::optional<Vec3> onPlane;
  if (camera) {
    onPlane = camera->onPlane(screen, at, normal);
  } else if (std::abs(normal.z) > 0.00001f) {  // straight into the picture
    // Solves the plane's equation for z. A normal along z gives just at.z; a plane seen edge on
    // has no single depth, hence the limit above.
    const float depth = at.z - (normal.x * (screen.x - at.x) + normal.y * (screen.y - at.y)) / normal.z;
    onPlane = Vec3{screen.x, screen.y, depth};
  }
  if (!onPlane) return std::nullopt;
  const Vec3 local = object().toLocal(*onPlane);
  return Vec2{local.x, local.y};
}

Vec2 WidgetRect::anchorPoint() const {
  const WidgetRect* parent = above();
  if (!parent) return {};
  // With a parent 400 wide, its pivot at 0.5, anchors 0 and 1 and the own pivot at 0.25, x is 400
  // * (0.25 - 0.5) = -100.
  return parent->size() * (anchorLow + (anchorHigh - anchorLow) * pivot - parent->pivot);
}

Vec3 WidgetRect::ownedPosition() const {
  const Vec2 anchor = anchorPoint();
  return {anchor.x + place.x, anchor.y + place.y, place.z};
}

void WidgetRect::ownedPositionWritten(Vec3 position) {
  const Vec2 anchor = anchorPoint();
  place = {position.x - anchor.x, position.y - anchor.y, position.z};
}

std::optional<Pose> WidgetRect::poseInWorld() const {
  if (!coversScreen()) return std::nullopt;
  // Puts the lower left corner at 0,0 whatever the pivot: rect() starts at -pivot * size, and this
  // adds the same amount again.
  return Pose{{pivot.x * interfaceSize.x, pivot.y * interfaceSize.y, 0}, {}, {1, 1, 1}};
}

void WidgetRect::switchedOn() { single<Interface>().settle(*this); }
void WidgetRect::switchedOff() { single<Interface>().settle(*this); }

// A layout notices only other children and other sizes, not a child that left and came back with another place.
void WidgetRect::parentChanged() {
  single<Interface>().settle(*this);
  layoutLater(*this);
}

}  // namespace platform

PLATFORM_CLASS(platform::WidgetRect)
