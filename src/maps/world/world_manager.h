// Holds the nodes and cameras of the world that everybody else attaches things to, and runs the world clock: one world
// minute for each second of system time, the time the game was closed included. Once a second, in every scene, the
// world ticks (world_tick.h), and the events that battles left for the main map are delivered if it is on show.
#pragma once

#include "core/shared/game_event.h"
#include "core/shared/semaphore.h"
#include "core/shared/time_manager.h"
#include "platform/ground/objects/scene_object.h"
#include "platform/picture/material.h"
#include "playerdata/records/asset_world_area.h"

namespace platform {
class Camera;
}
class RD_Camera;

class LC_WorldManager : public platform::Component {
public:
  static LC_WorldManager* Instance();
  static RD_Camera* GameCamera();  // none before the world stands
  void Init();
  void frame() override;

  void PuchLazyProcessGameEvent(LC_GameEvent kEvent);  // for the main map, a second after it is back; never saved
  void StandAlone_RebelWorldArea(LC_Asset_WorldArea::DataEntry& kArea);

  platform::Ref<RD_Camera> m_kGameCamera;
  platform::Ref<platform::Camera> m_kUICamera;
  platform::Ref<platform::Camera> m_kRTCamera;  // draws models into a picture for the interface
  platform::Ref<platform::SceneObject> m_kScreenSpaceCloudShadow;

  platform::Ref<platform::SceneObject> m_kWorldRoot;
  platform::Ref<platform::SceneObject> m_kPoolNode;  // where the object pools park what is returned
  platform::Ref<platform::SceneObject> m_kGfxNode;
  platform::Ref<platform::SceneObject> m_kAudioNode;  // the players of sounds, and nothing else
  platform::Ref<platform::SceneObject> m_kUINode;
  platform::Ref<platform::SceneObject> m_kRTNode, m_kRTModelNode;

  platform::MaterialRef m_kMat_HPBar_Red, m_kMat_HPBar_Green, m_kMat_HPBar_Blue, m_kMat_HPBar_Yellow;

  BOOST_DESCRIBE_CLASS(LC_WorldManager, (platform::Component),
                       (m_kGameCamera, m_kUICamera, m_kRTCamera, m_kScreenSpaceCloudShadow, m_kWorldRoot, m_kPoolNode,
                        m_kGfxNode, m_kAudioNode, m_kUINode, m_kRTNode, m_kRTModelNode, m_kMat_HPBar_Red,
                        m_kMat_HPBar_Green, m_kMat_HPBar_Blue, m_kMat_HPBar_Yellow, Instance),
                       (), ())

private:
  static void _findOrCreateSceneNode(const char* kName, platform::SceneObject* kParent,
                                     platform::Ref<platform::SceneObject>& kNode);
  void _applyOutline();
  void _standAlone_UpdateWorldTime();
  void _updataLazyProcessGameEventList();

  LC_Semaphore m_kSemaphore_PerformanceSetting_Graphic{LC_SemaphoreManager::ST_PERFORMANCE_SETTING_GRAPHIC};
  UT_Timer m_kTimer_Update;
  std::vector<LC_GameEvent> m_kLazyProcessGameEventList;
};
