/*
 * Instance() hands out what TheManager() gives for this class.
 */
#include "playerdata/asset_manager.h"

#include "core/manager.h"

LC_AssetManager* LC_AssetManager::Instance() { return TheManager<LC_AssetManager>(); }
