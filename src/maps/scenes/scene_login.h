// The scene behind the login screen: one still view in a constant light, seen from a place of its own.
#pragma once

#include "maps/scenes/scene_base.h"
#include "maps/scenes/scene_lighting.h"

class LC_Scene_Login : public LC_SceneBase, public SceneLighting {
public:
  LC_Scene_Login() { m_eSceneType = LC_SceneManager::ST_LOGIN; }
  void ShowScene(const SceneInfo& kSceneInfo) override;
  void HideScene() override;

  BOOST_DESCRIBE_CLASS(LC_Scene_Login, (LC_SceneBase, SceneLighting), (), (), ())
};
