// A river or a road: a bed of colour between two edges of ink, laid over the terrain. It ends at the shore.
#pragma once

#include "platform/ground/basics/mathematics.h"
#include "platform/ground/objects/component.h"

#include <vector>

class RD_ChartPath : public platform::Component {
public:
  void firstFrame() override;
  bool Touches(platform::Vec3 kPlace, float fRadius) const;  // a circle on the ground, in the world

  std::vector<platform::Vec2> m_kPointList;  // x and z, seen from its object; the path runs smoothly through them
  float m_fWidth = 0.5f, m_fWidthAtEnd = 0.5f;
  platform::Color m_kColor, m_kInk;  // of its bed and of its two edges
  float m_fInkWidth = 0.05f;

  BOOST_DESCRIBE_CLASS(RD_ChartPath, (platform::Component),
                       (m_kPointList, m_fWidth, m_fWidthAtEnd, m_kColor, m_kInk, m_fInkWidth), (), ())

private:
  std::vector<platform::Vec2> _middleLine() const;
};
