/*
 * Registers the component class with the platform and looks up its instance by class name.
 */
#include "battle/units/unit_spawn_manager.h"

#include "core/manager.h"
#include "platform/ground/class_registration.h"

PLATFORM_CLASS(LC_UnitSpawnManager)

LC_UnitSpawnManager* LC_UnitSpawnManager::Instance() { return FindManager<LC_UnitSpawnManager>("LC_UnitSpawnManager"); }
