/*
 * Hands out the shared manager by way of TheManager; it keeps no state.
 */
#include "maps/difficult_manager.h"

#include "core/manager.h"

LC_MapLogicDifficultManager* LC_MapLogicDifficultManager::Instance() { return TheManager<LC_MapLogicDifficultManager>(); }
