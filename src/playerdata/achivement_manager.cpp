/*
 * Instance() hands out what TheManager() gives for this class.
 */
#include "playerdata/achivement_manager.h"

#include "core/manager.h"

LC_AchivementManager* LC_AchivementManager::Instance() { return TheManager<LC_AchivementManager>(); }
