// Masonry along straight lines, laid block by block on the height of its object. It blocks exactly where it is seen.
// With one point it is a square pillar, a tower or a boulder.
#pragma once

#include "platform/ground/basics/mathematics.h"
#include "platform/ground/objects/component.h"

#include <vector>

class RD_Wall : public platform::Component {
public:
  void created() override;  // fills the MeshDrawable of its object, whose picture is the face of one block

  std::vector<platform::Vec2> m_kPointList;  // x and z, seen from its object; none: one at the object
  float m_fHeight = 1.2f, m_fThickness = 0.6f;
  platform::Vec2 m_kBlockSize{0.6f, 0.3f};  // long and high, roughly
  platform::Color m_kColor;
  bool m_bBattlements = false;
  bool m_bPaving = false;  // it is a floor, and blocks nothing
  float m_fDecay = 0;      // the share of its height that may have crumbled; the lowest course stays

  BOOST_DESCRIBE_CLASS(RD_Wall, (platform::Component),
                       (m_kPointList, m_fHeight, m_fThickness, m_kBlockSize, m_kColor, m_bBattlements, m_bPaving,
                        m_fDecay),
                       (), ())
};
