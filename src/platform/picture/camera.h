// Cameras, and the points between screen and world. A screen point is in pixels of the surface, origin lower left;
// its z is the distance in front of the camera. Nothing is remembered: every answer uses the poses of the moment.
#pragma once

#include "platform/ground/basics/mathematics.h"
#include "platform/ground/objects/component.h"
#include "platform/ground/objects/event.h"
#include "platform/picture/target.h"
#include "platform/picture/view.h"

#include <optional>

namespace platform {

enum class CameraClears { Everything, Depth };

class Camera : public Component {
public:
  bool flat = false;
  float viewAngle = 60;  // vertical, in degrees
  float halfHeight = 5;  // of a flat view
  float nearPlane = 0.3f, farPlane = 1000;
  uint32_t layers = ~0u;
  int order = 0;  // cameras draw in rising order
  bool isMain = false;
  bool isInterface = false;  // draws the canvases of the screen
  CameraClears clears = CameraClears::Everything;
  Color background{0, 0, 0, 1};
  bool wantsDepthTexture = false;
  TargetRef target;  // none: the display
  Event<> drawn;     // right after it drew, before the next camera does

  Vec3 toScreen(Vec3 world) const;  // off the screen: coordinates off the screen, never clamped
  Ray rayThrough(Vec2 screen) const;
  std::optional<Vec3> onPlane(Vec2 screen, Vec3 point, Vec3 normal) const;  // none: parallel or behind
  Mat4 view() const;                                                        // looks along negative z
  Rect pixelRect() const;
  View look(Vec2 size) const;  // for a picture of that size
  void drawOnceInto(Target&);  // leaves target alone and fires nothing

  void switchedOn() override;
  void switchedOff() override;
  BOOST_DESCRIBE_CLASS(Camera, (Component),
                       (flat, viewAngle, halfHeight, nearPlane, farPlane, layers, order, isMain, isInterface, clears,
                        background, wantsDepthTexture),
                       (), ())
private:
  float pixelsPerUnit(float height) const;
  Mat4 projection(Vec2 size) const;
};
BOOST_DESCRIBE_ENUM(CameraClears, Everything, Depth)

Camera* mainCamera();  // the first live one marked isMain
Camera* interfaceCamera();

}  // namespace platform
