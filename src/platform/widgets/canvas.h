// What widgets are drawn on. A screen canvas always covers the whole interface, wherever it hangs in the tree; a world
// canvas keeps its own place in the 3D world and is drawn by the main camera. A widget without a canvas above it is
// drawn as on a screen canvas of order 600.
//
// Canvases are drawn by rising order, then in tree order; what lies on one in tree order, later on top.
#pragma once

#include "platform/ground/objects/scene_object.h"

namespace platform {

class Camera;

class Canvas : public Component {
public:
  enum Kind { Screen, World };
  Kind kind = Screen;
  int order = 0;

  void setCamera(Camera*);  // the one that pointer events on it name
  Camera* camera() const;   // a world canvas: the main camera

  void switchedOn() override;
  void switchedOff() override;

  BOOST_DESCRIBE_NESTED_ENUM(Kind, Screen, World)
  BOOST_DESCRIBE_CLASS(Canvas, (Component), (kind, order), (), ())
private:
  Ref<Camera> m_camera;
};

constexpr int orderWithoutCanvas = 600;

// Multiplies the alpha of everything below its object. It does not change what the pointer hits.
class FadeGroup : public Component {
public:
  float alpha = 1;
  BOOST_DESCRIBE_CLASS(FadeGroup, (Component), (alpha), (), ())
};

}  // namespace platform
