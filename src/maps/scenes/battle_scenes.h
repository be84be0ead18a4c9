// The scenes that battles are fought in. Each hands updates and events to its map logic, and ends it when it is hidden.
#pragma once

#include "maps/logic/map_logic_base.h"
#include "maps/scenes/scene_base.h"

void ShowMainMapScene();

// What the scenes of areas, challenges and dungeons have in common.
class LC_Scene_Battle : public LC_SceneBase {
public:
  void HideScene() override;
  void UpdateScene() override;
  void NotifyGameEvent(const LC_GameEvent& kEvent) override;

  BOOST_DESCRIBE_CLASS(LC_Scene_Battle, (LC_SceneBase), (), (), ())

protected:
  void _startMapLogic(const SceneInfo& kSceneInfo);
};

// The field of one area, with its story battle and several rebellions, of which it plays one. A rebellion is fought in
// the same one again until it is put down: the area's record remembers it.
class LC_Scene_WorldArea : public LC_Scene_Battle {
public:
  LC_Scene_WorldArea() { m_eSceneType = LC_SceneManager::ST_WORLD_AREA; }
  void ShowScene(const SceneInfo& kSceneInfo) override;
  void NotifyGameEvent(const LC_GameEvent& kEvent) override;
  LC_MapLogicBase* GetMapLogic() const override { return m_kValidMapLogic; }

  std::vector<platform::Ref<LC_MapLogicBase>> m_kMapLogicList;

  BOOST_DESCRIBE_CLASS(LC_Scene_WorldArea, (LC_Scene_Battle), (m_kMapLogicList), (), ())

private:
  LC_MapLogicBase* _pickFirst(LC_Helper::MapLogicType eKind) const;
  LC_MapLogicBase* _pickRebellion(const SceneInfo& kSceneInfo) const;
  LC_MapLogicBase* _findRebellion(int iMapLogicID) const;

  platform::Ref<LC_MapLogicBase> m_kValidMapLogic;
};

class LC_Scene_Challenge : public LC_Scene_Battle {
public:
  LC_Scene_Challenge() { m_eSceneType = LC_SceneManager::ST_CHALLENGE; }
  void ShowScene(const SceneInfo& kSceneInfo) override;
  LC_MapLogicBase* GetMapLogic() const override { return m_kMapLogic; }

  platform::Ref<LC_MapLogicBase> m_kMapLogic;

  BOOST_DESCRIBE_CLASS(LC_Scene_Challenge, (LC_Scene_Battle), (m_kMapLogic), (), ())
};
