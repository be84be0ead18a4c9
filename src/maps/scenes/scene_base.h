// What every scene of the game carries on one of its top-level objects: the scene switcher finds it after the load and
// drives it. It owns what all scenes share: the sun, the limits of the game camera and the size of the path grid. Each
// kind of scene adds its own light, music and screens, and hands updates and events on to its map logic.
//
// Its life: OnInit once; ShowScene and InitPathGrid at every showing; UpdateScene in every frame while it is shown;
// HideScene; OnUnInit, after which it is destroyed, unless it is kept.
#pragma once

#include "maps/scenes/scene_manager.h"
#include "platform/battlefield/path_grid.h"
#include "platform/picture/world.h"

class RD_BatchingCombineHelper;
class RD_SceneHeightMap;

class LC_SceneBase : public platform::Component {
public:
  using SceneInfo = LC_SceneManager::SceneInfo;
  struct PathGridConfig {
    platform::Vec3 m_kGridPos;         // the middle
    int m_iSizeX = 10, m_iSizeZ = 10;  // cells
    float m_fCellSize = 0.3f;
    float m_fLowerBoundary = 0.3f, m_fUpperBoundary = 1;
    BOOST_DESCRIBE_CLASS(PathGridConfig, (),
                         (m_kGridPos, m_iSizeX, m_iSizeZ, m_fCellSize, m_fLowerBoundary, m_fUpperBoundary), (), ())
  };

  virtual void OnInit();
  virtual void OnUnInit() {}
  virtual void InitPathGrid(platform::PathGrid& kGrid);
  virtual void ShowScene(const SceneInfo& kSceneInfo);
  virtual void HideScene() {}
  virtual void UpdateScene() {}
  virtual void NotifyGameEvent(const LC_GameEvent&) {}
  virtual LC_MapLogicBase* GetMapLogic() const { return nullptr; }

  LC_SceneManager::SceneType m_eSceneType = LC_SceneManager::ST_NONE;
  platform::Vec3 m_kSceneSize;  // x wide and z deep, for the radar
  platform::Ref<platform::Sun> m_kSunLight;
  platform::MayBeNone<platform::SceneObject> m_kCameraPlanBound;  // a box: the camera looks at nothing outside it
  platform::Vec2 m_kCameraDistanceBound{20, 40};
  float m_fCameraPanSpeed = 40;
  PathGridConfig m_kPathGridConfig;
  platform::MayBeNone<RD_SceneHeightMap> m_kSceneHeightMap;  // of scenes with units; baked with the path grid
  platform::MayBeNone<RD_BatchingCombineHelper> m_kBatchingCombine;

  BOOST_DESCRIBE_CLASS(LC_SceneBase, (platform::Component),
                       (m_kSceneSize, m_kSunLight, m_kCameraPlanBound, m_kCameraDistanceBound, m_fCameraPanSpeed,
                        m_kPathGridConfig, m_kSceneHeightMap, m_kBatchingCombine),
                       (), ())

protected:
  void _updateGraphicSetting();  // the sun's shadows, as the player has set them
};
