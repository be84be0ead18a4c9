// Paper figures that stand on the ground: landmarks one by one, woods strewn over an area, off its roads and rivers.
// They turn towards the camera.
#pragma once

#include "platform/ground/objects/component.h"
#include "platform/picture/material.h"
#include "platform/picture/sprite.h"

#include <optional>
#include <vector>

class RD_Scenery : public platform::Component {
public:
  struct Group {
    platform::SpriteRef m_kSprite;
    platform::Vec2 m_kPlace;  // x and z of its middle, seen from the object
    int m_iCount = 1;
    platform::Vec2 m_kArea;        // half the width and depth of the ellipse over which they are strewn
    platform::Vec2 m_kSize{1, 1};  // the smallest and the largest
    BOOST_DESCRIBE_CLASS(Group, (), (m_kSprite, m_kPlace, m_iCount, m_kArea, m_kSize), (), ())
  };

  void firstFrame() override;

  std::vector<Group> m_kGroupList;
  float m_fLowestGround = 0.15f;      // woods end where it is lower: at the shore
  float m_fHighestGround = 1000;      // and where it is higher: reeds keep to the bank
  platform::MaterialRef m_kMaterial;  // none: the figures' own. Under a fog of war: Data/Materials/OnChart
  int m_iSeed = 1;                    // the same one, the same woods

  BOOST_DESCRIBE_CLASS(RD_Scenery, (platform::Component),
                       (m_kGroupList, m_fLowestGround, m_fHighestGround, m_kMaterial, m_iSeed), (), ())

private:
  void _setUp(const Group& kGroup, platform::Vec3 kPlace, float fSize);
};

// Keeps its object on the terrain, wherever its parents carry it.
class RD_Grounded : public platform::Component {
public:
  void lateFrame() override;
  BOOST_DESCRIBE_CLASS(RD_Grounded, (platform::Component), (), (), ())
private:
  std::optional<platform::Vec2> m_kSpot;  // where it was last put down
};
