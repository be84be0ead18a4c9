// A rectangle of terrain, centred on its object, which may be turned about the vertical axis and placed anywhere.
// Its heights are a coarse grid over the rectangle, written like a map: each line a row from -x to +x, the first one
// the far edge (+z). Without heights the piece is flat. A finer one rolls smoothly through the heights given. The
// MeshDrawable on the same object shows the same surface.
//
//   <Ground size="20 10"><heights>
//     0 0 1 2
//     0 0 0 1
//   </heights></Ground>
#pragma once

#include "platform/battlefield/collider.h"

#include <string>

namespace platform {

class Ground : public Collider {
public:
  Vec2 size{10, 10};
  std::string heights;
  int fineness = 1;  // cells between two heights given

  void created() override;
  void lay();                                     // after its fields were changed by code
  void lay(std::vector<float> rows, int perRow);  // computed heights in place of the written ones, in their order

  int columns() const { return m_columns; }
  int rows() const { return m_columns ? static_cast<int>(m_heights.size()) / m_columns : 0; }
  const std::vector<float>& grid() const { return m_heights; }

  Ground() { shape = ColliderShape::Terrain; }
  BOOST_DESCRIBE_CLASS(Ground, (Collider), (size, heights, fineness), (), ())

private:
  void refine();
  void showMesh();
  std::vector<float> m_heights;  // row after row
  int m_columns = 0;             // 0: flat
};

}  // namespace platform
