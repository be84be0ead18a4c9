// The map logic of the scene on show, for the screens that read it.
#pragma once

#include "maps/logic/map_logic_base.h"
#include "maps/scenes/scene_manager.h"

// None when no scene is shown, or when its logic is of another class.
template<class Logic = LC_MapLogicBase> Logic* ShownMapLogic() {
  return dynamic_cast<Logic*>(LC_SceneManager::Instance()->GetCurrentShowSceneMapLogic());
}
