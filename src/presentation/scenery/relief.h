// Shapes the ground on its object like clay: on a level base, strokes raise islands, causeways and hills or dig ponds
// and hollows, each over those before it. Water lies at height 0.
//
// What looks impassable is: water and cliffs become obstacles by themselves, and deep water drowns whoever gets into
// it all the same. So the picture of a field and its ways cannot disagree.
#pragma once

#include "platform/ground/basics/mathematics.h"
#include "platform/ground/objects/component.h"

#include <vector>

class RD_Relief : public platform::Component {
public:
  struct Stroke {
    std::vector<platform::Vec2> m_kPointList;  // x and z; it runs smoothly through them. One point: a round spot.
    float m_fRadius = 1;                       // so far from its middle it has its full height
    float m_fBank = 1;                         // and over so much more it meets what was there
    float m_fHeight = 0.2f;
    float m_fRoughness = 0.35f;  // how far its edge strays
    BOOST_DESCRIBE_CLASS(Stroke, (), (m_kPointList, m_fRadius, m_fBank, m_fHeight, m_fRoughness), (), ())
  };

  void created() override;
  bool IsOpenAt(platform::Vec3 kGround) const;  // in the world: neither water nor cliff, where the battle is fought

  float m_fBaseHeight = 0.2f;
  std::vector<Stroke> m_kStrokeList;
  float m_fCellSize = 0.375f;
  float m_fFordDepth = 0.05f;            // deeper water blocks
  float m_fCliffHeight = 0.6f;           // higher ground blocks
  platform::Vec2 m_kPlayedArea{30, 30};  // around its object; nothing needs to block outside

  BOOST_DESCRIBE_CLASS(RD_Relief, (platform::Component),
                       (m_fBaseHeight, m_kStrokeList, m_fCellSize, m_fFordDepth, m_fCliffHeight, m_kPlayedArea), (), ())
};
