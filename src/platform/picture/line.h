// A line through points: a ribbon that faces the camera. In its own space it lies flat in its object's x-y plane, as
// interface lines do.
#pragma once

#include "platform/picture/drawable.h"

namespace platform {

class Line : public Drawable {
public:
  float width = 1;
  bool ownSpace = false;  // points are relative to the object
  Color color;
  void setCount(int);  // new points are (0, 0, 0)
  int count() const { return static_cast<int>(points.size()); }
  void setPoint(int index, Vec3);
  Vec3 point(int index) const;
  void setColor(int piece, Color);  // the piece between point and next point
  void created() override;
  Box bounds() const override;
  void draw(Brush&, const Material&) const override;
  BOOST_DESCRIBE_CLASS(Line, (Drawable), (width, ownSpace, color), (), (points))
private:
  Vec3 across(int index, const View&) const;
  std::vector<Vec3> points;  // a template may give them
  std::vector<Color> m_colors;
};

}  // namespace platform
