/*
 * Gives access to the SDK_UtilityManager that TheManager supplies.
 */
#include "online/utility_manager.h"

#include "core/manager.h"

SDK_UtilityManager* SDK_UtilityManager::Instance() { return TheManager<SDK_UtilityManager>(); }
