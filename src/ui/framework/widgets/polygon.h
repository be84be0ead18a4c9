// A polygon whose corners stand at distances of their own: the chart of a unit's attributes. Filled, or a ring.
#pragma once

#include "platform/widgets/visuals.h"

#include <vector>

class UI_Polygon : public platform::Visual {
public:
  void DrawPolygon(int sides);  // all corners at full radius
  void DrawPolygon(int sides, std::vector<float> VerticesDistances, float rotation = 0);

  platform::TextureRef m_Texture;  // none: white
  bool fill = true;
  float thickness = 5;  // of the ring
  int sides = 3;
  float rotation = 0;                                // degrees
  std::vector<float> VerticesDistances = {0, 0, 0};  // 1 is the full radius; one more than sides, the last closes
  float size = 0;                                    // the shorter edge of the rectangle

  void build(platform::Quads&) override;
  void frame() override;
  BOOST_DESCRIBE_CLASS(UI_Polygon, (platform::Visual), (m_Texture, fill, thickness, sides, rotation, VerticesDistances),
                       (), ())
private:
  void _measure();
};
