#include "battle/units/registry/unit_spawn_manager.h"

#include "core/helpers/manager.h"
#include "platform/ground/description/class_registration.h"

PLATFORM_CLASS(LC_UnitSpawnManager)

LC_UnitSpawnManager* LC_UnitSpawnManager::Instance() { return FindManager<LC_UnitSpawnManager>("LC_UnitSpawnManager"); }
