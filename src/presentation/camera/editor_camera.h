// A camera that flies freely, for the tool scenes. While the right button is held the mouse looks around, and W, S, D
// and A move it along its own axes.
#pragma once

#include "platform/ground/objects/component.h"

class RD_Camera_Editor : public platform::Component {
public:
  enum RotationAxes : int { MouseXAndY, MouseX, MouseY };
  BOOST_DESCRIBE_NESTED_ENUM(RotationAxes, MouseXAndY, MouseX, MouseY)

  void firstFrame() override;
  void frame() override;

  RotationAxes axes = MouseXAndY;
  float sensitivityX = 15, sensitivityY = 15;
  float minimumY = -60, maximumY = 60;  // degrees above the level
  float movespeed = 2;                  // units a second
  BOOST_DESCRIBE_CLASS(RD_Camera_Editor, (platform::Component),
                       (axes, sensitivityX, sensitivityY, minimumY, maximumY, movespeed), (), ())

private:
  void _look();
  void _move();

  float rotationY = 0;  // degrees above the level
};
