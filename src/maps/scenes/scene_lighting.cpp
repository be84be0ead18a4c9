/*
 * Writes one lighting record to the global shader values, the ambient light, the sun and the
 * camera's effects. Everything is overwritten at each call, so the last record applied wins.
 */
#include "maps/scenes/scene_lighting.h"

#include "maps/world/world_manager.h"
#include "platform/ground/description/class_registration.h"
#include "presentation/camera/camera.h"

PLATFORM_CLASS(SceneLighting)

void SceneLighting::Apply(platform::Sun* kSun) const {
  platform::World& kWorld = platform::world();
  kWorld.set("g_ColorBackLight", m_kColor_BackLight);
  kWorld.set("g_BackLightAmount", m_fIntensity_BackLight);
  kWorld.set("g_ColorSSSLight", m_kColor_SSSLight);
  kWorld.set("g_SSSLightAmount", m_fIntensity_SSSLight);
  kWorld.set("g_ColorFigureLight", m_kColor_FigureLight);
  kWorld.set("g_ColorTerrainLight", m_kColor_TerrainLight);
  kWorld.set("g_TerrainLightAmount", m_fIntensity_TerrainLight);
  kWorld.set("g_ColorHeightFog", m_kColor_HeightFog);
  kWorld.set("g_HeighFog_StartY", m_kHeightFogRange.x);
  kWorld.set("g_HeighFog_Height", m_kHeightFogRange.y);
  kWorld.ambient = m_kColor_Ambient;
  // The sun is optional; without one the rest still applies.
  if (kSun) kSun->color = m_kColor_SunLight;

  const RD_Camera* kCamera = LC_WorldManager::GameCamera();
  // World values are already set by now, so a missing camera costs only the grading and bloom.
  if (!kCamera) return;
  if (platform::ColorGrading* kGrading = kCamera->m_kEffect_ColorGrading) {
    // Without a lookup texture the grading is switched off, which also ends one left by an earlier
    // record.
    kGrading->enable(m_kTexture_LUT != nullptr);
    kGrading->lookup = m_kTexture_LUT;
  }
  if (platform::Bloom* kBloom = kCamera->m_kEffect_Bloom) {
    kBloom->intensity = m_fBloomIntensity;
    kBloom->threshold = m_fBloomThreshold;
  }
}
