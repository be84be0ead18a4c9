#include "maps/world_manager.h"

#include "core/manager.h"
#include "platform/ground/class_registration.h"

PLATFORM_CLASS(LC_WorldManager)

LC_WorldManager* LC_WorldManager::Instance() { return FindManager<LC_WorldManager>("LC_WorldManager"); }
