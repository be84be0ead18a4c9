// A rectangle of terrain, centred on its object, which may be turned about the vertical axis and placed anywhere.
// The heights are a coarse grid over the rectangle, read like a map: the first row is the far edge (+z), each row
// runs from -x to +x. Without heights the piece is flat. The MeshDrawable on the same object shows the same surface.
#pragma once

#include "platform/battlefield/collider.h"

namespace platform {

class Ground : public Collider {
public:
  Ground() { shape = ColliderShape::Terrain; }
  Vec2 size{10, 10};
  int columns = 0;                       // numbers in a row, at least 2; 0: flat
  std::vector<float> heights;

  BOOST_DESCRIBE_CLASS(Ground, (Collider), (size, columns, heights), (), ())
};

}  // namespace platform
