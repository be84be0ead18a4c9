// Moves the game between its scenes: login, main map, battles. A caller describes the scene that it wants.
#pragma once

#include "core/shared_rules.h"
#include "core/variable_map.h"
#include "platform/ground/component.h"

#include <memory>
#include <string>

class LC_GameEvent;
class LC_MapLogicBase;

class LC_SceneManager : public platform::Component {
public:
  struct SceneInfo {
    std::string m_kSceneResName;
    LC_Helper::MapLogicType m_eActiveMapLogicType = LC_Helper::MT_NONE;
    bool m_bNotDestroy = false;                          // hidden, not unloaded, while another scene is shown
    UT_GeneralTypeVariableMap m_kVariableMap;
  };

  static LC_SceneManager* Instance();
  void Init() { m_kCurrentShowSceneInfo.reset(); }
  void ShowScene(std::shared_ptr<SceneInfo> kInfo) { m_kCurrentShowSceneInfo = std::move(kInfo); }
  void UpdateLogic() {}
  void NotifyGameEvent(const LC_GameEvent& /*kEvent*/) {}              // to the shown scene, at once
  LC_MapLogicBase* GetCurrentShowSceneMapLogic() const { return nullptr; }
  LC_Helper::MapLogicType GetCurrentShowSceneMapLogicType() const { return LC_Helper::MT_NONE; }
  bool IsAutoFightPending() const { return false; }                    // a result of the main map waits for the player
  const SceneInfo* GetCurrentShowSceneInfo() const { return m_kCurrentShowSceneInfo.get(); }

private:
  std::shared_ptr<SceneInfo> m_kCurrentShowSceneInfo;

  BOOST_DESCRIBE_CLASS(LC_SceneManager, (platform::Component), (), (), ())
};
