// The terrain's heights in a regular grid around the world's origin, so that walkers read a number in place of casting
// a ray. The scene bakes it each time it is shown. A place takes the sample between it and the origin; a place outside
// the grid takes the nearest edge.
#pragma once

#include "platform/ground/objects/component.h"

#include <vector>

class RD_SceneHeightMap : public platform::Component {
public:
  void SerialzateHeightData();  // bakes, from the terrain as it lies now
  bool HaveData() const { return !m_kSceneHeightData.empty(); }
  float GetSceneHeight(float fX, float fY) const;  // fY is the world's z; 0 without data

  int m_iSceneWidth = 100, m_iSceneHeight = 100;  // the extents along x and z
  int m_iSceneGridDensity = 10;                   // samples for each unit

  // Of the last bake
  std::vector<float> m_kSceneHeightData;  // column after column along x
  int m_iSceneHeightDataGridOffsetX = 0, m_iSceneHeightDataGridOffsetY = 0;

  BOOST_DESCRIBE_CLASS(RD_SceneHeightMap, (platform::Component), (m_iSceneWidth, m_iSceneHeight, m_iSceneGridDensity),
                       (), ())

private:
  int m_iColumns = 0, m_iRows = 0;
  float m_fBakedDensity = 0;
};
