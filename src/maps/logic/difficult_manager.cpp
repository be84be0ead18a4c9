#include "maps/logic/difficult_manager.h"

#include "core/helpers/manager.h"

LC_MapLogicDifficultManager* LC_MapLogicDifficultManager::Instance() {
  return TheManager<LC_MapLogicDifficultManager>();
}
