/*
 * Instance leaves finding the one platform manager to TheManager.
 */
#include "online/platform_manager.h"

#include "core/manager.h"

SDK_PlatformManager* SDK_PlatformManager::Instance() { return TheManager<SDK_PlatformManager>(); }
