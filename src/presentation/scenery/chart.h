// Paints the terrain on its object like an old chart that stands up from its page: the sea lies flat with ink lines
// around its coasts, the land rises in washes of colour.
#pragma once

#include "platform/ground/objects/component.h"
#include "platform/picture/material.h"

#include <vector>

namespace platform {
class Mesh;
}

class RD_Chart : public platform::Component {
public:
  struct InkLine {                          // along one height; below 0 in the sea
    float m_fHeight = 0, m_fWidth = 0.02f;  // both as heights
    platform::Color m_kInk;
    BOOST_DESCRIBE_CLASS(InkLine, (), (m_fHeight, m_fWidth, m_kInk), (), ())
  };
  struct Country {  // tints the land around it
    platform::Vec2 m_kPlace;
    float m_fRadius = 10;
    platform::Color m_kTint;
    BOOST_DESCRIBE_CLASS(Country, (), (m_kPlace, m_fRadius, m_kTint), (), ())
  };

  void created() override;

  float m_fLowest = -1, m_fHighest = 4;  // the heights that the washes span
  platform::Gradient m_kWashes;          // from the lowest to the highest
  std::vector<InkLine> m_kInkLines;
  std::vector<Country> m_kCountryList;
  platform::MaterialRef m_kLandMarks, m_kSeaMarks;  // strewn over the washes
  float m_fMarksSize = 8;                           // of one picture of them, in the world
  float m_fHighestMarks = 1000;                     // higher land has none: paving ends where a hill begins

  BOOST_DESCRIBE_CLASS(RD_Chart, (platform::Component),
                       (m_fLowest, m_fHighest, m_kWashes, m_kInkLines, m_kCountryList, m_kLandMarks, m_kSeaMarks,
                        m_fMarksSize, m_fHighestMarks),
                       (), ())

private:
  platform::TextureRef _paintHeights() const;
  platform::Color _tintAt(platform::Vec3 kPoint) const;
  void _strewMarks(const platform::Mesh& kLand, const platform::MaterialRef& kMarks, bool bOnLand);
};
