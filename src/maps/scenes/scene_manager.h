// Moves the game between its scenes: login, main map, battles. A caller describes the scene that it wants; the switcher
// closes the loading curtain, hides or unloads the scene on show, has the new one loaded behind the curtain and shows
// it.
//
// One switch runs at a time. A description given meanwhile waits, and a newer one takes its place. A scene described as
// kept is only hidden while another one is shown, and comes back without being loaded again.
#pragma once

#include "core/shared/shared_rules.h"
#include "core/shared/variable_map.h"
#include "platform/ground/basics/ordered_map.h"
#include "platform/ground/objects/routine.h"
#include "platform/ground/objects/scene_object.h"

#include <memory>
#include <string>

class LC_GameEvent;
class LC_MapLogicBase;
class LC_SceneBase;
class UI_Sys_SceneLoader;

class LC_SceneManager : public platform::Component {
public:
  enum SceneType : int { ST_NONE, ST_LOGIN, ST_MAIN_MAP, ST_WORLD_AREA, ST_CHALLENGE, ST_DUNGEON };
  BOOST_DESCRIBE_NESTED_ENUM(SceneType, ST_NONE, ST_LOGIN, ST_MAIN_MAP, ST_WORLD_AREA, ST_CHALLENGE, ST_DUNGEON)

  struct SceneInfo {
    platform::Ref<LC_SceneBase> m_kScene;  // once it is shown
    std::string m_kSceneResName;
    LC_Helper::MapLogicType m_eActiveMapLogicType = LC_Helper::MT_NONE;
    bool m_bNotDestroy = false;  // kept
    UT_GeneralTypeVariableMap m_kVariableMap;
    void ReUse() { *this = {}; }
  };
  using SceneInfoRef = std::shared_ptr<SceneInfo>;

  static LC_SceneManager* Instance();
  void Init();
  void ShowScene(SceneInfoRef kSceneInfo);
  void UpdateLogic();
  void NotifyGameEvent(const LC_GameEvent& kEvent);  // to the scene on show, at once

  bool IsLoadingScene() const { return m_kNextSceneInfo != nullptr; }  // until its load has begun behind the curtain
  LC_SceneBase* GetCurrentShowScene() const;
  double GetCurrentShowSceneTime() const { return m_fCurrentShowSceneTime; }  // process time of its showing
  SceneType GetCurrentShowSceneType() const;
  LC_MapLogicBase* GetCurrentShowSceneMapLogic() const;
  LC_Helper::MapLogicType GetCurrentShowSceneMapLogicType() const;
  const SceneInfo* GetCurrentShowSceneInfo() const { return m_kCurrentShowSceneInfo.get(); }
  bool IsAutoFightPending() const;  // the main map is on show and holds the result of an automatic fight

  void OnLoadScene(const SceneInfoRef& kSceneInfo);      // the curtain has loaded it
  void OnLoadSceneFast(const SceneInfoRef& kSceneInfo);  // the same for a kept one

  platform::Ref<UI_Sys_SceneLoader> m_kUISys_SceneLoader;

private:
  void _startNextScene();
  platform::Routine _showSceneAsync();
  void _leaveCurrentScene();
  void _onHideScene(LC_SceneBase& kScene);
  void _onUnloadScene(LC_SceneBase& kScene);
  void _onShowScene(const SceneInfoRef& kSceneInfo);
  void _showKeptScene();
  LC_SceneBase* _cachedScene(const std::string& kSceneResName) const;

  platform::OrderedMap<std::string, platform::Ref<LC_SceneBase>> m_kSceneCacheMap;
  SceneInfoRef m_kCurrentShowSceneInfo, m_kNextSceneInfo;
  double m_fCurrentShowSceneTime = 0;

  BOOST_DESCRIBE_CLASS(LC_SceneManager, (platform::Component),
                       (m_kUISys_SceneLoader, Instance, GetCurrentShowSceneTime, GetCurrentShowSceneType,
                        GetCurrentShowSceneMapLogicType),
                       (), ())
};
