// A river or a road: a bed of colour between two edges of ink, laid over the terrain. It runs from shore to shore,
// where its edges end, and fades out at its ends. Where two meet, the one that comes first in the scene lies on top;
// those of one colour join.
#pragma once

#include "platform/ground/basics/mathematics.h"
#include "platform/ground/objects/scene_object.h"

#include <vector>

class RD_ChartPath : public platform::Component {
public:
  void created() override;
  void firstFrame() override;
  bool Touches(platform::Vec3 kPlace, float fRadius) const;                     // a circle on the ground, in the world
  static std::vector<RD_ChartPath*> All(const platform::SceneObject& kObject);  // of its scene, in its order

  std::vector<platform::Vec2> m_kPointList;  // x and z, seen from its object; the path runs smoothly through them
  float m_fWidth = 0.5f, m_fWidthAtEnd = 0.5f;
  platform::Color m_kColor, m_kInk;  // of its bed and of its two edges
  float m_fInkWidth = 0.05f;

  BOOST_DESCRIBE_CLASS(RD_ChartPath, (platform::Component),
                       (m_kPointList, m_fWidth, m_fWidthAtEnd, m_kColor, m_kInk, m_fInkWidth), (), ())

private:
  bool _isRing() const { return m_kPointList.front() == m_kPointList.back(); }
  platform::Vec3 _inWorld(platform::Vec2 kPlace) const { return object().worldMatrix().point({kPlace.x, 0, kPlace.y}); }
  float _heightAt(platform::Vec2 kPlace) const;  // of the land
  float _halfWidthAt(size_t i) const;
  float _depthAt(platform::Vec3 kPlace) const;  // inside its bed, in the world; below 0: so far outside
  float _showsAt(platform::Vec3 kPlace, bool bInk, const std::vector<RD_ChartPath*>& kOthers) const;
  std::vector<float> _shownAlong(const std::vector<RD_ChartPath*>& kOthers) const;
  std::vector<platform::Vec2> m_kLine;  // along its middle
};
