// How a scene is lit, in one record: authored on a scene or a battle, or mixed anew for every minute of the day.
#pragma once

#include "platform/picture/texture.h"
#include "platform/picture/world.h"

struct SceneLighting {
  platform::Color m_kColor_Ambient, m_kColor_SunLight;
  platform::Color m_kColor_BackLight;
  float m_fIntensity_BackLight = 1;
  platform::Color m_kColor_SSSLight;
  float m_fIntensity_SSSLight = 1;
  platform::Color m_kColor_FigureLight;
  platform::Color m_kColor_TerrainLight;
  float m_fIntensity_TerrainLight = 2;  // neutral
  platform::Color m_kColor_HeightFog;
  platform::Vec2 m_kHeightFogRange{-1000, 1};  // where it begins, and how far up it reaches
  float m_fBloomIntensity = 0.3f, m_fBloomThreshold = 0.5f;
  platform::TextureRef m_kTexture_LUT;  // none: the camera's colours stay as they are

  void Apply(platform::Sun* kSun) const;  // to the world, this sun and the game camera

  BOOST_DESCRIBE_CLASS(SceneLighting, (),
                       (m_kColor_Ambient, m_kColor_SunLight, m_kColor_BackLight, m_fIntensity_BackLight,
                        m_kColor_SSSLight, m_fIntensity_SSSLight, m_kColor_FigureLight, m_kColor_TerrainLight,
                        m_fIntensity_TerrainLight, m_kColor_HeightFog, m_kHeightFogRange, m_fBloomIntensity,
                        m_fBloomThreshold, m_kTexture_LUT),
                       (), ())
};
