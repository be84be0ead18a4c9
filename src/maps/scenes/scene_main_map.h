// The world map, the one scene that is kept: battles only hide it. Its light and its music follow the hour of the
// world, and the interface around it appears once the tutorial has opened it.
#pragma once

#include "core/shared/semaphore.h"
#include "core/shared/time_manager.h"
#include "maps/scenes/scene_base.h"
#include "maps/world/map_logic_main_map.h"

#include <optional>

class RD_LODManager;
struct SceneLighting;

class LC_Scene_MainMap : public LC_SceneBase {
public:
  LC_Scene_MainMap() { m_eSceneType = LC_SceneManager::ST_MAIN_MAP; }
  void OnInit() override;
  void ShowScene(const SceneInfo& kSceneInfo) override;
  void HideScene() override;
  void UpdateScene() override;
  void NotifyGameEvent(const LC_GameEvent& kEvent) override { m_kMapLogic->NotifyGameEvent(kEvent); }
  LC_MapLogicBase* GetMapLogic() const override { return m_kMapLogic; }

  platform::Ref<LC_MapLogic_MainMap> m_kMapLogic;
  platform::MayBeNone<RD_LODManager> m_kLODManager;
  // Over the day, from 0 to 1. The ends must be equal, or the light jumps at midnight.
  platform::Gradient m_kDayTime_AmbientColor, m_kDayTime_SunColor, m_kDayTime_BackLightColor, m_kDayTime_SSSLightColor,
    m_kDayTime_FigureLightColor, m_kDayTime_TerrainLightColor, m_kDayTime_HeightFogColor;
  platform::Curve m_kDayTime_BackLightAmount, m_kDayTime_SSSLightAmount, m_kDayTime_TerrainLightAmount,
    m_kDayTime_HeighFogHeight, m_kDayTime_BloomIntensity, m_kDayTime_BloomThreshold;
  platform::Vec3 m_kDefaultCameraLookAtPos;

  BOOST_DESCRIBE_CLASS(LC_Scene_MainMap, (LC_SceneBase),
                       (m_kMapLogic, m_kLODManager, m_kDayTime_AmbientColor, m_kDayTime_SunColor,
                        m_kDayTime_BackLightColor, m_kDayTime_SSSLightColor, m_kDayTime_FigureLightColor,
                        m_kDayTime_TerrainLightColor, m_kDayTime_HeightFogColor, m_kDayTime_BackLightAmount,
                        m_kDayTime_SSSLightAmount, m_kDayTime_TerrainLightAmount, m_kDayTime_HeighFogHeight,
                        m_kDayTime_BloomIntensity, m_kDayTime_BloomThreshold, m_kDefaultCameraLookAtPos),
                       (), ())

private:
  SceneLighting _lightAt(float fDayPart) const;
  void _updateLight();
  void _updateInterface();
  void _updateBGM();

  std::optional<platform::Vec3> m_kLastLookAtPos;  // when a battle began
  LC_Semaphore m_kSemaphore_TutorialSwitch, m_kSemaphore_PerformanceSetting_Graphic;
  UT_Timer m_kTimer_UpdateBGM;
  int m_iLightMinute = -1;  // of the day, whose light shines
};
