/*
 * Registers the component class with the platform and finds its instance by name.
 */
#include "core/debug/debug_manager.h"

#include "core/helpers/manager.h"
#include "platform/ground/description/class_registration.h"

PLATFORM_CLASS(UT_DebugManager)

UT_DebugManager* UT_DebugManager::Instance() { return FindManager<UT_DebugManager>("UT_DebugManager"); }
