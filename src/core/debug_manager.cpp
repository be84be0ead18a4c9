/*
 * Registers the component class with the platform and finds its instance by name.
 */
#include "core/debug_manager.h"

#include "core/manager.h"
#include "platform/ground/class_registration.h"

PLATFORM_CLASS(UT_DebugManager)

UT_DebugManager* UT_DebugManager::Instance() { return FindManager<UT_DebugManager>("UT_DebugManager"); }
